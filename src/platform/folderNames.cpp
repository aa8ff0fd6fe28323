#include "platform/folderNames.h"

#ifndef Q_OS_WIN

#include "platform/encoding.h"

#include <QFileInfo>

#include <dirent.h>
#include <memory>
#include <string_view>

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

// Bare names: taking apart a path for each would make filling a large folder slow.
template <typename Take>
void forEachName(const QString& folder, Take&& take) {
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(QFile::encodeName(folder).constData()),
                                                      closedir);
    if (!entries) return;
    while (const dirent* const entry = readdir(entries.get()))
        take(std::string_view(entry->d_name));
}

// One look at every name, without keeping any: names of another length cannot be meant, unless they have
// letters beyond ASCII.
QString lookThrough(const QString& folder, const QString& name) {
    const std::string wanted = toBytes(name);
    const bool isPlain = wanted.size() == static_cast<std::size_t>(name.size());
    QString spelling;
    forEachName(folder, [&](std::string_view bytes) {
        if (isPlain && bytes.size() != wanted.size()) return;
        const QString found = toCharacters(bytes);
        if (found.compare(name, Qt::CaseInsensitive) == 0) takeSpelling(spelling, found);
    });
    return spelling;
}

}  // namespace

FolderNames::Listing FolderNames::read(const QString& folder) {
    const QDateTime changed = QFileInfo(folder).lastModified();
    Listing listing{changed, hasSettled(changed), {}};
    forEachName(folder, [&](std::string_view bytes) {
        const QString name = toCharacters(bytes);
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

#endif
