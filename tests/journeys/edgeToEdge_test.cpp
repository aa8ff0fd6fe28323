/*
 * Quilts rows edge to edge with the wizard, from the safe area to the last row, on rails, on a
 * hoop and in simulation. The helpers of EdgeToEdge follow the wizard's pages: they set the area,
 * the quilt's edges and the row, then mark where the next row goes. Sewing happens in another
 * window, and the tests stop, repair, reverse or leave it to see that the wizard keeps its place.
 * Expected positions follow from the row's place, its height of 3 and the row spacing, and are
 * compared with the simulated controller's carriage and sewn path. As elsewhere, the steps are
 * queued and run by go().
 */
#include "carriage/control/carriagePlace.h"
#include "geometry/lines/angles.h"
#include "geometry/points/ExtentsTracker.h"
#include "help/tutorials/teachMode.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/buttonPress.h"
#include "ui/Form.h"
#include "ui/wizard/WizManager.h"

#include <QLabel>

#include <algorithm>
#include <array>
#include <cmath>

using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Straight distance; a point exactly at `reach` counts as too far.
bool isNear(MyPoint one, MyPoint other, double reach = 0.01) {
    return std::hypot(one.x - other.x, one.y - other.y) < reach;
}

// The helpers pass `where` on to the steps they queue. As a default argument it is evaluated at
// the call, so a failure points to the line in the test and not into the helper.
class EdgeToEdge : public Journey {
  protected:
    // Both files have to be in place before the wizard is opened. A test that leaves them out gets
    // the pages for a hoop.
    void useRails() {
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
        folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES></NAMES><SELECTED>SCROLL</SELECTED>");
    }

    /// The wizard takes no button within half a second of the last.
    void tap(std::string_view button, Where where = Where::current()) {
        wait(600, where);
        touch(button, where);
    }
    /// Waits for the moves that lead there, too.
    void expectPage(const std::string& page, Where where = Where::current()) {
        // An empty text ends the step; any other says why it is still waiting. The window is
        // checked as well as the page name, since the wizard may keep its page while the sewing
        // window is in front.
        const auto attempt = [page](QWidget& window, Hand&) {
            const bool isThere = window.objectName() == u"frmTavro" && WizManager::pagename() == page;
            return isThere ? QString() : QString::fromStdString("the page is " + WizManager::pagename());
        };
        step(QString::fromStdString("expect " + page), attempt, where);
        takePicture("frmTavro-" + page, where);
    }
    void waitForCarriage(Where where = Where::current()) {
        // The short wait gives a move time to begin. Without it the missing Stop button could be
        // taken for a finished move.
        wait(100, where);
        expectNoText("Stop", where);
    }
    // The order matters: touching a node sets it to where the carriage stands at that moment.
    void setNode(QPointF node, MyPoint needle, Where where = Where::current()) {
        pushCarriage(needle, where);
        touchAt(node, {}, where);
    }
    /// The quilt's corners within reach, clockwise from the upper left one.
    void setEdges(const std::array<MyPoint, 4>& corners, Where where = Where::current()) {
        // The nodes are drawn 2.4 inside an area of 42 × 12: 42 - 2.4 = 39.6 and 12 - 2.4 = 9.6.
        // Call this with that area set, as takeSafeAreaAndDesign() does.
        setNode({2.4, 2.4}, corners[0], where);
        setNode({39.6, 2.4}, corners[1], where);
        setNode({39.6, 9.6}, corners[2], where);
        setNode({2.4, 9.6}, corners[3], where);
    }

    void openWizard() {
        // Must come first, so that no tutorial steps in between the pages.
        teachMode::set(false);
        plugInCarriage();
        touch("Edge to Edge");
        expectPage("home");
        touch("Next");
    }
    void takeSafeAreaAndDesign() {
        tap("Set Top Left");
        wait(600);
        pushCarriage({42, 12});
        takePicture("frmTavro-safeArea");
        tap("Set Bottom Right");
        expectPage("selectpattern");
        tap("Choose a Design");
        chooseFile("Lazy Loops");
        tap("Next");
        expectPage("sizepattern");
    }

