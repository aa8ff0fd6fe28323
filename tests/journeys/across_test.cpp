// One job after another: nothing of an earlier one may show in a later one.
#include "carriage/control/carriageMove.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/sewingValues.h"
#include "help/tutorials/teachMode.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "panto/designs.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/recording.h"
#include "ui/Form.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

using testing::FloatNear;
using testing::Pointwise;

namespace {

/// Where the layout's one block has its pattern, with its corner at 2, 1.
constexpr std::array laidOut{3.15F, 1.57F, 4.85F, 2.43F};

// Holds two patterns and the ways through the program that several tests take. The methods queue
// steps, so nothing happens before go.
class Across : public Journey {
  protected:
    Across() {
        // The roof is twice as wide as high. Owned has the same points and adds a notice, so the
        // two jobs differ in nothing but that.
        const std::string roof = patternFile({{0, 100}, {100, 0}, {200, 100}});
        folder.add(R"(Patterns\Block\Roof.kpf)", roof);
        folder.add(R"(Patterns\Block\Owned.kpf)", roof + "\r\n<HEADER> By Ann </HEADER>\r\n");
    }
    // The caller's place is passed on, so that a failing touch is reported at the line of the
    // test.
    void choose(std::initializer_list<std::string_view> way, Where where = Where::current()) {
        for (const std::string_view item : way)
            touch(item, where);
    }
    void startStraightOnTheSewingScreen() {
        plugInCarriage();
        choose({"Options", "Open straight on the sewing screen", "OK"});
    }
    void openPattern(std::string_view pattern, Where where = Where::current()) {
        touch("Open a Pattern", where);
        chooseFile(pattern, where);
        touch("No", where);  // the safe area stays
    }
    /// Of one block, 4 x 2 inches.
    void layOut(std::string_view pattern) {
        choose({"Quilt Layout", "No", "Setup"});
        setNumber("Across", "1");
        // With a single block the whole layout is 4 x 2, and the place of its pattern can be told
        // from one corner.
        setNumber("Down", "1");
        setNumber("Block Width", "4");
        setNumber("Block Height", "2");
        choose({"OK", "Read Pattern"});
        chooseFile(pattern);
        choose({"Select", "Select All", "Place"});
    }
    // The corners go clockwise around a box of 4 x 2 whose upper left corner is at 7, 2.
    void placeInBlock() {
        pressAt({7, 2}, "Upper Left");
        pressAt({11, 2}, "Upper Right");
        pressAt({11, 4}, "Lower Right");
        pressAt({7, 4}, "Lower Left");
    }
    void sewWithin(std::array<float, 4> box, Where where = Where::current()) {
        sewAsShown("Sew", where);
        // The extents must match the box on all four sides within 0.2, so a path that is too small
        // fails as well as one that is too large. The box is copied, as the step is taken after
        // this method has returned.
        then([=, this] {
            EXPECT_THAT(ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                        Pointwise(FloatNear(0.2F), box))
                << "line " << where.line();
        });
    }
    void useRails() {
        // Both files are written at once, so the program finds the rails when it starts.
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
        folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES></NAMES><SELECTED>SCROLL</SELECTED>");
    }
    /// From the home screen to the sewing screen, with a row of 20 x 3 inches at 1, 1.
    void placeRowInWizard() {
        choose({"Edge to Edge", "Next"});
        press("Set Top Left");
        wait(600);
        pushCarriage({42, 12});
        press("Set Bottom Right");
        press("Choose a Design");
        chooseFile("Lazy Loops");
        for (const char* button : {"Next", "Next", "Next", "Top of the Quilt"})
            press(button);
        // The carriage is led to the place first, because a touched node takes the place of the
        // needle at that moment.
        const auto setNode = [this](QPointF node, MyPoint needle) {
            pushCarriage(needle);
            touchAt(node);
        };
        // The four nodes put the quilt from 1, 1 to 21, 11, which makes it 20 x 10.
        setNode({2.4, 2.4}, {1, 1});
        setNode({39.6, 2.4}, {21, 1});
        setNode({39.6, 9.6}, {21, 11});
        setNode({2.4, 9.6}, {1, 11});
        press("Next");
        // The row gets its own two ends at the top of the quilt, 20 inches apart.
        setNode({2.1, 4.5}, {1, 1});
        setNode({38.8, 1}, {21, 1});
        press("Next");
        press("Sew Row");
    }
    /// In simulation, from the screen in front.
    void enterSafeArea(std::string_view width, Where where = Where::current()) {
        // Several buttons have the caption "Change", so the number tells which is meant: the third
        // is for the safe area, the first for the frame.
        choose({"Help", "Settings", "Change#3"}, where);
        enterNumber(width, where);
        enterNumber("10", where);
        touch("OK", where);
    }
    void expectNotice(const std::string& notice, Where where = Where::current()) {
        // The notice is read when the journey gets here, not when the step is queued.
        then([=] { EXPECT_EQ(copyrighthandler::getNotice(), notice) << "line " << where.line(); });
    }
};

}  // namespace

