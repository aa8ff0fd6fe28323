// Where lines, segments and circles meet. Corners of borders, placement boxes and margins are found here, and
// the crossings at which masks and echo lines are cut.
#pragma once

#include "geometry/lines/intersectParms.h"
#include "geometry/points/MyPoint.h"

#include <optional>
#include <span>
#include <string>
#include <utility>

namespace MyMath {

/// The crossing of two endless lines, each given by two places on it; (x1, y1) when there is none.
MyPoint getLineIntersectionCoords(float x1, float y1, float x2, float y2, float x3, float y3, float x4,
                                  float y4);
std::pair<double, double> getLineIntersectionVariants(double x1, double y1, double x2, double y2, double x3,
                                                      double y3, double x4, double y4);

struct LineCrossing {
    MyPoint point;
    bool isFound = false;
};
/// The crossing of the endless lines p1-p2 and p3-p4. Not found, with p1 as the point, when they are parallel
/// or the first has no direction.
LineCrossing getLineIntersectionPoints(MyPoint p1, MyPoint p2, MyPoint p3, MyPoint p4);

/// Whether the way a, b, c turns to the left; false when it runs straight.
bool ccw(MyPoint a, MyPoint b, MyPoint c);

/// Whether segment a-b crosses segment c-d. False for two on one line.
bool doSegmentsIntersect(MyPoint a, MyPoint b, MyPoint c, MyPoint d);

struct SegmentCrossing {
    MyPoint point;
    float alpha1 = 0;  // how far along each segment it lies, from 0 to 1
    float alpha2 = 0;
};
/// The crossing of the segments p0-p1 and p2-p3, all four ends included. Parallel ones do not cross.
std::optional<SegmentCrossing> segIntersect(MyPoint p0, MyPoint p1, MyPoint p2, MyPoint p3);

/// Tests segment 1, (x0, y0)-(x1, y1), against segment 2, (x2, y2)-(x3, y3). The end of segment 2 does not
/// belong to it, so that a path of segments is crossed once where two of them meet. The positions along
/// both are written for a miss too, unless they are parallel.
void segIntersectCoords(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                        intersectParms& record);
void segIntersectCoordsMERGE(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                             intersectParms& record);

/// How far along p1-p2 each crossing with the closed polygon lies, in the order of its edges, joined by
/// commas.
std::string getIntersections(std::span<const MyPoint> polygon, MyPoint p1, MyPoint p2);

/// How far along the segment (x0, y0)-(x1, y1) a place on its line lies: 0 at its start, 1 at its end.
/// -9999999 for a segment without length.
double getAlpha(float x0, float y0, float x1, float y1, float x2, float y2);

/// The overlap of two segments on one line: "x,y,x,y" of its ends, and where these lie along segment 1.
/// Empty when there is none.
std::string handleCollinear(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3);
void handleCollinearMERGE(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                          intersectParms& record);

/// "NONE", "1POINT:x,y" or "2POINTS:x,y:x,y", rounded to 4 decimals.
std::string intersectionOfTwoCircles(float x1, float y1, float r1, float x2, float y2, float r2);

}  // namespace MyMath
