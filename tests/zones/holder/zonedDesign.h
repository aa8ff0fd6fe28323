// A machine with a safe area of 42 x 12 and a holder to fill, for the tests of the hand-off and its zones.
#pragma once

#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "pattern/activeJob.h"
#include "support/installFolder.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <gmock/gmock.h>

// Works on the shared holder and the shared zones, so whatever a test leaves there, or in the
// settings, would reach the next test. The constructor therefore sets known values and the
// destructor clears them again.
class ZonedDesign : public testing::Test {
  protected:
    ZonedDesign() {
        sewingValues::state = {};
        sewingValues::state.sewThru = false;
        activeJob::state.activeJobType = activeJob::quiltLayout;
        ZoneSettings::state.sewMode = "LEFTTORIGHT";
        // Shares of the safe area: zones are at most 0.8 * 42 = 33.6 wide and 0.8 * 12 = 9.6 high.
        ZoneMargins::state.current = {0.8F, 0.8F};
        ZoningParms::init();
        useFrame("SCROLL");
    }
    ~ZonedDesign() override {
        activeJob::state = {};
        sewingValues::state = {};
        ZoneSettings::state = {};
        ZoneMargins::state = {};
        ZoningParms::state = {};
        // The member is a reference, so this assignment empties the shared object itself.
        holder = {};
        zones = {};
    }

    // Can be called again in the middle of a test, as the file is simply written anew with the
    // other frame.
    void useFrame(const std::string& type) {
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>" + type + "</FRAMETYPE>");
    }
    // An empty list adds a row without patterns. Patterns go to the row that was added last.
    void addRow(std::initializer_list<const char*> patterns) {
        holder.addRow();
        for (const char* pattern : patterns)
            holder.addPattern(PointListUtils::pointListToArray(pattern));
    }
    // The patterns are measured first, and then the given area takes the place of the measured
    // outer size, so a design can have empty space around it.
    void finish(const DesignBox& area) {
        holder.setPatternExtents();
        holder.forceOverAllDims(area);
        holder.finishQuilt();
    }
    static std::string listOf(const std::vector<MyPoint>& path) {
        return PointListUtils::pointArrayToList(path, -1, 0, 0, true);
    }
    std::string zoneData(int row, int col = 0) const { return listOf(holder.getZoneData({row, col})); }

    TemporaryInstallFolder folder;
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    zoneQuilt& zones = zoneQuilt::shared();
};