TEST_F(Across, sewsADrawingInALayoutAndThenInAPantograph) {
    plugInCarriage();
    choose({"Pattern Designer", "Grid Snap", "Node Spacing"});
    // The three nodes make a peak of 200 x 100, the same shape as the roof, so the box for the
    // laid out roof holds for the drawing too.
    drag({{-200, 0}, {-100, -100}});
    touchAt({0, 0});
    touch("Save");
    saveAs("Peak");
    touch("Back");

    layOut("Peak");
    choose({"Sew", "No", "No"});
    pressAt({2, 1}, "Corner A");
    touch("OK");
    // The block reaches from 2, 1 to 6, 3, and the pattern lies around its centre at 4, 2.
    sewWithin(laidOut);
    press("Next Zone");
    choose({"Yes", "No"});

    choose({"Pantograph", "No", "Choose a Pattern"});
    chooseFile("Peak");
    // At a height of 2 the peak is 4 wide, so a width of 8 holds two of them, from 10, 5 to 18, 7.
    setNumber("Total Width", "8");
    setNumber("Total Height", "2");
    setNumber("Pattern Height", "2");
    choose({"Sew", "No"});
    pressAt({10, 5}, "Corner A");
    touch("OK");
    sewWithin({10, 5, 18, 7});
    go();
}

TEST_F(Across, sewsABorderAfterAZoneProjectWithSettingsOfItsOwn) {
    plugInCarriage();
    layOut(R"(Block\Owned)");
    choose({"Sew", "No", "Yes"});
    saveAs("Roofs");
    expectNotice("By Ann");
    choose({"Back", "Back", "No"});
    // The project is written by the program during the journey, so it can be altered only in a
    // step behind that.
    then([this] {
        const std::string file = R"(Patterns\Zone Projects\Roofs.zpf)";
        std::string project = folder.read(file);
        // The 13 characters are the opening tag and TRUE, and the closing tag stays. If the text
        // were not found, replace would throw, so the test cannot go on with an unaltered project.
        project.replace(project.find("<SEWTHRU>TRUE"), 13, "<SEWTHRU>FALSE");
        folder.add(file, project);
    });
    openPattern(R"(Patterns\Zone Projects\Roofs)");
    choose({"Yes", "OK"});
    pressAt({2, 1}, "Corner A");
    touch("OK");
    // This shows that the project's own value was really in force, without which the check behind
    // "Borders" would prove nothing.
    then([] { EXPECT_FALSE(sewingValues::state.sewThru); });
    expectNotice("");
    choose({"Back", "Borders"});
    then([] { EXPECT_TRUE(sewingValues::state.sewThru); });

    choose({"No", "Miter", "On the Fabric"});
    setNumber("Border width", "2");
    pushCarriage({12, 5});
    touch("Outer Left");
    pushCarriage({22, 5});
    choose({"Outer Right", "Pattern", "Choose Fill"});
    chooseFile(R"(Patterns\Block\Roof)");
    touch("Sew All");
    sewAsShown();
    then([this] {
        // The border is 10 wide, from 12 to 22, and 2 high, from 5 to 7. A tenth of an inch is
        // allowed on each side.
        const auto [left, top, right, bottom] = ExtentsTracker::of(controller.sewnPath()).GetExtents();
        EXPECT_TRUE(left > 11.9 && top > 4.9 && right < 22.1 && bottom < 7.1)
            << left << ' ' << top << ' ' << right << ' ' << bottom;
    });
    go();
}

