/*
 * Lets the user pick a quilt size from a list, extend it by an overhang and a pillow tuck, or type
 * the numbers directly. The width and length fields hold the working answer: a picked row or a
 * changed drop writes into them, while OK and Save read them back. The list rows mirror the
 * entries in listed by position, so the two are refilled together. OK stores the answer in result
 * before it closes the form.
 */
#include "panto/designer/screen/frmStandardSizes.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/MonitorManager.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

#include <QBoxLayout>
#include <QListWidget>

using TsUtilities::tsMessageBox;

namespace {

constexpr int noDrop = 0;
// Custom sits one past the end of drops, so the choice has to be compared with this before the
// table is indexed.
constexpr int customDrop = 4;
constexpr double drops[] = {0, 12, 16, 21};

}  // namespace

frmStandardSizes::frmStandardSizes()
    : Form("frmStandardSizes", "Quilt Sizer"),
      lstStandard(new QListWidget),
      lblWidth(new NumberField(
          "Width", {.lower = 4, .upper = 120, .unit = "in", .title = "Enter Quilt Width (4 to 120)"})),
      lblLength(new NumberField(
          "Length", {.lower = 4, .upper = 120, .unit = "in", .title = "Enter Quilt Length (4 to 120)"})),
      lblCustomDrop(new NumberField(
          "Custom Drop", {.lower = 0, .upper = 36, .unit = "in", .title = "Enter Custom Drop (0 to 36)"})),
      radDrop(new ChoiceGrid(5, {{"None", ""}, {"12", ""}, {"16", ""}, {"21", ""}, {"Custom", ""}})),
      chkPillowTuck(new Switch("Pillow Tuck (10)")),
      btnRemove(new PictureButton("Remove")) {
    auto* btnSaveCustom = new PictureButton("Save");
    auto* btnCancel = new PictureButton("Cancel");
    auto* btnOK = new PictureButton("OK");
    auto* columns = new QHBoxLayout;
    columns->setSpacing(24);
    columns->addWidget(lstStandard);
    columns->addWidget(makeDrops());
    lstStandard->setMinimumSize(380, 340);
    QVBoxLayout* page = dialogPage(*this);
    page->addLayout(columns);
    page->addLayout(answerRow({btnRemove, btnSaveCustom, btnCancel, btnOK}));

    connect(lstStandard, &QListWidget::itemClicked, this, [this] { clearDrop(); });
    connect(btnSaveCustom, &PictureButton::clicked, this, [this] { saveCustomSize(); });
    connect(btnRemove, &PictureButton::clicked, this, [this] { removeCustomSize(); });
    connect(btnCancel, &PictureButton::clicked, this, [this] { unload(); });
    connect(btnOK, &PictureButton::clicked, this, [this] {
        // A zero in either field leaves result empty and the last size unsaved, but the form still
        // closes.
        result = shownSize();
        if (result) sizes.saveLastSize(*result);
        unload();
    });
    lblCustomDrop->setValue(10);
    fillSizeList();
    // No row is selected at this point, so the remembered size fills the fields, but a drop can't
    // be applied until a row is picked.
    if (const auto last = sizes.last()) showSize(*last);
}

QWidget* frmStandardSizes::makeDrops() {
    auto* column = new Panel;
    column->setFixedWidth(440);
    column->add(lblWidth);
    column->add(lblLength);
    Panel* group = column->addGroup("Drop Lengths");
    group->add(radDrop);
    group->add(lblCustomDrop);
    group->add(chkPillowTuck);
    connect(radDrop, &ChoiceGrid::chose, this,
            [this](int index) { index == noDrop ? clearDrop() : applyDrop(); });
    connect(chkPillowTuck, &Switch::clicked, this, [this] { applyDrop(); });
    connect(lblCustomDrop, &NumberField::changed, this, [this] {
        // Switching to Custom comes first because applyDrop looks at the choice to decide where
        // the drop comes from.
        radDrop->setChosen(customDrop);
        applyDrop();
    });
    return column;
}

void frmStandardSizes::onLoad() {
    MonitorManager::placeForm(*this, "CENTER FIXED");
}

void frmStandardSizes::fillSizeList() {
    listed = sizes.entries();
    lstStandard->clear();
    for (const auto& [name, size, customIndex] : listed)
        lstStandard->addItem(
            displayText(name + "   " + numbers::toText(size.width) + " x " + numbers::toText(size.length)));
    clearDrop();
}

const QuiltSizes::Entry* frmStandardSizes::selectedItem() const {
    // A list can have a current row that isn't selected, so the selection is tested first. The
    // pointer goes into listed and is good only until the next fillSizeList.
    return lstStandard->selectedItems().isEmpty()
               ? nullptr
               : &listed.at(static_cast<std::size_t>(lstStandard->currentRow()));
}

std::optional<QuiltSize> frmStandardSizes::shownSize() const {
    if (lblWidth->value() == 0 || lblLength->value() == 0) return std::nullopt;
    return QuiltSize{lblWidth->value(), lblLength->value()};
}

void frmStandardSizes::showSize(QuiltSize size) {
    lblWidth->setValue(size.width);
    lblLength->setValue(size.length);
}

// Also runs after a refill, when nothing is selected: the fields then keep their numbers and
// Remove is disabled.
void frmStandardSizes::clearDrop() {
    const QuiltSizes::Entry* entry = selectedItem();
    radDrop->setChosen(noDrop);
    chkPillowTuck->setChecked(false);
    btnRemove->setEnabled(entry && entry->customIndex >= 0);
    if (entry) showSize(entry->size);
}

void frmStandardSizes::applyDrop() {
    if (!selectedItem()) {
        tsMessageBox("", "You must first select an item from the list.", "OK");
        return clearDrop();
    }
    const double drop = radDrop->chosen() == customDrop ? lblCustomDrop->value() : drops[radDrop->chosen()];
    // Starts from the entry's own size, not from the fields, so going from 12 to 16 gives a drop
    // of 16 rather than 28.
    showSize(selectedItem()->size.withDrop(drop, chkPillowTuck->isChecked()));
}

// Saves the numbers in the fields, so a drop already applied becomes part of the custom size.
void frmStandardSizes::saveCustomSize() {
    const auto size = shownSize();
    if (!size) {
        tsMessageBox("", "You must enter the quilt dimensions", "OK");
        return;
    }
    const std::string typed =
        Utils::showKeyboardInput("", "Enter the name of your custom quilt size (20 characters max).");
    if (typed.empty()) return;
    const std::string name = QuiltSizes::cleanName(typed);
    if (name.empty()) {
        tsMessageBox("", "You must enter valid characters.\r\n(A-Z a-z 0-9, space underscore dash)", "OK");
        return;
    }
    sizes.addCustomSize(name, *size);
    fillSizeList();
}

void frmStandardSizes::removeCustomSize() {
    if (!selectedItem()) return;
    // The argument refers into listed, so the removal must come before the refill replaces it.
    sizes.removeCustomSize(*selectedItem());
    fillSizeList();
}
