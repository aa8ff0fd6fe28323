/*
 * Checks the placement box, which takes a pattern in, lays it into a shape or between marks, and
 * follows the operator's touches. The usual path is load(), then start() with a method and a fill,
 * then marks or touches, and at last getPlacedData() compared with a list of points. The table is
 * 42 by 12, so a pattern that nobody has placed yet lies around its middle, 21,6. Loading comes
 * first below, then placing, touching and drawing, and finally two other ways to hold a placement.
 */
#include "core/files/fileManager.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/box/placing.h"
#include "placement/box/RadialPlacement.h"
#include "placement/box/ShapeBox.h"
#include "platform/picture.h"
#include "ui/MyColors.h"

#include <numeric>

namespace placing {
namespace {

using PlacementBox = Placing;

// Loading

TEST_F(PlacementBox, TakesAHandedOverPatternOnceAndWithoutTheBreakAtItsEnd) {
    // The list is handed over in a file that has to be gone after one reading. The pattern is 8 by
    // 3 and starts in the middle of the table at its own size, from 17 to 25 and from 4.5 to 7.5.
    ASSERT_TRUE(load("0,0:2,3:8,1#"));
    EXPECT_FALSE(fileManager::fileExists(Defines::getTmpPlacementFile()));
    start("Block", "Stretch");
    EXPECT_TRUE(lieAt(box.getPlacedData(), "17,4.5:19,7.5:25,5.5"));
}

TEST_F(PlacementBox, RefusesWhatIsNoPatternAndKeepsItsOwn) {
    load("0,0:2,3:8,1");
    start("Block", "Stretch");
    const Points before = box.getPlacedData();
    // A single place, the same place three times over, a break alone, and words: none has any
    // extent to place. Each has to bring exactly one message, so the messages are cleared for
    // every list.
    for (const char* list : {"3,4", "3,4:3,4:#:3,4", "#", "words"}) {
        messages.questions.clear();
        EXPECT_FALSE(load(list)) << list;
        ASSERT_EQ(messages.questions.size(), 1U) << list;
        EXPECT_EQ(messages.questions[0].message, "This is not a valid pattern file.");
    }
    EXPECT_FALSE(load(""));
    EXPECT_FALSE(box.extractPattern("", false));

    // The same refusal on the ways that read the selected file. The points placed before have to
    // be untouched after all of these attempts.
    patternToPlace::state.selectedPatternFile = folder.add("damaged.kpf", "no pattern");
    EXPECT_FALSE(box.extractPattern("no pattern", false));
    EXPECT_FALSE(box.readPatternForProg());
    box.mrhLoadPattern(false);
    EXPECT_EQ(box.getPlacedData(), before);
}

TEST_F(PlacementBox, PlacesNothingOfANewPatternBeforeItHasAMethodAndNothingWhenEmpty) {
    // A flip with no pattern there has nothing to turn and must be harmless, as must setting up
    // the table.
    box.setEditParm("HFLIP", "FLIP");
    box.initWithBlock(42, 12);
    EXPECT_TRUE(box.getPlacedData().empty());
    load("0,0:2,3:8,1");
    start("Block", "Stretch");
    // The new pattern has six points where the old one had three. Until start() is called again
    // nothing may be handed out, least of all the new points in the old placement.
    load("0,0:1,4:2,0:3,4:4,1:2,-2");
    EXPECT_TRUE(box.getPlacedData().empty());
    start("Block", "Stretch");
    EXPECT_EQ(box.getPlacedData().size(), 6U);
    box.isEmpty = true;
    EXPECT_TRUE(box.getPointsList("PATTERN").empty());
}

TEST_F(PlacementBox, NeverTakesAnOldShapeFromTheMetadata) {
    MetaData::state.metaDataEnabled = true;
    const std::string path = folder.add(R"(Patterns\mine.kpf)");
    // The box has the same size as the patterns below, 8 by 4, so a correct placement gives back
    // the very list that was loaded.
    const auto placed = [&] {
        start("Block", "Stretch");
        box.setBox(pointsOf("0,0:8,4"), "", false);
        return box.getPlacedData();
    };
    // The second list is saved under the path of the first, whose metadata is still there. A shape
    // taken from it would put the new points in the wrong places.
    for (const char* list : {"0,0:2,4:8,1", "0,4:6,0:8,2"}) {
        ASSERT_TRUE(OlvendPattern::savePointListAsKPF(path, list));
        patternToPlace::state.selectedPatternFile = path;
        // The second reading finds the metadata written for this same pattern and has to come to
        // the same result with it.
        for (int twice = 0; twice < 2; ++twice) {
            ASSERT_TRUE(box.readPattern(true, false));
            EXPECT_TRUE(lieAt(placed(), list));
        }
        EXPECT_EQ(MetaData::getMeta(path, "SHRINKWRAPSIZE"), "3");
        load(list);
        EXPECT_TRUE(lieAt(placed(), list));
    }
}

TEST_F(PlacementBox, LoadsInStepsAsAtOnceAndCanReverse) {
    const std::string path = select(QStringLiteral("Pantos/Lazy Loops.kpf"));
    // Loaded in one go, as the measure for the box that is loaded step by step below.
    placementBox whole;
    ASSERT_TRUE(whole.extractPattern(*platform::readFile(path), false));
    whole.initWithBlock(42, 12);

    ASSERT_TRUE(box.readPatternForProg());
    box.mrhLoadPattern(false);
    box.mrhGetConvexHull();
    // The steps that build on the normalised points. They have to run again after the points are
    // reversed, since their results depend on the order.
    const auto finish = [this] {
        box.mrhMakeRadialCoordProg(42, 12, 0.5F, false);
        box.mrhMakeShortestHull();
        box.initWithBlock(42, 12);
        return box.getPlacedData();
    };
    // Has to come before finish(), which works on the normalised points.
    box.mrhNormalizePoints();
    Points forwards = finish();
    box.measurePlaced(forwards);
    whole.measurePlaced(whole.getPlacedData());
    EXPECT_TRUE(lieAt({box.getPlacedSize()}, whole.getPlacedSize().toString()));
    box.mrhReversePoints();
    std::ranges::reverse(forwards);
    EXPECT_EQ(finish(), forwards);
}

TEST_F(PlacementBox, StartsAPatternAtASizeThatFits) {
    const struct {
        const char *pattern, *size;
        // How many messages the loading may bring up.
        std::size_t messages;
    } cases[] = {{"0,0:10,4:10,0", "10,4", 0},
                 {"0,0:50,10:50,0", "30,6", 1},
                 {"0,0:300,100:300,0", "18,6", 0},
                 {"0,0:100,0", "21,0", 1}};
    // The table is 12 deep, and a pattern too large for it is brought to half of that with its
    // proportions kept: 50 by 10 times 0.6 is 30 by 6. A line has no height to go by and gets half
    // the table's width, 21.
    for (const auto& [pattern, size, count] : cases) {
        messages.questions.clear();
        load(pattern);
        EXPECT_TRUE(lieAt({box.getInitSize()}, size));
        EXPECT_EQ(messages.questions.size(), count) << pattern;
    }

    // A placement handed over along with the pattern. It has to be there before load(), and then
    // the pattern lies exactly in it however large it is by itself: 500 by 300 becomes 10 by 6.
    const auto place = ExtentsTracker::of(pointsOf("1,2:11,8"));
    patternToPlace::state.handOverPlacement = place;
    load("0,0:500,300:500,0");
    start("Two Points", "Fit");
    box.measurePlaced(box.getPlacedData());
    box.loadAltPlacement("Two Points", place, box.getPlacedExtents());
    EXPECT_TRUE(lieAt(box.getPlacedData(), "1,2:11,8:11,2"));
}

TEST_F(PlacementBox, RemembersTheLastMethods) {
    // With nothing remembered yet, reading writes the first choice into the file.
    box.readPlacement();
    EXPECT_EQ(folder.read(R"(supt\auxfiles\brevant.txt)"),
              "<PLACE>Four Points</PLACE>\r\n<FILL>Stretch</FILL>\r\n");
    load("0,0:2,3:8,1");
    start("Triangle", "Fit");
    box.setEditParm("VFLIP", "FLIP");
    // Turns add up, so 90 twice gives 180.
    box.setEditParm("ROTATE", "90");
    box.setEditParm("ROTATE", "90");
    EXPECT_EQ(box.getJSONparms(""), ",PLACEMENT,Triangle,FILL,Fit,ROTATE,180,FLIPH,FALSE,FLIPV,TRUE");
    // A second box knows only what the first one has written down, so this proves that start()
    // saves the choice.
    placementBox next;
    next.readPlacement();
    EXPECT_EQ(next.placementMethod + next.fillMethod, "TriangleFit");
}

// Placing

TEST_F(PlacementBox, LaysALineThroughAShapeInItsOwnDirection) {
    // A line keeps its slope and grows until it meets the sides. The block on point reaches 3.6
    // from 21,6 to each tip: the level line uses all of it, and the one rising 5 on 10 ends 2.4
    // across and 1.2 down, which again makes 3.6. A line sewn back to its middle has to end in the
    // middle, at 21,6.
    const struct {
        const char *pattern, *method, *placed;
    } cases[] = {
        {"0,0:10,0", "Triangle", "23.079,6:18.921,6"},
        {"3,1:3,9", "Triangle", "21,2.4:21,9.6"},
        {"0,0:10,5", "Triangle", "19.387,5.194:23.922,7.461"},
        {"0,0:1,10", "Triangle", "20.693,2.931:21.36,9.6"},
        {"0,0:10,0:5,0", "On Point", "17.4,6:24.6,6:21,6"},
        {"0,0:10,0:0,0", "On Point", "17.4,6:24.6,6:17.4,6"},
        {"0,0:10,5", "On Point", "18.6,4.8:23.4,7.2"},
        {"10,0:0,5", "On Point", "18.6,7.2:23.4,4.8"},
        {"10,0:0,10", "Cube Side", "18.718,8.282:23.282,3.718"},
        {"0,0:10,10", "Cube Side", "18.718,3.718:23.282,8.282"},
    };
    for (const auto& [pattern, method, placed] : cases) {
        load(pattern);
        start(method, "Stretch");
        EXPECT_TRUE(lieAt(box.getPlacedData(), placed)) << pattern << ' ' << method;
    }
}

TEST_F(PlacementBox, FitKeepsTheProportionsAndTurnsWithTheBox) {
    load("0,0:4,0:4,2:0,2");
    start("Tilted Block", "Fit");
    // The box's first side runs down from 10,0 and is 10 long, and its depth is 2. That depth
    // limits the size to 1, so the pattern's width of 4 lies in the middle of the side, from 3 to
    // 7.
    box.loadPlaceBox(pointsOf("10,0:10,10:8,10:8,0"));
    EXPECT_TRUE(lieAt(box.getPlacedData(), "10,3:10,7:8,7:8,3"));
}

TEST_F(PlacementBox, EndsThatAllButMeetStayApartAndDoNotTellItsSize) {
    // Sewn there and back.
    load("0,0:30,0:30,0.25:0,0.25");
    // The ends are 0.25 apart on a width of 30. They must not be taken for one point: stretched to
    // a box 2 high they lie 2 apart.
    start("Block", "Stretch");
    box.setBox(pointsOf("2,5:38,7"), "", false);
    EXPECT_TRUE(lieAt(box.getPlacedData(), "2,5:38,5:38,7:2,7"));
    start("Two Points", "Fit");
    // The marks are 30 apart, as wide as the pattern, so its size stays 1 and its height of 0.25
    // lies evenly around y = 6. Scaling by the distance between the ends instead would enlarge it
    // 120 times.
    box.setTouchPointsForTwoPoints({5, 6}, {35, 6});
    EXPECT_TRUE(lieAt(box.getPlacedData(), "5,5.875:35,5.875:35,6.125:5,6.125"));
    // Traced by hand.
    load("0,0:4,0:4,4:0,4:0,0.05");
    start("Two Points", "Fit");
    // The square of 4 goes onto 10, a factor of 2.5, and so the gap of 0.05 becomes 0.125.
    box.setTouchPointsForTwoPoints({5, 6}, {15, 6});
    EXPECT_TRUE(lieAt(box.getPlacedData(), "5,1:15,1:15,11:5,11:5,1.125"));
}

TEST_F(PlacementBox, SeveralLinesLieLevelBetweenTheirMarks) {
    // The marks hold the left and right edges of the whole pattern and not its first and last
    // points. Both patterns are 4 wide and 2 high, so on 10 they are 5 high, from 4 to 9 around
    // the marks' 6.5. The order of sewing is kept.
    const struct {
        const char *pattern, *placed;
    } cases[] = {
        // Closed letters
        {"0,0:2,0:0,2:0,0:#:3,1:4,1:4,2:3,1", "10,4:15,4:10,9:10,4:#:17.5,6.5:20,6.5:20,9:17.5,6.5"},
        // A vine, its leaf sewn first
        {"2,1:1,-1:#:4,0:2,1:0,0", "15,9:12.5,4:#:20,6.5:15,9:10,6.5"},
    };
    for (const auto& [pattern, placed] : cases) {
        load(pattern);
        start("Two Points", "Fit");
        box.setTouchPointsForTwoPoints({10, 6.5F}, {20, 6.5F});
        EXPECT_TRUE(lieAt(box.getPlacedData(), placed));
    }
    start("Two Points", "Start Point");
    box.setTouchPointsForTwoPoints({10, 6}, {20, 6});
    EXPECT_TRUE(lieAt({box.getPlacedData().front()}, "10,6")) << "held by where its sewing begins";
}

TEST_F(PlacementBox, TwoPointsBeginAroundThePatternWhereverItIsSewnFrom) {
    // The first stitch lies in the middle of the pattern, at 6 of 10. Whatever the fill, the
    // pattern still begins centred on the table, from 16 to 26.
    load("6,0:6,3:#:0,0:4,2:10,0");
    for (const char* fill : {"Start Point", "End Point", "Stretch", "Fit"}) {
        start("Two Points", fill);
        EXPECT_TRUE(lieAt(box.getPlacedData(), "22,4.5:22,7.5:#:16,4.5:20,6.5:26,4.5")) << fill;
    }
    // From its far end: then it hangs beside marks that are still within reach.
    load("20,0:15,3:12,0:#:8,0:5,3:0,0");
    start("Two Points", "Start Point");
    EXPECT_TRUE(lieAt(box.getPlaceBoxCoords(), "22,4.5:42,4.5"));
    EXPECT_TRUE(lieAt({box.getPlacedData().back()}, "2,4.5"));
}

TEST_F(PlacementBox, FitTouchesEverySideOfItsOwnShapeAndStandsUpright) {
    // The triangle doubles its size and fills its shape. The F stays at size 1 because its points
    // 24,4 and 20,10 already lie on opposite sides: from the middle 21,6 they are 3 + 2 and 1 + 4
    // away, and the tips are 5 away.
    const struct {
        const char *pattern, *method, *marks, *placed;
    } cases[] = {
        {"0,5:10,5:5,0", "Triangle", "10,11:20,1:30,11", "10,11:30,11:20,1"},
        // An F in a block on point
        {"0,6:0,0:4,0:0,0:0,3:3,3", "On Point", "21,1:26,6:21,11:16,6", "20,10:20,4:24,4:20,4:20,7:23,7"},
    };
    for (const auto& [pattern, method, marks, placed] : cases) {
        load(pattern);
        start(method, "Fit");
        box.loadPlaceBox(pointsOf(marks));
        EXPECT_TRUE(lieAt(box.getPlacedData(), placed)) << method;
    }
}

TEST_F(PlacementBox, FitTurnsWithABlockOnPointOnceTwoOfItsCornersAreMarked) {
    // How far an F leans, whose outline is no regular one
    const auto lean = [this] {
        const Points placed = box.getPlacedData();
        return MyMath::getAnglePoints(placed.at(1), placed.at(0)) - MyMath::pi / 2;
    };
    const auto mark = [this](std::size_t corner, MyPoint at) { bring(box.getPlaceBoxCoords()[corner], at); };
    for (const char* method : {"On Point", "Cube Side"}) {
        load("0,6:0,0:4,0:0,0:0,3:3,3");
        start(method, "Fit");
        // Copied before any corner is moved; the marks below are measured from here.
        const Points own = box.getPlaceBoxCoords();
        std::vector<double> leans;
        // The same marks once exactly and once 0.05 off, as a hand would set them. The lean may
        // hardly differ between the two, so the choice of how to turn must not flip over on a
        // small error.
        for (const float inexact : {0.0F, 0.05F}) {
            start(method, "Fit");
            EXPECT_NEAR(lean(), 0, 0.001) << method;
            mark(0, own[0]);
            // Only one corner has been marked so far. Touching it again corrects it and must not
            // count as the second corner that makes the pattern turn.
            mark(0, {own[0].x, own[0].y + 0.3F});
            EXPECT_NEAR(lean(), 0, 0.001) << method << " with its first corner corrected";
            mark(0, own[0]);
            for (std::size_t corner = 1; corner < 4; ++corner)
                mark(corner, {own[corner].x + inexact, own[corner].y});
            leans.push_back(lean());
            // A copy keeps the turn it was given, even though its first mark is once more the only
            // one.
            box.copyPlacement();
            mark(0, own[0]);
            EXPECT_NEAR(lean(), leans.back(), 0.001) << method << " copied";
        }
        EXPECT_NEAR(leans[0], leans[1], 0.02) << method;
    }
}

TEST_F(PlacementBox, AFlipMirrorsThePatternBetweenItsTwoMarks) {
    load("0,0:2,3:8,0");
    start("Two Points", "Stretch");
    box.setTouchPointsForTwoPoints({10, 5}, {26, 5});
    EXPECT_TRUE(lieAt(box.getPlacedData(), "10,5:14,8:26,5"));
    box.setEditParm("VFLIP", "FLIP");
    // Mirrored across the line between the marks: the top at 8 is 3 from it and goes to 2. The
    // ends stay on their marks.
    EXPECT_TRUE(lieAt(box.getPlacedData(), "10,5:14,2:26,5"));
    box.setEditParm("HFLIP", "FLIP");
    // Now the ends change places. The tip lay 4 from the left mark and goes to 4 from the right
    // one, at 22.
    EXPECT_TRUE(lieAt(box.getPlacedData(), "26,5:22,2:10,5"));
    // The pair moves on by its own length, from 10 and 26 to 26 and 42. The second move would take
    // the far mark to 58; it stays at the table's edge, so both end up at 42.
    box.moveTwoPoints();
    box.moveTwoPoints();
    EXPECT_TRUE(lieAt(box.getPointsList("DITCH"), "42,5:42,5"));
}

TEST_F(PlacementBox, GivesTheHalvesOfALoopInACellOnlyInDevelopmentMode) {
    // Loads the loop anew on each call, so that the mode in force applies from the reading on. In
    // a cell of 2 by 2 both halves run from the middle of the left side to that of the right, one
    // over y = 2 and the other over y = 0.
    const auto half = [this](const char* which) {
        load("0,0:4,0:4,4:0,4:0,0");
        box.initWithBlock(42, 12);
        box.setBox(pointsOf("0,0:2,2"), "V", false);
        return box.getClosedData(which);
    };
    EXPECT_TRUE(half("TOP").empty());
    developerSettings::state.developmentMode = true;
    EXPECT_TRUE(lieAt(half("TOP"), "0,1:0,2:1,2:2,2:2,1"));
    EXPECT_TRUE(lieAt(half("BTMREV"), "0,1:0,0:1,0:2,0:2,1"));
}

TEST_F(PlacementBox, MarginsNeverLieOutside) {
    // Inside is negative. The 0.5 would lie outside and is held at 0.
    box.setMargins("SET", 0.5F, -0.25F);
    EXPECT_EQ(box.getMargins(), (MyPoint{0, -0.25F}));
    // Moves the vertical margin on by -0.25 to -0.5 and gives the horizontal one the same value.
    box.setMargins("LOCKV", 0, -0.25F);
    EXPECT_EQ(box.getMargins(), (MyPoint{-0.5F, -0.5F}));
    // Added to what is there: -0.5 + 1 is held at 0, and -0.5 + 0.25 leaves -0.25. The box below
    // is therefore moved in by 0.25 at top and bottom only.
    box.setMargins("INCR", 1, 0.25F);
    load("0,0:2,3:8,1");
    box.loadPlaceBox(pointsOf("0,0:4,0:4,2:0,2"));
    EXPECT_TRUE(lieAt(box.getPointsList("MARGINS"), "0,0.25:4,0.25:4,1.75:0,1.75:0,0.25"));
}

// Touch points

TEST_F(PlacementBox, TheFirstTouchCarriesAllPointsAndLaterOnesReshape) {
    struct Step {
        MyPoint touched, carriage;
        const char* points;  // none when the touch takes nothing
    };
    // Each method starts from the same box, 4 by 2 at 0,0, and each touch is given where the step
    // before has left its handle. With Four Points the first touch shifts everything by 6,3. The
    // next pulls along only neighbours that are not marked yet, and a touch out of reach changes
    // nothing. The block touched at 40,1 would run past 42, so it shrinks to 2 by 1 instead of
    // being cut off.
    const struct {
        const char* method;
        std::vector<Step> steps;
    } cases[] = {
        {"Four Points",
         {{{4, 2}, {10, 5}, "6,3:10,3:10,5:6,5"},
          {{6, 3}, {5, 2}, "5,2:10,2:10,5:5,5"},
          {{10, 2}, {11, 1}, "5,2:11,1:10,5:5,5"},
          {{20, 2}, {11, 1}, nullptr}}},
        {"Block",
         {{{4, 0}, {9, 9}, nullptr},
          {{0, 0}, {40, 1}, "40,1:42,1:42,2:40,2"},
          {{40, 1}, {30, 0}, "30,0:42,0:42,2:30,2"},
          {{30, 0}, {42, 2}, "42,2:42,2:42,2:42,2"},  // onto another, which the next touch takes
          {{42, 2}, {40, 5}, "42,2:40,2:40,5:42,5"}}},
        {"Tilted Block",
         {{{2, 0}, {12, 3}, "10,3:14,3:14,5:10,5"},
          {{12, 3}, {12, 8}, "10,2:14,2:14,5:10,5"},
          {{14, 5}, {10, 9}, "12,5:12,9:10,9:10,5"}}},
        {"Point to Point", {{{0, 0}, {9, 9}, nullptr}}},
    };
    load("0,0:2,3:8,1");
    for (const auto& [method, steps] : cases) {
        start(method, "Stretch");
        box.loadPlaceBox(pointsOf("0,0:4,0:4,2:0,2"));
        for (const Step& step : steps) {
            // Kept as text before the touch, for the steps that must not change anything.
            const std::string before = PointListUtils::pointArrayToList(box.getPlaceBoxCoords());
            EXPECT_EQ(bring(step.touched, step.carriage), step.points != nullptr) << method;
            EXPECT_TRUE(lieAt(box.getPlaceBoxCoords(), step.points ? step.points : before)) << method;
        }
    }
}

TEST_F(PlacementBox, ABlockBesideTheLastOneIsMarkedInAnyOrder) {
    const struct {
        const char *method, *last, *next;
    } cases[] = {{"Four Points", "3,1:7,1:7,5:3,5", "3,5:7,5:7,9:3,9"},
                 {"Four Points", "3,1:7,1:7,5:3,5", "7,5:7,1:3,1:3,5"},  // the same one turned
                 {"Block", "3,1:7,5", "3,5:7,9"},
                 {"On Point", "9,1:13,5:9,9:5,5", "17,1:21,5:17,9:13,5"},
                 {"Triangle", "3,9:7,1:11,9", "7,1:11,9:15,1"},
                 {"Tilted Block", "5,1:7,4:3,4", "5,4:7,7:3,7"},
                 {"Tilted Block", "4,3:7,4:3,6", "8,1:11,2:7,4"}};
    load("0,0:2,3:8,1");
    // The places that a finger can take, in the method's own order. They are asked for before
    // every touch, because one mark can move the others.
    const auto handles = [this](const char* method) {
        Points places;
        for (const auto& handle : box.touchPoints().handles(method, "", {}))
            places.push_back(handle.place);
        return places;
    };
    // Every order of marking is tried, 24 of them for four corners. The second round starts from a
    // block that is fully marked, and its first touch has to begin a new one instead of bending
    // the old.
    for (const auto& [method, last, next] : cases) {
        std::vector<std::size_t> order(pointsOf(last).size());
        // Starts sorted, since the loop below ends when the permutations come back to the sorted
        // order.
        std::iota(order.begin(), order.end(), 0U);
        do {
            SCOPED_TRACE(testing::Message() << method << testing::PrintToString(order));
            start(method, "Stretch");
            for (const char* marks : {last, next})
                for (const std::size_t i : order)
                    bring(handles(method)[i], pointsOf(marks)[i]);
            EXPECT_TRUE(lieAt(handles(method), next));
        } while (std::ranges::next_permutation(order).found);
    }
}

TEST_F(PlacementBox, ATiltedBlockStaysBetweenItsThreeMarks) {
    load("0,0:2,3:8,1");
    // After the last permutation this is sorted again, so the second set of marks goes through all
    // six orders as well.
    std::vector<std::size_t> order{0, 1, 2};
    for (const char* marks : {"4,1:12,8:6,8", "8,9:1,5:7,2"}) {
        const Points marked = pointsOf(marks);
        do {
            SCOPED_TRACE(testing::Message() << marks << testing::PrintToString(order));
            start("Tilted Block", "Stretch");
            for (const std::size_t i : order)
                bring(box.touchPoints().handles("Tilted Block", "", {})[i].place, marked[i]);
            // The second and third marks are the corners of the base. The first only gives the
            // line of the opposite side and may lie beyond its ends, so the distance to the
            // unbounded line is measured.
            const Points& p = box.getPlaceBoxCoords();
            EXPECT_TRUE(lieAt({p[2], p[3]}, marked[1].toString() + ':' + marked[2].toString()));
            EXPECT_NEAR(MyMath::distancePointToLineNotBracketed(p[0], p[1], marked[0]), 0, 0.01);
        } while (std::ranges::next_permutation(order).found);
    }
}

TEST_F(PlacementBox, TheSelectedNodeMovesWhereverTheTouchIs) {
    load("0,0:2,3:8,1");
    start("Tilted Block", "Stretch");
    // The node now selected is the lower left corner, at 17,7.5. The touch is at the middle of the
    // upper side, yet that corner is what goes to the carriage at 1,9, and the rest follows by
    // -16,1.5.
    box.setPlacementNode(-1, "");
    box.setPrenloCorner(true);
    bring({21, 4.5F}, {1, 9});
    EXPECT_TRUE(lieAt(box.getPlaceBoxCoords(), "1,6:9,6:9,9:1,9"));
    EXPECT_TRUE(box.isPlaced());

    box.rotatePlacementBox(90);
    EXPECT_NEAR(box.getBoxAngle(), MyMath::pi / 2, 0.001);
    box.rotatePlacementBox(0);
    // The copy is a fresh block in the middle of the table, with the size of the old one, and has
    // yet to be placed.
    box.copyPlacement();
    EXPECT_TRUE(lieAt(box.getPlaceBoxCoords(), "17,4.5:25,4.5:25,7.5:17,7.5"));
    EXPECT_FALSE(box.isPlaced());
}

// Drawing

TEST_F(PlacementBox, DrawsAndMeasuresNoLineAcrossABreak) {
    load("0,0:2,3:8,1");
    start("Block", "Stretch");
    // This makes 420 by 120 pixels, ten to a unit, for the whole table.
    platform::Picture picture(420 * 15, 120 * 15);
    picture.setScale({0, 0, 42, 12});
    const auto colourAt = [&](double x, double y) {
        return picture.pixel(picture.toPixel(x, y).x(), picture.toPixel(x, y).y());
    };
    // The single place at 99,99 stands between two breaks and belongs to no line. It must count
    // neither for the bounds nor for the size, which is 9 - 1 by 12 - 1. An overrun of 0.007 is
    // still within the table, one of 0.02 further down is not.
    box.PlotPattern(picture, pointsOf("1,1:5,1:#:99,99:#:9,1:9,12.007"), {.dotRadius = 0.5F});
    EXPECT_TRUE(box.inBounds());
    EXPECT_TRUE(lieAt({box.getPlacedSize()}, "8,11"));
    EXPECT_EQ(colourAt(3, 1), plotColours::blue);
    EXPECT_EQ(colourAt(7, 1), MyColors::white());
    EXPECT_EQ(colourAt(1, 1), plotColours::green);

    box.plotPlaceBox(picture, 1, "Block", true);
    // A block has a handle at its upper left corner, 17,4.5, and none at the upper right, so a dot
    // may show beside the first only.
    EXPECT_EQ(colourAt(16.5, 4), MyColors::touchPointOFF());
    EXPECT_EQ(colourAt(25.5, 4), MyColors::white());

    box.measurePlaced(pointsOf("1,1:42.02,1"));
    EXPECT_FALSE(box.inBounds());
    box.measurePlaced({});
    EXPECT_EQ(box.getPlacedSize(), MyPoint{});
}

// The other ways to hold a placement

TEST_F(PlacementBox, AShapeBoxGoesOntoMarksAndAxes) {
    ShapeBox shape;
    shape.boxCorners = pointsOf("0,0:10,0:10,5:0,5");
    // The neighbouring corners follow, so the shape stays a rectangle: one takes the new y, the
    // other the new x.
    shape.moveCornerToCarriage(1, {12, -1});
    EXPECT_TRUE(lieAt(shape.boxCorners, "0,-1:12,-1:12,5:0,5"));
    // Three points do not make a box and bring up a message. Four are taken in any order and
    // sorted into upper left, upper right, lower right and lower left.
    shape.lockPoints(pointsOf("9,4:1,1:9,1"));
    EXPECT_EQ(messages.questions.size(), 1U);
    shape.lockPoints(pointsOf("9,4:1,0:9,0:1,4"));
    EXPECT_TRUE(lieAt(shape.boxCorners, "1,0:9,0:9,4:1,4"));
    // The first pair gives the diagonal. The box keeps its proportions of 8 by 4: its sides are
    // now 8,-4 and 2,4, which stand square to each other, the first twice as long.
    shape.placeAxial(pointsOf("0,0:10,0#5,2:5,-3"));
    EXPECT_TRUE(lieAt(shape.boxCorners, "0,0:8,-4:10,0:2,4"));
}

TEST(RadialPlacement, RebuildsItsPointsInAMovedEnvelope) {
    RadialPlacement radial;
    radial.envelopePoints = pointsOf("0,-2:2,0:0,2:-2,0:0,-2");
    radial.loadPattern(pointsOf("1,0.5:#:0,0"));
    // Ties each point to the envelope of that moment, so this has to come before the envelope is
    // replaced. The new one lies around 10,0 and is twice as wide but no higher, so 1,0.5 becomes
    // 10 + 2 and 0.5. The break stays in the count but has no place to give.
    radial.ratioizePattern();
    radial.envelopePoints = pointsOf("10,-2:14,0:10,2:6,0:10,-2");
    EXPECT_TRUE(lieAt({radial.getPoint(0).value(), radial.getPoint(2).value()}, "12,0.5:10,0"));
    EXPECT_FALSE(radial.getPoint(1));
}

}  // namespace
}  // namespace placing
