// Arcs and circles, and what point lists measure: centroids, areas and diameters. Lists are texts; their
// breaks do not count.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <span>
#include <string>
#include <string_view>

namespace MyMath {

/// An arc over a side of the unit square, as a list of numPoints + 1 points. Along the axis "X" it hangs down
/// to the side when percY is positive, its ends drawn in by percX, and else rises from the corners; along "Y"
/// the same with x and y exchanged. Empty for any other axis.
std::string getArcPoints(float percX, double percY, int numPoints, std::string_view axis);

/// The largest distance between two points of a list, rounded to 4 decimals, and the numbers of these two,
/// counted from 0. "-9999999," for fewer than two points.
std::string polygonDiameter(std::string_view list);

/// The mean of the points; the pen-up point when there are none.
MyPoint getCentroid(std::span<const MyPoint> points);
/// The same as text.
std::string getCentroidPointList(std::string_view list);
std::string getCentroidPointAry(std::span<const MyPoint> points);

/// Of the first three points of a list; 0 when there are fewer.
float areaTrianglePlist(std::string_view list);
float areaTriangle(MyPoint p1, MyPoint p2, MyPoint p3);
float areaOfTriangle(MyPoint p1, MyPoint p2, MyPoint p3);
float areaOfQuadrilateral(const std::array<MyPoint, 4>& corners);

/// Of a polygon whose every corner can be seen from its centroid.
float areaPolygon(std::string_view list);

/// The distances of all points from their centroid, added up.
float distanceToCentroid(std::string_view list);

/// The circle through three points as "x,y radius", rounded to 4 decimals. For points on one line it has
/// p1-p3 as its diameter.
std::string circleFrom3Pts(MyPoint p1, MyPoint p2, MyPoint p3);

/// Whether the parallelogram over p1-p2 and p1-p has an area below the limit.
bool isPointCollinear(MyPoint p1, MyPoint p2, MyPoint p, double limit);

/// See InscribedCircle.h.
std::string inscribedCircleInPolygon(std::string_view boundary, int attempts);
std::string inscribedPolyInPoly(std::string_view polygon, std::string_view boundary);

}  // namespace MyMath
