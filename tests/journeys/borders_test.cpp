/*
 * Drives the border designer and the sewing that follows it, on a simulated carriage. The fixture
 * holds the walks that several tests share: opening the designer, setting a size, choosing
 * patterns and sewing zone by zone. Actions such as touch and pushCarriage are interleaved with
 * checks passed as lambdas to then(), and each test closes with go(). The checks compare three
 * views of one border: the design in BorderObj, the lines shown by plotObject, and the path the
 * controller reports as sewn.
 */
#include "borders/design/borderFile.h"
#include "borders/design/BorderObj.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "geometry/lines/angles.h"
#include "journeys/Journey.h"
#include "pattern/plot/plotObject.h"
#include "support/house.h"

#include <QApplication>
#include <QLabel>

#include <algorithm>

using testing::FloatNear;
using testing::HasSubstr;
using testing::Pointwise;

namespace {

// Steps may only be put together in an order the screens allow: openDesigner comes first, since
// setSize and choose touch buttons of the designer, and sewInZones needs a finished design. It
// also leaves the designer, ending at frmMaster.
class BordersJourney : public Journey {
  protected:
    // Plugs in the carriage and answers No to the question after Borders. The tests that come back
    // to an earlier border answer Yes there instead, so they can't use this helper for their
    // second visit.
    void openDesigner(std::string_view style) {
        plugInCarriage();
        touch("Borders");
        touch("No");
        expectWindow("frmBorders");
        touch(style);
    }
    void setSize(std::string_view width, std::string_view length) {
        touch("Length and Width");
        setNumber("Border Width:", width);
        setNumber("Outer Edge Length:", length);
        touch("OK");
    }
    void choose(std::string_view slot, std::string_view pattern) {
        touch("Pattern");
        touch("Choose " + std::string(slot));
        chooseFile(pattern);
    }
    // Walks the dialogs between two zones. The list is a fixed sequence, in which Single Stitch
    // and OK recur on purpose, so a dialog added to or dropped from that walk needs its button
    // changed at the same place here.
    void markNextZone() {
        expectWindow("frmMarkZoneOptions");
        wait(500);
        for (const char* button :
             {"One Stitch", "Single Stitch", "Next", "Single Stitch", "OK", "Yes", "OK", "OK", "OK"})
            touch(button);
    }
    /// With the inner edge about at that y. Together the zones are to be as long as the border's one line.
    void sewInZones(int zones, float y) {
        touch("Sew All");
        // Point A lies at x 6 in the first zone and at 3 in later ones, while Point B stays at x
        // 30 and 0.5 lower or higher than A, so the zones are also sewn along a slightly slanted
        // line.
        for (int zone = 1; zone <= zones; ++zone) {
            expectText("Point A");
            pressAt({zone == 1 ? 6.0F : 3.0F, y}, "Point A");
            pressAt({30, y + 0.5F}, "Point B");
            takePicture("frmRovanta-border" + std::to_string(zone));
            sewAsShown();
            // Read before Next Zone is pressed, while plotObject still holds this zone. Length
            // adds up distances, but the x part is signed: a line from x 5 back to 3 adds 2 to
            // sewnLength and takes 2 from sewnAcross. A zone sewn twice or left out therefore
            // shows in the totals.
            then([this] {
                EXPECT_EQ(shownSections(), 1);
                for (const PlotLine& line : plotObject::shared().aryA.lines) {
                    sewnLength += borders::distance(line.start(), line.end());
                    sewnAcross += line.x2 - line.x1;
                }
            });
            // Pressed after the last zone too, where it leads to the finished message instead of
            // to the marking of another zone.
            press("Next Zone");
            if (zone < zones) markNextZone();
        }
        expectText("Your quilt is finished");
        touch("Yes");
        expectWindow("frmMaster");
        then([this] {
            const auto& designed = BorderObj::shared().plotPts;
            double length = 0;
            for (std::size_t i = 1; i < designed.size(); ++i)
                length += borders::distance(designed[i - 1], designed[i]);
            EXPECT_NEAR(sewnLength / length, 1, 0.005);  // zones round y to hundredths
            EXPECT_NEAR(sewnAcross, designed.back().x - designed.front().x, 0.01);
        });
    }
    // The box is lowest x, lowest y, highest x, highest y. Each side has to match within 0.15
    // either way, so a path that is too small fails just as one that sticks out does.
    void expectSewnWithin(std::array<float, 4> box) {
        then([this, box] {
            EXPECT_THAT(ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                        Pointwise(FloatNear(0.15F), box));
        });
    }
    // The strip counts as level when its points 0 and 3 have exactly the same y, with no
    // tolerance. The lambda keeps only the pointer in when, so pass a string literal or other text
    // that outlives the check.
    void expectLevel(const char* when, Where where = Where::current()) {
        expectWindow("frmBorders", where);
        then([when] {
            const auto& strip = BorderObj::shared().design.bLines;
            EXPECT_EQ(strip.getPoint(0).y, strip.getPoint(3).y) << when;
        });
    }
    // Counts the unbroken runs among the shown lines: one for the first line, and one more
    // wherever a line does not start at the end of the line before. Three lines with a gap after
    // the second give 2, and no lines give 0.
    static int shownSections() {
        const auto& lines = plotObject::shared().stitchAry.lines;
        int sections = lines.empty() ? 0 : 1;
        for (std::size_t i = 1; i < lines.size(); ++i)
            sections += lines[i].start().isEqualTo(lines[i - 1].end(), 2) ? 0 : 1;
        return sections;
    }

