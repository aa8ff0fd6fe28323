/*
 * Shows one pattern with its report and lets the user try how it is stretched over a movable box.
 * Reading a file fills characterization, from which the report, the drawing and the box are
 * renewed. The drawing has two layers: plotPattern draws and keeps the pattern, and plotOverlay
 * puts the shell, the edge points or the transform box over it. The overlay chosen last is
 * remembered for the next change of size.
 */
#include "placement/analysis/frmPatternCharacterization.h"

#include "core/asking/fileDialog.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/arcs.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/analysis/analysisReports.h"
#include "placement/box/patternToPlace.h"
#include "ui/dialogLayout.h"
#include "ui/MyColors.h"
#include "ui/pictureDrawing.h"
#include "ui/toolTips.h"
#include "ui/touchStyle.h"

#include <QFontDatabase>
#include <QGridLayout>
#include <QGroupBox>
#include <QPlainTextEdit>

#include <algorithm>

namespace {

// In the units of the normalised pattern, which reaches 0.5 from the origin.
constexpr double viewReach = 0.6;
// Just inside the view, which begins at -0.6, and outside a pattern that begins at -0.5. With the
// share below, a pattern of width 1 gets a box from -0.58 to -0.38.
constexpr float boxStart = -0.58F;
constexpr float boxShare = 0.2F;

constexpr int wholeBox = 4;  // the option "Move"

}  // namespace

frmPatternCharacterization::frmPatternCharacterization()
    : Form("frmPatternCharacterization", "Pattern Characterization"), txtReport(new QPlainTextEdit) {
    auto* page = new QHBoxLayout(this);
    page->setContentsMargins(16, 16, 16, 16);
    page->setSpacing(16);
    page->addWidget(picPattern, 1);
    page->addLayout(tools());
    picPattern->picture().isSmooth = true;
    setWindowState(Qt::WindowMaximized);

    const auto shows = [this](PictureButton* button, Overlay what) {
        connect(button, &PictureButton::clicked, this, [this, what] { plotOverlay(what); });
    };
    shows(btnScatterPlot, Overlay::shell);
    shows(btnEdgePoints, Overlay::edgePoints);
    shows(btnSimplify, Overlay::shell);
    shows(btnFlatten, Overlay::shell);
    connect(btnReadPattern, &PictureButton::clicked, this, [this] { readPatternFile(); });
    connect(btnResetTbox, &PictureButton::clicked, this, [this] { resetTransformBox(); });
    connect(btnClose, &PictureButton::clicked, this, &Form::unload);
    btnFlipTbox.on(&PictureButton::clicked, [this](int direction) { flipTransformBox(direction); });
    connect(picPattern, &PictureBox::pressed, this, [this](const auto& pointer) {
        moveTransformBox({pointer.x, pointer.y});
    });
}

QLayout* frmPatternCharacterization::tools() {
    txtReport->setReadOnly(true);
    txtReport->setMinimumWidth(528);
    txtReport->setPlaceholderText(displayText("Touch \"Read Pattern\" and choose a pattern."));
    QFont columns = QFontDatabase::systemFont(QFontDatabase::FixedFont);
    columns.setPixelSize(18);
    txtReport->setFont(columns);
    setLook(btnReadPattern, "primary");

    auto* grid = new QGridLayout;
    grid->setSpacing(8);
    // Three to a row, the six buttons fill rows 0 and 1, so the frame can start in row 2; another
    // button would need it moved down.
    int place = 0;
    for (PictureButton* button :
         {btnReadPattern, btnScatterPlot, btnEdgePoints, btnSimplify, btnFlatten, btnClose}) {
        button->setFixedHeight(flatButton);
        grid->addWidget(button, place / 3, place % 3);
        ++place;
    }
    grid->addWidget(transformFrame(), 2, 0, 1, 3);
    grid->addWidget(txtReport, 3, 0, 1, 3);
    grid->setRowStretch(3, 1);
    return grid;
}

QWidget* frmPatternCharacterization::transformFrame() {
    auto* frame = new QGroupBox(displayText("Transform Box"));
    auto* grid = new QGridLayout(frame);
    grid->addWidget(radTrCorner[0], 0, 0);
    grid->addWidget(radTrCorner[1], 0, 1);
    // The options go clockwise from the top left like the corners of transformBox, so 2 stands at
    // the bottom right and 3 at the bottom left.
    grid->addWidget(radTrCorner[2], 1, 1);
    grid->addWidget(radTrCorner[3], 1, 0);
    grid->addWidget(radTrCorner[wholeBox], 0, 2);
    int column = 0;
    for (PictureButton* button : {btnFlipTbox[0], btnFlipTbox[1], btnResetTbox}) {
        button->setFixedHeight(flatButton);
        grid->addWidget(button, 2, column++);
    }
    return frame;
}

