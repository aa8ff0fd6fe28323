// The drawing of the fill designer. A touch sets the mark from which corners of the area are taken; while
// cells are edited, touches and drags select them.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/pictureMarks.h"
#include "ui/zoom/ZoomView.h"

#include <deque>

namespace fill {

class FullFill;

class FillView : public ZoomView {
  public:
    explicit FillView(FullFill& design);

    MyPoint touchPoint() const { return touch; }
    void showTouchMark(bool isShown);

    /// Over the drawing, which is not made anew.
    void drawSelectionMarks();
    /// In place of the drawing, for developers.
    void drawEditBoxes();

  private:
    void draw();
    void pressZoom(const PictureBox::Pointer& pointer);
    void dragZoom(const PictureBox::Pointer& pointer);
    void releaseZoom(const PictureBox::Pointer& pointer);
    void placeTouchMark();

    FullFill& fill;
    MyPoint touch;
    ElapsedTimer pressTimer;
    std::deque<LineMark> cursor, selectionBox;
};

}  // namespace fill
