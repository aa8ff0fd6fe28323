// One horizontal band of a quilt, ready for sewing: its sections, its place on the quilt, and the point from
// which it is placed. The quilting interface sews a sliced quilt band by band; the pantograph makes one of
// each of its rows.
//
// Sections are numbered from 1, as people see them; a number that names none changes nothing. Sections and
// lines lie by value inside their slice: whoever takes some from another slice gets copies.
#pragma once

#include "pattern/slices/SliceSection.h"

#include <string>
#include <vector>

/// Both coordinates of a break among the points of a slice. Every smaller x is one too.
inline constexpr float sliceBreak = -100000;
inline bool isSliceBreak(MyPoint point) {
    return !(point.x > sliceBreak);
}

class slice {
  public:
    // Building

    /// Removes the sections; the boxes stay.
    void init() { sections.clear(); }
    static slice createEmptySlice(const SliceBox& border);
    /// Makes sections of lines: a new one begins wherever a line does not start at the last end. The last
    /// section can be left out.
    void createSlice(std::span<const PlotLine> lines, bool addLast = true);
    /// The same for the lines between points.
    void createSliceFromPoints(std::span<const MyPoint> points);
    /// Makes sections anew of the lines that are there.
    void reSectionize();
    /// Appends a copy without marks.
    void add(const SliceSection& section);
    /// Puts the sections of another slice in front of these, or behind them.
    void prePend(const slice& other);
    void postPend(const slice& other);
    /// Removes the sections that are too short to sew.
    void doHouseKeeping();

    /// The boxes and the sections without their marks, the second one moved down.
    slice cloneMe() const { return cloneNewSlice(0); }
    slice cloneNewSlice(double verticalOffset) const;

    // Its place

    void setBorder(const SliceBox& box) { border = box; }
    /// To 4 decimals, like the next one.
    SliceBox getBorder() const { return border.rounded(4); }
    /// What the pattern takes up: as it was set, or as setPatternExtents() measured it.
    void setPatternBounds(const SliceBox& box) { patternBounds = box; }
    SliceBox getPatternExtents() const { return patternBounds.rounded(4); }
    void setPatternExtents();
    /// The border becomes the box of the pattern.
    void envelopePattern() { border = patternBounds; }

    bool mySlice(double x, double y) const { return border.contains(x, y); }
    double getHeight() const;
    /// The same with its sign.
    double getSpacing() const { return border.height(); }

    /// Moves the lines, or else the boxes.
    void move(double dx, double dy);
    void moveBorder(double dx, double dy);
    /// Moves the lower right corners of the boxes.
    void extendBorder(double dx, double dy);

    /// The start of the first section when it lies at the top of the band or above it, else the upper left
    /// corner, or always that.
    void setPlacementPoint(bool forceCorner);
    MyPoint getPlacementPoint() const { return placementPoint; }

    // Its lines

    const std::vector<SliceSection>& getSections() const { return sections; }
    int getCount() const { return static_cast<int>(sections.size()); }
    /// The number of lines.
    int getSegmentCount() const;
    /// Where the first section starts; the empty point without any.
    MyPoint getSliceStartPoint() const;

    /// Appends the lines, rounded to 3 decimals.
    void getData(std::vector<PlotLine>& table) const;
    /// The same for the sections of a list like "1,4"; those that do not exist are taken out of it. An empty
    /// list means all.
    void getSelectedData(std::vector<PlotLine>& table, std::string& list) const;
    void writeSegmentToKPFfile(nativeText::Writer& file, double offX, double offY, double scale) const;

    // Marks and touches

    void setSelection(int number, bool value);
    void toggleSelection(int number);
    void setAllSelections(bool value);
    /// None when all were selected, else all.
    void toggleAllSelections();
    /// The selected sections as "1,4".
    std::string getSelections() const;
    /// -1 means all sections.
    void setSectionAuxFlag(int number, bool value);

    /// The first section that passes near the point, or starts or ends where a finger means it; -1 for none.
    int getHilited(double x, double y) const;
    int isItSectionStart(const platform::Picture& picture, double x, double y) const;
    int isItSectionEnd(const platform::Picture& picture, double x, double y) const;

    // Sewing order

    void Reverse(int number);
    /// Sews everything the other way round.
    void reverseAll();
    /// Puts the sections in sewing order. From left to right, the sections at the top edge come first and the
    /// one of them that reaches farthest right last, behind all others; it can be turned so that it ends
    /// there.
    void Optimize(bool leftToRight, bool topDown, bool reverseLastSection);
    /// Whether the section starts or ends at the top edge.
    bool amIaTopSection(const SliceSection& section) const;
    /// From the top down by their starts, those of one height from left to right. Marks are lost.
    void reOrderSections();

    // Cutting

    /// The part within the box, with the box of its pattern but without border and placement point.
    slice clip(const SliceBox& box) const;
    /// Rounds the box of the pattern to 3 decimals and compares it.
    bool needsClipping(const SliceBox& box);
    /// Cuts off what lies beyond the left and the right edge and brings it in again from the other side.
    /// Boxes stay.
    void wrapHorizontal(const SliceBox& box);
    /// Lets sections meet that end and start less than 0.2 apart.
    void removeSmallGaps();

    // Drawing

    /// 0 pale, 1 strong, 2 thin.
    void plotBorder(platform::Picture& picture, int mode) const;
    /// See plotLines() for the modes.
    void plot(platform::Picture& picture, int number, int mode) const;
    void plotAll(platform::Picture& picture) const;
    void plotAllSelected(platform::Picture& picture, int mode) const;
    void plotHighlighted(platform::Picture& picture, int number) const;
    void plotAllEndPoints(platform::Picture& picture) const;

  private:
    void addLine(const LineSegment& line);
    void appendPart(const SliceBox& box, double dx, std::vector<SliceSection>& parts) const;
    bool hasSection(int number) const { return number >= 1 && number <= getCount(); }
    template <typename Test>
    int firstThat(Test&& test) const;

    std::vector<SliceSection> sections;
    SliceBox border;
    SliceBox patternBounds;
    MyPoint placementPoint;
};
