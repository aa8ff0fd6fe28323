/*
 * Runs the fill designer as four steps that share one design. Panels, toggles and the reset change
 * the design and then call renderFill, which makes the path, redraws the view and has each panel
 * show the new state. Changes of step, by page or by button, pass through showWizardStep, which
 * asks mayChangeStep first. Accepting hands the path over, saves it as a pattern and closes the
 * form only when that succeeded.
 */
#include "service/fullFillScreen/frmFullFill.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "pattern/files/OlvendPattern.h"
#include "service/fullFillScreen/EditPanel.h"
#include "service/fullFillScreen/EffectsPanel.h"
#include "service/fullFillScreen/FillView.h"
#include "service/fullFillScreen/PatternPanel.h"
#include "service/fullFillScreen/SizePanel.h"
#include "sewing/placementScreen/savePattern.h"
#include "ui/DesignFrame.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"

#include <algorithm>

namespace {

struct StepTexts {
    const char *caption, *picture, *hint;
};
// One entry for each Step, in the same order, as the step is the index.
constexpr StepTexts stepTexts[] = {
    {"1.  Size", R"(FullFill\FullFillSafeArea)", "Touch a place, then Top Left or Bottom Right."},
    {"2.  Pattern", "select-pattern", "Choose a pattern, or none to sew the grid itself."},
    {"3.  Effects", R"(FullFill\Wavy)", "Choose an effect, then change its levels."},
    {"4.  Edit", R"(FullFill\rotp90)", "Touch the cells to change. With none marked, all change."}};

}  // namespace

// The design is declared before the view in the class, so it is ready when the view takes its
// reference.
frmFullFill::frmFullFill()
    : Form("frmFullFill", "Full Fill"),
      frame(new DesignFrame(*this, "Full Fill")),
      view(new fill::FillView(design)) {
    // Leaving this way empties the shared path, so that no fill is left there.
    frame->on(DesignFrame::back, [this] {
        fill::state.fullFillPath.clear();
        unload();
    });
    frame->showBackAsCancel();
    frame->onAnswer([this] { accept(); });
    frame->on(DesignFrame::help, [] { Utils::showHelp("Full Fill", {}, {}); });
    addToggle("Connect Patterns", design.joins.connectPatterns, "connectpatterns", "disconnectpatterns");
    addToggle("Connect Rows", design.joins.connectRows, "connectrows", "disconnectrows");
    addToggle("Bounding Box", design.joins.boundingBox, "boundingbox", "noboundingbox");
    frame->addAction("Reset", R"(MsgBoxImages\reset)", [this] { resetStep(); });

    frame->setDrawing(view);
    addSteps();
    // Rendering comes last, because it uses the panels, the select bar and the step buttons that
    // addSteps makes.
    renderFill();
}

void frmFullFill::addSteps() {
    // This panel is also kept by its own type, since its select bar goes below the drawing and not
    // on the page.
    auto* const edit = new fill::EditPanel(design, *this, *view);
    panels = {new fill::SizePanel(design, *this, *view), new fill::PatternPanel(design, *this),
              new fill::EffectsPanel(design, *this), edit};
    // Pages and panels are both indexed by Step, so the list above has to keep that order.
    for (int step = sizeStep; step <= editStep; ++step) {
        pages[step] = frame->addPage(stepTexts[step].caption, stepTexts[step].picture);
        pages[step]->add(panels[step]);
    }
    fraSelect = edit->selectBar();
    frame->setDrawing(fraSelect);
    // A page turned by the user is translated into its step and then treated like Prev or Next.
    connect(&frame->pages(), &PanelPages::turnedTo, this, [this](Panel* page) {
        showWizardStep(static_cast<int>(std::ranges::find(pages, page) - pages.begin()));
    });

    auto* const way = frame->foot().add(new ButtonGrid(2));
    btnPrevious = way->add("Prev", R"(borders\prev)", [this] { showWizardStep(currentStep - 1); });
    btnNext = way->add("Next", R"(borders\next)", [this] { showWizardStep(currentStep + 1); });
    for (PictureButton* button : {btnPrevious, btnNext})
        button->setFixedHeight(48);
}

