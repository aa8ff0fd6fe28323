/*
 * Feeds the turning box with the size of the loaded pattern and writes its corners to the plot
 * object's placement points. pointsInit() comes first; commands and new sizes then act on the box
 * that it set up.
 */
#include "sewing/placing/RotatePlacing.h"

#include "pattern/plot/plotObject.h"
#include "sewing/placing/endPointFlow.h"

void RotatePlacing::pointsInit(std::string_view fillMethod) {
    const sectionInfo& box = plotObject::shared().aryA.info;
    const MyPoint pivot = fillMethod == "Center" ? breakPoint : MyPoint{box.xFirst, box.yFirst};
    placementRotate.init(box.xMin, box.yMin, box.xMax, box.yMax, pivot.x, pivot.y);
    // Fills the placement points at once, before the first command.
    doPlaceRotate("get transform");
}

void RotatePlacing::takePatternSize() {
    const sectionInfo& box = plotObject::shared().aryA.info;
    placementRotate.resize(box.xMin, box.yMin, box.xMax, box.yMax);
}

void RotatePlacing::doPlaceRotate(std::string_view cmd, std::string_view xy) {
    if (cmd == "get transform") return placementRotate.getTransform(plotObject::shared().placementPoints);
    if (cmd != "rotate select point") return placementRotate.doFunction(cmd, xy);
    // When no end point is picked, the pivot stays as it was.
    if (const auto picked = endPointFlow::pickEndPoint()) placementRotate.pivotAtPlaced(*picked);
}
