/*
 * Tries the home screen's menus, folders and pattern dialog, and checks that the carriage is found
 * at the start and released at the end.
 */
#include "journeys/Journey.h"

TEST_F(Journey, looksAroundTheHomeScreen) {
    touch("Settings");
    expectWindow("frmSettings");
    pressKey(Qt::Key_Escape);
    for (const char* entry : {"Options", "Select Sewing Machine", "Notifications", "About"}) {
        touch("Help");
        touch(entry);
        expectNoText("Tutorials");
        pressKey(Qt::Key_Escape);
    }
    touch("Exit");
    go();
}

TEST_F(Journey, makesAFolderAndOpensAPattern) {
    touch("Open a Pattern");
    touch("Block");
    touch("New Folder");
    enterName("Spring 2");
    then([&] { EXPECT_TRUE(QDir(platform::realPath(R"(Patterns\Block\Spring 2)")).exists()); });
    chooseFile(R"(Spring 2\Up\Garden Snail)");
    expectNoText("New Folder");
    go();
}

TEST_F(Journey, findsTheCarriageAtTheStart) {
    plugInCarriage();
    pushCarriage({3, 2});
    touch("Help");
    touch("About");
    expectText(controller.model);
    touch("Close");
    touch("Exit");
    go();
    // Looked at after go(), because the controller is to be closed and disengaged only once Exit
    // has ended the program.
    EXPECT_FALSE(controller.isOpen());
    EXPECT_FALSE(controller.isEngaged());
}
