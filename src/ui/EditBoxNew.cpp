/*
 * Keeps a box as four corners and a handle point, and draws it with line marks and a round one. A
 * press is turned into a section name, drag() moves the corners by that name, and release()
 * carries out flips and brings the inner lines back. Since the corners themselves are turned,
 * every direction is worked out from them and no angle is stored. Flips are two flags that change
 * only the order in which the corners are read out. The handle is placed anew by drawBoxNew(), so
 * a changed side needs a redraw before the next hit test.
 */
#include "ui/EditBoxNew.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/Vector.h"

#include <algorithm>

using namespace MyMath;

namespace {

constexpr std::size_t handle = 4;
constexpr std::size_t firstInnerLine = 4, stem = 8;
// Side i runs from corner i to the next one, so this order must match that of the corners.
constexpr std::array<std::string_view, 4> sides{"TOP", "RIGHT", "BOTTOM", "LEFT"};

// Indexed by row, then column, with the numbers from bandOf().
constexpr std::string_view sections[5][5] = {{"FLIPBOTH", "FLIPBOTH", "FLIPVERT", "FLIPBOTH", "FLIPBOTH"},
                                             {"FLIPBOTH", "TOPLEFT", "TOP", "TOPRIGHT", "FLIPBOTH"},
                                             {"FLIPHORZ", "LEFT", "MOVE", "RIGHT", "FLIPHORZ"},
                                             {"FLIPBOTH", "BOTTOMLEFT", "BOTTOM", "BOTTOMRIGHT", "FLIPBOTH"},
                                             {"FLIPBOTH", "FLIPBOTH", "FLIPVERT", "FLIPBOTH", "FLIPBOTH"}};

/// 0 and 4 lie outside the two sides, 1 and 3 inside them, 2 between these; -1 is beyond them all.
int bandOf(float value, float low, float high, float band) {
    // For sides at 0 and 100 and a band of 25: -10 gives 0, 10 gives 1, 50 gives 2, 90 gives 3,
    // 110 gives 4 and 130 gives -1.
    if (value < low - band || value > high + band) return -1;
    if (value < low) return 0;
    if (value <= low + band) return 1;
    if (value > high) return 4;
    return value > high - band ? 3 : 2;
}

Vector along(MyPoint from, MyPoint to) {
    const double angle = getAnglePoints(from, to);
    return {std::cos(angle), std::sin(angle)};
}

/// Out of a box, across the side that runs between these corners.
Vector outwards(MyPoint from, MyPoint to) {
    const Vector side = along(from, to);
    // With y pointing down and the corners clockwise, the top side (1, 0) gives (0, -1), which is
    // up. Corners in the other order would make it point inwards.
    return {side.y, -side.x};
}

void lay(LineMark& line, MyPoint from, MyPoint to) {
    line.place({from.x, from.y, to.x, to.y});
}

}  // namespace

EditBoxNew::EditBoxNew(PictureBox& over, int colour) : handleShape(&over) {
    handleShape.setColour(colour);
    while (lines.size() <= stem)
        lines.emplace_back(&over).setColour(colour);
}

void EditBoxNew::init(std::string_view extents, float radius, bool forceInit, float smallest) {
    minSize = smallest;
    const auto ends = PointListUtils::pointListToArray(extents);
    // Fewer than two points leave the box as it was.
    if ((initFlag && !forceInit) || ends.size() < 2) return;
    initFlag = true;
    handleRadius = radius;
    // "100,50:300,150" becomes 100,50, 300,50, 300,150 and 100,150. The first point should be the
    // top left one, to keep the clockwise order.
    corners = {ends[0], {ends[1].x, ends[0].y}, ends[1], {ends[0].x, ends[1].y}};
    flipHorz = flipVert = false;
    drawBoxNew(true);
}

void EditBoxNew::hide() {
    for (LineMark& line : lines)
        line.setVisible(false);
    handleShape.setVisible(false);
}

