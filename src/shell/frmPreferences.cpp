/*
 * Edits copies of the preferences and of the long-move settings, and hands them to the program
 * together on OK. The constructor makes a group of rows for each screen that the home functions
 * know. The add methods tie a control to a field of the copy, so that handling it changes nothing
 * outside the form, and Cancel only has to unload. The choice to open straight for sewing has no
 * field in the copies: accept reads it from its check box.
 */
#include "shell/frmPreferences.h"

#include "core/asking/messageBox.h"
#include "core/program/smallSettings.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "shell/homeFunctions.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/touchStyle.h"

#include <QCheckBox>
#include <QComboBox>
#include <QFormLayout>
#include <QGroupBox>
#include <QLabel>

#include <algorithm>

namespace {

// The order here is the order in the colour lists. A stored colour that is missing here still
// appears, as addColour puts it in front.
constexpr int offeredColours[] = {
    preferences::rgb(0, 0, 0),       preferences::rgb(64, 64, 64),    preferences::rgb(102, 102, 102),
    preferences::rgb(230, 230, 230), preferences::rgb(240, 240, 255), preferences::rgb(230, 230, 255),
    preferences::rgb(222, 0, 0),     preferences::rgb(255, 165, 0),   preferences::rgb(172, 107, 72),
    preferences::rgb(0, 160, 0),     preferences::rgb(0, 0, 222),     preferences::rgb(200, 0, 200),
    preferences::rgb(43, 122, 168),
};

// Red is in the lowest byte, then green, then blue: 42495 is 165 * 256 + 255 and gives red 255,
// green 165, blue 0. The shifts bind before the &, so the expression needs no brackets.
QIcon swatch(int colour) {
    QPixmap picture(64, 28);
    picture.fill(QColor(colour & 255, colour >> 8 & 255, colour >> 16 & 255));
    return picture;
}

}  // namespace

frmPreferences::frmPreferences() : Form("frmPreferences", "Options") {
    auto* groups = new QHBoxLayout;
    groups->setSpacing(24);
    QVBoxLayout* column = nullptr;
    // A group is there for the screen that the home screen opens by that word.
    const auto addGroup = [&](std::string_view title, std::string_view word) -> QFormLayout* {
        // Null tells the caller to leave out the rows as well, which is why each call stands in an
        // if.
        if (!homeFunctions::find(word)) return nullptr;
        auto* group = new QGroupBox(displayText(title));
        // The small groups share the last column.
        constexpr int mostColumns = 3;
        // Once three columns exist, column keeps pointing to the third. With all five groups
        // present, Pantographs and Print/Export therefore go below Quilt Layout; with fewer, a
        // later group can get a column of its own.
        if (groups->count() < mostColumns) {
            groups->addLayout(column = new QVBoxLayout);
            column->addStretch();
        }
        // The stretch has to stay the last item to hold the groups at the top. The first group
        // goes in at 0, the second at 1, each just before it.
        column->insertWidget(column->count() - 1, group);
        return new QFormLayout(group);
    };
    if (QFormLayout* rows = addGroup("Patterns", "selectandsew")) {
        chkSelectAndSew = new QCheckBox(displayText("Open straight on the sewing screen"));
        // This is asked of Utils, not of the copied preferences, and accept asks again to see
        // whether the user changed it.
        chkSelectAndSew->setChecked(Utils::opensStraightForSewing());
        rows->addRow(chkSelectAndSew);
        addSwitch(*rows, "Remove clipped fragments", &Preferences::REMOVEFRAGMENTS);
        addGapTolerance(*rows);
        addLongMoves(*rows);
        addSwitch(*rows, "Mark Next Zone Tool Enabled", &Preferences::markNextZoneToolOn);
        addSwitch(*rows, "Show Zone Marking Hints", &Preferences::zoneMarkingHintsOn);
    }
    if (QFormLayout* rows = addGroup("Pattern Designer", "corvanel")) {
        addColour(*rows, "Lines", &Preferences::patternLineColor);
        addColour(*rows, "Grid", &Preferences::gridColor);
        addColour(*rows, "Nodes", &Preferences::vertexColor);
        addColour(*rows, "Handles", &Preferences::handleColor);
        addColour(*rows, "Mirrors", &Preferences::mirrorColor);
        addChoice(*rows, "Handle size", "Small,Medium,Large", &Preferences::handleScale);
        addSwitch(*rows, "Auto continuous", &Preferences::autoContinuous);
    }
    if (QFormLayout* rows = addGroup("Quilt Layout", "morvane")) {
        addColour(*rows, "Selected blocks", &Preferences::selectedBlockColor);
        addColour(*rows, "Active block", &Preferences::activeBlockColor);
        addSwitch(*rows, "Row wrap", &Preferences::rowWrapFlag);
    }
    if (QFormLayout* rows = addGroup("Pantographs", "panto"))
        addSwitch(*rows, "Show the grid", &Preferences::pantoGridPref);
    if (QFormLayout* rows = addGroup("Print/Export", "print"))
        addColour(*rows, "Line Color", &Preferences::prexLINECOLOR);

    setLook(btnOK, "primary");
    QVBoxLayout* const page = dialogPage(*this, 24);
    page->addLayout(groups);
    page->addLayout(answerRow({btnCancel, btnOK}));
    connect(btnOK, &PictureButton::clicked, this, &frmPreferences::accept);
    connect(btnCancel, &PictureButton::clicked, this, &frmPreferences::unload);
}

