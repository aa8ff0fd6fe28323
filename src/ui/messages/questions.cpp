/*
 * Asks before work is lost, and turns the caption of the button pressed into a yes or no for the
 * caller.
 */
#include "ui/messages/questions.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"

namespace TsUtilities {

bool mayOverwrite(std::string_view path) {
    return mayOverwrite(path, "File Exists",
                        fileManager::getFileName(path) + " exists. Do you wish to overwrite it?");
}

bool mayOverwrite(std::string_view path, const std::string& title, const std::string& question) {
    // With no file there, nothing is asked. Every answer but "Yes" leaves the file alone.
    return !fileManager::fileExists(path) || tsMessageBox(title, question, "Yes,No") == "Yes";
}

bool mayLeaveUnsaved(const std::function<bool()>& save, const std::string& title,
                     const std::string& question) {
    const std::string answer = tsMessageBox(title, question, "Yes,No,Cancel");
    // `save` runs only after "Yes", and its result decides.
    return answer == "No" || (answer == "Yes" && save());
}

}  // namespace TsUtilities