    // Running totals over the zones of one test. GoogleTest builds a new fixture for each test, so
    // they start at 0, but a second sewInZones within the same test would add to the first one's
    // sums.
    double sewnLength = 0, sewnAcross = 0;
};

}  // namespace

TEST_F(BordersJourney, sewsABorderWithCornersInOneSection) {
    openDesigner("Corner");
    touch("On the Fabric");
    setNumber("Border width", "2");
    // The outer edge runs from (2, 1) to (24, 1.5), so it slants by 0.5. The boxes expected
    // further down follow from these two marks and the width of 2.
    pushCarriage({2, 1});
    touch("Outer Left");
    pushCarriage({24, 1.5});
    touch("Outer Right");
    choose("Fill", R"(Border Sets\Leaf Border)");
    choose("Corner", R"(Patterns\Corner\Leaf Corner)");
    takePicture("frmBorders-patterns");
    touch("Next");
    touch("Half");
    takePicture("frmBorders-flips");
    touch("Undo");
    touch("Corner");
    takePicture("frmBorders-corner");
    touch("Edit");
    touch("Joined");
    touch("OK");
    touch("Style");
    takePicture("frmBorders-fabric");
    touch("Sew All");
    touch("Plug-ins");
    touch("Pattern Nocten");
    // Marks a rectangle across the border, from x 10 to 12 and y 0.5 to 6. What it takes away
    // changes the stitch count, which the dialog then has to show.
    for (const MyPoint corner : {MyPoint{10, 0.5F}, {12, 0.5F}, {12, 6}, {10, 6}}) {
        pushCarriage(corner);
        touch("Add Point");
    }
    touch("OK");
    expectWindow("frmRovanta");
    // The labels are searched in the active modal widget, so the dialog has to be open first,
    // hence the wait for frmRovanta. One label must show the current count as its whole text.
    then([] {
        const QString total = QString::number(plotObject::shared().stitchAry.count());
        const auto labels = QApplication::activeModalWidget()->findChildren<QLabel*>();
        EXPECT_TRUE(std::ranges::any_of(labels, [&](const QLabel* label) { return label->text() == total; }))
            << "the figures are those of what is left of it";
    });
    // Reset brings the cut piece back before sewing. Otherwise the border would not be a single
    // section.
    touch("Plug-ins");
    touch("Reset");
    sewAsShown();
    then([] { EXPECT_EQ(shownSections(), 1); });
    expectSewnWithin({2.2F, 1, 24, 5.45F});
    press("Continue");
    touch("Back");
    expectWindow("frmBorders");

    touch("Sew Part");
    touch("Left Corner");
    touch("Sew");
    sewAsShown();
    // The left corner alone shares its left and top sides with the whole border sewn before, but
    // ends near x 6 instead of 24.
    expectSewnWithin({2.2F, 1, 5.95F, 4.95F});
    press("Continue");
    press("Back");
    expectWindow("frmBorders");

    // A start and a limit go with the border that they were marked for.
    const auto markStart = [this](MyPoint place) {
        // Marks the start at the given place and the left limit 7 further right at y 2, so (1, 5)
        // puts the limit at (8, 2).
        touch("Joins");
        touch("Ends");
        pushCarriage(place);
        touch("Start");
        pushCarriage({place.x + 7, 2});
        touch("Left");
    };
    const auto markSides = [this] {
        touch("Style");
        pushCarriage({2, 1});
        touch("Outer Left");
        pushCarriage({24, 1.5});
        touch("Outer Right");
    };
    // Both the alignment and the user's edge have to agree, as a start dropped from only one of
    // them would still affect the design.
    const auto expectStart = [this](bool isThere) {
        then([isThere] {
            const BorderDesign& design = BorderObj::shared().design;
            EXPECT_EQ(design.sewAlign.left.isSet(), isThere);
            EXPECT_EQ(isPlace(design.userEdge.left), isThere);
        });
    };
    // Marking the sides again keeps the start as long as the border is unsewn. After it has been
    // sewn, the same marks begin another border, and the start must be gone until it is marked
    // again.
    markStart({1, 5});
    markSides();
    expectStart(true);
    touch("Sew All");
    sewAsShown();
    press("Continue");
    press("Back");
    markSides();
    expectStart(false);
    markStart({1.5F, 5});
    markSides();
    expectStart(true);

    // Its points are other places once the corners are shown anew.
    touch("Sew All");
    // The restart makes the controller lose its corners while the placed border is still on the
    // screen, so Sew has to refuse instead of moving.
    then([this] { controller.restart(); });
    press("Sew");
    expectText("does not know where the Safe Area is");
    touch("OK");
    press("Back");
    touch("Sew All");
    expectText("Safe Area: First Corner");
    pressAt({-7, -3}, "Top Left");
    pressAt({30, 9}, "Bottom Right");
    expectText("has to be placed anew");
    touch("OK");
    expectWindow("frmBorders");
    takePicture("frmBorders-newSafeArea");
    expectLevel("after the new corners");

    // Marks the slanted edge again, as the strip has just been made level. Without this, the level
    // checks after resuming would pass even if old points had been kept.
    touch("On the Fabric");
    pushCarriage({2, 1});
    touch("Outer Left");
    pushCarriage({24, 1.5});
    touch("Outer Right");
    touch("Back");
    touch("No");
    touch("Borders");
    touch("Yes");
    pressAt({1, 0.5F}, "Top Left");
    pressAt({30, 9}, "Bottom Right");
    touch("Yes");
    expectText("has to be placed anew");
    touch("OK");
    expectLevel("resumed after other corners");
    // Undo is tried after the resume because the steps recorded earlier still belong to the former
    // corners.
    touch("Undo");
    expectLevel("no step leads back to the old points");
    go();
}

