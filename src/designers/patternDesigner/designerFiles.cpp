#include "designers/patternDesigner/designerFiles.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/homeLaunch.h"
#include "core/program/programEnd.h"
#include "core/text/text.h"
#include "designers/editing/history.h"
#include "designers/editing/steps.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/templates.h"
#include "io/imports/moduleinterfaces.h"
#include "io/imports/patternFileDialogs.h"
#include "pattern/files/Import.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/Thumbs.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "ui/messages/questions.h"

#include <QScopedValueRollback>

#include <algorithm>

using ArrayHandler::topLayer;
using TsUtilities::tsMessageBox;

namespace {

std::string& notice() {
    return copyrighthandler::state.currentCopyright;
}

bool agreesToLoseWork() {
    // Only "Yes" lets the work go; a question that is closed keeps it.
    return tsMessageBox("", "You will lose your current work unless you\r\nsave it. Do you want to continue?",
                        "Yes,No") == "Yes";
}

// Judged by the extension alone, in capitals or not; the file itself is not looked into.
bool isNative(std::string_view path) {
    return text::equalIgnoringCase(fileManager::getExtension(path), "kpf");
}

/// A guide that the program can lay there again is no design.
bool hasBottomDesign() {
    // Only the first bottomCount segments belong to the layer; what lies behind them in the store
    // does not count.
    const auto bottom = ArrayHandler::state.bottomLayer.first(ArrayHandler::state.bottomCount);
    return !bottom.empty() &&
           !std::ranges::equal(bottom, patternDesigner::state.bottomGuide, ArrayHandler::isSameShape);
}

/// The notice of the old design stays as long as something of it may lie in the bottom layer.
void takeNotice(std::string_view ofNewDesign) {
    if (ArrayHandler::state.bottomCount == 0) notice().clear();
    if (!ofNewDesign.empty()) copyrighthandler::appendLine(ofNewDesign);
}

void importPattern(const std::string& path) {
    auto& holder = ieHolder::state.shared;
    const std::string converted = Defines::getTmpPatternFile();
    // The notice is set aside so that the import starts with an empty one. The swap after it puts
    // the old notice back and leaves that of the new file in imported, so a file that fails to
    // load does not touch the notice of the design on screen.
    std::string imported = std::exchange(notice(), {});
    Import::importPatternFile(path, false);
    notice().swap(imported);

    fileManager::createFolder(fileManager::getFolderNoSlash(converted));
    if (holder.getSegCount() == 0 || !holder.saveHolderAsKPF(converted)) {
        tsMessageBox("", "This file did not load.", "OK");
        return;
    }
    // Opening the converted file would note its temporary path as the last pattern file; this puts
    // the former one back on leaving.
    const QScopedValueRollback lastFile(patternDesigner::state.lastPatternFile);
    if (PatternFiler::openPatternInDesigner(converted)) {
        takeNotice(imported);
        // The title shows the file that the user chose and not the converted one.
        patternDesigner::state.fileName = fileManager::getFileName(path);
        // Whoever waits for a pattern can only take one that was saved as such.
        if (moduleinterfaces::state.isAwaited)
            ArrayHandler::clearSavedCopy();
        else
            ArrayHandler::keepSavedCopy(path);
        // It names the temporary file, which is deleted below.
        PatternFiler::state.currentPatternFile.clear();
    }
    fileManager::deleteFile(converted);
}

}  // namespace

bool PatternFiler::openPatternInDesigner(const std::string& path) {
    auto& designer = patternDesigner::state;
    state.currentPatternFile.clear();
    if (!isNative(path) || !Utils::checkPatternReadResult(readPatternIntoLayer(path))) return false;
    patternDesigner::setEditMode();
    designer.fileName = fileManager::getFileName(path);
    designer.lastPatternFile = path;
    // The saved copy is kept after the scaling, so that fitting the pattern to the view does not
    // count as a change by the user.
    if (!designer.openAsIs) Boxors::normalizePattern();
    ArrayHandler::keepSavedCopy(path);
    state.currentPatternFile = path;
    return true;
}

bool PatternFiler::openPatternFor(Corvanel, const std::string& path) {
    if (!checkFilePath(path, toRead) || !openPatternInDesigner(path)) return false;
    // Only now, since a file that fails to open must leave the old notice alone.
    takeNotice(copyrighthandler::getPatternHeader(path));
    Thumbs::cleanThumbnails();
    return true;
}

namespace patternDesigner {

// The question comes last: it is asked only when the top layer holds something that has changed
// since it was saved.
bool confirmLoseWork() {
    return topLayer().empty() || ArrayHandler::isUnchangedSinceSave() || agreesToLoseWork();
}

bool clearLayers(int times) {
    for (; times > 0; --times) {
        ArrayHandler::clearPattern();
        // Segments left after a clearing mean that the user refused it, and the remaining rounds
        // are skipped.
        if (!topLayer().empty()) return false;
    }
    return true;
}

void newPattern() {
    // confirmLoseWork looks at the top layer alone, so a design in the bottom layer needs the
    // question even when the top one is empty or saved.
    const bool mayBegin = hasBottomDesign() ? agreesToLoseWork() : confirmLoseWork();
    if (!mayBegin || !clearLayers(2)) return;
    // The undo steps go only after both clearings went through; a refusal leaves them usable.
    ArrayHandler::state.undoStack.stackInit();
    setSketchMode();
}

void openPattern(const std::string& path) {
    if (isNative(path)) {
        PatternFiler::openPatternFor(PatternFiler::Corvanel{}, path);
    } else if (!path.empty()) {
        importPattern(path);
    }
}

bool savePattern() {
    return !PatternFiler::savePatternAs().empty();
}

bool mayCloseDesigner() {
    const bool hasBottom = hasBottomDesign();
    // With an empty top layer the design is kept if nothing lies below; otherwise the top layer
    // has to match its saved copy. A template that is already saved passes as well.
    const bool isKept = (topLayer().empty() ? !hasBottom : ArrayHandler::isUnchangedSinceSave()) ||
                        (homeLaunch::state.homeLaunchMode == "TEMPLATEDESIGNER" && isSavedTemplate());
    // When the computer is ending the program nobody may be there to answer. The written history
    // is enough then, and it is not ended here, so the design can be resumed.
    if (!isKept && programEnd::state.isToldByComputer && ArrayHandler::state.undoStack.isWritten())
        return true;
    // Only the top layer is ever saved: whoever wants to keep a design that lies below it stays.
    bool isGivenUp = !isKept;
    // Unsaved work counts as given up until the user chooses to save; merely running this takes
    // that back, even if saving then fails.
    const auto save = [&isGivenUp] {
        isGivenUp = false;
        if (!topLayer().empty()) return savePattern();
        tsMessageBox("", "Only the top layer is saved, and it is empty.\r\nSwap the layers first.", "OK");
        return false;
    };
    if (!isKept &&
        !TsUtilities::mayLeaveUnsaved(save, "Save File", "Do you wish to save your current pattern design?"))
        return false;
    // What lies in the bottom layer is in no file, so it is left to be resumed.
    if (isGivenUp || !hasBottom) editing::endHistory();
    return true;
}

}  // namespace patternDesigner
