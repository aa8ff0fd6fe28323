// One zone of a large design, placed on the quilt corner by corner with the carriage, and its pattern bent
// into those corners. The placement engine owns it. Inches, with y growing downwards.
#pragma once

#include "pattern/PlotLine.h"
#include "placement/shaped/Quadrilateral.h"

#include <array>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class PlacementZone {
  public:
    // Whether the zone keeps its size while corners move. Both outlast init().
    bool lockWidth = false;
    bool lockHeight = false;
    void lockDims() { lockWidth = lockHeight = true; }

    /// Hears of every corner command, as "Place toplft anchor" with the point that was touched.
    std::function<void(const std::string& command, float x, float y)> logCorner;

    /// The rectangle in which the pattern lies. The placed corners go back onto it.
    void init(float left, float top, float right, float bottom);
    /// While this is false, the owner calls init() before it asks for the corners.
    bool isSet() const { return placed.topRight.x != 0; }

    /// A command such as "zone toplft anchor" with "x,y". One that is not understood moves nothing.
    void doFunction(std::string_view command, std::string_view xy);
    /// The corners are "toplft", "toprgt", "btmrgt", "btmlft" and "center", the middle of the top edge.
    ///  - "anchor" lays the whole zone down, upright, at a top corner;
    ///  - "slant" turns it, as a rectangle, until an edge runs through the point;
    ///  - "free" moves the corner, and its neighbour as far as the locks ask for it;
    ///  - "slave" moves a bottom corner alone as far as the locks allow, "solo" whatever they say.
    void placeCorner(std::string_view corner, std::string_view mode, MyPoint touch);

    /// Top left, top right, bottom right, bottom left.
    std::array<MyPoint, 4> placedCorners() const;
    MyPoint getPlacementPoint(int index) const { return placedCorners().at(index); }
    /// Writes them into the first four.
    void getTransform(std::span<MyPoint> placementPoints) const;
    std::string getZonePointList() const;
    float getZoneTopCenterX() const;

    /// Replaces `result` by the pattern as it lies in the placed corners, line for line.
    void doDistortion(std::span<const PlotLine> pattern, std::vector<PlotLine>& result) const;
    /// Where the place at these fractions of the zone's width and height is sewn.
    MyPoint transformCoords(float px, float py) const { return placed.at(px, py); }

    // To take the letters away, the owner draws its picture anew without them.

    void drawZoneBorder(platform::Picture& picture, int colour) const;
    /// A is the corner that is anchored: the left one for a `hilitePoint` of 1, else the right one. In the
    /// placement mode "CENTER" of the zone settings it is the only letter.
    void drawCornerLabels(platform::Picture& picture, int hilitePoint, std::string_view placementMode) const;

  private:
    struct Side;
    Side leftSide();
    Side rightSide();

    void layDown(double left, double right, float top);
    void placeTopCorner(const Side& side, std::string_view mode, MyPoint touch);
    void placeBottomCorner(const Side& side, std::string_view mode, MyPoint touch);
    void placeCaptiveCorner(const Side& side, MyPoint touch) const;

    MyPoint origin;
    float zoneWidth = 0;
    float zoneHeight = 0;
    Quadrilateral placed;
};
