/*
 * Works the help panel through its commands and buttons and checks what the user sees and what
 * reaches the disk. open() stores a local document and has the panel load it; from then on
 * ContextHelpManager's `state` holds the page, which panels on different windows share. Tests that
 * reset `state` show what survives in files, and workingCopy() reads the edited document back from
 * disk. Moves that follow window changes happen later through the event loop, so those checks wait
 * with qWaitFor.
 */
#include "core/files/fileManager.h"
#include "core/program/developerSettings.h"
#include "help/HelpTest.h"
#include "help/panel/frmHelp.h"
#include "support/Desktop.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "support/TouchLook.h"
#include "ui/StopCover.h"

#include <QApplication>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QTest>
#include <QTextEdit>

using ContextHelpManager::state;
using testing::HasSubstr;

namespace {

struct HelpPanelTest : HelpTest {
    HelpPanelTest() {
        // The corner positions expected below are reckoned from this size.
        screen.resize(1280, 800);
        screen.show();
    }
    // The command asks for "Doc" whatever titles the document holds, so a test may give it any
    // first title. A failed ASSERT leaves only this function.
    void open(const HelpDocument& document) {
        addLocal("doc", document);
        panel.sendHelpCommand("LOADIDOC,Doc");
        ASSERT_TRUE(panel.frame()->isVisible());
    }
    // The result of the search is not checked, so the name must belong to a text field inside
    // `screen`.
    QTextEdit& text(const char* name) { return *screen.findChild<QTextEdit*>(QLatin1String(name)); }
    HelpDocument workingCopy() const {
        return HelpDocument::fromText(folder.read(R"(Plugins\Tellux\devfiles\index.txt)"));
    }

    TouchLook look;
    // Must stand before `panel`, which is given its address and has to be destroyed first.
    QWidget screen;
    HelpPanel panel{&screen, "HOME"};
};

}  // namespace

TEST_F(HelpPanelTest, goesAlongToTheNextScreenAndBack) {
    open(documentOf({"Doc", "Two", "Three"}));
    press(screen, "Next");
    // A QTextEdit takes its mouse events through its viewport, so the click has to go there.
    QTest::mouseClick(text("helpText1").viewport(), Qt::LeftButton, {}, {560, 300});
    // QRect's bottom right is the last pixel inside. A margin of 8 therefore gives 1280 - 8 - 1 =
    // 1271 and 800 - 8 - 1 = 791, and on the second screen 991 and 691.
    ASSERT_TRUE(
        QTest::qWaitFor([&] { return panel.frame()->geometry().bottomRight() == QPoint(1271, 791); }));

    QWidget second;
    second.resize(1000, 700);
    HelpPanel other(&second, "FILEACCESS");
    other.init();
    second.show();
    EXPECT_EQ(other.frame()->geometry().bottomRight(), QPoint(991, 691));
    {
        QWidget dialog;
        HelpPanel inDialog(&dialog, "FILEACCESS");
        // Qt heeds a change of modality only while the window is hidden, so this comes before
        // show().
        dialog.setWindowModality(Qt::ApplicationModal);
        inDialog.init();
        dialog.show();
        EXPECT_TRUE(QTest::qWaitFor([&] { return panel.frame()->isHidden(); }))
            << "it would be a second page";
        EXPECT_TRUE(inDialog.frame()->isVisible());
    }
    ASSERT_TRUE(QTest::qWaitFor([&] { return panel.frame()->isVisible(); }));
    // The first screen had gone on to "Two", so one press here must lead to "Three". Shrinking
    // here must shrink the panel on the first screen as well.
    press(second, "Next");
    press(second, "Shrink");
    EXPECT_EQ(state.view.page.title, "Three");
    EXPECT_LT(panel.frame()->height(), 80);
    {
        // This dialog has no panel of its own, and still the shrunken tab behind it must go while
        // it is open.
        QWidget dialog;
        dialog.setWindowModality(Qt::ApplicationModal);
        dialog.show();
        EXPECT_TRUE(QTest::qWaitFor([&] { return panel.frame()->isHidden(); })) << "it would be a second tab";
    }
    ASSERT_TRUE(QTest::qWaitFor([&] { return panel.frame()->isVisible(); }));
    press(screen, "Tap to Show Help");
    press(screen, "Close");
    EXPECT_FALSE(panel.frame()->isVisible() || other.frame()->isVisible());
}

TEST_F(HelpPanelTest, neverCoversStop) {
    auto* button = new QPushButton(QStringLiteral("Sew"), &screen);
    button->setGeometry(700, 500, 200, 100);
    button->show();
    open(documentOf({"Doc"}));
    // A hidden panel counts as free too, since it covers nothing.
    const auto isFree = [&] {
        return panel.frame()->isHidden() || !panel.frame()->geometry().intersects(button->geometry());
    };
    QApplication::processEvents();
    // The panel has to lie over the button at first, or the checks below would pass without any
    // evasion.
    EXPECT_FALSE(isFree());
    // Only the caption changes, so the panel must notice a button that turns into Stop while it is
    // already showing.
    button->setText(QStringLiteral("Stop"));
    EXPECT_TRUE(QTest::qWaitFor(isFree));
    for (const char* move : {"MOVE,8000,4000", "MOVE,4000,4000", "NOTES"}) {
        panel.sendHelpCommand(move);
        // No waiting here: the panel may not cover the button even for a moment after a command.
        EXPECT_TRUE(isFree()) << move;
    }

    button->hide();
    {
        // While the cover stands, even SHOWALL may not bring the panel out. It returns by itself
        // once the block ends and the cover is gone.
        const StopCover cover(&screen, "Moving");
        panel.sendHelpCommand("SHOWALL");
        EXPECT_TRUE(panel.frame()->isHidden());
        press(screen, "Stop");
    }
    EXPECT_TRUE(QTest::qWaitFor([&] { return panel.frame()->isVisible(); }));
}

