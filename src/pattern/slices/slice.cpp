/*
 * Gathers lines into sections, starting a new one wherever a line does not begin at the end of the
 * one before. The lines, the border and the pattern's extents are kept separately: moving or
 * changing one leaves the others as they are, so a caller that shifts the whole band has to move
 * both lines and border. Sections are addressed by numbers from 1, and an unknown number is passed
 * over. Selection marks live in the sections and decide what is listed and drawn as chosen.
 */
#include "pattern/slices/slice.h"

#include "core/text/text.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

// Building

slice slice::createEmptySlice(const SliceBox& border) {
    slice band;
    band.border = border;
    return band;
}

void slice::addLine(const LineSegment& line) {
    // The test itself appends the line when it fits; only a refused line opens a section. A-B,
    // B-C, D-E gives two sections.
    if (sections.empty() || !sections.back().addNewLine(line)) sections.push_back({{line}});
}

void slice::createSlice(std::span<const PlotLine> lines, bool addLast) {
    sections.clear();
    for (const PlotLine& line : lines)
        addLine({line.x1, line.y1, line.x2, line.y2});
    // This drops the whole last run, not just its last line.
    if (!addLast && !sections.empty()) sections.pop_back();
}

void slice::createSliceFromPoints(std::span<const MyPoint> points) {
    sections.clear();
    for (std::size_t i = 1; i < points.size(); ++i) {
        const MyPoint from = points[i - 1];
        const MyPoint to = points[i];
        // A break takes away the lines on both sides of it: A, B, break, C, D gives A-B and C-D.
        // Fewer than two points give no lines.
        if (!isSliceBreak(from) && !isSliceBreak(to)) addLine({from.x, from.y, to.x, to.y});
    }
}

void slice::reSectionize() {
    std::vector<SliceSection> old;
    // The sections must be empty before the lines are added again. Neighbours whose ends meet grow
    // together, gaps left by clipping split a section, and the marks are lost.
    old.swap(sections);
    for (const SliceSection& section : old)
        for (const LineSegment& line : section.lines)
            addLine(line);
}

void slice::add(const SliceSection& section) {
    // Sections without lines are kept out, because first() and last() need one.
    if (section.getCount() > 0) sections.push_back(section.cloneMe());
}

void slice::prePend(const slice& other) {
    std::vector<SliceSection> joined = other.sections;
    joined.insert(joined.end(), sections.begin(), sections.end());
    sections = std::move(joined);
}

void slice::postPend(const slice& other) {
    // The copy allows a slice to be appended to itself; a vector must not insert a range of its
    // own elements.
    const std::vector<SliceSection> copies = other.sections;
    sections.insert(sections.end(), copies.begin(), copies.end());
}

void slice::doHouseKeeping() {
    std::erase_if(sections, [](const SliceSection& section) { return section.isSingularity(); });
}

slice slice::cloneNewSlice(double verticalOffset) const {
    slice copy;
    // Border and extents move along with the lines here, unlike in move(). The copied sections
    // bear no marks.
    copy.border = border.moved(0, verticalOffset);
    copy.patternBounds = patternBounds.moved(0, verticalOffset);
    copy.sections.reserve(sections.size());
    for (const SliceSection& section : sections)
        copy.sections.push_back(section.cloneMe(verticalOffset));
    return copy;
}

// Its place

void slice::setPatternExtents() {
    // Turned inside out as long as there is nothing in it.
    constexpr double farthest = 1000000;
    // The first section joined replaces all four values, since each lies beyond any real edge.
    // Without sections the box keeps its negative width of -2000000, by which emptiness can be
    // told.
    SliceBox box{farthest, farthest, -farthest, -farthest};
    for (const SliceSection& section : sections)
        box = box.joined(section.bounds());
    patternBounds = box.rounded(4);
}

double slice::getHeight() const {
    return std::fabs(border.height());
}

void slice::move(double dx, double dy) {
    for (SliceSection& section : sections)
        section.move(dx, dy);
}

void slice::moveBorder(double dx, double dy) {
    border = border.moved(dx, dy);
    patternBounds = patternBounds.moved(dx, dy);
}

void slice::extendBorder(double dx, double dy) {
    // The top left corner stays, so the boxes grow to the right and downwards.
    for (SliceBox* box : {&border, &patternBounds}) {
        box->x2 += dx;
        box->y2 += dy;
    }
}

void slice::setPlacementPoint(bool forceCorner) {
    constexpr double farthestDown = 0.1;
    // With the border's top at 10, a start at 10.05 is used as the placement point, while one at
    // 10.5 gives way to the corner. A start above the border counts as being at the top.
    const bool startsAtTop = !sections.empty() && sections.front().first().y1 - border.y1 <= farthestDown;
    placementPoint =
        startsAtTop && !forceCorner ? getSliceStartPoint() : MyMath::toPoint(border.x1, border.y1);
}

// Its lines

int slice::getSegmentCount() const {
    int count = 0;
    for (const SliceSection& section : sections)
        count += section.getCount();
    return count;
}

MyPoint slice::getSliceStartPoint() const {
    // Callers have to check for this value before they reckon with the point.
    if (sections.empty()) return {emptyPoint, emptyPoint};
    const LineSegment& first = sections.front().first();
    return MyMath::toPoint(first.x1, first.y1);
}

