/*
 * Turns segments into straight lines once and then repeats those lines for each image that the
 * mirrors show. An Outline flattens the curves as finely as the magnification asks, an Image
 * carries points to one reflection, and drawImages combines the two in large batches. Segments are
 * named by their positions in the top layer, which must ascend, as the helpers walk them in one
 * pass and take the front and back as lowest and highest. Helpers that change the pen's width or
 * style set it back, since the next one relies on width 1 and solid lines.
 */
#include "designers/editing/designDrawing.h"

#include "core/text/numbers.h"
#include "designers/editing/nodeMarkers.h"
#include "designers/editing/transformBox.h"
#include "geometry/curves/arcFlattener.h"
#include "pattern/mirrorImages.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/PlotCtl.h"
#include "pattern/segmentStore.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

using namespace editing;
using platform::Line;
using platform::Picture;

namespace {

/// The colours that people choose are the pure ones of a palette; beside the others they would glare.
int muted(int colour) {
    // Each channel goes two thirds of its way from 96 to its own value plus nothing more: 255
    // becomes 202 and 0 becomes 32, so no channel spills into the next.
    const auto part = [colour](int shift) { return ((colour >> shift & 255) * 2 + 96) / 3 << shift; };
    return part(0) | part(8) | part(16);
}

void drawLines(Picture& picture, std::span<const Line> lines, int colour, int width) {
    picture.drawWidth = width;
    drawManyLines(picture, lines, {colour, colour});
    picture.drawWidth = 1;
}

int patternWidth() {
    return PlotCtl::state.lineWidth + 1;
}

/// Straight lines that look like the segments at one magnification.
class Outline {
  public:
    explicit Outline(double pixelsToAUnit) : magnification(pixelsToAUnit) {}

    void add(const Segment& segment) {
        if (segment.linetype == Segment::line || segment.linetype == Segment::boxEdge)
            return addLine(segment.vertex1(), segment.vertex2());
        // The points buffer is a member so that its memory serves one curve after another.
        arcFlattener::getLineTypesPoints(points, segment, stepsFor(segment));
        for (std::size_t i = 1; i < points.size(); ++i)
            addLine(points[i - 1], points[i]);
    }

    std::vector<Line> lines;
    // Covers the flattened lines, not the handles, so it bounds what is really drawn.
    Extents extents;

  private:
    void addLine(MyPoint from, MyPoint to) {
        lines.push_back({from.x, from.y, to.x, to.y});
        extents.add(from);
        extents.add(to);
    }

    int stepsFor(const Segment& curve) const {
        // Both arms and the length between the ends stand in for the curve's size, so a curve
        // whose ends nearly meet still gets enough steps. A span of 30 units at half a pixel each
        // makes 15 pixels and thus 5 steps.
        const double span = std::fabs(curve.Hx1 - curve.Vx1) + std::fabs(curve.Hy1 - curve.Vy1) +
                            std::fabs(curve.Hx2 - curve.Vx2) + std::fabs(curve.Hy2 - curve.Vy2) +
                            curve.segLength();
        const double pixels = span * magnification;
        return pixels < 8 ? 2 : pixels < 24 ? 5 : pixels < 60 ? 10 : pixels < 400 ? 25 : 50;
    }

    double magnification;
    std::vector<MyPoint> points;
};

double magnificationOf(const Picture& picture) {
    return picture.pixelWidth() / picture.scale().width;
}

/// One image of the design, as the places to which it carries the origin and a step along each axis.
class Image {
  public:
    Image() = default;

    // Carries a single probe, with its first vertex at the origin and its handles one step along
    // each axis, and reads the whole mapping from where they land. This holds only for a carry
    // that keeps straight lines straight and parallels parallel. The carry is not kept, so it may
    // refer to things that end with the caller's loop.
    template <typename Carry>
    explicit Image(Carry carry) {
        constexpr float step = 1024;
        Segment probe;
        probe.Hx1 = probe.Hy2 = step;
        probe = carry(probe);
        origin = probe.vertex1();
        across = {(probe.Hx1 - origin.x) / step, (probe.Hy1 - origin.y) / step};
        down = {(probe.Hx2 - origin.x) / step, (probe.Hy2 - origin.y) / step};
    }

    MyPoint of(float x, float y) const {
        // For a quarter turn with across {0, 1} and down {-1, 0}, the point (3, 2) lands at (-2,
        // 3) from the carried origin.
        return {origin.x + x * across.x + y * down.x, origin.y + x * across.y + y * down.y};
    }
    float scale() const { return std::hypot(across.x, across.y); }

    bool isInSight(const Extents& design, const platform::Scale& view) const {
        // Tests the upright box around the four carried corners. For a turned image that box is
        // larger than the design, so an image may pass although it shows nothing, but one whose
        // lines cross the view is not dropped.
        Extents image;
        for (const float x : {design.minX, design.maxX})
            for (const float y : {design.minY, design.maxY})
                image.add(of(x, y));
        return image.maxX >= view.left && image.minX <= view.left + view.width && image.maxY >= view.top &&
               image.minY <= view.top + view.height;
    }

