#include "borders/design/BorderObj.h"
#include "core/files/fileManager.h"
#include "journeys/Journey.h"
#include "pattern/plot/plotObject.h"
#include "zones/model/zoneQuilt.h"

#include <cmath>

using testing::FloatNear;
using testing::HasSubstr;
using testing::Pointwise;

namespace {

class BordersJourney : public Journey {
  protected:
    void openDesigner(std::string_view style) {
        touch("Borders");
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
    void expectSewnWithin(std::array<float, 4> box) {
        then([this, box] {
            EXPECT_THAT(ExtentsTracker::of(controller.sewnPath()).GetExtents(), Pointwise(FloatNear(0.15F), box));
        });
    }
    static int shownSections() {
        const auto& lines = plotObject::shared().stitchAry.lines;
        int sections = lines.empty() ? 0 : 1;
        for (std::size_t i = 1; i < lines.size(); ++i)
            sections += lines[i].start().isEqualTo(lines[i - 1].end(), 2) ? 0 : 1;
        return sections;
    }
};

}  // namespace

TEST_F(BordersJourney, sewsABorderWithCornersInOneSection) {
    plugInCarriage();
    openDesigner("Corner");
    touch("On the Fabric");
    setNumber("Border width", "2");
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
    sewAsShown();
    then([] { EXPECT_EQ(shownSections(), 1); });
    expectSewnWithin({2, 1, 24, 5.45F});
    press("Continue");
    touch("Back");

    touch("Sew Part");
    touch("Left Corner");
    touch("Sew");
    sewAsShown();
    expectSewnWithin({2, 1, 5.95F, 4.95F});
    go();
}

TEST_F(BordersJourney, sewsALongBorderZoneByZone) {
    plugInCarriage();
    openDesigner("Miter");
    setSize("4", "100");
    choose("Fill", R"(Border Sets\Leaf Border)");
    takePicture("frmBorders-long");
    touch("Sew All");
    wait(2000);
    takePicture("frmRovanta-border");
    expectText("XXX");
    go();
}

TEST_F(BordersJourney, buildsPlacesAndSewsAFullBorder) {
    plugInCarriage();
    openDesigner("Miter");
    setSize("2", "10");
    choose("Fill", R"(Border Sets\Leaf Border)");
    touch("Full Border");
    expectText("WORKINGBORDERDESIGN.kbd");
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
    expectSewnWithin({5.25, 1.25, 17.5, 10.75});
    go();
}

TEST_F(BordersJourney, keepsItsConnectionsInAFile) {
    openDesigner("None");
    takePicture("frmBorders-style");
    choose("Fill", R"(Border Sets\Leaf Border)");
    touch("Joins");
    touch("Spaced");
    touch("Spaced#2");
    takePicture("frmBorders-spacing");
    touch("Gaps");
    touchAt({21, 0.6});
    touch("Curve");
    setNumber("Left cut", "10");
    touch("Cuts");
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
