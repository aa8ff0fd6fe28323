// The running box of a path: it is fed the points one after another and tells how large the path is, where it
// starts and ends, and whether it closes. Patterns, rows and placement boxes are measured with it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Picture;
}

class ExtentsTracker {
  public:
    struct Sides {
        float width, height;
    };
    struct EndPoints {
        MyPoint start, end;
    };
    enum PathType { acrossTheBox = 0, otherPath = 1, closedInX = 2 };

    /// Starts a new path. The first point replaces the limits; the start and end points stay until then.
    void init(float limit = noMinimum);

    /// Feeds one place. With `diagonals` it also counts for the points farthest out in the four quadrants.
    void updateExtents(float x, float y, bool diagonals = false);
    /// Feeds a point unless it is a pen-up point.
    void updatePointExtents(MyPoint point);

    /// The box of an array, of the first section of a list, and the box widened by a whole list. Only places
    /// count.
    void getFromPointAry(const std::vector<MyPoint>& points);
    static ExtentsTracker of(const std::vector<MyPoint>& points) {
        ExtentsTracker extents;
        extents.getFromPointAry(points);
        return extents;
    }
    void getFromPointList(std::string_view text);
    void updateFromPointList(std::string_view text);

    float minX() const { return boxMin.x; }
    float minY() const { return boxMin.y; }
    float maxX() const { return boxMax.x; }
    float maxY() const { return boxMax.y; }
    std::string minPoint() const { return boxMin.toString(); }
    std::string maxPoint() const { return boxMax.toString(); }
    /// minX, minY, maxX, maxY.
    std::array<float, 4> GetExtents() const { return {boxMin.x, boxMin.y, boxMax.x, boxMax.y}; }
    void setExtents(float minX, float minY, float maxX, float maxY);

    Sides getSides() const { return {boxMax.x - boxMin.x, boxMax.y - boxMin.y}; }
    MyPoint getCenterPoint() const;
    std::string getCenterPointString() const;
    float getDiagonal() const;

    /// Rounded to 4 decimals, never negative.
    float getWidth() const;
    float getHeight() const;
    float minDim() const;
    float maxDim() const;

    MyPoint getStartPoint() const { return startPoint; }
    MyPoint getEndPoint() const { return endPoint; }
    EndPoints getStartEndPoints() const { return {startPoint, endPoint}; }
    void setEndPoints(float startX, float startY, float endX, float endY);

    float getEndPointWidth() const;
    float getEndPointsLength() const;
    float getEndPointsAngle(bool degrees) const;
    /// How far the path starts inside the left edge and ends inside the right edge, never negative.
    float getStartDeltaX() const;
    float getEndDeltaX() const;
    std::array<float, 2> getEndDeltas() const { return {getStartDeltaX(), getEndDeltaX()}; }
    /// How high in the box the path starts, from 0 to 1.
    float getStartYperc() const;

    /// Whether start and end lie one above the other; their height does not matter.
    bool isClosedLoop() const;
    PathType getType() const;
    /// "CLOSED", "SEMICLOSED" or "OPEN", by the distance between the ends.
    std::string getLoopType() const;
    /// "NULL", "VLINE", "HLINE" or "BLOCK".
    std::string getFootPrint() const;

    /// The points farthest out in each quadrant about (0, 0): top-left, top-right, bottom-right and
    /// bottom-left on a picture whose y grows downward. (0, 0) where there was none.
    std::array<MyPoint, 4> get45s() const;

    /// Box, start and end point; the start of a new path and the diagonal points stay as they are.
    void copyToMe(const ExtentsTracker& source);

    /// Widens the box by a path that is known by its smallest and largest x and its ends, mirrored when
    /// `flip`: then the values are exchanged for the caller too.
    void updateExtentsFlippedOffset(float& pathMinX, float& startX, float& pathMaxX, float& endX, float endY,
                                    bool flip);

    /// "minX,minY,maxX,maxY,startX,startY,endX,endY", the last four fields empty when there was no point.
    std::string toString() const;
    /// Reads that text. False when a field is missing or no number; those before it are taken.
    bool toObject(std::string_view text);
    /// The corners as a point list: two with a ":" behind each, or all four.
    std::string toPointList() const;
    std::string getFourCorners() const;

    /// Draws what the commands name, joined by ",": "BOX" the outline, "X" the diagonals.
    void plotExtents(platform::Picture& picture, std::string_view commands) const;

  private:
    struct Extreme {
        MyPoint point;
        float distance = 0;
    };

    void updateDiagonals(MyPoint point);

    MyPoint boxMin, boxMax;
    MyPoint startPoint, endPoint;
    bool isFirstPoint = false;
    bool hasEndPoints = false;
    std::array<Extreme, 4> extremes;
};
