// What the layout file says about a home screen: its buttons, and where they stand. For frmMaster.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace ScreenManager {

struct HomeButton {
    std::string name;      // "HELP"
    std::string function;  // the word for what it does, "help"; see homeFunctions.h
    std::string picture;   // a full path
    // In pixels of a screen of 1280 x 800.
    int left = 0, top = 0, width = 0, height = 0;
};

struct HomeScreen {
    std::vector<HomeButton> buttons;

    /// Null when it has none of that name.
    const HomeButton* find(std::string_view name) const;
};

/// Takes the block of a screen apart. Pictures lie beside the layout file.
HomeScreen toObject(std::string_view block, std::string_view layoutFile);

}  // namespace ScreenManager
