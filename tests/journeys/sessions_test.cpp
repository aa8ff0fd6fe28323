/*
 * Works the design screens by touches and checks when unfinished work is offered again and when
 * leaving asks a question. A table holds a screen, its counters file, some work and a test for
 * emptiness, and the first test runs the same steps over its entries. A killed program is imitated
 * by copying the counters before a screen is left and writing the copy back afterwards. The calls
 * line up steps, and go() at the end of a test carries them out.
 */
#include "borders/design/BorderObj.h"
#include "journeys/Journey.h"
#include "pattern/segmentStore.h"
#include "quilt/blocks/blockSelection.h"

namespace {

struct Editor {
    std::string_view screen;
    std::string_view counters;
    std::function<void(Finger&)> work;
    std::function<bool()> isEmpty;
    // Buttons that begin a new design. Borders leaves this empty, so there the loop touches
    // nothing and the screen is merely opened and left.
    std::vector<std::string_view> newDesign = {};
};

// Quilt Layout has to stay first, because later tests take its counters and its work from
// editors[0].
const Editor editors[] = {
    {"Quilt Layout",
     R"(Undo\Morvane\MorvaneParms.txt)",
     [](Finger& finger) {
         finger.touch("Read Pattern");
         finger.chooseFile(R"(Block\Garden Snail)");
         finger.touchAt({4, 4});
         finger.touch("Place");
     },
     [] { return QuiltCtl::allBlocksEmpty(); },
     {"More", "New"}},
    {"Borders", R"(Undo\Borders\BordersParms.txt)",
     [](Finger& finger) {
         finger.touch("None");
         finger.touch("Pattern");
         finger.touch("Choose Fill");
         finger.chooseFile(R"(Border Sets\Leaf Border)");
     },
     [] { return BorderObj::shared().layout().isEmpty(); }},
    {"Pattern Designer",
     R"(Undo\Corvanel\CorvanelParms.txt)",
     [](Finger& finger) {
         finger.drag({{-200, 0}, {-100, -150}});
     },
     [] { return ArrayHandler::topLayer().empty(); },
     {"More", "File", "New"}},
};

}  // namespace

/// The counters of the steps are put back as they stand when the program is killed.
TEST_F(Journey, bringsASessionBackAlthoughItsQuestionWasClosed) {
    for (const Editor& editor : editors) {
        // Keeps the copies of the editors apart, as in killedUndo\Borders\BordersParms.txt. The
        // callbacks hold the name by value, since this string ends with its turn of the loop.
        const std::string killed = "killed" + std::string(editor.counters);
        touch(editor.screen);
        editor.work(*this);
        then([&, killed] {
            EXPECT_FALSE(editor.isEmpty()) << editor.screen;
            folder.add(killed, folder.read(editor.counters));
        });
        touch("Back");
        touch("No");
        then([&, killed] { folder.add(editor.counters, folder.read(killed)); });
        // Not even a new design gives them up; then the steps are there once more.
        const auto closeQuestion = [&] {
            touch(editor.screen);
            expectText("Would you like to resume your last session?");
            pressKey(Qt::Key_Escape);
            then([&] { EXPECT_TRUE(editor.isEmpty()) << editor.screen; });
        };
        closeQuestion();
        for (const std::string_view button : editor.newDesign)
            touch(button);
        touch("Back");
        closeQuestion();
        // Undo has to reach the work of the killed session even though its question was closed
        // twice.
        touch("Undo");
        then([&] { EXPECT_FALSE(editor.isEmpty()) << editor.screen; });
        touch("Back");
        touch("No");
    }
    go();
}

// With nothing placed, the restored counters must not bring up the question, so the second opening
// has to show the window itself.
TEST_F(Journey, offersNoSessionInWhichNothingWasLaidOut) {
    const std::string counters(editors[0].counters);
    touch("Quilt Layout");
    then([&] { folder.add("killed", folder.read(counters)); });
    touch("Back");
    then([&] { folder.add(counters, folder.read("killed")); });
    touch("Quilt Layout");
    expectWindow("frmMorvane");
    go();
}

TEST_F(Journey, leavesSavedWorkWithoutAQuestion) {
    touch("Pattern Designer");
    drag({{-200, 0}, {-100, -150}});
    touch("Save");
    saveAs("Line");
    // The file window has to come up at once, as the design was just saved.
    touch("Open");
    expectWindow("frmFileAccess");
    pressKey(Qt::Key_Escape);
    touch("Back");
    touch("Quilt Layout");
    editors[0].work(*this);
    touch("Save");
    saveAs("Snail");
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(Journey, asksUntilAPantographThatCannotStayIsSavedOrGivenUp) {
    touch("Pantograph");
    touch("Choose a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    for (const char* button : {"Help", "Settings", "Change#1", "Yes", "Fabric Scrolling Frame", "OK"})
        touch(button);
    expectText("Do you wish to save your design?");
    // Escape must not count as an answer: the question is still there for Yes, and once more after
    // Escape has left the file window.
    pressKey(Qt::Key_Escape);
    touch("Yes");
    expectWindow("frmFileAccess");
    pressKey(Qt::Key_Escape);
    touch("Yes");
    saveAs("Snails");
    expectText("The program will now shut-down");
    go();
}
