// The marks of the points that a finger can take: hollow, and filled while they are selected. Where they
// lie so close that they would hide one another and the line, only some of them are drawn.
#pragma once

#include "geometry/points/MyPoint.h"
#include "platform/drawTypes.h"

#include <vector>

class nodeMarkers {
  public:
    /// Their size follows the handle size.
    explicit nodeMarkers(platform::Picture& target, double enlargement = 1);

    /// False when it gets no mark.
    bool add(MyPoint point, bool isSelected);

    void drawCircles(int colour) const;
    void drawSquares(int colour) const;

  private:
    platform::Picture& picture;
    float radius;  // in units
    int columns, rows;
    std::vector<bool> isTaken;  // two for each cell of the size of a mark
    std::vector<platform::Line> hollow, filled;
};
