/*
 * Checks how a pattern is wrapped in a border shape, mapped from there into a target border, cut
 * by path length and read back as lines or single points. The tests load settings and a pattern,
 * set the border to place into and compare the result with point lists, where "#" parts the
 * sections of a path. Further tests cover the classes beside it: how a pattern joins its
 * neighbours, where the notch of a corner border falls, and how settings are read from a file.
 */
#include "placement/polygon/PolygonPlacement.h"

#include "geometry/lines/angles.h"
#include "geometry/shapes/insetPolygon.h"
#include "placement/polygon/CornerEnvelope.h"
#include "placement/polygon/paths.h"
#include "support/installFolder.h"

#include <chrono>

namespace {

constexpr std::string_view square = "0,0:4,0:4,4:0,4";

PolygonPlacement loaded(std::string_view pattern, PolygonSettings settings = {"box"}) {
    PolygonPlacement placement;
    placement.setSettings(std::move(settings));
    placement.loadPointAry(pathOf(pattern));
    return placement;
}

// Placed so that the pattern lies where it was.
PolygonPlacement inItsOwnBox(std::string_view pattern) {
    // The target is 10 x 4 with its corner at 0,0. A pattern that fills exactly this box is mapped
    // onto itself, so the tests can give their expected points in the pattern's own coordinates.
    auto placement = loaded(pattern);
    placement.setPlaceBorder(pathOf("0,0:10,0:10,4:0,4"));
    placement.createPatternMargin();
    return placement;
}

}  // namespace

// Borders are expected around the centre of the pattern's bounding box, divided by its longer
// side: 8,4:12,6 is 4 x 2 and gives ±0.5 by ±0.25. A line without width still gets a box 0.5 wide.
// For numbered shapes, the first flag puts the corners at 0.5 from the centre; without it the
// sides touch that circle, so the corners of "4" lie at 0.7071. The second flag lays the shape on
// a side.
TEST(PolygonPlacement, BuildsEveryShapeAroundThePattern) {
    const struct {
        PolygonSettings settings;
        std::string_view pattern, border;
    } cases[] = {
        {{"BOX"}, "8,4:12,6", "-0.5,-0.25:0.5,-0.25:0.5,0.25:-0.5,0.25"},
        {{"box"}, "3,0:3,2", "-0.25,-0.5:0.25,-0.5:0.25,0.5:-0.25,0.5"},
        {{"right triangle"}, square, "0,-1:1.5,0.5:-1.5,0.5"},
        {{"right triangle"}, "-1,2:0,-2:1,2", "0,-0.5:1,0.5:-1,0.5"},
        {{"on point"}, square, "0,-1:1,0:0,1:-1,0"},
        {{"on point"}, "0,4:2,0:4,4", "0,-0.5:0.75,0.25:0,1:-0.75,0.25"},
        {{"4"}, "0,0:2,0", "0,-0.7071:0.7071,0:0,0.7071:-0.7071,0"},
        {{"4", false, true}, "0,0:2,0", "-0.5,-0.5:0.5,-0.5:0.5,0.5:-0.5,0.5"},
        {{"3", true, false}, "0,0:2,0", "0,-0.5:0.433,0.25:-0.433,0.25"},
        {{"corner"}, "0,4:1,4:1,1:4,1:4,0", "-0.5,-0.5:0.5,-0.5:0.5,-0.25:-0.25,-0.25:-0.25,0.5:-0.5,0.5"},
    };
    for (const auto& [settings, pattern, border] : cases)
        EXPECT_TRUE(runsThrough(loaded(pattern, settings).getNormalBorderPoints(), border))
            << settings.borderSides;
}

TEST(PolygonPlacement, EveryShapeMappedOntoItselfKeepsThePattern) {
    for (const auto* shape : {"box", "right triangle", "on point", "corner", "circle", "star", "5", "8"}) {
        auto placement = loaded("5,0:5,10#5,5:4,4.5:6,5.5:4.2,6", {shape});
        const auto placed = placement.transformPoints();
        // Two points, the break between the sections and four more points make 7 entries. The loop
        // below indexes them, so a wrong size has to stop the test.
        ASSERT_EQ(placed.size(), 7U) << shape;
        // The lower end of the upright line lies between two points of the star.
        for (std::size_t i = 2; i < placed.size(); ++i)
            EXPECT_LT(MyMath::distancePoints(placed[i], placement.pattern().points()[i]), 0.001)
                << shape << i;
    }
}

