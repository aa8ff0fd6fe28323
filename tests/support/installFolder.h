// An install folder of a test's own: empty or with the files given, and gone with the object.
#pragma once

#include "platform/files.h"
#include "platform/paths.h"

#include <QDir>
#include <QTemporaryDir>

#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>

class TemporaryInstallFolder {
  public:
    struct File {
        std::string_view path, bytes;  // "supt\auxfiles\frametype.txt"
    };

    explicit TemporaryInstallFolder(std::initializer_list<File> files = {}) {
        platform::setInstallFolder(folder.path());
        for (const File& file : files)
            add(file.path, file.bytes);
    }
    /// In a place of one's own, "/work/build-XXXXXX".
    explicit TemporaryInstallFolder(const QString& nameTemplate) : folder(nameTemplate) {
        platform::setInstallFolder(folder.path());
    }
    ~TemporaryInstallFolder() { platform::setInstallFolder(platform::realPath(previous)); }
    TemporaryInstallFolder(const TemporaryInstallFolder&) = delete;
    TemporaryInstallFolder& operator=(const TemporaryInstallFolder&) = delete;

    /// The full program path of a file in it.
    std::string path(std::string_view relative = {}) const {
        return platform::installFolder() + std::string(relative);
    }

    /// Writes a file with the folders it needs; returns its full path.
    std::string add(std::string_view relative, std::string_view bytes = {}) const {
        const std::string file = path(relative);
        const bool isWritten = QDir().mkpath(platform::realPath(file.substr(0, file.rfind('\\')))) &&
                               platform::writeFile(file, bytes);
        if (!isWritten) throw std::runtime_error(file + ": " + platform::fileError());
        return file;
    }

    /// The bytes of a file in it; empty when it is missing.
    std::string read(std::string_view relative) const {
        return platform::readFile(path(relative)).value_or(std::string());
    }

  private:
    std::string previous = platform::installFolder();
    QTemporaryDir folder;
};