TEST_F(Across, sewsAPlainPatternAfterASliceAndAfterAClippedOne) {
    startStraightOnTheSewingScreen();
    layOut(R"(Block\Owned)");
    choose({"Tools", "Virtual Longarm", "No", "Sew"});
    pressAt({2, 1}, "Top Left");
    // The slices together have to give the same box as the block sewn in one piece.
    sewWithin(laidOut);
    choose({"Back", "Back", "Back", "No"});

    openPattern("Roof");
    expectNotice("");
    choose({"Method", "Four Points", "Stretch", "OK"});
    placeInBlock();
    choose({"Plug-ins", "Pattern Nocten"});
    // This region, from 10, 1 to 12, 5, covers the right quarter of the block that reaches from 7
    // to 11.
    for (const MyPoint corner : {MyPoint{10, 1}, {12, 1}, {12, 5}, {10, 5}}) {
        pushCarriage(corner);
        touch("Add Point");
        wait(600);
    }
    touch("OK");
    expectWindow("frmRovanta");
    // Makes sure that there is a region left over for the next job to be troubled by.
    then([] { EXPECT_NE(carriageMove::state.clipRegionBoxes, ""); });
    touch("Back");

    // The same stitches in the same place
    openPattern("Owned");
    expectText("do not hold for this one");
    touch("OK");
    expectNotice("By Ann");
    placeInBlock();
    // With the region still in force, the path could not reach both the left and the right side of
    // the block.
    sewWithin({7, 2, 11, 4});
    go();
}

TEST_F(Across, savesAPlacedPatternWithItsOwnNoticeOnly) {
    touch("Open a Pattern");
    // Owned comes first, so that its notice is there to be carried over into the second file by
    // mistake.
    chooseFile(R"(Block\Owned)");
    touch("Save");
    saveAs("First");
    touch("Open");
    chooseFile("Roof");
    touch("Save");
    saveAs("Second");
    then([this] {
        EXPECT_EQ(copyrighthandler::getPatternHeader(folder.path(R"(Patterns\Block\First.kpf)")), "By Ann");
        // An empty text would contain no header either, so it is ruled out separately.
        EXPECT_THAT(folder.read(R"(Patterns\Block\Second.kpf)"),
                    testing::AllOf(testing::Ne(""), testing::Not(testing::HasSubstr("HEADER"))));
    });
    go();
}

