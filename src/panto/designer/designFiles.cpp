/*
 * Carries patterns, stacks and matrix designs between files and the designer. openFile sorts a
 * path by its extension and content: imports are first turned into the native format, a stack
 * replaces the design, and a plain pattern goes into the rows or the matrix. Whatever replaces a
 * design with unsaved work asks through mayReplace first. Each load ends in an undo step or a
 * fresh history, and only then is the saved copy noted, since the file name belongs to the current
 * step. Export goes through flatLines, which reports an empty or too large design itself.
 */
#include "panto/designer/designFiles.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "io/imports/ImpExp.h"
#include "panto/common/designFit.h"
#include "panto/designer/ezEdits.h"
#include "panto/designer/PantoDesign.h"
#include "panto/matrix/duskerFile.h"
#include "panto/matrix/matrixStitches.h"
#include "panto/stack/stackFile.h"
#include "panto/stack/stackStitches.h"
#include "pattern/files/Import.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/copyrighthandler.h"
#include "platform/files.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/plugins.h"

#include <set>

using TsUtilities::tsMessageBox;

namespace designFiles {

namespace {

/// Before another design takes its place. Undo brings it back only as long as the screen is open, if at all.
bool mayReplace(PantoDesign& design) {
    // The question comes last and is put only when there is something to lose: a design that is
    // not empty, has steps to undo and differs from its saved copy.
    return design.isEmpty() || !design.canUndo() || design.isUnchangedSinceSave() ||
           TsUtilities::mayLeaveUnsaved([&] { return saveStackDesign(design); }, "");
}

void sizeDuskerPattern(PantoDesign& design, const std::string& path) {
    if (!mayReplace(design)) return;
    const auto showStep = [](std::string_view work, int step) {
        Utils::showTransferStatus(std::string(work) + " (" +
                                  numbers::toText(100 * step / Quennet::loadSteps) + " %)");
    };
    if (!design.duskerDesign.init(path, static_cast<float>(design.stack.quiltWidth),
                                  static_cast<float>(design.stack.quiltHeight), showStep))
        return;
    // The matrix now comes from a pattern and not from a design file. The name is cleared before
    // restartHistory, which stores it with the first step.
    design.openedFile.clear();
    design.restartHistory();
}

void startWithPattern(PantoDesign& design) {
    if (design.mode() == ezMode)
        ezEdits::startWithPattern(design);
    else
        design.stack.verticalWrap = true;
    design.reportRow = design.stack.getCurrentRow();
    design.refreshAfterEdit();
}

void loadPlainPattern(PantoDesign& design, const std::string& path, std::string fileText,
                      std::string name = {}) {
    // The pattern is loaded into a copy, so a failed load leaves the rows and their selection
    // untouched.
    PantoQuilt stack = design.stack;
    // Outside the advanced mode all rows share one pattern, so all are selected to receive it. In
    // the advanced mode the selected rows get it, or the display row when none is selected.
    if (design.mode() != advancedMode) stack.SelectAll();
    if (stack.getCurrentSelections() == PantoQuilt::Selection::none)
        stack.row(design.reportRow).selected = true;
    if (!stackFile::loadPlainPattern(stack, path, std::move(fileText), design.workFolder, std::move(name)))
        return;
    design.stack = std::move(stack);
    startWithPattern(design);
}

void openStack(PantoDesign& design, const std::string& path, std::string_view fileText) {
    auto stack = stackFile::openStackText(fileText, design.workFolder);
    // The user is asked last, so nobody has to decide about unsaved work for a file that cannot be
    // opened or does not fit.
    if (!stack || !designFit::checkPantoFits(static_cast<float>(stack->quiltWidth)) || !mayReplace(design))
        return;
    // Noted before takeStack, which changes the mode.
    const bool wasMatrix = design.mode() == duskerMode;
    design.takeStack(std::move(*stack));
    // While they are locked, the next height would bring the pattern's own proportions back.
    if (!design.stack.row(1).hasOwnProportions()) design.ez.arLocked = false;
    // Coming from a matrix, the design starts a new history, as the steps of the rows have nothing
    // to do with what was on the screen. Otherwise opening is one more step, and undo leads back
    // to the design before.
    wasMatrix ? design.restartHistory() : design.refreshAfterEdit();
    design.keepSavedCopy(path);
}

/// The native file that holds the pattern now; empty when there is none.
std::string import(const std::string& path) {
    Import::importPatternFile(path, false);
    ImportExportHolder& holder = ieHolder::state.shared;
    // Success is judged by what arrived in the holder: no segments means that nothing was read.
    if (holder.getSegCount() == 0) {
        tsMessageBox("", "This file did not load.", "OK");
        return {};
    }
    Flatten::state.flatLineCount = holder.getFlatLineCount();
    if (tsMessageBox("", "Do you wish to optimize and save this pattern as a native 'kpf' file?", "Yes,No") ==
        "Yes")
        return ImpExp::optimizeAndSaveImport();
    // Without optimizing, the pattern goes to the temporary file, whose folder may not exist yet.
    std::string file = Defines::getTmpPatternFile();
    fileManager::createFolder(fileManager::getFolderNoSlash(file));
    if (holder.saveHolderAsKPF(file)) return file;
    tsMessageBox("", "This file did not load.", "OK");
    return {};
}

/// One that is not saved goes by the name of the file that it came from.
void loadImport(PantoDesign& design, const std::string& path) {
    const std::string native = import(path);
    if (native.empty()) return;
    const std::string origin = fileManager::getFileName(path);
    // The path tells the two ways of import apart. For the temporary file the name is taken from
    // the origin, so "rose.dxf" is shown as "rose.kpf"; a name without a dot is kept whole and
    // gets the ending.
    const bool isUnsaved = native == Defines::getTmpPatternFile();
    loadPlainPattern(design, native, fileManager::readTextFile(native),
                     isUnsaved ? origin.substr(0, origin.rfind('.')) + ".kpf" : "");
}

void exportDesign(PantoDesign& design) {
    const auto lines = flatLines(design, "There is not design to export.");
    if (lines.empty()) return;
    // The flat lines are shared state, so those of an earlier job have to go before these are
    // added, and the count must be set to match.
    Flatten::clearFlatLines();
    for (const PlotLine& line : lines)
        Flatten::state.flatLines.push_back({line, 0});
    Flatten::state.flatLineCount = static_cast<int>(lines.size());
    // The notices have to be gathered before the export begins, as they too are handed over in
    // shared state.
    takeNotices(design);
    ImpExp::exportFlatArray();
}

}  // namespace

void choosePattern(PantoDesign& design, const OpensAsStack& opensAsStack) {
    Defines::setFileDialogMode(fileDialog::readPattern);
    // In the matrix mode an empty function is passed on, so a native file is taken as a pattern
    // even if it holds a stack.
    openFile(design, fileDialog::show(), design.mode() == duskerMode ? OpensAsStack() : opensAsStack);
}

void openFile(PantoDesign& design, const std::string& path, const OpensAsStack& opensAsStack) {
    const std::string extension = text::lowerCase(fileManager::getExtension(path));
    if (path.empty() || fileManager::checkCancel(path) == "CANCEL") return;
    if (extension == "zpf") {
        tsMessageBox("", "Use the 'Resume Zone Sewing Session' button to open zone files.", "OK");
        return;
    }
    if (extension != "kpf") {
        if (design.mode() == duskerMode) return sizeDuskerPattern(design, path);
        return loadImport(design, path);
    }
    std::string fileText = fileManager::readTextFile(path);
    // The order matters: opensAsStack may be empty, and it is called only for a file that does
    // hold a stack. When it answers false, the file is loaded as a plain pattern.
    if (opensAsStack && stackFile::holdsStack(fileText) && opensAsStack())
        return openStack(design, path, fileText);
    design.mode() == duskerMode ? sizeDuskerPattern(design, path)
                                : loadPlainPattern(design, path, std::move(fileText));
}

void openDuskerDesign(PantoDesign& design) {
    // Asked before reading, because the file is read straight into the current design.
    if (!mayReplace(design) || !duskerFile::ReadDuskerDesign(design.duskerDesign)) return;
    // The stack keeps the quilt size for all modes, so it has to follow the matrix that was read.
    design.setQuiltSize(design.duskerDesign.settings().quiltWidth,
                        design.duskerDesign.settings().quiltHeight);
    design.restartHistory();
    design.keepSavedCopy(fileDialog::state.fileDialogResult);
}

bool saveStackDesign(PantoDesign& design) {
    if (design.mode() == duskerMode) {
        if (!duskerFile::saveDuskerDesign(design.duskerDesign)) return false;
        // The path was chosen inside saveDuskerDesign, so it is taken from the state of the file
        // dialog.
        design.keepSavedCopy(fileDialog::state.fileDialogResult);
        return true;
    }
    if (design.isEmpty()) {
        tsMessageBox("", "There is no Panto to save.", "OK");
        return false;
    }
    Defines::setFileDialogMode(fileDialog::savePattern);
    const std::string path = fileDialog::show();
    if (fileManager::checkCancel(path) == "CANCEL" ||
        !PatternFiler::checkFilePath(path, PatternFiler::toWrite))
        return false;
    Utils::showTransferStatus("Saving Panto...");
    // The offset goes along so that an EZ stack narrower than the quilt is saved centred.
    if (!stackFile::savePantoQuiltAsKPF(design.stack, path, design.getPantoXOffset())) return false;
    design.keepSavedCopy(path);
    return true;
}

void deleteDesign(PantoDesign& design) {
    design.duskerDesign.clear();
    design.resetStack();
    // The history is kept and the empty design becomes a new step, so undo can bring the deleted
    // one back.
    design.refreshAfterEdit();
}

void resetDesign(PantoDesign& design) {
    if (design.mode() == duskerMode) {
        if (!design.isEmpty()) design.duskerDesign.resetPattern();
        return design.refreshAfterEdit();
    }
    // Copied first, because resetStack puts a new stack in place of the one that holds this row.
    const PantoRow first = design.stack.row(1);
    design.resetStack();
    design.stack.takePatternOf(first);
    // Both branches end in refreshAfterEdit, so a reset is one undo step with or without a
    // pattern.
    first.pattern ? startWithPattern(design) : design.refreshAfterEdit();
}

void takeNotices(const PantoDesign& design) {
    copyrighthandler::state.currentCopyright.clear();
    if (design.mode() == duskerMode)
        return copyrighthandler::appendOnce(copyrighthandler::noticeIn(design.duskerDesign.patternText()));
    // Rows may share one pattern. Each pattern's text is searched only once, while the notice kept
    // in the row is taken from every row.
    std::set<const RowPattern*> known;
    for (const PantoRow& row : design.stack.allRows()) {
        copyrighthandler::appendOnce(row.copyrightInfo);
        if (row.pattern && known.insert(row.pattern.get()).second)
            copyrighthandler::appendOnce(copyrighthandler::noticeIn(row.pattern->fileText));
    }
}

std::vector<PlotLine> flatLines(PantoDesign& design, const std::string& whenEmpty) {
    auto lines = design.mode() == duskerMode
                     ? matrixStitches::flattenInOwnSize(design.duskerDesign)
                     : stackStitches::flattenAll(design.stack, design.getPantoXOffset());
    // An empty result means that the user has already been told why, so callers just return.
    if (!lines.empty() && lines.size() <= Flatten::mostLines) return lines;
    tsMessageBox(
        "", lines.empty() ? whenEmpty : "This design has too many stitches to be printed or exported.", "OK");
    return {};
}

void runPlugin(PantoDesign& design) {
    const std::string list = Defines::getPluginList("rindle");
    // Without a list nothing is asked, and an empty choice matches none of the cases below.
    const std::string chosen = list.empty() ? "" : Utils::choosePlugin(list, "rindle");
    if (chosen == "import") Utils::openBatchFolder();
    if (chosen == "export") exportDesign(design);
    // The lettering comes back as a file path and is opened like a chosen one; with no function
    // given, it is not offered as a stack.
    if (chosen == "fonts") openFile(design, Utils::screens.lettering(), {});
}

}  // namespace designFiles
