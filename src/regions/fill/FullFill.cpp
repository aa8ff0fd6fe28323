/*
 * Turns the tile and the grid into the one path of the fill. A render first has the grid set the
 * middles of its cells, then lays the tile into the cells, and last joins their sections into the
 * path that handOver() leaves in the shared state.
 */
#include "regions/fill/FullFill.h"

#include "core/text/numbers.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"

#include <algorithm>

namespace fill {

float FullFill::getTileStartSize() const {
    return std::min(sewingValues::state.safeAreaWidth / static_cast<float>(grid.colCount()),
                    sewingValues::state.safeAreaHeight / static_cast<float>(grid.rowCount()));
}

void FullFill::renderFill(const SetProgress& setProgress) {
    fillPath.clear();
    if (!tile) return;
    if (setProgress) setProgress(0, "Placing FullFill..");
    grid.setGridMidPoints();
    for (int row = 0; row < grid.rowCount(); ++row) {
        if (setProgress) setProgress(numbers::toInt32(100.0 * row / grid.rowCount()), "Rendering FullFill..");
        for (int col = 0; col < grid.colCount(); ++col) {
            // While editing, a cell without the flag keeps the sections it had, yet the path is
            // joined anew from the whole grid.
            TextureBox& box = grid.cell(row, col);
            if (!isEditing)
                box.doSkew(tile->sections);
            else if (box.refreshFlag)
                box.doSkewWithEdits(tile->sections);
        }
    }
    fillPath = buildFillPath(grid, tile->tileContinuity, joins);
}

void FullFill::handOver() const {
    state.fullFillCorners = grid.fillTopLeft().toString() + ':' + grid.fillBottomRight().toString();
    state.fullFillPath = PointListUtils::pointArrayToList(tile ? fillPath : buildGridLinesPath(grid, joins));
}

}  // namespace fill
