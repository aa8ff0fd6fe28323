#include "geometry/shapes/MyArc.h"

#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <cmath>

void MyArc::init(MyPoint p1, MyPoint p2, MyPoint bulge, double percLimit) {
    start = p1;
    end = p2;
    chord = MyMath::distancePoints(p1, p2);
    height = 0;
    if (chord == 0) return;
    const double limit = chord * (percLimit > 0 ? std::min(percLimit, 0.5) : 0.5);
    height = std::clamp(MyMath::CrossProductLength(p2, p1, bulge) / chord, -limit, limit);
}

MyPoint MyArc::getArcPoint(float d) const {
    // The ends stay exactly where they are.
    if (chord == 0 || d <= 0) return start;
    if (d >= MyMath::toSingle(chord)) return end;
    double above = 0;
    if (height != 0) {
        const double rise = std::fabs(height);
        // The radius, less half the chord, and how high the circle stands above its centre there.
        const double beyond = (chord / 2 - rise) * (chord / 2 - rise) / (2 * rise);
        const double circle = std::sqrt((beyond + d) * (beyond + chord - d));
        // The height of the circle less that of the chord, written so that nothing is lost where an arc is
        // all but straight.
        above = std::copysign(d * (chord - d) / (circle + beyond + chord / 2 - rise), height);
    }
    const double alongX = (double{end.x} - start.x) / chord;
    const double alongY = (double{end.y} - start.y) / chord;
    return MyMath::toPoint(start.x + alongX * d - alongY * above, start.y + alongY * d + alongX * above);
}

MyPoint MyArc::getArcPointPerc(float perc) const {
    return getArcPoint(MyMath::toSingle(chord * perc));
}
