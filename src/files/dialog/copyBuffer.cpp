#include "files/dialog/copyBuffer.h"

#include "core/Defines.h"
#include "core/fileListings.h"
#include "core/fileManager.h"
#include "core/messageBox.h"
#include "core/text.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <algorithm>
#include <unordered_set>

namespace copyBuffer {

namespace {

std::string thumbnailOf(const std::string& file) {
    return file + ".bmp";
}

void tell(const std::string& message, const Paths& names) {
    if (!names.empty())
        TsUtilities::tsMessageBox("", message + "\r\n\r\n" + text::join(names, text::lineEnd), "OK");
}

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
        if (!name.empty()) names.emplace_back(name);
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
    if (std::any_of(files.begin(), files.end(), liesInBuffer)) {
        TsUtilities::tsMessageBox("", "These files have been copied already. You can paste them.", "OK");
        return false;
    }
    const Paths waiting = waitingFiles();
    return waiting.empty() ||
           TsUtilities::tsMessageBox("",
                                     "These files were cut and have not been pasted yet:\r\n\r\n" +
                                         text::join(waiting, text::lineEnd) +
                                         "\r\n\r\nThey will be lost. Do you wish to continue?",
                                     "Yes,No") == "Yes";
}

/// Returns the files that lie complete in the buffer now, and tells of the others.
Paths fill(const Paths& files) {
    fileManager::deleteFolder(folder(), true);
    keepWaitingFiles({});
    Paths copied, failed;
    for (const std::string& file : files) {
        const std::string name = fileManager::getFileName(file);
        const std::string copy = folder() + name;
        if (fileManager::copyFileIfMissing(file, copy) && isCopyOf(copy, file)) {
            fileManager::copyFileIfMissing(thumbnailOf(file), thumbnailOf(copy));
            copied.push_back(file);
        } else {
            failed.push_back(name);
        }
    }
    tell("These files could not be copied:", failed);
    return copied;
}

/// The names of the buffer's files without their thumbnails.
Paths contents() {
    Paths names = fileManager::getFolderContents(folder()).files;
    std::unordered_set<std::string> thumbnails;
    for (const std::string& name : names)
        thumbnails.insert(thumbnailOf(name));
    std::erase_if(names, [&](const std::string& name) { return thumbnails.contains(name); });
    return names;
}

}  // namespace

std::string folder() {
    return Defines::installed(R"(tmp\copyBuf\)");
}

void copy(const Paths& files) {
    if (canTake(files)) fill(files);
}

void cut(const Paths& files) {
    if (!canTake(files)) return;
    const Paths copied = fill(files);
    Paths names;
    for (const std::string& file : copied)
        names.push_back(fileManager::getFileName(file));
    if (!keepWaitingFiles(names)) return tell("These files were copied, but not cut:", names);
    deleteFiles(copied);
}

void pasteInto(const std::string& target) {
    const Paths files = contents();
    if (files.empty()) {
        TsUtilities::tsMessageBox("", "No files have been copied.", "OK");
        return;
    }
    Paths taken, failed;
    for (const std::string& name : files) {
        const std::string file = folder() + name;
        const std::string copy = fileManager::addBackslash(target) + name;
        if (fileManager::fileExists(copy)) {
            if (!isCopyOf(copy, file)) taken.push_back(name);
        } else if (fileManager::copyFileOver(file, copy)) {
            fileManager::copyFileOver(thumbnailOf(file), thumbnailOf(copy));
        } else {
            failed.push_back(name);
        }
    }
    Paths left = taken;
    left.insert(left.end(), failed.begin(), failed.end());
    const Paths names = waitingFiles();
    const std::unordered_set<std::string> waiting(names.begin(), names.end());
    std::erase_if(left, [&](const std::string& name) { return !waiting.contains(name); });
    keepWaitingFiles(left);
    tell("These files were not pasted. The folder has others of the same names, which were kept:", taken);
    tell("These files could not be copied:", failed);
}

void deleteFiles(const Paths& files) {
    for (const std::string& file : files)
        if (fileManager::deleteFile(file)) fileManager::deleteFile(thumbnailOf(file));
}

}  // namespace copyBuffer