TEST_F(HelpPanelTest, notesOutliveTheRunWhateverTheTitle) {
    for (const std::string title : {"Borders/Corners", R"(..\..\x)"}) {
        open(documentOf({title}));
        press(screen, "Notes");
        text("txtNotes").setPlainText(QStringLiteral("Tension 4,\nneedle 18"));
        // With the state emptied, the notes can only come from their file, where a line feed is
        // stored as carriage return and line feed.
        state = {};
        open(documentOf({title}));
        EXPECT_EQ(state.view.notes, "Tension 4,\r\nneedle 18");
    }
    // Each backslash of the title becomes an underscore, so `..\..\x` stays one file name inside
    // mynotes.
    EXPECT_THAT(folder.read(R"(Plugins\Tellux\mynotes\.._.._x notes.txt)"), HasSubstr("Tension"));
}

TEST_F(HelpPanelTest, aLinkOpensDocumentsButNoProgram) {
    const Desktop desktop;
    const ScriptedAnswers answers;
    HelpDocument document = documentOf({"Doc", "Two"});
    document.pages[0].link = "Run";
    document.pages[0].url = folder.add("run.desktop", "x");
    document.pages[1].link = "Other";
    // With this address the link's caption is also the title of the document to open.
    document.pages[1].url = "OPENNEWTELLUX";
    addLocal("other", documentOf({"Other"}));
    open(document);
    press(screen, "Run");
    // Pressing the link opens nothing on the desktop and puts one message before the user instead.
    EXPECT_EQ(desktop.opened(), "");
    EXPECT_EQ(answers.questions.size(), 1U);
    press(screen, "Next");
    press(screen, "Other");
    EXPECT_EQ(state.view.page.title, "Other");
}

TEST_F(HelpPanelTest, everyEditReachesTheWorkingCopyWithItsLinks) {
    open(documentOf({"Doc", "Last"}));
    // The answers are taken in order. "Middle" names the page that AUTONEXT adds; "LAST" is
    // refused because the name is taken whatever its case, and "a,b" because commas separate the
    // titles in a document's list, each followed by an OK. The third RENAME is cancelled and the
    // fourth succeeds.
    const ScriptedAnswers answers(
        {"Ok~Middle", "Ok~LAST", "OK", "Ok~a,b", "OK", "Cancel", "Ok~Step Two", "OK"});
    panel.sendHelpCommand("SETEDITMODE");
    text("helpText1").setPlainText(QStringLiteral("typed"));
    for (const char* command : {"AUTONEXT", "RENAME", "RENAME", "RENAME", "RENAME"})
        panel.sendHelpCommand(command);
    ASSERT_EQ(workingCopy().pages.size(), 3U);
    // The text was typed without an explicit save, so AUTONEXT must store it before it moves on to
    // the new page.
    EXPECT_EQ(workingCopy().pages[0].Text1, "typed");
    EXPECT_EQ(workingCopy().pages[0].nxt, "Step Two");
    EXPECT_EQ(workingCopy().pages[2].prev, "Step Two");

    // The comma in the name must survive, although commas also separate the parts of a command.
    // The capital does not: the page records "a,b.bmp".
    QImage(142, 71, QImage::Format_Mono).save(platform::realPath(folder.path("A,b.bmp")));
    panel.sendHelpCommand("SAVETODEV," + folder.path("A,b.bmp"));
    // An empty path must leave the picture as it is.
    panel.sendHelpCommand("SAVETODEV,");
    EXPECT_EQ(workingCopy().pages[1].pic, "a,b.bmp");
    EXPECT_EQ(workingCopy().pages[1].iFrameLeft, "0.75");
    // The start point comes first because the later point is measured against it. Centring comes
    // last because it depends on the new width: (1 - 0.5) / 2 = 0.25.
    for (const char* command :
         {"GETSTARTXY,SIZE,0,0", "MOVEANDSIZEIMAGE,SIZE,2130,0", "MOVEIMAGEFINISH", "MOVECENTER"})
        panel.sendHelpCommand(command);
    EXPECT_EQ(workingCopy().pages[1].iFrameWidth, "0.5");
    EXPECT_EQ(workingCopy().pages[1].iFrameLeft, "0.25");
}

TEST_F(HelpPanelTest, aHelpTextIsWrittenOnlyWhenEditedAndKeepsItsNeighbours) {
    const QScopedValueRollback development(developerSettings::state.developmentMode, true);
    const std::string path = folder.add("help.txt", "<A>one</A><B>two</B>");
    // Without an edit the file must stay byte for byte as it was, even without a final line break.
    // With one, only B changes, and the line break at the end shows that the file was written.
    for (const bool edits : {false, true}) {
        frmHelp window;
        window.loadHelp("Title", path, "B");
        window.show();
        if (edits) window.findChild<QTextEdit*>()->insertPlainText(QStringLiteral("part "));
        press(window, "Exit");
        EXPECT_EQ(folder.read("help.txt"), edits ? "<A>one</A><B>part two</B>\r\n" : "<A>one</A><B>two</B>");
    }
}
