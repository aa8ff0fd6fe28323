// Makes the program work with the selected sewing machine: at the start, and when another one was chosen or
// its files were changed.
#pragma once

namespace MachineUniqueHandler {

/// Tells the controller which machine it is and reads its files anew. When its speeds are not all there, the
/// user is told.
void loadMachineScripts();

}  // namespace MachineUniqueHandler
