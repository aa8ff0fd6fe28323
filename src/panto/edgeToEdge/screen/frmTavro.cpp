/*
 * Ties the parts of the wizard's screen together: touches go to the steps, and what the steps
 * change is shown by the page panel, the drawing and the progress strip. Most touches pass through
 * act(), which lets one piece of work run at a time and afterwards either closes the form or
 * refreshes the controls. In between, the work comes back through the functions that WizardView
 * asks for, such as loadPage(), redrawPlacement() and showProgress(). The row in steps is the one
 * source of what is shown.
 */
#include "panto/edgeToEdge/screen/frmTavro.h"

#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/developerSettings.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "help/tutorials/frmImageViewer.h"
#include "help/tutorials/teachMode.h"
#include "online/analytics/Analytics.h"
#include "panto/edgeToEdge/screen/PagePanel.h"
#include "panto/edgeToEdge/screen/ProjectDetails.h"
#include "panto/edgeToEdge/screen/RowView.h"
#include "panto/edgeToEdge/screen/StepProgress.h"
#include "panto/edgeToEdge/screen/WelcomePage.h"
#include "panto/edgeToEdge/wizardMachine.h"
#include "sewing/screen/frmStitchSettings.h"
#include "ui/DesignFrame.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/panel/Panel.h"
#include "ui/windowGeometry.h"
#include "ui/wizard/frmWizMaker.h"
#include "ui/wizard/WizManager.h"

#include <QScopedValueRollback>
#include <QScreen>
#include <QVBoxLayout>

#include <algorithm>

using WizManager::pagename;

namespace {

// Decides both whether "More Info" is offered and whether showTutorial() opens anything.
bool hasTutorial(const std::string& fileName) {
    return fileManager::fileExists(WizManager::getWizTavroHelpFolder() + fileName);
}

}  // namespace

// The drawing and the page panel hold references to the row inside steps, so they show it as it is
// and need no copy kept up to date.
frmTavro::frmTavro()
    : Form("frmTavro", "E2E"),
      frame(new DesignFrame(*this, "Edge to Edge")),
      picZoom(new RowView(steps.row)),
      imgPage(new QLabel),
      fraWelcome(new WelcomePage),
      fraControls(new QWidget),
      picStepProgress(new StepProgress),
      fraWizard(new PagePanel(steps.row, [this] { redrawPlacement(); })),
      fraProjectDetails(new ProjectDetails(this)),
      safeAreaKnown(TsUtilities::isSafeAreaSet()) {
    makeToolbar();
    // A row is long and low: it gets the whole width, and the page stands below it.
    frame->foot().parentWidget()->hide();
    frame->setDrawing(picZoom);
    frame->setDrawing(imgPage);
    frame->setDrawing(fraWelcome);
    imgPage->setAlignment(Qt::AlignCenter);
    // They take turns: none of them may make the window grow.
    imgPage->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    fraWelcome->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    // The panel sets its own fixed size in its constructor, and the strip follows it.
    picStepProgress->setFixedWidth(fraWizard->width());
    auto* column = new QVBoxLayout(fraControls);
    column->setContentsMargins(0, 0, 0, 16);
    column->setSpacing(8);
    column->addWidget(picStepProgress, 0, Qt::AlignHCenter);
    column->addWidget(fraWizard, 0, Qt::AlignHCenter);
    fraControls->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    layout()->setSpacing(0);
    layout()->addWidget(fraControls);

    fraWizard->wizBtn.on(&PictureButton::clicked, [this](int index) { pressButton(index); });
    connect(fraWizard->btnBack, &PictureButton::clicked, this, [this] { act([this] { steps.goBack(); }); });
    connect(fraWelcome->btnWelcomeNext, &PictureButton::clicked, this, [this] {
        act([this] {
            // The tutorial belongs to the welcome page, so it has to come before the step to the
            // next one.
            if (teachMode::isOn()) showTutorial("welcome.txt");
            steps.goToNextStep();
        });
    });
    picZoom->onTap = [this](MyPoint touch, float radius) {
        // Stays true if act() refuses the work because another is running. The tap then counts as
        // used, and the drawing does not move the needle in the middle of a step.
        bool isTaken = true;
        act([&] { isTaken = steps.tapOnDrawing(touch, radius); });
        return isTaken;
    };
}

