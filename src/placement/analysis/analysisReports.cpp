/*
 * Puts the results of a PatternCharacterization into words and onto pictures, without changing
 * them. The two reports collect padded labels and values in a Report and join them into one text
 * at the end. The plot functions all draw normalised coordinates, so the picture's scale must be
 * set to those units; they come down to plotPoints for lines and plotDots for single places.
 */
#include "placement/analysis/analysisReports.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/analysis/PatternCharacterization.h"
#include "ui/launchers.h"
#include "ui/MyColors.h"

#include <algorithm>

namespace analysisReports {

namespace {

// In normalised units, a hundredth of the pattern's longer side.
constexpr float dotRadius = 0.01F;

// Lines with their values in one column.
struct Report {
    int labelWidth;
    std::vector<std::string> lines{};

    void add(std::string_view label, std::string_view value = {}) {
        lines.push_back(Utils::padString(label, labelWidth, 0, " ").append(value));
    }
    void addSpace() { lines.emplace_back(); }
    std::string whole() const { return text::join(lines, text::lineEnd); }
};

std::vector<MyPoint> cornersOf(const ExtentsTracker& box) {
    return PointListUtils::pointListToArray(box.getFourCorners());
}

void addCorners(Report& report, std::string_view heading, const ExtentsTracker& box) {
    // Paired with the corners by index, so the labels must keep the order of getFourCorners and be
    // no fewer than its corners.
    constexpr std::string_view labels[] = {"   Top Left", "   Top Right", "   Bottom Right",
                                           "   Bottom Left"};
    const auto corners = cornersOf(box);
    report.add(heading);
    for (std::size_t i = 0; i < corners.size(); ++i)
        report.add(labels[i], corners[i].toString());
    report.addSpace();
}

std::string edgePointList(const PatternCharacterization& pattern) {
    if (!pattern.edgePoints()) return {};
    // The order is that of EdgePoints::Edge: left, top, right, bottom.
    const auto& points = pattern.edgePoints()->edgePointList;
    return PointListUtils::pointArrayToList({points.begin(), points.end()});
}

}  // namespace

std::string MakeReport(const PatternCharacterization& pattern) {
    // Counts lines, one fewer than the entries of the list, and an empty list gives 0 instead of
    // -1. With 50 lines left and a share of 0.5, the report says 100 before, 50 after and 50%.
    const int lines = std::max(static_cast<int>(pattern.getNormalSourceList().size()) - 1, 0);
    const double share = pattern.reductionRatio();
    Report report{19};
    report.add("Source Points:", numbers::toText(numbers::toInt32(lines / share)));
    report.add("Reduced Points:", numbers::toText(lines));
    report.add("Percent Reduction:", numbers::toText(numbers::toInt32((1 - share) * 100)) + '%');
    report.addSpace();
    report.add("Width:", numbers::toText(pattern.getOriginalSize().x));
    report.add("Height:", numbers::toText(pattern.getOriginalSize().y));
    report.addSpace();
    report.add("Nature:", wordFor(pattern.nature()));
    report.add("Type:", wordFor(pattern.typeOfPattern()));
    return report.whole();
}

std::string getReport(const PatternCharacterization& pattern) {
    Report report{22};
    report.add("Nature:", wordFor(pattern.nature()));
    report.add("Type:", wordFor(pattern.typeOfPattern()));
    report.add("Winding:", pattern.edgePoints() ? pattern.edgePoints()->winding : "");
    report.addSpace();
    // The two ends are in normalised units and in the direction of drawing; only the original
    // extents below are in the pattern's own units.
    report.add("Start Point:", pattern.startPoint().toString());
    report.add("End Point:", pattern.endPoint().toString());
    report.addSpace();
    addCorners(report, "Original Extents:", pattern.getOriginalExtents());
    addCorners(report, "Normal Extents:", pattern.GetExtents());
    report.add("Edge Indices (All):");
    if (pattern.edgePoints()) report.lines.push_back("   " + edgePointList(pattern));
    report.addSpace();
    for (const char* label :
         {"Edge Indices (Redux):", "Edge Mid Points:", "   Top", "   Right", "   Bottom", "   Left"})
        report.add(label);
    report.addSpace();
    return report.whole();
}

void plotPoints(platform::Picture& picture, std::span<const MyPoint> points, int colour, bool closeLoop,
                bool showVertices) {
    if (points.empty()) return;
    PointListUtils::plotPointArray(picture, points, {.colour = colour, .close = closeLoop});
    // The last point of a line that is not closed starts no further line and gets no dot. The
    // return on an empty span above keeps size() - 1 from wrapping round.
    if (showVertices) plotDots(picture, closeLoop ? points : points.first(points.size() - 1), colour);
}

void plotDots(platform::Picture& picture, std::span<const MyPoint> points, int colour) {
    // Breaks are entries of the list too, but have no place to draw at.
    for (const MyPoint point : points)
        if (isPlace(point)) point.plotMe(picture, colour, "circle", dotRadius, true);
}

void plotSource(platform::Picture& picture, const PatternCharacterization& pattern) {
    // Left unclosed, so that an open pattern does not gain a line between its ends.
    plotPoints(picture, pattern.getNormalSourceList(), plotColours::blue, false, false);
}

void plotExtents(platform::Picture& picture, const PatternCharacterization& pattern) {
    // The corners do not repeat the first one, so the outline has to be closed here.
    plotPoints(picture, cornersOf(pattern.GetExtents()), MyColors::scaledGray(80), true, false);
}

void plotPointsByIdx(platform::Picture& picture, const PatternCharacterization& pattern,
                     std::string_view ranges, int colour) {
    const std::span points = pattern.getNormalSourceList();
    text::forEachPiece(text::replaceAll(ranges, "#", ","), ",", [&](std::string_view range) {
        const auto ends = text::split(range, "-");
        if (ends.empty() || !std::ranges::all_of(ends, numbers::isNumber)) return;
        const auto first = static_cast<std::size_t>(numbers::toInt(ends.front()));
        // The end is one past the last index and is cut to the list. With 7 points, "3-5#8" gives
        // 3 up to 6, three dots, and then 8 up to 7, which draws nothing. A single number is both
        // front and back, and a range that runs backwards is passed over.
        const auto end = std::min(static_cast<std::size_t>(numbers::toInt(ends.back())) + 1, points.size());
        if (first < end) plotDots(picture, points.subspan(first, end - first), colour);
    });
}

void showPlot(const PatternCharacterization& pattern) {
    Utils::screens.plotTester(PointListUtils::pointArrayToList(pattern.getNormalSourceList()), "TEST",
                              edgePointList(pattern));
}

}  // namespace analysisReports