TEST(PolygonPlacement, OnPointStaysInsideItsMarginWhicheverWayTheCornersRun) {
    PolygonPlacement placement;
    placement.setBorderSides("on point");
    placement.serializeSegments(linesOf("2,0:4,2:2,4:0,2#2,2:3,2#3.005,2:1.5,1"));
    placement.margin = 0.25;
    for (const auto* corners : {"21,3:24,6:21,9:18,6", "21,3:18,6:21,9:24,6", "20,1:30,5:22,9:17,7"}) {
        placement.setPlaceBorder(pathOf(corners));
        std::vector<PlotLine> lines;
        placement.getTransformedPattern(lines);
        ASSERT_EQ(lines.size(), 5U);
        EXPECT_NE(lines[2].end(), lines[3].start());
        EXPECT_EQ(lines[3].end(), lines[4].start());
        EXPECT_EQ(lines[4].colour, 5);
        EXPECT_EQ(lines[0].start(), placement.getMarginPoints()[0]);
        // Slightly less than the margin of 0.25, so that points lying on the margin itself are not
        // lost to rounding.
        const auto room = MyMath::insetPolygon(pathOf(corners), 0.249);
        for (const PlotLine& line : lines)
            EXPECT_TRUE(MyMath::pointInPolygon(room, line.end())) << corners;
    }
}

TEST(PolygonPlacement, MapsNothingRatherThanThePreviousPattern) {
    const auto givesNothing = [](PolygonPlacement& placement, std::string_view border) {
        placement.setPlaceBorder(pathOf(border));
        // Starts with two lines in it, to show that the output is emptied even when nothing can be
        // mapped.
        std::vector<PlotLine> lines(2);
        placement.getTransformedPattern(lines);
        return lines.empty() && placement.truncateAndTransformPoints(0, 0).empty() &&
               isPenUp(placement.getSinglePlacedPointTruncated("LAST", pathOf(border), 5, 5));
    };
    for (const auto* pattern : {"", "1,1:1,1", "1,1:1,1#2,2:2,2"}) {
        // A good pattern is loaded first, so anything left over from it would show up in the
        // results.
        auto placement = loaded(square);
        placement.serializeSegments(linesOf(pattern));
        EXPECT_TRUE(givesNothing(placement, square)) << pattern;
        EXPECT_EQ(placement.pattern().patternType(true), "BLOCK");
    }
    auto placement = loaded(square);
    // Three corners do not fit a box. Nothing is expected after the change to "3" sides either,
    // nor for the name "hexagon", which is no known shape.
    EXPECT_TRUE(givesNothing(placement, "0,0:4,0:4,4"));
    placement.setBorderSides("3");
    EXPECT_TRUE(givesNothing(placement, "0,0:4,0:4,4"));
    placement = loaded(square, {"hexagon"});
    EXPECT_TRUE(givesNothing(placement, square));
}

// Start and end are percentages of the drawn length, cut from either end. In the second case each
// leg is half the path, so 10 cuts a fifth of the first leg (1,0.8) and 75 leaves a quarter of the
// path (2.5,2). 500 and -3 count as 100 and 0. The jump between sections has no length: two lines
// of 10 make 20, and 10 percent is 2.
TEST(PolygonPlacement, CutsByPathLength) {
    const struct {
        std::string_view pattern;
        double start, end;
        std::string_view kept;
    } cases[] = {
        {"0,0:5,4:10,0", 0, 0, "0,0:5,4:10,0"},
        {"0,0:5,4:10,0", 10, 75, "1,0.8:2.5,2"},
        {"0,0:5,4:10,0", 50, 50, "5,4:5,4"},
        {"0,0:5,4:10,0", 500, -3, "10,0:10,0"},
        {"0,0:0,0:5,4:5,4:10,0", 25, 25, "2.5,2:5,4:5,4:7.5,2"},
        {"0,0:10,0#0,4:10,4", 10, 10, "2,0:10,0#0,4:8,4"},
        {"0,0:10,0#0,4:10,4", 50, 0, "0,4:10,4"},
        {"0,0:10,0#0,4:10,4", 0, 50, "0,0:10,0"},
    };
    for (const auto& [pattern, start, end, kept] : cases)
        EXPECT_TRUE(runsThrough(inItsOwnBox(pattern).truncateAndTransformPoints(start, end), kept));
}

