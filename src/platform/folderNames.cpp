#include "platform/folderNames.h"

#include <QDir>
#include <QFileInfo>

namespace platform {

namespace {

// A folder's date can be as coarse as two seconds. A listing read sooner after the last change could miss
// the next change, which would leave the same date, and is not kept.
constexpr qint64 settlingTime = 3000;

constexpr qsizetype keptListings = 500;

}  // namespace

FolderNames::Listing FolderNames::read(const QString& folder) {
    Listing listing{QFileInfo(folder).lastModified(), {}};
    const auto entries = QDir(folder).entryList(
        QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot, QDir::Name);
    listing.names.reserve(entries.size());
    for (const QString& entry : entries) {
        const QString folded = entry.toCaseFolded();
        if (!listing.names.contains(folded)) listing.names.insert(folded, entry);
    }
    return listing;
}

QString FolderNames::spelling(const QString& folder, const QString& name) {
    const QString folded = name.toCaseFolded();
    const auto known = listings.constFind(folder);
    if (known != listings.constEnd() && known->changed == QFileInfo(folder).lastModified())
        return known->names.value(folded);

    const Listing listing = read(folder);
    // The real time of day: it is held against the dates that the disk writes.
    const bool isSettled = listing.changed.msecsTo(QDateTime::currentDateTimeUtc()) > settlingTime;
    if (listings.size() >= keptListings) listings.clear();
    if (isSettled)
        listings.insert(folder, listing);
    else
        listings.remove(folder);
    return listing.names.value(folded);
}

}  // namespace platform