TEST_F(Across, recordsAndSewsAfterARowOfTheWizard) {
    useRails();
    teachMode::set(false);
    plugInCarriage();
    placeRowInWizard();
    sewAsShown();
    press("Continue");
    expectWindow("frmTavro");
    touch("Settings");
    // In the middle of a wizard's project the safe area cannot be changed, and the message says
    // so.
    choose({"System Settings", "Change#3"});
    expectText("by restarting a project");
    choose({"OK", "OK"});
    press("Home");
    touch("Yes");
    touch("Record");
    // The recorded line starts at 2, 2 and ends at 4, 3, well apart from the ends of the row that
    // was sewn before.
    pressAt({2, 2}, "Record");
    expectText("Lead the machine along your line");
    wait(1500);
    pushCarriage({4, 3});
    wait(300);
    touch("Stop");
    // The recording must hold the new line alone, and the row's stitches must be gone. The safe
    // area is still the one of the wizard, whose lower corner was set at 42, 12.
    then([] {
        EXPECT_THAT(ExtentsTracker::of(modDraw::state.recordPoints).GetExtents(),
                    Pointwise(FloatNear(0.01F), {2, 2, 4, 3}));
        EXPECT_TRUE(plotObject::shared().stitchAry.lines.empty());
        EXPECT_EQ(plotObject::shared().getSafeY(), 12);
    });
    press("Place");
    touch("OK");
    saveAs("Hook");
    choose({"No", "Sew", "Yes"});
    sewAsShown();
    // The ratio is compared and not the extents, so that it does not matter how large the line is
    // placed. It is 2 wide and 1 high, and a loop of the row would change that.
    then([this] {
        const auto [left, top, right, bottom] = ExtentsTracker::of(controller.sewnPath()).GetExtents();
        EXPECT_NEAR((right - left) / (bottom - top), 2, 0.05) << "the recorded line, and no loop of the row";
    });
    go();
}

TEST_F(Across, leavesEachScreenWhoseSafeAreaHasChanged) {
    float width = 30;
    // Each call takes an inch off the width, beginning with 29, so that the area differs from the
    // one before. The count runs on while the steps are being queued, hence the check keeps a copy
    // of its own width.
    const auto changeSafeArea = [&] {
        choose({"Help", "Settings", "Change#3"});
        pressAt({0, 0}, "Top Left");
        pressAt({--width, 10}, "Bottom Right");
        touch("OK");
        then([width] { EXPECT_EQ(plotObject::shared().getSafeX(), width); });
    };
    plugInCarriage();
    // These two screens were set up for the old area, so they close and lead back to the home
    // screen.
    for (const char* screen : {"Pantograph", "Borders"}) {
        choose({screen, "No"});
        changeSafeArea();
        expectWindow("frmMaster");
    }
    openPattern(R"(Block\Roof)");
    changeSafeArea();
    touch("No");
    expectWindow("frmMaster");
    // A layout does not depend on it.
    touch("Quilt Layout");
    changeSafeArea();
    expectWindow("frmMorvane");

    // Nor does a drawing.
    choose({"Back", "Pattern Designer"});
    changeSafeArea();
    expectWindow("frmCorvanel");
    go();
}

TEST_F(Across, sewsNothingInASafeAreaOfWhichOneCornerHasMoved) {
    plugInCarriage();
    openPattern(R"(Block\Roof)");
    choose({"Help", "Settings", "Change#3"});
    // The second corner is never shown, so the stored area would be made of one new corner and one
    // old one.
    pressAt({20, 5}, "Top Left");
    choose({"Back", "OK"});
    // The offer to measure anew is declined, but the next job asks for the corners.
    expectText("reset the Safe Area");
    choose({"No", "Record"});
    expectText("Safe Area: First Corner");
    // The corners at 0, 0 and 22, 7 give the size that the next message must name.
    pressAt({0, 0}, "Top Left");
    pressAt({22, 7}, "Bottom Right");
    expectText("22 x 7");
    then([] { EXPECT_NE(plotObject::shared().destObj, nullptr) << "The area is drawn."; });
    go();
}

