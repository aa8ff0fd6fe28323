#include "help/browser/EntryViews.h"

#include "help/browser/Telluxproperties.h"
#include "help/panel/helpControls.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QGridLayout>
#include <QListWidget>
#include <QTimer>

namespace {

constexpr int inRow = 6, onPage = 18;

}  // namespace

/// A picture with its caption.
class EntryCell : public QPushButton {
  public:
    EntryCell() {
        setLook(this, "tile");
        setCheckable(true);
        QSizePolicy policy(QSizePolicy::Ignored, QSizePolicy::Ignored);
        policy.setRetainSizeWhenHidden(true);
        setSizePolicy(policy);
        caption->setAlignment(Qt::AlignHCenter | Qt::AlignTop);
        caption->setTextFormat(Qt::PlainText);
        caption->setFixedHeight(52);
        auto* column = new QVBoxLayout(this);
        column->setContentsMargins(6, 12, 6, 6);
        column->addWidget(picture, 1);
        column->addWidget(caption);
        for (QWidget* part : findChildren<QWidget*>())
            part->setAttribute(Qt::WA_TransparentForMouseEvents);
    }

    void display(const BrowserEntry& shown) {
        entry = shown;
        setAccessibleName(displayText(entry.caption));
        caption->setText(accessibleName());
        QFont letters = font();
        letters.setUnderline(entry.leadsElsewhere);
        caption->setFont(letters);
        picture->load(entry.picture);
    }

    BrowserEntry entry;

  private:
    void nextCheckState() override {}

    HelpPicture* picture = new HelpPicture(HelpPicture::Fit::shrunk);
    FittedLabel* caption = new FittedLabel;
};

EntryViews::EntryViews(Handler onChosen, Handler onHeld)
    : chosen(std::move(onChosen)), held(std::move(onHeld)) {
    auto* lblEmpty = new QLabel(displayText("There are no available items."));
    lblEmpty->setAlignment(Qt::AlignCenter);
    setLook(lblEmpty, "first step");
    for (QWidget* view : std::initializer_list<QWidget*>{makeIcons(), makeList(), lblEmpty})
        addWidget(view);
}

EntryCell* EntryViews::makeCell() {
    auto* cell = new EntryCell;
    const auto hold = [this, cell] {
        cell->setDown(false);
        held(BrowserEntry(cell->entry));
    };
    auto* longPress = new QTimer(cell);
    longPress->setSingleShot(true);
    longPress->setInterval(1000);
    longPress->callOnTimeout(cell, [cell, hold] {
        if (cell->isDown()) hold();  // not if the finger has begun to scroll
    });
    cell->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(cell, &QWidget::customContextMenuRequested, this, hold);
    connect(cell, &QPushButton::pressed, longPress, qOverload<>(&QTimer::start));
    connect(cell, &QPushButton::released, longPress, &QTimer::stop);
    connect(cell, &QPushButton::clicked, this, [this, cell] { chosen(BrowserEntry(cell->entry)); });
    return cell;
}

QWidget* EntryViews::makeIcons() {
    auto* grid = new QGridLayout;
    for (int i = 0; i < onPage; ++i) {
        grid->addWidget(cells.emplace_back(makeCell()), i / inRow, i % inRow);
        grid->setRowStretch(i / inRow, 1);
        grid->setColumnStretch(i % inRow, 1);
    }
    fraPrevNext = new QWidget;
    lblPage = new QLabel;
    auto* row = new QHBoxLayout(fraPrevNext);
    row->setContentsMargins({});
    row->addStretch();
    row->addWidget(
        helpControls::button("Prev", R"(tellux\up)", [this] { showPage(pageIndex + pageCount() - 1); }));
    row->addWidget(lblPage);
    row->addWidget(helpControls::button("Next", R"(tellux\down)", [this] { showPage(pageIndex + 1); }));
    auto* column = new QVBoxLayout(new QWidget);
    column->setContentsMargins({});
    column->addLayout(grid, 1);
    column->addWidget(fraPrevNext);
    return column->parentWidget();
}

QWidget* EntryViews::makeList() {
    lstFiles = new QListWidget;
    connect(lstFiles, &QListWidget::currentRowChanged, this, &EntryViews::showSelectedFile);
    const auto open = [this] { chosen(BrowserEntry(preview->entry)); };
    connect(lstFiles, &QListWidget::itemClicked, this, [open] {
        if (Telluxproperties::state.opensAtOnce) open();
    });
    btnAccessMode = helpControls::button({}, {}, [this] {
        Telluxproperties::toggleAccess();
        showSelectedFile();
    });
    btnAccessMode->setFixedWidth(232);
    preview = makeCell();
    preview->setFixedHeight(200);
    btnOpen = helpControls::button("Open", R"(MsgBoxImages\open)", open);
    setLook(btnOpen, "primary");

    auto* side = new QVBoxLayout;
    side->addWidget(new QLabel(displayText("Access Mode")));
    side->addWidget(btnAccessMode);
    side->addStretch();
    side->addWidget(preview);
    side->addWidget(btnOpen);
    auto* row = new QHBoxLayout(new QWidget);
    row->setContentsMargins({});
    row->addWidget(lstFiles, 1);
    row->addLayout(side);
    return row->parentWidget();
}

void EntryViews::setEntries(std::vector<BrowserEntry> all) {
    entries = std::move(all);
    lstFiles->clear();
    for (const BrowserEntry& entry : entries)
        lstFiles->addItem(displayText(entry.caption));
    lstFiles->setCurrentRow(0);
    showPage(0);
    setList(showsList);
}

void EntryViews::setList(bool isList) {
    showsList = isList;
    setCurrentIndex(entries.empty() ? 2 : isList ? 1 : 0);
}

int EntryViews::pageCount() const {
    return std::max(1, (static_cast<int>(entries.size()) + onPage - 1) / onPage);
}

void EntryViews::showPage(int index) {
    pageIndex = index % pageCount();
    auto next = static_cast<std::size_t>(pageIndex) * onPage;
    for (EntryCell* cell : cells) {
        cell->setVisible(next < entries.size());
        if (next >= entries.size()) continue;
        cell->display(entries[next++]);
        cell->setChecked(!majorContext.empty() && cell->entry.majorContext == majorContext);
    }
    fraPrevNext->setVisible(pageCount() > 1);
    lblPage->setText(QStringLiteral("%1 / %2").arg(pageIndex + 1).arg(pageCount()));
}

void EntryViews::showSelectedFile() {
    const bool opensAtOnce = Telluxproperties::state.opensAtOnce;
    btnAccessMode->setText(displayText(opensAtOnce ? "1 Click" : "Select and Open"));
    ImageLoader::loadPic(*btnAccessMode,
                         opensAtOnce ? R"(tellux\accessmode1click)" : R"(tellux\accessmodeselect)");
    const auto row = static_cast<std::size_t>(lstFiles->currentRow());
    if (row < entries.size()) preview->display(entries[row]);
    preview->setHidden(opensAtOnce);
    btnOpen->setHidden(opensAtOnce);
}
