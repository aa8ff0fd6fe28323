// Sizes a box for the room that there is: the safe area for the sewing screen, a quilt for a picture.
#pragma once

namespace vlHandler {

/// With the factor 1 the box touches two opposite sides of the container. A height of 0 counts as 1.
inline void fitKeepingAspect(double containerWidth, double containerHeight, double& boxWidth,
                             double& boxHeight, double factor) {
    const auto ratio = [](double width, double height) { return height != 0 ? width / height : width; };
    const double boxRatio = ratio(boxWidth, boxHeight);
    if (boxRatio > ratio(containerWidth, containerHeight) && boxRatio != 0) {
        boxWidth = factor * containerWidth;
        boxHeight = boxWidth / boxRatio;
    } else {
        boxHeight = factor * containerHeight;
        boxWidth = boxRatio * boxHeight;
    }
}

}  // namespace vlHandler
