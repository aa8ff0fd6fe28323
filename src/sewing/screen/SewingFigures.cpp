/*
 * Shows the figures beside the drawing: a status line above, and below it either the settings in
 * three cards or the counts of the run. showWhatFits chooses the page and the buttons for the
 * current job, loadSettingsGrid fills the cards, and showStitchStats fills the counts. Warnings,
 * the text of the panel and the state of the link share the one status label, where showStatus
 * decides which of them is seen. None of the figures are kept here: they are read from the shared
 * job, plot and settings objects, or handed in.
 */
#include "sewing/screen/SewingFigures.h"

#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/linkState.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/job/panelRules.h"
#include "sewing/job/sewingJob.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QEvent>
#include <QGridLayout>
#include <QProgressBar>
#include <QStackedWidget>

#include <algorithm>
#include <cmath>

using numbers::toText;

namespace {

// The sign is dropped, as these are sizes and not places.
std::string inches(float length) {
    return toText(numbers::roundTo(std::abs(length), 3));
}

QFrame* makeCard() {
    auto* card = new QFrame;
    setLook(card, "card");
    auto* grid = new QGridLayout(card);
    grid->setContentsMargins(12, 8, 12, 8);
    grid->setVerticalSpacing(4);
    return card;
}

// Just for cards from makeCard: the cast is not checked, and relies on their grid layout.
QGridLayout& gridOf(QWidget* card) {
    return *static_cast<QGridLayout*>(card->layout());
}

PictureButton* makeFlatButton(std::string_view caption, std::string_view picture) {
    auto* button = new PictureButton(caption);
    ImageLoader::loadPic(*button, picture);
    setLook(button, "tile");
    button->setFixedHeight(flatButton);
    return button;
}

int percentOf(double fraction) {
    // Rounds down, so that 0.999 gives 99 and 100 appears only when the work is complete.
    // Fractions outside 0 to 1 are held at the ends.
    return static_cast<int>(std::clamp(fraction, 0.0, 1.0) * 100);
}

}  // namespace

void SewingFigures::Figure::show(std::string_view itsHeading, std::string_view itsValue) const {
    heading->setText(displayText(itsHeading));
    value->setText(displayText(itsValue));
}

SewingFigures::SewingFigures()
    : chkShowTrims(new Switch("Show Trims")),
      lblStatus(new FittedLabel("hint")),
      prgPlacementProgress(new QProgressBar),
      fraFigures(new QStackedWidget) {
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    lblStatus->setFixedHeight(flatButton);
    prgPlacementProgress->hide();
    auto* line = new QHBoxLayout;
    line->setContentsMargins(8, 0, 8, 0);
    line->addWidget(lblStatus, 1);
    line->addWidget(prgPlacementProgress, 2);
    line->addWidget(chkShowTrims);
    // The order of the two pages matters: showWhatFits picks them by index, 0 for the settings and
    // 1 for the counts.
    fraFigures->addWidget(makeSettings());
    fraFigures->addWidget(makeStats());
    fraFigures->setFixedHeight(136);

    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 8);
    column->setSpacing(0);
    column->addLayout(line);
    column->addWidget(fraFigures);
}

QWidget* SewingFigures::makeSettings() {
    btnSet = {makeFlatButton("Method", "placeSmall"), makeFlatButton("Size and Flip", "size-and-flip-small"),
              makeFlatButton("Stitching", "settingsSmall")};
    btnZoneManager = makeFlatButton("Zone Manager", "ZoneManagerBtn");
    connect(btnZoneManager, &PictureButton::clicked, this, &SewingFigures::zoneManagerTouched);
    auto* page = new QWidget;
    auto* cards = new QHBoxLayout(page);
    cards->setContentsMargins(0, 0, 0, 0);
    for (int index = 0; index < 3; ++index) {
        QFrame* const card = makeCard();
        for (int row = 0; row < 2; ++row) {
            // Two figures to a card: card 1 holds figures 2 and 3. loadSettingsGrid fills them by
            // these numbers.
            Figure& figure = lblStats[2 * index + row] = {new QLabel, new FittedLabel("heading")};
            setLook(figure.heading, "hint");
            figure.value->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
            gridOf(card).setRowStretch(row, 1);
            gridOf(card).addWidget(figure.heading, row, 0);
            gridOf(card).addWidget(figure.value, row, 1);
        }
        gridOf(card).setColumnStretch(1, 1);
        gridOf(card).addWidget(btnSet[index], 2, 0, 1, 2);
        // A zoned design has no use for the sizer, whose place this takes.
        if (index == 1) gridOf(card).addWidget(btnZoneManager, 2, 0, 1, 2);
        // With their own widths ignored and equal stretch, the three cards stay equally wide
        // whatever their texts are.
        card->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
        card->installEventFilter(this);
        cards->addWidget(card, 1);
        connect(btnSet[index], &PictureButton::clicked, this, [this, index] { Q_EMIT setTouched(index); });
    }
    return page;
}

