/*
 * Cuts open paths at closed outlines and keeps either what lies inside them or what lies outside.
 * The constructor sorts the sides of the outlines into level strips, so that a question about a
 * height looks only at the strips concerned. cut() walks a path line by line: findTurns() divides
 * a line where its place can change, placeAt() judges the middle of each stretch, and Pieces
 * gathers the stretches that stay. piecesWithin() sends a way through a row of outlines, each
 * cutting what the one before has left.
 */
#include "sewing/clipping/ClipOutline.h"

#include "geometry/points/mathBasics.h"
#include "pattern/plot/loadedLines.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace clipping {

namespace {

/// A line is judged anew where it passes a corner this near. Otherwise a long stretch whose middle happens to
/// graze one would count as running along the outline.
constexpr float reach = 0.003F;
/// A stretch that runs this near an outline, in inches, is both inside and outside.
constexpr double edgeWidth = 0.001;

Bounds boxOf(MyPoint a, MyPoint b, float margin) {
    return {{std::min(a.x, b.x) - margin, std::min(a.y, b.y) - margin},
            {std::max(a.x, b.x) + margin, std::max(a.y, b.y) + margin}};
}

bool overlap(const Bounds& a, const Bounds& b) {
    return a.low.x <= b.high.x && b.low.x <= a.high.x && a.low.y <= b.high.y && b.low.y <= a.high.y;
}

struct Foot {
    double fraction, squaredDistance;
};

/// The place of a line that is nearest to (x, y).
Foot footOn(MyPoint from, MyPoint to, double x, double y) {
    const double dx = double{to.x} - from.x, dy = double{to.y} - from.y;
    const double px = x - from.x, py = y - from.y;
    const double squared = dx * dx + dy * dy;
    // A line without length gives 0, and the distance is then that to its one point. For the line
    // (0, 0) to (4, 0) and the point (1, 2), t is 4 / 16 = 0.25 and the squared distance is 4.
    const double t = squared > 0 ? std::clamp((px * dx + py * dy) / squared, 0.0, 1.0) : 0;
    return {t, (px - t * dx) * (px - t * dx) + (py - t * dy) * (py - t * dy)};
}

MyPoint pointAt(MyPoint from, MyPoint to, double fraction) {
    if (fraction >= 1) return to;
    return MyMath::toPoint(from.x + (double{to.x} - from.x) * fraction,
                           from.y + (double{to.y} - from.y) * fraction);
}

bool isLongerThan(const Path& path, double limit) {
    double length = 0;
    for (std::size_t i = 1; i < path.size() && length <= limit; ++i)
        length += MyMath::distancePoints(path[i - 1], path[i]);
    return length > limit;
}

/// Gathers the pieces of one path. Whole lines are copied in runs.
class Pieces {
  public:
    // Both arguments are held by reference and have to outlive this object. A begin() while a
    // piece is open, or an end() while none is, has no effect, so cut() can report each stretch
    // without keeping track.
    Pieces(const Path& itsPath, Paths& target) : path(itsPath), pieces(target) {}

    /// From this point on the path is kept; the next of its own points has that index.
    void begin(MyPoint start, std::size_t next) {
        if (isOpen) return;
        isOpen = true;
        first = start;
        firstIndex = next;
    }
    /// Up to this point, which lies on the line that ends at that index.
    void end(MyPoint last, std::size_t next) {
        if (!std::exchange(isOpen, false)) return;
        Path piece;
        piece.reserve(next - firstIndex + 2);
        piece.push_back(first);
        // For a path A B C D, kept from P on the line A-B (index 1) to Q on the line C-D (index
        // 3), the run copied here is B C and the piece becomes P B C Q.
        piece.insert(piece.end(), path.data() + firstIndex, path.data() + next);
        if (piece.back() != last) piece.push_back(last);
        // Only the closing call in cut() passes path.size(). A path that is kept from its first
        // point to its last stays however short it is; the length test is for the remains of a
        // cut.
        const bool isWhole = firstIndex == 1 && next == path.size() && first == path.front();
        if (isWhole || isLongerThan(piece, fragmentLength())) pieces.push_back(std::move(piece));
    }

