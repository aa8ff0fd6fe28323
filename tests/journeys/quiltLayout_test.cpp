/*
 * Drives the quilt window and the windows behind it as a user would, from laying out blocks to
 * sewing zones and slices, and checks saved files, shared state and the path that the controller
 * sewed. A journey is written as a list of steps, and go() at its end carries them out, so values
 * read from the running program belong inside then() or when(). Locals that such steps fill are
 * captured by reference and have to live until go() returns. Quilt, zones, stitches and settings
 * sit in shared objects, which lets a step compare what was laid out with what was cut or sewn.
 */
#include "carriage/control/runState.h"
#include "core/program/smallSettings.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "io/printing/PrintHandler.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "pattern/Flatten.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"
#include "platform/picture.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/blocks/quiltOutput.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/placing/PlacementPoints.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/zoneQuilt.h"

using QuiltCtl::Blocks;

namespace {

// The helpers only string steps together, so they can be called wherever the windows they touch
// are expected to be open. Lengths are passed as text because they are entered into number fields.
class QuiltLayoutJourney : public Journey {
  protected:
    /// Folders are counted from the one that was used last.
    void readPattern(std::string_view pattern) {
        // The pattern is only read here; it reaches the blocks with a later touch on Place, and
        // then only those that are selected.
        touch("Read Pattern");
        chooseFile(pattern);
    }
    void choose(std::string_view menu, std::string_view entry) {
        touch(menu);
        touch(entry);
    }
    // Sets counts and block size, which together give the quilt size: 3 down at a height of 5
    // makes a quilt 15 high.
    void setUpBlocks(std::string_view across, std::string_view down, std::string_view width,
                     std::string_view height) {
        touch("Setup");
        setNumber("Across", across);
        setNumber("Down", down);
        setNumber("Block Width", width);
        setNumber("Block Height", height);
        touch("OK");
    }
    /// A pattern in each block, as large as it.
    void fill(std::string_view across, std::string_view down, std::string_view width, std::string_view height,
              std::string_view pattern = R"(Block\Garden Snail)") {
        setUpBlocks(across, down, width, height);
        readPattern(pattern);
        choose("Select", "Select All");
        touch("Place");
    }
    // Leaves the first of two slices open for sewing. One block across and three down, each 2 x 5,
    // give a quilt of 2 x 15; the drag moves the cut from 11.4 up to 7.5, so both slices are 7.5
    // high. Journeys that use this rely on that 7.5 as the offset of the second slice.
    void cutIntoTwoSlices() {
        plugInCarriage();
        touch("Quilt Layout");
        touch("No");
        fill("1", "3", "2", "5");
        choose("Tools", "Virtual Longarm");
        touch("No");
        expectText("2 slices");
        touch("Max");
        drag({{3, 11.4}, {3, 9}, {3, 7.5}});
        touch("Sew");
    }
    void openSample(std::string_view function) {
        touch(function);
        chooseFile("Hearts and Blossoms");
    }
};

// Compares total line length, zones against whole quilt, so a piece lost or doubled when the
// pattern was split shows up as a difference. It does not notice a piece of the right length in
// the wrong place.
void expectWholeInZones() {
    double zoned = 0, laidOut = 0;
    for (int row = 0; row < zoneQuilt::shared().getZoneRowCount(); ++row)
        for (int zone = 0; zone < zoneQuilt::shared().getZoneCount(row); ++zone)
            for (const PlotLine& line : pathToLines(QuiltInterfaceHolder::shared().getZoneData({row, zone})))
                zoned += line.length();
    // Has to come before flatLines is read, so that the sum is of the quilt as it is now and not
    // of something plotted earlier.
    PatternCtl::plotQuiltForOutput();
    for (const PlotLine& line : Flatten::state.flatLines)
        laidOut += line.length();
    // Without this lower limit two empty results would agree, 0 with 0, and the comparison below
    // would pass.
    EXPECT_GT(laidOut, 100);
    EXPECT_NEAR(zoned, laidOut, 1);
}

/// About two to a stitch.
std::vector<MyPoint> pointsAlongFlatLines() {
    constexpr double apart = 0.05;
    std::vector<MyPoint> points;
    double along = 0;
    for (const PlotLine& line : Flatten::state.flatLines) {
        for (; along < line.length(); along += apart) {
            const auto share = static_cast<float>(along / line.length());
            points.push_back({std::lerp(line.x1, line.x2, share), std::lerp(line.y1, line.y2, share)});
        }
        along -= line.length();
    }
    return points;
}

/// The points that are farther than a stitch or two from all of the others.
std::vector<MyPoint> strays(std::vector<MyPoint> points, const std::vector<MyPoint>& others) {
    // Works on a copy, so the caller's list stays whole. Nearness is measured for x and y apart: a
    // point off by 0.19 in both counts as near, although it is about 0.27 away. If others is empty
    // nothing is near and all points are returned. Each call looks one way only, so a full
    // comparison needs a second one with the lists swapped.
    std::erase_if(points, [&](MyPoint point) {
        return std::ranges::any_of(others, [&](MyPoint other) {
            return std::fabs(other.x - point.x) < 0.2F && std::fabs(other.y - point.y) < 0.2F;
        });
    });
    return points;
}

}  // namespace

