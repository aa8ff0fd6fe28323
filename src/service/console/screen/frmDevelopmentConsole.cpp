/*
 * Builds a full-screen window of four stacked pages, where the index of the chosen tab is the
 * index of the page. The main page joins buttons for windows and analytics with a list of tasks
 * that run one at a time. What needs no window object is a free function; the methods are for what
 * uses the home screen's callbacks, the title or the closing. A restart is only noted in
 * programEnd's shared state before the window unloads.
 */
#include "service/console/screen/frmDevelopmentConsole.h"

#include "carriage/control/safeArea.h"
#include "carriage/link/firmware/frmBTRXreset.h"
#include "carriage/link/firmware/frmFWPush.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/developerSettings.h"
#include "core/program/developerSwitches.h"
#include "core/program/KeyUtils.h"
#include "core/program/programEnd.h"
#include "core/program/smallSettings.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/authoring/frmContextHelp.h"
#include "online/analytics/Analytics.h"
#include "online/updates/notifications.h"
#include "panto/edgeToEdge/screen/frmTavro.h"
#include "placement/analysis/frmPatternCharacterization.h"
#include "placement/box/patternToPlace.h"
#include "platform/clock.h"
#include "service/console/plotTester.h"
#include "service/console/screen/ConsoleSettings.h"
#include "service/console/screen/GraphicsTestPad.h"
#include "service/console/screen/inspectionWindows.h"
#include "service/fullFillScreen/frmFullFill.h"
#include "sewing/placementScreen/openPattern.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/messages/frmEditMe.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/progressBars.h"
#include "ui/TextBox.h"
#include "ui/toolTips.h"

#include <QListWidget>
#include <QStackedWidget>
#include <QVBoxLayout>

using TsUtilities::tsMessageBox;

namespace {

constexpr const char* title = "Development Console";

// Gives every window type a plain function without arguments, so that it can be handed over as a
// button's or task's handler. The window is a temporary and is destroyed as soon as showModal
// returns.
template <typename Window>
void openWindow() {
    Window().showModal();
}

std::string backdoorFile(std::string_view name) {
    // The name is joined on directly, so the folder has to keep its closing backslash.
    return Defines::installed(R"(supt\auxfiles\backdoors\)") + std::string(name);
}

void addAnalytics(Panel& panel) {
    auto* buttons = panel.add(new ButtonGrid(3));
    buttons->add("Show", "", [] {
        // While names are being logged, this button shows them instead of the events. Otherwise
        // the number below the text is the length of the events in bytes, taken before the blank
        // lines are added.
        if (Analytics::state.logButtonNames) return Analytics::showButtonNames();
        const std::string events = Analytics::makeJSONall();
        Utils::showQuickText(events + "\r\n\r\n" + numbers::toText(std::ssize(events)));
    });
    buttons->add("Analytics Header", "", [] { Utils::showQuickText(Analytics::makeHeader()); });
    buttons->add("Show Folder", "", [] { Utils::shellOpen(Analytics::analyticsFolder()); });
    buttons->add("Upload", "", [] {
        const std::string reply = Analytics::uploadJSON();
        tsMessageBox("Upload Response", reply.empty() ? "Nothing was sent." : reply, "OK");
    });
    buttons->add("Log Names", "", [] {
        // A reference into the shared state: flipping it here also switches what "Show" displays.
        bool& isLogging = Analytics::state.logButtonNames;
        isLogging = !isLogging;
        tsMessageBox("Show Button Names (200 max)", Utils::formatOnOff(isLogging), "OK");
    });
    buttons->add("Disable", "", Analytics::analyticsEnable);
}

void addProgressTest(Panel& panel) {
    auto* picProgress = new PictureBox;
    picProgress->setFixedHeight(flatButton);
    auto* button = new ButtonGrid(1);
    button->add("Progress Bar", "", [picProgress] {
        for (int step = 1; step <= 100; ++step) {
            // The bar runs from 0.01 to 1.0. Dividing by 100.0 keeps the fraction; with whole
            // numbers each step before the last would give 0.
            progressBar::drawProgress(*picProgress, step / 100.0, false);
            platform::pause(10);
        }
        progressBar::drawProgress(*picProgress, 0, false);
    });
    picProgress->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    panel.addRow({button, picProgress});
}

QWidget* makeHelpPage() {
    auto* page = new Panel;
    auto* txtHelp = page->add(new TextBox);
    txtHelp->setPlaceholderText(displayText("Your own notes. With \"Edit Forms\" on, they can be saved."));
    txtHelp->setBytes(fileManager::readTextFile(backdoorFile("devHelp.txt")));
    txtHelp->setReadOnly(false);
    page->add(new ButtonGrid(6))->add("Save", "", [txtHelp] {
        // The switch is asked first, so without it nothing is written. A failed write ends in the
        // same message.
        if (!EnableHandler::getTrap("EDITFORMS") ||
            !fileManager::writeTextFile(backdoorFile("devHelp.txt"), txtHelp->bytes()))
            tsMessageBox("", "The notes were not saved. Is \"Edit Forms\" on?", "OK");
    });
    return page;
}

void openPlacementForm() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    const std::string path = fileDialog::show();
    // A cancelled choice leaves the pattern selected before untouched.
    if (path.empty()) return;
    // The whole state is replaced, so a hand-over left from an earlier placement is dropped. This
    // has to come before the call below, which is given no path.
    patternToPlace::state = {.selectedPatternFile = path, .handOverPlacement = {}};
    Utils::openPatternForPlacement();
}

