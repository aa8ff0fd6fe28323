// A line that is sewn from the end of one piece of quilting to the start of another, and that leaves and
// arrives in their directions. Without its two ends there is none.
#pragma once

#include "designers/pointToPoint/paths.h"

#include <optional>

namespace pointToPoint {

class Connection {
  public:
    enum Target { startSlope, startPoint, endPoint, endSlope };
    enum Type { line, spline, arc, freeHand };

    /// The line leaves away from the first slope point, and arrives heading for the second. A slope that is
    /// not set follows the chord.
    std::array<std::optional<MyPoint>, 4> targetPoints;
    /// Where the drawing was touched last.
    std::optional<MyPoint> cursorPoint;
    /// Of a spline, the one that a touch moves.
    Curve::Point connectionHandle = Curve::H1;

    bool hasEnds() const { return targetPoints[startPoint] && targetPoints[endPoint]; }
    Type type() const { return connectionType; }
    /// Begins anew with the simplest line of that type; a free-hand one waits to be drawn.
    void start(Type type);
    /// Whether it is any other line than it began as, so that beginning anew would lose something.
    bool isShaped() const;
    const Curve& curve() const { return shape; }
    Path points() const;

    void press(MyPoint place);
    /// False when the finger has not come far enough to change the line.
    bool drag(MyPoint place);

    bool isCapturing() const { return connectionFreeHandOn; }
    /// What leads a free-hand line into the end point.
    Path endLead() const;
    void stopConnectionFreeHand();
    void resetFreeHand();
    void smoothConnectionFreeHand(int passes);

  private:
    /// The place so far from an end, into the line.
    MyPoint inward(Target end, float distance) const;
    Path lead(Target end) const;

    Type connectionType = line;
    Curve shape;
    Path connectionFreeHandPoints;
    bool connectionFreeHandOn = false;
    MyPoint lastCapturePoint;
};

/// What the screen has when it opens again, besides what is in its session file.
struct State {
    Connection connection;
};
inline State state;

}  // namespace pointToPoint
