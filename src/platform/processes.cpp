/*
 * Starts other programs, lists the running ones and hands documents and links to the desktop.
 * startProgram and runToEnd share prepare, but the first lets the program go while the second
 * waits for its result. The names of running programs come from a different runningFiles on each
 * system, and programName brings them and the name asked for into one form, so that they can be
 * compared.
 */
#include "platform/processes.h"

#include "platform/encoding.h"
#include "platform/paths.h"
#include "platform/webAddress.h"

#include <QDesktopServices>
#include <QDir>
#include <QFileInfo>
#include <QProcess>
#include <QUrl>

#include <algorithm>

#ifdef Q_OS_WIN
#include <qt_windows.h>

#include <tlhelp32.h>
#endif

namespace platform {

namespace {

#ifdef Q_OS_WIN

QStringList runningFiles() {
    QStringList files;
    const HANDLE snapshot = CreateToolhelp32Snapshot(TH32CS_SNAPPROCESS, 0);
    if (snapshot == INVALID_HANDLE_VALUE) return files;
    PROCESSENTRY32W process = {};
    // Process32FirstW fails unless the size is set beforehand.
    process.dwSize = sizeof process;
    for (BOOL isOne = Process32FirstW(snapshot, &process); isOne; isOne = Process32NextW(snapshot, &process))
        files.append(QString::fromWCharArray(process.szExeFile));
    CloseHandle(snapshot);
    return files;
}

void setWindow(QProcess& process, Window window) {
    if (window == Window::normal) return;
    process.setCreateProcessArgumentsModifier([](QProcess::CreateProcessArguments* arguments) {
        // Windows ignores wShowWindow unless this flag is set.
        arguments->startupInfo->dwFlags |= STARTF_USESHOWWINDOW;
        arguments->startupInfo->wShowWindow = SW_SHOWMINIMIZED;
    });
}

#else

QStringList runningFiles() {
    QStringList files;
    const QDir processes(QStringLiteral("/proc"));
    // Processes are the folders of /proc whose names are numbers; the pattern passes over the
    // other entries.
    for (const QString& id : processes.entryList({QStringLiteral("[0-9]*")}, QDir::Dirs)) {
        // The target is empty where the link may not be read or a process has no file, as with
        // kernel threads. Such processes are left out below.
        QString file = QFile::symLinkTarget(processes.filePath(id) + QStringLiteral("/exe"));
        // Said of a program whose file was replaced while it runs.
        const QString replaced = QStringLiteral(" (deleted)");
        // The mark has to go before the name is cut out: "/opt/tool (deleted)" becomes "tool".
        if (file.endsWith(replaced)) file.chop(replaced.size());
        if (!file.isEmpty()) files.append(file.section(u'/', -1));
    }
    return files;
}

void setWindow(QProcess&, Window) {}

#endif

void prepare(QProcess& process, std::string_view program, const std::vector<std::string>& arguments) {
    const QFileInfo file(realPath(program));
    process.setProgram(file.filePath());
    process.setWorkingDirectory(file.path());
    QStringList list;
    // Each argument stays one entry of the list, so spaces inside it need no quoting here.
    for (const std::string& argument : arguments)
        list.append(toCharacters(argument));
    process.setArguments(list);
    // It would otherwise hold on to ours after we have ended.
    process.setStandardInputFile(QProcess::nullDevice());
    process.setStandardOutputFile(QProcess::nullDevice());
    process.setStandardErrorFile(QProcess::nullDevice());
}

std::string programName(const QString& fileName) {
    // Upper-casing comes first, so that one comparison finds the ending in any case: "Tool.exe"
    // becomes "TOOL".
    QString name = fileName.toUpper();
    if (name.endsWith(u".EXE")) name.chop(4);
    return toBytes(name);
}

}  // namespace

bool startProgram(std::string_view program, const std::vector<std::string>& arguments, Window window) {
    QProcess process;
    prepare(process, program, arguments);
    setWindow(process, window);
    // A detached program does not depend on the QProcess object, which is gone when this returns.
    return process.startDetached();
}

bool runToEnd(std::string_view program, const std::vector<std::string>& arguments) {
    QProcess process;
    prepare(process, program, arguments);
    process.start();
    // The wait is in milliseconds and also fails when the program could not be started. A program
    // still running after it is killed by the destructor of QProcess. The exit code counts only
    // after a normal exit, as a crash leaves none that means anything.
    return process.waitForFinished(20'000) && process.exitStatus() == QProcess::NormalExit &&
           process.exitCode() == 0;
}

std::vector<std::string> runningPrograms() {
    std::vector<std::string> names;
    for (const QString& file : runningFiles())
        names.push_back(programName(file));
    // unique removes only neighbours that are equal, so sorting has to come first. The binary
    // search in isProgramRunning relies on this order too.
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

bool isProgramRunning(std::string_view name) {
    const std::vector<std::string> names = runningPrograms();
    return std::binary_search(names.begin(), names.end(), programName(toCharacters(name)));
}

bool openDocument(std::string_view path) {
    const QString file = realPath(path);
    return QFileInfo::exists(file) && QDesktopServices::openUrl(QUrl::fromLocalFile(file));
}

bool openLink(std::string_view link) {
    const auto url = webAddress(link);
    return url && QDesktopServices::openUrl(*url);
}

}  // namespace platform
