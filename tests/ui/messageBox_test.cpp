/*
 * Runs the real message box and checks its answers, its texts from dialog files, the suppression
 * of dialogs, its place among other windows and its protection against hasty input. The fixture
 * installs the box over a temporary install folder and puts the former one back afterwards. A call
 * of tsMessageBox blocks, so the handlers that answer it are created beforehand, in the order in
 * which the boxes open. Tests of hasty input move a clock forward by hand instead of waiting.
 */
#include "ui/messages/messageBox.h"

#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "ui/displayText.h"
#include "ui/Form.h"
#include "ui/messages/suppressedDialogs.h"

#include <QApplication>
#include <QDialog>
#include <QLabel>
#include <QMenu>
#include <QPushButton>
#include <QScreen>
#include <QTest>
#include <QWindow>

#include <gtest/gtest.h>

using TsUtilities::tsMessageBox;

namespace {

// Swaps the installed message box for the real one during a test. The folder is a member and
// therefore exists before the constructor's body runs and until after the destructor's. The
// destructor also empties the shared list of suppressed dialogs, which would otherwise silence
// boxes in later tests.
class MessageBox : public testing::Test {
  protected:
    MessageBox() {
        before = TsUtilities::setMessageBox({});
        TsUtilities::installMessageBox();
    }
    ~MessageBox() override {
        TsUtilities::setMessageBox(before);
        suppressedDialogs::shared = {};
    }

    void addDialog(std::string_view name, std::string_view definition) const {
        folder.add(R"(supt\resources\EmbeddedText\dialogFiles\)" + std::string(name) + ".txt", definition);
    }

    const TemporaryInstallFolder folder;

  private:
    TsUtilities::MessageBox before;
};

// The bar after each text shows where one label ends, so an additional label would be noticed too.
std::string textsIn(const QWidget& window) {
    std::string texts;
    for (const QLabel* label : window.findChildren<QLabel*>())
        texts += storedText(label->text()) + "|";
    return texts;
}

/// Presses a button of the message box that comes next.
class Answer : ModalWindow {
  public:
    // The handler keeps a view and not a copy of the caption, so the text behind it has to outlive
    // this object.
    explicit Answer(std::string_view button)
        : ModalWindow("frmMessageBox", [button](QWidget& window) { press(window, button); }) {}
};

}  // namespace

TEST_F(MessageBox, answersTheCaptionPressed) {
    {
        const Answer no("No");
        EXPECT_EQ(tsMessageBox("File Exists", "Do you wish to overwrite it?", "Yes, No"), "No");
    }
    {
        const Answer ok("OK");
        EXPECT_EQ(tsMessageBox("", "Done"), "OK");
    }
    const ModalWindow closed("frmMessageBox", [](QWidget& window) { window.close(); });
    // Closing the window answers Cancel even where no such button was offered.
    EXPECT_EQ(tsMessageBox("", "Delete it?", "Yes,No"), "Cancel");
}

TEST_F(MessageBox, asksForATextWhereItHasNoMessage) {
    const ModalWindow window("frmMessageBox", [](QWidget& box) {
        EXPECT_EQ(textsIn(box), "Name of the new folder|");
        // Delete removes the whole Old. A single Shift holds for one letter, giving T and then o;
        // #+= changes to the signs and back; two Shifts in a row lock capitals, giving BC. Enter
        // answers with the button OK, a tilde and the text.
        for (const char* key :
             {"Delete", "Shift", "T", "o", "Space", "#+=", "&", "#+=", "Shift", "Shift", "B", "C"})
            press(box, key);
        press(box, "Enter");
    });
    EXPECT_EQ(tsMessageBox("", "", "OK,Cancel", "Name of the new folder", "Old"), "OK~To &BC");
}

