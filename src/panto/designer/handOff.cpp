/*
 * Takes a design to the sewing or placement screens, and brings a ruler measurement back. The
 * sewing commands first refuse an empty design, take over its notices and log the event. Stacks,
 * and matrices sewn as rows, then travel through the shared QuiltInterfaceHolder, while a matrix
 * sewn as one pattern goes through a temporary file. Much is passed on in shared state, such as
 * patternToPlace, currentZone and activeJob, which has to be set before the screen that reads it
 * opens.
 */
#include "panto/designer/handOff.h"

#include "carriage/control/safeArea.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "online/analytics/Analytics.h"
#include "panto/common/designFit.h"
#include "panto/designer/designFiles.h"
#include "panto/designer/PantoDesign.h"
#include "panto/designer/sizeEntries.h"
#include "panto/matrix/duskerFile.h"
#include "panto/matrix/matrixStitches.h"
#include "panto/stack/stackStitches.h"
#include "pattern/activeJob.h"
#include "placement/box/patternToPlace.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/zones/zoneDialogs.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/launchers.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/ZoneSettings.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>

using numbers::toText;
using TsUtilities::tsMessageBox;

namespace handOff {

namespace {

// A matrix knows its placed pattern size. For a stack the widest and the highest pattern are taken
// separately, so the two may come from different rows.
ZonePlacementTests::Sizes sizesOf(const PantoDesign& design) {
    MyPoint largest = design.duskerDesign.layout().patternPlacedSize;
    if (design.mode() != duskerMode) {
        largest = {0, static_cast<float>(design.stack.getMaxPatternHeight())};
        for (const PantoRow& row : design.stack.allRows())
            largest.x = std::max(largest.x, static_cast<float>(numbers::roundTo(row.getPatternWidth(), 3)));
    }
    return ZonePlacementTests::Sizes::current(static_cast<float>(design.stack.quiltWidth), largest.x,
                                              largest.y);
}

/// After a power cut the corners have to be shown first: zones are cut for the area as it is then.
bool canZone() {
    // The user is troubled with the corners only if they are not set yet.
    return TsUtilities::isSafeAreaSet() || TsUtilities::ensureSafeArea();
}

// The verdict goes through processResults, whose answer decides whether sewAsRows goes on;
// gradeFit merely shows its own.
bool checkZoneFit(const PantoDesign& design) {
    return ZonePlacementTests::processResults(
        ZonePlacementTests::evaluateForFit(sizesOf(design), "MAINSUITE", true), true);
}

// Builds one line of alternating names and values. The pattern name is that of the display row,
// the horizontal move is the stack's largest, and the rest comes from row 1.
std::string getSTDparms(const PantoDesign& design) {
    // Indexed by the flip codes 0 to 3; at() throws for any other code.
    const std::array<std::string, 4> flips{"none", "all", "odds", "evens"};
    const PantoRow& row = design.stack.row(1);
    return ",PATTERN," + text::replaceAll(design.displayRow().patternfile, "'", "") + ",HFITMODE," +
           std::string(repeatMode::label(row.repMode)) + ",WRAPH," +
           (row.hWrapping != wrapOff ? "ON" : "OFF") + ",WRAPV," + (row.vWrap ? "ON" : "OFF") + ",MOVEH," +
           toText(design.stack.getMaxMove()) + ",MOVEV," + toText(numbers::roundTo(row.vMove, 3)) +
           ",FLIPH," + flips.at(static_cast<std::size_t>(row.HFlip)) + ",FLIPV," +
           flips.at(static_cast<std::size_t>(row.VFlip)) + ",ROTATE," + toText(row.rotAngle);
}

std::string getQNTparms(const Quennet& matrix) {
    const MatrixSettings& settings = matrix.settings();
    return ",PATTERN," + fileManager::getFileName(matrix.patFileName()) + ",FLIPH," + settings.hFlips +
           ",FLIPV," + settings.vFlips + ",STAGGER," + settings.stagger;
}

/// False when there is nothing to sew.
bool begin(const PantoDesign& design, const std::string& event) {
    if (design.isEmpty()) {
        tsMessageBox("", "There are no patterns to sew.", "OK");
        return false;
    }
    // Comes after the test for emptiness, so an empty design neither touches the notices nor is
    // logged. A design that later fails the zone fit has been logged already.
    designFiles::takeNotices(design);
    Analytics::add(event + design.getModeCode(),
                   design.mode() == duskerMode ? getQNTparms(design.duskerDesign) : getSTDparms(design));
    return true;
}

/// False when no repeat lies on the quilt.
bool fillHolder(PantoDesign& design) {
    // Both loaders fill the same shared holder, so its list of patterns tells for either mode
    // whether anything was placed.
    if (design.mode() == duskerMode) {
        matrixStitches::loadQIHolderQuennet(design.duskerDesign);
    } else {
        stackStitches::makePantoQuiltNew(design.stack, design.getPantoXOffset());
    }
    if (!QuiltInterfaceHolder::shared().patterns().empty()) return true;
    tsMessageBox("", "There are no patterns to sew.", "OK");
    return false;
}

void sewAsPatternQNT(const Quennet& matrix) {
    Utils::showTransferStatus("Creating KPF data format...");
    const std::string file = Defines::getTmpPantoFile();
    // Without the file there is nothing to place, so the placement state stays as it was.
    if (!duskerFile::saveAsPattern(matrix, file)) return;
    // Set before the screen opens. The empty handOverPlacement keeps an earlier one from being
    // used with this file.
    patternToPlace::state = {.selectedPatternFile = file, .handOverPlacement = {}};
    Utils::showTransferStatus("Loading Brevant...");
    // The screen is reached through a hook that may be unset; then nothing opens.
    if (zoneDialogs::screens.placeDesignedPattern) zoneDialogs::screens.placeDesignedPattern();
}

void tellOfUnusedMeasurement(const std::string& message) {
    tsMessageBox("Settings Not Used", message, "OK");
}

// The measuring mode is looked at again here because it may have been changed on the ruler since
// measureQuilt set it.
void applyMeasurement(PantoDesign& design, const Ruler& ruler) {
    constexpr float least = 0.5F;
    const bool isBlock = ruler.measurementMode == "block";
    if (!isBlock && ruler.measurementMode != "quiltwidth")
        return tellOfUnusedMeasurement(
            "You must make your ruler measurements using\r\neither the 'block' or 'width' measurement modes "
            "\r\n"
            "for the settings to be used.");
    // The ruler itself never answers less than that.
    const bool hasWidth = std::fabs(ruler.endPoint.x - ruler.startPoint.x) >= least;
    const bool hasHeight = isBlock && std::fabs(ruler.endPoint.y - ruler.startPoint.y) >= least;
    // A side that was not measured keeps its present size, so in block mode one good side is
    // applied even though a message follows.
    sizeEntries::applyQuiltSize(
        design, hasWidth ? numbers::roundTo(double{ruler.getWidth()}, 3) : design.stack.quiltWidth,
        hasHeight ? numbers::roundTo(double{ruler.getHeight()}, 3) : design.stack.quiltHeight);
    // The last branch is reached in width mode only, since a block with both sides has its width.
    if (isBlock && !(hasWidth && hasHeight))
        tellOfUnusedMeasurement(
            "In the ruler 'block' measurement mode, \r\nboth the height and width measurements\r\n"
            "must be greater than zero for the settings\r\n to be used.");
    else if (!hasWidth)
        tellOfUnusedMeasurement(
            "In the ruler 'width' measurement mode, \r\nboth the width measurement must be greater\r\n"
            "than zero for the settings to be used.");
}

}  // namespace

Grade gradeFit(const PantoDesign& design) {
    if (design.isEmpty()) return {Grade::off, "The panto must be populated to evaluate it."};
    const std::string result = ZonePlacementTests::evaluateForFit(sizesOf(design));
    // A result such as "RED:Too wide|Make it smaller" gives a red light and a text of two lines.
    // Without a colon there is no complaint, and a colour other than RED or GREEN shows as yellow.
    const auto pieces = text::split(result, ":");
    if (pieces.size() < 2) return {Grade::green, "The design fits."};
    return {pieces[0] == "RED"     ? Grade::red
            : pieces[0] == "GREEN" ? Grade::green
                                   : Grade::yellow,
            text::replaceAll(pieces[1], "|", text::lineEnd)};
}

void sewAsRows(PantoDesign& design) {
    if (!canZone()) return;
    // The order matters: an empty design is reported before its fit is judged, and the holder is
    // filled only after both tests.
    if (!begin(design, "PANTO:SewZones") || !checkZoneFit(design)) return;
    Utils::showTransferStatus("Transferring panto design to the Quilting Interface..");
    if (!fillHolder(design)) return;
    // A matrix for a quilt at least as wide as the safe area is placed by "4POINT". In other cases
    // the placement mode stays as it is.
    if (design.mode() == duskerMode &&
        static_cast<float>(design.stack.quiltWidth) >= sewingValues::state.safeAreaWidth)
        ZoneSettings::state.placementMode = "4POINT";
    ZoneManagement::pantoToRovanta();
}

// Neither the safe area nor the zone fit is checked here, as the pattern is still to be placed.
void sewAsPattern(PantoDesign& design) {
    if (!begin(design, "PANTO:SewPat")) return;
    if (design.mode() == duskerMode) return sewAsPatternQNT(design.duskerDesign);
    if (fillHolder(design)) ZoneManagement::pantoPatternToRovanta(true);
}

void resumeZoneSewing() {
    if (!canZone()) return;
    // The dialog takes its kind from this mode, so it is set before show().
    Defines::setFileDialogMode(fileDialog::readZone);
    const std::string path = fileDialog::show();
    if (path.empty()) return;
    std::string project = fileManager::readTextFile(path);
    if (project.empty()) {
        tsMessageBox("", "This zone project is empty or cannot be read.", "OK");
        return;
    }
    // The sewing screen finds the project and the kind of job in shared state, so both are in
    // place before it opens.
    currentZone::state.projectText = std::move(project);
    activeJob::state.activeJobType = activeJob::zoneProject;
    Utils::openSewingScreen(true);
    // Or the next project that is chosen would be this one.
    currentZone::state.projectText.clear();
}

void measureQuilt(PantoDesign& design) {
    Ruler& ruler = Ruler::shared();
    activeJob::state.activeJobType = activeJob::ruler;
    ruler.measurementMode = "quiltwidth";
    // Cleared first, or an earlier measurement would pass for a new one if the quilter leaves
    // without measuring.
    ruler.validMeasurement = false;
    {
        // The flag holds only within these braces and gets its former value back even if an
        // exception ends the call.
        const QScopedValueRollback forDesigner(ruler.designerRulerFlag, true);
        ZoneManagement::invokeRovanta(false, true);
    }
    // When the designer has to close as well, the measurement is dropped.
    if (ruler.validMeasurement && !designFit::mustClose()) applyMeasurement(design, ruler);
}

}  // namespace handOff
