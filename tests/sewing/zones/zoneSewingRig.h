// A quilt of blocks on its way to a connected carriage, with all that the start-up wires for its zones.
#pragma once

#include "carriage/carriageRig.h"
#include "carriage/control/carriageMove.h"
#include "pattern/plot/preferences.h"
#include "sewing/placing/PlacingTest.h"
#include "sewing/zones/SewnZones.h"
#include "sewing/zones/zoneAnchor.h"
#include "sewing/zones/zoneDialogs.h"
#include "sewing/zones/zoneFinished.h"
#include "sewing/zones/ZoneManagement.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "ui/launchers.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <numbers>

// Sets up the shared plot, holder and zones for a test and clears them after it. A test chooses
// its frame first, then calls handOver, which fills the quilt, makes the zones and goes on to the
// first one, and then place. The area is 42 by 12 throughout.
class ZoneSewing : public testing::Test {
  protected:
    ZoneSewing() {
        forgetPlacement();
        placement.connect();
        plot.designZones = &sewnZones;
        plot.loadArea(0, 0, 42, 12);
        ZoneSettings::state.sewMode = "LEFTTORIGHT";
        ZoneSettings::state.placementMode = "4POINT";
        ZoneSettings::state.startRow = "ALTERNATE";
        useFrame("SCROLL");
        // The hook holds this fixture, so it must not outlive it.
        Utils::screens.sewing = [this] { ++openings; };
    }
    // These states belong to the whole process, and the next test would start with them. Hooks may
    // also refer to locals of a test that has ended. The members still exist while this body runs.
    ~ZoneSewing() override {
        forgetPlacement();
        carriageMove::clearStop();
        Utils::screens = {};
        zoneDialogs::screens = {};
        zoneAnchor::state = {};
        zoneFlow::state = {};
        preferences::state = {};
        currentZone::state = {};
        ZoneStatusManager::state = {};
        ZoneSettings::state = {};
        ZoneMargins::state = {};
        ZoningParms::state = {};
        holder = {};
        zones = {};
    }

    // The frame file and the margins have to agree. A hoop zone is at most 33.6 by 9.6, the others
    // 42 by 11.4.
    void useFrame(const std::string& type) {
        rig.folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>" + type + "</FRAMETYPE>");
        ZoneMargins::state.current = type == "HOOP" ? MyPoint{0.8F, 0.8F} : MyPoint{1, 0.95F};
    }

    /// Each block is a flower that touches its four sides.
    void fill(int columns, int rows, float size) {
        holder.init();
        for (int row = 0; row < rows; ++row) {
            holder.addRow();
            for (int column = 0; column < columns; ++column) {
                std::vector<MyPoint> flower;
                for (int i = 0; i <= 64; ++i) {
                    // The radius swings between 0.5 at the middle of the four sides and 0.2
                    // towards the corners. With size 9, the flower in column 1 reaches from x 9 to
                    // 18. The last of the 65 points falls on the first and closes it.
                    const double turn = i * std::numbers::pi / 32, radius = 0.35 + 0.15 * std::cos(4 * turn);
                    flower.push_back({static_cast<float>(size * (column + 0.5 + radius * std::cos(turn))),
                                      static_cast<float>(size * (row + 0.5 + radius * std::sin(turn)))});
                }
                holder.addPattern(flower);
            }
        }
        holder.setPatternExtents();
        holder.forceOverAllDims({0, 0, size * static_cast<float>(columns), size * static_cast<float>(rows)});
        holder.finishQuilt();
    }

    /// Up to where the first zone waits to be placed.
    void handOver(int columns, int rows, float size) {
        fill(columns, rows, size);
        // A failed ASSERT leaves this function but not the test that called it.
        ASSERT_EQ(ZoneManagement::pantoToRovanta(), "");
        rvControlPanelProcs::zoneFinished("BYPASS");
    }

    void place(const std::string& command, MyPoint at) {
        ZonePlacing::shared().doPlaceZone("zone " + command, at.toString());
        rvQuiltTransformations::updatePlacement();
    }

    // Has to stay above controller, which refers into it: members are set up in the order of their
    // declaration.
    CarriageRig rig;
    SimulatedController& controller = rig.controller;
    PlacementService placement;
    SewnZones sewnZones;
    plotObject& plot = plotObject::shared();
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    zoneQuilt& zones = zoneQuilt::shared();
    ZoneAddress& current = currentZone::state.zone;
    int openings = 0;
};
