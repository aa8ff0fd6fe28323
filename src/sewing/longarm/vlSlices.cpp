/*
 * Takes the sewing screen through a sliced quilt, one slice at a time. Loading a slice fills the
 * active slice from its temporary file or from the quilt, moves its lines to the origin through
 * the shared flat lines, hands them to the plot object and then sets the block's placement. State
 * is shared by these functions, and startVirtualLongarm must reset it before the others are used.
 * Files hold quilt coordinates, the loaded pattern those of the slice.
 */
#include "sewing/longarm/vlSlices.h"

#include "carriage/control/motors.h"
#include "carriage/control/SewingView.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "pattern/activeJob.h"
#include "pattern/files/flatArrayFileHandler.h"
#include "pattern/plot/loadedLines.h"
#include "pattern/plot/plotObject.h"
#include "pattern/slices/SlicedQuilt.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/VlPlacing.h"

#include <cmath>
#include <utility>

using MyMath::toSingle;

namespace {

std::string tempSlicesFolder() {
    return Defines::installed(R"(tmp\tempSlices\)");
}

}  // namespace

// Must run before another quilt is sewn: files are named by slice number alone, so a t_1.txt left
// behind would be loaded in place of the new slice 1.
void TsUtilities::clearTempSlices() {
    deleteTempSlices();
    fileManager::createFolder(tempSlicesFolder());
}

void TsUtilities::deleteTempSlices() {
    fileManager::deleteFolder(tempSlicesFolder());
}

