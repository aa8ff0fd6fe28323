// Drive letters for a system that has none: "C:" is the whole file tree, and each stick or disk that was
// ever seen has a letter of its own until the program ends. For paths.cpp only.
#pragma once

#include <QString>
#include <QStringList>

#include <map>
#include <optional>

namespace platform {

class DriveLetters {
  public:
    /// Gives the next free letters to those mounted folders that have none yet.
    void add(const QStringList& mountedFolders);

    /// The folder a letter stands for, without a slash at its end: "" for 'C'. Nothing for a free letter.
    std::optional<QString> folder(QChar letter) const;

    /// The letter of the drive that a real path lies on.
    QChar letter(const QString& realPath) const;

  private:
    std::map<QChar, QString> folders{{u'C', QString()}};
};

}  // namespace platform
