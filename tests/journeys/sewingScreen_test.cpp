#include "geometry/points/ExtentsTracker.h"
#include "journeys/Journey.h"
#include "machine/carriage/carriagePlace.h"
#include "machine/carriage/runState.h"
#include "machine/frontPanel/buttonPress.h"
#include "machine/models/SewParameters.h"
#include "pattern/plot/plotObject.h"

namespace {

class SewingScreenJourney : public Journey {
  protected:
    /// In a block of 4 by 4 inches.
    void placeByFourCorners(std::string_view pattern) {
        plugInCarriage();
        touch("Options");
        touch("Open straight on the sewing screen");
        touch("OK");
        touch("Open a Pattern");
        chooseFile(pattern);
        touch("No");
        expectWindow("frmRovanta");
        touch("Method");
        touch("Four Points");
        touch("Stretch");
        touch("OK");
        touchCorners({3, 2});
    }
    void touchCorners(MyPoint first) {
        expectText("to the upper left corner");
        pressAt(first, "Upper Left");
        pressAt({first.x + 4, first.y}, "Upper Right");
        expectText("to the lower right corner");
        takePicture("frmRovanta-placing");
        pressAt({first.x + 4, first.y + 4}, "Lower Right");
        pressAt({first.x, first.y + 4}, "Lower Left");
        expectText("then touch Sew");
    }
    void expectSewnWithin(std::array<float, 4> box) {
        then([this, box] {
            EXPECT_THAT(ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                        testing::Pointwise(testing::FloatNear(0.12F), box));
        });
    }
};

}  // namespace

TEST_F(SewingScreenJourney, sewsABlockAndThenAnotherPattern) {
    placeByFourCorners(R"(Block\Garden Snail)");
    sewAsShown();
    expectSewnWithin({3, 2, 7, 6});
    takePicture("frmRovanta-finished");
    press("Continue");

    std::size_t firstCount = 0;
    then([&] { firstCount = plotObject::shared().aryA.lines.size(); });
    touch("Open");
    chooseFile("Feather Wreath");
    touchCorners({20, 5});
    then([&] { EXPECT_NE(plotObject::shared().aryA.lines.size(), firstCount); });
    sewAsShown();
    expectSewnWithin({20, 5, 24, 9});
    touch("Back");
    when([this] { return !controller.isEngaged(); });
    go();
}

TEST_F(SewingScreenJourney, showsTheNeedleTravellingInSimulation) {
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("Block");
    touchAt({5, 2});
    touchAt({18, 3});
    touch("Sew");
    expectText("a tap on the drawing moves the carriage");
    takePicture("frmRovanta-ready");
    touch("Sew");
    MyPoint passed;
    expectText("Keep your hands away");
    wait(4000);
    then([&] { passed = carriagePlace::state.position; });
    takePicture("frmRovanta-sewing");
    touch("Stop");
    expectText("Sewing Paused");
    takePicture("frmRovanta-paused");
    touch("Repair");
    takePicture("frmRovanta-repair");
    touch("Marking Tool");
    touchAt({20, 5});
    touch("Place Line");
    takePicture("frmRovanta-marking");
    touch("Done");
    then([&] {
        EXPECT_GT(sewingRun::state.resumeIndex, 20);
        EXPECT_GT(passed.x, 4);
    });
    touch("Back");
    expectWindow("frmPlacement");
    then([] { EXPECT_NE(SewParameters::shared().placementMethod, "Brevant"); });
    go();
}
