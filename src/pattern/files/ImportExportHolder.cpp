/*
 * Converts a drawing between curves, straight segments and a path of points, and saves it or reads
 * full borders. Each conversion replaces the form it makes and leaves its source alone. A round
 * trip through the segments turns curves into lines for good. The extents follow the segments as
 * these are added and do not shrink when one is changed or dropped. The box text belongs to
 * ieHolder::state, not to the object, so making primitives from segments in any holder empties it
 * for all.
 */
#include "pattern/files/ImportExportHolder.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/arcFlattener.h"
#include "geometry/paths/pointListFitting.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/Thumbs.h"
#include "pattern/metadata/copyrighthandler.h"
#include "platform/files.h"

#include <algorithm>

namespace {

constexpr int curveSteps = 50;

// One entry of the serial list.
void append(std::string& text, MyPoint point) {
    // A point that is neither a break nor a place adds nothing, so getSerPoint gives an empty text
    // for it.
    if (isPenUp(point)) {
        text += "BREAK";
    } else if (isPlace(point)) {
        point.appendTo(text);
    }
}

void appendEnds(std::string& text, const PlotLine& line, std::string_view separator) {
    line.start().appendTo(text);
    text += separator;
    line.end().appendTo(text);
}

}  // namespace

void ImportExportHolder::initPrimAry() {
    ieHolder::state.fullBorderBoxText.clear();
    primitives.clear();
}

void ImportExportHolder::addLine(MyPoint start, MyPoint end) {
    Segment& line = primitives.emplace_back();
    line.Vx1 = start.x;
    line.Vy1 = start.y;
    line.Vx2 = end.x;
    line.Vy2 = end.y;
}

// Widens in double and hands back the rounded value, so one call both tracks and stores. Writing a
// coordinate twice keeps the reach of both: addX2(9) and then addX2(4) leave maxX at 9 or more.
float ImportExportHolder::widenX(double x) {
    extents.minX = std::min(extents.minX, x);
    extents.maxX = std::max(extents.maxX, x);
    return MyMath::toSingle(x);
}
float ImportExportHolder::widenY(double y) {
    extents.minY = std::min(extents.minY, y);
    extents.maxY = std::max(extents.maxY, y);
    return MyMath::toSingle(y);
}

void ImportExportHolder::addSeg(double x1, double y1, double x2, double y2, int colour, int source) {
    // Must come before the push, while the list is still empty. Starting at the first point keeps
    // an older drawing and the initial zeros out: a first segment from (5,5) to (8,6) gives 5 to 8
    // and 5 to 6.
    if (segments.empty()) extents = {x1, x1, y1, y1};
    segments.push_back({{widenX(x1), widenY(y1), widenX(x2), widenY(y2), colour}, source});
}

// The number must be at least 1, as the writes go to the last segment. Resizing drops those behind
// it: with five segments, number 3 leaves three. Calling addPoint2 with the same number then keeps
// the start set here.
void ImportExportHolder::addPoint1(double x, double y, int number) {
    segments.resize(number);
    addX1(x);
    addY1(y);
}
void ImportExportHolder::addPoint2(double x, double y, int number) {
    segments.resize(number);
    addX2(x);
    addY2(y);
}

int ImportExportHolder::getFlatLineCount() const {
    return static_cast<int>(std::min(segments.size(), Flatten::mostLines));
}

std::optional<ImportExportHolder::Line> ImportExportHolder::getSegment(int number) const {
    if (number < 1 || number > getSegCount()) return {};
    return segments[number - 1];
}

// For segments that do not come through addSeg, which resets the extents itself. The bounds start
// inverted, so the first coordinate sets both: 5 becomes minimum and maximum alike. This holds for
// values from -1,000,000 to 10,000,000.
void ImportExportHolder::forceInitMinMax() {
    constexpr double least = 10'000'000;
    constexpr double greatest = -1'000'000;
    extents = {least, greatest, least, greatest};
}

ImportExportHolder::RvBorder ImportExportHolder::getRvBorderInfo() const {
    // Extents 30 wide and 10 high give a square of 30 with both offsets 15.
    const double side = std::max(extents.maxX - extents.minX, extents.maxY - extents.minY);
    return {side, side, side / 2, side / 2};
}

void ImportExportHolder::addSerPoint(MyPoint point) {
    const bool isSuperfluous = isPenUp(point) && (serialPoints.empty() || isPenUp(serialPoints.back()));
    if (!isSuperfluous) serialPoints.push_back(point);
}

void ImportExportHolder::addSerPointLine(std::string_view line) {
    // Declared out here because the view is pointed at it and is read until the end of the method.
    std::string unquoted;
    if (line.find('"') != std::string_view::npos) {
        unquoted = text::replaceAll(line, "\"", "");
        line = unquoted;
    }
    if (line == "BREAK") {
        addSerPoint(breakPoint);
        return;
    }
    if (line == "RESET") {
        initSerCount();
        return;
    }
    const auto comma = line.find(',');
    // For x the whole line goes to toFloat, which therefore has to stop at the comma. A line that
    // begins with a comma is no point.
    const bool hasPoint = comma != std::string_view::npos && comma > 0;
    serialPoints.push_back(hasPoint
                               ? MyPoint{numbers::toFloat(line), numbers::toFloat(line.substr(comma + 1))}
                               : MyPoint{emptyPoint, emptyPoint});
}

std::string ImportExportHolder::getSerPoint(int number) const {
    std::string text;
    append(text, serialPoints[number - 1]);
    return text;
}

