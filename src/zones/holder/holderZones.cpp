// The holder's side of zoning: it hands its patterns to the zone model, and makes the stitch path of a zone.
#include "core/asking/messageBox.h"
#include "core/program/runMode.h"
#include "core/text/numbers.h"
#include "geometry/paths/pointListClipping.h"
#include "geometry/points/sewingValues.h"
#include "pattern/files/Encryption.h"
#include "pattern/plot/loadedLines.h"
#include "zones/holder/ClipUtil.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <array>
#include <utility>

namespace {

using Path = std::vector<MyPoint>;

MyPoint givenOffset(MyPoint offset) {
    return isPenUp(offset) ? MyPoint{} : offset;
}

PointListUtils::BoxSides sidesOf(const DesignBox& box) {
    return {box.lft, box.top, box.rgt, box.btm};
}

/// Ends the stroke that a path is in, if it is in one.
void lift(Path& path, MyPoint gap = breakPoint) {
    if (!path.empty() && !isPenUp(path.back())) path.push_back(gap);
}

bool isOneLine(std::span<const MyPoint> pattern) {
    return std::ranges::find(pattern, breakPoint) == pattern.end();
}

void dropLastBreak(Path& path) {
    if (!path.empty() && isPenUp(path.back())) path.pop_back();
}

/// Appends a pattern behind a gap, moved into the frame of a zone.
void appendMoved(Path& path, std::span<const MyPoint> pattern, bool isReversed, MyPoint shift,
                 MyPoint gap = breakPoint) {
    lift(path, gap);
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const MyPoint point = pattern[isReversed ? pattern.size() - 1 - i : i];
        if (isPenUp(point)) lift(path, point);
        if (isPlace(point))
            path.push_back({numbers::roundTo(point.x + shift.x, 5), numbers::roundTo(point.y + shift.y, 5)});
    }
    dropLastBreak(path);
}

/// Rounding can leave a point just outside a box. A whole line along that edge would then be clipped away.
MyPoint snappedInto(const DesignBox& box, MyPoint point, float tolerance) {
    const auto snapped = [=](float place, float low, float high) {
        if (place < low && place >= low - tolerance) return low;
        return place > high && place <= high + tolerance ? high : place;
    };
    return {snapped(point.x, box.lft, box.rgt), snapped(point.y, box.top, box.btm)};
}

std::span<const MyPoint> firstStroke(const Path& path) {
    return {path.begin(), std::ranges::find_if(path, isPenUp)};
}

std::span<const MyPoint> lastStroke(const Path& path) {
    return {std::find_if(path.rbegin(), path.rend(), isPenUp).base(), path.end()};
}

/// Leads the needle from the end of one stroke to the start of the next along the edges of the quilt.
struct EdgeJoiner {
    DesignBox quilt;
    DesignBox reach;  // of the zone

    /// Appends a point behind a break, or behind the way that can be sewn in its place.
    void leadTo(Path& path, MyPoint start) const {
        if (!path.empty()) {
            const std::array gap{path.back(), PointListUtils::cutMark, start};
            const Path joined = PointListUtils::joinCuts(gap, sidesOf(quilt));
            const auto way = std::span(joined).subspan(1, joined.size() - 2);
            // From one side of the quilt to the other it runs round corners, which most zones do not have.
            if (std::ranges::all_of(way, [this](MyPoint corner) { return reach.contains(corner); })) {
                path.insert(path.end(), way.begin(), way.end());
            } else {
                path.push_back(breakPoint);
            }
        }
        path.push_back(start);
    }

    /// Leads on only where an edge has cut a line.
    Path joinStrokes(const Path& strokes) const {
        Path path;
        path.reserve(strokes.size());
        bool mayLead = true;
        for (auto start = strokes.begin(); start != strokes.end();) {
            const auto end = std::find_if(start, strokes.end(), isPenUp);
            const bool isCut = !PointListUtils::isWholeFigure({start, end});
            if (mayLead && isCut) {
                leadTo(path, *start++);
            } else {
                lift(path);
            }
            path.insert(path.end(), start, end);
            mayLead = isCut && end != strokes.end() && *end == PointListUtils::cutMark;
            start = end == strokes.end() ? end : end + 1;
        }
        return path;
    }
};

/// Cuts off what lies above or before the zone, as after a re-zoning.
void clipTo(const DesignBox& limits, Path& path) {
    // A re-zoning takes in the patterns that begin up to 0.05 above its edge.
    constexpr float tolerance = 0.06F;
    bool isWithin = true;
    for (MyPoint& point : path) {
        if (isPenUp(point) || limits.contains(point)) continue;
        point = snappedInto(limits, point, tolerance);
        isWithin = isWithin && limits.contains(point);
    }
    if (isWithin) return;
    path = PointListUtils::clipPath(path, sidesOf(limits));
    if (sewingValues::state.sewThru) path = PointListUtils::joinCuts(path, sidesOf(limits));
}

}  // namespace