void showFirmwareReset() {
    // Only the exact answer "BTRX" leads to the first window; any other answer opens frmFWPush.
    const bool isBTRX = Utils::showChoiceDialog("BTRX,All Others", "Select the Brand") == "BTRX";
    isBTRX ? openWindow<frmBTRXreset>() : openWindow<frmFWPush>();
}

// Any answer but "Yes" sets the mode to false, so this task also turns it off.
void setDevelopmentMode() {
    developerSettings::state.developmentMode =
        tsMessageBox("", "Would you like DEVELOPMENTMODE set to TRUE?", "Yes,No") == "Yes";
}

}  // namespace

bool frmDevelopmentConsole::isAllowed() {
    // Only whether the text is empty counts here, not which switches it holds.
    return !fileManager::readTextFile(backdoorFile("traps.txt")).empty();
}

frmDevelopmentConsole::frmDevelopmentConsole(Home homeScreen)
    : Form("frmDevelopmentConsole", title),
      home(std::move(homeScreen)),
      lblTitle(new FittedLabel("screen title")) {
    setWindowState(Qt::WindowFullScreen);
    const std::string date = KeyUtils::getCloudDate();
    // Without a date the bare title stands; with one, the date follows it after " - ".
    lblTitle->setText(displayText(title + (date.empty() ? "" : " - " + date)));

    auto* pages = new QStackedWidget;
    // The order in which the pages are added gives them the indices 0 to 3, and the captions of
    // the choices below must keep the same order.
    pages->addWidget(makeMainPage());
    // The settings page gets the restart as a callback, because closing goes through a private
    // method of this window.
    pages->addWidget(new ConsoleSettings([this] { closeFor("RESTART"); }));
    pages->addWidget(new GraphicsTestPad);
    pages->addWidget(makeHelpPage());
    auto* radTABs = new ChoiceGrid(4, {{"Main", ""}, {"Settings", ""}, {"Graphics", ""}, {"Help", ""}});
    // A QStackedWidget shows its first page from the start, so marking choice 0 is enough to make
    // tabs and page agree.
    radTABs->setChosen(0);
    radTABs->setFixedWidth(560);
    connect(radTABs, &ChoiceGrid::chose, pages, &QStackedWidget::setCurrentIndex);
    auto* btnOK = new PictureButton("OK");
    connect(btnOK, &PictureButton::clicked, this, &Form::unload);

    auto* head = new QHBoxLayout;
    head->addWidget(lblTitle, 1);
    head->addWidget(radTABs);
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(head);
    page->addWidget(pages, 1);
    page->addLayout(answerRow({btnOK}));
}

QWidget* frmDevelopmentConsole::makeMainPage() {
    auto* tools = new Panel;
    addWindows(*tools->addGroup("Windows"));
    addAnalytics(*tools->addGroup("Analytics"));
    auto* tasks = new Panel("Run Task");
    addTasks(*tasks);

    auto* page = new QWidget;
    auto* sides = new QHBoxLayout(page);
    sides->setContentsMargins(0, 0, 0, 0);
    sides->setSpacing(32);
    // Tools and tasks share the width 3 to 2 as far as their contents allow: of 1000 left after
    // the spacing, about 600 go to the tools and 400 to the tasks.
    sides->addWidget(tools, 3);
    sides->addWidget(tasks, 2);
    return page;
}

