/*
 * Holds the design as a top layer, a bottom layer and mirror lines, all in one shared state. The
 * top layer lives in one of two buffers, and its segments are in force only up to a count, so undo
 * and redo move the count and leave the segments where they are. Changes of that count go through
 * addSegmentCount, which keeps the redo mark and the limit in step. Swapping and merging move
 * segments between the layers and then ask the view, if there is one, to redraw.
 */
#include "pattern/segmentStore.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "pattern/metadata/copyrighthandler.h"

#include <algorithm>
#include <cmath>
#include <new>

namespace ArrayHandler {

namespace {

constexpr int limit = SegmentTable::mostSegments;

void showOverLimit() {
    TsUtilities::tsMessageBox("Pattern Size Over Limit",
                              "The number of segments in your pattern is over " + numbers::toText(limit),
                              "OK");
}

template <typename Do>
void withView(Do act) {
    if (state.view != nullptr) act(*state.view);
}
void redraw() {
    withView([](DesignView& view) { view.redrawPattern(); });
}
void redrawBothLayers() {
    withView([](DesignView& view) {
        view.refreshBackground();
        view.redrawPattern();
    });
}
void redrawWithoutFile() {
    withView([](DesignView& view) {
        view.redrawPattern();
        view.forgetFileName();
    });
}

// Going through 0 first resets the redo mark; otherwise redo could bring back segments of the
// former content. For a count of 5 the mark ends at 4.
void setCount(int count) {
    addSegmentCount(0);
    if (count != 0) addSegmentCount(count);
}

void clearMirrors() {
    state.mirrorCount = state.mirrorRedoMark = 0;
}
void clearBottomLayer() {
    state.bottomCount = 0;
    withView([](DesignView& view) { view.refreshBackground(); });
}

void unselectVertices(std::span<Segment> segments) {
    for (Segment& segment : segments)
        segment.SelV1 = segment.SelV2 = 0;
}

/// Whether one layer can hold both. If not, the user is told.
bool fitTogether() {
    // The sum has to stay below the limit, not reach it, to match addSegmentCount, which allows at
    // most one less than the limit.
    if (state.segmentCount + state.bottomCount < limit) return true;
    showOverLimit();
    return false;
}

// Exchanges the segments and the counts.
void exchangeLayers() {
    // The longer layer sets how many are exchanged: with 3 above and 5 below, five places trade,
    // or two segments would be lost.
    const int count = std::max(state.segmentCount, state.bottomCount);
    std::ranges::swap_ranges(activeBuffer().first(count), state.bottomLayer.first(count));
    // Kept aside, because setCount overwrites it before the bottom layer can take it over.
    const int topCount = state.segmentCount;
    setCount(state.bottomCount);
    state.bottomCount = topCount;
}

}  // namespace

// A new segment is nothing but zeros, and the system hands out zeros without touching the memory.
SegmentTable::SegmentTable()
    : positions(static_cast<Segment*>(std::calloc(mostSegments + 1, sizeof(Segment)))) {
    // calloc reports failure by a null pointer, not by an exception.
    if (!positions) throw std::bad_alloc();
}

// A delta of 0 does not mean no change: it empties the layer and forgets what could be redone.
// Other deltas move the count, which stays between 0 and one less than the limit.
void addSegmentCount(int delta) {
    int& count = state.segmentCount;
    if (delta == 0) {
        count = 0;
        state.redoMark = -1;
    } else {
        count = std::max(count + delta, 0);
        if (count >= limit) {
            showOverLimit();
            count = limit - 1;
        }
    }
    // The mark is the position of the last segment that redo can reach, and it only grows here.
    // With 3 segments it is 2; an undo lowers the count to 2 and leaves the mark, so redo is
    // allowed, and after it 2 is below 3 and redo stops.
    state.redoMark = std::max(state.redoMark, count - 1);
}

void setTopLayer(std::span<const Segment> segments) {
    // The count comes first, since it may be cut at the limit; the copy then takes only as many
    // segments as were admitted.
    setCount(static_cast<int>(segments.size()));
    std::ranges::copy(segments.first(state.segmentCount), &activeBuffer()[0]);
    for (Segment& segment : topLayer())
        segment.setColor(state.lineColor);
}

void setMirrors(std::span<const Segment> mirrors) {
    // One place of the array always stays free, and mirrors beyond that are dropped without a
    // message.
    const auto count = std::min(mirrors.size(), state.mirrorLines.size() - 1);
    std::ranges::copy(mirrors.first(count), state.mirrorLines.begin());
    state.mirrorCount = static_cast<int>(count);
}

void setSpareBuffer() {
    state.spareSlot = 1 - state.activeSlot;
}

// Brings the spare buffer to the front, with the count of segments that it holds. The former one
// becomes the spare, and redo cannot reach behind the flip.
void flipBuffer(int count) {
    state.activeSlot = state.spareSlot;
    setSpareBuffer();
    setCount(count);
}

void undoSegment() {
    if (state.segmentCount < 1) return;
    addSegmentCount(-1);
    redraw();
}

void redoSegment() {
    if (state.redoMark < state.segmentCount) return;
    addSegmentCount(1);
    redraw();
}

void unselectAll() {
    for (Segment& segment : topLayer())
        segment.UnSelectSeg();
    for (Segment& mirror : mirrors())
        mirror.UnSelectSeg();
}

void clearPattern() {
    withView([](DesignView& view) { view.endBoxMode(); });
    std::string clearsAll = "No";
    if (!copyrighthandler::getNotice().empty())
        clearsAll = TsUtilities::tsMessageBox(
            "",
            "Since this pattern contains copyright information, all 'undos' will be lost, \r\n"
            "and both layers will be cleared. Do you wish to continue?",
            "Yes,No");
    if (clearsAll != "Yes" && clearsAll != "No") return;
    clearSavedCopy();
    if (clearsAll == "Yes") {
        clearBottomLayer();
        clearMirrors();
        addSegmentCount(0);
        copyrighthandler::state.currentCopyright.clear();
        state.undoStack.stackInit();
        redrawWithoutFile();
        return;
    }
    unselectAll();
    // Clearing goes in stages: the first call empties the top layer, a call with that already
    // empty drops the mirrors, and one with no mirrors left to show or redo clears the bottom
    // layer.
    if (state.segmentCount == 0) {
        if (state.mirrorCount == 0 && state.mirrorRedoMark == 0) clearBottomLayer();
        clearMirrors();
    }
    addSegmentCount(0);
    redrawWithoutFile();
}

void resetPattern() {
    withView([](DesignView& view) { view.forgetTemplate(); });
    clearMirrors();
    addSegmentCount(0);
    redrawWithoutFile();
}

void clearSavedCopy() {
    state.hasSavedCopy = false;
    // This text is not empty, so the flag, and not the name, tells whether a copy exists.
    state.savedFileName = "False";
}

void keepSavedCopy(std::string_view fileName) {
    const auto layer = topLayer();
    // An empty layer leaves an earlier saved copy in force.
    if (layer.empty()) return;
    state.savedCopy.assign(layer.begin(), layer.end());
    state.hasSavedCopy = true;
    state.savedFileName = fileName;
}

std::string getSavedFileName() {
    return state.savedFileName;
}

// Colour and selection do not count, only the four points and the line type.
bool isSameShape(const Segment& a, const Segment& b) {
    // Files have nine decimals, and a design that comes back from one is still the same.
    constexpr double step = 1e-9;
    const auto isSame = [](MyPoint p, MyPoint q) {
        return std::abs(double{p.x} - q.x) < step && std::abs(double{p.y} - q.y) < step;
    };
    return isSame(a.vertex1(), b.vertex1()) && isSame(a.handle1(), b.handle1()) &&
           isSame(a.handle2(), b.handle2()) && isSame(a.vertex2(), b.vertex2()) && a.linetype == b.linetype;
}

// Mirror lines count as a change, and so does a different number of segments. An empty layer is
// never reported as unchanged.
bool isUnchangedSinceSave() {
    const auto layer = topLayer();
    return state.hasSavedCopy && state.mirrorCount <= 0 && !layer.empty() && !state.savedFileName.empty() &&
           std::ranges::equal(layer, state.savedCopy, isSameShape);
}

void copyToBottomLayer() {
    const auto layer = topLayer();
    const auto copy = state.bottomLayer.first(state.segmentCount);
    std::ranges::copy(layer, copy.begin());
    // Only the copy loses its selection; the top layer keeps its own.
    unselectVertices(copy);
    state.bottomCount = state.segmentCount;
    redrawBothLayers();
}

void swapLayers() {
    exchangeLayers();
    unselectVertices(state.bottomLayer.first(state.bottomCount));
    redrawBothLayers();
}

// The old bottom segments end up first and the old top ones behind them. With 3 above and 2 below,
// the exchange leaves 2 above, the other 3 are copied to positions 2 to 4, and the count becomes
// 5.
void mergeBottomToTop() {
    if (!fitTogether()) return;
    exchangeLayers();
    std::ranges::copy(state.bottomLayer.first(state.bottomCount), &activeBuffer()[state.segmentCount]);
    // Without this check an empty former top layer would pass 0 and so wipe the layer just brought
    // up.
    if (state.bottomCount != 0) addSegmentCount(state.bottomCount);
    state.bottomCount = 0;
    redrawBothLayers();
}

void mergeTopToBottom() {
    if (!fitTogether()) return;
    const int first = state.bottomCount;
    state.bottomCount += state.segmentCount;
    const auto moved = state.bottomLayer.first(state.bottomCount).subspan(first);
    std::ranges::copy(topLayer(), moved.begin());
    unselectVertices(moved);
    // Emptied only after the copy, which takes its length from the top layer's count.
    addSegmentCount(0);
    redrawBothLayers();
}

}  // namespace ArrayHandler
