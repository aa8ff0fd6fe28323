// The drawing of the sewing screen: the safe area as large as it fits, in inches, with the needle and what
// else lies above the stitches. In simulation a finger on it is the carriage.
#pragma once

#include "carriage/control/CarriageCursor.h"
#include "carriage/control/DestinationMark.h"
#include "ui/pictureBox.h"

#include <memory>
#include <optional>

class QFrame;
class QLabel;

/// A card that lies over the drawing, and goes to the side of it on which it is touched.
class FloatingCard;

class SewingCanvas final : public QWidget {
    Q_OBJECT

  public:
    SewingCanvas();
    ~SewingCanvas() override;

    PictureBox& box() const { return *picStitchPrep; }
    /// Fits the picture to the safe area as it is now.
    void rvPlaceCanvas();

    void moveCursor(MyPoint place) { lblCursor.place(place); }
    void showNeedleDown(bool isDown) { lblCursor.setNeedleDown(isDown); }
    void showDestMarker(std::optional<MyPoint> place) { lblDestMarker.show(place); }
    void drawMoveStep(MyPoint from, MyPoint to);
    void clearMovePath();
    void showLevelLine(bool isShown) { linLevel.setVisible(isShown); }
    void placeLevelLine(float y);

    void showEmptyZone(bool isShown);
    /// Of the folder "screenInstructions"; no name takes it away.
    void loadInstructionImage(const std::string& image, const std::string& text);
    /// The log of the zones' corners, for developers.
    void toggleCapture();
    void showCapture(const std::string& log);

  Q_SIGNALS:
    /// The picture is empty, and has another scale.
    void wantsDrawing();

  private:
    class PathMark;

    void resizeEvent(QResizeEvent* event) override;
    void makeInstructions();
    void makeCapture();
    void leadCarriage(const PictureBox::Pointer& pointer);

    QFrame* fraEdge;
    PictureBox* picStitchPrep;
    LineMark linLevel;
    std::unique_ptr<PathMark> movePath;
    DestinationMark lblDestMarker;
    CarriageCursor lblCursor;
    QLabel *lblEmptyZone, *imgInstructions, *lblInstructionImageText;
    FloatingCard *fraImgInstructions, *fraZoneCapture;
    class QPlainTextEdit* txtZoneCapture;
};