void frmFullFill::addToggle(std::string_view caption, bool& value, const std::string& on,
                            const std::string& off) {
    // The action is left empty, because the click below has to deliver the new state of the
    // button.
    PictureButton* const button = frame->addAction(caption, "", {});
    const auto show = [=, &value] {
        ImageLoader::loadPic(*button, R"(FullFill\)" + (value ? on : off), false);
    };
    button->setMinimumWidth(168);
    button->setCheckable(true);
    button->setChecked(value);
    show();
    connect(button, &PictureButton::clicked, this, [this, show, &value](bool isOn) {
        value = isOn;
        show();
        renderFill();
    });
}

void frmFullFill::renderFill() {
    // The timer starts with the rendering, so a fill that is done within 300 ms shows no progress.
    sinceProgress.startTimer();
    design.renderFill(std::bind_front(&frmFullFill::setProgress, this));
    view->redraw();
    for (fill::StepPanel* panel : panels)
        panel->showFill();
    const auto inches = [](float length) { return numbers::toText(numbers::roundTo(length, 1)); };
    frame->setReadout(inches(design.grid.fillWidth()) + " × " + inches(design.grid.fillHeight()) + " in");
    // Progress may have overwritten the hint, so the text of the step is put back.
    showStep();
}

// No touch comes in meanwhile: the cells are half done.
void frmFullFill::setProgress(int percent, std::string_view status) {
    constexpr int betweenLooks = 300;
    if (sinceProgress.getElapsedTime() < betweenLooks) return;
    frame->setHint(std::string(status) + ' ' + numbers::toText(percent) + " %");
    // This paints at once, without a return to the event loop.
    repaint();
    sinceProgress.startTimer();
}

void frmFullFill::showWizardStep(int step) {
    // The present step is neither asked about nor entered again. This matters because entering can
    // change the design: the effects step goes back to ripple.
    if (step != currentStep && mayChangeStep(step)) {
        currentStep = step;
        // The view reads this flag, so it is set before the selection marks are drawn. Outside the
        // edit step they are wiped.
        design.isEditing = step == editStep;
        frame->pages().showPage(pages[step]);
        panels[step]->enter();
        view->drawSelectionMarks();
    }
    showStep();
}

bool frmFullFill::mayChangeStep(int step) {
    using TsUtilities::tsMessageBox;
    // The user may already have turned the page, so the present one is shown again while the
    // question is open, and it stays if the answer is no.
    frame->pages().showPage(pages[currentStep]);
    // Edit is the last step, so leaving it means going back, and this is asked whichever step is
    // the goal.
    if (currentStep == editStep)
        return tsMessageBox(
                   "",
                   "You may lose your edits if you go\r\nback to this step. \r\n\r\nDo you wish to proceed?",
                   "Yes,Cancel") == "Yes";
    // Only the edit step needs a tile. From Size, choosing Edit without one gives the message and
    // stays at Size.
    if (step != editStep || design.tile) return true;
    tsMessageBox("", "There are no patterns to edit.", "OK");
    return false;
}

void frmFullFill::showStep() {
    frame->setHint(stepTexts[currentStep].hint);
    btnPrevious->setEnabled(currentStep != sizeStep);
    btnNext->setEnabled(currentStep != editStep);
    fraSelect->setVisible(currentStep == editStep);
    // The touch mark is of use only in the size step, where the corners are taken from it.
    view->showTouchMark(currentStep == sizeStep);
}

// The edit step resets the edits alone. The other three share one reset, which chooses the present
// effect anew and builds the cells again.
void frmFullFill::resetStep() {
    if (currentStep == editStep) {
        design.edits.reset();
    } else {
        design.effects.choose(design.effects.effect());
        design.grid.buildCells();
    }
    renderFill();
}

void frmFullFill::accept() {
    // The path is handed over first, because the saving below reads it from the shared state.
    design.handOver();
    bool isSaved = false;
    Utils::savePatternThrough([](const std::string& file) { return TsUtilities::mayOverwrite(file); },
                              [&isSaved](const std::string& file) {
                                  // The result is both returned to the caller and noted here. If
                                  // this is never called, isSaved stays false and the form remains
                                  // open with the design.
                                  return isSaved = OlvendPattern::savePointListAsKPF(
                                             file, fill::state.fullFillPath);
                              });
    if (isSaved) unload();
}
