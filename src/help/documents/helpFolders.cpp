/*
 * Builds paths below the Tellux folder and decides which names may stand in them. It also opens
 * and saves files for the help documents and tells the person when that fails. Names that come out
 * of a document should pass through fileIn() or the name tests before they become part of a path.
 */
#include "help/documents/helpFolders.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/copyJobs.h"
#include "core/program/KeyUtils.h"
#include "core/text/text.h"
#include "platform/paths.h"
#include "platform/processes.h"

#include <algorithm>

std::string ContextHelpManager::TelluxPath(std::string_view path) {
    return platform::installFolder() + R"(Plugins\Tellux\)" + std::string(path);
}

// "block.", "block" and "block.bmp" all give "block.jpg".
std::string ContextHelpManager::makeJPEG(std::string_view name) {
    if (name.ends_with('.')) return std::string(name) + "jpg";
    if (name.find('.') == std::string_view::npos) return std::string(name) + ".jpg";
    return fileManager::stripExtension(name) + ".jpg";
}

namespace helpFolders {

std::string workingCopy() {
    return ContextHelpManager::TelluxPath(R"(devfiles\)");
}

// The characters are compared as unsigned, or letters beyond ASCII could be negative and pass for
// control characters.
bool isBareName(std::string_view name) {
    // Windows drops dots and blanks at the end, so that "tmp." would be "tmp".
    return !name.empty() && !name.ends_with('.') && !name.ends_with(' ') &&
           name.find_first_of("\\/:*?\"<>|") == std::string_view::npos &&
           std::ranges::none_of(name, [](unsigned char c) { return c < ' '; });
}

bool isDocumentName(std::string_view title) {
    const std::string folder = KeyUtils::removeBlanks(title);
    return isBareName(folder) && !text::equalIgnoringCase(folder, "tmp");
}

// An empty result means that the name was refused, so callers must test for it before they use the
// path.
std::string fileIn(std::string_view folder, std::string_view name) {
    return isBareName(name) ? platform::confinedPath(folder, name).value_or(std::string()) : std::string();
}

std::string lastPart(std::string_view path) {
    // Without a separator npos + 1 wraps round to 0, which gives the whole path; a path that ends
    // in one gives an empty text.
    return std::string(path.substr(path.find_last_of("\\/") + 1));
}

bool isForReading(std::string_view name) {
    constexpr std::string_view kinds[] = {"pdf", "txt",  "rtf", "docx", "odt", "htm", "html",
                                          "jpg", "jpeg", "png", "gif",  "bmp", "mp3", "wav",
                                          "wma", "mp4",  "mov", "avi",  "wmv", "webm"};
    return std::ranges::count(kinds, text::lowerCase(fileManager::getExtension(name))) > 0;
}

bool openForReading(const std::string& path) {
    // The kind is tested first, so a file of a kind not listed is never handed to the system. Both
    // failures give the same message.
    if (isForReading(path) && platform::openDocument(path)) return true;
    TsUtilities::tsMessageBox("", "'" + lastPart(path) + "' cannot be opened on this computer.", "OK");
    return false;
}

bool saveOrTell(const std::string& path, std::string_view text) {
    // Its result is not needed: if the folder cannot be made, the writing fails and is reported.
    fileManager::createFolder(fileManager::getFolder(path));
    if (fileManager::writeTextFile(path, text)) return true;
    tellNotSaved(path);
    return false;
}

void tellNotSaved(std::string_view path) {
    TsUtilities::tsMessageBox("", "This file could not be saved:\r\n" + fileManager::withReason(path), "OK");
}

}  // namespace helpFolders
