/*
 * Exercises the logic of the placement screen without the screen. A test writes a pattern and the
 * remembered choices into a temporary install folder, lets Placing read them with the help of the
 * shared patternToPlace state, then moves marks, sets margins or captures, and compares the placed
 * path. The last two tests need no pattern file: one checks the order in which Captures joins its
 * paths, the other the speeds that the ruler gives its steps.
 */
#include "sewing/placementScreen/Placing.h"

#include "core/files/Defines.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/speedSource.h"
#include "sewing/placementScreen/ruler.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>

using namespace brevant;
using PointListUtils::pointArrayToList;
using PointListUtils::pointListToArray;

namespace {

void showNothing(std::string_view, int) {}

class PlacingAPattern : public testing::Test {
  protected:
    PlacingAPattern() { sewingValues::state = {}; }
    // The selected file and a handed-over placement are global and would otherwise reach the next
    // test.
    ~PlacingAPattern() override { patternToPlace::state = {}; }

    // The remembered choices and the selected file must be in place before readInitialPattern. A
    // failed ASSERT leaves only this function, and the calling test goes on.
    void open(std::string_view points, const std::string& remembered) {
        folder.add(R"(supt\auxfiles\brevant.txt)", remembered);
        patternToPlace::state.selectedPatternFile = Defines::installed("first.kpf");
        ASSERT_TRUE(OlvendPattern::savePointListAsKPF(Defines::installed("first.kpf"), points));
        ASSERT_TRUE(placing.readInitialPattern());
    }
    bool runsRightwards() const { return placing.placed().front().x < placing.placed().back().x; }

    // Declared before placing, so that the folder exists first and goes last.
    TemporaryInstallFolder folder{{R"(supt\auxfiles\x)", ""}};
    Placing placing;
};

}  // namespace

TEST_F(PlacingAPattern, startsMovableWhateverWasRemembered) {
    open("0,0:2,3:8,1", "<PLACE>Full Border</PLACE><FILL>Stretch</FILL>");
    EXPECT_EQ(placing.method() + '/' + placing.fillMethod(), "One Point/Start Point");
    ASSERT_TRUE(placing.moveCorner({placing.placed().front(), 0.1F, {3, 4}}));
    EXPECT_TRUE(placing.placed().front().isEqualTo({3, 4}, 2));
}

TEST_F(PlacingAPattern, keepsItsPatternWhenTheNextCannotBeRead) {
    open("0,0:2,3:8,1", "");
    const Path before = placing.placed();
    ScriptedAnswers answers;
    EXPECT_FALSE(placing.readPatternWithProgress(folder.add("words.kpf", "Dear Ann"), showNothing));
    EXPECT_EQ(answers.questions.size(), 1U);
    // Places again from the pattern that is held, so an equal path shows that the failed read did
    // not replace it.
    placing.placeAfresh();
    EXPECT_EQ(placing.placed(), before);
    EXPECT_EQ(placing.patternName(), "first.kpf");
    EXPECT_EQ(patternToPlace::state.selectedPatternFile, Defines::installed("first.kpf"));
}

TEST_F(PlacingAPattern, reversesUntilItIsReset) {
    open("0,0:2,3:8,1", "");
    placing.reversePatternDirection(showNothing);
    EXPECT_FALSE(runsRightwards());
    placing.reset();
    EXPECT_TRUE(runsRightwards());
    // Had reset kept the reversal, this second one would cancel it and the pattern would still run
    // rightwards.
    placing.reversePatternDirection(showNothing);
    EXPECT_FALSE(runsRightwards());
}

TEST_F(PlacingAPattern, locksUnequalMarginsForATriangle) {
    open("0,3:2,0:8,3", "");
    // Locked margins change together, so they are freed to get two different values.
    placing.lockMargins(false);
    placing.setMargin(Placing::Side::horizontal, 0.5F);
    placing.setMargin(Placing::Side::vertical, 0.25F);
    EXPECT_EQ(placing.margins(), (MyPoint{0.5F, 0.25F}));
    placing.chooseMethod("Triangle");
    EXPECT_EQ(placing.margins(), (MyPoint{0.25F, 0.25F}));
    EXPECT_EQ(placing.marginOutline().size(), 4U);
}

