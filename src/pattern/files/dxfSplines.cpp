/*
 * Samples splines in one of two ways. With control points, the knots are completed and checked,
 * values are chosen along them, and each value becomes a weighted mean of the control points near
 * it. Without them, a smooth cubic curve is laid through the fit points, x and y each as a
 * function of the distance along the chords. The order matters: requireCurve must accept the knots
 * before they are sampled, and repeated fit points must go before their distances serve as
 * divisors.
 */
#include "pattern/files/dxfCurves.h"
#include "pattern/files/dxfObjects.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <utility>

namespace dxfCurves {

namespace {

constexpr int samplesPerPiece = 16;  // at least, on curves of many pieces
constexpr int highestDegree = 25;

using Basis = std::array<double, highestDegree + 1>;

// How much each of the degree + 1 control points counts that shape the curve at t, where the piece lies
// between knots[piece] and the next one.
Basis coxDeBoor(double t, std::size_t piece, int degree, const std::vector<double>& knots) {
    // Goes up degree by degree: round i turns i values into i + 1 that still add up to 1. For
    // degree 2, knots 0 0 0 1 1 1 and t = 0.5 they go from 1 to 0.5, 0.5 and then to 0.25, 0.5,
    // 0.25.
    Basis basis{1};
    Basis left{};
    Basis right{};
    for (int i = 1; i <= degree; ++i) {
        left[i] = t - knots[piece + 1 - i];
        right[i] = knots[piece + i] - t;
        double carried = 0;
        for (int k = 0; k < i; ++k) {
            // The divisor is a stretch of knots that contains the whole piece, so it is above 0 as
            // long as the piece has length. The caller sees to that.
            const double share = basis[k] / (right[k + 1] + left[i - k]);
            basis[k] = carried + right[k + 1] * share;
            carried = left[i - k] * share;
        }
        basis[i] = carried;
    }
    return basis;
}

Place getOutPoint(double t, std::size_t piece, const Spline& spline) {
    const auto basis = coxDeBoor(t, piece, spline.degree, spline.knots);
    const auto first = piece - spline.degree;
    Place sum;
    double total = 0;
    for (int i = 0; i <= spline.degree; ++i) {
        const double weight = first + i < spline.weights.size() ? spline.weights[first + i] : 1;
        const double share = basis[i] * weight;
        sum.x += share * spline.controlPoints[first + i].x;
        sum.y += share * spline.controlPoints[first + i].y;
        total += share;
    }
    if (!(total > 0)) throw DxfError("A spline has no valid weights.");
    return {sum.x / total, sum.y / total};
}

// Knots that a file leaves out are evenly spaced. A closed curve may name its own for one turn only; then the
// curve goes on into the next turn until it meets itself.
Spline withAllKnots(Spline spline) {
    const int degree = spline.degree;
    const int count = static_cast<int>(spline.controlPoints.size());
    auto& knots = spline.knots;
    // Unusable values pass unchanged, for requireCurve to refuse. The clamp below also needs count
    // - degree to be no less than 0.
    if (degree < 1 || degree > highestDegree || count <= degree) return spline;
    // Degree 3 with 5 control points gives 0 0 0 0 1 2 2 2 2. The outer knots stand degree + 1
    // times, so the curve begins and ends in its outer control points.
    if (knots.empty() && !spline.isClosed) {
        for (int i = -degree; i <= count; ++i)
            knots.push_back(std::clamp(i, 0, count - degree));
    } else if (knots.empty()) {
        for (int i = 0; i <= count; ++i)
            knots.push_back(i);
    }
    if (!spline.isClosed || knots.size() != spline.controlPoints.size() + 1) return spline;

    const auto turn = std::exchange(knots, {});
    for (int i = -degree; i <= count + degree; ++i) {
        // With the knots 0 to 4 for 4 points, i = -1 takes turn[3] less one turn, which is -1, and
        // i = 5 takes turn[1] plus one turn, which is 5.
        const int turns = i < 0 ? -1 : i / count;
        knots.push_back(turn[i - turns * count] + turns * (turn.back() - turn.front()));
    }
    // Weights appended to an incomplete list would land on the wrong points.
    const bool hasWeights = spline.weights.size() == spline.controlPoints.size();
    for (int i = 0; i < degree; ++i) {
        spline.controlPoints.push_back(spline.controlPoints[i]);
        if (hasWeights) spline.weights.push_back(spline.weights[i]);
    }
    return spline;
}

void requireCurve(const Spline& spline) {
    const auto count = spline.controlPoints.size();
    const auto& knots = spline.knots;
    const bool isCurve = spline.degree >= 1 && spline.degree <= highestDegree &&
                         count > static_cast<std::size_t>(spline.degree) &&
                         knots.size() > count + spline.degree && std::is_sorted(knots.begin(), knots.end());
    if (!isCurve) throw DxfError("A spline has no valid knots.");
}

// Even steps along the knots, and the corners of the curve, where as many knots meet as its degree has.
std::vector<double> sampleValues(const Spline& spline) {
    const auto degree = static_cast<std::size_t>(spline.degree);
    const auto count = spline.controlPoints.size();
    const double first = spline.knots[degree];
    const double last = spline.knots[count];
    // With 200 samples, 10 pieces make 199 steps; 20 pieces need 16 samples each and make 319.
    const auto steps = std::max<std::size_t>(spline.samples, samplesPerPiece * (count - degree)) - 1;
    std::vector<double> values;
    for (std::size_t i = 0; i < steps; ++i)
        values.push_back(first + (last - first) * static_cast<double>(i) / static_cast<double>(steps));
    values.push_back(last);
    const auto evenOnes = static_cast<std::ptrdiff_t>(values.size());
    for (std::size_t i = degree + 1; i + degree <= count; ++i) {
        const double knot = spline.knots[i];
        if (knot == spline.knots[i + degree - 1] && knot > first && knot < last) values.push_back(knot);
    }
    std::inplace_merge(values.begin(), values.begin() + evenOnes, values.end());
    // A corner may fall on an even step, or be found twice where more knots meet than the degree.
    values.erase(std::unique(values.begin(), values.end()), values.end());
    return values;
}

void addControlledSpline(Places& points, const Spline& spline) {
    requireCurve(spline);
    const auto& knots = spline.knots;
    auto piece = static_cast<std::size_t>(spline.degree);
    // Without this the loops below would find no piece that has length.
    if (knots[piece] == knots[spline.controlPoints.size()]) return;
    for (const double t : sampleValues(spline)) {
        // The values rise, so the search goes on from the piece used last. At the end of the curve
        // it may stop in an empty piece; the second loop then goes back to the last one with
        // length.
        while (piece + 1 < spline.controlPoints.size() && t >= knots[piece + 1])
            ++piece;
        while (knots[piece] == knots[piece + 1])
            --piece;
        points.push_back(getOutPoint(t, piece, spline));
    }
}

// The direction of a curve at one of its ends. Nothing where it may end as it likes, which is straight.
using End = std::optional<Place>;

// The second derivatives of the smoothest curve through the values at these distances, with the slopes at
// both ends.
std::vector<double> bends(const std::vector<double>& distances, const std::vector<double>& values,
                          std::optional<double> slope, std::optional<double> lastSlope) {
    // Solves one equation for each point: the way forward expresses each bend by the one behind
    // it, the way back fills them in. At a free end the bend is 0. Values 0, 1, 0 at distances 0,
    // 1, 2 with free ends give the bends 0, -3, 0. The distances must rise strictly, since the
    // slopes divide by their differences.
    const auto last = values.size() - 1;
    std::vector<double> result;
    std::vector<double> factors;
    double before = 0;
    double bend = 0;
    double factor = 0;
    for (std::size_t i = 0; i <= last; ++i) {
        const double after = i == last ? 0 : distances[i + 1] - distances[i];
        const auto nextSlope = i == last ? lastSlope : (values[i + 1] - values[i]) / after;
        const double pivot = 2 * (before + after) - before * factor;
        const bool isFreeEnd = !slope || !nextSlope;
        bend = isFreeEnd ? 0 : (6 * (*nextSlope - *slope) - before * bend) / pivot;
        factor = isFreeEnd ? 0 : after / pivot;
        result.push_back(bend);
        factors.push_back(factor);
        before = after;
        slope = nextSlope;
    }
    for (std::size_t i = last; i > 0; --i)
        result[i - 1] -= factors[i - 1] * result[i];
    return result;
}

struct FitCurve {
    std::vector<double> distances, x, y, bendX, bendY;

