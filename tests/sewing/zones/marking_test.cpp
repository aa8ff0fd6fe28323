/*
 * Checks that marks stitched for one zone place the next one rightly, on a simulated carriage. The
 * long test places a zone by two recorded points, compares its lines with the design and finishes
 * it; the dialog hook then stitches the marks and records them in quilt coordinates for the next
 * pass. The other tests take single steps of this: a stop, a mark outside the area, the move to
 * the anchor, borders and the shape of a mark.
 */
#include "carriage/control/motors.h"
#include "geometry/points/mathBasics.h"
#include "machines/MachineUniqueHandler.h"
#include "pattern/files/OlvendPattern.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/zones/markShapes.h"
#include "sewing/zones/ZoneMarking.h"
#include "sewing/zones/zoneSewingRig.h"
#include "support/Fabric.h"

#include <map>

using testing::ElementsAre;
using enum ZoneCorner;

namespace {

/// The frame, the blocks across, and where the odd rows start.
using Seams = std::tuple<const char*, int, const char*>;
class ZoneSeams : public ZoneSewing, public testing::WithParamInterface<Seams> {};

}  // namespace

TEST_P(ZoneSeams, closeAlthoughTheFabricIsShiftedAndTurned) {
    useFrame(std::get<0>(GetParam()));
    ZoneSettings::state.startRow = std::get<2>(GetParam());
    preferences::state.zoneMarkingHintsOn = false;
    handOver(std::get<1>(GetParam()), 3, 9);
    Fabric fabric;
    // Quilt point (0, 0) comes to lie at (3, 1) on the machine, turned by 1.5 degrees. The map
    // starts with two corners of zone 1, since no marks are stitched before the first zone.
    fabric.lay({0, 0}, {3, 1}, 1.5);
    // Where the needle really went into the quilt.
    std::map<std::pair<int, ZoneCorner>, MyPoint> stitched{{{1, TL}, {0, 0}},
                                                           {{1, TR}, zones.zone({}).getZoneCorner(TR)}};
    zoneDialogs::screens.markNextZone = [&](ZoneAddress sewn, const std::string&) {
        ZoneMarking marking(sewn);
        for (std::size_t i = 0; i < marking.marks().size(); ++i, marking.goToMark(1)) {
            marking.stitchMark();
            EXPECT_TRUE(marking.current().isMarked);
            // A mark shared by neighbouring zones is one place with several owners, so it can be
            // found later under the corner of each of them.
            for (const auto& owner : marking.current().inDesign.owners)
                stitched[{owner.zoneNumber, owner.corner}] = fabric.toQuilt(controller.position());
        }
        return "DONE";
    };
    const auto touch = [&](ZoneCorner corner, const std::string& command) {
        const auto mark = stitched.find({zones.getZoneNumber(current), corner});
        if (mark == stitched.end()) return false;
        EXPECT_TRUE(controller.push(fabric.toMachine(mark->second)));
        frontPanel::findCommand("zone " + command)->run();
        return true;
    };

    // The angle changes sign and grows by 2 percent from zone to zone: the fabric is laid at -1.2,
    // then 1.224, then -1.24848. The way out is the break at the last zone, or a failed ASSERT.
    for (double degrees = -1.2;; degrees *= -1.02) {
        SCOPED_TRACE(zones.getZoneNumber(current));
        // The anchor is the top corner on the side where the sewing begins. The second point is
        // the other top corner or, if no mark was left there, the one below the anchor; touch
        // returns false without moving the carriage in that case.
        if (ZoneStatusManager::runsRightToLeft(ZoneStatusManager::getZoneScreen())) {
            ASSERT_TRUE(touch(TR, "toprgt anchor") &&
                        (touch(TL, "toplft slant") || touch(BR, "btmrgt slave")));
        } else {
            ASSERT_TRUE(touch(TL, "toplft anchor") &&
                        (touch(TR, "toprgt slant") || touch(BL, "btmlft slave")));
        }
        const DesignBox box = zones.getZoneDims(current);
        ASSERT_EQ(plot.aryB.lines.size(), plot.aryA.lines.size());
        ASSERT_FALSE(plot.aryB.lines.empty());
        double worst = 0;
        for (std::size_t i = 0; i < plot.aryA.lines.size(); ++i) {
            // Lines in aryA count from the zone's own corner, so its box is added to reach design
            // coordinates. The same index in aryB is that line as placed on the machine.
            const MyPoint designed{plot.aryA.lines[i].x1 + box.lft, plot.aryA.lines[i].y1 + box.top};
            worst =
                std::max(worst, MyMath::distancePoints(fabric.toQuilt(plot.aryB.lines[i].start()), designed));
        }
        EXPECT_LT(worst, 0.02);
        if (zones.atLastZone(current)) break;

        // This has to come before the fabric moves: the hook turns needle positions into quilt
        // points by the way the fabric lies at that moment.
        rvControlPanelProcs::zoneFinished();
        fabric.lay(zones.zone(current).getZoneCorner(TL), {3.4F, 1.3F}, degrees);
    }
    EXPECT_EQ(current.row, 2);
}

