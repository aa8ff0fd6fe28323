/*
 * Lets the user choose which pattern types the file dialog lists, with one checkable button for
 * each type that the current mode offers. The choice comes from the shared state of the file
 * dialog and goes back there only in accept. Every change of a button goes through select, which
 * keeps its check mark and its picture in step, and keepOneType sees to it that KPF is chosen when
 * nothing else is.
 */
#include "files/dialog/frmBatchFilters.h"

#include "core/asking/fileDialog.h"
#include "core/text/text.h"
#include "files/dialog/DialogRules.h"
#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

#include <algorithm>

namespace {

// Compared exactly with the tags of the buttons, so it must be spelled as in the offered types.
constexpr std::string_view native = "KPF";

}  // namespace

frmBatchFilters::frmBatchFilters() : Form("frmBatchFilters", "Pattern File Types") {
    auto* fraExtensions = new ButtonGrid(4);
    fraExtensions->setMinimumWidth(440);
    const std::string offered = DialogRules::of(fileDialog::state.fileDialogMode).types();
    text::forEachPiece(offered, " ", [&](std::string_view extension) {
        PictureButton* const button =
            fraExtensions->add(extension, R"(IeExtensions\)" + std::string(extension) + "Big");
        // The tag is at once the type written to the filter and part of the name of the picture.
        button->tag = extension;
        button->setCheckable(true);
        select(*button, fileDialog::state.fileTypeFilter.find(extension) != std::string::npos);
        connect(button, &PictureButton::clicked, this, [this, button](bool isSelected) {
            // The click has already changed the check mark; this brings the picture into line.
            select(*button, isSelected);
            keepOneType();
        });
        btnExtension.push_back(button);
    });

    auto* btnAllNone = new PictureButton("All Types");
    auto* btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnAllNone, &PictureButton::clicked, this, &frmBatchFilters::selectAllOrNone);
    connect(btnOK, &PictureButton::clicked, this, &frmBatchFilters::accept);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(fraExtensions);
    page->addLayout(answerRow({btnAllNone, btnOK}));
    ImageLoader::loadPic(*btnAllNone, R"(IeExtensions\allKPF)");
    ImageLoader::loadPic(*btnOK, R"(IeExtensions\okFilters)");
}

void frmBatchFilters::select(PictureButton& button, bool isSelected) {
    // setChecked sends no clicked signal, so this can be called from the click handler without
    // starting it again.
    button.setChecked(isSelected);
    ImageLoader::loadPic(button, R"(IeExtensions\)" + button.tag + (isSelected ? "Big-chk" : "Big"));
}

void frmBatchFilters::keepOneType() {
    // Unchecking the last type therefore checks KPF; if KPF was that last one, it is checked again
    // at once.
    if (std::ranges::any_of(btnExtension, &PictureButton::isChecked)) return;
    for (PictureButton* button : btnExtension)
        if (button->tag == native) select(*button, true);
}

void frmBatchFilters::selectAllOrNone() {
    // Taken before the loop, which changes the very marks it asks about. If all were checked, only
    // KPF stays; if even one was not, all become checked.
    const bool wereAll = std::ranges::all_of(btnExtension, &PictureButton::isChecked);
    for (PictureButton* button : btnExtension)
        select(*button, !wereAll || button->tag == native);
}

void frmBatchFilters::accept() {
    // Needed here too, since the dialog can open with no type checked and be accepted without a
    // tap.
    keepOneType();
    std::vector<std::string> chosen;
    for (const PictureButton* button : btnExtension)
        if (button->isChecked()) chosen.push_back(button->tag);
    // Joined with commas in the order of the buttons, whereas the offered types are parted by
    // blanks.
    fileDialog::state.fileTypeFilter = text::join(chosen, ",");
    unload();
}