TEST_F(PlacingAPattern, sizesATurnedBoxAlongItsOwnSides) {
    open("0,0:2,2:4,1", "<PLACE>One Point</PLACE>");
    placing.setRotation(15);
    placing.setRotation(30);
    // The box is 4 by 2 before this; a width of 6 keeps that proportion and gives 6 by 3, measured
    // along the turned sides. The rotation is absolute, so 15 and then 30 make 30.
    placing.setSide(Placing::Side::horizontal, 6);
    EXPECT_EQ(placing.rotation(), 30);
    EXPECT_TRUE(placing.boxSize().isEqualTo({6, 3}, 3)) << placing.boxSize().toString();
}

TEST_F(PlacingAPattern, keepsWhatWasMarkedWhereItIs) {
    open("0,0:2,3:8,1", "<PLACE>One Point</PLACE><FILL>Start Point</FILL>");
    ASSERT_TRUE(placing.moveCorner({placing.placed().front(), 0.1F, {20, 6}}));
    const std::function<void()> edits[] = {[this] { placing.setSide(Placing::Side::horizontal, 5); },
                                           [this] { placing.flip("HFLIP"); },
                                           [this] { placing.setRotation(45); },
                                           [this] { placing.turn(15); },
                                           [this] { placing.flip("VFLIP"); },
                                           [this] { placing.resetSize(); }};
    // The edits build on each other, and the index printed on failure tells which one moved the
    // mark.
    for (const auto& edit : edits) {
        edit();
        EXPECT_TRUE(placing.placed().front().isEqualTo({20, 6}, 2)) << &edit - edits;
        EXPECT_TRUE(placing.isPlaced());
    }
}

TEST_F(PlacingAPattern, keepsItsMarginsUntilItIsReset) {
    open("0,0:2,3:8,1", "<PLACE>Block</PLACE><FILL>Stretch</FILL>");
    placing.setMargin(Placing::Side::horizontal, 0.5F);
    placing.placeAfresh();
    EXPECT_EQ(placing.margins(), (MyPoint{0.5F, 0.5F}));
    placing.reset();
    EXPECT_EQ(placing.margins(), MyPoint());
}

TEST_F(PlacingAPattern, goesOnFromMarkToMarkAlsoWhenItIsFlipped) {
    open("0,0:2,3:6,0", "<PLACE>Two Points</PLACE><FILL>Fit</FILL>");
    placing.setMulti(true);
    placing.flip("HFLIP");
    // In quick mode the mark chosen with stepNode moves, so the place to grip can be left empty.
    placing.setQuick(true);
    placing.moveCorner({{}, 0.1F, {3, 6}});
    placing.stepNode(1);
    placing.moveCorner({{}, 0.1F, {9, 6}});
    placing.captureAndGoOn();
    placing.captureAndGoOn();
    placing.moveCorner({{}, 0.1F, {15, 11}});
    placing.captureAndGoOn();
    const Path sewn = placing.captures().getMultiPlacedData();
    // No pen-up between the three captures means that each begins where the one before it ended,
    // although the pattern is mirrored.
    EXPECT_TRUE(std::ranges::all_of(sewn, isPlace)) << pointArrayToList(sewn);
    EXPECT_TRUE(sewn.front().isEqualTo({3, 6}, 2));
    EXPECT_TRUE(sewn.back().isEqualTo({15, 11}, 2)) << sewn.back().toString();
}

