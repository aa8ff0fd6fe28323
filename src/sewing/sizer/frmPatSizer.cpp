/*
 * Lets the quilter set the size, angle and flips of the loaded pattern and see the result on a
 * grid. The controls change the one record, sizing, and then call refreshSizing(), which has the
 * sizer work out the lines and shows numbers and picture. onLoad() must have initialised the sizer
 * before that. The loaded pattern is replaced only in accept(), so leaving by Cancel keeps it,
 * while saving and printing take the sized lines at any time.
 */
#include "sewing/sizer/frmPatSizer.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "help/panel/screenHelp.h"
#include "io/printing/frmPrint.h"
#include "machines/SewParameters.h"
#include "placement/box/methodButtons.h"
#include "sewing/frontPanel/frmQuiltSettings.h"
#include "sewing/placementScreen/savePattern.h"
#include "sewing/placementScreen/TurnPanel.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/RotatePlacing.h"
#include "sewing/placing/SewnJob.h"
#include "ui/DesignFrame.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/MyColors.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/pictureBox.h"

#include <QEvent>
#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>

using TsUtilities::tsMessageBox;

namespace {

/// Of a method that the map does not list, nothing bad is known.
bool isSizePreserved() {
    auto& map = methodButtons::state.map;
    // The map is read when it is first needed and then kept in the shared state.
    if (map.empty()) map = Utils::readImplementsMap();
    const SewParameters& settings = SewParameters::shared();
    const auto fills = methodButtons::fillMethods(settings.placementMethod);
    const auto fill = std::ranges::find(fills, settings.fillMethod, &methodButtons::Method::name);
    return fill == fills.end() || fill->isFlagged;
}

float minorGridSize(const platform::Picture& picture) {
    constexpr double closestLines = 150;  // twips
    float size = 0.25F;
    // Doubles the spacing until the lines are far enough apart. With 40 inches across 6000 twips,
    // 0.25 gives 37.5 twips and 0.5 gives 75; 1 gives 150, which is enough.
    while (size * picture.width() / picture.scale().width < closestLines)
        size *= 2;
    return size;
}

}  // namespace

frmPatSizer::frmPatSizer()
    : Form("frmPatSizer", "PatternSizer"),
      frame(new DesignFrame(*this, "Pattern Size")),
      picSizer(new PictureBox) {
    picSizer->picture().isSmooth = true;
    picSizer->installEventFilter(this);
    frame->setDrawing(picSizer);
    frame->addAction("Reset", "toolbar-reset", [this] { resetSizing(); });
    frame->addAction("Print", "toolbar-print",
                     [this] { frmPrint(PrintHandler::prepareSizedJob(sizer.lines())).showModal(); });
    frame->on(DesignFrame::save, [this] { saveSizedPattern(); });
    frame->showBackAsCancel();
    frame->onAnswer([this] { accept(); });

    Panel* const page = frame->addPage("Size");
    makeSizeControls(*page);
    makeTurnControls(*page);
    frame->foot().add(new ButtonGrid(1))->add("New Placement", R"(Placements\Brevant)", [this] {
        newPlacement();
    });
}

void frmPatSizer::makeSizeControls(Panel& page) {
    Panel* const fraSize = page.addGroup("Size");
    lblWidth = fraSize->add(new NumberField("Width", {.unit = "in"}));
    lblHeight = fraSize->add(new NumberField("Height", {.unit = "in"}));
    // The touched side is passed first and the other second, so askSide() serves both fields.
    lblWidth->onTouch = [this] { askSide(sizing.width, sizing.height, "Pattern Width"); };
    lblHeight->onTouch = [this] { askSide(sizing.height, sizing.width, "Pattern Height"); };
    btnArLock = fraSize->add(new Switch("Lock the proportions"));
    btnEnforce = fraSize->add(new Switch("Enforce size when turned"));
    // The choice is kept by the sizer, and resetSizing() leaves it alone. The switch is set before
    // it is connected, so this cannot start a sizing before the pattern is loaded.
    btnEnforce->setChecked(sizer.enforce);
    connect(btnEnforce, &Switch::clicked, this, [this](bool isOn) {
        sizer.enforce = isOn;
        refreshSizing();
    });
}

