/*
 * Lets the quilter move to the marks of a sewn zone and stitch them, so that the next zone can be
 * lined up. The constructor builds the list, from border corners or from the zone's corner
 * markers, and shifts it by the alignment of the stitches. goToMark() and outAndBack() choose and
 * show a mark, and stitchMark() sews it as a single stitch or a shape. Their carriage moves go
 * through moveTo(), which keeps them within the safe area and records how far they reached.
 */
#include "sewing/zones/ZoneMarking.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "machines/MachineUniqueHandler.h"
#include "pattern/activeJob.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/ZonePlacing.h"
#include "sewing/zones/borderZones.h"
#include "sewing/zones/markShapes.h"
#include "sewing/zones/zoneAnchor.h"
#include "sewing/zones/zonePlaces.h"
#include "ui/StopCover.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoningParms.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <array>

using carriageMove::isStopped;
using MyMath::distancePoints;
using Marks = std::vector<ZoneMarking::Mark>;

namespace {

// Mode is the index into this list, so the order must match the enum. The texts are also what the
// file stores: after a rewording, readMode() would no longer recognise an older entry.
constexpr std::array<std::string_view, 3> modeNames{"Single Stitch", "Sew", "Sew With Bobbin Pull"};

std::string modeFile() {
    return Defines::installed(R"(supt\auxfiles\markingMode.txt)");
}

void writeMode(ZoneMarking::Mode mode) {
    fileManager::writeTextFile(modeFile(),
                               xmiUtils::makeTag(modeNames.at(static_cast<std::size_t>(mode)), "MARKMODE"));
}

ZoneMarking::Mode readMode() {
    const std::string stored = xmiUtils::getTag(fileManager::readTextFile(modeFile()), "MARKMODE");
    const auto found = std::ranges::find(modeNames, stored);
    if (found != modeNames.end()) return static_cast<ZoneMarking::Mode>(found - modeNames.begin());
    // Only a missing entry is filled in. An unknown text stays in the file and merely counts as
    // single stitch.
    if (stored.empty()) writeMode(ZoneMarking::Mode::singleStitch);
    return ZoneMarking::Mode::singleStitch;
}

/// Where the left side of the next zone cuts the border.
Marks buildBorderZoneMarks(int column) {
    const auto sewn = borderZones::getZoneBorderPoints(column);
    const auto next = borderZones::getZoneBorderPoints(column + 1);
    if (!sewn || !next ||
        !std::ranges::all_of(std::array{sewn->upperRight, sewn->lowerRight, next->upperLeft, next->lowerLeft},
                             isPlace))
        return {};
    // The mark bears the next zone's number counted from one: after column 0 comes column 1,
    // marked 2. Its place is given relative to the sewn line's right end: a cut at x 20 on a line
    // ending at 24 gives -4.
    const auto mark = [column](ZoneCorner corner, MyPoint cut, MyPoint end, std::string_view line) {
        return ZoneMarking::Mark{
            {{{column + 2, corner}}, cut},
            BorderPlacing::shared().adjustForZonePlacement({cut.x - end.x, cut.y - end.y}, line)};
    };
    return {mark(ZoneCorner::TL, next->upperLeft, sewn->upperRight, "TOP"),
            mark(ZoneCorner::BL, next->lowerLeft, sewn->lowerRight, "BOTTOM")};
}

Marks buildMarkPoints(ZoneAddress sewn) {
    const DesignBox box = zoneQuilt::shared().getZoneDims(sewn);
    if (box.wid() <= 0 || box.hgt() <= 0) return {};
    Marks marks;
    for (const ZoneMark& mark : markShapes::mergeCloseMarks(zoneQuilt::shared().getCornerMarkers(sewn))) {
        // The place is handed over as a share of the zone's box: with the left side at 10 and a
        // width of 20, a mark at 25 gives 0.75. The size test above keeps the divisor from being
        // zero.
        marks.push_back({mark, ZonePlacing::shared().getZoneCoords((mark.point.x - box.lft) / box.wid(),
                                                                   (mark.point.y - box.top) / box.hgt())});
    }
    if (marks.size() < 2) return marks;
    // The nearer end comes first, if that is known.
    const auto carriage = rvControlPanelProcs::pollCarriage();
    if (carriage &&
        distancePoints(*carriage, marks.front().place) > distancePoints(*carriage, marks.back().place))
        std::ranges::reverse(marks);
    return marks;
}

/// One thing that the quilter has asked for: no earlier Stop holds it up, and its own holds up nothing later.
struct Action {
    Action() {
        carriageMove::clearStop();
        motors::takeUpLostLink();
    }
    ~Action() { carriageMove::clearStop(); }
    Action(const Action&) = delete;
    Action& operator=(const Action&) = delete;
};

}  // namespace

ZoneMarking::ZoneMarking(ZoneAddress sewn)
    : list(TsUtilities::isBorderZoneJob() ? buildBorderZoneMarks(sewn.col) : buildMarkPoints(sewn)),
      markMode(readMode()) {
    zoneAnchor::state.zoneMarkExtent.reset();
    if (sewn == ZoneAddress{} && !ZoningParms::state.rezoneFlag) zonePlaces::forgetMarks();
    // The marks go with the stitches, which the next zone has to meet.
    const MyPoint alignment = sewingRun::alignment();
    for (Mark& mark : list) {
        mark.place.x += alignment.x;
        mark.place.y += alignment.y;
    }
}

