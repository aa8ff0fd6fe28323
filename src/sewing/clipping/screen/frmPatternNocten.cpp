/*
 * Runs the clipping screen, from setting the old clipping aside to loading the trimmed pattern.
 * startPatternNocten() prepares the shared session, shows the form modally and then either takes
 * over its result or puts everything back. Within the form, buttons work through action(), which
 * admits one at a time, closes the screen if asked to and otherwise refreshes it. Trimming fills
 * the result fields, and OK, Preview and Apply differ only in what they do with them. The
 * session's mode reads "CANCEL" whenever there is no result.
 */
#include "sewing/clipping/screen/frmPatternNocten.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/HandleBarSelector.h"
#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListBoxes.h"
#include "geometry/points/pointListText.h"
#include "help/panel/HelpPanel.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchSpeeds.h"
#include "sewing/clipping/ClipperController.h"
#include "sewing/clipping/NoctenManager.h"
#include "sewing/clipping/NoctenScript.h"
#include "sewing/clipping/screen/RegionView.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementEdits.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/stitchAccess.h"
#include "sewing/placing/ZonePlacing.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/Progress.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <utility>

using namespace clipping;
using TsUtilities::tsMessageBox;

namespace {

NoctenManager& regions() {
    return NoctenManager::shared();
}

std::string counted(int count, const std::string& thing) {
    return numbers::toText(count) + ' ' + thing + (count == 1 ? "" : "s");
}

/// The plot object would leave out what it has no room for.
void checkSize(const Paths& paths) {
    // A repeated point makes no line: A, A, B counts as one. The check belongs before loading,
    // where a pattern that is too long would be shortened without a word.
    std::int64_t lines = 0;
    for (const Path& path : paths)
        for (std::size_t i = 1; i < path.size(); ++i)
            lines += path[i] != path[i - 1] ? 1 : 0;
    if (lines > SegmentArray::mostLines)
        throw ClipError("The trimmed pattern has more stitches than can be sewn at once.");
}

/// Of two lists of boxes.
std::string joined(const std::string& first, const std::string& second) {
    // The "#" stands only between two lists that both hold something, so no empty section arises.
    return first + (first.empty() || second.empty() ? "" : "#") + second;
}

/// They serve again for a second pattern around the same shape, and mislead anywhere else. False when the
/// quilter has backed out.
bool settleOldRegions() {
    // On Cancel the mark stays set, and the question comes again at the next opening.
    if (PlacementManager::regions.areOld && !regions().getNoctenRegionsAll().empty()) {
        const std::string answer = tsMessageBox("Pattern Nocten",
                                                "There are regions from an earlier job or zone.\r\n"
                                                "Keep them only if the fabric has not been moved since.",
                                                "Remove,Keep,Cancel");
        // Anything but the two named answers counts as backing out.
        if (answer != "Remove" && answer != "Keep") return false;
        if (answer == "Remove") regions().removeAllNocten();
    }
    PlacementManager::regions.areOld = false;
    return true;
}

/// Within which the machine follows the outlines. Nothing beyond the zone or the slice is sewn with it, so
/// what lies there need not have been traced.
Path workArea() {
    using PointListUtils::pointListToArray;
    // The zone goes first, whatever the job type. Without one, only the virtual longarm uses the
    // slice; other jobs have the whole work area.
    if (SewParameters::shared().placementMethod == "Zone")
        return pointListToArray(ZonePlacing::shared().doPlaceZone("get zone points"));
    if (activeJob::state.activeJobType != activeJob::virtualLongarm)
        return pointListToArray(PointListUtils::getWorkAreaBox());
    const PlacementPoints::Corners slice = PlacementPoints::shared().corners();
    return {slice.begin(), slice.end()};
}

}  // namespace