TEST_F(Across, leavesTheSewingScreenAndWhatLedThereForANewSafeArea) {
    // Without a carriage the program runs in simulation, where the safe area is entered in numbers
    // and not shown with the needle.
    touch("Open a Pattern");
    chooseFile(R"(Block\Roof)");
    choose({"Sew", "Yes"});
    expectWindow("frmRovanta");
    enterSafeArea("30");
    expectWindow("frmMaster");

    choose({"Pantograph", "Choose a Pattern"});
    chooseFile(R"(Patterns\Block\Roof)");
    setNumber("Total Width", "20");
    setNumber("Pattern Height", "4");
    choose({"Sew", "Yes"});
    // Saving under this name writes the zone project that is opened again further down.
    saveAs("Roofs");
    expectWindow("frmRovanta");
    // The project was cut for a width of 30 and the area is now 9 wide, which is why the program
    // offers other zones below.
    enterSafeArea("9");
    touch("No");  // the design is not saved
    expectWindow("frmMaster");

    // The project is zoned for the area as it is now, if that is wanted.
    touch("Open a Pattern");
    chooseFile(R"(Patterns\Zone Projects\Roofs)");
    touch("Yes");
    expectText("Cut it into other zones?");
    touch("Yes");
    expectText("Zone Size (max): 9 x 8");
    touch("OK");
    expectWindow("frmRovanta");
    enterSafeArea("25");
    expectWindow("frmMaster");
    go();
}

TEST_F(Across, keepsTheSafeAreaUnderAZoneThatIsPlaced) {
    plugInCarriage();
    layOut(R"(Block\Roof)");
    choose({"Sew", "No", "No"});
    pressAt({2, 1}, "Corner A");
    // The zone already has its place on the quilt, and a new safe area would take away what that
    // place was reckoned from.
    choose({"OK", "Help", "Settings", "Change#3"});
    expectText("You must first exit the Quilting Interface");
    choose({"OK", "OK"});
    // The refused change must have moved nothing, so the zone is sewn at the same place as without
    // it.
    sewWithin(laidOut);
    go();
}

TEST_F(Across, sewsNothingThatWasCapturedFromAnotherCorner) {
    plugInCarriage();
    openPattern(R"(Block\Roof)");
    choose({"Multi", "Multi-Placement", "OK", "Pattern", "No", "Toolbox", "Set Safe Area", "Yes"});
    // The captured jobs were placed from the old corner, so they may not be sewn from this new
    // one.
    pressAt({2, 1}, "Top Left");
    pressAt({38, 10}, "Bottom Right");
    expectText("Nothing captured yet");

    // The same once more by way of the settings, where the program also tells the quilter that the
    // jobs have to be captured anew.
    choose({"Multi", "Pattern", "No", "Help", "Settings", "Change#3"});
    pressAt({2, 1}, "Top Left");
    pressAt({34, 9}, "Bottom Right");
    choose({"OK", "No"});
    expectText("captured anew");
    touch("OK");
    expectText("Nothing captured yet");
    go();
}

TEST_F(Across, cutsAPatternOffAtASafeAreaThatWasSetFromTheToolbox) {
    plugInCarriage();
    openPattern(R"(Block\Roof)");
    choose({"Toolbox", "Set Safe Area"});
    // The area is smaller than the pattern, 9 x 4, so the path has to end exactly on the edges at
    // 0 and 9 and not beyond.
    pressAt({0, 0}, "Top Left");
    pressAt({9, 4}, "Bottom Right");
    expectText("Outside the Safe Area");
    choose({"OK", "Sew", "Yes"});
    sewWithin({0, 0, 9, 3.5F});  // the roof leaves it at the top and at both sides
    go();
}

