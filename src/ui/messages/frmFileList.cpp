/*
 * Shows the dialogs held back, in one list for this run and one for good, and moves the selected
 * ones between them or releases them. A change of selection runs enableButtons, and a button runs
 * suppress, which passes each name to suppressedDialogs. The lists are then filled again from
 * there, so they show what was really stored and not what was asked for.
 */
#include "ui/messages/frmFileList.h"

#include "core/asking/messageBox.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QListWidget>
#include <QVBoxLayout>

#include <string>
#include <vector>

namespace {

void fill(QListWidget& list, const std::vector<std::string>& names) {
    list.clear();
    for (const std::string& name : names)
        list.addItem(displayText(name));
    // An empty list says "None" in a row without flags. It cannot be selected, so it never reaches
    // suppress as a name.
    if (!names.empty()) return;
    list.addItem(displayText("None"));
    list.item(0)->setFlags(Qt::NoItemFlags);
}

}  // namespace

// All buttons exist before makeColumn connects the lists, because enableButtons uses all three of
// them. The button under each list moves names into the other one.
frmFileList::frmFileList()
    : Form("frmFileList", "Deactivated Prompts"),
      lstUntilTheEnd(new QListWidget),
      lstPermanent(new QListWidget),
      btnPermanent(new PictureButton("Keep Away Permanently")),
      btnUntilTheEnd(new PictureButton("Only Until the Program Ends")),
      btnShow(new PictureButton("Show Again")) {
    auto* page = new QVBoxLayout(this);
    page->setSpacing(16);
    auto* lblTitle = new QLabel(windowTitle());
    setLook(lblTitle, "title");
    page->addWidget(lblTitle);
    auto* columns = new QHBoxLayout;
    columns->setSpacing(24);
    columns->addLayout(makeColumn("Until the program ends", lstUntilTheEnd, btnPermanent));
    columns->addLayout(makeColumn("Permanently", lstPermanent, btnUntilTheEnd));
    page->addLayout(columns);
    auto* btnClose = new PictureButton("Close");
    setLook(btnShow, "primary");
    page->addLayout(answerRow({btnClose, btnShow}));

    connect(btnPermanent, &PictureButton::clicked, this, [this] { suppress(Period::permanent); });
    connect(btnUntilTheEnd, &PictureButton::clicked, this, [this] { suppress(Period::untilTheEnd); });
    connect(btnShow, &PictureButton::clicked, this, [this] { suppress(Period::none); });
    connect(btnClose, &PictureButton::clicked, this, &frmFileList::unload);
    // Show Again has the primary look but is disabled until something is selected, so the focus
    // starts on Close.
    btnClose->setFocus();
    resize(840, 520);
}

QLayout* frmFileList::makeColumn(std::string_view heading, QListWidget* list, PictureButton* button) {
    auto* column = new QVBoxLayout;
    auto* lblHeading = new QLabel(displayText(heading));
    setLook(lblHeading, "heading");
    list->setSelectionMode(QAbstractItemView::MultiSelection);
    connect(list, &QListWidget::itemSelectionChanged, this, &frmFileList::enableButtons);
    column->addWidget(lblHeading);
    column->addWidget(list);
    column->addWidget(button);
    return column;
}

void frmFileList::onLoad() {
    fillLists();
}

void frmFileList::fillLists() {
    fill(*lstUntilTheEnd, suppressedDialogs::shared.untilTheEnd);
    fill(*lstPermanent, suppressedDialogs::permanent());
    // Refilling drops the selection, so the buttons have to be set anew.
    enableButtons();
}

void frmFileList::enableButtons() {
    const bool isFirst = !lstUntilTheEnd->selectedItems().empty();
    const bool isSecond = !lstPermanent->selectedItems().empty();
    btnPermanent->setEnabled(isFirst);
    btnUntilTheEnd->setEnabled(isSecond);
    btnShow->setEnabled(isFirst || isSecond);
}

void frmFileList::suppress(Period period) {
    bool isSaved = true;
    // With Period::none neither list is skipped, so Show Again works on the selection in both.
    // With Period::permanent only the first list is gone through.
    for (const QListWidget* list : {lstUntilTheEnd, lstPermanent}) {
        // What is in the right list already stays there.
        if (period == (list == lstPermanent ? Period::permanent : Period::untilTheEnd)) continue;
        for (const QListWidgetItem* item : list->selectedItems())
            isSaved &= suppressedDialogs::suppress(storedText(item->text()), period);
    }
    // This deletes the items, so it must wait until the loop is done with them. It comes before
    // the message so that the lists are already right behind it.
    fillLists();
    if (!isSaved) TsUtilities::tsMessageBox("", "This could not be saved.");
}
