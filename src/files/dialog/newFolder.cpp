#include "files/dialog/newFolder.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"

namespace {

/// Letters, digits and a few signs: such a folder can be carried to any computer.
std::string folderNameFrom(std::string_view typed) {
    std::string name;
    for (const char c : typed) {
        const bool isLetter = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
        const bool isDigit = c >= '0' && c <= '9';
        if (isLetter || isDigit || c == '_' || c == '-' || c == '.' || c == ' ') name += c;
    }
    name = text::trim(name);
    const bool isName = name.find_first_not_of('.') != std::string::npos;
    return isName ? name : std::string();
}

}  // namespace

void createNamedFolder(const std::string& parentFolder, const std::string& answer) {
    if (!answer.starts_with("OK~")) return;
    const std::string name = folderNameFrom(answer.substr(3));
    if (name.empty())
        TsUtilities::tsMessageBox("", "The folder name is invalid or empty.", "OK");
    else if (!fileManager::createFolder(parentFolder + name))
        TsUtilities::tsMessageBox("", "This folder could not be created:\r\n" + parentFolder + name, "OK");
}
