/*
 * Turns a program path into the real file of a picture, and such a file into an icon.
 * pictureFile() first looks for a file of the path's own, and then, for paths in the picture
 * folder only, for the name that the shared list gives. The list and the drawn icons are kept in
 * static tables without a lock, so calls belong on one thread.
 */
#include "ui/pictureFile.h"

#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QFileInfo>
#include <QPainter>

#include <algorithm>
#include <string>
#include <unordered_map>

namespace {

bool endsWith(std::string_view path, std::string_view extension) {
    // The length is tested first, because for a shorter path the subtraction would wrap around.
    return path.size() >= extension.size() &&
           text::equalIgnoringCase(path.substr(path.size() - extension.size()), extension);
}

QString ownFile(std::string_view path) {
    for (const char* extension : {".svg", ".bmp"}) {
        QString file = platform::realPath(std::string(path) + (endsWith(path, ".jpg") ? "" : extension));
        if (QFileInfo(file).isFile()) return file;
    }
    return {};
}

/// The pictures that are asked for under several names, read once from "sameAs.txt".
const std::string& sharedPicture(const std::string& folder, std::string_view name) {
    static std::string readFrom;
    static std::unordered_map<std::string, std::string> drawnAs;
    // The list is read again only when the folder changes, so an edit to it does not show before
    // then.
    if (readFrom != folder) {
        readFrom = folder;
        drawnAs.clear();
        text::forEachPiece(
            fileManager::readTextFile(folder + "sameAs.txt"), text::lineEnd, [](std::string_view line) {
                // "Open=folder" is kept as "open" with "folder". A line without a sign becomes a
                // key with an empty value, which counts as no picture; both limits keep substr()
                // within the line. Of two lines for one name, the later wins.
                const auto sign = std::min(line.find('='), line.size());
                drawnAs[text::lowerCase(line.substr(0, sign))] = line.substr(std::min(sign + 1, line.size()));
            });
    }
    static const std::string none;
    std::string key = text::lowerCase(name);
    // Names are looked up with backslashes, so the list has to be written with them.
    std::replace(key.begin(), key.end(), '/', '\\');
    const auto found = drawnAs.find(key);
    return found == drawnAs.end() ? none : found->second;
}

}  // namespace

QString pictureFile(std::string_view path) {
    if (path.empty()) return {};
    if (endsWith(path, ".bmp") || endsWith(path, ".svg")) path.remove_suffix(4);
    QString file = ownFile(path);
    const std::string folder = fileManager::getImageFolder();
    if (!file.isEmpty() || !text::startsWithIgnoringCase(path, folder)) return file;
    const std::string& drawn = sharedPicture(folder, path.substr(folder.size()));
    // The list is followed for one step only: the name it gives must have a file of its own.
    return drawn.empty() ? QString() : ownFile(folder + drawn);
}

QIcon sharedIcon(const QString& file) {
    // A shop's bitmaps can be large, and are not kept.
    if (!file.endsWith(u".svg")) return QIcon(file);
    struct Drawing {
        QDateTime written;
        QIcon icon;
    };
    static std::unordered_map<QString, Drawing> drawings;
    // Icons hold pixmaps, which must not outlive the application object. The table is emptied as
    // that one ends.
    if (drawings.empty()) qAddPostRoutine([] { drawings.clear(); });
    Drawing& drawing = drawings[file];
    const QDateTime written = QFileInfo(file).lastModified();
    // A new entry has an invalid time, which differs from that of an existing file, so the first
    // call loads too. Later, only a file written since is loaded again.
    if (drawing.written != written) drawing = {written, QIcon(file)};
    return drawing.icon;
}

QPixmap inColour(QPixmap drawing, const QColor& colour) {
    if (drawing.isNull()) return drawing;
    QPainter ink(&drawing);
    // Keeps the transparency of the drawing and replaces only its colour.
    ink.setCompositionMode(QPainter::CompositionMode_SourceIn);
    ink.fillRect(drawing.rect(), colour);
    return drawing;
}
