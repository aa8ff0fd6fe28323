/*
 * Presses the keys of the real keypad window and checks what showKeypadInput() returns. The
 * actions are set up first, because the call blocks until the keypad closes.
 */
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "ui/launchers.h"

#include <gtest/gtest.h>

TEST(Keypad, answersTheNumberOnlyWhenItIsConfirmed) {
    struct Case {
        const char* lastKey;
        std::string answer;
    };
    for (const Case& test : {Case{"OK", "1.25"}, Case{"Cancel", "3"}}) {
        const ModalWindow keypad("frmKeyPad", [&test](QWidget& window) {
            EXPECT_EQ(window.windowTitle(), QStringLiteral("Margin    (Limit Range: -2 to 2)"));
            for (const char* key : {"1", ".", "2", "5", test.lastKey})
                press(window, key);
        });
        // The upper limit is passed before the lower one. Cancel gives back the start value 3,
        // although that is above the limit of 2.
        EXPECT_EQ(Utils::showKeypadInput("Margin", "3", "negDecimal", "2", "-2"), test.answer);
    }
}

TEST(Keypad, saysWhenItClosesWithAnotherNumber) {
    // Answers the message box that follows OK, since 2 is raised to the lower limit of 3.
    const ScriptedAnswers box({"OK"});
    const ModalWindow keypad("frmKeyPad", [](QWidget& window) {
        press(window, "2");
        press(window, "OK");
    });
    EXPECT_EQ(Utils::showKeypadInput("Sides", "", "integer", "16", "3"), "3");
    ASSERT_EQ(box.questions.size(), 1);
    EXPECT_EQ(box.questions[0].message, "This input will clipped to the lower limit of 3.");
}
