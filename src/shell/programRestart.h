// Hands over to the utility that starts the program again once it has ended.
#pragma once

namespace programRestart {

/// Starts the utility; when that is not possible, the user is asked to start the program by hand. With
/// `fromArchive` the program becomes what it was after its last update.
void prepare(bool fromArchive);

}  // namespace programRestart
