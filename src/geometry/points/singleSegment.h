// One straight piece of a path with its colour, length and direction. A loaded pattern is an array of them.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <utility>

namespace platform {
class Picture;
}

struct singleSegment {
    float x1 = 0, y1 = 0;
    float x2 = 0, y2 = 0;
    int kolor = 0;

    // As setSegment, setParms, setWithPoints and toObject leave them; whatever else changes the ends does not
    // renew them.
    double LENGTH = 0;
    double radAngle = 0;  // from +x towards +y, up to a whole turn
    double degAngle = 0;  // the same in degrees, rounded to 4 decimals

    void setSegment(float startX, float startY, float endX, float endY, int colour = 0);
    void setWithPoints(MyPoint start, MyPoint end);
    /// Works out length and direction anew.
    void setParms();

    MyPoint getStartPoint() const { return {x1, y1}; }
    MyPoint getEndPoint() const { return {x2, y2}; }
    void setStartPoint(MyPoint point);
    void setEndPoint(MyPoint point);

    /// The same segment the other way round.
    singleSegment getflipped() const;
    /// The ends of another segment, rounded; colour, length and direction as they are there.
    void copySegment(const singleSegment& source, int decimals);

    /// The corners of its box, the smaller first.
    std::pair<MyPoint, MyPoint> getMinMax() const;
    /// Its extent in x, which is not its LENGTH, and in y.
    float getLength() const;
    float getHeight() const;
    /// The point at a fraction of the way from start to end.
    MyPoint chopSegment(double fraction) const;

    /// From 0 up for a hit: the distance to an end, or to the line between the ends, within the tolerance.
    /// Below 0 for a miss: minus the distance from the line.
    double distanceFromPoint(double x, double y, double tolerance) const;

    /// Whether the segment starts at exactly this place.
    bool isConnected(float x, float y) const { return x1 == x && y1 == y; }
    /// Whether the other segment starts where this one ends, to 3 decimals.
    bool segConnected(const singleSegment& other) const;
    /// Whether this segment starts where the prior one ends, in both directions.
    bool endsConnected(const singleSegment& prior, float tolerance) const;
    /// Starts this segment where the prior one ends.
    void connectEnds(const singleSegment& prior) { setStartPoint(prior.getEndPoint()); }
    /// The same for a gap that is smaller than the tolerance.
    void closeGap(const singleSegment& prior, float gapTolerance);

    void plotSeg(platform::Picture& picture, int colour) const;

    /// "x1,y1,x2,y2", rounded to 4 decimals if asked for.
    std::string toString(bool round) const;
    /// "x1,y1:x2,y2"
    std::string getPointList() const { return getFirstPointString() + ':' + getLastPointString(); }
    std::string getEndPointsList() const { return getPointList(); }
    std::string getFirstPointString() const { return getStartPoint().toString(); }
    std::string getLastPointString() const { return getEndPoint().toString(); }
    /// Takes the ends from such a list, the left one as the start if asked for. An empty text changes
    /// nothing; false, and no change, for a single point.
    bool toObject(std::string_view text, bool leftToRight);

    /// All eight values joined by ",".
    std::string serialize() const;
    /// Reads the ends from the first four of them. False when one is missing or no number; those before it
    /// are taken.
    bool deSerialize(std::string_view text, int decimals);
    /// A line of a listing in columns: the ends and the length.
    std::string formatCoords() const;
};
