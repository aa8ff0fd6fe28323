/*
 * Answers from shared state, in inches: the place last noted for the carriage, and the extent of
 * the safe area, measured from 0, 0.
 */
#include "carriage/control/carriagePlace.h"

#include "core/text/text.h"
#include "geometry/points/sewingValues.h"

namespace Utils {

namespace {

std::string textOf(const MyPoint& point) {
    return point.toString(7);
}

}  // namespace

std::string getCarriagePositionText() {
    return textOf(carriagePlace::state.position);
}

std::string getSafeAreaCorners(float margin) {
    // An area of 20 by 10 with a margin of 1 gives (1, 1), (19, 1), (19, 9) and (1, 9).
    const float right = sewingValues::state.safeAreaWidth - margin;
    const float bottom = sewingValues::state.safeAreaHeight - margin;
    const std::string corners[] = {textOf({margin, margin}), textOf({right, margin}), textOf({right, bottom}),
                                   textOf({margin, bottom})};
    return text::join(corners, ":");
}

bool isInSafeArea(const MyPoint& point) {
    const auto& area = sewingValues::state;
    return point.x >= 0 && point.x <= area.safeAreaWidth && point.y >= 0 && point.y <= area.safeAreaHeight;
}

}  // namespace Utils