void frmDevelopmentConsole::addWindows(Panel& panel) {
    auto* buttons = panel.add(new ButtonGrid(3));
    buttons->add("FullFill", "", openWindow<frmFullFill>);
    buttons->add("Tavro", "", [] {
        // Asked on each click, so the set-up starts only while no safe area is set. The Tavro
        // window opens afterwards in either case.
        if (!TsUtilities::isSafeAreaSet()) TsUtilities::startSafeAreaSetup();
        frmTavro().showModal();
    });
    buttons->add("Plot Tester", "", [] { Utils::showPlotTester("0,0:1,1:1,0:0,1:0,0", "", "TEST"); });
    buttons->add("Dialog Editor", "", openWindow<frmEditMe>);
    buttons->add("SVG Export", "", openWindow<frmSVGexporter>);
    buttons->add("Exp MORV", "", openWindow<frmMRVEngineExport>);
    buttons->add("DecryptKPF", "", openWindow<frmDecryptKPF>);
    buttons->add("Context Help Form", "", openWindow<frmContextHelp>);
    buttons->add("Web Links", "", openWindow<frmWebLinks>);
    buttons->add("Double Click Popups", "", [] { Utils::doubleClickPopup("SET"); });
    addProgressTest(panel);
}

// Fills the task list from a table in which row and entry share one index. The table takes copies
// of the home screen's callbacks, so home must already be set when this runs; the constructor sees
// to that by initialising it before any page is made.
void frmDevelopmentConsole::addTasks(Panel& panel) {
    const auto forceStatus = [this] {
        const std::string status =
            Utils::showChoiceDialog("Connected,Not Connected,Problems", "Set Connection Status");
        // "exit" forces nothing. The captions become the words that the home screen knows: "Not
        // Connected" loses its blank and turns into "NOTCONNECTED".
        if (status != "exit") home.showConnectionStatus(text::upperCase(KeyUtils::removeBlanks(status)));
    };
    const std::vector<std::pair<const char*, std::function<void()>>> tasks = {
        {"NOW Dislpay (10 sec in caption)", [this] { nowDisplay(); }},
        {"Dialog Tester", [] { tsMessageBox("FILE:Dialog Tester", "", "OK"); }},
        {"Placement Form", openPlacementForm},
        {"Pattern Characterization", openWindow<frmPatternCharacterization>},
        {"Connect to USB", home.connectToUsb},
        {"Make New Notification Flag", Utils::flagNewNotification},
        {"Force Connection Status", forceStatus},
        {"Re-start Me", [this] { closeFor("RESTART"); }},
        {"Recover Me", [this] { closeFor("RECOVER"); }},
        {"Show FW Reset Form", showFirmwareReset},
        {"Set Development Mode", setDevelopmentMode},
        {"Picture Cropper", Utils::screens.pictureCropper},
        {"Show Opened Forms (no Tips)", Utils::showClearedForms}};
    auto* lstTasks = panel.add(new QListWidget);
    // The items must stay in the order of the table, since a click finds its task by row number;
    // sorting the list would run the wrong ones.
    for (const auto& task : tasks)
        lstTasks->addItem(displayText(task.first));
    // The table is captured by copy, as the local one is gone when this method returns.
    connect(lstTasks, &QListWidget::clicked, this, [lstTasks, tasks](const QModelIndex& task) {
        // Some of them wait, and no other may begin meanwhile.
        lstTasks->setEnabled(false);
        // An entry copied from a callback that was never set is empty, and calling an empty
        // std::function would throw.
        if (const auto& run = tasks.at(task.row()).second) run();
        lstTasks->setEnabled(true);
        lstTasks->clearSelection();
    });
}

void frmDevelopmentConsole::nowDisplay() {
    // 100 rounds of 100 ms make the 10 seconds named in the task list. The loop ends early once
    // the window has been unloaded.
    for (int i = 0; i < 100 && isLoaded(); ++i) {
        lblTitle->setText(displayText(numbers::toText(KeyUtils::getSystemTime() * 100'000)));
        platform::sleep(100);
    }
    // The caption goes back to the bare title, without the date that the constructor may have
    // added.
    lblTitle->setText(displayText(title));
}

void frmDevelopmentConsole::closeFor(const std::string& restartRequest) {
    // Noted before unload, so that the request already stands when the window closes. Nothing is
    // restarted here.
    programEnd::state.restartRequest = restartRequest;
    unload();
}
