/*
 * Plots the point list in plotTester::state on a square picture and lets the user zoom, restyle or
 * replace it. A paste, a re-plot, a resize and a zoom lead to plotPath(), which stops a running
 * animation, parses the list, fits the scale if asked and then draws at once or hands the path to
 * the animation. fitTo() leaves its scale in homeScale, to which Reset Zoom goes back.
 * showPlotTester() fills the shared state before it builds the window, because the constructor
 * takes title and layout from plotMode, and clears the points once the window has closed.
 */
#include "service/console/frmPlotTester.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pathTools.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "pattern/plot/plotDisplay.h"
#include "service/console/plotTester.h"
#include "ui/dialogLayout.h"
#include "ui/launchers.h"
#include "ui/MonitorManager.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QScrollArea>

#include <algorithm>
#include <cmath>

namespace {

using plotColours::blue;
using plotTester::state;

// In step with the captions of radColor: black, blue, red, green, magenta. Red is in the low byte,
// so 0x0000FF is red and 0xFF00FF magenta.
constexpr int colours[] = {0x000000, blue, 0x0000FF, 0x00FF00, 0xFF00FF};
constexpr int paleBlue = 0xFFC8C8;
constexpr int markerWidth = 2;

QCheckBox* tickBox(const char* caption, bool isTicked) {
    auto* box = new QCheckBox(displayText(caption));
    box->setChecked(isTicked);
    return box;
}

template <typename Button>
std::size_t chosen(const ControlArray<Button>& options) {
    const auto found =
        std::find_if(options.begin(), options.end(), [](Button* one) { return one->isChecked(); });
    // With none checked, find_if gives end(), and the remainder turns that into the first option:
    // 5 % 5 = 0. The result is thus a valid index as long as there is at least one option.
    return static_cast<std::size_t>(found - options.begin()) % options.size();
}

/// Options of which one is chosen, side by side after a word.
template <typename Button>
QWidget* optionRow(const char* word, const ControlArray<Button>& options, int first) {
    // Radio buttons exclude one another within one parent, so each row gets a widget of its own.
    // In a shared parent, picking a width would uncheck the colour.
    auto* group = new QWidget;
    auto* row = new QHBoxLayout(group);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(new QLabel(displayText(word)));
    for (Button* option : options)
        row->addWidget(option);
    row->addStretch();
    options[first]->setChecked(true);
    return group;
}

}  // namespace

// The animation takes the picture of pic, so pic must stay declared before animation in the class.
// The callback uses lblIndex and chkShowIndex, which are made after the animation, so it must not
// run before the constructor is through.
frmPlotTester::frmPlotTester(std::string_view message)
    : Form("frmPlotTester", state.plotMode == "TEST" ? "Plot Tester" : "Preview"),
      isPreview(state.plotMode != "TEST"),
      animation(pic->picture(), [this](const std::string& place) { showIndex(place); }),
      lblMsg(new QLabel(displayText(message))),
      lblIndex(new QLabel),
      txtPasteAndPlot(new QPlainTextEdit),
      chkInit(tickBox("Init", true)),
      chkAlternateColors(tickBox("Alternate Colors", true)),
      chkShowIndex(tickBox("Show Index", false)),
      cmbSleepNumber(new QComboBox) {
    auto* page = new QHBoxLayout(this);
    page->setContentsMargins(16, 16, 16, 16);
    page->setSpacing(24);
    page->addLayout(plotSide(), 1);
    // A preview builds the tools too and just hides them, since plotPath() reads the look, the
    // Init box and the speed from them. Without the speeds, the current index would be -1 and
    // chosenDelay() would read outside its table.
    QWidget* tools = toolSide();
    page->addWidget(tools);
    tools->setVisible(!isPreview);
    if (isPreview)
        MonitorManager::growWithMonitor(*this, {567, 720});
    else
        setWindowState(Qt::WindowMaximized);

    connect(pic, &PictureBox::pressed, this, [this](const auto& pointer) { press = pointer; });
    connect(pic, &PictureBox::moved, this, [this](const auto& pointer) {
        if (pointer.buttons != Qt::NoButton) showBox(pointer);
    });
    connect(pic, &PictureBox::released, this, [this](const auto& pointer) { zoomToBox(pointer); });
    connect(btnResetZoom, &PictureButton::clicked, this, &frmPlotTester::resetZoom);
    connect(btnClose, &PictureButton::clicked, this, &frmPlotTester::unload);
    connect(btnRePlot, &PictureButton::clicked, this, [this] { plotList(true); });
    connect(btnShowData, &PictureButton::clicked, this, [] {
        Utils::showTextWindow(plotTester::numbered(state.plotPoints) + "\r\n" +
                              text::replaceAll(state.plotMarkers, ":", text::lineEnd));
    });
    connect(btnShowDataRaw, &PictureButton::clicked, this,
            [] { Utils::showTextWindow(state.plotPoints + "\r\n\r\n" + state.plotMarkers); });
    btnPasteAndPlot.on(&PictureButton::clicked, [this](int index) {
        if (index == 0) plotPasted(storedText(txtPasteAndPlot->toPlainText()));
        if (index == 1) state.plotPoints.clear();
        if (index == 2) plotSimplified();
        if (index == 3) plotDebugData();
    });
}

