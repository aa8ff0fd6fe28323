// One border polygon with the choices made for it: whether it is sewn, and what it keeps in or out.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

namespace platform {
class Picture;
}

class SingleBorder {
  public:
    enum KeepMode { keepsAll = 0, keepsNone = 1, keepsIn = 2, keepsOut = 3 };

    bool sew = false;
    bool selected = false;
    /// Whether incrKeep() steps through all keep modes, or only between in and out.
    bool placementType = false;

    /// Back to the beginnings, but for the placement type.
    void init();

    const std::vector<MyPoint>& borderPoints() const { return points; }
    void add(float x, float y) { points.push_back({x, y}); }
    void remove() {
        if (!points.empty()) points.pop_back();
    }
    void deleteAll() { points.clear(); }
    /// Ends the border where it began.
    void closeLoop();

    KeepMode keepMode() const { return mode; }
    void keepAll() { mode = keepsAll; }
    void keepNone() { mode = keepsNone; }
    void keepIn() { mode = keepsIn; }
    void keepOut() { mode = keepsOut; }
    void incrKeep();

    /// The lines between the points; a single point as a dot.
    void draw(platform::Picture& picture, int kolor) const;

  private:
    std::vector<MyPoint> points;
    KeepMode mode = keepsAll;
};