INSTANTIATE_TEST_SUITE_P(OnBothFrames, ZoneSeams,
                         testing::Values(Seams{"SCROLL", 4, "ALTERNATE"}, Seams{"HOOP", 6, "ALTERNATE"},
                                         Seams{"HOOP", 6, "FROMLEFT"}));

TEST_F(ZoneSewing, aStoppedMarkIsNeitherStitchedNorCounted) {
    handOver(4, 2, 9);
    place("toplft anchor", {3, 1});
    ZoneMarking marking({});
    marking.pullBobbinAtStart = marking.pullBobbinAtEnd = [](MyPoint) { carriageMove::requestStop(); };
    for (const auto mode :
         {ZoneMarking::Mode::singleStitch, ZoneMarking::Mode::sew, ZoneMarking::Mode::sewWithBobbinPull}) {
        marking.setMode(mode);
        if (mode != ZoneMarking::Mode::sewWithBobbinPull) rig.after(20, carriageMove::requestStop);
        marking.stitchMark();
        EXPECT_FALSE(marking.current().isMarked);
        EXPECT_EQ(controller.count("SEW1"), 0);
        EXPECT_FALSE(MachineUniqueHandler::state.needleCheckSuppressed);
    }
    // No stop is cleared by hand here, so the 7 stitches also show that an earlier stop does not
    // hold up the next mark.
    marking.setMode(ZoneMarking::Mode::sew);
    marking.stitchMark();
    EXPECT_EQ(controller.count("SEW1"), 7);
    EXPECT_EQ(ZoneMarking({}).mode(), ZoneMarking::Mode::sew);
}

TEST_F(ZoneSewing, asksBeforeAMarkIsStitchedOnTheEdgeOfTheSafeArea) {
    handOver(4, 2, 9);
    // Four blocks make the zone 36 by 9, so its bottom right corner would come to (39, 12.4). The
    // area ends at 12, and after the Yes the carriage goes to (39, 12).
    place("toplft anchor", {3, 3.4F});
    controller.push({40, 5});
    ZoneMarking marking({});
    ScriptedAnswers answers({"Cancel", "Yes"});
    marking.stitchMark();
    EXPECT_TRUE(controller.moves().empty());
    marking.stitchMark();
    EXPECT_TRUE(isAt(controller.position(), {39, 12}));
}

