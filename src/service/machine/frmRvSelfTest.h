// The carriage's self test, for service: limit switches, encoders and motors, a sewn rectangle, runs across
// the safe area and moves of a typed length.
#pragma once

#include "carriage/control/rvCalibrate.h"
#include "ui/controls.h"
#include "ui/Form.h"

#include <QCheckBox>
#include <QLabel>

#include <functional>
#include <optional>

class ChoiceGrid;
class NumberField;
class Panel;
class PictureButton;
class StopCover;

class frmRvSelfTest final : public Form {
  public:
    frmRvSelfTest();

  private:
    void addMotors(Panel& panel);
    void addSwitches(Panel& panel);
    void addCycles(Panel& panel);
    void addMoves(Panel& panel);
    PictureButton* makeButton(std::string_view caption, std::function<void()> handler);
    PictureButton* makeMotorButton(std::string_view caption, void (frmRvSelfTest::*handler)());

    void onLoad() override;
    void onUnload() override;

    void toggleMotors();
    void runMotorTest();
    void sewRectangle();
    void readLimitSwitches();
    void runCycles();
    /// With Stop on the screen.
    void drive(std::string_view whatHappens, const std::function<void(StopCover&)>& move);
    void showCounts(int firstLabel, std::optional<MachinePoint> counts);
    void showEngaged(bool isEngaged);

    ControlArray<QLabel> lblCounts{{"X:", "Y:", "X:", "Y:"}, this};  // of the motors, then of the encoders
    ControlArray<QCheckBox> chkSwitch{{"Back", "Front", "Left", "Right"}, this};
    QLabel* lblEngaged = new QLabel(this);
    QLabel* lblRunningCount = new QLabel(this);
    ChoiceGrid* optDir = nullptr;
    NumberField* numCycles = nullptr;
    bool areMotorsEngaged = false;
    bool isAtWork = false;  // the waits of one button let touches on the others in
};

namespace rvSelfTest {

void launchSelfTest();

}  // namespace rvSelfTest
