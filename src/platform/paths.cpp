#include "platform/paths.h"

#include "platform/encoding.h"

#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>
#include <QStorageInfo>

#include <algorithm>

#ifdef Q_OS_WIN
#include <qt_windows.h>
#else
#include "platform/driveLetters.h"
#include "platform/folderNames.h"
#endif

namespace platform {

namespace {

// Longer paths exist on no system.
constexpr std::size_t longestPath = 32'767;

bool isLetter(char c) {
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

bool hasDrive(std::string_view path) {
    return path.size() >= 2 && isLetter(path[0]) && path[1] == ':';
}

// A folder that another computer shares; only Windows reaches it by such a path.
bool isShare(std::string_view path) {
    return path.starts_with(R"(\\)") || path.starts_with("//");
}

// With slashes between the names. Each name is read by itself: one from an old settings text can stand behind
// an install folder in UTF-8.
QString withSlashes(std::string_view path) {
    QString result;
    for (;;) {
        const auto end = path.find_first_of("\\/");
        result += toCharacters(path.substr(0, end));
        if (end == std::string_view::npos) return result;
        result += u'/';
        path.remove_prefix(end + 1);
    }
}

// "a/b" within a drive, from its root, with "." and ".." worked off. A slash at the end stays: it says that
// a folder is meant, and keeps a folder's path with an empty name behind it from being written as a file.
QString cleaned(const QString& path) {
    // Two slashes at the beginning would name another computer on Windows.
    QString result = QDir::cleanPath(path.startsWith(u'/') ? path : u'/' + path);
    while (result.startsWith(u"/../") || result == u"/..")
        result.remove(0, 3);
    if (result.isEmpty()) result = u'/';
    if (path.endsWith(u'/') && !result.endsWith(u'/')) result += u'/';
    return result;
}

#ifdef Q_OS_WIN

// No file can have a name with a question mark.
const QString nowhere = QStringLiteral("C:/?");

QString driveFolder(char letter) {
    return QChar::fromLatin1(letter).toUpper() + QStringLiteral(":");
}

// The system itself overlooks the case of letters.
QString asOnDisk(const QString& path) {
    return path;
}

// People know their folders as they wrote them, and see such paths.
std::string withLetter(const QString& path) {
    QStringList names = path.split(u'/');
    QString found = names.first();
    for (qsizetype i = 1; i < names.size(); ++i) {
        found += u'/' + names[i];
        if (names[i].isEmpty() || !QFileInfo::exists(found)) continue;
        WIN32_FIND_DATAW entry;
        const HANDLE search = FindFirstFileW(found.toStdWString().c_str(), &entry);
        if (search == INVALID_HANDLE_VALUE) continue;
        FindClose(search);
        names[i] = QString::fromWCharArray(entry.cFileName);
    }
    return toBytes(names.join(u'/'));
}

std::vector<Drive> localDrives() {
    std::vector<Drive> result;
    for (const QFileInfo& drive : QDir::drives()) {
        const QString root = drive.absoluteFilePath();
        if (GetDriveTypeW(reinterpret_cast<const wchar_t*>(root.utf16())) == DRIVE_REMOTE) continue;
        const QStorageInfo volume(root);
        result.push_back({toBytes(root.left(2)), toBytes(volume.name()), volume.isReady()});
    }
    return result;
}

constexpr bool isWindows = true;
constexpr auto fileNameCase = Qt::CaseInsensitive;

#else

constexpr bool isWindows = false;
constexpr auto fileNameCase = Qt::CaseSensitive;

// Nothing can ever exist or be made below a device file.
const QString nowhere = QStringLiteral("/dev/null/nowhere");

DriveLetters& letters() {
    static DriveLetters instance;
    return instance;
}

std::vector<QStorageInfo> mountedSticks() {
    std::vector<QStorageInfo> sticks;
    for (const QStorageInfo& volume : QStorageInfo::mountedVolumes()) {
        const QString folder = volume.rootPath() + u'/';
        if (folder.startsWith(u"/media/") || folder.startsWith(u"/run/media/") || folder.startsWith(u"/mnt/"))
            sticks.push_back(volume);
    }
    return sticks;
}

void lookForSticks() {
    QStringList folders;
    for (const QStorageInfo& stick : mountedSticks())
        folders += stick.rootPath();
    letters().add(folders);
}

QString driveFolder(char letter) {
    const QChar name = QChar::fromLatin1(letter);
    if (!letters().folder(name)) lookForSticks();
    return letters().folder(name).value_or(nowhere);
}

// Programs have no ".exe" here, but all the program's texts, lists and settings name them with it. This is
// the one place where they find each other: "Lunivar.exe" is the file "Lunivar", unless there is one that has
// the full name.
QString programSpelling(FolderNames& folderNames, const QString& folder, const QString& name) {
    const QString extension = QStringLiteral(".exe");
    if (!name.endsWith(extension, Qt::CaseInsensitive)) return {};
    const QString spelling = folderNames.spelling(folder, name.chopped(extension.size()));
    return QFileInfo(folder + spelling).isFile() ? spelling : QString();
}

// The path with every component that exists spelled as the disk has it.
QString asOnDisk(const QString& path) {
    static FolderNames folderNames;
    if (QFileInfo::exists(path)) return path;
    QString found;
    for (qsizetype start = 1; start < path.size();) {
        const auto slash = path.indexOf(u'/', start);
        const auto end = slash < 0 ? path.size() : slash;
        QString name = path.mid(start, end - start);
        if (!QFileInfo::exists(found + u'/' + name)) {
            const QString spelling = folderNames.spelling(found + u'/', name);
            name = spelling.isEmpty() ? programSpelling(folderNames, found + u'/', name) : spelling;
            if (name.isEmpty()) return found + path.mid(start - 1);
        }
        found += u'/' + name;
        start = end + 1;
    }
    return path.endsWith(u'/') ? found + u'/' : found;
}

std::string withLetter(const QString& path) {
    const QChar letter = letters().letter(path);
    return toBytes(letter + QStringLiteral(":") + path.mid(letters().folder(letter)->size()));
}

std::vector<Drive> localDrives() {
    lookForSticks();
    std::vector<Drive> result{{"C:", "System", true}};
    for (const QStorageInfo& stick : mountedSticks()) {
        const QChar letter = letters().letter(stick.rootPath());
        // Desktops mount a stick on a folder with its label as the name.
        const QString label = stick.name().isEmpty() ? QFileInfo(stick.rootPath()).fileName() : stick.name();
        if (letter != u'C') result.push_back({{letter.toLatin1(), ':'}, toBytes(label), stick.isReady()});
    }
    return result;
}

#endif

std::string& installFolderText() {
    static std::string folder;
    return folder;
}

bool isDeviceName(std::string_view name) {
    const QByteArray whole(name.data(), static_cast<qsizetype>(name.size()));
    const QByteArray stem = whole.split('.').constFirst().trimmed().toUpper();
    const bool isPort = stem.size() == 4 && (stem.startsWith("COM") || stem.startsWith("LPT"));
    return (isPort && stem[3] >= '0' && stem[3] <= '9') || stem == "CON" || stem == "PRN" || stem == "AUX" ||
           stem == "NUL";
}

// Whether a component is a name and nothing else on every system. Windows drops blanks and dots at the end,
// which makes ".. " another "..", opens devices by name in any folder, and gives ":" meanings of its own.
bool isPlainName(std::string_view name) {
    return !name.ends_with('.') && !name.ends_with(' ') && name.find(':') == std::string_view::npos &&
           name.find('\0') == std::string_view::npos && !isDeviceName(name);
}

template <typename Test>
bool allComponents(std::string_view path, Test&& test) {
    while (!path.empty()) {
        const auto end = std::min(path.find_first_of("\\/"), path.size());
        if (end > 0 && !test(path.substr(0, end))) return false;
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return true;
}

// Where a real path ends up when all links are followed; what does not exist yet keeps its name. Empty for a
// link to nowhere: a file written there would appear wherever it points.
QString withLinksFollowed(QString path) {
    QString rest;
    while (path.endsWith(u'/'))
        path.chop(1);
    for (;;) {
        const QFileInfo info(path.isEmpty() ? QStringLiteral("/") : path);
        if (info.exists()) {
            QString existing = info.canonicalFilePath();
            while (existing.endsWith(u'/'))
                existing.chop(1);
            return existing + rest + u'/';
        }
        const auto slash = path.lastIndexOf(u'/');
        if (info.isSymLink() || slash < 0) return {};
        rest.prepend(path.mid(slash));
        path.truncate(slash);
    }
}

}  // namespace

const std::string& installFolder() {
    if (installFolderText().empty()) setInstallFolder(QCoreApplication::applicationDirPath());
    return installFolderText();
}

void setInstallFolder(const QString& realFolder) {
    installFolderText() = programPath(realFolder + u'/');
}

QString realPath(std::string_view programPath) {
    // A NUL would end the path early for the system and so name another file.
    if (programPath.size() > longestPath || programPath.find('\0') != std::string_view::npos) return nowhere;
    if (isWindows && isShare(programPath)) return QDir::cleanPath(withSlashes(programPath));
    if (!hasDrive(programPath)) return realPath(installFolder() + std::string(programPath));
    return asOnDisk(driveFolder(programPath[0]) + cleaned(withSlashes(programPath.substr(2))));
}

std::string programPath(const QString& realPath) {
    QString path = QDir::cleanPath(QDir().absoluteFilePath(realPath));
    if (realPath.endsWith(u'/') && !path.endsWith(u'/')) path += u'/';
    std::string result = withLetter(path);
    std::replace(result.begin(), result.end(), '/', '\\');
    return result;
}

std::optional<std::string> confinedPath(std::string_view folder, std::string_view relative) {
    if (relative.starts_with('\\') || relative.starts_with('/')) return {};
    std::string path(folder);
    if (!path.ends_with('\\')) path += '\\';
    const auto bare = path.size();
    const bool isConfined = allComponents(relative, [&](std::string_view name) {
        if (name == ".") return true;
        if (path.size() > bare) path += '\\';
        path += name;
        return isPlainName(name);
    });
    if (!isConfined || !liesBelow(path, folder)) return {};
    return path;
}

bool liesBelow(std::string_view path, std::string_view folder) {
    // Elsewhere a folder can really be called ".. ".
    const bool isPlain =
        !isWindows || allComponents(path.substr(hasDrive(path) ? 2 : 0), [](std::string_view name) {
            return name == "." || name == ".." || isPlainName(name);
        });
    if (!isPlain) return false;
    const QString inner = withLinksFollowed(realPath(path));
    const QString outer = withLinksFollowed(realPath(folder));
    return !outer.isEmpty() && inner.size() > outer.size() && inner.startsWith(outer, fileNameCase);
}

std::vector<Drive> drives() {
    return localDrives();
}

}  // namespace platform