// The window

QLayout* frmPlotTester::plotSide() {
    auto* hint = new QLabel(displayText("To zoom, drag the mouse over the desired area."));
    setLook(hint, "hint");
    setLook(lblMsg, "heading");
    lblMsg->setVisible(!lblMsg->text().isEmpty());
    auto* side = new QVBoxLayout;
    side->setSpacing(8);
    side->addWidget(lblMsg);
    side->addWidget(plotRoom, 1);
    side->addWidget(hint);
    auto* buttons = new QHBoxLayout;
    buttons->addWidget(btnResetZoom);
    buttons->addLayout(answerRow({btnClose}), 1);
    side->addLayout(buttons);
    return side;
}

QWidget* frmPlotTester::toolSide() {
    for (const char* speed : {"1", "2", "3", "4", "5"})
        cmbSleepNumber->addItem(displayText(speed));
    cmbSleepNumber->setCurrentIndex(4);

    txtPasteAndPlot->setPlaceholderText(displayText("Points to paste and plot: 0,0:1,2:3,4#5,6:7,8"));
    txtPasteAndPlot->setMinimumHeight(64);
    btnPasteAndPlot[1]->setToolTip(displayText("Forget the pattern"));

    auto* tools = new QWidget;
    auto* page = new QGridLayout(tools);
    page->setContentsMargins(0, 0, 8, 0);
    page->setSpacing(8);
    page->addWidget(txtPasteAndPlot, 0, 0, 1, 4);
    int row = 1;
    // addPair() moves on to the next row itself. addField() does not, so that two fields can share
    // a row, and the caller steps on with ++row.
    const auto addPair = [&](QWidget* left, QWidget* right) {
        page->addWidget(left, row, 0, 1, 2);
        page->addWidget(right, row++, 2, 1, 2);
    };
    const auto addField = [&](const char* word, int column, QWidget* field) {
        page->addWidget(new QLabel(displayText(word)), row, column);
        page->addWidget(field, row, column + 1);
    };
    addPair(btnPasteAndPlot[0], btnPasteAndPlot[3]);
    addPair(btnPasteAndPlot[2], btnPasteAndPlot[1]);
    addPair(btnRePlot, btnShowData);
    addPair(chkInit, btnShowDataRaw);
    auto* index = new QWidget;
    auto* indexRow = new QHBoxLayout(index);
    indexRow->setContentsMargins(0, 0, 0, 0);
    indexRow->addWidget(chkShowIndex);
    indexRow->addWidget(lblIndex, 1);
    addPair(chkAlternateColors, index);
    page->addWidget(optionRow("Color", radColor, 1), row++, 0, 1, 4);
    page->addWidget(optionRow("Width", radWidth, 0), row++, 0, 1, 4);
    addField("Encoder TPI", 0, txtEncTPI[0]);
    addField("Motor TPI", 2, txtEncTPI[1]);
    ++row;
    addField("Speed", 0, cmbSleepNumber);
    ++row;
    auto* measures = new QHBoxLayout;
    for (QLabel* measure : lblDim)
        measures->addWidget(measure);
    page->addLayout(measures, row, 0, 1, 4);
    page->setRowStretch(0, 1);

    // Where the screen is low, the tools scroll.
    auto* area = new QScrollArea(this);
    area->setWidget(tools);
    area->setWidgetResizable(true);
    area->setFrameShape(QFrame::NoFrame);
    area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area->setMinimumWidth(tools->minimumSizeHint().width());
    return area;
}

