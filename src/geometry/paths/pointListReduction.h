// Thins out paths: points go that lie on a straight run, or closer together than the machine sews. Designers
// reduce what they have read or put together before they work on it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// One entry of a list that is being reduced. It stays when both flags are set.
struct reductionPoint {
    std::string_view text;   // as it stands in the list; empty for a point that came from no text
    MyPoint point;           // the pen-up point for a break or mark
    bool keepAngle = false;  // the path bends here
    bool keepSeg = false;    // and is far enough from the point kept before

    void setKeepBoth() { keepAngle = keepSeg = true; }
    bool getKeepBoth() const { return keepAngle && keepSeg; }
    std::string toString() const { return std::string(text); }
    /// A line to look at: the text and both flags.
    std::string getString() const;
};

namespace PointListUtils {

/// The path without the points that add nothing at the present stitch length, times a factor. The ends of
/// each section, its corners and the breaks stay.
std::vector<MyPoint> reducePath(std::span<const MyPoint> path, float factor);

/// The same for a list. What stays is copied as it stands, a "$" with the block behind it too; breaks and "%"
/// marks come without colons.
std::string reducePointList(std::string_view list, float factor);

/// Reduces a list as it will look when it is made smaller. From scale 1 on, its size does not matter.
std::string reduceAtScale(std::string_view list, float scale);

/// In degrees: directions that differ by no more are one straight run.
constexpr float getReductionAngleTolerance() {
    return 0.01F;
}

}  // namespace PointListUtils
