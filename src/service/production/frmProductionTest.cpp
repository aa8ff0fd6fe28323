/*
 * Builds the full-screen test bench and acts as the TestBench of its own production run, which
 * calls back here to write lines, mark the current test, draw the path and start the loader. Test
 * runs, corner moves and firmware loading go through work(), which locks the idle controls and
 * enables STOP until the call returns. STOP merely files a request, so the running code has to
 * notice it and return by itself. The rows of the list and testNames share one order, and the row
 * number is what ties the two together.
 */
#include "service/production/frmProductionTest.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/link/firmware/frmFWloader.h"
#include "carriage/link/firmware/rvUpdate.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/program/Debug.h"
#include "core/program/programEnd.h"
#include "core/program/runMode.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "pattern/files/Encryption.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/paths.h"
#include "service/console/debugWindow.h"
#include "service/production/productionTests.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/TextBox.h"
#include "ui/touchStyle.h"

#include <QFileDialog>
#include <QGridLayout>
#include <QListWidget>

// The list, the operator button and the debug button are missing from the initialisers: they get
// their values when makeTestList and makeTools run in the body, so nothing before that may touch
// them.
frmProductionTest::frmProductionTest()
    : Form("frmProductionTest", "Production Tests"),
      boxes{new TextBox, new TextBox},
      picPath(new PictureBox),
      lblTestStatus(new FittedLabel("hint")),
      btnStop(new PictureButton("STOP")) {
    setWindowState(Qt::WindowFullScreen);
    auto* status = new Panel("Test Status");
    status->add(boxes[statusBox]);
    auto* results = new Panel("Test Results");
    results->add(boxes[resultsBox]);
    for (TextBox* box : boxes) {
        box->setLineWrapMode(QPlainTextEdit::NoWrap);
        // Qt drops the oldest lines once the limit is passed, so a long burn-in cannot make the
        // box grow without end.
        box->setMaximumBlockCount(5000);  // the files have it all
    }
    picPath->setFixedHeight(120);
    status->add(picPath);
    status->add(lblTestStatus);
    setLook(btnStop, "stop");
    btnStop->setFixedSize(240, 104);
    btnStop->setEnabled(false);
    // The signal is pressed, not clicked, so the request goes out when the button is touched and
    // not when it is let go. The button stays out of idleControls because work() switches it the
    // opposite way.
    connect(btnStop, &PictureButton::pressed, this, carriageMove::requestStop);

    auto* foot = new QHBoxLayout;
    foot->setSpacing(16);
    // emplace_back answers the new element, so the panel is laid out and noted for locking in one
    // step. A control that is not put into idleControls stays usable while the carriage is at
    // work.
    foot->addWidget(idleControls.emplace_back(makeTools()), 1);
    foot->addWidget(btnStop, 0, Qt::AlignBottom);
    auto* page = new QGridLayout(this);
    page->setContentsMargins(16, 8, 16, 16);
    page->setHorizontalSpacing(16);
    page->addWidget(idleControls.emplace_back(makeTestList()), 0, 0, 2, 1);
    page->addWidget(status, 0, 1);
    page->addWidget(results, 0, 2);
    page->addLayout(foot, 1, 1, 1, 2);
    page->setColumnStretch(1, 2);
    page->setColumnStretch(2, 3);
    page->setRowStretch(0, 1);
}

Panel* frmProductionTest::makeTestList() {
    auto* panel = new Panel("Test List");
    panel->setFixedWidth(304);
    lstTestList = panel->add(new QListWidget);
    lstTestList->setSelectionMode(QAbstractItemView::MultiSelection);
    // Rows must be added in the order of testNames, because runTests and highlightTest go by row
    // number and not by the text shown.
    for (const std::string& name : testNames)
        lstTestList->addItem(displayText(name));
    panel->addNote("* Test is optional");
    auto* marks = panel->add(new ButtonGrid(2));
    marks->add("All", "", [this] { lstTestList->selectAll(); });
    marks->add("None", "", [this] { lstTestList->clearSelection(); });

    auto* who = panel->add(new ButtonGrid(1));
    cmbOperator = who->add("Operator", "", [this] { chooseOperator(); });
    cmbOperator->setObjectName(QStringLiteral("Operator"));
    PictureButton* const txtMotorPlateSN = who->add("Motor Plate SN", "");
    connect(txtMotorPlateSN, &PictureButton::clicked, this, [this, txtMotorPlateSN] {
        const std::string typed = Utils::showKeyboardInput(motorPlate, "Motor Plate SN");
        // An empty answer keeps the former serial number. The assignment inside the call makes
        // sure that the stored number and the one on the button are the same.
        if (!typed.empty()) txtMotorPlateSN->setText(displayText("SN: " + (motorPlate = typed)));
    });
    auto* ends = panel->add(new ButtonGrid(2));
    ends->add("Exit", "", [this] { unload(); });
    setLook(ends->add("Run Tests", "", [this] { runTests(); }), "primary");
    return panel;
}

