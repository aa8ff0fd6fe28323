// The drawing of the placement screen: the safe area with the placed pattern, its touch points, the captures
// and the marks. A tap only chooses a point; the point goes to the needle. In simulation a tap beside all
// points moves the needle.
#pragma once

#include "carriage/control/CarriageCursor.h"
#include "ui/zoom/ZoomView.h"

#include <optional>

namespace brevant {

class Placing;

class PlacementView : public ZoomView {
    Q_OBJECT

  public:
    explicit PlacementView(Placing& itsPlacing);

    // Redraw after a change of these.
    bool showNodes = true;
    bool showsCurrentDrawing = false;
    /// Taps leave the touch points alone.
    bool movesNeedleOnly = false;

    /// Shows the whole safe area, in the size that it has now.
    void loadSafeArea();
    /// How near to a touch point a tap must come, in inches.
    float touchPointSize() const;

    /// In simulation it puts the carriage there. A real one is never shown by the cursor.
    void setCursorPosition(MyPoint place);
    void showCarriage();
    /// Where the needle is, for a point of the pattern. Nothing when the carriage does not tell, or has been
    /// without power and tells another place: the quilter hears of it before more is placed in vain.
    static std::optional<MyPoint> locatePoint();

  Q_SIGNALS:
    /// A tap has put the simulated needle somewhere.
    void needleMoved();

  private:
    void replotView();
    void plotSafeArea();
    void tap(const PictureBox::Pointer& pointer);

    Placing& placing;
    CarriageCursor lblCursor;
    int drawnZoomLevel = 0;
};

}  // namespace brevant