    /// With the box as it is offered, 3 high.
    void placeRow(MyPoint left, MyPoint right, Where where = Where::current()) {
        // The box is offered from x = 2.1 and is 37.8 wide, with its top at 4.5. Once its left
        // node is set, the right one has moved along to left.x + 37.8, at the same height: for a
        // row from 1 that is 38.8. From 20 it would be 57.8, so the touch is held at 41.9, just
        // inside the area. A box that was already moved must be reset before this is called again.
        expectPage("placepanto", where);
        setNode({2.1, 4.5}, left, where);
        setNode({std::min(left.x + 37.8, 41.9), left.y}, right, where);
        takePicture("frmTavro-placed", where);
        tap("Next", where);
    }
    void markAt(const std::string& page, MyPoint place, Where where = Where::current()) {
        // The wizard is expected to have driven to the mark by itself; nothing here pushes the
        // carriage. The long wait lets the stitch finish before Next.
        expectPage(page, where);
        then([this, place] { EXPECT_TRUE(isNear(controller.position(), place)) << place.toString(); }, where);
        tap("Single Stitch", where);
        wait(3000, where);
        tap("Next", where);
    }
    /// All that has been sewn since the log was emptied lies in this rectangle, and reaches its top.
    void expectSewnWithin(MyPoint least, MyPoint most, Where where = Where::current()) {
        // For a top at 1 the highest stitch must lie between 0.99 and 1.09. The other three sides
        // are limits alone and need not be reached. The trace names the calling line, since the
        // check runs much later.
        const auto check = [=, this] {
            const testing::ScopedTrace trace(where.file_name(), static_cast<int>(where.line()), "this row");
            const auto sewn = ExtentsTracker::of(controller.sewnPath());
            EXPECT_GT(sewn.minX(), least.x - 0.01);
            EXPECT_NEAR(sewn.minY(), least.y + 0.04, 0.05);
            EXPECT_LT(sewn.maxX(), most.x + 0.01);
            EXPECT_LT(sewn.maxY(), most.y + 0.01);
        };
        then(check, where);
    }
};

}  // namespace

