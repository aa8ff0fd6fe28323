/*
 * Checks where placed patterns end up. A pattern is loaded, a method and a fill are chosen, points
 * are captured, and updatePlacement turns them into stitches, whose extents and ends are then
 * compared. The table of pairs drives two broad tests: one holds each pair to its promises for the
 * shipped patterns, the other feeds degenerate shapes to each pair. A table of worked cases gives
 * exact boxes, and the Capture tests look at the captured points alone, without placing.
 */
#include "geometry/lines/perpendiculars.h"
#include "pattern/files/nativeText.h"
#include "pattern/patternPath.h"
#include "platform/paths.h"
#include "sewing/placing/PlacingTest.h"
#include "support/house.h"

#include <QDirIterator>

using rvQuiltTransformations::updatePlacement;

namespace {

using Points = std::vector<MyPoint>;

/// What a pair of methods promises.
enum Promise { startOnFirst = 1, endOnLast = 2, inside = 4, centred = 8, cornerOnFirst = 16, ownSize = 32 };

// Promises are bits joined with |, hence the int. With 0, checkPromises still asks for stitches
// that lie in the safe area.
struct Pair {
    std::string method, fill;
    Points captured;  // button by button
    int promises;
};

// Its middle is (20, 6), the place that the centred promise is checked against.
const Points block{{12, 1}, {28, 1}, {28, 11}, {12, 11}};
const Points tilted{{14, 1}, {26, 2.5}, {25, 10.5}, {13, 9}};
const Points skewed{{13, 1.5}, {27, 1}, {28, 11}, {12, 10.5}};
const Points triangle{{11, 11}, {29, 10.5}, {20.5, 1}};
// In button order, top, left, right, bottom, which does not run round the outline.
const Points onPoint{{20, 1}, {15, 6}, {25, 6}, {20, 11}};
const Points line{{17, 5.5}, {23, 6.5}};

// The first pair must stay One Point with Center, as another test takes pairs[0] to lay down its
// previous pattern at one point.
const Pair pairs[] = {
    {"One Point", "Center", {{20, 6}}, centred | ownSize},
    {"One Point", "Start Point", {{20, 6}}, startOnFirst | ownSize},
    {"One Point", "End Point", {{20, 6}}, endOnLast | ownSize},
    {"One Point", "Block Corner", {{0, 2}}, cornerOnFirst | ownSize},
    {"Two Points", "Start Point", line, startOnFirst},
    {"Two Points", "End Point", line, endOnLast},
    {"Two Points", "Center", line, 0},
    {"Two Points", "Fit", {{19, 5.9F}, {21, 6.1F}}, startOnFirst | endOnLast},
    {"Two Points", "Stretch", line, startOnFirst | endOnLast},
    {"Block", "Center", block, centred | ownSize},
    {"Block", "Fit", block, inside | centred},
    {"Block", "Stretch", block, inside | centred},
    {"Block", "Block Corner", block, centred},
    {"Tilted Block", "Center", tilted, 0},
    {"Tilted Block", "Fit", tilted, inside},
    {"Tilted Block", "Stretch", tilted, inside},
    {"Tilted Block", "Block Corner", tilted, 0},
    {"Four Points", "Center", skewed, ownSize},
    {"Four Points", "Fit", skewed, inside},
    {"Four Points", "Stretch", skewed, inside},
    {"Multi-Point", "Center", block, centred | ownSize},
    {"Multi-Point", "Border Only", block, startOnFirst | endOnLast},
    {"Triangle", "Center", triangle, 0},
    {"Triangle", "Fit", triangle, inside},
    {"Triangle", "Stretch", triangle, inside},
    {"On Point", "Center", onPoint, centred | ownSize},
    {"On Point", "Stretch", onPoint, inside},
    {"Rotate", "Center", {}, 0},
    {"Rotate", "Select Point", {}, 0},
    {"Rotate", "Stretch", {}, 0},
};

/// How far a point lies inside a convex outline that runs either way.
double depthIn(const Points& outline, MyPoint point) {
    // For each side, beside is the signed distance from its line. Inside, the distances are
    // positive for one direction of the outline and negative for the other, so the nearest side is
    // least or -most, and the greater of the two is right. In a square from 0 to 10 the point (3,
    // 5) gives 5, 7, 5, 3 and so 3; the other way round they are negative, and -most is again 3.
    // Outside, at (12, 5), the result is -2. A side must not have zero length, as it is divided
    // by.
    double least = noMinimum, most = -noMinimum;
    for (const PlotLine& side : closedOutline(outline)) {
        const double beside =
            ((side.x2 - side.x1) * (point.y - side.y1) - (side.y2 - side.y1) * (point.x - side.x1)) /
            side.length();
        least = std::min(least, beside);
        most = std::max(most, beside);
    }
    return std::max(least, -most);
}

class Methods : public PlacingTest {
  protected:
    Methods() { plot.destObj = nullptr; }

