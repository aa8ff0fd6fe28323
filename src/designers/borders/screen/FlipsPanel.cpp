/*
 * Offers the flips and turns of the fill, center and corner patterns, one section for each, and
 * the reversal of the whole border. The buttons do not hold the state: a touch changes the design
 * through the editing object, and showDesign sets each button from the design again. For that,
 * every checkable button is listed in toggles with a function that reads its flag.
 */
#include "designers/borders/screen/FlipsPanel.h"

#include "designers/borders/frmCornerEditor.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"

#include <cmath>

namespace borders {

namespace {

// Indexed by section(), so the order must match the sections added in the constructor and the
// array in hasPatternOfSection.
constexpr const char* sectionNames[] = {"fill", "center", "corner"};

}  // namespace

FlipsPanel::FlipsPanel(BorderEditing& itsEditing)
    : StepPanel(itsEditing), sections(addSections({"Fill", "Center", "Corner"})) {
    makeFill(*sections[0]);
    auto* center = sections[1]->addGroup("Flip the center")->add(new ButtonGrid(3));
    addFlag(*center, "Mirror", "ed-fliph", &BorderDesign::centerPatternHFlip);
    addFlag(*center, "Invert", "ed-flipv", &BorderDesign::centerPatternVFlip);
    makeCorner(*sections[2]);
    btnReverse = addGroup("The whole border")->add(new ButtonGrid(1));
    btnReverse->add("Reverse Direction", "toolbar reverse",
                    [this] { editing.changeCorner([](BorderDesign& changed) { changed.reverseDir(); }); });
}

void FlipsPanel::makeFill(Panel& section) {
    constexpr Flag half = &BorderDesign::fillPatternHFlipHalf, alternate = &BorderDesign::fillPatternHFlipAlt;
    auto* across = section.addGroup("Mirror left to right")->add(new ButtonGrid(3));
    // All clears both partial flips, while Half and Alternate clear each other and leave All as it
    // is. With Half on, a touch on Alternate therefore turns Half off.
    addFlag(*across, "All", R"(borders\mirror-all)", &BorderDesign::fillPatternHFlips, {half, alternate});
    addFlag(*across, "Half", R"(borders\mirror-half)", half, {alternate});
    addFlag(*across, "Alternate", R"(borders\mirror-alternate)", alternate, {half});
    auto* down = section.addGroup("Turn upside down")->add(new ButtonGrid(2));
    addFlag(*down, "All", R"(borders\invert-all)", &BorderDesign::fillPatternVFlips,
            {&BorderDesign::fillPatternVFlipAlt});
    addFlag(*down, "Alternate", R"(borders\invert-alternate)", &BorderDesign::fillPatternVFlipAlt);
}

void FlipsPanel::makeCorner(Panel& section) {
    auto* flips = section.addGroup("Flip about the miter")->add(new ButtonGrid(2));
    for (const BorderSide side : bothSides) {
        const bool isLeft = side == BorderSide::left;
        // The side is captured by value, because the handlers are used long after this loop has
        // ended.
        const auto flip = [side](BorderDesign& changed) {
            changed.cornerFlip[side] = !changed.cornerFlip[side];
        };
        addToggle(
            flips->add(isLeft ? "Left" : "Right", isLeft ? R"(borders\flip-left)" : R"(borders\flip-right)",
                       [this, flip] { editing.changeCorner(flip); }),
            [side](const BorderDesign& shown) { return shown.cornerFlip[side]; });
    }

    Panel* const base = section.addGroup("The pattern itself");
    auto* turns = base->add(new ButtonGrid(3));
    const auto mirror = [](BorderDesign& changed) { changed.baseCornerFlip = !changed.baseCornerFlip; };
    addToggle(
        turns->add("Mirror", "ed-fliph", [this, mirror] { editing.changeCorner(mirror, "FLIPCORNERBASE"); }),
        &BorderDesign::baseCornerFlip);
    turns->add("Turn", R"(TsImages\rotate)",
               [this] { turnCorner(std::fmod(std::floor(design().cornerRotate / 90) * 90 + 450, 360.0F)); });
    btnEditCorner =
        turns->add("Edit", R"(borders\fit-inner)", [this] { frmCornerEditor(editing).showModal(); });
    numAngle = base->add(new NumberField("Angle", {.lower = -270, .upper = 270, .decimals = 1}));
    connect(numAngle, &NumberField::changed, this,
            [this](double degrees) { turnCorner(static_cast<float>(degrees)); });
}

void FlipsPanel::addFlag(ButtonGrid& grid, const char* caption, const char* picture, Flag flag,
                         std::vector<Flag> excluded) {
    // The flag and the flags it excludes are altered in one change, so the design is not seen with
    // both set in between.
    const auto toggle = [flag, others = std::move(excluded)](BorderDesign& changed) {
        changed.*flag = !(changed.*flag);
        for (const Flag other : others)
            changed.*other = false;
    };
    // The member pointer itself serves as the reading function, since std::function can call it on
    // a design.
    addToggle(grid.add(caption, picture, [this, toggle] { editing.change(toggle); }), flag);
}

void FlipsPanel::addToggle(PictureButton* button, std::function<bool(const BorderDesign&)> isOn) {
    button->setCheckable(true);
    toggles.push_back({button, std::move(isOn)});
}

void FlipsPanel::turnCorner(float degrees) {
    editing.changeCorner([degrees](BorderDesign& changed) { changed.cornerRotate = degrees; },
                         "ROTATECORNER");
}

bool FlipsPanel::hasPatternOfSection() const {
    return std::array{!design().fillPatternFileName.empty(), design().hasCenter(),
                      design().hasCorners()}[section()];
}

void FlipsPanel::showDesign() {
    // Only the section on show is brought up to date here; hasPatternOfSection knows no other.
    sections[section()]->setEnabled(hasPatternOfSection());
    for (const auto& [button, isOn] : toggles)
        button->setChecked(isOn(design()));
    numAngle->setValue(design().cornerRotate);
    // The corner editor is offered only for borders of the corner type, and not in the "EZ" mode.
    btnEditCorner->setVisible(design().borderType == BorderType::corner && design().operationMode != "EZ");
    btnReverse->setEnabled(!editing.border().layout().isEmpty());
}

std::string FlipsPanel::hint() const {
    const std::string name = sectionNames[section()];
    return hasPatternOfSection() ? "Flip the " + name + " until it runs the way you want it."
                                 : "This border has no " + name + " pattern: choose one in step 3.";
}

}  // namespace borders