  private:
    const Path& path;
    Paths& pieces;
    bool isOpen = false;
    MyPoint first;
    std::size_t firstIndex = 0;
};

bool hasArea(const Path& corners) {
    // An empty list ends here with false. Otherwise the outline has an area once a corner lies off
    // the line through a and b: for (0, 0), (2, 0), (2, 1) the two products are 2 and 0.
    const auto other = std::ranges::find_if(corners, [&](MyPoint p) { return p != corners.front(); });
    if (other == corners.end()) return false;
    const MyPoint a = corners.front(), b = *other;
    return std::ranges::any_of(corners, [&](MyPoint p) {
        return (double{b.x} - a.x) * (double{p.y} - a.y) != (double{b.y} - a.y) * (double{p.x} - a.x);
    });
}

}  // namespace

ClipOutline::ClipOutline(const Paths& outlines) {
    Paths areas;
    std::size_t corners = 0;
    for (const Path& outline : outlines) {
        checkPlaces(outline);
        if (!hasArea(outline)) continue;
        box.widen(outline);
        corners += outline.size();
        areas.push_back(outline);
    }
    if (areas.empty()) return;
    box = boxOf(box.low, box.high, reach);
    bands.resize(std::min<std::size_t>(corners, 256));
    bandsPerInch = static_cast<double>(bands.size()) / (double{box.high.y} - box.low.y);
    // The box and the number of strips have to be settled by now, as bandAt() works with both. The
    // outlines are filed one after another, so the sides of one lie together within a strip;
    // placeAt() depends on that.
    for (int outline = 0; outline < std::ssize(areas); ++outline) {
        // Starting from the last corner adds the closing side. If the outline repeats its first
        // point, the two are equal and that side is skipped.
        MyPoint from = areas[outline].back();
        for (const MyPoint to : areas[outline]) {
            if (from == to) continue;
            const Side side{from, to, boxOf(from, to, reach), outline};
            for (std::size_t band = bandAt(side.box.low.y); band <= bandAt(side.box.high.y); ++band)
                bands[band].push_back(side);
            from = to;
        }
    }
}

std::size_t ClipOutline::bandAt(double y) const {
    return static_cast<std::size_t>(
        std::clamp((y - box.low.y) * bandsPerInch, 0.0, static_cast<double>(bands.size() - 1)));
}

bool ClipOutline::findTurns(MyPoint from, MyPoint to, std::vector<double>& turns) const {
    const Bounds line = boxOf(from, to, 0);
    const double dx = double{to.x} - from.x, dy = double{to.y} - from.y;
    const auto addTurn = [&](double fraction) {
        if (fraction > 0 && fraction < 1) turns.push_back(fraction);
    };
    turns.clear();
    bool isNear = false;
    for (std::size_t band = bandAt(line.low.y), last = bandAt(line.high.y); band <= last; ++band) {
        for (const Side& side : bands[band]) {
            if (!overlap(side.box, line)) continue;
            isNear = true;
            const Foot corner = footOn(from, to, side.from.x, side.from.y);
            if (corner.squaredDistance <= double{reach} * reach) addTurn(corner.fraction);
            const double sx = double{side.to.x} - side.from.x, sy = double{side.to.y} - side.from.y;
            const double px = double{side.from.x} - from.x, py = double{side.from.y} - from.y;
            const double determinant = dx * sy - dy * sx;
            // Parallel lines have no single crossing; where they run together, the corners mark
            // the turns.
            if (determinant == 0) continue;
            const double alongSide = (px * dy - py * dx) / determinant;
            // For the line (0, 0) to (4, 0) and the side (1, -1) to (1, 1) the determinant is 8,
            // alongSide is 0.5 and the fraction is 0.25.
            if (alongSide >= 0 && alongSide <= 1) addTurn((px * sy - py * sx) / determinant);
        }
    }
    if (!isNear) return false;
    std::ranges::sort(turns);
    // A side that reaches several strips is met once in each and gives the same fractions again.
    turns.erase(std::unique(turns.begin(), turns.end()), turns.end());
    turns.push_back(1);
    return true;
}

