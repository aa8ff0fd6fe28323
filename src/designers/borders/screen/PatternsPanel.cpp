/*
 * Gives the fill, the corner and the center pattern a slot with a name, a preview and two buttons,
 * plus the controls for how many fills and centers there are. The handlers change nothing on the
 * panel themselves: they pass edits to BorderEditing, and showDesign reads the design back into
 * the widgets. The slots sit in rows under the number of their kind, so addSlot must have run for
 * all kinds before showDesign does; the constructor sees to that.
 */
#include "designers/borders/screen/PatternsPanel.h"

#include "borders/design/borderDrawing.h"
#include "core/asking/fileDialog.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"

#include <QHBoxLayout>

namespace borders {

namespace {

std::string nameOf(PatternKind kind) {
    return kind == PatternKind::corner ? "Corner" : kind == PatternKind::fill ? "Fill" : "Center";
}

}  // namespace

PatternsPanel::PatternsPanel(BorderEditing& itsEditing) : StepPanel(itsEditing) {
    Panel* const fill = addSlot(PatternKind::fill);
    chkAutoFill = fill->add(new Switch("As many as fit"));
    connect(chkAutoFill, &Switch::clicked, this, [this](bool isOn) {
        editing.change([isOn](BorderDesign& changed) { changed.autoFill = isOn; }, "AUTOFILL");
    });
    numRepeats = fill->add(new NumberField(
        "Repeats", {.lower = 1, .upper = BorderDesign::mostRepeats, .step = 1, .decimals = 0}));
    connect(numRepeats, &NumberField::changed, this, [this](double repeats) {
        editing.change(
            [repeats](BorderDesign& changed) {
                // A number set by hand ends the automatic count. Both are set in one edit, under
                // one action name.
                changed.fillPatternReps = static_cast<int>(repeats);
                changed.autoFill = false;
            },
            "BORDERCOUNT");
    });

    addSlot(PatternKind::corner);
    btnCenters = addSlot(PatternKind::center)->add(new ChoiceGrid(2, {{"One", {}}, {"Mirrored Pair", {}}}));
    connect(btnCenters, &ChoiceGrid::chose, this, [this](int index) {
        editing.change(
            [index](BorderDesign& changed) {
                // Button 0 stands for one center and button 1 for two, hence the + 1 here and the
                // - 1 in showDesign. The join code is updated after the count, within the same
                // edit.
                changed.centerPatterns = index + 1;
                changed.updateJoinCode();
            },
            index == 0 ? "MIDDLE1" : "MIDDLE2");
    });
}

Panel* PatternsPanel::addSlot(PatternKind kind) {
    Row& row = rows[static_cast<std::size_t>(kind)];
    row.group = add(new Panel);
    row.name = new FittedLabel("heading");
    row.name->setFixedHeight(28);
    row.group->add(row.name);
    row.preview = new PictureBox;
    row.preview->setFixedSize(120, 72);
    auto* buttons = new ButtonGrid(2);
    buttons->add("Choose", "toolbar-select-pattern", [this, kind] { choosePattern(kind); })
        ->setAccessibleName(displayText("Choose " + nameOf(kind)));
    row.remove = buttons->add("Remove", "toolbar-delete", [this, kind] { editing.removePattern(kind); });
    row.remove->setAccessibleName(displayText("Remove " + nameOf(kind)));

    auto* holder = new QWidget;
    holder->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    // add hands back the holder, so the layout is installed on the widget just placed in the
    // group.
    auto* line = new QHBoxLayout(row.group->add(holder));
    line->setContentsMargins(0, 0, 0, 0);
    line->addWidget(row.preview);
    line->addWidget(buttons, 1);
    return row.group;
}

void PatternsPanel::choosePattern(PatternKind kind) {
    Defines::setFileDialogMode(fileDialog::readPattern);
    fileDialog::state.fileDialogMessage =
        "Select a " + text::upperCase(nameOf(kind)) + " pattern for the border.";
    // An empty path means that no file was chosen, and the slot keeps what it has.
    if (const std::string path = fileDialog::show(); !path.empty()) editing.readPattern(kind, path);
}

void PatternsPanel::showSlot(PatternKind kind) {
    const Row& row = rows[static_cast<std::size_t>(kind)];
    const std::string file = fileManager::getFileName(design().fileName(kind));
    // The last dot and what follows are cut off: rose.2.abc shows as rose.2. Without a dot, rfind
    // gives npos and the whole name stays.
    row.name->setText(
        displayText(nameOf(kind) + ": " + (file.empty() ? "none" : file.substr(0, file.rfind('.')))));
    row.remove->setVisible(!file.empty());
    row.preview->setVisible(!file.empty());
    if (file.empty()) return;
    const PatternSlot& slot = editing.border().patterns[kind];
    platform::Picture& picture = row.preview->picture();
    // The scale is 15 units to a pixel, so the fixed 120 by 72 preview becomes 1800 by 1080.
    picture.setSize(15.0 * row.preview->width(), 15.0 * row.preview->height());
    picture.cls();
    borderDrawing::PlotPattern(
        picture, slot.pattern().points(),
        kind == PatternKind::corner ? slot.placement.getNormalBorderPoints() : std::vector<MyPoint>());
}

void PatternsPanel::showDesign() {
    for (const PatternKind kind : patternKinds)
        showSlot(kind);
    rows[static_cast<std::size_t>(PatternKind::corner)].group->setVisible(design().takesCorners());
    const bool hasFill = !design().fillPatternFileName.empty();
    chkAutoFill->setVisible(hasFill);
    chkAutoFill->setChecked(design().autoFill);
    numRepeats->setVisible(hasFill);
    numRepeats->setCaption(design().hasCenter() ? "Each side" : "Repeats");
    numRepeats->setValue(design().fillPatternReps);
    btnCenters->setVisible(design().hasCenter());
    btnCenters->setChosen(design().centerPatterns - 1);
}

// The checks run in the order of the work, so the first thing still lacking gives the hint. A
// border that takes no corners is not asked for them, and a missing center is optional.
std::string PatternsPanel::hint() const {
    if (design().fillPatternFileName.empty())
        return "Choose the fill: the pattern that repeats along the border.";
    if (design().takesCorners() && !design().hasCorners())
        return "Now choose the pattern for the two corners.";
    if (!design().hasCenter())
        return "Add a center pattern if you like; when the border looks right, touch Sew All.";
    return "Touch Next to flip and join the patterns; when the border looks right, touch Sew All.";
}

}  // namespace borders
