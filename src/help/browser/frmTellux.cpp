/*
 * The main constructor builds a bar of category tabs above a stack of three views (entries, tips
 * and a developer menu), and selectCategory decides which one is in front and fills it. The second
 * constructor makes just a title, a close button and the entry view, so the tabs, tool buttons and
 * tip controls stay null there. A choice is left in the public fields screenResult, chosenPage and
 * menuItem before unload closes the form, for the caller to read afterwards. The chosen category
 * is also written to a small file, from which the next main index starts when it is given no
 * category.
 */
#include "help/browser/frmTellux.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/program/developerSettings.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/browser/EntryViews.h"
#include "help/browser/frmMakeATip.h"
#include "help/browser/Telluxproperties.h"
#include "help/browser/userTips.h"
#include "help/documents/HelpDocument.h"
#include "help/documents/helpFolders.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/documents/TelluxLineItem.h"
#include "help/panel/helpControls.h"
#include "online/analytics/Analytics.h"
#include "online/updates/frmFileDownload.h"
#include "platform/processes.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/input/frmKeyBoard.h"
#include "ui/launchers.h"
#include "ui/MonitorManager.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/Veil.h"

#include <QBoxLayout>
#include <QHeaderView>
#include <QLabel>
#include <QScrollArea>
#include <QTreeWidget>

using ContextHelpManager::TelluxPath;
using helpControls::button;

namespace {

// Indexed by Category, so the order must follow that enum. The words also serve as the
// constructor's category argument and as the part after "@@" in screenResult. The position is what
// the last-filter file stores: reordering would give saved numbers another meaning.
constexpr std::string_view categoryWords[] = {"help",   "tutorial",  "tip",      "project",
                                              "videos", "developer", "designers"};
// In the order of Category as well, which is not the order of the tabs in makeBar.
constexpr std::string_view categoryCaptions[] = {"Help",   "Tutorials", "Tips",     "Projects",
                                                 "Videos", "Developer", "Designers"};

std::string lastFilterFile() {
    return Defines::installed(R"(supt\auxfiles\lastFilter.txt)");
}

// Shows the formatted properties of one entry. Plain text keeps markup in them from being
// rendered, and the fixed-width font keeps padded columns in line.
class frmTelluxProperties : public Form {
  public:
    explicit frmTelluxProperties(std::string_view entry) : Form("frmTelluxProperties", "Wizard Properties") {
        auto* lblProperties = new QLabel(displayText(TelluxLineItem().getFormattedList(entry)));
        lblProperties->setTextFormat(Qt::PlainText);
        lblProperties->setStyleSheet(QStringLiteral("font-family: monospace;"));
        QVBoxLayout* const page = dialogPage(*this);
        page->addWidget(lblProperties);
        page->addLayout(answerRow({button("OK", {}, [this] { unload(); })}));
    }
};

}  // namespace

// The views and the bar must exist before selectCategory runs at the end, because it uses the
// tabs, the stack and both tool buttons. An empty buttonList leaves out the menu column.
frmTellux::frmTellux(std::string_view buttonList, std::string_view majorContext,
                     std::string_view firstCategory)
    : Form("frmTellux", "Index Viewer"), fraViews(new QStackedWidget) {
    needsNoTitle(*this);
    MonitorManager::growWithMonitor(*this, {1264, 760});
    // A braced list is evaluated from left to right, so the entries become view 0, the tips 1 and
    // the developer menu 2. selectCategory relies on these numbers.
    for (QWidget* view : std::initializer_list<QWidget*>{makeItems(), makeTips(), makeDeveloperMenu()})
        fraViews->addWidget(view);
    fraItems->majorContext = majorContext;
    auto* body = new QHBoxLayout;
    body->setSpacing(16);
    body->addWidget(fraViews, 1);
    if (!buttonList.empty()) body->addWidget(makeMenuButtons(buttonList));
    auto* page = new QVBoxLayout(this);
    page->setSpacing(16);
    page->addLayout(makeBar());
    page->addLayout(body, 1);

    // "tip" gives 2. An unknown word gives 7, one past the end, which the range check below turns
    // into help.
    auto first = std::ranges::find(categoryWords, firstCategory) - std::begin(categoryWords);
    if (firstCategory.empty())
        first = numbers::toInt(xmiUtils::getTag(fileManager::readTextFile(lastFilterFile()), "LASTFILTER"));
    // The stored number may be out of range, or its tab may be hidden by now. isHidden is asked
    // since isVisible would be false for every tab while the form itself is not yet shown.
    const bool isOffered = first >= 0 && first < std::ssize(lblFilter) && !lblFilter.at(first)->isHidden();
    selectCategory(isOffered ? static_cast<Category>(first) : help);
}

