// Lines and round handles that lie over a picture: the cross-hairs that follow the carriage, rulers, edit
// boxes. They are placed in the picture's units, go along with its scale, and moving one draws nothing of the
// picture anew. A mark is invisible until it is shown.
#pragma once

#include "platform/drawTypes.h"

#include <QPointer>
#include <QRectF>

class PictureBox;
class QPainter;

class PictureMark {
  public:
    virtual ~PictureMark();
    PictureMark(const PictureMark&) = delete;
    PictureMark& operator=(const PictureMark&) = delete;

    void setVisible(bool visible);
    bool isVisible() const { return isShown; }
    /// The line's, or the one that fills the handle.
    void setColour(int newColour);
    int colour() const { return ownColour; }

  protected:
    explicit PictureMark(PictureBox* over);

    /// Has the place painted that the mark covers now: call it before and after every change.
    void repaint() const;
    QPointF pixelAt(double x, double y) const;

  private:
    friend class PictureBox;

    /// Both in pixels of the picture.
    virtual QRectF extent() const = 0;
    virtual void paint(QPainter& painter) const = 0;

    QPointer<PictureBox> box;
    bool isShown = false;
    int ownColour = 0;
};

class LineMark : public PictureMark {
  public:
    explicit LineMark(PictureBox* over) : PictureMark(over) {}

    void place(const platform::Line& newLine);
    const platform::Line& line() const { return ends; }
    void setWidth(int pixels);
    int width() const { return ownWidth; }

  private:
    QRectF extent() const override;
    void paint(QPainter& painter) const override;

    platform::Line ends;
    int ownWidth = 1;
};

class RoundMark : public PictureMark {
  public:
    explicit RoundMark(PictureBox* over) : PictureMark(over) {}

    void place(const QRectF& newArea);
    const QRectF& area() const { return ownArea; }

  private:
    QRectF extent() const override;
    void paint(QPainter& painter) const override;

    QRectF ownArea;
};