TEST_F(BordersJourney, sewsALongBorderZoneByZone) {
    openDesigner("Miter");
    setSize("4", "100");
    choose("Fill", R"(Border Sets\Leaf Border)");
    takePicture("frmBorders-long");
    sewInZones(4, 5);
    go();
}

TEST_F(BordersJourney, sewsAMeasuredBottomBorderWithItsCornersInZones) {
    openDesigner("Corner");
    touch("Bottom");
    touch("Length and Width");
    touch("Measure#3");
    press("Block");
    pressAt({5, 2}, "Start Point");
    pressAt({30, 4}, "End Point");
    press("Accept");
    setNumber("Outer Edge Length:", "50");
    // The inner length shown is 4 less than the 50 typed for the outer edge.
    expectText("46 in");
    touch("OK");
    choose("Fill", R"(Border Sets\Leaf Border)");
    choose("Corner", R"(Patterns\Corner\Leaf Corner)");
    touch("Joins");
    touch("By Ends#1");
    sewInZones(2, 7);
    go();
}

// The second zone of this one all but fills its width.
TEST_F(BordersJourney, keepsTheZonesOfItsMarksWhenTheCornersAreShownAnew) {
    openDesigner("Corner");
    setSize("4", "82.5");
    choose("Fill", R"(Border Sets\Leaf Border)");
    choose("Corner", R"(Patterns\Corner\Leaf Corner)");
    // The first round uses the corners the carriage was plugged in with, the second resumes the
    // border and shows corners 41.5 apart. Both have to arrive at three zones. Only the first
    // round leaves the designer, so that the second can enter it again through Borders.
    for (const bool isNextDay : {false, true}) {
        if (isNextDay) {
            touch("Borders");
            touch("Yes");
            pressAt({0, 0}, "Top Left");
            pressAt({41.5F, 12}, "Bottom Right");
            touch("Yes");
        }
        touch("Sew All");
        touch("Zone Manager");
        touch("Yes");
        expectText("Zone 1 of 3");
        touch("Back");
        touch("Back");
        if (!isNextDay) touch("Back");
        if (!isNextDay) touch("No");
    }
    go();
}