void frmPatSizer::makeTurnControls(Panel& page) {
    fraRotate = page.add(new TurnPanel);
    connect(fraRotate, &TurnPanel::turned, this, [this](int degrees) {
        // A turn is added to the angle so far: 90 and then 45 give 135. Zero stands for going back
        // to upright. A typed angle, below, replaces the old one instead.
        sizing.rotation = degrees == 0 ? 0 : sizing.rotation + degrees;
        refreshSizing();
    });
    connect(fraRotate, &TurnPanel::angleTyped, this, [this](double degrees) {
        sizing.rotation = numbers::toInt32(degrees);
        refreshSizing();
    });
    connect(fraRotate, &TurnPanel::flipped, this, [this](TurnPanel::Flip flip) {
        if (flip == TurnPanel::Flip::horizontal) sizing.flipH = !sizing.flipH;
        if (flip == TurnPanel::Flip::vertical) sizing.flipV = !sizing.flipV;
        if (flip == TurnPanel::Flip::none) sizing.flipH = sizing.flipV = false;
        refreshSizing();
    });
}

void frmPatSizer::onLoad() {
    // Has to come first, as resetSizing() takes its width and height from the sizer.
    if (!sizer.init()) {
        tsMessageBox("", "There is no pattern to size.", "OK");
        unload();
        return;
    }
    showPlacementMethod();
    resetSizing();
    addScreenHelp(*frame, "PATTERNSIZER");
}

// The picture gets its size later than the window does.
bool frmPatSizer::eventFilter(QObject* watched, QEvent* event) {
    if (watched == picSizer && event->type() == QEvent::Resize) drawPreview();
    return Form::eventFilter(watched, event);
}

// Sizing

void frmPatSizer::askSide(double& side, double& otherSide, const std::string& name) {
    const std::string typed = Utils::showKeypadInput(name, {}, "decimal", "200", ".25", "Enter " + name);
    if (typed.empty()) return;
    const double length = numbers::toDouble(typed);
    // The other side is worked out first, while side still holds the old length. With 8 by 4 and
    // 10 typed for the width, the height becomes 10 * 4 / 8 = 5. A side of 0, as in a straight
    // line, gives no proportion to keep.
    if (btnArLock->isChecked() && side != 0) otherSide = numbers::roundTo(length * otherSide / side, 3);
    side = numbers::roundTo(length, 3);
    refreshSizing();
}

PatternSizer::Sizing frmPatSizer::asLoaded() const {
    // Rotation and flips keep their defaults, none. accept() compares with this to see whether
    // anything was changed.
    return {.width = sizer.getDims().x, .height = sizer.getDims().y};
}

void frmPatSizer::resetSizing() {
    sizing = asLoaded();
    btnArLock->setChecked(true);
    refreshSizing();
}

void frmPatSizer::refreshSizing() {
    // With enforce on, the numbers are the size of the turned pattern; otherwise they are its size
    // before the turn.
    if (sizer.enforce) {
        sizer.rotateResize(sizing);
    } else {
        sizer.transformAry(sizing);
    }
    lblWidth->setValue(sizing.width);
    lblHeight->setValue(sizing.height);
    fraRotate->showAngle(sizing.rotation);
    // Before the window is shown there is nothing to draw on; the resize event draws the first
    // picture.
    if (isVisible()) drawPreview();
}

// Showing

void frmPatSizer::drawPreview() {
    platform::Picture& picture = picSizer->picture();
    // The scale below divides by the sides of the picture, and a resize can arrive before there is
    // a pattern.
    if (!sizer.initFlag || picture.width() <= 0 || picture.height() <= 0) return;
    // The pattern fits however it is turned.
    const double inchesToATwip =
        1.1 * std::hypot(sizing.width, sizing.height) / std::min(picture.width(), picture.height());
    const double width = inchesToATwip * picture.width();
    const double height = inchesToATwip * picture.height();
    picture.setScale({-width / 2, -height / 2, width, height});
    picture.cls();
    // The grid comes first, so that the pattern lies on top of it.
    drawGrid();
    sizer.plotArray(picture);
}

