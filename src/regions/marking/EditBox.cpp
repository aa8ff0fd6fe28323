/*
 * Lays a box out as fourteen points, tells which part of it a place hits, and moves, sizes or
 * turns it. setPosition() derives the points from two opposite corners; moving and turning then
 * change the points themselves, so the angle is not stored but read back from the first side. The
 * shapes on the screen are lent through init() and follow only when drawBox() or drawMovingBox()
 * places them. Hits, drags and drawing depend on mode, so it has to be set before them.
 */
#include "regions/marking/EditBox.h"

#include "geometry/lines/angles.h"
#include "geometry/points/mathBasics.h"
#include "ui/pictureMarks.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr std::size_t handlePoint = 13, stemLine = 8, firstInnerLine = 4;
constexpr float gripShare = 0.2F;

// Gives 0, 1 or 2 for the first grip, the middle and the last grip, and -1 outside. From 0 to 10
// with a grip of 2, the value 1 gives 0, 5 gives 1 and 8 gives 2.
int getBand(float value, float low, float high, float grip) {
    if (value < low || value > high) return -1;
    return value < low + grip ? 0 : value < high - grip ? 1 : 2;
}

}  // namespace

void EditBox::init(std::span<LineMark* const> lines, RoundMark& handle, int lineWidth) {
    // The flag is raised on the first call, so a later call changes neither the shapes nor the
    // mode.
    if (std::exchange(initFlag, true)) return;
    handleShape = &handle;
    const QRectF area = handle.area();
    handleRadius = static_cast<float>(area.width() / 2);
    // The handle is made as high as it is wide, so that one radius serves for hits in all
    // directions.
    handle.place({area.topLeft(), QSizeF(area.width(), area.width())});
    for (std::size_t i = 0; i < std::min(lines.size(), boxLines.size()); ++i) {
        boxLines[i] = lines[i];
        lines[i]->setColour(handle.colour());
        lines[i]->setWidth(lineWidth);
    }
    mode = "MOVE";
}

void EditBox::setPosition(MyPoint low, MyPoint high) {
    const auto [x0, y0] = low;
    const auto [x1, y1] = high;
    // Both sides use a fifth of the shorter one, which keeps the corner grips square.
    const float d = gripShare * std::min(x1 - x0, y1 - y0);
    centerPoint = MyMath::averagePoints(low, high);
    // Other methods pick these points by index, so their order is fixed. A box from (0,0) to
    // (10,5) has d = 1, and its handle lies at (5,-1), above the top side.
    boxPoints = {{{x0, y0},
                  {x1, y0},
                  {x1, y1},
                  {x0, y1},
                  {x0 + d, y0},
                  {x1 - d, y0},
                  {x1, y0 + d},
                  {x1, y1 - d},
                  {x1 - d, y1},
                  {x0 + d, y1},
                  {x0, y1 - d},
                  {x0, y0 + d},
                  {centerPoint.x, y0},
                  {centerPoint.x, y0 - d}}};
}

std::string EditBox::sectionName(int row, int column) const {
    constexpr const char* grips[] = {"TOPLEFT", "TOP",        "TOPRIGHT", "LEFT",       "MOVE",
                                     "RIGHT",   "BOTTOMLEFT", "BOTTOM",   "BOTTOMRIGHT"};
    // The names stand row by row: row 2 and column 0 give index 6, "BOTTOMLEFT".
    if (mode == "MOVE") return grips[column + 3 * row];
    if (mode != "ROTATE") return {};
    // In "ROTATE" mode the left and right middles flip horizontally, the top and bottom middles
    // vertically, and the corners both ways.
    if (row == 1) return column == 1 ? "MOVE" : "FLIPHORZ";
    return column == 1 ? "FLIPVERT" : "FLIPBOTH";
}

std::string EditBox::getSection(float x, float y) {
    const auto& p = boxPoints;
    // Tested before the box, because the handle's centre lies above the top side, where the next
    // test answers "--". The handle's place is kept as the start of the turn that transformBox()
    // makes.
    if (mode == "ROTATE" && MyMath::distancePoints({x, y}, p[handlePoint]) <= handleRadius) {
        lastHandlePoint = p[handlePoint];
        return "HANDLE";
    }
    if (y < p[0].y || y > p[3].y || x < p[0].x || x > p[1].x) return "--";
    return sectionName(y <= p[11].y ? 0 : y >= p[10].y ? 2 : 1, x <= p[4].x ? 0 : x >= p[5].x ? 2 : 1);
}

std::string EditBox::getSectionNew(float x, float y) const {
    if (mode != "MOVE" && mode != "ROTATE") return {};
    if (MyMath::distancePoints({x, y}, boxPoints[handlePoint]) <= handleRadius)
        return mode == "ROTATE" ? "ROTATE" : "-1";
    // Turns the place and two opposite corners back about the centre by the angle of the first
    // side. After that the box is upright and plain comparisons will do. The handle was tested
    // before this, while its point and the place were both still turned.
    std::array<MyPoint, 3> unturned{{{x, y}, boxPoints[0], boxPoints[2]}};
    MyMath::rotateArray(unturned, centerPoint,
                        static_cast<float>(-MyMath::getAnglePoints(boxPoints[0], boxPoints[1])));
    const auto [place, low, high] = unturned;
    const float grip = gripShare * std::min(std::abs(high.x - low.x), std::abs(high.y - low.y));
    const int column = getBand(place.x, low.x, high.x, grip), row = getBand(place.y, low.y, high.y, grip);
    return row < 0 || column < 0 ? "-1" : sectionName(row, column);
}

