#include "quilt/layout/screen/layoutRoads.h"

#include "carriage/control/safeArea.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/programFolders.h"
#include "core/program/smallSettings.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "io/imports/ImpExp.h"
#include "io/imports/moduleinterfaces.h"
#include "io/printing/frmPrint.h"
#include "online/analytics/Analytics.h"
#include "pattern/activeJob.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/Flatten.h"
#include "placement/box/patternToPlace.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/blocks/quiltOutput.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/longarm/screen/frmVirtualLongarm.h"
#include "sewing/placementScreen/openPattern.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/launchers.h"
#include "ui/plugins.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/ZoneSettings.h"

#include <QDateTime>
#include <QScopedValueRollback>

namespace {

// Lower case, so that "Rose.QLT" and "rose.qlt" are treated alike.
std::string typeOf(const std::string& path) {
    return text::lowerCase(fileManager::getExtension(path));
}

/// The designer may also have changed the file of patterns that are on the quilt.
void takePattern(const std::string& path) {
    PatternCtl::readPatternForBlock(path);
    // Only patterns already on the quilt make an undo step; a pattern merely read for placing does
    // not.
    const bool hasChangedBlocks = PatternCtl::rereadChangedPatterns();
    QuiltCtl::replotQuilt();
    if (hasChangedBlocks) QuiltFiler::pushQuiltUndo();
}

void exportQuilt() {
    // The export gets its preparation as a function, whose false result says that the check of the
    // selected patterns failed. Plotting comes last, after that check.
    ImpExp::exportQuilt([] {
        if (!QuiltCtl::checkAllPatternsSelected()) return false;
        copyrighthandler::listQuiltCopyrights();
        PatternCtl::plotQuiltForOutput();
        return true;
    });
}

/// False when the selected patterns are not to be sewn.
bool checkZoneFit() {
    const auto blocks = PatternCtl::makeBlockStitchList();
    if (blocks.empty()) return false;
    DesignBox design = DesignBox::none();
    float widest = 0, tallest = 0;
    // Gathers one box around all the blocks, and the largest width and height on their own. These
    // may come from different blocks: 10 x 4 and 6 x 8 give a widest of 10 and a tallest of 8.
    for (const auto& [cell, box] : blocks) {
        design.widen(box);
        widest = std::max(widest, box.wid());
        tallest = std::max(tallest, box.hgt());
    }
    using namespace ZonePlacementTests;
    const std::string findings = evaluateForFit(Sizes::current(design.wid(), widest, tallest), "MAINSUITE");
    return processResults(findings, false, "MORVANE");
}

// Puts a ruler reading into the quilt as an undo step. With 4 columns and 3 rows, a block of 10 x
// 12 makes a quilt of 40 x 36. A quilt width of 100 makes blocks 25 wide and leaves the heights
// alone.
void takeMeasurement(const Ruler& ruler) {
    Quilt quilt = QuiltCtl::state.quilt;
    const auto columns = static_cast<float>(quilt.Columns);
    if (ruler.measurementMode == "block") {
        quilt.BlockWidth = ruler.getWidth();
        quilt.BlockHeight = ruler.getHeight();
        quilt.width = columns * quilt.BlockWidth;
        quilt.height = static_cast<float>(quilt.rows) * quilt.BlockHeight;
    } else {
        quilt.width = ruler.getWidth();
        quilt.BlockWidth = quilt.width / columns;
    }
    QuiltCtl::setupQuilt(quilt);
    QuiltFiler::pushQuiltUndo();
}

}  // namespace

std::string QuiltFiler::saveQuilt() {
    const std::string path = fileDialog::choose(fileDialog::saveQuilt);
    // The file is written only if the path passes the check, and the path is returned only if both
    // succeed.
    return PatternFiler::checkFilePath(path, PatternFiler::toWrite) && writeQuiltFile(path) ? path : "";
}

std::string QuiltFiler::openQuiltOrZoneFile() {
    std::string path = fileDialog::choose(fileDialog::readQuilt);
    // A zone project is opened by its own road and still ends in an empty result, as no quilt was
    // read.
    if (typeOf(path) == "zpf") ZoneManagement::openZoneProject(path);
    if (typeOf(path) != "qlt" || !readQuiltFile(path)) return {};
    pushQuiltUndo();
    return path;
}

