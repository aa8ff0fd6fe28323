#include "platform/files.h"

#include "platform/encoding.h"
#include "platform/paths.h"
#include "platform/stoppableCopy.h"

#include <QFile>
#include <QFileInfo>
#include <QSaveFile>

#include <filesystem>
#include <system_error>
#include <vector>

#ifdef Q_OS_WIN
#include <qt_windows.h>
#else
#include <csignal>
#include <fcntl.h>
#endif

namespace platform {

namespace {

std::string& lastError() {
    static std::string error;
    return error;
}

bool failed(const std::string& reason) {
    lastError() = reason;
    return false;
}

bool failed(std::errc reason) {
    return failed(std::make_error_code(reason).message());
}

bool failed(const QFileDevice& file) {
    return failed(toBytes(file.errorString()));
}

// The system would let an administrator change it all the same.
bool isReadOnly(const QString& path) {
    const QFileInfo info(path);
    return info.exists() && !info.permission(QFile::WriteOwner);
}

// A pipe would be waited for, and a device read, without an end.
bool openToRead(QFile& file) {
    const QFileInfo info(file);
    if (info.exists() && !info.isFile() && !info.isDir()) return failed(std::errc::not_supported);
    return file.open(QIODevice::ReadOnly) || failed(file);
}

// Without a buffer: QSaveFile would not notice that the rest in it found no room, and put a damaged file in
// place of the old one.
constexpr auto writing = QIODevice::WriteOnly | QIODevice::Unbuffered;

// A full disk takes a part of the bytes first; why it takes no more comes out with the next ones.
bool writeAll(QSaveFile& file, std::string_view bytes) {
    while (!bytes.empty()) {
        const auto size = file.write(bytes.data(), static_cast<qint64>(bytes.size()));
        if (size <= 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(size));
    }
    return true;
}

constexpr QFile::Permissions rightToRun = QFile::ExeOwner | QFile::ExeGroup | QFile::ExeOther;

// What takes a program's name is meant to run, but sticks and archives lose the right to it.
QFile::Permissions rightsOf(std::string_view name) {
    const bool isProgram = toCharacters(name).endsWith(QStringLiteral(".exe"), Qt::CaseInsensitive);
    return isProgram ? rightToRun : QFile::Permissions();
}

#ifdef Q_OS_WIN

// The standard library calls a file that another program has open an input or output error. Between drives it
// copies, and a read-only original stays with nobody told.
bool rename(const QString& from, const QString& to, std::error_code& error) {
    const auto source = QFileInfo(from).filesystemFilePath(), target = QFileInfo(to).filesystemFilePath();
    if (MoveFileExW(source.c_str(), target.c_str(), MOVEFILE_REPLACE_EXISTING)) return true;
    const auto reason = GetLastError();
    error = std::make_error_code(reason == ERROR_NOT_SAME_DEVICE ? std::errc::cross_device_link
                                                                 : std::errc::io_error);
    return failed(toBytes(qt_error_string(static_cast<int>(reason))));
}

// A read-only file can be moved, but not deleted.
bool removeMoved(QFile& file) {
    return file.remove() || (file.setPermissions(file.permissions() | QFile::WriteOwner) && file.remove());
}

#else

bool rename(const QString& from, const QString& to, std::error_code& error) {
    std::filesystem::rename(QFileInfo(from).filesystemFilePath(), QFileInfo(to).filesystemFilePath(), error);
    return !error || failed(error.message());
}

bool removeMoved(QFile& file) {
    return file.remove();
}

#endif

bool copyTo(const QString& destination, QFile& in, QFile::Permissions rights,
            const std::function<bool()>& goOn = {}) {
    if (isReadOnly(destination)) return failed(std::errc::permission_denied);
    if (!openToRead(in)) return false;
    // A link gives way itself, as it does to a file that is moved: it can lead to any other file.
    const bool isLink = QFileInfo(destination).isSymbolicLink();
    const QString place = isLink ? destination + QStringLiteral(".part") : destination;
    if (isLink) QFile::remove(place);
    QSaveFile out(place);
    if (!out.open(writing)) return failed(out);
    std::vector<char> buffer(1 << 20);
    for (;;) {
        const auto size = in.read(buffer.data(), static_cast<qint64>(buffer.size()));
        if (size < 0) return failed(in);
        if (size == 0) break;
        if (!writeAll(out, {buffer.data(), static_cast<std::size_t>(size)})) return failed(out);
        if (goOn && size == std::ssize(buffer) && !goOn()) return failed(std::errc::operation_canceled);
    }
    // Programs stay programs, but what comes from a read-only disk can be changed here. A disk that keeps no
    // permissions or dates still has the file.
    out.setPermissions(out.permissions() | rights | (in.permissions() & rightToRun));
    out.setFileTime(in.fileTime(QFile::FileModificationTime), QFile::FileModificationTime);
    if (!out.commit()) return failed(out);
    std::error_code error;
    return !isLink || rename(place, destination, error);
}

}  // namespace

std::optional<std::string> readFile(std::string_view path) {
    QFile file(realPath(path));
    if (!openToRead(file)) return std::nullopt;
    // More would not fit into memory.
    constexpr qint64 largest = 1'000'000'000;
    if (file.size() > largest) return failed(std::errc::file_too_large), std::nullopt;
    std::string bytes(static_cast<std::size_t>(file.size()), '\0');
    if (file.read(bytes.data(), file.size()) != file.size()) return failed(file), std::nullopt;
    return bytes;
}

bool writeFile(std::string_view path, std::string_view bytes) {
    const QString destination = realPath(path);
    if (isReadOnly(destination)) return failed(std::errc::permission_denied);
    QSaveFile file(destination);
    return (file.open(writing) && writeAll(file, bytes) && file.commit()) || failed(file);
}

bool copyFile(std::string_view source, std::string_view destination) {
    return copyFileWhile(source, destination, {});
}

bool copyFileWhile(std::string_view source, std::string_view destination, const std::function<bool()>& goOn) {
    const QString to = realPath(destination);
    QFile in(realPath(source));
    return (in.exists() && QFileInfo(in) == QFileInfo(to)) || copyTo(to, in, rightsOf(destination), goOn);
}

bool moveFile(std::string_view source, std::string_view destination) {
    const QString from = realPath(source);
    QString to = realPath(destination);
    if (!QFileInfo(from).isFile()) return failed(std::errc::no_such_file_or_directory);
    if (isReadOnly(to) && from != to) return failed(std::errc::permission_denied);
    // "Rose.kpf" to "rose.kpf" is a new name for the same file.
    if (from == to) {
        const QString name = toCharacters(destination.substr(destination.find_last_of("\\/") + 1));
        to = QFileInfo(from).path() + u'/' + name;
    }
    const QFile::Permissions rights = rightsOf(destination);
    if (rights) QFile::setPermissions(from, QFile::permissions(from) | rights);
    std::error_code error;
    if (rename(from, to, error) || error != std::errc::cross_device_link) return !error;
    QFile in(from);
    return copyTo(to, in, rights) && (removeMoved(in) || failed(in));
}

bool removeFile(std::string_view path) {
    QFile file(realPath(path));
    if (isReadOnly(file.fileName())) return failed(std::errc::permission_denied);
    return file.remove() || failed(file);
}

const std::string& fileError() {
    return lastError();
}

#ifdef Q_OS_WIN

bool isInUse(std::string_view path) {
    const std::wstring name = realPath(path).toStdWString();
    const HANDLE file = CreateFileW(name.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr);
    if (file == INVALID_HANDLE_VALUE) return true;
    CloseHandle(file);
    return false;
}

#else

bool isInUse(std::string_view path) {
    QFile file(realPath(path));
    if (!file.open(QIODevice::ReadOnly)) return true;
    // A write lease is only given on a file that nobody else has open. Who opens it in the moment we hold the
    // lease would cause a signal that ends the program; this one is ignored.
    fcntl(file.handle(), F_SETSIG, SIGURG);
    const bool isOpenElsewhere = fcntl(file.handle(), F_SETLEASE, F_WRLCK) < 0 && errno == EAGAIN;
    if (!isOpenElsewhere) fcntl(file.handle(), F_SETLEASE, F_UNLCK);
    return isOpenElsewhere;
}

#endif

}  // namespace platform