void frmTavro::makeToolbar() {
    const auto action = [this](const std::string& event, const std::function<void()>& work) {
        // Copies the event and the work, which would otherwise be gone when the button is pressed.
        // The event is recorded before act(), so it counts even if the work is then refused.
        return [=, this] {
            if (!event.empty()) Analytics::add(event);
            act(work);
        };
    };
    // "Back" is the page before.
    frame->button(DesignFrame::back)->setText(displayText("Home"));
    ImageLoader::loadPic(*frame->button(DesignFrame::back), R"(TavroLevel1\master)");
    frame->addAction("Welcome", R"(TavroLevel1\new)", action("E2E:Home", [this] { steps.goHome(); }));
    // Does not go through act(), so the card can be opened and closed while a step is running.
    frame->addAction("Details", R"(TavroLevel1\info)", [this] { toggleDetails(); });
    frame->addAction("Toolbox", R"(TavroLevel1\toolbox)", action({}, wizardMachine::showToolBox));
    frame->addAction("Settings", R"(TavroLevel1\settings)",
                     action("E2E:Settings", [this] { openSettingsChoice(); }));
    if (developerSettings::state.developmentMode)
        frame->addAction("Edit Page", R"(TsImages\edit)", action({}, [this] { editPage(); }));
    const auto moreInfo = [this] {
        Analytics::add("E2E:help_" + pagename());
        showTutorial(steps.helpFileName());
    };
    frame->on(DesignFrame::help, action({}, moreInfo))->setText(displayText("More Info"));
}

void frmTavro::onUnload() {
    rvControlPanelProcs::disengageMotors();
    usbCommands::sendUsbCommand("SM EXIT");
}

// Touches

void frmTavro::act(const std::function<void()>& work) {
    // Work may open dialogs or let events through, and a touch that arrives meanwhile is dropped
    // here instead of starting a second step inside the first.
    if (isBusy) return;
    {
        // The block ends before the form is unloaded or refreshed, so the flag is down again by
        // then, also when the work throws.
        const QScopedValueRollback busy(isBusy, true);
        work();
    }
    // A wish to close, from the steps or from the settings, is carried out only here, after the
    // work has returned. No step then goes on with a form that has been unloaded.
    if (isToClose || WizardSteps::isOneOf(settingsAction::state.settingsAction, {"RESTART", "GOHOME"})) {
        unload();
        return;
    }
    // Whatever else the settings asked for is over with this touch and must not be found by the
    // next.
    Utils::clearSettingsAction();
    showControls();
}

void frmTavro::pressButton(int index) {
    // Copied, because the work may load another page and give the same button a new word.
    const std::string word = fraWizard->wizBtn[index]->tag;
    act([&] {
        // Refuses a press that comes less than 500 after the end of the one before. The message
        // counts as a press as well: the time starts anew when it has been closed.
        if (buttonStopwatch.getElapsedTime() >= 500) return steps.doWizardFunction(word);
        TsUtilities::tsMessageBox("",
                                  "Do not double click the buttons.\r\n"
                                  "Please allow enough time for the prior button click\r\nto be processed.",
                                  "OK");
    });
    // From its end: a second tap on Stop must not press what lay under that.
    buttonStopwatch.startTimer();
}

void frmTavro::openSettingsChoice() {
    const std::string choice = Utils::showChoiceDialog("System Settings,Stitch Settings", "Settings");
    if (choice == "Stitch Settings") openStitchSettings();
    if (choice != "System Settings") return;
    // Holds only while the settings are open; the former value comes back however this function
    // ends.
    const QScopedValueRollback wizardSewing(settingsAction::state.edgeToEdgeMode, true);
    settingsAction::state.currentScreenName = "E2E";
    Utils::screens.settings();
    Utils::decideSettingsAction();
    // If the quilt may be given up, the request stays as it is and act() closes the form for it.
    if (settingsAction::state.settingsAction != "RESTART" || steps.mayForgetQuilt()) return;
    // Who finishes the quilt first comes to the new start on the home screen.
    programEnd::state.restartRequest = "RESTART";
    // Without this, act() would still find "RESTART" and close the wizard in spite of the
    // unfinished quilt.
    Utils::clearSettingsAction();
}

void frmTavro::openStitchSettings() {
    frmStitchSettings().showModal();
}

void frmTavro::toggleDetails() {
    // Only opening is recorded, not closing.
    if (fraProjectDetails->isVisible()) return fraProjectDetails->slideOut();
    Analytics::add("E2E:Info");
    fraProjectDetails->slideIn();
}

void frmTavro::editPage() {
    // Read before the editor opens, so that the same page is shown afterwards whatever the editor
    // has loaded meanwhile.
    const std::string page = pagename();
    frmWizMaker editor;
    editor.openPage = page;
    editor.showModal();
    steps.showStep(page, false);
}

void frmTavro::showTutorial(const std::string& fileName) {
    // Callers need not check whether there is a tutorial: a missing file is passed over, and so is
    // one asked for while the form is about to close.
    if (isToClose || !hasTutorial(fileName)) return;
    Utils::showImageViewer(WizManager::getTutorialImageFolder(), WizManager::getWizTavroHelpFolder(),
                           fileName, Utils::getFormRect(*this), steps.row.isOnHoop ? "hoop" : "rail");
}

