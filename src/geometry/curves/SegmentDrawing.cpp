// The marks by which the designer shows the points of a segment.
#include "geometry/curves/Segment.h"
#include "platform/picture.h"

// Not const, because drawing can change the selection: the handles of a segment that is not wholly
// selected are let go on the way.
void Segment::DrawVertices(platform::Picture& picture, int vertexColour, int handleColour, int handleSize) {
    const auto radius = static_cast<float>(handleSize);
    // Whatever was filled before: an inverting pen has to find the same circles again.
    picture.fillStyle = platform::FillStyle::transparent;
    vertex1().plotMe(picture, vertexColour, "circle", radius, SelV1 > 0);
    vertex2().plotMe(picture, vertexColour, "circle", radius, SelV2 > 0);
    DrawHandlesOnly(picture, handleColour, handleSize);
}

void Segment::DrawHandlesOnly(platform::Picture& picture, int handleColour, int handleSize) {
    // Both vertices must be exactly 1. While the pointer has picked one of them (2 or 3) the
    // handles are not drawn, and their selection is dropped.
    if (SegSelected()) {
        DrawHandles(picture, handleColour, handleSize);
    } else {
        UnSelectHandles();
    }
}

void Segment::DrawHandles(platform::Picture& picture, int handleColour, int handleSize) const {
    // A line and the mirrors fall in neither group and show no handle. An arc and a parabola keep
    // both handles on one point, so one square is enough.
    const bool hasTwo = linetype == spline || linetype == twoHandles;
    const bool hasOne = linetype == arc || linetype == parabola || linetype == boxEdge;
    const auto reach = static_cast<float>(handleSize);
    if (hasOne || hasTwo) handle1().plotMe(picture, handleColour, "square", reach, SelH1 > 0);
    if (hasTwo) handle2().plotMe(picture, handleColour, "square", reach, SelH2 > 0);
}

void Segment::DrawLargeVertex(platform::Picture& picture, int which, int colour, int handleSize) const {
    const auto size = static_cast<float>(handleSize);
    if (which == 0) {
        // With a handle size of 4 the start is drawn at 6 and the end at 8, so the two can be told
        // apart even where a closed pattern puts them on one point.
        picture.drawCircle(Vx1, Vy1, 1.5F * size, colour);
    } else {
        picture.drawCircle(Vx2, Vy2, 2 * size, colour);
    }
}
