// The commands by which the needle measures: the corners of the safe area, and the ruler.
#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/safeAreaCorners.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"

namespace frontPanel {

namespace {

// The number picks the tag whose text is shown beside the picture: 0 asks for the top left corner
// and 1 for the bottom right. The file is read again at each call, so nothing is kept between the
// two corners.
void askForCorner(std::string_view screen, int instruction) {
    TsUtilities::showFrontPanel(screen);
    const std::string instructions =
        fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\safeAreaInstructions.txt)"));
    TsUtilities::showInstructionImage("setSafeArea.bmp", xmiUtils::getTag(instructions, instruction));
}

// The origin is set before the page for the other corner opens, so the top left corner comes
// first. Without a carriage neither happens, and the quilter stays on the same page.
void takeTopLeftCorner() {
    if (TsUtilities::lacksCarriage()) return;
    rvControlPanelProcs::setOriginTop();
    askForCorner("Safe Area - Bottom Right.txt", 1);
}

// Without the link, the place of the carriage would be the one that was read last.
void takeBottomRightCorner() {
    if (TsUtilities::lacksCarriage() || !rvControlPanelProcs::locateNeedle()) return;
    rvControlPanelProcs::setSafeAreaBottom();
    // With no lines loaded there is no placement to undo, so the new corner is stored and the page
    // stays as it is.
    if (!TsUtilities::isSafeAreaSet() || plotObject::shared().aryA.lines.empty()) return;
    // A job that was waiting for the corners has been cut for another area, and placed from another origin.
    TsUtilities::setPlacementPerformed(false);
    // For a type other than "FIXED" the placement is worked out anew here and the screen stays
    // open. A "FIXED" one has to be placed again, so the quilter is told and the screen closes.
    if (PlacementManager::placementType() != "FIXED") {
        rvQuiltTransformations::updatePlacement();
        return;
    }
    TsUtilities::tsMessageBox("", "The Safe Area is another one now, so the pattern has to be placed anew.",
                              "OK");
    // Set before the screen closes, so that it already holds while closing is under way.
    safeArea::state.hasEndedPlacement = true;
    sewingView::shown().closeScreen();
}

// The pointer itself is captured, not a copy of the text, so the mode must outlive the command, as
// a string literal does. The image is 1 for the mode now in force and 0 for the others.
Command rulerMode(const char* mode) {
    return {.run =
                [mode] {
                    Ruler::shared().measurementMode = mode;
                    TsUtilities::drawMeasurement();
                },
            .imageIndex = [mode] { return Ruler::shared().measurementMode == mode ? 1 : 0; }};
}

// The pointer to member lets one function serve both ends of the ruler. When the needle cannot be
// located, the end keeps its earlier place and the measurement is drawn with that.
Command rulerEnd(MyPoint Ruler::*end) {
    return {[end] {
        if (const auto needle = rvControlPanelProcs::locateNeedle()) Ruler::shared().*end = *needle;
        TsUtilities::drawMeasurement();
    }};
}

void saveMeasurement() {
    Ruler::shared().validMeasurement = true;
    // For the caller "FROMBORDERS" the screen stays open, and the flag above is the whole effect.
    if (Ruler::shared().measurementCaller != "FROMBORDERS") sewingView::shown().closeScreen();
}

// As "cancel" is none of the modes that the ruler buttons set, it can be told from a real choice.
void leaveRuler() {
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
    commands["get safe area bottom right"] = commands["finish safe area"] = {takeBottomRightCorner};
    commands["safe area again"] = {[] { askForCorner("Safe Area - Top Left.txt", 0); }};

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
