// Where the stitches of the move table lie for the carriage, and how far it has come along them. For the
// files beside it; stitches are numbered from 1.
#pragma once

#include "carriage/control/rvCalibrate.h"
#include "carriage/link/controllerCommands.h"

#include <string>
#include <string_view>

namespace sewingRun {

// With the stretch of a pantograph's rows, where there is one.
MachinePoint firstPoint(int stitch);
MachinePoint secondPoint(int stitch);

double distance(MachinePoint a, MachinePoint b);
bool endsSection(int stitch);

/// Sends a move with the speeds of that stitch; see carriageMove::sendMove.
bool sendAtOwnSpeed(usbCommands::CommandName command, MachinePoint target, int stitch);

/// The steps of a smoothed stitch, moved by so many machine units.
std::string shiftedSmoothing(std::string_view steps, int dx, int dy);

/// Of the stitches from one to another, in either direction, the first that begins nearest to a place.
int nearestStitch(MachinePoint place, int from, int to);

/// Makes it a stitch of the table.
void holdResumeIndex();

/// Lets touches, the display's keys and the controller's replies in after a stitch. A simulated carriage
/// takes its time here.
void lookAround(int stitch);

/// Moves wait in a page before they leave, and a stop drops them. This knows which have left since the
/// carriage stood at the first point of a stitch.
class Delivery {
  public:
    explicit Delivery(int stitch) : firstStitch(stitch), lastSent(stitch), lastDelivered(stitch) {}

    /// Right after the move to a stitch's first point was handed to the link.
    void noteSent(int stitch);
    int first() const { return firstStitch; }
    int sent() const { return lastSent; }
    int delivered() const { return lastDelivered; }

  private:
    int firstStitch, lastSent, lastDelivered;
};

}  // namespace sewingRun
