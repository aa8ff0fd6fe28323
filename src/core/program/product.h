// What the product is called on this machine, and by whom it is sold: the start-up fills it in from the
// branding files.
#pragma once

#include <string>

namespace product {

struct Names {
    std::string rvName = "Rovanta";  // the robotic system's display name
    std::string title;               // how windows and messages call the product
    std::string brandName;           // of a new product configuration; empty without one
    std::string brandAlias;          // the name of its online folders, where that is another one
    std::string webSite;             // the seller's, "https://..."; empty when there is none
};
inline Names names;

}  // namespace product
