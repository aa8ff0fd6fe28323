// The document that is open in the help panel, and all that can be done with it. Every screen's panel sends
// its commands here, and all panels show the one view that results.
#pragma once

#include "help/documents/HelpDocument.h"
#include "help/panel/HelpView.h"

#include <functional>

class HelpPanel;

namespace ContextHelpManager {

struct State {
    HelpView view;
    HelpDocument document;
    int pageIndex = 0;
    bool docActive = false;
    std::string majorContext, minorContext;  // of the screen on which the document was opened
    QPointF dragStart;
};
inline State state;

/// The screens that commands open; the start-up puts them in.
struct Windows {
    /// The browser's main index, with a category to begin with or none. It answers "CANCEL", "TESTDRIVE", or
    /// a document's name with "@@" and its category behind it.
    std::function<std::string(const HelpPanel& panel, std::string_view category)> browser;
    /// The browser with the pages of a document. It answers the number of one, or -1.
    std::function<int(const HelpDocument& document)> screenIndex;
    std::function<void()> reorganize;
};
inline Windows windows;

/// A command word with its items behind it, joined by ",". Those for screens:
///
///     INITCONTEXTHELP,HOME,   a screen has opened
///     LOADNEWDOC              the user chooses a document in the browser
///     LOADCATEGORY,tutorial   the same, beginning with that category
///     LOADIDOC,Zones          opens that document
///
/// A word that it does not know only shows the view again.
void doGUIcmd(const std::string& command, HelpPanel& panel);

/// Where the document that is shown has its pictures: authors see those of the working copy.
std::string contextHelpFolder();

/// The header of a document that is written now.
HelpDocument::Header currentHeader();

}  // namespace ContextHelpManager
