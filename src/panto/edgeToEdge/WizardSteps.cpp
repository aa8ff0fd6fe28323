/*
 * Runs the edge-to-edge wizard as a state machine whose state is the name of the page on show,
 * held by WizManager. Function words from the buttons enter at doWizardFunction, and many end in
 * goToNextStep, which picks the next page from the present one and the row's data. showStep loads
 * it and readies the row, motors and stitch mode. handOverRow makes the stitches that sewRow
 * needs. After sewing, a plan of marks is worked off, leading to a new row, a move of the fabric
 * or the end of the quilt. Flags keep what the page name cannot tell.
 */
#include "panto/edgeToEdge/WizardSteps.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/safeAreaCorners.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/settingsAction.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "machines/quiltingFrame.h"
#include "machines/SewParameters.h"
#include "online/analytics/Analytics.h"
#include "panto/edgeToEdge/wizardMachine.h"
#include "panto/edgeToEdge/WizardView.h"
#include "pattern/activeJob.h"
#include "sewing/frontPanel/fpManager.h"
#include "ui/launchers.h"
#include "ui/wizard/WizManager.h"
#include "zones/model/ZoningParms.h"

#include <algorithm>

using rvControlPanelProcs::disengageMotors;
using TsUtilities::tsMessageBox;
using wizardMachine::Drive;
using Mark = WizardRow::Mark;
using Next = PantoBox2point::Next;

namespace {

void tell(const std::string& message) {
    tsMessageBox("", message, "OK");
}

bool hasBobbinSteps() {
    return SewParameters::shared().bobbinSteps == "TRUE";
}

bool hasHoopFrame() {
    return text::equalIgnoringCase(Utils::getFrameTypeName(), "hoop");
}

// The names have to be the ones that isMarkPage lists, and backFromMarking compares them with the
// page on show to find out which mark it stands on.
std::string pageOf(Mark mark) {
    return mark == Mark::end ? "markendpoint" : mark == Mark::right ? "markrightcorner" : "markleftcorner";
}

// The callback holds the view by reference, so it must not be kept longer than the view lives.
WizardRow::ShowProgress progressOn(WizardView& view) {
    return [&view](std::string_view text, int percent) { view.showProgress(text, percent); };
}

}  // namespace

// Compares whole names and minds upper and lower case; doWizardFunction lowers its words before
// they get here.
bool WizardSteps::isOneOf(std::string_view page, std::initializer_list<std::string_view> pages) {
    return std::ranges::find(pages, page) != pages.end();
}

bool WizardSteps::isMarkPage(std::string_view page) {
    return isOneOf(page, {"markleftcorner", "markrightcorner", "markendpoint"});
}

// Showing one of these pages forgets the design, see prepareStep, so showStep asks first if a
// quilt is begun. The prefix takes in the rail and the hoop variants of both corners.
bool WizardSteps::isSetupPage(std::string_view page) {
    return page == "home" || page == "fabricfit" || page.starts_with("setsafearea");
}

// From page to page

void WizardSteps::start() {
    WizManager::backStepClear();
    SewParameters::shared().readRvPreferences("rvPreferences");
    // On a second start this ends the settings object of the earlier run before it makes a new
    // one.
    sewSettings.emplace();
    carriageMove::clearStop();
    goHome();
}

// A "Yes" also clears isQuiltBegun. That is why goHome can ask here and then call showStep, which
// asks again for a setup page, without a second question reaching the user.
bool WizardSteps::mayForgetQuilt() {
    if (isQuiltBegun && tsMessageBox("",
                                     "Your quilt is not finished yet. Its design, height, spacing\r\n"
                                     "and edges will be forgotten. Do you wish to proceed?",
                                     "Yes,No") != "Yes")
        return false;
    isQuiltBegun = false;
    return true;
}

void WizardSteps::goHome() {
    if (!mayForgetQuilt()) return;
    row.isOnHoop = hasHoopFrame();
    showStep("home", false);
}

// The steps depend on their order: the question comes before anything changes, the old page name
// is read before loadPage, and prepareStep changes the row before the drawing is refreshed. With
// recordBack, the page being left becomes the target of "Back" from the new one. Ways that lead
// backwards pass false, or two pages would name each other and "Back" would go round in a circle.
void WizardSteps::showStep(const std::string& page, bool recordBack) {
    if (isSetupPage(page) && !mayForgetQuilt()) return;
    const std::string before = WizManager::pagename();
    if (recordBack && before != page) WizManager::backStepSet(page, before);
    // A stitch counts for one page, so that a second mark cannot be passed on the strength of the
    // stitch made at the first.
    hasStitched = false;
    view.loadPage(page);
    prepareStep(page);
    view.redrawPlacement();
    // On a mark the carriage has to stay where it was driven.
    if (!isMarkPage(page)) disengageMotors();
    const bool makesStitches = isMarkPage(page) || page.starts_with("bobbin");
    makesStitches ? usbCommands::sendUsbCommand("SM ENTER") : usbCommands::sendUsbCommand("SM EXIT");
    view.pageShown();
}

