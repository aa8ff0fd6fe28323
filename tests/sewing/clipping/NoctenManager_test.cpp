#include "sewing/clipping/NoctenManager.h"

#include "core/records/xmiUtils.h"
#include "sewing/clipping/NoctenScript.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

using namespace clipping;

TEST(NoctenManager, keepsTheSelectionWithItsRegion) {
    NoctenManager manager;
    manager.addPattern(readPaths("0,0:9,0:9,9:0,9#2,2:4,2:4,4#20,0:22,0:22,2"));
    EXPECT_EQ(manager.whoIsIt(3, 3), 1);
    manager.setSelectedOnly("0,2");
    manager.prevNocten();
    manager.removeNocten();
    EXPECT_EQ(manager.getSelectedList(), "0,1");

    manager.nextNocten();
    manager.addNewNocten();
    EXPECT_EQ(manager.noctenIdx, 2);
    EXPECT_EQ(manager.getNoctenRegionsAll().size(), 2U);
    EXPECT_EQ(manager.count(), 3);
    EXPECT_EQ(manager.getNoctenStatusAll().regions, 2);
}

TEST(NoctenManager, offersToDeleteJoinedRegionsOnlyAfterAUnion) {
    ScriptedAnswers answers({"Yes"});
    NoctenManager manager;
    manager.addPattern(readPaths("0,0:4,0:4,4:0,4#9,9:10,9#2,2:6,2:6,6:2,6#9,1:10,1"));
    manager.joinRegions("3,1");
    EXPECT_TRUE(answers.questions.empty());
    manager.joinRegions("2,0");
    ASSERT_EQ(manager.count(), 3);
    EXPECT_EQ(manager.getNoctenRegion(2).size(), 8U);

    const std::string echoes = manager.doEcho(
        "<CMD>ECHOOUTSIDE</CMD><SELECTED>2</SELECTED><ECHOCOUNT>3</ECHOCOUNT><ECHOSPACING>0.25</ECHOSPACING>"
        "<INCLUDE>TRUE</INCLUDE><ECHORESULT>1,1</ECHORESULT>");
    EXPECT_EQ(readPaths(xmiUtils::getTag(echoes, "ECHORESULT")).size(), 4U);
}

TEST(NoctenScript, patchesRegionsOutOfItsBackground) {
    NoctenManager::shared().addPattern(readPaths("4,4:8,4:8,8:4,8"));
    platform::Picture picture(1500, 1500);
    NoctenScript script;
    script.currentBackground = "0,6:12,6";
    script.scriptSetBackground(picture);
    script.scriptCommand("ADD", "<CMD>PATCH</CMD><SELECTED>0</SELECTED>");
    EXPECT_EQ(script.executeScript(picture), "0,6:4,6#8,6:12,6");
    EXPECT_EQ(script.showScript(), " 0 SETBACKGROUND   SELECTED  \r\n 1 PATCH           0");
    NoctenManager::shared() = {};
}
