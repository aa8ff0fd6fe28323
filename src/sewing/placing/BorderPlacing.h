// The placement method "Zone Border": a top or bottom border is sewn piece by piece, each bent into the
// outline whose corners the quilter touches. For one zone:
//
//     the pattern is loaded, the zone sewing sets the methods and calls zoneBorderMakeEnv();
//     reRatioizeZbPattern();
//     zoneBorderPlace() and updatePlacement() for each touch.
#pragma once

#include "placement/shaped/border/PlacementBorder.h"

#include <string>
#include <string_view>
#include <vector>

class BorderPlacing {
  public:
    static BorderPlacing& shared();

    PlacementBorder placementBorder;

    /// Reads the border that its designer has handed over. False, after a message, when there is none.
    bool zoneBorderInit() { return placementBorder.readBorderPoints(); }
    void zoneBorderMakeEnv(float left, float top, float right, float bottom);
    void reRatioizeZbPattern();
    /// "zb set 0" to "zb set 11" with the carriage's "x,y".
    void zoneBorderPlace(std::string_view xy, std::string_view cmd);
    /// Makes the placed pattern.
    void zoneBorderDoDistortion();

    // For the zone sewing and the front panel: see PlacementBorder.

    std::string getZoneBorderPoints(float left, float top, float right, float bottom) const {
        return placementBorder.getZoneBorderPoints(left, top, right, bottom);
    }
    MyPoint adjustForZonePlacement(MyPoint offset, std::string_view line) const {
        return placementBorder.adjustForZonePlacement(offset, line);
    }
    std::string getZoneBorderEnableList() const { return placementBorder.enableList(); }
    float getZoneBorderHeight() const { return placementBorder.getZoneBorderHeight(); }
    float getRightCornerMidPoint() const { return placementBorder.rightCornerMidPoint(); }
    float getPlacementBorderTopEdge() const { return placementBorder.getTopEdge(); }
    float getNextBtmYplacement() const { return placementBorder.getNextBtmYplacement(); }
    /// "OUTER" or "INNER"; 0 for anything else.
    float getBorderPlacementHeight(std::string_view envType) const;

    /// The corners of the piece as they were touched; none without a piece.
    std::vector<MyPoint> outline() const;
};

/// The eight points of a border that comes placed, as its designer has written them; none when the file has
/// fewer.
std::vector<MyPoint> readPlacedBorderPoints();