TEST_F(EdgeToEdge, quiltsOnRailsFromTheWelcomeToAClippedLastRow) {
    useRails();
    openWizard();
    expectPage("setsafearealt");
    takeSafeAreaAndDesign();
    tap("Next");
    touch("Row Spacing");
    enterNumber("4.5");
    expectPage("spacepanto");
    tap("Next");
    expectPage("zonesrails");
    tap("Top of the Quilt");
    expectPage("edgesset");
    // Three corners of four are set, so that Next has to refuse; the fourth follows after the
    // message.
    setNode({2.4, 2.4}, {1, 1});
    setNode({39.6, 2.4}, {21, 1});
    setNode({39.6, 9.6}, {21, 11});
    tap("Next");
    expectText("You must first set all of the edge points.");
    touch("OK");
    setNode({2.4, 9.6}, {1, 11});
    takePicture("frmTavro-edges");
    tap("Next");
    placeRow({1, 1}, {21, 1});

    expectPage("bobbinstart");
    tap("Starting Stitch");
    touch("OK");
    waitForCarriage();
    tap("Sew Row");
    expectWindow("frmRovanta");
    std::size_t stitchCount = 0;
    // Starting Stitch must have brought the needle to the first stitch. The log is emptied here,
    // so that what follows counts the row alone.
    then([&] {
        stitchCount = plotObject::shared().stitchAry.lines.size();
        EXPECT_TRUE(isNear(controller.position(), plotObject::shared().stitchAry.lines.at(0).start()));
        controller.clearLog();
    });
    press("Sew");
    // Stops in mid-row, with enough sewn for a last stitch to be repaired.
    when([this] { return controller.sewnPath().size() >= 100; });
    touch("Stop");
    expectText("Sewing Paused");
    press("Repair");
    press("Last Stitch");
    press("Nudge Down");
    press("Nudge Down");
    press("Done");
    press("Resume");
    expectText("Row Finished");
    expectText("Look along the row");  // the threads are trimmed after the ending stitch
    // The two nudges lower the needle by 100 / 2286, about 0.044, and the rest of the row is sewn
    // that much lower. The ending stitch and the marks for the next row have to follow.
    constexpr float twoSteps = 100 / 2286.0F;
    expectSewnWithin({1, 1}, {21, 4 + twoSteps});
    float rowEnd = 0;
    then([&] {
        EXPECT_NEAR(controller.sewnPath().size(), stitchCount + 15, 20);
        // Taken from the plot, which does not contain the nudges; they are added where the
        // carriage is checked.
        rowEnd = plotObject::shared().stitchAry.lines.back().y2;
    });
    press("Continue");

    // After Stop there is no stitch in mid-quilt.
    expectPage("bobbinend");
    for (const char* way : {"Welcome", "Home"}) {
        touch(way);
        expectText("Your quilt is not finished yet.");
        touch("No");
    }
    tap("Back");
    expectText("This row is sewn");
    press("Back");
    expectPage("bobbinend");
    // Puts the carriage far from the row's end, so that the move is long enough to be stopped. A
    // stopped move must neither sew nor keep the motors engaged.
    pushCarriage({2, 9});
    then([this] { controller.clearLog(); });
    tap("Ending Stitch");
    when([this] { return controller.moves().size() >= 20; });
    touch("Stop");
    waitForCarriage();
    then([this] {
        EXPECT_EQ(controller.count("SEW1"), 0);
        EXPECT_FALSE(controller.isEngaged());
    });
    tap("Ending Stitch");
    waitForCarriage();
    then([&] {
        EXPECT_NEAR(controller.position().x, 16, 0.01);
        EXPECT_NEAR(controller.position().y, rowEnd + twoSteps, 0.01) << "as the needle was aligned";
    });
    tap("Next");
    expectPage("markrightcorner");
    tap("Next");
    expectText("You must mark your placement");
    touch("OK");
    // The next row begins below this one's height and the gap: 1 + 3 + 4.5 = 8.5, plus the nudges.
    markAt("markrightcorner", {21, 8.5F + twoSteps});
    markAt("markleftcorner", {1, 8.5F + twoSteps});

    // The next row would fit, although not its marks.
    expectText("It's time to move the fabric.");
    touch("OK");
    tap("Middle of the Quilt");
    setEdges({{{1, 0}, {21, 0}, {21, 11}, {1, 11}}});
    tap("Next");
    // This row would end at 8.5 + 3 = 11.5, within the area's 12, but the one after it would begin
    // at 11.5 + 4.5 = 16.
    placeRow({1, 8.5F}, {21, 8.5F});
    expectText("outside of the safe area");
    pressKey(Qt::Key_Escape);
    expectPage("placepanto");
    tap("Back");
    tap("Back");
    tap("Bottom of the Quilt");
    setEdges({{{1, 0}, {21, 0}, {21, 3}, {1, 3}}});
    tap("Next");
    // The quilt ends at y = 3, so a row from 5 lies wholly below it. After Reset the row from 1 to
    // 4 crosses that edge and is cut off at 3.
    placeRow({1, 5}, {21, 5});
    expectText("There is nothing to stitch.");
    touch("OK");
    tap("Reset");
    placeRow({1, 1}, {21, 1});
    expectPage("bobbinstart");
    takePicture("frmTavro-clipped");
    tap("Sew Row");
    press("Optimize");
    // Reversed, the row ends on the left, which the last position, x < 8, confirms.
    touch("Reverse All");
    touch("Done");
    sewAsShown();
    expectSewnWithin({1, 1}, {21, 3});
    // A finished row stays finished, and its last stitch is where the sewing ended.
    press("Repair");
    press("Last Stitch");
    press("Done");
    when([] { return !TsUtilities::isButtonActionRunning(); });
    touch("Back");
    expectPage("bobbinend");
    tap("Ending Stitch");
    waitForCarriage();
    then([this] { EXPECT_LT(controller.position().x, 8); });
    tap("Next");
    expectText("Congratulations, you are finished!");
    touch("OK");
    expectPage("home");
    touch("Home");
    expectWindow("frmMaster");
    go();
}

