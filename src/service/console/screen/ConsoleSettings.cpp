/*
 * Lays out three columns: trap doors and firmware, numbers, and debug level with handle bars.
 * Changed numbers are saved together with their group and then read back by refresh(), which also
 * runs at the end of the constructor, so the fields show what is stored rather than what was
 * typed. A new debug level waits for Apply and a handle bar folder for Save. A new mode that was
 * accepted ends in the restart callback.
 */
#include "service/console/screen/ConsoleSettings.h"

#include "carriage/control/handleBars.h"
#include "carriage/link/controllerIdentity.h"
#include "carriage/link/firmware/rvUpdate.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/program/developerSettings.h"
#include "core/program/developerSwitches.h"
#include "core/program/runMode.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/files/Encryption.h"
#include "platform/files.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"

#include <QHBoxLayout>
#include <QLineEdit>

using TsUtilities::tsMessageBox;

namespace {

void reportUnless(bool isSaved) {
    // Takes the reason from platform::fileError() at the moment of the call, so call it straight
    // after the save, before other file work.
    if (!isSaved) tsMessageBox("", "This setting could not be saved.\r\n" + platform::fileError(), "OK");
}

int wholeValue(const NumberField* field) {
    return numbers::toInt32(field->value());
}

void addTrapDoors(Panel& panel) {
    for (const auto& [caption, name] : {std::pair{"Edit Forms", "EDITFORMS"},
                                        {"Burn-in/Tools Menu", "MASTERTOOLS"},
                                        {"RV Script Tool", "RVSCRIPTTOOL"},
                                        {"RV Sew Parameters", "EDITPARMS"},
                                        {"RV Debug Menu", "RVDEBUG"}}) {
        auto* chkTrap = panel.add(new Switch(caption));
        chkTrap->setChecked(EnableHandler::getTrap(name));
        // The lambda outlives the loop, but trap points to a string literal, which lasts as long
        // as the program.
        QObject::connect(chkTrap, &Switch::clicked, chkTrap, [chkTrap, trap = name](bool isOn) {
            if (!developerSettings::turnSwitch(trap, isOn))
                tsMessageBox("", std::string("traps.txt has no switch ") + trap + ", or cannot be written.",
                             "OK");
            // Reads the switch back instead of keeping isOn, so it falls back if the change did
            // not take.
            chkTrap->setChecked(EnableHandler::getTrap(trap));
        });
    }
}

}  // namespace

ConsoleSettings::ConsoleSettings(const std::function<void()>& restart) {
    auto* columns = new QHBoxLayout(this);
    columns->setContentsMargins(0, 0, 0, 0);
    columns->setSpacing(32);
    const auto addColumn = [columns] {
        auto* column = new Panel;
        columns->addWidget(column, 1);
        return column;
    };
    Panel* const first = addColumn();
    addTrapDoors(*first->addGroup("TrapDoors"));
    Panel* const firmware = first->addGroup("Firmware");
    firmware->add(new FittedLabel)->setText(displayText("Firmware: " + USBUtils::motorIdText()));
    lblAVRBL = firmware->add(new FittedLabel("hint"));
    addNumbers(*addColumn());
    Panel* const third = addColumn();
    addDebugLevel(*third->addGroup("Debug Level"), restart);
    addHandleBars(*third->addGroup("Handle Bar Simulation"));
    // Has to come last: refresh() writes to fields that the add methods above create, and their
    // pointers are unset until then.
    refresh();
}

void ConsoleSettings::addDebugLevel(Panel& panel, const std::function<void()>& restart) {
    radDebugLevel = panel.add(new ChoiceGrid(3, {{"Normal", ""}, {"Debug", ""}, {"Simulation", ""}}));
    // restart is captured by copy, since the reference ends with the constructor call while the
    // button lives on.
    panel.add(new ButtonGrid(1))->add("Apply", "", [this, restart] {
        const int mode = radDebugLevel->chosen();
        // With nothing chosen, or the current mode chosen again, no question is asked.
        if (mode < 0 || mode == Encryption::state.operatingMode) return;
        const bool isWanted = tsMessageBox("",
                                           "The program must be terminated and then re-started.\r\n"
                                           "Do you wish to apply the new debug level?",
                                           "Yes,No") != "No";
        // && binds tighter than ?:, so runMode is asked just when the user agreed. On "No" or a
        // refused mode, refresh() sets the choice back to what runMode reports.
        isWanted&& runMode::choose(mode) ? restart() : refresh();
    });
    auto* chkCollapseDebug = panel.add(new Switch("Collapse Debug"));
    chkCollapseDebug->setChecked(Debug::state.collapseDebug);
    connect(chkCollapseDebug, &Switch::clicked, this,
            [](bool isOn) { reportUnless(developerSettings::saveCollapseMode(isOn)); });
}

