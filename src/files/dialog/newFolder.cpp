/*
 * Strips a typed name of forbidden characters and creates that folder under the given parent, with
 * a message when no usable name is left or the creation fails.
 */
#include "files/dialog/newFolder.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"

namespace {

/// Without the signs that no file may have in its name.
std::string folderNameFrom(std::string_view typed) {
    std::string name(typed);
    std::erase_if(name,
                  [](char c) { return std::string_view("\\/:*?\"<>|").find(c) != std::string_view::npos; });
    name = text::trim(name);
    // A name of dots alone, such as "..", would point to an existing folder, so it counts as
    // empty.
    const bool isName = name.find_first_not_of('.') != std::string::npos;
    return isName ? name : std::string();
}

}  // namespace

// The parent must end with its separator, because the name is appended directly.
void createNamedFolder(const std::string& parentFolder, const std::string& answer) {
    if (!answer.starts_with("OK~")) return;
    const std::string name = folderNameFrom(answer.substr(3));
    if (name.empty())
        TsUtilities::tsMessageBox("", "The folder name is invalid or empty.", "OK");
    else if (!fileManager::createFolder(parentFolder + name))
        TsUtilities::tsMessageBox("", "This folder could not be created:\r\n" + parentFolder + name, "OK");
}
