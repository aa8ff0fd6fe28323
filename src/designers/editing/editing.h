// What all editing of the pattern designer's design shares: the mode, and the switches that steer drawing.
// The design itself is in pattern/segmentStore.h. Its unit is a fiftieth of an inch, and y grows downward.
//
// The edits of this room only change the design. Whoever calls one draws and records it afterwards, once
// for all that a touch has done.
#pragma once

#include "geometry/curves/Segment.h"

#include <optional>

namespace editing {

inline constexpr int unitsToAnInch = 50;

/// Where the pointer is: always on whole units.
struct Place {
    int x = 0;
    int y = 0;

    static Place nearest(MyPoint point);
    MyPoint point() const { return {static_cast<float>(x), static_cast<float>(y)}; }
    bool operator==(const Place&) const = default;
};

enum class Mode {
    sketch,
    hangMirrors,
    edit,
    adjustMirrors,
    tool  // the transform box, or a generator
};
enum class BoxMode { none, stretch, skew, warp };
/// How far a selection reaches beyond the first node that was caught.
enum class MassSelection { none, sections, corners };

/// Whether a stroke leaves nodes on its way, and how far apart in tens of units.
struct NodeSpacing {
    bool isOn = false;
    int spacing = 1;

    bool isDue(MyPoint lastNode, Place pointer) const;
};

/// As at every opening of the designer.
struct State {
    Mode designMode = Mode::sketch;
    BoxMode boxMode = BoxMode::none;

    // They follow the zoom.
    int handleSize = 27;   // within it a press is on a point
    int fingerReach = 27;  // within it a press that is on none takes the nearest
    // Of the picture at its usual zoom. Generators fill it.
    int designWidth = 2200, designHeight = 1750;

    int drawLineType = Segment::line;
    NodeSpacing nodeSpacing{true, 4};
    NodeSpacing mirrorNodeSpacing{false, 20};
    bool hangsDoubleSided = false;
    int currentMirrorType = Segment::singleMirror;
    bool snapsToGrid = false;
    bool pointSnapOn = false;
    std::optional<MyPoint> firstTap;  // where a line begins that has no segment yet
    MassSelection massSelection = MassSelection::none;

    bool showsVertices = true;
    bool showsTrimLines = true;
    bool showsReflections = true;
};
inline State state;

/// Whether the thread runs on from one segment to the next. There is no tolerance.
inline bool isJoined(const Segment& before, const Segment& after) {
    return before.vertex2() == after.vertex1();
}

inline void setStart(Segment& segment, MyPoint to) {
    segment.Vx1 = to.x;
    segment.Vy1 = to.y;
}

inline void setEnd(Segment& segment, MyPoint to) {
    segment.Vx2 = to.x;
    segment.Vy2 = to.y;
}

/// Unselected, in the colour of the pattern, with the handles where its type has them at first.
Segment makeLine(MyPoint from, MyPoint to, int type = Segment::line);

/// The corners of a regular polygon about the origin, the first on the x axis.
MyPoint cornerOf(int corner, int sides, float radius);

/// Whether the top layer can hold that many segments. If not, the user is told.
bool hasRoomFor(long long segments);

/// Empties the top layer and the mirrors, with all that could be brought back of them.
void clearQuickNeZ();

}  // namespace editing

namespace PatDisplay {

/// Ends the transform box. Only editing and the tools keep the selection, and no mode that of mirrors.
void setDesignMode(editing::Mode mode);

}  // namespace PatDisplay
