/*
 * Checks the helpers around the placement box: the buttons that offer placement and fill methods,
 * the question asked before placement extras are reset, and the carriage's safe area. The code
 * under test reads namespace-level state, so each test fills that state, calls the helpers and
 * puts the state back at its end.
 */
#include "carriage/control/carriagePlace.h"
#include "core/records/xmiUtils.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/methodButtons.h"
#include "placement/box/placementExtras.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "ui/ImageLoader.h"
#include "ui/pictureFile.h"

#include <gmock/gmock.h>

TEST(MethodButtons, offerTheMethodsOfTheMap) {
    methodButtons::state.map =
        "<FULL><0>One Point,onept</0><1>Tilted Block,tilt</1><iCOUNT>2</iCOUNT></FULL>"
        "<TiltedBlock><0>Stretch,s,true</0><1>Fit,f,TRUE</1><iCOUNT>2</iCOUNT></TiltedBlock>";
    QWidget frame;
    const ControlArray<PictureButton> buttons{{"", "", ""}, &frame};
    Utils::layoutPlacementButtons(frame, buttons);
    EXPECT_EQ(buttons[1]->text(), QStringLiteral("Tilted Block"));
    // The frame is never shown, so isVisible() would be false for every button; isHidden() looks
    // at the button's own state.
    EXPECT_FALSE(buttons[1]->isHidden());
    EXPECT_TRUE(buttons[2]->isHidden());

    EXPECT_TRUE(Utils::selectByTag("Tilted Block", buttons));
    EXPECT_TRUE(buttons[1]->isChecked());
    // No tag matches "unknown", so the first button is checked and its tag is written back into
    // method.
    std::string method = "unknown";
    Utils::selectByTagOrFirst(method, buttons);
    EXPECT_EQ(method, "One Point");
    EXPECT_TRUE(buttons[0]->isChecked() && !buttons[1]->isChecked());

    // Both fills carry a third field, but only Fit, with upper-case TRUE, is expected on a button
    // when the last argument is true.
    Utils::layoutFillButtons("Tilted Block", frame, buttons, true);
    EXPECT_EQ(buttons[0]->tag, "Fit");
    EXPECT_FALSE(buttons[0]->isChecked());
    EXPECT_TRUE(buttons[1]->isHidden());
    EXPECT_FALSE(Utils::selectByTag("Tilted Block", buttons)) << "it is not on offer any more";
    methodButtons::state = {};
}

TEST(MethodButtons, haveAllThatShipsWithThem) {
    const TemporaryInstallFolder folder;
    ASSERT_EQ(house::layOut(platform::realPath(folder.path())), QString());
    methodButtons::state.map = Utils::readImplementsMap();
    const auto hasPicture = [](const std::string& name) {
        return !pictureFile(ImageLoader::basePath() + name).isEmpty();
    };
    // Without a lower bound, an empty map would let the loop below pass without checking anything.
    EXPECT_GT(methodButtons::placementMethods().size(), 5U);
    for (const auto& method : methodButtons::placementMethods()) {
        EXPECT_TRUE(hasPicture(R"(Placements\)" + method.picture)) << method.name;
        EXPECT_FALSE(methodButtons::fillMethods(method.name).empty()) << method.name;
        for (const auto& fill : methodButtons::fillMethods(method.name))
            EXPECT_TRUE(hasPicture(fill.picture)) << method.name << ": " << fill.name;
    }
    methodButtons::state = {};
}

TEST(PlacementExtras, areOnlyLostWhenTheQuilterSaysYes) {
    struct Screen final : PlacementExtras {
        bool isCompensated() const override { return resets == 0; }
        bool nudgesActive() const override { return true; }
        void afterPlacementReset() override { ++resets; }
        int resets = 0;
    } screen;
    EXPECT_FALSE(Utils::confirmPlacementReset()) << "there is nothing to lose";

    placementExtras::state = {&screen};
    plotObject::shared().noctenStitches = " ";
    EXPECT_EQ(Utils::getPlacementExtrasCode(), "TFT");
    // The three calls take one answer each: "No" and "Cancel" return true and reset nothing, "Yes"
    // returns false and resets once.
    ScriptedAnswers answers({"No", "Cancel", "Yes"});
    EXPECT_TRUE(Utils::confirmPlacementReset());
    EXPECT_TRUE(Utils::confirmPlacementReset());
    EXPECT_EQ(screen.resets, 0);
    EXPECT_FALSE(Utils::confirmPlacementReset());
    EXPECT_EQ(screen.resets, 1);
    // The state points at the local screen, so it must be cleared before the test returns.
    placementExtras::state = {};
    plotObject::shared().noctenStitches.clear();
}

TEST(CarriagePlace, knowsTheSafeArea) {
    const auto before = sewingValues::state;
    sewingValues::state.safeAreaWidth = 42;
    sewingValues::state.safeAreaHeight = 12;
    // The corners are drawn in by 1 on each side: 42 x 12 becomes 1 to 41 and 1 to 11.
    EXPECT_EQ(Utils::getSafeAreaCorners(1), "1,1:41,1:41,11:1,11");
    EXPECT_TRUE(Utils::isInSafeArea({42, 12}) && Utils::isInSafeArea({0, 0}));
    EXPECT_FALSE(Utils::isInSafeArea({-0.0001F, 5}));
    sewingValues::state = before;
}
