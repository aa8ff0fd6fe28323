// Records the safe area from two corners to which the quilter pushes the carriage. The upper left one becomes
// the controller's origin; the lower right one gives the size, and tells which way each axis counts.
#pragma once

#include <string_view>

namespace USBUtils {

/// "TOP" or "BOTTOM", where the carriage stands. In simulation see safeArea.h.
void setSafeAreaCorner(std::string_view corner);

}  // namespace USBUtils

namespace rvControlPanelProcs {

// The two buttons of the front panel. The second one also decides whether the sewing screen stays open.
void setOriginTop();
void setSafeAreaBottom();

}  // namespace rvControlPanelProcs

namespace rvCalibrate {

/// From the calibration move and the size of the safe area, while that still has its signs.
void computeAxisDirections();
/// Into "supt\auxfiles\conversions.txt", for those who look for a fault.
void writeConversionsReport();

}  // namespace rvCalibrate
