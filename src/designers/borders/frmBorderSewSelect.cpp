/*
 * Asks which groups of a border's patterns to sew, passing both the question and the answer
 * through sewSelection's stored data. choose writes the part string, the new dialog reads it back
 * into partString, onUnload writes the resulting lists, and choose reads those. This order
 * matters, because the constructor takes no argument and gets its parts from what was written
 * before.
 */
#include "designers/borders/frmBorderSewSelect.h"

#include "core/text/numbers.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QLabel>

sewSelection::Lists frmBorderSewSelect::choose(std::string_view partString) {
    if (!sewSelection::writeBorderString(partString)) return {};
    frmBorderSewSelect dialog;
    dialog.showModal();
    // isWritten is set in onUnload, so it has its final value once the modal dialog has ended.
    return dialog.isWritten ? sewSelection::readLists() : sewSelection::Lists();
}

frmBorderSewSelect::frmBorderSewSelect()
    : Form("frmBorderSewSelect", "Select Patterns to Sew"), lblLists(new QLabel) {
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(new QLabel(displayText("Select Which Pattern Set(s) to Sew")));

    const sewSelection::Groups shown = sewSelection::groupsOf(partString);
    // A lone border is called just "Border"; left and right are told apart when there is a right
    // one too.
    const char* const names[] = {"Left Corner", shown[sewSelection::rightBorder] ? "Left Border" : "Border",
                                 "Middle", "Right Border", "Right Corner"};
    auto* row = new QHBoxLayout;
    row->setSpacing(24);
    for (std::size_t group = 0; group < shown.size(); ++group) {
        QCheckBox* const box = btnBorderSewSelect[group] = new QCheckBox(displayText(names[group]));
        row->addWidget(box);
        // The box of an absent group is hidden rather than left out, so that chosen and tickAll
        // can go through the whole array without null checks.
        if (!shown[group]) box->hide();
        // Qt sends clicked for the user's touch but not for setChecked, which is why tickAll calls
        // refresh itself, once after the last box.
        connect(box, &QCheckBox::clicked, this, &frmBorderSewSelect::refresh);
    }
    page->addLayout(row);

    auto* btnAllNone = new ButtonGrid(2);
    btnAllNone->add("All", R"(Borders\All)", [this] { tickAll(true); })->setFixedHeight(flatButton);
    btnAllNone->add("None", R"(Borders\None)", [this] { tickAll(false); })->setFixedHeight(flatButton);
    page->addWidget(btnAllNone);
    setLook(lblLists, "hint");
    page->addWidget(lblLists);

    auto *btnExit = new PictureButton("Exit"), *btnSew = new PictureButton("Sew");
    setLook(btnSew, "primary");
    connect(btnExit, &PictureButton::clicked, this, &Form::unload);
    connect(btnSew, &PictureButton::clicked, this, [this] {
        sewPressed = true;
        unload();
    });
    page->addLayout(answerRow({btnExit, btnSew}));
    ImageLoader::loadPic(*btnExit, R"(Borders\Cancel)");
    ImageLoader::loadPic(*btnSew, R"(Borders\sewSmall)");
    refresh();
}

sewSelection::Lists frmBorderSewSelect::chosen() const {
    sewSelection::Groups ticked{};
    for (std::size_t group = 0; group < ticked.size(); ++group)
        ticked[group] = btnBorderSewSelect[group]->isChecked();
    return sewSelection::listsOf(partString, ticked);
}

void frmBorderSewSelect::tickAll(bool isTicked) {
    for (QCheckBox* box : btnBorderSewSelect)
        box->setChecked(isTicked);
    refresh();
}

void frmBorderSewSelect::refresh() {
    const auto count = [](std::size_t number) { return numbers::toText(static_cast<int>(number)); };
    lblLists->setText(
        displayText(count(chosen().parts.size()) + " of " + count(partString.size()) + " patterns chosen"));
}

void frmBorderSewSelect::onUnload() {
    // Leaving without Sew writes empty lists, so that an earlier selection is not read back as the
    // present one.
    isWritten = sewSelection::writeLists(sewPressed ? chosen() : sewSelection::Lists());
}
