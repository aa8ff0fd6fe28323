/*
 * Makes the three EZ pages, which edit the fit and nesting, the pattern height, and the flips and
 * staggers of odd and even rows. Touches run commands through the desk, and showState reads the
 * result back from the design, so the pages keep no settings of their own. They are disabled while
 * the design is empty. The pages are linked through the design: the nesting chosen on the first
 * decides whether the last may stagger.
 */
#include "panto/designer/screen/ezPages.h"

#include "panto/designer/ezEdits.h"
#include "panto/designer/rowEdits.h"
#include "panto/designer/screen/stateButtons.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"

#include <QLabel>

using namespace ezEdits;

EzFitPage::EzFitPage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    across =
        addGroup("Across")->add(new ChoiceGrid(2, {{"Stretch", "stretch-horz"}, {"Center", "center-horz"}}));
    connect(across, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                ezFit(edited, index == 0 ? stretchAcross : centerAcross);
            }));
    down = addGroup("Top to Bottom")
               ->add(new ChoiceGrid(2, {{"Fill", "stretch-vert"}, {"Whole Rows", "center-vert"}}));
    connect(down, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                ezFit(edited, index == 0 ? stretchDown : centerDown);
            }));
    btnPatMode = addGroup("Nesting")->add(
        new ChoiceGrid(3, {{"Fit", "continuous-1"}, {"Ends", "continuous-2"}, {"Width", "continuous-3"}}));
    connect(btnPatMode, &ChoiceGrid::chose, this, taking<int>(setNesting));
    add(new ButtonGrid(1))->add("AR Reset", "Quennet\\arreset", doing(resetAspectRatio));
    toolTips::explainAll(*across, "Centers or stretches Panto design within row.");
    toolTips::explainAll(*btnPatMode, "Select pattern nesting mode.");
    toolTips::explain(*down, {{"Fill", "Vertically stretches panto within row(s)."},
                              {"Whole Rows", "Vertically centers panto in row(s)."}});
}

void EzFitPage::showState() {
    setDisabled(design.isEmpty());
    // Modes below natural stretch the pattern; natural and those after it centre it.
    across->setChosen(design.ez.hFitMode < repeatMode::natural ? 0 : 1);
    down->setChosen(design.ez.fillsHeight ? 0 : 1);
    // The nesting is the remainder of the mode by three, whatever the fit across: a mode of 4
    // gives 4 % 3 = 1, which marks Ends.
    btnPatMode->setChosen(design.ez.hFitMode % 3);
}

EzSizePage::EzSizePage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    Panel* height = addGroup("Pattern Height");
    auto* btnEzSize = height->add(new ButtonGrid(3));
    btnEzSize->add("Shrink", "ed-vert-small", doing(ezSize, shrink));
    btnEzSize->add("Grow", "ed-vert-big", doing(ezSize, grow));
    btnEzSize->add("Fill Row", "maxv", doing(ezSize, maximum));
    stepSize = addStepSize(*height);
    btnVerticalSpacing = stateButtons::addVerticalSpacing(*this);
    connect(btnVerticalSpacing, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                // Works only while the buttons of addVerticalSpacing stand in the order of
                // VertFit; showState relies on the same order in reverse.
                rowEdits::setVerticalSpacing(edited, static_cast<VertFit>(index));
            }));
    toolTips::explain(*this, {{"Fill Row", "Sets panto height to be row height."},
                              {"Grow", "Vertically grows panto."},
                              {"Shrink", "Vertically shrink panto."}});
}

void EzSizePage::showState() {
    setDisabled(design.isEmpty());
    stepSize->setValue(design.stepSize());
    btnVerticalSpacing->setChosen(design.vertFitMode);
}

EzRowsPage::EzRowsPage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    // Parity 0 stands for the odd rows and 1 for the even ones. The loop variable is a reference,
    // so the assignment below fills the array that showState reads.
    for (int parity = 0; ButtonGrid * &buttons : parities) {
        Panel* group = addGroup(parity == 0 ? "Odd Rows" : "Even Rows");
        buttons = group->add(new ButtonGrid(3));
        buttons->add("H", "ed-flip-horz-1", doing(cycleHFlip, parity));
        buttons->add("V", "ed-flip-vert-1", doing(cycleVFlip, parity));
        buttons->add("Stagger", "ed-staggernone", doing(cycleEzStagger, parity));
        // The caption is also the key that gives the button its tool tip below, so both use this
        // one string.
        const std::string reset = parity == 0 ? "Reset Odd Rows" : "Reset Even Rows";
        group->add(new ButtonGrid(1))->add(reset, "ed-reset", doing(resetEzParity, parity));
        const std::string rows = parity == 0 ? "odd rows" : "even rows";
        toolTips::explain(*group,
                          {{"H", "Horizontally flip patterns in " + rows + " (none, all, odds, evens)."},
                           {"V", "Vertically flip patterns in " + rows + " (none, all, odds, evens)."},
                           {"Stagger", "Staggers panto in " + rows +
                                           " (half pattern width, keeping or removing clipped patterns)."},
                           {reset, "Resets the Stagger and Flips"}});
        ++parity;
    }
    note = addNote({});
}

void EzRowsPage::showState() {
    constexpr const char* staggerPictures[] = {"ed-staggernone", "ed-staggerwrap", "ed-staggernowrap"};
    setDisabled(design.isEmpty());
    for (std::size_t parity = 0; parity < parities.size(); ++parity) {
        const EzSettings::Parity& rows = design.ez.parities[parity];
        // Buttons are found by the order in which the constructor added them: 0 is H, 1 is V and 2
        // is Stagger.
        stateButtons::showHFlip(*parities[parity]->button(0), rows.hFlip);
        stateButtons::showVFlip(*parities[parity]->button(1), rows.vFlip);
        PictureButton* btnEzStagger = parities[parity]->button(2);
        // The stagger value picks the picture, so it must stay from 0 to 2. The tag keeps the last
        // picture, and loading is skipped when it is the same.
        if (const char* picture = staggerPictures[rows.stagger];
            std::exchange(btnEzStagger->tag, picture) != picture)
            ImageLoader::loadPic(*btnEzStagger, picture);
        // One flag locks the stagger of both parities, and the note below then tells why.
        btnEzStagger->setEnabled(design.ez.mayStagger);
    }
    note->setText(
        design.ez.mayStagger
            ? QStringLiteral("A second touch on Stagger leaves out the repeats that are cut.")
            : QStringLiteral(
                  "No row is staggered since the nesting Fit was chosen. For a stagger, choose Ends or "
                  "Width on the page Fit."));
}
