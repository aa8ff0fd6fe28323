// The touch points of a placement: the corners of a box or a triangle, or the two ends of a line, which the
// quilter marks with the carriage. A touch only chooses a point; the point always goes to the carriage. The
// first move carries the whole set along, later ones reshape it. Each placement box has one set.
//
// Of four points, 0 and 2 are opposite, and side 0-1 is the base: in an upright box, that at the smaller y.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"
#include "geometry/points/Vector.h"

#include <algorithm>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// A touch on the placement picture. All is in inches.
struct PlacementTouch {
    MyPoint place;
    float radius = 0;  // within which it takes a point
    MyPoint carriage;  // where the point goes
};

// The sewing screen has a class of the same name for its own points.
namespace brevant {

class PlacementPoints {
  public:
    /// What a method offers to be touched.
    struct Handle {
        int node = 0;
        MyPoint place;
    };
    /// The pattern's own ends in the box, by which "One Point" may take it.
    using Ends = ExtentsTracker::EndPoints;

    /// The point that the next move takes wherever the touch is; -1 for none.
    int prenloCorner = 0;

    /// A new set, untouched and not placed.
    void init(std::vector<MyPoint> points);
    /// The same set once more, in the middle of the safe area.
    void copyPlacement();

    const std::vector<MyPoint>& points() const { return touchPoints; }
    bool isPlaced() const { return placed; }
    /// Of how many points the quilter has told the place, since the last copy.
    std::ptrdiff_t markedCount() const { return std::ssize(takenAt) - std::ranges::count(takenAt, 0); }
    /// The middle of the extents.
    MyPoint centerPoint() const;
    /// In radians: of side 0-1, or for a block of its middle line; and of that side at the beginning.
    float getPlacedAngle(bool ofBlock) const;
    float initAngle() const { return startAngle; }
    /// The points, then "#" and the centre.
    std::string toString() const;

    // The whole set. What has been touched stays so.

    /// From two opposite corners, mirrored by "H" and "V" in the flip code; with `quickExit` from four.
    void setBox(std::span<const MyPoint> corners, std::string_view flipCode, bool quickExit);
    void setEndPointsForTwoPoints(MyPoint start, MyPoint end);
    void moveBox(float dx, float dy);
    /// From one box to another, keeping its proportions.
    void transformPlacement(const ExtentsTracker& from, const ExtentsTracker& to);
    /// Turns four points by so many degrees; 0 levels side 0-1.
    void getRotatedPlacementBox(float degrees);

    // Single points

    /// False when the touch takes nothing. It takes the nearest point; of those that lie together the one
    /// that was taken longest ago, or with the needle still there the one that was taken last.
    bool moveCorner(const PlacementTouch& touch, std::string_view method, std::string_view fill,
                    const Ends& ends);
    /// Steps two points on by their own length, as far as the safe area goes.
    void moveTwoPoints();

    // Drawing

    std::vector<Handle> handles(std::string_view method, std::string_view fill, const Ends& ends) const;
    /// A disc for each handle, with a bold edge once it is set and a halo for `ringedNode`; then the outline.
    void plotBorder(platform::Picture& picture, float radius, std::string_view method, std::string_view fill,
                    const Ends& ends, int ringedNode) const;

  private:
    std::optional<std::size_t> findTouchedPoint(const PlacementTouch& touch, std::span<const Handle> offered);
    void noteTaken(std::size_t node);
    void moveToCarriage(MyPoint reference, MyPoint carriage);
    void placeWhole(MyPoint reference, MyPoint carriage);
    bool moveOnePoint(const PlacementTouch& touch, std::span<const Handle> offered);
    bool moveBlockCorner(const PlacementTouch& touch, std::span<const Handle> offered);
    bool moveTiltedBlock(const PlacementTouch& touch, std::span<const Handle> offered);
    bool moveTouchedPoint(const PlacementTouch& touch, std::string_view method,
                          std::span<const Handle> offered);
    void placeSlaves(std::size_t corner);

    std::vector<MyPoint> touchPoints;
    std::vector<int> takenAt;  // the turns in which they were; 0 for those that follow their neighbours
    // Where the upper side of a tilted block was marked: the way there from the lower left corner, as a share
    // of the diagonal. That one has a length also while the lower corners lie together.
    MyMath::Vector topMark;
    bool placed = false;
    float startAngle = 0;
};

}  // namespace brevant

MyPoint nearestInSafeArea(MyPoint point);

/// Lays side 0-1 of four corners beside side 3-2, at a height: towards the smaller y in an upright box.
void rebuildTiltedBase(std::span<MyPoint> corners, double height);
