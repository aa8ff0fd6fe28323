/*
 * Collects strokes as ranges of one shared point list, then strings them together into the path of
 * a pattern. A stroke is opened, filled by the caller and closed, which drops it if too short,
 * moves it by its frame and records its range. Blocks are copied in as new strokes. Where strokes
 * join and which way arcs run is decided only in appendTo.
 */
#include "pattern/files/dxfStrokes.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <cmath>

namespace dxfCurves {

namespace {

constexpr double joinTolerance = 0.001;

bool meet(Place a, Place b) {
    return std::fabs(a.x - b.x) < joinTolerance && std::fabs(a.y - b.y) < joinTolerance;
}

MyPoint toPatternPoint(Place place, Strokes::Kind kind) {
    if (!std::isfinite(place.x) || !std::isfinite(place.y)) throw DxfError("A point lies too far away.");
    // Subtracted from 0, because a bare minus sign would turn 0 into -0.
    if (kind == Strokes::Kind::line) return MyMath::toPoint(place.x, 0 - place.y);
    constexpr int decimals = 9;  // what the sine of half a turn misses is no coordinate
    return MyMath::toPoint(numbers::roundTo(place.x, decimals), 0 - numbers::roundTo(place.y, decimals));
}

}  // namespace

bool Strokes::areShown(bool isLayerOff) const {
    return std::any_of(strokes.begin(), strokes.end(),
                       [=](const Stroke& stroke) { return !(stroke.isOnInsertsLayer && isLayerOff); });
}

void Strokes::add(std::size_t begin, Kind kind, bool onInsertsLayer) {
    if (points->size() > ForeignPattern::mostPoints) throw DxfError("The pattern has too many points.");
    strokes.push_back({begin, points->size(), kind, onInsertsLayer});
}

Places& Strokes::open() {
    opened = points->size();
    return *points;
}

void Strokes::close(Kind kind, const Frame& frame) {
    const auto first = points->begin() + static_cast<std::ptrdiff_t>(opened);
    // A curve that stays in one place shrinks to a single point here and is dropped below.
    if (kind != Kind::line) points->erase(std::unique(first, points->end()), points->end());
    if (points->size() < opened + 2) {
        points->resize(opened);
        return;
    }
    std::transform(first, points->end(), first, frame);
    add(opened, kind, isOnInsertsLayer);
}

void Strokes::insert(const Strokes& block, const Frame& frame, bool isLayerOff) {
    for (const auto& [begin, end, kind, followsInsert] : block.strokes) {
        if (followsInsert && isLayerOff) continue;
        // The shared list grows while it is read, so points are reached by index; iterators would
        // not survive a reallocation. The block must be another object, since strokes grows in
        // this loop too.
        const auto newBegin = points->size();
        for (auto i = begin; i < end; ++i)
            points->push_back(frame((*points)[i]));
        // Moved points are no longer those of the file, so a line becomes a curve and may join
        // with tolerance. The copy follows a layer further out only if this insert does.
        add(newBegin, kind == Kind::line ? Kind::curve : kind, followsInsert && isOnInsertsLayer);
    }
}

// An arc goes on from the stroke before it if it can, else towards the one behind it.
bool Strokes::isBackwards(std::size_t index, const Place* last) const {
    if (strokes[index].kind != Kind::arc) return false;
    const auto start = front(index);
    const auto end = back(index);
    if (last && meet(start, *last)) return false;
    if (last && meet(end, *last)) return true;
    if (index + 1 == strokes.size()) return false;
    const auto leadsOn = [&](Place place) {
        return meet(place, front(index + 1)) ||
               (strokes[index + 1].kind == Kind::arc && meet(place, back(index + 1)));
    };
    // If both ends lead on, or neither, the arc stays as it is.
    return leadsOn(start) && !leadsOn(end);
}

void Strokes::appendTo(ForeignPattern& pattern) const {
    auto& path = pattern.path;
    path.reserve(path.size() + points->size());
    const Place* last = nullptr;
    bool wasLine = false;
    for (std::size_t i = 0; i < strokes.size(); ++i) {
        const auto& [begin, end, kind, onInsertsLayer] = strokes[i];
        const bool isLine = kind == Kind::line;
        const bool backwards = isBackwards(i, last);
        const auto at = [&](std::size_t step) -> const Place& {
            return (*points)[backwards ? end - 1 - step : begin + step];
        };
        const auto first = toPatternPoint(at(0), kind);
        // Two lines must share the same pattern point; otherwise a gap below joinTolerance is
        // bridged. A joined stroke leaves out its first point, as the path already ends there.
        const bool goesOn = last && (first == path.back() || (!(isLine && wasLine) && meet(at(0), *last)));
        if (!goesOn) {
            pattern.addBreak();
            path.push_back(first);
        }
        for (std::size_t step = 1; step < end - begin; ++step)
            path.push_back(toPatternPoint(at(step), kind));
        last = &at(end - begin - 1);
        wasLine = isLine;
    }
}

}  // namespace dxfCurves
