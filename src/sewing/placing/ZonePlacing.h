// The placement method "Zone": the pattern of the current zone is bent into the four corners that the quilter
// marks on the fabric. The front panel sends the corners, the zone sewing asks where they lie.
#pragma once

#include "placement/shaped/zone/PlacementZone.h"

#include <string>
#include <string_view>

class ZonePlacing {
  public:
    static ZonePlacing& shared();
    ZonePlacing();

    PlacementZone placementZone;

    /// Takes the rectangle of the current zone; the corners go back onto it.
    void setZoneDims();
    /// A corner command such as "zone toplft anchor" with the carriage's "x,y"; "place zone", which makes the
    /// placed pattern; "get transform"; or "get zone points", the only one with an answer: the corners as a
    /// point list. Afterwards the corners are the placement points.
    std::string doPlaceZone(std::string_view cmd, std::string_view xy = {});

    /// "SET WIDTH LOCK", "SET HEIGHT LOCK" or "SET BOTH" with "TRUE" or "FALSE", a single lock also with
    /// "TOGGLE". The answer tells the width's lock, then the height's: "TRUEFALSE".
    std::string setZoneLocks(std::string_view cmd, std::string_view bState);

    /// The x of the middle of the top edge.
    float getZoneCenterCENTER() const { return placementZone.getZoneTopCenterX(); }
    /// Where the place at these fractions of the zone's width and height is sewn.
    MyPoint getZoneCoords(float px, float py) const { return placementZone.transformCoords(px, py); }
};
