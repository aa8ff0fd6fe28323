// A place on the quilt where the sewing of a border begins or ends, such as the end of a side border that is
// there already, and the handle that shapes the curve to it. A border design has one for each end.
#pragma once

#include "borders/strip/GapBlock.h"

class SewAlignment {
  public:
    bool isSet() const { return isPlace(endPoint); }
    bool hasHandle() const { return isSet() && isPlace(tiltPoint); }

    MyPoint getEndPoint() const { return endPoint; }
    /// The handle goes.
    void setEndPoint(MyPoint place) {
        endPoint = place;
        tiltPoint = {emptyPoint, emptyPoint};
    }

    MyPoint getHandle() const { return mirrored(tiltPoint); }
    /// Nothing without an end point.
    void setTiltPoint(MyPoint handle) {
        if (isSet()) tiltPoint = mirrored(handle);
    }

    GapEnd getPoints() const { return {endPoint, tiltPoint, true}; }

    /// The end point, ":" and the tilt point. What cannot be read is not set.
    std::string doString() const { return endPoint.toString() + ':' + tiltPoint.toString(); }
    void toObject(std::string_view text) {
        const auto colon = text.find(':');
        endPoint.toObject(text.substr(0, colon));
        tiltPoint.toObject(colon == std::string_view::npos ? "" : text.substr(colon + 1));
    }

  private:
    MyPoint mirrored(MyPoint point) const { return {2 * endPoint.x - point.x, 2 * endPoint.y - point.y}; }

    MyPoint endPoint{emptyPoint, emptyPoint};
    MyPoint tiltPoint{emptyPoint, emptyPoint};  // opposite the handle
};
