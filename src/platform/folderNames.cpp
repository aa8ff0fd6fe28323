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

bool hasSettled(const QDateTime& changed) {
    // The real time of day: it is held against the dates that the disk writes.
    return changed.msecsTo(QDateTime::currentDateTimeUtc()) > settlingTime;
}

// Of several names that differ only by case, always the same one.
void takeSpelling(QString& spelling, const QString& name) {
    if (spelling.isEmpty() || name < spelling) spelling = name;
}

template <typename Take>
void forEachName(const QString& folder, Take&& take) {
    std::error_code unreadable;
    const std::filesystem::directory_iterator entries(QFileInfo(folder).filesystemFilePath(), unreadable);
    for (auto entry = begin(entries); entry != end(entries); entry.increment(unreadable))
        take(entry->path().native());
}

// One look at every name, without keeping any: names of another length cannot be meant, unless they have
// letters beyond ASCII.
QString lookThrough(const QString& folder, const QString& name) {
    const std::string wanted = toBytes(name);
    const std::size_t folderSize = QFileInfo(folder).filesystemFilePath().native().size();
    const bool isPlain = wanted.size() == static_cast<std::size_t>(name.size());
    QString spelling;
    forEachName(folder, [&](const auto& path) {
        if (isPlain && path.size() != folderSize + wanted.size()) return;
        const QString found = toCharacters(std::filesystem::path(path).filename().string());
        if (found.compare(name, Qt::CaseInsensitive) == 0) takeSpelling(spelling, found);
    });
    return spelling;
}

}  // namespace

FolderNames::Listing FolderNames::read(const QString& folder) {
    const QDateTime changed = QFileInfo(folder).lastModified();
    Listing listing{changed, hasSettled(changed), {}};
    forEachName(folder, [&](const auto& path) {
        const QString name = toCharacters(std::filesystem::path(path).filename().string());
        takeSpelling(listing.names[name.toCaseFolded()], name);
    });
    return listing;
}

QString FolderNames::spelling(const QString& folder, const QString& name) {
    const QString folded = name.toCaseFolded();
    const auto known = listings.constFind(folder);
    if (known != listings.constEnd()) {
        QString spelling = known->names.value(folded);
        // What is still there needs no newer listing; what was not there does, unless nothing has changed.
        if (!spelling.isEmpty() && QFileInfo::exists(folder + u'/' + spelling)) return spelling;
        const QDateTime changed = QFileInfo(folder).lastModified();
        if (known->isSettled && known->changed == changed) return {};
        // While a folder is being filled, a new listing would be out of date with the next file.
        if (!hasSettled(changed)) return lookThrough(folder, name);
    }
    if (listings.size() >= keptListings) listings.clear();
    return listings.insert(folder, read(folder))->names.value(folded);
}

}  // namespace platform
