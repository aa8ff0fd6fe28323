/*
 * Checks the debug window, which shows the program's log and can write it to a file, plot its
 * sewing moves or clear it, and the function that picks those moves out of the log. The window
 * tests print lines, open the window and press its buttons from a callback that runs while it is
 * open. Files and messages are looked at once it has closed.
 */
#include "core/program/Debug.h"
#include "core/text/text.h"
#include "service/console/debugWindow.h"
#include "service/console/plotTester.h"
#include "service/console/sewingTrack.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QDesktopServices>
#include <QPlainTextEdit>
#include <QTextBrowser>

#include <gtest/gtest.h>

namespace {

class DebugWindow : public testing::Test {
  protected:
    // The log is global, so it is emptied before and after each test. Logging is turned on last,
    // as the reset would undo it.
    DebugWindow() {
        Debug::state = {};
        Debug::setDebugActive(true);
    }
    ~DebugWindow() override { Debug::state = {}; }

    const TemporaryInstallFolder install;
};

/// A command as the controller link logs it, with its arguments in columns.
std::string command(const std::string& name, const std::string& x = {}, const std::string& y = {}) {
    // Pads with blanks or cuts to the width, so x starts at column 35 and y at column 45, however
    // long the name is.
    const auto column = [](std::string text, std::size_t width) {
        text.resize(width, ' ');
        return text;
    };
    return column("12:00:00 :   " + name, 35) + column(x, 10) + column(y, 10) + "reply";
}

/// The desktop's program for texts.
class Viewer : public QTextBrowser {
  public:
    // Opening a file address through the desktop now ends in this object's setSource. The
    // destructor has to take that back, or the handler would point to an object that is gone.
    Viewer() { QDesktopServices::setUrlHandler(QStringLiteral("file"), this, "setSource"); }
    ~Viewer() override { QDesktopServices::unsetUrlHandler(QStringLiteral("file")); }
};

}  // namespace

TEST(sewingTrack, hasTheMovesOfTheSewingSections) {
    // Moves count only between a sewing heading and the next SEND, so 0,0 and 1,1 are left out.
    // The second heading is followed by SEND at once; that empty section adds no break of its own,
    // and a single # stands before 500,600.
    const std::string log[] = {command("MOVE ABS", "0", "0"),
                               "## Sewing Pattern ##(hidden)",
                               command("MOVE ABS", " 100", "-200"),
                               command("MOVE ABS IM", "300", "400"),
                               "a remark",
                               command("SEND"),
                               command("MOVE ABS", "1", "1"),
                               "## Sewing Pattern ##",
                               command("SEND"),
                               "## Sewing Pattern ##",
                               command("MOVE ABS", "500", "600"),
                               "MOVE ABS cut off"};
    EXPECT_EQ(sewingTrack(log), "100,-200:300,400:#:500,600");
    EXPECT_EQ(sewingTrack({}), "");
}

TEST_F(DebugWindow, showsTheLogAndHandsItOn) {
    Debug::debugPrint("## Sewing Pattern ##");
    Debug::debugPrint(command("MOVE ABS", "100", "200"));
    // Fetched before the window opens, because Clear Window empties the log.
    const std::string text = Debug::getText();
    const Viewer viewer;
    std::string plotted;
    // Set up ahead of the debug window, as the plotter opens while that window is still in use.
    ModalWindow plotter("frmPlotTester", [&](QWidget& window) {
        plotted = plotTester::state.plotPoints + ' ' + plotTester::state.plotMode;
        window.close();
    });
    ModalWindow window("frmDebug", [&](QWidget& form) {
        // The text box parts its lines with a plain line feed, the log with a carriage return as
        // well.
        EXPECT_EQ(form.findChild<QPlainTextEdit*>()->toPlainText().toStdString(),
                  text::replaceAll(text, "\r\n", "\n"));
        press(form, "Send to Notepad");
        press(form, "Plot Sewing Data");
        press(form, "Clear Window");
    });
    Debug::showDebugWindow();
    EXPECT_EQ(install.read(R"(supt\tmp\debugTemp.txt)"), text + "\r\n");
    EXPECT_EQ(viewer.source().toLocalFile(), platform::realPath(R"(supt\tmp\debugTemp.txt)"));
    EXPECT_EQ(plotted, "100,200 TEST");
    EXPECT_EQ(Debug::state.debugLineCount, 0);
}

TEST_F(DebugWindow, writesNothingForAnEmptyLog) {
    ModalWindow window("frmDebug", [&](QWidget& form) {
        press(form, "Send to Notepad");
        press(form, "Close");
    });
    Debug::showDebugWindow();
    EXPECT_EQ(install.read(R"(supt\tmp\debugTemp.txt)"), "");
}

TEST_F(DebugWindow, tellsWhyTheLogCannotBeHandedOn) {
    Debug::debugPrint("a line");
    // The file is there already and may only be read, so writing to it fails with the system's own
    // message.
    const std::string file = install.add(R"(supt\tmp\debugTemp.txt)");
    QFile::setPermissions(platform::realPath(file), QFile::ReadOwner);
    ScriptedAnswers answers;
    ModalWindow window("frmDebug", [&](QWidget& form) {
        press(form, "Send to Notepad");
        press(form, "Close");
    });
    Debug::showDebugWindow();
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(answers.questions[0].message, "The log could not be written:\r\nPermission denied");
}
