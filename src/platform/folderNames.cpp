#include "platform/folderNames.h"

#include "platform/encoding.h"

#include <QFileInfo>

#include <filesystem>
#include <system_error>

namespace platform {

namespace {

// A folder's date can be as coarse as two seconds. When a listing is read sooner after the last change, the
// next change may leave the same date.
constexpr qint64 settlingTime = 3000;

constexpr qsizetype keptListings = 500;

}  // namespace

FolderNames::Listing FolderNames::read(const QString& folder) {
    const QDateTime changed = QFileInfo(folder).lastModified();
    // The real time of day: it is held against the dates that the disk writes.
    Listing listing{changed, changed.msecsTo(QDateTime::currentDateTimeUtc()) > settlingTime, {}};
    std::error_code unreadable;
    const std::filesystem::directory_iterator entries(QFileInfo(folder).filesystemFilePath(), unreadable);
    for (auto entry = begin(entries); entry != end(entries); entry.increment(unreadable)) {
        const QString name = toCharacters(entry->path().filename().string());
        QString& spelling = listing.names[name.toCaseFolded()];
        // Of several that differ only by case, always the same one.
        if (spelling.isEmpty() || name < spelling) spelling = name;
    }
    return listing;
}

QString FolderNames::spelling(const QString& folder, const QString& name) {
    const QString folded = name.toCaseFolded();
    const auto known = listings.constFind(folder);
    if (known != listings.constEnd()) {
        QString spelling = known->names.value(folded);
        // What is still there needs no newer listing; what was not there does, unless nothing has changed.
        if (!spelling.isEmpty() && QFileInfo::exists(folder + u'/' + spelling)) return spelling;
        if (known->isSettled && known->changed == QFileInfo(folder).lastModified()) return {};
    }
    if (listings.size() >= keptListings) listings.clear();
    return listings.insert(folder, read(folder))->names.value(folded);
}

}  // namespace platform