frmTellux::frmTellux(const HelpDocument& document) : Form("frmTellux", "Index Viewer") {
    MonitorManager::growWithMonitor(*this, {1040, 720});
    auto* lblTitle = new QLabel(displayText(document.title()));
    lblTitle->setTextFormat(Qt::PlainText);
    setLook(lblTitle, "title");
    auto* bar = new QHBoxLayout;
    bar->addWidget(lblTitle, 1);
    bar->addWidget(makeExit());
    auto* page = new QVBoxLayout(this);
    page->addLayout(bar);
    page->addWidget(makeItems(), 1);
    fraItems->setEntries(browserEntries::pagesOf(document));
}

// Controls

PictureButton* frmTellux::makeExit() {
    return button("Close", R"(MsgBoxImages\Close)", [this] { unload(); });
}

// Also sets fraItems, which both constructors use right after this call.
EntryViews* frmTellux::makeItems() {
    return fraItems =
               new EntryViews([this](const BrowserEntry& entry) { chooseItem(entry); },
                              [](const BrowserEntry& entry) { frmTelluxProperties(entry.name).showModal(); });
}

QLayout* frmTellux::makeBar() {
    auto* bar = new QHBoxLayout;
    auto* tabs = new QHBoxLayout;
    tabs->setSpacing(0);
    bar->addLayout(tabs);
    // This is the order on the screen. The buttons are stored under their Category value, so
    // lblFilter can be indexed by category whatever the order here.
    for (const Category one : {help, tutorial, tip, videos, project, designers, developer}) {
        PictureButton* const tab = button(categoryCaptions[one], {}, [this, one] { selectCategory(one); });
        // The bar has not been installed on the form yet. Without a parent the tab would be a
        // window of its own, and setVisible(true) below would open it separately.
        tab->setParent(this);
        tab->setCheckable(true);
        // Development mode adds a seventh tab, so each is narrower: seven at 88 need 616, six at
        // 112 need 672.
        tab->setMinimumWidth(developerSettings::state.developmentMode ? 88 : 112);
        setLook(tab, "tab");
        tabs->addWidget(lblFilter.at(one) = tab);
    }
    lblFilter[project]->setVisible(TelluxHandlerNew::isDocTypePresent("PROJECT"));
    lblFilter[developer]->setVisible(developerSettings::state.developmentMode);

    // Made without caption or picture, which showSettings supplies. Selecting the same category
    // again fetches its entries anew after the filter has changed.
    btnShowSelected = button({}, {}, [this] {
        Telluxproperties::toggleFilter();
        selectCategory(category);
    });
    // The view changes how the entries are drawn, not which ones there are, so nothing is loaded
    // again.
    btnView = button({}, {}, [this] {
        Telluxproperties::toggleView();
        showSettings();
    });
    bar->addStretch();
    for (PictureButton* tool :
         {btnShowSelected, btnView, button("Search", "toolbar-search", [this] { search(); }), makeExit()})
        bar->addWidget(tool);
    return bar;
}

