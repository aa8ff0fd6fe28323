/*
 * Keeps one ordered map from letters to folders that only ever grows, so a letter once given keeps
 * its folder.
 */
#include "platform/driveLetters.h"

#include <algorithm>

namespace platform {

void DriveLetters::add(const QStringList& mountedFolders) {
    for (const QString& folder : mountedFolders) {
        const bool isKnown = std::any_of(folders.begin(), folders.end(),
                                         [&](const auto& drive) { return drive.second == folder; });
        // The map is sorted and never empty, so its last key is the highest letter given: after
        // 'C' comes 'D'.
        const QChar next(folders.rbegin()->first.unicode() + 1);
        if (!isKnown && next <= u'Z') folders[next] = folder;
    }
}

std::optional<QString> DriveLetters::folder(QChar letter) const {
    const auto drive = folders.find(letter.toUpper());
    if (drive == folders.end()) return {};
    return drive->second;
}

QChar DriveLetters::letter(const QString& realPath) const {
    // The longest folder is the innermost mount.
    QChar best = u'C';
    for (const auto& [letter, folder] : folders) {
        // The slash keeps "/media/ab" off a drive at "/media/a".
        const bool isOnIt = realPath == folder || realPath.startsWith(folder + u'/');
        if (isOnIt && folder.size() > folders.at(best).size()) best = letter;
    }
    return best;
}

}  // namespace platform
