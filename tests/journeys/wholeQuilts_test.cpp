/*
 * Sews whole quilts zone by zone on a simulated fabric and compares the thread left in it with the
 * design. The fabric is laid under the machine a little shifted and turned, the first zone is
 * placed by points of the quilt, and later ones by the marks made when moving on. Some journeys
 * are split over two days: the first part saves the quilt and leaves, and the second goes on from
 * the saved quilt and the marks in the fabric.
 */
#include "journeys/FabricJourney.h"
#include "machines/SewParameters.h"
#include "panto/designer/screen/frmPelloran.h"
#include "panto/designs.h"
#include "panto/stack/stackStitches.h"
#include "pattern/Flatten.h"
#include "pattern/plot/stitchCutting.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/blocks/quiltOutput.h"
#include "zones/holder/QuiltInterfaceHolder.h"

namespace {

// The value is saved as well as set, for the journeys of two days call this on the first day
// alone.
void useCoarseStitches() {
    SewParameters::shared().stitchesPerInch(8);
    SewParameters::shared().saveRvPreferences("rvPreferences");
}

class EmptyZones : public FabricJourney {
  protected:
    /// Up to the first zone, in which nothing is sewn.
    void handOverABlockInMidQuilt() {
        // A single block is chosen, the one at {20, 20}, far enough down that the first zone holds
        // no stitches.
        plugInNewCarriage();
        then(useCoarseStitches);
        touch("Sew a Quilt");
        chooseFile("Hearts and Blossoms");
        touchAt({20, 20});
        touch("Sew");
        showSafeArea({42, 12});
        touch("No");
        expectText("Nothing is sewn in this zone");
    }
};

}  // namespace

TEST_F(FabricJourney, sewsTheShippedLayoutOnRailsInTwoDays) {
    // Expects the first zone to be open already, so it moves on just for the later ones, with a
    // turn that changes sign. For zones 2 to 5 the moves are none, -0.05, 0.05 and -0.05.
    const auto sewNextZones = [this](int first, int last) {
        for (int zone = first; zone <= last; ++zone) {
            if (zone > first) goToNextZone(1, ZoneCorner::TC, zone % 2 == 0 ? 0.05 : -0.05);
            expectText("Zone " + std::to_string(zone));
            // The mark is asked for when the press happens, not when the step is written down,
            // since it is made on the way to this zone.
            pressOver([this] { return markOf(ZoneCorner::TC); }, "Point A");
            sewIntoFabric();
        }
    };
    useRails();
    plugInNewCarriage();
    if (!isNextDay()) {
        then(useCoarseStitches);
        touch("Sew a Quilt");
        chooseFile("Hearts and Blossoms");
        touch("All / None");
        touch("Sew");
        showSafeArea({42, 12});
        expectText("Save it now?");
        touch("Yes");
        saveAs("Hearts");
        // The quilt's point {20, 0} comes to lie at {20.7, 0.4}, slightly turned. The press below
        // names the point of the quilt, so the placement has to make up for the shift.
        then([this] { fabric.lay({20, 0}, {20.7F, 0.4F}, 0.05); });
        expectText("the middle of the quilt's top edge");
        pressOver([] { return MyPoint{20, 0}; }, "Point A");
        touch("OK");
        sewIntoFabric();
        goToNextZone(1, ZoneCorner::TC, -0.05);
        touch("Back");
        touch("Back");
        // Ends the first day with zone 2 marked but not sewn; what follows runs on the next day.
        return leaveUntilNextDay();
    }
    // The area is 0.06 higher than on the day before, and the quilt must still go on with zone 2.
    goOnWithTheQuilt("Hearts", {42, 12.06F}, "2");
    then([this] { fabric.lay(markOf(ZoneCorner::TC), {21.3F, 0.3F}, 0.05); });
    sewNextZones(2, 5);
    press("Next Zone");
    expectText("Your quilt is finished");
    touch("Yes");
    then([this] {
        // The design is read afresh from the shipped file and plotted whole, so the thread is not
        // measured against what the zones themselves were made from.
        QuiltFiler::loadDefaultQuilt();
        ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.path(R"(Quilts\Hearts and Blossoms.qlt)")));
        PatternCtl::plotQuiltForOutput();
        const auto& design = Flatten::state.flatLines;
        EXPECT_TRUE(isSewnAsDesigned(fabric.thread, {design.begin(), design.end()}));
    });
    go();
}