QWidget* frmTellux::makeMenuButtons(std::string_view buttonList) {
    auto* column = new QVBoxLayout(new QWidget);
    column->setContentsMargins({});
    column->setSpacing(0);
    for (const std::string_view item : text::split(buttonList, ",")) {
        const std::string_view caption = item == "Help Topics" ? "Help Files"
                                         : item == "Tutorials" ? "Tutorial Files"
                                                               : item;
        // Picture and action go by the entry's own name, not by the caption: "Help Topics" reads
        // "Help Files" but still runs as "Help Topics". The handler holds its own string, because
        // the view into buttonList may be dangling by the time of a click.
        auto* btnMenu = button(caption, R"(Combos\)" + std::string(item),
                               [this, entry = std::string(item)] { runMenuItem(entry); });
        btnMenu->isListed = true;
        btnMenu->setFixedHeight(44);
        setLook(btnMenu, "tool");
        column->addWidget(btnMenu);
    }
    column->addStretch();
    auto* menu = new QScrollArea;
    menu->setFrameShape(QFrame::NoFrame);
    menu->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    menu->setWidgetResizable(true);
    menu->setWidget(column->parentWidget());
    constexpr int withoutScrolling = 15, scrollBar = 32;
    // The count includes the stretch at the end, hence the minus one. Fifteen entries of height 44
    // take 660 and get no extra width; a sixteenth adds 32 for the scroll bar.
    menu->setFixedWidth(column->sizeHint().width() + 16 +
                        (column->count() - 1 > withoutScrolling ? scrollBar : 0));
    return menu;
}

QWidget* frmTellux::makeTips() {
    lstTips = new QTreeWidget;
    lstTips->setRootIsDecorated(false);
    lstTips->setHeaderLabels({displayText("Tip"), displayText("Link")});
    lstTips->header()->setSectionResizeMode(QHeaderView::Stretch);
    // A click on the link column opens the web site and leaves the browser open. Elsewhere, or on
    // a tip without an address, it chooses the tip and closes the form.
    connect(lstTips, &QTreeWidget::itemClicked, this, [this](const QTreeWidgetItem* row, int column) {
        const std::string url = storedText(row->data(1, Qt::UserRole).toString());
        if (column == 1 && !url.empty()) return Utils::openWebLink(url);
        screenResult = row->data(0, Qt::UserRole).toByteArray().toStdString() + "@@tip";
        unload();
    });
    auto* empty = new QLabel(displayText("There are no available items."));
    empty->setAlignment(Qt::AlignCenter);
    setLook(lblNoTips = empty, "first step");
    PictureButton* const btnMake = button("Make a Tip", R"(MsgBoxImages\pencil)", [this] {
        Analytics::add("HELPBUTTON:make a tip");
        frmMakeATip().showModal();
        // Read again whether or not a tip was saved, since the dialog returns nothing to tell.
        loadTips();
    });
    setLook(btnMake, "primary");

    auto* column = new QVBoxLayout(new QWidget);
    column->setContentsMargins({});
    column->addWidget(lstTips, 1);
    column->addWidget(lblNoTips, 1);
    column->addWidget(btnMake, 0, Qt::AlignRight);
    return column->parentWidget();
}

QWidget* frmTellux::makeDeveloperMenu() {
    auto* heading = new QLabel(displayText("Tellux Developer Menu"));
    setLook(heading, "heading");
    // The browser closes only when the program has started; otherwise it stays open behind the
    // message.
    const auto startMaker = [this] {
        if (platform::startProgram(TelluxPath(R"(TelluxMaker\TelluxMaker.exe)"))) {
            unload();
        } else {
            TsUtilities::tsMessageBox("", "Tellux Maker is not installed.", "OK");
        }
    };
    auto* column = new QVBoxLayout(new QWidget);
    column->setAlignment(Qt::AlignCenter);
    column->addWidget(heading);
    column->addWidget(button("Tellux Maker", {}, startMaker));
    column->addWidget(button("Test Drive", {}, [this] { testDrive(); }));
    return column->parentWidget();
}

// Showing

void frmTellux::selectCategory(Category chosen) {
    // A click toggles a checkable button. Setting every tab again keeps the current one pressed
    // when it is clicked twice.
    for (PictureButton* tab : lblFilter)
        tab->setChecked(tab == lblFilter.at(chosen));
    fraViews->setCurrentIndex(chosen == developer ? 2 : chosen == tip ? 1 : 0);
    if (chosen != developer) {
        category = chosen;
        if (chosen == tip) {
            loadTips();
        } else {
            fraItems->setEntries(browserEntries::ofCategory(categoryWords[chosen]));
        }
        fileManager::updateTextFile(lastFilterFile(),
                                    xmiUtils::makeTag(numbers::toText(int{chosen}), "LASTFILTER"));
    }
    // Must come last, because it reads both the view in front and the category.
    showSettings();
}

