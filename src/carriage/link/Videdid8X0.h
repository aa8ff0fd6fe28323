// Talks to a computerised sewing machine through the motor controller: its tension, its bobbin, whether it is
// fit to sew. A model has this link when its script "TENSION?" says so. The answers are in ControllerReply.h.
#pragma once

#include <string>

namespace Videdid8X0 {

/// Puts the machine into link mode, when the sewing screen opens.
void initMachine();

/// From 0 to 1.
void setTension(float value);
void readTension();
void readBobbinLevel();
void pingCount();

/// Gives the machine four chances to report thread, bobbin and motor in order: empty when it does, else
/// "EXIT", and the stop stays requested. One that does not answer is told of.
std::string checkThreadState();

}  // namespace Videdid8X0
