/*
 * Settles for each end of a path whether it lies on a side of the clip boundary that adjoins
 * another zone, was cut at a region's outline, or is free. ZoneSides::current supplies the
 * adjoining sides and the PathInfo constructor marks the ends on them. For fragments
 * forceAsClipped, setToInternal and assignToRegion must follow in this order, since the last two
 * look only at ends that still count as clipped.
 */
#include "sewing/clipping/PathInfo.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/NearestPoints.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

namespace clipping {

ZoneSides ZoneSides::current() {
    ZoneSides sides;
    if (!SewParameters::shared().placementMethod.starts_with("Zone")) return sides;
    // The order top, right, bottom, left gives the indexes 0 to 3, by which the constructor of
    // PathInfo matches the sides of the clip boundary.
    auto& [top, right, bottom, left] = sides.adjoins;
    const ZoneAddress zone = currentZone::state.zone;
    const bool alternates = ZoneSettings::startPosition() == "ALTERNATE";
    top = zone.row > 0;
    if (ZoneSettings::state.sewMode == "LEFTTORIGHT") {
        const std::string position = zoneQuilt::shared().zonePosition(zone);
        left = position == "TM0" || position == "TR0" || position == "MM0" || position == "MR0";
        if (position == "ML1" || position == "MM1") (alternates ? right : left) = true;
    }
    // With ALTERNATE the odd rows start at the other side: row 3 gives safeAreaWidth, row 2 gives
    // 0.
    sides.startPoint = {alternates && zone.row % 2 == 1 ? sewingValues::state.safeAreaWidth : 0, 0};
    return sides;
}

int findRegionSegment(MyPoint point, const Path& outline) {
    int nearest = -1;
    double least = nearness;
    for (std::size_t k = 0; k < outline.size(); ++k) {
        // The last point is joined to the first, so an outline need not repeat it.
        const MyPoint from = outline[k], to = outline[k + 1 < outline.size() ? k + 1 : 0];
        const double distance =
            MyMath::distancePointToLineSegment(from.x, from.y, to.x, to.y, point.x, point.y);
        if (distance < 0 || distance >= least) continue;
        nearest = static_cast<int>(k);
        // At the corner of sides 0 and 1 both distances are 0. Side 0 sets this to -0.001, which 0
        // does not undercut, so 0 is returned.
        least = distance - 0.001;  // a corner itself belongs to the first of its sides
    }
    return nearest;
}

PathInfo::PathInfo(const Path& path, const Path& clipBoundary, const ZoneSides& zone) {
    ends[0].point = path.front();
    ends[1].point = path.back();
    for (End& end : ends) {
        const int side = findRegionSegment(end.point, clipBoundary);
        if (side >= 0 && side < 4 && zone.adjoins[side]) end.location = Location::adjoining;
    }
}

void PathInfo::forceAsClipped() {
    // Adjoining ends keep their mark.
    for (End& end : ends)
        if (end.location == Location::internal) end.location = Location::clipped;
}

void PathInfo::assignToRegion(const Paths& outlines, std::span<const Bounds> boxes) {
    for (End& end : ends) {
        if (!end.isClipped()) continue;
        const auto [x, y] = end.point;
        for (std::size_t i = 0; i < outlines.size() && end.region < 0; ++i) {
            const auto [low, high] = boxes[i];
            // The box is widened by nearness, since an end that far outside can still count as on
            // the outline.
            if (x < low.x - nearness || x > high.x + nearness || y < low.y - nearness ||
                y > high.y + nearness)
                continue;
            end.segment = findRegionSegment(end.point, outlines[i]);
            if (end.segment >= 0) end.region = static_cast<int>(i);
        }
        // A cut on no outline has nothing to travel along, so it is treated as free.
        if (end.region < 0) end.location = Location::internal;
    }
}

void setToInternal(std::span<PathInfo> fragments, std::span<const PathInfo> sources) {
    std::vector<MyPoint> points;
    for (const PathInfo& source : sources)
        for (const PathInfo::End& end : source.ends)
            points.push_back(end.point);
    const NearestPoints sourceEnds(points);
    for (PathInfo& fragment : fragments) {
        for (PathInfo::End& end : fragment.ends) {
            if (!end.isClipped()) continue;
            int first = -1;
            sourceEnds.visitNear(end.point, nearness, [&](int index) {
                // Where several sources end, the lowest index wins, whatever the order of the
                // visits.
                if ((first < 0 || index < first) &&
                    MyMath::distancePoints(end.point, points[index]) < nearness)
                    first = index;
                return nearness;
            });
            // Points were stored in pairs, so index 5 is end 1 of source 2.
            if (first >= 0) end.location = sources[first / 2].ends[first % 2].location;
        }
    }
}

}  // namespace clipping
