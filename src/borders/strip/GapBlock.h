// Where the stitching leaves one pattern of a border and enters the next: how the two are cut back, and what
// joins them. The gaps of a border stand in its GapManager.
#pragma once

#include "borders/strip/borderWords.h"
#include "geometry/points/MyPoint.h"

#include <string>
#include <vector>

struct GapSettings {
    enum LineType { open, line, spline };

    LineType linetype = open;
    Sided<int> truncation;            // percent of the neighbour's path that is cut off
    Sided<int> handleLength{20, 20};  // of a curve, in percent of the border's height

    /// As seen from the other end of the border.
    GapSettings mirrored() const;
    bool operator==(const GapSettings&) const = default;
};

/// Where a gap's line ends on one side, and the point before that on its pattern. Either may be no place.
struct GapEnd {
    MyPoint point{emptyPoint, emptyPoint};
    MyPoint before{emptyPoint, emptyPoint};
    /// An end of the border: `before` is the tilt point, which gives the handle its length too.
    bool isTilted = false;
};

struct GapBlock : GapSettings {
    /// The letters of its neighbours, "E" for an end of the border.
    std::string gapCode;
    bool selected = false;

    void setSettings(const GapSettings& settings) { static_cast<GapSettings&>(*this) = settings; }
    void init() { setSettings({}); }

    /// "CF,SPLINE,10,0,20,20"
    std::string doString() const;
    /// False, with nothing changed, for a damaged record.
    bool toObject(std::string_view record);

    /// The line that bridges it, from left to right; none when it is open or lacks an end.
    std::vector<MyPoint> plotGap(const Sided<GapEnd>& ends, float gapSize) const;
};