/// The whole card is as good as its button.
bool SewingFigures::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::MouseButtonRelease) {
        // A hidden button does not answer, so the middle card does nothing while the zone manager
        // has taken the place of its button.
        for (PictureButton* button : btnSet)
            if (button->parent() == watched && button->isVisible()) button->click();
    }
    // The press is taken as well. Passed on, it would be ignored by the card and go to its parent,
    // and the release would follow it there.
    return event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonRelease;
}

QWidget* SewingFigures::makeStats() {
    // The order is that of the figures in showStitchStats.
    constexpr const char* headings[] = {
        "Total Stitches:", "Sewn:", "Remaining:", "% Complete:", "Length (in)"};
    QFrame* const card = makeCard();
    for (int i = 0; i < 5; ++i) {
        auto* heading = new QLabel(displayText(headings[i]));
        setLook(heading, "hint");
        setLook(lblStitchStats[i] = new QLabel, "title");
        for (QLabel* label : {heading, lblStitchStats[i]}) {
            label->setAlignment(Qt::AlignCenter);
            // Without a say in their width, growing numbers do not shift the columns.
            label->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
            gridOf(card).addWidget(label, label == heading ? 0 : 1, i);
        }
        gridOf(card).setColumnStretch(i, 1);
    }
    prgBar = new QProgressBar;
    prgBar->setFormat(displayText("Sewing Progress"));
    prgBar->setValue(0);
    gridOf(card).addWidget(prgBar, 2, 0, 1, 5);
    return card;
}

void SewingFigures::showWhatFits() {
    const bool showsRun =
        fpManager::state.statusPanelShown || activeJob::state.activeJobType == activeJob::placedBorders;
    fraFigures->setCurrentIndex(showsRun ? 1 : 0);
    const bool isZoned = sewingJob::isZoned();
    // This button and btnSet[1] share one cell of the grid, so exactly one of them may be shown.
    btnZoneManager->setVisible(isZoned);
    btnSet[1]->setVisible(!isZoned);
    btnSet[1]->setEnabled(sewingJob::state.isSizable ||
                          activeJob::state.activeJobType == activeJob::placementScreen);
    // The wizard has asked for all of this.
    for (PictureButton* button : btnSet)
        if (panelRules::isE2eScreen()) button->hide();
    // Counts of a run are kept while the status panel is shown. They are reset when it is not, or
    // when nothing has been written yet.
    if (!fpManager::state.statusPanelShown || lblStitchStats[0]->text().isEmpty()) clearStitchStats();
    showStatus();
    // The instructions for the corners need the room.
    fraFigures->setVisible(sewingJob::hasPlacement() && TsUtilities::isSafeAreaSet());
}

