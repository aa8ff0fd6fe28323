/*
 * Separate conversions for the developers' tools, which share little more than the point list
 * format. The plot tester's list is measured, scaled and thinned in one pass; logs and native
 * patterns are read line by line, and lines that give no point or curve are passed over; the
 * engine script is written section by section. The only state kept here is the callback set by
 * `setSaveMeta`, which has to be in place before a path is measured if its size is to be kept.
 */
#include "geometry/paths/pathTools.h"

#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/segFlattener.h"
#include "geometry/lines/angles.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace PointListUtils {

namespace {

SaveMeta keepItem;

// Calls `take` with each line. A text from the clipboard may have lost half of its line ends.
template <typename Take>
void forEachLine(std::string_view text, Take take) {
    text::forEachPiece(text, "\n", [&take](std::string_view line) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        take(line);
    });
}

// Skipping empty entries keeps lines that gave nothing from leaving a doubled ':' in the list.
void appendEntry(std::string& list, std::string_view entry) {
    if (entry.empty()) return;
    if (!list.empty()) list += ':';
    list += entry;
}

// The plot tester

// The size as it is given, or else that of the path, which is kept.
MyPoint getSize(std::string_view given, const std::vector<MyPoint>& path) {
    MyPoint size;
    if (!given.empty()) {
        size.toObject(given);
        return size;
    }
    const auto [width, height] = ExtentsTracker::of(path).getSides();
    size = {width, height};
    if (keepItem) keepItem("TMPDIMS", size.toString());
    return size;
}

// Fits the height first and turns to the width when that would be too wide or there is no height.
// In an area 10 wide and 8 high, a 4 by 2 path would be 16 wide at scale 4, so it gets 10 / 4 =
// 2.5. One side must be above 0, or this divides by zero; the caller sees to that.
float scaleToSafeArea(MyPoint size) {
    const auto& area = sewingValues::state;
    const float byHeight = size.y > 0 ? area.safeAreaHeight / size.y : 0;
    const bool fits = size.y > 0 && size.x * byHeight <= area.safeAreaWidth;
    return fits ? byHeight : area.safeAreaWidth / size.x;
}

// `previous` is the last point kept, not the neighbour in the path, so many tiny steps add up
// until one is more than a stitch away. Nearer points stay only beside or at a break, or where the
// angle is 120 degrees or less, so that sharp corners survive.
bool keepPlotPoint(MyPoint previous, MyPoint current, MyPoint next, float scale) {
    if (isPenUp(previous) || isPenUp(current) || isPenUp(next)) return true;
    if (scale * MyMath::distancePoints(previous, current) > sewingValues::state.stitchLength()) return true;
    constexpr double nearlyStraight = 120 * MyMath::pi / 180;
    return std::fabs(MyMath::GetAngleABC(previous, current, next)) <= nearlyStraight;
}

std::optional<MyPoint> readPosition(std::string_view fields, float ticksPerInch) {
    MyPoint ticks;
    // Both calls take from the same `fields`, so x has to be read before y.
    const bool isRead = numbers::takeFloat(fields, ticks.x) && numbers::takeFloat(fields, ticks.y);
    // Written as a negation so that NaN is refused along with zero and negative values. At 1000
    // ticks per inch, counts of -2000 and 500 give (2, 0.5).
    if (!isRead || !(ticksPerInch > 0)) return {};
    return MyMath::toPoint(std::fabs(ticks.x) / double{ticksPerInch},
                           std::fabs(ticks.y) / double{ticksPerInch});
}

std::optional<MyPoint> logLineToPoint(std::string_view line, float encoderTicksPerInch,
                                      float motorTicksPerInch) {
    constexpr std::string_view encoderLabel = "~ Encoder XY Positions:";
    constexpr std::size_t moveColumn = 36;
    // A line with the encoder label is settled here, even when its numbers can't be read. Moves
    // have their numbers at a fixed column, and the length check below keeps `substr` from
    // throwing on a short line.
    if (const auto label = line.find(encoderLabel); label != std::string_view::npos)
        return readPosition(line.substr(label + encoderLabel.size()), encoderTicksPerInch);
    if (line.find(":   MOVE ABS") == std::string_view::npos || line.size() < moveColumn) return {};
    return readPosition(line.substr(moveColumn), motorTicksPerInch);
}

// The drawing engine

