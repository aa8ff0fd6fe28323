/*
 * Reads pattern files into patterns of unit size and keeps them in memory, shared by the rows that
 * use them. copyToTempDir() takes in a new pattern under a name that is free and writes its text
 * to the work folder; find() looks in memory first and then reads that folder. Both go by the same
 * key, which ignores case and spaces.
 */
#include "panto/stack/PantoWorkFolder.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/ExtentsTracker.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/patternPath.h"
#include "platform/files.h"

#include <algorithm>
#include <cmath>

namespace {

std::optional<std::string> pathOf(std::string_view name) {
    // A name with a separator or a colon could point elsewhere, so it gets no path at all.
    if (name.empty() || name.find_first_of("\\/:") != std::string_view::npos) return std::nullopt;
    return platform::confinedPath(Defines::getPantoTempDir(), name);
}

std::string keyOf(std::string_view name) {
    return text::lowerCase(PantoWorkFolder::tagOf(name));
}

std::string_view withoutLineEnds(std::string_view fileText) {
    // For a text of nothing but blanks the search gives npos, and adding 1 wraps it to 0, which
    // leaves an empty view.
    return fileText.substr(0, fileText.find_last_not_of("\r\n ") + 1);
}

std::string numbered(const std::string& name, int number) {
    // "rose.txt" with 2 becomes "rose (2).txt". Without a dot, rfind() gives npos and the minimum
    // puts the number at the end.
    const std::size_t dot = std::min(name.rfind('.'), name.size());
    return name.substr(0, dot) + " (" + numbers::toText(number) + ')' + name.substr(dot);
}

}  // namespace

RowPattern RowPattern::unitizePattern(std::string_view name, std::string fileText) {
    const auto records = nativeText::read(fileText, nativeText::patternFormat);
    if (!Utils::checkPatternReadResult(records.status)) return {};
    if (records.wereTooMany) nativeText::showOverflow();
    std::vector<MyPoint> points = patternPath(records.segments);
    const auto extents = ExtentsTracker::of(points);
    const auto [width, height] = extents.getSides();
    const double scale = std::max(width, height);
    // Writing the test as !(scale > 0) also catches a scale that is not a number. Both ends must
    // be real places, not breaks.
    if (points.size() < 2 || !(scale > 0) || !std::isfinite(scale) || !isPlace(points.front()) ||
        !isPlace(points.back())) {
        Utils::checkPatternReadResult(nativeText::isNoPattern);
        return {};
    }
    const double centreX = extents.minX() + width / 2.0;
    const double centreY = extents.minY() + height / 2.0;
    for (MyPoint& point : points) {
        // The longer side becomes 1 and the middle moves to the origin. A pattern 8 by 4 with x
        // from 2 to 10 has its centre at 6, so x = 10 becomes 0.5, and its unit size is 1 by 0.5.
        // Breaks are kept as they are.
        point = isPlace(point) ? MyPoint{static_cast<float>((point.x - centreX) / scale),
                                         static_cast<float>((point.y - centreY) / scale)}
                               : breakPoint;
    }
    return {std::string(name), std::move(fileText), std::move(points), width / scale, height / scale};
}

void PantoWorkFolder::createTempDir() {
    fileManager::createFolder(Defines::getPantoTempDir());
    // Rows that still hold a pattern keep it alive through their shared pointer.
    patterns.clear();
}

bool PantoWorkFolder::isBareName(std::string_view name) {
    return pathOf(name).has_value();
}

std::string PantoWorkFolder::tagOf(std::string_view name) {
    return text::replaceAll(name, " ", "");
}

SharedPattern PantoWorkFolder::copyToTempDir(RowPattern pattern) {
    // These would break the list and the markers of a saved stack.
    std::string name(text::trim(pattern.name));
    std::ranges::replace_if(
        name, [](char c) { return std::string_view(",<>\\/:").find(c) != std::string_view::npos; }, '_');
    pattern.name = name;
    for (int number = 2; patterns.contains(keyOf(pattern.name)); ++number) {
        const SharedPattern& known = patterns[keyOf(pattern.name)];
        // The same text under the same key is the same pattern, so the one in memory is used again
        // and nothing is written.
        if (withoutLineEnds(known->fileText) == withoutLineEnds(pattern.fileText)) return known;
        // Numbering starts from the first name each time, which gives "rose (3)" and not "rose (2)
        // (3)".
        pattern.name = numbered(name, number);
    }
    // The design does not depend on the copy: it goes on with the one in memory.
    if (const auto path = pathOf(pattern.name)) platform::writeFile(*path, pattern.fileText);
    // The key is taken first because the next line moves the pattern, and its name with it, away.
    const std::string key = keyOf(pattern.name);
    return patterns[key] = std::make_shared<const RowPattern>(std::move(pattern));
}

SharedPattern PantoWorkFolder::find(std::string_view name) {
    if (const auto known = patterns.find(keyOf(name)); known != patterns.end()) return known->second;
    const auto path = pathOf(name);
    RowPattern pattern =
        RowPattern::unitizePattern(name, path ? fileManager::readTextFile(*path) : std::string());
    // A failure is not remembered, so a later call tries the file again.
    if (pattern.unitPoints.empty()) return nullptr;
    return patterns[keyOf(name)] = std::make_shared<const RowPattern>(std::move(pattern));
}
