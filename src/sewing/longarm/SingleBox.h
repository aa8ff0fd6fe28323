// The rectangles of the virtual longarm, in inches.
#pragma once

#include "pattern/slices/SliceBox.h"
#include "platform/picture.h"

#include <utility>

/// One that cannot be turned inside out: a pair of sides that would do so is not taken.
class SingleBox {
  public:
    void setDims(const SliceBox& dims) {
        setSides(dims.x1, dims.x2);
        setTopBottom(dims.y1, dims.y2);
    }
    void setSides(double left, double right) {
        if (right > left) box = {left, box.y1, right, box.y2};
    }
    void setTopBottom(double top, double bottom) {
        if (bottom > top) box = {box.x1, top, box.x2, bottom};
    }

    const SliceBox& getDims() const { return box; }
    /// Those that make something of this size as large as the box; 1 for a side of 0.
    std::pair<double, double> getScaleFactors(double width, double height) const {
        return {width != 0 ? box.width() / width : 1, height != 0 ? box.height() / height : 1};
    }
    bool isItMe(double x, double y) const { return box.contains(x, y); }

    void drawBox(platform::Picture& picture, int colour) const {
        picture.drawBox(static_cast<float>(box.x1), static_cast<float>(box.y1), static_cast<float>(box.x2),
                        static_cast<float>(box.y2), colour);
    }

  private:
    SliceBox box;
};

/// What the opener of frmVirtualLongarm tells it, beside the design in the flat lines.
struct VLTransition {
    static VLTransition& shared() {
        static VLTransition transition;
        return transition;
    }

    SliceBox boundLimits;  // the quilt
    int quilt = 0;         // stays the same while one quilt is worked on, whatever changes in it
};
