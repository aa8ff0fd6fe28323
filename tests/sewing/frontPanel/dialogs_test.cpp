#include "carriage/carriageRig.h"
#include "carriage/FakeLink.h"
#include "placement/box/methodButtons.h"
#include "sewing/frontPanel/frmConnecting.h"
#include "sewing/frontPanel/frmQuiltSettings.h"
#include "support/house.h"
#include "support/TestFinger.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class QuiltSettings : public testing::Test, public TestFinger {
  protected:
    QuiltSettings() {
        EXPECT_EQ(house::layOut(platform::realPath(folder.path())), QString());
        SewParameters::shared().readRvPreferences("rvDefaultPreferences");
    }
    ~QuiltSettings() override { methodButtons::state = {}; }

    static SewParameters stored() {
        SewParameters settings;
        settings.readRvPreferences("rvPreferences");
        return settings;
    }

    TemporaryInstallFolder folder;
};

}  // namespace

TEST_F(QuiltSettings, savesEveryChangeAtOnce) {
    const ScriptedAnswers answers({"Yes"});
    touch("Tilted Block");  // has the most fills, and must not widen the window
    touch("Triangle");
    touch("Fit");
    setNumber("Stitches per Inch", "12");
    touch("Slow");
    takePicture("frmQuiltSettings-all");
    then([] {
        EXPECT_EQ(stored().placementMethod + stored().fillMethod + stored().speedSelect, "TriangleFitSlow");
        EXPECT_EQ(stored().stitchesPerInch(), 12);
    });
    touch("Defaults");
    touch("OK");
    walk([] { frmQuiltSettings("ALL").showModal(); });
    EXPECT_EQ(stored().stitchesPerInch(), 10);
    EXPECT_EQ(stored().placementMethod, "Triangle");
}

TEST_F(QuiltSettings, offersTheSizerOnlyFillsThatKeepTheSize) {
    methodButtons::state.sizePreservingOnly = true;
    expectNoText("Stretch");
    touch("Two Points");
    expectNoText("Fit");
    takePicture("frmQuiltSettings-sizer");
    touch("OK");
    walk([] { frmQuiltSettings("PLACEMENTONLY").showModal(); });
    EXPECT_EQ(stored().fillMethod, "Start Point");
}

TEST(Connecting, letsNobodySewWithAMachineThatSaysItIsNotThere) {
    for (const std::string answer : {"TRUE", "FALSE"}) {
        const CarriageRig rig("<CONNECTED?><0>" + answer + "</0></CONNECTED?>");
        EXPECT_EQ(frmConnecting::getReady(true), answer == "TRUE");
        EXPECT_TRUE(frmConnecting::getReady(false));
    }
}

TEST(Connecting, saysThatTheLinkIsLost) {
    const CarriageRig rig;
    const FakeLink lost;
    EXPECT_FALSE(frmConnecting::getReady(false));
    ASSERT_THAT(rig.answers.questions, testing::SizeIs(1));
    EXPECT_THAT(rig.answers.questions[0].message, HasSubstr("not connected"));
}
