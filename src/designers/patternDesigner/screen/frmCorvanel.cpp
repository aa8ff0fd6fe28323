/*
 * Builds the designer's window and keeps it in step with the design. Buttons and tabs run commands
 * through perform, which calls redrawPattern on this form as the view; the picture then draws and
 * its redrawn signal leads to showState, which refreshes tabs, hint, controls and captions. onLoad
 * sets up the state and registers the view, and the first activation runs the launch mode. A
 * second request to open hands its pattern to the window that is already loaded. Leaving goes
 * through mayClose, and onUnload takes the view away again.
 */
#include "designers/patternDesigner/screen/frmCorvanel.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/program/homeLaunch.h"
#include "core/program/settingsAction.h"
#include "designers/editing/extents.h"
#include "designers/editing/history.h"
#include "designers/editing/transformBox.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/designerFiles.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "designers/patternDesigner/screen/DesignPicture.h"
#include "designers/patternDesigner/screen/handOffs.h"
#include "designers/patternDesigner/screen/menus.h"
#include "designers/patternDesigner/screen/pages.h"
#include "designers/patternDesigner/screen/tips.h"
#include "designers/patternDesigner/templates.h"
#include "help/panel/screenHelp.h"
#include "io/imports/mailBox.h"
#include "io/imports/moduleinterfaces.h"
#include "online/analytics/Analytics.h"
#include "pattern/plot/preferences.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/panel/Panel.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"

#include <QHBoxLayout>
#include <QKeyEvent>
#include <QScopedValueRollback>

#include <algorithm>

using namespace patternDesigner;

namespace {

std::string_view generatorHint() {
    switch (state.generator) {
        case Generator::none:
            return "Choose a figure.";
        case Generator::polygons:
        case Generator::bowditches:
        case Generator::spirals:
            return "Set its numbers, then go on in Draw or Edit.";
        case Generator::matrix:
            return "Set its numbers, and the spacing as many squares wide as your drawing. Then draw along "
                   "the bold mirror in Draw.";
        // Flakes, Hilberts and polygon mirrors come here.
        default:
            return "Set its numbers, then draw along the bold mirror in Draw.";
    }
}

/// A tap has a line to go on with only if every line continues the last.
std::string_view drawHint() {
    const bool drawsByTaps = preferences::state.autoContinuous;
    if (editing::state.nodeSpacing.isOn)
        return drawsByTaps ? "Draw with a finger, or tap from point to point."
                           : "Draw with a finger. With Auto Continuous, taps draw too.";
    return drawsByTaps ? "Drag or tap from point to point. With Node Spacing, lines follow the finger."
                       : "Drag from point to point. With Node Spacing, lines follow the finger.";
}

std::string_view editHint() {
    return std::ranges::any_of(ArrayHandler::topLayer(), editing::hasSelectedVertex)
               ? "Drag the selected nodes, or touch what is to be done with them."
               : "Select first: tap nodes, drag a box around them, or touch All.";
}

std::string_view hint() {
    // An open box comes before the page, since a drag then works on the box.
    if (editing::state.boxMode != editing::BoxMode::none) return "Drag a point of the box, or its middle.";
    switch (state.page) {
        case Page::draw:
            return drawHint();
        case Page::edit:
            return editHint();
        case Page::hangMirrors:
            return "Choose a set of mirrors, or draw your own.";
        case Page::adjustMirrors:
            return "Tap the ends of mirrors to select, or drag them.";
        // Left to the end, because this hint depends on the generator and not on the page alone.
        case Page::quickNeZ:
            break;
    }
    return generatorHint();
}

}  // namespace

frmCorvanel::frmCorvanel()
    : Form("frmCorvanel", "Corvanel TM"),
      frame(new DesignFrame(*this, "Pattern Designer")),
      PatPic(new DesignPicture) {
    auto* drawing = new QWidget;
    auto* row = new QHBoxLayout(drawing);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    row->addWidget(makeViewStrip(*PatPic, controls));
    row->addWidget(PatPic, 1);
    frame->setDrawing(drawing);
    makeBar();
    makePages();
    explainBar(*this);
    // The controls are refreshed after the drawing and not by each command, so several changes at
    // once refresh them once.
    connect(PatPic, &DesignPicture::redrawn, this, &frmCorvanel::showState);
    connect(PatPic, &DesignPicture::menuWanted, this, performing(showPopupMenu));
}

