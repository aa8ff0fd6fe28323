// The box into which the edge-to-edge wizard places one row: its corners, the two touch points by which the
// quilter lays it on the quilt, and the four clip points that mark the edges of the fabric.
//
// Lengths are inches in the safe area. Corners count clockwise from the upper left one. An edge code such as
// "qlt" names the edges of the quilt that are within reach, by the letters t, r, b and l.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class PantoBox2point {
  public:
    using Quad = std::array<MyPoint, 4>;

    // Where the left and the right touch point lie: on a corner, or as high as the pattern starts.
    static constexpr std::string_view TOPTOP = "TOPTOP", startTop = "STARTTOP", STARTEND = "STARTEND",
                                      STARTBTM = "STARTBTM", BTMBTM = "BTMBTM";
    std::string boxMode;
    bool isLoaded = false;

    // The box

    /// Level, in the middle of the safe area, and that share of its width wide. With a negative share it
    /// overhangs both sides by a good half of the pattern.
    void initBox(float height, const ExtentsTracker& pattern, float widthFraction);
    void resetPlacement();
    void setBox(const Quad& corners) { boxCorners = corners; }
    const Quad& getBoxCoords() const { return boxCorners; }

    struct TouchPoint {
        MyPoint place;
        bool isSet = false;
    };
    const std::array<TouchPoint, 2>& getTouchPoints() const { return touchPoints; }
    void updateTouchPoints();
    void resetTouchPoints() { touchPoints[0].isSet = touchPoints[1].isSet = false; }
    void unTouchEndPoint() { touchPoints[1].isSet = false; }
    /// The touch only chooses the point, which then goes to the needle: the first one moves the box, every
    /// later one tilts it. False when none was touched, or after a message.
    bool placePantoPoint(MyPoint touch, float radius, float height);
    void tiltBox(MyPoint place, int index);
    bool placementDone() const { return touchPoints[0].isSet && touchPoints[1].isSet; }

    // The edges of the fabric

    enum class ClipState { off, unmarked, marked };
    struct ClipPoint {
        MyPoint place = breakPoint;
        ClipState state = ClipState::off;
    };
    const std::array<ClipPoint, 4>& getClipPoints() const { return clipPoints; }
    /// "SET" takes a point to the needle; "ALL" and "CLEAR" take all away; "INIT" offers those of the code.
    void setClipLine(std::string_view command, int index = 4, std::string_view edgeCode = {});
    /// As placePantoPoint.
    bool moveEdgePoint(MyPoint touch, float radius);
    bool edgesDone() const;
    /// A side counts from the top one on, and runs from the corner of its number.
    bool isSideClipped(int side, std::string_view edgeCode) const;
    /// What lies on the fabric of the safe area.
    Quad getFabricRegion(std::string_view edgeCode) const;
    /// The repeats that have a corner outside a region, and whether one has none inside.
    static std::vector<int> getClippingList(std::span<const MyPoint> region, std::span<const Quad> repeats);
    static bool isFullyOut(std::span<const MyPoint> region, const Quad& repeat);
    /// Beyond an edge that has been marked.
    bool isOffFabric(MyPoint place, std::string_view edgeCode) const;

    // The repeats

    /// A box for each; the last may reach beyond the row. None, after a message, for a pattern without a
    /// width, and for a row whose right side was set left of its left side.
    /// `forRows` lays them across the whole safe area, from half a repeat before it.
    std::vector<Quad> populatePanto(float height, bool forRows = false);
    /// Stretched so that the last one ends with the box.
    std::vector<Quad> populateStretchPanto(const Quad& box, const ExtentsTracker& pattern);
    /// 1 when the last repeat is left out: on a hoop, where the row ends on the fabric and the next part goes
    /// on with it.
    int getPatOffset(std::string_view edgeCode) const;

    // What follows

    /// Where the row goes on in the next part: at its end, or of a closed design beside the last one.
    MyPoint startBehind(const Quad& repeat, MyPoint end) const;
    /// The upper corners of the next row, left and right.
    std::array<MyPoint, 2> nextRowCorners(float rowSpacing) const;
    enum class Next { newRow, moveFabric, atBottom, quiltDone };
    Next isNextBoxInBounds(float rowSpacing, std::string_view edgeCode) const;
    /// Warns when the row as it is placed, or its marks, leave the safe area. True unless the quilter goes on
    /// all the same.
    bool outOfSafeArea(float rowSpacing, std::string_view edgeCode, std::span<const MyPoint> placed) const;

  private:
    void moveBoxToPoint(MyPoint place, int index);
    bool clipPointTooClose(int index, MyPoint place) const;

    Quad boxCorners;
    std::array<TouchPoint, 2> touchPoints;
    std::array<ClipPoint, 4> clipPoints;
    ExtentsTracker patExtents;
    float rowHeight = 0;
};

/// Whether an edge code holds one of the letters.
inline bool namesEdge(std::string_view edgeCode, std::string_view letters) {
    return edgeCode.find_first_of(letters) != std::string_view::npos;
}
