/*
 * Chooses the tile that the cells repeat, either read from a pattern or made from a quick shape,
 * and shows its preview and point figures. Both sources end in use, which stores the tile in the
 * fill and has the screen render it. The screen then calls showFill, which draws the preview and
 * the figures from the stored tile.
 */
#include "service/fullFillScreen/PatternPanel.h"

#include "core/text/numbers.h"
#include "geometry/paths/pointListDrawing.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/fill/quickShapes.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QListWidget>

namespace fill {

PatternPanel::PatternPanel(FullFill& design, FillScreen& owner)
    : StepPanel(design, owner),
      picPattern(new PictureBox),
      lstShapes(new QListWidget),
      lblPatternInfo(new QLabel) {
    auto* btnReadPattern = add(new ButtonGrid(2));
    btnReadPattern->add("Select Pattern", "select-pattern", [this] {
        use(readFillPattern(fill.getTileStartSize(), std::bind_front(&FillScreen::setProgress, &screen)));
        // Row -1 clears the mark in the list, as the tile no longer comes from a quick shape. It
        // sends no itemClicked, so no shape is made.
        lstShapes->setCurrentRow(-1);
    });
    btnReadPattern->add("Clear Pattern", "no-pattern", [this] {
        fill.tile.reset();
        lstShapes->setCurrentRow(-1);
        screen.renderFill();
    });

    for (const std::string& name : getShapes())
        lstShapes->addItem(displayText(name));
    connect(lstShapes, &QListWidget::itemClicked, this, [this](const QListWidgetItem* item) {
        // The list holds display texts, so the text is turned back into the stored name first. The
        // shape is sized by the radius of the first cell, which has to exist.
        use(makeShapeTile(storedText(item->text()), fill.grid.cell(0, 0).radius()));
    });
    constexpr int side = 160;
    picPattern->setFixedSize(side, side);
    lstShapes->setFixedHeight(196);
    auto* shapes = addGroup("Quick Shapes")->add(new QWidget);
    auto* row = new QHBoxLayout(shapes);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(lstShapes);
    row->addWidget(picPattern);

    // The first caption has to agree with isInfoShown, which starts as true.
    PictureButton* const lblShowPatternInfo = add(new ButtonGrid(1))->add("Hide Pattern Information", "");
    connect(lblShowPatternInfo, &PictureButton::clicked, this, [this, lblShowPatternInfo] {
        isInfoShown = !isInfoShown;
        lblShowPatternInfo->setText(
            displayText(isInfoShown ? "Hide Pattern Information" : "Show Pattern Information"));
        showPatternInfo();
    });
    add(lblPatternInfo);
}

// Without a new tile the old one stays, but the fill is rendered all the same.
void PatternPanel::use(std::optional<FillTile> tile) {
    if (tile) fill.tile = std::move(tile);
    screen.renderFill();
}

void PatternPanel::showFill() {
    platform::Picture& preview = picPattern->picture();
    // The scale is set before anything is plotted, because the preview points are given in this
    // square and not in pixels.
    preview.setScale({0, 0, FillTile::previewSize, FillTile::previewSize});
    preview.cls();
    preview.isSmooth = true;
    if (fill.tile)
        PointListUtils::plotPointListSections(preview, fill.tile->preview, plotColours::blue, 2,
                                              platform::DrawStyle::solid, true);
    showPatternInfo();
}

// A tile with an empty tileContinuity has no figures to show. The label is hidden before the early
// return, so that the figures of an earlier tile don't stay on show.
void PatternPanel::showPatternInfo() {
    const bool isKnown = fill.tile && !fill.tile->tileContinuity.empty();
    lblPatternInfo->setVisible(isInfoShown && isKnown);
    if (!isKnown) return;
    using numbers::toText;
    const FillTile& tile = *fill.tile;
    // With 1200 points read and 300 simplified this is 25 percent. In 40 cells the last figure is
    // then 12000, multiplied in 64 bits because many cells could exceed an int.
    const int percent = numbers::toInt32(tile.pointsSimplified * 100.0 / tile.pointsRead);
    lblPatternInfo->setText(displayText(
        "Type: " + tile.tileContinuity + "\nPoints: " + toText(tile.pointsRead) +
        "\nSimplified: " + toText(tile.pointsSimplified) + " (" + toText(percent) +
        "%)\nIn all cells: " + toText(std::int64_t{tile.pointsSimplified} * std::ssize(fill.grid.cells()))));
}

}  // namespace fill
