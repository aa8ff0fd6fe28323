/*
 * Keeps a pattern's lines in several arrays and takes them from placing through stitching to the
 * table of moves. doTransform places aryA into aryB, stitcheTate makes the stitches of stitchAry
 * from an array, and exportForSew gives them places and speeds. An array's info is as fresh as its
 * last analyzeSections, so changed lines must be analysed before info is read. The sides at which
 * stitches left the safe area stay in safeAreaClipFlags until clipOK takes them. Neighbours such
 * as the progress bar are asked only while their pointer is set.
 */
#include "pattern/plot/plotObject.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/clippingBox.h"
#include "geometry/paths/stitchMaking.h"
#include "pattern/activeJob.h"
#include "pattern/plot/boxSides.h"
#include "pattern/plot/cornerChecks.h"
#include "pattern/plot/patternRows.h"
#include "pattern/plot/placing.h"
#include "pattern/plot/smoothedSpeeds.h"
#include "pattern/plot/stitchCutting.h"
#include "pattern/plot/stitchSpeeds.h"

#include <algorithm>
#include <cmath>

namespace {

// Analysing the empty array too keeps its info from describing lines that are gone.
void empty(SegmentArray& array) {
    array.lines.clear();
    array.analyzeSections();
}

void copy(const SegmentArray& source, SegmentArray& target) {
    target.lines = source.lines;
    target.analyzeSections();
}

void release(SegmentArray& array) {
    // Swapping with a new vector lets the memory go, which clear() would not.
    std::vector<PlotLine>().swap(array.lines);
    array.analyzeSections();
}

// The sign only marks a section's end, so speeds of 6 and -8 average 7; an empty table gives 0.
double averageSpeedOf(std::span<const MoveRecord> moves) {
    double sum = 0;
    for (const MoveRecord& move : moves)
        sum += std::abs(move.carriageSpeed);
    return moves.empty() ? 0 : sum / static_cast<double>(moves.size());
}

}  // namespace

plotObject& plotObject::shared() {
    static plotObject plot;
    return plot;
}

plotObject::plotObject() {
    resetTransform();
    init();
}

// aryC and the placement transform keep what they hold; the constructor resets the transform on
// its own.
void plotObject::init() {
    for (SegmentArray* array : {&aryA, &aryB, &stitchAry, &border1Ary, &border2Ary})
        empty(*array);
    placementPoints = {};
    drawingWidth = 1;
}

// Names must be exact here, and "all" leaves the border arrays as they are.
void plotObject::dispose(std::string_view name) {
    const bool isAll = name == "all";
    if (isAll || name == "a") release(aryA);
    if (isAll || name == "b") release(aryB);
    if (isAll || name == "c") release(aryC);
    if (isAll || name == "s") release(stitchAry);
}

// Just these pairs are known, in this spelling; for others nothing is copied. aryC is a source
// only.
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

// Goes by the two ends of the whole pattern: equal x and an empty pattern count as left to right.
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

SegmentArray* plotObject::find(std::string_view name) {
    const std::string key = text::lowerCase(name);
    if (key == "a") return &aryA;
    if (key == "b") return &aryB;
    if (key == "c") return &aryC;
    if (key == "stitches") return &stitchAry;
    if (key == "border1") return &border1Ary;
    return key == "border2" ? &border2Ary : nullptr;
}

void plotObject::evaluateAry(std::string_view name) {
    if (SegmentArray* array = find(name)) array->analyzeSections();
}

// Arrays other than aryB must have been analysed before. An unknown name gets an empty static
// result, so the reference stays valid.
const sectionInfo& plotObject::GetExtents(std::string_view name) {
    static const sectionInfo nothing;
    SegmentArray* array = find(name);
    if (array == nullptr) return nothing;
    if (array == &aryB) aryB.analyzeSections();
    return array->info;
}

StitchReport plotObject::stitchReport() const {
    double length = 0;
    for (const PlotLine& stitch : stitchAry.lines)
        length += stitch.length();
    return {stitchAry.count(), stitchAry.info.totalSections(), numbers::roundTo(length, 2),
            numbers::roundTo(averageSpeed, 2)};
}

// Placing

