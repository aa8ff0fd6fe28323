#include "journeys/Journey.h"

TEST_F(Journey, looksAroundTheHomeScreen) {
    touch("Settings");
    expectWindow("frmSettings");
    pressKey(Qt::Key_Escape);
    for (const char* entry : {"Options", "Select Sewing Machine", "Notifications", "About"}) {
        touch("Help");
        touch(entry);
        expectNoText("Help Menu");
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