TEST_F(EdgeToEdge, sewsATiltedRowAndHasTheFabricMoved) {
    useRails();
    openWizard();
    takeSafeAreaAndDesign();
    tap("Next");
    tap("Next");
    tap("Top of the Quilt");
    expectPage("edgesset");
    then([this] { controller.faults.isSilent = true; });
    touchAt({2.4, 2.4});
    expectText("does not tell where it is");
    then([this] { controller.faults = {}; });
    touch("OK");
    // The top edge rises by 1 over 10, and the sides lean with it.
    setEdges({{{1, 6}, {11, 7}, {10.5, 11.5}, {0.5, 11}}});
    tap("Next");
    placeRow({1, 6}, {11, 7});
    expectPage("bobbinstart");
    touch("Toolbox");
    touch("Release Machine");
    touch("OK");
    tap("Sew Row");
    sewAsShown();
    then([this] {
        // The quilt's outline widened by about 0.01, with its sides carried on down to y = 12. On
        // the right, x falls by 0.5 over 4.5, so at 12 it is 11 - 0.5 × 5 / 4.5 = 10.44; on the
        // left it is 1 - 0.1 × 6 = 0.4.
        const MyPoint fabric[] = {{0.99F, 5.99F}, {11.01F, 6.99F}, {10.45F, 12}, {0.39F, 12}};
        for (const MyPoint stitch : controller.sewnPath())
            ASSERT_TRUE(MyMath::pointInPolygon(fabric, stitch)) << stitch.toString();
    });
    press("Continue");
    expectPage("bobbinend");
    tap("Back");
    expectText("This row is sewn");
    press("Back");
    expectPage("bobbinend");
    tap("Next");

    // "Cancel" leads to the marks again.
    for (const char* answer : {"Cancel", "OK"}) {
        // The next row lies 3 lower at right angles to the tilted one, not straight down. Along
        // {10, 1} that is a shift of {-0.2985, 2.9851}, which takes {11, 7} to {10.7015, 9.9851}
        // and {1, 6} to {0.7015, 8.9851}.
        markAt("markrightcorner", {10.7015F, 9.9851F});
        markAt("markleftcorner", {0.7015F, 8.9851F});
        expectText("It's time to move the fabric.");
        then([this] { EXPECT_FALSE(controller.isEngaged()); });
        touch(answer);
    }
    expectPage("zonesrails");
    tap("Back");
    expectPage("spacepanto");
    go();
}

TEST_F(EdgeToEdge, comesBackToARowThatWasLeftHalfSewnAndThenLosesItsPlace) {
    useRails();
    openWizard();
    takeSafeAreaAndDesign();
    tap("Next");
    tap("Next");
    tap("Top of the Quilt");
    setEdges({{{1, 1}, {21, 1}, {21, 11}, {1, 11}}});
    tap("Next");
    placeRow({1, 1}, {21, 1});
    expectPage("bobbinstart");
    tap("Sew Row");
    press("Optimize");
    touch("Reverse All");
    touch("Done");
    press("Sew");
    when([this] { return controller.sewnPath().size() >= 100; });
    touch("Stop");
    expectText("Sewing Paused");
    // No stays at the row and Yes leaves it. The wizard must then show the start of the row, since
    // a part does not count as sewn.
    press("Back");
    expectText("sewn only in part");
    touch("No");
    press("Back");
    touch("Yes");
    expectPage("bobbinstart");
    touch("Home");
    expectText("Your quilt is not finished yet.");
    touch("No");
    // Changing the machine would also end the quilt, so it has to ask the same question as Home.
    for (const char* button : {"Settings", "System Settings", "Change#2", "Mid Arm", "OK", "OK"})
        touch(button);
    expectText("Your quilt is not finished yet.");
    touch("No");
    tap("Starting Stitch");
    touch("OK");
    waitForCarriage();
    // The row runs from 1 to 21 and was reversed before it was left; the order must have been
    // kept.
    then([this] { EXPECT_GT(controller.position().x, 18) << "where the reversed row begins"; });
    tap("Back");
    expectPage("placepanto");
    tap("Next");
    tap("Sew Row");
    expectWindow("frmRovanta");
    then([] { EXPECT_GT(plotObject::shared().stitchAry.lines.at(0).x1, 18); });
    press("Tool Box");
    touch("Start in the Middle");
    // The last stitch is now the one chosen near x = 8, although nothing has been sewn from there.
    pressAt({8, 2}, "Closest Stitch");
    for (const char* const button : {"Done", "Repair", "Last Stitch"})
        press(button);
    when([] { return !TsUtilities::isButtonActionRunning(); });
    then([this] { EXPECT_NEAR(controller.position().x, 8, 0.5) << "and not where the row begins"; });
    press("Back");
    expectPage("bobbinstart");
    tap("Sew Row");
    expectWindow("frmRovanta");

    // Without power the carriage forgets where it stands: the row and the edges lie elsewhere now.
    then([this] { controller.restart(); });
    press("Sew");
    expectText("does not know where the Safe Area is");
    touch("OK");
    expectText("Touch Back");
    press("Back");
    tap("Sew Row");
    // The new area measures 41 × 11.5 instead of 42 × 12, so the old placement cannot be taken
    // over.
    pressAt({-3, -0.5F}, "Top Left");
    pressAt({38, 11}, "Bottom Right");
    expectText("has to be placed anew");
    touch("OK");
    expectPage("zonesrails");
    go();
}

