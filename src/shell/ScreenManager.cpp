/*
 * Reads the block of one screen into a list of buttons. toObject() walks the names in LIST, looks
 * up the element of each name in the same block and appends a button for it. find() searches that
 * list, both for callers and while the list is still being built.
 */
#include "shell/ScreenManager.h"

#include "core/files/fileNames.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>

namespace ScreenManager {

const HomeButton* HomeScreen::find(std::string_view name) const {
    const auto found = std::find_if(buttons.begin(), buttons.end(),
                                    [&](const HomeButton& button) { return button.name == name; });
    // The pointer leads into the vector, so it is lost when buttons grows or the screen goes away.
    return found == buttons.end() ? nullptr : &*found;
}

HomeScreen toObject(std::string_view block, std::string_view layoutFile) {
    const std::string folder =
        fileManager::getFolder(layoutFile) + fileManager::addBackslash(xmiUtils::viewTag(block, "DIR"));
    HomeScreen screen;
    text::forEachPiece(xmiUtils::viewTag(block, "LIST"), ",", [&](std::string_view name) {
        const std::string_view button = xmiUtils::viewTag(block, name);
        const auto number = [&](std::string_view element) {
            constexpr int screenWidth = 1280;  // a damaged number must not ask for more
            // A left of 5000 becomes 1280 and one of -20 becomes 0. Heights have the same limit as
            // widths.
            return std::clamp(numbers::toInt(xmiUtils::viewTag(button, element)), 0, screenWidth);
        };
        // A listed name without an element is passed over, and so is one that a button already
        // bears.
        if (button.empty() || screen.find(name)) return;
        screen.buttons.push_back({xmiUtils::getTag(button, "NAME"), xmiUtils::getTag(button, "FUNCTION"),
                                  folder + xmiUtils::getTag(button, "IMAGE"), number("LEFT"), number("TOP"),
                                  number("WIDTH"), number("HEIGHT")});
    });
    return screen;
}

}  // namespace ScreenManager