TEST(PolygonPlacement, GivesTheCutOffPiecesAndSinglePoints) {
    // Four equal legs of 25 percent each: 30 ends a fifth of the way down the second leg, at
    // 3,3.2, and 10 from the end lies two fifths up the last, at 9,1.6.
    auto placement = inItsOwnBox("0,0:2.5,4:5,0:7.5,4:10,0");
    EXPECT_TRUE(runsThrough(placement.getStartTruncPoints(30), "0,0:2.5,4:3,3.2"));
    EXPECT_TRUE(runsThrough(placement.getEndTruncPoints(10), "9,1.6:10,0"));
    EXPECT_TRUE(runsThrough(placement.truncAndTransGapPoints(30, 10), "3,3.2:5,0:7.5,4:9,1.6"));
    EXPECT_TRUE(runsThrough(placement.truncAndTransGapPoints(100, 100), "10,0:10,0:10,0:10,0"));

    // These corners turn x into 10 - x, so the cut points 3,3.2 and 9,1.6 come out as 7,3.2 and
    // 1,1.6.
    const auto mirrored = pathOf("10,0:0,0:0,4:10,4");
    std::vector<MyPoint> whole, cut;
    for (const auto* which : {"1", "2", "NEXTTOLAST", "LAST"}) {
        whole.push_back(placement.getSinglePlacedPoint(which, mirrored));
        cut.push_back(placement.getSinglePlacedPointTruncated(which, mirrored, 30, 10));
    }
    EXPECT_TRUE(runsThrough(whole, "10,0:7.5,4:2.5,4:0,0"));
    EXPECT_TRUE(runsThrough(cut, "7,3.2:5,0:2.5,4:1,1.6"));
    // The pattern has five points, so a sixth is answered with a pen-up point.
    EXPECT_TRUE(isPenUp(placement.getSinglePlacedPoint("6", mirrored)));
}

TEST(PolygonPlacement, GivesListedSidesTheirOwnMargins) {
    const auto block = pathOf("0,0:4,0:4,2:0,2");
    // The first group of the list, sides 1 and 3, gets 0.5 and the second group gets 1. Side 2
    // thus moves from x = 4 to 3, side 4 is in no group and stays at x = 0, and the 9 has no side
    // to apply to.
    EXPECT_TRUE(runsThrough(PolygonPlacement::createPolyMargins(block, 0.5, 1, "1,3:2,9"),
                            "0,0.5:3,0.5:3,1.5:0,1.5"));
}

TEST(NormalPattern, TellsHowAPatternJoins) {
    const struct {
        std::string_view pattern, plain, mitered;
    } cases[] = {{"0,0:5,2#5,1:10,0", "STANDARD", "STANDARD"},
                 {"0,0:1,3:10,0", "STANDARD", "CANTELEVERED"},
                 {"0,0:12,1:10,0", "CANTELEVERED", "CANTELEVERED"},
                 {"0,0:10,1:0.5,2", "BLOCK", "BLOCK"}};
    for (const auto& [points, plain, mitered] : cases) {
        const NormalPattern pattern(pathOf(points));
        EXPECT_EQ(pattern.patternType(false), plain) << points;
        EXPECT_EQ(pattern.patternType(true), mitered) << points;
    }
    // The box is 10 x 4. The start is measured by height, 1 of 4, but the corner's end by width, 8
    // of 10.
    const NormalPattern pattern(pathOf("0,1:1,4:10,0:8,3"));
    EXPECT_NEAR(pattern.getStartYfromBasePercentage(), 0.25, 1e-6);
    EXPECT_NEAR(pattern.getEndYfromBasePercentage(), 0.75, 1e-6);
    EXPECT_NEAR(pattern.getCornerEndPointPercents().start, 0.25, 1e-6);
    EXPECT_NEAR(pattern.getCornerEndPointPercents().end, 0.8, 1e-6);
    // Centred on 5,2 and divided by 10, the points 1,4 and 8,3 become left and right. The flipped
    // pair is 0,1 and 10,0 treated likewise, with y negated.
    const auto [left, right, flippedLeft, flippedRight] = pattern.getMiterPoints();
    EXPECT_TRUE(
        runsThrough(std::array{left, right, flippedLeft, flippedRight}, "-0.4,0.2:0.3,0.1:-0.5,0.1:0.5,0.2"));
}

