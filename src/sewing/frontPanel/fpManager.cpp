/*
 * Reads the front-panel screens from the installed folder, finds them by a simplified name, and
 * works out what their buttons offer and show. Everything goes by the shared fpManager::state: the
 * current index picks a screen, its button gives a command word, and the command table answers for
 * that word. The list has to be filled by initFpScreens first; until then, look-ups by name give
 * -1 and the current screen is an empty one.
 */
#include "sewing/frontPanel/fpManager.h"

#include "core/files/Defines.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/FrontPanelView.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/ZonePlacing.h"
#include "ui/ImageLoader.h"

#include <algorithm>

namespace fpManager {

namespace {

// Lower case comes first, so that ".TXT" is cut as well. "Select Pattern.txt" and "selectpattern"
// both end as "selectpattern".
std::string keyOf(std::string_view screenName) {
    std::string key = text::lowerCase(screenName);
    if (key.ends_with(".txt")) key.resize(key.size() - 4);
    std::erase(key, ' ');
    return key;
}

}  // namespace

void initFpScreens() {
    const std::string folder = Defines::installed(R"(supt\resources\TsScreens\)");
    auto& screens = state.fpScreens;
    screens.clear();
    for (const std::string& file : fileManager::getFolderContents(folder).files)
        screens.emplace_back(file, fileManager::readTextFile(folder + file));
    // Stable, so that the other screens keep the order of the folder listing behind this one.
    std::ranges::stable_partition(
        screens, [](const TsFrontPanel& screen) { return screen.fileName == "Select Pattern.txt"; });
    state.currentPanelIndex = 0;
}

int getIndex(std::string_view screenName) {
    const std::string key = keyOf(screenName);
    const auto found = std::ranges::find_if(
        state.fpScreens, [&](const TsFrontPanel& screen) { return keyOf(screen.fileName) == key; });
    return found != state.fpScreens.end() ? static_cast<int>(found - state.fpScreens.begin()) : -1;
}

TsFrontPanel& currentPanel() {
    static TsFrontPanel none;
    // A negative index becomes a huge unsigned number, so the one comparison below catches both
    // ends.
    const auto index = static_cast<std::size_t>(state.currentPanelIndex);
    return index < state.fpScreens.size() ? state.fpScreens[index] : none;
}

std::string fpPath(std::string_view file) {
    return ImageLoader::basePath() + R"(TsImages\)" + std::string(file);
}

bool isOffered(int buttonIndex) {
    const TsFrontPanel& panel = currentPanel();
    // A word that is not in the table still counts as offered if the button exists, and so does a
    // command without an isOffered function.
    const frontPanel::Command* command = frontPanel::findCommand(panel.button(buttonIndex).command);
    return panel.hasButton(buttonIndex) &&
           (command == nullptr || !command->isOffered || command->isOffered());
}

}  // namespace fpManager

void frontPanel::restartAllSteps() {
    for (TsFrontPanel& screen : fpManager::state.fpScreens)
        screen.restartSteps();
}

namespace TsUtilities {

void setButtonImage(int buttonIndex, int imageIndex) {
    const int button = buttonIndex == -1 ? fpManager::state.currentButtonIndex : buttonIndex;
    fpManager::currentPanel().setImageIndex(
        button, imageIndex == -1 ? fpManager::state.rememberedImageIndex : imageIndex);
    frontPanelView::shown().loadButtonImage(button);
}

void refreshButtonStates() {
    TsFrontPanel& panel = fpManager::currentPanel();
    // Has to come before the pictures, which are then chosen for the restarted steps.
    if (panel.tag == "placement" && !isPlacementPerformed()) panel.restartSteps();
    for (int i = 0; i < TsFrontPanel::buttonCount; ++i) {
        const frontPanel::Command* command = frontPanel::findCommand(panel.button(i).command);
        if (command != nullptr && command->imageIndex) setButtonImage(i, command->imageIndex());
    }
}

void updateZoneLockButtons(std::string_view command, std::string_view state) {
    ZonePlacing::shared().setZoneLocks(command, state);
    refreshButtonStates();
}

// "Pen,Ruler" gives "2175:615:Pen:Pen.bmp,2175:615:Ruler:Ruler.bmp": the name serves as caption
// and as picture file.
std::string makeToolBoxItems(std::string_view names) {
    std::vector<std::string> items;
    for (const std::string_view name : text::split(names, ","))
        items.push_back("2175:615:" + std::string(name) + ":" + std::string(name) + ".bmp");
    return text::join(items, ",");
}

}  // namespace TsUtilities