  private:
    MyPoint origin, across{1, 0}, down{0, 1};
};

std::vector<Image> imagesOnShow() {
    const auto mirrors = ArrayHandler::mirrors();
    if (!state.showsReflections || mirrors.empty()) return {Image()};
    std::vector<Image> images;
    for (const Segment& mirror : mirrors) {
        // The first mirror is also paired with itself, so the design as drawn comes from this loop
        // too and needs no image of its own. One mirror can add two images.
        const ArrayHandler::Carrier carrier(mirrors.front(), mirror);
        if (carrier.showsForward()) images.emplace_back([&](Segment s) { return carrier.forward(s); });
        if (carrier.showsMirrored()) images.emplace_back([&](Segment s) { return carrier.mirrored(s); });
    }
    return images;
}

void drawImages(Picture& picture, std::span<const int> positions) {
    constexpr std::size_t inOneGo = 200'000;
    const std::vector<Image> images = imagesOnShow();
    float largest = 0;
    for (const Image& image : images)
        largest = std::max(largest, image.scale());
    // All images share one outline, so it is made fine enough for the largest; otherwise that one
    // would show its corners.
    Outline outline(magnificationOf(picture) * largest);
    for (const int position : positions)
        outline.add(ArrayHandler::activeBuffer()[position]);

    std::vector<Line> lines;
    const auto flush = [&] {
        drawLines(picture, lines, ArrayHandler::state.lineColor, patternWidth());
        lines.clear();
    };
    for (const Image& image : images) {
        if (!image.isInSight(outline.extents, picture.scale())) continue;
        // Checked before an image is added, so a batch may exceed the limit by the lines of one
        // image. This bounds the memory that many mirrors on a large design would take.
        if (lines.size() > inOneGo) flush();
        for (const Line& line : outline.lines) {
            const MyPoint from = image.of(line.x1, line.y1);
            const MyPoint to = image.of(line.x2, line.y2);
            lines.push_back({from.x, from.y, to.x, to.y});
        }
    }
    flush();
}

bool worksOnPattern() {
    return state.designMode == Mode::sketch || state.designMode == Mode::edit;
}

bool worksOnMirrors() {
    return state.designMode == Mode::hangMirrors || state.designMode == Mode::adjustMirrors;
}

void drawHandles(Picture& picture, std::span<const int> positions) {
    nodeMarkers handles(picture);
    std::vector<Line> arms;
    const auto add = [&](MyPoint handle, int selection, MyPoint vertex, int type) {
        // An arm is collected only if the marker was accepted, and just for splines, which are
        // also the only curves with a second handle here.
        if (handles.add(handle, selection > 0) && type == Segment::spline)
            arms.push_back({vertex.x, vertex.y, handle.x, handle.y});
    };
    for (const int position : positions) {
        const Segment& curve = ArrayHandler::activeBuffer()[position];
        if (!curve.SegSelected() || curve.linetype == Segment::line) continue;
        add(curve.handle1(), curve.SelH1, curve.vertex1(), curve.linetype);
        if (curve.linetype == Segment::spline)
            add(curve.handle2(), curve.SelH2, curve.vertex2(), curve.linetype);
    }
    drawLines(picture, arms, plotColours::grey, 1);
    handles.drawSquares(muted(PlotCtl::state.handleColor));
}

void drawFirstTap(Picture& picture) {
    const auto lines = worksOnPattern() ? ArrayHandler::topLayer() : ArrayHandler::mirrors();
    // Once a first line exists, the tap needs no mark of its own. Outside sketch and edit mode it
    // is the mirrors that count.
    if (!state.firstTap || !lines.empty()) return;
    picture.drawWidth = 2;
    makeLine(*state.firstTap, *state.firstTap)
        .DrawLargeVertex(picture, 0, plotColours::green, state.handleSize * 3 / 4);
    picture.drawWidth = 1;
}

void drawNodes(Picture& picture, std::span<const int> positions) {
    // The check for an empty list also guards front() and back() below.
    if (positions.empty() || !state.showsVertices || !worksOnPattern()) return;
    const auto layer = ArrayHandler::topLayer();
    drawHandles(picture, positions);
    nodeMarkers nodes(picture);
    for (const int position : positions) {
        nodes.add(layer[position].vertex1(), layer[position].SelV1 > 0);
        nodes.add(layer[position].vertex2(), layer[position].SelV2 > 0);
    }
    nodes.drawCircles(muted(PlotCtl::state.vertexColor));
    picture.drawWidth = 2;
    // Only the true start and end of the layer get the large marks, so a drawing of some middle
    // segments has neither.
    if (positions.front() == 0)
        layer.front().DrawLargeVertex(picture, 0, plotColours::green, state.handleSize * 3 / 4);
    if (positions.back() == std::ssize(layer) - 1)
        layer.back().DrawLargeVertex(picture, 1, plotColours::red, state.handleSize * 3 / 4);
    picture.drawWidth = 1;
}

/// Those that lead to these positions.
void drawTrims(Picture& picture, std::span<const int> positions) {
    constexpr std::size_t mostDashed = 2000;
    if (!state.showsTrimLines) return;
    const auto layer = ArrayHandler::topLayer();
    std::vector<Line> trims;
    // The trim at position i runs from the end of segment i - 1 to the start of segment i.
    // Position 0 has none before it, and withFollowers can pass a position one past the end, so
    // both are skipped.
    for (const int i : positions)
        if (i > 0 && i < std::ssize(layer) && !isJoined(layer[i - 1], layer[i]))
            trims.push_back({layer[i - 1].Vx2, layer[i - 1].Vy2, layer[i].Vx1, layer[i].Vy1});
    if (trims.size() <= mostDashed) picture.drawStyle = platform::DrawStyle::dash;
    drawLines(picture, trims, plotColours::trim, trims.size() <= mostDashed ? 2 : 1);
    picture.drawStyle = platform::DrawStyle::solid;
}

/// The positions, and those right behind them: the segments to which their trims lead.
std::vector<int> withFollowers(std::span<const int> positions) {
    std::vector<int> both;
    for (const int position : positions) {
        // Neighbours share a follower, which must not appear twice: 3, 4, 7 becomes 3, 4, 5, 7, 8.
        // The result ascends, as allBut needs.
        if (both.empty() || both.back() != position) both.push_back(position);
        both.push_back(position + 1);
    }
    return both;
}

std::vector<int> allBut(std::span<const int> leftOut) {
    std::vector<int> positions;
    positions.reserve(ArrayHandler::topLayer().size());
    // One iterator keeps pace with the count, so a position out of order would hold it up and
    // those behind it would no longer be left out. Leaving 1 and 3 out of five segments gives 0,
    // 2, 4.
    auto next = leftOut.begin();
    for (int i = 0; i < ArrayHandler::state.segmentCount; ++i) {
        if (next != leftOut.end() && *next == i) {
            ++next;
        } else {
            positions.push_back(i);
        }
    }
    return positions;
}

/// The first one, along which the design is drawn, is bold.
void drawMirrors(Picture& picture) {
    if (ArrayHandler::mirrors().empty()) return;
    const int colour = muted(PlotCtl::state.mirrorColor);
    std::vector<Line> lines;
    nodeMarkers ends(picture);
    for (const Segment& mirror : ArrayHandler::mirrors()) {
        lines.push_back({mirror.Vx1, mirror.Vy1, mirror.Vx2, mirror.Vy2});
        ends.add(mirror.vertex1(), mirror.SelV1 > 0);
        ends.add(mirror.vertex2(), mirror.SelV2 > 0);
    }
    // The bold first mirror is drawn last, so that it lies over the others where they cross.
    drawLines(picture, std::span(lines).subspan(1), colour, 1);
    drawLines(picture, std::span(lines).first(1), colour, 3);
    if (state.showsVertices && worksOnMirrors()) ends.drawCircles(muted(PlotCtl::state.vertexColor));
}

}  // namespace

