/*
 * Takes each pattern point apart into ratios against the border sides, and puts it together again
 * from those ratios once the sides have moved. loadPattern fills patternRatios and outliers;
 * transformPattern builds compPattern from them in the same order, so an outlier's index fits both
 * lists. After a load compPattern stays empty until transformPattern is called, and
 * getCompensation then has nothing to show.
 */
#include "placement/shaped/fabric/FabricCompensation.h"

#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/stitchCutting.h"
#include "placement/shaped/fabric/SideIndex.h"

void FabricCompensation::loadPatternSegments(std::span<const PlotLine> stitches) {
    constexpr float widestJoint = 0.000005F;
    loadPattern(linesToPath(stitches, widestJoint));
}

void FabricCompensation::loadPattern(std::span<const MyPoint> path) {
    patternRatios.clear();
    outliers.clear();
    compPattern.clear();
    if (!isLoaded()) return;
    const std::vector<pointSegment> sides = makeBorderSides();
    SideIndex idealSides(sides);
    patternRatios.reserve(path.size());
    for (const MyPoint point : path) {
        const pointByRatio& ratios = patternRatios.emplace_back(idealSides.ratiosOf(point));
        // The offset is measured against the very sides the ratios came from. A point at (5, 2)
        // whose ratios lead to (4, 2) keeps (1, 0), which transformPattern adds again.
        if (ratios.onSide)
            outliers.push_back(
                {patternRatios.size() - 1, MyMath::VSub(point, ratios.getCompensatedPoint(sides))});
    }
}

void FabricCompensation::transformPattern() {
    const std::vector<pointSegment> compSides = makeBorderSides();
    compPattern.clear();
    compPattern.reserve(patternRatios.size());
    for (const pointByRatio& ratios : patternRatios)
        compPattern.push_back(ratios.getCompensatedPoint(compSides));
    // A result that is no place gets no offset and stays as it came from the ratios.
    for (const auto& [index, offset] : outliers)
        if (isPlace(compPattern[index])) compPattern[index] = MyMath::addPoints(compPattern[index], offset);
}

std::vector<PlotLine> FabricCompensation::getCompensation() const {
    return OlvendPattern::convertPointsToFlat(compPattern);
}

void FabricCompensation::plotTransPattern(platform::Picture& picture) const {
    drawManyLines(picture, shownStitches(getCompensation(), nullptr), {plotColours::blue, plotColours::blue});
}

std::string FabricCompensation::ratioizeToString() const {
    const std::string lineEnd(text::lineEnd);
    std::vector<std::string> elements;
    for (const pointByRatio& ratios : patternRatios) {
        const int index = static_cast<int>(elements.size());
        elements.push_back(xmiUtils::makeTag(lineEnd + ratios.toString() + lineEnd, index));
    }
    return text::join(elements, lineEnd);
}