Panel* frmProductionTest::makeTools() {
    auto* panel = new Panel;
    auto* tools = panel->add(new ButtonGrid(4));
    tools->add("Set Safe Area", "", [this] { run.measureSafeArea(); });
    tools->add("Release Carriage", "", [] { rvControlPanelProcs::disengageMotors(); });
    tools->add("Load Firmware", "", [this] { work([this] { production::loadChosenFirmware(*this); }); });
    PictureButton* const lblSpeedFactor = tools->add("Speed Factor: ", "");
    connect(lblSpeedFactor, &PictureButton::clicked, this,
            [this, lblSpeedFactor] { askSpeedFactor(*lblSpeedFactor); });

    auto* btnMovetoCorner = new ButtonGrid(4);
    // Places are percentages, x before y, with y counted from the top: TR is {90, 10}. The outer
    // lambda copies its place, since the loop variable is gone by the time a button is touched;
    // the inner one may refer to it, as work() returns first.
    for (const auto& [name, percent] :
         {std::pair{"TL", MyPoint{10, 10}}, {"TR", {90, 10}}, {"BR", {90, 90}}, {"BL", {10, 90}}})
        btnMovetoCorner->add(name, "", [this, place = percent] { work([&] { run.moveToCorner(place); }); });
    auto* debug = new ButtonGrid(3);
    debug->add("Set Debug", "", [this] {
        // The subtraction swaps the two modes: with normal 0 and debug 1, 1 - 0 gives 1 and 1 - 1
        // gives 0. Simulation, being 2, would give -1, so it is kept out.
        if (!usbLink::isSimulation())
            Encryption::setOperatingMode(runMode::debug - Encryption::state.operatingMode);
        showDebugState();
    });
    lblToggleDebug = debug->add("OFF", "", Debug::showDebugWindow);
    debug->add("Clr", "", Debug::clearDebug);
    panel->addRow({btnMovetoCorner, debug});
    return panel;
}

void frmProductionTest::onLoad() {
    production::TestCarriage::setSewDefaults();
    showDebugState();
}

// Closing during work is turned into a stop request and refused, since the work still uses this
// form. The user has to close again once the work has returned.
bool frmProductionTest::mayClose(Closer) {
    if (isAtWork) carriageMove::requestStop();
    return !isAtWork;
}

// Runs the work to its end before returning, so callers may hand over lambdas that refer to their
// local variables.
void frmProductionTest::work(const std::function<void()>& what) {
    const auto setAtWork = [this](bool isOn) {
        isAtWork = isOn;
        btnStop->setEnabled(isOn);
        for (QWidget* control : idleControls)
            control->setEnabled(!isOn);
    };
    setAtWork(true);
    what();
    // The flag is cleared before the form is unloaded, because mayClose answers no for as long as
    // it is set.
    setAtWork(false);
    // The firmware loader has said so; a run is brought to its end first.
    if (programEnd::state.shutDownRequested) unload();
}

// Unselected tests are handed over too, with their flag off, so that entry 3 of the run is row 3
// of the list and highlightTest can take the index as it is.
void frmProductionTest::runTests() {
    std::vector<production::ProductionRun::Entry> tests;
    tests.reserve(lstTestList->count());
    for (int row = 0; row < lstTestList->count(); ++row)
        tests.push_back({testNames[row], lstTestList->item(row)->isSelected()});
    work([&] { run.runTests(tests, operatorName, motorPlate); });
}

