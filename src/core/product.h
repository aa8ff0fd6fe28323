// What the product is called on this machine: the start-up fills it in from the branding file.
#pragma once

#include <string>

namespace product {

struct Names {
    std::string rvName = "Rovanta";  // the robotic system's display name
};
inline Names names;

}  // namespace product
