// The one point of the program: where a stitch, a corner or a touch lies, in inches unless its holder says
// otherwise.
#pragma once

#include <string>
#include <string_view>

namespace platform {
class Picture;
}

/// Both coordinates of a break between two strokes: the needle is up.
inline constexpr float penUp = -9999999.0F;
/// Both coordinates of a point that was never given.
inline constexpr float emptyPoint = -999999.0F;
/// Where a running minimum starts. A running maximum starts at penUp.
inline constexpr float noMinimum = 9999999.0F;

struct MyPoint {
    float x = 0;
    float y = 0;

    void setCoords(float newX, float newY, float xScale = 1, float yScale = 1);
    MyPoint scaled(float xScale, float yScale) const;
    void swap(MyPoint& other);
    void swapX(MyPoint& other);
    void swapY(MyPoint& other);

    /// "x,y", rounded to a number of decimals unless that is -1.
    std::string toString(int decimals = -1) const;
    void appendTo(std::string& text) const;
    static std::string makeString(float x, float y, int decimals);

    /// Reads "x,y". What cannot be read gives the pen-up point, an empty text or "INVALID" the empty point.
    void toObject(std::string_view text);
    /// The same with both coordinates rounded to whole numbers.
    void toObjectInt(std::string_view text);

    /// Equal when both differences round to 0 at that many decimals.
    bool isEqualTo(const MyPoint& other, int decimals) const;
    /// Closer than 0.0001 in both directions.
    bool coordsEqual(float otherX, float otherY) const;
    /// False for a pen-up point only; the empty point counts as valid.
    bool isValid() const { return x != penUp && y != penUp; }

    /// Draws a circle ("c", "circle") or a square ("s", "square") about the point; nothing for another shape.
    void plotMe(platform::Picture& picture, int colour, std::string_view shape, float radius,
                bool filled) const;

    /// The very same coordinates.
    bool operator==(const MyPoint& other) const = default;
};

inline constexpr MyPoint breakPoint{penUp, penUp};

inline bool isPenUp(const MyPoint& point) {
    return point.x == penUp;
}
inline bool isEmptyPoint(const MyPoint& point) {
    return point.x == emptyPoint;
}
/// A point where something is: neither a break, nor missing, nor a corner that nothing has widened yet.
/// An empty point is still known as one when it was moved by a few inches.
inline bool isPlace(const MyPoint& point) {
    return point.x > -999989.875F && point.x != noMinimum;
}
