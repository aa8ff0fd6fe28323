// The steps by which the program gets ready, in their order. None of them waits for a network or for a
// device, and a start that finds everything as it was left asks nothing.
#pragma once

namespace ConfigureSoftware {

/// Puts a waiting update in place and reads all settings.
void readSettings();

/// What only the user can tell, in the order in which the first start asks for it.
enum class Question { none, agreement, frame, sewingMachine };
/// The next one without an answer.
Question missingAnswer();
/// False when the user declines the agreement: then the program ends.
bool ask(Question question);

/// Connects to the carriage, where there is a link to one; else the program runs in simulation.
void openDeviceCommunication();

/// Reads what the home screen needs of the chosen frame and machine.
void readMachineSettings();

}  // namespace ConfigureSoftware
