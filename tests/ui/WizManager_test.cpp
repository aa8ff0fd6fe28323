/*
 * Loads a wizard page from a text file into the controls of a WizPanel and checks their places and
 * visibility. The page and the way back are kept in WizManager itself, not in the panel, so the
 * tests clear them at the end.
 */
#include "ui/wizard/WizManager.h"

#include "support/installFolder.h"
#include "ui/wizard/WizPanel.h"

#include <gtest/gtest.h>

namespace {

// Entry 1 has a name before its four numbers and becomes a button; 0 and 2 have numbers alone and
// become labels.
constexpr std::string_view page =
    "<PAGENAME>home</PAGENAME>\r\n<TITLE>Edge to Edge</TITLE>\r\n"
    "<BUTTONLIST>header,start,placeleft</BUTTONLIST>\r\n"
    "<TEXT><0>Welcome</0><1>Start</1><2>Touch the left edge</2></TEXT>\r\n"
    "<BUTTONS><0>3,1.5,30,3</0><1>go,3,6,12,6</1><2>18,6,12,6</2></BUTTONS>\r\n"
    "<DIVS>0,4.5,60,0.3:30,0,0.3,15</DIVS>\r\n<STEPS>1. Pattern,3,15:</STEPS>\r\n";

}  // namespace

TEST(WizardPage, isLaidOutFromItsFile) {
    const TemporaryInstallFolder folder({{R"(supt\resources\WizTavroScreens\home.txt)", page}});
    WizPanel panel;
    WizManager::init(panel);
    WizManager::loadPage("HOME", panel);
    EXPECT_EQ(WizManager::pagename(), "home");
    EXPECT_EQ(WizManager::title(), "Edge to Edge");
    // Gives places in BUTTONLIST counted from 0, with -1 for an unknown name; the blank before
    // "placeleft" is ignored.
    EXPECT_EQ(WizManager::getButtonIndices("start,none, placeleft"), "1,-1,2");

    EXPECT_TRUE(panel.wizBtn[1]->isVisible());
    EXPECT_EQ(panel.wizBtn[1]->tag, "start");
    EXPECT_EQ(panel.wizBtn[1]->text(), QStringLiteral("Start"));
    // One unit of the file is 40/3 pixels here: 3,6,12,6 becomes 40, 80, 160, 80.
    EXPECT_EQ(panel.wizBtn[1]->geometry(), QRect(40, 80, 160, 80));
    EXPECT_EQ(panel.lblWizTxt[2]->geometry(), QRect(240, 80, 160, 80));
    const auto shown = [](const auto& controls) {
        return std::ranges::count_if(controls, [](const QWidget* control) { return control->isVisible(); });
    };
    EXPECT_EQ(shown(panel.wizBtn), 1);
    EXPECT_EQ(shown(panel.lblWizTxt), 2);
    EXPECT_EQ(shown(panel.fraDiv), 2);
    EXPECT_EQ(shown(panel.lblStep), 1);
    EXPECT_EQ(panel.lblStep[0]->pos(), QPoint(40, 200));

    // A page without a file must also clear the old one, or its controls would remain visible.
    WizManager::loadPage("missing", panel);
    EXPECT_EQ(WizManager::pagename(), "");
    EXPECT_EQ(shown(panel.wizBtn) + shown(panel.lblWizTxt) + shown(panel.fraDiv) + shown(panel.lblStep), 0);
    WizManager::state = {};
}

TEST(WizardPage, knowsWhereBackLeads) {
    WizManager::backStepSet("size", "select");
    // The second call for the same page replaces the first.
    WizManager::backStepSet("size", "home");
    EXPECT_EQ(WizManager::backStepGet("size"), "home");
    EXPECT_EQ(WizManager::backStepGet("home"), "NOT FOUND");
    WizManager::backStepClear();
    EXPECT_EQ(WizManager::backStepGet("size"), "NOT FOUND");
}
