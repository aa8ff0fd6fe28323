/*
 * Carries patterns between pattern files, the shared segment holder and the flat lines. An import
 * fills the holder and saves it as a native file, whose path goes both to the caller and to
 * fileDialogResult; a failure shows a message and clears both. An export runs the other way: the
 * flat lines are copied into the holder, and the exporter writes from there. As holder and flat
 * lines are shared, each step must directly follow the one that fills them.
 */
#include "io/imports/ImpExp.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "io/imports/patternFileDialogs.h"
#include "pattern/files/Export.h"
#include "pattern/files/Import.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/Flatten.h"
#include "pattern/segmentStore.h"
#include "platform/files.h"

#include <algorithm>

namespace ImpExp {

namespace {

constexpr const char* noImportForBlock = "There is no imported file.";
constexpr const char* noImportForQuilting = "This pattern was not read-in successfully.";

// Sets the shared dialog result together with the return value, so that the two cannot differ. An
// empty path wipes what an earlier dialog left there.
std::string handOver(std::string path) {
    fileDialog::state.fileDialogResult = path;
    return path;
}

std::string fail(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
    return handOver({});
}

bool import(const std::string& path) {
    Import::importPatternFile(path, false);
    // Success is judged by the segments that have arrived in the holder.
    return ieHolder::state.shared.getSegCount() != 0;
}

bool saveTemporarily(const std::string& path) {
    fileManager::createFolder(fileManager::getFolderNoSlash(path));
    return ieHolder::state.shared.saveHolderAsKPF(path);
}

bool wantsOptimizing() {
    return TsUtilities::tsMessageBox(
               "",
               "Do you wish to optimize and save this pattern as a native 'kpf' file?\r\n\r\n"
               "IMPORTANT:\r\n\r\n"
               "It is HIGHLY recommended you select 'Yes' to save this permanently as a\r\n"
               "'kpf'. Otherwise, you cannot use multiple imported files in the same design.",
               "Yes,No") == "Yes";
}

}  // namespace

std::string importForQuilting(std::string path) {
    // An empty path is no failure here, so the result is cleared without a message.
    if (path.empty()) return handOver({});
    if (!import(path)) return fail(noImportForQuilting);
    ieHolder::state.shared.segsToPrims();
    path = Defines::installed(R"(Plugins\Zone Management\Zone Files\tmp.kpf)");
    return saveTemporarily(path) ? handOver(path) : fail(noImportForQuilting);
}

std::string importIntoBlock(std::string path) {
    if (!import(path)) return fail(noImportForBlock);
    // Set before the user is asked, so that it holds whatever he answers.
    Flatten::state.flatLineCount = ieHolder::state.shared.getFlatLineCount();
    // Giving up in a dialog after a Yes gives an empty result, not the temporary file.
    if (wantsOptimizing()) return optimizeAndSaveImport();
    path = Defines::getTmpPatternFile();
    return saveTemporarily(path) ? handOver(path) : fail(noImportForBlock);
}

std::string optimizeAndSaveImport(std::string fileName) {
    auto& holder = ieHolder::state.shared;
    // The count is tested first, so nobody is asked to order a single segment. A callback that is
    // not set counts as consent.
    if (holder.getSegCount() <= 1 || (state.optimize && !state.optimize())) return handOver({});
    if (fileName.empty()) {
        Defines::setFileDialogMode(fileDialog::savePattern);
        fileName = fileDialog::show();
        if (!PatternFiler::checkFilePath(fileName, PatternFiler::toWrite)) return handOver({});
    }
    if (holder.saveHolderAsKPF(fileName)) return handOver(fileName);
    return fail("This file was not saved:\r\n" + fileName + "\r\n\r\n" + platform::fileError());
}

void flatArrayToHolder() {
    auto& holder = ieHolder::state.shared;
    holder.initPrimAry();
    holder.initSegAry();
    const auto& lines = Flatten::state.flatLines;
    // The count is kept apart from the array and is therefore held within its size: a count of 12
    // with 10 lines takes 10, a negative one takes none.
    const int count = std::clamp(Flatten::state.flatLineCount, 0, static_cast<int>(lines.size()));
    for (const Flatten::FlatLine& line : std::span(lines).first(count))
        holder.addSeg(line.x1, line.y1, line.x2, line.y2, line.colour, line.segment);
    holder.segsToPrims();
}

void exportFlatArray() {
    // Returns before the holder is touched, so its content survives when there is nothing to
    // export.
    if (Flatten::state.flatLineCount <= 0) return;
    flatArrayToHolder();
    if (ieHolder::state.shared.getSegCount() != 0) Export::exportPattern();
}

void exportDesignerPattern() {
    // An empty layer is not flattened at all, and a flattening that fails exports nothing.
    if (!ArrayHandler::topLayer().empty() && PatternFiler::flattenDesign()) exportFlatArray();
}

void exportQuilt(const std::function<bool()>& plotQuilt) {
    if (plotQuilt()) exportFlatArray();
}

bool saveQuiltAsPattern(const std::string& fileName, const std::function<void()>& plotQuilt) {
    Utils::showTransferStatus("Converting data to KPF..");
    plotQuilt();
    // This callback returns nothing, so the line count has to tell whether it produced anything.
    if (Flatten::state.flatLineCount <= 0) return false;
    Utils::showTransferStatus("Flattening Pattern Data..");
    flatArrayToHolder();
    Utils::showTransferStatus("Exporting Pattern Data..");
    return Export::writeHolderAsPattern(fileName);
}

std::string PatternFileDialogs::selectFile() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    return fileDialog::show();
}

}  // namespace ImpExp
