// Clips segments to an upright rectangle: the lines of a sliced design one by one in two steps, the edges of
// a path in one. Both ends of a side belong to the region.
#pragma once

#include "geometry/points/MyPoint.h"

#include <functional>
#include <string>

class clippingBox {
  public:
    enum Status { inside = 0, outside = 1, alongEdge = 2, clipped = 3 };

    /// The lower corner comes first. Rounded to 4 decimals.
    void setRegion(float minX, float minY, float maxX, float maxY);
    bool contains(MyPoint point) const { return getOutcode(point.x, point.y) == 0; }

    /// Takes a segment. False when it lies beyond one side of the region.
    bool clipSegment(float x1, float y1, float x2, float y2);
    /// The part of that segment within the region. False, with nothing written, when there is none or only a
    /// point.
    bool getClippedSegment(float& x1, float& y1, float& x2, float& y2);
    int getSegmentStatus() const { return status; }

    /// The part of p1-p2 within the region, be it only a point. Ends that had to be moved are rounded to 4
    /// decimals. False when there is none.
    bool cohenSutherlandClip(MyPoint p1, MyPoint p2, MyPoint& q1, MyPoint& q2) const;

    /// Shows a point list: its text, which part of it, a message.
    using PlotTester =
        std::function<void(const std::string& text, const std::string& slice, const std::string& message)>;

    /// Clips a set of segments about the region (1,1)-(5,5) in two steps, to be watched in a debugger, and
    /// tells how many have a part in it.
    int testMe();
    /// Sweeps segments across that region and shows what is left of each.
    void testSutherland(const PlotTester& showPlotTester);

  private:
    enum Side { left = 1, right = 2, below = 4, above = 8 };
    struct End {
        double x = 0, y = 0;
    };

    /// The sides a place lies beyond.
    int getOutcode(float x, float y) const {
        return (x < minX ? left : 0) | (x > maxX ? right : 0) | (y < minY ? below : 0) |
               (y > maxY ? above : 0);
    }
    bool isOnEdge() const;
    bool clipEnd(int outcode, End& end);
    bool intersectEdge(Side side, End& end);
    MyPoint getCrossing(MyPoint p1, MyPoint p2, int outcode) const;
    void showClipped(MyPoint p1, MyPoint p2, const PlotTester& showPlotTester) const;

    float minX = 0, minY = 0, maxX = 0, maxY = 0;
    End end1, end2;
    int code1 = 0, code2 = 0;
    Status status = inside;
};
