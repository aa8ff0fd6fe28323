#include "service/fullFillScreen/frmFullFill.h"

#include "core/asking/fileDialog.h"
#include "geometry/paths/patternFiles.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "io/imports/ImpExp.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/TestFinger.h"
#include "ui/messages/messageBox.h"

#include <gmock/gmock.h>

namespace {

class FillScreen : public testing::Test {
  protected:
    FillScreen() {
        house::layOut(platform::realPath(folder.path()));
        sewingValues::state = {};
        fill::state = {};
        TsUtilities::installMessageBox();
        PointListUtils::setPatternFileServices(&files);
        fileDialog::windows.fileAccess = [this] { fileDialog::state.fileDialogResult = chosenFile; };
        screen.emplace();
    }
    ~FillScreen() override {
        PointListUtils::setPatternFileServices(nullptr);
        fileDialog::windows = {};
    }
    void go() {
        finger.walk([this] { screen->showModal(); });
    }
    auto marked() const {
        return std::ranges::count_if(screen->design.grid.cells(), &fill::TextureBox::selected);
    }
    auto pieces() const { return 1 + std::ranges::count_if(screen->design.path(), isPenUp); }

    TemporaryInstallFolder folder;
    ImpExp::PatternFileDialogs files;
    std::string chosenFile;
    TestFinger finger;
    std::optional<frmFullFill> screen;
};

}  // namespace

TEST_F(FillScreen, aFramedShellFillIsSavedAsOneLine) {
    finger.touch("4.  Edit");
    finger.expectText("There are no patterns to edit.");
    finger.touch("OK");
    finger.touch("Next");
    finger.touch("Shell");
    finger.expectText("7560");
    finger.touch("Bounding Box");
    finger.takePicture("frmFullFill-pattern");
    finger.touch("OK");  // and no file is chosen
    finger.then([this] { chosenFile = folder.path("Shells.kpf"); });
    finger.touch("OK");
    go();

    EXPECT_EQ(fill::state.fullFillCorners, "0,0:42,12");
    EXPECT_THAT(fill::state.fullFillPath, testing::StartsWith("0,1.2:"));
    EXPECT_THAT(fill::state.fullFillPath, testing::EndsWith("0,1.2:0,0:42,0:42,12:0,12:0,1.2"));
    const auto saved = PointListUtils::pointListToArray(PointListUtils::patternFileToPointList(chosenFile));
    EXPECT_TRUE(std::ranges::none_of(saved, isPenUp));
    EXPECT_EQ(ExtentsTracker::of(saved).getWidth(), 42);
}

TEST_F(FillScreen, aPatternFileIsRippledAndCutApart) {
    chosenFile = folder.path(R"(Patterns\Edge-to-Edge\Lazy Loops.kpf)");
    finger.touchAt({4, 2});
    finger.touch("Top Left");
    finger.expectText("38 × 10 in");
    finger.touch("Safe Area");
    finger.setNumber("Rows", "3");
    finger.touch("2.  Pattern");
    finger.touch("Select Pattern");
    finger.expectText("ENDTOEND");
    finger.touch("3.  Effects");
    finger.setNumber("Horizontal", "3");
    finger.takePicture("frmFullFill-effects");
    finger.touch("Connect Rows");
    finger.then([this] { EXPECT_EQ(pieces(), 3); });
    finger.touch("Connect Patterns");
    finger.then([this] { EXPECT_EQ(pieces(), 30); });
    finger.touch("Cancel");
    go();
    EXPECT_EQ(fill::state.fullFillPath, "");
}

TEST_F(FillScreen, cellsAreSelectedByTouchAndEditsAreNotLeftUnasked) {
    finger.touch("Next");
    finger.touch("Lantern");
    finger.touch("Next");
    finger.touch("Wavy");
    finger.setNumber("Vertical", "4");
    finger.takePicture("frmFullFill-wavy");
    finger.touch("Next");
    finger.touchAt({21.5, 6});
    finger.then([this] { EXPECT_EQ(marked(), 1); });
    finger.drag({{8, 4}, {10, 5}, {14, 8}});
    finger.then([this] { EXPECT_GT(marked(), 4); });
    finger.touch("Rotate 90");
    finger.takePicture("frmFullFill-edit");
    finger.touch("Checkers");
    finger.touch("Random");
    finger.touch("Size Range: low down");
    finger.touch("Rndm All");
    finger.takePicture("frmFullFill-random");
    finger.touch("Prev");
    finger.touch("Cancel");
    finger.then([this] { EXPECT_EQ(marked(), 45); });
    finger.touch("Prev");
    finger.touch("Yes");
    finger.expectText("Number of Ripples");
    go();
}
