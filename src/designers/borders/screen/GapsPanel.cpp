/*
 * Selects gaps of the border and sets how they are sewn across. Selections go through
 * editing.select and settings through editing.change, where applyGapParm puts a value into all
 * selected gaps at once. showDesign works the other way and fills the fields from the one gap that
 * getSelectedIdx names, so with several selected the fields show the values of that one. Selecting
 * by group and showing the cuts are states of the view, not of the design.
 */
#include "designers/borders/screen/GapsPanel.h"

#include "core/text/text.h"
#include "designers/borders/screen/BorderView.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

#include <algorithm>

namespace borders {

GapsPanel::GapsPanel(BorderEditing& itsEditing, BorderView& itsView) : editing(itsEditing), view(itsView) {
    auto* selection = add(new ButtonGrid(4));
    selection->add("All", {}, [this] { editing.select(&GapManager::SelectAll); });
    selection->add("None", {}, [this] { editing.select(&GapManager::selectNone); });
    selection
        ->add("Groups", {},
              [this] {
                  view.selectsByGroup = !view.selectsByGroup;
                  // Switching groups on also brings the present selection up to date; switching
                  // them off leaves it as it is.
                  if (view.selectsByGroup) editing.select(&GapManager::updateSelectionGroups);
              })
        ->setCheckable(true);
    selection->add("More", {}, [this] { showMore(); });

    // Holds just the fields that need a selected gap, so that showDesign can disable them together
    // while the lock and the switch for the cuts stay usable.
    fraSettings = add(new Panel);
    btnLineType = fraSettings->add(new ChoiceGrid(3, {{"Open", R"(borders\gap-open)"},
                                                      {"Line", R"(borders\gap-line)"},
                                                      {"Curve", R"(borders\gap-curve)"}}));
    btnLineType->button(0)->setAccessibleName(QStringLiteral("Open Gap"));
    connect(btnLineType, &ChoiceGrid::chose, this, [this](int index) {
        // The index of the button is stored as the line type, and showDesign turns it back the
        // same way. The order of the buttons must therefore follow GapSettings::LineType.
        applyGapParm([index](GapBlock& gap) { gap.linetype = static_cast<GapSettings::LineType>(index); });
    });
    numCut = addPair("cut", &GapSettings::truncation, 100);
    numCurve = addPair("bend", &GapSettings::handleLength, 200);

    chkLock = add(new Switch("Right follows left"));
    chkLock->setChecked(true);
    auto* chkCuts = add(new Switch("Show what is cut"));
    connect(chkCuts, &Switch::clicked, this, [this](bool isOn) {
        view.showsCuts = isOn;
        // No design has changed, so the view has to be told to draw itself again.
        view.redraw();
    });
}

// Makes a left and a right field for one setting, which is named by a member pointer so that cut
// and bend share this code. The upper limit is in percent: 100 for the cut, 200 for the bend.
Sided<NumberField*> GapsPanel::addPair(const std::string& name, Setting setting, int upper) {
    Sided<NumberField*> fields;
    for (const BorderSide side : bothSides) {
        fields[side] =
            fraSettings->add(new NumberField((side == BorderSide::left ? "Left " : "Right ") + name,
                                             {.upper = upper, .step = 1, .decimals = 0, .unit = "%"}));
        connect(fields[side], &NumberField::changed, this, [this, side, setting](double percent) {
            // With the lock on, 30 entered at the left sets both sides to 30; 50 entered at the
            // right afterwards leaves the left at 30.
            applyGapParm([&](GapBlock& gap) {
                (gap.*setting)[side] = static_cast<int>(percent);
                // The lock leads from the left only, so that the right can still be set by itself.
                if (chkLock->isChecked()) (gap.*setting).right = static_cast<int>(percent);
            });
        });
    }
    return fields;
}

void GapsPanel::applyGapParm(const std::function<void(GapBlock&)>& set) {
    editing.change([&](BorderDesign& design) { design.gapManager.updateSelected(set); });
}

void GapsPanel::showMore() {
    const std::pair<std::string_view, std::function<void(GapManager&)>> actions[] = {
        {"Copy", &GapManager::copyGaps},
        {"Paste", &GapManager::paste},
        {"Paste Reversed", &GapManager::pasteReverse},
        {"Flip End to End", &GapManager::reverseGaps},
        {"Reset Selected", [](GapManager& gaps) { gaps.updateSelected(&GapBlock::init); }},
        {"Reset All", &GapManager::clearAllGaps}};
    std::vector<std::string_view> captions;
    for (const auto& action : actions)
        captions.push_back(action.first);
    // The captions are joined by commas for the dialog, so none may contain one. The answer is
    // compared with them, and a text that matches none changes nothing.
    const std::string chosen = Utils::showChoiceDialog(text::join(captions, ","), "Gaps");
    for (const auto& action : actions)
        if (action.first == chosen)
            editing.change([&](BorderDesign& design) { action.second(design.gapManager); });
}

void GapsPanel::showDesign() {
    const GapManager& gaps = editing.design().gapManager;
    const int first = gaps.getSelectedIdx();
    const GapBlock& gap = gaps.gap(first);
    fraSettings->setEnabled(first >= 0);
    btnLineType->setChosen(first >= 0 ? gap.linetype : -1);
    for (const BorderSide side : bothSides) {
        // Beyond an end of the border there is no pattern to cut or to follow.
        const bool hasPattern = first != (side == BorderSide::left ? 0 : gaps.count() - 1);
        numCut[side]->setValue(gap.truncation[side]);
        numCut[side]->setEnabled(hasPattern);
        numCurve[side]->setValue(gap.handleLength[side]);
        // The bend matters only for a curve, so its fields are disabled for the other line types.
        numCurve[side]->setEnabled(hasPattern && gap.linetype == GapSettings::spline);
    }
}

}  // namespace borders
