#include "sewing/clipping/trimming.h"

#include "sewing/clipping/ClipOutline.h"
#include "sewing/clipping/PathArranger.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace clipping {

namespace {

std::vector<ClipOutline> outlinesOf(const Paths& regions) {
    std::vector<ClipOutline> outlines;
    for (const Path& region : regions)
        if (isRegion(region)) outlines.emplace_back(region);
    return outlines;
}

void addBorderPieces(const Path& region, Paths pieces, Paths& borders) {
    if (pieces.size() == 1 && pieces[0].front().isEqualTo(pieces[0].back(), 2))
        return borders.push_back(std::move(pieces[0]));
    // The outline's own beginning is no cut.
    if (pieces.size() > 1 && pieces.front().front() == region.front() &&
        pieces.back().back() == region.front()) {
        pieces.back().insert(pieces.back().end(), pieces.front().begin() + 1, pieces.front().end());
        pieces.front() = std::move(pieces.back());
        pieces.pop_back();
    }
    for (const Path& piece : pieces) {
        Path& border = borders.emplace_back(piece);
        border.insert(border.end(), piece.rbegin() + 1, piece.rend());
    }
}

}  // namespace

std::optional<Paths> trimBackground(const Paths& sections, const Paths& regions, Keep keep,
                                    const GoOn& goOn) {
    const std::vector<ClipOutline> outlines = outlinesOf(regions);
    const double steps = static_cast<double>(sections.size() * outlines.size());
    double step = 0;
    int shown = -1;
    const auto isStopped = [&] {
        const auto percent = static_cast<int>(100 * step++ / steps);
        return goOn && std::exchange(shown, percent) != percent && !goOn(percent, 100);
    };
    Paths kept;
    for (const Path& section : sections) {
        checkPlaces(section);
        Paths rest;
        if (keep == Keep::out) rest.push_back(section);
        for (const ClipOutline& outline : outlines) {
            if (isStopped()) return {};
            if (keep == Keep::in) outline.cut(section, keep, kept);
            for (const Path& piece : std::exchange(rest, {}))
                outline.cut(piece, keep, rest);
        }
        std::ranges::move(rest, std::back_inserter(kept));
    }
    return kept;
}

Paths trimRegionBorders(const Paths& regions, const Path& workArea) {
    const ClipOutline area(workArea);
    Paths borders;
    for (const Path& region : regions) {
        if (!isRegion(region)) continue;
        checkPlaces(region);
        Paths pieces;
        area.cut(closed(region), Keep::in, pieces);
        addBorderPieces(region, std::move(pieces), borders);
    }
    return borders;
}

std::optional<Trimmed> trimAndArrange(const TrimJob& job, const GoOn& goOn) {
    auto fragments = trimBackground(job.pattern, job.regions, job.keep, goOn);
    if (!fragments) return {};
    Paths borders = job.sewCode == SewCode::plain ? Paths() : trimRegionBorders(job.regions, job.workArea);
    const bool sewsRegions = job.sewCode == SewCode::border;
    if (fragments->empty() && borders.empty()) return Trimmed{"CANCEL", {}, {}};
    if (fragments->empty()) return Trimmed{"SEW", sewsRegions ? std::move(borders) : Paths(), {}};
    if (borders.empty()) return Trimmed{"SEW", std::move(*fragments), {}};

    PathArranger arranger(job.pattern, std::move(*fragments), borders, job.workArea, job.zone);
    arranger.sewRegions = sewsRegions;
    if (job.keep == Keep::out) arranger.keptOut = outlinesOf(job.regions);
    return Trimmed{sewsRegions ? "SEWREGION" : "SEWCONTINUOUS", arranger.arrangePaths(), std::move(borders)};
}

}  // namespace clipping
