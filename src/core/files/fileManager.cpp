/*
 * Puts the program's file work on top of the platform layer and Qt, turning program paths into
 * real ones where Qt is asked directly. Text goes out with one line end added, which
 * updateTextFile allows for when it compares. Failures come back as results; only deleteFile also
 * shows a message by itself.
 */
#include "core/files/fileManager.h"

#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>
#include <vector>

namespace fileManager {

std::string readTextFile(std::string_view path) {
    return platform::readFile(path).value_or(std::string());
}

bool writeTextFile(std::string_view path, std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() + text::lineEnd.size());
    return platform::writeFile(path, bytes.append(text).append(text::lineEnd));
}

bool updateTextFile(std::string_view path, std::string_view text) {
    const std::string held = readTextFile(path);
    // Size, beginning and end together prove the file equal without building the joined text:
    // "abc" needs five bytes. A missing file reads as empty, which is too short even for an empty
    // text, so it gets written.
    const bool isUpToDate = held.size() == text.size() + text::lineEnd.size() && held.starts_with(text) &&
                            held.ends_with(text::lineEnd);
    return isUpToDate || writeTextFile(path, text);
}

std::string readTextLines(std::string_view path) {
    const std::string bytes = readTextFile(path);
    std::string lines;
    lines.reserve(bytes.size() + text::lineEnd.size());
    std::string_view rest = bytes;
    while (!rest.empty()) {
        const auto end = std::min(rest.find('\r'), rest.size());
        lines.append(rest.substr(0, end)).append(text::lineEnd);
        rest.remove_prefix(end);
        // Skips two bytes for CR LF, one for a lone CR and none at the end of the text. So "a\rb"
        // gives two lines, and a final line end adds no empty third.
        rest.remove_prefix(rest.starts_with(text::lineEnd) ? 2 : std::min<std::size_t>(rest.size(), 1));
    }
    return lines;
}

bool fileExists(std::string_view path) {
    return QFileInfo(platform::realPath(path)).isFile();
}

bool folderExists(std::string_view path) {
    return !path.empty() && QFileInfo(platform::realPath(path)).isDir();
}

bool isFileLocked(std::string_view path) {
    return platform::isInUse(path);
}

bool deleteFile(std::string_view path, bool quiet) {
    if (!fileExists(path) || platform::removeFile(path)) return true;
    if (!quiet && getFileName(path) != "replyfile.txt") showDeleteError(path);
    return false;
}

// Call it straight after the failed operation, while platform::fileError() still has that reason.
void showDeleteError(std::string_view path) {
    const std::vector<std::string> message{platform::fileError(), "", std::string(path), "",
                                           "Perhaps the file is open, or in use."};
    TsUtilities::tsMessageBox("Delete File Error", text::join(message, text::lineEnd), "OK");
}

bool copyFileOver(std::string_view source, std::string_view destination) {
    return platform::copyFile(source, destination);
}

bool copyFileIfMissing(std::string_view source, std::string_view destination) {
    return fileExists(destination) || platform::copyFile(source, destination);
}

bool createFolder(std::string_view path) {
    // An empty path counts as done, with nothing made.
    return path.empty() || QDir().mkpath(platform::realPath(path));
}

// A folder that is missing already is no failure. The guard asks about a path inside the install
// folder, so that the install folder itself and those above it are refused, but not its
// sub-folders.
bool deleteFolder(std::string_view path, bool recreate) {
    if (folderExists(path)) {
        // An empty setting behind the install folder must not cost the whole program.
        if (platform::liesBelow(platform::installFolder() + "Morvane", path)) return false;
        // QDir drops a slash at the end; with it the link test could look at the folder behind the
        // link.
        const QString folder = QDir(platform::realPath(path)).path();
        // Of a link to some other folder only the link goes.
        const bool isGone =
            QFileInfo(folder).isSymLink() ? QFile::remove(folder) : QDir(folder).removeRecursively();
        // Some of the contents may be gone by now, for removeRecursively goes on after a failure.
        if (!isGone) return false;
    }
    return !recreate || createFolder(path);
}

}  // namespace fileManager