TEST_F(Across, givesTheQuilterHisOwnSettingsBackBehindEachJob) {
    // The two files in which the settings are kept are joined to one text, so a change to any of
    // them shows in a single comparison.
    const auto stored = [this] {
        return folder.read(R"(supt\Preferences\rvPreferences)") +
               folder.read(R"(Plugins\Zone Management\Zone Settings.txt)");
    };
    // The text is filled by a step and compared by later ones. It is held by reference, which
    // works because go returns before the test's variables end.
    std::string own;
    const auto expectOwn = [&](std::string_view behind, Where where = Where::current()) {
        expectWindow("frmMaster", where);
        // The name is copied, since the parameter is gone when the step is taken.
        then([&, behind] { EXPECT_EQ(stored(), own) << behind; });
    };
    plugInCarriage();
    // These values are the quilter's own, and a job that brings others must not leave them in the
    // files.
    then([&] {
        SewParameters& settings = SewParameters::shared();
        settings.speedSelect = "Fast";
        settings.TrimPause = 0;
        settings.placementMethod = "Block";
        settings.fillMethod = "Center";
        settings.patternMarginWidth = settings.patternMarginHeight = 0.5F;
        settings.saveRvPreferences("rvPreferences");
        // Read back after the saving, so the comparison starts from the text just as the program
        // writes it.
        own = stored();
    });
    choose({"Edge to Edge", "Home"});
    expectOwn("a look at the wizard");
    // Each job is left by "Back" until the home screen is reached, and the files are compared
    // there.
    layOut(R"(Patterns\Block\Roof)");
    choose({"Sew", "No", "No", "Zone Manager", "Yes", "OK", "Back", "Back", "No"});
    expectOwn("a layout in zones");
    layOut(R"(Patterns\Block\Roof)");
    choose({"Tools", "Virtual Longarm", "No", "Sew", "Back", "Back", "Back", "No"});
    expectOwn("slices");
    choose({"Pantograph", "No", "Choose a Pattern"});
    chooseFile(R"(Patterns\Block\Roof)");
    setNumber("Pattern Height", "6");
    choose({"Sew", "No", "Back", "Back", "No"});
    expectOwn("a pantograph");
    go();
}

namespace {

using Path = std::vector<MyPoint>;

// The two places are far enough apart that blocks of 4 x 2 at them do not touch.
constexpr MyPoint here{7, 2}, beside{20, 6};

/// Jobs of the sewing screen, each with its upper left corner at a place. All but the plain one leave
/// something behind that must not show in the next.
class Jobs : public Across {
  public:
    struct Kind {
        const char* name;
        // A pointer to a member function lets a table name the job, which is then prepared on the
        // fixture of the running test.
        void (Jobs::*prepare)(MyPoint corner);
        // The first entry is a button of the front panel, and those behind it are touched on the
        // screens that follow.
        std::vector<std::string_view> wayHome = {"Back"};
    };

    void plain(MyPoint corner) {
        openPattern(R"(Patterns\Block\Roof)");
        // The flags are read and set while the steps are queued, so they follow the order of the
        // calls in the test. After a clipped job the program shows one more message, and it has to
        // be closed here.
        if (std::exchange(wasClipped, false)) touch("OK");  // the regions do not hold for this one
        // The method stays chosen for the rest of the journey, so it is set with the first pattern
        // alone.
        if (!std::exchange(isMethodChosen, true)) choose({"Method", "Four Points", "Stretch", "OK"});
        const auto [x, y] = corner;
        pressAt(corner, "Upper Left");
        pressAt({x + 4, y}, "Upper Right");
        pressAt({x + 4, y + 2}, "Lower Right");
        pressAt({x, y + 2}, "Lower Left");
    }
    void clipped(MyPoint corner) {
        plain(corner);
        choose({"Plug-ins", "Pattern Nocten"});
        // The regions of an earlier clipped job are still there when the window opens again, and
        // new points would be added to them.
        if (std::exchange(hasRegions, true)) touch("Remove");
        // For the corner at 7, 2 the region reaches from 10, 1 to 12, 5, over the right quarter of
        // the block and an inch beyond it on three sides.
        for (const MyPoint offset : {MyPoint{3, -1}, {5, -1}, {5, 3}, {3, 3}}) {
            pushCarriage({corner.x + offset.x, corner.y + offset.y});
            touch("Add Point");
            wait(600);
        }
        touch("OK");
        expectWindow("frmRovanta");
        pushCarriage({corner.x, corner.y + 2});  // no region lies on the way to the first stitch
        // The next pattern, of whatever kind, is opened by plain, which then expects the message.
        wasClipped = true;
    }
    void compensated(MyPoint corner) {
        plain(corner);
        choose({"Plug-ins", "Fabric Compensation"});
        // The adjustment is taken half an inch above the middle of the upper side, for the corner
        // at 7, 2 at 9, 1.5.
        pushCarriage({corner.x + 2, corner.y - 0.5F});
        choose({"Add Adjustment", "OK"});
    }
    void nudged(MyPoint corner) {
        plain(corner);
        choose({"Plug-ins", "Adjust End Points", "Auto Move", "Last", "Large Steps", "Right", "OK"});
    }
    void ditch(MyPoint corner) {
        plain(corner);
        // The caption tells the state, so a setting left on by an earlier job would leave no
        // button with this text.
        press("Ditch: Off");
    }
    void turnedOver(MyPoint corner) {
        plain(corner);
        press("Tool Box");
        touch("Flip Top to Bottom");
    }
    void zone(MyPoint corner) {
        layOut(R"(Patterns\Block\Roof)");
        // Unlike the jobs built on plain, this one takes its place from a single corner, because
        // the layout has fixed the size.
        choose({"Sew", "No", "No"});
        pressAt(corner, "Corner A");
        touch("OK");
    }
    void slice(MyPoint corner) {
        layOut(R"(Patterns\Block\Roof)");
        choose({"Tools", "Virtual Longarm", "No", "Sew"});
        pressAt(corner, "Top Left");
    }

