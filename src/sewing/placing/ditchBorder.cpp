#include "sewing/placing/ditchBorder.h"

#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/fillMethods.h"
#include "sewing/placing/PolygonPlacing.h"
#include "sewing/placing/TrianglePlacing.h"

namespace rvQuiltTransformations {

namespace {

// Towards its centre, along the block's own sides.
void shrinkOutline(plotObject& plot, const PointsParms& block, const SewParameters& settings) {
    const sectionInfo& outline = plot.border1Ary.info;
    plot.resetTransform();
    plot.SetTranslateMatrix(-outline.XCenter, -outline.YCenter);
    plot.SetRotateMatrixDeg(-block.angle);
    plot.SetScaleMatrix(fillMethods::shareWithin(block.width, settings.ditchMarginWidth),
                        fillMethods::shareWithin(block.height, settings.ditchMarginHeight));
    plot.SetRotateMatrixDeg(block.angle);
    plot.SetTranslateMatrix(outline.XCenter, outline.YCenter);
    plot.doTransform("border1", "border2");
}

}  // namespace

bool hasDitchBorder(std::string_view method) {
    return method == "Block" || method == "Tilted Block" || method == "Multi-Point" ||
           method == "Four Points" || method == "Triangle" || method == "On Point";
}

void makeDitchBorder() {
    plotObject& plot = plotObject::shared();
    const SewParameters& settings = SewParameters::shared();
    const std::string& method = settings.placementMethod;
    const PlacementPoints& points = PlacementPoints::shared();
    points.convertPointsToBorder(method);
    auto& ditch = plot.border2Ary.lines;
    if (method == "Triangle") {
        ditch = closedOutline(TrianglePlacing::shared().getTriangleBorderMargins(settings.ditchMarginHeight));
    } else if (method == "On Point") {
        ditch = closedOutline(PolygonPlacing::getOnPointBorderMargins(settings.ditchMarginHeight));
    } else if (const auto block = points.getPointsParms(method)) {
        shrinkOutline(plot, *block, settings);
    } else {
        ditch.clear();
    }
    plot.border2Ary.analyzeSections();
}

}  // namespace rvQuiltTransformations
