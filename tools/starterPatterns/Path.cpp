#include "Path.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <ranges>

namespace {

constexpr double degree = std::numbers::pi / 180;

double normalized(double degrees) {
    return std::remainder(degrees, 360);
}

// How far the handles of a curve reach that leaves its chord at one angle and comes back to it at another, as
// part of the chord: John Hobby's rule, by which curves look as if drawn by hand.
double reach(double leaving, double arriving) {
    const double a = leaving * degree;
    const double b = arriving * degree;
    const double bend = std::numbers::sqrt2 * (std::sin(a) - std::sin(b) / 16) *
                        (std::sin(b) - std::sin(a) / 16) * (std::cos(a) - std::cos(b));
    const double root = std::sqrt(5);
    return (2 + bend) / (3 + 1.5 * (root - 1) * std::cos(a) + 1.5 * (3 - root) * std::cos(b));
}

Path::Piece bow(Point start, double leaving, Point end, double arriving) {
    const Point chord = end - start;
    const double direction = directionOf(chord);
    const double out = normalized(leaving - direction);
    const double in = normalized(direction - arriving);
    const double size = length(chord);
    return {Path::Piece::curve, start, start + polar(leaving, size * reach(out, in)),
            end - polar(arriving, size * reach(in, out)), end};
}

// The directions in which the smoothest curve passes a run of knots, of which only the ends may have one.
// Solves one equation a knot, each of which knows its neighbours only.
std::vector<double> smoothDirections(const std::vector<Knot>& knots) {
    const std::size_t last = knots.size() - 1;
    std::vector<double> chords, lengths, bends(last + 1);
    for (std::size_t i = 0; i < last; ++i) {
        const Point chord = knots[i + 1].at - knots[i].at;
        chords.push_back(directionOf(chord));
        lengths.push_back(length(chord));
        if (i > 0) bends[i] = normalized(chords[i] - chords[i - 1]);
    }
    // offset[i] = constant[i] - factor[i] * offset[i + 1], from the chord that leaves the knot.
    std::vector<double> constant(last + 1), factor(last + 1);
    if (knots.front().direction) {
        constant[0] = normalized(*knots.front().direction - chords[0]);
    } else {
        constant[0] = -bends[1];
        factor[0] = 1;
    }
    for (std::size_t i = 1; i < last; ++i) {
        const double before = 1 / lengths[i - 1];
        const double after = 1 / lengths[i];
        const double own = 2 * before + 2 * after - before * factor[i - 1];
        constant[i] = (-2 * before * bends[i] - after * bends[i + 1] - before * constant[i - 1]) / own;
        factor[i] = after / own;
    }
    std::vector<double> offsets(last + 1);
    if (knots.back().direction)
        offsets[last] = normalized(*knots.back().direction - chords[last - 1]);
    else
        offsets[last] = -constant[last - 1] / (1 - factor[last - 1] + (last == 1 ? 1e-9 : 0));
    for (std::size_t i = last; i-- > 0;)
        offsets[i] = constant[i] - factor[i] * offsets[i + 1];
    std::vector<double> directions;
    for (std::size_t i = 0; i < last; ++i)
        directions.push_back(chords[i] + offsets[i]);
    directions.push_back(chords[last - 1] + offsets[last]);
    return directions;
}

// The circle on which an arc lies, and how far it goes around it.
struct Sweep {
    explicit Sweep(const Path::Piece& arc) {
        const Point chord = arc.end - arc.start;
        const Point bow = arc.handle1 - arc.start;
        const double side = 2 * (chord.x * bow.y - chord.y * bow.x);
        if (side == 0) return;
        const double c = chord.x * chord.x + chord.y * chord.y;
        const double b = bow.x * bow.x + bow.y * bow.y;
        centre = arc.start + Point{(c * bow.y - b * chord.y) / side, (b * chord.x - c * bow.x) / side};
        const auto half = normalized(directionOf(arc.handle1 - centre) - directionOf(arc.start - centre));
        degrees = 2 * half;  // the handle lies in the middle
    }

    Point centre;
    double degrees = 0;
};

// Finds places beside a line by how far along it they are.
class Ruler {
  public:
    explicit Ruler(const Path& line) : points(line.points(1000)), lengths{0} {
        for (std::size_t i = 1; i < points.size(); ++i)
            lengths.push_back(lengths.back() + length(points[i] - points[i - 1]));
        const double first = directionOf(points[1] - points[0]);
        const double last = directionOf(points.back() - points.end()[-2]);
        isRepeated = std::abs(normalized(last - first)) < 5;
    }

    double size() const { return lengths.back(); }

    Point at(double distance, double left) const {
        // Over several points, or the direction would jump from one to the next.
        const double reach = size() / 60;
        const Point forward = on(distance + reach) - on(distance - reach);
        return on(distance) + polar(directionOf(forward) + 90, left);
    }

  private:
    Point on(double distance) const {
        if (isRepeated) {
            const double repeats = std::floor(distance / size());
            return within(distance - repeats * size()) + (points.back() - points.front()) * repeats;
        }
        return within(distance);
    }
    // Straight on before the first point and after the last.
    Point within(double distance) const {
        const auto next =
            std::upper_bound(lengths.begin() + 1, lengths.end() - 1, distance) - lengths.begin();
        const Point start = points[next - 1];
        const double part = (distance - lengths[next - 1]) / (lengths[next] - lengths[next - 1]);
        return start + (points[next] - start) * part;
    }

    std::vector<Point> points;
    std::vector<double> lengths;  // up to each point
    bool isRepeated = false;
};

}  // namespace

