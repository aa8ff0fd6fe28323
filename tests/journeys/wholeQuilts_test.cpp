#include "journeys/FabricJourney.h"
#include "machines/SewParameters.h"
#include "panto/designer/screen/frmPelloran.h"
#include "panto/designs.h"
#include "panto/stack/stackStitches.h"
#include "pattern/Flatten.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/blocks/quiltOutput.h"

namespace {

void useCoarseStitches() {
    SewParameters::shared().stitchesPerInch(8);
    SewParameters::shared().saveRvPreferences("rvPreferences");
}

}  // namespace

TEST_F(FabricJourney, sewsTheShippedLayoutOnRailsInTwoDays) {
    const auto sewNextZones = [this](int first, int last) {
        for (int zone = first; zone <= last; ++zone) {
            if (zone > first) goToNextZone(1, ZoneCorner::TC, zone % 2 == 0 ? 0.05 : -0.05);
            expectText("Zone " + std::to_string(zone));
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
        then([this] { fabric.lay({20, 0}, {20.7F, 0.4F}, 0.05); });
        expectText("the middle of the quilt's top edge");
        pressOver([] { return MyPoint{20, 0}; }, "Point A");
        touch("OK");
        sewIntoFabric();
        goToNextZone(1, ZoneCorner::TC, -0.05);
        touch("Back");
        touch("Back");
        go();
        folder.add("fabric.txt", fabric.toText());
        return goOnNextDay();
    }
    fabric = Fabric::read(folder.read("fabric.txt"));
    touch("Sew a Quilt");
    chooseFile(R"(Up\Patterns\Zone Projects\hearts)");
    touch("Yes");
    showSafeArea({42, 12.06F});
    expectWindow("frmZoneManager");
    setNumber("Zone", "2");
    touch("OK");
    touch("No");
    then([this] { fabric.lay(markOf(ZoneCorner::TC), {21.3F, 0.3F}, 0.05); });
    sewNextZones(2, 5);
    press("Next Zone");
    expectText("Your quilt is finished");
    touch("Yes");
    then([this] {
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
    place(4, ZoneCorner::TR, "Corner B", ZoneCorner::TL);
    goToNextZone(1, ZoneCorner::TR, -0.6);
    place(3, ZoneCorner::TR, "Corner B", ZoneCorner::TL);
    press("Next Zone");
    expectText("Your quilt is finished");
    then([&] { EXPECT_TRUE(isSewnAsDesigned(fabric.thread, design)); });
    go();
}

TEST_F(FabricJourney, comesThroughEmptyZonesToABlockInMidQuilt) {
    useRails();
    plugInNewCarriage();
    then(useCoarseStitches);
    touch("Sew a Quilt");
    chooseFile("Hearts and Blossoms");
    touchAt({20, 20});
    touch("Sew");
    showSafeArea({42, 12});
    touch("No");
    then([this] { fabric.lay({20, 0}, {20.7F, 0.4F}, 0.05); });
    expectText("Nothing is sewn in this zone");
    takePicture("frmRovanta-empty-zone");
    pressOver([] { return MyPoint{20, 0}; }, "Point A");
    touch("OK");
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

TEST_F(FabricJourney, findsTheZonesOfAQuiltThatHasChangedSinceItsMarksWereMade) {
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
    touch("Taller");
    sewAll();
    goToZone("2");
    expectText("inches above your mark 2A)");
    go();
}
