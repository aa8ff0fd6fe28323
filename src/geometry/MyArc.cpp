/*
 * Finds points on a circular arc over a chord. init must come first: it stores the ends, the chord
 * length and a signed height, from which getArcPoint works out each point by its distance along
 * the chord.
 */
#include "geometry/MyArc.h"

#include "geometry/mathBasics.h"

#include <algorithm>
#include <cmath>

void MyArc::init(MyPoint p1, MyPoint p2, MyPoint bulge, double percLimit) {
    start = p1;
    end = p2;
    chord = MyMath::distancePoints(p1, p2);
    height = 0;
    if (chord == 0) return;
    // At most half the chord, a semicircle, so the radius is never less than the rise. Chord 10
    // with percLimit 0.2 allows heights from -2 to 2.
    const double limit = chord * (percLimit > 0 ? std::min(percLimit, 0.5) : 0.5);
    height = std::clamp(MyMath::CrossProductLength(p2, p1, bulge) / chord, -limit, limit);
}

bool MyArc::getArcPoint(float d, MyPoint& p) const {
    // The ends stay exactly where they are.
    if (chord == 0 || d == 0) {
        p = start;
        return true;
    }
    if (d == MyMath::toSingle(chord)) {
        p = end;
        return true;
    }
    double above = 0;
    if (height != 0) {
        const double rise = std::fabs(height);
        // Chord 8 and rise 2 give (16 + 4) / 4 = 5; at d = 4 the point then lies 16 / (5 + 5 - 2)
        // = 2 above the chord.
        const double radius = (chord * chord / 4 + rise * rise) / (2 * rise);
        const double square = radius * radius - (chord / 2 - d) * (chord / 2 - d);
        if (square < 0) return false;
        // The root less (radius - rise), written so that nothing is lost where an arc is all but straight.
        above = d * (chord - d) / (std::sqrt(square) + radius - rise);
    }
    const double alongX = (double{end.x} - start.x) / chord;
    const double alongY = (double{end.y} - start.y) / chord;
    if (height < 0) above = -above;
    p = MyMath::toPoint(start.x + alongX * d - alongY * above, start.y + alongY * d + alongX * above);
    return true;
}

bool MyArc::getArcPointPerc(float perc, MyPoint& p) const {
    return getArcPoint(MyMath::toSingle(chord * perc), p);
}
