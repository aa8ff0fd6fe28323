// Cuts a design into rows of zones, and gives every pattern to its zone. Called by zoneQuilt.
#pragma once

#include "zones/model/Zone.h"

#include <span>
#include <vector>

namespace zoneCutting {

struct Plan {
    DesignBox design;
    float zoneWidth = 0;
    float zoneHeight = 0;
    float topEdge = 0;      // of the first row
    MyPoint offset;         // by which the patterns count as moved
    bool isHoop = false;    // on rails a row is one zone
    bool isBorder = false;  // it has to fit one row, and no empty rows follow
};

/// The rows for the patterns in `patList`. None when one of them fits no zone.
std::vector<zoneRow> makeZoneRows(const Plan& plan, std::span<const ZonedPattern> patterns,
                                  std::vector<int> patList);

/// Tells every zone which of these patterns cross it, and where to clip them. Nothing above `top` is sewn.
void placeVLs(std::span<zoneRow> rows, std::span<const ZonedPattern> patterns, std::span<const int> vlPats,
              float top);

}  // namespace zoneCutting
