// The whole module of point lists. Include the header of a topic where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/pointListExtents.h"
#include "geometry/pointListText.h"
// IWYU pragma: end_exports
