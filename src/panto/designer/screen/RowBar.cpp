/*
 * Offers the row selection buttons beside a report of two lines on the display row. The buttons
 * run selectRows through the desk, and showState then rewrites the report. toolReport makes the
 * second line according to tool, which frmPelloran sets from the current page before it calls
 * showState.
 */
#include "panto/designer/screen/RowBar.h"

#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "panto/designer/rowEdits.h"
#include "panto/designer/screen/stateButtons.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/toolTips.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>

using namespace rowEdits;

namespace {

// Rounds to three decimals, so a length of 2.34567 is reported as 2.346.
std::string inches(double length) {
    return numbers::toText(numbers::roundTo(length, 3));
}

}  // namespace

RowBar::RowBar(const Desk& itsDesk)
    : DesignerPanel(itsDesk), lblRowNumber(new FittedLabel), lblPantoStatus(new FittedLabel("hint")) {
    auto* btnSelect = new ButtonGrid(5);
    // The way of choosing is fixed when the button is made, so one command serves the whole grid.
    btnSelect->add("Select", "select-row", doing(selectRows, toggleDisplayRow));
    btnSelect->add("Above", "ed-moveU", doing(selectRows, displayRowUp));
    btnSelect->add("Below", "ed-moveD", doing(selectRows, displayRowDown));
    btnSelect->add("All/None", "all-none", doing(selectRows, allOrNone));
    btnSelect->add("Alternate", "alternate", doing(selectRows, alternate));
    btnSelect->setFixedWidth(500);

    auto* report = new QVBoxLayout;
    report->setSpacing(0);
    report->addWidget(lblRowNumber);
    report->addWidget(lblPantoStatus);
    auto* row = new QHBoxLayout(add(new QWidget));
    row->setContentsMargins(0, 8, 0, 0);
    row->setSpacing(16);
    row->addWidget(btnSelect);
    // The stretch gives the report the width that the buttons, fixed at 500, leave over.
    row->addLayout(report, 1);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    toolTips::explain(*this, {{"Select", "Select which row to edit."},
                              {"Above", "Move row selection up"},
                              {"Below", "Move row selection down."},
                              {"All/None", "Select all/none of the rows (toggles)."},
                              {"Alternate", "Select alternating rows (toggles between odd/evens)."}});
}

std::string RowBar::toolReport() const {
    const PantoRow& row = design.displayRow();
    // Comes before the tools, so that a row without a pattern reports no measures.
    if (!row.pattern) return "No pattern";
    if (tool == Tool::move) return "Move-H:" + inches(row.hMove) + " V:" + inches(row.vMove);
    if (tool == Tool::size)
        return "Pattern HxW: " + inches(row.seenHeight()) + " x " + inches(row.getPatternWidth());
    return "Flip-H:" + std::string(stateButtons::flipWord(row.HFlip)) +
           " V:" + std::string(stateButtons::flipWord(row.VFlip)) +
           "  Rotate:" + numbers::toText(row.rotAngle);
}

void RowBar::showState() {
    const PantoRow& row = design.displayRow();
    const bool differs = design.stack.findDifferences(design.reportRow);
    // One letter for the horizontal wrapping, then V for the vertical: a row with wrapExclude and
    // vWrap shows XV.
    const std::string wraps = std::string(row.hWrapping == wrapAround    ? "H"
                                          : row.hWrapping == wrapExclude ? "X"
                                                                         : "") +
                              (row.vWrap ? "V" : "");
    const std::string pattern = row.pattern ? "'" + fileManager::getFileName(row.patternfile) + "'   " : "";
    lblRowNumber->setText(displayText("Row: " + numbers::toText(design.reportRow) + "   " + pattern +
                                      std::string(repeatMode::label(row.repMode)) + "   Wrap:" + wraps));
    // The look is empty while there is no alert, so the two sides are equal just when the label is
    // out of date: a difference with no look, or an old alert with no difference. Otherwise the
    // style is left alone.
    if (differs == lblRowNumber->property("look").toString().isEmpty())
        setLook(lblRowNumber, differs ? "alert" : nullptr);
    lblPantoStatus->setText(displayText(toolReport()));
}
