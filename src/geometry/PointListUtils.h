// The whole module of point lists. Include the header of a topic where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/lines/linePlacement.h"
#include "geometry/paths/pathAssembly.h"
#include "geometry/paths/pathTools.h"
#include "geometry/paths/patternFiles.h"
#include "geometry/paths/pointListBoxes.h"
#include "geometry/paths/pointListBridging.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/paths/pointListClipping.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/paths/pointListEnds.h"
#include "geometry/paths/pointListExtents.h"
#include "geometry/paths/pointListFitting.h"
#include "geometry/paths/pointListMeasures.h"
#include "geometry/paths/pointListMoves.h"
#include "geometry/paths/pointListPlaces.h"
#include "geometry/paths/pointListReduction.h"
#include "geometry/paths/pointListSegments.h"
#include "geometry/paths/stitchMaking.h"
#include "geometry/points/pointListText.h"
#include "geometry/tiles/tileContinuity.h"
#include "geometry/tiles/tileSections.h"
#include "geometry/tiles/tileSplit.h"
// IWYU pragma: end_exports
