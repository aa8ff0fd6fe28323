#include "restart/programSwap.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "platform/processes.h"

namespace programSwap {

namespace {

std::string pathFile() {
    return platform::installFolder() + "pathFile.txt";
}

}  // namespace

std::string programPath() {
    return xmiUtils::getTag(fileManager::readTextFile(pathFile()), "EXEPATH");
}

std::string swapUpdatedExecutable(const std::string& program, const ShowStatus& showStatus) {
    const std::string folder = program.substr(0, program.rfind('\\') + 1);
    const std::string update = folder + "LunivarUPDATE.exe";
    if (folder.empty() || !fileManager::fileExists(update)) return program;

    if (!platform::runToEnd(update, {"--check"})) {
        TsUtilities::tsMessageBox("",
                                  "The new version of the program does not run.\r\n\r\n"
                                  "The program stays as it was.");
        return program;
    }
    std::string target = folder + "Lunivar Pro.exe";
    if (!fileManager::fileExists(target)) target = folder + "Lunivar.exe";
    const bool isReplaced = fileManager::fileExists(target);

    // The one replaces the other in a single step: there is a program at every moment.
    if (isReplaced) showStatus("Removing the old executable");
    showStatus("Re-naming the update executable");
    if (!platform::moveFile(update, target)) {
        TsUtilities::tsMessageBox("", "The update could not be put into place:\r\n" + platform::fileError() +
                                          "\r\n\r\nThe program stays as it was.");
        return program;
    }
    const std::string archive = platform::installFolder() + fileManager::getFileName(target);
    if (isReplaced) showStatus("Removing the Archive File");
    showStatus("Copying the archive file");
    if (isReplaced) {
        fileManager::copyFileOver(target, archive);
        showStatus("Finished");
    } else {
        fileManager::copyFileIfMissing(target, archive);
    }
    fileManager::writeTextFile(pathFile(), xmiUtils::makeTag(target, "EXEPATH"));
    return target;
}

}  // namespace programSwap
