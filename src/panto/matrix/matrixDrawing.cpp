/*
 * Draws the copies of a matrix design and the frame of the safe area in quilt inches, and turns
 * the same drawing into a thumbnail. PlotPattern walks the cells, collects the lines of those that
 * are both in the quilt and in view, and draws them in one go. makeThumb sets up a picture of its
 * own, has PlotPattern fill it and then covers what sticks out past the quilt.
 */
#include "panto/matrix/matrixDrawing.h"

#include "geometry/points/sewingValues.h"
#include "panto/common/repeatDrawing.h"
#include "panto/matrix/Quennet.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/twips.h"

#include <algorithm>
#include <array>

using platform::Line;
using platform::Picture;

namespace matrixDrawing {

void PlotPattern(Picture& picture, const Quennet& design) {
    if (design.isEmpty()) return;
    const MatrixLayout& cells = design.layout();
    std::array<std::vector<Line>, 4> variants;
    std::vector<Line> shown;
    for (int row = 0; row < cells.numRows; ++row) {
        const DesignBox extents = cells.getRowExtents(row);
        if (!cells.rowInQuilt(row) ||
            !repeatDrawing::isInView(picture, extents.lft, extents.top, extents.rgt, extents.btm))
            continue;
        for (int column = 0; column < cells.numCols; ++column) {
            const DesignBox box = cells.getCellBox(row, column);
            if (!repeatDrawing::isInView(picture, box.lft, box.top, box.rgt, box.btm) ||
                !cells.cellInQuilt(row, column))
                continue;
            const int flip = cells.getCellFlip(row, column);
            auto& lines = variants.at(static_cast<std::size_t>(flip));
            // Made when the first visible cell of a flip needs it; later cells with that flip
            // shift the same lines to their own corner.
            if (lines.empty()) lines = repeatDrawing::thinnedLines(design.getCellPlacedData(flip), picture);
            repeatDrawing::appendCopy(shown, lines, {1, 1}, {box.lft, box.top});
        }
    }
    repeatDrawing::draw(picture, shown, plotColours::blue);
}

void plotSafeArea(Picture& picture, const Quennet& design) {
    const auto& area = sewingValues::state;
    const MatrixLayout& cells = design.layout();
    const float quiltHeight = design.settings().quiltHeight;
    if (design.isEmpty() || quiltHeight <= area.safeAreaHeight) return;
    // The search stops at the first row that starts more than a quarter inch down: tops of -3, 0.2
    // and 5 give 5. Where the frame would then reach past the bottom it is centred instead, so a
    // quilt of 100 and an area of 40 give 30.
    float top = 0;
    for (int row = 0; row < cells.numRows && top <= 0.25F; ++row)
        top = cells.getCellBox(row, 0).top;
    if (top + area.safeAreaHeight > quiltHeight) top = (quiltHeight - area.safeAreaHeight) / 2;
    picture.drawWidth = 2;
    picture.drawBox(0, top, area.safeAreaWidth, top + area.safeAreaHeight - 0.1F, plotColours::red);
    picture.drawWidth = 1;
}

bool makeThumb(const Quennet& design, const std::string& path) {
    constexpr double pixels = 250;
    const double twips = pixels * twipsPerPixel / platform::pixelRatio();
    const float width = design.settings().quiltWidth;
    const float height = design.settings().quiltHeight;
    const float side = std::max(width, height);
    Picture picture(twips, twips);
    picture.isSmooth = true;
    // A quilt of 60 by 100 gets a view of 100 by 100 that starts at -20, 0, which leaves 20 free
    // on either side.
    picture.setScale({(width - side) / 2, (height - side) / 2, side, side});
    PlotPattern(picture, design);
    // What the outer copies have beyond the quilt.
    for (const Line& beyond : {Line{-side, -side, 0, side}, Line{width, -side, 2 * side, side},
                               Line{-side, -side, side, 0}, Line{-side, height, side, 2 * side}})
        picture.fillBox(beyond.x1, beyond.y1, beyond.x2, beyond.y2, plotColours::ground);
    return picture.save(path);
}

}  // namespace matrixDrawing