    FitCurve(const Places& places, End start, End end) {
        double distance = 0;
        for (std::size_t i = 0; i < places.size(); ++i) {
            if (i > 0) distance += std::hypot(places[i].x - places[i - 1].x, places[i].y - places[i - 1].y);
            distances.push_back(distance);
            x.push_back(places[i].x);
            y.push_back(places[i].y);
        }
        const auto along = [](const End& direction, double Place::*axis) {
            return direction ? std::optional((*direction).*axis) : std::nullopt;
        };
        bendX = bends(distances, x, along(start, &Place::x), along(end, &Place::x));
        bendY = bends(distances, y, along(start, &Place::y), along(end, &Place::y));
    }

    // At a fraction of the way from one point to the next.
    Place at(std::size_t piece, double fraction) const {
        const double length = distances[piece + 1] - distances[piece];
        const double rest = 1 - fraction;
        // The cubic parts are 0 at both points, so the curve meets them whatever the bends. Values
        // 0 and 1 with bends 0 and -3, length 1 and fraction 0.5 give 0.6875.
        const double a = (rest * rest * rest - rest) * length * length / 6;
        const double b = (fraction * fraction * fraction - fraction) * length * length / 6;
        return {rest * x[piece] + fraction * x[piece + 1] + a * bendX[piece] + b * bendX[piece + 1],
                rest * y[piece] + fraction * y[piece + 1] + a * bendY[piece] + b * bendY[piece + 1]};
    }
};

End endOf(Place tangent) {
    // Slopes are measured per unit of distance, so only the direction of a tangent may count, not
    // its length.
    const double length = std::hypot(tangent.x, tangent.y);
    return length > 0 ? End({tangent.x / length, tangent.y / length}) : End();
}

void addFitSpline(Places& points, const Spline& spline) {
    const bool isClosed = spline.isClosed;
    auto places = spline.fitPoints;
    // Equal neighbours would have no distance between them, and bends would divide by 0.
    places.erase(std::unique(places.begin(), places.end()), places.end());
    if (isClosed && places.size() > 1 && places.back() == places.front()) places.pop_back();
    if (places.size() < 2) return;
    const auto pieces = isClosed ? places.size() : places.size() - 1;
    // A closed curve goes on round itself at both ends, so far that their straight ends no longer matter.
    const std::size_t overlap = isClosed ? 12 : 0;
    Places wound;
    // Starts overlap points before the first one, so that wound[overlap] is places.front(). The
    // added multiple of the size keeps the index from falling below 0.
    for (std::size_t i = 0; i < pieces + 1 + 2 * overlap; ++i)
        wound.push_back(places[(i + places.size() * overlap - overlap) % places.size()]);
    const FitCurve curve(wound, endOf(spline.startTangent), endOf(spline.endTangent));
    // Rounded up: 200 samples over 4 pieces make 50 steps each.
    const auto steps = std::max<std::size_t>(samplesPerPiece, (spline.samples - 1 + pieces - 1) / pieces);
    points.push_back(places.front());
    for (std::size_t piece = 0; piece < pieces; ++piece) {
        for (std::size_t i = 1; i < steps; ++i)
            points.push_back(curve.at(overlap + piece, static_cast<double>(i) / static_cast<double>(steps)));
        // The given point itself, not a computed one. A closed curve thus ends exactly where it
        // began.
        points.push_back(places[(piece + 1) % places.size()]);
    }
}

}  // namespace

void addDxfSpline(Places& points, const Spline& spline) {
    if (spline.controlPoints.empty())
        addFitSpline(points, spline);
    else
        addControlledSpline(points, withAllKnots(spline));
}

}  // namespace dxfCurves
