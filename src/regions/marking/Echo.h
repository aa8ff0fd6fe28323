// A line that follows a closed outline at a distance, inside or outside it. Set the three choices, then
// loadPattern(), makeInnerOuter() and makeCorners(). The echoes of clipping regions are not made here.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// A point of an echo line. Cutting a loop away only links them anew.
struct EchoPoint {
    MyPoint place;
    int nextIdx = -1;
    float alpha = noMinimum;  // of a crossing: how far along its line it lies
};

class Echo {
  public:
    std::string whichEcho;    // "INNER" or "OUTER"; with any other word nothing is made or drawn
    std::string cornerStyle;  // "MITER", "ARC" or "INTERSECT"
    float width = 0;

    /// The last point repeats the first.
    void loadPattern(std::span<const MyPoint> points);
    void loadPointList(std::string_view list);
    /// The parallels to each side of the outline, on both hands.
    void makeInnerOuter();
    /// Joins those of the chosen hand. The outer line has its loops cut away.
    void makeCorners();

    /// Closed.
    std::vector<MyPoint> echoLine() const;
    void plotEcho(platform::Picture& picture) const;
    /// A dot at both ends of each parallel.
    void plotParallelPoints(platform::Picture& picture) const;

  private:
    struct Side {
        std::vector<MyPoint> parallels;  // start and end of each
        std::vector<EchoPoint> points;   // the corners, then the crossings
    };

    const Side* chosenSide() const;
    std::vector<MyPoint> makeCorner(MyPoint vertex, MyPoint a, MyPoint b, MyPoint c, MyPoint d) const;

    std::vector<MyPoint> outlinePoints;
    Side inner, outer;
};
