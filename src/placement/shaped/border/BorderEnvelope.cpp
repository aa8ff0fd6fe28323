#include "placement/shaped/border/BorderEnvelope.h"

#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/Vector.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/shaped/guides.h"

#include <cmath>

using guides::Compass;
using MyMath::between;
using MyMath::distancePoints;
using MyMath::getInlineSegment;
using MyMath::getNewSegmentByLength;
using MyMath::getPerpEndSeg;

// The points of a corner square and its leg.
struct BorderEnvelope::Leg {
    int outerCorner, outerSide, outerFoot;  // down its outer side; the second one lies on the inner edge
    int innerCorner, innerFoot;
    int widthFrom;    // it is as wide as the outer edge was from this point to the next
    float outwardsX;  // far out on its side of the quilt, from the inner foot
};

namespace {

struct Corner {
    int index;
    char letter;
    Compass side;  // of a top border
};

struct Layout {
    std::string_view name;
    int columns, rows;
    int anchor;                    // the point A; B is the next one
    std::string_view afterAnchor;  // the buttons that are enabled then
    std::vector<Corner> outline;
};

const Layout& layoutOf(BorderPiece piece) {
    constexpr Compass nw = Compass::northWest, ne = Compass::northEast;
    constexpr Compass sw = Compass::southWest, se = Compass::southEast;
    // clang-format off
    static const Layout layouts[] = {
        {"ALL", 4, 3, 5, "00110000", {{0, 'F', nw}, {3, 'G', ne}, {11, 'H', se}, {10, 'D', sw},
                                      {6, 'B', sw}, {5, 'A', se}, {9, 'C', se}, {8, 'E', sw}}},
        {"LEFT", 3, 3, 4, "001100", {{0, 'E', nw}, {2, 'F', ne}, {5, 'B', se},
                                     {4, 'A', se}, {7, 'C', se}, {6, 'D', sw}}},
        {"NEXT", 2, 2, 2, "1011", {{0, 'C', nw}, {1, 'D', ne}, {3, 'B', se}, {2, 'A', sw}}},
        {"RIGHT", 3, 3, 3, "101100", {{0, 'C', nw}, {2, 'F', ne}, {8, 'E', se},
                                      {7, 'D', sw}, {4, 'B', sw}, {3, 'A', sw}}},
    };
    // clang-format on
    return layouts[static_cast<int>(piece)];
}

Compass upsideDown(Compass side) {
    using enum Compass;
    constexpr std::array mirrored{southWest, southEast, northEast, northWest};
    return mirrored[static_cast<int>(side)];
}

// Two points that are nearer to each other tell no direction.
constexpr double leastWay = 0.01;

}  // namespace

BorderEnvelope::BorderEnvelope(BorderPiece which, BorderEdge where, const Points& outlinePoints)
    : kind(which), quiltEdge(where), envPoints(outlinePoints), enabled(layoutOf(which).outline.size(), '0') {
    completeEnvelope();
    baseEnvPoints = envPoints;
    enabled[2] = '1';  // A is the third button of every piece
}

std::string BorderEnvelope::pieceCode() const {
    return (quiltEdge == BorderEdge::top ? "TOP" : "BOTTOM") + std::string(layoutOf(kind).name);
}

int BorderEnvelope::columns() const {
    return layoutOf(kind).columns;
}

int BorderEnvelope::pointCount() const {
    return columns() * layoutOf(kind).rows;
}

MyPoint BorderEnvelope::point(int index) const {
    return index >= 0 && index < pointCount() ? envPoints[index] : MyPoint{};
}

MyPoint BorderEnvelope::basePoint(int index) const {
    return index >= 0 && index < pointCount() ? baseEnvPoints[index] : MyPoint{};
}

std::vector<MyPoint> BorderEnvelope::outline() const {
    std::vector<MyPoint> corners;
    for (const Corner& corner : layoutOf(kind).outline)
        corners.push_back(envPoints[corner.index]);
    return corners;
}

