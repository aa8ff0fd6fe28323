// One pattern as it would look as a pantograph, for those who are drawing it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

namespace platform {
class Picture;
}

class PantoPreview {
  public:
    explicit PantoPreview(std::vector<MyPoint> previewPoints);

    /// Whether each copy ends exactly where the next one starts.
    bool isContinuous() const { return continuous; }

    int sizeIndex = 3;      // about so many repeats stand side by side
    double rowSpacing = 0;  // the share of a row's height that is added to it
    bool isStaggered = false;

    /// Sets the picture's scale. Nothing is drawn of a pattern without extent.
    void drawPreview(platform::Picture& picture) const;

  private:
    std::vector<MyPoint> unitPoints;  // about the origin, 1 wide
    float repeatWidth = 1, previewRowHeight = 1;
    bool continuous = false;
};
