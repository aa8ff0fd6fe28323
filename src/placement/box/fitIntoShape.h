// "Fit" on both placement screens: a pattern keeps its proportions and fills a marked shape as far as it can.
#pragma once

#include "geometry/points/MyPoint.h"
#include "geometry/points/transform.h"

#include <span>

/// The way of a pattern that is turned by an angle into a shape. The shape's own sides are laid around it,
/// the middle of that outline goes to the middle of the shape, and the pattern grows from there until it
/// touches. Of the pattern only the outermost points count. In a shape without area it is a dot.
transform fitIntoShape(std::span<const MyPoint> pattern, std::span<const MyPoint> shape, double angle);
