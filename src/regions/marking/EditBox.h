// A box over a drawing with grips that size it, a middle that moves it and a handle that turns it. It knows
// nothing of what it selects: its owner reads the change and applies it. "TOP" is the side of the smaller y.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <span>
#include <string>
#include <string_view>

class LineMark;
class RoundMark;

class EditBox {
  public:
    std::string mode = "MOVE";  // or "ROTATE", in which the grips name flips
    bool initFlag = false;

    /// Once. The owner lends up to nine lines and the handle, whose width and colour are set.
    void init(std::span<LineMark* const> lines, RoundMark& handle, int lineWidth);
    /// Corners in the wrong order lay it out inside out.
    void setPosition(MyPoint low, MyPoint high);
    MyPoint getCenterPoint() const { return centerPoint; }

    /// For a box that is not turned: "HANDLE", "MOVE", a grip such as "TOPLEFT" or "FLIPHORZ", or "--".
    std::string getSection(float x, float y);
    /// For any box. The handle is "ROTATE" here, and a miss "-1".
    std::string getSectionNew(float x, float y) const;
    /// Drags the section that getSection() has named to a place.
    void transformBox(std::string_view section, float x, float y);

    /// The centre goes there.
    void moveTo(float x, float y);
    void rotateBoxByAngle(float degrees);
    /// "GROWHEIGHT" or "GROWWIDTH": both sides go outwards by the amount.
    void sizeBox(std::string_view command, float amount);

    struct Change {
        float dx, dy, scaleX, scaleY;
        float angle;  // in radians
        MyPoint centre;
    };
    /// Against the box that it was at first.
    Change getTransformParms(MyPoint low, MyPoint high) const;

    void show();
    void drawBox();
    /// Without the inner lines and the handle, until the next show().
    void drawMovingBox();

  private:
    std::string sectionName(int row, int column) const;
    void rotate(double radians);
    void placeLine(std::size_t line);
    void showLine(std::size_t line, bool isShown);

    // The corners clockwise from the top left one, the ends of the inner lines, the stem's foot, the handle.
    std::array<MyPoint, 14> boxPoints;
    MyPoint centerPoint, lastHandlePoint;
    std::array<LineMark*, 9> boxLines{};
    RoundMark* handleShape = nullptr;
    float handleRadius = 0;
};
