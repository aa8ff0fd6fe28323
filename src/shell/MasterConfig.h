// The product configuration: the brand, its groups of sewing machines and its home screens. An update can
// leave a new one, which is taken over at the next start. Without a configuration the program has no brand
// and shows the home screen that it came with.
#pragma once

#include "shell/MasterConfig_Group.h"

#include <string>
#include <string_view>

namespace MasterConfig {

struct State {
    std::string configuration;     // as it was last read
    bool newMasterConfig = false;  // whether there is one
    std::string brandName;
    std::string sewModel;  // the name of the selected sewing machine
    std::string smFolder;  // the extension of its folder, by which the group is chosen
    std::string rvFirmware;
    std::string homeScreenConfig;
    std::string copyrightInfo;
    MasterConfig_Group group;
};
inline State state;

/// Takes over the configuration that an update has left. Before toObject().
void readUpdateConfig();

/// Reads the configuration, at the start and for another sewing machine. False when there is none.
bool toObject();

/// The name by which updates are looked up.
const std::string& brandAlias();

/// Writes the layout of the home screens.
void createHomeScreenFile();
/// The one to show; the first, unless there are more for other products.
std::string getHomeScreenName();

/// A value of the configuration that waits, or of the one in use: that of the second name if there is one.
std::string getParm(std::string_view name, std::string_view secondName = {});

}  // namespace MasterConfig

namespace Defines {

/// Fills core/program/product.h, and the frames that the product is sold with, from the configuration and the
/// branding file.
void readProductNames();

}  // namespace Defines