// Brings both tool buttons and the entry view in line with the saved settings. The captions name
// the mode in force, not the one that a click would bring.
void frmTellux::showSettings() {
    // Indexed by filterMode, so the order must match that enum.
    constexpr std::pair<std::string_view, std::string_view> filters[] = {
        {"Show ALL", R"(tellux\showALL)"},
        {"Show TELLUXs (Pages)", R"(tellux\showTELLUX)"},
        {"Show PDFs", R"(tellux\showPDF)"}};
    const auto& settings = Telluxproperties::state;
    const auto& [caption, picture] = filters[static_cast<int>(settings.filterMode)];
    const bool showsItems = fraViews->currentWidget() == fraItems;
    btnShowSelected->setText(displayText(caption));
    ImageLoader::loadPic(*btnShowSelected, picture);
    btnShowSelected->setVisible(showsItems && (category == help || category == tutorial));
    btnView->setText(displayText(settings.isList ? "List" : "Icons"));
    ImageLoader::loadPic(*btnView, settings.isList ? R"(tellux\viewlist)" : R"(tellux\viewicons)");
    btnView->setVisible(showsItems);
    fraItems->setList(settings.isList);
}

void frmTellux::loadTips() {
    lstTips->clear();
    for (const userTips::Tip& one : userTips::all()) {
        auto* row = new QTreeWidgetItem(lstTips, {displayText(one.title), displayText(one.link)});
        // The title is kept as bytes beside its caption, so that screenResult receives the stored
        // title and not the text prepared for display.
        row->setData(0, Qt::UserRole, QByteArray::fromStdString(one.title));
        row->setData(1, Qt::UserRole, displayText(one.url));
        row->setForeground(1, palette().link());
    }
    lstTips->setVisible(lstTips->topLevelItemCount() > 0);
    // isHidden reports what was set on the line above. isVisible would also be false while the
    // form is not yet shown or another view is in front.
    lblNoTips->setVisible(lstTips->isHidden());
}

// Puts the entry view in front with no tab pressed, then refills it from the keyboard's callback.
// The category keeps its value meanwhile.
void frmTellux::search() {
    for (PictureButton* tab : lblFilter)
        tab->setChecked(false);
    fraViews->setCurrentWidget(fraItems);
    showSettings();
    const auto updateFilter = [this](const std::string& typed) {
        fraItems->setEntries(browserEntries::matching(typed));
    };
    // Fills the list for an empty search first, so that the former category's entries do not
    // linger until something is typed.
    updateFilter({});
    frmKeyBoard keyboard({}, "Search", updateFilter);
    Veil::keepBackInSight(keyboard);
    keyboard.showModal();
}

// Choosing

void frmTellux::chooseItem(const BrowserEntry& entry) {
    Analytics::add("HELPDOC:" + entry.name);
    if (entry.online) {
        HelpManager::openPDF(*entry.online, frmFileDownload::fetch);
    } else {
        chosenPage = entry.page;
        screenResult = entry.name + "@@" + std::string(categoryWords[category]);
    }
    unload();
}

// The two entries that have a tab here just switch to it. The others are left in menuItem for the
// caller to run once the form has closed.
void frmTellux::runMenuItem(const std::string& item) {
    Analytics::add("HELPBUTTON:" + item);
    if (item == "Help Topics" || item == "Tutorials")
        return selectCategory(item == "Tutorials" ? tutorial : help);
    menuItem = item;
    unload();
}

void frmTellux::testDrive() {
    const std::string source = TelluxPath(R"(TelluxMaker\TestDrive\)");
    // The index must yield at least one page before anything is copied, so an absent or empty test
    // document does not touch the active one. "TESTDRIVE" is reported only after a successful
    // copy.
    if (!HelpDocument::fromText(fileManager::readTextFile(source + "index.txt")).pages.empty() &&
        fileManager::copyFolderFiles(source, TelluxHandlerNew::getFolderpath("ACTIVEDOC"), true)) {
        screenResult = "TESTDRIVE";
    } else {
        TsUtilities::tsMessageBox("", "There is no document to try, or it could not be copied:\r\n" + source,
                                  "OK");
    }
    unload();
}
