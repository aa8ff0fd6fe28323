// The whole module of point lists. Include the header of a topic where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/pointListBoxes.h"
#include "geometry/pointListBridging.h"
#include "geometry/pointListClipping.h"
#include "geometry/pointListExtents.h"
#include "geometry/pointListFitting.h"
#include "geometry/pointListReduction.h"
#include "geometry/pointListSegments.h"
#include "geometry/pointListText.h"
#include "geometry/stitchMaking.h"
// IWYU pragma: end_exports
