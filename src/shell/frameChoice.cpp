#include "shell/frameChoice.h"

#include "core/asking/messageBox.h"
#include "core/program/globalParmHolder.h"
#include "core/records/ListModule.h"
#include "core/text/text.h"
#include "machines/quiltingFrame.h"
#include "shell/frmSelectFrame.h"
#include "ui/launchers.h"
#include "zones/model/ZoneSettings.h"

namespace {

constexpr std::string_view otherFrame = "Other";

/// Where the product is sold with one kind of frame only, there is nothing to ask.
bool hasOnlyKind() {
    return EnableHandler::getFrameStyle() == Utils::getFrameTypeName();
}

/// Asks for its kind alone. The frame is named by that then.
void chooseFrameType() {
    const bool isFirst = Utils::getFrameType().empty();
    if (!hasOnlyKind()) {
        frmSelectFrame form;
        form.showModal();
        if (!form.wasChosen) return;
    }
    const std::string type = Utils::getFrameType();
    globalParmHolder::addVar("FRAMETYPE", type);
    globalParmHolder::addVar("FRAMENAME", type);
    if (isFirst) ZoneSettings::setFrameDefaults();
}

}  // namespace

void Utils::selectFrame() {
    // What is in memory is stored afterwards: the frame in use, when no other is chosen.
    frameNames("PRESERVE");
    const std::string names = quiltingFrame::offeredNames();
    if (names.empty()) return chooseFrameType();
    const std::string items = text::replaceAll(names, "*", "") + "," + std::string(otherFrame);
    const std::string chosen = showChoiceDialog(items, "Select Your Quilting Frame");
    if (chosen == otherFrame) return chooseFrameType();
    if (!ListModule::isInList(items, chosen, ",")) {
        if (frameNames("GETNAME").empty()) TsUtilities::tsMessageBox("", "You must select a frame.", "OK");
        return;
    }
    globalParmHolder::addVar("FRAMENAME", chosen);
    globalParmHolder::addVar("FRAMETYPE", ListModule::isInList(names, "*" + chosen, ",") ? "HOOP" : "SCROLL");
}