// Keeps the plot square, so that one unit is equally long both ways: a room of 900 by 600 gives a
// 600 square at x = 150. The constructor does not plot, so the first plot comes from here as well.
// An unchanged square returns early and so keeps the user's zoom, which a fitted plot would undo.
void frmPlotTester::onResize() {
    QRect square(0, 0, std::min(plotRoom->width(), plotRoom->height()), 0);
    square.setHeight(square.width());
    square.moveCenter(plotRoom->rect().center());
    if (pic->geometry() == square) return;
    pic->setGeometry(square);
    plotList(true);
}

// Plotting

void frmPlotTester::plotPasted(const std::string& list) {
    state.plotPoints = plotTester::normalised(list);
    plotList(true);
}

// Draws the simplified list without storing it. Re-Plot, a zoom or a resize therefore goes back to
// the full list in state.plotPoints.
void frmPlotTester::plotSimplified() {
    float scale = -1;
    const std::string simple = PointListUtils::preparePlotTesterList(state.plotPoints, {}, scale);
    plotPath(plotTester::normalised(simple), true);
}

void frmPlotTester::plotDebugData() {
    txtPasteAndPlot->setPlainText(QGuiApplication::clipboard()->text());
    const auto ticks = [this](int index) { return numbers::toFloat(storedText(txtEncTPI[index]->text())); };
    plotPasted(PointListUtils::plotTesterLogToPointList(storedText(txtPasteAndPlot->toPlainText()), ticks(0),
                                                        ticks(1)));
}

void frmPlotTester::resetZoom() {
    // Needed when Init is off: plotList() then fits nothing, and the stored scale is what takes
    // the view back.
    pic->picture().setScale(homeScale);
    plotList(true);
}

void frmPlotTester::plotList(bool fit) {
    plotPath(state.plotPoints, fit);
}

void frmPlotTester::plotPath(const std::string& list, bool fit) {
    // Has to come first, or a running animation would go on drawing the old path into the new
    // plot.
    animation.stop();
    std::vector<MyPoint> path = PointListUtils::pointListToArray(list);
    if (path.empty()) return;
    // With Init off the picture is neither rescaled nor cleared here, so a new path lies over the
    // earlier ones. After a zoom, fit is false, which keeps the chosen part in view.
    const bool isFitted = fit && chkInit->isChecked();
    if (isFitted) fitTo(path);
    lblDim[4]->setText(displayText("Pts " + numbers::toText(static_cast<int>(path.size()) - 1)));

    platform::Picture& picture = pic->picture();
    if (isFitted) picture.cls();
    if (const int delay = chosenDelay(); delay > 0) {
        // The animation goes on after this method has returned, so the markers are drawn before
        // it. An immediate plot below gets them last, on top of the lines.
        drawMarkers();
        animation.start(std::move(path), chosenLook(), delay);
        return;
    }
    PointListUtils::SlowMotion motion;
    std::string lastPlace;
    if (chkShowIndex->isChecked())
        motion.showProgress = [&lastPlace](const std::string& place) { lastPlace = place; };
    PointListUtils::plotPointList(picture, list, chosenLook(), false, motion);
    drawMarkers();
    showIndex(lastPlace);
}

void frmPlotTester::showIndex(const std::string& place) {
    lblIndex->setText(chkShowIndex->isChecked() ? displayText(place) : QString());
}