double lengthOf(const Path& path) {
    return Ruler(path).size();
}

double length(Point vector) {
    return std::hypot(vector.x, vector.y);
}
double directionOf(Point vector) {
    return std::atan2(vector.y, vector.x) / degree;
}
Point polar(double direction, double distance) {
    return {distance * std::cos(direction * degree), distance * std::sin(direction * degree)};
}
Point turned(Point point, double degrees) {
    return polar(directionOf(point) + degrees, length(point));
}

Path& Path::turn(std::optional<double> direction) {
    heading = direction;
    return *this;
}

Path& Path::line(Point end) {
    addPiece({Piece::line, last, last, end, end});
    return *this;
}

Path& Path::arc(Point centre, double degrees) {
    // An arc knows its side by its middle, which has to lie well off the chord.
    const int count = std::max(1, static_cast<int>(std::ceil(std::abs(degrees) / 180 - 1e-9)));
    for (int i = 0; i < count; ++i) {
        const Point radius = last - centre;
        const Point middle = centre + turned(radius, degrees / count / 2);
        addPiece({Piece::arc, last, middle, middle, centre + turned(radius, degrees / count)});
    }
    return *this;
}

Path& Path::curve(const std::vector<Knot>& knots) {
    std::vector<Knot> run{{last, heading}};
    for (const Knot& knot : knots) {
        run.push_back(knot);
        if (!knot.direction && &knot != &knots.back()) continue;
        const auto directions = smoothDirections(run);
        for (std::size_t i = 1; i < run.size(); ++i)
            addPiece(bow(run[i - 1].at, directions[i - 1], run[i].at, directions[i]));
        run = {{knot.at, directions.back()}};
    }
    return *this;
}

Path& Path::formula(const std::function<Point(double)>& at, double from, double to, int count) {
    const double step = (to - from) / count;
    const Point shift = last - at(from);
    const auto slope = [&](double t) {
        const double h = step * 1e-4;
        return (at(t + h) - at(t - h)) * (0.5 / h);
    };
    for (int i = 0; i < count; ++i) {
        const double start = from + i * step;
        const Point a = at(start) + shift;
        const Point b = at(start + step) + shift;
        addPiece({Piece::curve, a, a + slope(start) * (step / 3), b - slope(start + step) * (step / 3), b});
    }
    return *this;
}

Path& Path::add(const Path& other) {
    if (other.pieces.empty()) return *this;
    for (const Piece& piece : other.moved(last - other.start()).pieces)
        addPiece(piece);
    return *this;
}

std::vector<Point> Path::points(int steps) const {
    std::vector<Point> result{start()};
    for (const Piece& p : pieces) {
        const Sweep sweep(p);
        for (int i = 1; i <= steps; ++i) {
            const double t = 1.0 * i / steps;
            const double u = 1 - t;
            if (p.shape == Piece::line)
                result.push_back(p.start * u + p.end * t);
            else if (p.shape == Piece::arc)
                result.push_back(sweep.centre + turned(p.start - sweep.centre, sweep.degrees * t));
            else
                result.push_back(p.start * (u * u * u) + p.handle1 * (3 * u * u * t) +
                                 p.handle2 * (3 * u * t * t) + p.end * (t * t * t));
        }
    }
    return result;
}

Path Path::moved(Point by) const {
    return mapped([by](Point p) { return p + by; });
}
Path Path::turnedBy(double degrees) const {
    return mapped([degrees](Point p) { return turned(p, degrees); });
}
Path Path::upsideDown() const {
    return mapped([](Point p) { return Point{p.x, -p.y}; });
}
Path Path::leftToRight() const {
    return mapped([](Point p) { return Point{-p.x, p.y}; });
}

Path Path::reversed() const {
    Path result(last);
    for (const Piece& p : std::views::reverse(pieces)) {
        const bool isArc = p.shape == Piece::arc;
        result.addPiece({p.shape, p.end, isArc ? p.handle1 : p.handle2, p.handle1, p.start});
    }
    return result;
}

Path Path::along(const Path& spine) const {
    const Ruler ruler(spine);
    return mapped([&ruler](Point p) { return ruler.at(p.x, p.y); });
}

Path Path::mapped(const std::function<Point(Point)>& rule) const {
    // A handle keeps its direction from the end it belongs to, so that smooth joints stay smooth on a bend.
    const auto handle = [&rule](Point end, Point at) {
        constexpr double little = 1e-3;
        const Point from = rule(end);
        return from + (rule(end + (at - end) * little) - from) * (1 / little);
    };
    Path result(rule(start()));
    for (const Piece& p : pieces) {
        if (p.shape == Piece::arc)
            result.addPiece({p.shape, {}, rule(p.handle1), rule(p.handle1), rule(p.end)});
        else
            result.addPiece({p.shape, {}, handle(p.start, p.handle1), handle(p.end, p.handle2), rule(p.end)});
    }
    return result;
}

void Path::addPiece(const Piece& piece) {
    // Exactly where the last one ended: the joints of a pattern are compared without tolerance.
    pieces.push_back(piece);
    pieces.back().start = last;
    last = piece.end;
    if (piece.shape != Piece::arc) {
        const Point arriving = piece.end - (piece.shape == Piece::line ? piece.start : piece.handle2);
        heading = directionOf(arriving);
    } else {
        // The chord from the middle to the end lies a quarter of the angle off the end's tangent.
        const double first = directionOf(piece.handle1 - piece.start);
        const double second = directionOf(piece.end - piece.handle1);
        heading = second + normalized(second - first) / 2;
    }
}
