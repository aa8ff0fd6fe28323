/*
 * Switches the designer between its uses and runs its commands on the design. A command goes
 * through perform, which lays the transform box anew, records an undo step and has the view
 * redraw, so the commands themselves only change the shared state in patternDesigner, editing and
 * ArrayHandler. initDesigner has to come first, as it resets that state before a mailed pattern or
 * an earlier history is taken in. The entry functions set page and mode together through enter,
 * and turnTo reaches them by the number of the page. Measures and captions are worked out from the
 * state at each call and stored nowhere.
 */
#include "designers/patternDesigner/designer.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "designers/editing/FunStuff.h"
#include "designers/editing/history.h"
#include "designers/editing/steps.h"
#include "designers/editing/transformBox.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "io/imports/mailBox.h"
#include "io/imports/moduleinterfaces.h"
#include "online/analytics/Analytics.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/mirrorImages.h"
#include "pattern/segmentStore.h"

using ArrayHandler::topLayer;
using editing::BoxMode;
using editing::Mode;
using TsUtilities::tsMessageBox;

namespace patternDesigner {

namespace {

void enter(Page page, Mode mode) {
    state.page = page;
    PatDisplay::setDesignMode(mode);
}

void readMailedPattern() {
    const std::string path = mailBox::state.message;
    copyrighthandler::state.currentCopyright.clear();
    if (path.empty() || !Utils::checkPatternReadResult(PatternFiler::readPatternIntoLayer(path))) return;
    state.fileName = fileManager::getFileName(path);
    copyrighthandler::state.currentCopyright = copyrighthandler::getPatternHeader(path);
    Boxors::normalizePattern();
    if (!moduleinterfaces::state.isSentUnsaved) ArrayHandler::keepSavedCopy(path);
    setEditMode();
}

/// False when the user has given up.
bool patcheck() {
    // With an empty top layer there is nothing to ask.
    if (topLayer().empty()) return true;
    const std::string answer = tsMessageBox("",
                                            "To preserve your existing pattern, do you wish\r\n"
                                            " to move it to the bottom layer? (Recommended!)",
                                            "Yes,No");
    // "No" goes on and leaves the layer to the caller. A question closed without an answer gives
    // neither word and counts as giving up.
    if (answer != "Yes") return answer == "No";
    if (!ArrayHandler::plotMirrors()) return false;
    ArrayHandler::mergeTopToBottom();
    // A top layer that still holds something after the merge means that it was not moved, so the
    // caller must stop.
    return topLayer().empty();
}

}  // namespace

// The order matters: the box is fitted to what the command left, then the step is saved, then the
// drawing is asked for. A command that runs without this leaves no undo step of its own.
void perform(const std::function<void()>& command) {
    command();
    if (editing::state.boxMode != BoxMode::none) Boxors::applyBoxors(editing::state.boxMode);
    // The box mode is read again here, after the box was laid anew. Once there is no box, the
    // transform tool would stand chosen with nothing to drag, so selecting takes its place.
    if (editing::state.boxMode == BoxMode::none && state.editTool == EditTool::transform)
        state.editTool = EditTool::select;
    // A command may have closed the designer, and ended its history.
    if (!ArrayHandler::state.view) return;
    editing::saveStep();
    ArrayHandler::state.view->redrawPattern();
}

std::function<void()> performing(std::function<void()> command) {
    return [command = std::move(command)] { perform(command); };
}

// Resets come before anything is read, since the mailed pattern fills some of the same fields.
// Sketching is set before the mailbox is read, because a pattern that arrives turns to editing and
// must have the last word.
void initDesigner() {
    editing::state = {};
    PatDisplay::state = {};
    state.fileName.clear();
    state.lastPatternFile.clear();
    state.generator = Generator::none;
    PatternFiler::state.currentPatternFile.clear();
    ArrayHandler::clearSavedCopy();
    editing::clearQuickNeZ();
    ArrayHandler::state.bottomCount = 0;
    setSketchMode();

    readMailedPattern();
    // A history that was taken up again belongs to no file, so the name and the saved copy that
    // the mailbox may just have set are dropped.
    if (editing::beginHistory()) {
        state.fileName.clear();
        ArrayHandler::clearSavedCopy();
    }
    // The wish to open in editing is taken out of the shared state as it is read, so it holds for
    // one opening only.
    if (std::exchange(moduleinterfaces::state.designerOpenInEdit, false)) setEditMode();
}

void setSketchMode() {
    enter(Page::draw, Mode::sketch);
}

void setEditMode() {
    state.editTool = EditTool::select;
    enter(Page::edit, Mode::edit);
}

void setDrawMirrorsMode() {
    enter(Page::hangMirrors, Mode::hangMirrors);
}

void setEditMirrorsMode() {
    enter(Page::adjustMirrors, Mode::adjustMirrors);
}

void setQuickNeZMode() {
    // Giving up returns before anything is changed, so page, mode and generator stay as they were.
    if (!patcheck()) return;
    editing::clearQuickNeZ();
    state.generator = Generator::none;
    enter(Page::quickNeZ, Mode::tool);
}

void turnTo(Page page) {
    // The entries stand in the order of Page, whose value is the index: adjustMirrors is 3 and
    // finds setEditMirrorsMode. A new page needs its entry at the same position.
    constexpr std::pair<std::string_view, void (*)()> entries[] = {
        {"CORVANEL:draw", setSketchMode},
        {"CORVANEL:edit", setEditMode},
        {"CORVANEL:drawmirrors", setDrawMirrorsMode},
        {"CORVANEL:editMirrors", setEditMirrorsMode},
        {"CORVANEL:quicknez", setQuickNeZMode}};
    const auto& [event, entry] = entries[static_cast<int>(page)];
    Analytics::add(event);
    entry();
}

// Only editing and sketching are toggled; in the other modes, or with nothing drawn yet, the call
// does nothing.
void toggleSketching() {
    if (editing::state.designMode == Mode::edit) return turnTo(Page::draw);
    if (editing::state.designMode != Mode::sketch || topLayer().empty()) return;
    turnTo(Page::edit);
    Segment& last = topLayer().back();
    last.selectSeg();
    for (Segment& segment : topLayer()) {  // what is joined to it goes along
        // The test is made in both directions: a segment that leads into the last one has its
        // second end selected, one that leads out of it its first. Dragging then keeps the joint
        // closed.
        if (editing::isJoined(segment, last)) segment.SelV2 = 1;
        if (editing::isJoined(last, segment)) segment.SelV1 = 1;
    }
}

void chooseEditTool(EditTool tool) {
    state.editTool = tool;
    PatDisplay::setDesignMode(Mode::edit);
    // The box is tried for the transform tool alone. If it is refused, the tool falls back to
    // selecting and the message gives the reason.
    if (tool != EditTool::transform || Boxors::applyBoxors(BoxMode::stretch)) return;
    state.editTool = EditTool::select;
    tsMessageBox("",
                 topLayer().empty() ? "There is no pattern to edit." : "There are no selected nodes to edit.",
                 "OK");
}

void chooseLineType(int type) {
    editing::state.drawLineType = type;
    if (type != Segment::line) editing::state.nodeSpacing.isOn = false;
}

void selectQuickNeZ(Generator generator) {
    struct Choice {
        std::string_view event;
        bool showsVertices;
    };
    constexpr Choice choices[] = {{"CORVANEL:drawflakes", true}, {"CORVANEL:makepolygons", true},
                                  {"CORVANEL:hilberts", false},  {"CORVANEL:bowditch", false},
                                  {"CORVANEL:spiros", false},    {"CORVANEL:polymirrors", true}};
    state.generator = generator;
    if (generator == Generator::none) return;
    editing::clearQuickNeZ();
    // Matrix has the value 6 and the table below has entries 0 to 5, so it must leave here. For
    // the same reason none, which is -1, has left above.
    if (generator == Generator::matrix) return runGenerator(generator);
    const Choice& choice = choices[static_cast<int>(generator)];
    Analytics::add(choice.event);
    editing::state.showsVertices = choice.showsVertices;
    runGenerator(generator);
}

void runGenerator(Generator generator) {
    using namespace FunStuff;
    // In the order of Generator, so spirals, which is 4, runs drawSpirals. For none, at() throws
    // instead of reading outside the array.
    constexpr std::array generators{makeFlakeMirrors, drawPolygons,       drawHilberts,     drawBowditch,
                                    drawSpirals,      makePolygonMirrors, makeMatrixMirrors};
    if (generator == Generator::flakes)
        editing::state.currentMirrorType =
            FunStuff::state.hasDoubleSidedFlakes ? Segment::doubleMirror : Segment::singleMirror;
    generators.at(static_cast<std::size_t>(generator))();
}

void snapEnds() {
    Boxors::endBoxMode();
    // A view of the segments and no copy: what is set through it changes the design.
    const auto layer = topLayer();
    if (layer.size() < 3) {
        tsMessageBox("", "'Snap Ends' only  works if there are \r\n3 or more segments in the design.", "OK");
        return;
    }
    const MyPoint start = layer.front().vertex1();
    std::string answer = "Continue";
    // Ends at most 100 units apart are joined without a question. Farther apart, the user chooses:
    // with a start at (0, 0) and an end at (500, 30), "Yes" gives (500, 0) and "Continue" gives
    // (0, 0). Any other answer changes nothing.
    if (MyMath::distancePoints(start, layer.back().vertex2()) > 100)
        answer = tsMessageBox("",
                              "It appears this design is intended to have separate end points.\r\n\r\n"
                              "Do you wish to only snap the vertical components of the points? (Yes)\r\n"
                              "or..\r\n"
                              "Do you wish to snap the end points together? (Continue)",
                              "Yes,Continue");
    if (answer == "Continue") editing::setEnd(layer.back(), start);
    if (answer == "Yes") layer.back().Vy2 = start.y;
}

void fitPattern() {
    const std::string warned = tsMessageBox("FILE:Fit Warning", "", "OK");
    if (warned == "No" || warned == "Cancel") return;
    if (ArrayHandler::mirrors().size() > 1) {
        const std::string answer = tsMessageBox("",
                                                "Do you wish to save your reflections first?\r\n\r\n"
                                                "If not, the drawing will be mis-rendered, since only\r\n"
                                                "the souce drawing and not the reflections will be\r\n"
                                                "fit and centered.",
                                                "Yes,No,Cancel");
        // "Yes" goes on only if the reflections could be plotted, "No" goes on without them, and
        // anything else gives up.
        if (answer == "Yes" ? !ArrayHandler::plotMirrors() : answer != "No") return;
        // A step of its own, so that undoing the fit comes back to the design with its plotted
        // reflections.
        editing::saveStep();
    }
    PatDisplay::zoomFit();
}

void keepReflections() {
    Boxors::endBoxMode();
    ArrayHandler::plotMirrors();
}

void clearBottomLayer() {
    // The segments stay in the store; only those below the count belong to the layer. The kept
    // background shows the layer too, so it has to be drawn anew.
    ArrayHandler::state.bottomCount = 0;
    PatDisplay::refreshBackground();
}

bool showsSafeArea() {
    return state.CorvSafeAreaFlag && sewingValues::state.safeAreaWidth != 0;
}

Measure measure() {
    return showsSafeArea() ? Measure{editing::unitsToAnInch, " in"} : Measure{};
}

// The size is left out for an empty top layer, which has no extents. A width of 600 units reads
// "600" without the safe area; with it, the same width is divided by the units to an inch and "
// in" follows.
Captions captions() {
    const std::string count = numbers::toText(ArrayHandler::state.segmentCount);
    const std::string window = "Corvanel TM    " + state.fileName + ' ' + count;
    if (topLayer().empty()) return {window, {}};
    const editing::Extents extents = Boxors::getExtents();
    const auto [unit, name] = measure();
    const std::string width = numbers::toText(numbers::roundTo(extents.width() / unit, 2));
    const std::string height = numbers::toText(numbers::roundTo(extents.height() / unit, 2));
    return {
        window + "   Width: " + width + "    Height: " + height,
        count + (count == "1" ? " segment, " : " segments, ") + width + " × " + height + std::string(name)};
}

}  // namespace patternDesigner
