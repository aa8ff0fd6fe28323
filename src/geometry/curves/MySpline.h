// One cubic curve with the handles that shape it. The gaps between border patterns are bridged by such
// curves, and compensated borders run along a chain of them.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {
class Picture;
}

class MySpline {
  public:
    MyPoint P1;  // start
    MyPoint H1;  // its handle
    MyPoint H2;  // the handle of the end
    MyPoint P2;  // end

    void setPoints(MyPoint p1, MyPoint h1, MyPoint h2, MyPoint p2);
    /// Runs from p1 to p2 as a continuation of the lines slope1-p1 and slope2-p2, with handles as long as
    /// this fraction of p1-p2. A slope point upon its end makes the curve begin straight.
    void initSpline(MyPoint slope1, MyPoint p1, MyPoint p2, MyPoint slope2, float handleFraction);
    /// Makes all four the empty point.
    void makeInvalidSpline();
    bool splineValid() const { return !isEmptyPoint(P1); }

    /// The place at t, from 0 at the start to 1 at the end.
    MyPoint getSplinePoint(double t) const;
    /// Works out the points at t = 0, step, 2 * step and so on, and the end. An invalid curve keeps those it
    /// had.
    void makeSplineData(float step);
    /// As of the last makeSplineData.
    const std::vector<MyPoint>& getSplineData() const { return splineData; }

    /// From end to end, straight.
    float LENGTH() const;
    /// The corners of the box round all four points, the smaller first.
    std::pair<MyPoint, MyPoint> getHandleExtents() const;

    // The points go by the names "P1", "H1", "H2" and "P2"; any other does nothing.

    /// The first of them within the radius; empty when there is none.
    std::string_view whoIsIt(float x, float y, float radius) const;
    void setPoint(std::string_view name, float x, float y);
    void getPoint(std::string_view name, MyPoint& point) const;

    /// "x,y" of P1, H1, H2 and P2, joined by ":".
    std::string toString() const;
    /// Reads that text. False, and no change, when it has fewer than four points.
    bool toObject(std::string_view text);

    /// The curve as of the last makeSplineData.
    void plot(platform::Picture& picture, int colour) const;
    /// Ends are circles and handles squares: one of them filled, both as outlines.
    void plotEndPoint(platform::Picture& picture, std::string_view name, int colour, float radius) const;
    void plotEndPoints(platform::Picture& picture, int colour, float radius) const;
    void plotHandle(platform::Picture& picture, std::string_view name, int colour, float radius) const;
    void plotHandles(platform::Picture& picture, int colour, float radius) const;
    /// From the handle "H1" or "H2" to its end.
    void plotHandleLine(platform::Picture& picture, std::string_view name, int colour) const;
    void plotBox(platform::Picture& picture, int colour) const;
    void PlotLine(platform::Picture& picture, int colour) const;
    /// A grid over the whole picture with a crossing at P1, ten fields to the longer side of the box.
    void plotGrid(platform::Picture& picture, int colour) const;

  private:
    std::vector<MyPoint> splineData;
};
