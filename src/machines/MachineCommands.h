// What the lines of machine scripts can have done by the controller and the carriage. The controller link
// implements it and hands itself to the script engine; while there is none, nothing moves.
#pragma once

#include <string>
#include <string_view>

class MachineCommands {
  public:
    virtual ~MachineCommands() = default;

    /// Any command of the controller, by name. Names that it does not know do nothing.
    virtual void sendUsbCommand(const std::string& name, const std::string& firstArg,
                                const std::string& secondArg, const std::string& thirdArg,
                                const std::string& fourthArg) = 0;
    /// Sends "SEW ON" and keeps in mind that the machine now has to be switched off again.
    virtual void sewOn() = 0;

    virtual void engageMotors() = 0;
    virtual void disengageMotors() = 0;
    virtual void readCarriagePosition() = 0;
    virtual void makeSingleStitch() = 0;
    /// "TOP" or "BOTTOM", where the carriage stands now.
    virtual void setSafeAreaCorner(const std::string& corner) = 0;

    virtual void beep() = 0;
    virtual void pingCount() = 0;
    virtual void setTension(const std::string& value) = 0;
    /// Back to the tension of the sewing settings.
    virtual void restoreTension() = 0;
    /// "EXIT" while the machine reports a broken thread or does not run, else empty.
    virtual std::string checkThreadState() = 0;

    /// Shows a picture, by its file name, with the instructions of the sewing screen.
    virtual void showInstructionImage(const std::string& picture) = 0;
};
