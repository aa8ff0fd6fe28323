/*
 * Turns flat pattern lines into a Job: the placed lines, their extents, the bounds around them and
 * a grid of block lines. The lines come from the flattened design or from a file. A quilt job
 * leaves them where they are; the sized and pantograph jobs centre them at true size through
 * trueSizeJob(), and a boxed job is scaled before it is treated as a sized one. Stitches, markers
 * and the size text are made afterwards from the finished job or its extents.
 */
#include "io/printing/PrintJob.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListSegments.h"
#include "geometry/paths/stitchMaking.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/Import.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/Flatten.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace PrintHandler {

namespace {

using platform::Line;

Area united(const Area& a, const Area& b) {
    return {std::min(a.minX, b.minX), std::min(a.minY, b.minY), std::max(a.maxX, b.maxX),
            std::max(a.maxY, b.maxY)};
}

Area extentsOf(const std::vector<PlotLine>& lines) {
    if (lines.empty()) return {};
    // Starts at a point of the first line. Starting from zeros would draw the origin into the
    // extents of every pattern.
    Area extents{lines[0].x1, lines[0].y1, lines[0].x1, lines[0].y1};
    for (const PlotLine& line : lines) {
        extents = united(extents, {line.x1, line.y1, line.x1, line.y1});
        extents = united(extents, {line.x2, line.y2, line.x2, line.y2});
    }
    return extents;
}

// An upright or a level line needs a sheet, too.
double usableSide(double length) {
    return length > 0 ? length : 1;
}

/// Scales the lines about their middle, which goes to that of a box at the origin.
void centre(std::vector<PlotLine>& lines, double factor, double boxWidth, double boxHeight) {
    const Area extents = extentsOf(lines);
    // Half the box less the scaled middle. For x from 2 to 6, factor 2 and a box 10 wide, dx is
    // (10 - 2 * 8) / 2 = -3: the ends go to 1 and 9, with the middle at 5.
    const double dx = (boxWidth - factor * (extents.minX + extents.maxX)) / 2;
    const double dy = (boxHeight - factor * (extents.minY + extents.maxY)) / 2;
    const auto moved = [factor](float value, double by) { return static_cast<float>(value * factor + by); };
    for (PlotLine& line : lines)
        line = {moved(line.x1, dx), moved(line.y1, dy), moved(line.x2, dx), moved(line.y2, dy), line.colour};
}

Line line(double x1, double y1, double x2, double y2) {
    return {static_cast<float>(x1), static_cast<float>(y1), static_cast<float>(x2), static_cast<float>(y2)};
}

Job centredJob(std::vector<PlotLine> lines, double factor, double width, double height, double stepX,
               double stepY) {
    const Area bounds{0, 0, usableSide(width), usableSide(height)};
    centre(lines, factor, bounds.width(), bounds.height());
    // Measured again, because centre() has moved and perhaps scaled the lines.
    const Area extents = extentsOf(lines);
    return {std::move(lines), extents, bounds, gridOf(bounds, stepX, stepY)};
}

Job trueSizeJob(std::vector<PlotLine> lines, double width, double height, double stepX, double stepY) {
    // Compared before the lines are centred, so their place counts: a pattern that reaches below
    // the given height gets one more step of room.
    if (extentsOf(lines).maxY > height + hair) height += stepY;
    return centredJob(std::move(lines), 1, width, height, stepX, stepY);
}

/// As many whole steps as fit into the distance.
double stepsWithin(double distance, double step) {
    // A distance of 7.5 with step 3 gives 6. A negative distance or a step of 0 gives 0, so the
    // start then stays where it is. The hair keeps a tiny rounding error from losing a whole step.
    return step > 0 ? std::max(std::floor((distance + hair) / step), 0.0) * step : 0;
}

double snapDownToGrid(double start, double limit, double step) {
    return start + stepsWithin(limit - start, step);
}

// Goes down from the far edge: start 12, limit 7.5 and step 3 give 9, the last grid line that
// still clears the limit.
double snapUpToGrid(double start, double limit, double step) {
    return start - stepsWithin(start - limit, step);
}

std::vector<PlotLine> tellIfNone(std::vector<PlotLine> lines) {
    if (lines.empty()) TsUtilities::tsMessageBox("", "This pattern was not read-in successfully.", "OK");
    return lines;
}

std::vector<PlotLine> readForeignLines(const std::string& path) {
    // The import leaves its segments in the shared holder, so whatever that held before is
    // replaced.
    Import::importPatternFile(path, false);
    const auto segments = ieHolder::state.shared.getSegments();
    return tellIfNone({segments.begin(), segments.end()});
}

std::vector<PlotLine> readNativeLines(const std::string& path) {
    OlvendPattern pattern;
    if (!Utils::checkPatternReadResult(pattern.readKPFfile(path, true))) return {};
    return tellIfNone(OlvendPattern::convertPointsToFlat(pattern.convertToPoints()));
}

}  // namespace