void frmPlotTester::fitTo(const std::vector<MyPoint>& path) {
    ExtentsTracker extents;
    extents.getFromPointAry(path);
    const auto round = [](float value) { return numbers::roundTo(value, 3); };
    const float left = round(extents.minX());
    const float top = round(extents.minY());
    const float width = round(extents.maxX()) - left;
    const float height = round(extents.maxY()) - top;
    const std::pair<const char*, float> measures[] = {
        {"Lft ", left}, {"Top ", top}, {"Wid ", width}, {"Hgt ", height}};
    for (int i = 0; i < 4; ++i)
        lblDim[i]->setText(displayText(measures[i].first + numbers::toText(measures[i].second)));

    // A path of one place needs some room about it, too.
    constexpr float smallest = 0.01F;
    const double side = 1.1 * std::max({width, height, smallest});
    // Centres a square with a margin on the path. A path from 1,1 that is 4 wide and 2 high gives
    // side 4.4 and the origin 0.8,-0.2.
    homeScale = {left + width * 0.5 - side * 0.5, top + height * 0.5 - side * 0.5, side, side};
    pic->picture().setScale(homeScale);
}

void frmPlotTester::drawMarkers() {
    platform::Picture& picture = pic->picture();
    picture.drawWidth = markerWidth;
    // The radius is 1% of the visible width, so the circles look equally large at any zoom.
    // Entries for which isPlace() is false get no circle.
    for (const MyPoint& marker : PointListUtils::pointListToArray(state.plotMarkers))
        if (isPlace(marker))
            picture.drawCircle(marker.x, marker.y, static_cast<float>(picture.scale().width * 0.01), blue);
    picture.drawWidth = 1;
}

PointListUtils::PathLook frmPlotTester::chosenLook() const {
    PointListUtils::PathLook look;
    look.colour = colours[chosen(radColor)];
    look.drawWidth = static_cast<int>(chosen(radWidth)) + 1;
    if (chkAlternateColors->isChecked()) look.secondColour = paleBlue;
    return look;
}

int frmPlotTester::chosenDelay() const {
    // One delay for each item of cmbSleepNumber, and the index is not checked, so both must change
    // together. Speed 5, the preset, gives 0, on which plotPath() draws in one go.
    constexpr int msPerLine[] = {50, 25, 10, 5, 0};
    return msPerLine[cmbSleepNumber->currentIndex()];
}

// Zooming

void frmPlotTester::showBox(const PictureBox::Pointer& corner) {
    const platform::Line sides[] = {{press.x, press.y, corner.x, press.y},
                                    {corner.x, press.y, corner.x, corner.y},
                                    {corner.x, corner.y, press.x, corner.y},
                                    {press.x, corner.y, press.x, press.y}};
    for (std::size_t i = 0; i < dragBox.size(); ++i) {
        dragBox[i].place(sides[i]);
        dragBox[i].setVisible(true);
    }
}

void frmPlotTester::zoomToBox(const PictureBox::Pointer& release) {
    for (LineMark& side : dragBox)
        side.setVisible(false);
    // Who looks at a pattern and taps it still wants to see it. For a developer that clears the plot.
    const int dragged = (release.pixel - press.pixel).manhattanLength();
    if (isPreview && dragged < QApplication::startDragDistance()) return;
    animation.stop();
    pic->picture().cls();
    // The longer side of the box counts for both directions, as the picture is square. A drag from
    // 3,2 to 1,1 shows the square from 1,1 with side 2; a drag without extent ends below, since 0
    // is no usable scale.
    const float side = std::max(std::fabs(press.x - release.x), std::fabs(press.y - release.y));
    if (!(side > 0)) return;
    pic->picture().setScale({std::min(press.x, release.x), std::min(press.y, release.y), side, side});
    // Fitting here would put the whole path back in view at once.
    plotList(false);
}

namespace Utils {

void showPlotTester(std::string_view points, std::string_view range, std::string_view mode,
                    std::string_view markers, std::string_view message) {
    state.plotMode = mode;
    if (points.empty()) return;
    state.plotPoints = plotTester::normalised(points);
    // partOf() counts the elements between colons, so the list has to be normalised first. A break
    // counts as an element of its own.
    if (!range.empty()) state.plotPoints = plotTester::partOf(state.plotPoints, range);
    state.plotMarkers = markers;
    frmPlotTester(message).showModal();
    state.plotPoints.clear();
}

}  // namespace Utils
