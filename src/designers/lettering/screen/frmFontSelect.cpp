/*
 * Fills one set of sample buttons again for the page in view, rather than making a button for
 * every font. The constructor, the scroll buttons and a touch on a sample all go through
 * showFontPage, which sets samples, marks, scroll buttons and caption from the page and the
 * selection. A touch only moves the selection. The answer is written in accept alone, so Cancel
 * leaves chosenFont empty.
 */
#include "designers/lettering/screen/frmFontSelect.h"

#include "designers/lettering/fontOutlines.h"
#include "designers/lettering/screen/FontButton.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr int columns = 4;
constexpr int fontsOnPage = columns * 8;

}  // namespace

frmFontSelect::frmFontSelect(std::vector<std::string> names, int current)
    : Form("frmFontSelect", "Font Selections"),
      fontNames(std::move(names)),
      selected(current),
      btnScrollUp(new PictureButton("Scroll Up")),
      btnScrollDown(new PictureButton("Scroll Down")),
      lblSelectedFont(new FittedLabel("heading")) {
    const int count = static_cast<int>(fontNames.size());
    auto* grid = new QGridLayout;
    grid->setSpacing(8);
    // Ten fonts make 10 cells; 70 fonts make 32, which pages 0 to 2 share.
    for (int place = 0; place < std::min(count, fontsOnPage); ++place) {
        auto* cell = cells.emplace_back(new FontButton);
        cell->setCheckable(true);
        cell->setFixedWidth(248);
        // Cells past the last font are hidden on the last page. They keep their room, or the grid
        // would shrink there.
        QSizePolicy keepsItsPlace = cell->sizePolicy();
        keepsItsPlace.setRetainSizeWhenHidden(true);
        cell->setSizePolicy(keepsItsPlace);
        grid->addWidget(cell, place / columns, place % columns);
        connect(cell, &FontButton::clicked, this, [this, place] {
            // A cell stands for another font on each page, so the index is worked out at the
            // touch: place 5 on page 1 is font 37.
            selected = pageIndex * fontsOnPage + place;
            showFontPage(pageIndex);
        });
        connect(cell, &FontButton::doubleTapped, this, &frmFontSelect::accept);
    }

    auto* scroll = new QVBoxLayout;
    for (PictureButton* button : {btnScrollUp, btnScrollDown}) {
        const int step = button == btnScrollUp ? -1 : 1;
        ImageLoader::loadPic(*button, step < 0 ? "up" : "down");
        button->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Expanding);
        scroll->addWidget(button);
        if (count <= fontsOnPage) button->hide();
        connect(button, &PictureButton::clicked, this, [this, step] { showFontPage(pageIndex + step); });
    }
    auto* canvas = new QHBoxLayout;
    canvas->addLayout(grid);
    canvas->addLayout(scroll);

    auto* btnCancel = new PictureButton("Cancel");
    auto* btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnCancel, &PictureButton::clicked, this, &frmFontSelect::unload);
    connect(btnOK, &PictureButton::clicked, this, &frmFontSelect::accept);
    auto* foot = new QHBoxLayout;
    foot->addWidget(lblSelectedFont, 1);
    foot->addLayout(answerRow({btnCancel, btnOK}));

    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(canvas);
    page->addLayout(foot);
    btnOK->setFocus();
    // Opens on the page of the current font, which must be a valid index: the caption reads
    // fontNames at that place.
    showFontPage(selected / fontsOnPage);
}

void frmFontSelect::showFontPage(int page) {
    const int count = static_cast<int>(fontNames.size());
    pageIndex = page;
    int font = page * fontsOnPage;
    for (FontButton* cell : cells) {
        cell->setVisible(font < count);
        cell->setChecked(font == selected);
        if (font < count)
            cell->setSample(QStringLiteral("AaBbCc 123"),
                            lettering::makeFont(fontNames[font], lettering::regular, 26),
                            displayText(fontNames[font]));
        ++font;
    }
    btnScrollUp->setEnabled(page > 0);
    // The loop has left font one past the last cell. With 70 fonts page 1 ends at 64, so more
    // follow; page 2 ends at 96.
    btnScrollDown->setEnabled(font < count);
    lblSelectedFont->setText(displayText(fontNames[selected]));
}

void frmFontSelect::accept() {
    chosenFont = selected;
    unload();
}