TEST_F(BordersJourney, leadsThroughAZoneWithoutPatternsToTheCorner) {
    openDesigner("Corner");
    setSize("4", "60");
    choose("Fill", R"(Border Sets\Leaf Border)");
    choose("Corner", R"(Patterns\Corner\Leaf Corner)");
    touch("Sew Part");
    touch("Right Corner");
    touch("Sew");
    touch("Zone Manager");
    touch("Yes");
    setNumber("Zone Width", "75");
    touch("OK");
    // No project is offered: it would not be placed by a border's marks.
    expectWindow("frmRovanta");
    pressAt({6, 5}, "Point A");
    pressAt({30, 5}, "Point B");
    press("Sew");
    press("Next Zone");
    markNextZone();
    expectText("Zone 2");
    // The first zone holds nothing of the right corner, so the proof is that the second one has
    // lines to sew.
    then([] { EXPECT_FALSE(plotObject::shared().aryA.lines.empty()); });
    go();
}

TEST_F(BordersJourney, sewsALongBorderThatFitsItsZonesOnceItsCornersDo) {
    openDesigner("Corner");
    setSize("7", "63");
    choose("Fill", R"(Border Sets\Leaf Border)");
    choose("Corner", R"(Patterns\Corner\Leaf Corner)");
    touch("Sew All");
    // The size stays at 7 by 63 throughout. With corners it is refused, and after the change to
    // Miter the same border goes into two zones.
    expectText("cannot be divided into zones");
    touch("OK");
    touch("Style");
    touch("Miter");
    touch("Bottom");
    sewInZones(2, 2);
    go();
}

TEST_F(BordersJourney, buildsPlacesAndSewsAFullBorder) {
    openDesigner("Miter");
    setSize("2", "10");
    choose("Fill", R"(Border Sets\Leaf Border)");
    // Where this border alone lies and begins is nothing to the frame.
    touch("Style");
    touch("On the Fabric");
    pushCarriage({12, 1});
    touch("Outer Left");
    pushCarriage({22, 1.8F});
    touch("Outer Right");
    touch("Joins");
    touch("Ends");
    pushCarriage({12, 8});
    touch("Start");
    touch("Full Border");
    expectText("The border you are designing");
    expectText("10 × 10 in");
    // Saved before other borders are opened in its place, because the frame is later loaded again
    // by this name from Full Borders.
    touch("Save");
    saveAs("Frame");
    touch("Select Top Border");
    chooseFile("Leaves with Corners");
    touch("Open");
    chooseFile("Leaf Frame");
    takePicture("frmFullBorder-sample");
    touch("Back");
    expectWindow("frmBorders");
    touch("Back");
    touch("No");

    touch("Open a Pattern");
    chooseFile(R"(Patterns\Full Borders\Frame)");
    touch("No");
    touch("Full Border");
    pushCarriage({5, 1});
    touchAt({16, 1});
    pushCarriage({18, 11});
    touchAt({15, 11});
    takePicture("frmPlacement-fullBorder");
    touch("Adjust");
    setNumber("Inner", "0.25");
    takePicture("frmPlacement-fullBorderMargins");
    touch("Sew");
    sewAsShown();
    // With the margin of 0.25, the outline from (5, 1) down to y 11 gives 5.25, 1.25 and 10.75.
    // The right side slants.
    expectSewnWithin({5.25F, 1.25F, 16.8F, 10.75F});
    // A stitch lies in the frame when it is inside the outer outline but not the inner one, so its
    // winding numbers differ. At (6, 5) only the outer one is nonzero, at (10, 5) both are equal
    // and the check fails. List both outlines in the same direction, or a stitch in the middle
    // would give opposite numbers and pass.
    then([this] {
        const MyPoint outer[] = {{5, 1}, {15, 1}, {18, 11}, {5, 11}},
                      inner[] = {{7, 3}, {13, 3}, {16, 9}, {7, 9}};
        for (const MyPoint stitch : controller.sewnPath())
            ASSERT_NE(MyMath::windingNumber(outer, stitch), MyMath::windingNumber(inner, stitch))
                << stitch.toString();
    });
    go();
}

