/*
 * Moves, copies and deletes files in groups. doCopyJob looks an instruction's word up in the jobs
 * table, checks both paths and runs the entry's function; those that bring a new file go through
 * makeWay first, so that a missing source leaves the installed file alone. removeOldExecutables
 * works from one listing of the install folder, first for programs, then for uninstallers.
 * copyFolderFiles stands apart from both and takes its folders as they are given.
 */
#include "core/program/copyJobs.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/product.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QCoreApplication>

#include <algorithm>
#include <utility>
#include <vector>

namespace fileManager {

namespace {

using Transfer = bool (*)(std::string_view, std::string_view);

// False when there is nothing to put there. Makes the folder that a new file needs: a list may forget to name
// it, and the file would wait for ever.
bool makeWay(std::string_view source, std::string_view destination) {
    return fileExists(source) && createFolder(getFolder(destination));
}

bool replaceFile(Transfer transfer, std::string_view source, std::string_view destination) {
    // This comes before the transfer, so an instruction without its new file fails while the
    // installed one is still untouched.
    if (!makeWay(source, destination)) return false;
    if (transfer(source, destination)) return true;
    // A destination that is still there is taken as the obstacle and reported. Where there is
    // none, the failure shows only in the result.
    if (fileExists(destination)) showDeleteError(destination);
    return false;
}

bool makeFolder(std::string_view folder) {
    // The driver's folder is always delivered whole.
    const bool isRenewed = folder == platform::installFolder() + R"(supt\ftdi)";
    return isRenewed ? deleteFolder(folder, true) : createFolder(folder);
}

bool moveToFreePlace(std::string_view source, std::string_view destination) {
    return makeWay(source, destination) && moveFileIfMissing(source, destination);
}

// To the first free place: beside the installed file in "Duplicate\", then in a "Duplicate\" in there.
bool moveBeside(std::string_view source, std::string_view destination) {
    std::string place(destination);
    // Each round only lengthens the path, and the folder is made once a free name is found. With
    // "a\x.txt" and "a\Duplicate\x.txt" taken, the file goes to "a\Duplicate\Duplicate\x.txt".
    while (fileExists(place))
        place = getFolder(place) + "Duplicate\\" + getFileName(place);
    return moveToFreePlace(source, place);
}

bool moveOver(std::string_view source, std::string_view destination) {
    return replaceFile(platform::moveFile, source, destination);
}

using Job = bool (*)(std::string_view source, std::string_view destination);

// The words that touch files. A list also holds others, and empty lines.
constexpr std::pair<std::string_view, Job> jobs[] = {
    {"DIR", [](auto, auto folder) { return makeFolder(folder); }},
    {"DELE", [](auto, auto file) { return deleteFile(file); }},
    {"OVWR", moveOver},
    {"COPY", [](auto source, auto file) { return replaceFile(platform::copyFile, source, file); }},
    {"IFPR", [](auto source, auto file) { return !fileExists(file) || moveOver(source, file); }},
    {"IFNT", [](auto source, auto file) { return fileExists(file) || moveToFreePlace(source, file); }},
    {"DUPL", moveBeside},
};

// 1 for "unins001.exe", -1 for the name of anything but an uninstaller.
int uninstallerNumber(std::string_view name) {
    constexpr std::string_view start = "unins";
    if (!text::startsWithIgnoringCase(name, start)) return -1;
    // The floor of 0 keeps each name with this beginning apart from -1. So "uninstall.exe" counts
    // as an uninstaller too, and the clean-up of programs passes it over.
    return std::max(numbers::toInt(name.substr(start.size())), 0);
}

void removeOldUninstallers(const std::vector<std::string_view>& files, int newest) {
    for (const auto file : files) {
        const std::string name = text::lowerCase(getFileName(file));
        const int number = uninstallerNumber(name);
        if (number < 0 || number >= newest) continue;
        std::string digits = numbers::toText(number);
        // The size is capped at 3 because the subtraction is unsigned and would wrap round for a
        // number of four digits.
        digits.insert(0, 3 - std::min<std::size_t>(digits.size(), 3), '0');
        // The whole name must match, not just its number. With 3 as the newest, "unins002.exe" and
        // "unins002.dat" go, while "unins2.exe" and "unins002.txt" stay.
        if (name == "unins" + digits + ".exe" || name == "unins" + digits + ".dat") deleteFile(file);
    }
}

}  // namespace

bool doCopyJob(std::string_view operation, std::string_view source, std::string_view destination) {
    // "MSG" is not in the table, so after the repaint it ends as a success below, like an unknown
    // word.
    if (operation == "MSG" && shared.repaintUpdateWindow) shared.repaintUpdateWindow();
    const auto* job = std::ranges::find(jobs, operation, [](const auto& known) { return known.first; });
    if (job == std::end(jobs)) return true;
    const std::string& installFolder = platform::installFolder();
    // The source is checked for "DIR" and "DELE" as well, though their functions ignore it. The
    // job stands last, so it runs only when both paths have been accepted.
    return platform::liesBelow(source, installFolder + "newUpdates") &&
           platform::liesBelow(destination, installFolder) && job->second(source, destination);
}

bool moveFileIfMissing(std::string_view source, std::string_view destination) {
    // The test has to come first, because moveOver uses the same platform::moveFile to replace
    // installed files.
    return !fileExists(destination) && platform::moveFile(source, destination);
}

void removeOldExecutables() {
    const std::string recovery = readTextFile(platform::installFolder() + R"(supt\recovery\pathFile.txt)");
    const std::string program = getFileName(xmiUtils::getTag(recovery, "EXEPATH"));
    // Nothing is deleted unless the program named for recovery stands in the install folder, since
    // the loop clears away other executables in its favour.
    if (!fileExists(platform::installFolder() + program)) return;
    const std::string running = getFileName(platform::programPath(QCoreApplication::applicationFilePath()));

    // The pieces in files are views into this text, so it has to live until the uninstallers are
    // done at the end.
    const std::string listing = getFileList(platform::installFolder());
    const auto files = text::split(listing, listSeparator);
    int newestUninstaller = -1;
    for (const auto file : files) {
        if (!file.ends_with(".exe")) continue;
        const std::string name = getFileName(file);
        newestUninstaller = std::max(newestUninstaller, uninstallerNumber(name));
        // The restart utility has yet to put a waiting update into place.
        const bool isKept =
            text::equalIgnoringCase(name, program) || text::equalIgnoringCase(name, running) ||
            text::equalIgnoringCase(name, "LunivarUPDATE.exe") || uninstallerNumber(name) >= 0 ||
            name.find(product::names.rvName + '.') != std::string::npos;
        if (isKept) continue;
        deleteFile(file);
        deleteFile(stripExtension(file) + ".ico");
    }
    // This waits for the loop to end, because only then is the highest number known. It also takes
    // the ".dat" files, which the loop skips.
    removeOldUninstallers(files, newestUninstaller);
}

bool copyFolderFiles(std::string_view source, std::string_view destination, bool clearFirst) {
    if (!folderExists(source)) return false;
    // The source folder has been found by now, so a missing one never costs the destination its
    // files.
    if (clearFirst) deleteFolder(destination, true);
    const std::string files = getFilesByExtension(source);
    bool isComplete = true;
    text::forEachPiece(files, listSeparator, [&](std::string_view file) {
        // The copy is made even after an earlier one has failed: one bad file makes the result
        // false but does not hold up the rest.
        isComplete &= copyFileOver(file, addBackslash(destination) + getFileName(file));
    });
    return isComplete;
}

std::string withReason(std::string_view name) {
    return std::string(name).append(" (").append(platform::fileError()).append(")");
}

}  // namespace fileManager