// Runs on each showing of a page, also when "Back" leads there. Returning to a zones page or to
// "edgesset" therefore sets the edges up afresh, and returning to "placepanto" fills the box with
// repeats again.
void WizardSteps::prepareStep(std::string_view page) {
    if (isSetupPage(page)) row.forgetDesign();
    if (page.starts_with("zones")) row.box.setClipLine("ALL");
    if (page == "edgesset") row.box.setClipLine("INIT", 4, row.positionCode);
    if (page == "placepanto") row.placeRepeats();
}

void WizardSteps::showZones(bool recordBack) {
    showStep(row.isOnHoop ? "zoneshoop" : "zonesrails", recordBack);
}

// The row is emptied before the page is shown, because prepareStep places repeats in the box as it
// finds it.
void WizardSteps::showNewRow() {
    row.startNewRow();
    showStep("placepanto");
}

// The tests are tried from top to bottom, and the first that fits decides. A page whose check
// fails falls through to the isMarkPage test and stays on show, as "sizepattern" does when
// checkHeightAndSpacing returns false.
void WizardSteps::goToNextStep() {
    const std::string page = WizManager::pagename();
    if (page == "home") {
        // Set again here because the frame type may have changed since goHome read it. A hoop
        // frame goes on to "fabricfit", where the words "hoopfit" and "railfit" can still change
        // the choice.
        row.isOnHoop = hasHoopFrame();
        return showStep(row.isOnHoop ? "fabricfit" : "setsafearealt");
    }
    if (page == "fabricfit") return showStep(row.isOnHoop ? "setsafearealthoop" : "setsafearealt");
    if (page == "setsafearealt") return showStep("setsafearearb");
    if (page == "setsafearealthoop") return showStep("setsafearearbhoop");
    if (page.starts_with("setsafearearb")) return showStep("selectpattern");
    if (page == "selectpattern") return showStep("sizepattern");
    if (page == "sizepattern" && row.checkHeightAndSpacing(WizardRow::Check::size))
        return showStep("spacepanto");
    if (page == "spacepanto" && row.checkHeightAndSpacing(WizardRow::Check::spacing)) return showZones(true);
    // Has to stand before the general test for zones pages: on a hoop the position "qm" goes
    // straight to placing, while other positions go through "edgesset" first.
    if (page == "edgesset" || (page == "zoneshoop" && row.positionCode == "qm")) return showNewRow();
    if (page.starts_with("zones")) return showStep("edgesset");
    if (page == "placepanto") return hasBobbinSteps() ? showStep("bobbinstart") : sewRow();
    if (page == "bobbinend") return startMarking();
    if (!isMarkPage(page)) return;
    // hasStitched is set by the single stitch on this page. Without it the user is held here with
    // the message below.
    if (hasStitched) return nextMarkStep();
    tell("You must mark your placement by tapping\r\n'Single Stitch' in order to proceed.");
}

// "bobbinend" goes back to the sewing screen whatever was recorded. Mark pages need a recorded
// step too, but then find their own way in backFromMarking. From "placepanto" the way is direct if
// it was reached from "edgesset"; otherwise the user is asked.
void WizardSteps::goBack() {
    const std::string page = WizManager::pagename();
    if (page == "bobbinend") return sewRow();
    const std::string backStep = WizManager::backStepGet(page);
    if (backStep == "NOT FOUND") return;
    if (isMarkPage(page)) return backFromMarking();
    if (page != "placepanto" || backStep == "edgesset") return showStep(backStep, false);
    const std::string answer =
        tsMessageBox("",
                     "Your prior placement has now been reset\r\nso you cannot go back and mark it.\r\n\r\n"
                     "Would you like to change the quilt \r\ntop edges?",
                     "No,Yes");
    if (answer != "Yes") return;
    // The page may never have been shown: a part in the middle of the quilt passes it by.
    WizManager::backStepSet("edgesset", row.isOnHoop ? "zoneshoop" : "zonesrails");
    showStep("edgesset", false);
}