// Walks through most block settings in one sitting, then reads the saved quilt back to see that
// they all reached the file.
TEST_F(QuiltLayoutJourney, shapesBlocksAndSavesTheQuilt) {
    touch("Quilt Layout");
    expectText("Quilt: 40 x 40");
    takePicture("frmMorvane-empty");
    touch("Setup");
    touch("Across -");
    setNumber("Down", "3");
    setNumber("Block Width", "10");
    // Given as the height of the quilt, not of a block: 30 over 3 rows makes blocks 10 high, and
    // 40 at a width of 10 makes four columns.
    setNumber("Quilt Height", "30");
    touch("OK");
    expectText("Quilt: 40 x 30       Block: 10 x 10");

    readPattern(R"(Block\Feather Wreath)");
    touch("Place");
    expectText("To place a pattern, select at least one block.");
    touch("OK");
    touch("Checkerboard Select");
    touch("Place");
    // Turns the selection over to the other half of the checkerboard, so the second pattern fills
    // the blocks that the first left free. The adjustments that follow apply to this half, which
    // includes block {1, 0}.
    touch("Invert Select");
    readPattern("Garden Snail");
    touch("Place");
    takePicture("frmMorvane-blocks");
    touch("Adjust");
    touch("Step Size");
    touch("Wider");
    takePicture("frmMorvane-size");
    touch("Move");
    touch("Up");
    touch("Rotate");
    touch("Rotate CW");
    // Undo and Redo are both tried on the rotation, and Redo has to come last because -90 is
    // expected in the saved file.
    touch("Undo");
    expectText("Rotation: 0°");
    touch("Redo");
    expectText("Rotation: -90°");
    takePicture("frmMorvane-rotate");

    choose("Select", "Unselect All");
    // Left of the quilt, level with the row from 20 to 30. The repeat settings made next are later
    // looked up in {3, 2}, at the far end of that row.
    touchAt({-1, 25});
    touch("Repeat");
    setNumber("Count", "2");
    touch("Nested");
    takePicture("frmMorvane-repeat");
    touch("Ripple");
    touch("Top hills");
    touch("Bottom count follows top");
    touch("Top +");
    takePicture("frmMorvane-ripple");
    touchAt({41, 25});
    touchAt({5, 5});
    touch("Blocks");
    readPattern(R"(Up\Triangle\Water Lily)");
    touch("Place");
    touch("Triangle");
    touch("Criss Cross");
    touch("Zoom");
    touch("Top");
    takePicture("frmMorvane-triangles");
    touch("Blocks");
    touch("Delete");
    expectNoText("Touch Zoom again");
    // Brings back the triangles that were just deleted; without it the saved file would not hold
    // the TriangleMode checked at the end.
    touch("Undo");

    choose("Select", "Unselect All");
    touch("Setup");
    touch("No");
    touch("Down +");
    // Cancel has to drop the added row, so the size below is still 30 high.
    touch("Cancel");
    expectText("Quilt: 40 x 30");
    expectText("Tap blocks or drag across them to select them");
    touch("Back");
    touch("Yes");
    saveAs("Sampler");
    expectWindow("frmMaster");
    then([&] {
        // The default quilt replaces the one in memory first, so the values checked below can only
        // come from the file.
        QuiltFiler::loadDefaultQuilt();
        ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.path(R"(Quilts\Sampler.qlt)")));
        EXPECT_EQ(Blocks({0, 0}).TriangleMode, 14);
        EXPECT_EQ(Blocks({1, 0}).rotate, -90);
        // One touch of Wider gives 1.05 and one of Up gives -0.3, so up is negative. Neither
        // number is exact in binary, hence the comparison with tolerance; the 1.5 further down is
        // exact and needs none.
        EXPECT_FLOAT_EQ(Blocks({1, 0}).ScaleH, 1.05F);
        EXPECT_FLOAT_EQ(Blocks({1, 0}).ScootV, -0.3F);
        EXPECT_EQ(Blocks({3, 2}).Qty, 2);
        EXPECT_EQ(Blocks({3, 2}).NestMode, Block::nested);
        EXPECT_EQ(Blocks({3, 2}).RepB, 1.5F);
    });
    go();
}

