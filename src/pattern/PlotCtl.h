// Draws the segments of a pattern as the designer shows them. Redraws come here once for every segment.
#pragma once

#include "geometry/curves/Segment.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/slopes.h"

namespace PlotCtl {

struct State {
    // The designer's settings.
    int lineWidth = 1;
    int vertexColor = 0, handleColor = 0;
    int mirrorColor = 0, activeMirrorColor = 0;
    int handleSize = 0;

    // Changed while points are dragged with an inverting pen.
    bool onlySelected = false;  // segments without a selected vertex are not drawn
    int colorIndex = 0;         // which of its two colours a segment is drawn in

    /// The designer's picture while the vertices of its pattern are to be seen on it, else null. They are
    /// marked there whatever a segment is drawn on.
    platform::Picture* vertexPicture = nullptr;
    bool noVertexMarks = false;  // for segments that are but images of others
};
inline State state;

/// Draws a segment and marks its vertices. With `showDirection` a tick stands on the left of a straight line,
/// as seen with y upwards. Leaves the picture with lines of one pixel.
void drawSegment(platform::Picture& picture, const Segment& segment, bool showDirection = false);
/// The shape alone, two pixels wide.
void drawSegmentThick(platform::Picture& picture, const Segment& segment);
/// The first mirror is the one that the others refer to.
void drawMirrorLine(platform::Picture& picture, const Segment& mirror, bool isFirst);

/// The direction from one place to another in degrees, from +x towards +y: 0 to 360.
inline float vectorAngle(float x1, float y1, float x2, float y2) {
    return MyMath::getAngleFromCoords(x1, y1, x2, y2, true);
}
inline float pointDistance(double x1, double y1, double x2, double y2) {
    return MyMath::toSingle(MyMath::distanceCoords(x1, y1, x2, y2));
}

}  // namespace PlotCtl
