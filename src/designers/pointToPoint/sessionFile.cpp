// What was sewn last, with which the point-to-point screen opens again.
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "designers/pointToPoint/dataFile.h"
#include "designers/pointToPoint/PathDesign.h"

#include <algorithm>

namespace pointToPoint {

using numbers::toText;
using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace {

std::string sessionFile() {
    return Defines::installed(R"(Plugins\PointToPoint\lastSession.txt)");
}

std::string block(const std::vector<std::string>& lines, std::string_view name) {
    const std::string lineEnd(text::lineEnd);
    return makeTag(lineEnd + text::join(lines, lineEnd) + lineEnd, name);
}

std::string patternAttributesText(const PatternAttributes& own, int index) {
    return block(
        {makeTag(Utils::formatOnOff(own.hFlip), "HFLIP"), makeTag(Utils::formatOnOff(own.vFlip), "VFLIP"),
         makeTag(toText(own.rotation), "ROTATE"), makeTag(toText(own.scaleX), "SCALEX"),
         makeTag(toText(own.scaleY), "SCALEY"), makeTag("TRUE", "SELECTED")},
        "PATATTR" + toText(index));
}

PatternAttributes readPatternAttributes(std::string_view record) {
    const auto scale = [record](std::string_view name) {
        constexpr float largest = 1000;
        const float factor = numbers::toFloat(viewTag(record, name));
        return factor > 0 && factor < largest ? factor : 1;
    };
    return {.selected = Utils::isOn(viewTag(record, "SELECTED")),
            .hFlip = Utils::isOn(viewTag(record, "HFLIP")),
            .vFlip = Utils::isOn(viewTag(record, "VFLIP")),
            .rotation = numbers::toFloat(viewTag(record, "ROTATE")),
            .scaleX = scale("SCALEX"),
            .scaleY = scale("SCALEY")};
}

Path placesIn(std::string_view list) {
    constexpr float beyondAnyQuilt = 10'000;
    Path points = pointsOfText(list);
    std::erase_if(points,
                  [](MyPoint p) { return std::max(std::fabs(p.x), std::fabs(p.y)) > beyondAnyQuilt; });
    return points;
}

/// As it was sewn, for when its file is gone. Empty in sessions that do not hold it.
Path patternIn(std::string_view session) {
    Path points = pointsOfText(viewTag(session, "PATTERNPOINTS"));
    const auto isStray = [](MyPoint p) {
        return !isPenUp(p) && std::max(std::fabs(p.x), std::fabs(p.y)) > 1;
    };
    const bool isSound = !points.empty() && !isPenUp(points.front()) && !isPenUp(points.back()) &&
                         std::ranges::none_of(points, isStray);
    return isSound ? points : Path();
}

}  // namespace

bool PathDesign::saveSession() const {
    std::vector<std::string> lines{
        makeTag(kindName(), "PLACEMENT"),
        makeTag(copies.patternName(), "PATTERNNAME"),
        makeTag(toText(patternCount), "PATTERNCOUNT"),
        makeTag(pointsToText(pathPoints), "POINTLIST"),
        makeTag(toText(polygon.sides), "POLYSIDES"),
        makeTag(polygon.isOnPoint ? "1" : "0", "ONPOINT"),
        makeTag(polygon.isClockwise ? "1" : "0", "CLOCKWISE"),
        makeTag(copies.spacing == Copies::Spacing::byEnds ? "ENDTOEND" : "CENTERED", "SPACING")};
    const int records = static_cast<int>(copies.patternAttributes.size());
    if (records > 0) lines.push_back(makeTag(toText(records - 1), "PATATTRUBOUND"));
    for (int i = 0; i < records && copies.hasPattern(); ++i)
        lines.push_back(patternAttributesText(copies.patternAttributes[i], i));
    lines.push_back(
        makeTag(pointsToText({splinePoints.points.begin(), splinePoints.points.end()}), "SPLINE"));
    lines.push_back(makeTag(pointsToText(copies.patternPoints()), "PATTERNPOINTS"));
    return fileManager::writeTextFile(sessionFile(), block(lines, "LASTSESSION"));
}

void PathDesign::readSession() {
    const std::string file = fileManager::readTextFile(sessionFile());
    const std::string_view session = viewTag(file, "LASTSESSION");
    if (session.empty()) return;
    const auto number = [session](std::string_view name) { return numbers::toInt(viewTag(session, name)); };
    placement = kindNamed(viewTag(session, "PLACEMENT")).value_or(Kind::points);
    pathPoints = placesIn(viewTag(session, "POINTLIST"));
    setCount(number("PATTERNCOUNT"));
    polygon = {std::clamp(number("POLYSIDES"), 3, mostSides), number("ONPOINT") != 0,
               number("CLOCKWISE") != 0};
    if (const Path curve = placesIn(viewTag(session, "SPLINE")); curve.size() == splinePoints.points.size()) {
        std::ranges::copy(curve, splinePoints.points.begin());
    } else if (isCurve()) {
        resetCurve();
    }
    keptPath = drawnPath();

    const std::string pattern(viewTag(session, "PATTERNNAME"));
    if (pattern.empty()) return;
    const bool wasRead = fileManager::fileExists(pattern) && copies.readPattern(pattern);
    if (!wasRead && !copies.setPattern(pattern, patternIn(session))) return;
    // The file may hold a closed pattern by now, which cannot be laid by its ends.
    copies.spacing = viewTag(session, "SPACING") == "ENDTOEND" && copies.isOpen() ? Copies::Spacing::byEnds
                                                                                  : Copies::Spacing::centered;
    std::string_view rest = session;
    for (int i = 0; i < std::ssize(copies.patternAttributes); ++i) {
        const std::string_view record = viewTag(rest, "PATATTR" + toText(i));
        if (record.empty()) break;
        copies.patternAttributes[i] = readPatternAttributes(record);
        rest.remove_prefix(record.data() - rest.data());
    }
}

}  // namespace pointToPoint
