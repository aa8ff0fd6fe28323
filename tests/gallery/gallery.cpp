/*
 * Builds the gallery window, a set of tabs with sample controls in their ordinary, checked and
 * disabled states, and a small question dialog. The constructor of the window calls one builder
 * for each page, and each builder returns a new widget without a parent that the tab widget then
 * takes over. The helpers at the top return what they were given or made, so that calls can be
 * nested within a single row. Answers from ask() and from the Windows page end up in the same
 * label at the top.
 */
#include "gallery/gallery.h"

#include "gallery/windows.h"
#include "ui/MyColors.h"
#include "ui/touchStyle.h"
#include "ui/zoom/ZoomView.h"

#include <QtWidgets>

namespace {

// Returns the same pointer with its own type, so it can wrap a new control in place or be nested
// around looking().
template <typename Control>
Control* disabled(Control* control) {
    control->setEnabled(false);
    return control;
}

// Takes the look first, so that it can be read before the control when calls are nested.
template <typename Control>
Control* looking(const char* look, Control* control) {
    setLook(control, look);
    return control;
}

// Derives three picture names from one: "undo" also asks for "undo-hit" and "undo-dis".
PictureButton* picture(std::string_view caption, const std::string& name, QSize size = {}) {
    auto* button = new PictureButton(caption);
    button->setPictures(name, name + "-hit", name + "-dis");
    // A default QSize is -1 by -1 and thus not valid, which leaves the button to find its own
    // size.
    if (size.isValid()) button->setFixedSize(size);
    return button;
}

// Without a look the label keeps its default style.
QLabel* label(std::string_view text, const char* look = nullptr) {
    auto* result = new QLabel(displayText(text));
    if (look) setLook(result, look);
    return result;
}

// Places the controls from left to right and keeps them there with a stretch at the end. The
// layout has no parent yet; the caller must add it to another layout, which then owns it. What is
// added to the returned row later comes after the stretch, at the right edge.
template <typename... Controls>
QHBoxLayout* row(Controls*... controls) {
    auto* layout = new QHBoxLayout;
    (layout->addWidget(controls), ...);
    layout->addStretch();
    return layout;
}

}  // namespace

frmGalleryDialog::frmGalleryDialog() : Form("frmGalleryDialog", "Save File") {
    auto* page = new QVBoxLayout(this);
    page->setSpacing(24);
    page->addWidget(lblQuestion);
    auto* answers = new QHBoxLayout;
    // The stretch comes first here, so the answers stand at the right.
    answers->addStretch();
    for (PictureButton* button : btnAnswer)
        answers->addWidget(button);
    page->addLayout(answers);
    setLook(btnAnswer[0], "primary");
    // The index is the place of the button in the array, so 1 stores the text of "No". The answer
    // is stored before unload(), so it is in place when the dialog closes.
    btnAnswer.on(&PictureButton::clicked, [this](int index) {
        answer = btnAnswer[index]->text();
        unload();
    });
}

// A close by the person counts as "Cancel", whatever was stored before. Other ways of closing keep
// the answer that the button has set. It does not hold the dialog open in either case.
bool frmGalleryDialog::mayClose(Closer closer) {
    if (closer == Closer::person) answer = QStringLiteral("Cancel");
    return true;
}

frmGallery::frmGallery() : Form("frmGallery", "Gallery") {
    auto* page = new QVBoxLayout(this);
    auto* top = row(label("Gallery", "title"), lblAnswer);
    // Added after the stretch of row(), which puts Exit at the far right of the top line.
    top->addWidget(btnExit);
    page->addLayout(top);
    auto* tabs = new QTabWidget;
    tabs->addTab(buttonsPage(), QStringLiteral("Buttons"));
    tabs->addTab(fieldsPage(), QStringLiteral("Fields"));
    tabs->addTab(listsPage(), QStringLiteral("Lists"));
    tabs->addTab(amountsPage(), QStringLiteral("Amounts"));
    tabs->addTab(drawingPage(), QStringLiteral("Drawing"));
    tabs->addTab(windowsPage(lblAnswer), QStringLiteral("Windows"));
    // addTab() returns the index of the new tab, which is needed at once to disable it.
    tabs->setTabEnabled(tabs->addTab(new QWidget, QStringLiteral("Disabled")), false);
    page->addWidget(tabs);
    connect(btnExit, &PictureButton::clicked, this, &Form::unload);
}

