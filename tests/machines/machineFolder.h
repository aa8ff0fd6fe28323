// An install folder with one sewing machine chosen, and all that the program remembers of machines forgotten.
#pragma once

#include "machines/axisSigns.h"
#include "machines/machineAlarms.h"
#include "machines/MachineCommands.h"
#include "machines/machineScripts.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"
#include "machines/SewModelHolder.h"
#include "support/installFolder.h"

#include <string>
#include <vector>

// The closing backslash lets a test append a file name directly, as MachineFolder does with
// MachineScripts.xml.
inline const std::string machineFolder = R"(supt\SewModels\SewModel_long7\)";

// These states are static and outlive a test, so each is assigned an empty value. The alarms sit
// beside the handler's state, not inside it, and need a line of their own.
inline void forgetMachines() {
    SewModelHolder::state = {};
    SewingMachine::state = {};
    machineScripts::state = {};
    MachineUniqueHandler::state = {};
    MachineUniqueHandler::alarms = {};
    axisSigns::state = {};
}

class MachineFolder : public TemporaryInstallFolder {
  public:
    explicit MachineFolder(std::string_view scripts = {})
        : TemporaryInstallFolder({{R"(supt\SewModels\selectedSewModel.txt)",
                                   "<0>Brand,12,Arm,34,5,6,65,Slider,long,7,BRN,LA</0>"},
                                  {machineFolder + "MachineScripts.xml", scripts}}) {
        // The base class has written the files by now, so whatever is loaded after this comes from
        // the new folder and not from an earlier test.
        forgetMachines();
    }
    // Runs before the base class is destroyed, so nothing remembered outlives the folder it was
    // read from.
    ~MachineFolder() { forgetMachines(); }
};

/// Notes what a script had done.
class NotingMachine final : public MachineCommands {
  public:
    // Create it after the MachineFolder, whose constructor would clear this pointer again.
    // Declared in that order, it is also destroyed first, and the folder's destructor then drops
    // the pointer.
    NotingMachine() { MachineUniqueHandler::state.machine = this; }

    std::vector<std::string> notes;
    // Set by the test as the answer of checkThreadState, which leaves no note.
    std::string threadState;

    void sendUsbCommand(const std::string& name, const std::string& firstArg, const std::string& secondArg,
                        const std::string& thirdArg, const std::string& fourthArg) override {
        // All four arguments are written even when empty, so a command X with the single argument
        // 1 is noted as X(1,,,).
        notes.push_back(name + "(" + firstArg + "," + secondArg + "," + thirdArg + "," + fourthArg + ")");
    }
    void sewOn() override { notes.push_back("sewing on"); }
    void engageMotors() override { notes.push_back("engaged"); }
    void disengageMotors() override { notes.push_back("released"); }
    void readCarriagePosition() override { notes.push_back("position"); }
    void makeSingleStitch() override { notes.push_back("stitch"); }
    void setSafeAreaCorner(const std::string& corner) override { notes.push_back("corner " + corner); }
    void beep() override { notes.push_back("beep"); }
    void pingCount() override { notes.push_back("ping"); }
    void setTension(const std::string& value) override { notes.push_back("tension " + value); }
    void restoreTension() override { notes.push_back("own tension"); }
    std::string checkThreadState() override { return threadState; }
    void showInstructionImage(const std::string& picture) override { notes.push_back(picture); }
};
