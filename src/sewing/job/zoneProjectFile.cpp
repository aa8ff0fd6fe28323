/*
 * Writes the zoned quilt at work as one tagged text and makes a quilt to sew out of such a text
 * again. The text lives in currentZone::state.projectText, where a refused project is cleared.
 * Reading fills a design of its own first and tests it against the safe area and the frame, so up
 * to that point a refusal leaves the shared quilt alone. Then settings, re-zoning, cutting and the
 * loading of the current zone follow, each building on the step before. Saving by the quilter and
 * the automatic save share one path.
 */
#include "sewing/job/zoneProjectFile.h"

#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "platform/files.h"
#include "sewing/job/rvMainModule.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/ZonePlacing.h"
#include "sewing/zones/zoneBuffer.h"
#include "sewing/zones/zoneDialogs.h"
#include "sewing/zones/zoneFinished.h"
#include "sewing/zones/ZoneManagement.h"
#include "sewing/zones/zonePreferences.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "ui/messages/questions.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/holder/zoneProjects.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <optional>

using numbers::toText;
using TsUtilities::tsMessageBox;
using xmiUtils::makeTag;

namespace zoneProjectFile {

namespace {

float numberIn(std::string_view project, std::string_view tag) {
    return numbers::toFloat(xmiUtils::viewTag(project, tag));
}

/// Where the rest of a re-zoned quilt begins, and how high its zones are in inches. The marks in the quilt
/// are those of these zones, and the first ones would hold rows that have been sewn since. There may follow
/// the edge down to which the quilt is sewn, and the sewn patterns behind the first one.
std::string rezoneText() {
    const auto& parms = ZoningParms::state;
    if (!parms.rezoneFlag) return {};
    std::vector<std::string> values{toText(parms.topEdge), toText(parms.startPat),
                                    toText(ZoneMargins::zCurrentV() * parms.safeAreaY)};
    // The edge is written even where none is set, so that the sewn patterns begin at the fifth
    // value. A top edge of 12.5, a start at 4, a share of 0.5 of 10 inches, no sewn edge and the
    // sewn patterns 6 and 7 give 12.5, 4, 5, 12.5, 6 and 7.
    values.push_back(toText(parms.sewnEdge.value_or(parms.topEdge)));
    for (const int index : parms.sewnPats)
        values.push_back(toText(index));
    return makeTag(text::join(values, ","), "REZONE");
}

// The values of the REZONE tag in the order in which rezoneText writes them. The sewn edge is
// missing when only the first three are stored.
struct Rezone {
    float topEdge = 0;
    int startPat = 0;
    float zoneHeight = 0;
    std::optional<float> sewnEdge{};
    std::vector<int> sewnPats{};
};

/// Nothing when the text is damaged, or cannot be of this design.
std::optional<Rezone> readRezone(std::string_view stored, const QuiltInterfaceHolder& design) {
    const auto values = text::split(stored, ",");
    if (values.size() < 3 || !std::ranges::all_of(values, numbers::isNumber)) return std::nullopt;
    Rezone rezone{numbers::toFloat(values[0]), numbers::toInt(values[1]), numbers::toFloat(values[2])};
    if (values.size() > 3) rezone.sewnEdge = numbers::toFloat(values[3]);
    for (std::size_t i = 4; i < values.size(); ++i) {
        const int index = numbers::toInt(values[i]);
        // The indexes have to rise, from behind startPat to the last pattern of the design. With a
        // start at 4, the indexes 6 and 7 pass, while 4, or 6 twice, make the whole text count as
        // damaged.
        const int before = i == 4 ? rezone.startPat : rezone.sewnPats.back();
        if (index <= before || index >= std::ssize(design.patterns())) return std::nullopt;
        rezone.sewnPats.push_back(index);
    }
    // The start may equal the number of patterns, one past the last, but the top edge has to lie
    // above the bottom of the design.
    const bool isSound = rezone.topEdge < design.getOverallDims().btm && rezone.zoneHeight > 0 &&
                         rezone.startPat >= 0 && rezone.startPat <= std::ssize(design.patterns());
    return isSound ? std::optional(rezone) : std::nullopt;
}

void takeZoning(const std::optional<Rezone>& rezone) {
    // Clears what an earlier quilt has left. Without a re-zoning that is all there is to do.
    ZoningParms::init();
    auto& parms = ZoningParms::state;
    parms.rezoneFlag = rezone.has_value();
    if (!rezone) return;
    parms.topEdge = rezone->topEdge;
    parms.startPat = rezone->startPat;
    parms.sewnEdge = rezone->sewnEdge;
    parms.sewnPats = rezone->sewnPats;
    // Undoes the multiplication in rezoneText: 5 inches at a share of 0.5 are a height of 10
    // again, though never more than there is now. It divides by the current zone height, so
    // ZoneMargins has to hold the size of this project before the call.
    parms.safeAreaY = std::min(parms.safeAreaY, rezone->zoneHeight / ZoneMargins::zCurrentV());
}

/// Older projects do not tell. On rails a zone is as wide as the safe area, on a hoop it seldom is.
bool isFromOtherFrame(std::string_view project) {
    const std::string frame = Utils::getFrameType();
    const std::string_view stored = xmiUtils::viewTag(project, "FRAMETYPE");
    // A stored frame type decides alone. What follows is for projects without one: a centred
    // placement counts as foreign on a hoop, and on other frames a zone narrower than 0.95 of the
    // safe area does, so 0.8 is foreign and 0.97 is not.
    if (!stored.empty()) return stored != frame;
    if (xmiUtils::viewTag(project, "PLACEMENTMODE") == "CENTER") return frame == "HOOP";
    return frame != "HOOP" && numberIn(project, "ZONEWIDTH") < 0.95F;
}

/// How a design would be cut. The zones at work stay as they are.
zoneQuilt zonesOf(const QuiltInterfaceHolder& design, MyPoint zoneSize, const std::optional<Rezone>& rezone) {
    // The cutting works on shared state, so all three are kept and put back on return. The answer
    // is copied before that happens. The zone size is set ahead of takeZoning, which divides by
    // it.
    const QScopedValueRollback keepZones(zoneQuilt::shared());
    const QScopedValueRollback keepSize(ZoneMargins::state);
    const QScopedValueRollback keepParms(ZoningParms::state);
    ZoneMargins::state.current = zoneSize;
    takeZoning(rezone);
    design.makeZones(sewingValues::state.safeAreaWidth);
    return zoneQuilt::shared();
}

bool wantsOtherZones(const zoneQuilt& stored) {
    const auto size = [](float width, float height) {
        return toText(numbers::roundTo(width, 2)) + " x " + toText(numbers::roundTo(height, 2)) + " inches";
    };
    // Width and height are sought apart and may come from different zones: 10 x 4 and 6 x 8 are
    // told as 10 x 8.
    MyPoint largest;
    for (const zoneRow& row : stored.rows())
        for (const Zone& zone : row.zones)
            largest = {std::max(largest.x, zone.box.wid()), std::max(largest.y, zone.box.hgt())};
    const auto& area = sewingValues::state;
    return tsMessageBox("The Zones Do Not Fit",
                        "This project has zones of up to " + size(largest.x, largest.y) +
                            ". They do not fit this frame with its safe area of " +
                            size(area.safeAreaWidth, area.safeAreaHeight) +
                            ".\r\n\r\nThe quilt can be cut into other zones, but the marks that you have "
                            "stitched are not theirs. To keep its zones, touch No and set a larger safe area "
                            "first.\r\n\r\nCut it into other zones?",
                        "Yes,No") == "Yes";
}

/// Makes a design fit the safe area and the frame as they are now. False when the quilter would rather keep
/// the zones that it had.
bool fitToFrame(QuiltInterfaceHolder& design, std::string_view stored, MyPoint& zoneSize,
                const std::optional<Rezone>& rezone) {
    const auto& area = sewingValues::state;
    const MyPoint size = zoneSize, whole = design.largestWhole();
    // A design that fits into one zone across may change frames without a question. A share of 0.5
    // of a safe area of 20 inches holds 10 inches, with 0.01 to spare for rounding.
    const bool isOtherFrame =
        isFromOtherFrame(stored) && design.getOverallDims().wid() > size.x * area.safeAreaWidth + 0.01F;
    // A share above 1 means that the zones are larger than the present safe area: a full zone of
    // 24 inches comes to 1.2 on one of 20.
    const bool isSmaller =
        size.x > 1 || size.y > 1 || area.safeAreaWidth < whole.x || area.safeAreaHeight < whole.y;
    if (!isOtherFrame && !isSmaller) return true;
    // Cut with the old size and before the largest whole is reduced, as the comparison below needs
    // the zones that the marks were made for.
    const zoneQuilt before = zonesOf(design, size, rezone);
    zoneSize = {std::min(size.x, 1.0F), std::min(size.y, 1.0F)};
    design.setLargestWhole({std::min(whole.x, area.safeAreaWidth), std::min(whole.y, area.safeAreaHeight)});
    // On the same kind of frame, zones that come out the same keep their marks valid, so nothing
    // is asked. On another frame the quilter is asked in any case.
    return (!isOtherFrame && before.toString() == zonesOf(design, zoneSize, rezone).toString()) ||
           wantsOtherZones(before);
}

/// On rails nothing is sewn beyond the sides of the safe area, whatever the zones.
bool fitsAcross(const QuiltInterfaceHolder& design) {
    const auto width = ZonePlacementTests::Sizes::current(design.getOverallDims().wid(), 0, 0);
    return ZonePlacementTests::processResults(ZonePlacementTests::evaluateForFit(width, "ZFSUITE"), false,
                                              "RESUMEZONESEWING");
}

std::string projectText() {
    const MyPoint area = ZoneManagement::areaToZone();
    const char* const designer = ZoneManagement::isPantograph() ? "PANTOGRAPH" : "LAYOUT";
    // The sizes are shares of the safe area, so that is stored with them. They have to stand ahead
    // of the rows of the design, where evaluateZoneFile looks for them.
    const std::vector<std::string> lines{
        makeTag(toText(ZoneMargins::zCurrentH()), "ZONEWIDTH"),
        makeTag(toText(ZoneMargins::zCurrentV()), "ZONEHEIGHT"),
        makeTag(toText(area.x), "SAFEAREAWIDTH"),
        makeTag(toText(area.y), "SAFEAREAHEIGHT"),
        "",
        makeTag(SewParameters::shared().sewThru(), "SEWTHRU"),
        "",
        "<ZONESETTINGS>",
        ZoneSettings::toString(),
        "</ZONESETTINGS>",
        makeTag(Utils::getFrameType(), "FRAMETYPE") + makeTag(designer, "DESIGNER") + rezoneText(),
        QuiltInterfaceHolder::shared().toStringAll(true)};
    return text::join(lines, text::lineEnd);
}

std::string chooseFile(fileDialog::Mode mode) {
    // The dialog puts its answer where the name of the pattern is kept. That name comes back on
    // return, so a project does not take its place.
    const QScopedValueRollback keep(fileDialog::state.fileDialogResult);
    Defines::setFileDialogMode(mode);
    return fileDialog::show();
}

/// Whoever keeps the file that has this name is asked for another one.
std::string chooseNewProject() {
    // Ends with an empty path when the quilter gives up, or with a name that is free or may be
    // overwritten.
    for (;;) {
        std::string path = chooseFile(fileDialog::saveZone);
        if (path.empty() ||
            TsUtilities::mayOverwrite(path, fileManager::getFileName(path),
                                      "This file already exists.\r\nDo you wish to overwrite it?"))
            return path;
    }
}

void takeSettings(std::string_view project, MyPoint zoneSize) {
    const std::string sewThru = xmiUtils::getTag(project, "SEWTHRU");
    if (!sewThru.empty()) SewParameters::shared().sewThru(sewThru);
    const std::string_view settings = xmiUtils::viewTag(project, "ZONESETTINGS");
    // A text of 20 characters or fewer is passed over, and the settings at work stay as they are.
    if (settings.size() > 20) ZoneSettings::toObject(settings);
    sewingValues::state.savedSafeAreaHeight = sewingValues::state.safeAreaHeight;
    rvCalibrate::saveSafeArea();
    sewingView::shown().setFrameCaption();
    zoneBuffer::backupZoneBuffer();
    ZoneMargins::setCurrent(zoneSize.x, zoneSize.y);
}

void loadCurrentZone() {
    SewnJob::beginPart();
    if (!TsUtilities::isBorderZoneJob()) ZonePlacing::shared().setZoneDims();
    // The zone that is current decides what is loaded, so it has to be settled before this is
    // called. The placement follows the load, as it works on the new plot.
    const auto [row, zone] = currentZone::state.zone;
    plotObject::shared().loadZoneData(row, zone, 0, 0, true);
    rvQuiltTransformations::updatePlacement();
    sewingView::shown().updateZoneNumber();
}

bool refuse(const std::string& title, const std::string& message) {
    // Without this the next reading would take up the refused text again in place of asking for a
    // file. The answer is false so that callers can return it directly.
    currentZone::state.projectText.clear();
    tsMessageBox(title, message, "OK");
    return false;
}

}  // namespace

bool saveZoneProject(std::string path) {
    if (path.empty()) path = chooseNewProject();
    if (path.empty()) return false;
    const std::string name = fileManager::getFileName(path);
    // Kept in memory before it is written, so it is up to date even when the file cannot be saved.
    currentZone::state.projectText = projectText();
    if (!fileManager::writeTextFile(path, currentZone::state.projectText)) {
        tsMessageBox(name, "The zone project could not be saved:\r\n" + platform::fileError(), "OK");
        return false;
    }
    // The automatic save gets no thumbnail. It is told by its file name alone, whatever the folder
    // or the case of the letters.
    if (!text::equalIgnoringCase(name, fileManager::getFileName(Defines::getAutoSavedZoneProject())))
        Thumbs::makeZoneThumbnail(path);
    return true;
}

void zoneAutoSave() {
    const std::string path = Defines::getAutoSavedZoneProject();
    // The folder may not exist yet, and the file could not be written without it.
    fileManager::createFolder(fileManager::getFolder(path));
    saveZoneProject(path);
}

void promptZoneProjectSave() {
    if (tsMessageBox("FILE:Save Zone Prompt", "", "OK") == "Yes") saveZoneProject();
    // Done whatever the answer was, so the project is also kept when the quilter declines or gives
    // up the file dialog.
    zoneAutoSave();
}

std::string evaluateZoneFile(std::string_view zoneText) {
    // Only what stands before the rows is rescaled, and the rows are appended unchanged. A text
    // without them gives an empty answer, which readZoneProject treats as damaged.
    const std::size_t rows = zoneText.find("<ROW0>");
    if (rows == std::string_view::npos) return {};
    std::string header(zoneText.substr(0, rows));
    const auto rescale = [&header](std::string_view zoneTag, std::string_view areaTag, float now) {
        const float share = numberIn(header, zoneTag), before = numberIn(header, areaTag);
        // Written as a negation so that a value that is not a number fails as well, like a missing
        // or zero size.
        if (!(share > 0 && before > 0 && now > 0)) return false;
        // The zone keeps its size in inches while its share changes: 0.5 of 24 inches are 12, and
        // on a safe area of 20 inches that is 0.6.
        header = xmiUtils::replaceTagValue(header, toText(share * before / now), zoneTag);
        header = xmiUtils::replaceTagValue(header, toText(now), areaTag);
        return true;
    };
    const auto& area = sewingValues::state;
    if (!rescale("ZONEWIDTH", "SAFEAREAWIDTH", area.safeAreaWidth) ||
        !rescale("ZONEHEIGHT", "SAFEAREAHEIGHT", area.safeAreaHeight))
        return {};
    return header.append(zoneText.substr(rows));
}

bool readZoneProject() {
    if (!TsUtilities::isSafeAreaSet()) return refuse("FILE:Safe Area Not Set", "");
    std::string& project = currentZone::state.projectText;
    // A text that is there already is read without asking for a file.
    if (project.empty()) {
        const std::string path = chooseFile(fileDialog::readZone);
        if (path.empty()) return false;
        project = fileManager::readTextFile(path);
    }
    QuiltInterfaceHolder design;
    const bool isRead = design.toObjectAll(project);
    project = evaluateZoneFile(project);
    // A view into the project, so it is taken after the rescaling has replaced the text, and the
    // text must not change while it is in use.
    const std::string_view stored = xmiUtils::viewTag(project, "REZONE");
    const auto rezone = readRezone(stored, design);
    // A project without a REZONE tag is in order, but one whose tag cannot be read is refused, as
    // its marks could not be matched to zones.
    if (!isRead || project.empty() || (!stored.empty() && !rezone))
        return refuse("", "This zone project is damaged and cannot be opened.");
    MyPoint zoneSize{numberIn(project, "ZONEWIDTH"), numberIn(project, "ZONEHEIGHT")};
    // The width is tested first, so nobody is asked about new zones for a design that cannot be
    // sewn here anyway. The design is still a local one, and giving up costs only the text.
    if (!fitsAcross(design) || !fitToFrame(design, project, zoneSize, rezone)) {
        project.clear();
        return false;
    }
    QuiltInterfaceHolder::shared() = std::move(design);
    copyrighthandler::state.currentCopyright.clear();
    // The zone size has to be current before takeZoning, which turns the stored height back into
    // that of the safe area with it.
    takeSettings(project, zoneSize);
    takeZoning(rezone);
    // The zone manager repeats the last check for the height that is left: it has to be that of this quilt.
    ZonePlacementTests::evaluateZoneFileForFit(project);
    ZoneManagement::resetZoneCoords();
    if (ZoneManagement::makeZones() != "OK") {
        // The shared quilt has been replaced by now, so the plot is emptied rather than left
        // showing the design from before.
        plotObject::shared().init();
        rvQuiltTransformations::updatePlacement();
        return refuse("FILE:Zone Re-sized Retry", "");
    }
    ZoneStatusManager::state.buttonEnables = "ANCHOR";
    zonePreferences::settleOrder();
    plotObject::shared().loadZoneScreen();
    rvMainModule::applySewParametersToPlot();
    loadCurrentZone();
    return true;
}

void chooseZone() {
    const std::string answer = plotObject::shared().openZoneManager();
    // Any other answer leaves the current zone and its placement alone. The one with the star also
    // leads to the offer to save.
    if (answer != "OK" && answer != "OK*") return;
    // What this takes was agreed to before.
    PlacementManager::clearPostPlacementFlags();
    loadCurrentZone();
    rvControlPanelProcs::zoneFinished("BYPASS");
    // As a project a border would be placed by other corners than those of its marks. Its design goes on.
    if (answer == "OK*" && !TsUtilities::isBorderZoneJob()) promptZoneProjectSave();
}

void openZoneManager() {
    if (!zoneDialogs::isAgreed(tsMessageBox("FILE:Zone Manager Warning", "", "OK"))) return;
    // A second question, about the placement at hand. If the quilter keeps it, the zone manager
    // does not open.
    if (!Utils::keepsPlacement()) chooseZone();
}

}  // namespace zoneProjectFile
