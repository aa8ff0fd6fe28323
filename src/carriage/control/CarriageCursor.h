// The needle on a picture that is scaled in inches: a ring with four ticks, of the same size at every zoom.
// Moving it repaints only the place that it leaves and the one that it takes.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/pictureMarks.h"

class CarriageCursor final : public PictureMark {
  public:
    explicit CarriageCursor(PictureBox& over);

    void place(MyPoint inches);
    MyPoint position() const { return at; }
    /// Fills the ring.
    void setNeedleDown(bool isDown);

  private:
    QRectF extent() const override;
    void paint(QPainter& painter) const override;

    MyPoint at;
    bool isNeedleDown = false;
};