// True for an empty list too, so a zone without marks counts as finished.
bool ZoneMarking::allMarked() const {
    return std::ranges::all_of(list, &Mark::isMarked);
}

void ZoneMarking::setMode(Mode newMode) {
    markMode = newMode;
    writeMode(newMode);
}

void ZoneMarking::goToMark(int step) {
    const int count = static_cast<int>(list.size());
    // Steps wrap round at both ends: with three marks, -1 from the first gives (0 - 1 + 3) % 3 =
    // 2, the last. The list must not be empty, and a step back may not exceed its length.
    index = static_cast<std::size_t>((static_cast<int>(index) + step + count) % count);
    isOut = false;
    // Declared before the cover, so it is destroyed after it and also clears a Stop that was
    // pressed while the cover was still up.
    const Action action;
    const StopCover cover("Moving to the mark", carriageMove::requestStop);
    moveTo(current().place);
}

void ZoneMarking::outAndBack(int direction) {
    if (isOut) return goToMark(0);
    const Action action;
    const StopCover cover("Moving aside", carriageMove::requestStop);
    const MyPoint place = current().place;
    // The mark itself is approached first, then the place one step of `direction` beside it. If
    // either move fails, the next call starts outwards again.
    isOut = moveTo(place) && moveTo({place.x + static_cast<float>(direction), place.y});
}

void ZoneMarking::stitchMark() {
    if (!mayStitchOutside()) return;
    const Action action;
    const MyPoint place = current().place;
    isOut = false;
    if (markMode == Mode::singleStitch) {
        // A mark that was stopped part way is neither recorded nor counted, and can be stitched
        // again.
        if (!stitchAt({place})) return;
        ZonePlacementCapture::addCoords("Zone Mark", place.x, place.y);
    } else {
        if (!sewShape()) return;
        ZonePlacementCapture::addLine("Zone Mark                " + place.toString());
    }
    list[index].isMarked = true;
    if (!TsUtilities::isBorderZoneJob()) zonePlaces::noteMark(current().inDesign);
}

void ZoneMarking::pullBobbinHere() {
    const Action action;
    if (const auto needle = rvControlPanelProcs::locateNeedle()) pullBobbinAtEnd(*needle);
}

bool ZoneMarking::moveTo(MyPoint place) {
    const MyPoint target = zoneAnchor::withinSafeArea(place);
    auto& extent = zoneAnchor::state.zoneMarkExtent;
    if (!extent) extent = {target.x, target.x};
    // The span widens with each target after it is limited to the safe area: 10, 14 and 8 give 8
    // to 14.
    extent = {std::min(extent->least, target.x), std::max(extent->most, target.x)};
    return stitchSupport::moveToPlace(target);
}

bool ZoneMarking::stitchAt(const std::vector<MyPoint>& places) {
    const StopCover cover("Stitching the mark", carriageMove::requestStop);
    // On the way to the first stitch the needle is still checked. Between stitches that would interrupt.
    const QScopedValueRollback suppression(MachineUniqueHandler::state.needleCheckSuppressed);
    for (const MyPoint& place : places) {
        if (!moveTo(place)) return false;
        rvControlPanelProcs::makeSingleStitch(true);
        // A Stop during the last stitch counts as well, so the mark is not taken for complete.
        if (isStopped()) return false;
        MachineUniqueHandler::state.needleCheckSuppressed = true;
    }
    return true;
}

bool ZoneMarking::sewShape() {
    const auto path = markShapes::markPath(markShapes::markShapeCode(current().inDesign), current().place);
    if (markMode == Mode::sew) {
        if (!stitchAt(path.stitches)) return false;
        rvControlPanelProcs::autoCutThread();
        return true;
    }
    {
        // The block ends this cover before the bobbin is pulled; stitchAt() puts up its own.
        const StopCover cover("Moving to the mark", carriageMove::requestStop);
        if (!moveTo(path.bobbinStartPoint)) return false;
    }
    const QScopedValueRollback suppression(MachineUniqueHandler::state.needleCheckSuppressed, true);
    pullBobbinAtStart(zoneAnchor::withinSafeArea(path.bobbinStartPoint));
    if (isStopped() || !stitchAt(path.stitches)) return false;
    pullBobbinAtEnd(zoneAnchor::withinSafeArea(path.bobbinEndPoint));
    return !isStopped();
}

bool ZoneMarking::mayStitchOutside() const {
    const double beyond = distancePoints(current().place, zoneAnchor::withinSafeArea(current().place));
    // Up to 0.01 passes without a question. Beyond that a "Yes" does not lift the limit: moveTo()
    // still stitches at the place within the safe area.
    if (beyond <= 0.01) return true;
    return TsUtilities::tsMessageBox(
               "Mark Outside the Safe Area",
               "This mark lies " + numbers::toText(numbers::roundTo(beyond, 2)) +
                   " inches outside the Safe Area. If it is stitched on the edge, the next "
                   "zone will be off by as much.\r\n\r\nStitch it there all the same?",
               "Yes,No") == "Yes";
}