  private:
    // They hold for one journey: what the program has been told so far, and what it will therefore
    // ask or leave out.
    bool isMethodChosen = false, hasRegions = false, wasClipped = false;
};
// GoogleTest finds this by its argument and uses the text in the test's name, so a kind's name may
// have just letters, digits and underscores and must be unique.
void PrintTo(const Jobs::Kind& kind, std::ostream* out) {
    *out << kind.name;
}

class SecondJob : public Jobs, public testing::WithParamInterface<Jobs::Kind> {
  protected:
    /// Expects what the first job of this kind has sewn, `first`, once more at this place.
    void sew(const Kind& kind, MyPoint corner, Path& first, Where where = Where::current()) {
        (this->*kind.prepare)(corner);
        sewAsShown("Sew", where);
        // The kind and the corner are copied, but the first path is a reference, so it must
        // outlive go. The test keeps it as a local variable for that reason.
        then([=, this, &first] {
            Path path = controller.sewnPath();
            // Places are taken from the corner, so that a job at 20, 6 can be compared with the
            // same one at 7, 2.
            for (MyPoint& point : path)
                point = {point.x - corner.x, point.y - corner.y};
            // The first run has nothing to be compared with and becomes the measure for the later
            // ones.
            if (first.empty()) first = path;
            // The paths must have the same number of places, in the same order, each within 0.02
            // inches.
            const auto isNear = [](MyPoint a, MyPoint b) { return std::hypot(a.x - b.x, a.y - b.y) < 0.02; };
            EXPECT_TRUE(std::ranges::equal(path, first, isNear))
                << kind.name << ", line " << where.line() << ": " << path.size() << " places for "
                << first.size();
        });
        press(kind.wayHome.front(), where);
        for (const std::string_view step : kind.wayHome | std::views::drop(1))
            touch(step, where);
        // The next job starts from the home screen, so a way home that ends elsewhere is noticed
        // here.
        expectWindow("frmMaster", where);
    }
};

// This job is sewn between the others, to show what they leave behind.
const Jobs::Kind simple{"plain", &Jobs::plain};
const Jobs::Kind kinds[] = {
    {"clipped", &Jobs::clipped},
    {"compensated", &Jobs::compensated},
    {"nudged", &Jobs::nudged},
    {"ditch", &Jobs::ditch},
    {"turnedOver", &Jobs::turnedOver},
    {"zone", &Jobs::zone, {"Next Zone", "Yes", "No"}},
    {"slice", &Jobs::slice, {"Back", "Back", "Back", "No"}},
};

}  // namespace

