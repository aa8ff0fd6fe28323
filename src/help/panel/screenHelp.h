// The help of a design screen.
#pragma once

#include <functional>
#include <string_view>

class DesignFrame;

/// Gives the screen its help panel and its "Help" button, where the program has help. `name` is the one by
/// which the documents know it; `afterwards` runs when they have been closed. Documents that are
/// written on this screen also record `subScreen`.
void addScreenHelp(DesignFrame& frame, std::string_view name, std::function<void()> afterwards = {},
                   std::string_view subScreen = {});
