/*
 * Walks the sizing dialog twice with a scripted finger and checks that the sewn lines and the
 * handed-over height change by OK alone.
 */
#include "sewing/sizer/frmPatSizer.h"

#include "core/files/Defines.h"
#include "machines/SewParameters.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/PlacementPoints.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"

#include <gmock/gmock.h>

TEST(frmPatSizer, changesWhatIsSewnOnlyWithOK) {
    const TemporaryInstallFolder folder;
    ASSERT_EQ(house::layOut(platform::realPath(folder.path())), QString());
    plotObject& plot = plotObject::shared();
    plot.loadMyPointArray(
        OlvendPattern::readKPFtoPoints(Defines::installed(R"(Patterns\Block\Dogwood Blossom.kpf)")));
    const auto asLoaded = plot.aryA.lines;
    SewParameters::shared().placementMethod = "Four Points";
    SewParameters::shared().fillMethod = "Stretch";
    handOver::state = {};
    ScriptedAnswers answers({"Yes"});

    // Cancel has to come first, because OK changes the plot that is compared with asLoaded.
    for (const std::string wayOut : {"Cancel", "OK"}) {
        TestFinger finger;
        finger.touch("Lock the proportions");
        finger.setNumber("Width", "6");
        finger.setNumber("Height", "4");
        finger.touch("+45");
        finger.touch("Enforce size when turned");
        finger.takePicture("frmPatSizer");
        finger.touch(wayOut);
        // The dialog's switch is touched in both rounds, so the shared setting has to start from
        // the same value each time.
        PatternSizer::shared().enforce = false;
        // The steps above are only queued; they are carried out while the modal dialog is open.
        finger.walk([] { frmPatSizer().showModal(); });
        EXPECT_EQ(plot.aryA.lines == asLoaded, wayOut == "Cancel");
        // Half of the height 4 is 2, while after Cancel the 0 from the reset above remains.
        EXPECT_NEAR(handOver::state.designBlockHalfHeight, wayOut == "OK" ? 2 : 0, 0.001);
    }
    ASSERT_THAT(answers.questions, testing::Not(testing::IsEmpty()));
    EXPECT_EQ(answers.questions[0].title, "FILE:Placement Size Not Preserved");
    EXPECT_THAT(folder.read(R"(Plugins\Pattern Sizing\sizeConfig.txt)"),
                testing::HasSubstr("<ROTATE>45</ROTATE>\r\n<WIDTH>6</WIDTH>\r\n<HEIGHT>4</HEIGHT>"));
    // These objects are shared by the whole process, so they are reset for the tests that follow.
    plot.init();
    handOver::state = {};
    PatternSizer::shared() = {};
}
