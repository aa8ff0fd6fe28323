/*
 * Checks how stitches become the table of moves a sewing machine follows, with places in machine
 * units and a carriage and a machine speed for each move. The fixture sets a speed profile in the
 * shared speedSource state, and sew copies stitches into the plot and exports them into one table.
 * Later tests put a smoothing machine in place of the plain ramps, or read the speeds from the
 * profiles screen. The last one checks how rows are found for scaling. A negative speed marks the
 * end of a section that another one follows.
 */
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchSpeeds.h"
#include "pattern/speedSource.h"
#include "plotLines.h"

#include <gmock/gmock.h>
#include <set>

using testing::Each;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

/// Stitches of 0.1 inch in a straight line, with a gap behind some of them.
SegmentArray straightStitches(int count, const std::set<int>& gapsBehind = {}) {
    SegmentArray stitches;
    float x = 0;
    for (int number = 1; number <= count; ++number) {
        stitches.lines.push_back({x, 1, x + 0.1F, 1});
        // The next stitch starts from the stored end, so neighbours meet exactly and only the
        // chosen gaps, one inch wide, divide the line into sections.
        x = stitches.lines.back().x2 + (gapsBehind.contains(number) ? 1 : 0);
    }
    return stitches;
}

class ExportForSew : public testing::Test {
  protected:
    ExportForSew() {
        speedSource::state = {};
        auto& profile = speedSource::state.profile;
        profile.minSpeed = 5;
        profile.maxSpeed = 20;
        profile.angleMin = 45;
        profile.machVsSewOffsetRampIn = 2;
        profile.machVsSewOffsetRampOut = 3;
    }
    // Some tests leave the address of a local machine in this state, so it has to be cleared
    // before the next test.
    ~ExportForSew() override { speedSource::state = {}; }

    void sew(const SegmentArray& stitches) {
        plot.stitchAry = stitches;
        // The scale is 100 units to an inch in x and 200 in y, so that mixed-up axes show in the
        // results.
        plot.exportForSew(table, 100, 200);
    }
    std::vector<int> column(int MoveRecord::*value) const {
        std::vector<int> values;
        for (const MoveRecord& move : table.moves)
            values.push_back(move.*value);
        return values;
    }
    std::vector<int> carriageSpeeds() const { return column(&MoveRecord::carriageSpeed); }
    std::vector<int> machineSpeeds() const { return column(&MoveRecord::machineSpeed); }

    plotObject plot;
    MoveTable table;
};

TEST_F(ExportForSew, speedsUpAndSlowsDownAlongASection) {
    sew(straightStitches(20));
    // The carriage starts and ends at the minimum of 5 and reaches the maximum of 20 between. The
    // machine runs ahead on the way up, 11 against 8 at the second stitch, and drops sooner on the
    // way down, 15 against 17 at the fifteenth.
    EXPECT_THAT(carriageSpeeds(),
                ElementsAre(5, 8, 11, 14, 17, 19, 20, 20, 20, 20, 20, 20, 20, 20, 17, 14, 11, 8, 7, 5));
    EXPECT_THAT(machineSpeeds(),
                ElementsAre(5, 11, 14, 17, 20, 20, 20, 20, 20, 20, 20, 20, 20, 18, 15, 12, 9, 6, 5, 5));
    // The carriage speeds add up to 296, and 296 / 20 = 14.8.
    EXPECT_EQ(plot.stitchReport().averageSpeed, 14.8);
}

TEST_F(ExportForSew, marksTheEndsOfSectionsAndTheDwells) {
    // The gap behind the tenth of 21 stitches makes the speeds of stitch 10 negative. The last
    // stitch of the whole pattern stays positive.
    const auto stitches = straightStitches(21, {10});
    sew(stitches);
    EXPECT_THAT(carriageSpeeds(),
                ElementsAre(5, 8, 11, 14, 17, 14, 11, 8, 7, -6, 5, 8, 11, 14, 16, 17, 14, 11, 8, 7, 5));
    std::vector<int> speeds = {5, 11, 14, 17, 15, 12, 9, 6, 5, -5, 5, 11, 14, 17, 19, 15, 12, 9, 6, 5, 5};
    EXPECT_THAT(machineSpeeds(), ElementsAreArray(speeds));

    speedSource::state.profile.dwell = 500;
    sew(stitches);
    // With a dwell, the first stitch of each section and the last of the pattern carry the mark in
    // place of a machine speed. Stitch 10 keeps its negative speed.
    for (const int stitch : {1, 11, 21})
        speeds[stitch - 1] = dwellMark;
    EXPECT_THAT(machineSpeeds(), ElementsAreArray(speeds));
}