// Ends the event loop, so that exec() in main() returns 0.
void frmGallery::onUnload() {
    QCoreApplication::exit();
}

// The dialog lives on the stack, so its answer has to be copied to the label before this method
// returns.
void frmGallery::ask() {
    frmGalleryDialog dialog;
    dialog.showModal();
    lblAnswer->setText(dialog.answer);
}

QWidget* frmGallery::buttonsPage() {
    auto* page = new QWidget;
    auto* rows = new QVBoxLayout(page);
    auto* question = looking("primary", new PictureButton("Ask something"));
    connect(question, &PictureButton::clicked, this, &frmGallery::ask);
    rows->addLayout(row(question, new PictureButton("Ordinary"),
                        looking("warning", new PictureButton("Delete All")),
                        looking("plain", new PictureButton("Show Pattern Information"))));
    auto* checked = new PictureButton("Checked");
    // Must come before setChecked(), which a Qt button ignores while it is not checkable.
    checked->setCheckable(true);
    checked->setChecked(true);
    rows->addLayout(row(checked, disabled(new PictureButton("Disabled")),
                        disabled(looking("primary", new PictureButton("Disabled"))),
                        disabled(looking("warning", new PictureButton("Disabled")))));

    auto* choice = picture("Chosen", "zoom");
    choice->setCheckable(true);
    choice->setChecked(true);
    rows->addLayout(row(picture("Undo", "undo"), picture("Save Quilt", "save"), picture("Zoom", "zoom"),
                        disabled(picture("Undo", "undo")), picture("Sew as Single Pattern", "sew"), choice,
                        picture("", "zoom")));
    rows->addLayout(row(picture("Missing", "missing"), picture("Old skin", "skin"),
                        disabled(picture("Old skin", "skin"))));

    rows->addWidget(label("Captions in places that are given", "heading"));
    // A fixed size keeps the layout from widening a button for its caption, so each caption has to
    // cope with the space given, down to a height of 44.
    rows->addLayout(row(picture("Place and Rotate the Pattern", "sew", {120, 96}),
                        picture("Multi-Pattern Placement", "sew", {96, 96}),
                        picture("Characterization of the whole quilt and its borders", "sew", {112, 96}),
                        picture("Undo", "undo", {120, 44}), picture("Undo", "undo", {160, 160}),
                        picture("A long caption that cannot fit in here at all", "none", {160, 44})));
    rows->addStretch();
    // The margins are left, top, right and bottom, so just a gap of 16 below the tabs remains.
    page->layout()->setContentsMargins(0, 16, 0, 0);
    return page;
}

