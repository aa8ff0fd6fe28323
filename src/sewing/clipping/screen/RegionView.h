// The drawing of the clipping screen: the work area, the pattern in grey and the regions above it. In
// simulation a touch moves the carriage.
#pragma once

#include "carriage/control/CarriageCursor.h"
#include "ui/zoom/ZoomView.h"

class RegionView : public ZoomView {
  public:
    RegionView();

    /// The regions alone; redraw() plots the pattern anew, too.
    void refreshDrawing();

  private:
    void drawBackground();

    CarriageCursor needle;
};
