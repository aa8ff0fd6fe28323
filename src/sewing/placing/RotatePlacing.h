// The placement method "Rotate": the front panel's commands turn the pattern's box, whose corners then are
// the placement points.
#pragma once

#include "placement/shaped/ends/PlacementRotate.h"

#include <string_view>

class RotatePlacing {
  public:
    static RotatePlacing& shared();

    PlacementRotate placementRotate;

    /// The box of the loaded pattern, to be turned about its centre for "Center", else about its start.
    void pointsInit(std::string_view fillMethod);
    /// The loaded pattern has been sized: the box follows, and stays where it was placed.
    void takePatternSize();
    /// "get transform", "rotate select point", or a command of PlacementRotate with the carriage's "x,y".
    void doPlaceRotate(std::string_view cmd, std::string_view xy = {});
};
