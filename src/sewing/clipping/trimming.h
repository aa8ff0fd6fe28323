// Trims a pattern by the clipping regions, and makes of it what is to be sewn. All of it throws a ClipError
// for a point that is none; outlines of fewer than three points are passed over.
#pragma once

#include "sewing/clipping/ClipOutline.h"
#include "sewing/clipping/PathInfo.h"

#include <functional>
#include <optional>

namespace clipping {

/// Asked now and then how far the work has come. False stops it.
using GoOn = std::function<bool(int done, int all)>;

/// Section by section: what lies outside all regions, or what lies in any of them. Nothing when it was
/// stopped.
std::optional<Paths> trimBackground(const Paths& sections, const Paths& regions, Keep keep,
                                    const GoOn& goOn = {});

/// The outlines within the work area. One that the area cuts goes there and back: closing it straight would
/// sew across the region.
Paths trimRegionBorders(const Paths& regions, const Path& workArea);

enum class SewCode {
    plain,       // the pieces as the pattern has them
    continuous,  // joined along the outlines
    border       // joined, and each outline sewn all round
};

struct TrimJob {
    const Paths& pattern;
    Paths regions;
    Path workArea;
    Keep keep = Keep::out;
    SewCode sewCode = SewCode::continuous;
    ZoneSides zone = {};
    Limits applied = {};  // earlier regions, by which the pattern has been trimmed already
};

struct Trimmed {
    std::string mode;  // "SEW", "SEWCONTINUOUS" or "SEWREGION"; "CANCEL" when there is nothing at all
    Paths paths;       // in the order and direction of sewing
    Paths borders;     // the outlines along which they have been arranged
    Paths sewn = {};   // those that were sewn all round, for the limit that "Apply" makes of the regions
};

/// Nothing when it was stopped.
std::optional<Trimmed> trimAndArrange(const TrimJob& job, const GoOn& goOn = {});

}  // namespace clipping