namespace vlSlices {

namespace {

slice* sliceAt(int number) {
    return SlicedQuilt::shared().getSlice(number);
}

PlotLine borderOf(const slice& band) {
    const auto [x1, y1, x2, y2] = band.getBorder();
    return {toSingle(x1), toSingle(y1), toSingle(x2), toSingle(y2)};
}

std::string getTempSliceDataFilename() {
    return tempSlicesFolder() + "t_" + numbers::toText(state.sliceNum) + ".txt";
}

void setFlatLines(std::span<const PlotLine> lines) {
    Flatten::clearFlatLines();
    for (const PlotLine& line : lines)
        Flatten::state.flatLines.push_back({line, 0});
    Flatten::state.flatLineCount = static_cast<int>(lines.size());
}

void saveSliceDataForRV() {
    flatArrayFileHandler::saveFlatArray(Flatten::state.flatLines, 4, getTempSliceDataFilename());
}

/// From its file; from the quilt when there is none yet, or none that is whole.
void createActiveSlice(slice& original) {
    auto& flatLines = Flatten::state.flatLines;
    // A file found here may hold the order stored by refreshActiveSliceFile, so it goes before the
    // quilt. Either way the flat lines hold the slice afterwards.
    if (!flatArrayFileHandler::readFlatArray(flatLines, getTempSliceDataFilename())) {
        std::vector<PlotLine> lines;
        original.getData(lines);
        setFlatLines(lines);
        saveSliceDataForRV();
    }
    state.activeSlice.createSlice(std::vector<PlotLine>(flatLines.begin(), flatLines.end()));
    state.activeSlice.setBorder(original.getBorder());
    original.setPatternExtents();
}

/// All its sections, with the corner of its border at the origin.
void getSliceDataForRV(slice& original) {
    createActiveSlice(original);
    // Selecting everything first makes the stored selection name all sections, and the lines are
    // then fetched by it.
    state.activeSlice.setAllSelections(true);
    state.vlSectionSelection = state.activeSlice.getSelections();
    std::vector<PlotLine> lines;
    state.activeSlice.getSelectedData(lines, state.vlSectionSelection);
    setFlatLines(lines);
    const PlotLine border = borderOf(original);
    // Fragments are judged against the border in quilt coordinates, so this comes before the
    // shift. A border from 10,20 to 34,32 shifts the lines by -10,-20 and becomes a base border of
    // 24 by 12.
    removeFragments(Flatten::state.flatLines, border);
    Flatten::offsetFlatLines(-border.x1, -border.y1);
    plotObject::shared().loadArray();
    plotObject::shared().loadBaseBorder(0, 0, border.x2 - border.x1, border.y2 - border.y1);
}

/// A slice that begins at its top edge is best placed where the one above has ended.
std::string getBestVlPlacementScreen() {
    const slice& band = state.activeSlice;
    // Half an inch is allowed: with the top edge at 20, a start at 20.3 counts as at the top, one
    // at 21 does not.
    const bool startsAtTop = std::fabs(band.getBorder().y1 - band.getSliceStartPoint().y) < 0.5;
    return startsAtTop ? "VL Point Placement.txt" : "VL Block Placement.txt";
}

enum class Block { atOrigin, asItLies };

void loadSliceBlock(Block block) {
    slice* const original = sliceAt(state.sliceNum);
    // With no slice of that number, as in an empty quilt, the loaded pattern and its placement
    // stay as they are.
    if (original == nullptr) return;
    SewnJob::beginPart();
    const plotObject& plot = plotObject::shared();
    getSliceDataForRV(*original);
    // The block's size is read after the slice is loaded, so that it is the new one's.
    if (block == Block::atOrigin)
        VlPlacing::shared().vlBlockInit(plot.fixedBlockWidth, plot.fixedBlockHeight);
    else
        VlPlacing::shared().vlSetNewOffsets();
}

MyPoint carriedOn(int upperSlot, int lowerSlot) {
    const PlacementPoints& points = PlacementPoints::shared();
    const slice* const next = sliceAt(state.sliceNum + 1);
    if (next == nullptr) return points.slot(lowerSlot);
    // Slots count from 1 and the corners from 0. The last slice has no follower and gave its own
    // lower slot above.
    return points.nextCorners(borderOf(state.activeSlice), borderOf(*next)).at(upperSlot - 1);
}

}  // namespace

void startVirtualLongarm() {
    state = {};
    SlicedQuilt::shared().setAllSelections(true);
    state.sliceNum = SlicedQuilt::shared().getCount() > 0 ? 1 : 0;
    loadSliceBlock(Block::atOrigin);
    rvQuiltTransformations::updatePlacement();
    motors::showSimulatedPosition({0, 0});
}

void getNextSlice(Direction direction) {
    const int count = SlicedQuilt::shared().getCount();
    if (count == 0 || state.sliceNum == 0) return;
    // Only a step forward within the quilt follows on; going back, or round from the last slice to
    // the first, does not.
    const bool follows = direction == Direction::next && state.sliceNum < count;
    const bool wasPlaced = TsUtilities::isPlacementPerformed();
    // Has to happen while sliceNum and activeSlice still mean the slice just sewn, since the load
    // below replaces both.
    if (follows)
        VlPlacing::shared().getNextPlacementBorder(borderOf(state.activeSlice),
                                                   borderOf(*sliceAt(state.sliceNum + 1)));
    // Adding count - 1 steps back without going negative. With 5 slices, next from 5 gives 5 % 5 +
    // 1 = 1, and previous from 1 gives 4 % 5 + 1 = 5.
    state.sliceNum = (state.sliceNum - 1 + (direction == Direction::next ? 1 : count - 1)) % count + 1;
    loadSliceBlock(follows ? Block::asItLies : Block::atOrigin);
    rvQuiltTransformations::updatePlacement();
    // Comes after updatePlacement, so that outOfSafeArea speaks of the new slice.
    TsUtilities::setPlacementPerformed(follows && wasPlaced && !isEmptySlice() &&
                                       !rvQuiltTransformations::state.outOfSafeArea);
    // The exchange stands first so that the mark is cleared in either direction and cannot reach a
    // later slice.
    const bool isMarked = std::exchange(state.isNextCornerMarked, false) && follows;
    state.placementScreenName = isMarked ? "VL Block Placement.txt" : getBestVlPlacementScreen();
    TsUtilities::showFrontPanel("Placement");
    PlacementManager::tellOfEndedRegions("slice");
}

bool isLastSlice() {
    // Compares with the last slice that has stitches, so empty ones at the end are not waited for.
    return state.sliceNum >= SlicedQuilt::shared().getLastPopulatedSliceIndex();
}

bool isEmptySlice() {
    // Having no slice at all, number 0, does not count as an empty one.
    return state.sliceNum > 0 && state.activeSlice.getCount() == 0;
}

std::string sliceTitle() {
    return "Slice " + numbers::toText(state.sliceNum) + " of " +
           numbers::toText(SlicedQuilt::shared().getCount());
}

MyPoint getNextSliceTopLeftCorner() {
    return carriedOn(1, 4);
}

MyPoint getNextSliceTopRightCorner() {
    return carriedOn(2, 3);
}

void refreshActiveSliceFile() {
    // Undoes the shift made on loading: with a corner at 10,20 a point at 1,2 is stored as 11,22,
    // which the next load of this slice shifts back.
    const PlotLine border = borderOf(state.activeSlice);
    setFlatLines(plotObject::shared().aryA.lines);
    Flatten::offsetFlatLines(border.x1, border.y1);
    saveSliceDataForRV();
    // Its ends are others now.
    plotObject::shared().freezeEnds = false;
    VlPlacing::shared().vlSetNewOffsets();
}

}  // namespace vlSlices