void plotObject::doTransform(std::string_view source, std::string_view target) {
    const std::string pair = text::lowerCase(std::string(source).append(target));
    if (pair == "ab") {
        transformLines(aryA.lines, placementTransform, aryB.lines);
        // Even the largest pattern is through before the bar could move by steps.
        if (!aryB.lines.empty()) showProgress("Calculating new placement:", 0.5);
        aryB.analyzeSections();
    } else if (pair == "bb") {
        transformLines(aryB.lines, placementTransform, aryB.lines);
        aryB.analyzeSections();
    } else if (pair == "border1border2") {
        transformLines(border1Ary.lines, placementTransform, border2Ary.lines);
        border1Ary.analyzeSections();
        border2Ary.analyzeSections();
    }
}

void plotObject::move(std::string_view source, std::string_view target) {
    if (source == "Stitches" && target == "Border2") copy(stitchAry, border2Ary);
}

void plotObject::centerAry() {
    moveToMiddle(1);
}

void plotObject::centerScaleAry() {
    constexpr double share = 0.9;
    const double width = aryA.info.width;
    const double height = aryA.info.height;
    // A straight line may have no size in one direction, so the other alone decides, and a single
    // point is left alone. A pattern of 10 by 4 in an area of 20 by 10 fits 2 and 2.5 times; the
    // smaller, times 0.9, gives a scale of 1.8.
    if (width == 0 && height == 0) return;
    if (width == 0) return moveToMiddle(share * getSafeY() / height);
    if (height == 0) return moveToMiddle(share * getSafeX() / width);
    moveToMiddle(share * std::min(getSafeX() / width, getSafeY() / height));
}

void plotObject::moveToMiddle(double scale) {
    transform steps;
    steps.resetTransform();
    // The centre goes to the origin first, so that scaling does not shift it. aryA.info must be
    // current, since it supplies the centre.
    steps.SetTranslateMatrix(-aryA.info.XCenter, -aryA.info.YCenter);
    steps.SetScaleMatrix(scale, scale);
    steps.SetTranslateMatrix(getSafeX() / 2, getSafeY() / 2);
    transformLines(aryA.lines, steps, aryA.lines);
    aryA.analyzeSections();
}

void plotObject::checkPoints(int i, int j) {
    keepCornersApart(std::span(placementPoints).first<4>(), i, j);
}

int plotObject::blockSafeAreaCheck(float minX, float minY, float maxX, float maxY) {
    if (TsUtilities::isBorderZoneJob() && zonedBorderPlace != nullptr)
        zonedBorderPlace->setMpoints(placementPoints);
    return sidesCrossed(std::span(placementPoints).first<4>(), {minX, minY, maxX, maxY});
}

// Stitches

void plotObject::stitcheTate(std::string_view name, bool showProgress, bool doSafeAreaClip) {
    // Cleared before the early returns, so that no flags of an earlier run remain.
    safeAreaClipFlags = 0;
    const SegmentArray* array = find(name);
    if (array == nullptr || array == &stitchAry) return stitchAry.analyzeSections();
    const bool isBorder = array == &border1Ary || array == &border2Ary;
    // An empty border leaves the present stitches, where an empty aryA would clear them in
    // makeStitches.
    if (isBorder && array->lines.empty()) return;
    makeStitches(*array, showProgress && !isBorder, doSafeAreaClip);
}

void plotObject::makeStitches(const SegmentArray& array, bool isProgressShown, bool doSafeAreaClip) {
    const auto show = [&](std::string_view text, double fraction) {
        if (isProgressShown) showProgress(text, fraction);
    };
    // Returns before the first progress text, so no bar is left standing without its HIDE.
    if (array.lines.empty()) return empty(stitchAry);
    show("Creating Stitches", 0.35);
    std::vector<MyPoint> path = linesToPath(array.lines);
    show("Safe Area Clip Check..", 0.7);
    if (doSafeAreaClip) {
        // Has to look at the path before it is clipped, as the parts outside are gone afterwards.
        safeAreaClipFlags = sidesLeft(path);
        path = PointListUtils::makeClippedStitches(path);
    }
    show("Loading Clipped Stitches", 0.9);
    stitchAry.lines = pathToLines(path);
    stitchAry.analyzeSections();
    show("Loading Clipped Stitches", 1);
    show("HIDE", 0);
}

