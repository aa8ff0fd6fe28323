/*
 * Keeps the notes as small tagged text files in the mynotes folder, one per file name made from a
 * document's title. saveNotes() writes title, context and notes; loadNotes() reads back just the
 * notes, and showAllNotes() gathers all three from every file in the folder into one text for
 * Notepad.
 */
#include "help/panel/userNotes.h"

#include "core/asking/messageBox.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "ui/launchers.h"

#include <algorithm>

namespace userNotes {

using xmiUtils::getTag;
using xmiUtils::makeTag;

namespace {

std::string notesFolder() {
    return ContextHelpManager::TelluxPath(R"(mynotes\)");
}

std::string notesFile(std::string_view documentTitle) {
    std::string name(documentTitle);
    std::ranges::replace_if(
        name,
        [](char c) {
            // The character is tested with a letter behind it, so that it is judged as part of a
            // name and not as a whole name.
            return !helpFolders::isBareName(std::string{c, 'x'});
        },
        '_');
    return notesFolder() + name + " notes.txt";
}

}  // namespace

std::string loadNotes(std::string_view documentTitle) {
    return getTag(fileManager::readTextFile(notesFile(documentTitle)), "NOTES");
}

bool saveNotes(std::string_view documentTitle, std::string_view majorContext, std::string_view notes) {
    // Or the notes would end there when they are read again.
    const std::string kept = text::replaceAll(notes, "</NOTES>", "</ NOTES>");
    // The title is stored as well, because the file name may have lost some of its characters to
    // underscores.
    const std::vector<std::string> lines{makeTag(documentTitle, "TITLE"),
                                         makeTag(majorContext, "MAJORCONTEXT"), "", makeTag(kept, "NOTES")};
    return helpFolders::saveOrTell(notesFile(documentTitle), text::join(lines, text::lineEnd));
}

void showAllNotes(std::string_view majorContext) {
    // Whatever isn't "No" counts as all, also a box closed without an answer.
    const bool wantsAll =
        TsUtilities::tsMessageBox("", "Would you like to view ALL of your notes (from all contexts)?",
                                  "Yes,No") != "No";
    const std::string rule(58, '-');
    std::vector<std::string> lines;
    for (const std::string& name : fileManager::getFolderContents(notesFolder()).files) {
        const std::string file = fileManager::readTextFile(notesFolder() + name);
        const std::string context = getTag(file, "MAJORCONTEXT");
        if (!wantsAll && context != majorContext) continue;
        lines.insert(lines.end(), {rule, "Title: " + getTag(file, "TITLE"), "Major Context: " + context, "",
                                   getTag(file, "NOTES"), rule});
    }
    Utils::showInNotepad("allNotes", text::join(lines, text::lineEnd));
}

}  // namespace userNotes
