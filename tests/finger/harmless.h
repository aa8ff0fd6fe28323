// What the wandering finger needs of the system, so that it can do no harm and cannot hang unseen. Linux
// only.
#pragma once

namespace harmless {

/// Ends the program unless it runs in the enclosure of tools/wander, and takes from it the right to start
/// other programs.
void ensure();

/// Ends the program with the place where it stands unless this is called again within two minutes.
void expectProgress();

}  // namespace harmless
