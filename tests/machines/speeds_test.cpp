/*
 * Checks the two places that sewing speeds come from. SewingProcess::loadSpeedProfile reads a
 * section of MachineParameters.xml into the shared speedSource::state, putting odd values within
 * limits. SewingParametersNew keeps smoothed speeds in MachineParametersNew.txt, falls back on the
 * older file while it has none of its own, and turns corners into speeds, ramps and motor
 * commands. Each test begins with a MachineFolder, which also resets the axis signs that one of
 * them changes.
 */
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "machines/machineFolder.h"
#include "machines/SewingParametersNew.h"
#include "machines/speedProfile.h"

#include <gmock/gmock.h>

namespace {

const std::string speedFile = machineFolder + "MachineParameters.xml";

// The fixed fields give known results: AMX 9 and AMN 4 are read as 45 and 20 degrees, five for
// each unit, and RIN 2 and ROU 3 as ramps of 0.5 and 0.75, a quarter for each unit.
std::string section(std::string_view name, std::string_view speeds, std::string_view more = {}) {
    return xmiUtils::makeTag(
        std::string(speeds) + "<AMX>9</AMX><AMN>4</AMN><RIN>2</RIN><ROU>3</ROU>" + std::string(more), name);
}

TEST(SpeedProfile, isThatOfTheChosenLevel) {
    const MachineFolder folder;
    folder.add(speedFile, section("High", "<SMX>30</SMX><SMN>4</SMN>") +
                              section("Low", "<SMX>9</SMX><SMN>2</SMN>",
                                      "<WMD>1</WMD><DWL>-300</DWL><QSI>2.5</QSI><QSO>3.5</QSO>"));
    // A reference to the shared state, so it shows the second load below as well.
    const auto& profile = speedSource::state.profile;
    // The level Slow is found in the section Low.
    EXPECT_TRUE(SewingProcess::loadSpeedProfile("Slow"));
    EXPECT_EQ(profile.maxSpeed, 9);
    EXPECT_EQ(profile.minSpeed, 2);
    EXPECT_EQ(profile.angleMax, 45);
    EXPECT_EQ(profile.angleMin, 20);
    EXPECT_EQ(profile.rampLengthIn, 0.5);
    EXPECT_EQ(profile.rampLengthOut, 0.75);
    EXPECT_EQ(profile.waitMode, "1");
    // The file says -300; the sign is dropped.
    EXPECT_EQ(profile.dwell, 300);
    // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
    EXPECT_EQ(profile.machVsSewOffsetRampIn, 2);
    EXPECT_EQ(profile.machVsSewOffsetRampOut, 4);

    // An unknown level is read from High, which has no DWL of its own, yet the dwell is still 300.
    EXPECT_TRUE(SewingProcess::loadSpeedProfile("as it comes"));
    EXPECT_EQ(profile.maxSpeed, 30);
    EXPECT_EQ(profile.dwell, 300);
}

TEST(SpeedProfile, neverLetsTheCarriageStandStillOrRace) {
    const MachineFolder folder;
    struct Case {
        std::string file;
        bool isWhole;
        double minSpeed, maxSpeed, rampLengthIn;
    };
    // A missing or unusable speed falls back on 3 or 18 and makes the load return false. A maximum
    // of 2 without a minimum pulls the minimum down from 3 to 2. Speeds of 900 and 60 are both cut
    // to 52 but still count as whole. A RIN of -0.1 counts as a full step of -1 and gives -0.25.
    const Case cases[] = {
        {"", false, 3, 18, 0.5},
        {"\x01\x02<Med><SMX>", false, 3, 18, 0.5},
        {section("Med", "<SMX>0</SMX><SMN>none</SMN>"), false, 3, 18, 0.5},
        {section("Med", "<SMX>2</SMX>"), false, 2, 2, 0.5},
        {section("Med", "<SMX>900</SMX><SMN>60</SMN>"), true, 52, 52, 0.5},
        {"<Med><SMX>9</SMX><SMN>3</SMN><RIN>-0.1</RIN><ROU>-4</ROU><AMX>9</AMX><AMN>9</AMN></Med>", true, 3,
         9, -0.25},
    };
    for (const auto& [file, isWhole, minSpeed, maxSpeed, rampLengthIn] : cases) {
        folder.add(speedFile, file);
        EXPECT_EQ(SewingProcess::loadSpeedProfile("Med"), isWhole) << file;
        const auto& profile = speedSource::state.profile;
        EXPECT_EQ(profile.minSpeed, minSpeed) << file;
        EXPECT_EQ(profile.maxSpeed, maxSpeed) << file;
        EXPECT_EQ(profile.rampLengthIn, rampLengthIn) << file;
        // The ramp in may be negative but the ramp out may not, even where ROU is -4.
        EXPECT_GE(profile.rampLengthOut, 0) << file;
    }
}

TEST(SmoothedSpeeds, areThoseWithoutSmoothingUntilTheMachineHasItsOwn) {
    const MachineFolder folder("<SMOOTHING><0>ON</0></SMOOTHING>");
    folder.add(speedFile, section("Low", "<SMX>6</SMX><SMN>2</SMN>"));
    SewingParametersNew speeds;
    EXPECT_TRUE(speeds.isSmoothing());
    // Without a level nothing is written to the machine's own file.
    speeds.init("");
    const std::string file = machineFolder + "MachineParametersNew.txt";
    EXPECT_EQ(folder.read(file), "");
    speeds.init("Slow");
    // Both limits and angles come from the Low section of the older file, with AMN 4 and AMX 9 as
    // 20 and 45 degrees.
    EXPECT_EQ(speeds.getSpeedLimits(), "2,6");
    EXPECT_EQ(speeds.getAngles(), "20,45");
    speeds.init("Fast");
    // The older file has no section for this level, so built-in limits and angles apply.
    EXPECT_EQ(speeds.getSpeedLimits(), "3,26");
    EXPECT_EQ(speeds.getAngles(), "90,170");
    // Changing 26 to 40 in the file shows that init had stored its values there and that the next
    // init reads them back.
    folder.add(file, text::replaceAll(folder.read(file), "26", "40"));
    speeds.init("Fast");
    EXPECT_EQ(speeds.getSpeedLimits(), "3,40");
}

TEST(SmoothedSpeeds, followTheCornersAndRampsStepByStep) {
    const MachineFolder folder;
    folder.add(
        machineFolder + "MachineParametersNew.txt",
        "<Med><SPEEDMIN>4</SPEEDMIN><SPEEDMAX>20</SPEEDMAX><ANGLEMIN>90</ANGLEMIN><ANGLEMAX>170</ANGLEMAX>"
        "<RAMPIN>0.2</RAMPIN><RAMPOUT>0.4</RAMPOUT><SUBSTEPS>2</SUBSTEPS></Med>");
    SewingParametersNew speeds;
    speeds.init("Med");
    // Between the two angles the speed grows evenly: 130 lies halfway from 90 to 170, so it gives
    // 12, halfway from 4 to 20. Outside them the nearer limit holds.
    for (const auto& [angle, speed] :
         {std::pair{45.0F, 4}, {90.0F, 4}, {130.0F, 12}, {170.0F, 20}, {180.0F, 20}})
        EXPECT_EQ(speeds.getSpeed(angle), speed) << angle;

    // Four stitches of two substeps make eight steps. With 10 as the second argument, a ramp in of
    // 0.2 lets the speed climb by 2 a step and a ramp out of 0.4 lets it fall by 4. It therefore
    // peaks at 12, not 20, to be down at 4 in time for the last stitch, whose -4 is expected as 4.
    const int rough[] = {4, 20, 20, -4};
    const auto steps = speeds.applyRamps(rough, 10);
    EXPECT_EQ(speeds.stepsPerStitch(), 2);
    std::vector<int> carriage;
    for (const auto step : steps)
        carriage.push_back(step.carriage);
    EXPECT_THAT(carriage, testing::ElementsAre(4, 6, 8, 10, 12, 8, 4, 4));

    // Turns the Y values round, so -200 and -300 are sent as 200 and 300.
    axisSigns::state.motorSignY = -1;
    // The two steps taken have the speeds 8 and 10, written in hexadecimal as 08 and 0A. The
    // second starts halfway, at 150 and 250, the odd half of 150.5 being dropped.
    EXPECT_EQ(speeds.getSmoothing(100, -200, 201, -300, std::span(steps).subspan(2, 2)),
              "100    200    0808,150    250    0A0A");
}

}  // namespace
