// A whole design cut into horizontal bands. The quilting interface sews one band after another of the shared
// one; the pantograph builds one of its own from its rows and hands it over.
//
// Slices are numbered from 1, from the top of the quilt down. They lie by value in the quilt: every quilt has
// its own, and what getSlice() gives is good until slices are added or removed.
#pragma once

#include "pattern/slices/slice.h"

#include <vector>

class SlicedQuilt {
  public:
    /// The design that is sewn band by band.
    static SlicedQuilt& shared();

    /// Empties it.
    void init(const SliceBox& border);
    SliceBox getBorder() const { return quiltBorder; }
    double getWidth() const { return quiltBorder.width(); }
    double getHeight() const { return quiltBorder.height(); }

    void addSlice(std::span<const PlotLine> lines, const SliceBox& borderLimits);
    void addEmptySlice(const SliceBox& border) { addSliceObject(slice::createEmptySlice(border)); }
    void addSliceObject(slice band) { slices.push_back(std::move(band)); }
    void removeSlice(int number);
    /// Becomes a copy of another quilt, without its last slice if it stands for a group. A single slice
    /// always stays.
    void setMe(const SlicedQuilt& other, bool groupFlag);

    int getCount() const { return static_cast<int>(slices.size()); }
    /// Null when there is no such slice.
    slice* getSlice(int number);
    /// The number of lines.
    int getSegmentCount() const;
    /// Appends the lines of a slice to a table, or makes them the whole table.
    void getSliceData(std::vector<PlotLine>& table, int sliceIdx, bool resetCount) const;

    /// The first and the last slice in which there is something to sew; -1 without any.
    int getFirstPopulatedSliceIndex() const;
    int getLastPopulatedSliceIndex() const;
    /// From the bottom of a slice to the top of the next one with something to sew; 0 when none follows.
    double getNextBlockSpacing(int number) const;
    /// The first slice in whose border the point lies; -1 for none.
    int IsItMySlice(double x, double y) const;

    void setAllSelections(bool selValue);
    /// Puts every slice in sewing order and chooses the points from which they are placed.
    void Optimize(bool leftToRight, bool topDown, bool forceCorner, bool reverseLastSection);

    /// Cuts off what lies outside the quilt. Slices of which nothing is left are removed.
    void clipAtBorders();
    /// What runs over the top or the bottom edge comes in again at the other one, as slices behind all
    /// others. Those that it comes from stay whole until the quilt is clipped.
    void verticallyWrap();

    /// Appends all lines to a pattern file, a hundred units to the inch.
    void writeSegmentToKPFfile(nativeText::Writer& file) const;

  private:
    void appendWrapped(int number, const SliceBox& beyond, double dy);
    template <typename Test>
    int firstThat(Test&& test) const;

    SliceBox quiltBorder;
    std::vector<slice> slices;
};