QWidget* frmGallery::fieldsPage() {
    auto* page = new QWidget;
    auto* grid = new QGridLayout(page);
    auto* name = new QLineEdit;
    name->setPlaceholderText(QStringLiteral("Name of the quilt"));
    auto* fixed = new QLineEdit(QStringLiteral("Read only"));
    fixed->setReadOnly(true);
    // Makes a new box at each call, since a widget can stand in one place only and the row needs
    // an enabled and a disabled one.
    const auto box = [] {
        auto* result = new QComboBox;
        result->addItems(
            {QStringLiteral("Four Points"), QStringLiteral("One Point"), QStringLiteral("Triangle")});
        return result;
    };
    const auto spin = [](int value) {
        auto* result = new QSpinBox;
        // Set before the value, because setValue() clamps to the range in force at that moment.
        result->setRange(1, 20);
        result->setValue(value);
        return result;
    };
    auto* notes =
        new QTextEdit(QStringLiteral("Notes about the quilt.\nThey can be long, and then they scroll."));
    int line = 0;
    // Adds one line to the grid: the caption in column 0, the controls in columns 1 and 2. The
    // counter is captured by reference and moves on with each call, so the order of the calls is
    // the order on the screen.
    const auto add = [grid, &line](const char* text, QWidget* first, QWidget* second = nullptr) {
        grid->addWidget(label(text), line, 0);
        grid->addWidget(first, line, 1);
        if (second) grid->addWidget(second, line, 2);
        ++line;
    };
    add("Name", name, new QLineEdit(QStringLiteral("Spring Meadow")));
    add("Read only, disabled", fixed, disabled(new QLineEdit(QStringLiteral("Disabled"))));
    add("Placement", box(), disabled(box()));
    add("Rows", spin(5), disabled(spin(3)));
    notes->setMaximumHeight(160);
    add("Notes", notes);
    auto* ticks = new QGroupBox(QStringLiteral("Preferences"));
    auto* ticksRows = new QVBoxLayout(ticks);
    auto* on = new QCheckBox(QStringLiteral("Show Safe Area"));
    on->setChecked(true);
    auto* onDisabled = disabled(new QCheckBox(QStringLiteral("Not available now")));
    onDisabled->setChecked(true);
    for (QWidget* tick :
         {static_cast<QWidget*>(on), static_cast<QWidget*>(new QCheckBox(QStringLiteral("Sew Thru Clipped"))),
          static_cast<QWidget*>(onDisabled)})
        ticksRows->addWidget(tick);
    auto* choices = new QGroupBox(QStringLiteral("Handles"));
    auto* choicesRows = new QVBoxLayout(choices);
    for (const char* text : {"Small", "Medium", "Large"})
        choicesRows->addWidget(new QRadioButton(displayText(text)));
    // The layout hands out plain QWidget pointers, which have no setChecked(), so the state is set
    // through the Qt property. Item 1 is "Medium" and item 2, disabled below, is "Large".
    choicesRows->itemAt(1)->widget()->setProperty("checked", true);
    choicesRows->itemAt(2)->widget()->setEnabled(false);
    auto* groups = new QVBoxLayout;
    groups->addWidget(ticks);
    groups->addWidget(choices);
    groups->addStretch();
    // Column 3, beside the fields, over rows 0 to 5. The five calls of add() fill rows 0 to 4, and
    // row 5 takes the spare height through its stretch. Another call of add() would need both
    // numbers raised.
    grid->addLayout(groups, 0, 3, 6, 1);
    grid->setColumnMinimumWidth(3, 280);
    grid->setRowStretch(5, 1);
    page->layout()->setContentsMargins(0, 16, 0, 0);
    return page;
}

QWidget* frmGallery::listsPage() {
    auto* page = new QWidget;
    auto* columns = new QHBoxLayout(page);
    auto* list = new QListWidget;
    for (int i = 1; i <= 30; ++i)
        list->addItem(QStringLiteral("Pattern %1").arg(i));
    // Rows count from 0, so this selects "Pattern 2".
    list->setCurrentRow(1);
    auto* table = new QTableWidget(20, 6);
    table->setHorizontalHeaderLabels({QStringLiteral("Row"), QStringLiteral("Pattern"),
                                      QStringLiteral("Width"), QStringLiteral("Height"),
                                      QStringLiteral("Repeats"), QStringLiteral("Flips")});
    // Fills 20 rows of 6 cells from one counter: 13 goes to row 2, column 1, and the last, 119, to
    // row 19, column 5.
    for (int i = 0; i < 120; ++i)
        table->setItem(i / 6, i % 6, new QTableWidgetItem(QString::number(i)));
    table->verticalHeader()->hide();
    table->setSelectionBehavior(QAbstractItemView::SelectRows);
    // The third row, with the cells 12 to 17.
    table->selectRow(2);
    auto* off = new QListWidget;
    off->addItems({QStringLiteral("Disabled"), QStringLiteral("list")});
    // The stretch factors share the width 2 to 4 to 1, so the table gets the most.
    columns->addWidget(list, 2);
    columns->addWidget(table, 4);
    columns->addWidget(disabled(off), 1);
    page->layout()->setContentsMargins(0, 16, 0, 0);
    return page;
}

