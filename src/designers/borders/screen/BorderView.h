// The drawing of the borders designer: the safe area with the strip and its patterns. A tap selects a gap
// while those are on show; in simulation any other tap moves the needle.
#pragma once

#include "carriage/control/CarriageCursor.h"
#include "ui/zoom/ZoomView.h"

#include <array>

class BorderEditing;

namespace borders {

class BorderView : public ZoomView {
    Q_OBJECT

  public:
    explicit BorderView(BorderEditing& itsEditing);

    struct Layers {
        bool gaps = false, currentDrawing = false;
    };
    /// Draws the border as it is now.
    void show(Layers wanted);
    /// In place of the whole safe area.
    void fitToBorder(bool isWanted);

    // While gaps are on show
    bool selectsByGroup = false;
    bool showsCuts = false;

  private:
    void draw();
    void drawArea();
    void tap(const PictureBox::Pointer& pointer);

    BorderEditing& editing;
    CarriageCursor lblCursor;
    Layers layers;
    bool isFitted = false;
    std::array<float, 4> shownBox{};
};

}  // namespace borders
