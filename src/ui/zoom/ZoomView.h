// A drawing that people zoom and move with a finger, as the designers and the placement screens have it:
//
//     ZoomView* view = new ZoomView(this);
//     toolbar->addWidget(view->zoomBar());
//     connect(view, &ZoomView::viewChanged, this, [this] { drawDesign(view->picture()); });
//     view->loadDims(0, 0, 42, 12);
//
// Only what is on show is ever drawn, however large the drawing is.
#pragma once

#include "platform/clock.h"
#include "ui/ElapsedTimer.h"
#include "ui/pictureBox.h"
#include "ui/zoom/ZoomNoPicManager.h"

#include <QImage>

#include <string>
#include <string_view>

class PictureButton;
class QFrame;
class QSlider;

class ZoomView : public QWidget {
    Q_OBJECT

  public:
    explicit ZoomView(QWidget* parent = nullptr);

    /// The rectangle of the drawing in its own units. Shows all of it.
    void loadDims(double left, double top, double width, double height);
    /// Joined by ",": see ZoomNoPicManager::init(). At first they are 1 to 5.
    void setZoomFactors(std::string_view factors);

    /// Buttons and a scale of the zoom factors, to stand in the screen's tool bar.
    QWidget* zoomBar() const { return fraZoomHolder; }

    /// The box on which the drawing is shown; its pointers are in units of the drawing.
    PictureBox* box() const { return picZoom; }
    platform::Picture& picture() const { return picZoom->picture(); }

    /// Has everything drawn anew, when the drawing itself has changed.
    void redraw();

    void setZoomLevel(int index);
    int zoomLevel() const { return manager.getZoomIndex(); }
    void centerAtPoint(double x, double y);

    /// While it is set, a finger on the drawing moves nothing: the screen is dragging something itself.
    bool mouseLocked = false;

  Q_SIGNALS:
    /// The picture is empty and wants to be drawn: another part of the drawing is on show, or in another
    /// size.
    void viewChanged();
    /// A press on the drawing that did not move it has ended.
    void tapped(const PictureBox::Pointer& pointer);

  protected:
    void resizeEvent(QResizeEvent* event) override;

  private:
    QWidget* makeZoomBar();
    void layoutView();
    void showView();
    void press(const PictureBox::Pointer& pointer);
    void move(const PictureBox::Pointer& pointer);
    void release(const PictureBox::Pointer& pointer);
    void follow(const PictureBox::Pointer& pointer);

    ZoomNoPicManager manager;
    platform::Scale drawing{0, 0, 200, 100};
    std::string zoomList = "1,2,3,4,5";

    QFrame* lblZoomBackground;
    PictureBox* picZoom;
    PictureButton* btnZoomOut;
    PictureButton* btnZoomIn;
    QSlider* sldZoom;
    QWidget* fraZoomHolder;

    ElapsedTimer stopwatch;
    QPoint pressedAt;
    bool panning = false;
    // What was drawn when the drawing was taken hold of. It follows the finger while the rest waits to be
    // drawn.
    QImage heldImage;
    platform::Scale heldScale;
    platform::Timer pause;
};
