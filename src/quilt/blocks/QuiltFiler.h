// Quilt files, and the undo steps of the quilt layout, which are such files too. A quilt needs none of the
// pattern files that it was made of: reading it puts copies of them into "tmp\".
#pragma once

#include "core/files/Stacker.h"

#include <string>

namespace QuiltFiler {

struct State {
    Stacker undoStack;  // has no name, and takes no steps, until a session begins
    std::size_t savedQuilt = 0;
    int quiltCount = 0;  // those that were opened or begun, so that each has a number of its own
};
inline State state;

/// With its thumbnail. False when it could not be written, which the user has been told.
bool writeQuiltFile(const std::string& path);
/// False, with the quilt as it was, when there is no such file or it is damaged; of that the user is told.
bool readQuiltFile(const std::string& path);
/// Whether the quilt is in a file as it is.
bool isUnchangedSinceSave();
/// The empty quilt with which one begins.
void loadDefaultQuilt();

/// For a pattern that was read from a scratch file, which the next import will replace: the preview gets a
/// copy of its own, named after the file that it came from.
void keepPreviewAs(const std::string& origin);

/// Offers to go on with a session that was never ended: true when its quilt is back. Else there is the
/// default quilt.
bool beginSession();
/// The default quilt, with nothing to undo.
void newQuilt();
void endSession();

/// After a change. False when the step could not be kept.
bool pushQuiltUndo();
bool canUndo();
bool canRedo();
void undoQuilt();
void redoQuilt();
/// Back to the last step that was kept; what has changed since can be redone.
void takeBackChanges();

}  // namespace QuiltFiler