void SewingFigures::loadSettingsGrid() {
    if (!fpManager::state.statusPanelShown) clearStitchStats();
    SewParameters& settings = SewParameters::shared();
    const int job = activeJob::state.activeJobType;
    if (job == activeJob::virtualLongarm) {
        lblStats[0].show("Placement", "Virtual");
        lblStats[1].show("", "Longarm");
    } else {
        lblStats[0].show("Placement", settings.placementMethod);
        // A centred zone goes before the fill method in the settings, and "Grow" is shown to the
        // quilter as "Fit".
        lblStats[1].show("Fill Method", panelRules::isCentredZone()     ? "Center"
                                        : settings.fillMethod == "Grow" ? "Fit"
                                                                        : settings.fillMethod);
    }

    plotObject& plot = plotObject::shared();
    const auto ditch = PlacementPoints::shared().getDitchDims(settings.placementMethod);
    // The size of the ditch counts only in ditch mode, and only if the placement method yields
    // one. Otherwise the size of the stitches is shown.
    if (PlacedStitches::shared().ditchMode && ditch) {
        lblStats[2].show("Ditch Height", inches(ditch->height));
        lblStats[3].show("Ditch Width", inches(ditch->width));
    } else {
        // Stitches that are loaded but not placed have no placed size yet, so a dash stands there.
        const bool isPlaced = TsUtilities::isPlacementPerformed() && !plot.stitchAry.lines.empty();
        const sectionInfo& box = plot.GetExtents("stitches");
        lblStats[2].show("Placed Height", isPlaced ? inches(box.yMax - box.yMin) : "–");
        lblStats[3].show("Placed Width", isPlaced ? inches(box.xMax - box.xMin) : "–");
    }

    lblStats[4].show("Sew Speed", settings.speedSelect == "Med" ? "Medium" : settings.speedSelect);
    // A machine script can hide the stitches per inch by answering TRUE. Both texts are emptied,
    // so that no earlier value stays behind.
    if (MachineUniqueHandler::runScript("HIDESPI?") == "TRUE") return lblStats[5].show("", "");
    lblStats[5].show("Stitch per Inch", toText(settings.stitchesPerInch()));
}

void SewingFigures::showStitchStats(const StitchStats& stats) {
    const int figures[] = {stats.total, stats.sewn, stats.remaining(), stats.percentComplete(), stats.length};
    for (int i = 0; i < 5; ++i)
        lblStitchStats[i]->setText(displayText(toText(figures[i])));
    // 250 of 1000 stitches give 25. Without stitches the bar stands at 0 and nothing is divided by
    // zero.
    prgBar->setValue(stats.total > 0 ? percentOf(static_cast<double>(stats.sewn) / stats.total) : 0);
}

/// Those of a run that has not begun.
void SewingFigures::clearStitchStats() {
    showStitchStats({.total = plotObject::shared().stitchAry.count()});
    // After showStitchStats, which has just written a number there.
    lblStitchStats[4]->setText(displayText("–"));
}

void SewingFigures::setWarningLabel(const std::string& text) {
    // Stays until it is replaced; an empty text gives the label back to the panel's own text.
    warning = text;
    showStatus();
}

void SewingFigures::showStatus() {
    // The warning goes before the label of the panel. If both are empty, the state of the link is
    // shown in the quieter look.
    const std::string& alert = warning.empty() ? fpManager::currentPanel().toolBarLabel : warning;
    const char* look = alert.empty() ? "hint" : "alert";
    if (lblStatus->property("look").toString() != QLatin1String(look)) setLook(lblStatus, look);
    std::string_view link = text::trim(usbLink::state.linkCaptionText);
    // The caption may begin with a dash: "- Ready" becomes "Ready".
    if (link.starts_with("- ")) link.remove_prefix(2);
    // In simulation the hint takes the place of the link's caption, but an alert still goes before
    // it.
    if (usbLink::isSimulation())
        link = panelRules::isStopScreen() && sewingJob::hasPlacement()
                   ? "Simulation: nothing is sewn."
                   : "Simulation: a tap on the drawing moves the carriage.";
    // simplified turns line breaks and runs of spaces into single spaces, since the label is one
    // line high.
    lblStatus->setText(displayText(alert.empty() ? link : alert).simplified());
}

void SewingFigures::setProgress(std::string_view text, double fraction) {
    // The bar stays between two runs, beside the numbers that it belongs to.
    if (text != "HIDE") prgBar->setValue(percentOf(fraction));
}

void SewingFigures::setPlacementProgress(std::string_view text, double fraction) {
    constexpr int unnoticed = 300;
    // The text also carries commands: "SHOW" starts the clock without showing the bar, and "HIDE"
    // takes the bar away. Other texts name the step that is under way.
    if (text == "HIDE") return prgPlacementProgress->hide();
    if (text == "SHOW") return placing.startTimer();
    // A placement that is done before this time does not make the bar flash up.
    if (placing.getElapsedTime() < unnoticed || !isVisible()) return;
    prgPlacementProgress->setFormat(displayText("Placing Pattern - " + std::string(text)));
    prgPlacementProgress->setValue(percentOf(fraction));
    prgPlacementProgress->show();
    // Placing may keep the event loop waiting. The layout is therefore brought up to date here,
    // and repaint draws at once where update would wait for the loop.
    layout()->activate();
    repaint();
}
