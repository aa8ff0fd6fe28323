/*
 * Builds a design screen inside a shared DesignFrame and draws rows of a looping line on a
 * ZoomView. The constructor hooks up the toolbar and the pages, and draw() later reads the row
 * count, the repeats and the stagger switch straight from their controls. A change to one of those
 * three sets isChanged and asks the view to redraw; draw() itself runs on the view's viewChanged
 * signal. Save clears isChanged again, and mayClose() looks at it to decide whether to ask.
 */
#include "gallery/frmGalleryDesign.h"

#include "platform/clock.h"
#include "ui/DesignFrame.h"
#include "ui/messages/questions.h"
#include "ui/MyColors.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"
#include "ui/zoom/ZoomView.h"

#include <QListWidget>

#include <cmath>
#include <numbers>

namespace {

// The view is given these dimensions and draw() divides them into rows and loops, so the pattern
// fills the view. The readout in choosePattern() repeats them as text and has to be changed with
// them.
constexpr float quiltWidth = 42;
constexpr float quiltHeight = 30;

}  // namespace

frmGalleryDesign::frmGalleryDesign()
    : Form("frmGalleryDesign"), frame(new DesignFrame(*this, "Pantograph")), view(new ZoomView) {
    // Open and the button of the first step both lead to choosePattern().
    frame->on(DesignFrame::open, [this] { choosePattern(); });
    // Nothing is written; clearing the flag is enough to let mayClose() pass without a question.
    frame->on(DesignFrame::save, [this] { isChanged = false; });
    frame->on(DesignFrame::undo, [] {});
    frame->on(DesignFrame::redo, [] {})->setEnabled(false);
    frame->on(DesignFrame::help, [this] { frame->setWarning("The last row lies outside the safe area."); });
    frame->on(DesignFrame::sew, [this] { sew(); });
    frame->addAction("Clear", "toolbar-delete", [this] { frame->setEmpty(true); });
    frame->addAction("Ruler", "toolbar-ruler", {})->setCheckable(true);
    frame->addAction("Print", "toolbar-print", {});

    // Has to run before draw() is connected, since it creates the three controls that draw() uses
    // without a null check.
    makeRowsPage(*frame->addPage("Rows", "select-row"));
    makeEditPage(*frame->addPage("Edit", "ed-move"));
    Panel* const marks = frame->addPage("Marks", "add_marking");
    marks->addNote("Marks are not sewn. They show where the piecing lies.");
    marks->add(new QListWidget)->addItems({QStringLiteral("Left seam"), QStringLiteral("Centre block")});
    marks->add(new ButtonGrid(1))->add("Remove All", "toolbar-delete");

    frame->setDrawing(view);
    // Connected before loadDims(), so a viewChanged that is emitted during that call already
    // reaches draw().
    connect(view, &ZoomView::viewChanged, this, &frmGalleryDesign::draw);
    view->loadDims(0, 0, quiltWidth, quiltHeight);
    frame->setFirstStep("Choose the pattern that is to run across the quilt.", "Choose a Pattern",
                        "toolbar-select-pattern", [this] { choosePattern(); });
    // The screen starts empty, and choosePattern() takes it out of that state.
    frame->setEmpty(true);
}

void frmGalleryDesign::makeRowsPage(Panel& page) {
    // Captures this by value, so the copies held by the connections stay valid after this method
    // returns.
    const auto change = [this] {
        isChanged = true;
        view->redraw();
    };
    Panel* const counts = page.addGroup("How many");
    numRows = counts->add(new NumberField("Rows", {.lower = 1, .upper = 40, .step = 1, .decimals = 0}));
    numRepeats = counts->add(new NumberField("Repeats", {.lower = 1, .upper = 60, .step = 1, .decimals = 0}));
    // The starting values are set before the connections are made, so they do not mark the design
    // as changed.
    numRows->setValue(6);
    numRepeats->setValue(9);
    connect(numRows, &NumberField::changed, this, change);
    connect(numRepeats, &NumberField::changed, this, change);
    counts->add(new NumberField("Space between rows", {.lower = -6, .upper = 6, .unit = "in"}))
        ->setValue(0.125);
    page.addGroup("Fit")
        ->add(new ChoiceGrid(
            3,
            {{"Continuous", "continuous-2"}, {"Equal Gaps", "equal-distance"}, {"Equal Ends", "equal-ends"}}))
        ->setChosen(0);
    Panel* const more = page.addGroup("Every other row");
    chkStagger = more->add(new Switch("Stagger"));
    chkStagger->setChecked(true);
    connect(chkStagger, &Switch::clicked, this, change);
    more->add(new Switch("Sew from right to left"));
}