bool plotObject::performKiKo() {
    if (noctenStitches.empty()) return false;
    makeStitches(aryB, true, true);
    return true;
}

void plotObject::clipThenAddToStitches(float x1, float y1, float x2, float y2, int colour) {
    constexpr float margin = 0.05F;
    const PointListUtils::BoxSides area{safeArea.x1 - margin, safeArea.y1 - margin, safeArea.x2 + margin,
                                        safeArea.y2 + margin};
    // The flags come from the uncut ends, even those of a line that is dropped. With the safe area
    // ending at x 20, an end at 20.04 stays, while one at 20.1 is cut at 20.05 and sets
    // beyondRight.
    safeAreaClipFlags |= sidesBeyond(area, {x1, y1}) | sidesBeyond(area, {x2, y2});
    clippingBox region;
    region.setRegion(area.minX, area.minY, area.maxX, area.maxY);
    MyPoint start, end;
    if (!region.cohenSutherlandClip({x1, y1}, {x2, y2}, start, end) || start == end) return;
    // A full array takes no more lines. Its info is not renewed here: analyse it after the last
    // line has been added.
    if (stitchAry.count() < SegmentArray::mostLines)
        stitchAry.lines.push_back({start.x, start.y, end.x, end.y, colour});
}

// Reading clears the flags, so a second call gives 0.
int plotObject::clipOK() {
    return std::exchange(safeAreaClipFlags, 0);
}

std::pair<int, int> plotObject::getStitchStartPoint(double factorX, double factorY) const {
    if (stitchAry.lines.empty()) return {};
    const PlotLine& first = stitchAry.lines.front();
    return {numbers::toInt32(factorX * first.x1), numbers::toInt32(factorY * first.y1)};
}

void plotObject::setDelay(std::string_view name) {
    constexpr int total = 4000;
    // Shares the total among the stitches in whole numbers: 1000 stitches give 4, more than 4000
    // give 0.
    if (name == "Stitches") stitchDelay = stitchAry.lines.empty() ? 0 : total / stitchAry.count();
}

// Sewing

void plotObject::exportForSew(MoveTable& table, float factorX, float factorY) {
    // A section end that nobody had noticed would be sewn across.
    stitchAry.analyzeSections();
    if (noctenStitches.empty()) clippingOutlines.clear();  // the regions have ended since
    const auto& [profile, smoothing] = speedSource::state;
    table.smoothingActive = smoothing != nullptr && smoothing->isSmoothing();
    // Has to precede setPlaces, which fills as many records as there are and reads a stitch for
    // each.
    table.moves.resize(stitchAry.lines.size());
    if (table.smoothingActive) {
        const SmoothedSpeeds speeds = smoothSpeeds(stitchAry, *smoothing);
        setPlaces(table.moves, stitchAry.lines, factorX, factorY);
        setSmoothedMoves(table, speeds, *smoothing);
    } else {
        table.smoothingCommands.clear();
        setSpeedNew(table.moves, stitchAry, profile);
        setPlaces(table.moves, stitchAry.lines, factorX, factorY);
    }
    // Kept for stitchReport, which gives the average of the last export.
    averageSpeed = averageSpeedOf(table.moves);
}

void plotObject::setSpeedSMOOTH(std::string_view mode) {
    SpeedSource* smoothing = speedSource::state.smoothing;
    if (smoothing == nullptr || speedProfilesScreen == nullptr) return;
    stitchAry.analyzeSections();
    speedProfilesScreen->setData(describeSpeeds(smoothSpeeds(stitchAry, *smoothing), *smoothing));
    // RESET only hands over new data and does not open the screen.
    if (mode != "RESET") speedProfilesScreen->showModal();
}

void plotObject::analyzeForScaling() {
    if (blockScaling == nullptr || blockScaling->scaleType().empty() || stitchAry.lines.empty()) return;
    // The rows name stitches by number, so both have to come from the same state of stitchAry.
    blockScaling->loadData(findRows(stitchAry.lines), stitchAry.lines);
}

void plotObject::showProgress(std::string_view text, double fraction) const {
    if (placementProgress != nullptr) placementProgress->setPlacementProgress(text, fraction);
}
