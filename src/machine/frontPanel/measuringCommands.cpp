// The commands by which the needle measures: the corners of the safe area, and the ruler.
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "machine/carriage/motors.h"
#include "machine/carriage/safeAreaCorners.h"
#include "machine/carriage/SewingView.h"
#include "machine/frontPanel/commands.h"
#include "machine/frontPanel/Ruler.h"
#include "machine/link/linkState.h"

namespace frontPanel {

namespace {

// Without a controller the command does nothing, except in simulation. The corner is set before
// the panel asks for the opposite one.
void takeTopLeftCorner() {
    if (!usbLink::isSimulation() && !usbLink::state.controllerConnected) return;
    rvControlPanelProcs::setOriginTop();
    TsUtilities::showFrontPanel("Safe Area - Bottom Right.txt");
    const std::string instructions =
        fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\safeAreaInstructions.txt)"));
    TsUtilities::showInstructionImage("setSafeArea.bmp", xmiUtils::getTag(instructions, 1));
}

// Builds a button that switches the ruler to one mode and shows image 1 while that mode is on,
// else 0. Both lambdas keep the bare pointer, so mode must outlive the command table, as a string
// literal does.
Command rulerMode(const char* mode) {
    return {.run =
                [mode] {
                    Ruler::shared().measurementMode = mode;
                    TsUtilities::drawMeasurement();
                },
            .imageIndex = [mode] { return Ruler::shared().measurementMode == mode ? 1 : 0; }};
}

// The member pointer lets one function serve both ends. The carriage is asked when the button is
// pressed, not when the table is built.
Command rulerEnd(MyPoint Ruler::*end) {
    return {[end] {
        Ruler::shared().*end = rvControlPanelProcs::getEncoderPositionInInches();
        TsUtilities::drawMeasurement();
    }};
}

void saveMeasurement() {
    // The measurement counts as valid from here on. A ruler opened from the borders stays on the
    // screen.
    Ruler::shared().validMeasurement = true;
    if (Ruler::shared().measurementCaller != "FROMBORDERS") sewingView::shown().closeScreen();
}

void leaveRuler() {
    // Matches none of the three modes, so no mode button shows as active any more.
    Ruler::shared().measurementMode = "cancel";
    sewingView::shown().closeScreen();
}

void leaveRulerForPlacement() {
    if (Ruler::shared().designerRulerFlag) return sewingView::shown().closeScreen();
    TsUtilities::showFrontPanel("Placement");
}

}  // namespace

void addMeasuringCommands(Commands& commands) {
    commands["get safe area top left"] = {takeTopLeftCorner};
    // Both names run the same command.
    commands["get safe area bottom right"] =
        commands["finish safe area"] = {rvControlPanelProcs::setSafeAreaBottom};

    commands["ruler block"] = rulerMode("block");
    commands["ruler quilt width"] = rulerMode("quiltwidth");
    commands["ruler measure"] = rulerMode("tapemeasure");
    commands["ruler start point"] = rulerEnd(&Ruler::startPoint);
    commands["ruler end point"] = rulerEnd(&Ruler::endPoint);
    commands["ruler save"] = {saveMeasurement};
    commands["ruler exit"] = {leaveRuler};
    commands["ruler placement"] = {leaveRulerForPlacement};
}

}  // namespace frontPanel
