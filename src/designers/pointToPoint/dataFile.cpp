/*
 * Keeps the points as text in two tags, a count and a list, and reads them back. The count lets
 * the reader tell an empty design or a shortened list from a whole one.
 */
#include "designers/pointToPoint/dataFile.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

namespace pointToPoint {

using xmiUtils::makeTag;

bool clearDataFile() {
    // Only this function asks for the folder; writeDataFile() does not.
    fileManager::createFolder(fileManager::getFolderNoSlash(Defines::getPointToPointFile()));
    return fileManager::writeTextFile(Defines::getPointToPointFile(), makeTag("0", "COUNT"));
}

bool writeDataFile(const Path& points) {
    const std::string count = numbers::toText(static_cast<int>(points.size()));
    return fileManager::writeTextFile(Defines::getPointToPointFile(),
                                      makeTag(count, "COUNT") + makeTag(pointsToText(points), "DATA"));
}

Path readDataFile() {
    const std::string file = fileManager::readTextFile(Defines::getPointToPointFile());
    const int count = numbers::toInt(xmiUtils::viewTag(file, "COUNT"));
    Path points = pointsOfText(xmiUtils::viewTag(file, "DATA"));
    // More points promised than found means that the list was cut short, so none of it is used.
    if (count <= 0 || count > std::ssize(points)) return {};
    points.resize(count);
    return points;
}

std::string pointsToText(const Path& points) {
    std::string text;
    for (const MyPoint& point : points) {
        if (!text.empty()) text += '#';
        point.appendTo(text);
    }
    return text;
}

Path pointsOfText(std::string_view list) {
    Path points;
    text::forEachPiece(list, "#", [&](std::string_view piece) {
        MyPoint point;
        point.toObject(piece);
        // An unreadable piece becomes a break instead of being dropped, so the number of points
        // still agrees with the count.
        points.push_back(isPlace(point) ? point : breakPoint);
    });
    return points;
}

}  // namespace pointToPoint
