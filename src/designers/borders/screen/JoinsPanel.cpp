/*
 * Sets how neighbouring patterns are joined, what bridges the gaps, and where the fills and the
 * sewing begin and end. The middle section is a GapsPanel, which handles its own input and is
 * refreshed from showDesign here. The other two write to the design through the editing object,
 * the ends taking their places from the needle. showDesign then hides or disables whatever the
 * present border has no use for.
 */
#include "designers/borders/screen/JoinsPanel.h"

#include "borders/design/borderSewing.h"
#include "designers/borders/screen/GapsPanel.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"

namespace borders {

namespace {

/// In the order of their buttons.
constexpr std::string_view joinLetters = "SWE";

}  // namespace

// The gaps panel is put into sections[1] while the members are being initialised, so sections must
// be declared ahead of fraGaps.
JoinsPanel::JoinsPanel(BorderEditing& itsEditing, BorderView& view)
    : StepPanel(itsEditing),
      sections(addSections({"Spacing", "Gaps", "Ends"})),
      fraGaps(sections[1]->add(new GapsPanel(editing, view))) {
    makeJoins(*sections[0]);
    makeEnds(*sections[2]);
}

void JoinsPanel::makeJoins(Panel& section) {
    // In the order of BorderDesign::Join, since the index is cast to it below. The conditions in
    // showDesign follow the same order.
    constexpr const char* titles[] = {"At the corners", "Between the fills", "Beside the center",
                                      "Between the centers"};
    for (std::size_t join = 0; join < btnJoin.size(); ++join) {
        btnJoin[join] = section.addGroup(titles[join])
                            ->add(new ChoiceGrid(3, {{"Spaced", R"(borders\join-spaced)"},
                                                     {"By Edges", R"(borders\join-edges)"},
                                                     {"By Ends", R"(borders\join-ends)"}}));
        connect(btnJoin[join], &ChoiceGrid::chose, this, [this, join](int index) {
            // The button index picks the letter: 0 gives 'S' for spaced, 1 'W' for edges and 2 'E'
            // for ends.
            editing.setJoin(static_cast<BorderDesign::Join>(join), joinLetters[index]);
        });
    }
}

void JoinsPanel::makeEnds(Panel& section) {
    btnLimits = section.addGroup("Limit the fills at the needle")->add(new ButtonGrid(3));
    for (const BorderSide side : bothSides) {
        const bool isLeft = side == BorderSide::left;
        btnLimits->add(
            isLeft ? "Left" : "Right", isLeft ? R"(borders\limit-left)" : R"(borders\limit-right)",
            [this, side] {
                // The limit is set only from within atNeedle, which supplies the place.
                atNeedle([&](MyPoint place) {
                    editing.change([&](BorderDesign& changed) { changed.setUserEdge(side, place); });
                });
            });
    }
    btnLimits->add("Clear", "toolbar-delete", [this] { editing.change(&BorderDesign::clearEndPoints); });

    for (const BorderSide side : bothSides) {
        const bool isLeft = side == BorderSide::left;
        ButtonGrid* const grid = btnSewPoint[side] =
            section.addGroup(isLeft ? "Begin sewing at the needle" : "End sewing at the needle")
                ->add(new ButtonGrid(3));
        grid->add(isLeft ? "Start" : "End", isLeft ? R"(TsImages\start point)" : R"(TsImages\end point)",
                  [this, side] { atNeedle([&](MyPoint place) { editing.setSewPoint(side, place); }); });
        grid->add("Bend", "line-spline",
                  [this, side] { atNeedle([&](MyPoint place) { editing.setSewHandle(side, place); }); });
        grid->add("Remove", "toolbar-delete", [this, side, isLeft] {
            removeSewPoints({side}, isLeft ? "REMOVELEFTEND" : "REMOVERIGHTEND");
        });
    }
    btnRemoveBoth = section.add(new ButtonGrid(1));
    // Both points go in a single change, not in one for each side.
    btnRemoveBoth->add("Remove Start and End", {}, [this] {
        removeSewPoints({BorderSide::left, BorderSide::right}, "REMOVEBOTHENDPOINTS");
    });
}

// Resets the alignment of each given side, which drops its bend along with its point. The lambda
// copies the initializer_list but not its elements, so it may be run only during this call, while
// the caller's list still exists.
void JoinsPanel::removeSewPoints(std::initializer_list<BorderSide> sides, std::string_view guiAction) {
    editing.change(
        [sides](BorderDesign& changed) {
            for (const BorderSide side : sides)
                changed.sewAlign[side] = {};
        },
        guiAction);
}

void JoinsPanel::showDesign() {
    const BorderObj& border = editing.border();
    const bool hasFill = !design().fillPatternFileName.empty(), hasCenter = design().hasCenter();
    sections[section()]->setEnabled(!border.parts().letters.empty());
    // Corners can always be set; the other joins need the patterns that meet there, and a join
    // between centers needs two of them.
    const bool exists[] = {true, hasFill, hasFill && hasCenter, hasCenter && design().centerPatterns == 2};
    for (std::size_t join = 0; join < btnJoin.size(); ++join) {
        const auto chosen = joinLetters.find(design().joinCode[join]);
        // The parent is the group with the title, so the heading disappears together with its
        // buttons.
        btnJoin[join]->parentWidget()->setVisible(exists[join]);
        // A code that is none of the three letters is shown as Spaced.
        btnJoin[join]->setChosen(chosen == joinLetters.npos ? 0 : static_cast<int>(chosen));
        btnJoin[join]->button(2)->setEnabled(border.mayJoinByEnds(static_cast<BorderDesign::Join>(join)));
    }
    fraGaps->showDesign();

    const auto& aligns = design().sewAlign;
    const bool isInZones = borderSewing::needsZones(border);
    // Clear stays available for a border sewn in zones, as does Remove below, so that places set
    // before the border grew too long can still be taken away.
    btnLimits->button(2)->setEnabled(isPlace(design().userEdge.left) || isPlace(design().userEdge.right));
    for (const BorderSide side : bothSides) {
        btnLimits->button(side == BorderSide::left ? 0 : 1)->setEnabled(!isInZones);
        btnSewPoint[side]->button(0)->setEnabled(!isInZones);
        // A bend belongs to a point, so one must be set first.
        btnSewPoint[side]->button(1)->setEnabled(!isInZones && aligns[side].isSet());
        btnSewPoint[side]->button(2)->setEnabled(aligns[side].isSet());
    }
    btnRemoveBoth->setVisible(aligns.left.isSet() && aligns.right.isSet());
}

std::string JoinsPanel::hint() const {
    if (editing.border().parts().letters.empty())
        return "There is nothing to connect yet: choose patterns in step 3.";
    if (section() == 0)
        return "Joined patterns are stretched to fill the border; spaced ones keep their shape.";
    // Has to come before the general text for this section, which would otherwise ask for buttons
    // that showDesign has disabled.
    if (section() == 2 && borderSewing::needsZones(editing.border()))
        return "This border is longer than the safe area, so each of its zones is placed by itself.";
    if (section() == 2)
        return "To meet a border that is sewn already, bring the needle to its end and touch Start or End.";
    return design().gapManager.getSelectedIdx() < 0
               ? "Tap the rings of the gaps that you want to bridge or widen."
               : "Choose what is sewn across the selected gaps.";
}

}  // namespace borders