void startPatternNocten() {
    plotObject& plot = plotObject::shared();
    // Taken before anything is changed, as it is what putBack() returns to.
    PlacementEdits before;
    if (!settleOldRegions() || PlacementManager::NoctenCheck() == "CANCEL") return;
    // Copied after the old regions have been settled, so a "Remove" given there holds even if the
    // screen is cancelled.
    const NoctenManager regionsBefore = regions();
    auto& session = noctenSession::state;
    session.noctenMode = "BACKGROUND";
    session.noctenWorkArea = workArea();
    // The noted choices belong to a clipping. Without one they would be out of date, and onLoad()
    // is to start from the options file.
    if (!before.isClipped()) session.inForce.reset();
    // From here on the earlier clipping is gone, so leaving without a result has to go through
    // putBack().
    PlacementManager::clearClipping();

    frmPatternNocten screen;
    screen.showModal();
    ClipperController::stopClipEngine();
    if (!screen.isAccepted) {
        // Points that were traced in vain are still there for the next time.
        if (before.isClipped()) regions() = regionsBefore;
        return before.putBack();
    }

    // Taken over only on acceptance. What was applied goes with them, and the next opening can
    // build on it.
    session.inForce = std::move(screen.choices);
    plot.noctenStitches = pathsText(screen.noctenResult);
    carriageMove::state.clipRegionBoxes = screen.noctenResultExtents;
    if (PlacementManager::patternNoctenOn()) {
        clippingOutlines = regions().getNoctenRegionsAll();
        // The order counts: the ends are put aside while the plot object still holds the earlier
        // points, and cut() and initEndPoints() follow once the trimmed ones are loaded.
        PlacedStitches::shared().putEndsOfWholeAside();
        plot.loadPointsList("c", plot.noctenStitches);
        PlacedStitches::shared().cut();
        PlacedStitches::shared().initEndPoints(true);
    }
    rvQuiltTransformations::updateAfterDialog();
}

frmPatternNocten::frmPatternNocten()
    : Form("frmPatternNocten", "Pattern Nocten"),
      frame(new DesignFrame(*this, "Pattern Nocten")),
      picNocten(new RegionView),
      handleBar(std::make_unique<HandleBarSelector>(*this, *picNocten->box())) {
    frame->setSubtitle("Sew around a shape, or only within it");
    frame->setDrawing(picNocten);
    // Buttons that change something are wrapped in action(), so a second touch during a reading or
    // a trim does nothing.
    frame->on(DesignFrame::back, action([this] { cancel(); }));
    frame->showBackAsCancel();
    btnPreview = frame->addAction("Preview", R"(PatternNocten\preview)",
                                  action([this] { doSewChoice(SewChoice::preview); }));
    btnApply = frame->addAction("Apply", R"(PatternNocten\Apply)",
                                action([this] { doSewChoice(SewChoice::apply); }));
    frame->onAnswer(action([this] { doSewChoice(SewChoice::ok); }));
    frame->on(DesignFrame::help, action([] { Utils::showHelp("Pattern Nocten Help", {}, {}); }));
    makePanel();
    if (HelpPanel::manager) (new HelpPanel(this, "PATTERNNOCTEN"))->init();
}

// Defined here, where HandleBarSelector is a complete type, which its owning pointer needs in
// order to delete it.
frmPatternNocten::~frmPatternNocten() = default;