frmCorvanel::~frmCorvanel() {
    // Only if it is still this form: another view that has been registered since must stay.
    if (ArrayHandler::state.view == this) ArrayHandler::state.view = nullptr;
}

void frmCorvanel::open() {
    auto* const below = static_cast<frmCorvanel*>(findLoaded("frmCorvanel"));
    // The form lives for this one modal run and is gone when it returns.
    if (!below) return frmCorvanel().showModal();
    // The loaded form does not read the mailbox again, so the path is left for its next
    // onActivate. The wish to open in editing is cleared, because initDesigner, which would use it
    // up, does not run and it would hold for a later opening.
    below->mailedPattern = mailBox::state.message;
    moduleinterfaces::state.designerOpenInEdit = false;
}

void frmCorvanel::openFromHome(const std::string& launchMode) {
    // The launch mode holds while the designer is open. It is put back on leaving, also when
    // runEntryMode has cleared it.
    const QScopedValueRollback mode(homeLaunch::state.homeLaunchMode, launchMode);
    // An old message would otherwise be opened as a mailed pattern.
    mailBox::state.message.clear();
    open();
}

void frmCorvanel::makeBar() {
    // For commands that may ask for a restart or for the home screen. The request is looked at
    // only after perform has finished, so the form is not unloaded in the middle of its own
    // command.
    const auto leaving = [this](void (*handOff)()) {
        return [this, handOff] {
            perform(handOff);
            followSettings();
        };
    };
    frame->addAction("Clear", "toolbar-delete", performing([] {
                         // A first tap still waiting for its second would otherwise start a line
                         // from a point of the cleared design.
                         editing::state.firstTap.reset();
                         ArrayHandler::clearPattern();
                     }));
    PictureButton* const btnOptimize =
        frame->addAction("Optimize", "toolbar-optimize", performing(optimizeByButton));
    // Print is connected without perform, so it adds no undo step and asks for no drawing.
    PictureButton* const btnCorvPrint = frame->addAction("Print", "toolbar-print", printPattern);
    frame->addAction("Plug-ins", "toolbar-plugins", performing(runPlugin));
    frame->addAction("Tools", "toolbar-toolbox", performing(showToolBox));
    frame->addAction("More", "menu", leaving(showMainMenu));
    frame->on(DesignFrame::open, leaving(openPatternFile));
    frame->on(DesignFrame::save, performing([] {
                  Analytics::add("CORVANEL:save");
                  savePattern();
              }));
    frame->on(DesignFrame::undo, performing(editing::undoStep));
    frame->on(DesignFrame::redo, performing(editing::redoStep));
    frame->on(DesignFrame::sew, leaving(goQuilt));
    addScreenHelp(*frame, "CORVANEL", [this] {
        // The name is set first, so that it stands there when the settings action is decided. The
        // background is drawn anew afterwards, as settings may have changed it.
        settingsAction::state.currentScreenName = "CORVANEL";
        Utils::decideSettingsAction();
        perform(PatDisplay::refreshBackground);
        followSettings();
    });
    // Runs at every showState, so the buttons follow the top layer and the history without any
    // command having to set them.
    controls.watch([=, this] {
        for (PictureButton* const button : {btnOptimize, btnCorvPrint, frame->button(DesignFrame::save)})
            button->setDisabled(ArrayHandler::topLayer().empty());
        frame->button(DesignFrame::undo)->setEnabled(editing::canUndo());
        frame->button(DesignFrame::redo)->setEnabled(editing::canRedo());
    });
}

void frmCorvanel::makePages() {
    // Pages and their fillers stand in the order of Page. showState and the handler below convert
    // between index and page, so adjustMirrors, which is 3, has to be the fourth in both lists.
    pages = {frame->addPage("Draw", "draw-pattern"), frame->addPage("Edit", "edit-pattern"),
             frame->addPage("Mirrors", "draw-mirrors"), frame->addPage("Adjust", "edit-mirrors"),
             frame->addPage("EZ", "ez")};
    constexpr std::array fill{fillDrawPage, fillEditPage, fillHangMirrorsPage, fillAdjustMirrorsPage,
                              fillGeneratorPage};
    for (std::size_t i = 0; i < pages.size(); ++i) {
        fill[i](*pages[i], controls);
        explainPage(*pages[i], static_cast<Page>(i));
    }
    connect(&frame->pages(), &PanelPages::turnedTo, this, [this](Panel* page) {
        // Scrolling is ended with the page, or a finger on the new one would move the view instead
        // of drawing.
        PatPic->scrolls = false;
        // A page can refuse, as the generators do when their question is given up. state.page then
        // stays, and the showState after the drawing turns the tab back.
        perform([&] { turnTo(static_cast<Page>(std::ranges::find(pages, page) - pages.begin())); });
    });
}

