// The link to the real carriage, as the program's start and the scripts of the sewing machines use it. The
// program has one, which shell/Wiring.cpp hands to both.
#pragma once

#include "carriage/control/CarriageLink.h"
#include "carriage/link/LinkTimers.h"
#include "machines/MachineCommands.h"

#include <optional>

class ControllerLink final : public CarriageLink, public MachineCommands {
  public:
    ~ControllerLink() override;

    /// Calibrates, too: for that the quilter is asked to push the carriage to the middle.
    bool open() override;
    bool isOpen() const override;
    void close() override;
    std::string whyNotOpen() const override;
    std::string calibrationWarning() const override;
    std::string firmwareVersion() const override;
    std::string controllerReport() override;
    void measureSafeArea() override;

    void sendUsbCommand(const std::string& name, const std::string& firstArg, const std::string& secondArg,
                        const std::string& thirdArg, const std::string& fourthArg) override;
    void sewOn() override;
    void engageMotors() override;
    void disengageMotors() override;
    void readCarriagePosition() override;
    void makeSingleStitch() override;
    void setSafeAreaCorner(const std::string& corner) override;
    void beep() override;
    void pingCount() override;
    void setTension(const std::string& value) override;
    void restoreTension() override;
    std::string checkThreadState() override;
    void showInstructionImage(const std::string& picture) override;

  private:
    std::optional<LinkTimers> timers;
    std::string trouble;
};
