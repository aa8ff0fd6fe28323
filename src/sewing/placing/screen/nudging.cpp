#include "sewing/placing/screen/nudging.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/PlacedStitches.h"
#include "ui/StopCover.h"

#include <cmath>

StepSizes::StepSizes(int columns) : ChoiceGrid(columns) {
    for (const std::string size : {"Small", "Medium", "Large"})
        add(size + (columns == 1 ? " " : "\n") + "Steps");
    setChosen(2);
}

void StepSizes::nudge(NudgeDirection direction) const {
    const double machineUnits = 25 << chosen();
    // Left is left on the screen, whichever way the motors count.
    const MyPoint step = rvCalibrate::toInches({machineUnits, machineUnits});
    const float across = std::fabs(step.x);
    const float down = std::fabs(step.y);
    EndPointAdjust& ends = PlacedStitches::ends();
    switch (direction) {
        case NudgeDirection::left:
            return ends.nudgePoint(-across, 0);
        case NudgeDirection::right:
            return ends.nudgePoint(across, 0);
        case NudgeDirection::up:
            return ends.nudgePoint(0, -down);
        case NudgeDirection::down:
            return ends.nudgePoint(0, down);
    }
}

void moveToPoint(QWidget& window, std::string_view whatHappens) {
    const MyPoint point = PlacedStitches::ends().selected().nudged;
    const MyPoint& alignment = endPointFlow::state.alignment;
    const MyPoint target{point.x + alignment.x, point.y + alignment.y};
    carriageMove::clearStop();
    const StopCover cover(&window, whatHappens, carriageMove::requestStop);
    rvControlPanelProcs::engageMotors();
    usbCommands::sewOff();
    const bool hasArrived = stitchSupport::moveToPlace(target);
    if (!usbLink::isSimulation()) {
        usbCommands::sendUsbCommand("SEND");
    } else if (hasArrived) {
        motors::showSimulatedPosition(rvCalibrate::toMachineUnits(target));
    }
    carriageMove::clearStop();
}
