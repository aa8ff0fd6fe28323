// Small designs for the tests of pattern files, and the designer's store while a test uses it.
#pragma once

#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"

#include <ostream>
#include <span>
#include <vector>

inline bool operator==(const Segment& a, const Segment& b) {
    return a.vertex1() == b.vertex1() && a.vertex2() == b.vertex2() && a.handle1() == b.handle1() &&
           a.handle2() == b.handle2() && a.linetype == b.linetype;
}
inline void PrintTo(const Segment& segment, std::ostream* out) {
    *out << segment.toStringNew();
}

namespace designs {

inline Segment line(float x1, float y1, float x2, float y2) {
    Segment segment;
    segment.makeSeg(Segment::line, x1, y1, 0, 0, 0, 0, x2, y2, 0);
    return segment;
}

/// A line, a curve, an arc and a parabola in one stroke, then a line apart.
inline std::vector<Segment> allTypes() {
    std::vector<Segment> design(5);
    design[0].makeSeg(Segment::line, -0.1F, 0, 0, 0, 0, 0, 1.0F / 3, 2, 0);
    design[1].makeSeg(Segment::spline, 1.0F / 3, 2, 1, 3, 2, 3, 3, 2.000007F, 0);
    design[2].makeSeg(Segment::arc, 3, 2.000007F, 4, 3, 4, 3, 5, 2, 0);
    design[3].makeSeg(Segment::parabola, 5, 2, 6, 0, 6, 0, 700.25F, -80000.5F, 0);
    design[4].makeSeg(Segment::line, 0.0000034F, 0, 0, 0, 0, 0, 1, 1, 0);
    return design;
}

inline std::vector<Segment> copyOf(std::span<const Segment> segments) {
    return {segments.begin(), segments.end()};
}

/// Gives the test a designer of its own.
struct EmptyDesigner {
    EmptyDesigner() { reset(); }
    ~EmptyDesigner() { reset(); }
    EmptyDesigner(const EmptyDesigner&) = delete;
    EmptyDesigner& operator=(const EmptyDesigner&) = delete;

    static void reset() {
        ArrayHandler::state = {};
        PatternFiler::state = {};
        copyrighthandler::state = {};
    }
};

}  // namespace designs