std::vector<PlotLine> flatLines() {
    const auto& lines = Flatten::state.flatLines;
    // The count is kept apart from the vector, so it is held within its size before it serves as
    // an end.
    const int count = std::clamp(Flatten::state.flatLineCount, 0, static_cast<int>(lines.size()));
    return {lines.begin(), lines.begin() + count};
}

Job prepareQuiltJob(std::vector<PlotLine> lines, double quiltWidth, double quiltHeight, double blockWidth,
                    double blockHeight) {
    const Area extents = extentsOf(lines);
    // Only the blocks that the pattern touches are kept. On a quilt 12 wide with blocks of 3, a
    // pattern from 4 to 7.5 gets blocks from 3 to 9.
    const Area blocks{snapDownToGrid(0, extents.minX, blockWidth),
                      snapDownToGrid(0, extents.minY, blockHeight),
                      snapUpToGrid(quiltWidth, extents.maxX, blockWidth),
                      snapUpToGrid(quiltHeight, extents.maxY, blockHeight)};
    // The extents are joined in because a pattern may reach beyond the quilt, where no block
    // covers it.
    Area bounds = united(blocks, extents);
    bounds.maxX = bounds.minX + usableSide(bounds.width());
    bounds.maxY = bounds.minY + usableSide(bounds.height());
    return {std::move(lines), extents, bounds, gridOf(bounds, blockWidth, blockHeight)};
}

std::vector<Line> gridOf(const Area& area, double stepX, double stepY) {
    // One more line than steps, to close the far edge: length 12 and step 4 give lines at 0, 4, 8
    // and 12. The rounding saves the last one when the quotient comes out as 2.99999. A step of 0
    // gives none, and a tiny step is held to 1001.
    const auto count = [](double length, double step) {
        constexpr double mostLines = 1000, rounding = 0.0001;
        return step > 0 ? static_cast<int>(std::min(length / step + rounding, mostLines)) + 1 : 0;
    };
    std::vector<Line> lines;
    // An area turned inside out can give a negative count, which reserve() would take for a huge
    // one.
    lines.reserve(std::max(count(area.width(), stepX) + count(area.height(), stepY), 0));
    for (int i = 0; i < count(area.width(), stepX); ++i)
        lines.push_back(line(area.minX + i * stepX, area.minY, area.minX + i * stepX, area.maxY));
    for (int i = 0; i < count(area.height(), stepY); ++i)
        lines.push_back(line(area.minX, area.minY + i * stepY, area.maxX, area.minY + i * stepY));
    return lines;
}

std::vector<Line> outlinesOf(const std::vector<Area>& blocks, const Area& bounds) {
    std::vector<Line> lines;
    for (const Area& block : blocks) {
        // Each block is cut to the bounds. One that lies outside, or only touches an edge, has no
        // width or height left and is skipped.
        const double left = std::max(block.minX, bounds.minX), right = std::min(block.maxX, bounds.maxX);
        const double top = std::max(block.minY, bounds.minY), bottom = std::min(block.maxY, bounds.maxY);
        if (left >= right || top >= bottom) continue;
        lines.insert(lines.end(), {line(left, top, right, top), line(right, top, right, bottom),
                                   line(right, bottom, left, bottom), line(left, bottom, left, top)});
    }
    return lines;
}

Job preparePantographJob(std::vector<PlotLine> lines, double width, double height) {
    // The steps are as large as the quilt itself, so the grid is its outline, with one more level
    // line if the height had to grow.
    return trueSizeJob(std::move(lines), width, height, width, height);
}

Job prepareSizedJob(std::vector<PlotLine> lines) {
    const Area size = extentsOf(lines);
    // A step longer than the side leaves only the first line each way: 1 / 1.1 is below 1, so the
    // far edges get none unless the height grew.
    return trueSizeJob(std::move(lines), size.width(), size.height(), 1.1 * size.width(),
                       1.1 * size.height());
}