QWidget* frmGallery::amountsPage() {
    auto* page = new QWidget;
    auto* rows = new QVBoxLayout(page);
    const auto slider = [] {
        auto* result = new QSlider(Qt::Horizontal);
        result->setValue(40);
        return result;
    };
    auto* moved = slider();
    auto* progress = new QProgressBar;
    // Set by hand, because the slider got its value before the connection and will not report it
    // again. From then on the bar follows the slider, up to 99, the default maximum of a QSlider.
    progress->setValue(40);
    connect(moved, &QSlider::valueChanged, progress, &QProgressBar::setValue);
    rows->addWidget(moved);
    rows->addWidget(disabled(slider()));
    rows->addWidget(progress);
    auto* card = looking("card", new QFrame);
    auto* cardRows = new QVBoxLayout(card);
    cardRows->addWidget(label("Zone 2 of 6", "heading"));
    cardRows->addWidget(label("Move the fabric until the marks meet.", "hint"));
    rows->addWidget(card);
    auto* warning = label("The safe area must be properly set to continue.", "warning");
    rows->addWidget(warning);
    auto* menuButton = new QPushButton(QStringLiteral("Menu"));
    // The button is the parent because setMenu() does not take ownership of the menu.
    auto* menu = new QMenu(menuButton);
    for (const char* text : {"Open Quilt", "Save Quilt", "Print"})
        menu->addAction(displayText(text));
    menu->addSeparator();
    menu->addAction(QStringLiteral("Not now"))->setEnabled(false);
    // addMenu() returns the submenu, so the last action lands in that and not in the main menu.
    menu->addMenu(QStringLiteral("More"))->addAction(QStringLiteral("Copyright Information"));
    menuButton->setMenu(menu);
    menuButton->setToolTip(QStringLiteral("Opens the quilt's menu"));
    rows->addLayout(row(menuButton));
    rows->addStretch();
    page->layout()->setContentsMargins(0, 16, 0, 0);
    return page;
}

/// A design as large as the largest that people sew.
QWidget* frmGallery::drawingPage() {
    auto* page = new QWidget;
    auto* rows = new QVBoxLayout(page);
    auto* view = new ZoomView;
    rows->addWidget(view->zoomBar(), 0, Qt::AlignHCenter);
    rows->addWidget(view, 1);
    std::vector<platform::Line> lines;
    // A slow swing carries small circles across the area. In x the line stays within 21 ± 20, so
    // from 1 to 41, and in y within 6 ± 5.5, so from 0.5 to 11.5. Both fit the 42 by 12 given to
    // loadDims(). A circle takes about 57 lines, 2π / 0.11.
    const auto x = [](int i) { return 21 + 19 * std::sin(0.0007F * i) + std::sin(0.11F * i); };
    const auto y = [](int i) { return 6 + 4.5F * std::sin(0.0011F * i) + std::cos(0.11F * i); };
    for (int i = 0; i < 500'000; ++i)
        lines.push_back({x(i), y(i), x(i + 1), y(i + 1)});
    // The lines are captured by value, since the local vector is gone once the page is built. With
    // the view as context, the connection ends when the view is destroyed.
    connect(view, &ZoomView::viewChanged, view,
            [view, lines] { view->picture().drawLines(lines, MyColors::blue(80)); });
    view->loadDims(0, 0, 42, 12);
    page->layout()->setContentsMargins(0, 16, 0, 0);
    return page;
}