TEST_F(EdgeToEdge, joinsTheRowsOfTwoPartsOnAHoop) {
    openWizard();
    expectPage("fabricfit");
    tap("Wider Than the Hoop");
    expectPage("setsafearealthoop");
    takeSafeAreaAndDesign();
    touch("Settings");
    touch("Stitch Settings");
    // One touch each here and at Tie Offs below; the check after them reads the results from the
    // preferences and the shared parameters.
    touch("Stitches Per Inch -");
    touch("Pull Bobbin Thread Steps");
    touch("OK");
    tap("Next");
    tap("Next");
    expectPage("zoneshoop");
    tap("Left End");
    setEdges({{{20, 1}, {41, 1}, {41, 5}, {20, 5}}});
    tap("Next");
    // The rows follow without a gap: the first from 1 to 4, the second from 4, of which the
    // quilt's edge at 5 leaves a strip.
    placeRow({20, 1}, {41, 1});
    MyPoint rowEnd;
    expectWindow("frmRovanta");
    press("Settings");
    touch("Tie Offs +");
    touch("OK");
    then([this] {
        EXPECT_THAT(folder.read(R"(supt\Preferences\rvPreferences)"), HasSubstr("<BOBBINSTEPS>FALSE<"));
        EXPECT_EQ(SewParameters::shared().stitchesPerInch(), 9);
        EXPECT_EQ(SewParameters::shared().tieOffs, 3);
    });
    sewAsShown();
    expectSewnWithin({20, 1}, {42, 4});
    // Kept for the other half of the quilt, which has to go on from this stitch.
    then([&] { rowEnd = plotObject::shared().stitchAry.lines.back().end(); });

    // A stopped move to the mark must not lead back to sewing the row.
    then([this] { controller.clearLog(); });
    press("Continue");
    when([this] { return controller.moves().size() >= 5; });
    touch("Stop");
    expectPage("bobbinend");
    tap("Next");
    markAt("markrightcorner", {41, 4});
    markAt("markleftcorner", {20, 4});
    // Single stitches for the marks do not enter the sewn path, so an empty one shows that the row
    // was not sewn again.
    then([this] { EXPECT_THAT(controller.sewnPath(), IsEmpty()); });
    expectPage("placepanto");
    tap("Back");
    expectText("you cannot go back and mark it");
    touch("No");
    placeRow({20, 4}, {41, 4});
    sewAsShown();
    expectSewnWithin({20, 4}, {42, 5});
    press("Continue");
    expectPage("markendpoint");
    // The second row ends 3 below the first, where the plan has it, even though its lower part was
    // cut off.
    then([&] { EXPECT_TRUE(isNear(controller.position(), {rowEnd.x, rowEnd.y + 3})); });
    tap("Single Stitch");
    wait(3000);
    tap("Next");
    expectText("It's time to move the fabric.");
    // Cancel must not lose the sewn row: Next leads back through it to the mark, which can be made
    // again.
    touch("Cancel");
    expectPage("placepanto");
    tap("Next");
    expectText("This row is sewn");
    press("Back");
    expectPage("markendpoint");
    tap("Single Stitch");
    wait(3000);
    tap("Next");
    touch("OK");

    // The fabric has moved to the left: the row goes on at its last stitch, and ends at the quilt's edge.
    tap("Right End");
    setEdges({{{1, 1}, {15, 1}, {15, 3.9F}, {1, 3.9F}}});
    tap("Next");
    expectText("the last stitch of the design");
    // pushCarriage() would take the place while the steps are still being queued, when `rowEnd` is
    // not yet known. This step reads it when it runs, and a refused push is reported as its reason
    // for waiting.
    step(QStringLiteral("push the carriage to the last stitch"), [&](QWidget&, Hand&) {
        return controller.push({2, rowEnd.y}) ? QString() : QStringLiteral("the motors hold it");
    });
    // The left node is touched at half the height of the box, 4.5 + 1.5 = 6, to join the design at
    // its last stitch. The right node then lies at 2 + 37.8 = 39.8.
    touchAt({2.1, 6});
    setNode({39.8, 1}, {16, 1});
    takePicture("frmTavro-joined");
    tap("Next");
    sewAsShown();
    expectSewnWithin({1, 1}, {15, 3.9F});
    // The first stitch begins exactly where the other half ended, so the seam has no gap.
    then([&] { EXPECT_TRUE(isNear(plotObject::shared().stitchAry.lines.at(0).start(), {2, rowEnd.y})); });
    press("Continue");
    expectText("Congratulations, you are finished!");
    then([] {
        for (const QLabel* text : Form::findLoaded("frmTavro")->findChildren<QLabel*>())
            EXPECT_FALSE(text->isVisible() && text->text().startsWith(u"Preparing"));
    });
    touch("OK");
    expectPage("home");
    go();
}

