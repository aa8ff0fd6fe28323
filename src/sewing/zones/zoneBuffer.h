// A zone size, as fractions of the safe area, in a file of its own. The sewing screen backs that up before a
// zone project brings its size along; zoning goes by zones/model/ZoneMargins.h.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>

namespace zoneBuffer {

struct State {
    MyPoint safeBuffer;
};
inline State state;

/// On rails the width is 1.
void setSafeBuffer(float width, float height);
/// Neither fraction is above 1 afterwards.
void saveZoneBuffer();
void backupZoneBuffer();
void deleteZoneBufferBackup();
/// For this frame and brand: "0.8,0.8".
std::string getZoneBufferDefaults();

}  // namespace zoneBuffer