void EditBoxNew::drawBoxNew(bool drawInnards) {
    const auto& c = corners;
    const auto width = toSingle(distancePoints(c[0], c[1]));
    const auto height = toSingle(distancePoints(c[0], c[3]));
    // getSectionNew() uses the same quarter of the shorter side, so the lines drawn match the
    // sections hit: a box of 200 x 100 has a band of 25.
    const float band = 0.25F * std::min(width, height);
    const auto layInner = [band](LineMark& line, MyPoint from, MyPoint to) {
        // Lengthened by a band at both ends, so that the lines also divide the flip zones outside
        // the box.
        lay(line, moved(to, along(from, to), band), moved(from, along(from, to), -band));
    };
    for (std::size_t i = 0; i < 2; ++i) {
        const float down = i == 0 ? band : height - band;
        const float across = i == 0 ? band : width - band;
        layInner(lines[firstInnerLine + i], getNewSegmentByLength(c[0], c[3], down),
                 getNewSegmentByLength(c[1], c[2], down));
        layInner(lines[firstInnerLine + 2 + i], getNewSegmentByLength(c[0], c[1], across),
                 getNewSegmentByLength(c[3], c[2], across));
    }
    for (std::size_t i = 0; i < sides.size(); ++i)
        lay(lines[i], c[i], c[(i + 1) % 4]);

    const MyPoint foot = averagePoints(c[0], c[1]);
    // c refers to corners, so the stem and the round mark below already use this new place.
    corners[handle] = moved(foot, outwards(c[0], c[1]), band);
    lay(lines[stem], foot, c[handle]);
    handleShape.place(
        {c[handle].x - handleRadius, c[handle].y - handleRadius, 2 * handleRadius, 2 * handleRadius});

    // During a drag only the sides and the stem remain.
    for (std::size_t i = 0; i < lines.size(); ++i)
        lines[i].setVisible(drawInnards || i < firstInnerLine || i == stem);
    handleShape.setVisible(drawInnards);
}

MyPoint EditBoxNew::toBoxFrame(MyPoint place) const {
    // Coordinates from the centre, with x along the top side, so a turned box can be tested like
    // an upright one.
    const Vector top = along(corners[0], corners[1]);
    const Vector way = between(getCenterPoint(), place);
    return toPoint(dot(top, way), cross(top, way));
}

std::string EditBoxNew::getSectionNew(float x, float y) const {
    // Tested first, because the handle stands in the zone above the box that would otherwise
    // answer FLIPVERT.
    if (distancePoints({x, y}, corners[handle]) <= handleRadius) return "ROTATE";
    const MyPoint place = toBoxFrame({x, y});
    const MyPoint a = toBoxFrame(corners[0]);
    const MyPoint b = toBoxFrame(corners[2]);
    const float band = 0.25F * std::min(std::abs(b.x - a.x), std::abs(b.y - a.y));
    // In a box of 200 x 100, a place 90 left of the centre falls in column 1 and row 2: LEFT. One
    // 60 above the centre is in column 2 and row 0: FLIPVERT.
    const int column = bandOf(place.x, std::min(a.x, b.x), std::max(a.x, b.x), band);
    const int row = bandOf(place.y, std::min(a.y, b.y), std::max(a.y, b.y), band);
    return std::string(column < 0 || row < 0 ? "-1" : sections[row][column]);
}

void EditBoxNew::drag(std::string_view section, float x, float y) {
    // Flips wait for release(), so that moving the finger does not repeat them.
    if (editAbort || section == "-1" || section.starts_with("FLIP")) return;
    if (section == "MOVE") moveTo(x, y);
    if (section == "ROTATE") rotateBox(x, y);
    // A corner's name contains two sides, so TOPLEFT moves both the top and the left one.
    for (const std::string_view side : {"TOP", "BOTTOM", "LEFT", "RIGHT"})
        if (section.find(side) != std::string_view::npos) moveEdge(side, x, y);
    drawBoxNew(false);
}

