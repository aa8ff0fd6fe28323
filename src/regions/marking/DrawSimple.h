// A few points that are drawn as dots with the outline through them.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

class DrawSimple {
  public:
    void clear() { points.clear(); }
    void addPoint(float x, float y) { points.push_back({x, y}); }
    void removePoint();
    int count() const { return static_cast<int>(points.size()); }

    /// From the line of a marking drawing: see fillPoly::toString().
    void loadPoints(std::string_view line);
    /// From a point list, and back.
    void clone(std::string_view list);
    std::string getPoints() const;
    /// "width:height:x,y", the last being the centre. Empty without points.
    std::string getDims() const;

    /// Three points and more are a closed shape.
    void draw(platform::Picture& picture, int colour, int width) const;

  private:
    std::vector<MyPoint> points;
};
