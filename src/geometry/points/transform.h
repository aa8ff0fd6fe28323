// Moves, scales and turns points: steps are appended one after another and then applied together. Whatever
// places a pattern uses it.
#pragma once

#include "geometry/points/mathBasics.h"
#include "geometry/points/MyPoint.h"

#include <vector>

/// A new transform maps everything to (0, 0): begin with resetTransform().
class transform {
  public:
    void resetTransform();

    void SetTranslateMatrix(double dx, double dy);
    /// About the origin.
    void SetScaleMatrix(double sx, double sy);
    /// About the origin, from +x towards +y.
    void SetRotateMatrix(double radians);
    void SetRotateMatrixDeg(double degrees);

    void transformPoint(float& x, float& y) const;
    MyPoint transformToNewPoint(float x, float y) const {
        const Matrix& c = composite;
        return MyMath::toPoint(c.xx * x + c.xy * y + c.dx, c.yx * x + c.yy * y + c.dy);
    }
    /// Every place of a path; breaks and missing points stay what they are.
    void transformPoints(std::vector<MyPoint>& points) const;

  private:
    // x' = xx * x + xy * y + dx, and y' likewise.
    struct Matrix {
        double xx = 0, xy = 0, dx = 0;
        double yx = 0, yy = 0, dy = 0;
    };

    void append(const Matrix& step);

    // Its elements are rounded to float after each step.
    Matrix composite;
};
