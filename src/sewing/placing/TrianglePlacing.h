// The placement method "Triangle": hands the loaded pattern and the three captured corners to the triangle
// engine, and makes its result the placed pattern.
#pragma once

#include "placement/polygon/TriangleBorders.h"
#include "sewing/placing/fingerprint.h"

#include <optional>

class TrianglePlacing {
  public:
    static TrianglePlacing& shared();

    /// The corners become those of the pattern's own triangle, in the middle of the safe area.
    void initTrianglePlacement();
    /// The same for a new pattern; else they become those of the triangle that it was last placed in.
    void pointsInit();

    // The fills. Each works on the pattern that is loaded now; the corners stay as they were captured. "Fit"
    // is told the outermost points of the pattern.
    void doTriangleCenter();
    void doTriangleFit(std::span<const MyPoint> outermost, float margin);
    void doTriangleStretch(float margin);

    /// The ditch line. After "Center" it follows the pattern's own triangle.
    TriangleBorders::Triangle getTriangleBorderMargins(float ditchMargin);

  private:
    /// False when the engine had it already.
    bool takePattern();
    void triangleToBorder() const;
    void pointsToTriangle();
    void placePattern() const;

    TriangleBorders triangleBorders;
    std::optional<Fingerprint> pattern;
};