Job prepareBoxedJob(std::vector<PlotLine> lines, double boxWidth, double boxHeight) {
    constexpr double filled = 0.95;
    const Area size = extentsOf(lines);
    // Fits the height first, then gives way to the width. For a box of 10 by 10 and a pattern 4
    // wide and 2 high, 4.75 would make it 19 wide, so the factor becomes 9.5 / 4 = 2.375. A level
    // line has no height and is fitted by width alone.
    double factor = size.height() > 0 ? filled * boxHeight / size.height() : 0;
    if (size.width() > 0 && (factor == 0 || size.width() * factor > filled * boxWidth))
        factor = filled * boxWidth / size.width();
    // About the origin the lowest point is at half the height, so trueSizeJob() adds no step.
    centre(lines, factor, 0, 0);
    return prepareSizedJob(std::move(lines));
}

std::optional<Job> prepareFileJob(const std::string& path, double boxWidth, double boxHeight) {
    const bool isNative = text::equalIgnoringCase(fileManager::getExtension(path), "kpf");
    auto lines = isNative ? readNativeLines(path) : readForeignLines(path);
    if (lines.empty()) return {};
    const std::string file = fileManager::readTextFile(path);
    constexpr double hundredth = 0.01;      // of an inch: so a pantograph counts
    constexpr double longestSide = 10'000;  // beyond that the file is damaged
    const Area size = extentsOf(lines);
    // Takes both the tag and a believable size: the longest side must stay below 1,000,000 units,
    // which is 10,000 inches.
    const bool isPantograph = !xmiUtils::viewTag(file, "NUMPOINTS").empty() &&
                              hundredth * std::max(size.width(), size.height()) < longestSide;
    if (!isPantograph) return prepareBoxedJob(std::move(lines), boxWidth, boxHeight);
    // Has to come before both returns below, which expect inches: 1200 units become 12.
    centre(lines, hundredth, 0, 0);
    const double width = numbers::toDouble(xmiUtils::viewTag(file, "TOTALQUILTWIDTH"));
    const double height = numbers::toDouble(xmiUtils::viewTag(file, "TOTALQUILTHEIGHT"));
    // Older ones do not say how large their quilt is.
    if (!(std::min(width, height) > 0 && std::max(width, height) < longestSide))
        return prepareSizedJob(std::move(lines));
    return preparePantographJob(std::move(lines), width, height);
}

std::vector<platform::Line> makePrintStitches(const Job& job, int stitchesPerInch) {
    std::vector<singleSegment> segments;
    segments.reserve(job.lines.size());
    for (const PlotLine& line : job.lines)
        segments.push_back({line.x1, line.y1, line.x2, line.y2});
    // Ten stitches per inch make a stitch length of 0.1. A count below 1 is taken as 1, which also
    // avoids dividing by zero.
    const auto points = PointListUtils::makeStitches(PointListUtils::segmentsToPath(segments),
                                                     1.0F / static_cast<float>(std::max(stitchesPerInch, 1)));
    std::vector<platform::Line> stitches;
    stitches.reserve(points.size());
    for (std::size_t i = 1; i < points.size(); ++i) {
        const MyPoint from = points[i - 1], to = points[i];
        // Points that are no place are skipped with both their neighbours' pairs, so no stitch
        // runs across such a gap. Two equal points would make a stitch without length.
        if (isPlace(from) && isPlace(to) && (from.x != to.x || from.y != to.y))
            stitches.push_back({from.x, from.y, to.x, to.y});
    }
    return stitches;
}

std::vector<platform::Line> patternMarkers(const Area& extents) {
    constexpr float arm = 0.05F;
    std::vector<platform::Line> crosses;
    // Corners, middles of the sides and centre: nine crosses of two strokes each. Extents from 0
    // to 8 put them at 0, 4 and 8.
    for (const double across : {0.0, 0.5, 1.0})
        for (const double down : {0.0, 0.5, 1.0}) {
            const auto x = static_cast<float>(extents.minX + across * extents.width());
            const auto y = static_cast<float>(extents.minY + down * extents.height());
            crosses.push_back({x - arm, y - arm, x + arm, y + arm});
            crosses.push_back({x + arm, y - arm, x - arm, y + arm});
        }
    return crosses;
}

std::string sizeText(const Job& job) {
    return "Pattern Size (h x w): " + numbers::toText(numbers::roundTo(job.extents.height(), 3)) + " x " +
           numbers::toText(numbers::roundTo(job.extents.width(), 3));
}

}  // namespace PrintHandler