TEST_F(BordersJourney, keepsItsConnectionsInAFile) {
    touch("Advanced");
    touch("Borders and Corners");
    touch("None");
    takePicture("frmBorders-style");
    choose("Fill", R"(Border Sets\Leaf Border)");
    touch("Joins");
    touch("Spaced#1");
    touch("Spaced#2");
    takePicture("frmBorders-spacing");
    touch("Gaps");
    touchAt({21, 0.6});
    touch("Curve");
    setNumber("Left cut", "10");
    touch("Show what is cut");
    takePicture("frmBorders-gaps");
    touch("Ends");
    touchAt({1, 9});
    touch("Start");
    takePicture("frmBorders-ends");
    touch("Margin");
    setNumber("Outer", "0.25");
    takePicture("frmBorders-margins");
    touch("Sizes");
    touch("OK");
    touch("Marks");
    touch("Add");
    touch("Save");
    saveAs("Spaced");
    // New clears the design first, so what is sewn and checked afterwards has come from the file
    // and not from memory.
    touch("New");
    touch("Open");
    chooseFile("Spaced");
    touch("Sew All");
    expectWindow("frmRovanta");
    then([this] {
        EXPECT_EQ(shownSections(), 1);
        EXPECT_THAT(folder.read(R"(Borders\Spaced.kbd)"), HasSubstr("<1>FF,SPLINE,10,10,20,20</1>"));
        EXPECT_EQ(QImage(platform::realPath(R"(Borders\Spaced.kbd.bmp)")).size(), QSize(433, 80));
    });
    go();
}

TEST_F(BordersJourney, opensAnEasyDesignAndGivesItAForeignFill) {
    // The files are written before the designer is opened. Easy is the corner design with only its
    // OPERATIONMODE changed, which gives it four steps instead of five and no Edit for the corner.
    folder.add(
        R"(Borders\Easy.kbd)",
        xmiUtils::replaceTagValue(folder.read(R"(Borders\Leaves with Corners.kbd)"), "EZ", "OPERATIONMODE"));
    folder.add(R"(Patterns\Block\Leaves.dxf)",
               fileManager::readTextFile(platform::programPath(
                   house::sourceFolder() + QStringLiteral("/tests/pattern/files/drawings/leaves.dxf"))));
    // The second line lacks the comma between its numbers, which is the line the message has to
    // name. The fill chosen before must survive the failed reading.
    folder.add(R"(Patterns\Block\Broken.qli)", "VP 0,0\r\nVP 1 1\r\nEN\r\n");
    folder.add(R"(Patterns\Block\Arches.qli)", "VP 0,0\r\nCR 1,180,-180\r\nVP 3,0\r\nVE\r\nEN\r\n");
    touch("Borders");
    touch("Joins");
    touch("Open");
    chooseFile("Easy");
    expectText("Step 4 of 4");
    touch("Corner");
    expectNoText("Edit");
    choose("Fill", R"(Block\Leaves)");
    expectText("Fill: Leaves");
    choose("Fill", "Broken");
    expectText("Line 2 cannot be read.");
    touch("OK");
    expectText("Fill: Leaves");
    choose("Fill", "Arches");
    expectText("Fill: Arches");
    touch("New");
    touch("No");
    expectText("Step 1 of 5");
    go();
}

TEST_F(BordersJourney, takesNoCornerFromASilentCarriage) {
    openDesigner("Miter");
    touch("On the Fabric");
    then([this] { controller.faults.isSilent = true; });
    touch("Outer Left");
    expectText("does not tell where it is");
    // The carriage answers again before the message is closed, so only the one touch meets the
    // silence. The y of 0.6 is the design's own, as no place was taken from the carriage.
    then([this] { controller.faults = {}; });
    touch("OK");
    then([] { EXPECT_NEAR(BorderObj::shared().design.bLines.getPoint(0).y, 0.6, 0.001); });
    go();
}