// On a hoop, for example, "placepanto" gives "placepanto_hoop_top.txt" for a top row and
// "placepanto_hoop_next.txt" for others, and "edgesset" gives "edgessethoop.txt". The three mark
// pages share one text per kind of frame.
std::string WizardSteps::helpFileName() const {
    const std::string page = WizManager::pagename(), frameKind = row.isOnHoop ? "hoop" : "rail";
    if (page == "placepanto") return "placepanto_" + frameKind + (row.isTopRow ? "_top.txt" : "_next.txt");
    if (isMarkPage(page)) return "mark_" + frameKind + ".txt";
    return page + (page == "edgesset" && row.isOnHoop ? "hoop.txt" : ".txt");
}

// The function words

void WizardSteps::doWizardFunction(std::string_view word) {
    Analytics::add("E2E:" + std::string(word));
    const std::string key = text::lowerCase(word);
    if (!runPageWord(key) && !runRowWord(key) && !runMachineWord(key))
        tell("Create a Wizard Function for '" + std::string(word) + "'.");
}

bool WizardSteps::runPageWord(std::string_view word) {
    if (isOneOf(word, {"setsafearealthoop", "markdone", "setpantospacing", "whatsnext", "startwizard"})) {
        goToNextStep();
    } else if (word == "hoopfit" || word == "railfit") {
        row.isOnHoop = word == "hoopfit";
        goToNextStep();
    } else if (word == "safetl" || word == "saferb") {
        markSafeAreaCorner(word == "safetl" ? "TOPLFT" : "BTMRGT");
    } else if (word == "sizepattern") {
        row.hasDesign() ? goToNextStep() : tell("You must first select a design.");
    } else if (word == "placeandstitch") {
        row.box.edgesDone() ? goToNextStep() : tell("You must first set all of the edge points.");
    } else if (word == "placepanto" || word == "placepattern") {
        showStep(word == "placepanto" ? "placepanto" : "selectpattern");
    } else if (word == "gohome") {
        goHome();
    } else if (word == "settings") {
        view.openStitchSettings();
    } else {
        // These words are known but do nothing here. Returning true for them keeps
        // doWizardFunction from reporting them as unknown.
        return isOneOf(word, {"loadfabric", "markplacement", "doneloadingfabric", "picapattern", "setzones",
                              "goplaceit", "spi", "micro", "markleft", "setfabric", "markendpoint"});
    }
    return true;
}

bool WizardSteps::runRowWord(std::string_view word) {
    constexpr std::string_view cornerWords[] = {"swlt", "swrt", "swrb", "swlb"};
    if (word == "picpattern" || word == "selectpattern") {
        selectPattern();
    } else if (WizardRow::isPositionCode(word)) {
        choosePosition(word);
    } else if (word == "selectzone") {
        setEdgeCorner(4);
        goToNextStep();
    } else if (word == "clearedges") {
        setEdgeCorner(4);
    } else if (const auto corner = std::ranges::find(cornerWords, word); corner != std::end(cornerWords)) {
        // A corner's word ends with the letters of its two edges.
        if (namesEdge(row.positionCode, word.substr(2)))
            setEdgeCorner(static_cast<int>(corner - cornerWords));
    } else if (isOneOf(word, {"resetedges", "resetpattern", "resetpanto"})) {
        if (word == "resetedges") row.box.setClipLine("INIT", 4, row.positionCode);
        if (word == "resetpattern") row.resetPattern();
        if (word == "resetpanto") row.startNewRow();
        // Elsewhere the repeats can wait, since prepareStep places them when "placepanto" is
        // shown.
        if (WizManager::pagename() == "placepanto") row.placeRepeats();
        view.redrawPlacement();
    } else {
        return false;
    }
    return true;
}

bool WizardSteps::runMachineWord(std::string_view word) {
    if (word == "pullbobbinstart" || word == "gotoqi") {
        // The page changes only if the row could be handed over; otherwise the user stays where
        // the placement can be corrected.
        if (handOverRow()) goToNextStep();
    } else if (word == "quiltpattern" || word == "rovanta") {
        sewRow();
    } else if (word == "movetostart" || word == "startingstitch") {
        goToStart(word == "startingstitch");
    } else if (word == "bobbinendsinglestitch") {
        bobbinEndStitch();
    } else if (word == "singlestitch") {
        // True means that the word is known, not that a stitch was made; false would bring up the
        // message about an unknown word.
        if (TsUtilities::lacksCarriage()) return true;
        carriageMove::clearStop();
        wizardMachine::singleStitch(view);
        hasStitched = true;
        disengageMotors();
    } else if (word == "disengage") {
        disengageMotors();
    } else if (word == "redostart") {
        usbCommands::sendUsbCommand("SM ENTER");
        goToNextStep();
    } else {
        return false;
    }
    return true;
}