void frmProductionTest::chooseOperator() {
    constexpr std::string_view other = "Another Name";
    const std::string listed = text::join(production::loadOperators(), ",");
    // The names travel as one comma-separated text, such as "A,B,Another Name". With no names on
    // file the dialog is skipped and the keyboard comes up at once.
    std::string name = listed.empty()
                           ? std::string(other)
                           : Utils::showChoiceDialog(listed + ',' + std::string(other), "Operator");
    if (name == other) name = Utils::showKeyboardInput(operatorName, "Your first and last name");
    // Both an empty answer and "exit" count as giving up, and the former operator stays.
    if (name.empty() || name == "exit") return;
    operatorName = name;
    cmbOperator->setText(displayText(name));
}

void frmProductionTest::askSpeedFactor(PictureButton& lblSpeedFactor) {
    const std::string factor = Utils::showKeypadInput("Enter Speed Factor", "", "integer", "4", "1");
    if (factor.empty()) return;
    lblSpeedFactor.setText(displayText("Speed Factor: " + factor));
    usbCommands::sendUsbCommand("SPEED FACTOR", factor);
}

void frmProductionTest::showDebugState() {
    const int mode = Encryption::state.operatingMode;
    // In simulation the debug setting is left as it was and just the button's text changes. In
    // normal mode the button is disabled, so it cannot open the debug window.
    if (mode != runMode::simulation) Debug::setDebugActive(mode == runMode::debug);
    lblToggleDebug->setText(displayText(mode == runMode::simulation ? "SIM"
                                        : mode == runMode::debug    ? "ON"
                                                                    : "OFF"));
    lblToggleDebug->setEnabled(mode != runMode::normal);
}

void frmProductionTest::clearBox(Box box) {
    boxes[box]->clear();
}

void frmProductionTest::addLine(Box box, std::string_view line) {
    boxes[box]->appendPlainText(displayText(line));
}

void frmProductionTest::highlightTest(int index) {
    // NoUpdate moves the current row without changing the selection; otherwise marking the running
    // test would alter what the operator has chosen.
    lstTestList->setCurrentRow(index, QItemSelectionModel::NoUpdate);
}

void frmProductionTest::setStatusText(std::string_view text) {
    lblTestStatus->setText(displayText(text));
}

// Starts a fresh picture, onto which drawMove then adds. A resize calls it without a pattern,
// which leaves the outline of the area alone.
void frmProductionTest::setupPathPicture(std::span<const PlotLine> pattern) {
    const float width = sewingValues::state.safeAreaWidth;
    const float height = sewingValues::state.safeAreaHeight;
    platform::Picture& picture = picPath->picture();
    picture.cls();
    // An area that has not been measured gives an empty picture. A picture without height would
    // make the scale zero, and the divisions below would fail.
    if (width == 0 || height == 0 || picture.pixelHeight() == 0) return;
    // Pixels per inch, taken from the tighter direction so that the area keeps its shape with at
    // least an inch around it. For 600 x 120 pixels and an area of 28 x 8, the smaller of 20 and
    // 12 is 12; the picture then spans 50 x 10 inches and starts at (-11, -1), which centres the
    // area.
    const double inch =
        std::min(picture.pixelWidth() / (width + 2.0), picture.pixelHeight() / (height + 2.0));
    const double across = picture.pixelWidth() / inch;
    const double down = picture.pixelHeight() / inch;
    picture.setScale({(width - across) / 2, (height - down) / 2, across, down});
    picture.drawBox(0, 0, width, height, plotColours::areaEdge);
    for (const PlotLine& line : pattern)
        picture.drawLine(line.x1, line.y1, line.x2, line.y2, plotColours::grey);
}

// Relies on the scale that setupPathPicture has set, so both points are in inches of the safe
// area.
void frmProductionTest::drawMove(MyPoint from, MyPoint to) {
    picPath->picture().drawLine(from.x, from.y, to.x, to.y, plotColours::blue);
}

std::string frmProductionTest::chooseFirmwareFile() {
    const QString file = QFileDialog::getOpenFileName(this, displayText("Select File to Open"),
                                                      platform::realPath(rvUpdate::updatesFolder()));
    return file.isEmpty() ? std::string() : platform::programPath(file);
}

void frmProductionTest::runFirmwareLoader() {
    rvUpdate::runFirmwareLoader();
}
