/*
 * Tests the window that asks for the header of a protected pattern. frmPatternHeader::ask returns
 * the header as tagged text, or nothing if the user backs out, so each test registers its acting
 * user first and then looks at the returned value. The window has its own keys, which type into
 * the box that has the focus.
 */
#include "io/imports/frmPatternHeader.h"

#include "core/records/xmiUtils.h"
#include "support/ModalWindow.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTest>

#include <gtest/gtest.h>

namespace {

// Found by position: the third line edit in the order of the window's children. Another line edit
// before it would shift the index, and with fewer than three at() throws.
QLineEdit& passwordBox(const QWidget& window) {
    return *window.findChildren<QLineEdit*>().at(2);
}
// Keeps a missing header apart from a header whose tag is empty.
std::string valueOf(const std::optional<std::string>& header, const char* name) {
    return header ? xmiUtils::getTag(*header, name) : "no header";
}

TEST(PatternHeader, holdsWhatTheKeysTypedAndThePasswordScrambled) {
    const ModalWindow dialog("frmPatternHeader", [](QWidget& window) {
        // No box is chosen first, so the keys must write into the title from the start.
        press(window, "r");
        press(window, "o");
        window.findChild<QPlainTextEdit*>()->setPlainText(QStringLiteral("(c) Ann\nAll rights reserved"));
        QLineEdit& password = passwordBox(window);
        // The window's keys follow the focus, so "q" now goes here and the title stays "ro".
        password.setFocus();
        press(window, "q");
        EXPECT_EQ(password.text(), QStringLiteral("q"));
        EXPECT_NE(password.displayText(), QStringLiteral("q"));
        press(window, "OK");
    });
    const auto header = frmPatternHeader::ask();
    EXPECT_EQ(valueOf(header, "QTY"), "1");
    EXPECT_EQ(valueOf(header, "TITLE"), "ro");
    EXPECT_EQ(valueOf(header, "ARTIST"), "");
    EXPECT_EQ(valueOf(header, "COPYRIGHT"), "(c) Ann\r\nAll rights reserved");
    // One letter was typed, so a stored value longer than one character can't be the plain
    // password.
    EXPECT_GT(valueOf(header, "PASSWORD").size(), 1U);
}

TEST(PatternHeader, hasNoPasswordWithoutProtection) {
    const ModalWindow dialog("frmPatternHeader", [](QWidget& window) {
        // The text is already in the box when protection is switched off. Hiding the box isn't
        // enough: the header must not carry the password either.
        passwordBox(window).setText(QStringLiteral("secret"));
        press(window, "Password Protection");
        EXPECT_FALSE(passwordBox(window).isVisible());
        press(window, "OK");
    });
    EXPECT_EQ(valueOf(frmPatternHeader::ask(), "PASSWORD"), "");
}

TEST(PatternHeader, isMissingWheneverTheDialogIsClosedOtherwise) {
    // Cancel, the window's close button and Escape must all give no header, which is not the same
    // as an empty one.
    const std::function<void(QWidget&)> ways[] = {
        [](QWidget& window) { press(window, "Cancel"); },
        [](QWidget& window) { window.close(); },
        [](QWidget& window) { QTest::keyClick(&window, Qt::Key_Escape); },
    };
    for (const auto& way : ways) {
        const ModalWindow dialog("frmPatternHeader", way);
        EXPECT_EQ(frmPatternHeader::ask(), std::nullopt);
    }
}

}  // namespace
