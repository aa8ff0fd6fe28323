/*
 * Fills the designer's pages with buttons, switches and number fields, and builds the strip of
 * view buttons. The controls are tied to state that is shared with the rest of the designer: a
 * click or a new number changes it, and functions given to controls.watch carry it back into the
 * widgets, so changes made elsewhere show up as well. Groups made with addPart have a condition,
 * and choosing a tool or generator changes the value that the condition tests. Many callbacks hold
 * references or plain pointers, so what they point to must live as long as the controls.
 */
#include "designers/patternDesigner/screen/pages.h"

#include "core/text/numbers.h"
#include "designers/editing/FunStuff.h"
#include "designers/editing/Mirroring.h"
#include "designers/editing/nodeEdits.h"
#include "designers/editing/steps.h"
#include "designers/editing/transformBox.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "designers/patternDesigner/screen/DesignerControls.h"
#include "designers/patternDesigner/screen/DesignPicture.h"
#include "designers/patternDesigner/screen/menus.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/preferences.h"
#include "pattern/segmentStore.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

#include <algorithm>
#include <memory>

using Boxors::Step;
using editing::MassSelection;

namespace patternDesigner {

namespace {

struct Button {
    std::string_view caption, picture;
    DesignerControls::Command command;
};

// The commands are wrapped by performing, so a button added through this function is run in the
// same way as the others. The grid is returned so that a caller can disable it as a whole or reach
// one button by its index.
ButtonGrid* addButtons(Panel& panel, int columns, std::initializer_list<Button> buttons) {
    ButtonGrid* const grid = panel.add(new ButtonGrid(columns));
    for (const Button& button : buttons)
        grid->add(button.caption, button.picture, performing(button.command));
    return grid;
}

// Rules for whole numbers, with steps of 1 and no decimals. The title may be empty, as it is for
// the rows and columns of the matrix.
NumberField::Rules count(double lowest, double highest, std::string title) {
    return {.lower = lowest, .upper = highest, .step = 1, .decimals = 0, .title = std::move(title)};
}

void addKeepReflections(Panel& page, DesignerControls& controls) {
    ButtonGrid* const grid = addButtons(page, 1, {{"Keep Reflections", "apply-mirrors", keepReflections}});
    // With no mirrors there are no reflections to keep, so the button is greyed out until one is
    // hung.
    controls.watch([grid] { grid->setDisabled(ArrayHandler::mirrors().empty()); });
}

/// The keypad has limits that the steps have not.
void addNodeSpacing(Panel& page, DesignerControls& controls, editing::NodeSpacing& nodes,
                    NumberField::Rules rules) {
    // Switch, field and watcher all refer to nodes after this function has returned. Both callers
    // pass members of editing::state, which outlasts the page.
    controls.addSwitch(page, "Node Spacing", nodes.isOn);
    NumberField* const field = controls.addNumber(page, "Distance", std::move(rules), nodes.spacing);
    // Stepping stops at 1 and has no upper end. With keypad limits of 2 to 100, a step up from 100
    // still gives 101, and a step down from 2 gives 1.
    field->onStep = [&nodes](int step) {
        perform([&] { nodes.spacing = std::max(nodes.spacing + step, 1); });
    };
    controls.watch([field, &nodes] { field->setEnabled(nodes.isOn); });
}

// Steps, for the pattern and for the mirrors

using Stepper = void (*)(Step step, double angle);

// The angle is 0 because these steps are not turns. addTurning passes real angles.
DesignerControls::Command stepping(Stepper stepper, Step step) {
    return [=] { stepper(step, 0); };
}

// The button moves on to the next step size, and the watcher writes the name of the current one on
// it. Sizing and moving on the edit page share one StepSize, so a press in one part changes the
// caption in the other too.
void addStepSize(Panel& part, DesignerControls& controls, Boxors::StepSize& size) {
    PictureButton* const button =
        addButtons(part, 1, {{"Step", "ed-step", [&size] { size.advance(); }}})->button(0);
    controls.watch([button, &size] { button->setText(displayText("Step: " + std::string(size.name()))); });
}

void addSizing(Panel& part, DesignerControls& controls, Stepper stepper, Boxors::StepSize& size) {
    // The buttons need this value long after the function has returned, so it is shared, and the
    // copies in their commands keep it alive for the switch as well. Each call makes its own,
    // which keeps the lock for the pattern apart from the one for the mirrors. It starts unlocked.
    const auto isLocked = std::make_shared<bool>(false);
    // The lock is read at the press and not when the button is made. While it is on, Narrow and
    // Short both do Step::smaller, and Wide and Tall both do Step::larger.
    const auto sizing = [=](Step free, Step locked) {
        return [=] { stepper(*isLocked ? locked : free, 0); };
    };
    addButtons(part, 4,
               {{"Narrow", "ed-horz-small", sizing(Step::narrower, Step::smaller)},
                {"Wide", "ed-horz-big", sizing(Step::wider, Step::larger)},
                {"Short", "ed-vert-small", sizing(Step::shorter, Step::smaller)},
                {"Tall", "ed-vert-big", sizing(Step::taller, Step::larger)}});
    addStepSize(part, controls, size);
    controls.addSwitch(part, "Keep proportions", *isLocked);
}

// Gives two rows of four, first the positive angles and then the negative ones. Direction -1 with
// 15 degrees makes the picture name "ed-rot-15ccw" and the angle -15. A further angle in the list
// needs a picture for each direction under names built like this.
void addTurning(Panel& part, Stepper stepper) {
    ButtonGrid* const grid = part.add(new ButtonGrid(4));
    for (const int direction : {1, -1}) {
        for (const int degrees : {1, 5, 15, 45}) {
            const std::string number = numbers::toText(degrees);
            grid->add((direction > 0 ? "+" : "−") + number + "°",
                      "ed-rot-" + number + (direction > 0 ? "cw" : "ccw"),
                      performing([=] { stepper(Step::turn, direction * degrees); }));
        }
    }
}

// The tools of the edit page

void addSelecting(Panel& part, DesignerControls& controls) {
    ButtonGrid* const grid =
        addButtons(part, 3,
                   {{"All", "select-sm-all", ArrayHandler::selectAll},
                    {"None", "unselect-all", ArrayHandler::unselectAll},
                    {"Inverse", "select-inverse", ArrayHandler::invertSelection},
                    {"No Corners", "unselect-corners", ArrayHandler::unselectSharpJoints}});
    // Both buttons work on one value, so at most one kind is on. Pressing the active kind switches
    // it off, and pressing the other one replaces it.
    const auto addMass = [&](std::string_view caption, std::string_view picture, MassSelection kind) {
        MassSelection& chosen = editing::state.massSelection;
        PictureButton* const button =
            grid->add(caption, picture,
                      performing([&chosen, kind] { chosen = chosen == kind ? MassSelection::none : kind; }));
        // A checkable button flips its own mark at a click. The watcher sets the mark from the
        // state, so Sections goes out when To Corners is chosen.
        button->setCheckable(true);
        controls.watch([button, &chosen, kind] { button->setChecked(chosen == kind); });
    };
    addMass("Sections", "select-section-on", MassSelection::sections);
    addMass("To Corners", "select-corners-on", MassSelection::corners);
}

// These are the steps that the arrow keys make in edit mode, with the same step size.
void addMoving(Panel& part, DesignerControls& controls) {
    addButtons(part, 4,
               {{"Left", "ed-moveL", stepping(Boxors::stepTransform, Step::left)},
                {"Right", "ed-moveR", stepping(Boxors::stepTransform, Step::right)},
                {"Up", "ed-moveU", stepping(Boxors::stepTransform, Step::up)},
                {"Down", "ed-moveD", stepping(Boxors::stepTransform, Step::down)}});
    addStepSize(part, controls, Boxors::steps.stepSize);
}

// The choices start at box mode 1, so index 0 stands for mode 1 and index 2 for mode 3. Mode 0
// gives -1, which is none of the three. The captions must stay in the order of the enum, because
// the index is simply cast.
void addBoxKinds(Panel& part, DesignerControls& controls) {
    controls.bindChoice(
        *part.add(new ChoiceGrid(3, {{"Stretch", "stretch"}, {"Skew", "skew"}, {"Warp", "warp"}})),
        [] { return static_cast<int>(editing::state.boxMode) - 1; },
        [](int index) { Boxors::applyBoxors(static_cast<editing::BoxMode>(index + 1)); });
}

// The generators

void addMatrix(Panel& part, DesignerControls& controls) {
    auto& numbers = FunStuff::state;
    // Given as the callback of the rows, columns and spacings, so the mirrors are hung anew as
    // soon as one of these numbers changes.
    const auto hang = FunStuff::makeMatrixMirrors;
    controls.addNumber(part, "Rows", count(1, 10, {}), numbers.matrixRows, hang);
    controls.addNumber(part, "Columns", count(1, 10, {}), numbers.matrixColumns, hang);
    const auto addSpacing = [&](std::string_view caption, double& spacing) {
        // A step is worth spacingStep, read at the press: with a spacing of 4 and a spacing step
        // of 0.5, one step down gives 3.5. The result is held at 0 or above, but the limit of 320
        // is not applied here. This function hangs the mirrors itself after setting the spacing.
        controls.addNumber(part, caption, {.upper = 320, .step = 1}, spacing, hang)->onStep = [&](int step) {
            perform([&] {
                spacing = std::max(spacing + step * FunStuff::state.spacingStep, 0.0);
                FunStuff::makeMatrixMirrors();
            });
        };
    };
    addSpacing("Row spacing", numbers.rowSpacing);
    addSpacing("Column spacing", numbers.columnSpacing);
    // Has no callback, because this number just sets how far the next step goes and leaves the
    // mirrors as they are.
    controls.addNumber(part, "Spacing step", {.upper = 1000}, numbers.spacingStep);
    // The mirrors were already hung while the numbers were changed, so this button has nothing to
    // apply and goes on to edit mode.
    addButtons(part, 1, {{"OK", "", setEditMode}});
}

}  // namespace

void fillDrawPage(Panel& page, DesignerControls& controls) {
    // The position in this array is the index in the grid below, so both must be kept in the same
    // order. It is static because the two functions bound to the grid use it after this function
    // has returned.
    static constexpr std::array types{Segment::line, Segment::spline, Segment::arc, Segment::parabola};
    auto* optLineType = page.add(new ChoiceGrid(4, {{"Line", "line-straight"},
                                                    {"Spline", "line-spline"},
                                                    {"Arc", "line-arc"},
                                                    {"Parabola", "line-parabola"}}));
    controls.bindChoice(
        *optLineType,
        [] {
            // A type that is not in the array gives 4, one past the last choice, and so none of
            // the buttons.
            return static_cast<int>(std::ranges::find(types, editing::state.drawLineType) - types.begin());
        },
        [](int index) { chooseLineType(types.at(index)); });
    // This is a preference and is saved at every change. Point Snap below lives in the editing
    // state, and nothing is saved for it here.
    controls.addSwitch(page, "Auto Continuous", preferences::state.autoContinuous,
                       [] { preferences::save(); });
    controls.addSwitch(page, "Point Snap", editing::state.pointSnapOn);
    addNodeSpacing(page, controls, editing::state.nodeSpacing,
                   count(2, 100, "Enter the Node Spacing value."));
    // Remove Last and Undo Remove call the segment functions, not the undo and redo steps of the
    // popup menu and the keys.
    addButtons(page, 2,
               {{"Remove Last", "reverse", ArrayHandler::undoSegment},
                {"Undo Remove", "forward", ArrayHandler::redoSegment},
                {"Swap Layers", "swap", ArrayHandler::swapLayers},
                {"Merge Layers", "merge-sm", ArrayHandler::mergeBottomToTop}});
    addKeepReflections(page, controls);
}

void fillEditPage(Panel& page, DesignerControls& controls) {
    addButtons(page, 4,
               {{"Smooth", "smooth", ArrayHandler::smoothSelected},
                {"Simplify", "simplify", ArrayHandler::simplify},
                {"Insert", "insert", ArrayHandler::insertSegments},
                {"Delete", "delete-sm", ArrayHandler::deleteSegments},
                {"Copy", "toolbar-copy", Boxors::copySelection},
                {"Type", "line-spline", showLineTypeMenu},
                {"Snap", "snap-selected", ArrayHandler::snapNodes},
                {"Ends", "snap-ends-small", snapEnds}});
    // The index is cast to EditTool and back, so these captions must follow the order of that
    // enum.
    auto* optMrvTools = page.addGroup("Selected nodes")
                            ->add(new ChoiceGrid(3, {{"Select", {}},
                                                     {"Size", {}},
                                                     {"Move", {}},
                                                     {"Flip", {}},
                                                     {"Rotate", {}},
                                                     {"Transform", {}}}));
    controls.bindChoice(
        *optMrvTools, [] { return static_cast<int>(state.editTool); },
        [](int index) { chooseEditTool(static_cast<EditTool>(index)); });

    // Makes a part of the page that shows while its tool is chosen. Each call adds a new part, so
    // there is one call for each tool.
    const auto partOf = [&](EditTool tool) -> Panel& {
        return *controls.addPart(page, [tool] { return state.editTool == tool; });
    };
    addSelecting(partOf(EditTool::select), controls);
    // The pattern has its own stepper and step size. The page for adjusting mirrors passes the
    // mirror versions to the same functions.
    addSizing(partOf(EditTool::size), controls, Boxors::stepTransform, Boxors::steps.stepSize);
    addMoving(partOf(EditTool::move), controls);
    addButtons(partOf(EditTool::flip), 2,
               {{"Horizontally", "ed-fliph", stepping(Boxors::stepTransform, Step::flipAcross)},
                {"Vertically", "ed-flipv", stepping(Boxors::stepTransform, Step::flipDown)}});
    addTurning(partOf(EditTool::rotate), Boxors::stepTransform);
    addBoxKinds(partOf(EditTool::transform), controls);
}

void fillHangMirrorsPage(Panel& page, DesignerControls& controls) {
    using enum Mirroring::Preset;
    // The preset is copied into the command, so the button does not depend on this function's
    // variables.
    const auto hanging = [](Mirroring::Preset preset) {
        return [preset] { Mirroring::quickMirrors(preset); };
    };
    addButtons(page, 4,
               {{"Level", "horz", hanging(horizontal)},
                {"Upright", "vertical", hanging(vertical)},
                {"2 Level", "horz2", hanging(horizontalHalves)},
                {"2 Up", "vertical2", hanging(verticalHalves)},
                {"Cross", "horz-and-vertical", hanging(cross)},
                {"Slant", "diagonal", hanging(diagonal)},
                {"Matrix", "qkmatrix", hanging(matrix)},
                {"Stagger", "qkstagger", hanging(stagger)}});
    auto& switches = editing::state;
    // The switch stores a bool, while the mirror type is a value of its own. The callback carries
    // the one over to the other, so code that sets hangsDoubleSided elsewhere has to set
    // currentMirrorType too.
    controls.addSwitch(page, "Double Sided", switches.hangsDoubleSided, [&switches] {
        switches.currentMirrorType =
            switches.hangsDoubleSided ? Segment::doubleMirror : Segment::singleMirror;
    });
    // The keypad accepts 1 here, while the node spacing of the draw page starts at 2. Steps go
    // down to 1 for both.
    addNodeSpacing(page, controls, switches.mirrorNodeSpacing, count(1, 100, "Enter Mirror Spacing"));
    addButtons(page, 2,
               {{"Remove Last", "reverse", Mirroring::undoMirror},
                {"Undo Remove", "forward", Mirroring::redoMirror}});
    addKeepReflections(page, controls);
}

void fillAdjustMirrorsPage(Panel& page, DesignerControls& controls) {
    addButtons(page, 4,
               {{"All", "select-all", Mirroring::selectAllMirrors},
                {"None", "unselect-all", Mirroring::unselectAllMirrors},
                {"Delete", "delete", Mirroring::deleteSelectedMirrors},
                {"Type", "double-sided", showMirrorTypeMenu}});
    addKeepReflections(page, controls);
    // 0 is Size and 1 is Rotate, in the order of the choices below; the conditions of the two
    // parts compare with these numbers. The value is kept by the page's own callbacks and not in
    // the designer's state, so a newly filled page starts with Size.
    const auto tool = std::make_shared<int>(0);
    controls.bindChoice(
        *page.addGroup("Selected mirrors")->add(new ChoiceGrid(2, {{"Size", {}}, {"Rotate", {}}})),
        [tool] { return *tool; }, [tool](int index) { *tool = index; });
    addSizing(*controls.addPart(page, [tool] { return *tool == 0; }), controls, Boxors::stepMirrorTransform,
              Boxors::steps.mirrorStepSize);
    addTurning(*controls.addPart(page, [tool] { return *tool == 1; }), Boxors::stepMirrorTransform);
}

void fillGeneratorPage(Panel& page, DesignerControls& controls) {
    // The index is cast to Generator, so the order of the choices must be that of the enum. The
    // parts below are found by their generator and could stand in another order.
    auto* optQuickNEz = page.add(new ChoiceGrid(4, {{"Flakes", "flakes"},
                                                    {"Polygon", "polygons"},
                                                    {"Hilbert", "hilberts"},
                                                    {"Bowditch", "bowditches"},
                                                    {"Spirals", "spirals"},
                                                    {"Ring", "poly-mirrors"},
                                                    {"Matrix", "qkmatrix"}}));
    controls.bindChoice(
        *optQuickNEz, [] { return static_cast<int>(state.generator); },
        [](int index) { selectQuickNeZ(static_cast<Generator>(index)); });

    auto& numbers = FunStuff::state;
    // begin points this to a new part and add writes to wherever it points, so a begin has to come
    // before the fields that belong to it. A field placed after the wrong begin would show with
    // another generator.
    Panel* part = nullptr;
    // Reads the generator when it runs and not when the page is filled. A change of one of the
    // numbers thus redraws whichever generator is chosen at that moment.
    const auto again = [] { runGenerator(state.generator); };
    const auto begin = [&](Generator generator) {
        part = controls.addPart(page, [generator] { return state.generator == generator; });
    };
    // The value is a reference into FunStuff::state, so a new number is stored there first and the
    // generator is then run with it. Entering 6 for Branches sets flakeCount to 6 and runs the
    // flakes again.
    const auto add = [&](std::string_view caption, NumberField::Rules rules, int& value) {
        controls.addNumber(*part, caption, std::move(rules), value, again);
    };
    begin(Generator::flakes);
    add("Branches", count(1, 16, "Enter the number of flake branches."), numbers.flakeCount);
    controls.addSwitch(*part, "Double-sided", numbers.hasDoubleSidedFlakes, again);
    begin(Generator::polygons);
    add("Sides", count(3, 50, "Enter the Number of Sides"), numbers.polygonSides);
    begin(Generator::hilberts);
    add("Density", count(1, 5, "Enter Hilbert Density"), numbers.hilbertLevel);
    add("Randomization", count(0, 10, "Enter Hilbert Randomness"), numbers.hilbertRandomness);
    // Runs the generator again with its numbers unchanged.
    addButtons(*part, 1, {{"Randomize", "randomize", again}});
    begin(Generator::bowditches);
    add("Count 1", count(1, 16, "Enter Count 1."), numbers.bowditchA);
    add("Count 2", count(1, 16, "Enter Count 2."), numbers.bowditchB);
    add("Count 3", count(1, 16, "Enter Count 3."), numbers.bowditchC);
    begin(Generator::spirals);
    add("Turns", count(2, 75, "Enter Spiral Count"), numbers.spiralCount);
    add("Radius", count(2, 25, "Enter Spiral Radius"), numbers.spiralRadius);
    begin(Generator::polyMirrors);
    add("Mirror Sides", count(2, 75, "Enter the Number of Sides."), numbers.polyMirrorSides);
    begin(Generator::matrix);
    // The matrix does not use the shared callback; its fields call makeMatrixMirrors themselves.
    addMatrix(*part, controls);
}

// The strip is made without a parent, so the caller has to put it into a layout or otherwise own
// it. Its buttons belong to it through the column. The watcher at the end holds plain pointers to
// three of them, so the strip must exist whenever the watchers run.
QWidget* makeViewStrip(DesignPicture& picture, DesignerControls& controls) {
    auto* strip = new QWidget;
    auto* column = new QVBoxLayout(strip);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    const auto add = [column](std::string_view caption, std::string_view image,
                              DesignerControls::Command command = {}) {
        auto* button = new PictureButton(caption);
        ImageLoader::loadPic(*button, image);
        setLook(button, "tool");
        button->setFixedSize(96, 68);
        // Buttons that get no command are left unconnected here, because bindFlag ties them to a
        // flag afterwards.
        if (command)
            QObject::connect(button, &PictureButton::clicked, button, performing(std::move(command)));
        column->addWidget(button);
        return button;
    };
    PictureButton* const btnZoomIn = add("Zoom In", "toolbar-zoomin", PatDisplay::zoomIn);
    PictureButton* const btnZoomOut = add("Zoom Out", "toolbar-zoomout", PatDisplay::zoomOut);
    // The flag is a member of the picture, so the picture must live as long as this button is in
    // use.
    controls.bindFlag(*add("Scroll", "ed-move"), picture.scrolls);
    add("Fit", "toolbar-zoom-fit", fitPattern);
    column->addStretch();
    controls.bindFlag(*add("Nodes", "nodes"), editing::state.showsVertices);
    controls.bindFlag(*add("Trims", "trim"), editing::state.showsTrimLines);
    controls.bindFlag(*add("Reflect", "mirrors"), editing::state.showsReflections);
    controls.bindFlag(*add("Grid Snap", "snap"), editing::state.snapsToGrid);
    PictureButton* const chkSafeArea = add("Safe Area", R"(FullFill\FullFillSafeArea)");
    // The safe area is part of the background, so a change of the flag alone would not show
    // without the refresh.
    controls.bindFlag(*chkSafeArea, state.CorvSafeAreaFlag, PatDisplay::refreshBackground);
    // The zoom buttons are greyed out at either end of the zoom range. The safe area button is
    // hidden altogether while the width is 0, when there is no area to show.
    controls.watch([=] {
        btnZoomIn->setEnabled(PatDisplay::canZoomIn());
        btnZoomOut->setEnabled(PatDisplay::canZoomOut());
        chkSafeArea->setVisible(sewingValues::state.safeAreaWidth != 0);
    });
    return strip;
}

}  // namespace patternDesigner