TEST(CornerEnvelope, TakesTheNotchThatLeavesOutMost) {
    // A slim upright leg and a level one whose peak lies above the diagonal's notch.
    const CornerEnvelope envelope(pathOf("-5,5:-4,5:-4,-5:2,-5:3,-1:4,-3:5,-4"));
    EXPECT_EQ(envelope.yMaxList(), (std::vector{1, 4, 6}));
    // Measured to the box's corner 5,5, the rectangles beyond these notches are 36, 9, 54 and 0 in
    // size, so -4,-1 leaves out most. It joins the x of entry 1 to the y of entry 4.
    EXPECT_TRUE(runsThrough(envelope.getCornerNotches(), "-1,-1:4,-4:-4,-1:-5,5"));
    EXPECT_EQ(envelope.getMaxNotch(), (MyPoint{-4, -1}));

    // The fourth point outdoes both peaks, but is itself the last of the list.
    EXPECT_EQ(CornerEnvelope(pathOf("-2,-2:-1,0:0,-2:2,2")).yMaxList(), std::vector{3});
    // The first point outdoes both too, and takes only the last.
    EXPECT_EQ(CornerEnvelope(pathOf("2,2:-2,-2:-1,0:0,-2")).yMaxList(), std::vector{2});
    EXPECT_EQ(CornerEnvelope(pathOf("-1,0:1,0")).getMaxNotch(), (MyPoint{1, 0}));
}

// The first point of each step stands 1000 above the second, and the steps fall by 1, so there are
// 40,000 separate peaks in 80,000 points. The wide time limit is there to catch work that grows
// far too fast with the number of peaks.
TEST(CornerEnvelope, TakesAStaircaseOfPeaksInItsStride) {
    std::vector<MyPoint> stairs;
    for (int step = 0; step < 40'000; ++step) {
        const auto x = static_cast<float>(step);
        stairs.insert(stairs.end(), {{x, 40'000 - x}, {x + 0.5F, 39'000 - x}});
    }
    const auto start = std::chrono::steady_clock::now();
    const CornerEnvelope envelope(stairs);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20));
    EXPECT_GT(envelope.getCornerNotches().size(), 39'000U);
}

TEST(PolygonSettings, AreMadeAtFirstAndSurviveDamage) {
    const TemporaryInstallFolder folder;
    EXPECT_EQ(PolygonSettings::read("rvPoly.txt").borderSides, "Box");  // where it cannot be written

    constexpr auto file = R"(supt\Preferences\rvPoly.txt)";
    // Once the file exists, reading it fills in the defaults.
    folder.add(file);
    PolygonSettings::read("rvPoly.txt");
    EXPECT_EQ(folder.read(file),
              "<SIDES>Box</SIDES>\r\n<CIRCLEFLAG>TRUE</CIRCLEFLAG>\r\n<BASEFLAG>TRUE</BASEFLAG>\r\n");

    // "yes" counts as true, while a missing BASEFLAG gives false, although the defaults written
    // above have TRUE.
    folder.add(file, "<SIDES>7</SIDES><CIRCLEFLAG>yes</CIRCLEFLAG>");
    PolygonPlacement placement;
    placement.readPolyPlace("rvPoly.txt");
    EXPECT_EQ(placement.borderSidesNum(), 7);
    EXPECT_TRUE(placement.settings().innerCircleFlag);
    EXPECT_FALSE(placement.settings().flatBaseFlag);
    EXPECT_EQ(PolygonSettings::toObject("<SIDES>30000</SIDES>").borderSides, "Box");
}
