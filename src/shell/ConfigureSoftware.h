// The steps by which the program gets ready, in their order; the last one is in deviceCommunication.h.
// None of them waits for a network, and a start that finds everything as it was left asks nothing.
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

/// Reads what the home screen needs of the chosen frame and machine.
void readMachineSettings();

}  // namespace ConfigureSoftware