ClipOutline::Place ClipOutline::placeAt(MyPoint from, MyPoint to, double fraction) const {
    const double x = from.x + (double{to.x} - from.x) * fraction;
    const double y = from.y + (double{to.y} - from.y) * fraction;
    const std::vector<Side>& band = bands[bandAt(y)];
    Place place = Place::outside;
    for (auto side = band.begin(); side != band.end();) {
        const int outline = side->outline;
        bool isOnEdge = false;
        int rounds = 0;
        for (; side != band.end() && side->outline == outline; ++side) {
            // The rounds are counted from the sides that cross a level ray going right from the
            // point. Sides wholly to the left are passed over. Their boxes have a margin of 0.003,
            // which has to stay wider than edgeWidth, or a side that the point lies on could be
            // missed.
            if (x > side->box.high.x) continue;
            isOnEdge |= x >= side->box.low.x &&
                        footOn(side->from, side->to, x, y).squaredDistance <= edgeWidth * edgeWidth;
            const bool isUpward = side->to.y > y;
            // One end has to be above y and the other not, so a corner at exactly this height is
            // not counted twice, and a level side never reaches the division below.
            if ((side->from.y > y) == isUpward) continue;
            const double share = (y - side->from.y) / (double{side->to.y} - side->from.y);
            if (side->from.x + share * (double{side->to.x} - side->from.x) > x) rounds += isUpward ? 1 : -1;
        }
        // The edge goes before the rounds of the same outline, but a later outline that goes round
        // the point still makes it inside.
        if (isOnEdge) {
            place = Place::onEdge;
        } else if (rounds != 0) {
            return Place::inside;
        }
    }
    return place;
}

void ClipOutline::cut(const Path& path, Keep keep, Paths& pieces) const {
    if (path.size() < 2) return;
    // onEdge is never the unwanted place, so a stretch along the outline stays with either choice.
    const Place unwanted = keep == Keep::in ? Place::outside : Place::inside;
    Pieces kept(path, pieces);
    const auto goOn = [&](Place place, MyPoint at, std::size_t next) {
        if (place == unwanted) return kept.end(at, next);
        kept.begin(at, next);
    };
    std::vector<double> turns;
    bool isSettled = false;  // the line before was clear of the outline: the next clear one shares its fate
    for (std::size_t i = 1; i < path.size(); ++i) {
        const MyPoint from = path[i - 1], to = path[i];
        if (from == to && i > 1) continue;  // two pieces were joined here
        if (!overlap(box, boxOf(from, to, 0))) {
            if (!std::exchange(isSettled, true)) goOn(Place::outside, from, i);
        } else if (!findTurns(from, to, turns)) {
            if (!std::exchange(isSettled, true)) goOn(placeAt(from, to, 0), from, i);
        } else {
            isSettled = false;
            double start = 0;
            for (const double turn : turns) {
                // With the turns 0.25 and 1, the places at 0.125 and 0.625 are judged, and a
                // change takes effect at 0 or at 0.25.
                goOn(placeAt(from, to, (start + turn) / 2), pointAt(from, to, start), i);
                start = turn;
            }
        }
    }
    kept.end(path.back(), path.size());
}

Paths piecesWithin(const Limits& limits, const Path& way) {
    Paths pieces{way};
    // The old pieces are handed to the inner loop and the list is left empty for cut() to fill
    // again.
    for (const auto& [area, keep, sewn] : limits)
        for (const Path& piece : std::exchange(pieces, {}))
            area.cut(piece, keep, pieces);
    // A closed way that lost something in the middle comes back as, say, A B P and Q C D A. The
    // two become Q C D A B P, with A only once, and take the first place.
    if (pieces.size() > 1 && pieces.front().front() == pieces.back().back()) {
        pieces.back().insert(pieces.back().end(), pieces.front().begin() + 1, pieces.front().end());
        pieces.front() = std::move(pieces.back());
        pieces.pop_back();
    }
    return pieces;
}

bool isWithin(const Limits& limits, const Path& way) {
    const Paths pieces = piecesWithin(limits, way);
    return pieces.size() == 1 && pieces.front() == way;
}

}  // namespace clipping
