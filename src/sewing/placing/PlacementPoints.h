// The points by which a pattern is placed: the corners of a block, the ends of a line, a single point, or an
// outline. The quilter captures them at the carriage; the fill methods work with what follows from them.
//
// They stand in the plot object's slots, numbered from 1:
//
//     "One Point"                                2
//     "Two Points"                               1 start, 2 end
//     "Block", "Tilted Block", "Four Points"     1 to 4 clockwise from the upper left corner
//     "On Point"                                 1 to 4 clockwise from the top
//     "Triangle"                                 1 base left, 2 base right, 3 apex
//     "Multi-Point", "Poly"                      1 to placementPointCount
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct PlotLine;

namespace handOver {

/// What the screen that supplies a pattern knows of it.
struct State {
    // Of a job that comes placed: the outline that it was placed into, as a point list, and its method.
    std::string placedBoxCoords;
    std::string placedBoxType;
    // Of the block that the pattern was drawn for; 0 while that is not known.
    float designBlockHalfWidth = 0, designBlockHalfHeight = 0;
};
extern State& state;  // SewnJob.h

/// Whether the job's own box stands for the outline.
inline bool forceBlock() {
    return state.placedBoxType == "Two Points" || state.placedBoxType == "Block";
}

}  // namespace handOver

/// What a fill method needs to know of the points. What a method does not have is 1.
struct PointsParms {
    MyPoint first{1, 1}, last{1, 1};
    MyPoint centre;
    float angle = 0;  // in degrees, from +x towards +y
    float height = 1, width = 1;
};

struct DitchDims {
    float height = 0, width = 0;
};

class PlacementPoints {
  public:
    using Corners = std::array<MyPoint, 4>;

    static PlacementPoints& shared();

    int placementPointCount = 0;
    bool pointsClosed = false;  // the last point of an outline repeats its first
    int polyPointIndex = 1;     // the corner of a polygon that is captured next
    int lastPointNumber = 0;    // the button that was pressed last
    MyPoint vlStart, vlEnd;     // as captured for a slice of the virtual longarm

    /// (0, 0) for one that was never set.
    MyPoint slot(int number) const;
    void setSlot(int number, MyPoint point);
    /// Slots 1 to 4.
    Corners corners() const;
    void setPlacementCoordinates(const Corners& corners);
    /// Fills the slots from 1 on and counts them.
    void setPoints(std::span<const MyPoint> points);
    /// Empties all slots; the count stays.
    void clear();

    // Capture

    /// The buttons 1 to 4 are the corners clockwise from the upper left one; on point they are top, left,
    /// right and bottom. For "One Point", button 2 moves the point on by the height of the design.
    void addPoint(std::string_view placementMethod, int pointButton, float x, float y);
    /// The slot that a button fills; 0 for none.
    static int slotOfButton(std::string_view placementMethod, int pointButton);
    // For an outline.
    void removePoint();
    void closeMultiPoints();
    /// Finds the rectangle that stands on the line from slot 4 to slot 3 and reaches up to slot 1.
    void initTiltedBlock();

    // What follows from them

    /// None for a method that has an engine of its own.
    std::optional<PointsParms> getPointsParms(std::string_view placementMethod) const;
    /// None for a method whose settings show no ditch.
    std::optional<DitchDims> getDitchDims(std::string_view placementMethod) const;
    /// The points that a method has, a tilted block's corners in place of those captured. Empty for a zone.
    std::vector<MyPoint> outline(std::string_view placementMethod) const;
    /// Makes the outline the plot object's first border and returns the number of its lines.
    int convertPointsToBorder(std::string_view placementMethod) const;
    /// Slots 1 to 4 as a point list.
    std::string getPlacementPoints() const;
    float getTopEdge() const { return slot(1).y; }
    /// The smallest y of the four corners.
    float getTopPlacementEdge() const;

    /// Where another rectangle of the design lies when one has been placed into the four corners. Rectangles
    /// are given by their smallest and their largest corner.
    Corners nextCorners(const PlotLine& current, const PlotLine& next) const;
    /// Moves the four corners there.
    void getNextPlacementBorder(const PlotLine& current, const PlotLine& next);

  private:
    void addOutlinePoint(MyPoint point);
    void setBlockCorner(int number, MyPoint point);
    void separateCorners(int count);
    MyPoint onePoint() const;
    std::vector<MyPoint> firstSlots(int count) const;
    MyPoint mapToPlacement(MyPoint point, const PlotLine& rectangle) const;

    std::vector<MyPoint> furtherPoints;  // of an outline that is longer than the plot object's slots
    bool isOnePointCaptured = false;
    Corners tiltedBlockCorners;
    PointsParms tiltedBlock;
};

/// The lines from each point to the next, and from the last to the first.
std::vector<PlotLine> closedOutline(std::span<const MyPoint> points);
