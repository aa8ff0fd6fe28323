// Where the program's paths lead. Its texts, settings and files carry paths in one form on every system:
// drive letter, backslashes, any case ("C:\Quilts\Spring.qlt", "supt\auxfiles\pathsfile.txt"). Every
// access to a file goes through realPath(); nothing else turns one form into the other.
#pragma once

#include <QString>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The folder the program is installed in, in the program's form, with its trailing backslash.
const std::string& installFolder();

/// Start-up sets it once; tests put it on a temporary copy. Until then it is where the program file lies.
void setInstallFolder(const QString& realFolder);

/// The real path of a program path, in which "/" is as good as a backslash. One without a drive lies below
/// the install folder. An existing file or folder is found by its exact name first, then whatever the case of
/// its letters; a component that does not exist keeps the name as given. Where programs have no extension,
/// "Lunivar.exe" finds the file "Lunivar".
QString realPath(std::string_view programPath);

/// The program's form of a real path. realPath() leads back to it.
std::string programPath(const QString& realPath);

/// The full program path of `relative` below `folder`, for names that came from outside: a design file,
/// an update list, a download. Nothing when it would lead out of the folder, by "..", as an absolute
/// path, with a drive letter or through a link.
std::optional<std::string> confinedPath(std::string_view folder, std::string_view relative);

/// Whether a program path lies below the folder, after "..", case and links have been followed.
bool liesBelow(std::string_view path, std::string_view folder);

struct Drive {
    std::string path;   // "D:"
    std::string label;  // what the owner called it; may be empty
    bool isReady = false;
};

/// The local drives. Where the system has no letters, "C:" is the whole file tree and each mounted stick
/// or disk gets the next free letter, which it keeps until the program ends.
std::vector<Drive> drives();

}  // namespace platform
