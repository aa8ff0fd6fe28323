// The geometry of the point-to-point screen: its shapes and curves, the smoothing of what is drawn by hand,
// and the points along a path between which the copies of a pattern go. All in inches, with y downward.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <vector>

namespace pointToPoint {

using Path = std::vector<MyPoint>;

/// Two ends with their handles. An arc runs through H1, and its H2 is always the same.
struct Curve {
    enum Point { V1, H1, H2, V2 };
    std::array<MyPoint, 4> points{};

    /// An arc that is straight yet.
    static Curve chord(MyPoint from, MyPoint to);
    /// The middle of the arc goes as near to the place as it can while it stays the middle.
    void setArcApex(MyPoint place);
    Path asSpline() const;
    Path asArc() const;
};

struct Shape {
    int sides = 3;
    bool isOnPoint = false;  // a corner stands at the top, not a side
    bool isClockwise = false;

    /// The first corner comes again at the end.
    Path cornersAbout(MyPoint centre, double radius) const;
};

/// One pass. The ends stay, and the points between them keep their box.
void smooth(Path& path);

/// The ends of `count` equal pieces of the line from the first point to the last.
Path divideLine(const Path& path, int count);
/// Points on the path with `count` gaps that are equally long as the crow flies. Where the path turns so
/// sharply that the last one would be quite another, they grow or shrink steadily from the first to the last.
Path divideCurve(const Path& path, int count);

}  // namespace pointToPoint
