/*
 * Reads the points of a pattern from a temporary point list, from a pattern file with or without
 * its metadata, or from data that a design carries. Newly read points are trimmed and must have
 * some extent, or the result is empty. Only a read that goes through the metadata names the file
 * in its result.
 */
#include "placement/box/patternToPlace.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/MetaData.h"
#include "placement/analysis/PatternCharacterization.h"

#include <algorithm>

namespace patternToPlace {

namespace {

using Points = std::vector<MyPoint>;

bool hasExtent(const Points& points) {
    // One point, even repeated, has no extent. For an empty list the test is not called, so
    // points[0] is not touched.
    return std::ranges::any_of(points, [&](MyPoint point) { return isPlace(point) && point != points[0]; });
}

Points checked(Points points) {
    trimPattern(points);
    if (hasExtent(points)) return points;
    Utils::checkPatternReadResult(nativeText::isNoPattern);
    return {};
}

// A reader that has told the user why it failed gives no text; one that has not, a number.
Points fromList(std::string_view list) {
    constexpr std::string_view whiteSpace = " \t\r\n";
    // When there is only white space, npos + 1 wraps round to 0 and the list becomes empty. The
    // return below then keeps remove_prefix from getting npos.
    list = list.substr(0, list.find_last_not_of(whiteSpace) + 1);
    if (list.empty()) return {};
    list.remove_prefix(list.find_first_not_of(whiteSpace));
    if (numbers::isNumber(list) && !Utils::checkPatternReadResult(numbers::toInt(list))) return {};
    return checked(PointListUtils::pointListToArray(list));
}

}  // namespace

std::vector<MyPoint> readFile(const std::string& path) {
    if (!text::equalIgnoringCase(fileManager::getExtension(path), "kpf"))
        return fromList(OlvendPattern::readKPFtoPointString(path));
    OlvendPattern pattern;
    if (!Utils::checkPatternReadResult(pattern.readKPFfile(path, true))) return {};
    return checked(pattern.convertToPoints());
}

Source read(const std::string& path) {
    if (text::equalIgnoringCase(path, Defines::getTmpPlacementFile())) {
        const std::string list = fileManager::readTextFile(path);
        // The text is already in memory, so the file goes whether or not its list can be used.
        fileManager::deleteFile(path);
        return {fromList(list), {}};
    }
    if (!MetaData::state.metaDataEnabled) return {readFile(path), {}};

    // This has to precede getMeta, or points from an earlier content of the file could be taken
    // for the present ones.
    MetaData::metaDataCRCcheck(path);
    Points points = PointListUtils::pointListToArray(MetaData::getMeta(path, "PLIST"));
    trimPattern(points);
    if (!hasExtent(points)) {
        points = readFile(path);
        // A failed read is not stored, so the next call tries the file again.
        if (!points.empty()) MetaData::saveMeta(path, "PLIST", PointListUtils::pointArrayToList(points));
    }
    return {std::move(points), path};
}

Source extract(std::string_view fileName, std::string_view data) {
    if (data.empty()) return {};
    return {fromList(OlvendPattern::importToPointString(fileName, data)), {}};
}

}  // namespace patternToPlace
