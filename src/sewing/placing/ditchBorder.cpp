/*
 * Makes the ditch line for the placement method in the settings, as the plot's second border. The
 * outline is converted first, because "Multi-Point" takes its ditch from the first border.
 */
#include "sewing/placing/ditchBorder.h"

#include "geometry/shapes/insetPolygon.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/PolygonPlacing.h"
#include "sewing/placing/TrianglePlacing.h"

namespace rvQuiltTransformations {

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
        // Only the height margin counts here and for "On Point"; a four-cornered block uses both.
        ditch = closedOutline(TrianglePlacing::shared().getTriangleBorderMargins(settings.ditchMarginHeight));
    } else if (method == "On Point") {
        ditch = closedOutline(PolygonPlacing::getOnPointBorderMargins(settings.ditchMarginHeight));
    } else if (method == "Multi-Point") {
        // Taken over as it is, without a margin.
        ditch = plot.border1Ary.lines;
    } else if (const auto corners = points.outline(method); corners.size() == 4) {
        // The span has a fixed length of 4, so the size must be checked before it is made.
        ditch = closedOutline(MyMath::insetBlock(std::span<const MyPoint, 4>(corners),
                                                 settings.ditchMarginWidth, settings.ditchMarginHeight));
    } else {
        // Otherwise the ditch of an earlier placement would remain.
        ditch.clear();
    }
    plot.border2Ary.analyzeSections();
}

}  // namespace rvQuiltTransformations
