/*
 * Drives the motor code against a simulated controller, from the speed ramp and calibration up to
 * whole moves, and checks the commands sent, the needle's place and the questions asked. Most
 * tests build a CarriageRig, upset one thing in it, such as a wiring, a reply or the carriage's
 * place, and then ask for a move. Ramp, calibration and stop requests live in shared state, so a
 * test that changes the ramp has to put it back.
 */
#include "carriage/control/carriageMove.h"

#include "carriage/carriageRig.h"
#include "carriage/control/motors.h"
#include "carriage/control/moveTo.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/safeAreaCorners.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "pattern/activeJob.h"
#include "pattern/speedSource.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>

using namespace rvControlPanelProcs;
using stitchSupport::moveToPlace;
using testing::HasSubstr;

namespace {

constexpr auto factorsFile = R"(supt\auxfiles\ConversionFactors.txt)";
// The two ranges overlap from 0.35 to 0.4. The calibration test expects SF7, the factor of the
// first one.
constexpr auto factors =
    "<ENCX>1000</ENCX><ENCY>1000</ENCY>"
    "<RANGE1><MIN>0.3</MIN><MAX>0.4</MAX><MOTICS>2286</MOTICS><SPEEDFACTOR>7</SPEEDFACTOR></RANGE1>"
    "<RANGE2><MIN>0.35</MIN><MAX>1</MAX><MOTICS>1000</MOTICS><SPEEDFACTOR>3</SPEEDFACTOR></RANGE2>";

TEST(Ramp, SpeedsUpCruisesAndArrivesAsSlowlyAsItBegan) {
    // The slowest speed is fixed at 2 for this test and put back at its end, because the expected
    // speeds below are counted from it.
    const QScopedValueRollback lowest(speedSource::state.profile.minSpeed, 2.0);
    moveTo::initMoveTo();
    // A way of 0.3 inch gets no ramp at all; the shortest one below is 0.35.
    EXPECT_TRUE(moveTo::makeSpeedProfile({0, 0}, {0.3F, 0}).empty());

    struct Case {
        float length;
        std::size_t steps, sample;
        float place;
        int speed;
    };
    // Over 10 inches, 24 steps of 0.1 raise the speed from 2 to 25 at 2.4. Then 54 steps share the
    // 5.3 inches to 7.7, and 23 steps of 0.1 slow down to 2 at the end: 24 + 54 + 23 = 101. Over 1
    // inch the ramps meet in a single middle step at 0.55.
    for (const Case& move :
         {Case{0.35F, 3, 1, 0.225F, 3}, Case{1, 11, 5, 0.55F, 7}, Case{10, 101, 23, 2.4F, 25},
          Case{10, 101, 24, 2.4F + 5.3F / 54, 26}, Case{10, 101, 77, 7.7F, 25}}) {
        const auto steps = moveTo::makeSpeedProfile({0, 0}, {move.length, 0});
        ASSERT_EQ(steps.size(), move.steps);
        EXPECT_NEAR(steps[move.sample].place.x, move.place, 1e-4);
        EXPECT_EQ(steps[move.sample].speed, move.speed);
        // Compared without a tolerance: the last step is the target itself, not a sum of rounded
        // steps.
        EXPECT_EQ(steps.back().place.x, move.length);
        EXPECT_EQ(steps.back().speed, 2);
    }
}

TEST(Ramp, NeverTurnsBackWhateverItsFileSays) {
    const TemporaryInstallFolder folder;
    // These hold a zero, a text that is no number, a negative step, a top speed of just 2 and a
    // steep speed step over a short ramp. None may make a step go backwards.
    for (const char* file :
         {"<RAMPSTEPDIST>0</RAMPSTEPDIST><RAMPMAXDIST>x</RAMPMAXDIST><RAMPSPEEDSTEP>-1</RAMPSPEEDSTEP>",
          "<RAMPMAXSPEED>2</RAMPMAXSPEED>", "<RAMPSPEEDSTEP>4</RAMPSPEEDSTEP><RAMPMAXDIST>1</RAMPMAXDIST>"}) {
        moveTo::toObject(file);
        for (float length = 0.31F; length < 9; length += 0.07F) {
            float reached = 0;
            for (const auto& step : moveTo::makeSpeedProfile({0, 0}, {length, 0}))
                ASSERT_GE(step.place.x + 1e-5, std::exchange(reached, step.place.x)) << file << length;
            // This also fails when the profile is empty, as reached would still be 0.
            ASSERT_EQ(reached, length);
        }
    }
    // The ramp read from the last file would otherwise stay in force for later tests.
    moveTo::initMoveTo();
}

TEST(Calibration, AndTwoCornersMakeEveryWiringMoveTheRightWay) {
    for (const double motor : {2286.0, -2286.0}) {
        for (const double encoder : {1000.0, -1000.0}) {
            SCOPED_TRACE(std::to_string(motor) + " " + std::to_string(encoder));
            CarriageRig rig;
            rig.folder.add(factorsFile, factors);
            // Just the X axis changes its wiring, so a sign that is mixed up between the axes
            // shows as well.
            rig.controller.axes[0] = {motor, encoder};
            rvCalibrate::getConversionFactors();
            EXPECT_EQ(rvCalibrate::state.calibrationWarning, "");
            EXPECT_EQ(rig.controller.count("SF7"), 1);

            // The corner order matters: the origin is taken where the carriage stands, then a push
            // by hand to 20, 9 gives the second corner, from which width and height follow.
            setOriginTop();
            ASSERT_TRUE(rig.controller.push({20, 9}));
            setSafeAreaBottom();
            EXPECT_EQ(rig.folder.read(R"(supt\auxfiles\debugSafeArea.txt)"),
                      "<WIDTH>20</WIDTH>\r\n<HEIGHT>9</HEIGHT>\r\n");
            EXPECT_EQ(rig.view.screen, "HOME");

            EXPECT_TRUE(moveToPlace({3, 2}));
            // The simulator's own place and the one worked out from the encoders must both agree.
            // Two wrong signs could hide each other if just one were checked.
            EXPECT_TRUE(isAt(rig.controller.position(), {3, 2}));
            EXPECT_TRUE(isAt(locateNeedle().value(), {3, 2}));
        }
    }
}

TEST(Calibration, WithADeadEncoderWarnsAndLetsNothingMove) {
    CarriageRig rig;
    rig.folder.add(factorsFile, factors);
    rig.controller.axes[1].encoderCountsPerInch = 0;
    rvCalibrate::getConversionFactors();
    // For X, 800 motor counts against 350 encoder counts at 1000 per inch give 800 * 1000 / 350 =
    // 2286. The dead Y encoder counts 0, and its result is shown as 0 instead of being divided
    // out.
    EXPECT_EQ(rvCalibrate::state.calibrationWarning,
              "Encoders X,Y   350, 0\r\nMotors X,Y       800, 800\r\nMotor TPI X,Y  2286, 0");
    EXPECT_THAT(rig.folder.read(R"(supt\auxfiles\conversionFactorRetries.txt)"), HasSubstr("Retries: 3"));
    EXPECT_FALSE(rig.controller.isEngaged());

    // Calibration itself moves the motors, so its commands are dropped before the refused move is
    // checked.
    rig.controller.clearLog();
    EXPECT_FALSE(moveToPlace({3, 2}));
    EXPECT_THAT(rig.answers.questions.back().message, HasSubstr("not calibrated"));
    EXPECT_TRUE(rig.controller.moves().empty());
}

TEST(Motors, TakeBackTheirJerkButDoNotRunAwayWhenTheyCountTheWrongWay) {
    for (const double motor : {2286.0, -2286.0}) {
        CarriageRig rig;
        rig.controller.axes[0].motorCountsPerInch = motor;
        rig.controller.push({5, 5});
        // The push of 0.02 inch comes while the motors are being engaged, at the second command.
        rig.after(2, [&] { rig.controller.push({5.02F, 5}); });
        engageMotors();
        // With the right sign the jerk is taken back to within 0.002. With the wrong sign a
        // correction leads further away, so the test just asks that the carriage stays within 0.1
        // inch.
        EXPECT_NEAR(rig.controller.position().x, 5, motor > 0 ? 0.002 : 0.1);
    }
}

TEST(Motors, TakeNoFurtherJerkBackInSilence) {
    CarriageRig rig;
    rig.after(3, [&] { rig.controller.push({0.1F, 0}); });
    // Once a first relative move has gone out, the controller falls silent and stays so. Without
    // an answer the code cannot know where that move led, so a second one must not follow.
    platform::Timer fault([&] { rig.controller.faults.isSilent |= rig.controller.count("MR") > 0; });
    fault.start(1);
    EXPECT_FALSE(moveToPlace({3, 2}));
    EXPECT_EQ(rig.controller.count("MR"), 1);
    EXPECT_EQ(rig.answers.questions.size(), 1U);
}

TEST(CarriageMove, EndsWhereverItIsStopped) {
    // Stops the move at its first command, then at its second, and so on. When a move ends before
    // the chosen command, the stop was not made, so that run must arrive and the loop ends.
    for (int moment = 1;; ++moment) {
        CarriageRig rig;
        rig.after(moment, carriageMove::requestStop);
        const bool hasArrived =
            stitchSupport::moveToStartPosition({2286, 2286}, carriageMove::Scripts::with, "Placement");
        if (!rig.hasActed) {
            EXPECT_TRUE(hasArrived && isAt(rig.controller.position(), {1, 1}));
            break;
        }
        ASSERT_FALSE(hasArrived || rig.hasMovedSince()) << moment;
        ASSERT_TRUE(carriageMove::isStopped());
        ASSERT_EQ(rig.view.screen, "Placement");
    }
}

TEST(CarriageMove, GoesNowhereOutsideTheSafeAreaNorFromAnUnknownPlace) {
    for (const MyPoint target :
         {MyPoint{43, 2}, MyPoint{2, -1}, breakPoint, MyPoint{NAN, 2}, MyPoint{2, 2}}) {
        CarriageRig rig;
        // The last target is a good one. There it is the silent controller that must prevent the
        // move, since the starting place is unknown.
        rig.controller.faults.isSilent = target == MyPoint{2, 2};
        EXPECT_FALSE(moveToPlace(target));
        EXPECT_TRUE(rig.controller.moves().empty());
        EXPECT_EQ(rig.answers.questions.size(), 1U);
    }
}

TEST(CarriageMove, LetsTheQuilterPushOverLongWaysAndRaisesTheNeedle) {
    CarriageRig rig;
    moveTo::state.autoPrompt = "PROMPT";
    rig.controller.isNeedleDown = true;
    EXPECT_TRUE(moveToPlace({23, 0}));
    EXPECT_TRUE(rig.answers.questions.empty());
    EXPECT_FALSE(rig.controller.isNeedleDown);

    // The way from 23, 0 to 2, 2 is longer than this limit of 1, so the quilter is asked to push.
    moveTo::state.manualDistance = 1;
    rig.controller.clearLog();
    // Stands in for the quilter, who pushes to 3, 2 while the question is open. The marker must
    // show the destination until then.
    TsUtilities::setMessageBox([&](const TsUtilities::Question&) {
        EXPECT_TRUE(rig.view.marker && isAt(*rig.view.marker, {2, 2}));
        EXPECT_TRUE(rig.controller.push({3, 2}));
        return "OK";
    });
    EXPECT_TRUE(moveToPlace({2, 2}));
    EXPECT_FALSE(rig.view.marker);
    // The motors do the inch that is left, so the path begins with a first ramp step of 0.1, from
    // 3 to 2.9.
    EXPECT_TRUE(isAt(rig.controller.path().front(), {2.9F, 2}));
    EXPECT_TRUE(isAt(rig.controller.position(), {2, 2}));
}

TEST(CarriageMove, AsksBeforeItCrossesAClippingRegion) {
    CarriageRig rig;
    carriageMove::state.clipRegionBoxes = "2,2:4,4";
    // From 0, 0 this line stays at or below y = 1, clear of the box from 2, 2 to 4, 4, so nothing
    // is asked.
    EXPECT_TRUE(moveToPlace({6, 1}));
    disengageMotors();
    rig.controller.push({1, 3});
    // The first answer is lost.
    rig.controller.faults.garble = [&](const std::string& reply) {
        rig.controller.faults.garble = {};
        return reply.substr(0, 9);
    };
    // At y = 3 the straight way from x = 1 to 6 runs through the box. The damaged reply must not
    // let the move slip past the question.
    EXPECT_FALSE(moveToPlace({6, 3}));  // the question is closed
    ASSERT_EQ(rig.answers.questions.size(), 1U);
    EXPECT_EQ(rig.answers.questions[0].title, "FILE:ManualMoveWarning");
    EXPECT_TRUE(isAt(rig.controller.position(), {1, 3}));
}

TEST(SewOn, IsTriedAgainForAsLongAsTheQuilterWants) {
    CarriageRig rig(
        "<COMLOGQUERY><0>COM LOG QUERY</0></COMLOGQUERY><COORDSOURCE99?><0>TRUE</0></COORDSOURCE99?>");
    // Each SEW1 is answered with a refusal. Retry leads to the second one and Cancel ends the
    // loop, which makes two.
    rig.controller.onCommand = [&](const std::string& command) {
        if (command == "SEW1") rig.controller.send(SimulatedDevice::packet('c', ' ', "1", "0"));
    };
    const ScriptedAnswers answers({"Retry", "Cancel"});
    RecordFunctions::sewOn();
    EXPECT_EQ(rig.controller.count("SEW1"), 2);
    EXPECT_TRUE(RecordFunctions::state.sewOnRefused);
}

TEST(ZoneLog, KeepsItsColumnsAndTellsWhatWasSewnInInches) {
    const CarriageRig rig;
    ZonePlacementCapture::state = {};
    ZonePlacementCapture::addCoords("Place Right slave", 12.3456F, -4.5F);
    ZonePlacementCapture::updateExtents(2286, 4572);
    ZonePlacementCapture::updateExtents(5715, 6858);
    ZonePlacementCapture::getSewnExtents();
    // At 2286 counts per inch the corners are 1, 2 and 2.5, 3, so the size is 1.5 by 1. The label
    // is also changed on its way into the log.
    EXPECT_EQ(ZonePlacementCapture::toString(),
              "Place Right captive          12.346      -4.5\r\n\r\nSewn Extents    w x h:   1.5 x 1\r\n"
              "  Left:   1\r\n  Top:    2\r\n  Right:  2.5\r\n  Bottom: 3\r\n");
}

}  // namespace