// Its life

void frmCorvanel::onLoad() {
    // Before the view is registered and sized, since it puts the shared state, that of the display
    // included, back to its beginnings.
    initDesigner();
    ArrayHandler::state.view = this;
    PatDisplay::setViewSize(PatPic->size());
    showState();
}

void frmCorvanel::onActivate() {
    // Done once, and here instead of in onLoad, so the window is already active when an entry mode
    // shows a message.
    if (std::exchange(firstActivation, false)) perform([this] { runEntryMode(); });
    // Taken out before the question is asked: closing the question can activate the form again,
    // and the same pattern must not be offered twice.
    const std::string path = std::exchange(mailedPattern, {});
    if (path.empty() || !confirmLoseWork()) return;
    perform([&] {
        // It lies in a temporary file, so it has yet to be saved.
        if (PatternFiler::openPatternFor(PatternFiler::Corvanel{}, path)) ArrayHandler::clearSavedCopy();
    });
}

void frmCorvanel::runEntryMode() {
    std::string& mode = homeLaunch::state.homeLaunchMode;
    if (mode == "CORNERMAKER") {
        runCornerMaker();
        // The corner maker is a single action, so its mode ends here. The template mode stays,
        // because mayCloseDesigner still asks for it.
        mode.clear();
    } else if (mode == "TEMPLATEDESIGNER") {
        TsUtilities::tsMessageBox("", "You may begin designing your pattern template.", "OK");
        newTemplate();
    }
}

void frmCorvanel::followSettings() {
    const std::string& action = settingsAction::state.settingsAction;
    if (action == "RESTART" || action == "GOHOME") {
        // The action stays set in this case, while one of another kind is cleared so that it
        // cannot take effect at a later call.
        unload();
    } else {
        Utils::clearSettingsAction();
    }
}

bool frmCorvanel::mayClose(Closer) {
    if (mayCloseDesigner()) return true;
    // An empty command: the questions may have saved the design or changed its name, so a step is
    // recorded if due and the screen is brought up to date.
    perform([] {});
    return false;
}

void frmCorvanel::onUnload() {
    // From here on perform stops before saving a step or drawing, so a command that closed the
    // form does not reach it.
    ArrayHandler::state.view = nullptr;
    // Also lets go of the trace picture and the kept background.
    PatDisplay::state = {};
    // Tells the opener which pattern was opened or saved last; empty if there was none.
    fileDialog::state.fileDialogResult = state.lastPatternFile;
}

void frmCorvanel::keyPressEvent(QKeyEvent* event) {
    // While a finger is drawing, the designer's own keys are held back, as they could change the
    // design under the tool. The form still gets the key.
    if (PatPic->isInUse() || !runKey(event->keyCombination())) Form::keyPressEvent(event);
}

// What it shows

void frmCorvanel::showState() {
    // Follows the state and not the last touch, so a command that changes the page turns the tab
    // as well.
    frame->pages().showPage(pages.at(static_cast<std::size_t>(state.page)));
    frame->setHint(PatPic->scrolls ? "Drag to move the view. Touch Scroll again to go on." : hint());
    controls.showState();
    updateFormCaption();
    PatPic->setFocus();  // or the control that was touched last would take the arrow keys
}

void frmCorvanel::updateFormCaption() {
    const Captions texts = captions();
    setWindowTitle(displayText(texts.window));
    frame->setSubtitle(state.fileName);
    frame->setReadout(texts.size);
}

void frmCorvanel::redrawPattern() {
    // Only asks for a drawing; it runs later, once for all requests of a command.
    PatPic->redraw();
}

void frmCorvanel::refreshBackground() {
    PatDisplay::refreshBackground();
}

void frmCorvanel::endBoxMode() {
    Boxors::endBoxMode();
}

void frmCorvanel::forgetFileName() {
    state.fileName.clear();
}

void frmCorvanel::showFileName(const std::string& path) {
    state.fileName = fileManager::getFileName(path);
    // Kept apart from the title: forgetFileName clears the name but leaves this path, which
    // onUnload hands on.
    state.lastPatternFile = path;
}

void frmCorvanel::forgetTemplate() {
    unloadTemplate();
}
