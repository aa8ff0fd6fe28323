/*
 * Keeps the bands of a design in one vector and works on them by number. Lines enter through a
 * slice, are put in order and given a placement point, and leave as tables or pattern file
 * records. Wrapping must come before clipping at the borders, since it takes its lines from the
 * overhang that clipping removes. Searches give numbers from 1, or -1 when nothing fits.
 */
#include "pattern/slices/SlicedQuilt.h"

#include <algorithm>

namespace {

// Edges of the quilt that are missed by less are not crossed.
constexpr double margin = 0.001;

bool isPopulated(const slice& band) {
    return band.getCount() > 0;
}

// Whether clipping took everything out of a slice. One that was empty by intent has a place on the quilt.
bool isCutAway(const slice& band) {
    // A border of negative width is turned inside out and so has no place.
    return !isPopulated(band) && band.getBorder().width() < 0;
}

}  // namespace

SlicedQuilt& SlicedQuilt::shared() {
    static SlicedQuilt quilt;
    return quilt;
}

void SlicedQuilt::init(const SliceBox& border) {
    quiltBorder = border;
    slices.clear();
}

void SlicedQuilt::addSlice(std::span<const PlotLine> lines, const SliceBox& borderLimits) {
    addEmptySlice(borderLimits);
    slices.back().createSlice(lines);
}

void SlicedQuilt::removeSlice(int number) {
    // The slices behind it move up by one number.
    if (getSlice(number) != nullptr) slices.erase(slices.begin() + number - 1);
}

void SlicedQuilt::setMe(const SlicedQuilt& other, bool groupFlag) {
    *this = other;
    if (groupFlag && slices.size() > 1) slices.pop_back();
}

slice* SlicedQuilt::getSlice(int number) {
    return number >= 1 && number <= getCount() ? &slices[number - 1] : nullptr;
}

int SlicedQuilt::getSegmentCount() const {
    int count = 0;
    for (const slice& band : slices)
        count += band.getSegmentCount();
    return count;
}

void SlicedQuilt::getSliceData(std::vector<PlotLine>& table, int sliceIdx, bool resetCount) const {
    if (resetCount) table.clear();
    // An unknown number adds nothing, but the table has been emptied by then if that was asked
    // for.
    if (sliceIdx >= 1 && sliceIdx <= getCount()) slices[sliceIdx - 1].getData(table);
}

template <typename Test>
int SlicedQuilt::firstThat(Test&& test) const {
    const auto found = std::find_if(slices.begin(), slices.end(), test);
    return found == slices.end() ? -1 : static_cast<int>(found - slices.begin()) + 1;
}

int SlicedQuilt::getFirstPopulatedSliceIndex() const {
    return firstThat(isPopulated);
}

int SlicedQuilt::getLastPopulatedSliceIndex() const {
    const auto last = std::find_if(slices.rbegin(), slices.rend(), isPopulated);
    // Counted from the front: if the third of five slices is the last with lines, two are skipped
    // from the back and 3 is left.
    return last == slices.rend() ? -1 : static_cast<int>(slices.rend() - last);
}

double SlicedQuilt::getNextBlockSpacing(int number) const {
    if (number < 1 || number > getCount()) return 0;
    // As the vector counts from 0, this starts at the slice behind the given one. If slice 1 ends
    // at 10, slice 2 is empty and slice 3 begins at 24, the result is 14.
    const auto next = std::find_if(slices.begin() + number, slices.end(), isPopulated);
    return next == slices.end() ? 0 : next->getBorder().y1 - slices[number - 1].getBorder().y2;
}

int SlicedQuilt::IsItMySlice(double x, double y) const {
    return firstThat([&](const slice& band) { return band.mySlice(x, y); });
}

void SlicedQuilt::setAllSelections(bool selValue) {
    for (slice& band : slices)
        band.setAllSelections(selValue);
}

void SlicedQuilt::Optimize(bool leftToRight, bool topDown, bool forceCorner, bool reverseLastSection) {
    for (slice& band : slices) {
        band.Optimize(leftToRight, topDown, reverseLastSection);
        // This reads the start of the first section, which is settled only after the sorting
        // above.
        band.setPlacementPoint(forceCorner);
    }
}

void SlicedQuilt::clipAtBorders() {
    const SliceBox region = quiltBorder.grown(margin);
    for (slice& band : slices) {
        if (!band.needsClipping(region)) continue;
        band = band.clip(region);
        band.envelopePattern();
    }
    std::erase_if(slices, isCutAway);
}

void SlicedQuilt::verticallyWrap() {
    const auto [x1, y1, x2, y2] = quiltBorder;
    // The count is taken before anything is appended, so wrapped parts are not wrapped again.
    // Slices are looked up by number each time because appending may move them in memory.
    const int count = getCount();
    for (int i = 1; i <= count; ++i)
        if (getSlice(i)->getBorder().y2 - y2 > 0.1)
            appendWrapped(i, {x1 - margin, y2 + margin, x2 + margin, 2 * y2}, -y2);
    for (int i = 1; i <= count; ++i)
        if (getSlice(i)->getBorder().y1 < y1)
            appendWrapped(i, {x1 - margin, -y2, x2 + margin, y1 + margin}, y2);
}

void SlicedQuilt::appendWrapped(int number, const SliceBox& beyond, double dy) {
    slice part = getSlice(number)->clip(beyond);
    if (!isPopulated(part)) return;
    part.move(0, dy);
    // The move shifts the lines alone, so the extents have to be measured anew.
    part.setPatternExtents();
    part.envelopePattern();
    slices.push_back(std::move(part));
}

void SlicedQuilt::writeSegmentToKPFfile(nativeText::Writer& file) const {
    constexpr double scale = 100;
    // The middle of the quilt becomes the origin of the file: in a quilt 100 wide, x = 60 is
    // stored as (60 - 50) * 100 = 1000.
    for (const slice& band : slices)
        band.writeSegmentToKPFfile(file, getWidth() / 2, getHeight() / 2, scale);
}