TEST_F(ExportForSew, endsEverySectionWhateverTheSpeedsAre) {
    auto& profile = speedSource::state.profile;
    // Zero, negative and too high limits, and a minimum above the maximum, must all end up between
    // 1 and the highest level. A speed of 0 has no sign and could not mark the end of a section.
    for (const auto& [minSpeed, maxSpeed] : {std::pair{0, 0}, {-4, 90}, {70, 80}, {20, 5}}) {
        profile.minSpeed = minSpeed;
        profile.maxSpeed = maxSpeed;
        sew(straightStitches(12, {4, 8}));
        for (int stitch = 1; stitch <= table.count(); ++stitch) {
            const bool isEnd = stitch == 4 || stitch == 8;
            for (const int speed : {table[stitch].carriageSpeed, table[stitch].machineSpeed}) {
                EXPECT_EQ(speed < 0, isEnd) << stitch;
                EXPECT_GE(std::abs(speed), 1);
                EXPECT_LE(std::abs(speed), highestSpeedLevel);
            }
        }
    }
}

TEST_F(ExportForSew, slowsDownAtCorners) {
    speedSource::state.profile.angleMin = 90;
    speedSource::state.profile.angleMax = 90;
    // Short ramps let the speed recover from 5 at the corner to 20 by the eighth stitch.
    speedSource::state.profile.rampLengthIn = speedSource::state.profile.rampLengthOut = 0.1;
    // A right angle behind the fourth stitch, a flatter one behind the eighth.
    sew({linesThrough({{0, 0},
                       {1, 0},
                       {2, 0},
                       {3, 0},
                       {4, 0},
                       {4, 1},
                       {4, 2},
                       {4, 3},
                       {4, 4},
                       {5, 5},
                       {6, 6},
                       {7, 7},
                       {8, 8}}),
         {}});
    EXPECT_EQ(table[4].carriageSpeed, 5);
    EXPECT_EQ(table[8].carriageSpeed, 20);
}

TEST_F(ExportForSew, endsSectionsAlsoWithOneSpeedThroughout) {
    // A negative ramp length gives one speed throughout, here 14. The dwell then leaves no mark,
    // but the end of the section at stitch 4 is still negative.
    speedSource::state.profile.rampLengthIn = -3.5;
    speedSource::state.profile.dwell = 500;
    sew(straightStitches(6, {4}));
    EXPECT_THAT(carriageSpeeds(), ElementsAre(14, 14, 14, -14, 14, 14));
    EXPECT_EQ(machineSpeeds(), carriageSpeeds());
}

TEST_F(ExportForSew, writesPlacesInMachineUnitsAndStretchesShortEnds) {
    // Places are rounded with halves going to the even number: 112.5 becomes 112 and 137.5 becomes
    // 138. Lengths are in thousandths of an inch. The last stitch of a section is stretched to
    // 0.07 inch if shorter, so (0.03, 0.04) becomes (0.042, 0.056), in units 4 and 11.
    sew({{{1.125F, 2, 1.375F, 2}, {1.375F, 2, 0, 0}, {0, 0, 0.03F, 0.04F}, {5, 5, 5, 5.02F}}, {}});
    const auto isAt = [](int x1, int y1, int x2, int y2, int length) {
        return testing::AllOf(testing::Field(&MoveRecord::x1, x1), testing::Field(&MoveRecord::y1, y1),
                              testing::Field(&MoveRecord::x2, x2), testing::Field(&MoveRecord::y2, y2),
                              testing::Field(&MoveRecord::length, length));
    };
    EXPECT_THAT(table.moves, ElementsAre(isAt(112, 400, 138, 400, 250), isAt(138, 400, 0, 0, 2427),
                                         isAt(0, 0, 4, 11, 70), isAt(500, 1000, 500, 1014, 70)));

    // A stitch that is a whole pattern by itself keeps its length of 0.05.
    sew({{{0, 0, 0.03F, 0.04F}}, {}});
    EXPECT_THAT(table.moves, ElementsAre(isAt(0, 0, 3, 8, 50)));
    EXPECT_THAT(carriageSpeeds(), ElementsAre(5));
    sew({});
    EXPECT_EQ(table.count(), 0);
}

TEST_F(ExportForSew, neverStretchesAStitchOutOfTheSafeAreaOrIntoARegion) {
    // One section ends at the right edge, the other runs along the upper one.
    sew({{{41.9F, 5, 41.98F, 5}, {41.98F, 5, 42, 5}, {41, 0, 41.1F, 0}, {41.1F, 0, 41.12F, 0}}, {}});
    EXPECT_EQ(table[2].x2, 4200);
    EXPECT_EQ(table[4].x2, 4117);

    plot.noctenStitches = "clipped";
    // The first section ends on the left side of this outline and would be stretched into it; the
    // second passes at y 1, clear of it. Once noctenStitches is empty the outline no longer
    // counts, and the end moves to 905.
    clippingOutlines = {{{9, 4}, {12, 4}, {12, 6}, {9, 6}}};
    sew({{{8.9F, 5, 8.98F, 5}, {8.98F, 5, 9, 5}, {8.9F, 1, 8.98F, 1}, {8.98F, 1, 9, 1}}, {}});
    EXPECT_EQ(table[2].x2, 900);
    EXPECT_EQ(table[4].x2, 905);
    plot.noctenStitches.clear();
    sew(plot.stitchAry);
    EXPECT_EQ(table[2].x2, 905);
}

