#include "help/panel/HelpPanel.h"

#include "ui/PictureButton.h"

#include <QTest>

#include <gmock/gmock.h>

TEST(HelpPanel, tellsTheManagerWhatTheUserDoes) {
    std::vector<std::string> commands;
    HelpPanel::manager = [&](const std::string& command, HelpPanel&) { commands.push_back(command); };
    QWidget screen;
    screen.resize(800, 569);
    HelpPanel panel(&screen, "FILEACCESS");
    panel.init();
    for (QFrame* frame : panel.fraContextHelp)
        frame->resize(100, 100);
    QFrame* const pad = panel.fraContextHelp[13];
    QTest::mousePress(panel.fraContextHelp[14], Qt::LeftButton, {}, {8, 3});
    QTest::mouseRelease(panel.fraContextHelp[14], Qt::LeftButton, {}, {8, 3});
    QTest::mouseMove(pad, {10, 10});
    QTest::mousePress(pad, Qt::LeftButton, {}, {10, 10});
    QTest::mouseRelease(pad, Qt::LeftButton, {}, {20, 10});
    QTest::mouseClick(panel.lblContextHelp[1], Qt::LeftButton, {}, {0, 0});
    QTest::mouseClick(panel.lblContextHelp[18], Qt::LeftButton, {}, {0, 0});
    panel.btnContextHelp[9]->click();
    HelpPanel::manager = {};
    EXPECT_THAT(
        commands,
        testing::ElementsAre("INITCONTEXTHELP,FILEACCESS,,12000,8535",
                             "MOVEALL,TEXTCONTAINER,14,120,45,12000,8535", "GETSTARTXY,13,150,150,12000,8535",
                             "MOVEIMAGEFINISH,13,300,150,12000,8535", "", "MYNOTES", "NEXTSCREEN"));
}