std::string sectionToEngineScript(std::span<const MyPoint> section) {
    constexpr int unitsPerInch = 400;
    constexpr int origin = 200;
    const auto append = [](std::string& list, float inches) {
        // 0.5 inch becomes 0.5 * 400 + 200 = 400.
        numbers::append(list, numbers::toInt32(double{inches} * unitsPerInch + origin));
        list += ',';
    };
    std::string x = "x = [", y = "y = [", codes = "c = [";
    for (const MyPoint& point : section) {
        append(x, point.x);
        append(y, point.y);
        codes += &point == &section.front() ? "\"M\"," : "\"L\",";
    }
    std::string script;
    for (std::string* const list : {&x, &y, &codes}) {
        // Overwrites the comma behind the last value. The section must have a point, or the
        // opening bracket would be lost instead. Points (0,0) and (0.5,0) give x = [200,400]; y =
        // [200,200]; c = ["M","L"];
        list->back() = ']';
        ((script += *list) += ';') += text::lineEnd;
    }
    return script;
}

// Plain native patterns

std::string patternLineToPoints(std::string_view line) {
    // The fields are start, end, two handles and the kind. "0,0 1,0 0,1 1,1 0" gives the straight
    // "0,0:1,0". Kind 1 uses both handles, kind 4 the first one twice. The spline wants the end
    // last, so the fields are put in another order. A short line or another kind gives nothing.
    constexpr int curveSteps = 50;
    const auto fields = text::split(line, " ");
    if (fields.size() < 5) return {};
    const std::string start(fields[0]), end(fields[1]), handle1(fields[2]), handle2(fields[3]);
    const auto curve = [&](const std::string& lastHandle) {
        return segFlattener::getSplinePointList(start + ':' + handle1 + ':' + lastHandle + ':' + end,
                                                curveSteps);
    };
    if (fields[4] == "0") return start + ':' + end;
    if (fields[4] == "1") return curve(handle2);
    if (fields[4] == "4") return curve(handle1);
    return {};
}

}  // namespace

SaveMeta setSaveMeta(SaveMeta saveMeta) {
    return std::exchange(keepItem, std::move(saveMeta));
}

std::string preparePlotTesterList(std::string_view list, std::string_view size, float& scale) {
    auto path = pointListToArray(list);
    // Has to come before measuring and thinning, so that `keepPlotPoint` compares real neighbours.
    std::erase_if(path, isEmptyPoint);
    const MyPoint pathSize = getSize(size, path);
    if (!(pathSize.x > 0 || pathSize.y > 0)) return std::string(list);
    // Written back to the caller, who can then draw at the same scale.
    if (scale == -1) scale = scaleToSafeArea(pathSize);

    std::vector<MyPoint> kept;
    for (std::size_t i = 0; i < path.size(); ++i) {
        const bool isEnd = i == 0 || i + 1 == path.size();
        // The first point is always kept, so `kept.back()` exists, and the last never gets as far
        // as reading `path[i + 1]`.
        if (isEnd || keepPlotPoint(kept.back(), path[i], path[i + 1], scale)) kept.push_back(path[i]);
    }
    return pointArrayToList(kept, -1, 0, 0, true);
}

std::string plotTesterLogToPointList(std::string_view log, float encoderTicksPerInch,
                                     float motorTicksPerInch) {
    std::vector<MyPoint> path;
    forEachLine(log, [&](std::string_view line) {
        if (const auto point = logLineToPoint(line, encoderTicksPerInch, motorTicksPerInch))
            path.push_back(*point);
    });
    return pointArrayToList(path);
}

std::string pointListToEngineScript(std::string_view list, std::string_view patternPath) {
    const auto path = pointListToArray(list);
    std::string script;
    // Skips whatever is no place, then takes the run of places behind it. Several breaks in a row
    // therefore make no empty section, and a list without places yields the name alone.
    for (auto start = path.begin(); start != path.end();) {
        start = std::find_if(start, path.end(), isPlace);
        const auto end = std::find_if_not(start, path.end(), isPlace);
        if (start != end) script += sectionToEngineScript({start, end});
        start = end;
    }
    const auto name = fileManager::getFileName(fileManager::stripExtension(patternPath));
    return script + "patName = \"" + name + "\";";
}

std::string textLinesToPointList(std::string_view text) {
    std::string list;
    bool isHeader = true;
    forEachLine(text, [&](std::string_view line) {
        // The first line is dropped whatever it holds.
        if (!isHeader) appendEntry(list, patternLineToPoints(line));
        isHeader = false;
    });
    return list;
}

}  // namespace PointListUtils
