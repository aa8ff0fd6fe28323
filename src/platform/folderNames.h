// Finds a folder's entry whatever the case of its letters. For paths.cpp only, where the disk minds the case.
#pragma once

#include <QDateTime>
#include <QHash>
#include <QString>

namespace platform {

class FolderNames {
  public:
    /// How the folder spells the name; empty when it has no such entry.
    QString spelling(const QString& folder, const QString& name);

  private:
    struct Listing {
        QDateTime changed;              // the folder's own date when it was read
        bool isSettled;                 // whether that date was old enough to tell the next change
        QHash<QString, QString> names;  // by their folded form
    };
    static Listing read(const QString& folder);

    QHash<QString, Listing> listings;
};

}  // namespace platform
