// Where zone sewing stands. The hand-off starts it, the end of a zone and the zone manager move it on.
#pragma once

#include "zones/model/Zone.h"

#include <string>

namespace currentZone {

struct State {
    ZoneAddress zone;         // the one that is placed and sewn
    std::string projectText;  // of the zone project that was saved last, or that is to be opened
};
inline State state;

}  // namespace currentZone
