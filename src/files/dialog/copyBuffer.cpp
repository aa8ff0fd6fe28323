/*
 * Keeps a buffer folder between the copying or cutting of files and their pasting. copy and cut
 * first ask canTake, then empty the buffer and fill it; pasteInto copies out of it and leaves it
 * filled. A list on disk names the cut files that have not been pasted yet, and canTake warns
 * before those are thrown away. Each job runs through forEach, which lets the user stop between
 * files, and gathers its failures for one message at the end.
 */
#include "files/dialog/copyBuffer.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <algorithm>
#include <set>
#include <unordered_set>

namespace copyBuffer {

namespace {

using fileManager::withReason;

std::string thumbnailOf(const std::string& file) {
    return file + ".bmp";
}

// Silent without names, so callers need not check whether anything failed.
void tell(const std::string& message, const Paths& names) {
    if (!names.empty())
        TsUtilities::tsMessageBox("", message + "\r\n\r\n" + text::join(names, text::lineEnd), "OK");
}

// A file that can't be read counts as different, even if neither can be; the paste then reports it
// instead of taking it for done.
bool isCopyOf(const std::string& copy, const std::string& file) {
    const auto bytes = platform::readFile(file);
    return bytes && bytes == platform::readFile(copy);
}

// Of files that were cut and not pasted since, the buffer has the only copy. Their names outlast the program.

std::string waitingFilesList() {
    return Defines::installed(R"(tmp\cutFiles.txt)");
}

Paths waitingFiles() {
    Paths names;
    text::forEachPiece(fileManager::readTextFile(waitingFilesList()), text::lineEnd, [&](auto name) {
        // Names whose file is not in the buffer are passed over, so the list may name too many
        // without harm. cut relies on this.
        if (!name.empty() && fileManager::fileExists(folder() + std::string(name))) names.emplace_back(name);
    });
    return names;
}

bool keepWaitingFiles(const Paths& names) {
    if (names.empty()) return fileManager::deleteFile(waitingFilesList(), true);
    return fileManager::writeTextFile(waitingFilesList(), text::join(names, text::lineEnd));
}

/// Whether the buffer may be emptied to take other files.
bool canTake(const Paths& files) {
    const auto liesInBuffer = [](const std::string& file) { return platform::liesBelow(file, folder()); };
    // Emptying the buffer would delete the very files that are to be copied, so this is refused
    // before anything else.
    if (std::any_of(files.begin(), files.end(), liesInBuffer)) {
        TsUtilities::tsMessageBox("", "These files have been copied already. You can paste them.", "OK");
        return false;
    }
    const Paths waiting = waitingFiles();
    // The list can be longer than the screen.
    const std::string question =
        "The files that were cut last have not been pasted yet. They will be lost. Do you wish to continue?";
    return waiting.empty() ||
           TsUtilities::tsMessageBox("", question + "\r\n\r\n" + text::join(waiting, text::lineEnd),
                                     "Yes,No") == "Yes";
}

void empty() {
    fileManager::deleteFolder(folder(), true);
    keepWaitingFiles({});
}

Paths namesOf(const Paths& files) {
    Paths names;
    for (const std::string& file : files)
        names.push_back(fileManager::getFileName(file));
    return names;
}

/// False when the user has stopped it.
template <typename Job>
bool forEach(const Paths& files, const GoOn& goOn, Job job) {
    const int count = static_cast<int>(files.size());
    for (int i = 0; i < count; ++i) {
        if (!goOn(i, count)) return false;
        job(files[static_cast<std::size_t>(i)]);
    }
    // Two files are asked about as (0, 2), (1, 2) and (2, 2). The last call catches a stop that
    // came during the last file.
    return goOn(count, count);
}

/// The names of the buffer's files without their thumbnails.
Paths contents() {
    Paths names = fileManager::getFolderContents(folder()).files;
    std::unordered_set<std::string> thumbnails;
    // Of "rose.kpf" and "rose.kpf.bmp" the second is dropped. A bitmap without such a partner is a
    // file of its own and stays.
    for (const std::string& name : names)
        thumbnails.insert(thumbnailOf(name));
    std::erase_if(names, [&](const std::string& name) { return thumbnails.contains(name); });
    return names;
}

}  // namespace

std::string folder() {
    return Defines::installed(R"(tmp\copyBuf\)");
}

void copy(const Paths& files, const GoOn& goOn) {
    if (!canTake(files)) return;
    empty();
    Paths failed;
    const bool isDone = forEach(files, goOn, [&](const std::string& file) {
        const std::string name = fileManager::getFileName(file);
        const std::string copy = folder() + name;
        // Files from different folders can share a name. The first one keeps the place and the
        // next is reported.
        if (fileManager::fileExists(copy)) return failed.push_back(name);
        if (!fileManager::copyFileOver(file, copy)) return failed.push_back(withReason(name));
        // The result is not looked at: a file without a thumbnail has still been copied.
        fileManager::copyFileOver(thumbnailOf(file), thumbnailOf(copy));
    });
    if (!isDone) return empty();
    tell("These files could not be copied:", failed);
}

void cut(const Paths& files, const GoOn& goOn) {
    if (!canTake(files)) return;
    empty();
    Paths names = namesOf(files);
    // Written before the first move, so that the names are on record if the program ends halfway.
    // If that fails, no file is moved.
    if (!keepWaitingFiles(names)) {
        std::transform(names.begin(), names.end(), names.begin(), withReason);
        return tell("These files could not be cut:", names);
    }
    Paths moved, failed;
    // A stop does not undo the moves, unlike in copy: what was moved stays in the buffer and on
    // the list, ready to be pasted.
    forEach(files, goOn, [&](const std::string& file) {
        const std::string name = fileManager::getFileName(file);
        const std::string place = folder() + name;
        if (fileManager::fileExists(place)) return failed.push_back(name);
        if (!platform::moveFile(file, place)) return failed.push_back(withReason(name));
        platform::moveFile(thumbnailOf(file), thumbnailOf(place));
        moved.push_back(name);
    });
    // Now narrowed to the files that did move.
    keepWaitingFiles(moved);
    tell("These files could not be cut:", failed);
}

void pasteInto(const std::string& target, const GoOn& goOn) {
    const Paths files = contents();
    if (files.empty()) {
        TsUtilities::tsMessageBox("", "No files have been copied.", "OK");
        return;
    }
    const Paths cutFiles = waitingFiles();
    std::set<std::string> waiting(cutFiles.begin(), cutFiles.end());
    Paths taken, failed;
    forEach(files, goOn, [&](const std::string& name) {
        const std::string file = folder() + name;
        const std::string copy = fileManager::addBackslash(target) + name;
        if (fileManager::fileExists(copy)) {
            // A different file of that name is kept, and the cut one goes on waiting. If both are
            // alike, it counts as pasted.
            if (!isCopyOf(copy, file)) return taken.push_back(name);
        } else if (fileManager::copyFileOver(file, copy)) {
            fileManager::copyFileOver(thumbnailOf(file), thumbnailOf(copy));
        } else {
            return failed.push_back(withReason(name));
        }
        // Does nothing for files that were copied, as only cut ones are on the list.
        waiting.erase(name);
    });
    // Files that failed, or were not reached before a stop, are still named here, so the next copy
    // or cut will warn of them.
    keepWaitingFiles({waiting.begin(), waiting.end()});
    tell("These files were not pasted. The folder has others of the same names, which were kept:", taken);
    tell("These files could not be copied:", failed);
}

void deleteFiles(const Paths& files, const GoOn& goOn) {
    Paths failed;
    forEach(files, goOn, [&](const std::string& file) {
        if (!fileManager::deleteFile(file, true))
            return failed.push_back(withReason(fileManager::getFileName(file)));
        // Reached only when the file itself is gone; one that could not be deleted keeps its
        // thumbnail.
        fileManager::deleteFile(thumbnailOf(file), true);
    });
    tell("These files could not be deleted:", failed);
}

}  // namespace copyBuffer
