// One row of a design that is handed to sewing: the points of its patterns one after another, with a
// breakPoint where the design has a break, and a cut mark where only an edge has made one. A duplicate row
// has none of its own and repeats another row further down.
#pragma once

#include "geometry/paths/pointListClipping.h"
#include "zones/model/DesignBox.h"

#include <optional>
#include <span>
#include <vector>

struct RowData {
    /// Around no point, as zone projects write it.
    static constexpr DesignBox noBox = DesignBox::none(1000000);
    /// Besides the pen-up value, an x that asks for a break.
    static constexpr float breakRequest = -100000;

    struct Pattern {
        std::size_t start = 0;  // it ends where the next one starts
        DesignBox box = noBox;
    };

    std::vector<MyPoint> points;
    std::vector<Pattern> patterns;
    /// Around all points. Once the design is finished its bottom is that of the patterns which fit the safe
    /// area.
    DesignBox dims = noBox;
    std::optional<DesignBox> envelope;  // as the sender has recorded it
    int dupIdx = -1;                    // never a duplicate itself
    float dupOffset = 0;
    int wrappedFrom = -1;  // the row whose overflow at the top or the bottom this is

    bool isDupRow() const { return dupIdx >= 0; }
    std::span<const MyPoint> patternPoints(std::size_t index) const;
    /// To three decimals, or noise would decide about the order of the rows and their zones.
    static DesignBox boxAround(std::span<const MyPoint> path);

    /// A whole pattern, with its points as they are.
    void addPattern(std::span<const MyPoint> path);

    // A pattern bit by bit. It counts from closePattern() on.

    void startNewPattern();
    void addPatternPoint(MyPoint point);
    /// With a gap before it unless it starts where the pattern stands.
    void addPatternSegment(MyPoint from, MyPoint to, MyPoint gap = PointListUtils::cutMark);
    void closePattern();

    /// Appends what another row has within a region, moved by `shift`.
    void copyPatternsThroughClip(const RowData& source, const DesignBox& region, MyPoint shift = {});

    void scaleAndShift(float scale, float dx, float dy);

  private:
    void store(MyPoint point);
};
