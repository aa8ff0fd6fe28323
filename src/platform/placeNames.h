// Paths as people know them. The program's own form, "C:\home\ann\…", means nothing on a system without drive
// letters, and nobody needs to know where the install folder lies. Only for showing: never store these.
#pragma once

#include "platform/paths.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// Where a path begins for a person.
struct Place {
    std::string folder;  // a program path with its trailing backslash
    std::string name;    // "Morvane", the label of a stick, "/", "D:"
};

/// The install folder when the full program path lies in it, else its drive.
Place placeOf(std::string_view path, std::span<const Drive> drives);

/// The drives as a list offers them, no two by one name.
std::vector<Place> drivePlaces(std::span<const Drive> drives);

/// The text with every full program path in it as people know it. A path reaches to the end of its line.
std::string withPlaceNames(std::string_view text, std::span<const Drive> drives);
/// The same with the drives that are there now.
std::string withPlaceNames(std::string_view text);

}  // namespace platform