std::string QuiltInterfaceHolder::makeZones(float maxZwid, MyPoint offset) const {
    offset = givenOffset(offset);
    if (Encryption::state.operatingMode == runMode::debug && offset != MyPoint{}) {
        TsUtilities::tsMessageBox(
            "", "Placement Offsets: " + numbers::toText(offset.x) + ", " + numbers::toText(offset.y), "OK");
    }
    std::vector<ZonedPattern> zoned;
    zoned.reserve(records.size());
    for (const QIholderPattern& record : records)
        zoned.push_back({record.box, record.row, getRowBtm(record.row), record.isVL});
    return zoneQuilt::shared().init(overallDims, maxZwid, std::move(zoned), offset) ? "OK" : "REDO";
}

std::vector<MyPoint> QuiltInterfaceHolder::getZoneData(ZoneAddress at, MyPoint offset) const {
    offset = givenOffset(offset);
    at.col = std::max(at.col, 0);
    const zoneQuilt& zones = zoneQuilt::shared();
    const Zone& zone = zones.zone(at);
    const MyPoint shift{offset.x - zone.box.lft, offset.y - zone.box.top};

    const EdgeJoiner joiner{quiltEdges().moved(-zone.box.lft, -zone.box.top),
                            zones.getZoneDims(at, true).grown(0.25F)};
    DesignBox limits = overallDims;
    limits.widen(MyPoint{0, 0});
    limits.widen(MyPoint{joiner.quilt.rgt, joiner.quilt.btm});
    // Only the first and the last zone of a row have a side of the quilt along which to get to the next row.
    const bool chainsRows =
        ZoneSettings::state.sewMode == "CONTINUOUS" && zones.getZoneGridPosition(at)[0] != 'M';
    const bool joinsStrokes = sewingValues::state.sewThru && !isPatternToPlace();

    Path path;
    bool followsLine = false;
    for (const PatternGroup& group : zones.getPatList(at)) {
        Path row;
        bool mayChain = false;
        for (const int index : group.patterns) {
            const Occurrence pattern = occurrence(index);
            const bool isLine = isOneLine(pattern.path);
            const bool goesOn = std::exchange(followsLine, isLine) && isLine;
            if (row.empty()) mayChain = goesOn;
            appendMoved(row, pattern.path, group.isReversed, {shift.x, shift.y + pattern.dupOffset},
                        goesOn ? PointListUtils::cutMark : breakPoint);
        }
        if (joinsStrokes) row = joiner.joinStrokes(row);
        clipTo(limits, row);
        if (row.empty()) continue;
        if (chainsRows && mayChain && !path.empty() && !PointListUtils::isWholeFigure(lastStroke(path)) &&
            !PointListUtils::isWholeFigure(firstStroke(row))) {
            joiner.leadTo(path, row.front());
        } else {
            lift(path);
            path.push_back(row.front());
        }
        path.insert(path.end(), row.begin() + 1, row.end());
    }
    appendMoved(path, getZoneVLdata(at, offset), false, shift);
    std::ranges::replace(path, PointListUtils::cutMark, breakPoint);
    return path;
}

std::vector<MyPoint> QuiltInterfaceHolder::getZoneVLdata(ZoneAddress at, MyPoint offset) const {
    const Zone& zone = zoneQuilt::shared().zone(at);
    if (zone.clip.isEmpty()) return {};
    const ClipUtil clipper(zone.clip.moved(-offset.x, -offset.y));
    const DesignBox& clip = clipper.region();
    const DesignBox quilt = zoneQuilt::shared().getDims().rounded(3);
    // What runs exactly along the edge between two zones is sewn by the upper or the left one. The upper one
    // may have been sewn before the quilt was cut anew.
    const bool isBelowAnother = at.row > 0 || ZoningParms::state.sewnEdge;
    const auto isNeighbours = [&](MyPoint from, MyPoint to) {
        return (isBelowAnother && from.y == clip.top && to.y == clip.top) ||
               (at.col > 0 && from.x == clip.lft && to.x == clip.lft);
    };

    Path path;
    for (const int index : zone.vlList) {
        const Occurrence pattern = occurrence(index);
        lift(path);
        MyPoint previous = breakPoint;
        for (const MyPoint& point : pattern.path) {
            MyPoint from = previous;
            MyPoint to = snappedInto(quilt, {point.x, point.y + pattern.dupOffset}, 0.001F);
            previous = to;
            if (!isPlace(from) || !isPlace(to)) continue;
            if (!clipper.clipLineSegment(from, to) || from == to || isNeighbours(from, to)) continue;
            if (path.empty() || path.back() != from) {
                lift(path);
                path.push_back(from);
            }
            path.push_back(to);
        }
    }
    return path;
}
