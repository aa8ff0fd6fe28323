#include "io/imports/frmAddCopyright.h"

#include "io/designer.h"

#include <QLabel>
#include <QPlainTextEdit>
#include <QTest>

namespace {

using testing::EndsWith;
using testing::HasSubstr;

// Returns a reference, so tests both set and read the global notice through it.
std::string& notice() {
    return copyrighthandler::state.currentCopyright;
}

/// Into the box that has the keys from the start.
void type(const QWidget& window, const char* text) {
    // Relies on the focus and doesn't search for the box, so it also proves that a user can type
    // at once. If something else has the focus, the assertion leaves this helper but not the test.
    auto* const box = qobject_cast<QPlainTextEdit*>(window.focusWidget());
    ASSERT_TRUE(box);
    box->setPlainText(QString::fromUtf8(text));
}

/// All that can be read in the window.
std::string textsOf(const QWidget& window) {
    // The bar after each text lets a test check that two texts are neighbours, such as the notice
    // and the first label: "(c) Ann|The current".
    std::string texts = window.windowTitle().toStdString() + '|';
    for (const QPlainTextEdit* box : window.findChildren<QPlainTextEdit*>())
        texts += box->toPlainText().toStdString() + '|';
    for (const QLabel* label : window.findChildren<QLabel*>())
        texts += label->text().toStdString() + '|';
    return texts;
}

class CopyrightTest : public DesignerTest {
  protected:
    // Saving needs a design, since an empty one is turned down before the file dialog opens.
    CopyrightTest() { ArrayHandler::setTopLayer(designs::allTypes()); }
};

TEST_F(CopyrightTest, growsAndIsSavedUnderANewNameOnly) {
    install.add("Old.kpf", "old");
    notice() = "(c) Ann";
    // Old.kpf exists, so choosing it leads to the demand for a new file name. After "OK" the
    // dialog opens again and takes New.kpf.
    choose({"Old.kpf", "New.kpf"});
    const ScriptedAnswers saving({"Yes", "OK"});
    const ModalWindow dialog("frmAddCopyright", [](QWidget& window) {
        type(window, "(c) Bob\n2026");
        // Tab has to leave the text box instead of being typed into it; a tab character would show
        // up in the notice below. The second one must reach a button that accepts the text on
        // Return.
        QTest::keyClick(window.focusWidget(), Qt::Key_Tab);
        QTest::keyClick(window.focusWidget(), Qt::Key_Tab);
        QTest::keyClick(window.focusWidget(), Qt::Key_Return);
    });
    copyrighthandler::addCopyright();
    // The new notice goes below the old one after a blank line, and the single line feed typed in
    // the box becomes a carriage return and line feed.
    EXPECT_EQ(notice(), "(c) Ann\r\n\r\n(c) Bob\r\n2026");
    EXPECT_EQ(install.read("Old.kpf"), "old");
    EXPECT_THAT(install.read("New.kpf"), EndsWith("<HEADER> (c) Ann\r\n\r\n(c) Bob\r\n2026 </HEADER>\r\n"));
    EXPECT_EQ(saving.questions.at(0).message, "Do you wish to save this pattern now?");
    EXPECT_THAT(saving.questions.at(1).message, HasSubstr("new file name"));
    EXPECT_EQ(shownName, "New.kpf");
}

TEST_F(CopyrightTest, thatIsNotSavedKeepsTheDesignFromCountingAsSaved) {
    // Lets the design count as saved beforehand, so the final check can fail only if adding a
    // notice doesn't undo that.
    ArrayHandler::keepSavedCopy("Rose.kpf");
    const ModalWindow dialog("frmAddCopyright", [](QWidget& window) {
        type(window, "(c) Bob");
        press(window, "OK");
    });
    copyrighthandler::addCopyright();
    EXPECT_EQ(notice(), "(c) Bob");
    EXPECT_TRUE(modes.empty()) << "the question was closed";
    EXPECT_FALSE(ArrayHandler::isUnchangedSinceSave());
}

TEST_F(CopyrightTest, staysWhenNothingWasAdded) {
    // Blanks and line ends alone count as nothing, even with OK. In the other two ways there is
    // real text, but the window isn't left through OK. None of them may change the notice or ask
    // about saving.
    const std::function<void(QWidget&)> ways[] = {
        [](QWidget& window) { type(window, " \n"), press(window, "OK"); },
        [](QWidget& window) { type(window, "(c) Bob"), press(window, "Cancel"); },
        [](QWidget& window) { type(window, "(c) Bob"), window.close(); },
    };
    notice() = "(c) Ann";
    for (const auto& way : ways) {
        const ModalWindow dialog("frmAddCopyright", way);
        copyrighthandler::addCopyright();
        EXPECT_EQ(notice(), "(c) Ann");
        EXPECT_TRUE(answers.questions.empty());
    }
}

TEST_F(CopyrightTest, isShownForAPatternAndForAQuilt) {
    // The ModalWindow must exist before show is called, because the call returns only once the
    // window is closed. The texts are gathered while it is still open.
    const auto showing = [](const std::function<void()>& show) {
        std::string texts;
        const ModalWindow dialog("frmAddCopyright", [&texts](QWidget& window) {
            texts = textsOf(window);
            press(window, "OK");
        });
        show();
        return texts;
    };
    using namespace copyrighthandler;
    EXPECT_THAT(showing(showPatternCopyright), HasSubstr("The above pattern(s) have no copyrights."));
    EXPECT_THAT(showing(showQuiltCopyrights), HasSubstr("contains no copyrighted patterns."));
    notice() = "(c) Ann";
    EXPECT_THAT(showing(showQuiltCopyrights), HasSubstr("(c) Ann|The current selection contains copyrights"));
    notice() = "(c) Cleo";
    EXPECT_THAT(
        showing(showPatternCopyright),
        HasSubstr("Copyrighted Pattern(s) |(c) Cleo|The above copyright(s) apply to the pattern(s)|"));
    // OK in a window that only shows the notice must not add it to itself again.
    EXPECT_EQ(notice(), "(c) Cleo");
}

}  // namespace