void ConsoleSettings::addNumbers(Panel& panel) {
    const auto addField = [this](Panel* group, const char* caption, const NumberField::Rules& rules,
                                 auto save) {
        auto* field = group->add(new NumberField(caption, rules));
        connect(field, &NumberField::changed, this, [this, save] {
            reportUnless(save());
            refresh();
        });
        return field;
    };
    // Width and height share one file, so a change to either writes both. The members are read
    // through this when a field changes, not here, where lblWidth and lblHeight are still unset.
    const auto saveArea = [this] {
        const auto tag = [](const NumberField* field, const char* name) {
            return xmiUtils::makeTag(numbers::toText(field->value()), name);
        };
        return fileManager::writeTextFile(Defines::getSafeAreaFile(),
                                          tag(lblWidth, "WIDTH") + "\r\n" + tag(lblHeight, "HEIGHT"));
    };
    Panel* const area = panel.addGroup("Safe Area");
    lblWidth = addField(area, "Width", {.lower = 2, .upper = 200, .unit = "in", .title = "Safe Area Width"},
                        saveArea);
    lblHeight = addField(area, "Height",
                         {.lower = 2, .upper = 200, .unit = "in", .title = "Safe Area Height"}, saveArea);
    lblLockTime = addField(panel.addGroup("Front Panel Lockout"), "(minutes)",
                           {.upper = 200, .decimals = 0, .title = "RV Lockout Time"},
                           [this] { return developerSettings::saveLockMinutes(wholeValue(lblLockTime)); });
    // Saved as a pair as well, so changing Min passes on Max as it stands.
    const auto saveCycles = [this] {
        return developerSettings::saveTestCycles({wholeValue(lblLeastCycles), wholeValue(lblMostCycles)});
    };
    Panel* const cycles = panel.addGroup("Self Test Cycles");
    lblLeastCycles =
        addField(cycles, "Min", {.decimals = 0, .title = "Enter MIN test cycles (0=infinite)"}, saveCycles);
    lblMostCycles = addField(cycles, "Max", {.decimals = 0, .title = "Enter MAX test cycles"}, saveCycles);
    panel.add(new ButtonGrid(1))->add("Refresh", "", [this] { refresh(); });
}

void ConsoleSettings::addHandleBars(Panel& panel) {
    auto* txtHandleBarPath = panel.add(new QLineEdit);
    txtHandleBarPath->setPlaceholderText(displayText("The location of hBar.txt"));
    auto* buttons = panel.add(new ButtonGrid(3));
    buttons->add("Save", "", [txtHandleBarPath] {
        if (!developerSettings::saveHandleBarFolder(storedText(txtHandleBarPath->text())))
            return reportUnless(false);
        // Emptied so that Enable, which fetches the stored path, shows whether the save worked.
        txtHandleBarPath->clear();
        tsMessageBox("", "Click 'Enable' to verify the path was stored, and to enable the simulation.", "OK");
    });
    buttons->add("Enable", "", [txtHandleBarPath] {
        // The stored folder replaces whatever is in the box, so a path that was typed but not
        // saved is lost. With no stored folder, the test mode is not enabled.
        txtHandleBarPath->setText(displayText(developerSettings::handleBarFolder()));
        if (!txtHandleBarPath->text().isEmpty()) return handleBars::enableTestMode();
        tsMessageBox("",
                     "You must copy the location of the hBar.txt file from the running .exe\r\n"
                     "then paste it in the path text box and click 'Save'.",
                     "OK");
    });
    buttons->add("Disable", "", [txtHandleBarPath] {
        txtHandleBarPath->clear();
        handleBars::disableTestMode();
    });
    panel.addNote("Resize Morvane screens to allow monitor space for the simulator.");
    panel.addNote("Note: You are in charge of starting and stopping the Handlebar Simulator.");
}

void ConsoleSettings::refresh() {
    constexpr int millisecondsPerMinute = 60'000;
    radDebugLevel->setChosen(runMode::chosen());
    const std::string area = fileManager::readTextFile(Defines::getSafeAreaFile());
    lblWidth->setValue(numbers::toDouble(xmiUtils::getTag(area, "WIDTH")));
    lblHeight->setValue(numbers::toDouble(xmiUtils::getTag(area, "HEIGHT")));
    // lockTime() is in milliseconds, so 300000 shows as 5. Dividing by a double avoids cutting off
    // a part of a minute here.
    lblLockTime->setValue(developerSettings::lockTime() / double{millisecondsPerMinute});
    const auto [least, most] = developerSettings::testCycles();
    // Each limit follows the other value, so Min cannot pass Max: with 5 and 20 stored, Min may be
    // 0 to 20 and Max 5 to 1000. refresh() runs after each change of a number, which keeps the
    // limits in step.
    lblLeastCycles->setLimits(0, most);
    lblLeastCycles->setValue(least);
    lblMostCycles->setLimits(least, 1000);
    lblMostCycles->setValue(most);
    const std::string list = fileManager::readTextFile(rvUpdate::updateListPath());
    // simplified() turns the line breaks of the list into single spaces, so it runs on as one
    // text.
    lblAVRBL->setText(displayText(list.empty() ? "No firmware files are listed." : list).simplified());
}
