/*
 * Shows a part of a drawing and lets people zoom it by buttons, slider or wheel and drag it with a
 * finger. The manager holds the zoom and the place; showView lays out the box from it, and redraw
 * empties the picture, sets its scale and emits viewChanged so that the owner draws. During a
 * drag, follow only shifts an image of what was there, until the pause runs out or the finger
 * lifts and redraw fills in the rest.
 */
#include "ui/zoom/ZoomView.h"

#include "ui/controls.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QFrame>
#include <QHBoxLayout>
#include <QSlider>

#include <utility>

namespace {

constexpr int border = 8;
constexpr int longestTap = 100;    // milliseconds
constexpr int unsteadyFinger = 8;  // pixels
constexpr int pauseOfFinger = 60;  // before the new parts are drawn

PictureButton* makeZoomButton(const char* name, std::string_view picture, QChar sign) {
    auto* button = new PictureButton;
    button->setObjectName(QLatin1String(name));
    button->setAccessibleName(button->objectName());
    ImageLoader::loadPic(*button, picture);
    if (!button->hasPicture()) button->setText(sign);
    button->setFixedSize(48, 48);
    setLook(button, "tool");
    return button;
}

}  // namespace

// The frame is made before the box because Qt stacks later children on top. makeZoomBar assigns
// the two buttons and the slider while the members are still being initialised; they are declared
// before fraZoomHolder, and an initialiser added to them would have to stay ahead of it.
ZoomView::ZoomView(QWidget* parent)
    : QWidget(parent),
      lblZoomBackground(new QFrame(this)),
      picZoom(new PictureBox(this)),
      fraZoomHolder(makeZoomBar()),
      pause([this] { redraw(); }) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    setMinimumSize(120, 120);
    setLook(lblZoomBackground, "bar");
    connect(picZoom, &PictureBox::pressed, this, &ZoomView::press);
    connect(picZoom, &PictureBox::moved, this, &ZoomView::move);
    connect(picZoom, &PictureBox::released, this, &ZoomView::release);
    // One turn of the wheel moves one level, whatever the number of steps.
    connect(picZoom, &PictureBox::wheelTurned, this, [this](const PictureBox::Pointer&, double steps) {
        setZoomLevel(zoomLevel() + (steps > 0 ? 1 : -1));
    });
}

QWidget* ZoomView::makeZoomBar() {
    auto* bar = new QWidget(this);
    auto* row = new QHBoxLayout(bar);
    row->setContentsMargins(0, 0, 0, 0);
    btnZoomOut = makeZoomButton("Zoom Out", "toolbar-zoomout", u'−');
    btnZoomIn = makeZoomButton("Zoom In", "toolbar-zoomin", u'+');
    sldZoom = new QSlider(Qt::Horizontal);
    sldZoom->setFixedSize(128, 48);
    connect(btnZoomOut, &PictureButton::clicked, this, [this] { setZoomLevel(zoomLevel() - 1); });
    connect(btnZoomIn, &PictureButton::clicked, this, [this] { setZoomLevel(zoomLevel() + 1); });
    connect(sldZoom, &QSlider::valueChanged, this, &ZoomView::setZoomLevel);
    for (QWidget* control : {static_cast<QWidget*>(btnZoomOut), static_cast<QWidget*>(sldZoom),
                             static_cast<QWidget*>(btnZoomIn)})
        row->addWidget(control);
    return bar;
}

void ZoomView::loadDims(double left, double top, double width, double height) {
    drawing = {left, top, width, height};
    layoutView();
}

void ZoomView::setZoomFactors(std::string_view factors) {
    zoomList = factors;
    layoutView();
}

void ZoomView::resizeEvent(QResizeEvent*) {
    layoutView();
}

void ZoomView::layoutView() {
    // The border comes off on both sides: a view 316 pixels wide leaves 300 for the drawing.
    manager.init(size() - QSize(2 * border, 2 * border), drawing, zoomList);
    sldZoom->setRange(0, manager.getMaxZoomIdx());
    showView();
}

void ZoomView::setZoomLevel(int index) {
    const int before = zoomLevel();
    manager.setZoomIndex(index);
    // The manager clamps the index, so a step beyond either end changes nothing and costs no
    // drawing.
    if (zoomLevel() != before) showView();
}

void ZoomView::centerAtPoint(double x, double y) {
    manager.centerAtPoint(x, y);
    showView();
}

/// Puts the picture into the middle and has it drawn.
void ZoomView::showView() {
    panning = false;
    QRect place(QPoint(), manager.size());
    place.moveCenter(rect().center());
    picZoom->setGeometry(place);
    lblZoomBackground->setGeometry(place.adjusted(-border, -border, border, border));
    btnZoomOut->setEnabled(zoomLevel() > 0);
    btnZoomIn->setEnabled(zoomLevel() < manager.getMaxZoomIdx());
    // The slider's valueChanged leads back to setZoomLevel, hence the detour through quietly.
    quietly(sldZoom, [this] { sldZoom->setValue(zoomLevel()); });
    redraw();
}

void ZoomView::redraw() {
    pause.stop();
    // Dropped so that the next step of a drag takes hold of the freshly drawn picture, not of the
    // older image.
    heldImage = {};
    picture().removePicture();
    picture().cls();
    picture().setScale(manager.scale());
    Q_EMIT viewChanged();
}

void ZoomView::press(const PictureBox::Pointer& pointer) {
    if (mouseLocked) return;
    panning = false;
    pressedAt = pointer.pixel;
    stopwatch.startTimer();
    manager.initPan(pointer.x, pointer.y);
}

void ZoomView::move(const PictureBox::Pointer& pointer) {
    if (mouseLocked || pointer.buttons != Qt::LeftButton) return;
    const bool isDrag = (pointer.pixel - pressedAt).manhattanLength() > unsteadyFinger;
    // A drag needs both distance and time: 5 pixels across and 4 down make 9, which is enough, but
    // only after 100 milliseconds. Once set, panning stays on even if the finger returns to where
    // it was pressed.
    if (isDrag && stopwatch.getElapsedTime() > longestTap) panning = true;
    if (panning) follow(pointer);
}

void ZoomView::follow(const PictureBox::Pointer& pointer) {
    const platform::Scale before = manager.scale();
    manager.doPan(pointer.x, pointer.y);
    const platform::Scale now = manager.scale();
    // At the edge of the drawing the manager holds the view still, and there is nothing to shift.
    if (now.left == before.left && now.top == before.top) return;
    // Only the first step after a redraw takes the image, together with the scale it was drawn in.
    // Later steps must keep it, as the box then holds a shifted copy with empty parts.
    if (heldImage.isNull()) {
        heldImage = picture().image();
        heldScale = picture().scale();
        picture().removePicture();
    }
    picture().cls();
    picture().setScale(now);
    picture().drawImage(heldImage, heldScale.left, heldScale.top);
    pause.start(pauseOfFinger);
}

void ZoomView::release(const PictureBox::Pointer& pointer) {
    if (mouseLocked) return;
    // Drawing that still waits for the pause is done at once, so that the view is complete when
    // the finger has left.
    if (pause.isRunning()) redraw();
    if (!std::exchange(panning, false)) Q_EMIT tapped(pointer);
}