void EditBoxNew::release(std::string_view section) {
    // Sections other than flips pass through flipBox() without effect.
    if (!editAbort) flipBox(section);
    drawBoxNew(true);
}

void EditBoxNew::flipBox(std::string_view command) {
    if (command == "FLIPHORZ" || command == "FLIPBOTH") flipHorz = !flipHorz;
    if (command == "FLIPVERT" || command == "FLIPBOTH") flipVert = !flipVert;
}

void EditBoxNew::rotateBox(float x, float y) {
    // The handle turns along with the corners, so the next move measures its angle from the new
    // position.
    rotateArray(corners, getCenterPoint(), GetAngleABC(corners[handle], getCenterPoint(), {x, y}));
}

void EditBoxNew::rotateBoxByAngle(float degrees) {
    rotateArray(corners, getCenterPoint(), toSingle(degrees * pi / 180));
}

void EditBoxNew::moveTo(float x, float y) {
    const Vector way = between(getCenterPoint(), {x, y});
    for (MyPoint& corner : corners)
        corner = moved(corner, way);
}

float EditBoxNew::moveEdge(std::string_view edge, float x, float y, float delta) {
    // An unknown name gives 4, which moves nothing; the smallest size is still enforced.
    const auto side = static_cast<std::size_t>(std::ranges::find(sides, edge) - sides.begin());
    if (side < sides.size()) {
        MyPoint& from = corners[side];
        MyPoint& to = corners[(side + 1) % 4];
        const Vector out = outwards(from, to);
        // Only the part across the side counts. With the top side at y = 50 and the finger at y =
        // 30, this is 20 outwards; a negative value moves the side inwards.
        if (delta == 0) delta = toSingle(dot(out, between(from, {x, y})));
        from = moved(from, out, delta);
        to = moved(to, out, delta);
    }
    enforceMinSize();
    return delta;
}

void EditBoxNew::enforceMinSize() {
    const bool isNarrow = distancePoints(corners[0], corners[1]) < minSize;
    const bool isLow = distancePoints(corners[0], corners[3]) < minSize;
    if (!isNarrow && !isLow) return;
    // Only the short direction grows, about the centre: with a smallest size of 20, a width of 18
    // becomes 27.
    constexpr double growth = 1.5;
    const Vector right = along(corners[0], corners[1]);
    const Vector down{-right.y, right.x};
    const MyPoint centre = getCenterPoint();
    // The handle is left out, as the next drawing places it.
    for (MyPoint& corner : std::span(corners).first<4>()) {
        const Vector way = between(centre, corner);
        corner = moved(moved(centre, right, dot(right, way) * (isNarrow ? growth : 1)), down,
                       dot(down, way) * (isLow ? growth : 1));
    }
    // Stops drag() until the host clears it at the next press; otherwise the same finger would
    // push the side back in.
    editAbort = true;
}

MyPoint EditBoxNew::getCenterPoint() const {
    return averagePoints(averagePoints(corners[0], corners[2]), averagePoints(corners[1], corners[3]));
}

std::string EditBoxNew::getEditBox() const {
    std::vector<MyPoint> ordered;
    // With i ^ 1 left and right change places (1, 0, 3, 2), with i ^ 3 top and bottom (3, 2, 1,
    // 0). Both together give 2, 3, 0, 1.
    for (std::size_t i = 0; i < 4; ++i)
        ordered.push_back(corners[i ^ (flipHorz ? 1U : 0U) ^ (flipVert ? 3U : 0U)]);
    return PointListUtils::pointArrayToList(ordered);
}

std::string EditBoxNew::getAttributes() const {
    const auto field = [](double value, int decimals) {
        return numbers::toText(numbers::roundTo(value, decimals)) + ':';
    };
    // The sides are measured between the corners, so the turn does not affect width and height.
    return field(getAnglePoints(corners[0], corners[1], true), 2) +
           field(distancePoints(corners[0], corners[1]), 3) +
           field(distancePoints(corners[0], corners[3]), 3) + getCenterPoint().toString(2) + ':' +
           numbers::toText(minSize);
}