void BorderEnvelope::completeEnvelope() {
    Points& e = envPoints;
    const auto crossing = [&](int a, int b, int c, int d) {
        return MyMath::getLineIntersectionPoints(e[a], e[b], e[c], e[d]).point;
    };
    // A zone may end on the corner's inner side. What it has of the inner edge then runs like the outer one.
    const auto onInnerEdge = [&](int outerCorner, int outerFoot) {
        const MyPoint a = e[layoutOf(kind).anchor];
        MyPoint b = e[layoutOf(kind).anchor + 1];
        if (distancePoints(a, b) < leastWay) b = MyMath::moved(a, between(e[0], e[columns() - 1]));
        return MyMath::getLineIntersectionPoints(e[outerCorner], e[outerFoot], a, b).point;
    };
    switch (kind) {
        case BorderPiece::all:
            e[1] = crossing(0, 3, 9, 5);
            e[2] = crossing(0, 3, 10, 6);
            e[4] = onInnerEdge(0, 8);
            e[7] = onInnerEdge(3, 11);
            break;
        case BorderPiece::left:
            e[1] = crossing(0, 2, 7, 4);
            e[3] = onInnerEdge(0, 6);
            e[8] = crossing(2, 5, 6, 7);
            break;
        case BorderPiece::right:
            e[1] = crossing(0, 2, 7, 4);
            e[5] = onInnerEdge(2, 8);
            e[6] = crossing(0, 3, 8, 7);
            break;
        case BorderPiece::next:
            break;
    }
}

// Touches

void BorderEnvelope::setEnvPoint(int index, MyPoint touch) {
    if (!isPlace(touch)) return;
    if (index == layoutOf(kind).anchor) {
        translateEnvelope(index, touch);
        enabled = layoutOf(kind).afterAnchor;
    } else {
        constexpr std::array setters{&BorderEnvelope::setMenvAll, &BorderEnvelope::setMenvLeft,
                                     &BorderEnvelope::setMenvNext, &BorderEnvelope::setMenvRight};
        const bool hasMoved = (this->*setters[static_cast<int>(kind)])(index, touch);
        if (hasMoved) enabled.assign(enabled.size(), '1');
    }
    completeEnvelope();
}

void BorderEnvelope::translateEnvelope(int index, MyPoint place) {
    for (std::size_t i = 0; i < envPoints.size(); ++i)
        envPoints[i] = MyMath::moved(place, between(baseEnvPoints[index], baseEnvPoints[i]));
}

// How far the piece has to turn when A and B lie at these places. In a zone that holds only a part of a
// corner square, B lies to the left of A.
float BorderEnvelope::turnOfInnerEdge(MyPoint a, MyPoint b) const {
    const int anchor = layoutOf(kind).anchor;
    const float builtWay = baseEnvPoints[anchor + 1].x - baseEnvPoints[anchor].x;
    if (std::fabs(builtWay) < leastWay || distancePoints(a, b) < leastWay) return 0;
    return -MyMath::GetAngleABC(b, a, {a.x + std::copysign(4.0F, builtWay), a.y});
}

bool BorderEnvelope::setMenvAll(int index, MyPoint touch) {
    Points& e = envPoints;
    if (index == 0 || index == 3) {
        e[index] = touch;
        return true;
    }
    if (index == 6) {
        const MyPoint a = e[5];
        translateEnvelope(5, a);
        const float stretch =
            MyMath::toSingle(distancePoints(touch, a) - std::fabs(baseEnvPoints[6].x - baseEnvPoints[5].x));
        for (const int onTheRight : {3, 6, 10, 11})
            e[onTheRight].x += stretch;
        if (distancePoints(touch, a) >= leastWay)
            MyMath::rotateArray(e, a, -MyMath::GetAngleABC(touch, a, {a.x + 4, e[4].y}));
        return true;
    }
    // Both legs are as wide as the left corner.
    return setFoot({0, 4, 8, 5, 9, 0, -100}, index, touch) ||
           setFoot({3, 7, 11, 6, 10, 0, 100}, index, touch);
}

bool BorderEnvelope::setMenvLeft(int index, MyPoint touch) {
    Points& e = envPoints;
    const MyPoint a = e[4];
    switch (index) {
        case 0:
            e[0] = touch;
            return true;
        case 2:
            e[2] = getPerpEndSeg(a, e[5], touch).point;
            return true;
        case 5:
            translateEnvelope(4, a);
            MyMath::rotateArray(e, a, turnOfInnerEdge(a, touch));
            return true;
        default:
            return setFoot({0, 3, 6, 4, 7, 0, -100}, index, touch);
    }
}

