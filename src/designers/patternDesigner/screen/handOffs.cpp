/*
 * Takes the user from the pattern designer to other screens and brings the design back as it was.
 * Visits that may overwrite the design run inside keepingDesign, which copies the top layer, the
 * mirrors and the state around them, makes the visit and puts the copies back. Whatever is written
 * to that state during a visit is therefore undone. A command whose result should stay, such as a
 * lettering file or a finished corner, fetches it inside the wrapper and applies it after the
 * wrapper has returned.
 */
#include "designers/patternDesigner/screen/handOffs.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/programFolders.h"
#include "core/program/homeLaunch.h"
#include "core/program/smallSettings.h"
#include "core/text/text.h"
#include "designers/cornerMaker/frmCornerMaker.h"
#include "designers/editing/transformBox.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/designerFiles.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "designers/patternDesigner/templates.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "io/imports/ImpExp.h"
#include "io/imports/patternFileDialogs.h"
#include "io/printing/frmPrint.h"
#include "online/analytics/Analytics.h"
#include "panto/designer/screen/frmPantoPreview.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/mirrorImages.h"
#include "pattern/segmentStore.h"
#include "placement/box/patternToPlace.h"
#include "sewing/order/screen/optimize.h"
#include "sewing/placementScreen/openPattern.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/plugins.h"

#include <QScopedValueRollback>

using ArrayHandler::topLayer;
using TsUtilities::tsMessageBox;