TEST_F(QuiltLayoutJourney, printsExportsAndPlacesTheSampleQuilt) {
    // Set before the first print step, so the map is written as a PDF file that the journey can
    // read back.
    then([] { PrintHandler::printer().setOutputFormat(QPrinter::PdfFormat); });
    takePicture("frmMaster-quilts");
    openSample("Print a Quilt");
    expectWindow("frmPrint");
    takePicture("frmPrint-quilt");
    touch("Print Map");
    enterName("Map");
    expectText("Printed to");
    // In a PDF the page tree states its number of pages as Count, so this checks that the map fits
    // on a single page.
    then([&] { EXPECT_THAT(folder.read(R"(Prints\Map.pdf)"), testing::HasSubstr("/Count 1\n")); });
    touch("Back");
    expectWindow("frmMorvane");
    takePicture("frmMorvane-sample");
    touch("Sew");
    expectText("You must select at least one pattern to stitch.");
    touch("OK");
    choose("More", "Copyright Information");
    touch("OK");
    choose("More", "Preferences");
    touch("Row wrap");
    touch("OK");

    // Selects a block, which Sew had just asked for; the export and the single pattern below work
    // from this selection.
    touchAt({20, 20});
    choose("More", "Plug-ins");
    touch("Export");
    touch("No");
    saveAs("Wreath");
    then([&] { EXPECT_FALSE(folder.read(R"(Patterns\Continous Line\Wreath.dxf)").empty()); });
    touch("Sew as Single Pattern");
    expectWindow("frmPlacement");
    expectText("Unsaved pattern");
    touch("Back");
    expectWindow("frmMorvane");
    choose("More", "New");
    then([] { EXPECT_TRUE(QuiltCtl::allBlocksEmpty()); });
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(QuiltLayoutJourney, takesPatternsFromImportsLetteringAndTheDesigner) {
    // Two tiny patterns with known numbers of points, 3 and 5, so that the blocks can be told
    // apart later by counting.
    folder.add(R"(Patterns\Block\Hook.csv)", "0,0\r\n4,0\r\n4,3\r\n");
    folder.add(R"(Patterns\Block\Steps.csv)", "0,0\r\n2,0\r\n2,2\r\n4,2\r\n4,4\r\n");
    // The second touch takes the block out of the selection again. Otherwise the next Place would
    // also overwrite the blocks filled before.
    const auto placeAt = [&](QPointF block) {
        touchAt(block);
        touch("Place");
        touchAt(block);
    };
    touch("Quilt Layout");
    readPattern(R"(Block\Hook)");
    touch("No");
    placeAt({4, 4});
    readPattern("Steps");
    touch("No");
    placeAt({12, 4});

    choose("More", "Plug-ins");
    touch("Fonts");
    for (const char* key : {"l", "o", "Save"})
        touch(key);
    saveAs("Lo");
    touch("OK");
    expectText("Lo.kpf");
    placeAt({20, 4});

    // Selects the first block again, for the designer and later for the Delete key, which has to
    // empty this block alone.
    touchAt({4, 4});
    choose("Tools", "Pattern Designer");
    takePicture("frmCorvanel-block");
    touch("Back");
    expectWindow("frmMorvane");
    takePicture("frmMorvane-imports");
    then([] {
        // Stops this step before a block without a pattern is dereferenced below; the steps after
        // it are not part of this function and are not skipped by it.
        ASSERT_TRUE(Blocks({0, 0}).Pattern && Blocks({1, 0}).Pattern && Blocks({2, 0}).Pattern);
        EXPECT_EQ(Blocks({0, 0}).Pattern->points.size(), 3U);
        EXPECT_EQ(Blocks({1, 0}).Pattern->points.size(), 5U);
        // Decides where Sew as Single Pattern leads: with this tag to frmRovanta, whereas the
        // journey before, which sets none, ends up in frmPlacement.
        Utils::setSelectAndSewTag("ROVANTA");
    });
    pressKey(Qt::Key_Delete);
    touch("Sew as Single Pattern");
    expectWindow("frmRovanta");
    then([] {
        EXPECT_FALSE(Blocks({0, 0}).Pattern);
        EXPECT_FALSE(plotObject::shared().stitchAry.lines.empty());
    });
    go();
}

// Takes a merged block through zoning, saving and reopening, and checks at the end that the zones
// still hold the whole pattern.
TEST_F(QuiltLayoutJourney, zonesAMedallionLargerThanTheSafeAreaAndOpensItsProject) {
    touch("Quilt Layout");
    drag({{12, 12}, {28, 28}});
    touch("Merge");
    readPattern(R"(Block\Feather Wreath)");
    touch("Place");
    // Adds a row and takes it away again, so the merged region has to survive a change of the grid
    // that ends where it began.
    for (const char* button : {"Setup", "No", "Down +", "Down -", "OK"})
        touch(button);
    then([] { EXPECT_EQ(Blocks({1, 1}).Merged, Block::headsRegion); });
    takePicture("frmMorvane-medallion");
    touch("Sew");
    touch("Yes");
    expectText("Save it now?");
    touch("Yes");
    saveAs("Medallion");
    expectText("Zone 1");
    takePicture("frmRovanta-medallion");
    touch("Back");
    touch("Open");
    touch("No");
    // The path starts one folder up from the last one used, since the project was saved among the
    // zone projects and not beside the blocks.
    chooseFile(R"(Up\Patterns\Zone Projects\Medallion)");
    touch("Yes");
    expectWindow("frmZoneManager");
    takePicture("frmZoneManager-medallion");
    touch("OK");
    expectText("Zone 1");
    touch("Back");
    expectWindow("frmMorvane");
    then(expectWholeInZones);
    go();
}

// Tries sizes and counts in one visit to Setup, including fewer rows than before, and expects the
// merged region to come through.
TEST_F(QuiltLayoutJourney, keepsAMedallionWhateverNumbersAreTriedInSetup) {
    touch("Quilt Layout");
    drag({{12, 12}, {28, 28}});
    touch("Merge");
    readPattern(R"(Block\Feather Wreath)");
    for (const char* button : {"Place", "Adjust", "Fill Width", "Setup", "No", "Down -", "Down -"})
        touch(button);
    // Overwritten at once by the 10 that follows; the intermediate value must leave no trace in
    // the result.
    setNumber("Block Width", "5");
    setNumber("Block Width", "10");
    setNumber("Block Height", "12");
    setNumber("Down", "6");
    touch("OK");
    then([] {
        const Block& block = Blocks({1, 1});
        EXPECT_EQ(block.Merged, Block::headsRegion);
        // Fill Width was chosen before the size changed, so the pattern has to follow: the region
        // spans three blocks of 10, which makes 30.
        EXPECT_NEAR(block.ScaleH * block.fullWidth(), 30, 0.01);
    });
    go();
}

TEST_F(QuiltLayoutJourney, followsAPatternThatTheDesignerHasChanged) {
    // Takes before by reference because its value is only filled in when the steps run; a copy
    // made here would still be 0. The reference is to the local of the journey, which outlives
    // go().
    const auto expectLines = [this](std::size_t& before, bool isAsBefore) {
        then([&before, isAsBefore] {
            const std::size_t now = Blocks({0, 0}).Pattern->points.size();
            EXPECT_EQ(now == before, isAsBefore) << now;
        });
    };
    std::size_t before = 0;
    touch("Quilt Layout");
    readPattern(R"(Block\Garden Snail)");
    touchAt({4, 4});
    touch("Place");
    touch("Save");
    saveAs("Snails");
    touch("Back");
    touch("Quilt Layout");
    touch("Open");
    chooseFile("Snails");
    touchAt({4, 4});
    // Counted after the quilt was read from its file, right before the designer changes the
    // pattern.
    then([&] { before = Blocks({0, 0}).Pattern->points.size(); });
    for (const char* button :
         {"Adjust", "Flip", "Horizontal", "Tools", "Pattern Designer", "All", "Copy", "Save"})
        touch(button);
    saveAs("Garden Snail");
    touch("Yes");
    touch("Back");
    expectWindow("frmMorvane");
    expectLines(before, false);
    touch("Undo");
    expectLines(before, true);
    // The flip was made before the pattern changed, so a single Undo must take back the new
    // pattern and leave the flip alone.
    then([] { EXPECT_EQ(Blocks({0, 0}).FlipH, -1); });
    touch("Redo");
    expectLines(before, false);
    go();
}

// Small blocks have many short lines, which could each cost an extra stitch. The number of
// stitches is therefore held against the length sewn.
TEST_F(QuiltLayoutJourney, sewsSmallBlocksWithNoMoreStitchesThanAreSet) {
    touch("Quilt Layout");
    fill("3", "2", "3", "3", R"(Continous Line\Curling Tendrils)");
    touch("Sew");
    expectText("Save it now?");
    touch("No");
    expectText("Zone 1");
    then([] {
        const auto& stitches = plotObject::shared().stitchAry.lines;
        double inches = 0;
        for (const PlotLine& stitch : stitches)
            inches += stitch.length();
        EXPECT_GT(inches, 50);
        // Allows 15 percent above the set density: 60 inches at 10 stitches per inch have to stay
        // below 690.
        EXPECT_LT(static_cast<double>(stitches.size()),
                  1.15 * inches * SewParameters::shared().stitchesPerInch());
    });
    go();
}

// The merged region covers two blocks each way, and the split has to be confirmed before the zones
// are made; the sum of their lengths then shows that nothing was lost in it.
TEST_F(QuiltLayoutJourney, splitsABlockThatFitsTheSafeAreaButNoZone) {
    plugInCarriage();
    touch("Quilt Layout");
    touch("No");
    drag({{12, 12}, {20, 20}});
    touch("Merge");
    readPattern(R"(Block\Feather Wreath)");
    touch("Place");
    touch("Sew");
    expectText("will split the pattern(s)");
    touch("Yes");
    touch("No");
    expectText("Save it now?");
    touch("No");
    then(expectWholeInZones);
    go();
}

// Sews a quilt of 4 x 12 in two zones, one above the other, and compares the whole sewn path with
// the layout.
TEST_F(QuiltLayoutJourney, sewsASamplerInZones) {
    plugInCarriage();
    touch("Quilt Layout");
    touch("No");
    setUpBlocks("4", "3", "1", "4");
    readPattern(R"(Border Sets\Heart Corner)");
    touchAt({0.5, 2});
    touch("Place");
    readPattern("Heart Border");
    // This block is still selected from the corner pattern; touching it again releases it, so the
    // border pattern goes only into the next one.
    touchAt({0.5, 2});
    touchAt({1.5, 2});
    touch("Place");
    choose("Tools", "Quick Border");
    drag({{1.5, 6}, {2.5, 7}});
    touch("Merge");
    readPattern(R"(Up\Block\Garden Snail)");
    touch("Place");
    choose("Select", "Select All");
    takePicture("frmMorvane-sampler");
    touch("Sew");
    touch("No");
    expectText("Save it now?");
    touch("No");

    std::vector<MyPoint> sewn;  // where it lies on the quilt
    // Sews the zone and moves its stitches from the machine to the quilt. Corner A is pressed at
    // {2, 1}, so that is subtracted and the corner of the zone added: with a zone top of 6, a
    // stitch at y 1.5 lies at 6.5. The row is copied into the step, which runs after this lambda
    // has returned.
    const auto sewZone = [&](int row) {
        sewAsShown();
        then([&, row] {
            const DesignBox zone = zoneQuilt::shared().zone({row, 0}).box;
            for (const MyPoint stitch : controller.sewnPath())
                sewn.push_back({stitch.x - 2 + zone.lft, stitch.y - 1 + zone.top});
        });
        press("Next Zone");
    };
    expectText("Zone 1");
    pressAt({2, 1}, "Corner A");
    touch("OK");
    touch("Method");
    expectText("zones that have to meet");
    touch("OK");
    sewZone(0);
    expectWindow("frmMarkZoneOptions");
    wait(500);
    touch("One Stitch");
    touch("Single Stitch");
    touch("Next");
    touch("Single Stitch");
    touch("OK");
    touch("Yes");
    for (int advice = 0; advice < 3; ++advice)
        touch("OK");
    expectText("Zone 2");
    // The same place as for the first zone, because sewZone subtracts a fixed 2 and 1.
    pressAt({2, 1}, "Corner A");
    sewZone(1);
    expectText("Your quilt is finished");
    touch("Yes");
    expectText("Do you wish to save your existing Quilt Design first?");
    touch("No");
    expectWindow("frmMaster");
    then([&] {
        // 4 x 3 makes 12 blocks, and the two that were merged count as one.
        EXPECT_EQ(QuiltInterfaceHolder::shared().patterns().size(), 11U);
        PatternCtl::plotQuiltForOutput();
        const auto laidOut = pointsAlongFlatLines();
        // Both directions are needed: the first finds parts of the layout that were not sewn, the
        // second stitches where nothing was laid out.
        EXPECT_EQ(PointListUtils::pointArrayToList(strays(laidOut, sewn)), "");
        EXPECT_EQ(PointListUtils::pointArrayToList(strays(sewn, laidOut)), "");
    });
    go();
}

// Covers both slices, with a stop, a repair and an alignment between them, and checks that the
// path still matches the layout.
TEST_F(QuiltLayoutJourney, sewsAQuiltTallerThanTheArmInSlices) {
    cutIntoTwoSlices();

    std::vector<MyPoint> sewn;  // where it lies on the quilt
    // Top Left is pressed at {2, 1} for both slices, so only top differs: 0 for the first and 7.5
    // for the second. The steps have to be placed before the next slice is sewn, as each path
    // needs its own offset.
    const auto collectSlice = [&](float top) {
        then([&, top] {
            for (const MyPoint stitch : controller.sewnPath())
                sewn.push_back({stitch.x - 2, stitch.y - 1 + top});
        });
    };
    expectText("Slice 1 of 2");
    touch("Settings");
    setNumber("Stitches per Inch", "12");
    touch("OK");
    pressAt({2, 1}, "Top Left");
    takePicture("frmRovanta-slice");
    press("Sew");
    // Makes sure that sewing is well under way, so Stop interrupts a slice and does not come
    // before its first stitches.
    when([&] { return controller.sewnPath().size() > 50; });
    touch("Stop");
    expectText("Sewing Paused");
    then([&] {
        EXPECT_FALSE(controller.isSewing);
        SewParameters::shared().TrimPause = 0;
    });
    press("Repair");
    press("Last Stitch");
    press("Nudge Down");
    press("Nudge Down");
    press("Done");
    press("Resume");
    when([] { return sewingRun::state.runState == sewingRun::RunState::finished; });
    collectSlice(0);
    press("Next Top Left");
    when([] { return !TsUtilities::isButtonActionRunning(); });
    then([&] {
        // The top at 1 plus a slice of 7.5 gives 8.5, and the shift adds about 0.044. That is more
        // than the tolerance of 0.02, so a carriage that went to the plain 8.5 would fail.
        EXPECT_NEAR(controller.position().y, 8.5 + 100 / 2286.0, 0.02) << "as the needle was aligned";
    });
    takePicture("frmRovanta-sliceFinished");
    press("Next Slice");
    expectText("Slice 2 of 2");
    expectText("Roll this slice under the machine");
    takePicture("frmRovanta-nextSlice");
    press("Sew");
    expectText("The Pattern Is Not Placed");
    touch("No");
    pressAt({2, 1}, "Top Left");
    press("Align Ends");
    // Pressed before a point was chosen on purpose, to get the message below.
    press("Nudge Down");
    expectText("You must first select which point is to be aligned.");
    touch("OK");
    press("Start Point");
    expectText("Pattern Start Point");
    press("Nudge Down");
    // Waits until the nudge has reached the start point, so picture and sewing both use the moved
    // one.
    when([] { return PlacementPoints::shared().vlStart.y > 1.01F; });
    takePicture("frmRovanta-alignEnds");
    sewAsShown();
    collectSlice(7.5F);
    expectText("your quilt is finished");
    press("Continue");
    expectWindow("frmVirtualLongarm");
    then([&] {
        const auto laidOut = pointsAlongFlatLines();
        // Guards the two comparisons below against an empty layout; 500 points at 0.05 apart stand
        // for about 25 inches.
        ASSERT_GT(laidOut.size(), 500U);
        EXPECT_EQ(PointListUtils::pointArrayToList(strays(laidOut, sewn)), "");
        EXPECT_EQ(PointListUtils::pointArrayToList(strays(sewn, laidOut)), "");
    });

    // The cut stays where it was dragged to, for slices that are still to be sewn.
    touch("Back");
    choose("Tools", "Virtual Longarm");
    touch("No");
    expectText("2 slices");
    touch("Sew");
    expectText("Slice 1 of 2");
    then([] { EXPECT_NEAR(plotObject::shared().fixedBlockHeight, 7.5, 0.05); });
    go();
}

// Runs in two parts. The first day cuts the quilt, changes it and saves it; goOnNextDay() leads to
// the second, which resumes the session and is written first, in the branch below.
TEST_F(QuiltLayoutJourney, cutsAHalfSewnQuiltAsBeforeWhenItHasChangedAndWasReadAgain) {
    // Starts from the quilt window and goes back to it, so it can be repeated after each change.
    // The height of 7.5 shows that the dragged cut was kept and not worked out anew.
    const auto expectTheSameCut = [this] {
        choose("Tools", "Virtual Longarm");
        touch("No");
        expectText("2 slices");
        touch("Sew");
        expectText("Slice 1 of 2");
        then([] { EXPECT_NEAR(plotObject::shared().fixedBlockHeight, 7.5, 0.05); });
        touch("Back");
        expectWindow("frmVirtualLongarm");
        touch("Back");
    };
    if (isNextDay()) {
        plugInCarriage();
        touch("Quilt Layout");
        touch("Yes");
        pressAt({0, 0}, "Top Left");
        pressAt({42, 12.3F}, "Bottom Right");
        touch("Yes");  // resume the last session
        expectTheSameCut();
        // Lower than the 7.5 of the kept cut, which therefore no longer fits; the window has to
        // say so when it opens.
        then([] { sewingValues::state.safeAreaHeight = 7; });
        choose("Tools", "Virtual Longarm");
        touch("No");
        expectText("or the safe area 7.5");
        return go();
    }
    cutIntoTwoSlices();
    expectText("Slice 1 of 2");
    touch("Back");
    expectWindow("frmVirtualLongarm");
    touch("Back");
    touch("Adjust");
    touch("Wider");
    touch("Flip");
    touch("Horizontal");
    expectTheSameCut();
    touch("Save");
    saveAs("Runner");
    touch("Back");
    touch("Sew a Quilt");
    chooseFile("Runner");
    expectTheSameCut();
    go();
    goOnNextDay();
}

TEST_F(QuiltLayoutJourney, marksTheWayAcrossASliceWithoutAPattern) {
    plugInCarriage();
    touch("Quilt Layout");
    touch("No");
    setUpBlocks("1", "4", "20", "9");
    readPattern(R"(Block\Garden Snail)");
    // Fills the first and the third of four rows, 0 to 9 and 18 to 27, so there is a gap in the
    // middle and nothing at the end.
    for (const double block : {4, 22}) {
        touchAt({10, block});
        touch("Place");
    }
    choose("Tools", "Virtual Longarm");
    touch("No");
    expectText("4 slices");
    touch("Sew");
    for (int slice = 1; slice <= 3; ++slice) {
        expectText("Slice " + std::to_string(slice) + " of 4");
        expectText("touch Top Left");
        pressAt({3, 1}, "Top Left");
        // An empty slice between two others still has to be passed, since the quilt is moved on by
        // its height; Sew is pressed without expecting stitches.
        if (slice == 2) {
            expectText("Nothing is sewn in this slice");
            press("Sew");
        } else {
            sewAsShown();
        }
        // The quilt counts as finished here although there are four slices, because nothing is
        // left to sew in the last.
        if (slice == 3) break;
        press("Next Top Left");
        when([] { return !TsUtilities::isButtonActionRunning(); });
        then([this] {
            // Top Left was pressed at y 1, so the mark for the next slice belongs one slice height
            // below that, after the empty slice too.
            EXPECT_NEAR(controller.position().y, 1 + plotObject::shared().fixedBlockHeight, 0.01);
        });
        press("Next Slice");
    }
    expectText("your quilt is finished");
    go();
}

// Both blocks lie side by side and hold the same pattern, so the second slice should end at the
// same height as the first, nudges included. No Top Left is pressed for it here, so it has to take
// over the placing of the first.
TEST_F(QuiltLayoutJourney, meetsStitchesThatWereAlignedWithTheNextSliceInReach) {
    plugInCarriage();
    touch("Quilt Layout");
    touch("No");
    fill("2", "1", "5", "5");
    choose("Tools", "Virtual Longarm");
    touch("No");
    setNumber("Vertical Splits", "1");
    touch("Sew");
    pressAt({2, 1}, "Top Left");
    press("Sew");
    when([this] { return controller.sewnPath().size() > 50; });
    touch("Stop");
    for (const char* const button : {"Repair", "Last Stitch", "Nudge Down", "Nudge Down", "Done", "Resume"})
        press(button);
    when([] { return sewingRun::state.runState == sewingRun::RunState::finished; });
    float lastStitch = 0;
    then([&] { lastStitch = controller.sewnPath().back().y; });
    press("Next Slice");
    expectText("Slice 2 of 2");
    sewAsShown();
    then([&] { EXPECT_NEAR(controller.sewnPath().back().y, lastStitch, 0.01) << "of the same pattern"; });
    go();
}

// Stops a slice twice, steps back by one stitch and checks that the result is the slice as it was
// shown before sewing.
TEST_F(QuiltLayoutJourney, stopsAndResumesASlice) {
    std::vector<MyPoint> shown;
    std::size_t sewnAtStop = 0;
    // The number is a total, not an addition: 120 in the second call includes the 40 of the first.
    // After the pause is shown, the count is taken and compared again two seconds later, as
    // nothing may be sewn meanwhile.
    const auto stopAfter = [&](std::size_t stitches) {
        when([=, this] { return controller.sewnPath().size() >= stitches; });
        touch("Stop");
        expectText("Sewing Paused");
        when([this] { return !controller.isSewing; });
        then([&] { sewnAtStop = controller.sewnPath().size(); });
        wait(2000);
        then([&] { EXPECT_EQ(controller.sewnPath().size(), sewnAtStop); });
    };
    cutIntoTwoSlices();
    pressAt({2, 1}, "Top Left");
    press("Align Ends");
    press("End Point");
    press("Nudge Down");
    // The nudge must have ended before the stitches are copied, or shown would hold the slice as
    // it was before the alignment.
    when([] { return !TsUtilities::isButtonActionRunning(); });
    then([&] {
        for (const PlotLine& stitch : plotObject::shared().stitchAry.lines)
            shown.push_back(stitch.start());
        SewParameters::shared().TrimPause = 0;
        // Empties the record, so the path read later belongs to this slice alone.
        controller.clearLog();
    });
    press("Sew");
    stopAfter(40);
    press("Resume");
    stopAfter(120);
    takePicture("frmRovanta-slicePaused");
    press("Closest Stitch");
    expectText("Trace to the stitch from which to sew on");
    press("1 Stitch Back");
    press("Done");
    press("Resume");
    expectText("Next Slice");
    then([&] {
        // The slice as it was aligned, whole, and nothing twice but tie-offs
        const std::vector<MyPoint> sewn = controller.sewnPath();
        // Much stricter than strays: within 0.005 of the planned place, measured as a straight
        // distance.
        const auto isSewn = [&](MyPoint place) {
            return std::ranges::any_of(
                sewn, [&](MyPoint at) { return std::hypot(at.x - place.x, at.y - place.y) < 0.005; });
        };
        // Proves that the last stop came before the end; otherwise resuming would not have been
        // tested.
        EXPECT_GT(shown.size(), sewnAtStop);
        EXPECT_EQ(std::ranges::count_if(shown, isSewn), std::ssize(shown));
        EXPECT_EQ(PointListUtils::pointArrayToList(strays(sewn, shown)), "");
        // Leaves room for tie-offs at the stops and the stitch sewn twice: with 300 stitches
        // shown, at most 359 may be sewn. A slice begun again from the start would go beyond that.
        EXPECT_LT(sewn.size(), shown.size() + 60);
    });
    press("Next Slice");
    expectText("Slice 2 of 2");

    // Without power the carriage forgets where it stands.
    pressAt({2, 1}, "Start Point");
    then([this] { controller.restart(); });
    press("Sew");
    expectText("does not know where the Safe Area is");
    touch("OK");
    press("Back");
    touch("Sew");
    expectText("Safe Area: First Corner");
    // The new corners enclose {2, 1}, so the slice can be placed there as before.
    pressAt({-7, -3}, "Top Left");
    pressAt({20, 9}, "Bottom Right");
    expectText("Slice 1 of 2");
    pressAt({2, 1}, "Top Left");
    sewAsShown();
    go();
}

// Runs without a carriage. The only pattern lies in the third row, so the first slice has nothing
// to show but the safe area.
TEST_F(QuiltLayoutJourney, beginsWithAnEmptySliceAndTheSimulatedNeedleInTheCorner) {
    touch("Quilt Layout");
    setUpBlocks("1", "4", "20", "9");
    readPattern(R"(Block\Garden Snail)");
    touchAt({10, 22});
    touch("Place");
    choose("Tools", "Virtual Longarm");
    touch("Sew");
    expectText("Slice 1 of 4");
    then([] {
        const platform::Picture& picture = *plotObject::shared().destObj;
        // A place on the left edge of the safe area; a colour other than the background shows that
        // the edge is drawn for an empty slice as well.
        const QPoint edge = picture.toPixel(0, 6);
        EXPECT_NE(picture.pixel(edge.x(), edge.y()), picture.backColour()) << "of the safe area";
    });
    touchAt({20, 6});
    touch("Back");
    touch("Sew");
    expectText("Slice 1 of 4");
    touch("Top Left");
    // The touch at {20, 6} was made before the window was left. After it is opened again the first
    // slot has to be a default MyPoint, so that place must not be carried over.
    then([] { EXPECT_EQ(PlacementPoints::shared().slot(1), MyPoint()); });
    go();
}

TEST_F(QuiltLayoutJourney, splitsAndStretchesAQuiltForAShortArm) {
    openSample("Sew a Quilt");
    touch("Tools");
    takePicture("frmMorvane-tools");
    touch("Virtual Longarm");
    touch("Best");
    touch("Thick");
    touch("Vertical Splits +");
    touch("Safe Area Height +");
    expectText("A slice is taller than the safe area");
    touch("Safe Area Height -");
    expectText("10 slices");
    takePicture("frmVirtualLongarm-slices");
    touch("Margins");
    touch("Fit to Margins");
    for (int step = 0; step < 3; ++step)
        touch("Narrower");
    touch("Taller");
    takePicture("frmVirtualLongarm-margins");
    // Read while the window is still open, so the settings have to be in the file before Sew. The
    // tags are looked for as one string, which checks their order too.
    then([&] {
        EXPECT_THAT(folder.read(R"(supt\auxfiles\vlParms.txt)"),
                    testing::HasSubstr("<THICKNESS>0.5</THICKNESS><LENGTH>40</LENGTH><HEIGHT>11.4</HEIGHT>"));
    });
    touch("Sew");
    expectText("Slice 1 of 10");
    touch("Reshape");
    takePicture("frmRovanta-reshape");
    touch("Back");
    expectWindow("frmVirtualLongarm");
    touch("Back");
    choose("Tools", "Virtual Longarm");
    // Nothing was set since the window was opened again, so the ten slices come from the settings
    // that were kept.
    expectText("10 slices");
    touch("Margins");
    touch("Taller");
    takePicture("frmVirtualLongarm-again");
    go();
}

TEST_F(QuiltLayoutJourney, measuresItsBlocksWithTheNeedle) {
    plugInCarriage();
    openSample("Sew a Quilt");
    choose("Tools", "Ruler");
    expectWindow("frmRovanta");
    press("Block");
    pressAt({2, 1}, "Start Point");
    pressAt({11, 8}, "End Point");
    press("Accept");
    // From {2, 1} to {11, 8} is 9 across and 7 down; five blocks each way make 45 x 35.
    expectText("Quilt: 45 x 35       Block: 9 x 7");
    touch("Undo");
    expectText("Quilt: 40 x 40");
    go();
}