// Before the first row

void WizardSteps::markSafeAreaCorner(std::string_view corner) {
    if (TsUtilities::lacksCarriage()) return;
    const bool isSimulated = usbLink::isSimulation();
    if (corner == "TOPLFT") {
        if (isSimulated) TsUtilities::readWriteSafeArea("INIT");
        isSimulated ? TsUtilities::enterSafeAreaWidth() : rvControlPanelProcs::setOriginTop();
        return showStep(row.isOnHoop ? "setsafearearbhoop" : "setsafearearb");
    }
    isSimulated ? TsUtilities::enterSafeAreaHeight() : USBUtils::setSafeAreaCorner("BOTTOM");
    if (TsUtilities::isSafeAreaSet()) {
        ZoningParms::init();
        return showStep("selectpattern");
    }
    tell("You must set the Safe Area in order to proceed.");
    showStep(row.isOnHoop ? "setsafearealthoop" : "setsafearealt", false);
}

void WizardSteps::selectPattern() {
    Defines::setFileDialogMode(fileDialog::readEdgeToEdge);
    const std::string path = fileDialog::show();
    // A cancelled dialog leaves the present design as it is.
    if (path.empty() || !fileManager::fileExists(path)) return;
    row.readPattern(path, progressOn(view));
    view.redrawPlacement();
}

// The code has to be stored before the other calls: the box mode goes by it, and goToNextStep
// compares it with "qm" to decide whether the edges are skipped.
void WizardSteps::choosePosition(std::string_view code) {
    row.positionCode = code;
    row.isTopRow = namesEdge(code, "t");
    row.setBoxModeForPosition();
    goToNextStep();
}

void WizardSteps::setEdgeCorner(int index) {
    // Indexes 0 to 3 stand for single corners; 4, which the words "selectzone" and "clearedges"
    // pass, means all of them.
    row.box.setClipLine(index < 4 ? "SET" : "ALL", index);
    view.redrawPlacement();
}

bool WizardSteps::tapOnDrawing(MyPoint touch, float radius) {
    const std::string page = WizManager::pagename();
    if (!isOneOf(page, {"edgesset", "placepanto"}) || TsUtilities::lacksCarriage()) return false;
    if (page == "edgesset") {
        if (!row.box.moveEdgePoint(touch, radius)) return false;
    } else {
        if (!row.box.placePantoPoint(touch, radius, row.getPatternHeight())) return false;
        // The tap has changed the box, so the repeats that fill it are placed anew before the
        // drawing is refreshed.
        row.placeRepeats();
    }
    view.redrawPlacement();
    return true;
}

// Sewing a row

bool WizardSteps::isRowMissing() const {
    if (!row.stitchPath().empty()) return TsUtilities::lacksCarriage();
    tell(row.hasDesign() ? "There is nothing to stitch." : "You must first select a pattern.");
    return true;
}

bool WizardSteps::handOverRow() {
    if (!row.box.placementDone()) {
        tell("You cannot proceed until you have\r\nfinished placing your design.");
        return false;
    }
    if (row.box.outOfSafeArea(row.rowSpacing(), row.positionCode, row.placedPointList())) return false;
    // The machine is got ready for the kind of job that stands here.
    activeJob::state.activeJobType = activeJob::placementScreen;
    if (!usbLink::isSimulation() && Utils::screens.connecting && !Utils::screens.connecting(true))
        return false;
    // Must come before prepareRowStitches, because isPrepared compares the placement with the one
    // the present stitches were made from. An unchanged row stays marked as sewn; one that was
    // moved, or emptied by startNewRow, counts as unsewn.
    isRowSewn &= row.isPrepared();
    const bool isReady = row.prepareRowStitches(progressOn(view));
    view.redrawPlacement();  // with the page's own hint in place of the progress
    return isReady;
}

void WizardSteps::goToStart(bool withStitch) {
    if (isRowMissing()) return;
    const MyPoint start = row.stitchEnds().start;
    const auto needle = rvControlPanelProcs::locateNeedle();
    if (!needle) return;
    // Within a distance of 2 the needle is as good as there, and the user is not asked.
    if (MyMath::distancePoints(*needle, start) > 2 &&
        tsMessageBox("", "The needle will now move to the\r\nstart and do a single stitch.", "OK") != "OK")
        return;
    {
        Drive drive(view, "Moving to the start of the row");
        if (drive.moveToPoint(start) && withStitch && drive.singleStitch()) hasStitched = true;
    }
    if (withStitch) disengageMotors();
}

