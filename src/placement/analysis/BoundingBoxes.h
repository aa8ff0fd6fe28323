// Fits a named shape (a triangle, a diamond, the face of a cube, a regular polygon) around the points of a
// pattern. The analysis finds a pattern's shell with it, the ratio hull its envelopes; the development
// console shows it at work.
//
//     boxes.init(points, BoundingBoxes::makeInitBox("ONPOINT"));
//     boxes.centerBoxes(true);
//     boxes.wrapPattern();  // and fitTheBox(); or shrinkWrap() in place of both
//
// What comes out lies about the middle of the pattern's extents as its origin.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Where the x axis crosses a shape. On a placed copy of the shape, that tells how far it has been turned.
struct SlantDefinition {
    struct Crossing {
        std::size_t side = 0;
        float fraction = 0;
    };
    Crossing down, up;  // the left and the right one, of a shape that runs counter-clockwise
};

class BoundingBoxes {
  public:
    // Shapes. All run counter-clockwise with y upwards.

    /// Joined by ",".
    static std::string getBoxNameList();
    /// A shape of that list or a regular polygon; nothing for any other name.
    static std::vector<MyPoint> makeInitBox(std::string_view name);
    /// "POLY:6" has a side at the bottom, "POINT:6" a corner.
    static std::vector<MyPoint> makePoly(std::string_view description);

    void init(std::span<const MyPoint> pattern, std::span<const MyPoint> shape);
    /// Breaks are left out.
    void loadPattern(std::span<const MyPoint> pattern);
    void loadBBox(std::span<const MyPoint> shape);

    // Fitting

    /// Blows the shape up about the origin, far beyond the pattern. With `doBoth` the pattern is moved there.
    void centerBoxes(bool doBoth);
    /// Moves each side, without turning it, onto the first point of the pattern that it meets.
    void wrapPattern();
    /// Makes the crossings of the moved sides the corners.
    void fitTheBox();
    /// Makes the points that the sides meet the corners.
    void shrinkWrap();
    /// Which of the pattern's points each side has met.
    const std::vector<std::size_t>& touchIndexes() const { return sideTouchIndex; }

    /// A line has no area to fit a shape around: it gets a box along whose middle it runs.
    void makeHlineBox(std::span<const MyPoint> hull);
    void makeVLineBox(std::span<const MyPoint> hull);

    const std::vector<MyPoint>& getBox() const { return boxPoints; }
    int getBoxSideCount() const { return static_cast<int>(boxPoints.size()); }

    SlantDefinition makeSlantDefinition() const;
    /// In radians. The placed shape has the corners of the one that was defined, in the same order.
    static float getSlantAngle(std::span<const MyPoint> placed, const SlantDefinition& slant);

    // Drawing: the pattern takes half the height of the picture, about its middle.

    void PlotPattern(platform::Picture& picture) const;
    void plotBox(platform::Picture& picture) const;
    void plotClosestSegs(platform::Picture& picture) const;

  private:
    struct Side {
        MyPoint start, end;
    };

    void findTouchPoints();
    void dropRepeatedCorners();
    void plot(platform::Picture& picture, std::vector<MyPoint> path, int colour, bool close) const;

    std::vector<MyPoint> patternPoints;
    ExtentsTracker patternTracker;
    std::vector<MyPoint> boxPoints;
    std::vector<std::size_t> sideTouchIndex;
    std::vector<Side> movedSides;
};
