#include "ui/launchers.h"

#include "support/Desktop.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "ui/input/comboParms.h"
#include "ui/input/frmCombo.h"
#include "ui/input/frmKeyBoard.h"
#include "ui/windowGeometry.h"

#include <QScreen>
#include <QTest>

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::EndsWith;

TEST(Keyboard, answersOnlyATextThatIsConfirmed) {
    for (const auto& [key, answer] : {std::pair{"Enter", "Star"}, std::pair{"Cancel", ""}}) {
        const ModalWindow keyboard("frmKeyBoard", [key](QWidget& window) {
            // The arrow comes first so that the letters land behind the St that is already there.
            // Cancel answers an empty text, although Star had been typed by then.
            for (const char* typed : {"→", "a", "r", key})
                press(window, typed);
        });
        EXPECT_EQ(Utils::showKeyboardInput("St", "Name"), answer);
    }
}

TEST(Keyboard, tellsASearchOfEveryChange) {
    std::vector<std::string> searches;
    frmKeyBoard keyboard("ab", {}, [&searches](const std::string& typed) { searches.push_back(typed); });
    const ModalWindow window("frmKeyBoard", [](QWidget& form) {
        // With a search attached, the keyboard has to stand below the top quarter of the screen.
        EXPECT_GT(form.y(), form.screen()->size().height() / 4);
        press(form, "c");
        QTest::keyClick(form.focusWidget(), Qt::Key_D);
        press(form, "Delete");
        form.close();
    });
    keyboard.showModal();
    // The first key replaces the starting ab, so the search hears c and not abc. Keys of a real
    // keyboard are reported like pressed buttons, and Delete takes the last letter off again.
    EXPECT_THAT(searches, ElementsAre("c", "cd", "c"));
    EXPECT_EQ(keyboard.keyboardText, "");
}

TEST(ChoiceList, answersWhatWasPressed) {
    for (const auto& [button, answer] :
         {std::pair{"BIG", "BIG"}, std::pair{"Pin", "pin"}, std::pair{"Cancel", "exit"}}) {
        const ModalWindow list("frmCombo", [button](QWidget& window) { press(window, button); });
        // The answer can differ from the caption: Pin comes back as pin, BIG unchanged and Cancel
        // as exit. Blanks after a comma in the list don't belong to the caption.
        EXPECT_EQ(Utils::showChoiceDialog("tiny, BIG,Pin", "Step Size"), answer);
    }
}

TEST(ChoiceList, explainsAnItemWithAPictureAndStaysOpen) {
    Defines::setComboParms("Tutorials,##TELLUX##", "", 1, "Help", "label,What is this?,explained");
    frmCombo list;
    // The handlers stand in the order in which the windows appear. The list needs a second one,
    // because it is still open after its help picture is closed.
    const ModalWindow first("frmCombo", [](QWidget& window) { press(window, "What is this?"); });
    const ModalWindow picture("frmHelpComboPopup", [](QWidget& window) { press(window, "OK"); });
    const ModalWindow then("frmCombo", [](QWidget& window) { press(window, "Tellux"); });
    list.showModal();
    EXPECT_EQ(list.comboChoice, "Tellux");
}

TEST(ChoiceList, standsWhereItsScreenWantsIt) {
    constexpr int frame = 3;
    QWidget screen;
    screen.setGeometry(100, 50, 500, 500);
    struct Case {
        const char* position;
        double x, y;  // the share of the free room before it
    };
    // A position is a share of the room left beside the list: if the list is 100 wide, mid-left
    // gives x = 100 + 0.25 * (500 - 100) = 200.
    for (const Case& test :
         {Case{"left,top", 0, 0}, Case{"mid-left,mid-bottom", 0.25, 0.75}, Case{"right,middle", 1, 0.5}}) {
        SCOPED_TRACE(test.position);
        // The wanted place is followed by the screen's rectangle in twips, here
        // 1500,750,7500,7500.
        Defines::setComboParms("1,2", std::string(test.position) + "," + Utils::getFormGeometry(screen), 1,
                               "");
        frmCombo list;
        const ModalWindow window("frmCombo", [&](QWidget& form) {
            EXPECT_NEAR(form.geometry().x(), 100 + test.x * (500 - form.width()), frame);
            EXPECT_NEAR(form.geometry().y(), 50 + test.y * (500 - form.height()), frame);
            form.close();
        });
        list.showModal();
    }
}

TEST(WebLink, opensInTheBrowserOrSaysWhyNot) {
    struct Case {
        std::string link, opened, message;
    };
    // The program counts as offline in all three cases, yet the https link opens. The last text
    // has no web address, so it must not reach the desktop at all.
    const Case cases[] = {
        {"https://a.example/quilts", "https://a.example/quilts", ""},
        // Without a date service the program counts as offline.
        {"http://a.example/quilts", "", "It appears you are currently not online."},
        {R"(C:\Windows\notepad.exe & del *)", "", "This link cannot be opened here:"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.link);
        const Desktop desktop;
        const ScriptedAnswers box({"OK"});
        Utils::openWebLink(test.link);
        EXPECT_EQ(desktop.opened(), test.opened);
        ASSERT_EQ(box.questions.size(), test.message.empty() ? 0 : 1);
        // A refusal may go on after the expected words, so just its beginning is compared.
        for (const auto& question : box.questions)
            EXPECT_THAT(question.message, testing::StartsWith(test.message));
    }
}

TEST(TextViewer, showsPointsFromAFileThatItCanReadInItsOwnTime) {
    const TemporaryInstallFolder folder;
    const Desktop desktop;
    const MyPoint points[] = {{12.5F, 4.25F}, {1, 2}, {3, 4}};
    // The second argument is the index of the last point, not a count: 1 writes the points 0 and 1
    // and leaves out the third.
    Utils::showPointsInNotepad(points, 1);
    EXPECT_THAT(desktop.opened(), EndsWith("/SHOWQUICK.txt"));
    EXPECT_EQ(folder.read("SHOWQUICK.txt"), "0: 12.5,4.25\r\n1: 1,2\r\n");
}

TEST(SewingScreen, opensOnlyWithAMachine) {
    std::vector<std::string> opened;
    bool isConnected = false;
    Utils::screens.connecting = [&](bool prepare) {
        // The argument of openSewingScreen is handed on to this hook, and sewing follows just when
        // the hook returns true.
        opened.emplace_back(prepare ? "prepare" : "look");
        return isConnected;
    };
    Utils::screens.sewing = [&] { opened.emplace_back("sew"); };
    Utils::openSewingScreen(true);
    isConnected = true;
    Utils::openSewingScreen(false);
    // The hooks refer to local variables of this test, so they have to go before it ends.
    Utils::screens = {};
    EXPECT_THAT(opened, ElementsAre("prepare", "look", "sew"));
}
