// Where the carriage stands, and what lies within its reach.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>

namespace carriagePlace {

struct State {
    /// In inches, as it was last read from the controller; in simulation this is the carriage.
    MyPoint position;
};
inline State state;

}  // namespace carriagePlace

namespace Utils {

/// "x,y"
std::string getCarriagePositionText();

/// The corners of the safe area less a margin, clockwise from the upper left one, as a point list.
std::string getSafeAreaCorners(float margin);

/// Its edges belong to it.
bool isInSafeArea(const MyPoint& point);

}  // namespace Utils
