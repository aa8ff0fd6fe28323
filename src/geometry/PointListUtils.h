// The whole module of point lists. Include the header of a topic where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/pointListChains.h"
#include "geometry/pointListEnds.h"
#include "geometry/pointListExtents.h"
#include "geometry/pointListFitting.h"
#include "geometry/pointListText.h"
#include "geometry/tileSections.h"
// IWYU pragma: end_exports
