/*
 * Makes a fill tile from a pattern file or from a named shape. Both ways reduce the points, fit
 * the tile to the preview box and end in withSections, which cuts the preview into the sections
 * and rejects a tile with a gap. The result is empty when there is no usable tile.
 */
#include "regions/fill/FillTile.h"

#include "core/asking/messageBox.h"
#include "geometry/paths/patternFiles.h"
#include "geometry/paths/pointListFitting.h"
#include "geometry/paths/pointListMeasures.h"
#include "geometry/paths/pointListReduction.h"
#include "geometry/tiles/tileContinuity.h"
#include "regions/fill/quickShapes.h"

#include <algorithm>

namespace fill {

namespace {

using namespace PointListUtils;

constexpr float tileMatchTolerance = 0.00102F;

std::string fittedToPreview(std::string_view list) {
    const std::string fitted =
        fitPointListInBox(list, 0, 0, FillTile::previewSize, FillTile::previewSize, 0.1F);
    // The fitting answers with the word FALSE instead of a list when it fails; it must not go on
    // as if it were points.
    return fitted == "FALSE" ? std::string() : fitted;
}

void simplify(std::string& list, FillTile& tile) {
    // Counted before the list is overwritten, so that the tile holds the numbers from before and
    // after.
    tile.pointsRead = countPointListItems(list);
    list = reducePointList(list, 1);
    tile.pointsSimplified = countPointListItems(list);
}

std::optional<FillTile> refuse() {
    TsUtilities::tsMessageBox("", "This is an invalid pattern.", "OK");
    return {};
}

std::optional<FillTile> withSections(FillTile tile) {
    tile.sections = fitTileSections(splitTile(tile.preview));
    // The check for no sections is needed too, since none_of is true for an empty list.
    const bool isWhole = !tile.sections.empty() && std::ranges::none_of(tile.sections, &Path::empty);
    return isWhole ? std::optional(std::move(tile)) : refuse();
}

}  // namespace

std::optional<FillTile> readFillPattern(float cellSize, const SetProgress& setProgress) {
    setProgress(10, "Reading and Formatting Pattern..");
    std::string pattern = patternFileToPointList("");
    // Ends without the message of refuse(), though the caller gets the same empty result.
    if (pattern.empty()) return {};

    FillTile tile;
    setProgress(25, "Initialize sizing..");
    pattern = scaleToMaxSize(pattern, cellSize);
    setProgress(45, "Optimizing for FullFill..");
    // Done at the cell's size and before the points are reduced; the steps after it work on the
    // same list.
    tile.tileContinuity = makeTileContinuous(pattern, tileMatchTolerance);
    setProgress(60, "Simplifying..");
    simplify(pattern, tile);
    setProgress(80, "Second Level Sizing..");
    tile.preview = fittedToPreview(normalizeTile(pattern));
    return withSections(std::move(tile));
}

std::optional<FillTile> makeShapeTile(std::string_view shapeName, float radius) {
    const TileSections shape = makeShape(shapeName, radius);
    // Only shapes of four or two sections go on, which is why the line below needs to tell just
    // these apart.
    if (shape.size() != 4 && shape.size() != 2) return refuse();

    FillTile tile;
    tile.tileContinuity = shape.size() == 4 ? "QUAD" : "SPLIT";
    tile.preview = fittedToPreview(joinTile(shape));
    // Here the fitted preview itself is reduced, so the counts are those of the joined and fitted
    // shape.
    simplify(tile.preview, tile);
    return withSections(std::move(tile));
}

}  // namespace fill
