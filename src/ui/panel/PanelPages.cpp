/*
 * Holds pages that each consist of a panel in its own scroll area and a tab button, and shows one
 * at a time. add() appends to the page list and to the stack in step, so an index in one is valid
 * in the other; showPage() and current() rely on this. The tabs are laid out anew whenever a page
 * is added or its offer changes. Only a click on a tab sends turnedTo(), not a call of showPage().
 */
#include "ui/panel/PanelPages.h"

#include "ui/ImageLoader.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>
#include <QScrollArea>
#include <QStackedWidget>

#include <algorithm>

namespace {

constexpr int mostInRow = 5;

}  // namespace

PanelPages::PanelPages(QWidget* parent) : QWidget(parent), tabs(new QGridLayout), stack(new QStackedWidget) {
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addLayout(tabs);
    column->addWidget(stack, 1);
}

Panel* PanelPages::add(std::string_view caption, std::string_view picture) {
    auto* panel = new Panel;
    panel->layout()->setContentsMargins(16, 8, 16, 8);
    auto* area = new QScrollArea;
    area->setFrameShape(QFrame::NoFrame);
    area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area->setWidgetResizable(true);
    area->setWidget(panel);
    stack->addWidget(area);

    auto* tab = new PictureButton(caption, this);
    ImageLoader::loadPic(*tab, picture);
    setLook(tab, "tab");
    tab->setFixedHeight(tab->hasPicture() ? 76 : 56);
    tab->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    tab->setCheckable(true);
    tab->setChecked(pages.empty());
    connect(tab, &PictureButton::clicked, this, [this, panel] {
        // The click has already flipped the checkable tab, even that of the page on show;
        // showPage() sets all the marks right again.
        showPage(panel);
        Q_EMIT turnedTo(panel);
    });
    pages.push_back({panel, tab, !caption.empty()});
    placeTabs();
    return panel;
}

void PanelPages::showPage(const Panel* page) {
    const auto found = std::ranges::find(pages, page, &Page::panel);
    if (found == pages.end()) return;
    stack->setCurrentIndex(static_cast<int>(found - pages.begin()));
    for (const Page& each : pages)
        each.tab->setChecked(each.panel == page);
}

Panel* PanelPages::current() const {
    return pages.empty() ? nullptr : pages.at(static_cast<std::size_t>(stack->currentIndex())).panel;
}

void PanelPages::setOffered(const Panel* page, bool isOffered) {
    const auto found = std::ranges::find(pages, page, &Page::panel);
    if (found == pages.end() || found->isOffered == isOffered) return;
    found->isOffered = isOffered;
    placeTabs();
    const auto first = std::ranges::find(pages, true, &Page::isOffered);
    // If the page on show loses its tab, the first page still offered replaces it. If none is
    // left, the page stays.
    if (!isOffered && page == current() && first != pages.end()) showPage(first->panel);
}

void PanelPages::placeTabs() {
    const int count = static_cast<int>(std::ranges::count(pages, true, &Page::isOffered));
    // Spreads the tabs evenly over as few rows as possible: 6 tabs give 2 rows of 3, and 7 give
    // rows of 4 and 3. At least one row is counted, since the next line divides by it.
    const int rows = std::max(1, (count + mostInRow - 1) / mostInRow);
    const int columns = (count + rows - 1) / rows;
    int place = 0;
    for (const Page& page : pages) {
        tabs->removeWidget(page.tab);
        // A single tab would offer no choice, so it is hidden.
        const bool hasTab = page.isOffered && count > 1;
        if (hasTab) tabs->addWidget(page.tab, place / columns, place % columns);
        page.tab->setVisible(hasTab);
        place += hasTab;
    }
    // Columns that an earlier, wider arrangement used must lose their stretch, or they would still
    // take up room.
    for (int column = 0; column < mostInRow; ++column)
        tabs->setColumnStretch(column, column < columns);
}
