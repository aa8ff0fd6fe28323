/*
 * Folds the steps into one matrix, so a point is multiplied once however many steps there were.
 * They take effect in the order of the calls, and resetTransform() has to come first: appending to
 * a zero matrix leaves its scale and turn at zero.
 */
#include "geometry/points/transform.h"

#include "geometry/points/mathBasics.h"

#include <cmath>

void transform::resetTransform() {
    composite = {1, 0, 0, 0, 1, 0};
}

void transform::SetTranslateMatrix(double dx, double dy) {
    append({1, 0, dx, 0, 1, dy});
}

void transform::SetScaleMatrix(double sx, double sy) {
    append({sx, 0, 0, 0, sy, 0});
}

void transform::SetRotateMatrix(double radians) {
    const double cosine = std::cos(radians);
    const double sine = std::sin(radians);
    append({cosine, -sine, 0, sine, cosine, 0});
}

void transform::SetRotateMatrixDeg(double degrees) {
    SetRotateMatrix(degrees * MyMath::pi / 180);
}

void transform::transformPoint(float& x, float& y) const {
    const MyPoint point = transformToNewPoint(x, y);
    x = point.x;
    y = point.y;
}

void transform::transformPoints(std::vector<MyPoint>& points) const {
    for (MyPoint& point : points) {
        if (isPlace(point)) point = transformToNewPoint(point.x, point.y);
    }
}

// The step is multiplied from the left, so it acts on what the earlier ones gave. Move by 10, then
// scale by 2: dx becomes 2 * 10 + 0 = 20, and x = 1 goes to 2 + 20 = 22.
void transform::append(const Matrix& step) {
    const Matrix& s = step;
    const Matrix c = composite;
    composite = {
        MyMath::toSingle(s.xx * c.xx + s.xy * c.yx),
        MyMath::toSingle(s.xx * c.xy + s.xy * c.yy),
        MyMath::toSingle(s.xx * c.dx + s.xy * c.dy + s.dx),
        MyMath::toSingle(s.yx * c.xx + s.yy * c.yx),
        MyMath::toSingle(s.yx * c.xy + s.yy * c.yy),
        MyMath::toSingle(s.yx * c.dx + s.yy * c.dy + s.dy),
    };
}