TEST_P(SecondJob, isSewnAsIfItWereTheFirst) {
    const Kind& own = GetParam();
    // Two measures are kept, one for the plain job and one for the other kind, since their
    // stitches differ.
    Path ownPath, plainPath;
    startStraightOnTheSewingScreen();
    sew(simple, here, plainPath);
    // The kind follows the plain job, then itself at the same place, then itself at another one.
    for (const MyPoint next : {here, here, beside})
        sew(own, next, ownPath);
    // Now the plain job follows the special one, and the special one comes back after it. That
    // gives seven jobs in one journey.
    sew(simple, here, plainPath);
    sew(own, here, ownPath);
    sew(simple, here, plainPath);
    go();
}

INSTANTIATE_TEST_SUITE_P(Across, SecondJob, testing::ValuesIn(kinds), testing::PrintToStringParamName());

namespace {

struct Road {
    const char* name;
    std::vector<std::string_view> toSettings;  // a pattern is chosen by its path
    // What the open screens ask while they are being closed. An empty list stands for a road on
    // which nothing is asked.
    std::vector<std::string_view> answers = {};
};
void PrintTo(const Road& road, std::ostream* out) {
    *out << road.name;
}

class NewFrame : public Across, public testing::WithParamInterface<Road> {};

// A constant of its own, because the test compares with it to tell a pattern's path from the
// caption of a button.
constexpr std::string_view roof = R"(Patterns\Block\Roof)";
// Each road leaves other screens open beneath the settings, and all of them have to close.
const Road roads[] = {
    {"home", {"Settings"}},
    {"wizard", {"Edge to Edge", "Settings", "System Settings"}},
    {"borders", {"Borders", "Help", "Settings"}},
    {"placement", {"Open a Pattern", roof, "Help", "Settings"}},
    {"sewing", {"Open a Pattern", roof, "Sew", "Yes", "Help", "Settings"}},
    {"pantograph", {"Pantograph", "Choose a Pattern", roof, "Help", "Settings"}, {"No"}},
    {"zones",
     {"Quilt Layout", "Read Pattern", roof, "Select", "Select All", "Place", "Sew", "No", "Help", "Settings"},
     {"No"}},
    {"layout", {"Quilt Layout", "Help", "Settings"}},
    {"designerOfLayout", {"Quilt Layout", "Tools", "Pattern Designer", "Help", "Settings"}},
    {"slices",
     {"Quilt Layout", "Read Pattern", roof, "Select", "Select All", "Place", "Tools", "Virtual Longarm",
      "Sew", "Help", "Settings"},
     {"No"}},
};

}  // namespace

TEST_P(NewFrame, closesAllScreensAndEndsTheProgram) {
    teachMode::set(false);
    // The path of the roof goes to the file window, and any other entry is touched as a button.
    for (const std::string_view way : GetParam().toSettings)
        way == roof ? chooseFile(way) : touch(way);
    choose({"Change#1", "Yes", "Fabric Scrolling Frame", "OK"});
    // The questions come after the new frame has been confirmed, while the screens beneath are
    // closing.
    for (const std::string_view answer : GetParam().answers)
        touch(answer);
    expectText("The program will now shut-down");  // the restart utility is not in a journey's folder
    then([this] {
        // Two forms are left at this point, so a screen that stayed open on the way would raise
        // the count.
        EXPECT_EQ(Form::loadedForms().size(), 2U) << "the home screen and the message";
        EXPECT_THAT(folder.read(R"(supt\auxfiles\frametype.txt)"), testing::HasSubstr("SCROLL"));
    });
    go();
}

INSTANTIATE_TEST_SUITE_P(Across, NewFrame, testing::ValuesIn(roads), testing::PrintToStringParamName());