bool BorderEnvelope::setMenvNext(int index, MyPoint touch) {
    Points& e = envPoints;
    const MyPoint a = e[2];
    const MyPoint c = e[0];
    switch (index) {
        case 0:
            e[0] = touch;
            return true;
        case 1:
            e[1] = getPerpEndSeg(a, e[3], touch).point;
            return true;
        case 3:
            translateEnvelope(2, a);
            MyMath::rotateArray(e, a, turnOfInnerEdge(a, touch));
            e[0] = c;  // where the piece before it ended
            return true;
        default:
            return false;
    }
}

bool BorderEnvelope::setMenvRight(int index, MyPoint touch) {
    Points& e = envPoints;
    const MyPoint a = e[3];
    const MyPoint c = e[0];
    switch (index) {
        case 0:
        case 2:
            e[index] = touch;
            return true;
        case 4:
            // The corner goes to the touch, while the left end stays joined to the piece before it.
            translateEnvelope(4, touch);
            MyMath::rotateArray(e, touch, turnOfInnerEdge(a, touch));
            e[3] = a;
            e[0] = c;
            return true;
        default:
            return setFoot({2, 5, 8, 4, 7, 1, 100}, index, touch);
    }
}

// A touch gives a side of the leg its direction; its length stays. The outer foot follows the inner one.
bool BorderEnvelope::setFoot(const Leg& leg, int index, MyPoint touch) {
    Points& e = envPoints;
    const Points& built = baseEnvPoints;
    if (index == leg.outerFoot) {
        e[index] = touch;
        completeEnvelope();
        e[index] = getNewSegmentByLength(e[leg.outerSide], touch,
                                         std::fabs(built[index].y - built[leg.outerSide].y));
        return true;
    }
    if (index != leg.innerFoot) return false;
    const float length = std::fabs(built[index].y - built[leg.innerCorner].y);
    const float width = std::fabs(built[leg.widthFrom + 1].x - built[leg.widthFrom].x);
    const MyPoint foot = getNewSegmentByLength(e[leg.innerCorner], touch, length);
    e[index] = foot;
    e[leg.outerFoot] = getPerpEndSeg(e[leg.innerCorner], foot, width, {foot.x + leg.outwardsX, foot.y});
    completeEnvelope();
    e[leg.outerFoot] = getInlineSegment(e[leg.outerCorner], e[leg.outerSide], e[leg.outerSide], length);
    return true;
}

// Cells

int BorderEnvelope::cellAt(MyPoint place) const {
    const Points& e = envPoints;
    const int rowLength = columns();
    int column = 0;
    if (kind == BorderPiece::all) column = place.x < e[1].x ? 0 : place.x <= e[2].x ? 1 : 2;
    if (kind == BorderPiece::left) column = place.x < e[1].x ? 0 : 1;
    if (kind == BorderPiece::right) column = place.x <= e[1].x ? 0 : 1;

    const bool isTop = quiltEdge == BorderEdge::top;
    const bool isBeyondInnerEdge = isTop ? place.y > e[rowLength].y : place.y < e[rowLength].y;
    const int band = kind != BorderPiece::next && isBeyondInnerEdge ? 1 : 0;
    return (isTop ? band : band + 1) * rowLength + column;
}

Quadrilateral BorderEnvelope::cell(int upperLeft) const {
    const int lowerLeft = upperLeft + (quiltEdge == BorderEdge::top ? columns() : -columns());
    return {point(upperLeft), point(upperLeft + 1), point(lowerLeft + 1), point(lowerLeft)};
}

void BorderEnvelope::plotEnv(platform::Picture& picture) const {
    picture.drawWidth = 2;
    guides::drawOutline(picture, outline(), plotColours::guide);
    picture.drawWidth = 1;
    for (const Corner& corner : layoutOf(kind).outline) {
        const Compass side = quiltEdge == BorderEdge::top ? corner.side : upsideDown(corner.side);
        guides::printLetter(picture, corner.letter, envPoints[corner.index], side, 0.35);
    }
}