void frmPatternNocten::makePanel() {
    Panel* const page = frame->addPage({});
    btnGetPoints = page->add(new ButtonGrid(3));
    // The order of adding fixes the numbers: button(0) and button(1), here and in onActivate(),
    // are Add Point and Remove Last, the two that the handlebar can work.
    btnGetPoints->add("Add Point", R"(PatternNocten\AddPoint)", action([this] { addRegionPoint(); }));
    btnGetPoints->add("Remove Last", R"(PatternNocten\RemovePoint)",
                      action([] { regions().removeNoctenPoint(); }));
    btnGetPoints->add("Add New Nocten", R"(PatternNocten\startNew)", action([this] {
                          if (checkCurrentRegion()) regions().addNewNocten();
                      }));
    for (PictureButton* button : {btnGetPoints->button(0), btnGetPoints->button(1)})
        connect(button, &PictureButton::clicked, this, [this, button] { handleBar->select(button); });

    btnKeepIn = page->add(new ChoiceGrid(
        2, {{"Keep OUT", R"(PatternNocten\KeepOut)"}, {"Keep IN", R"(PatternNocten\KeepIn)"}}));
    // Index 0 is "Keep OUT", following the order of the list above; onLoad() relies on the same
    // numbers.
    connect(btnKeepIn, &ChoiceGrid::chose, this, [this](int index) {
        choices.keep = index == 0 ? Keep::out : Keep::in;
        showRegions();
    });
    chkSewContinuous = page->add(new Switch("Sew Continuous"));
    chkSewRegion = page->add(new Switch("Sew Nocten Border"));
    // The two switches act as one choice of three. Turning either on turns the other off by way of
    // showSewCode(), and turning the active one off leaves plain.
    connect(chkSewContinuous, &Switch::clicked, this,
            [this](bool isOn) { chooseSewCode(isOn ? SewCode::continuous : SewCode::plain); });
    connect(chkSewRegion, &Switch::clicked, this,
            [this](bool isOn) { chooseSewCode(isOn ? SewCode::border : SewCode::plain); });

    fraRemoveRegion = page->addGroup("Remove Region");
    ButtonGrid* const btnRemove = fraRemoveRegion->add(new ButtonGrid(2));
    btnRemove->add("Remove Hilited", R"(PatternNocten\removeHiLited)",
                   action([] { regions().removeNocten(); }));
    btnRemove->add("Remove All", R"(PatternNocten\RemoveAll)", action([] { regions().removeAllNocten(); }));

    fraSelectRegion = page->addGroup("Select Region");
    ButtonGrid* const btnSelect = fraSelectRegion->add(new ButtonGrid(2));
    btnSelect->add("Prev", R"(PatternNocten\prevArrow)", action([this] {
                       if (checkCurrentRegion()) regions().prevNocten();
                   }));
    btnSelect->add("Next", R"(PatternNocten\nextArrow)", action([this] {
                       if (checkCurrentRegion()) regions().nextNocten();
                   }));
    makeJoinFrame(*page);
}

/// Not offered to quilters yet.
void frmPatternNocten::makeJoinFrame(Panel& page) {
    fraJoin = page.add(new Panel);
    ButtonGrid* const btnJoin = fraJoin->add(new ButtonGrid(3));
    btnJoin->add("Join", {}, action([this] {
                     // The selection is kept when joining fails, so that it can be tried again.
                     if (regions().joinRegions(text::join(joinSelection, ","))) joinSelection.clear();
                 }));
    btnJoin->add("Select", {}, action([this] { addToJoinSelection(); }));
    lblSelectedToJoin = btnJoin->add("-", {}, action([this] { joinSelection.clear(); }));
    fraJoin->hide();
}

/// Reading the carriage and trimming let touches in: one thing is done at a time.
std::function<void()> frmPatternNocten::action(std::function<void()> work) {
    return [this, work = std::move(work)] {
        // A touch that comes in while another action runs is dropped, not queued.
        if (isActing) return;
        {
            // The inner block ends before the closing below, because mayClose() refuses as long as
            // isActing is set. The rollback resets it even if the work throws.
            const QScopedValueRollback acting(isActing, true);
            work();
        }
        // The wish to close is used up here, so a refused unload() does not close the screen after
        // some later action. After a successful one nothing more may be drawn.
        if (std::exchange(isToClose, false) && unload()) return;
        showRegions();
    };
}

// Life cycle

void frmPatternNocten::onLoad() {
    noctenSession::state.sewBorder = "NONE";
    // The argument of value_or() is evaluated in either case, so the options file is read, and
    // written back, even when there are choices in force.
    choices = noctenSession::state.inForce.value_or(
        noctenSession::Choices{.sewCode = noctenSession::readOptions()});
    btnKeepIn->setChosen(choices.keep == Keep::out ? 0 : 1);
    showSewCode();
    // Needs the choices set above, and has to come before dropResult(), which overwrites the
    // opening mode with "CANCEL".
    applyOpenMode();
    dropResult();
    picNocten->redraw();
    showRegions();
}

