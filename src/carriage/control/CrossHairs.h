// Two lines across a picture that is scaled in inches, which meet where the carriage stands.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/pictureMarks.h"

#include <optional>

class CrossHairs {
  public:
    explicit CrossHairs(PictureBox& over);

    /// Asks where the carriage is, and shows that. Made for a timer: while the link is busy it does not ask.
    /// Without an answer the lines stay.
    std::optional<MyPoint> place();
    void placeAt(MyPoint position);
    void hide();

    LineMark lineH, lineV;

  private:
    PictureBox& box;
};
