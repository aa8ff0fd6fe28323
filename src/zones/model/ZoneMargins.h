// How much of the safe area a zone takes up: a fraction of its width and one of its height. The quilter's own
// choice is kept; a zone at work can be given another size for a while.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>

namespace ZoneMargins {

inline constexpr MyPoint railSize{1, 0.95F};
inline constexpr MyPoint hoopSize{0.8F, 0.8F};

struct State {
    // x is the fraction of the width, y that of the height.
    MyPoint current{0, 0};
    MyPoint myDefault{0, 0};  // the quilter's choice; 0 where none was made
    MyPoint railDefault = railSize;
    MyPoint hoopDefault = hoopSize;
};
inline State state;

inline float zCurrentH() {
    return state.current.x;
}
inline float zCurrentV() {
    return state.current.y;
}

/// Reads the sizes, once the frame is known.
void init();
/// Before each task that is begun from the home screen: back to the quilter's choice.
void refresh();

/// The quilter's choice, which is kept. False when it could not be written; then it holds for this run.
bool setMyDefault(float h, float v);
/// For the zones at hand only.
void setCurrent(float h, float v);
void resetCurrent();

/// The sizes of another type of frame, that of the one in use when none is named.
void setDefaultsForFrameChange(std::string_view frameType = {});
/// On rails a zone is as wide as the safe area.
void conditionForSys(std::string_view frameType);

std::string toString();
void toObject(std::string_view text);

std::string zoneMarginFilePath();
std::string readZoneMarginFile();
bool saveZoneMarginFile();
/// The quilter's choice as it stands in the file, "0.8,0.8".
std::string getMyDefaultZoneMargins();

}  // namespace ZoneMargins