// Showing

void frmTavro::loadPage(std::string_view page) {
    // Has to come first, since the title and the PICFILE below are read from the page it loads.
    fraWizard->loadPage(page);
    frame->setTitle(WizManager::title());
    picStepProgress->drawStepProgress(page);
    constexpr int controls = 500;  // the height of all that stands above and below it
    // On a screen with 1080 free, the picture gets a height of 580.
    ImageLoader::loadPic(*imgPage, PagePanel::pageValue("PICFILE"),
                         screen()->availableSize().height() - controls);
    // If no safe area was set when the form opened, the details show dashes for it until this page
    // is reached.
    if (page == "selectpattern") safeAreaKnown = true;
    // It would lie over the nodes.
    if (page == "edgesset" || page == "placepanto") fraProjectDetails->slideOut();
}

void frmTavro::redrawPlacement() {
    showControls();
    picZoom->showPage(pagename());
    // The zoom bar needs both a design to look at and a page that allows zooming.
    picZoom->zoomBar()->setVisible(steps.row.hasDesign() && picZoom->isZoomAllowed());
}

// Brings everything around the drawing into line with the page and the row. It runs after each
// piece of work in act() and before each redrawing, so it must be harmless to repeat and must not
// start a step itself.
void frmTavro::showControls() {
    const WizardRow& row = steps.row;
    const bool isWelcome = pagename() == "home";
    fraWelcome->setVisible(isWelcome);
    fraControls->setHidden(isWelcome);
    // The picture of the page gives way to the drawing as soon as the row has a design.
    imgPage->setVisible(!isWelcome && !row.hasDesign());
    picZoom->setVisible(row.hasDesign());
    frame->setSubtitle(row.hasDesign() ? "Edge to Edge: " + row.designName()
                       : isWelcome     ? ""
                                       : "Edge to Edge");
    frame->setHint(nextInstruction());
    frame->button(DesignFrame::help)->setVisible(hasTutorial(steps.helpFileName()));
    fraWizard->showRow(steps.singleStitchDone());
    fraProjectDetails->showRow(row, safeAreaKnown);
}

/// On the pages with nodes, the one that is to be set next.
std::string frmTavro::nextInstruction() const {
    const PantoBox2point& box = steps.row.box;
    const std::string how =
        usbLink::isSimulation() ? " (In simulation, tap or drag to move the needle.)" : "";
    if (pagename() == "edgesset" && !box.edgesDone()) {
        constexpr const char* corners[] = {"top-left", "top-right", "bottom-right", "bottom-left"};
        const auto& points = box.getClipPoints();
        const auto next =
            std::ranges::find(points, PantoBox2point::ClipState::unmarked, &PantoBox2point::ClipPoint::state);
        // The names follow the order of the clip points, clockwise from the top left. If the first
        // is marked and the second is not, the difference is 1 and the corner "top-right".
        const std::string corner = corners[next - points.begin()];
        return "Move the needle to the edge of your fabric at the " + corner + ", then tap the gray " +
               corner + " node." + how;
    }
    if (pagename() == "placepanto" && !box.placementDone()) {
        // The left point is asked for until it is set, then the right one.
        const std::string side = box.getTouchPoints()[0].isSet ? "right" : "left";
        return "Move the needle to the " + side + " point of the row, then tap the gray node on the " + side +
               "." + how;
    }
    if (pagename() == "selectpattern" && steps.row.hasDesign())
        return "This is a row of your design. Tap Next.";
    // Once the nodes of a page are all set, its own sentence returns.
    return PagePanel::pageValue("HINT");
}

void frmTavro::pageShown() {
    // A page that is loaded before the form is on the screen opens no tutorial.
    if (isVisible() && teachMode::isOn()) showTutorial(steps.helpFileName());
}

void frmTavro::showProgress(std::string_view text, int percent) {
    // Progress may be reported far more often than it can be read, so reports in quick succession
    // are skipped. The last one can be among them, so the text need not reach 100 %.
    if (progressStopwatch.getElapsedTime() < 200) return;
    frame->setHint(std::string(text) + "  " + numbers::toText(percent) + " %");
    // Paints at once. A mere update() would wait for the event loop, which the running work may be
    // holding up.
    repaint();
    progressStopwatch.startTimer();
}

void frmTavro::showAllStepsDone() {
    // All dots stay filled until loadPage() names a page that has a step of its own.
    picStepProgress->drawStepProgress("totalsteps");
}

void frmTavro::trackMoveLine(std::optional<MyPoint> place) {
    picZoom->trackMoveLine(place);
}

void frmTavro::blinkCursor() {
    picZoom->blinkCursor();
}