namespace patternDesigner {

namespace {

/// Other screens read their patterns into the designer's layer, and its notice is theirs too.
void keepingDesign(const std::function<void()>& visit) {
    // The layer and the mirrors are put back by hand, the rest by the rollbacks when the function
    // ends. The view is thus still null while setTopLayer and setMirrors run, and comes back last
    // of all but the values declared before it.
    auto& store = ArrayHandler::state;
    const std::vector layer(topLayer().begin(), topLayer().end());
    const std::vector mirrors(ArrayHandler::mirrors().begin(), ArrayHandler::mirrors().end());
    const QScopedValueRollback savedCopy(store.savedCopy);
    const QScopedValueRollback hasSavedCopy(store.hasSavedCopy);
    const QScopedValueRollback savedFileName(store.savedFileName);
    const QScopedValueRollback currentFile(PatternFiler::state.currentPatternFile);
    const QScopedValueRollback notice(copyrighthandler::state.currentCopyright);
    const QScopedValueRollback<ArrayHandler::DesignView*> view(store.view, nullptr);
    visit();
    ArrayHandler::setTopLayer(layer);
    ArrayHandler::setMirrors(mirrors);
    PatDisplay::refreshBackground();  // the safe area and the marks may be others now
}

/// The design goes there as it is on the screen.
void keepingDesignWithReflections(const std::function<void()>& visit) {
    // When reflections are on show, plotMirrors runs first, and a false from it cancels the visit.
    // Because it runs inside keepingDesign, whatever it changes in the layer is gone again
    // afterwards.
    keepingDesign([&] {
        if (!editing::state.showsReflections || ArrayHandler::plotMirrors()) visit();
    });
}

// The file is opened after keepingDesign has returned. Opened inside, the new pattern would be
// overwritten at once by the restored design. An empty path leaves the design alone.
void openLetteringPad() {
    if (!confirmLoseWork()) return;
    std::string file;
    keepingDesign([&] { file = Utils::screens.lettering(); });
    if (!file.empty()) PatternFiler::openPatternFor(PatternFiler::Corvanel{}, file);
}

// No screen opens when the preview file can't be written. runPlugin calls this through
// keepingDesignWithReflections, so mirrors that are on show have been plotted before the file is
// written.
void previewAsPantograph() {
    if (PatternFiler::writePreviewFile()) frmPantoPreview().showModal();
}

void importBatch() {
    fileManager::createFolder(Defines::installed(R"(supt\patterns\batch)"));
    Utils::openBatchFolder();
}

/// Where the design lies in the safe area, if that is on show and holds all of it.
std::optional<ExtentsTracker> makePlacementExtents() {
    // Design coordinates have their origin in the middle of the safe area, and placement wants it
    // in a corner, so half the area is added after the change to inches. In an area 10 inches
    // wide, a design from -2 to 2 inches comes out as 3 to 7.
    if (!showsSafeArea()) return {};
    const MyPoint area{sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight};
    const auto inInches = [&](float x, float y) {
        return MyPoint{x / editing::unitsToAnInch + area.x / 2, y / editing::unitsToAnInch + area.y / 2};
    };
    const editing::Extents design = Boxors::getExtents();
    const MyPoint least = inInches(design.minX, design.minY);
    const MyPoint most = inInches(design.maxX, design.maxY);
    // Touching the edge still counts as inside. A design that sticks out on one side gives no
    // extents at all, rather than clipped ones.
    if (least.x < 0 || least.y < 0 || most.x > area.x || most.y > area.y) return {};
    return ExtentsTracker::of({least, most});
}

void placeDesign() {
    // Only a native file can be placed, whatever the design was read from.
    const bool isFromNative =
        text::equalIgnoringCase(fileManager::getExtension(ArrayHandler::getSavedFileName()), "kpf");
    // The design is placed from its file and not from the layer, so a change that is not saved yet
    // would be missing there.
    if (!isFromNative || !ArrayHandler::isUnchangedSinceSave()) {
        const std::string answer = tsMessageBox(
            "", "You will now be prompted to save (and name)\r\nthis pattern design.", "OK,Cancel");
        if (answer != "OK" || !savePattern()) return;
    }
    // The name is read afresh here, since savePattern may just have given the design another one.
    const std::string file = ArrayHandler::getSavedFileName();
    // An unchanged design can still have lost its file, if that was moved or deleted after the
    // save.
    if (!fileManager::fileExists(file)) {
        ArrayHandler::clearSavedCopy();
        tsMessageBox("", "This file does not exist.", "OK");
        return;
    }
    // The whole state is replaced, so fields that are not named here go back to their defaults.
    patternToPlace::state = {.selectedPatternFile = file, .handOverPlacement = makePlacementExtents()};
    keepingDesign([] { Utils::openPatternForPlacement(); });
    // The extents belong to this one design and must not be found by a later placement.
    patternToPlace::state.handOverPlacement.reset();
}

// The question about saving comes before the temporary file is written. That file is written
// inside keepingDesign, so the saved name and the saved copy are afterwards those of the user's
// own file again. An empty result from savePatternAs means that nothing was written, and the
// sewing screen stays closed.
void sewDesign() {
    if (!TsUtilities::mayLeaveUnsaved(savePattern, "Save File", "Do you wish to save your current pattern?"))
        return;
    keepingDesign([] {
        const std::string file = QuiltFiler::tempPatternFile();
        fileManager::createFolder(fileManager::getFolderNoSlash(file));
        if (!PatternFiler::savePatternAs(file).empty()) ZoneManagement::CorvaneltoRovanta();
    });
}

}  // namespace

void showPreferences() {
    Utils::screens.preferences();
    PatDisplay::applyLineColor();
}

void openPatternFile() {
    if (!confirmLoseWork()) return;
    Boxors::endBoxMode();
    Defines::setFileDialogMode(fileDialog::readPattern);
    const std::string path = fileDialog::show();
    // An ordinary pattern is meant to replace the design and is opened without keepingDesign. A
    // zone project is for other screens, so the design comes back after it.
    if (!brevant::isZoneProject(path)) return openPattern(path);
    keepingDesign([&] { ZoneManagement::openZoneProject(path); });
}

void printPattern() {
    if (topLayer().empty()) return;
    keepingDesignWithReflections([] {
        // Flattening works on the layer itself, after any reflections were plotted. The editable
        // segments return when keepingDesign ends.
        Flatten::flattenSegments(topLayer());
        frmPrint(PrintHandler::prepareBoxedJob(PrintHandler::flatLines())).showModal();
    });
}

void runPlugin() {
    Boxors::endBoxMode();
    const std::string list = Defines::getPluginList("corvanel");
    // An empty list skips the question, and an empty word matches none of the commands below.
    const std::string word = list.empty() ? list : Utils::choosePlugin(list, "corvanel");
    if (word == "import") keepingDesign(importBatch);
    if (word == "export") ImpExp::exportDesignerPattern();
    if (word == "fonts") openLetteringPad();
    if (word == "cornermaker") runCornerMaker();
    if (word == "pantopreview") keepingDesignWithReflections(previewAsPantograph);
}

void runCornerMaker() {
    if (homeLaunch::state.homeLaunchMode != "CORNERMAKER" &&
        tsMessageBox("", "This will clear your current work.\r\nDo you wish to continue?", "Yes,No") != "Yes")
        return;
    constexpr int layersAndMirrors = 3;
    // A refusal here ends the command before the template and the temporary file are touched. The
    // layers are cleared before keepingDesign copies them, so it is the cleared design that is put
    // back after the visit.
    if (!clearLayers(layersAndMirrors)) return;
    unloadTemplate();
    fileManager::deleteFile(Defines::getTmpTempFile());
    // What the corner is made of brings its notice along.
    std::string notice;
    keepingDesign([&] {
        // Starting from an empty notice leaves just what the corner maker adds. It is copied to a
        // local variable because the rollback restores the old notice when the visit ends.
        copyrighthandler::state.currentCopyright.clear();
        frmCornerMaker().showModal();
        notice = copyrighthandler::state.currentCopyright;
    });
    // This has to follow keepingDesign, which would otherwise replace the corner with the cleared
    // layer.
    takeCorner();
    if (!topLayer().empty() && !notice.empty()) copyrighthandler::appendLine(notice);
}

// Not wrapped in keepingDesign, because the new sewing order is meant to stay in the layer.
void setOptimizeMode() {
    Boxors::endBoxMode();
    if (!topLayer().empty()) sewingOrder::optimizeLayer();
}

// Counts the use of the button alone. The menu calls setOptimizeMode directly and is not counted
// here.
void optimizeByButton() {
    Analytics::add("CORVANEL:optimize");
    setOptimizeMode();
}

void goQuilt() {
    Boxors::endBoxMode();
    if (topLayer().empty()) {
        tsMessageBox("", "There is no pattern design to place and sew.", "OK");
    } else if (Utils::opensStraightForSewing()) {
        sewDesign();
    } else {
        placeDesign();
    }
}

}  // namespace patternDesigner
