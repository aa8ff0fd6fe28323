/*
 * Works out flat mappings: chains two frames into one, and turns the normal of an object into the
 * frame that shows its plane from above.
 */
#include "pattern/files/dxfFrame.h"

#include <cmath>

namespace dxfCurves {

Frame Frame::after(const Frame& other) const {
    const Place origin = (*this)({other.dx, other.dy});
    return {xx * other.xx + xy * other.yx, xx * other.xy + xy * other.yy, origin.x,
            yx * other.xx + yy * other.yx, yx * other.xy + yy * other.yy, origin.y};
}

Normal normalOf(const DxfObject& object) {
    const Normal normal{object.number(210), object.number(220), object.number(230, 1)};
    const double length = std::hypot(normal.x, normal.y, normal.z);
    // A length of 0 cannot be scaled to 1, so the default takes its place: straight up.
    if (length == 0) return {};
    return {normal.x / length, normal.y / length, normal.z / length};
}

// The format derives both axes of a plane from its normal alone.
Frame planeOf(const DxfObject& object, double height) {
    constexpr double nearlyUpright = 1.0 / 64;
    const auto [x, y, z] = normalOf(object);
    const bool isUpright = std::fabs(x) < nearlyUpright && std::fabs(y) < nearlyUpright;
    const double length = isUpright ? std::hypot(x, z) : std::hypot(x, y);
    // For the normal 0,0,-1 right becomes -1,0 and up 0,1, which mirrors x.
    const Normal right = isUpright ? Normal{z / length, 0, -x / length} : Normal{-y / length, x / length, 0};
    const Place up{y * right.z - z * right.y, z * right.x - x * right.z};
    return {right.x, up.x, x * height, right.y, up.y, y * height};
}

}  // namespace dxfCurves