TEST_F(ZoneSewing, parksAtTheAnchorOnlyAsFarAsTheQuilterWants) {
    useFrame("HOOP");
    preferences::state.zoneMarkingHintsOn = false;
    handOver(4, 2, 9);
    place("toplft anchor", {4, 1});
    zoneDialogs::screens.markNextZone = [](ZoneAddress, const std::string&) { return "CANCEL"; };
    rvControlPanelProcs::zoneFinished();
    EXPECT_EQ(current, ZoneAddress{});
    EXPECT_EQ(SewParameters::shared().fillMethod, "Top Left");

    zoneDialogs::screens.markNextZone = [](ZoneAddress, const std::string&) { return "BYPASSED"; };
    ScriptedAnswers answers({"Continue", "OK"});
    rig.after(30, carriageMove::requestStop);
    rvControlPanelProcs::zoneFinished();
    EXPECT_TRUE(isAt(controller.position(), {16.5F, 1}));
    EXPECT_EQ(answers.questions.back().message, "REPLACE:##,2A");
    EXPECT_EQ(rig.view.screen, "Placement");

    // A closed question leaves it where it stopped.
    rig.after(30, carriageMove::requestStop);
    // Both scripted answers are used up, so this third question gets none. The x of 22 is two
    // blocks of 9 to the right of the corner placed at 4.
    rvControlPanelProcs::zoneFinished();
    EXPECT_LT(controller.position().x, 22);
    EXPECT_EQ(answers.questions.size(), 3U);

    // On rails it goes by the marks, and there were none.
    useFrame("SCROLL");
    EXPECT_FALSE(zoneAnchor::anchorPosition());
}

TEST_F(ZoneSewing, takesABorderPieceByPieceWithTwoMarksBetween) {
    useFrame("HOOP");
    preferences::state.markNextZoneToolOn = false;
    const MyPoint strip[] = {{0, 0}, {70, 0}, {63, 7}, {7, 7}, {0, 9}, {7, 9}, {63, 9}, {70, 9}};
    OlvendPattern::writePointsFile(rig.folder.add(R"(Plugins\Borders\borderLines.txt)"), strip, 0, 0);
    fill(10, 1, 7);
    ASSERT_EQ(ZoneManagement::bordersToZoneRovanta(""), "");
    rvControlPanelProcs::zoneFinished("BYPASS");
    EXPECT_EQ(SewParameters::shared().fillMethod, "Top Left");
    // The hoop takes 0.8 of the width 42, which is 33.6. Four blocks of 7 make 28 and a fifth
    // would make 35, so the first piece ends at x 28, with a mark on both sides of the strip.
    const auto marks = ZoneMarking(current).marks();
    ASSERT_EQ(marks.size(), 2U);
    EXPECT_THAT(marks[0].place, IsAt(28, 0));
    EXPECT_THAT(marks[1].place, IsAt(28, 7));
    EXPECT_EQ(markShapes::cornerLabel(marks[1].inDesign.owners.at(0), "Zone Border - Top Next.txt"), "2A");

    rvControlPanelProcs::zoneFinished();
    EXPECT_EQ(ZoneStatusManager::getZoneScreen(), "Zone Border - Top Next.txt");
    rvControlPanelProcs::zoneFinished();
    EXPECT_EQ(SewParameters::shared().fillMethod, "Top Right");
    EXPECT_TRUE(ZoneMarking(current).marks().empty());
}

TEST_F(ZoneSewing, joinsCloseMarksIntoOneShapeThatIsTiedAtBothEnds) {
    // The second mark is 0.015 from the first and joins it, keeping the first one's place. The
    // third is just as near to the second but 0.03 from the first, and stays apart: nearness is
    // not passed on along a chain.
    const auto marks = markShapes::mergeCloseMarks({{{{3, TR}}, {10, 4}},
                                                    {{{4, TL}}, {10.015F, 4}},
                                                    {{{5, BL}}, {10.03F, 4}},
                                                    {{{6, TR}}, {10.0504F, 4}}});
    ASSERT_EQ(marks.size(), 3U);
    EXPECT_EQ(marks[0].toString(), "3,TR|4,TL~10,4");
    const auto path = markShapes::markPath(markShapes::markShapeCode(marks[0]), {0, 0});
    // The path is tied with three points 0.03 apart at its start, -0.5 to -0.44, and at its end,
    // 0.56 back to 0.5. The bobbin end point is one such step further, at 0.47.
    EXPECT_THAT(path.stitches,
                ElementsAre(IsAt(-0.5, 0), IsAt(-0.47, 0), IsAt(-0.44, 0), IsAt(0, 0), IsAt(0, 0.5),
                            IsAt(0, 0), IsAt(0.56, 0), IsAt(0.53, 0), IsAt(0.5, 0)));
    EXPECT_THAT(path.bobbinEndPoint, IsAt(0.47, 0));
}
