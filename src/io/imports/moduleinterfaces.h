// The two ways on which other screens send a pattern to the pattern designer, through the mailbox.
#pragma once

#include <functional>
#include <string>

namespace moduleinterfaces {

struct State {
    /// Shows the designer until it is closed. It opens the file in mailBox::state.message, and leaves the one
    /// that it saved last in fileDialogResult. Screens hide their way to it while this is empty.
    std::function<void()> showDesigner;
    /// The designer starts in its edit mode; it takes the request back as it loads.
    bool designerOpenInEdit = false;
    /// What was sent is in no file of its own.
    bool isSentUnsaved = false;
    /// Another screen waits for a pattern file.
    bool isAwaited = false;
};
inline State state;

/// From the quilt layout, with the pattern file of its selected block or none. Returns the file that the
/// designer saved last, which the layout then reads into its preview; empty when there is none.
std::string sendBlockToDesigner(std::string patternFile);

/// From the sewing screen, with what it has recorded. That screen closes.
void sendPatternToDesigner(std::string path);

}  // namespace moduleinterfaces
