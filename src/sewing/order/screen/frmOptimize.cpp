/*
 * Runs the window in which the sewing order is edited. Buttons, fields and taps alter the editor
 * and then call showAll, which brings controls, hint and drawing in line with it. The animation
 * draws the rows by the clock, gathers the breaks to be closed, and hands them to the editor only
 * after the walk. The result stays in the form, where the caller reads table() once the window has
 * closed, provided that optCancelFlag was cleared.
 */
#include "sewing/order/screen/frmOptimize.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/program/runMode.h"
#include "core/text/numbers.h"
#include "help/panel/screenHelp.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/numberTables.h"
#include "platform/files.h"
#include "sewing/order/screen/OrderView.h"
#include "ui/DesignFrame.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"

#include <QScopedValueRollback>

#include <algorithm>

using namespace sewingOrder;

// The view keeps a reference to the editor, which is declared before it and therefore exists by
// then.
frmOptimize::frmOptimize(std::vector<Row> rows, Options options)
    : Form("frmOptimize", "Optimization"),
      editor(std::move(rows)),
      offersHelp(options.offersHelp),
      frame(new DesignFrame(*this, "Optimization")),
      view(new OrderView(editor)) {
    frame->showBackAsCancel();
    frame->on(DesignFrame::undo, change([this] { editor.undo(); }));
    frame->on(DesignFrame::redo, change([this] { editor.redo(); }));
    if (options.offersSave) frame->on(DesignFrame::save, [this] { saveAsPattern(); });
    if (runMode::chosen() == runMode::debug) frame->addAction("Table", "log", [this] { showTable(); });
    // Kept in a member because showAll switches it on and off.
    btnReset = frame->addAction("Reset", "toolbar-reset", change([this] { editor.reset(); }));
    frame->onAnswer(
        [this] {
            // The one place that clears the flag. It comes before unload, since the caller looks
            // at it as soon as the window is gone.
            optCancelFlag = false;
            unload();
        },
        "Done");

    // The pages create the fields that showAll fills in, so nothing may call showAll before both
    // are made; onLoad is the first to do so.
    makeOrderPage(*frame->addPage("Order", "toolbar-optimize"));
    makeShowPage(*frame->addPage("Show", "show-numbers"));
    frame->setDrawing(view);
    connect(view, &ZoomView::tapped, this, [this](const PictureBox::Pointer& pointer) {
        if (pointer.button != Qt::LeftButton) return;
        // The hit is worked out at the moment of the tap and not taken from the highlight, which
        // may be older.
        editor.optFlatAction(view->hitAt(pointer));
        showAll();
    });
}

void frmOptimize::makeOrderPage(Panel& page) {
    lblSectNumber = page.add(new NumberField(
        "Next number", {.lower = 1, .step = 1, .decimals = 0, .title = "Enter Section Number"}));
    // The field counts from 1, the editor from 0: entering 5 makes section 4 the current one.
    connect(lblSectNumber, &NumberField::changed, this,
            change([this] { editor.setCurrent(numbers::toInt32(lblSectNumber->value()) - 1); }));
    auto* all = page.addGroup("All sections")->add(new ButtonGrid(3));
    all->add("Auto Reverse", "toolbar-optimize", change([this] { editor.autoReverse(); }));
    all->add("Reverse All", "reverse-all", change([this] { editor.reverseAll(); }));
    all->add("Remove All Trims", "trim", change([this] { editor.removeAll(); }));

    Panel* const animation = page.addGroup("Watch it being sewn");
    lblAnimateSpeed = animation->add(new NumberField(
        "Speed", {.lower = 1, .upper = 5, .step = 1, .decimals = 0, .title = "Animation Speed"}));
    lblAnimateSpeed->setValue(3);
    // Read during the walk, at the end of each section, as well as after it, so switching it off
    // midway also means that no break is removed.
    chkTrimCheck = animation->add(new Switch("Check for Breaks"));
    animation->add(new ButtonGrid(1))->add("Animate", "animate", [this] { animateStitching(); });
}

void frmOptimize::makeShowPage(Panel& page) {
    auto* chkShowNumbers = page.add(new Switch("Show All Numbers"));
    chkShowNumbers->setChecked(true);
    // The switch says the opposite of the flag. The pointer to it is captured by value, as the
    // local variable is gone when the click comes.
    connect(chkShowNumbers, &Switch::clicked, this,
            change([=, this] { editor.currentSectionOnly = !chkShowNumbers->isChecked(); }));
    auto* chkShowTrims = page.add(new Switch("Show Trims"));
    chkShowTrims->setChecked(true);
    connect(chkShowTrims, &Switch::clicked, this,
            change([=, this] { editor.showTrims = chkShowTrims->isChecked(); }));
    auto* moves = page.addGroup("Move the numbers along their lines")->add(new ButtonGrid(2));
    moves->add("Backward", "ed-moveL", change([this] { editor.optMoveNums(-1); }));
    moves->add("Forward", "ed-moveR", change([this] { editor.optMoveNums(1); }));
    page.addNote(
        "A section runs from its green dot to its red square. A dashed line is a trim: tap its disc to "
        "remove it.");
}

void frmOptimize::onLoad() {
    // Comes before showAll, which asks the history whether there is anything to undo or redo.
    editor.history.begin();
    if (offersHelp) addScreenHelp(*frame, "OPTIMIZE");
    showAll();
}

void frmOptimize::onUnload() {
    editor.history.end();
}

// Handlers that alter the editor should be made with this. Otherwise the undo buttons, the number
// field and the drawing go on showing the state before.
std::function<void()> frmOptimize::change(std::function<void()> action) {
    return [this, action = std::move(action)] {
        action();
        showAll();
    };
}