TEST_F(PlacingAPattern, hasNoSizeWhenItsMarksLieOnOneLine) {
    open("0,0:2,3:6,0", "<PLACE>Four Points</PLACE><FILL>Stretch</FILL>");
    placing.moveCorner({placing.touchPoints()[0], 0.1F, {3, 2}});
    EXPECT_TRUE(placing.hasSize());
    placing.moveCorner({placing.touchPoints()[1], 0.1F, {3, 2}});
    ScriptedAnswers answers;
    EXPECT_FALSE(placing.hasSize());
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST_F(PlacingAPattern, takesAWaveringLineForALineButNotForADot) {
    open("0,0:3,2.02:6,4", "<PLACE>Two Points</PLACE><FILL>Fit</FILL>");
    placing.setQuick(true);
    placing.moveCorner({{}, 0.1F, {3, 6}});
    placing.stepNode(1);
    placing.moveCorner({{}, 0.1F, {7, 6}});
    EXPECT_TRUE(placing.hasSize());
    ScriptedAnswers answers;
    // Both marks lie at y = 6 and the first at x = 3, so these leave a line of length 0 and 0.05,
    // against 4 above.
    for (const float x : {3.0F, 3.05F}) {
        placing.moveCorner({{}, 0.1F, {x, 6}});
        EXPECT_FALSE(placing.hasSize()) << x;
    }
}

TEST_F(PlacingAPattern, arrivesAsItsDesignerLaidItOutWhateverTheMethod) {
    const struct {
        const char* pattern;
        MyPoint size;
    } cases[] = {{"0,0:2,1:#:3,4:8,0", {8, 4}}, {"0,6:0,0:3,0:0,0:0,3:2,3", {3, 6}}};
    for (const char* method : {"Two Points", "Block", "On Point", "Cube Side", "Triangle"}) {
        for (const auto& [pattern, size] : cases) {
            // Set before open, so that it is there when the pattern is read. The placement starts
            // at (10, 2) and has the pattern's own size, so nothing is to be scaled.
            patternToPlace::state.handOverPlacement =
                ExtentsTracker::of({{10, 2}, {10 + size.x, 2 + size.y}});
            open(pattern, "<PLACE>" + std::string(method) + "</PLACE><FILL>Fit</FILL>");
            EXPECT_EQ(placing.method(), method);
            EXPECT_TRUE(placing.placedSize().isEqualTo(size, 2)) << method << placing.placedSize().toString();
            // Nor does it lean within its margin.
            placing.setMargin(Placing::Side::vertical, 0.25F);
            EXPECT_NEAR(placing.placedSize().x / placing.placedSize().y, size.x / size.y, 0.001) << method;
            // Margins outlast a new placement, so the next case would start with 0.25.
            placing.reset();
        }
    }
}

TEST_F(PlacingAPattern, hasOneLineWhereItsPiecesNearlyMeet) {
    open("0,0:2,3:#:2.05,3:4,0:#:4.5,0:8,0", "");
    // The gap of 0.05 after (2, 3) is closed, the one of 0.5 after (4, 0) stays a pen-up.
    EXPECT_EQ(std::ranges::count_if(placing.placed(), isPenUp), 1) << pointArrayToList(placing.placed());
}

TEST(Captures, areSewnByTheShortestWayOrInTheirChain) {
    const auto sewn = [](std::initializer_list<const char*> paths, bool isChain) {
        Captures captures;
        captures.chainPlacements = isChain;
        for (const char* path : paths)
            captures.add(pointListToArray(path));
        return pointArrayToList(captures.getMultiPlacedData());
    };
    // Without a chain the pieces of all captures are sorted together and may be turned: 9 to 5 is
    // sewn from 5 to 9, and 12 to 10 from 10 to 12.
    EXPECT_EQ(sewn({"9,1:5,1", "1,1:2,1:#:12,1:10,1"}, false), "1,1:2,1:#:5,1:9,1:#:10,1:12,1");
    EXPECT_EQ(sewn({"9,1:5,1", "3,3"}, false), "9,1:5,1");
    // A chain keeps order and direction. The gap of 0.04 from 5 to 4.96 is sewn across, the one of
    // 0.06 from 3 to 2.94 becomes a pen-up.
    EXPECT_EQ(sewn({"9,1:5,1", "4.96,1:3,1", "2.94,1:1,1"}, true), "9,1:5,1:4.96,1:3,1:#:2.94,1:1,1");
}

TEST(Ruler, rampsTheCarriageUpAndDown) {
    const auto speeds = [](float length, float slowest) {
        const QScopedValueRollback speed(speedSource::state.profile.minSpeed);
        speedSource::state.profile.minSpeed = slowest;
        std::vector<int> all;
        for (const moveTo::Step& step : ruler::makeSteps({1, 1}, {1 + length, 1}))
            all.push_back(step.speed);
        return all;
    };
    using testing::ElementsAre;
    // The speed rises by one a step from the slowest and falls again. A long way climbs no further
    // than 25, yet a slowest speed of 30 is used throughout, as the next line shows.
    EXPECT_THAT(speeds(2, 1), ElementsAre(1, 2, 3, 4, 5, 6, 5, 4, 3, 2, 2));
    EXPECT_THAT(speeds(0.5F, 30), ElementsAre(30, 30, 30));
    EXPECT_THAT(speeds(0.39F, 6), ElementsAre(6));
    EXPECT_EQ(std::ranges::max(speeds(20, 3)), 25);
}