void frmGalleryDesign::makeEditPage(Panel& page) {
    auto* turns = page.addGroup("Rotate")->add(new ButtonGrid(4));
    // The number goes into both the caption and the picture name: "15" gives "15°" and
    // "ed-rot-15cw".
    for (const char* angle : {"1", "5", "15", "45"})
        turns->add(std::string(angle) + "°", std::string("ed-rot-") + angle + "cw");
    page.add(new NumberField("Angle", {.lower = -360, .upper = 360, .step = 1, .unit = "°"}))
        ->setValue(-22.5);
    auto* moves = page.addGroup("Move")->add(new ButtonGrid(4));
    for (const char* picture : {"ed-moveL", "ed-moveU", "ed-moveD", "ed-moveR"})
        moves->add({}, picture);
    page.addGroup("Step")->add(new ChoiceGrid(3, {{"Small", ""}, {"Medium", ""}, {"Big", ""}}))->setChosen(1);
}

void frmGalleryDesign::choosePattern() {
    frame->setSubtitle("Loops");
    frame->setHint("Set how many rows you want, then touch Sew.");
    frame->setReadout("42 × 30 in");
    frame->setEmpty(false);
}

// Draws each row as a chain of short straight lines in quilt units. With 6 rows and 9 repeats, a
// row has 48 * 9 = 432 lines, a loop advances 42 / 9 = 4.67 and a row is 30 / 6 = 5 high.
void frmGalleryDesign::draw() {
    constexpr int stitchesInLoop = 48;
    // Both counts are divisors below, so they rely on the lower limit of 1 that makeRowsPage()
    // gives their fields.
    const int rows = static_cast<int>(numRows->value());
    const int stitches = stitchesInLoop * static_cast<int>(numRepeats->value());
    const float loop = quiltWidth / static_cast<float>(numRepeats->value());
    const float height = quiltHeight / rows;
    std::vector<platform::Line> lines;
    for (int row = 0; row < rows; ++row) {
        // Half a turn on every second row. With rows 5 high, row 0 starts at y = 5 * 0.92 = 4.6,
        // and row 1 starts at the other side of its band, at 5 * 1.08 = 5.4.
        const float shift = chkStagger->isChecked() && row % 2 ? 0.5F : 0;
        const auto turn = [&](int i) {
            return 2 * std::numbers::pi_v<float> * (1.0F * i / stitchesInLoop + shift);
        };
        // The sine swings back faster than the steady advance moves on, as 0.4 * 2π is about 2.5
        // and so more than 1. This makes the line cross itself in loops; a factor below 0.16 would
        // leave a mere wave.
        const auto x = [&](int i) { return loop * (1.0F * i / stitchesInLoop + 0.4F * std::sin(turn(i))); };
        // The swing of 0.42 to either side of the middle leaves 0.08 of the row height free at
        // each edge, so neighbouring rows do not touch.
        const auto y = [&](int i) { return height * (row + 0.5F + 0.42F * std::cos(turn(i))); };
        for (int i = 0; i < stitches; ++i)
            lines.push_back({x(i), y(i), x(i + 1), y(i + 1)});
    }
    view->picture().drawLines(lines, MyColors::blue(80));
}

// The cover is a local that the condition refers to, so it must be declared before the wait and
// outlive it. It goes away when the method returns.
void frmGalleryDesign::sew() {
    const StopCover cover("Moving to the start point");
    platform::waitUntil([&cover] { return cover.wasStopped(); }, 10'000);
}

// The question is asked just when something has changed, whichever way the window is being closed.
bool frmGalleryDesign::mayClose(Closer) {
    return !isChanged || TsUtilities::mayLeaveUnsaved([] { return true; });
}