void ArrayHandler::redrawPattern(Picture& picture, std::span<const int> leftOut) {
    const std::vector<int> positions = allBut(leftOut);
    drawMirrors(picture);
    // A segment left out takes along the trim that leads to it and the one that leaves it.
    // drawWithReflections draws just these, so the two calls with the same positions make up the
    // whole design without drawing a trim twice.
    drawTrims(picture, allBut(withFollowers(leftOut)));
    drawImages(picture, positions);
    drawNodes(picture, positions);
    drawFirstTap(picture);
    // Qualified, because inside this function a plain state means that of ArrayHandler.
    if (editing::state.boxMode != BoxMode::none) Boxors::drawBox(picture);
}

void ArrayHandler::drawWithReflections(Picture& picture, std::span<const int> positions) {
    drawTrims(picture, withFollowers(positions));
    drawImages(picture, positions);
    drawNodes(picture, positions);
}

void ArrayHandler::drawBottomLayer(Picture& picture) {
    constexpr int bottomLayerColour = 0xDEB4A8;
    drawSegments(picture, state.bottomLayer.first(state.bottomCount), bottomLayerColour);
}

void ArrayHandler::drawSegments(Picture& picture, std::span<const Segment> segments, int colour) {
    // No mirror takes part here, so the picture's own magnification decides how finely curves are
    // flattened.
    Outline outline(magnificationOf(picture));
    for (const Segment& segment : segments)
        outline.add(segment);
    drawLines(picture, outline.lines, colour, patternWidth());
}

void Boxors::drawBox(Picture& picture) {
    constexpr int mostToFollow = 20'000;
    // The preview comes first so that the box and its handles stay visible on top of it.
    if (ArrayHandler::state.segmentCount <= mostToFollow)
        ArrayHandler::drawSegments(picture, previewEnvelope(), plotColours::guide);
    ArrayHandler::drawSegments(picture, box.boxEdges, plotColours::blue);
    nodeMarkers corners(picture, 1.6);
    nodeMarkers handles(picture, 1.6);
    for (const BoxPoint& point : boxPoints())
        (point.kind == BoxPoint::corner ? corners : handles).add(placeOf(point), false);
    handles.drawSquares(plotColours::blue);
    corners.drawCircles(plotColours::blue);
}