void frmPatternNocten::applyOpenMode() {
    const std::string& mode = noctenSession::state.noctenMode;
    regions().showBackground = true;
    regions().loadPattern(stitchAccess::getNoctenPoints("stitches"));
    // Comes after loadPattern(), so that what was applied earlier takes the place of the whole
    // pattern.
    if (choices.applied) regions().applyNewBackgroundData(choices.applied->pattern);
    if (mode == "BACKGROUND") noctenSession::state.majorMode = "BACKGROUND";
    // "CONTINUE" ends here and keeps the major mode it finds. "RESET" and "NEW" both clear the
    // script, but only "NEW" removes the regions.
    if (mode != "RESET" && mode != "NEW") return;
    NoctenScript::shared().scriptCommand("CLEAR");
    NoctenScript::shared().currentBackground.clear();
    if (mode == "NEW") regions().removeAllNocten();
    noctenSession::state.majorMode = "CREATE";
}

void frmPatternNocten::onActivate() {
    // Activation can happen again, for instance after a message box; the handlebar is enabled the
    // first time only.
    if (!std::exchange(wasActivated, true))
        handleBar->enable({btnGetPoints->button(0), btnGetPoints->button(1)});
}

bool frmPatternNocten::mayClose(Closer) {
    // Closing in the middle of an action would destroy the form under the running work.
    return !isActing;
}

void frmPatternNocten::onUnload() {
    handleBar->disable();
}

// The regions

void frmPatternNocten::addRegionPoint() {
    if (TsUtilities::lacksCarriage()) return;
    // If the needle cannot be located, no point is added.
    if (const auto needle = rvControlPanelProcs::locateNeedle())
        regions().addNoctenPoint(needle->x, needle->y);
}

/// Whether the current region may be left.
bool frmPatternNocten::checkCurrentRegion() {
    // Three points are the least that enclose an area. After "Delete" the answer is still false,
    // so the step that was asked for is not taken with the same touch.
    if (regions().getNoctenStatusAll().points >= 3) return true;
    const auto question =
        "The current region must have more than 2 points.\r\nor, be deleted.\r\n\r\n"
        "Select whether to DELETE or to CONTINUE adding\r\npoints to the current region.";
    if (tsMessageBox("", question, "Delete,Continue") == "Delete") regions().removeNocten();
    return false;
}

void frmPatternNocten::addToJoinSelection() {
    if (regions().count() < 2) {
        tsMessageBox("", "There must be at least 2 overlapping Nocten regions.", "OK");
        return;
    }
    const std::string current = numbers::toText(regions().noctenIdx);
    // A region already chosen is not added twice. Beyond two the oldest gives way: choosing 1, 2
    // and 3 leaves 2 and 3.
    if (std::ranges::count(joinSelection, current) == 0) joinSelection.push_back(current);
    if (joinSelection.size() > 2) joinSelection.erase(joinSelection.begin());
    regions().setSelectedOnly(text::join(joinSelection, ","));
}

void frmPatternNocten::chooseSewCode(SewCode code) {
    choices.sewCode = code;
    showSewCode();
    noctenSession::saveOptions(code);
}

// Trimming

void frmPatternNocten::doSewChoice(SewChoice choice) {
    auto& applied = choices.applied;
    // With no regions there is nothing to trim by. Preview and Apply are disabled then, so in
    // practice this serves OK.
    if (regions().isEmpty()) return acceptAsShown();
    if (!trim()) return;
    if (noctenResult.empty()) {
        // To close now would bring back the whole pattern, the very opposite of what was asked for.
        dropResult();
        tsMessageBox("", "These regions leave nothing to sew. Change them, or touch Cancel.", "OK");
    } else if (choice == SewChoice::ok) {
        // The paths already include what was applied, as that was the background for this trim.
        // The boxes cover only this trim, so the earlier ones are put in front.
        if (applied) noctenResultExtents = joined(applied->extents, noctenResultExtents);
        // Only asks for closing; action() does it once this work has returned.
        isAccepted = isToClose = true;
    } else if (choice == SewChoice::preview) {
        Utils::screens.plotTester(pathsText(noctenResult), "RUNTIME", {});
    } else {
        NoctenScript::shared().currentBackground = pathsText(noctenResult);
        regions().applyNewBackgroundData(noctenResult);
        // Only the limits are moved out, so the earlier extents can still be read when the new
        // value is built below.
        Limits limits = applied ? std::move(applied->limits) : Limits();
        // Notes the regions, the side that was kept and the outlines that were sewn. trim() hands
        // the whole list on, so a later trim knows the earlier cuts.
        limits.push_back({ClipOutline(regions().getNoctenRegionsAll()), choices.keep, sewnOutlines});
        applied = {noctenSession::state.noctenMode,
                   joined(applied ? applied->extents : "", noctenResultExtents), noctenResult,
                   std::move(limits)};
        picNocten->redraw();
    }
}

