#include "pattern/plot/plotObject.h"

#include "core/numbers.h"
#include "core/text.h"

#include <cmath>

namespace {

void empty(SegmentArray& array) {
    array.lines.clear();
    array.analyzeSections();
}

void copy(const SegmentArray& source, SegmentArray& target) {
    target.lines = source.lines;
    target.analyzeSections();
}

void release(SegmentArray& array) {
    std::vector<PlotLine>().swap(array.lines);
    array.analyzeSections();
}

}  // namespace

plotObject& plotObject::shared() {
    static plotObject plot;
    return plot;
}

void plotObject::init() {
    for (SegmentArray* array : {&aryA, &aryB, &stitchAry, &border1Ary, &border2Ary})
        empty(*array);
    constexpr int mostPoints = 1000;
    placementPoints.assign(mostPoints, {});
    drawingWidth = 1;
}

void plotObject::dispose(std::string_view name) {
    const bool isAll = name == "all";
    if (isAll || name == "a") release(aryA);
    if (isAll || name == "b") release(aryB);
    if (isAll || name == "c") release(aryC);
    if (isAll || name == "s") release(stitchAry);
}

void plotObject::copyArray(std::string_view source, std::string_view target) {
    const std::string pair = std::string(source).append(target);
    if (pair == "ab") copy(aryA, aryB);
    if (pair == "ba") copy(aryB, aryA);
    if (pair == "sa") copy(stitchAry, aryA);
    if (pair == "sb") copy(stitchAry, aryB);
    if (pair == "cb") copy(aryC, aryB);
}

int plotObject::getArraySize(std::string_view name) const {
    if (name == "a") return aryA.count();
    if (name == "b") return aryB.count();
    return name == "stitches" ? stitchAry.count() : 0;
}

PlotLine plotObject::getAary(int number) const {
    return number >= 1 && number <= aryA.count() ? aryA.lines[number - 1] : PlotLine();
}

void plotObject::setPatternDirFlag() {
    patternLeftToRight = aryA.lines.empty() || aryA.lines.front().x1 <= aryA.lines.back().x2;
}

void plotObject::loadBaseBorder(float x1, float y1, float x2, float y2) {
    baseBorder = {x1, y1, x2, y2};
    setFixedBlockDims(std::fabs(x2 - x1), std::fabs(y2 - y1));
}

void plotObject::setFixedBlockDims(float width, float height) {
    fixedBlockWidth = width;
    fixedBlockHeight = height;
}

void plotObject::evaluateAry(std::string_view name) {
    const std::string key = text::lowerCase(name);
    if (key == "a") aryA.analyzeSections();
    if (key == "b") aryB.analyzeSections();
    if (key == "stitches") stitchAry.analyzeSections();
    if (key == "border1") border1Ary.analyzeSections();
    if (key == "border2") border2Ary.analyzeSections();
}

const sectionInfo& plotObject::GetExtents(std::string_view name) {
    const std::string key = text::lowerCase(name);
    if (key == "a") return aryA.info;
    if (key == "b") {
        aryB.analyzeSections();
        return aryB.info;
    }
    if (key == "border1") return border1Ary.info;
    if (key == "stitches") return stitchAry.info;
    static const sectionInfo nothing;
    return nothing;
}

StitchReport plotObject::stitchReport() const {
    double length = 0;
    for (const PlotLine& stitch : stitchAry.lines)
        length += stitch.length();
    return {stitchAry.count(), stitchAry.info.totalSections(), numbers::roundTo(length, 2),
            numbers::roundTo(averageSpeed, 2)};
}
