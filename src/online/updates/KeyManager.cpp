#include "online/updates/KeyManager.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/clock.h"
#include "platform/paths.h"

#include <algorithm>

namespace {

using Defines::installed;

std::string programInPathFile() {
    return xmiUtils::getTag(fileManager::readTextFile(installed(R"(supt\recovery\pathFile.txt)")), "EXEPATH");
}

bool hasUpdatedProgram() {
    return fileManager::fileExists(installed("LunivarUPDATE.exe"));
}

/// The restart utility was closed before it had put the program into place, or could not do so.
bool isItsTime() {
    return TsUtilities::tsMessageBox("",
                                     "A new version of the program is waiting to be put into place.\r\n"
                                     "Do you wish to do that now?",
                                     "Yes,No") == "Yes";
}

}  // namespace

bool KeyManager::transferUpdateFiles() {
    if (!instructions.read()) {
        // A new installation has none yet, and one that was moved still names the old place.
        const std::string program = programInPathFile();
        if (!fileManager::fileExists(program) || !platform::liesBelow(program, platform::installFolder()))
            makeRecoveryFiles();
        isProgramWaiting = hasUpdatedProgram() && isItsTime();
        return true;
    }
    TsUtilities::tsMessageBox("",
                              "The software is about to self-initialize.\r\n\r\n"
                              "DISCONNECT THE USB CABLE that\r\nconnects this device to the system!\r\n\r\n"
                              "Tap 'OK' AFTER DISCONNECTING the cable.",
                              "OK");
    // Who taps an icon twice starts the program twice: the other one may have done it all since.
    if (!instructions.read()) return true;
    log.openLog();
    const bool areFilesDone = processInstructions();
    const bool isFirmwareDone = installFirmwareFiles();
    logTransferLine("Making Recovery Files");
    makeRecoveryFiles();
    log.closeLog();

    const bool isComplete = areFilesDone && isFirmwareDone;
    if (!failures.empty()) tellFailures(!isComplete);
    if (isComplete) {
        fileManager::deleteFolder(installed("newUpdates"), true);
        isProgramWaiting = hasUpdatedProgram();
    }
    return true;
}

// False when something is left to do at the next start.
bool KeyManager::processInstructions() {
    while (instructions.next())
        carryOut();
    // A full disk stops every start until somebody knows of it.
    if (instructions.isStuck()) failures.push_back(fileManager::withReason("instructionList.txt"));
    return !instructions.isStuck() && !instructions.hasPutOff();
}

void KeyManager::carryOut() {
    const std::string& operation = instructions.operation();
    const std::string& file = instructions.argument();
    if (operation == "PRINT") return logTransferLine(file);
    const std::string source = installed(R"(newUpdates\)" + file);
    const std::string destination = installed(file);
    // How this machine is connected is no matter of an update.
    const bool isKept = text::equalIgnoringCase(fileManager::getFileName(file), "usbtype.txt") &&
                        fileManager::fileExists(destination);
    if (isKept) return;
    if (instructions.mustWait()) return instructions.putOff();
    if (fileManager::doCopyJob(operation, source, destination)) return;

    // Only what can still succeed is tried again: neither a file that the update lacks, nor one that does not
    // belong to the program.
    const bool needsSource = operation != "DIR" && operation != "DELE";
    const bool isMissing = needsSource && !fileManager::fileExists(source);
    if (isMissing && instructions.mayBeDone()) return;
    failures.push_back(file);
    const bool isForeign = !platform::liesBelow(destination, platform::installFolder());
    if (!isMissing && !isForeign) instructions.putOff();
}

bool KeyManager::installFirmwareFiles() {
    const std::string marker = installed(R"(Firmware\avrbl.txt)");
    if (!fileManager::fileExists(marker)) return true;
    const std::string listing = fileManager::getFileList(installed("Firmware"));
    auto files = text::split(listing, fileManager::listSeparator);
    // The marker goes last: it tells the firmware loader that the others are there.
    std::stable_partition(files.begin(), files.end(), [](std::string_view file) {
        return !text::equalIgnoringCase(fileManager::getFileName(file), "avrbl.txt");
    });
    for (const std::string_view file : files) {
        const std::string name = fileManager::getFileName(file);
        if (fileManager::copyFileOver(file, installed(R"(supt\Updates\)" + name))) continue;
        failures.push_back(fileManager::withReason(R"(Firmware\)" + name));
        return false;
    }
    fileManager::deleteFolder(installed("Firmware"), true);
    return true;
}

void KeyManager::makeRecoveryFiles() {
    const std::string name =
        xmiUtils::getTag(fileManager::readTextFile(installed(R"(supt\auxfiles\exeName.txt)")), "EXE");
    const std::string program = installed(name);
    if (!fileManager::fileExists(program)) return;
    fileManager::writeTextFile(installed(R"(supt\recovery\pathFile.txt)"),
                               xmiUtils::makeTag(program, "EXEPATH"));
    fileManager::copyFileOver(program, installed(R"(supt\recovery\)" + fileManager::getFileName(name)));
}

void KeyManager::logTransferLine(std::string_view text) {
    log.addLine(text);
    platform::sleep(500);
}

void KeyManager::tellFailures(bool isTriedAgain) const {
    constexpr std::size_t shown = 10;
    std::string message = "These files of the update could not be put into place:\r\n";
    for (std::size_t i = 0; i < std::min(failures.size(), shown); ++i)
        message += "\r\n" + failures[i];
    if (failures.size() > shown)
        message += "\r\nand " + numbers::toText(static_cast<int>(failures.size() - shown)) + " more";
    if (isTriedAgain) message += "\r\n\r\nThe next start of the program will try again.";
    TsUtilities::tsMessageBox("", message, "OK");
}
