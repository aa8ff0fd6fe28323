// How patterns reach the plot object.
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "pattern/activeJob.h"
#include "pattern/Flatten.h"
#include "pattern/plot/loadedLines.h"
#include "pattern/plot/plotObject.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Notes what is asked of the floors above, and answers for them.
struct Neighbours : PatternPlacement, DesignZones, ZonedBorderPlace {
    // These are the answers handed back to the plot; a test changes them before the call. The
    // calls are noted in one list, so their order across the three interfaces can be checked.
    std::string method = "Zone", fill, zoning = "OK", answer = "OK*", data, screen;
    std::vector<std::string> calls;

    std::string placementMethod() const override { return method; }
    void setMethods(const std::string& placement, const std::string& filling) override {
        method = placement;
        fill = filling;
    }
    void pointsInit() override { calls.push_back("pointsInit " + method); }
    void unlockZone() override { calls.emplace_back("unlockZone"); }
    void initEndPoints() override { calls.emplace_back("initEndPoints"); }

    std::string makeZones() override {
        // The safe area is noted as it stands at this moment, which shows whether it was set
        // before the zones are made.
        const auto& area = sewingValues::state;
        calls.push_back("makeZones " + MyPoint{area.safeAreaWidth, area.safeAreaHeight}.toString());
        return zoning;
    }
    std::string showZoneManager(float x, float y) override {
        calls.push_back("showZoneManager " + MyPoint{x, y}.toString());
        return answer;
    }
    std::vector<MyPoint> getZoneData(int row, int zone, float x, float y) override {
        calls.push_back("getZoneData " + std::to_string(row) + std::to_string(zone) + ' ' +
                        MyPoint{x, y}.toString());
        return PointListUtils::pointListToArray(data);
    }
    void getPlacementMethod(int zone) override {
        calls.push_back("getPlacementMethod " + std::to_string(zone));
    }
    std::string getZoneScreen() override { return screen; }
    void setDefaultZoneLocks() override { calls.emplace_back("setDefaultZoneLocks"); }

    void setMpoints(std::span<MyPoint>) const override {}
    void ratioizePattern(std::span<const PlotLine> pattern) override {
        calls.push_back("ratioizePattern " + std::to_string(pattern.size()));
    }
};

class Loading : public testing::Test {
  protected:
    Loading() {
        // The states outlive each test, so they are cleared before it as well as after it.
        reset();
        plot.patternPlacement = &above;
        plot.designZones = &above;
        plot.zonedBorderPlace = &above;
    }
    ~Loading() override { reset(); }

    static void reset() {
        sewingValues::state = {};
        activeJob::state = {};
        Flatten::state = {};
    }
    const std::vector<PlotLine>& pattern() const { return plot.aryA.lines; }

    plotObject plot;
    Neighbours above;
};

TEST_F(Loading, aDrawingIsFlattenedAndKeepsItsDots) {
    std::vector<Segment> drawing(3);
    // The line and the arc meet at (3,0) and form one section; the dot of 0.05 inch at (2,9) is
    // the other. The drawing starts at x 5 and ends at x 2, so it does not run from left to right.
    drawing[0].makeSeg(Segment::line, 5, 0, 0, 0, 0, 0, 3, 0, 5);
    drawing[1].makeSeg(Segment::arc, 3, 0, 2, 1, 2, 1, 1, 0, 5);
    drawing[2].makeSeg(Segment::line, 2, 9, 0, 0, 0, 0, 2, 9.05F, 5);
    Flatten::flattenSegments(drawing);
    plot.loadArray();
    EXPECT_EQ(pattern().front(), (PlotLine{5, 0, 3, 0, 0}));
    EXPECT_EQ(pattern().back(), (PlotLine{2, 9, 2, 9.05F, 0}));
    EXPECT_EQ(plot.aryA.info.totalSections(), 2);
    EXPECT_FALSE(plot.patternLeftToRight);
    // Loading also keeps the count in the Flatten state in step with the plot's own lines.
    EXPECT_EQ(Flatten::state.flatLineCount, plot.aryA.count());
    EXPECT_THAT(Flatten::state.flatLines, SizeIs(pattern().size()));

    Flatten::clearFlatLines();
    plot.loadArray();
    EXPECT_THAT(pattern(), IsEmpty());
}