/// Without regions: the whole pattern, or what has been applied to it.
void frmPatternNocten::acceptAsShown() {
    // Without anything applied the result stays empty and the mode "CANCEL", although the screen
    // counts as accepted: that stands for the unclipped pattern.
    dropResult();
    if (const auto& applied = choices.applied) {
        noctenSession::state.noctenMode = applied->mode;
        noctenResult = applied->pattern;
        noctenResultExtents = applied->extents;
    }
    isAccepted = isToClose = true;
}

/// False when it has failed or was stopped: then there is no result.
bool frmPatternNocten::trim() {
    // Done first, so that a failure does not leave the result of an earlier Preview behind.
    dropResult();
    std::optional<Trimmed> trimmed;
    const bool isDone =
        ClipperController::attempt(choices.keep == Keep::out ? "do keep out" : "do keep in", [&] {
            Progress progress("Pattern Nocten Progress");
            const TrimJob job{regions().background(),
                              regions().getNoctenRegionsAll(),
                              noctenSession::state.noctenWorkArea,
                              choices.keep,
                              choices.sewCode,
                              ZoneSides::current(),
                              choices.applied ? choices.applied->limits : Limits()};
            trimmed = trimAndArrange(job, [&](int done, int all) { return progress.goOn(done, all); });
            // Inside attempt(), so that a pattern with too many stitches is told to the quilter
            // like any other ClipError.
            if (trimmed) checkSize(trimmed->paths);
        });
    // There are two ways to have nothing: an error makes isDone false, while a stop from the
    // progress window leaves `trimmed` empty.
    if (!isDone || !trimmed) return false;
    noctenSession::state.noctenMode = trimmed->mode;
    noctenResult = std::move(trimmed->paths);
    sewnOutlines = std::move(trimmed->sewn);
    noctenResultExtents = PointListUtils::getSectionExtents(pathsText(trimmed->borders), "POINTS");
    return true;
}

void frmPatternNocten::dropResult() {
    noctenSession::state.noctenMode = "CANCEL";
    noctenResult.clear();
    noctenResultExtents.clear();
}

void frmPatternNocten::cancel() {
    // Clears the result of an earlier Preview as well. Applied changes need no undoing, since the
    // choices are taken over only from an accepted screen.
    dropResult();
    isToClose = true;
}

// What is shown

void frmPatternNocten::showRegions() {
    const auto [count, points] = regions().getNoctenStatusAll();
    picNocten->refreshDrawing();
    fraRemoveRegion->setVisible(count > 0);
    fraSelectRegion->setVisible(count > 1);
    // Follows the same test as doSewChoice(), so neither button can be touched without something
    // to trim by.
    btnPreview->setEnabled(!regions().isEmpty());
    btnApply->setEnabled(!regions().isEmpty());
    lblSelectedToJoin->setText(displayText(text::join(joinSelection, ",")));
    frame->setReadout(count == 0 ? "" : counted(count, "region") + ", " + counted(points, "point"));
    // Below three points there is no outline yet, so the hint asks for corners and does not
    // mention OK.
    if (points < 3) return frame->setHint("Move the needle to each corner and touch Add Point.");
    frame->setHint(choices.keep == Keep::out ? "Add more points, or touch OK to sew around."
                                             : "Add more points, or touch OK to sew within.");
}

void frmPatternNocten::showSewCode() {
    // Both are set from the one code, so they cannot be on together; both off means plain.
    chkSewContinuous->setChecked(choices.sewCode == SewCode::continuous);
    chkSewRegion->setChecked(choices.sewCode == SewCode::border);
}
