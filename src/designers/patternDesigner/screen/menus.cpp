/*
 * Shows the designer's commands as lists of captions and runs the one that is chosen. The lists
 * all go through offer, which shows the captions and then finds the answer among the same items,
 * so a caption is both label and key. A command may call offer again, which is how one list leads
 * to the next. runKey is a second way in, which looks a key up in a table and passes the command
 * to perform. State is mostly changed by the functions that the items name, and little is kept
 * here.
 */
#include "designers/patternDesigner/screen/menus.h"

#include "core/program/runMode.h"
#include "core/text/text.h"
#include "designers/editing/history.h"
#include "designers/editing/Mirroring.h"
#include "designers/editing/nodeEdits.h"
#include "designers/editing/steps.h"
#include "designers/patternDesigner/BackgroundProcessor.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/designerFiles.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "designers/patternDesigner/screen/handOffs.h"
#include "designers/patternDesigner/templates.h"
#include "io/imports/frmAddCopyright.h"
#include "io/imports/patternFileDialogs.h"
#include "pattern/segmentStore.h"
#include "ui/launchers.h"

#include <QScopedValueRollback>

#include <algorithm>

using PatDisplay::Background;

namespace patternDesigner {

namespace {

// The caption is a view and does not own its text, so it must point to something that outlives the
// list, as the literals here do.
struct Item {
    std::string_view caption;
    std::function<void()> command;  // an item without one is not offered
};

// With the items Line and Arc the dialog gets "Line,Arc", and the answer "Arc" runs the second
// command. A comma separates the captions, so none may contain one. Captions must also differ
// within a list, because the first match wins.
void offer(std::string_view title, std::initializer_list<Item> items) {
    std::vector<std::string_view> captions;
    for (const Item& item : items)
        if (item.command) captions.push_back(item.caption);
    const std::string chosen = Utils::showChoiceDialog(text::join(captions, ","), title);
    // An answer that is no caption, such as an empty one, finds nothing and runs nothing.
    const auto found = std::ranges::find(items, chosen, &Item::caption);
    if (found != items.end()) found->command();
}

void clearTopLayer() {
    ArrayHandler::addSegmentCount(0);
}

// Sets the count alone; the stored mirrors themselves are not touched here.
void clearMirrors() {
    ArrayHandler::state.mirrorCount = 0;
}

// Does not call unloadTemplate. "All" in the tool box adds that call, while "All" in the popup
// menu stops here.
void clearAll() {
    clearTopLayer();
    clearMirrors();
    clearBottomLayer();
}

void selectEverything() {
    ArrayHandler::selectAll();
    Mirroring::selectAllMirrors();
}

// Makes a command from a filter. The filter changes the trace picture in place, so a second run
// works on the result of the first: choosing Fade twice fades twice. No earlier picture is kept
// here to go back to. The refresh afterwards brings the changed picture to the screen.
std::function<void()> filtering(void (*filter)(QImage&)) {
    return [filter] {
        filter(PatDisplay::state.tracePicture);
        PatDisplay::refreshBackground();
    };
}

// Fixes the amount, because filtering takes functions with the picture as their one parameter.
void fade(QImage& picture) {
    BackgroundProcessor::brighten(picture, 52);
}

void showFileMenu() {
    const auto openAsIs = [] {
        // The flag holds just for this call. The rollback resets it however openPatternFile ends,
        // also when the user cancels, so the next "Auto Center" is not affected.
        const QScopedValueRollback asIs(state.openAsIs, true);
        openPatternFile();
    };
    // These commands are stored as functions without a result, so what savePattern returns is
    // dropped here. Callers that must know whether saving worked call it directly, as placeDesign
    // does.
    offer("File", {{"New", newPattern},
                   {"Open Pattern (Auto Center)", openPatternFile},
                   {"Open Pattern (as is)", openAsIs},
                   {"Save Pattern", savePattern},
                   {"Open Mirror", PatternFiler::openMirrorFile},
                   {"Save Mirror", PatternFiler::saveMirrorFile},
                   {"Flatten Pattern", ArrayHandler::flattenPattern},
                   {"Copyright the Pattern", copyrighthandler::addCopyright}});
}

void showSelectMenu() {
    offer("Select", {{"Select All", selectEverything},
                     {"Select All (Pattern)", ArrayHandler::selectAll},
                     {"Select All (Mirrors)", Mirroring::selectAllMirrors},
                     {"Unselect All", ArrayHandler::unselectAll}});
}

void showClearMenu() {
    // The template goes last, after both layers and the mirrors were cleared.
    const auto all = [] {
        clearAll();
        unloadTemplate();
    };
    offer("Clear..", {{"Pattern", clearTopLayer},
                      {"Mirrors", clearMirrors},
                      {"Template", unloadTemplate},
                      {"Bottom Layer", clearBottomLayer},
                      {"All", all}});
}

void showLayersMenu() {
    offer("Layers..", {{"Copy to Bottom", ArrayHandler::copyToBottomLayer},
                       {"Swap", ArrayHandler::swapLayers},
                       {"Merge Bottom to Top", ArrayHandler::mergeBottomToTop},
                       {"Merge Top to Bottom", ArrayHandler::mergeTopToBottom}});
}

// Clear and Grid choose the kind of background, while the items after Load Image change the pixels
// of the trace picture. Three of those filters also have a key in runKey; "Black and White" has
// none.
void showBackgroundMenu() {
    offer("Background..", {{"Clear", [] { PatDisplay::setBackground(Background::nothing); }},
                           {"Grid", [] { PatDisplay::setBackground(Background::grid); }},
                           {"Load Image", PatternFiler::loadBackgroundPicture},
                           {"Fade", filtering(fade)},
                           {"Black and White", filtering(BackgroundProcessor::grayThreeLevels)},
                           {"Gray Scale (B&W)", filtering(BackgroundProcessor::grayAverage)},
                           {"Invert", filtering(BackgroundProcessor::invertColors)}});
}

void showTemplateMenu() {
    offer("Template Options", {{"Load", loadTemplate},
                               {"Unload", unloadTemplate},
                               {"New", newTemplate},
                               {"Edit", editTemplate},
                               {"Save", saveTemplate}});
}

// The numbers in the captions are not all the numbers passed on: the triangle templates count from
// 0 and the border templates from 1.
void showMiscMenu() {
    offer("Miscellaneous..", {{"Move Start Point", ArrayHandler::moveStartPoint},
                              {"End Point Continuity", PatDisplay::showEndPointContinuity},
                              {"Triangle Template 1", [] { PatDisplay::makeTriangleTemplate(0); }},
                              {"Triangle Template 2", [] { PatDisplay::makeTriangleTemplate(1); }},
                              {"Triangle Template 3", [] { PatDisplay::makeTriangleTemplate(2); }},
                              {"Border Template 1", [] { PatDisplay::makeBorderTemplate(1); }},
                              {"Border Template 2", [] { PatDisplay::makeBorderTemplate(2); }}});
}

}  // namespace

void showMainMenu() {
    // Outside the normal run mode the debug log is added. Otherwise its command is empty, and
    // offer leaves the caption out.
    const bool isForDevelopers = runMode::chosen() != runMode::normal;
    offer("More", {{"File", showFileMenu},
                   {"Select", showSelectMenu},
                   {"Commands", showPopupMenu},
                   {"Debug Log", isForDevelopers ? Utils::screens.debugLog : nullptr}});
}

void showToolBox() {
    offer("Tool Box", {{"Clear", showClearMenu},
                       {"Layers", showLayersMenu},
                       {"Background", showBackgroundMenu},
                       {"Templates", showTemplateMenu},
                       {"Miscellaneous", showMiscMenu},
                       {"Preferences", showPreferences}});
}

void showPopupMenu() {
    // "Trace Layer" is the layer that the tool box calls "Bottom Layer"; both run
    // clearBottomLayer.
    const auto clear = [] {
        offer("Clear", {{"Pattern", clearTopLayer},
                        {"Mirrors", clearMirrors},
                        {"Trace Layer", clearBottomLayer},
                        {"All", clearAll}});
    };
    // The last segment can be edited while sketching, and when there is one. In other cases the
    // null pointer below becomes an empty std::function, so offer does not list the item.
    const bool isSketching =
        editing::state.designMode == editing::Mode::sketch && !ArrayHandler::topLayer().empty();
    offer("Commands", {{"Sketch Pattern", setSketchMode},
                       {"Edit Pattern", setEditMode},
                       {"Edit Last Segment", isSketching ? toggleSketching : nullptr},
                       {"Hang Mirrors", setDrawMirrorsMode},
                       {"Adjust Mirrors", setEditMirrorsMode},
                       {"Optimize", setOptimizeMode},
                       {"Undo", editing::undoStep},
                       {"Redo", editing::redoStep},
                       {"Select All", selectEverything},
                       {"Unselect All", ArrayHandler::unselectAll},
                       {"Clear", clear},
                       {"Insert", ArrayHandler::insertSegments},
                       {"Delete", ArrayHandler::deleteSegments},
                       {"Line Type", showLineTypeMenu},
                       {"Mirror Type", showMirrorTypeMenu},
                       {"Flip Vertical", Boxors::flipVertical},
                       {"Flip Horizontal", Boxors::flipHorizontal},
                       {"Keep Reflections", keepReflections}});
}

void showLineTypeMenu() {
    // One name serves as caption and as argument, so changing the wording of a caption also
    // changes what setSelectedLineType receives. The command keeps a view of the name, which is
    // fine for literals because they last as long as the program.
    const auto item = [](std::string_view name) {
        return Item{name, [name] { ArrayHandler::setSelectedLineType(name); }};
    };
    offer("Line Type", {item("Line"), item("Spline"), item("Arc"), item("Parabola")});
}

// Two items set a type on the selected mirrors. Alternating has a function of its own, since it is
// not expressed by one Segment type.
void showMirrorTypeMenu() {
    offer("Mirror Type", {{"Single Sided", [] { Mirroring::setSelectedMirrorType(Segment::singleMirror); }},
                          {"Alternating Flipped", Mirroring::setAlternatingFlipped},
                          {"Double Sided", [] { Mirroring::setSelectedMirrorType(Segment::doubleMirror); }}});
}

bool runKey(QKeyCombination key) {
    using Boxors::Step;
    // The mode is tested when the command runs and not when the key is looked up. An arrow key
    // outside edit mode therefore moves nothing but still counts as handled.
    const auto nudging = [](Step step) {
        return [step] {
            if (editing::state.designMode == editing::Mode::edit) Boxors::stepTransform(step);
        };
    };
    const std::pair<QKeyCombination, std::function<void()>> keys[] = {
        {Qt::Key_Left, nudging(Step::left)},
        {Qt::Key_Right, nudging(Step::right)},
        {Qt::Key_Up, nudging(Step::up)},
        {Qt::Key_Down, nudging(Step::down)},
        {Qt::Key_Space, toggleSketching},
        {Qt::CTRL | Qt::Key_Z, editing::undoStep},
        {Qt::CTRL | Qt::Key_Y, editing::redoStep},
        {Qt::CTRL | Qt::Key_F, filtering(fade)},
        {Qt::CTRL | Qt::Key_G, filtering(BackgroundProcessor::grayAverage)},
        {Qt::CTRL | Qt::Key_I, filtering(BackgroundProcessor::invertColors)}};
    // Key and modifiers must match exactly: Ctrl with Left is not Left and finds no command. True
    // tells the caller that the key is used up, false that it may be handled elsewhere.
    for (const auto& [itsKey, command] : keys) {
        if (itsKey != key) continue;
        perform(command);
        return true;
    }
    return false;
}

}  // namespace patternDesigner