void frmOptimize::showAll() {
    const int count = editor.table.sectionCount();
    // An empty table still gets the range 1 to 1, as 1 to 0 would be none.
    lblSectNumber->setLimits(1, std::max(count, 1));
    lblSectNumber->setValue(editor.current() + 1);
    frame->button(DesignFrame::undo)->setEnabled(editor.history.canUndo());
    frame->button(DesignFrame::redo)->setEnabled(editor.history.canRedo());
    // Reset is offered just as long as there is a step to undo.
    btnReset->setEnabled(editor.history.canUndo());
    frame->setSubtitle(count == 1 ? "1 section, no trim" : numbers::toText(count) + " sections");
    const std::string number = numbers::toText(editor.current() + 1);
    // The hint follows what a tap does at present: with one section there is nothing to number,
    // and with only the current section's marks shown the lines are the targets.
    frame->setHint(count == 1 ? "Tap the line to sew it the other way round."
                   : editor.currentSectionOnly
                       ? "Tap a grey line to make it number " + number + ", the dark one to turn it round."
                       : "Tap a green dot to make it number " + number +
                             ", a line to turn it round, an orange disc to remove that trim.");
    view->redraw();
}

void frmOptimize::animateStitching() {
    if (editor.table.sectionCount() == 0)
        return disableMessage("There must be a pattern for 'Animate' to work.");
    // Takes the highlights of an earlier run off the drawing before the new run starts.
    view->redraw();
    std::optional<std::vector<bool>> closing;
    {
        // The cover lives only within these braces. Whether it was told to close must be asked
        // while it exists, and it is gone before the editor is changed.
        const StopCover cover(this, "Showing the order of sewing");
        closing = walkSections(cover);
        if (cover.wasToClose()) unload();
    }
    if (!isLoaded()) return;
    // An empty answer means that the walk was stopped, and nothing is removed. The breaks go in
    // one step here because the walk holds a span of the table's rows, which must not change under
    // it.
    if (closing && chkTrimCheck->isChecked()) editor.removeBreaks(*closing);
    showAll();
}

std::optional<std::vector<bool>> frmOptimize::walkSections(const StopCover& cover) {
    constexpr int frameTime = 16;
    // Speed 1 takes 11 seconds, speed 3 takes 7 and speed 5 takes 3, however many rows there are.
    // The upper limit of 5 keeps this positive.
    const qint64 duration = 1000 * (13 - 2 * numbers::toInt32(lblAnimateSpeed->value()));
    const std::span<const Row> rows = editor.table.rows();
    // Entry i stands for the break after section i, and false leaves it. The entry of the last
    // section is never set.
    std::vector<bool> isClosing(editor.table.sections().size());
    qint64 start = platform::now();
    qint64 drawn = 0;
    for (int i = 0; i < editor.table.sectionCount(); ++i) {
        // lastPos is the section's last row, so end is the position just behind it.
        const qint64 end = editor.table.sections()[i].lastPos + 1;
        while (true) {
            // The clock decides how many rows are due: of 700 rows at speed 3, 100 after one
            // second. A slow frame draws more rows at once and the total time holds. The section's
            // end caps the figure, so that the question comes before the next section begins.
            const qint64 due = std::min(end, (platform::now() - start) * std::ssize(rows) / duration);
            if (due > drawn) view->drawSewn(rows.subspan(drawn, due - drawn));
            drawn = std::max(drawn, due);
            if (drawn == end) break;
            platform::sleep(frameTime);
            // Looked at after every sleep, as the window can be stopped or closed during it.
            if (cover.wasStopped() || !isLoaded()) return {};
        }
        // Behind the last row there is no break to ask about.
        if (!chkTrimCheck->isChecked() || end == std::ssize(rows)) continue;
        const qint64 asked = platform::now();
        const std::string answer =
            TsUtilities::tsMessageBox("Pattern Break", "Do you wish to remove this break?", "Yes,No,Cancel");
        // Unlike stopping, Cancel keeps the answers given so far, and those breaks are still
        // removed.
        if (answer == "Cancel") return isClosing;
        isClosing[i] = answer == "Yes";
        // The time for which the question stood open is taken out of the clock. Otherwise the
        // sewing would leap ahead by as much.
        start += platform::now() - asked;
    }
    platform::waitUntil([&cover] { return cover.wasStopped(); }, 400);  // or the last line is never seen
    return isClosing;
}

void frmOptimize::saveAsPattern() {
    // The screen behind goes on with its own file.
    const QScopedValueRollback fileAtWork(fileDialog::state.fileDialogResult);
    Defines::setFileDialogMode(fileDialog::savePattern);
    const std::string path = fileDialog::show();
    if (!PatternFiler::checkFilePath(path, PatternFiler::toWrite)) return;
    // A holder of its own, so that the shared one, which may contain an import, keeps its
    // contents.
    ImportExportHolder holder;
    holder.copySegAryToHolder(editor.table.rows());
    // A failure is only reported; the editor stays open with its order intact.
    if (!holder.saveHolderAsKPF(path))
        disableMessage("This file was not saved:\r\n" + path + "\r\n\r\n" + platform::fileError());
}

void frmOptimize::showTable() const {
    std::vector<double> cells;
    // Seven values for each row, which must match the number of columns given to printArray.
    for (const Row& row : editor.table.rows())
        cells.insert(cells.end(), {row.x1, row.y1, row.x2, row.y2, static_cast<double>(row.colour),
                                   row.length(), row.index});
    Flatten::printArray(cells, 7);
    Utils::screens.debugLog();
}
