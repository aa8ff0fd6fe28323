// A box with handles over a rectangle of a drawing. Pointer movements move, turn, stretch and flip it; what
// was done to the rectangle can be taken out, and put in again, as parameters.
//
// On pointer down call getSizeMode(), on moves doMove(), doRotate() or doSizeMode(), on pointer up lockMove()
// or lockRotate() with the last values.
#pragma once

#include "geometry/points/MyPoint.h"
#include "geometry/points/transform.h"

#include <array>

namespace platform {
class Picture;
}

/// Angles are in degrees, from +x towards +y.
class StretchBox {
  public:
    /// Corners 1 to 4 go round the rectangle; 1 and 2 share their y.
    using Corners = std::array<MyPoint, 4>;

    struct Parameters {
        double moveX = 0, moveY = 0;
        double sizeX = 0, sizeY = 0;  // how much longer the edges 1-2 and 1-4 are than the rectangle's
        double rotation = 0;
        bool flipH = false, flipV = false;
    };
    struct ThumbParameters {
        double scale = 0;  // fits the box into 95 % of the picture; 0 for a box without extent
        double widthRatio = 1, heightRatio = 1;  // of the box to the rectangle
        double rotation = 0;
        bool flipH = false, flipV = false;
    };
    struct Scales {
        double x, y;
    };

    /// Starts anew on a rectangle. An earlier translation and the flips stay.
    void setRefPoints(const Corners& corners);
    const Corners& getRefPoints() const { return refCorners; }
    const Corners& boxCorners() const { return corners; }
    MyPoint boxCenter() const { return center; }

    /// Places the box again after clearTransformParams, incrementTransforms or doFlip.
    void transformPoints();
    void clearTransformParams();
    void incrementTransforms(double moveH, double moveV, double sizeH, double sizeV, double rotateAngle);
    Scales getScale() const { return {scaleX, scaleY}; }

    void doMove(double dx, double dy);
    void lockMove(double dx, double dy);

    /// Turns with the pointer from where the drag began to where it is.
    void doRotate(MyPoint from, MyPoint to);
    void lockRotate(MyPoint from, MyPoint to);
    /// What is left to a whole turn: 360 for a box that is not turned.
    double getRotationAngle() const;

    /// Picks the handle nearest to the pointer: 1 to 4 are the corners, 5 to 8 the middles of the edges that
    /// begin there, 9 is the centre.
    int getSizeMode(MyPoint pointer);
    /// Stretches the box by the handle towards the pointer; the opposite side stays.
    void doSizeMode(MyPoint pointer);
    /// From where the next stretch is measured.
    void updateAnchor(MyPoint pointer) { anchor = pointer; }

    /// Mirrors the box across the edge nearest to the pointer.
    void doFlip(MyPoint pointer);

    /// Whether the pointer is near the centre.
    bool atCenter(MyPoint pointer) const;
    /// The distance from the centre for a pointer in the box's reach, else -1.
    float isItMe(MyPoint pointer) const;

    Parameters getParameters() const;
    void forceParameters(const Parameters& parameters);
    ThumbParameters getThumbParameters(double pictureWidth) const;
    /// Takes over another box as it lies, with any drag in progress.
    void setMe(const StretchBox& other);

    void plotMoveBox(platform::Picture& picture) const;
    void plotStretchBox(platform::Picture& picture) const;
    void plotRotateBox(platform::Picture& picture) const;
    void plotFlipBox(platform::Picture& picture) const;

  private:
    /// Turns points back about the centre, so that the edges lie along x and y, and forth again.
    transform unRotateBox() const;
    transform restoreBox() const;
    MyPoint handle(int number) const;
    double refWidth() const { return double{refCorners[1].x} - refCorners[0].x; }
    double refHeight() const { return double{refCorners[3].y} - refCorners[0].y; }

    Corners refCorners, corners;
    MyPoint refCenter, center;
    MyPoint anchor;
    double moveX = 0, moveY = 0, dragMoveX = 0, dragMoveY = 0;
    double scaleX = 0, scaleY = 0;  // without the flips
    double rotation = 0, dragRotation = 0;
    bool flipH = false, flipV = false;
    int sizeMode = 0;
};