TEST_F(MessageBox, takesADialogFromItsFile) {
    addDialog("Move Fabric",
              "<TITLE>Move</TITLE>\r\n<MESSAGE>Now comes ##.</MESSAGE>\r\n<BUTTONS>Yes,No</BUTTONS>");
    addDialog("Bare", "<MESSAGE>Bare</MESSAGE>");
    struct Case {
        const char *title, *message, *shownTitle, *shownMessage, *buttons;
    };
    // File names are found regardless of case. REPLACE: splits at its first comma, so the marker
    // ## becomes "zone 2, left" with its own comma kept. What a file lacks is filled in: Bare has
    // no buttons and takes those of the call. Without a file, the name serves as title, and the
    // message is the one passed, else the replacement, else the name. REPLACED without a colon is
    // ordinary text.
    const Case cases[] = {
        {"FILE:move fabric", "REPLACE:##,zone 2, left", "Move", "Now comes zone 2, left.", "Yes,No"},
        {"FILE:Move Fabric", "not used", "Move", "Now comes ##.", "Yes,No"},
        {"FILE:Bare", "", "", "Bare", "OK,Cancel"},
        {"FILE:Missing", "Frame Style", "Missing", "Frame Style", "OK,Cancel"},
        {"FILE:Missing", "REPLACE:##,zone 2", "Missing", "zone 2", "OK,Cancel"},
        {"FILE:Missing", "", "Missing", "Missing", "OK,Cancel"},
        {"Plain", "REPLACED", "Plain", "REPLACED", "OK,Cancel"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(std::string(test.title) + " " + test.message);
        const DialogText texts = TsUtilities::textsFor({test.title, test.message, "OK,Cancel", "", "", ""});
        EXPECT_EQ(texts.title, test.shownTitle);
        EXPECT_EQ(texts.message, test.shownMessage);
        EXPECT_EQ(texts.buttons, test.buttons);
    }
}

TEST_F(MessageBox, keepsAwayWhatNobodyWantsToSeeAgain) {
    for (const char* howLong : {"Until the program ends", "Permanently"}) {
        SCOPED_TRACE(howLong);
        // The same words name the dialog file and, below, the button that chooses how long it
        // stays away.
        const std::string title = std::string("FILE:") + howLong;
        addDialog(howLong, "<MESSAGE>Careful!</MESSAGE><BUTTONS>Yes,No,Do Not Show Again</BUTTONS>");
        {
            // Four boxes follow one another: the dialog, the question for how long, the dialog
            // again because that question was cancelled, and the question once more. The period
            // takes effect with the last.
            const Answer away("Do Not Show Again");
            const Answer notReally("Cancel");
            const Answer awayAfterAll("Do Not Show Again");
            const Answer chosen(howLong);
            EXPECT_EQ(tsMessageBox(title, ""), "Do Not Show Again");
        }
        // No handler waits, as the box must not open; the caller still gets the answer that
        // suppressed it.
        EXPECT_EQ(tsMessageBox(title, ""), "Do Not Show Again");
    }
    suppressedDialogs::shared = {};  // the next run of the program
    // The permanent choice outlives the shared state, and is found by a name written in lower
    // case.
    EXPECT_EQ(tsMessageBox("FILE:permanently", ""), "Do Not Show Again");
    const Answer shownAgain("Yes");
    EXPECT_EQ(tsMessageBox("FILE:Until the program ends", ""), "Yes");

    // Period::none lifts a suppression, even a permanent one, so the dialog is shown again below.
    EXPECT_TRUE(suppressedDialogs::suppress("Permanently", suppressedDialogs::Period::none));
    const Answer switchedOn("No");
    EXPECT_EQ(tsMessageBox("FILE:Permanently", ""), "No");
}

TEST_F(MessageBox, staysOnTheScreenWithTheLongestNameOfAFile) {
    const ModalWindow window("frmMessageBox", [](QWidget& box) {
        EXPECT_LE(box.width(), box.screen()->availableSize().width());
        press(box, "OK");
    });
    // The name has no blank at which a line could break, so a box that wraps just between words
    // would grow too wide.
    EXPECT_EQ(tsMessageBox("", R"(C:\Patterns\)" + std::string(250, 'x') + ".kpf exists."), "OK");
}

TEST_F(MessageBox, standsInFrontOfWhateverIsOpen) {
    QDialog files;
    files.setObjectName("files");
    std::string answer;
    // Everything nests: exec runs this handler, whose message box runs the next one, which opens a
    // second box. They end from the inside out, so answer is set before files.exec returns. Each
    // box must belong to the window opened before it, or it could end up behind that window.
    const ModalWindow opened("files",
                             [&answer](QWidget&) { answer = tsMessageBox("", "The needle is down.", "OK"); });
    const ModalWindow asked("frmMessageBox", [&files](QWidget& window) {
        EXPECT_EQ(window.windowHandle()->transientParent(), files.windowHandle());
        const ModalWindow second("frmMessageBox", [&window](QWidget& next) {
            EXPECT_EQ(next.windowHandle()->transientParent(), window.windowHandle());
            press(next, "Yes");
        });
        EXPECT_EQ(tsMessageBox("", "Stop the carriage?", "Yes,No"), "Yes");
        press(window, "OK");
        files.close();
    });
    files.exec();
    EXPECT_EQ(answer, "OK");
}

TEST_F(MessageBox, closesAMenuThatIsOpen) {
    QMenu menu;
    menu.addAction(QStringLiteral("Save"));
    menu.popup({10, 10});
    const ModalWindow window("frmMessageBox", [](QWidget& box) {
        // An open popup menu takes mouse and keyboard for itself, which would leave the box
        // without input.
        EXPECT_EQ(QApplication::activePopupWidget(), nullptr);
        press(box, "OK");
    });
    EXPECT_EQ(tsMessageBox("", "The thread is broken."), "OK");
}

TEST_F(MessageBox, isAnsweredByReturnWithTheButtonThatShowsTheFocus) {
    platform::JumpingClock clock;
    for (const auto& [tabs, answer] : {std::pair{0, "Yes"}, {1, "No"}}) {
        const ModalWindow window("frmMessageBox", [&clock, tabs = tabs](QWidget& box) {
            // Sent to the window and not to a button, so that the focus decides who gets the key.
            // With no Tab that is Yes, the first button; one Tab leads to No.
            QTest::keyClick(box.windowHandle(), Qt::Key_Return);
            EXPECT_TRUE(box.isVisible()) << "Nobody has read it yet.";
            clock.advance(500);
            for (int i = 0; i < tabs; ++i)
                QTest::keyClick(box.windowHandle(), Qt::Key_Tab);
            QTest::keyClick(box.windowHandle(), Qt::Key_Return);
        });
        EXPECT_EQ(tsMessageBox("", "Delete all?", "Yes,No"), answer);
    }
}

TEST_F(MessageBox, isNotAnsweredByATapThatWasMeantForSomethingElse) {
    platform::JumpingClock clock;
    const ModalWindow window("frmMessageBox", [&clock](QWidget& box) {
        // The first button found is the first caption of the list, Yes. Its first click must be
        // ignored because the clock has not moved since the box appeared.
        auto* yes = box.findChild<QPushButton*>();
        QTest::mouseClick(yes, Qt::LeftButton);
        EXPECT_TRUE(box.isVisible());
        clock.advance(500);
        QTest::mouseClick(yes, Qt::LeftButton);
    });
    EXPECT_EQ(tsMessageBox("", "Start sewing?", "Yes,No"), "Yes");
}
