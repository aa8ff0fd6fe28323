/*
 * Drives the carriage to points, makes single stitches and hands a row to the sewing screen for
 * the edge-to-edge wizard. A Drive spans one touch: its cover can set the stop request in
 * carriageMove, and its steps look at that request before and after they work. The request is
 * shared state, so it is cleared when a Drive begins, when it ends and once the sewing screen has
 * returned. A row goes to that screen through activeJob, plotObject and handOver; the outcome is
 * read back from plotObject, sewingRun and fpManager.
 */
#include "panto/edgeToEdge/wizardMachine.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "online/analytics/Analytics.h"
#include "panto/edgeToEdge/WizardRow.h"
#include "panto/edgeToEdge/WizardView.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"
#include "platform/clock.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "ui/launchers.h"

#include <QScopedValueRollback>

#include <algorithm>

using MachineUniqueHandler::runScript;
using usbCommands::sendUsbCommand;

namespace wizardMachine {

namespace {

void releaseMachine() {
    // The plain command is sent only when the script returns nothing; taking the machine back
    // below follows the same rule.
    if (runScript("RELEASEMACHINE").empty()) sendUsbCommand("SM EXIT");
    TsUtilities::tsMessageBox("",
                              "You now have manual control of your sewing machine.\r\n\r\n"
                              "Touch 'OK' for the software to re-take control.",
                              "OK");
    if (runScript("GETMACHINE").empty()) sendUsbCommand("SM ENTER");
}

}  // namespace

Drive::Drive(WizardView& screen, std::string_view whatHappens)
    : view(screen), cover(whatHappens, carriageMove::requestStop) {
    // A request left from before would end the first move or stitch of this touch at once.
    carriageMove::clearStop();
}

Drive::~Drive() {
    // Sent while the request stands, it drops the moves that are still waiting.
    if (carriageMove::isStopped())
        sendUsbCommand("STITCH LENGTH RV ONLY", numbers::toText(SewParameters::shared().stitchesPerInch()));
    carriageMove::clearStop();
}

bool Drive::moveToPoint(MyPoint target) {
    const auto& area = sewingValues::state;
    // In a safe area 20 wide and 10 high, a target of (25, -1) becomes (20, 0).
    target = {std::clamp(target.x, 0.0F, area.safeAreaWidth),
              std::clamp(target.y, 0.0F, area.safeAreaHeight)};
    platform::sleep(250);
    // The order matters: a stop during the pause skips calibration as well as the move, and the
    // target is converted to machine units only once calibration has succeeded.
    const bool wasSent =
        !carriageMove::isStopped() && rvCalibrate::ensureCalibrated() &&
        carriageMove::driveTo(rvCalibrate::toMachineUnits(target), carriageMove::Scripts::without,
                              [this](MyPoint place) { view.trackMoveLine(place); });
    if (wasSent) motors::waitForRest();
    // An empty place goes to the view even if no move was sent, so no line is left standing after
    // a failure.
    view.trackMoveLine({});
    // Failed calibration or a move that could not be sent gives false too, not just a stop.
    return wasSent && !carriageMove::isStopped();
}

bool Drive::singleStitch() {
    // Time to see it, where no machine is heard.
    const int pause = usbLink::isSimulation() ? 500 : 0;
    platform::sleep(pause);
    if (carriageMove::isStopped()) return false;
    // Unqualified, the name would find the member function, which takes no argument.
    wizardMachine::singleStitch(view);
    platform::sleep(pause);
    // False can follow a stitch that was made; it tells the caller not to go on.
    return !carriageMove::isStopped();
}

void singleStitch(WizardView& view) {
    if (usbLink::isSimulation()) view.blinkCursor();
    rvControlPanelProcs::makeSingleStitch(false);
}

Sewn sewRowInQuiltingInterface(WizardRow& row) {
    using PointListUtils::pointArrayToList;
    // Checked before the machine or any shared state is touched.
    if (row.stitchPath().empty() || !Utils::screens.sewing) return Sewn::nothing;
    sendUsbCommand("SM ENTER");
    platform::sleep(100);
    activeJob::state.activeJobType = activeJob::placementScreen;
    plotObject::shared().loadPointsList("a", pointArrayToList(row.stitchPath()));
    const auto& corners = row.box.getBoxCoords();
    handOver::state.placedBoxCoords = pointArrayToList({corners.begin(), corners.end()});
    handOver::state.placedBoxType = "Four Points";

    // Holds until this function returns by whichever way, then the earlier value comes back.
    const QScopedValueRollback wizardSewing(settingsAction::state.edgeToEdgeMode, true);
    Utils::screens.sewing();
    carriageMove::clearStop();
    // Read only now, because the stitches may have been put in another order while the screen was
    // open.
    const plotObject& plot = plotObject::shared();
    const auto& stitches = plot.stitchAry.lines;
    if (!stitches.empty())
        row.setStitches(linesToPath(plot.aryA.lines), {stitches.front().start(), stitches.back().end()});
    // Whoever has only looked at the row again has it where it was sewn.
    if (sewingRun::hasSewn()) row.alignTo(sewingRun::alignment());
    // Whoever leaves by "Back" after the last stitch has finished the row, too.
    if (fpManager::state.rowFinished || sewingRun::state.runState == sewingRun::RunState::finished)
        return Sewn::toTheEnd;
    return sewingRun::hasSewn() ? Sewn::partly : Sewn::nothing;
}

void showToolBox() {
    const std::string choice = Utils::showChoiceDialog("Release Carriage,Release Machine", "Tool Box");
    if (choice == "Release Carriage") rvControlPanelProcs::disengageMotors();
    if (choice == "Release Machine") releaseMachine();
    Analytics::add("E2E:Toolbox_comboresult");
}

}  // namespace wizardMachine
