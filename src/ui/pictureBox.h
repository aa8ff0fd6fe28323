// The widget that shows a Picture. It repaints only what has changed, and tells what mouse and finger do on
// it in the units in which the picture is drawn.
#pragma once

#include "platform/picture.h"

#include <QMouseEvent>
#include <QWidget>

#include <vector>

class PictureMark;

class PictureBox : public QWidget, private platform::PictureView {
    Q_OBJECT

  public:
    struct Pointer {
        float x = 0;  // in the picture's units; outside its scale while a drag has left the box
        float y = 0;
        QPoint pixel;
        Qt::MouseButton button = Qt::NoButton;  // the one that went down or up; none for a move
        Qt::MouseButtons buttons;               // all that are down now; a finger counts as the left one
        Qt::KeyboardModifiers modifiers;
    };

    explicit PictureBox(QWidget* parent = nullptr);

    /// It always has the size of the box: sizing one sizes the other.
    platform::Picture& picture();

    /// Where a place of the picture lies in the box.
    QPointF positionOf(double x, double y) const;
    /// Puts a control that lies over the picture to a place: its top left corner, or whatever part of its
    /// width and height the anchor names.
    void placeOver(QWidget* control, double x, double y, double anchorX = 0, double anchorY = 0) const;

  Q_SIGNALS:
    void pressed(const PictureBox::Pointer& pointer);
    /// Also while no button is down.
    void moved(const PictureBox::Pointer& pointer);
    void released(const PictureBox::Pointer& pointer);
    /// After the second pressed(), which comes as well: so no quick tap gets lost.
    void doubleTapped(const PictureBox::Pointer& pointer);
    /// One step is one notch; positive away from the person.
    void wheelTurned(const PictureBox::Pointer& pointer, double steps);
    /// The form gets the key too unless the event is accepted.
    void keyPressed(QKeyEvent* event);

  protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

  private:
    friend class PictureMark;

    void pictureChanged() override;
    void pictureResized() override;
    void showPicture() override;
    void showChanges();
    QRect coveredBy(const QRectF& pixels) const;
    Pointer pointerAt(const QSinglePointEvent& event) const;

    platform::Picture surface;
    std::vector<PictureMark*> marks;
};