TEST_F(FabricJourney, sewsAPantographOnAHoopByTwoMarksToAZone) {
    folder.add(R"(Patterns\Pantos\Wave.kpf)", patternFile(wave));
    Lines design;
    // Places a zone by two marks and sews it. The second mark is expected under the zone's number
    // and the last letter of its caption: zone 2 with "Corner C" gives "2C".
    const auto place = [this](int zone, ZoneCorner first, std::string_view second, ZoneCorner secondCorner) {
        expectText("Zone " + std::to_string(zone));
        pressOver([=, this] { return markOf(first); }, "Corner A");
        expectText(std::to_string(zone) + std::string(second.substr(second.size() - 1)));
        pressOver([=, this] { return markOf(secondCorner); }, second);
        sewIntoFabric();
    };
    plugInCarriage();
    touch("Pantograph");
    touch("No");
    touch("Choose a Pattern");
    chooseFile(R"(Up\Pantos\Wave)");
    setNumber("Total Width", "50");
    setNumber("Total Height", "10");
    setNumber("Pattern Height", "5");
    then([&] {
        // Taken while the designer is still open, before Sew. The cast relies on the form of that
        // name being a frmPelloran, and the stack is copied before it is flattened.
        PantoQuilt stack = static_cast<frmPelloran*>(Form::findLoaded("frmPelloran"))->currentDesign().stack;
        design = stackStitches::flattenAll(stack);
    });
    touch("Sew");
    expectText("Save it now?");
    touch("No");

    then([this] { fabric.lay({0, 0}, {3, 1}, 1); });
    expectText("the quilt's upper left corner");
    pressOver([] { return MyPoint{0, 0}; }, "Corner A");
    touch("OK");
    expectText("the quilt's top edge, 30 inches from its left end");
    pressOver([] { return MyPoint{30, 0}; }, "Corner B");
    sewIntoFabric();
    goToNextZone(3, ZoneCorner::TL, -0.8);
    place(2, ZoneCorner::TL, "Corner C", ZoneCorner::BL);
    goToNextZone(1, ZoneCorner::TR, 0.7);
    // The zones are sewn in the order 1, 2, 4, 3, so their numbers cannot be had by counting on.
    place(4, ZoneCorner::TR, "Corner B", ZoneCorner::TL);
    goToNextZone(1, ZoneCorner::TR, -0.6);
    place(3, ZoneCorner::TR, "Corner B", ZoneCorner::TL);
    press("Next Zone");
    expectText("Your quilt is finished");
    then([&] { EXPECT_TRUE(isSewnAsDesigned(fabric.thread, design)); });
    go();
}

TEST_F(EmptyZones, leadToABlockInMidQuilt) {
    useRails();
    handOverABlockInMidQuilt();
    then([this] { fabric.lay({20, 0}, {20.7F, 0.4F}, 0.05); });
    takePicture("frmRovanta-empty-zone");
    pressOver([] { return MyPoint{20, 0}; }, "Point A");
    touch("OK");
    // Sew in an empty zone leaves no thread but has to let the quilter move on, here twice before
    // the block is reached in zone 3.
    press("Sew");
    goToNextZone(1, ZoneCorner::TC, -0.05);
    pressOver([this] { return markOf(ZoneCorner::TC); }, "Point A");
    press("Sew");
    goToNextZone(1, ZoneCorner::TC, 0.05);
    expectText("Move the needle to your mark 3A, ");
    pressOver([this] { return markOf(ZoneCorner::TC); }, "Point A");
    sewIntoFabric();
    press("Next Zone");
    expectText("Your quilt is finished");
    touch("Yes");
    then([this] {
        // Starts from an empty box and widens it by both ends of each line. Its middle has to be
        // {20, 20}, where the block was touched; thread sewn in an empty zone would pull it away.
        DesignBox sewn = DesignBox::none();
        for (const PlotLine& line : fabric.thread) {
            sewn.widen(line.start());
            sewn.widen(line.end());
        }
        EXPECT_NEAR((sewn.lft + sewn.rgt) / 2, 20, 0.05);
        EXPECT_NEAR((sewn.top + sewn.btm) / 2, 20, 0.05);
    });
    go();
}

