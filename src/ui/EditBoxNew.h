// A box over a picture that a finger moves, sizes by its sides and corners, turns by its handle, and flips by
// a tap just outside. The host hands the finger on:
//
//     press:    box.editAbort = false; section = box.getSectionNew(x, y);
//     move:     box.drag(section, x, y);
//     release:  box.release(section);
//
// and reads getEditBox() and getAttributes(). Lengths are in the picture's units; "top" and "left" are those
// of the box itself, however it is turned.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/pictureMarks.h"

#include <array>
#include <deque>
#include <string>
#include <string_view>

class EditBoxNew {
  public:
    EditBoxNew(PictureBox& over, int colour);

    bool editAbort = false;  // a side has become too short: the rest of this drag does not count
    bool initFlag = false;

    /// From two opposite corners, "x,y:x,y". A box that is set up already takes only the smallest size,
    /// unless it is forced.
    void init(std::string_view extents, float radius, bool forceInit, float smallest);
    void hide();
    /// The innards are the handle and the lines that show where the sections meet.
    void drawBoxNew(bool drawInnards);

    /// "MOVE", "ROTATE", a side or a corner ("TOP", "TOPLEFT"), "FLIPHORZ", "FLIPVERT", "FLIPBOTH", or "-1".
    std::string getSectionNew(float x, float y) const;
    void drag(std::string_view section, float x, float y);
    void release(std::string_view section);

    void flipBox(std::string_view command);
    /// Until the handle points there.
    void rotateBox(float x, float y);
    void rotateBoxByAngle(float degrees);
    /// The centre goes there.
    void moveTo(float x, float y);
    /// Outwards by `delta`, or with 0 until the side passes through the place. Answers how far.
    float moveEdge(std::string_view edge, float x, float y, float delta = 0);

    MyPoint getCenterPoint() const;
    /// The corners as a point list, in the order that the flips give them.
    std::string getEditBox() const;
    /// "degrees:width:height:x,y:smallest size"
    std::string getAttributes() const;

  private:
    MyPoint toBoxFrame(MyPoint place) const;
    void enforceMinSize();

    std::array<MyPoint, 5> corners;  // clockwise from the top left one, then the handle
    std::deque<LineMark> lines;      // four sides, four inner lines, the handle's stem
    RoundMark handleShape;
    float handleRadius = 0;
    float minSize = 0;
    bool flipHorz = false, flipVert = false;
};
