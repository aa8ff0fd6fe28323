// The whole geometry library: free functions on points, without any state. Include the header of a topic
// where one will do.
#pragma once

#include "geometry/intersections.h"
#include "geometry/mathBasics.h"
