/*
 * Lets the quilter gather the placed pattern, outlines and marks in the captures that Placing
 * holds, and take them back. Every capture button first emits gotIt and then has Placing store the
 * path, unless a check stops it. Outlines and marks go through captureOnce, which refuses repeats,
 * while patterns may be captured more than once. Placing::changed brings the panel up to date
 * through showState.
 */
#include "sewing/placementScreen/MultiPanel.h"

#include "core/asking/messageBox.h"
#include "help/panel/frmShowMore.h"
#include "regions/marking/DrawList.h"
#include "sewing/placementScreen/Placing.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

#include <QLabel>

#include <utility>

using TsUtilities::tsMessageBox;

namespace brevant {

MultiPanel::MultiPanel(Placing& itsPlacing)
    : placing(itsPlacing),
      chkMultiPlace(add(new Switch("Multi-Placement"))),
      lblAbout(addNote("Place a pattern, capture it, and place the next. All that you have captured is sewn "
                       "in one run.")),
      fraMultiPlacement(add(new Panel)) {
    // Must come before the link to showState, which uses btnNext; that is null until the buttons
    // are made.
    makeButtons();
    add(new ButtonGrid(1))->add("Info", R"(inZircal\infoSmall)", [] {
        Utils::showMoreInfo("Multi-Pattern Placement");
    });
    connect(chkMultiPlace, &Switch::clicked, this, &MultiPanel::switchMulti);
    connect(&placing, &Placing::changed, this, &MultiPanel::showState);
}

void MultiPanel::makeButtons() {
    ButtonGrid* const capture = fraMultiPlacement->addGroup("Capture")->add(new ButtonGrid(3));
    capture->add("Pattern", R"(Brevant\Pattern)", [this] { capturePattern(); });
    capture->add("Copy", R"(Brevant\copy)", [this] {
        // A pattern without size is passed over silently, and gotIt is not emitted. Next and
        // Pattern do the same.
        if (!placing.hasSize()) return;
        Q_EMIT gotIt();
        placing.captureAndCopy();
    });
    btnNext = capture->add("Next", R"(Brevant\PointToPoint\Next)", [this] {
        if (!placing.hasSize()) return;
        Q_EMIT gotIt();
        placing.captureAndGoOn();
    });
    // The outline is asked for at the press, so it fits the placement as it is then.
    capture->add("Margin", R"(Brevant\Margins)", [this] { captureOnce(placing.marginOutline()); });
    capture->add("Ditch", R"(Brevant\Ditch)", [this] { captureOnce(placing.ditchOutline()); });
    capture->add("Marks", R"(Brevant\Marks)", [this] { captureMarks(); });

    ButtonGrid* const remove = fraMultiPlacement->addGroup("Take back")->add(new ButtonGrid(2));
    remove->add("Remove Last", R"(borders\remove-last-big)", [this] { removeLast(); });
    remove->add("Remove All", R"(borders\remove-all-big)", [this] { removeAll(); });
}

void MultiPanel::showState() {
    chkMultiPlace->setChecked(placing.isMulti());
    lblAbout->setHidden(placing.isMulti());
    fraMultiPlacement->setVisible(placing.isMulti());
    // Going on to the next pair of points makes sense only with this method, so the button is
    // greyed for the others.
    btnNext->setEnabled(placing.method() == "Two Points");
}

void MultiPanel::switchMulti(bool isOn) {
    // When the quilter wants to keep the captures, the switch has already flipped by the click.
    // showState sets it back to what Placing holds.
    if (!isOn && !placing.mayLoseCaptures()) return showState();
    placing.setMulti(isOn);
    if (!isOn) return;
    tsMessageBox(
        "",
        "You must now use the Multi-Pattern Placement\r\nbuttons to capture which components to place\r\n"
        "(Marking Tool, Ditch, Margins, Pattern)\r\n\r\n"
        "Once a component is captured, it will\r\nbe hilighted in blue to show it ready to\r\nbe sewn.",
        "OK");
}

void MultiPanel::capturePattern() {
    if (!placing.hasSize()) return;
    Q_EMIT gotIt();
    // Stored before the question, so the pattern is kept whichever answer comes. Yes only starts a
    // new placement.
    placing.capture(placing.placed());
    if (tsMessageBox("", "Would you like to place this pattern again?", "Yes,No") == "Yes")
        placing.placeAfresh();
}

void MultiPanel::captureMarks() {
    const fillPoly* const drawing = DrawList::shared().currentPoly();
    // A single point makes no line, and there may be no drawing at all.
    if (drawing == nullptr || drawing->polyPoints.size() < 2) {
        tsMessageBox("", "There are no marks to capture for sewing.", "OK");
        return;
    }
    // A copy, so that closing it below leaves the drawing itself open.
    Path marks = drawing->polyPoints;
    // Closing two points would only sew back along the same line, and a mark that ends where it
    // began is closed already. Three points with different ends do bring the question.
    const bool canClose = marks.size() > 2 && marks.front() != marks.back();
    if (canClose && tsMessageBox("FILE:closeTheMark", "", "Yes,No") == "Yes") marks.push_back(marks.front());
    captureOnce(std::move(marks));
}

void MultiPanel::captureOnce(Path path) {
    // Captures that have been sewn do not count here, so the same outline can be taken again for a
    // new set.
    if (placing.captures().contains(path)) {
        tsMessageBox("", "This has already been added.", "OK");
        return;
    }
    Q_EMIT gotIt();
    placing.capture(std::move(path));
}

// Tells the quilter when there is nothing to take back. Both removals ask this first, and
// removeLast depends on it, as Captures must not drop from an empty list.
bool MultiPanel::hasCapturesToRemove() const {
    if (placing.captures().isEmpty()) tsMessageBox("", "There are no patterns to remove.", "OK");
    return !placing.captures().isEmpty();
}

void MultiPanel::removeLast() {
    if (!hasCapturesToRemove()) return;
    const std::string answer = tsMessageBox("FILE:Remove Last Pattern", "", "Yes,No");
    // Choosing not to see the question again counts as consent, so the removal goes ahead.
    // Removing all takes nothing but a plain yes.
    if (answer == "Yes" || answer == "Do Not Show Again") placing.removeLastCapture();
}

void MultiPanel::removeAll() {
    // The order matters: with nothing captured, the notice appears and the question does not.
    if (hasCapturesToRemove() && tsMessageBox("FILE:Remove All Patterns", "", "Yes,No") == "Yes")
        placing.removeCaptures();
}

}  // namespace brevant
