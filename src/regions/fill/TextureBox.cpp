/*
 * Bends a tile into one cell and gives out its sections in the order and direction that a path
 * needs. The skewed corners come from the base box; setMidPoints() derives the middles from them,
 * and the edit box is worked out from both. doSkew() or doSkewWithEdits() maps the tile and passes
 * it to optimizeOrder(), which leaves the ordered sections in `segments`. The methods that add to
 * a path, and drawEditBox(), read these, so they show the last layout until the tile is laid
 * again.
 */
#include "regions/fill/TextureBox.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/transform.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "regions/fill/fillRandom.h"

#include <algorithm>

namespace fill {

namespace {

using MyMath::distancePoints;

/// Which corner of the skewed box each corner of the edit box starts from.
int flippedCorner(int corner, const TextureBox::Edits& edits) {
    // The flips work on the numbers of the corners: ^ 1 swaps 0 with 1 and 2 with 3, thus left
    // with right, and 3 - corner swaps 0 with 3 and 1 with 2, thus top with bottom. With both
    // flips LT becomes RB.
    if (edits.hFlip) corner ^= 1;
    return edits.vFlip ? 3 - corner : corner;
}

int flippedSide(int side, const TextureBox::Edits& edits) {
    // A horizontal flip swaps only left and right, a vertical one only top and bottom. The
    // opposite side is two numbers on: left, 3, becomes (3 + 2) % 4 = 1, right.
    const bool isUpright = side == left || side == right;
    return (isUpright ? edits.hFlip : edits.vFlip) ? (side + 2) % 4 : side;
}

FourPoints middlesOf(const FourPoints& corners) {
    return PointListUtils::getQuadFrame(corners).sides;
}

ExtentsTracker extentsOf(const FourPoints& points) {
    return ExtentsTracker::of({points.begin(), points.end()});
}

float aboutZero(float range) {
    return (fillRandom::nextRandom() - 0.5F) * range;
}

// To a thousandth of an inch, so that the sections of neighbours end in the very same point.
void roundPlaces(Path& path) {
    const auto rounded = [](float value) { return static_cast<float>(numbers::toInt32(value * 1e3) / 1e3); };
    for (MyPoint& point : path)
        if (isPlace(point)) point = {rounded(point.x), rounded(point.y)};
}

// Measures the detour by way of the place. On a side of length 1, a place 0.0005 off its middle
// adds about 0.0000005 and counts as on the line; one 0.001 off adds about 0.000002 and does not.
bool liesOnLine(MyPoint place, MyPoint from, MyPoint to) {
    return distancePoints(from, place) + distancePoints(place, to) - distancePoints(from, to) < 1e-6;
}

}  // namespace

void TextureBox::setBase(MyPoint leftTop, MyPoint widthHeight, Axis axis) {
    if (hasX(axis)) {
        baseWidth = widthHeight.x;
        corners[LT].x = corners[LB].x = leftTop.x;
        corners[RT].x = corners[RB].x = leftTop.x + baseWidth;
    }
    if (hasY(axis)) {
        baseHeight = widthHeight.y;
        corners[LT].y = corners[RT].y = leftTop.y;
        corners[LB].y = corners[RB].y = leftTop.y + baseHeight;
    }
    // The middles still belong to the former box after this, so they must be set again before the
    // tile is laid.
    makeSkewFromCorners();
}

// Taken from the top side alone; the bottom of a skewed box may have another width. The left
// corner may have passed the right one, hence the absolute value.
float TextureBox::getSkewBoxWidth() const {
    return std::abs(skewCorners[RT].x - skewCorners[LT].x);
}

float TextureBox::getSkewBoxHeight() const {
    return std::abs(skewCorners[LB].y - skewCorners[LT].y);
}

void TextureBox::skewBox(float scalefactor, Axis axis, const PreserveFlags& preserved) {
    const auto skewSide = [&](Side side, float MyPoint::*coordinate, float size) {
        // A side has the corners of its own number and the next, so left has LB and LT. Each is
        // drawn for separately, which makes the side slant. Starting from the base corners keeps
        // repeated calls from adding up. With factor 0.2 and a width of 2, a corner moves by at
        // most 0.2.
        for (const int corner : {int{side}, (side + 1) % 4})
            skewCorners[corner].*coordinate =
                corners[corner].*coordinate + (preserved[side] ? 0 : aboutZero(scalefactor * size));
    };
    if (hasX(axis))
        for (const Side side : {left, right})
            skewSide(side, &MyPoint::x, baseWidth);
    if (hasY(axis))
        for (const Side side : {top, bottom})
            skewSide(side, &MyPoint::y, baseHeight);
}

void TextureBox::scaleBox(float scalefactor, Axis axis, const PreserveFlags& preserved) {
    const auto change = [&](Side side) { return preserved[side] ? 0 : aboutZero(scalefactor); };
    if (hasX(axis)) {
        skewCorners[LT].x = skewCorners[LB].x = corners[LT].x + change(left);
        skewCorners[RT].x = skewCorners[RB].x = skewCorners[LT].x + (1 + change(right)) * baseWidth;
    }
    if (hasY(axis)) {
        skewCorners[LT].y = skewCorners[RT].y = corners[LT].y + change(top);
        skewCorners[LB].y = skewCorners[RB].y = skewCorners[LT].y + (1 + change(bottom)) * baseHeight;
    }
}

bool TextureBox::isItMe(MyPoint place) const {
    // The sides are tried first, so a place on a side that two cells share belongs to both of
    // them.
    for (int corner = 0; corner < 4; ++corner)
        if (liesOnLine(place, skewCorners[corner], skewCorners[(corner + 1) % 4])) return true;
    return MyMath::pointInPolygon(skewCorners, place);
}

// Must follow each change of the skewed corners, since doSkew() takes the middles as they stand.
// The centre is the point about which transformEditBox() sizes and turns.
void TextureBox::setMidPoints() {
    midPoints = middlesOf(skewCorners);
    centerPoint = MyMath::averagePoints(midPoints[left], midPoints[right]);
}

void TextureBox::resetEdits() {
    editCorners = skewCorners;
    editMidPoints = midPoints;
    edits = {};
    setMidPoints();
    refreshFlag = true;
}

// Starts from the skewed box each time, so the edits are totals and not steps. The flips only
// choose which corner goes where; the box is then sized and turned about its centre, and the
// offset comes last so that neither size nor turn alters it.
void TextureBox::transformEditBox() {
    transform change;
    change.resetTransform();
    change.SetTranslateMatrix(-centerPoint.x, -centerPoint.y);
    change.SetScaleMatrix(edits.scaleFactor, edits.scaleFactor);
    change.SetRotateMatrixDeg(edits.rotate);
    change.SetTranslateMatrix(centerPoint.x + edits.moveOffset.x, centerPoint.y + edits.moveOffset.y);
    for (int i = 0; i < 4; ++i) {
        const MyPoint corner = skewCorners[flippedCorner(i, edits)];
        const MyPoint middle = midPoints[flippedSide(i, edits)];
        editCorners[i] = change.transformToNewPoint(corner.x, corner.y);
        editMidPoints[i] = change.transformToNewPoint(middle.x, middle.y);
    }
    constrainEditBox();
    refreshFlag = true;
}

// Fits the edit box into the base box by its upright extents, first in size and then in place. The
// middles take part in both changes, or the tile would be bent.
void TextureBox::constrainEditBox() {
    const auto changeAll = [this](auto change) {
        for (FourPoints* points : {&editCorners, &editMidPoints})
            for (MyPoint& point : *points)
                point = change(point);
    };
    const ExtentsTracker before = extentsOf(editCorners);
    const auto [width, height] = before.getSides();
    const MyPoint centre = before.getCenterPoint();
    // A base box that an effect has turned inside out holds nothing to fit into.
    if (getWidth() <= 0 || getHeight() <= 0) return;
    // One factor serves both directions and keeps the proportions. For a base box of 2 by 1 and
    // extents of 3 by 2, the width asks for 2/3; the height would still be 1.33, so the factor
    // becomes 1/2 and the result is 1.5 by 1.
    float factor = width > getWidth() ? getWidth() / width : 1;
    if (height * factor > getHeight()) factor = getHeight() / height;
    changeAll(
        [=](MyPoint p) { return MyMath::addPoints(centre, MyMath::VSub(p, centre).scaled(factor, factor)); });

    const auto [minX, minY, maxX, maxY] = extentsOf(editCorners).GetExtents();
    // After the shrinking the box can stick out at one end only, apart from rounding. In a base
    // box from 0 to 2, extents from 1 to 2.5 give -0.5, and those from -0.3 to 1 give 0.3.
    const auto shift = [](float low, float high, float from, float to) {
        return high > to ? to - high : std::max(from - low, 0.0F);
    };
    const MyPoint back{shift(minX, maxX, corners[LT].x, corners[RB].x),
                       shift(minY, maxY, corners[LT].y, corners[RB].y)};
    changeAll([=](MyPoint p) { return MyMath::addPoints(p, back); });
}

void TextureBox::forceFitToSkew() {
    // The remainder may be negative, and the added 4 keeps the index below from being so: -90
    // degrees give -1 + 4 = 3, and without flips LT then takes the place of LB. Size and offset of
    // the edits play no part here.
    const int quarters = numbers::toInt32(edits.rotate / 90) % 4 + 4;
    for (int i = 0; i < 4; ++i)
        editCorners[i] = skewCorners[(flippedCorner(i, edits) + quarters) % 4];
    editMidPoints = middlesOf(editCorners);
    refreshFlag = true;
}

// Leaves refreshFlag as it is: only the edit box is tracked by it.
void TextureBox::doSkew(const TileSections& tile) {
    optimizeOrder(PointListUtils::skewTileSections(tile, skewCorners, midPoints));
}

void TextureBox::doSkewWithEdits(const TileSections& tile) {
    optimizeOrder(PointListUtils::skewTileSections(tile, editCorners, editMidPoints));
    refreshFlag = false;
}

void TextureBox::optimizeOrder(TileSections mapped) {
    // Empty sections have to go first, as front() and back() need a point. What is left moves up,
    // so an index counts the sections present.
    std::erase_if(mapped, [](const Path& section) { return section.empty(); });
    std::vector<PointListUtils::EndPoints> ends;
    for (Path& section : mapped) {
        // Rounded before the ends are noted, so that the chain is built from the very points that
        // the path will have.
        roundPlaces(section);
        ends.push_back({section.front(), section.back()});
    }
    // A single section keeps the direction that it has in the tile; getHalf() and the others turn
    // it when needed.
    if (mapped.size() == 1) {
        segments = std::move(mapped);
        return;
    }
    PointListUtils::ChainStart start{midPoints[left], {}};
    // The left middle alone leaves open which way round four sections go. Asking the first one to
    // end at the top settles it, and the steps of TraverseRoute count on that order.
    if (mapped.size() >= 4) start.sectionEnd = midPoints[top];
    segments.clear();
    for (const auto [section, reversed] : PointListUtils::chainSections(ends, start)) {
        segments.push_back(std::move(mapped[section]));
        if (reversed) std::ranges::reverse(segments.back());
    }
}

void TextureBox::getSkewSegment(int index, bool reversed, Path& path) const {
    if (index >= std::ssize(segments)) return;
    const Path& section = segments[index];
    if (reversed)
        path.insert(path.end(), section.rbegin(), section.rend());
    else
        path.insert(path.end(), section.begin(), section.end());
}

void TextureBox::getHalf(int half, Direction direction, Path& path) const {
    if (half >= std::ssize(segments)) return;
    // A section from x = 1 to x = 3 runs right, so it is reversed for rightToLeft only. One that
    // ends at the x where it began counts as running left. The ends exist because empty sections
    // were dropped.
    const bool runsRight = segments[half].front().x < segments[half].back().x;
    getSkewSegment(half, runsRight != (direction == Direction::leftToRight), path);
}

void TextureBox::addAllSections(bool reversed, Path& path) const {
    // Going backwards takes both the sections from the last to the first and each one from its
    // end, so the line stays in one piece.
    const int count = static_cast<int>(segments.size());
    for (int i = 0; i < count; ++i)
        getSkewSegment(reversed ? count - 1 - i : i, reversed, path);
}

void TextureBox::getSkewedPatList(Direction direction, Path& path) const {
    if (segments.empty()) return;
    // Judged by the two ends of the whole run. When they have the same x, the sections stay as
    // they are in both directions.
    const float run = segments.back().back().x - segments.front().front().x;
    addAllSections(direction == Direction::leftToRight ? run < 0 : run > 0, path);
}

void TextureBox::getSkewPatList(Direction direction, Path& path) const {
    if (segments.empty()) return;
    // The path must hold a point already. If both ends are equally near, as in a closed pattern,
    // the direction decides: leftToRight goes backwards, rightToLeft forwards.
    const double toFirst = distancePoints(path.back(), segments.front().front());
    const double toLast = distancePoints(path.back(), segments.back().back());
    addAllSections(direction == Direction::leftToRight ? toFirst >= toLast : toFirst > toLast, path);
}

void TextureBox::plotBox(platform::Picture& picture) const {
    for (int corner = 0; corner < 4; ++corner) {
        const MyPoint from = skewCorners[corner];
        const MyPoint to = skewCorners[(corner + 1) % 4];
        picture.drawLine(from.x, from.y, to.x, to.y, plotColours::lightGrey);
    }
}

void TextureBox::drawSelected(platform::Picture& picture) const {
    std::array<QPoint, 4> pixels;
    std::ranges::transform(skewCorners, pixels.begin(), [&](MyPoint p) { return picture.toPixel(p.x, p.y); });
    picture.fillStyle = platform::FillStyle::solid;
    picture.fillColour = plotColours::highlight;
    picture.drawPolygon(pixels, plotColours::trim);
}

void TextureBox::drawEditBox(platform::Picture& picture) const {
    Path pattern;
    addAllSections(false, pattern);
    if (pattern.empty()) return;
    const auto [minX, minY, maxX, maxY] = ExtentsTracker::of(pattern).GetExtents();
    picture.drawWidth = selected ? 2 : 1;
    picture.drawBox(minX, minY, maxX, maxY, plotColours::trim);
    // Back to the thin line, so that what is drawn next does not come out thick.
    picture.drawWidth = 1;
}

// The radius is written for the reader of the text only; toObject() passes over it, as radius()
// works it out from width and height.
std::string TextureBox::toString() const {
    const auto list = [](const FourPoints& points) {
        return PointListUtils::pointArrayToList({points.begin(), points.end()});
    };
    using xmiUtils::makeTag;
    return makeTag(list(corners), "CORNERS") + "\r\n" + makeTag(list(skewCorners), "SKEWCORNERS") + "\r\n" +
           makeTag(numbers::toText(baseWidth), "BASEWIDTH") + "\r\n" +
           makeTag(numbers::toText(baseHeight), "BASEHEIGHT") + "\r\n" +
           makeTag(numbers::toText(radius()), "RADIUS");
}

void TextureBox::toObject(std::string_view text) {
    const auto read = [text](std::string_view tag) {
        Path points = PointListUtils::pointListToArray(xmiUtils::getTag(text, tag));
        // A list that is too short is filled up with default points, so that the four reads below
        // stay within it.
        points.resize(4);
        return FourPoints{points[0], points[1], points[2], points[3]};
    };
    corners = read("CORNERS");
    skewCorners = read("SKEWCORNERS");
    baseWidth = numbers::toFloat(xmiUtils::getTag(text, "BASEWIDTH"));
    baseHeight = numbers::toFloat(xmiUtils::getTag(text, "BASEHEIGHT"));
    refreshFlag = false;
    // Comes after the skewed corners, from which the middles are made. The edits, the edit box and
    // the sections keep what they held before.
    setMidPoints();
}

}  // namespace fill