void slice::getData(std::vector<PlotLine>& table) const {
    for (const SliceSection& section : sections)
        section.getData(table);
}

void slice::getSelectedData(std::vector<PlotLine>& table, std::string& list) const {
    // An empty list stands for the whole slice and stays empty.
    if (list.empty()) return getData(table);
    std::vector<std::string_view> found;
    text::forEachPiece(list, ",", [&](std::string_view entry) {
        const int number = numbers::toInt(entry);
        if (!hasSection(number)) return;
        sections[number - 1].getData(table);
        found.push_back(entry);
    });
    // The list is cut down to the numbers that exist: with five sections, "2,9,3" becomes "2,3".
    // The pieces found still point into the old text, so it is replaced only when the new one is
    // complete.
    list = text::join(found, ",");
}

void slice::writeSegmentToKPFfile(nativeText::Writer& file, double offX, double offY, double scale) const {
    for (const SliceSection& section : sections)
        section.writeSegmentToKPFfile(file, offX, offY, scale);
}

// Marks and touches

void slice::setSelection(int number, bool value) {
    if (hasSection(number)) sections[number - 1].selected = value;
}

void slice::toggleSelection(int number) {
    // The check has to be made here too, as the section is read before setSelection() tests the
    // number.
    if (hasSection(number)) setSelection(number, !sections[number - 1].selected);
}

void slice::setAllSelections(bool value) {
    for (SliceSection& section : sections)
        section.selected = value;
}

void slice::toggleAllSelections() {
    // A mixed selection becomes a full one first; only when all are selected does the call clear
    // them.
    const bool areAllSelected = std::all_of(sections.begin(), sections.end(),
                                            [](const SliceSection& section) { return section.selected; });
    setAllSelections(!areAllSelected);
}

std::string slice::getSelections() const {
    std::vector<std::string> selected;
    for (int number = 1; number <= getCount(); ++number)
        if (sections[number - 1].selected) selected.push_back(numbers::toText(number));
    return text::join(selected, ",");
}

void slice::setSectionAuxFlag(int number, bool value) {
    constexpr int all = -1;
    if (hasSection(number)) sections[number - 1].auxFlag = value;
    // With -1 the flag is set on all sections, with any other number on that one at most.
    if (number != all) return;
    for (SliceSection& section : sections)
        section.auxFlag = value;
}

template <typename Test>
int slice::firstThat(Test&& test) const {
    // Where sections lie close together, the first in sewing order wins. The 1 added turns the
    // position into a number.
    const auto found = std::find_if(sections.begin(), sections.end(), test);
    return found == sections.end() ? -1 : static_cast<int>(found - sections.begin()) + 1;
}

int slice::getHilited(double x, double y) const {
    return firstThat([&](const SliceSection& section) { return section.isItMe(x, y); });
}

int slice::isItSectionStart(const platform::Picture& picture, double x, double y) const {
    return firstThat([&](const SliceSection& section) { return section.isItMyStartPoint(picture, x, y); });
}

int slice::isItSectionEnd(const platform::Picture& picture, double x, double y) const {
    return firstThat([&](const SliceSection& section) { return section.isItMyEndPoint(picture, x, y); });
}

// Drawing

void slice::plotBorder(platform::Picture& picture, int mode) const {
    constexpr int paleGrey = 0xD9D9D9;
    constexpr int darkGrey = 0x666666;
    // Mode 0 draws pale with whatever width the picture has at the time. Modes outside 0 to 2 draw
    // nothing, yet the width still goes back to 1.
    if (mode == 1) picture.drawWidth = 2;
    if (mode == 2) picture.drawWidth = 1;
    if (mode >= 0 && mode <= 2)
        picture.drawBox(MyMath::toSingle(border.x1), MyMath::toSingle(border.y1), MyMath::toSingle(border.x2),
                        MyMath::toSingle(border.y2), mode == 0 ? paleGrey : darkGrey);
    picture.drawWidth = 1;
}

void slice::plot(platform::Picture& picture, int number, int mode) const {
    if (hasSection(number)) sections[number - 1].plot(picture, mode);
}

void slice::plotAll(platform::Picture& picture) const {
    for (const SliceSection& section : sections)
        section.plot(picture, 0);
}

void slice::plotAllSelected(platform::Picture& picture, int mode) const {
    for (const SliceSection& section : sections)
        if (section.selected) section.plot(picture, mode);
}

void slice::plotHighlighted(platform::Picture& picture, int number) const {
    if (!hasSection(number)) return;
    const SliceSection& section = sections[number - 1];
    // The wide lit line goes first, so that the narrower one drawn over it leaves a bright rim on
    // both sides. The other way round it would cover the section's own look.
    section.plot(picture, 2);
    section.plot(picture, section.selected ? 1 : 0);
    section.plotEndPoints(picture, 1);
}

void slice::plotAllEndPoints(platform::Picture& picture) const {
    // These discs use the default size of 0.6, smaller than those of the highlighted section.
    for (const SliceSection& section : sections)
        section.plotEndPoints(picture);
}
