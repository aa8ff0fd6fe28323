/*
 * Checks how handlebar buttons reach the program, either from controller reports or from a file in
 * test mode. Both ways end in whichButton(), and both need init() and then hbarEnable(). The
 * fixture sets a firmware name that is accepted and connects controller replies to
 * setSelectedButton(), so a test can press a button by reporting its code.
 */
#include "carriage/control/handleBars.h"

#include "carriage/control/CrossHairs.h"
#include "carriage/link/ControllerReply.h"
#include "machines/machineFolder.h"
#include "simulator/SimulatedCarriage.h"
#include "ui/pictureBox.h"

#include <gmock/gmock.h>

using handleBars::Button;

namespace {

class HandleBars : public testing::Test {
  protected:
    HandleBars() {
        handleBars::state = {};
        handleBars::state.loadedFirmware = "rv2main 1.0";
        ControllerReply::hooks.handleBarButton = handleBars::setSelectedButton;
    }
    ~HandleBars() override { handleBars::state = {}; }

    MachineFolder folder{"<ROOT><FUNCTIONLIST><0>HANDLEBARS</0></FUNCTIONLIST></ROOT>"};
    SimulatedCarriage carriage;
    platform::Timer timer{[] {}};
};

}  // namespace

TEST_F(HandleBars, keepTheFirstButtonThatComesWithThePosition) {
    PictureBox box;
    CrossHairs crossHairs(box);
    handleBars::init();
    handleBars::hbarEnable(timer);
    carriage.controller.push({3, 2});
    // Three codes wait before the position is read. The first, 65, must win; the later ones may
    // not replace it until it is cleared.
    for (const int code : {65, 66, 67})
        carriage.controller.report(code);
    crossHairs.place();
    EXPECT_EQ(crossHairs.lineV.line().x1, 3);
    EXPECT_EQ(crossHairs.lineH.line().y2, 2);
    EXPECT_EQ(handleBars::whichButton(), Button::HBARFORWARD);
    handleBars::clearSelectedButton();
    EXPECT_EQ(handleBars::whichButton(), Button::none);
}

TEST_F(HandleBars, stayOffWithOtherFirmware) {
    // The name is present but not at the start, which is not enough, so neither the timer nor a
    // button code has any effect.
    handleBars::state.loadedFirmware = "X RV2MAIN";
    handleBars::init();
    handleBars::hbarEnable(timer);
    handleBars::setSelectedButton(64);
    EXPECT_FALSE(timer.isRunning());
    EXPECT_EQ(handleBars::whichButton(), Button::none);
}

TEST_F(HandleBars, comeFromADevelopersFileInTestMode) {
    // This has to be in place before init(), as it names the file from which button codes come.
    folder.add(R"(supt\auxfiles\handleBarConfig.txt)",
               "<PATH>" + folder.path(R"(bars\button.txt)") + "</PATH>");
    folder.add(R"(bars\simRunning.txt)", "<SIMHERE>1</SIMHERE>");
    handleBars::init();
    handleBars::enableTestMode();
    handleBars::hbarEnable(timer);
    EXPECT_EQ(folder.read(R"(bars\HbarStatus.txt)"),
              "<MASTER>TRUE</MASTER>\r\n<ACTIVE>TRUE</ACTIVE>\r\n<TEST>TRUE</TEST>\r\n\r\n");
    folder.add(R"(bars\button.txt)", "<BTN>67</BTN>");
    EXPECT_EQ(handleBars::whichButton(), Button::HBARBACK);
    // A press is used up when it is read: the same file does not give code 67 a second time.
    EXPECT_EQ(handleBars::whichButton(), Button::none);
}