TEST_F(Loading, whatACutLeavesOverGoesWhenItIsShorterThanAStitchOrTwo) {
    // At ten stitches to an inch. The lines of a run meet but for a thousandth of an inch.
    const struct {
        float length;
        // A stitch is 0.1 inch long. Without the option a run shorter than one stitch goes, so
        // 0.08 is removed and 0.1 stays. With it the limit is two stitches: 0.19 goes and 0.21
        // stays.
        bool removesLeftovers, stays;
    } cases[] = {{0.08F, false, false}, {0.1F, false, true}, {0.19F, true, false}, {0.21F, true, true}};
    for (const auto& [length, removesLeftovers, stays] : cases) {
        sewingValues::state.REMOVEFRAGMENTS = removesLeftovers;
        // The run begins on the edge of the box and is measured over both its lines, although they
        // belong to different segments. The third line touches no edge and stays, short as it is.
        std::vector<Flatten::FlatLine> lines = {
            {{4, 0, 4, length / 2}, 1}, {{4.0009F, length / 2, 4.0009F, length}, 2}, {{5, 5, 5.05F, 5}, 3}};
        removeFragments(lines, {0, 0, 10, 10});
        EXPECT_THAT(lines, SizeIs(stays ? 3 : 1)) << length;
        EXPECT_EQ(lines.back().segment, 3);
    }
}

TEST_F(Loading, pointsAreJoinedButForBreaks) {
    // Across the first break the points are only 0.05 apart, so a line joins them; across the
    // second they are far apart and the gap stays.
    const std::vector<MyPoint> points = {{0, 0}, {1, 0},     breakPoint, {1.05F, 0},
                                         {2, 0}, breakPoint, {2.1F, 5},  {3, 5}};
    plot.loadMyPointArray(points);
    EXPECT_THAT(pattern(), ElementsAre(PlotLine{0, 0, 1, 0}, PlotLine{1, 0, 1.05F, 0},
                                       PlotLine{1.05F, 0, 2, 0}, PlotLine{2.1F, 5, 3, 5}));
    EXPECT_EQ(Flatten::state.flatLineCount, 4);
    // With a tolerance of 0.02 the gap of 0.05 stays open as well, which leaves three lines.
    sewingValues::state.GAPTOL = 0.02F;
    plot.loadMyPointArray(points);
    EXPECT_THAT(pattern(), SizeIs(3));

    // An entry that is not a point acts as a break.
    plot.loadPointArray(std::vector<std::string>{"0,0", "1,0", "?", "1,1", "2,1"});
    EXPECT_THAT(pattern(), ElementsAre(PlotLine{0, 0, 1, 0}, PlotLine{1, 1, 2, 1}));

    // A break may stand in place of the separator or as an entry of its own. Loading into c leaves
    // the pattern in a alone.
    for (const char* list : {"0,0:1,0:1,1#2,2:3,3", "0,0:1,0:1,1:#:2,2:3,3"}) {
        plot.loadPointsList("c", list);
        EXPECT_THAT(plot.aryC.lines,
                    ElementsAre(PlotLine{0, 0, 1, 0}, PlotLine{1, 0, 1, 1}, PlotLine{2, 2, 3, 3}));
    }
    EXPECT_THAT(pattern(), SizeIs(2));
    // A single point makes no line, and the count in the Flatten state has to follow.
    plot.loadPointsList("a", "7,7");
    EXPECT_EQ(Flatten::state.flatLineCount, 0);
}

