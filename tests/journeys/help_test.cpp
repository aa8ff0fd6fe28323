/*
 * Follows the help panel from the home screen through the design screens to the sewing screen, and
 * checks that it shows the text that belongs to the place. The journeys also write a note and a
 * tip, find the tip again, and work through a whole lesson with the carriage. The panel is shrunk
 * and brought back while the screens beneath it change, so the order of the touches matters. Files
 * and controller logs are looked at inside then(), when the steps before it have been played.
 */
#include "carriage/control/carriageMove.h"
#include "help/panel/ContextHelpManager.h"
#include "journeys/Journey.h"
#include "service/status/StatusReport.h"

using testing::HasSubstr;

TEST_F(Journey, readsHelpAllTheWayToTheSewingScreen) {
    plugInCarriage();
    touch("Help");
    touch("Placing a Pattern");
    expectText("You point with the needle");
    takePicture("panel");
    touch("Index");
    takePicture("pages");
    touch("Measuring");
    touch("Move");
    takePicture("move");
    touch("Bottom Right");
    touch("(tap here to return)");
    touch("Shrink");
    takePicture("shrunk");
    touch("Open a Pattern");
    touch("Tap to Show Help");
    expectText("touch Start Point");
    touch("Shrink");
    chooseFile(R"(Block\Garden Snail)");
    touch("No");
    expectWindow("frmPlacement");
    touch("Tap to Show Help");
    touch("Notes");
    touch("Keyboard");
    enterName("Use the long ruler");
    touch("My Notes > Save");
    takePicture("notes");
    touch("Help");
    touch("Settings");
    touch("OK");
    touch("Help");
    touch("Sewing Screen");
    touch("Shrink");
    touch("Sew");
    touch("Yes");
    expectWindow("frmRovanta");
    touch("Tap to Show Help");
    expectText("drives the machine");
    takePicture("sewing");
    touch("Sew");
    // Waits until the machine is really under way, since the help has to be gone while it moves
    // and has to come back by itself after Stop.
    when([&] { return controller.moves().size() >= 50; });
    expectNoText("drives the machine");
    touch("Stop");
    expectText("drives the machine");
    then([&] {
        // The note is filed under the title of the help page that was open when it was written.
        EXPECT_THAT(folder.read(R"(Plugins\Tellux\mynotes\Placing a Pattern notes.txt)"),
                    HasSubstr("long ruler"));
        EXPECT_THAT(StatusReport::report(), HasSubstr("Connection Status        ON\r\n"));
    });
    go();
}

TEST_F(Journey, keepsATipAndFindsIt) {
    touch("Help");
    touch("Tips");
    expectText("There are no available items.");
    touch("Make a Tip");
    // The first keyboard fills the tip's name and the second its text. In the link window below,
    // the same two fill the name and the address.
    touch("Keyboard#1");
    enterName("Bobbin Check");
    touch("Keyboard#2");
    enterName("Every second row.");
    touch("Link");
    takePicture("link");
    touch("Keyboard#1");
    enterName("Shop");
    touch("Keyboard#2");
    enterName("example.com");
    touch("OK");
    takePicture("tip");
    touch("Save");
    expectText("Bobbin Check");
    takePicture("tips");
    touch("Search");
    // The words are given in the other order, in small letters and with one cut short, and still
    // have to find Bobbin Check.
    enterName("check bob");
    expectNoText("Zones");
    touch("Bobbin Check");
    expectText("Every second row.");
    // The address was typed without a scheme, so https has to have been put in front of it.
    then([] { EXPECT_EQ(ContextHelpManager::state.view.page.url, "https://example.com"); });
    touch("Close");
    touch("Advanced");
    touch("Info#1");
    expectWindow("frmShowMore");
    go();
}

TEST_F(Journey, findsHelpOnEveryDesignScreen) {
    // Expects a design screen with the help closed and leaves it so, which lets the calls follow
    // one another from screen to screen.
    const auto read = [this](std::string_view document, std::string_view text) {
        touch("Help");
        touch(document);
        expectText(text);
        takePicture(std::string(document));
        touch("Close");
    };
    touch("Pantograph");
    read("Pantographs", "repeated in rows over the whole quilt");
    touch("Back");
    touch("Point to Point");
    read("Point to Point", "like a garland");
    touch("Cancel");
    touch("Advanced");
    touch("Fonts");
    read("Fonts", "a name or a date");
    touch("Back");
    touch("Borders");
    read("Borders and Corners", "five steps");
    touch("Full Border");
    // No document is chosen here: from within a full border, Help has to open at the matching text
    // by itself.
    touch("Help");
    expectText("a closed frame");
    go();
}

TEST_F(Journey, takesTheLessonFirstQuilt) {
    plugInNewCarriage();
    touch("Help");
    takePicture("documents");
    touch("Tutorials");
    takePicture("tutorials");
    touch("First Quilt");
    touch("Shrink");
    touch("Settings");
    touch("Change#3");
    pressAt({-20, -6}, "Top Left");
    pressAt({42, 12}, "Bottom Right");
    touch("OK");
    touch("Open a Pattern");
    chooseFile(R"(Block\Feather Wreath)");
    touch("No");
    touch("Block");
    pushCarriage({5, 2});
    touchAt({18, 3});
    pushCarriage({9, 6});
    touchAt({11, 8});
    touch("Sew");
    touch("Stitching");
    takePicture("settings");
    touch("Help");
    expectText("the shorter each stitch");
    touch("Exit");
    touch("Slow");
    touch("OK");
    // Help on stitching was opened in the meantime, yet the panel has to return to the lesson.
    touch("Tap to Show Help");
    expectText("In this lesson");
    touch("Shrink");

    // On its way to the first stitch there is no trace to pause yet.
    pushCarriage({20, 10});
    // Without this, the moves logged earlier could satisfy the wait for five moves before the
    // trace has begun.
    then([&] { controller.clearLog(); });
    press("Trace");
    when([&] { return controller.moves().size() >= 5; });
    touch("Stop");
    expectText("Ready to Sew");
    press("Trace");
    // Both waits are needed. Waiting only for the carriage to stand still could succeed before it
    // has set off, and Stop would then come before there is a trace to pause.
    when([] { return carriageMove::state.isMoving; });
    when([] { return !carriageMove::state.isMoving; });
    touch("Stop");
    expectText("Tracing Paused");
    press("Done");
    then([&] { EXPECT_THAT(controller.sewnPath(), testing::IsEmpty()); });

    press("Pull Bobbin");
    expectText("Push the machine aside");
    pushCarriage({12, 8});
    sewAsShown();
    // After sewing, Continue leads to Sewing Finished, and a second Continue makes the screen
    // ready for the next round.
    press("Pull Bobbin");
    expectText("Push the machine aside");
    press("Continue");
    expectText("Sewing Finished");
    press("Continue");
    expectText("Ready to Sew");
    go();
}
