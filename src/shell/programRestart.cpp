/*
 * Prepares the restart in two steps: it settles which program file is meant, then starts the
 * utility. For a recovery, the archived program is first copied beside the installed one.
 */
#include "shell/programRestart.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "platform/files.h"
#include "platform/processes.h"

#include <QCoreApplication>

namespace programRestart {

namespace {

/// The program that the utility will start. The file that tells it is written by updates; before the first
/// one there is none.
std::string installedProgram() {
    const std::string file = Defines::installed(R"(supt\recovery\pathFile.txt)");
    std::string program = xmiUtils::getTag(fileManager::readTextFile(file), "EXEPATH");
    // A recorded path counts only while its file exists. Otherwise the running program takes its
    // place and is recorded for next time.
    if (fileManager::fileExists(program)) return program;
    program = platform::programPath(QCoreApplication::applicationFilePath());
    fileManager::writeTextFile(file, xmiUtils::makeTag(program, "EXEPATH"));
    return program;
}

}  // namespace

void prepare(bool fromArchive) {
    // Needed without an archive too, as this call may write the file that the utility reads.
    const std::string program = installedProgram();
    if (fromArchive) {
        const std::string archive =
            Defines::installed(R"(supt\recovery\)") + fileManager::getFileName(program);
        // A failed copy is reported, but the restart still goes ahead.
        if (!fileManager::copyFileOver(archive, fileManager::getFolder(program) + "LunivarUPDATE.exe"))
            TsUtilities::tsMessageBox(
                "", "The program could not be recovered and stays as it is:\r\n" + platform::fileError(),
                "OK");
    }
    if (platform::startProgram(Defines::installed(R"(supt\recovery\skelbo.exe)"))) return;
    TsUtilities::tsMessageBox("", "The program will now shut-down,\r\nthen you may re-start it.", "OK");
}

}  // namespace programRestart
