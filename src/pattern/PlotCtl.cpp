/*
 * Draws single segments onto a picture, choosing by line type between a plain chord, a true arc
 * and a chain of short lines. drawSegment is the full path, with selection, direction tick and
 * vertex marks; drawSegmentThick goes straight to the shape. Colours, widths and the picture for
 * the marks come from the shared state, which must be set before drawing.
 */
#include "pattern/PlotCtl.h"

#include "geometry/curves/arcFlattener.h"
#include "platform/picture.h"

#include <cmath>
#include <vector>

namespace PlotCtl {

namespace {

constexpr int curveSteps = 25;
constexpr double tickLength = 500;
constexpr int tickColour = 0xFF0000;

void drawChord(platform::Picture& picture, const Segment& segment, int colour) {
    picture.drawLine(segment.Vx1, segment.Vy1, segment.Vx2, segment.Vy2, colour);
}

void drawPath(platform::Picture& picture, const std::vector<MyPoint>& points, int colour) {
    // A fixed array spares an allocation for each curve. It holds 25 lines, enough for 26 points;
    // further points are not drawn, and fewer than two give no line.
    std::array<platform::Line, curveSteps> lines;
    std::size_t count = 0;
    for (; count + 1 < points.size() && count < lines.size(); ++count)
        lines[count] = {points[count].x, points[count].y, points[count + 1].x, points[count + 1].y};
    picture.drawLines(std::span(lines).first(count), colour);
}

// Takes the segment by value, because the handles of a parabola are changed below. An arc for
// which no circle is found goes on to be drawn as a chain of points.
void drawCurve(platform::Picture& picture, Segment segment, int colour) {
    if (segment.linetype == Segment::arc) {
        if (const auto circle = arcFlattener::getArcCircle(segment)) {
            picture.drawArc(circle->centre.x, circle->centre.y, circle->radius, circle->startAngle,
                            circle->endAngle, colour);
            return;
        }
    }
    if (segment.linetype == Segment::parabola) {
        // A parabola has one handle; the second is set to it before the points are computed.
        segment.Hx2 = segment.Hx1;
        segment.Hy2 = segment.Hy1;
    }
    // Kept, because a redraw draws hundreds of thousands.
    static std::vector<MyPoint> points;
    arcFlattener::getLineTypesPoints(points, segment, curveSteps);
    drawPath(picture, points, colour);
}

// It leads to the left, at right angles.
void drawDirectionTick(platform::Picture& picture, const Segment& line) {
    const MyPoint middle =
        MyMath::toPoint((double{line.Vx1} + line.Vx2) / 2, (double{line.Vy1} + line.Vy2) / 2);
    const double direction = MyMath::directionAngle(double{line.Vx2} - line.Vx1, double{line.Vy2} - line.Vy1);
    // Minus sine and cosine give the direction turned by 90 degrees to the left: a line along +x
    // has its tick towards +y.
    const MyPoint end = MyMath::toPoint(middle.x - tickLength * std::sin(direction),
                                        middle.y + tickLength * std::cos(direction));
    picture.drawLine(middle.x, middle.y, end.x, end.y, tickColour);
}

void drawShape(platform::Picture& picture, const Segment& segment) {
    const int colour = segment.getColor(state.colorIndex);
    switch (segment.linetype) {
        case Segment::line:
            drawChord(picture, segment, colour);
            break;
        case Segment::spline:
        case Segment::arc:
        case Segment::parabola:
            drawCurve(picture, segment, colour);
            break;
        // Other types draw nothing. A box edge ends here too when it comes from drawSegmentThick;
        // drawSegment handles it before.
        default:
            break;
    }
}

}  // namespace

void drawSegment(platform::Picture& picture, const Segment& segment, bool showDirection) {
    // One selected vertex is enough to be drawn. The return comes before the width is touched and
    // also leaves out the marks.
    if (state.onlySelected && segment.SelV1 <= 0 && segment.SelV2 <= 0) return;
    picture.drawWidth = state.lineWidth;
    if (segment.linetype == Segment::boxEdge) {
        drawChord(picture, segment, segment.getColor(state.colorIndex));
    } else {
        drawShape(picture, segment);
    }
    if (showDirection && segment.linetype == Segment::line) drawDirectionTick(picture, segment);
    // The width goes back before the marks, since the vertex picture may be this same picture.
    picture.drawWidth = 1;
    if (state.vertexPicture == nullptr || state.noVertexMarks) return;
    // A copy, as the segment passed in is constant and must stay as it is.
    Segment marked = segment;
    marked.DrawVertices(*state.vertexPicture, state.vertexColor, state.handleColor, state.handleSize);
}

void drawSegmentThick(platform::Picture& picture, const Segment& segment) {
    picture.drawWidth = 2;
    drawShape(picture, segment);
    picture.drawWidth = 1;
}

void drawMirrorLine(platform::Picture& picture, const Segment& mirror, bool isFirst) {
    // Unlike the functions above, this one restores the width it found, and mirrors after the
    // first are drawn in that width.
    const int widthBefore = picture.drawWidth;
    if (isFirst) picture.drawWidth = 2;
    drawChord(picture, mirror, isFirst ? state.activeMirrorColor : state.mirrorColor);
    picture.drawWidth = widthBefore;
}

}  // namespace PlotCtl
