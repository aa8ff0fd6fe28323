// The red "*" to which the quilter is to push the machine, over the drawing of a screen. While it can be
// seen, messages stand beside it.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/pictureMarks.h"

#include <optional>

class DestinationMark final : public PictureMark {
  public:
    explicit DestinationMark(PictureBox& over);

    /// In inches; without a place it goes.
    void show(std::optional<MyPoint> place);

  private:
    QRectF extent() const override;
    void paint(QPainter& painter) const override;

    PictureBox& drawing;
    MyPoint at;
};
