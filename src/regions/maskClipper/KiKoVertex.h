// A point of the pattern or of the mask in the mask clipper (KiKoPolys), linked to its neighbours by their
// indexes.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>

struct KiKoVertex {
    static constexpr int none = -9999999;

    /// Where it stands in the runs of a pattern. The edge from an end to the next start is a jump.
    enum PointType : char { normal = 'N', first = 'F', runStart = 'S', runEnd = 'E', last = 'L' };

    MyPoint point;
    PointType pointType = normal;
    int priorIdx = none;
    int nextIdx = none;
    int nextBaseIdx = 0;  // the next one that was loaded, and no crossing

    // Of a crossing of pattern and mask
    bool intersect = false;
    int neighbor = none;  // its twin in the other list
    float alpha = penUp;  // how far along its loaded edge it lies

    /// Of the pattern: what begins here is kept.
    bool insideFlag = false;

    // Of a crossing on the mask: which one it is round the mask, and how far it is to those beside it.
    int intersectLink = 0;
    float nextDistance = 0;
    float prevDistance = 0;

    bool isKey() const { return intersect || pointType != normal; }
    std::string pointCode() const;
    /// Twelve lines to look at.
    std::string toString() const;
};
