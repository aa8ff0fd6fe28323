// A set of corners that is moved as a drawing tool moves it: to a place and a size, onto points marked on the
// quilt, along the axis of a shape. It is the other way to hold a placement, beside the touch points, and no
// screen offers it at present. Without the corners that it needs, an operation does nothing.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"
#include "placement/box/PlacementPoints.h"

#include <span>
#include <vector>

class PatternCharacterization;

class ShapeBox {
  public:
    std::vector<MyPoint> boxCorners;
    std::vector<MyPoint> baseCorners;  // the same in the pattern's own frame
    MyPoint boxCenter;                 // the pivot
    MyPoint boxDims;                   // the recorded lengths of the sides 0-1 and 0-3
    MyPoint startTarget;               // where the pattern is to begin
    std::vector<MyPoint> axialPoints;
    bool placedFlag = false;

    // As a whole. `pattern` is the box of the pattern as it is placed now.

    void moveShapeBoxPlacedTo(MyPoint centre);
    void moveEntirePlaceBox(MyPoint from, MyPoint carriage);
    void moveStartPointTo(MyPoint carriage) { moveEntirePlaceBox(startTarget, carriage); }
    void movePlacement(const ExtentsTracker& pattern, MyPoint centre);
    void moveAndScalePlacement(const ExtentsTracker& pattern, MyPoint size, MyPoint centre);
    /// 0 turns it back by as much as it differs from the base corners.
    void rotatePlacement(const ExtentsTracker& pattern, double degrees);
    /// Shrinks the pattern into a share of an area, in its middle.
    void scaleToHeight(const ExtentsTracker& pattern, MyPoint area, float share);
    void recordBoxDims(bool withFirstSide);
    void restoreBoxDimensions();
    /// Lets the pattern run from the start target to the carriage. A closed one is refused with a message.
    bool endPointStretch(const PatternCharacterization& pattern, MyPoint carriage);

    // Onto marked points

    /// Each takes the nearest corner that is still free. There must be as many as corners.
    void lockPoints(std::span<const MyPoint> marked);
    /// Lays the diagonal 0-2 on the longest chord of a shape, and keeps its axial points.
    void placeAxial(std::span<const MyPoint> shape);
    void lockAxial() { lockPoints(axialPoints); }

    // Single corners of four

    /// The handles are those of a tilted block.
    bool touchBoxHandle(const PlacementTouch& touch);
    /// The opposite corner stays, and the sides keep their directions.
    void moveCornerToCarriage(std::size_t corner, MyPoint carriage);

  private:
    void scaleTo(MyPoint from, double scaleX, double scaleY, MyPoint to);
    void layOn(ExtentsTracker::EndPoints from, ExtentsTracker::EndPoints to);
};
