#include "core/text/text.h"
#include "journeys/Journey.h"
#include "machine/frontPanel/Ruler.h"
#include "pattern/files/nativeText.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/holder/QuiltInterfaceHolder.h"
#include "ui/launchers.h"

using QuiltCtl::Blocks;
using testing::HasSubstr;

namespace {

class QuiltLayoutJourney : public Journey {
  protected:
    /// Folders are counted from the one that was used last.
    void readPattern(std::string_view pattern) {
        touch("Read Pattern");
        chooseFile(pattern);
    }
    void choose(std::string_view menu, std::string_view entry) {
        touch(menu);
        touch(entry);
    }
    void openSample(std::string_view function) {
        touch(function);
        chooseFile("Hearts and Blossoms");
    }
};

}  // namespace

TEST_F(QuiltLayoutJourney, shapesBlocksAndSavesTheQuilt) {
    touch("Quilt Layout");
    expectText("Quilt: 40 x 40");
    takePicture("frmMorvane-empty");
    touch("Setup");
    touch("Across -");
    setNumber("Down", "3");
    setNumber("Block Width", "10");
    setNumber("Quilt Height", "30");
    touch("OK");
    expectText("Quilt: 40 x 30       Block: 10 x 10");

    readPattern(R"(Block\Feather Wreath)");
    touch("Place");
    expectText("To place a pattern, select at least one block.");
    touch("OK");
    touch("Checkerboard Select");
    touch("Place");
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
    touch("Undo");
    expectText("Rotation: 0°");
    touch("Redo");
    expectText("Rotation: -90°");
    takePicture("frmMorvane-rotate");

    choose("Select", "Unselect All");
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
    touch("Undo");

    touch("Setup");
    touch("No");
    touch("Down +");
    touch("Cancel");
    expectText("Quilt: 40 x 30");
    touch("Back");
    touch("Yes");
    saveAs("Sampler");
    expectWindow("frmMaster");
    then([&] {
        QuiltFiler::loadDefaultQuilt();
        ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.path(R"(Quilts\Sampler.qlt)")));
        EXPECT_EQ(Blocks({0, 0}).TriangleMode, 14);
        EXPECT_EQ(Blocks({1, 0}).rotate, -90);
        EXPECT_FLOAT_EQ(Blocks({1, 0}).ScaleH, 1.05F);
        EXPECT_FLOAT_EQ(Blocks({1, 0}).ScootV, -0.3F);
        EXPECT_EQ(Blocks({3, 2}).Qty, 2);
        EXPECT_EQ(Blocks({3, 2}).NestMode, Block::nested);
        EXPECT_EQ(Blocks({3, 2}).RepB, 1.5F);
    });
    go();
}

TEST_F(QuiltLayoutJourney, printsExportsAndPlacesTheSampleQuilt) {
    takePicture("frmMaster-quilts");
    openSample("Print a Quilt");
    expectWindow("frmPrint");
    takePicture("frmPrint-quilt");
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

    touchAt({20, 20});
    choose("More", "Plug-ins");
    touch("Export");
    touch("No");
    saveAs("Wreath");
    touch("Sew as Single Pattern");
    expectWindow("frmPlacement");
    touch("Back");
    expectWindow("frmMorvane");
    choose("More", "New");
    touch("No");
    then([] { EXPECT_TRUE(QuiltCtl::allBlocksEmpty()); });
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(QuiltLayoutJourney, sewsASamplerInZones) {
    plugInCarriage();
    touch("Quilt Layout");
    touch("No");
    touch("Setup");
    setNumber("Across", "4");
    setNumber("Down", "3");
    setNumber("Block Width", "5");
    setNumber("Block Height", "5");
    touch("OK");
    readPattern(R"(Border Sets\Heart Corner)");
    touchAt({2, 2});
    touch("Place");
    readPattern("Heart Border");
    touchAt({2, 2});
    touchAt({7, 2});
    touch("Place");
    choose("Tools", "Quick Border");
    drag({{7, 7}, {12, 8}});
    touch("Merge");
    readPattern(R"(Up\Block\Garden Snail)");
    touch("Place");
    choose("Select", "Select All");
    takePicture("frmMorvane-sampler");
    touch("Sew");
    touch("No");
    expectText("Save it now?");
    touch("No");
    std::vector<DesignBox> sewnBoxes;
    for (const std::string zone : {"1", "2", "3"}) {
        expectText("Zone " + zone);
        pressAt({2, 1}, "Corner A");
        if (zone == "1") touch("OK");
        takePicture("frmRovanta-sampler" + zone);
        sewAsShown();
        press("Next Zone");
        if (zone == "3") break;
        wait(500);
        touch("XXX");
    }
    go();
}
