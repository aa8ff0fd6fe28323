// The addresses of the program's web services. They stand in "supt\resources\Mappings\sysLinks.hex", which
// start-up reads; until then, and where a link is missing, nothing is asked of any server.
#pragma once

#include "core/records/xmiUtils.h"

#include <string>
#include <string_view>

namespace Defines {

inline std::string sysLinks;  // the file's LINKS

/// The address for a key such as "UPDATESITE"; empty when there is none.
inline std::string getSysLink(std::string_view key) {
    return xmiUtils::getTag(sysLinks, key);
}

}  // namespace Defines
