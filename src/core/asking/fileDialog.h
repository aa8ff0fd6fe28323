// How any part of the program lets the user choose files and folders:
//
//     Defines::setFileDialogMode(fileDialog::savePattern);
//     const std::string path = fileDialog::show();
//     if (path.empty()) return;
//
// The dialog itself is a screen (files/dialog/frmFileAccess.h), which the start-up puts in here.
#pragma once

#include <functional>
#include <string>

namespace fileDialog {

/// What the user is asked for.
enum Mode {
    readPatternAtHome = -1,
    savePattern = 0,
    readPattern = 1,
    saveQuilt = 2,
    readQuilt = 3,
    batchImport = 4,
    exportPattern = 5,
    locateFiles = 6,
    readBorder = 7,
    saveBorder = 8,
    saveZone = 9,
    readZone = 10,
    readShape = 11,
    readPatterns = 12,  // several at once, in multiFileSelection
    readHelpPattern = 13,
    readDusker = 14,
    saveDusker = 15,
    readFullBorder = 16,
    saveFullBorder = 17,
    readMirror = 18,
    saveMirror = 19,
    readEdgeToEdge = 20,
    readPicture = 21
};

/// What the dialog and those who open it tell each other.
struct State {
    // Set before the dialog opens

    int fileDialogMode = readPattern;
    /// What to choose, where the title does not say enough.
    std::string fileDialogMessage;
    /// Opens there and not in the folder used last; for patterns and mirrors only, and only once.
    std::string initDirForce;

    // Read when it has closed

    /// The file chosen or opened last. Empty when none was, "cancel" after a batch import.
    std::string fileDialogResult;
    /// The files chosen where there can be several: full paths, joined by "####".
    std::string multiFileSelection;
    /// The folder chosen by locateFiles.
    std::string locatedFolder;
    /// The types that the dialog lists and that an export writes: extensions in upper case, joined by ",".
    std::string fileTypeFilter = "KPF";
};
inline State state;

/// Filled at start-up.
struct Windows {
    std::function<void()> fileAccess;   // the dialog itself
    std::function<void()> batchImport;  // imports the files of multiFileSelection and reports on each
};
inline Windows windows;

/// Opens the dialog and returns fileDialogResult when it has closed.
inline std::string show() {
    state.fileDialogResult.clear();
    if (windows.fileAccess) windows.fileAccess();
    return state.fileDialogResult;
}

}  // namespace fileDialog

namespace Defines {

inline void setFileDialogMode(int mode) {
    fileDialog::state.fileDialogMode = mode;
    fileDialog::state.fileDialogMessage.clear();
}

}  // namespace Defines

namespace fileDialog {

/// Opens the dialog in a mode, without a message.
inline std::string choose(Mode mode) {
    Defines::setFileDialogMode(mode);
    return show();
}

}  // namespace fileDialog
