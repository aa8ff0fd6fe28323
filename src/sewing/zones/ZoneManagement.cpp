/*
 * Brings each kind of job to the sewing screen. The entry functions check or load what the job
 * needs, set activeJobType and call invokeRovanta(), where zoneTheJob() decides by that type
 * whether and how the holder's design is zoned. The type must be set before any zoning, because
 * areaToZone() reads it too. Zoning runs through makeZones(), with splitAtTheZones() as a second
 * attempt for a quilt layout. The shared state carries the size and safe area of the last
 * pantograph or layout from one job to the next.
 */
#include "sewing/zones/ZoneManagement.h"

#include "borders/design/BorderObj.h"
#include "carriage/control/runState.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "core/files/pathsFile.h"
#include "core/program/smallSettings.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListClipping.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/patternToPlace.h"
#include "placement/polygon/PolygonPlacement.h"
#include "platform/files.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/ZonePlacing.h"
#include "sewing/zones/borderZones.h"
#include "sewing/zones/zoneAnchor.h"
#include "sewing/zones/zoneDialogs.h"
#include "sewing/zones/zonePlaces.h"
#include "sewing/zones/zonePreferences.h"
#include "ui/launchers.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <optional>

using TsUtilities::tsMessageBox;

namespace ZoneManagement {

namespace {

/// The corners are never shown twice alike. A quilt that goes on keeps its zones all the same, for its marks
/// are theirs: they stay a share of the side with which it was begun, unless that outgrows the safe area.
float sideToZone(float begun, float now, float share) {
    // A difference of up to 1 counts as the same safe area. Begun at 24 and now 23.5, a share of
    // 0.5 keeps 24, since 23.5 / 0.5 is 47. With a share of 1 the result shrinks to 23.5. A side
    // that is now 26 is too far off and gives 26.
    constexpr float mostDifference = 1;
    return std::fabs(begun - now) <= mostDifference ? std::min(begun, now / share) : now;
}

/// One of another size on the outside is a new one, and no corrected one.
void noteQuilt() {
    QuiltInterfaceHolder& design = QuiltInterfaceHolder::shared();
    // Another overall size empties the remembered safe area, which areaToZone() takes as the begun
    // one. The next line reads that value and then overwrites it, so a quilt that goes on hands
    // its own area from job to job.
    if (state.quiltSize != design.getOverallDims()) state = {design.getOverallDims(), {}};
    state.safeArea = areaToZone();
    // What was cut to the zones must not be whole in the rest.
    const MyPoint whole = design.largestWhole();
    design.setLargestWhole({std::min(whole.x, state.safeArea.x), std::min(whole.y, state.safeArea.y)});
}

/// A re-zoning of the quilt before would cut the beginning off this one.
bool zoneFromTheBeginning() {
    ZoningParms::init();
    // makeZones() notes the height of the safe area only while this flag is off, so it has to be
    // cleared first.
    ZoningParms::state.rezoneFlag = false;
    resetZoneCoords();
    if (makeZones() == "OK") return true;
    // Only a quilt layout gets a second attempt, with its blocks split. For the other types a
    // failed makeZones() is final.
    return activeJob::state.activeJobType == activeJob::quiltLayout && splitAtTheZones() == "OK";
}

/// Its corners can be too high for the only row of zones, with no other below it to take the rest.
bool isBorderCutOff() {
    // The first zone exists only after zoning, so this must be asked after zoneFromTheBeginning().
    // The 0.01 keeps rounding from passing for a cut: with the bottom at 10, a pattern reaching
    // 10.005 still fits and one reaching 10.02 does not.
    const float bottom = zoneQuilt::shared().zone({}).box.btm;
    return std::ranges::any_of(QuiltInterfaceHolder::shared().patterns(),
                               [bottom](const QIholderPattern& pattern) {
                                   return pattern.isVL && pattern.box.btm > bottom + 0.01F;
                               });
}

void tellOfRedo() {
    tsMessageBox("FILE:Zone Re-sized Retry", "", "OK");
}

/// Nothing when the sewing screen may open, else what the designer is answered.
std::optional<std::string> zoneTheJob() {
    // A returned text, even an empty one, keeps the sewing screen shut. Only std::nullopt lets
    // invokeRovanta() go on to open it.
    switch (activeJob::state.activeJobType) {
        case activeJob::pantograph:
        case activeJob::quiltLayout:
            noteQuilt();
            if (!zoneFromTheBeginning()) {
                state = {};  // the quilter may show a larger safe area now
                tellOfRedo();
                return "REDO";
            }
            setDefaultZoneLocks();
            zonePreferences::settleOrder();
            return std::nullopt;
        case activeJob::zonedTopBorder:
        case activeJob::zonedBottomBorder:
            if (!zoneFromTheBeginning() || isBorderCutOff()) return "RETRY";
            if (!BorderPlacing::shared().zoneBorderInit()) return "";
            borderZones::getPlacementMethod(0);
            return std::nullopt;
        // What is in the holder is none of theirs, or has been zoned already.
        case activeJob::singlePattern:
        case activeJob::designerPattern:
        case activeJob::virtualLongarm:
        case activeJob::ruler:
        case activeJob::recording:
        case activeJob::pantographPattern:
        case activeJob::placedBorders:
        case activeJob::zoneProject:
            return std::nullopt;
        default:
            if (zoneFromTheBeginning()) return std::nullopt;
            tellOfRedo();
            return "";
    }
}

void sendToPlacementScreen(const std::vector<MyPoint>& points) {
    const std::string file = Defines::getTmpPlacementFile();
    fileManager::createFolder(fileManager::getFolder(file));
    if (!fileManager::writeTextFile(file, PointListUtils::pointArrayToList(points))) {
        tsMessageBox("", "The pattern could not be handed over:\r\n" + platform::fileError(), "OK");
        return;
    }
    patternToPlace::state = {.selectedPatternFile = file, .handOverPlacement = {}};
    zoneDialogs::screens.placeDesignedPattern();
}

// Rebuilds the holder with one pattern centred in the safe area and a zone share of 1 by 1, so
// that one zone covers that area. The points come by value because their break marks are replaced.
// The job type must already be pantographPattern: areaToZone() then gives the plain safe area, and
// no split is tried.
bool holdAsOneZone(std::vector<MyPoint> points) {
    const auto& area = sewingValues::state;
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    holder.init();
    holder.addRow();
    // Where its rows and repeats were parted is no longer known.
    std::ranges::replace(points, breakPoint, PointListUtils::cutMark);
    holder.addPattern(points);
    holder.setPatternExtents();
    if (!holder.centerALL({0, 0, area.safeAreaWidth, area.safeAreaHeight}, 1)) return false;
    holder.setOverallDims(area.safeAreaWidth, area.safeAreaHeight);
    holder.finishQuilt();
    ZoneMargins::setCurrent(1, 1);
    if (zoneFromTheBeginning()) return true;
    tellOfRedo();
    return false;
}

void takeSafeArea(std::string_view parms) {
    const auto number = [parms](const char* tag) { return numbers::toFloat(xmiUtils::getTag(parms, tag)); };
    auto& area = sewingValues::state;
    area.safeAreaWidth = numbers::roundTo(number("SAFEAREAWIDTH"), 3);
    area.safeAreaHeight = area.savedSafeAreaHeight = numbers::roundTo(number("SAFEAREAHEIGHT"), 3);
    plotObject::shared().loadArea(0, 0, std::fabs(area.safeAreaWidth), std::fabs(area.safeAreaHeight));
    sewingView::shown().setFrameCaption();
    // A ZONEWIDTH of -1 leaves the default zone size alone. Only the width is tested; the height
    // goes with it.
    if (number("ZONEWIDTH") != -1) ZoneMargins::setMyDefault(number("ZONEWIDTH"), number("ZONEHEIGHT"));
}

}  // namespace

bool selectPatternToRovanta(bool startScreen, bool pickFile) {
    if (!TsUtilities::ensureSafeArea()) return false;
    Defines::setFileDialogMode(fileDialog::readPatternAtHome);
    if (fileManager::getLastPatternPath().empty()) fileManager::setPath("LASTPATTERN", R"(Patterns\Block)");
    const std::string path = pickFile ? fileDialog::show() : fileDialog::state.fileDialogResult;
    // The order of the tests matters: a path that is empty or fails the check is never read into
    // the layer.
    if (path.empty() || !PatternFiler::checkFilePath(path, PatternFiler::toRead) ||
        !Utils::checkPatternReadResult(PatternFiler::readPatternIntoLayer(path)))
        return false;
    if (!startScreen) return true;

    activeJob::state.activeJobType = activeJob::singlePattern;
    const std::string method = SewParameters::shared().placementMethod;
    // The placement polygon is set before the sewing screen opens. Other methods leave its sides
    // as they were.
    if (method == "On Point") polygonPlacement::shared.setBorderSides("on point");
    if (method == "Triangle") polygonPlacement::shared.setBorderSides("3");
    invokeRovanta(true, true);
    return false;
}

bool CorvaneltoRovanta() {
    if (!TsUtilities::ensureSafeArea()) return false;
    activeJob::state.activeJobType = activeJob::designerPattern;
    // The answer can be dropped, because zoneTheJob() has no refusal for a designerPattern.
    invokeRovanta(true, true);
    return true;
}

std::string pantoToRovanta() {
    activeJob::state.activeJobType = activeJob::pantograph;
    return invokeRovanta(true, true);
}

void pantoPatternToRovanta(bool openScreen) {
    activeJob::state.activeJobType = activeJob::pantographPattern;
    // The points are taken out first, because holdAsOneZone() starts the same holder anew and then
    // adds them again.
    const std::vector<MyPoint> points = QuiltInterfaceHolder::shared().getAllData();
    const std::string road = Utils::getSelectAndSewTag();
    // Here the holder is left as it is and the points travel in a file. Any other road zones the
    // pattern below, and zoneTheJob() then lets this type through without zoning it again.
    if (road.empty() || road == "BREVANT") return sendToPlacementScreen(points);
    if (!holdAsOneZone(points) || !openScreen) return;
    invokeRovanta(true, true);
    // Also when the screen did not open: the designer's next zones have the quilter's size.
    ZoneMargins::resetCurrent();
}

std::string MorvanetoRovanta(bool hasPatternsToSew, const designTransfer::Loader& loadQuiltIntoHolder) {
    if (!hasPatternsToSew) {
        tsMessageBox("", "There are no patterns to sew.", "OK");
        return {};
    }
    if (!TsUtilities::ensureSafeArea()) return {};
    designTransfer::run(loadQuiltIntoHolder);
    activeJob::state.activeJobType = activeJob::quiltLayout;
    ZonePlacing::shared().placementZone.lockDims();
    return invokeRovanta(true, true);
}

std::string bordersToZoneRovanta(std::string_view copyrightInfo) {
    const std::string edge = xmiUtils::getTag(
        fileManager::readTextFile(Defines::installed(R"(plugins\borders\borderedge.txt)")), "BORDEREDGE");
    // Anything but BOTTOM counts as the top border, also when the file yields no such tag.
    activeJob::state.activeJobType =
        edge == "BOTTOM" ? activeJob::zonedBottomBorder : activeJob::zonedTopBorder;
    copyrighthandler::state.currentCopyright = copyrightInfo;
    ZonePlacing::shared().placementZone.lockDims();
    return invokeRovanta(true, true);
}

void bordersPlacedToRovanta(std::string_view copyrightInfo) {
    activeJob::state.activeJobType = activeJob::placedBorders;
    copyrighthandler::state.currentCopyright = copyrightInfo;
    invokeRovanta(true, true);
}

bool isToBeSewnOn(const std::string& path) {
    return text::equalIgnoringCase(fileManager::getExtension(path), "zpf") &&
           tsMessageBox("FILE:Opened Zone Project File", "REPLACE:##," + fileManager::getFileName(path),
                        "OK") == "Yes";
}

void openZoneProject(const std::string& path) {
    if (isToBeSewnOn(path)) sewZoneProject(path);
}

void sewZoneProject(const std::string& path) {
    if (!TsUtilities::isSafeAreaSet() && !TsUtilities::ensureSafeArea()) return;
    std::string project = fileManager::readTextFile(path);
    if (project.empty()) {
        tsMessageBox("", "This zone project is empty or cannot be read.", "OK");
        return;
    }
    // Stored only after a successful read, so an unreadable file leaves the earlier project in
    // place. It must be set before invokeRovanta(), as the sewing screen and isPantograph() take
    // it from here.
    currentZone::state.projectText = std::move(project);
    activeJob::state.activeJobType = activeJob::zoneProject;
    invokeRovanta(true, true);
}

std::string invokeRovanta(bool startPrep, bool startScreens) {
    sewingRun::state = {};  // a screen that does not open has sewn nothing
    zoneAnchor::state = {};
    // The quilt layout keeps them for as long as its quilt is open, which may have changed since they were
    // made.
    if (activeJob::state.activeJobType != activeJob::quiltLayout) zonePlaces::forgetMarks();
    const auto& screens = Utils::screens;
    // When connecting fails, the design is still zoned, but the sewing screen stays shut. A
    // connecting step that is not set counts as done. With startScreens false neither screen is
    // called and only the zoning remains.
    const bool isConnected = startScreens && (!screens.connecting || screens.connecting(startPrep));
    if (const auto refusal = zoneTheJob()) return *refusal;
    if (isConnected && screens.sewing) screens.sewing();
    return {};
}

MyPoint areaToZone() {
    const float width = sewingValues::state.safeAreaWidth, height = sewingValues::state.safeAreaHeight;
    const MyPoint share = ZoneMargins::state.current;
    switch (activeJob::state.activeJobType) {
        case activeJob::pantograph:
        case activeJob::quiltLayout:
            return {sideToZone(state.safeArea.x, width, share.x),
                    sideToZone(state.safeArea.y, height, share.y)};
        case activeJob::zonedTopBorder:
        case activeJob::zonedBottomBorder:
            // A border keeps its begun width in BorderObj and not in state. Its height follows the
            // present safe area, whatever the share.
            return {sideToZone(BorderObj::shared().design.areaWidth, width, share.x), height};
        default:
            return {width, height};
    }
}

void noteSafeArea() {
    const auto& area = sewingValues::state;
    // Begun and present sides are equal from here on, so areaToZone() gives the present area for
    // any share up to 1.
    state.safeArea = {area.safeAreaWidth, area.safeAreaHeight};
    if (TsUtilities::isBorderZoneJob()) BorderObj::shared().design.areaWidth = area.safeAreaWidth;
}

std::string makeZones(MyPoint offset) {
    // The flag stays on until this function returns and then takes its former value again, so an
    // outer zoning remains marked as under way.
    const QScopedValueRollback zoning(safeArea::state.zoningUnderWay, true);
    const MyPoint area = areaToZone();
    // A re-zoning keeps the height that was noted when the zones were first cut.
    if (!ZoningParms::state.rezoneFlag) ZoningParms::state.safeAreaY = area.y;
    return QuiltInterfaceHolder::shared().makeZones(area.x, offset);
}

std::string splitAtTheZones(MyPoint offset) {
    const MyPoint area = areaToZone();
    QuiltInterfaceHolder& design = QuiltInterfaceHolder::shared();
    design.maySplit = true;
    // With both factors at 0.5 and an area of 24 by 20, the largest piece left whole is 11.95 by
    // 10. The 0.05 comes off the width alone. The limit must be set before makeZones(), which does
    // the cutting.
    design.setLargestWhole({ZoneMargins::zCurrentH() * area.x - 0.05F, ZoneMargins::zCurrentV() * area.y});
    return makeZones(offset);
}

bool isPantograph() {
    const int job = activeJob::state.activeJobType;
    if (job != activeJob::zoneProject) return job == activeJob::pantograph;
    const std::string_view designer = xmiUtils::viewTag(currentZone::state.projectText, "DESIGNER");
    return designer.empty() ? QuiltInterfaceHolder::shared().isPantograph() : designer == "PANTOGRAPH";
}

void setDefaultZoneLocks() {
    PlacementZone& zone = ZonePlacing::shared().placementZone;
    zone.lockDims();
    const bool isSingleColumn = zoneQuilt::shared().isSingleColumn();
    std::string& mode = ZoneSettings::state.placementMode;
    // The mode is a reference, so the change stays in the settings. The two conditions exclude
    // each other: CENTER becomes 4POINT only with several columns, while the width is released
    // only for a single one.
    if (mode == "CENTER" && !isSingleColumn && Utils::getFrameType() == "HOOP") mode = "4POINT";
    if (isPantograph() && mode == "4POINT" && isSingleColumn) zone.lockWidth = false;
}

void resetZoneCoords() {
    currentZone::state.zone = {};
}

void applyNewSafeArea(std::string_view parms) {
    if (!parms.empty()) takeSafeArea(parms);
    // A design that cannot be zoned ends it here, before a new part is begun and the zone screen
    // is loaded.
    if (!zoneFromTheBeginning()) return;
    SewnJob::beginPart();
    plotObject& plot = plotObject::shared();
    plot.loadZoneScreen();
    TsUtilities::showFrontPanel("Placement");
    ZonePlacing::shared().setZoneDims();
    plot.loadZoneData(0, 0, 0, 0, false);
    rvQuiltTransformations::updatePlacement();
    sewingView::shown().updateZoneNumber();
}

}  // namespace ZoneManagement
