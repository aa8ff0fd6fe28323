// The placement "Rotate": the box of the pattern is turned about a pivot, which is carried to a destination.
// The placement engine owns it and fits the pattern into the four corners that come out.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <span>
#include <string_view>

class PlacementRotate {
  public:
    /// Leaves the box where it is. The pivot is its centre when `pivotX` is penUp.
    void init(float left, float top, float right, float bottom, float pivotX = penUp, float pivotY = penUp);

    /// The pattern has another size now. The pivot keeps its place in it, and its destination.
    void resize(float left, float top, float right, float bottom);

    /// "rotate place" and "rotate pattern" with "x,y"; "rotate set", "rotate reset" and "rotate reset all".
    /// Others change nothing. "rotate select point" is the owner's, who ends it with pivotAtPlaced().
    void doFunction(std::string_view command, std::string_view xy);

    void movePlacement(MyPoint destination) { destPoint = destination; }
    /// Turns the box until its top edge runs in the direction from the destination to the point.
    void rotateToPoint(MyPoint point);
    /// Asks for it on the keypad.
    void setAngle();
    void pivotAtCenter();
    /// The point of the pattern that now lies at that place on the quilt becomes the pivot, and so moves to
    /// the destination.
    void pivotAtPlaced(MyPoint place);
    void resetPlacement();

    /// Writes top left, top right, bottom right and bottom left into the first four.
    void getTransform(std::span<MyPoint> placementPoints) const;
    MyPoint getDestPoint() const { return destPoint; }

  private:
    MyPoint boxCenter() const;

    std::array<MyPoint, 4> boxCorners;
    MyPoint pivot;
    MyPoint destPoint;
    float angle = 0;  // in radians, from +x towards +y
};
