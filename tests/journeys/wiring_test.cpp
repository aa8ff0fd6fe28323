/*
 * Starts the program, waits for its main window and then checks that a list of pointers and
 * callbacks, through which lower modules call windows and tools above them, has been filled. The
 * list is a map from each slot's source text to whether it is set, so a failure names the slot. It
 * is built inside a queued step, once the window is there, and so sees the slots as the running
 * program has them.
 */
#include "carriage/control/CarriageLink.h"
#include "carriage/link/ControllerReply.h"
#include "core/asking/fileDialog.h"
#include "help/panel/HelpPanel.h"
#include "io/imports/ImpExp.h"
#include "io/imports/moduleinterfaces.h"
#include "journeys/Journey.h"
#include "machines/MachineUniqueHandler.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/plot/plotObject.h"
#include "platform/http.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/zones/zoneDialogs.h"
#include "ui/launchers.h"
#include "ui/toolTips.h"
#include "zones/holder/designTransfer.h"

#include <map>

namespace {

// The text of the expression becomes the key, such as "HelpPanel::manager", so it always matches
// the slot that was tested. Comparing with nullptr works for plain pointers and for std::function,
// which equals nullptr while it is empty.
#define SLOT_IS_FILLED(slot) std::pair(#slot, (slot) != nullptr)

/// Every place through which a floor reaches what stands above it for the whole run.
std::map<std::string, bool> allSlots() {
    // A slot that is not listed here goes unchecked, so a new one needs its own line. A slot
    // listed twice would do no harm, as the map keeps one entry per name.
    return {
        SLOT_IS_FILLED(carriageLink::state.link),
        SLOT_IS_FILLED(ControllerReply::hooks.handleBarButton),
        SLOT_IS_FILLED(ControllerReply::hooks.noteSewOnReply),
        SLOT_IS_FILLED(ControllerReply::hooks.recordDraw),
        SLOT_IS_FILLED(endPointFlow::dialogs.adjustPoints),
        SLOT_IS_FILLED(endPointFlow::dialogs.nudgePanel),
        SLOT_IS_FILLED(endPointFlow::dialogs.pickPoint),
        SLOT_IS_FILLED(fileDialog::windows.batchImport),
        SLOT_IS_FILLED(fileDialog::windows.fileAccess),
        SLOT_IS_FILLED(frontPanel::screens.basteBox),
        SLOT_IS_FILLED(HelpPanel::manager),
        SLOT_IS_FILLED(ImpExp::state.optimize),
        SLOT_IS_FILLED(kpxFormat::state.askForHeader),
        SLOT_IS_FILLED(MachineUniqueHandler::state.machine),
        SLOT_IS_FILLED(moduleinterfaces::state.showDesigner),
        SLOT_IS_FILLED(platform::waitWindow.show),
        SLOT_IS_FILLED(toolTips::shared.isSimulation),
        SLOT_IS_FILLED(Utils::screens.afterPlacementTools),
        SLOT_IS_FILLED(Utils::screens.connecting),
        SLOT_IS_FILLED(Utils::screens.debugLog),
        SLOT_IS_FILLED(Utils::screens.help),
        SLOT_IS_FILLED(Utils::screens.lettering),
        SLOT_IS_FILLED(Utils::screens.machineParameters),
        SLOT_IS_FILLED(Utils::screens.plotTester),
        SLOT_IS_FILLED(Utils::screens.preferences),
        SLOT_IS_FILLED(Utils::screens.scriptRunner),
        SLOT_IS_FILLED(Utils::screens.settings),
        SLOT_IS_FILLED(plotObject::shared().blockScaling),
        SLOT_IS_FILLED(Utils::screens.pictureCropper),
        SLOT_IS_FILLED(Utils::screens.sewing),
        SLOT_IS_FILLED(designTransfer::state.window),
        SLOT_IS_FILLED(plotObject::shared().designZones),
        SLOT_IS_FILLED(zoneDialogs::screens.markNextZone),
        SLOT_IS_FILLED(zoneDialogs::screens.placeDesignedPattern),
        SLOT_IS_FILLED(zoneDialogs::screens.zoneManager),
    };
}

}  // namespace

TEST_F(Journey, findsNoSlotEmpty) {
    expectWindow("frmMaster");
    then([] {
        // EXPECT rather than ASSERT lets the loop go on, so one run names all the empty slots.
        for (const auto& [name, isFilled] : allSlots())
            EXPECT_TRUE(isFilled) << name << " is empty: see shell/Wiring.cpp";
    });
    go();
}