std::string ImportExportHolder::toString(int size) const {
    constexpr int asItIs = -1;
    if (size != asItIs) {
        const auto side = static_cast<float>(size);
        auto fitted = PointListUtils::fitPointListInBox(PointListUtils::pointArrayToList(serialPoints), 0, 0,
                                                        side, side, 0);
        // Without extent there is nothing to scale, and the caller gets the word itself to test
        // for.
        if (fitted == "FALSE") return fitted;
        fitted = text::replaceAll(fitted, "#", " # ");
        std::replace(fitted.begin(), fitted.end(), ':', ' ');
        return std::string(text::trim(fitted));
    }
    std::string list;
    for (const MyPoint point : serialPoints) {
        if (isPenUp(point)) {
            list += '#';
            continue;
        }
        // No blank goes next to a break: 1,1 and 2,2, a break, then 3,3 become "1,1 2,2#3,3".
        if (!list.empty() && list.back() != '#') list += ' ';
        append(list, point);
    }
    return list;
}

void ImportExportHolder::primsToSegs() {
    initSegAry();
    std::vector<MyPoint> points;
    for (const Segment& primitive : primitives) {
        arcFlattener::getLineTypesPoints(points, primitive, curveSteps);
        // Starting at 1 lets a primitive that yields fewer than two points add nothing.
        for (std::size_t i = 1; i < points.size(); ++i)
            addSeg(points[i - 1].x, points[i - 1].y, points[i].x, points[i].y);
    }
}

void ImportExportHolder::segsToPrims() {
    initPrimAry();
    primitives.reserve(segments.size());
    for (const Line& line : segments)
        addLine(line.start(), line.end());
}

// Stores the start of each segment, and its end only where the path breaks or stops. From
// (0,0)-(1,0), (1,0)-(2,0) and (5,5)-(6,5) come 0,0 then 1,0 then 2,0 then BREAK then 5,5 and 6,5.
void ImportExportHolder::segsToSerial() {
    if (segments.empty()) return;
    serialPoints.assign({segments.front().start()});
    for (std::size_t i = 1; i < segments.size(); ++i) {
        if (segments[i].start() != segments[i - 1].end()) {
            serialPoints.push_back(segments[i - 1].end());
            serialPoints.push_back(breakPoint);
        }
        serialPoints.push_back(segments[i].start());
    }
    serialPoints.push_back(segments.back().end());
}

void ImportExportHolder::serToSegs() {
    initSegAry();
    if (serialPoints.size() < 2) return;
    // Comes after the size check, so a list too short for a segment leaves the extents as they
    // were.
    forceInitMinMax();
    segments.reserve(serialPoints.size());
    for (std::size_t i = 1; i < serialPoints.size(); ++i) {
        const MyPoint start = serialPoints[i - 1];
        const MyPoint end = serialPoints[i];
        // Both ends must be places, so nothing is drawn into or out of a break or an empty point.
        // Two places, a break and two places give two segments.
        if (isPlace(start) && isPlace(end))
            segments.push_back({{widenX(start.x), widenY(start.y), widenX(end.x), widenY(end.y), 0}, 0});
    }
}

void ImportExportHolder::pointListToIeHolder(std::string_view list) {
    initSegAry();
    const auto points = PointListUtils::pointListToArray(list);
    for (std::size_t i = 1; i < points.size(); ++i) {
        if (isPlace(points[i - 1]) && isPlace(points[i]))
            addSeg(points[i - 1].x, points[i - 1].y, points[i].x, points[i].y);
    }
    // Fills the primitives too, so that saveHolderAsKPF needs no `force` afterwards.
    segsToPrims();
}

bool ImportExportHolder::saveHolderAsKPF(const std::string& path, bool force) {
    // With `force` the old primitives are lost, even when there are no segments to replace them.
    if (force || primitives.empty()) segsToPrims();
    if (primitives.empty()) return true;
    // Checked before anything is written, which is what keeps an old file whole.
    if (primitives.size() > nativeText::mostSegments) return false;
    std::string file = nativeText::write(primitives, std::string(nativeText::patternFormat) + ' ',
                                         nativeText::Quotes::aroundRecords);
    file.append(xmiUtils::makeTag("1", "SCALE")).append(text::lineEnd);
    file += copyrighthandler::getHeaderElement();
    if (!platform::writeFile(path, file)) return false;
    Thumbs::makeThumbnail(path, primitives);
    return true;
}

std::string ImportExportHolder::importKFB(std::string_view path, bool silent) {
    const std::string file = fileManager::readTextFile(path);
    auto& boxes = ieHolder::state.fullBorderBoxText;
    // Emptied before the file is checked, so a refused one does not leave the boxes of the border
    // before it.
    boxes.clear();
    const auto outer = xmiUtils::viewTag(file, "OUTERBOX");
    const auto inner = xmiUtils::viewTag(file, "INNERBOX");
    auto pattern = xmiUtils::getTag(file, "PATDATA");
    if (outer.empty() || inner.empty() || pattern.empty()) {
        if (!silent) TsUtilities::tsMessageBox("", "This is an invalid 'KFB' file", "OK");
        return {};
    }
    boxes.append(outer).append(":").append(inner);
    return pattern;
}

void ImportExportHolder::appendText(std::string_view line) {
    textLog.append(line).append(text::lineEnd);
}

void ImportExportHolder::addSegsToDebug() const {
    if (!Debug::isDebugActive() || segments.empty()) return;
    // The third segment is logged as "3:", its start, a blank and its end.
    std::string line = numbers::toText(getSegCount()) + ':';
    appendEnds(line, segments.back(), " ");
    Debug::debugPrint(line);
}

std::string ImportExportHolder::showPointsAry() const {
    std::string list;
    for (const Line& line : segments) {
        if (!list.empty()) list += text::lineEnd;
        appendEnds(list, line, ",");
    }
    return list;
}