TEST_F(Loading, tooLargeADesignIsCutOff) {
    ScriptedAnswers answers({"OK"});
    std::vector<MyPoint> points(600'000);
    for (std::size_t i = 0; i < points.size(); ++i)
        points[i].x = static_cast<float>(i);
    plot.loadMyPointArray(points);
    EXPECT_THAT(answers.questions, SizeIs(1));
    // The cut keeps 500,000 points, which make one line fewer. That leaves room for just one of
    // the five lines added next.
    EXPECT_THAT(pattern(), SizeIs(499'999));
    for (int i = 0; i < 5; ++i)
        plot.addAarySegment({});
    EXPECT_THAT(pattern(), SizeIs(500'000));
}

TEST_F(Loading, aPatternComesLineByLineToo) {
    // Lines go in between initAary and finishAary, and the sections are there to read once
    // finishAary has run. getAary counts from one, and the fifth value of a line is kept.
    plot.initAary();
    plot.addAarySegment({0, 0, 1, 0, 7});
    plot.addAarySegment({2, 0, 3, 0, 8});
    plot.finishAary();
    EXPECT_EQ(plot.getAary(2), (PlotLine{2, 0, 3, 0, 8}));
    EXPECT_EQ(plot.aryA.info.totalSections(), 2);
}

TEST_F(Loading, anOrdinaryPatternFillsPartOfTheSafeArea) {
    sewingValues::state.safeAreaWidth = 40;
    sewingValues::state.safeAreaHeight = 10;
    // The pattern is centred and enlarged evenly until it fills 0.6 of the safe area's width or
    // height, whichever comes first. 10 by 2 is stopped by the height at 30 by 6, and 20 by 2 by
    // the width at 24 by 2.4. A flat or upright line is sized by its one extent.
    const struct {
        std::vector<MyPoint> points;
        PlotLine line;
    } cases[] = {
        {{{0, 0}, {10, 2}}, {5, 2, 35, 8}},
        {{{0, 0}, {20, 2}}, {8, 3.8F, 32, 6.2F}},
        {{{100, 7}, {110, 7}}, {8, 5, 32, 5}},
        {{{7, 4}, breakPoint, {7, 0}, {7, 4}}, {20, 2, 20, 8}},
    };
    for (const auto& [points, line] : cases) {
        // Starting from another method shows that it is replaced, and that this happens before
        // pointsInit, which notes the method it finds.
        above.method = "Zone Border";
        above.calls.clear();
        EXPECT_TRUE(plot.loadNonZoneData(points));
        ASSERT_THAT(pattern(), SizeIs(1));
        EXPECT_NEAR(MyMath::distancePoints(pattern()[0].start(), line.start()), 0, 0.0001);
        EXPECT_NEAR(MyMath::distancePoints(pattern()[0].end(), line.end()), 0, 0.0001);
        EXPECT_EQ(above.method + above.fill, "Four PointsStretch");
        EXPECT_THAT(above.calls, ElementsAre("pointsInit Four Points"));
    }

    // No points, one point, two equal points or breaks alone have no extent to scale by. Loading
    // then asks one question, fails and leaves the pattern empty.
    for (const auto& points :
         {std::vector<MyPoint>{}, {{3, 3}}, {{3, 3}, {3, 3}}, {breakPoint, breakPoint}}) {
        ScriptedAnswers answers({"OK"});
        EXPECT_FALSE(plot.loadNonZoneData(points));
        EXPECT_THAT(answers.questions, SizeIs(1));
        EXPECT_THAT(pattern(), IsEmpty());
        EXPECT_EQ(Flatten::state.flatLineCount, 0);
    }
}

TEST_F(Loading, aZoneIsReadWithItsOffsets) {
    // The four lines are parted by jumps of different sizes. In a pantograph the wide one after
    // (10,2) stays a gap, the one from (12,5) to (12.1,5.1) gets a joining line, and the 0.0003 at
    // (13,6) is closed by moving the start.
    above.data = "0,0:10,2#10.15,5:12,5#12.1,5.1:13,6#13,6.0003:14,6";
    plot.loadZoneData(1, 2, 3, 4, false);
    EXPECT_THAT(pattern(), SizeIs(4)) << "a pattern that gets its size later keeps its trims";
    activeJob::state.activeJobType = activeJob::pantograph;
    // With the last argument true the offsets given here are passed over and the 3 and 4 of the
    // call before are used again.
    plot.loadZoneData(1, 3, 0, 0, true);
    EXPECT_THAT(pattern(),
                ElementsAre(PlotLine{0, 0, 10, 2}, PlotLine{10.15F, 5, 12, 5}, PlotLine{12, 5, 12.1F, 5.1F},
                            PlotLine{12.1F, 5.1F, 13, 6}, PlotLine{13, 6, 14, 6}));
    EXPECT_EQ(plot.aryA.info.totalSections(), 2);
    EXPECT_THAT(above.calls, ElementsAre("getZoneData 12 3,4", "getZoneData 13 3,4"));

    // For a zoned border the placement method is fetched after the zone data, and the pattern is
    // then passed on with its joining line, five lines in all.
    activeJob::state.activeJobType = activeJob::zonedBottomBorder;
    above.calls.clear();
    plot.loadZoneData(0, 1, 0, 0, false);
    EXPECT_THAT(above.calls, ElementsAre("getZoneData 01 0,0", "getPlacementMethod 1", "ratioizePattern 5"));
}

TEST_F(Loading, anEmptyZoneLeavesNothingToSew) {
    plot.loadPointsList("b", "0,0:10,0");
    plot.stitcheTate("b", false, true);
    EXPECT_GT(plot.getArraySize("stitches"), 0);
    // The zone has no data, so the pattern in b and its stitches must go too; otherwise those of
    // the zone before would be left to sew.
    plot.loadZoneData(0, 0, 0, 0, false);
    EXPECT_EQ(plot.getArraySize("b") + plot.getArraySize("stitches"), 0);
    EXPECT_EQ(plot.aryB.info.totalSections() + plot.stitchAry.info.totalSections(), 0);
    EXPECT_EQ(Flatten::state.flatLineCount, 0);
}

TEST_F(Loading, theZoneManagerDecidesHowToGoOn) {
    // The saved height is put back before the zones are made, which is why makeZones already sees
    // 16.
    sewingValues::state.savedSafeAreaHeight = 16;
    plot.zoneOffsetX = 2;
    // The part before the dash is the placement method, the part after it without the extension
    // the filling.
    above.screen = "Zone - Next Right Top.txt";
    EXPECT_EQ(plot.openZoneManager(), "OK*");
    EXPECT_EQ(plot.getSafeY(), 16);
    EXPECT_EQ(above.method, "Zone");
    EXPECT_EQ(above.fill, "Next Right Top");
    EXPECT_THAT(above.calls, ElementsAre("makeZones 42,16", "showZoneManager 2,0", "setDefaultZoneLocks",
                                         "unlockZone", "initEndPoints"));

    above.screen = "Zone Border - Top Left.txt";
    plot.loadZoneScreen();
    EXPECT_EQ(above.method, "Zone Border");
    EXPECT_EQ(above.fill, "Top Left");

    // Any zoning result to be redone goes straight back to the caller, before the zone manager is
    // shown or a lock is touched.
    above.zoning = "REDO";
    above.calls.clear();
    EXPECT_EQ(plot.openZoneManager(), "REDO");
    EXPECT_THAT(above.calls, ElementsAre("makeZones 42,16"));

    // A plot without neighbours must get through these calls too, with an empty answer from the
    // zone manager.
    plotObject alone;
    EXPECT_EQ(alone.openZoneManager(), "");
    alone.loadZoneScreen();
    alone.loadZoneData(0, 0, 0, 0, false);
}

}  // namespace