void frmPatSizer::drawGrid() {
    platform::Picture& picture = picSizer->picture();
    const float minor = minorGridSize(picture);
    const MyPoint edge = MyMath::toPoint(picture.scale().width / 2, picture.scale().height / 2);
    const auto drawLinesAt = [&](float distance, int colour) {
        for (const float at : {-distance, distance}) {
            picture.drawLine(at, -edge.y, at, edge.y, colour);
            picture.drawLine(-edge.x, at, edge.x, at, colour);
        }
    };
    // Smoothing is off for the grid only and returns when this method ends, in time for the
    // pattern.
    const QScopedValueRollback sharp(picture.isSmooth, false);
    picture.drawWidth = 1;
    // Goes on to the longer half of the picture, so that both directions are filled. Each fourth
    // line is a major one, as the readout says: with a minor grid of 0.5 the major one is 2.
    for (int i = 1; static_cast<float>(i) * minor <= std::max(edge.x, edge.y); ++i)
        drawLinesAt(static_cast<float>(i) * minor, MyColors::anyGray(i % 4 == 0 ? 233 : 245));
    drawLinesAt(0, MyColors::scaledGray(85));
    frame->setReadout("Minor Grid Size: " + numbers::toText(minor) +
                      "\nMajor Grid Size: " + numbers::toText(4 * minor));
}

void frmPatSizer::showPlacementMethod() {
    const SewParameters& settings = SewParameters::shared();
    frame->setSubtitle(settings.placementMethod + " - " + settings.fillMethod);
    frame->setHint(isSizePreserved() ? "Touch the width or the height to change it, then touch OK."
                                     : "Touch the width or the height to change it. Touch 'New Placement' to "
                                       "select a method that preserves exact sizing.");
}

// Handing on

void frmPatSizer::newPlacement() {
    // Holds while the modal dialog is open and is put back on leaving, so that the methods are not
    // narrowed down elsewhere.
    const QScopedValueRollback onlyExact(methodButtons::state.sizePreservingOnly, true);
    frmQuiltSettings("PLACEMENTONLY").showModal();
    showPlacementMethod();
}

void frmPatSizer::accept() {
    const PatternSizer::Sizing before = asLoaded();
    // With nothing changed the loaded pattern is left alone and is not marked as edited.
    if (sizing == before) return void(unload());
    const bool hasNewSize = sizing.width != before.width || sizing.height != before.height;
    // A turn or a flip alone does not raise the question. After "No" another method can be chosen,
    // and the sizing is accepted in either case.
    if (hasNewSize && !isSizePreserved() &&
        tsMessageBox("FILE:Placement Size Not Preserved", "", "OK") == "No")
        newPlacement();
    sizer.reloadAary();
    SewnJob::shared().part.isPatternEdited = true;
    // After reloadAary(), so that the pattern already has its new size when Rotate takes it.
    if (SewParameters::shared().placementMethod == "Rotate") RotatePlacing::shared().takePatternSize();
    // Measured on the finished lines, not taken from sizing: 8 by 4 turned by 90 degrees without
    // enforce hands on 2 and 4.
    handOver::state.designBlockHalfWidth = sizer.getTransformedExtents().x / 2;
    handOver::state.designBlockHalfHeight = sizer.getTransformedExtents().y / 2;
    PatternSizer::writeSizeConfig(sizing);
    unload();
}

void frmPatSizer::saveSizedPattern() {
    // Writes the sizer's lines to a file and leaves the loaded pattern as it is, so a save does
    // not count as accepting the size.
    Utils::savePatternThrough([](const std::string& path) { return TsUtilities::mayOverwrite(path); },
                              [this](const std::string& path) { return sizer.saveAsKPF(path); });
}
