// Joins the patterns of a fill's cells into the one path that is sewn.
#pragma once

#include "regions/fill/FillGrid.h"

namespace fill {

struct Joins {
    bool connectPatterns = true;  // else the thread is cut between all cells of a row
    bool connectRows = true;
    bool boundingBox = false;  // ends with a round of the area
};

/// The cells have to hold a tile of that continuity. One without any leaves them apart.
Path buildFillPath(const FillGrid& grid, std::string_view tileContinuity, const Joins& joins);

/// The fill without a tile: the lines between the rows, to and fro, and then those between the columns.
Path buildGridLinesPath(const FillGrid& grid, const Joins& joins);

}  // namespace fill