void EditBox::transformBox(std::string_view section, float x, float y) {
    if (mode != "MOVE" && mode != "ROTATE") return;
    if (section == "MOVE") moveTo(x, y);
    if (mode == "ROTATE") {
        // The angle runs from the handle's last place to the new one. rotate() then stores the new
        // place, so a drag to 30 degrees and on to 50 turns by 30 and then by 20.
        if (section == "HANDLE") rotate(MyMath::GetAngleABC(lastHandlePoint, centerPoint, {x, y}));
        return;
    }
    // A corner name passes two of these tests and moves two sides: "TOPLEFT" sets low.y and low.x.
    // "MOVE" passes none, so the box is laid out again where moveTo() has put it.
    MyPoint low = boxPoints[0], high = boxPoints[2];
    if (section.starts_with("TOP")) low.y = y;
    if (section.starts_with("BOTTOM")) high.y = y;
    if (section.ends_with("LEFT")) low.x = x;
    if (section.ends_with("RIGHT")) high.x = x;
    setPosition(low, high);
}

void EditBox::moveTo(float x, float y) {
    const MyPoint way = MyMath::VSub({x, y}, centerPoint);
    // The same shift for all points keeps size and turn. The centre is not among them and is set
    // on its own.
    for (MyPoint& point : boxPoints)
        point = MyMath::addPoints(point, way);
    centerPoint = {x, y};
}

void EditBox::rotateBoxByAngle(float degrees) {
    rotate(degrees * MyMath::pi / 180);
}

void EditBox::rotate(double radians) {
    MyMath::rotateArray(boxPoints, centerPoint, static_cast<float>(radians));
    lastHandlePoint = boxPoints[handlePoint];
}

void EditBox::sizeBox(std::string_view command, float amount) {
    // A "GROWWIDTH" of 1 turns the corners (0,0) and (10,5) into (-1,0) and (11,5), so the width
    // grows by 2.
    const MyPoint growth{command == "GROWWIDTH" ? amount : 0, command == "GROWHEIGHT" ? amount : 0};
    if (growth.x < 0 && -growth.x >= boxPoints[1].x - boxPoints[0].x) return;
    if (growth.y < 0 && -growth.y >= boxPoints[3].y - boxPoints[0].y) return;
    setPosition(MyMath::VSub(boxPoints[0], growth), MyMath::addPoints(boxPoints[2], growth));
}

EditBox::Change EditBox::getTransformParms(MyPoint low, MyPoint high) const {
    const MyPoint first = boxPoints[0];
    // Measures along the box's own sides, so a turn does not alter the scale. A side of 20 that
    // was 10 gives 2; one that had no length gives 1, which avoids a division by zero.
    const auto scale = [&](MyPoint corner, float before) {
        return before == 0 ? 1 : MyMath::toSingle(MyMath::distancePoints(first, corner) / before);
    };
    const MyPoint way = MyMath::VSub(centerPoint, MyMath::averagePoints(low, high));
    return {way.x,
            way.y,
            scale(boxPoints[1], high.x - low.x),
            scale(boxPoints[3], high.y - low.y),
            MyMath::GetAngleABC({first.x + 1, first.y}, first, boxPoints[1]),
            centerPoint};
}

void EditBox::placeLine(std::size_t line) {
    // Pairs of indices into boxPoints: four sides, four inner lines, then the stem. The pair {11,
    // 6} is the line across the box just below the top grips.
    constexpr std::pair<int, int> ends[] = {{0, 1}, {1, 2}, {2, 3},  {3, 0},  {11, 6},
                                            {4, 9}, {5, 8}, {10, 7}, {12, 13}};
    const MyPoint from = boxPoints[ends[line].first], to = boxPoints[ends[line].second];
    // init() may have been given fewer than nine lines; the slots left over are null and are
    // passed by.
    if (boxLines[line] != nullptr) boxLines[line]->place({from.x, from.y, to.x, to.y});
}

void EditBox::showLine(std::size_t line, bool isShown) {
    if (boxLines[line] != nullptr) boxLines[line]->setVisible(isShown);
}

void EditBox::show() {
    // Changes only what is visible. The places come from drawBox(), which leaves the stem and the
    // handle where they are unless the mode is "ROTATE".
    for (std::size_t line = 0; line <= stemLine; ++line)
        showLine(line, line != stemLine || mode == "ROTATE");
    if (handleShape != nullptr) handleShape->setVisible(mode == "ROTATE");
}

void EditBox::drawBox() {
    for (std::size_t line = 0; line < stemLine; ++line)
        placeLine(line);
    if (mode != "ROTATE" || handleShape == nullptr) return;
    placeLine(stemLine);
    QRectF area = handleShape->area();
    area.moveCenter({boxPoints[handlePoint].x, boxPoints[handlePoint].y});
    handleShape->place(area);
}

void EditBox::drawMovingBox() {
    for (std::size_t line = 0; line < firstInnerLine; ++line) {
        placeLine(line);
        showLine(firstInnerLine + line, false);
    }
    placeLine(stemLine);
    showLine(stemLine, mode == "ROTATE");
    if (handleShape != nullptr) handleShape->setVisible(false);
}
