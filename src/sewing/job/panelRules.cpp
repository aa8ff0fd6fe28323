#include "sewing/job/panelRules.h"

#include "carriage/control/runState.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/program/Debug.h"
#include "core/program/developerSwitches.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/job/sewingJob.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/zones/zonePlaces.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

#include <algorithm>
#include <map>

namespace panelRules {

namespace {

using Table = std::map<std::string_view, std::string_view>;

int job() {
    return activeJob::state.activeJobType;
}

std::string placementScreenName() {
    const SewParameters& settings = SewParameters::shared();
    if (job() == activeJob::virtualLongarm) return vlSlices::state.placementScreenName;
    if (settings.placementMethod == "Brevant") return "Brevant - Fixed.txt";
    if (settings.placementMethod == "Borders") return "Borders - Placed.txt";
    if (isCentredZone()) return "Zone - Center.txt";
    if (!sewingJob::isZoned() && plotObject::shared().aryA.lines.empty()) return "Select Pattern.txt";
    return settings.placementMethod + " - " + settings.fillMethod + ".txt";
}

std::string enterPlacement() {
    stitchSupport::plotSewnPath(0, 0);
    TsUtilities::showInstructionImage({});
    sewingRun::state.runState = sewingRun::RunState::ready;
    return placementScreenName();
}

std::string resolve(std::string name) {
    if (name == "HOME" || name == "BACK") {
        TsUtilities::showInstructionImage({});
        name = name == "HOME" ? sewingJob::state.homePanel : fpManager::state.backScreen;
    }
    return TsUtilities::mapE2eScreenName(name.empty() || name == "Placement" ? enterPlacement() : name);
}

int resolveUndefinedScreen(const std::string& name) {
    if (name.find('-') != std::string::npos && sewingJob::isZoned()) {
        const std::string zoneScreen = ZoneStatusManager::getZoneScreen();
        const std::size_t dash = zoneScreen.find(" - ");
        if (dash != std::string::npos)
            SewParameters::shared().fillMethod = fileManager::stripExtension(zoneScreen.substr(dash + 3));
        return std::max(fpManager::getIndex(zoneScreen), 0);
    }
    if (EnableHandler::getTrap("RUNASBETA"))
        TsUtilities::tsMessageBox(
            "", "The QI screen '" + name + "' is undefined.\r\nRECOMMENDED - Pause and Single Step!", "OK");
    return 0;
}

std::string_view modeOfJob() {
    switch (job()) {
        case activeJob::singlePattern:
        case activeJob::designerPattern:
        case activeJob::pantographPattern:
        case activeJob::placementScreen:
            return "pattern";
        case activeJob::pantograph:
        case activeJob::quiltLayout:
        case activeJob::zoneProject:
            return "panto";
        case activeJob::virtualLongarm:
            return "vl";
        case activeJob::ruler:
            return "ruler";
        case activeJob::recording:
            return "record";
        case activeJob::placedBorders:
            return "borders";
        case activeJob::zonedTopBorder:
        case activeJob::zonedBottomBorder:
            return "zoned borders";
        default:
            return "exit only";
    }
}

/// Its "##" stands for where the corner of a zone that is to be touched next lies.
std::string withItsPlace(const std::string& text, const std::string& command) {
    static constexpr std::pair<std::string_view, ZoneCorner> corners[] = {{"toplft", ZoneCorner::TL},
                                                                          {"toprgt", ZoneCorner::TR},
                                                                          {"btmrgt", ZoneCorner::BR},
                                                                          {"btmlft", ZoneCorner::BL},
                                                                          {"center", ZoneCorner::TC}};
    if (text.find("##") == std::string::npos) return text;
    for (const auto& [word, corner] : corners)
        if (command.find(word) != std::string::npos)
            return text::replaceAll(text, "##", zonePlaces::describe(currentZone::state.zone, corner));
    return text;
}

}  // namespace

void selectScreen(std::string screenName) {
    auto& state = fpManager::state;
    state.currentScreen = resolve(std::move(screenName));
    const int index = fpManager::getIndex(state.currentScreen);
    state.currentPanelIndex = index >= 0 ? index : resolveUndefinedScreen(state.currentScreen);
    const TsFrontPanel& panel = fpManager::currentPanel();
    state.lastLoadedScreen = panel.fileName;
    const std::string key = currentScreenKey();
    if (key.starts_with("vl ") && panel.tag == "placement") {
        vlSlices::state.placementScreenName = panel.fileName;
        vlSlices::state.preciseAlignPoint.clear();
    }
    state.statusPanelShown = panel.tag != "placement" && !key.starts_with("zone ") &&
                             key != "select pattern" && key != "pull bobbin start" &&
                             key != "e2e start stitching";
}

bool isStopScreen() {
    const frontPanel::Command* command = frontPanel::findCommand(fpManager::currentPanel().button(0).command);
    return command != nullptr && command->isStop;
}

bool isCentredZone() {
    return SewParameters::shared().placementMethod == "Zone" && ZoneSettings::state.placementMode == "CENTER";
}

bool isE2eScreen() {
    return currentScreenKey().starts_with("e2e ");
}

std::string currentScreenKey() {
    return fileManager::stripExtension(fpManager::state.lastLoadedScreen);
}

std::string_view toolbarMode(std::string_view screenName) {
    static const Table modes = {{"VL Precise Placement.txt", "vlsmooth"},
                                {"Sew Resume.txt", "exit only"},
                                {"E2E Repair.txt", "e2e"},
                                {"E2E Paused.txt", "e2e"},
                                {"E2E Start Stitching.txt", "e2e start"},
                                {"E2E Finished.txt", "e2e start"},
                                {"Stop.txt", "hide"},
                                {"Record Stop.txt", "hide"},
                                {"Stop Tie Offs.txt", "hide"},
                                {"Record.txt", "record"},
                                {"Ruler Functions.txt", "ruler"},
                                {"Align Needle.txt", "repair"},
                                {"Finished Brevant", "exit brevant"},
                                {"Sew Pause End Section.txt", "move to next"},
                                {"Pull Bobbin Start.txt", "move to next"},
                                // These belong to a paused run, which another pattern or order would end.
                                {"Pull Bobbin Continue.txt", "e2e"},
                                {"Trace Resume.txt", "e2e"}};
    const auto found = modes.find(screenName);
    return found != modes.end() ? found->second : modeOfJob();
}

std::vector<std::string_view> toolbarWords(std::string_view mode) {
    static const Table lists = {
        {"zoned borders", "exit,settings,showtrims,blocklock,optimize,help,plugins,zone"},
        {"borders", "exit,save,settings,showtrims,blocklock,optimize,help,plugins"},
        {"panto",
         "exit,save,select,settings,showtrims,blocklock,optimize,help,options,plugins,filemenu,zone"},
        {"vl", "exit,save,settings,showtrims,optimize,blocklock,help,options,plugins,filemenu"},
        {"pattern", "exit,save,select,settings,showtrims,optimize,blocklock,help,options,plugins,filemenu"},
        {"record", "exit,save,blocklock,help"},
        {"fabcomp", "help"},
        {"drawingtool", "blocklock,help"},
        {"ruler", "exit,help"},
        {"exit only", "exit"},
        {"exit brevant", "exit,blocklock"},
        {"move to next", "exit,settings,blocklock,help"},
        {"vlsmooth", "exit,blocklock,help,options,plugins"},
        {"repair", "exit,blocklock,drawingtool"},
        {"e2e", "exit,blocklock"},
        {"e2e start", "exit,settings,blocklock,optimize"}};
    const auto found = lists.find(mode);
    if (found == lists.end()) return {};
    std::vector<std::string_view> words = text::split(found->second, ",");
    if (sewingJob::isZoned() || job() == activeJob::placementScreen) std::erase(words, "select");
    if (sewingJob::isZoned() && Utils::getFrameTypeName() == "Hoop") std::erase(words, "save");
    return words;
}

std::string enableMask() {
    const std::string key = currentScreenKey();
    if (key.starts_with("zone border - ")) return BorderPlacing::shared().getZoneBorderEnableList();
    if (!key.starts_with("zone - ")) return {};
    const std::string& enables = ZoneStatusManager::state.buttonEnables;
    const bool beginsRight = key == "zone - down right side" || key == "zone - next left";
    if (enables == "ANCHOR") return beginsRight && !isCentredZone() ? "010000" : "100000";
    if (enables != "SLANT") return "";
    return beginsRight ? "111010" : "111100";
}

std::string nextInstruction() {
    const TsFrontPanel& panel = fpManager::currentPanel();
    // After a power cut nothing can be marked or sewn here.
    if (!TsUtilities::isSafeAreaSet() && !currentScreenKey().starts_with("safe area") && !isStopScreen())
        return "Touch Back: when you come here again, you are asked for the corners of the Safe Area.";
    // What came placed can only be sewn over in the same place here.
    if (job() == activeJob::placementScreen || job() == activeJob::placedBorders) {
        if (currentScreenKey() == "sewing finished")
            return "Trim the threads, then touch Back to sew this in another place.";
        if (panel.tag == "placement" && fpManager::state.rowFinished &&
            !PlacedStitches::shared().haveChangedSinceSewn())
            return settingsAction::state.edgeToEdgeMode
                       ? "This row is sewn: touch Back to go on, or Sew to go over it once more."
                       : "This is sewn: touch Back to sew it in another place, or Sew to go over it once "
                         "more.";
    }
    // The wizard comes to the threads by itself, after the ending stitch.
    if (currentScreenKey() == "e2e finished" && SewParameters::shared().bobbinSteps == "TRUE")
        return "Look along the row, then touch Continue.";
    if (currentScreenKey() == "zone finished" && ZoneStatusManager::isLastZone())
        return "That was the last zone: trim the threads, then touch Next Zone.";
    if (job() == activeJob::virtualLongarm && panel.tag == "placement" && vlSlices::isEmptySlice() &&
        TsUtilities::isPlacementPerformed())
        return "Nothing is sewn in this slice: touch Sew to mark the next one.";
    std::string next = withItsPlace(panel.nextInstruction(), panel.button(panel.nextButton()).command);
    const std::string key = currentScreenKey();
    if (!(key.starts_with("zone - ") || key.starts_with("zone border - ")) ||
        !zoneQuilt::shared().zone(currentZone::state.zone).isEmpty())
        return next;
    if (!TsUtilities::isPlacementPerformed())
        return next + " Nothing is sewn in this zone: you can also choose another one in Zone Manager.";
    return panel.isPrimary(panel.nextButton())
               ? "Nothing is sewn in this zone: touch Sew to mark the next one."
               : next + " Nothing is sewn in this zone, but the next ones are laid by it.";
}

std::vector<int> handleBarButtons() {
    static const std::map<std::string, std::vector<int>, std::less<>> buttonMaps = {
        {"zone - center", {0, 1, 2}},
        {"zone - top left", {0, 1, 4, 3, 6, 7}},
        {"zone - down left side", {0, 1, 4, 3, 6, 7}},
        {"zone - down right side", {1, 0, 3, 4, 6, 7}},
        {"zone - next left", {1, 0, 3, 4, 6, 7}},
        {"zone - next right top", {0, 3, 1, 4, 6, 7}},
        {"zone - next right", {0, 1, 4, 3, 6, 7}},
        {"zone border - bottom left", {2, 3, 5, 4, 0, 1}},
        {"zone border - bottom next", {2, 3, 1, 0}},
        {"zone border - bottom right", {2, 3, 0, 4, 5, 1}},
        {"zone border - bottom", {2, 3, 5, 6, 4, 0, 1, 7}},
        {"zone border - top left", {2, 3, 5, 4, 0, 1}},
        {"zone border - top next", {2, 3, 1, 0}},
        {"zone border - top right", {2, 3, 0, 4, 5, 1}},
        {"zone border - top", {2, 3, 5, 6, 4, 0, 1, 7}},
        {"safe area - top left", {0}},
        {"safe area - bottom right", {0}},
        {"ruler functions", {0, 1}}};
    const auto found = buttonMaps.find(currentScreenKey());
    return found != buttonMaps.end() ? found->second : std::vector<int>();
}

std::string getSafeAreaText() {
    using numbers::toText;
    const float width = sewingValues::state.safeAreaWidth, height = sewingValues::state.safeAreaHeight;
    if (width != 0 && height != 0)
        return "        Safe Area:  " + toText(numbers::roundTo(width, 2)) + " x " +
               toText(numbers::roundTo(height, 2));
    Debug::debugPrint("CALXMAX: " + toText(width) + "   CALYMAX: " + toText(height));
    return "        Safe Area is not set";
}

}  // namespace panelRules