void WizardSteps::bobbinEndStitch() {
    if (isRowMissing()) return;
    {
        Drive drive(view, "Making a stitch at the end of the row");
        if (drive.moveToPoint(row.stitchEnds().end) && drive.singleStitch()) {
            hasStitched = true;
            // Done only after the stitch has succeeded, so that a failed attempt does not carry
            // the needle away from the row's end.
            drive.moveToPoint(row.placeClearOfEdge());
        }
    }
    disengageMotors();
}

void WizardSteps::sewRow() {
    if (isRowMissing()) return;
    safeArea::state.hasEndedPlacement = false;
    fpManager::state.rowFinished = isRowSewn;
    const wizardMachine::Sewn sewn = wizardMachine::sewRowInQuiltingInterface(row);
    // Whoever has only looked at a finished row again is not led to sew it a second time.
    isRowSewn |= sewn == wizardMachine::Sewn::toTheEnd;
    isQuiltBegun |= sewn != wizardMachine::Sewn::nothing;
    // The program is restarting or going home, so no further wizard page is shown.
    if (isOneOf(settingsAction::state.settingsAction, {"RESTART", "GOHOME"})) return;
    if (safeArea::state.hasEndedPlacement) {
        // The row and the edges of the fabric were marked from another origin.
        row.setPatternHeight(row.getPatternHeight());
        return showZones(false);
    }
    if (!isRowSewn) return showStep(hasBobbinSteps() ? "bobbinstart" : "placepanto");
    hasBobbinSteps() ? showStep("bobbinend", false) : startMarking();
}

// The marks for the next row

void WizardSteps::startMarking() {
    plan = row.planRowMarks();
    markSide = plan.pendingMarks.empty() ? std::nullopt : std::optional(plan.pendingMarks.front());
    nextMarkStep();
}

void WizardSteps::nextMarkStep() {
    if (!plan.pendingMarks.empty()) {
        moveToNextMark();
    } else if (plan.nextRowMode == Next::newRow) {
        row.isTopRow = false;
        showNewRow();
    } else {
        askRowTransition();
    }
}

void WizardSteps::moveToNextMark() {
    // A copy, because pop_front destroys the element while its value is still needed for the page
    // name.
    const Mark mark = plan.pendingMarks.front();
    if (!isRowMissing() &&
        Drive(view, "Moving to the mark for the next row").moveToPoint(row.placeOf(mark))) {
        // Taken out only after the carriage has arrived. With right and left pending, a failed
        // drive to the left corner leaves left in the plan and the page with its stitch counted,
        // so the next tap tries the same drive again.
        plan.pendingMarks.pop_front();
        return showStep(pageOf(mark));
    }
    if (isOneOf(WizManager::pagename(), {"placepanto", "bobbinstart"})) {
        // Going on from there would sew the row again.
        showStep("bobbinend", false);
    } else {
        disengageMotors();
    }
}

void WizardSteps::askRowTransition() {
    const auto agrees = [](const std::string& message) {
        return tsMessageBox("", message, "OK,Cancel") == "OK";
    };
    if (plan.nextRowMode == Next::quiltDone) {
        // Cleared before the question, so that goHome does not warn about an unfinished quilt.
        isQuiltBegun = false;
        view.showAllStepsDone();
        const bool startsAnother = agrees(
            "Congratulations, you are finished!\r\n\r\nTap OK to start a new project, or..\r\n\r\n"
            "..tap 'Cancel' if you wish to return to the \r\nplacement step, instead.");
        return startsAnother ? goHome() : showNewRow();
    }
    const std::string move =
        "It's time to move the fabric.\r\n\r\nTap OK after you have moved it\r\nand are ready to proceed.";
    // The user moves the fabric while the question is open, so the motors are released before it
    // is asked.
    disengageMotors();
    if (plan.nextRowMode == Next::moveFabric) {
        // The plan has been used up by now, so refusing makes a new one and leads through the
        // marks again.
        if (!agrees(move)) return startMarking();
    } else if (!agrees(move + "\r\n\r\n('Cancel' will take you back to\r\n panto placement.)")) {
        return showStep("placepanto");
    }
    row.startNewRow();
    row.isTopRow = false;
    // No way leads back to the marks and stitches of a row that has moved with the fabric.
    showZones(false);
}

// From a later mark "Back" begins the marking again: with right and left planned, it drives from
// the left corner back to the right one. From the first mark it returns to the step before
// marking.
void WizardSteps::backFromMarking() {
    if (!markSide || pageOf(*markSide) != WizManager::pagename()) return startMarking();
    hasBobbinSteps() ? showStep("bobbinend", false) : sewRow();
}
