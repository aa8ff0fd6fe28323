/*
 * Asks for a file name and passes it to the caller's two callbacks, the first deciding whether the
 * file may be replaced and the second writing it.
 */
#include "sewing/placementScreen/savePattern.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"

void Utils::savePatternThrough(const std::function<bool(const std::string&)>& mayReplace,
                               const std::function<bool(const std::string&)>& write) {
    Defines::setFileDialogMode(fileDialog::savePattern);
    const std::string path = fileDialog::show();
    // Evaluated from left to right: an empty path reaches neither callback, and a refused
    // replacement ends without a message.
    if (path.empty() || !mayReplace(path) || write(path)) return;
    TsUtilities::tsMessageBox("", "The pattern could not be saved as " + fileManager::getFileName(path) + ".",
                              "OK");
}
