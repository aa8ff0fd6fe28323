// A textured fill as it is being designed: a grid of cells, the tile that they repeat, and the path that
// comes of them. frmFullFill shows it.
#pragma once

#include "regions/fill/CellEdits.h"
#include "regions/fill/FillEffects.h"
#include "regions/fill/fillPath.h"
#include "regions/fill/FillTile.h"

namespace fill {

/// What the last fill has left.
struct State {
    std::string fullFillPath;     // a point list; empty when the fill was cancelled
    std::string fullFillCorners;  // of its area: top left, ":", bottom right
};
inline State state;

class FullFill {
  public:
    FullFill() = default;
    FullFill(const FullFill&) = delete;
    FullFill& operator=(const FullFill&) = delete;

    FillGrid grid;
    FillEffects effects{grid};
    CellEdits edits{grid};
    std::optional<FillTile> tile;
    Joins joins;
    /// The tile goes into the edit boxes, of those cells only whose edits have changed.
    bool isEditing = false;

    /// The size that a cell would have if the grid covered the whole safe area.
    float getTileStartSize() const;

    /// Brings the path up to date, after any change.
    void renderFill(const SetProgress& setProgress = {});
    /// Empty without a tile.
    const Path& path() const { return fillPath; }

    /// Leaves the results in `state`. Without a tile the path is the lines of the grid.
    void handOver() const;

  private:
    Path fillPath;
};

}  // namespace fill