// No carriage is plugged in and the teaching mode is left on, so sizes are typed and tutorials
// open by themselves.
TEST_F(EdgeToEdge, teachesABeginnerInSimulation) {
    useRails();
    touch("Edge to Edge");
    touch("Next");
    expectText("How Edge to Edge Works");
    touch("Exit");
    expectText("The program cannot see your frame.");
    takePicture("frmImageViewer");
    touch("Auto Open On");
    touch("Close");
    expectPage("setsafearealt");
    expectWindow("frmTavro");
    tap("Set Top Left");
    enterNumber("100");
    tap("Set Bottom Right");
    enterNumber("12");
    tap("Next");
    expectText("You must first select a design.");
    touch("OK");
    tap("Choose a Design");
    chooseFile("Rolling Surf");
    tap("Next");
    touch("Next");
    expectText("Do not double click the buttons.");
    touch("OK");

    // Rows never overlap so far that one begins above the last.
    tap("Next");
    touch("Row Spacing");
    // A spacing of -2.75 with a height of 2.7 would begin the next row 0.05 above the last. It has
    // to be held at -2.5, which leaves 0.2.
    enterNumber("-2.75");
    touch("Back");
    touch("Pattern Height");
    enterNumber("2.7");
    touch("Details");
    expectText("2 3/4 (in)\n-2 1/2 (in)");
    wait(300);
    takePicture("frmTavro-details");

    // Another design is as high as the quilter has said.
    tap("Back");
    tap("Choose a Design");
    chooseFile("Lazy Loops");
    tap("Next");
    touch("Details");
    expectText("2 3/4 (in)\n");
    touch("Pattern Height");
    // Escape stays on the page, while answering No lets the quilter go on with this height.
    enterNumber("10.5");
    tap("Next");
    expectText("The panto height is almost the same");
    pressKey(Qt::Key_Escape);
    expectPage("sizepattern");
    tap("Next");
    touch("No");
    tap("Next");
    touch("No");
    tap("Whole Quilt");
    expectPage("edgesset");
    // Without a carriage, its picture is dragged across the screen to the quilt's corner. The
    // reach is 0.2 because a finger is less exact than a pushed carriage.
    drag({{50, 6}, {30, 3}, {1, 1}});
    then([] { EXPECT_TRUE(isNear(carriagePlace::state.position, {1, 1}, 0.2)); });
    touchAt({2.4, 2.4});
    expectText("tap the gray top-right node");
    touch("More Info");
    expectWindow("frmImageViewer");
    touch("Exit");
    touch("Settings");
    touch("System Settings");
    expectWindow("frmSettings");
    go();
}
