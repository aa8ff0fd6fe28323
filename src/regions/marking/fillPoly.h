// One named drawing of the marking tool: a line or a polygon that the quilter has set point by point. The
// list of them is DrawList.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class fillPoly {
  public:
    std::string name;
    bool isSelected = false;
    std::optional<MyPoint> innerPoint;  // where a fill starts
    std::vector<MyPoint> polyPoints;    // a closed polygon ends with its first point

    void addPoint(float x, float y) { polyPoints.push_back({x, y}); }
    /// Appends the first point, however often that has been done.
    void closePoly();
    void loadPointList(std::string_view list);
    void removePoint();
    void removeAllPoints() { polyPoints.clear(); }
    /// The inner point stays.
    void clear();
    /// Finds one beside the middle of the first side. A line has none.
    void makeInnerPoint();

    /// The first of the nearest points; none without points.
    std::optional<MyPoint> getClosestPoint(float x, float y) const;

    /// "x,y:x,y"
    std::string pointList() const;
    /// "name:FALSE:inner point:x,y:x,y"
    std::string toString() const;
    /// The points are scaled and then moved, the inner point is not.
    void toObject(std::string_view text, float scale = 1, float offsetX = 0, float offsetY = 0);
    void transformPoints(float scale, float offsetX, float offsetY);

    struct Fill {
        int selectedColour = 0;
        int otherColour = 0;
    };
    struct Look {
        int lineColour = 0;
        float scale = 1;  // of three points and more
        bool closeLoop = false;
        /// Takes the line colour's place, and fills a closed loop from its inner point. For pictures that are
        /// scaled in pixels.
        std::optional<Fill> fill = std::nullopt;
    };
    /// A single point is a small ring.
    void drawPoly(platform::Picture& picture, const Look& look) const;
    /// Of three points and more only a ring on each.
    void drawPolyPoints(platform::Picture& picture, const Look& look) const;
    /// Fills what lies around the inner point, up to the outline that was drawn at that scale.
    void fillPolygon(platform::Picture& picture, int colour, float scale) const;

  private:
    int colourIn(const Look& look) const;
};
