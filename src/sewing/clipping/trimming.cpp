/*
 * Cuts a pattern by the regions and turns the fragments into the paths to be sewn. trimAndArrange
 * is the whole run: trimBackground cuts, trimRegionBorders prepares the outlines unless the code
 * is plain, and a PathArranger joins the two. An empty optional means that goOn stopped the work,
 * whereas the mode CANCEL means that nothing was left.
 */
#include "sewing/clipping/trimming.h"

#include "sewing/clipping/closedShapes.h"
#include "sewing/clipping/PathArranger.h"

#include <utility>

namespace clipping {

namespace {

// A single piece that ends where it began goes in as it is. Any other is run back to its start, so
// that A B C becomes A B C B A; rbegin() + 1 keeps C from being doubled.
void addBorderPieces(Paths pieces, Paths& borders) {
    if (pieces.size() == 1 && pieces[0].front().isEqualTo(pieces[0].back(), 2))
        return borders.push_back(std::move(pieces[0]));
    for (const Path& piece : pieces) {
        Path& border = borders.emplace_back(piece);
        border.insert(border.end(), piece.rbegin() + 1, piece.rend());
    }
}

}  // namespace

std::optional<Paths> trimBackground(const Paths& sections, const Paths& regions, Keep keep,
                                    const GoOn& goOn) {
    const ClipOutline area(regions);
    int shown = -1;
    Paths kept;
    for (std::size_t i = 0; i < sections.size(); ++i) {
        const auto percent = static_cast<int>(100 * i / sections.size());
        // Asks only when the number changes: 1000 sections make 100 calls, from 0 to 99. Starting
        // at -1 has the first one reported too.
        if (goOn && std::exchange(shown, percent) != percent && !goOn(percent, 100)) return {};
        checkPlaces(sections[i]);
        area.cut(sections[i], keep, kept);
    }
    return kept;
}

Paths trimRegionBorders(const Paths& regions, const Path& workArea) {
    const Limits area{{ClipOutline(Paths{workArea}), Keep::in}};
    Paths borders;
    for (const Path& region : regions) {
        if (!isRegion(region)) continue;
        for (const Path& outline : withoutInnerLines(region))
            addBorderPieces(piecesWithin(area, closed(outline)), borders);
    }
    return borders;
}

std::optional<Trimmed> trimAndArrange(const TrimJob& job, const GoOn& goOn) {
    auto fragments = trimBackground(job.pattern, job.regions, job.keep, goOn);
    if (!fragments) return {};
    Paths borders = job.sewCode == SewCode::plain ? Paths() : trimRegionBorders(job.regions, job.workArea);
    const bool sewsRegions = job.sewCode == SewCode::border;
    if (fragments->empty() && borders.empty()) return Trimmed{"CANCEL", {}, {}};
    const bool isWhole = *fragments == job.pattern;
    if ((isWhole && !sewsRegions) || borders.empty())
        return Trimmed{"SEW", std::move(*fragments), std::move(borders)};

    const char* const mode = fragments->empty() ? "SEW" : sewsRegions ? "SEWREGION" : "SEWCONTINUOUS";
    PathArranger arranger(job.pattern, std::move(*fragments), borders, job.workArea, job.zone);
    arranger.sewRegions = sewsRegions;
    arranger.limits = job.applied;
    arranger.limits.push_back({ClipOutline(job.regions), Keep::out});
    Paths paths = arranger.arrangePaths();
    // No outline was used, so the pattern goes out in its own order instead of the arranged one.
    if (isWhole && arranger.sewn.empty()) return Trimmed{"SEW", job.pattern, std::move(borders)};
    // What is kept out stays out: such an outline has nothing left to sew, even where it was barred.
    Paths sewn = sewsRegions && job.keep == Keep::out ? borders : std::move(arranger.sewn);
    return Trimmed{mode, std::move(paths), std::move(borders), std::move(sewn)};
}

}  // namespace clipping