    void place(const Pair& pair, const Points& captured) {
        choose(pair.method, pair.fill);
        int button = 0;
        for (const MyPoint& point : captured)
            PlacementPoints::shared().addPoint(pair.method, ++button, point.x, point.y);
        TsUtilities::setPlacementPerformed(true);
        updatePlacement();
    }

    bool areInSafeArea() const {
        const auto isIn = [](MyPoint p) {
            return p.x >= -0.001 && p.x <= 42.001 && p.y >= -0.001 && p.y <= 12.001;
        };
        return std::ranges::all_of(stitches,
                                   [&](const PlotLine& s) { return isIn(s.start()) && isIn(s.end()); });
    }

    void checkPromises(const Pair& pair, double margin) {
        ASSERT_FALSE(stitches.empty());
        EXPECT_TRUE(areInSafeArea());
        const sectionInfo& own = plot.aryA.info;
        const sectionInfo& placed = plot.aryB.info;
        // The ends of a closed pattern cannot be drawn apart.
        const bool isClosed = MyMath::distanceCoords(own.xFirst, own.yFirst, own.xLast, own.yLast) < 0.0001;
        // A closed pattern starts and ends in one place, so Two Points with Fit or Stretch cannot
        // put its ends on two marks. Start Point and End Point tie down one end, which a closed
        // pattern can do as well.
        const bool hasEnds = !isClosed || pair.method != "Two Points" || pair.fill.ends_with("Point");
        if (pair.promises & startOnFirst && hasEnds) {
            EXPECT_THAT(first(), IsAt(pair.captured.front().x, pair.captured.front().y));
        }
        if (pair.promises & endOnLast && hasEnds) {
            EXPECT_THAT(last(), IsAt(pair.captured.back().x, pair.captured.back().y));
        }
        if (pair.promises & centred) {
            EXPECT_THAT((MyPoint{placed.XCenter, placed.YCenter}), IsAt(20, 6));
        }
        if (pair.promises & cornerOnFirst) {
            EXPECT_THAT((MyPoint{placed.xMin, placed.yMin}), IsAt(0, 2));
        }
        if (pair.promises & ownSize) {
            EXPECT_THAT((MyPoint{placed.width, placed.height}), IsAt(own.width, own.height));
        }
        if (pair.promises & inside) {
            const Points outline = PlacementPoints::shared().outline(pair.method);
            // The lowest depth of a stitch end must reach the margin, so that nothing crosses it,
            // but stay below margin + 1, so that a pattern shrunk to almost nothing fails too.
            double depth = noMinimum;
            for (const PlotLine& stitch : stitches)
                depth = std::min(depth, depthIn(outline, stitch.end()));
            EXPECT_GT(depth, margin - 0.01);
            EXPECT_LT(depth, margin + 1) << "it is to fill the shape";
        }
    }
};

TEST_F(Methods, keepTheirPromisesForEveryShippedPattern) {
    constexpr float margin = 0.5F;
    settings.patternMarginWidth = settings.patternMarginHeight = margin;
    sewingValues::state.setStitchesPerInch(6);
    int count = 0;
    QDirIterator files(house::sourceFolder() + QStringLiteral("/resources/Patterns"),
                       {QStringLiteral("*.kpf")}, QDir::Files, QDirIterator::Subdirectories);
    for (; files.hasNext(); ++count) {
        const std::string file = platform::programPath(files.next());
        if (file.find(R"(\Templates\)") != std::string::npos) continue;  // these have guide lines only
        plot.loadNonZoneData(patternPath(nativeText::readFile(file, nativeText::patternFormat).segments));
        // Four inches at most, so that it stays in the safe area however it is turned.
        const float scale = 4 / std::max(plot.aryA.info.width, plot.aryA.info.height);
        Points path = linesToPath(plot.aryA.lines);
        for (MyPoint& point : path)
            point = {21 + (point.x - 21) * scale, 6 + (point.y - 6) * scale};
        load(path);
        for (const Pair& pair : pairs) {
            SCOPED_TRACE(file + ": " + pair.method + ", " + pair.fill);
            place(pair, pair.captured);
            checkPromises(pair, margin);
        }
    }
    // With no patterns found, the loop would pass without checking a thing.
    EXPECT_GE(count, 24);
}

TEST_F(Methods, neverLeaveThePreviousPatternWhateverTheyAreGiven) {
    // A proper block, then four equal points, four on one line, a crossed outline, one that runs
    // the other way, and one too small for the margins of 1.
    const Points corners[] = {block,
                              {{5, 5}, {5, 5}, {5, 5}, {5, 5}},
                              {{5, 5}, {7, 5}, {9, 5}, {11, 5}},
                              {{5, 2}, {15, 8}, {15, 2}, {5, 8}},
                              {{15, 2}, {5, 2}, {5, 8}, {15, 8}},
                              {{0, 0}, {0.5, 0}, {0.5, 0.5}, {0, 0.5}}};
    // From nothing at all through a single point, flat and upright lines and a line sewn there and
    // back, to a plain corner. Several have no width, height or distance between their ends, so a
    // scale cannot simply be divided out.
    const Points patterns[] = {
        {}, {{3, 3}}, {{3, 3}, {7, 3}}, {{3, 3}, {3, 5}}, {{3, 3}, {5, 5}, {3, 3}}, {{3, 3}, {7, 3}, {5, 5}}};
    settings.patternMarginWidth = settings.patternMarginHeight = 1;
    settings.ditchMarginWidth = settings.ditchMarginHeight = 1;
    for (const Pair& pair : pairs) {
        for (const Points& captured : corners) {
            for (const Points& pattern : patterns) {
                SCOPED_TRACE(pair.method + ", " + pair.fill + ": " +
                             PointListUtils::pointArrayToList(pattern) + " into " +
                             PointListUtils::pointArrayToList(captured));
                load("39,1:40,1:40,2");
                // Lays stitches at the far right first. If a placement gave up without clearing
                // them, the comparison below would find them unchanged.
                place(pairs[0], {{40, 2}});
                const auto previous = stitches;
                load(pattern);
                // Takes as many corners as the pair has points in the table: one for One Point,
                // none for Rotate.
                place(pair, {captured.begin(), captured.begin() + std::ssize(pair.captured)});
                EXPECT_NE(stitches, previous);
                EXPECT_TRUE(areInSafeArea());
                EXPECT_TRUE(pattern.size() > 1 || stitches.empty());
            }
        }
    }
}

TEST_F(Methods, placeAsTheQuilterExpects) {
    // In the first case the marks are 8 apart, so the pattern's length of 4 doubles. Stretch
    // leaves its height of 1, and turned downwards it bulges to the left: x 9 to 10. Fit in the
    // second case doubles the height of 2 as well, hence x 6 to 10.
    const struct {
        Pair pair;
        const char* pattern;
        // Block with Fit between (2, 2) and (12, 8) and a margin of 1 has 8 by 4 left. A pattern
        // of 4 by 4 keeps its size there and sits in the middle, 5,3 to 9,7.
        float margin;
        // Where the block is 1.5 wide, two margins of 1 do not fit, so the pattern gets the full
        // width, 2 to 3.5, while the height still loses its margins, 3 to 7.
        const char* box;
        // Where sewing begins. The extents alone would not tell a mirrored placement from the
        // right one.
        MyPoint start;
    } cases[] = {
        {{"Two Points", "Stretch", {{10, 2}, {10, 10}}, 0}, "0,0:2,1:4,0", 0, "9,2:10,10", {10, 2}},
        {{"Two Points", "Fit", {{10, 2}, {10, 10}}, 0}, "0,0:2,2:4,0", 0, "6,2:10,10", {10, 2}},
        {{"Two Points", "Stretch", {{10, 6}, {18, 6}}, 0}, "0,0:4,0:4,2:0,0", 0, "10,5:18,7", {10, 5}},
        // Letters, and a vine whose leaf is sewn first
        {{"Two Points", "Fit", {{10, 6}, {18, 6}}, 0},
         "0,0:1,0:1,2:0,0:#:3,1:4,1:4,2:3,1",
         0,
         "10,4:18,8",
         {10, 4}},
        {{"Two Points", "Fit", {{10, 6}, {18, 6}}, 0}, "1,0:2,1:#:4,0:2,2:0,0", 0, "10,6:18,10", {12, 6}},
        {{"Block", "Fit", {{2, 2}, {12, 2}, {12, 8}}, 0}, "0,0:4,0:4,4", 1, "5,3:9,7", {5, 3}},
        {{"Block", "Fit", {{2, 2}, {12, 2}, {12, 8}}, 0}, "1,0:1,2", 1, "7,3:7,7", {7, 3}},
        {{"Block", "Stretch", {{2, 2}, {12, 2}, {12, 8}}, 0}, "0,0:4,0:4,4", 1, "3,3:11,7", {3, 3}},
        // Margins that leave no room do not mirror the pattern.
        {{"Block", "Stretch", {{2, 2}, {3.5, 2}, {3.5, 8}}, 0}, "0,0:4,0:4,4", 1, "2,3:3.5,7", {2, 3}},
        {{"Four Points", "Stretch", {{2, 2}, {3.5, 2}, {3.5, 8}, {2, 8}}, 0},
         "0,0:4,0:4,4",
         1,
         "2,3:3.5,7",
         {2, 3}},
        // A wedge, one whose tip the margins use up, and a triangle with a mark on its side.
        {{"Four Points", "Stretch", {{10, 4.55F}, {18, 3}, {18, 7}, {10, 5.45F}}, 0},
         "0,0:4,0:4,4:0,4",
         0.5F,
         "10.5,3.61:17.5,6.39",
         {10.5F, 4.9625F}},
        {{"Four Points", "Stretch", {{10, 4.95F}, {18, 3}, {18, 7}, {10, 5.05F}}, 0},
         "0,0:4,0:4,4:0,4",
         0.5F,
         "11.91,3.64:17.5,6.36",
         {11.9062F, 5}},
        {{"Four Points", "Stretch", {{7, 2}, {12, 10}, {7, 10.01F}, {2, 10}}, 0},
         "0,0:4,0:4,4:0,4",
         0.5F,
         "2.9,2.94:11.1,9.51",
         {7, 2.9434F}},
        {{"Four Points", "Stretch", {{12, 2}, {2, 2}, {2, 8}, {12, 8}}, 0},
         "0,0:4,0:4,4",
         0,
         "2,2:12,8",
         {12, 2}},
        {{"Four Points", "Fit", {{0, 0}, {10, 0}, {10, 10}, {0, 10}}, 0},
         "0,0:4,0:4,2",
         1,
         "1,3:9,7",
         {1, 3}},
        // A strip whose end is not square.
        {{"Four Points", "Fit", {{5, 0.5}, {7, 0.5}, {7, 10.75}, {5, 10.25}}, 0},
         "0,0:2,0:2,0.0001",
         0,
         "5,5.38:7,5.63",
         {5, 5.375}},
        // A line lies in the middle.
        {{"Four Points", "Stretch", {{2, 2}, {12, 2}, {12, 8}, {2, 8}}, 0}, "0,0:4,0", 1, "3,5:11,5", {3, 5}},
        // More points on one side do not draw it there.
        {{"Multi-Point", "Center", {{2, 2}, {2, 4}, {2, 5}, {2, 6}, {2, 8}, {12, 8}, {12, 2}}, 0},
         "0,0:4,0:4,2",
         0,
         "5,4:9,6",
         {5, 4}},
        {{"Triangle", "Fit", {{2, 10}, {12, 10}, {7, 0}}, 0}, "0,1:1,1:0.5,0", 0, "2,0:12,10", {2, 10}},
        {{"On Point", "Stretch", onPoint, 0}, "2,0:4,2:2,4:0,2", 0, "15,1:25,11", {20, 1}},
        {{"On Point", "Stretch", onPoint, 0}, "4,2:2,4:0,2:2,0", 0, "15,1:25,11", {25, 6}},
        {{"Triangle", "Stretch", {{2, 10}, {12, 10}, {7, 2}}, 0}, "0,2:2,0:4,2", 0, "2,2:12,10", {2, 10}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        settings.patternMarginWidth = settings.patternMarginHeight = c.margin;
        load(c.pattern);
        place(c.pair, c.pair.captured);
        EXPECT_EQ(MyPoint::makeString(plot.aryB.info.xMin, plot.aryB.info.yMin, 2) + ':' +
                      MyPoint::makeString(plot.aryB.info.xMax, plot.aryB.info.yMax, 2),
                  c.box);
        EXPECT_THAT(first(), IsAt(c.start.x, c.start.y));
    }
}

TEST_F(Methods, leaveSeveralLinesInTheirPlaceWhenTheirOrderChanges) {
    for (const char* fill : {"Start Point", "End Point", "Fit"}) {
        SCOPED_TRACE(fill);
        load("0,0:4,2:8,0:#:2,1:3,3");
        place({"Two Points", fill, {}, 0}, {{12, 4}, {18, 7}});
        const std::string before = box();
        // The same two lines in the other order, so the pattern now starts at (2, 1) and ends at
        // (8, 0) instead of (0, 0) and (3, 3). The old marks would take hold of the wrong points
        // and shift it; cornersForOrder gives marks that leave the lines where they are.
        SegmentArray ordered{pathToLines(PointListUtils::pointListToArray("2,1:3,3:#:0,0:4,2:8,0")), {}};
        ordered.analyzeSections();
        const auto corners = rvQuiltTransformations::cornersForOrder(ordered);
        ASSERT_TRUE(corners);
        plot.aryA = ordered;
        PlacementPoints::shared().setPlacementCoordinates(*corners);
        updatePlacement();
        EXPECT_EQ(box(), before);
    }
}

TEST_F(Methods, aQuarterTurnSwapsWidthAndHeight) {
    load("16,3:26,3:26,9");
    choose("Rotate", "Center");
    // Straight below the middle (21, 6), a quarter turn: 10 by 6 becomes 6 by 10, so x runs from
    // 18 to 24 and y from 1 to 11.
    RotatePlacing::shared().doPlaceRotate("rotate pattern", "21,11");
    updatePlacement();
    EXPECT_EQ(box(), "18,1:24,11");
}

TEST_F(Methods, startWithThePatternInSight) {
    load("2,3:8,3:8,7");
    choose("One Point", "Block Corner");
    // Nothing has been captured; the starting points put the 6 by 4 pattern in the middle of the
    // area, 18,4 to 24,8. A new pattern is centred without another choose: 10 by 8 gives 16,2 to
    // 26,10.
    updatePlacement();
    EXPECT_TRUE(TsUtilities::isPlacementPerformed());
    EXPECT_EQ(box(), "18,4:24,8");
    load("0,0:10,0:10,8");  // another size of it
    updatePlacement();
    EXPECT_EQ(box(), "16,2:26,10");
    load("2,7:5,7:5,3:2,7:#:6,3:8,3:8,7:6,3");  // letters
    for (const char* fill : {"Fit", "End Point"}) {
        choose("Two Points", fill);
        updatePlacement();
        EXPECT_EQ(box(), "2,3:8,7") << fill;
        EXPECT_THAT(first(), IsAt(2, 7)) << fill;
    }
    load("2,3:8,3:8,7");
    choose("On Point", "Stretch");
    updatePlacement();
    EXPECT_EQ(PlacementPoints::shared().getPlacementPoints(), "21,3:24,6:21,9:18,6");
    choose("Triangle", "Stretch");
    const Points corners = PlacementPoints::shared().outline("Triangle");
    EXPECT_THAT((MyPoint{(corners[0].x + corners[1].x + corners[2].x) / 3,
                         (corners[0].y + corners[1].y + corners[2].y) / 3}),
                IsAt(21, 6));

    activeJob::state.activeJobType = activeJob::placementScreen;
    // A job from the placement screen brings its three marks along, and the pattern stays at its
    // loaded coordinates.
    handOver::state.placedBoxCoords = "1,1:9,1:5,9";
    choose("Brevant", "Fixed");
    updatePlacement();
    EXPECT_EQ(box(), "2,3:8,7");
    EXPECT_EQ(PlacementPoints::shared().placementPointCount, 3);
}

class Capture : public PlacingTest {
  protected:
    PlacementPoints& points = PlacementPoints::shared();
};

TEST_F(Capture, fillsTheSlotsOfItsMethod) {
    // The slots are the four points after the press. Block keeps the corner opposite the pressed
    // one: button 1 at (2, 3) leaves (10, 8) and gives 2,3:10,3:10,8:2,8. Points may not coincide,
    // so in Four Points slot 2 gives way by 0.05 on each axis to the new (10, 0).
    const struct {
        const char* method;
        int button;
        MyPoint place;
        const char* slots;
    } cases[] = {{"Block", 1, {2, 3}, "2,3:10,3:10,8:2,8"},
                 {"Block", 4, {2, 3}, "2,0:10,0:10,3:2,3"},
                 {"On Point", 2, {2, 3}, "0,0:10,0:10,8:2,3"},
                 {"Four Points", 1, {10, 0}, "10,0:10.05,-0.05:10,8:0,8"},
                 {"Tilted Block", 2, {4, 2}, "4,2:4.05,1.95:10,8:0,8"},
                 {"One Point", 1, {0, 0}, "0,0:0,0:10,8:0,8"},
                 {"One Point", 2, {1, 1}, "0,0:10,6:10,8:0,8"},
                 {"Zone", 1, {1, 1}, "0,0:10,0:10,8:0,8"}};
    // One Point's button 2 does not take the captured place: the 6 in its second slot is twice
    // this value.
    handOver::state.designBlockHalfHeight = 3;
    for (const auto& c : cases) {
        points.setPlacementCoordinates({{{0, 0}, {10, 0}, {10, 8}, {0, 8}}});
        points.addPoint(c.method, c.button, c.place.x, c.place.y);
        EXPECT_EQ(points.getPlacementPoints(), c.slots) << c.method << c.button;
    }
}

TEST_F(Capture, anOutlineGrowsWithoutLimitAndClosesOnce) {
    choose("Multi-Point", "Center");
    for (int i = 0; i < 1200; ++i)
        points.addPoint("Multi-Point", 1, static_cast<float>(i), 2);
    // The same place as the last point, so it is set 0.05 aside and becomes point 1201.
    points.addPoint("Multi-Point", 1, 1199, 2);
    EXPECT_THAT(points.slot(1201), IsAt(1199.05, 2));
    points.closeMultiPoints();
    points.closeMultiPoints();
    // 1201 points make 1200 sides and one closing side; the second closing added nothing.
    EXPECT_EQ(points.convertPointsToBorder("Multi-Point"), 1201);
    EXPECT_THAT(plot.border1Ary.lines.back().end(), IsAt(0, 2));
    // Takes back the closing first, so the point at 1199.05 still counts in the width.
    points.removePoint();
    EXPECT_FALSE(points.pointsClosed);
    EXPECT_NEAR(points.getDitchDims("Multi-Point")->width, 1199.05, 0.01);
}

TEST_F(Capture, theNextSliceFollowsTheOneThatWasPlaced) {
    points.setPlacementCoordinates({{{100, 50}, {110, 50}, {110, 60}, {100, 60}}});
    // The first box is the slice already placed, the second the one after it. That lies 10 lower,
    // so the placed corners move down by 10.
    points.getNextPlacementBorder({0, 0, 10, 10}, {0, 10, 10, 20});
    EXPECT_EQ(points.getPlacementPoints(), "100,60:110,60:110,70:100,70");
}

}  // namespace
