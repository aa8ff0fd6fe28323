/*
 * Lets the quilter choose what is sewn and hands it over as one set of captures. For a single
 * pattern the three check boxes decide; in multi-pattern mode they are hidden and the captures
 * held by Placing are used. showState() follows every changed() signal and corrects boxes that no
 * longer apply. itemsToSew() makes the checks and returns nothing when the sewing should not
 * start.
 */
#include "sewing/placementScreen/SewItemsPanel.h"

#include "core/asking/messageBox.h"
#include "core/program/developerSwitches.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "regions/marking/DrawList.h"
#include "sewing/placementScreen/Placing.h"
#include "ui/displayText.h"

#include <QCheckBox>
#include <QHBoxLayout>
#include <QLabel>

using TsUtilities::tsMessageBox;

namespace brevant {

namespace {

bool wantsToSewUnplaced() {
    const std::string answer =
        EnableHandler::getTrap("RUNASBETA")
            ? tsMessageBox("FILE:Pattern Not Placed", "", "Yes,No")
            : tsMessageBox("", "The pattern has not been placed.\r\nDo you wish to proceed?", "Yes,No");
    // Both "Cancel" and "No" refuse, the latter in upper or lower case. Any other answer goes on.
    return answer != "Cancel" && !text::equalIgnoringCase(answer, "no");
}

}  // namespace

SewItemsPanel::SewItemsPanel(Placing& itsPlacing)
    : placing(itsPlacing),
      fraNonMultiPlace(add(new QWidget)),
      chkPattern(new QCheckBox(displayText("Pattern"))),
      chkDitch(new QCheckBox(displayText("Ditch"))),
      chkMarkings(new QCheckBox(displayText("Markings"))),
      lblCaptured(addNote({})) {
    auto* row = new QHBoxLayout(fraNonMultiPlace);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(0);
    for (QCheckBox* box : {chkPattern, chkDitch, chkMarkings}) {
        if (box != chkPattern) row->addStretch();
        row->addWidget(box);
    }
    lblCaptured->setAlignment(Qt::AlignCenter);
    chkPattern->setChecked(true);

    // Uses clicked, which only the user's own clicks send, so unchecking the box in here does not
    // call this again. A text of markings without a colon counts as having none.
    connect(chkMarkings, &QCheckBox::clicked, this, [this](bool isOn) {
        if (!isOn || DrawList::shared().getAllMarkings().find(':') != std::string::npos) return;
        chkMarkings->setChecked(false);
        tsMessageBox("", "There are no markings to sew.", "OK");
    });
    connect(&placing, &Placing::changed, this, &SewItemsPanel::showState);
}

void SewItemsPanel::showState() {
    fraNonMultiPlace->setHidden(placing.isMulti());
    lblCaptured->setVisible(placing.isMulti());
    const auto count = std::ssize(placing.captures().items());
    lblCaptured->setText(displayText(
        count == 0 ? "Nothing captured yet"
                   : numbers::toText(static_cast<int>(count)) +
                         (placing.captures().areSewn ? " captured, all sewn" : " captured to sew")));
    chkDitch->setEnabled(placing.marginsApply());
    // The ditch runs along the touch points of methods with margins, so the check must not outlive
    // a change to a method without them.
    if (!placing.marginsApply() || placing.isMulti()) chkDitch->setChecked(false);
    if (!placing.isMulti()) return;
    // The hidden boxes are set to the pattern alone, so leaving multi-pattern mode starts from
    // that choice.
    chkPattern->setChecked(true);
    chkMarkings->setChecked(false);
}

Captures SewItemsPanel::captureSewItems() const {
    Captures items;
    if (chkPattern->isChecked()) items.add(placing.placed());
    if (chkDitch->isChecked()) items.add(placing.ditchOutline());
    if (chkMarkings->isChecked()) {
        // Kept in a variable of its own, since the pieces of the split are views into this text.
        const std::string markings = DrawList::shared().getAllMarkings();
        for (const std::string_view marking : text::split(markings, "#"))
            items.add(PointListUtils::pointListToArray(marking));
    }
    return items;
}

std::optional<Captures> SewItemsPanel::itemsToSew() const {
    // Markings have places of their own, so sewing them alone raises no question about an unplaced
    // pattern.
    const bool sewsPlaced = !placing.isMulti() && (chkPattern->isChecked() || chkDitch->isChecked());
    if (sewsPlaced && !placing.isPlaced() && !wantsToSewUnplaced()) return {};
    Captures items = placing.isMulti() ? placing.captures() : captureSewItems();
    // hasSize() has already told the user what is wrong, so no second message follows. It is asked
    // only when the pattern itself is to be sewn.
    if (!placing.isMulti() && chkPattern->isChecked() && !placing.hasSize()) return {};
    if (!items.isEmpty()) return items;
    tsMessageBox("",
                 placing.isMulti() ? "You must capture at least one item to proceed."
                                   : "You must select at least one item to sew (Pattern, Ditch or Marking).",
                 "OK");
    return {};
}

void SewItemsPanel::leaveMarkingsOut() {
    chkMarkings->setChecked(false);
}

}  // namespace brevant
