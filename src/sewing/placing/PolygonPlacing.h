// The placement methods "On Point", for a square block that stands on a corner, and "Poly", whose shape is
// chosen in the polygon dialog. Both go through the polygon engine.
#pragma once

#include "placement/polygon/PolygonPlacement.h"
#include "sewing/placing/fingerprint.h"

#include <optional>

class PolygonPlacing {
  public:
    static PolygonPlacing& shared();

    // On point

    /// Hands the loaded pattern to the engine, unless that has it. The fill does so by itself.
    void initOnPointCoords();
    /// The corners become those of a square in the middle of the safe area, half as high as that.
    static void initOnPointCorners();
    void doOnPointStretch(float margin);
    /// The ditch line.
    static std::vector<MyPoint> getOnPointBorderMargins(float ditchMargin);

    // Poly: these work on polygonPlacement::shared.

    /// Gives it the shape of the preferences, and the loaded pattern.
    static void initPolyCoords();
    /// Its polygon, which lies around the origin, goes to the middle of the safe area at half the size that
    /// fits there, and gives the placement points. One without extent changes nothing.
    static void initPolyPlacement();

  private:
    PolygonPlacement onPoint;
    std::optional<Fingerprint> pattern;
};
