/*
 * Shows the pattern that is ready to be placed, sends editing commands to the blocks and changes
 * which of them are selected. Changes to the selection go through selectAndShow, so that each is
 * followed by a redraw. What lies beyond the page is passed on as a signal: patternWanted when a
 * pattern is to be read, mergeRefused when a merge fails. The preview is drawn from the shared
 * state.preview and only when showPreview is called.
 */
#include "quilt/layout/BlocksPanel.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "pattern/plot/plotDisplay.h"
#include "quilt/blocks/blockCommands.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/quiltPictures.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"

#include <QGridLayout>

using namespace QuiltCtl;

namespace {

// The redraw has to come second, or the blocks would still be drawn with the old selection.
void selectAndShow(Selecting mode) {
    selectBlockRange(mode);
    redrawAllBlocks();
}

}  // namespace

// The three parts stand on the page in the order of these calls. makePreview also creates
// picPattern, which the tooltip below needs.
BlocksPanel::BlocksPanel() {
    makePreview();
    makeEditing();
    makeSelecting();
    picPattern->setToolTip(QStringLiteral("Pattern viewer"));
    toolTips::explain(*this, {{"Place", "Puts pattern into selected block(s)"},
                              {"Merge", "Combines adjacent selected blocks"},
                              {"All / None", "Select all/none of the blocks."},
                              {"Border", "Select the border blocks."},
                              {"Checkers", "Select every other block(toggles)"},
                              {"Opposite", "Select unselected blocks and vice-versa."},
                              {"Stripes", "Select rows and columns (cycle through selections)."},
                              {"Alternate", "Select rows and columns (toggles between odds and evens)"}});
}

void BlocksPanel::makePreview() {
    constexpr int previewSide = 128;
    picPattern = new PictureBox;
    picPattern->setObjectName(QStringLiteral("picPattern"));
    picPattern->setFixedSize(previewSide, previewSide);
    // A touch on the picture places the pattern just as the Place button does. The signal carries
    // a pointer position, which Qt drops because place takes no arguments.
    connect(picPattern, &PictureBox::released, this, &BlocksPanel::place);
    txtPatternName = new FittedLabel("hint");
    auto* buttons = new ButtonGrid(2);
    // The touch only asks for a pattern. Once one has been read, it appears here after a call of
    // showPreview.
    buttons->add("Read Pattern", "select-pattern", [this] { Q_EMIT patternWanted(); })->setMinimumHeight(92);
    buttons->add("Place", "Panto Pattern buttons", [this] { place(); });

    QWidget* const preview = new QWidget;
    preview->setFixedHeight(previewSide);
    auto* grid = new QGridLayout(preview);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(8);
    // The picture covers both rows on the left, with the name above the buttons on the right. It
    // has a fixed size, so the second column takes the remaining width.
    grid->addWidget(picPattern, 0, 0, 2, 1);
    grid->addWidget(txtPatternName, 0, 1);
    grid->addWidget(buttons, 1, 1);
    grid->setColumnStretch(1, 1);
    add(preview);
}

void BlocksPanel::makeEditing() {
    auto* buttons = add(new ButtonGrid(3));
    buttons->add("Copy", "toolbar-copy", [] { doBlockCommand(Operation::copy, {}); });
    buttons->add("Paste", "toolbar-paste", [] { applyToSelectedBlocks(Operation::paste); });
    buttons->add("Merge", "ed-merge-sm", [this] {
        // A successful merge says nothing here; only a refusal is reported, and it is left to the
        // receiver of the signal to tell the person.
        if (!mergeSelectedBlocks()) Q_EMIT mergeRefused();
    });
    // Sends reload, whereas the Reset buttons on the adjusting page each send a narrower operation
    // for sizes, moves, flips or rotation.
    buttons->add("Reset", "toolbar-reset", [] { applyToSelectedBlocks(Operation::reload); });
    buttons->add("Delete", "toolbar-delete-selected", [] { applyToSelectedBlocks(Operation::remove); });
    buttons->add("Clear All", "toolbar-delete", clearAll);
}

void BlocksPanel::makeSelecting() {
    auto* btnSelects = add(new ButtonGrid(3));
    btnSelects->setContentsMargins(0, 16, 0, 0);
    btnSelects->add("All / None", "all-none-rv", [] { selectAndShow(Selecting::select); });
    btnSelects->add("Border", "borders", [] { selectAndShow(Selecting::nextBorder); });
    btnSelects->add("Checkers", "checkers", [] { selectAndShow(Selecting::checkerBoard); });
    btnSelects->add("Opposite", "inverse", [] { selectAndShow(Selecting::opposite); });
    btnSelects->add("Stripes", "row-columns", [this] {
        // The flag is turned before it is used and starts as false, so the first touch selects
        // columns, the second rows, and so on.
        selectsColumns = !selectsColumns;
        selectAndShow(selectsColumns ? Selecting::alternatingColumns : Selecting::alternatingRows);
    });
    btnSelects->add("Alternate", "row-blocks", [this] {
        constexpr std::array modes{Selecting::oddOnOddRows, Selecting::evenOnOddRows,
                                   Selecting::oddOnEvenRows, Selecting::evenOnEvenRows};
        // The index also moves on before it is used: from 0 the first touch gives evenOnOddRows,
        // and oddOnOddRows comes with the fourth. The 4 must equal the number of modes, or at
        // would throw or a mode would never be reached. The other selecting buttons leave this
        // cycle where it is.
        alternatingBlocks = (alternatingBlocks + 1) % 4;
        selectAndShow(modes.at(static_cast<std::size_t>(alternatingBlocks)));
    });
}

// The picture and the button both arrive here, so the check for a selected block covers both ways
// of placing.
void BlocksPanel::place() {
    if (!anyBlockSelected())
        TsUtilities::tsMessageBox("No Selected Blocks", "To place a pattern, select at least one block.",
                                  "OK");
    else
        applyToSelectedBlocks(Operation::place);
}

// Draws everything anew from state.preview, so it has to be called whenever that changes. The
// frame is drawn in both cases, with a pattern or without.
void BlocksPanel::showPreview() {
    platform::Picture& picture = picPattern->picture();
    picture.cls();
    picture.isSmooth = true;
    picture.setScaleToPixels();
    // Pixels are counted from 0: in a picture 128 pixels wide the right edge of the frame lies at
    // 127, the last column that can be seen.
    picture.drawBox(0, 0, static_cast<float>(picture.pixelWidth() - 1),
                    static_cast<float>(picture.pixelHeight() - 1), plotColours::grey);
    if (!state.preview) {
        picture.font = font();
        picture.font.setPointSize(13);
        picture.foreColour = plotColours::areaEdge;
        const QSizeF size = picture.textSize("No pattern");
        // Half of the spare room goes before the text: 80 pixels of text in 128 start at 24.
        picture.drawText(static_cast<float>((picture.pixelWidth() - size.width()) / 2),
                         static_cast<float>((picture.pixelHeight() - size.height()) / 2), "No pattern");
        // Leaves before the lines below, which read the pattern through state.preview and need one
        // to be there.
        return txtPatternName->clear();
    }
    PatternCtl::drawCellPattern(picture, *state.preview, plotColours::blue);
    txtPatternName->setText(displayText(fileManager::getFileName(state.preview->path)));
}
