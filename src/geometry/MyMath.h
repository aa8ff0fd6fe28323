// The whole geometry library: free functions on points, without any state. Include the header of a topic
// where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/lines/angles.h"
#include "geometry/lines/crossings.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/lines/stitchSteps.h"
#include "geometry/points/fractions.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/slopes.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/convexHull.h"
#include "geometry/shapes/fitting.h"
#include "geometry/shapes/marginLines.h"
#include "geometry/shapes/ratios.h"
#include "geometry/tiles/fillSteps.h"
// IWYU pragma: end_exports
