/*
 * Offers a pad with a box that can be dragged by hand, and fits bounding boxes round a loaded
 * pattern. A press finds the section of the box under the finger, moves drag that section and the
 * release ends it, with the attributes shown anew each time. Load Box and Shrink Wrap go through
 * loadShape(), which asks for a pattern if there is none, then work on consoleBoxes and draw the
 * result with showShape().
 */
#include "service/console/screen/GraphicsTestPad.h"

#include "core/asking/fileDialog.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/pictureBox.h"
#include "ui/pictureDrawing.h"
#include "ui/TextBox.h"

#include <QComboBox>
#include <QHBoxLayout>

GraphicsTestPad::GraphicsTestPad()
    : PicTest(new PictureBox(this)),
      lblAttributes(new TextBox),
      consoleEditBox(*PicTest, plotColours::guide) {
    auto* tools = new Panel;
    tools->setFixedWidth(400);
    Panel* const shapes = tools->addGroup("Bounding Box");
    auto* cmbBox = shapes->add(new QComboBox);
    cmbBox->addItems(displayText(BoundingBoxes::getBoxNameList()).split(u','));
    cmbBox->setCurrentText(QStringLiteral("ONPOINT"));
    auto* buttons = shapes->add(new ButtonGrid(3));
    buttons->add("Load Pattern", "", [this] { loadPattern(); });
    buttons->add("Load Box", "", [this, cmbBox] {
        if (!loadShape(storedText(cmbBox->currentText()))) return;
        consoleBoxes.wrapPattern();
        consoleBoxes.fitTheBox();
        showShape("", ":");
    });
    buttons->add("Shrink Wrap", "", [this] {
        if (!loadShape("POLY:75")) return;
        consoleBoxes.shrinkWrap();
        showShape(numbers::toText(consoleBoxes.getBoxSideCount() - 1) + "\r\n", text::lineEnd);
    });
    tools->addGroup("Attributes")->add(lblAttributes);

    auto* sides = new QHBoxLayout(this);
    sides->setContentsMargins(0, 0, 0, 0);
    sides->setSpacing(16);
    sides->addWidget(PicTest, 1);
    sides->addWidget(tools);
    followFinger();
}

void GraphicsTestPad::showEvent(QShowEvent*) {
    // The layout is settled first, since the box is placed by the scale of the picture read below.
    layout()->activate();
    const platform::Scale& scale = PicTest->picture().scale();
    const MyPoint size{static_cast<float>(scale.width), static_cast<float>(scale.height)};
    // Makes a centred square of 60% of the height: on 800 by 600, half is 180 and the corners are
    // 220,120 and 580,480.
    const float half = 0.3F * size.y;
    consoleEditBox.init(MyPoint{size.x / 2 - half, size.y / 2 - half}.toString() + ':' +
                            MyPoint{size.x / 2 + half, size.y / 2 + half}.toString(),
                        0.025F * size.y, true, 48);
    consoleEditBox.drawBoxNew(true);
    editSection.clear();
    showAttributes();
}

void GraphicsTestPad::followFinger() {
    connect(PicTest, &PictureBox::pressed, this, [this](const PictureBox::Pointer& finger) {
        consoleEditBox.editAbort = false;
        // The section is fixed at the press, so a drag keeps hold of it even when the finger
        // strays.
        editSection = consoleEditBox.getSectionNew(finger.x, finger.y);
        showAttributes();
    });
    connect(PicTest, &PictureBox::moved, this, [this](const PictureBox::Pointer& finger) {
        // An exact match, so a move without a button, or with a second one held, drags nothing.
        if (finger.buttons != Qt::LeftButton) return;
        consoleEditBox.drag(editSection, finger.x, finger.y);
        showAttributes();
    });
    connect(PicTest, &PictureBox::released, this, [this] {
        consoleEditBox.release(editSection);
        showAttributes();
    });
}

void GraphicsTestPad::showAttributes() {
    const std::string attributes = consoleEditBox.getAttributes();
    // The labels below must follow the order of getAttributes(). With fewer than five values, at()
    // throws.
    const auto values = text::split(attributes, ":");
    std::string lines;
    for (std::size_t i = 0;
         const char* name : {"Angle:    ", "Width:    ", "Height:   ", "Center:   ", "Min Size: "})
        lines.append(name).append(values.at(i++)).append(text::lineEnd);
    lblAttributes->setBytes(lines + editSection);
}

void GraphicsTestPad::loadPattern() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    const std::string path = fileDialog::show();
    // A cancelled dialog leaves the former pattern in place.
    if (!path.empty()) pattern = PointListUtils::pointListToArray(OlvendPattern::readKPFtoPointString(path));
}

bool GraphicsTestPad::loadShape(std::string_view name) {
    // A loaded pattern is kept for later shapes, so the dialog comes up here just while there is
    // none. If there is still none afterwards, callers must stop, as consoleBoxes has not been set
    // up.
    if (pattern.empty()) loadPattern();
    if (pattern.empty()) return false;
    consoleBoxes.init(pattern, BoundingBoxes::makeInitBox(name));
    consoleBoxes.centerBoxes(true);
    Utils::clearPicture(PicTest->picture(), true);
    consoleBoxes.PlotPattern(PicTest->picture());
    return true;
}

void GraphicsTestPad::showShape(const std::string& heading, std::string_view separator) {
    consoleBoxes.plotBox(PicTest->picture());
    lblAttributes->setBytes(
        heading + text::replaceAll(PointListUtils::pointArrayToList(consoleBoxes.getBox()), ":", separator));
}
