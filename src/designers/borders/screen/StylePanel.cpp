/*
 * Sets the style, edge and size of the border in one section, and lets the user fix its corners
 * and side seams at the needle in the other. Edits go out through BorderEditing and come back by
 * showDesign, which marks the choices, fits the width field and loads the guide pictures. The two
 * Keep switches are not read from the design: their state stays in the panel and goes along with
 * each width or handle that is sent.
 */
#include "designers/borders/screen/StylePanel.h"

#include "carriage/link/linkState.h"
#include "core/text/numbers.h"
#include "designers/borders/frmBorderDimensions.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

namespace borders {

namespace {

constexpr int guides = 4;
// Left to right, the order that gives a guide its number. That number picks the button, the handle
// and the picture, so the three change together.
constexpr const char* guideNames[] = {"Outer Left", "Inner Left", "Inner Right", "Outer Right"};

}  // namespace

StylePanel::StylePanel(BorderEditing& itsEditing) : StepPanel(itsEditing) {
    const auto sections = addSections({"Shape", "On the Fabric"});
    makeShape(*sections[0]);
    makeHandles(*sections[1]);
}

void StylePanel::makeShape(Panel& shape) {
    btnStyle = shape.addGroup("At the ends")
                   ->add(new ChoiceGrid(4, {{"Corner", R"(borders\style-corner)"},
                                            {"Miter", R"(borders\style-miter)"},
                                            {"Block", R"(borders\style-block)"},
                                            {"None", R"(borders\style-none)"}}));
    // The index is cast straight to BorderType, so the buttons must stand in the order of that
    // enum's values; the edge buttons below follow the same rule.
    connect(btnStyle, &ChoiceGrid::chose, this, [this](int index) {
        editing.change(
            [index](BorderDesign& changed) { changed.setBorderType(static_cast<BorderType>(index)); },
            "BORDERTYPE");
    });
    btnEdge =
        shape.addGroup("Edge of the quilt")
            ->add(new ChoiceGrid(2, {{"Top", R"(borders\edge-top)"}, {"Bottom", R"(borders\edge-bottom)"}}));
    connect(btnEdge, &ChoiceGrid::chose, this,
            [this](int index) { editing.setBorderEdge(static_cast<BorderEdge>(index)); });
    shape.addGroup("Size")->add(new ButtonGrid(1))->add("Length and Width", "toolbar-ruler", [this] {
        askForSize();
    });
}

void StylePanel::makeHandles(Panel& fabric) {
    btnCorners = fabric.addGroup("The needle is at this corner")->add(new ButtonGrid(guides));
    btnSides = fabric.addGroup("The needle is on this side seam")->add(new ButtonGrid(guides));
    for (int guide = 0; guide < guides; ++guide) {
        btnCorners->add(guideNames[guide], "borders", [this, guide] { setHandle(guide); });
        // Handles 0 to 3 are the corners and 4 to 7 the side seams: Inner Right is guide 2, so its
        // corner is handle 2 and its seam 6.
        btnSides->add({}, "borders", [this, guide] { setHandle(guides + guide); })
            ->setAccessibleName(QStringLiteral("%1 Seam").arg(QLatin1String(guideNames[guide])));
    }
    numWidth = fabric.add(new NumberField("Border width", {.lower = 0.25, .unit = "in"}));
    chkByWidth = fabric.add(new Switch("Keep this width"));
    chkVerticals = fabric.add(new Switch("Keep the sides upright"));
    chkByWidth->setChecked(true);
    chkVerticals->setChecked(true);
    connect(chkByWidth, &Switch::clicked, this, &StylePanel::applyWidth);
    connect(numWidth, &NumberField::changed, this, [this](double inches) {
        editing.setWidth(static_cast<float>(inches), chkByWidth->isChecked(), chkVerticals->isChecked());
    });
}

void StylePanel::askForSize() {
    const MyPoint size = design().bLines.getAvgDims();
    frmBorderDimensions dialog(size.x, size.y);
    dialog.showModal();
    if (dialog.wasAccepted)
        editing.setSize(static_cast<float>(dialog.dimensions.get(BorderDimensions::outerEdge)),
                        static_cast<float>(dialog.dimensions.get(BorderDimensions::borderWidth)));
}

void StylePanel::setHandle(int handle) {
    atNeedle([&](MyPoint place) {
        editing.setBorderPoint(place, handle, chkByWidth->isChecked(), chkVerticals->isChecked());
    });
}

void StylePanel::applyWidth() {
    // The width itself stays; it is sent again so that the new state of the switch goes with it.
    editing.setWidth(design().autoBorderWidth, chkByWidth->isChecked(), chkVerticals->isChecked());
}

void StylePanel::showDesign() {
    btnStyle->setChosen(static_cast<int>(design().borderType));
    btnEdge->setChosen(static_cast<int>(design().borderEdge));
    numWidth->setValue(design().autoBorderWidth);
    // The upper limit is a third of the border's width, to two decimals: 24 gives 8. A width of
    // 0.6 would give 0.2, which is raised to 0.25 so that the upper limit does not fall below the
    // lower.
    numWidth->setLimits(0.25, std::max(0.25, numbers::roundTo(editing.border().getBorderWidth() / 3.0, 2)));
    // edgeOfPictures starts empty and so equals no edge, which makes the first call load the
    // pictures. Later calls load them again when the edge has changed.
    if (std::exchange(edgeOfPictures, design().borderEdge) == design().borderEdge) return;
    const std::string start =
        design().borderEdge == BorderEdge::top ? R"(borders\top-)" : R"(borders\bottom-)";
    for (int guide = 0; guide < guides; ++guide) {
        ImageLoader::loadPic(*btnCorners->button(guide), start + numbers::toText(guide));
        ImageLoader::loadPic(*btnSides->button(guide), start + numbers::toText(guides + guide));
    }
}

std::string StylePanel::hint() const {
    if (section() == 0) return "Choose how the border ends, and give it its size; or place it on the fabric.";
    return usbLink::isSimulation()
               ? "Tap where a corner of the border lies, then touch that corner's button."
               : "Bring the needle to a corner of the border, then touch that corner's button.";
}

}  // namespace borders
