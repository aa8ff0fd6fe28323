#include "sewing/zones/rezoning.h"

#include "borders/design/BorderObj.h"
#include "carriage/control/motors.h"
#include "carriage/link/linkState.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/launchers.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoningParms.h"

#include <algorithm>

namespace rezoning {

namespace {

/// All that decides on the zones of a design.
struct Zoning {
    ZoningParms::State parms = ZoningParms::state;
    MyPoint size = ZoneMargins::state.current;
    MyPoint largestWhole = QuiltInterfaceHolder::shared().largestWhole();
    ZoneManagement::State quilt = ZoneManagement::state;
    float borderArea = BorderObj::shared().design.areaWidth;
};

/// After a change, which is taken back when it fails.
bool remakeZones(const Zoning& before, MyPoint offset) {
    if (ZoneManagement::makeZones(offset) == "OK") return true;
    ZoningParms::state = before.parms;
    ZoneMargins::state.current = before.size;
    QuiltInterfaceHolder::shared().setLargestWhole(before.largestWhole);
    ZoneManagement::state = before.quilt;
    BorderObj::shared().design.areaWidth = before.borderArea;
    ZoneManagement::makeZones(offset);
    return false;
}

/// Blocks that were split because they fitted no zone are whole again where the zones can hold them now, and
/// split again where these become smaller.
void splitAnew(MyPoint offset) {
    QuiltInterfaceHolder& design = QuiltInterfaceHolder::shared();
    const auto& area = sewingValues::state;
    design.maySplit |= std::ranges::any_of(design.patterns(), [&](const QIholderPattern& pattern) {
        return pattern.isVL && pattern.box.wid() <= area.safeAreaWidth &&
               pattern.box.hgt() <= area.safeAreaHeight;
    });
    if (!design.maySplit) return;
    design.setLargestWhole({area.safeAreaWidth, area.safeAreaHeight});
    if (ZoneManagement::makeZones(offset) != "OK") ZoneManagement::splitAtTheZones(offset);
}

std::optional<float> askForLoss(float height) {
    const auto answer =
        Utils::askOnKeypad("Remaining Sewable Area", "", "decimal", numbers::toText(0.75F * height), "0",
                           "Enter the Safe Area height LOSS (inches)");
    if (!answer || answer->empty()) return std::nullopt;
    return numbers::toFloat(*answer);
}

/// Those that are larger than the safe area are cut to the zones, whatever the size of these.
MyPoint largestWholePattern() {
    MyPoint size;
    for (const QIholderPattern& pattern : QuiltInterfaceHolder::shared().patterns()) {
        if (pattern.isVL || pattern.box.isEmpty()) continue;
        size = {std::max(size.x, pattern.box.wid()), std::max(size.y, pattern.box.hgt())};
    }
    return size;
}

const DesignBox& boxOf(int pattern) {
    return QuiltInterfaceHolder::shared().patterns()[static_cast<std::size_t>(pattern)].box;
}

/// The row of zones that sews a row of the design, or else the one in which that begins.
int zoneRowOf(int designRow) {
    const QuiltInterfaceHolder& design = QuiltInterfaceHolder::shared();
    const auto sewsIt = [&](const std::vector<int>& group) {
        return design.patterns()[static_cast<std::size_t>(group.front())].row == designRow;
    };
    const auto rows = zoneQuilt::shared().rows();
    const auto found = std::ranges::find_if(rows, [&](const zoneRow& row) {
        return std::ranges::any_of(
            row.zones, [&](const Zone& zone) { return std::ranges::any_of(zone.patternRows, sewsIt); });
    });
    if (found != rows.end()) return static_cast<int>(found - rows.begin());
    return zoneQuilt::shared().getClosestZone({0, design.getRowDims(designRow).top}).row;
}

/// What ends above a row of the design, or stands over it. A pattern beside it may begin higher up and come
/// no sooner.
bool comesBefore(const DesignBox& pattern, const DesignBox& row) {
    constexpr float tolerance = 0.05F;
    if (pattern.top > row.top - tolerance) return false;
    const float shared = std::min(pattern.rgt, row.rgt) - std::max(pattern.lft, row.lft);
    const bool isBeside = shared < std::min(pattern.wid(), row.wid()) / 2;
    return !isBeside || pattern.btm < row.top + tolerance;
}

/// The rows of the quilt from the top down, whatever the order of sewing, each as the row of the design that
/// reaches lowest in it: zones take what ends in them. A layout has a row for each block, and its next one
/// begins with the first that lies below a block of the one before.
std::vector<int> quiltRows() {
    const QuiltInterfaceHolder& design = QuiltInterfaceHolder::shared();
    std::vector<int> order = design.sortedRows();
    std::ranges::stable_sort(order, {}, [&](int row) { return design.getRowDims(row).top; });
    std::vector<int> lowest;
    std::vector<DesignBox> current;
    for (const int row : order) {
        const DesignBox box = design.getRowDims(row);
        if (lowest.empty() ||
            std::ranges::any_of(current, [&](const DesignBox& other) { return comesBefore(other, box); })) {
            lowest.push_back(row);
            current.clear();
        } else if (box.btm > design.getRowDims(lowest.back()).btm) {
            lowest.back() = row;
        }
        current.push_back(box);
    }
    return lowest;
}

ZoningParms::State restOfQuilt(Start start, float height, int nextZoneRow) {
    const zoneQuilt& zones = zoneQuilt::shared();
    const QuiltInterfaceHolder& design = QuiltInterfaceHolder::shared();
    const int firstRow = start.by == Start::row ? quiltRows()[static_cast<std::size_t>(start.index)] : 0;
    const int firstZoneRow = start.by == Start::zone ? start.index : zoneRowOf(firstRow);
    const float sewnEdge = zones.zone({firstZoneRow - 1, 0}).box.btm;
    float top = start.band().top;
    std::vector<int> unsewn = zones.getPatternsFromRow(firstZoneRow);
    if (start.by == Start::row) {
        // The short blocks of this row can be in a zone before that of the tall ones, and still be unsewn.
        if (nextZoneRow > 0 && nextZoneRow < firstZoneRow) unsewn = zones.getPatternsFromRow(nextZoneRow);
        const DesignBox first = design.getRowDims(firstRow);
        std::erase_if(unsewn, [&](int index) { return comesBefore(boxOf(index), first); });
        for (const int index : unsewn)
            top = std::min(top, boxOf(index).top);
        for (const int index : zones.vlPats())
            if (!comesBefore(boxOf(index), first)) top = std::min(top, std::max(boxOf(index).top, sewnEdge));
    }

    // The rest, too, is cut by the safe area with which the quilt was begun, as on the next days.
    height = std::min(height, ZoneManagement::areaToZone().y);
    ZoningParms::State rest{.rezoneFlag = true, .safeAreaY = height, .topEdge = top - 0.001F};
    rest.startZone = start.by == Start::zone ? start.index + 1 : ZoningParms::state.startZone;
    const int count = static_cast<int>(design.patterns().size());
    rest.startPat = unsewn.empty() ? count : unsewn.front();
    for (int index = rest.startPat + 1; index < count; ++index)
        if (!std::ranges::binary_search(unsewn, index)) rest.sewnPats.push_back(index);
    if (firstZoneRow > 0) rest.sewnEdge = std::max(sewnEdge, rest.topEdge);
    return rest;
}

}  // namespace

bool changeZoneSize(MyPoint fractions, MyPoint offset) {
    const Zoning before;
    ZoneMargins::setCurrent(fractions.x, fractions.y);
    ZoneManagement::noteSafeArea();
    // In the rest of a quilt, parts of them may have been sewn.
    if (!ZoningParms::state.rezoneFlag) splitAnew(offset);
    if (!remakeZones(before, offset)) return false;
    ZoneMargins::setMyDefault(fractions.x, fractions.y);
    return true;
}

int Start::count() const {
    return by == zone ? zoneQuilt::shared().getZoneRowCount() : static_cast<int>(quiltRows().size());
}

DesignBox Start::band() const {
    const zoneQuilt& zones = zoneQuilt::shared();
    if (index >= count()) return DesignBox::none();
    const DesignBox box =
        by == zone ? zones.getSingleZoneCoords(index)
                   : QuiltInterfaceHolder::shared().getRowDims(quiltRows()[static_cast<std::size_t>(index)]);
    return {0, box.top, std::min(zones.getDims().rgt, sewingValues::state.safeAreaWidth), box.btm};
}

std::optional<float> measureRemainingSpace() {
    const float height = sewingValues::state.safeAreaHeight;
    std::optional<float> loss;
    if (usbLink::isSimulation()) {
        loss = askForLoss(height);
    } else if (const auto needle = rvControlPanelProcs::locateNeedle()) {
        loss = needle->y;
    }
    if (!loss) return std::nullopt;
    const float remaining = height - std::max(*loss, 0.0F);
    return ZonePlacementTests::evaluateUsingLast(remaining, largestWholePattern()) ? remaining : height;
}

bool applyRezone(Start start, float remainingHeight, MyPoint offset, int nextZoneRow) {
    if (start.band().isEmpty()) return false;
    const Zoning before;
    ZoningParms::state = restOfQuilt(start, remainingHeight, nextZoneRow);
    return remakeZones(before, offset);
}

bool restoreInitialZoning(MyPoint offset) {
    const Zoning before;
    ZoningParms::init();
    ZoningParms::state.rezoneFlag = false;
    return remakeZones(before, offset);
}

}  // namespace rezoning
