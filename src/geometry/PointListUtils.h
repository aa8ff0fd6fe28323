// The whole module of point lists. Include the header of a topic where one will do.
#pragma once

// IWYU pragma: begin_exports
#include "geometry/linePlacement.h"
#include "geometry/pathAssembly.h"
#include "geometry/pathTools.h"
#include "geometry/patternFiles.h"
#include "geometry/pointListBoxes.h"
#include "geometry/pointListBridging.h"
#include "geometry/pointListChains.h"
#include "geometry/pointListClipping.h"
#include "geometry/pointListDrawing.h"
#include "geometry/pointListEnds.h"
#include "geometry/pointListExtents.h"
#include "geometry/pointListFitting.h"
#include "geometry/pointListMeasures.h"
#include "geometry/pointListMoves.h"
#include "geometry/pointListPlaces.h"
#include "geometry/pointListReduction.h"
#include "geometry/pointListSegments.h"
#include "geometry/pointListText.h"
#include "geometry/stitchMaking.h"
#include "geometry/tileContinuity.h"
#include "geometry/tileSections.h"
#include "geometry/tileSplit.h"
// IWYU pragma: end_exports
