// The whole geometry library: free functions on points, without any state. Include the header of a topic
// where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/angles.h"
#include "geometry/arcs.h"
#include "geometry/convexHull.h"
#include "geometry/crossings.h"
#include "geometry/fillSteps.h"
#include "geometry/fitting.h"
#include "geometry/fractions.h"
#include "geometry/intersections.h"
#include "geometry/marginLines.h"
#include "geometry/mathBasics.h"
#include "geometry/perpendiculars.h"
#include "geometry/ratios.h"
#include "geometry/slopes.h"
#include "geometry/stitchSteps.h"
// IWYU pragma: end_exports