void frmPatternCharacterization::onLoad() {
    resetTransformBox();
    Utils::clearToolTips(*this);
}

void frmPatternCharacterization::onResize() {
    platform::Picture& picture = picPattern->picture();
    const double shorter = std::min(picture.pixelWidth(), picture.pixelHeight());
    if (shorter == 0) return;
    // The shorter side shows 0.6 each way and the longer one more, so that a unit has the same
    // length in both directions. A picture of 1000 by 500 pixels gets 1.2 across and 0.6 down.
    const double across = viewReach * picture.pixelWidth() / shorter;
    const double down = viewReach * picture.pixelHeight() / shorter;
    picture.setScale({-across, -down, 2 * across, 2 * down});
    // The new scale makes both layers out of date, and the pattern has to be drawn before its
    // overlay.
    plotPattern();
    plotOverlay(overlay);
}

void frmPatternCharacterization::readPatternFile() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    const std::string path = fileDialog::show();
    if (path.empty()) return;
    auto points = patternToPlace::readFile(path);
    if (points.empty()) return;
    // No file name is passed for the cache, so the analysis is done afresh and no metadata is
    // touched. A cancelled choice or a file without points has returned above, with the former
    // pattern still shown.
    characterization.loadPattern(std::move(points), true);
    txtReport->setPlainText(displayText(analysisReports::getReport(characterization)));
    plotPattern();
    // After plotPattern, because it draws an overlay, and after loading, because the box takes the
    // new pattern's proportions.
    resetTransformBox();
}

// The transform box

void frmPatternCharacterization::resetTransformBox() {
    const float right = boxStart + boxShare * characterization.myWidth();
    const float bottom = boxStart + boxShare * characterization.myHeight();
    transformBox = {{{boxStart, boxStart}, {right, boxStart}, {right, bottom}, {boxStart, bottom}}};
    plotOverlay(Overlay::transformBox);
}

void frmPatternCharacterization::moveTransformBox(MyPoint to) {
    // Worked out once before the loop: the centre shifts as corners change, and with "Move" they
    // must all go the same way.
    const MyMath::Vector way = MyMath::between(MyMath::getCentroid(transformBox), to);
    int index = 0;
    for (MyPoint& corner : transformBox) {
        if (radTrCorner[wholeBox]->isChecked()) corner = MyMath::moved(corner, way);
        if (radTrCorner[index++]->isChecked()) corner = to;
    }
    plotOverlay(Overlay::transformBox);
}

void frmPatternCharacterization::flipTransformBox(int direction) {
    const auto [a, b, c, d] = transformBox;
    // With 0 left and right change places, otherwise top and bottom. The outline stays the same,
    // but transform reads the corners in order, so the pattern in it comes out mirrored.
    transformBox = direction == 0 ? std::array{b, a, d, c} : std::array{d, c, b, a};
    plotOverlay(Overlay::transformBox);
}

// Drawing

void frmPatternCharacterization::plotPattern() {
    platform::Picture& picture = picPattern->picture();
    Utils::clearPicture(picture, true);
    analysisReports::plotExtents(picture, characterization);
    analysisReports::plotSource(picture, characterization);
    // plotOverlay draws no pattern of its own, so what is kept here has to be complete.
    picture.keep();
}

void frmPatternCharacterization::plotOverlay(Overlay chosen) {
    using namespace analysisReports;
    // Kept so that onResize can repeat it.
    overlay = chosen;
    platform::Picture& picture = picPattern->picture();
    picture.cls();
    if (overlay == Overlay::transformBox) {
        plotPoints(picture, characterization.transform(transformBox), plotColours::red, false, false);
        plotPoints(picture, transformBox, MyColors::black(), true, false);
    } else if (overlay == Overlay::shell) {
        plotPoints(picture, characterization.getConvexHullArray(), plotColours::guide, true, true);
    } else if (const auto& edges = characterization.edgePoints()) {
        // Reached only when there are edge points; without them the cleared overlay stays empty.
        plotDots(picture, edges->edgePointList, plotColours::green);
    }
}
