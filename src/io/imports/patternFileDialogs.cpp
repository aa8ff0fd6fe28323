/*
 * Puts the file dialog and its questions in front of the functions that write, read or flatten a
 * design. savePatternAs() settles the reflections first, then the name, then plots the mirrors
 * into the design, and only then writes. chooseFreeName() repeats the dialog until the caller's
 * test lets a name through, and an empty path stands for giving up. Segments and mirrors live in
 * the shared state of ArrayHandler, so a failure after plotMirrors() has to put them back.
 */
#include "io/imports/patternFileDialogs.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/files/programFolders.h"
#include "core/text/text.h"
#include "pattern/files/Export.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/templateText.h"
#include "pattern/files/Thumbs.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/mirrorImages.h"
#include "pattern/segmentStore.h"

namespace {

bool wantsOtherName() {
    return TsUtilities::tsMessageBox("",
                                     "To prevent overwriting existing copyrights,\r\n"
                                     "you must save this under new file name",
                                     "OK,Cancel") == "OK";
}

/// Whether a file bears a notice that would be gone if the design in hand took its place.
bool isProtected(const std::string& path) {
    // The file's notice is looked for inside that of the design. An empty notice is found in any
    // text, so a file without one is not protected.
    const std::string notice = copyrighthandler::getPatternHeader(path);
    return copyrighthandler::getNotice().find(notice) == std::string_view::npos;
}

/// Asks for a name until it is one that `isTaken` lets through.
template <typename IsTaken>
std::string chooseFreeName(IsTaken isTaken) {
    std::string path = fileDialog::choose(fileDialog::savePattern);
    while (!path.empty() && isTaken(path))
        path = wantsOtherName() ? fileDialog::choose(fileDialog::savePattern) : std::string();
    return path;
}

/// False when the design is in no file of its own after that.
bool writeDesign(const std::string& path) {
    // A write that succeeds under another name counts as a failure here: the current file must be
    // the one that holds the design.
    if (!PatternFiler::writePatternFile(path) || ArrayHandler::getSavedFileName() != path) return false;
    PatternFiler::state.currentPatternFile = path;
    return true;
}

/// "Yes" or "No"; anything else when the user thinks better of it.
std::string askForReflections() {
    if (ArrayHandler::mirrors().empty()) return "No";
    return TsUtilities::tsMessageBox("Mirroring Still On!", "Do you wish to save the reflections?", "Yes,No");
}

/// After plotMirrors(), which leaves the design before it in the other buffer.
void hangMirrorsAgain(int segments, int mirrors) {
    // Needs the segment count from before plotMirrors(), as the current one includes the
    // reflections.
    ArrayHandler::flipBuffer(segments);
    ArrayHandler::state.mirrorCount = mirrors;
    if (ArrayHandler::state.view) ArrayHandler::state.view->redrawPattern();
}

void showFileName(const std::string& path) {
    if (ArrayHandler::state.view) ArrayHandler::state.view->showFileName(path);
}

}  // namespace

void Export::exportPattern() {
    Defines::setFileDialogMode(fileDialog::exportPattern);
    fileDialog::state.fileDialogMessage =
        "An exported pattern keeps its shape. It is given its size where it is opened.";
    const std::string path = fileDialog::show();
    if (!path.empty()) writeHolder(path);
}

namespace PatternFiler {

std::string savePatternAs(std::string_view name) {
    if (ArrayHandler::topLayer().empty()) return {};
    const std::string reflections = askForReflections();
    if (reflections != "Yes" && reflections != "No") return {};

    // The temporary file needs no dialog, no check for a notice, no new name on the screen and no
    // cleaning of thumbnails.
    const bool isHandedOn = name == QuiltFiler::tempPatternFile();
    std::string path = isHandedOn ? std::string(name) : chooseFreeName(isProtected);
    if (path.empty() || !checkFilePath(path, toWrite, !isHandedOn)) return {};
    // Both counts are taken before plotMirrors(), since hangMirrorsAgain() needs the old values.
    const int segments = ArrayHandler::state.segmentCount;
    const int mirrors = ArrayHandler::state.mirrorCount;
    if (reflections == "Yes" && !ArrayHandler::plotMirrors()) return {};
    // After a failed write the design goes back to its hanging mirrors. After a good one the
    // reflections stay in it, as they are now in the file.
    if (!writeDesign(path)) {
        if (reflections == "Yes") hangMirrorsAgain(segments, mirrors);
        return {};
    }
    if (!isHandedOn) {
        showFileName(path);
        Thumbs::cleanThumbnails();
    }
    return path;
}

bool flattenDesign() {
    const std::string reflections = askForReflections();
    if (reflections != "Yes" && reflections != "No") return false;
    const int segments = ArrayHandler::state.segmentCount;
    const int mirrors = ArrayHandler::state.mirrorCount;
    if (reflections == "Yes" && !ArrayHandler::plotMirrors()) return false;
    Flatten::flattenSegments(ArrayHandler::topLayer());
    // Unlike after a save, the mirrors are hung again in any case: the reflections were wanted for
    // the flat lines only.
    if (reflections == "Yes") hangMirrorsAgain(segments, mirrors);
    return true;
}

std::string chooseNameForNewPattern() {
    // Stricter than isProtected(): a file with any notice is refused, even if the design bears the
    // same one.
    const std::string path = chooseFreeName(
        [](const std::string& chosen) { return !copyrighthandler::getPatternHeader(chosen).empty(); });
    return !path.empty() && checkFilePath(path, toWrite) ? path : std::string();
}

bool openMirrorFile() {
    const std::string path = fileDialog::choose(fileDialog::readMirror);
    return !path.empty() && readMirrorFile(path);
}

bool saveMirrorFile() {
    std::string path = fileDialog::choose(fileDialog::saveMirror);
    if (path.empty()) return false;
    // Another extension is kept and the right one added: "star.txt" becomes "star.txt.kmf", while
    // "star.KMF" stays as it is.
    if (!text::equalIgnoringCase(fileManager::getExtension(path), "kmf")) path += ".kmf";
    return checkFilePath(path, toWrite) && writeMirrorFile(path);
}

std::string saveTemplateAs() {
    // Has to be set before choose() opens the dialog.
    fileDialog::state.initDirForce = fileManager::getPath("TEMPLATES");
    const std::string chosen = fileDialog::choose(fileDialog::savePattern);
    std::string path = chosen.empty() ? std::string() : saveTemplateFile(chosen);
    if (!path.empty()) Thumbs::makeThumbnail(path);
    return path;
}

}  // namespace PatternFiler

void copyrighthandler::saveWithCopyright() {
    // Here the test is whether the file exists at all, with or without a notice.
    const std::string path =
        chooseFreeName([](const std::string& chosen) { return fileManager::fileExists(chosen); });
    if (!path.empty() && writeDesign(path)) showFileName(path);
}
