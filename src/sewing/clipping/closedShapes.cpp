/*
 * Carries outlines over to the whole-number units of the Clipper library, lets it do the geometry
 * and brings the result back in inches. Every path goes in through toUnits(), which refuses points
 * out of range before they are cast. The library's own exceptions leave as ClipError, so callers
 * have one kind of failure to catch.
 */
#include "sewing/clipping/closedShapes.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <cmath>
#include <polyclipping/clipper.hpp>

namespace clipping {

namespace {

constexpr double unitsPerInch = 100000;

ClipperLib::Path toUnits(const Path& outline) {
    // Has to come before the casts: at the limit of 100000 inches a coordinate becomes
    // 10,000,000,000 units, too much for 32 bits but not for the library's usual 64-bit integers.
    checkPlaces(outline);
    ClipperLib::Path units;
    for (const MyPoint point : outline)
        units.emplace_back(static_cast<ClipperLib::cInt>(numbers::roundTo(point.x * unitsPerInch, 0)),
                           static_cast<ClipperLib::cInt>(numbers::roundTo(point.y * unitsPerInch, 0)));
    return units;
}

Path toInches(const ClipperLib::Path& units) {
    Path outline;
    for (const ClipperLib::IntPoint& point : units)
        outline.push_back(MyMath::toPoint(static_cast<double>(point.X) / unitsPerInch,
                                          static_cast<double>(point.Y) / unitsPerInch));
    return outline;
}

}  // namespace

Paths unite(const Paths& subjects, const Path& other) try {
    ClipperLib::Clipper clipper;
    // AddPath() returns false for a path that encloses nothing, such as one with two corners. If
    // that holds for all of them, Execute() is skipped and the result is empty.
    bool hasArea = clipper.AddPath(toUnits(other), ClipperLib::ptClip, true);
    for (const Path& subject : subjects)
        hasArea |= clipper.AddPath(toUnits(subject), ClipperLib::ptSubject, true);
    ClipperLib::Paths solution;
    if (hasArea && !clipper.Execute(ClipperLib::ctUnion, solution, ClipperLib::pftEvenOdd))
        throw ClipError("The outlines could not be joined.");
    Paths outlines;
    // Orientation() is true for outer outlines. Holes turn the other way and are dropped.
    for (const ClipperLib::Path& outline : solution)
        if (ClipperLib::Orientation(outline)) outlines.push_back(toInches(outline));
    return outlines;
} catch (const ClipperLib::clipperException& error) {
    throw ClipError(error.what());
}

Paths withoutInnerLines(const Path& outline) try {
    const ClipperLib::Path units = toUnits(outline);
    ClipperLib::Paths covered, coveredOnce;
    // Non-zero filling covers a place traced twice, even-odd filling leaves it out. The two
    // results agree when no place is covered twice, and then the outline goes back untouched,
    // without the rounding to units.
    ClipperLib::SimplifyPolygon(units, covered, ClipperLib::pftNonZero);
    ClipperLib::SimplifyPolygon(units, coveredOnce, ClipperLib::pftEvenOdd);
    if (covered == coveredOnce) return {outline};
    double largest = 0;
    for (const ClipperLib::Path& line : covered)
        largest = std::max(largest, std::abs(ClipperLib::Area(line)));
    Paths lines;
    // If the largest line encloses 50 square inches, those under 0.5 are dropped. Area() is signed
    // by the sense of turning, hence the absolute values.
    for (const ClipperLib::Path& line : covered)
        // Smaller ones go round the gaps between two tracings.
        if (std::abs(ClipperLib::Area(line)) >= largest / 100) lines.push_back(toInches(line));
    return lines;
} catch (const ClipperLib::clipperException& error) {
    throw ClipError(error.what());
}

Paths offsetOutlines(const Paths& outlines, double distance, std::string_view cornerType) try {
    // The arc tolerance is in units: 200 of them are 0.002 inch. The miter limit is a multiple of
    // the offset distance.
    constexpr double miterLimit = 2, arcTolerance = 200, farthest = 1000;
    // Negated so that NaN is refused too.
    if (!(std::abs(distance) <= farthest)) throw ClipError("The offset is larger than any quilt.");
    const auto join = cornerType == "MITER"    ? ClipperLib::jtMiter
                      : cornerType == "SQUARE" ? ClipperLib::jtSquare
                                               : ClipperLib::jtRound;
    ClipperLib::ClipperOffset offset(miterLimit, arcTolerance);
    for (const Path& outline : outlines) {
        // Gives all one sense of turning: of two that differ in it, the library would wreck one.
        ClipperLib::Paths simple;
        ClipperLib::SimplifyPolygon(toUnits(outline), simple);
        offset.AddPaths(simple, join, ClipperLib::etClosedPolygon);
    }
    ClipperLib::Paths solution;
    // An inward distance may use up an outline entirely, and then it has no echo.
    offset.Execute(solution, distance * unitsPerInch);
    Paths echoes;
    for (const ClipperLib::Path& echo : solution)
        echoes.push_back(closed(toInches(echo)));
    return echoes;
} catch (const ClipperLib::clipperException& error) {
    throw ClipError(error.what());
}

}  // namespace clipping
