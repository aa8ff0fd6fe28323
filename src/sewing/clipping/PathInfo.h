// What the path arranger knows of one path: where its two ends lie, and what kind of end each is.
#pragma once

#include "sewing/clipping/clipPaths.h"

#include <array>
#include <optional>

namespace clipping {

/// Nearer than this, in inches, a point lies on a side or on another point.
inline constexpr float nearness = 0.01F;

/// What the zone that is being sewn means for the order.
struct ZoneSides {
    std::array<bool, 4> adjoins{};  // top, right, bottom, left: a zone that was sewn earlier lies there
    /// The first run begins near it: a corner of the zone, or else the pattern's own start.
    std::optional<MyPoint> startPoint = {};

    /// By the placement method, the zone settings and the current zone.
    static ZoneSides current();
};

/// The side of a closed outline that holds the point; side k begins at corner k. -1 for none.
int findRegionSegment(MyPoint point, const Path& outline);

struct PathInfo {
    enum class Location : char {
        internal = 'I',   // a free end of the pattern
        clipped = 'C',    // cut at a region's outline
        adjoining = 'A',  // on a side that is shared with an earlier zone
    };
    struct End {
        MyPoint point;
        Location location = Location::internal;
        int region = -1;   // of a clipped end
        int segment = -1;  // the side of that region

        bool isClipped() const { return location == Location::clipped; }
    };

    /// No end is clipped yet.
    PathInfo(const Path& path, const Path& clipBoundary, const ZoneSides& zone);

    /// An end counts as cut until it is known to be one of the pattern's own.
    void forceAsClipped();
    /// Each cut end goes to the first outline that holds it. One that lies on none is internal.
    void assignToRegion(const Paths& outlines, std::span<const Bounds> boxes);

    bool isClippedTwice() const { return ends[0].isClipped() && ends[1].isClipped(); }
    bool has(Location location) const { return ends[0].location == location || ends[1].location == location; }
    bool touchesRegion(int region) const { return ends[0].region == region || ends[1].region == region; }

    std::array<End, 2> ends;  // the start first
    bool consumed = false;
};

/// Gives the ends that lie on an end of a source its kind: that of the first source, and its start's first.
void setToInternal(std::span<PathInfo> fragments, std::span<const PathInfo> sources);

}  // namespace clipping