/// Two steps a stitch, the second one with the speed of the stitch.
struct SmoothingMachine : SpeedSource {
    bool isSmoothing() const override { return isOn; }
    void init() override { isLoaded = true; }
    int minSpeed() const override { return 0; }
    int getSpeed(float angle) const override { return angle > 170 ? 60 : 9; }
    std::string getAngles() const override { return "90,170"; }
    std::string getSpeedLimits() const override { return "0,60"; }
    int stepsPerStitch() const override { return 2; }
    std::vector<StepSpeeds> applyRamps(std::span<const int> rough, int) const override {
        std::vector<StepSpeeds> steps;
        for (const int speed : rough) {
            // The rough speed at the end of a section is negative, and an unsigned level would
            // wrap round without the absolute value.
            const auto level = static_cast<std::uint8_t>(std::abs(speed));
            steps.insert(steps.end(), {{0, 0}, {level, 70}});
        }
        return steps;
    }
    std::string getSmoothing(int x1, int, int x2, int, std::span<const StepSpeeds> steps) const override {
        return std::to_string(x1) + "," + std::to_string(x2) + "," + std::to_string(steps[0].carriage);
    }

    bool isOn = true;
    bool isLoaded = false;
};

TEST_F(ExportForSew, hasCommandsForMachinesThatSmoothTheirStitches) {
    SmoothingMachine machine;
    speedSource::state.smoothing = &machine;
    sew({linesThrough({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {3, 1}, {3, 2}, {3, 3}}), {}});
    EXPECT_TRUE(table.smoothingActive && machine.isLoaded);
    // Straight stitches ask for 60 and are held to 52, as is the machine speed of 70. The third
    // meets a right angle and gets 9, and the first and last get 1.
    EXPECT_THAT(carriageSpeeds(), ElementsAre(1, 52, 9, 52, 52, -1));
    EXPECT_THAT(machineSpeeds(), Each(52));
    // Commands are counted from zero, so this is the second stitch, from 1 to 2 inches. Its first
    // step, given as 0, is raised to 1.
    EXPECT_EQ(table.smoothingCommands[1], "100,200,1");

    // A machine that is present but not smoothing falls back to the ramps of the profile, with 5
    // at the last stitch.
    machine.isOn = false;
    sew(plot.stitchAry);
    EXPECT_FALSE(table.smoothingActive);
    EXPECT_EQ(table[6].carriageSpeed, 5);
}

TEST_F(ExportForSew, showsTheSmoothedSpeeds) {
    struct Screen : SpeedProfilesScreen {
        void setData(const std::string& elements) override { data = elements; }
        void showModal() override { ++shown; }
        std::string data;
        int shown = 0;
    } screen;
    SmoothingMachine machine;
    speedSource::state.smoothing = &machine;
    plot.speedProfilesScreen = &screen;
    plot.stitchAry.lines = linesThrough({{0, 0}, {1, 0}, {1, 1}, {2, 2}});
    // The sections have to be found before the speeds are worked out. RESET hands the data to the
    // screen without opening it, SHOW opens it.
    plot.evaluateAry("stitches");
    plot.setSpeedSMOOTH("RESET");
    EXPECT_EQ(screen.shown, 0);
    EXPECT_EQ(screen.data,
              "<ANGLES>90:135:0</ANGLES> <ROUGH>1:9:-1</ROUGH> <REFINED>1,1:1,9:1,1</REFINED> "
              "<SEWING>1,52:1,52:1,52</SEWING><ANGLELIMITS>90,170</ANGLELIMITS>"
              "<SPEEDLIMITS>0,60</SPEEDLIMITS>");
    plot.setSpeedSMOOTH("SHOW");
    EXPECT_EQ(screen.shown, 1);
}

struct Scaling : BlockScaling {
    std::string scaleType() const override { return type; }
    float scalePoint(float x, int, float) const override { return x; }
    void loadData(const std::string& rows, std::span<const PlotLine>) override { loaded = rows; }
    std::string type = "M", loaded;
};

// The path winds to and fro in rows of ten stitches, with one stitch leading from row to row. Two
// rows end at stitches 10 and 21. With a third, the middle row also takes in the stitch that leads
// on, giving 22, and its index, counted from zero, follows the bar.
TEST(PatternRows, runFromEdgeToEdge) {
    Scaling scaling;
    plotObject plot;
    plot.blockScaling = &scaling;
    std::vector<MyPoint> path;
    const auto findRows = [&](int rows) {
        path.clear();
        for (int y = 0; y < rows; ++y) {
            for (int x = 0; x <= 10; ++x)
                path.push_back({(y % 2 ? 10.0F - x : x * 1.0F), y * 1.0F});
        }
        plot.stitchAry.lines = linesThrough(path);
        plot.analyzeForScaling();
        return scaling.loaded;
    };
    EXPECT_EQ(findRows(2), "10,21|");
    EXPECT_EQ(findRows(3), "10,22,32|1");
    EXPECT_EQ(findRows(5), "10,22,32,44,54|1,3");
    scaling.loaded.clear();
    // Without a scale type no rows are handed over.
    scaling.type.clear();
    EXPECT_EQ(findRows(3), "");
}

}  // namespace