TEST_F(EmptyZones, arePlacedByTheirCornersForTheNextOnes) {
    handOverABlockInMidQuilt();
    then([this] { fabric.lay({0, 0}, {1, 0.5F}, 0.8); });
    // Without rails the zone is placed by its corners, and Corner B is asked for even though there
    // is nothing to sew.
    pressOver([] { return MyPoint{0, 0}; }, "Corner A");
    touch("OK");
    expectText("touch Corner B");
    expectText("Nothing is sewn in this zone");
    takePicture("frmRovanta-empty-corner");
    go();
}

TEST_F(FabricJourney, findsTheZonesOfAQuiltThatHasChangedSinceItsMarksWereMade) {
    // Jumps to a zone by its number instead of moving on from the one before.
    const auto goToZone = [this](std::string_view zone) {
        touch("Zone Manager");
        touch("Yes");
        setNumber("Zone", zone);
        touch("OK");
        touch("No");
    };
    const auto sewAll = [this] {
        touch("Sew");
        touch("No");
        expectText("Save it now?");
        touch("No");
    };
    plugInNewCarriage();
    then(useCoarseStitches);
    touch("Quilt Layout");
    showSafeArea({50.2F, 14});
    touch("Read Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("All / None");
    touch("Place");
    sewAll();
    then([this] { fabric.lay({0, 0}, {1, 0.5F}); });
    pressOver([] { return MyPoint{0, 0}; }, "Corner A");
    touch("OK");
    sewIntoFabric();
    goToNextZone(2, ZoneCorner::TL, 0);
    expectText("Move the needle to your mark 2A, ");
    goToZone("3");
    expectText("below its top (your mark 3A, if nothing has changed since)");
    touch("Back");
    touch("Adjust");
    // The layout is changed after mark 2A was made, so the top of zone 2 no longer lies at that
    // mark and the text has to tell the distance.
    touch("Taller");
    sewAll();
    goToZone("2");
    expectText("inches above your mark 2A)");
    go();
}

TEST_F(FabricJourney, goesOnWithALayoutOnAHoopByTheMarksOfTheDayBefore) {
    const auto place = [this](int zone, ZoneCorner first, std::string_view second, ZoneCorner secondCorner) {
        expectText("Zone " + std::to_string(zone));
        pressOver([=, this] { return markOf(first); }, "Corner A");
        expectText(std::to_string(zone) + std::string(second.substr(second.size() - 1)));
        pressOver([=, this] { return markOf(secondCorner); }, second);
        sewIntoFabric();
    };
    plugInNewCarriage();
    if (!isNextDay()) {
        then(useCoarseStitches);
        touch("Quilt Layout");
        showSafeArea({42, 12});
        touch("Setup");
        setNumber("Across", "6");
        setNumber("Down", "2");
        setNumber("Block Width", "8");
        setNumber("Block Height", "8");
        touch("OK");
        touch("Read Pattern");
        chooseFile(R"(Block\Garden Snail)");
        touch("All / None");
        touch("Place");
        touch("Sew");
        touch("No");
        expectText("Save it now?");
        touch("Yes");
        saveAs("Snails");
        then([this] { fabric.lay({0, 0}, {3, 1}, 1); });
        pressOver([] { return MyPoint{0, 0}; }, "Corner A");
        touch("OK");
        // Four blocks of 8 make 32, which still fits into the area 42 wide.
        pressOver([] { return MyPoint{32, 0}; }, "Corner B");
        sewIntoFabric();
        goToNextZone(3, ZoneCorner::TL, -0.8);
        place(2, ZoneCorner::TL, "Corner C", ZoneCorner::BL);
        goToNextZone(1, ZoneCorner::TL, 0.7);
        touch("Back");
        touch("Back");
        touch("No");
        return leaveUntilNextDay();
    }
    // Goes on with zone 4, since zones 1 and 2 were sewn the day before and the marks for 4 were
    // made before leaving.
    goOnWithTheQuilt("Snails", {42, 12}, "4");
    then([this] { fabric.lay(markOf(ZoneCorner::TL), {3, 1}, 0.5); });
    place(4, ZoneCorner::TL, "Corner B", ZoneCorner::TR);
    goToNextZone(1, ZoneCorner::TL, -0.6);
    place(3, ZoneCorner::TL, "Corner B", ZoneCorner::TR);
    press("Next Zone");
    expectText("Your quilt is finished");
    then([this] {
        // The thread holds the zones of both days by now, so it is compared with the whole layout.
        const auto design = pathToLines(QuiltInterfaceHolder::shared().getAllData());
        EXPECT_TRUE(isSewnAsDesigned(fabric.thread, design));
    });
    go();
}

TEST_F(FabricJourney, keepsTheRealWidthOfAPantographOnAnotherDay) {
    // The width typed in is 18, but Corner B is pressed at 18.2. The stitches have to reach from 0
    // to 18.2, each within 0.03, so a pattern sewn at the typed width fails. At least one line of
    // thread is needed for minmax.
    const auto expectFromEdgeToEdge = [this] {
        const auto [least, most] = std::ranges::minmax(fabric.thread, {}, &PlotLine::x2);
        EXPECT_NEAR(least.x2, 0, 0.03);
        EXPECT_NEAR(most.x2, 18.2, 0.03);
    };
    plugInNewCarriage();
    if (!isNextDay()) {
        then(useCoarseStitches);
        folder.add(R"(Patterns\Pantos\Wave.kpf)", patternFile(wave));
        touch("Pantograph");
        showSafeArea({24, 14});
        touch("Choose a Pattern");
        chooseFile(R"(Up\Pantos\Wave)");
        setNumber("Total Width", "18");
        setNumber("Total Height", "20");
        setNumber("Pattern Height", "5");
        touch("Sew");
        expectText("Save it now?");
        touch("Yes");
        saveAs("Waves");
        then([this] { fabric.lay({0, 0}, {3, 1}, 1); });
        pressOver([] { return MyPoint{0, 0}; }, "Corner A");
        touch("OK");
        pressOver([] { return MyPoint{18.2F, 0}; }, "Corner B");
        sewIntoFabric();
        then(expectFromEdgeToEdge);
        goToNextZone(2, ZoneCorner::TL, 0);
        touch("Back");
        touch("Back");
        // The first day has to run before the thread is cleared, for its steps sew it. The fabric
        // is then stored without thread, so the check on the second day measures the second zone
        // alone and cannot pass on what the first one left.
        go();
        fabric.thread.clear();
        folder.add("fabric.txt", fabric.toText());
        return goOnNextDay();
    }
    goOnWithTheQuilt("Waves", {24, 14}, "2");
    then([this] { fabric.lay(markOf(ZoneCorner::TR), {22, 1}, 0.5); });
    // Placed from right to left this time: Corner A goes to the right mark and Corner B to the
    // left one.
    pressOver([this] { return markOf(ZoneCorner::TR); }, "Corner A");
    pressOver([this] { return markOf(ZoneCorner::TL); }, "Corner B");
    sewIntoFabric();
    then(expectFromEdgeToEdge);
    go();
}