// The pointer to member names the field, so one method serves all the switches. It listens to
// clicked, which setChecked does not emit, so only the user writes to the copy.
void frmPreferences::addSwitch(QFormLayout& rows, std::string_view caption, bool Preferences::*flag) {
    auto* box = new QCheckBox(displayText(caption));
    box->setChecked(edited.*flag);
    rows.addRow(box);
    connect(box, &QCheckBox::clicked, this, [this, flag](bool isOn) { edited.*flag = isOn; });
}

void frmPreferences::addColour(QFormLayout& rows, std::string_view caption, int Preferences::*colour) {
    auto* box = new QComboBox;
    box->setIconSize({64, 28});
    const bool isOffered = std::ranges::find(offeredColours, edited.*colour) != std::end(offeredColours);
    // Without this entry findData would return -1 and the box would show no colour at all. The
    // items have no text: the number behind each one is what gets stored.
    if (!isOffered) box->addItem(swatch(edited.*colour), {}, edited.*colour);
    for (const int offered : offeredColours)
        box->addItem(swatch(offered), {}, offered);
    box->setCurrentIndex(box->findData(edited.*colour));
    rows.addRow(displayText(caption), box);
    // The activated signal comes from the user's choice alone, so setting the index above does not
    // write back.
    connect(box, &QComboBox::activated, this,
            [this, box, colour] { edited.*colour = box->currentData().toInt(); });
}

// Items are separated by commas and shown through displayText, and storedText turns the chosen one
// back into the form that is kept. If the stored text matches no item, the first one shows, but
// the copy keeps its old value until the user picks something.
void frmPreferences::addChoice(QFormLayout& rows, std::string_view caption, std::string_view items,
                               std::string Preferences::*choice) {
    auto* box = new QComboBox;
    for (const std::string_view item : text::split(items, ","))
        box->addItem(displayText(item));
    box->setCurrentText(displayText(edited.*choice));
    rows.addRow(displayText(caption), box);
    connect(box, &QComboBox::activated, this,
            [this, box, choice] { edited.*choice = storedText(box->currentText()); });
}

void frmPreferences::addGapTolerance(QFormLayout& rows) {
    auto* button = new PictureButton(numbers::toText(edited.GAPTOL) + " in.");
    rows.addRow(displayText("Trim Auto Close"), button);
    connect(button, &PictureButton::clicked, this, [this, button] {
        const std::string length =
            Utils::showKeypadInput("Trim Auto Close", numbers::toText(edited.GAPTOL), "decimal", "200", "0",
                                   "Set allowable trim length (inches)");
        edited.GAPTOL = numbers::toFloat(length);
        // The caption is made from the number as it was parsed, so the button shows what will be
        // stored and not what was typed.
        button->setText(displayText(numbers::toText(edited.GAPTOL) + " in."));
    });
}

void frmPreferences::addLongMoves(QFormLayout& rows) {
    auto* box = new QCheckBox(displayText("Make long moves by hand"));
    // The box means the opposite of AUTO: a value other than that, in whatever case, counts as
    // moving by hand. The distance can be edited only while the box is ticked, but it is kept when
    // the tick goes.
    box->setChecked(!text::equalIgnoringCase(editedMoves.autoPrompt, "AUTO"));
    rows.addRow(box);
    auto* button = new PictureButton(numbers::toText(editedMoves.manualDistance) + " ft.");
    button->setEnabled(box->isChecked());
    rows.addRow(displayText("Longer than"), button);
    connect(box, &QCheckBox::clicked, this, [this, button](bool isOn) {
        editedMoves.autoPrompt = isOn ? "PROMPT" : "AUTO";
        button->setEnabled(isOn);
    });
    connect(button, &PictureButton::clicked, this, [this, button] {
        // A reference into the copy, so the assignment below stays within the form until OK.
        int& feet = editedMoves.manualDistance;
        feet =
            numbers::toInt(Utils::showKeypadInput("Long Moves", numbers::toText(feet), "integer", "20", "1",
                                                  "Set the length (feet) from which you move the machine"));
        button->setText(displayText(numbers::toText(feet) + " ft."));
    });
}

// The shared states take the copies before anything is written, so the new values hold for this
// run even if storing fails. The form closes in that case too, after the message.
void frmPreferences::accept() {
    moveTo::state = editedMoves;
    preferences::state = edited;
    const bool isStraight = chkSelectAndSew->isChecked();
    // The tag is written only if the choice differs from the stored one; an unchanged choice
    // counts as kept.
    const bool isRoadKept = isStraight == Utils::opensStraightForSewing() ||
                            Utils::setSelectAndSewTag(isStraight ? "SELECTANDSEW" : "BREVANT");
    if (!preferences::save() || !moveTo::writeMoveTo() || !isRoadKept)
        TsUtilities::tsMessageBox("", "The options could not be stored:\r\n" + platform::fileError(), "OK");
    unload();
}