namespace morvSubs {

void openPattern() {
    const std::string path = fileDialog::choose(fileDialog::readPattern);
    if (path.empty()) return;
    if (typeOf(path) == "zpf") return ZoneManagement::openZoneProject(path);
    if (typeOf(path) == "kpf") return takePattern(path);
    copyrighthandler::listQuiltCopyrights();
    // Other formats are converted first. If the result is the temporary pattern file, the preview
    // is kept under the path the quilter chose.
    const std::string converted = ImpExp::importIntoBlock(path);
    if (PatternCtl::readPatternForBlock(converted) && converted == Defines::getTmpPatternFile())
        QuiltFiler::keepPreviewAs(path);
    QuiltCtl::replotQuilt();
}

void editInDesigner() {
    const auto pattern = QuiltCtl::Blocks(QuiltCtl::headOf(QuiltCtl::state.current)).Pattern;
    // Taken before the designer opens, so a file stamped at or after it was saved during the
    // visit. With 1000 here, a stamp of 1500 passes and one of 900 does not.
    const auto sent = QDateTime::currentMSecsSinceEpoch();
    const std::string last = moduleinterfaces::sendBlockToDesigner(pattern ? pattern->path : "");
    // An opened quilt has copies of its own, and the designer saves to where the quilter keeps the pattern.
    // A file of that name that was only opened there is another pattern.
    if (pattern && BlockPattern::stampOf(last).time >= sent &&
        text::equalIgnoringCase(fileManager::getFileName(last), fileManager::getFileName(pattern->path))) {
        // The quilt's pattern now points to the saved file. This must come before takePattern,
        // which looks for changed patterns.
        pattern->path = last;
        pattern->stamp = {};
    }
    takePattern(last);
}

void runPlugin() {
    const std::string list = Defines::getPluginList("morvane");
    if (list.empty()) return;
    const std::string chosen = Utils::choosePlugin(list, "morvane");
    if (chosen == "import") Utils::openBatchFolder();
    // The else below belongs to both conditions together, so the second test of "export" is needed
    // to keep other choices out.
    if (chosen == "export" && !QuiltCtl::hasPatternsToSew())
        TsUtilities::tsMessageBox("", "There are no patterns to export.", "OK");
    else if (chosen == "export")
        exportQuilt();
    if (chosen == "fonts") takePattern(Utils::screens.lettering());
}

void printQuilt() {
    PatternCtl::plotQuiltForOutput();
    // Plotting has just set this count; without lines no print window opens.
    if (Flatten::state.flatLineCount <= 0) return;
    const Quilt& quilt = QuiltCtl::state.quilt;
    PrintHandler::Job job = PrintHandler::prepareQuiltJob(PrintHandler::flatLines(), quilt.width,
                                                          quilt.height, quilt.BlockWidth, quilt.BlockHeight);
    std::vector<PrintHandler::Area> blocks;
    for (const Cell cell : QuiltCtl::wholeQuilt().byColumns()) {
        const Block& block = QuiltCtl::Blocks(cell);
        // Covered blocks are left out, so that no outlines are drawn inside a merged one.
        if (block.Merged != Block::covered)
            blocks.push_back({block.left, block.top, block.Right, block.Bottom});
    }
    job.blockLines = PrintHandler::outlinesOf(blocks, job.bounds);
    frmPrint(std::move(job)).showModal();
}

void sewQuilt() {
    if (!checkZoneFit()) return;
    Analytics::add("MORVANE:sew", QuiltCtl::getUsageSummary());
    // Set before the hand-over below, which takes no such arguments.
    ZoneSettings::state.sewMode = "LEFTTORIGHT";
    ZoneSettings::state.startRow = "FROMLEFT";
    copyrighthandler::listQuiltCopyrights();
    ZoneManagement::MorvanetoRovanta(QuiltCtl::hasPatternsToSew(), PatternCtl::loadQuiltIntoHolder);
}

void sewInSlices() {
    if (!QuiltCtl::hasPatternsToSew()) {
        TsUtilities::tsMessageBox("", "There are no patterns to sew.", "OK");
        return;
    }
    if (!TsUtilities::ensureSafeArea()) return;
    copyrighthandler::listQuiltCopyrights();
    PatternCtl::plotQuiltForOutput();
    if (Flatten::state.flatLineCount <= 0) return;
    const Quilt& quilt = QuiltCtl::state.quilt;
    // The window is made without arguments and finds its limits and quilt here, so this has to be
    // filled first.
    VLTransition::shared() = {.boundLimits = {0, 0, quilt.width, quilt.height},
                              .quilt = QuiltFiler::state.quiltCount};
    frmVirtualLongarm().showModal();
}

void MorvanepatternToRV() {
    Utils::showTransferStatus("Formatting for Brevant..");
    Analytics::add("MORVANE:sewpat", QuiltCtl::getUsageSummary());
    if (!QuiltCtl::hasPatternsToSew()) {
        TsUtilities::tsMessageBox("", "There are no patterns to sew.", "OK");
        return;
    }
    // Asks for the safe area only when none is set, unlike sewInSlices, which calls ensureSafeArea
    // each time.
    if (!TsUtilities::isSafeAreaSet() && !TsUtilities::ensureSafeArea()) return;
    const std::string file = QuiltFiler::programSubfolder("tmp") + "morvanetmpFile.kpf";
    // Removes the pattern and picture of an earlier transfer, so that neither can pass for the new
    // one.
    fileManager::deleteFile(file);
    fileManager::deleteFile(file + ".bmp");
    copyrighthandler::listQuiltCopyrights();
    if (!ImpExp::saveQuiltAsPattern(file, PatternCtl::plotQuiltForOutput)) return;
    fileDialog::state.fileDialogResult = file;
    if (Utils::opensStraightForSewing()) {
        ZoneManagement::selectPatternToRovanta(true, false);
        return;
    }
    patternToPlace::state = {.selectedPatternFile = file, .handOverPlacement = {}};
    // Holds for the placement call only and returns to its former value on leaving the function.
    const QScopedValueRollback preserving(brevant::state.preserveOriginalSize, true);
    Utils::openPatternForPlacement();
}

// Returns no value without a valid reading, the length as text for the tape measure, and an empty
// text for other modes, where a block or quilt width goes into the quilt itself.
std::optional<std::string> measureWithRuler() {
    Ruler& ruler = Ruler::shared();
    activeJob::state.activeJobType = activeJob::ruler;
    ruler.measurementMode = "tapemeasure";
    // Reset because the ruler is shared, and an earlier reading would otherwise count as this one.
    ruler.validMeasurement = false;
    const QScopedValueRollback asking(ruler.designerRulerFlag, true);
    ZoneManagement::invokeRovanta(false, true);
    if (!ruler.validMeasurement) return {};
    if (ruler.measurementMode == "tapemeasure") return numbers::toText(ruler.getLength());
    if (ruler.measurementMode == "block" || ruler.measurementMode == "quiltwidth") takeMeasurement(ruler);
    return "";
}

}  // namespace morvSubs
