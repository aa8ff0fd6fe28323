// From one stitch to the next along a path: always one stitch length away, also round a corner. The stitch
// maker calls getNextStitchAlong for every edge of a design; the others are an earlier way to the same point,
// and a tool that times the two.
#pragma once

#include "geometry/points/MyPoint.h"

#include <functional>
#include <optional>
#include <string>

namespace MyMath {

/// The place on the edge pA-pB, toward pB, that is one stitch length away from the last stitch cp. cp must
/// lie within one stitch length of the edge's line; from farther away it is the nearest place on it.
MyPoint getNextStitchPoint(MyPoint cp, MyPoint pA, MyPoint pB, float stitchLength);
/// The same place as a fraction of the way from pA to pB.
double getNextStitchAlong(MyPoint cp, MyPoint pA, MyPoint pB, float stitchLength);

/// Where the segment pN-pM meets the circle about cp, if it does.
std::optional<MyPoint> getLineCircleIntersection(MyPoint cp, MyPoint pN, MyPoint pM, double radius);

/// Earlier names of getNextStitchPoint.
MyPoint getNextStitchPointOLD(MyPoint cp, MyPoint pN, MyPoint pM, float stitchLength);
MyPoint condensedGetNextStitchPoint(MyPoint cp, MyPoint pA, MyPoint pB, float stitchLength);

/// Whether a value lies between two bounds, in whichever order, or up to 0.001 beyond.
bool isInRange(float value, float bound1, float bound2);

/// The angle whose sine is x; beyond 1 and -1 a quarter turn.
float invSin(float x);

/// The angle without its sign, and less 180 when it is more than that.
float makeAcute(float angle);

/// Asks for a number: title, start value, kind of number, highest, lowest, instruction.
using KeypadInput = std::function<std::string(const std::string& title, const std::string& start,
                                              const std::string& mode, const std::string& highest,
                                              const std::string& lowest, const std::string& hint)>;

/// Times getLineCircleIntersection against getNextStitchPoint, asked for a number of rounds, and shows and
/// returns the report. A negative number leaves the circles out; it comes back positive.
std::string testCircVSin(int& count, const KeypadInput& showKeypadInput);

}  // namespace MyMath
