/*
 * Works the file dialog as a user would, with taps, flicks, typed names and buttons, and checks
 * the result, the questions and the files on disk. A test prepares files, opens the window in a
 * mode, acts on it and reads the choice from fileDialog::state. That state, the table of windows
 * and the paths file are shared by the whole program, so the fixture sets them up afresh around
 * each test. Other windows that open on the way are answered by ScriptedAnswers or by a
 * ModalWindow, which has to exist before the click that opens them.
 */
#include "files/dialog/frmFileAccess.h"

#include "core/asking/fileDialog.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/text/text.h"
#include "files/dialog/copyBuffer.h"
#include "files/dialog/FileGrid.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QTest>
#include <QWheelEvent>

#include <gmock/gmock.h>
#include <memory>

namespace {

using testing::HasSubstr;

constexpr const char* block = R"(Patterns\Block\)";

class FileDialogTest : public testing::Test {
  protected:
    FileDialogTest() {
        fileDialog::state = {};
        fileDialog::windows = {};
        install.add(R"(supt\auxfiles\pathsfile.txt)");
        fileManager::makeDefaultPathsFile();
    }
    ~FileDialogTest() override {
        fileDialog::state = {};
        fileDialog::windows = {};
        fileManager::shared = {};
    }

    std::string inBlock(std::string_view name) const { return install.path(block + std::string(name)); }
    // Each file holds its own name as text, so a test can tell later which file arrived.
    void addToBlock(std::initializer_list<const char*> names) const {
        for (const std::string name : names)
            install.add(block + name, name);
    }
    std::string filesIn(const std::string& folder) const {
        std::string names;
        for (const auto& name : fileManager::getFolderContents(folder).files)
            names += name + ' ';
        return names;
    }

    // The mode and the folder have to be set before the window is made. An empty folder leaves the
    // remembered one in force. On a second call the new window is made before the assignment
    // destroys the old one.
    void open(int mode, const std::string& folder) {
        Defines::setFileDialogMode(mode);
        if (!folder.empty()) fileManager::setPath("LASTPATTERN", folder);
        form = std::make_unique<frmFileAccess>();
        form->show();
        QApplication::processEvents();  // to lay out the path
    }
    void openBlock(int mode = fileDialog::readPattern) { open(mode, inBlock("")); }
    bool isOpen() const { return form->isLoaded(); }

    FileGrid& grid() const { return *form->findChild<FileGrid*>(); }
    // Places are counted from 0 on the page in sight, with folders before files. Thumbnails have
    // no place of their own.
    void tap(int place) const {
        QTest::mouseClick(&grid(), Qt::LeftButton, {}, grid().cellAt(place).center());
    }
    void doubleTap(int place) {
        tap(place);
        // QTest moves its clock on by a double click interval after a click so that two clicks
        // stay apart. Taking this back lets the second tap count as part of a double tap.
        QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
        tap(place);
    }
    void flick(QPoint way) const {
        const QPoint start = grid().rect().center();
        QTest::mousePress(&grid(), Qt::LeftButton, {}, start);
        QTest::mouseMove(&grid(), start + way);
        QTest::mouseRelease(&grid(), Qt::LeftButton, {}, start + way);
    }
    QLineEdit& nameBox() const { return *form->findChild<QLineEdit*>(); }
    // Sets the text directly, without the keyboard window that a click on the box opens.
    void type(const char* name) const { nameBox().setText(QString::fromUtf8(name)); }

    // Finds the main button by its look, because its caption depends on the mode, such as Open,
    // Save or Import.
    void ok() const {
        for (auto* const button : form->findChildren<QPushButton*>())
            if (button->property("look") == QStringLiteral("primary")) return button->click();
    }

    const std::string& result() const { return fileDialog::state.fileDialogResult; }

    // Members are destroyed in reverse order, so the window goes first, while the clock, the
    // answers and the folder are still there.
    TemporaryInstallFolder install;
    ScriptedAnswers box;
    platform::JumpingClock clock;
    std::unique_ptr<frmFileAccess> form;
};

// Choosing

TEST_F(FileDialogTest, completesAChosenNameAndRemembersItsFolder) {
    struct Case {
        int mode;
        const char* name;
        std::string result, key;
    };
    addToBlock({"Rose.kpf", "Lap.zpf"});
    install.add(R"(Quilts\Lap.qlt)");
    install.add(R"(Quilts\Zones.ZPF)");
    install.add(R"(Patterns\Dusker\Wave.dsk)");
    const std::string folder = install.path(block);
    for (const Case& test : {
             Case{fileDialog::savePattern, "Rose", folder + "Rose.kpf", "LASTPATTERN"},
             Case{fileDialog::savePattern, "Rose.kpf", folder + "Rose.kpf", "LASTPATTERN"},
             Case{fileDialog::savePattern, "Swirl.kpx", folder + "Swirl.kpx.kpf", "LASTPATTERN"},
             Case{fileDialog::readPattern, "Rose.kpf", folder + "Rose.kpf", "LASTPATTERN"},
             Case{fileDialog::readPattern, "ro", folder + "Rose.kpf", "LASTPATTERN"},
             Case{fileDialog::saveMirror, "Fan", folder + "Fan", ""},
             Case{fileDialog::readQuilt, "Lap", install.path(R"(Quilts\Lap.qlt)"), "LASTQUILT"},
             Case{fileDialog::readQuilt, "zones", install.path(R"(Quilts\Zones.ZPF)"), "LASTQUILT"},
             Case{fileDialog::saveFullBorder, "Vine", install.path(R"(Patterns\Full Borders\Vine.kfb)"), ""},
             Case{fileDialog::readDusker, "Wave", install.path(R"(Patterns\Dusker\Wave.dsk)"), ""},
             Case{fileDialog::exportPattern, "Star.dxf", install.path(R"(Quilts\Star.dxf)"), "LASTEXPORT"},
         }) {
        // Resets the paths, so that a folder remembered in one case cannot make the next one pass.
        fileManager::makeDefaultPathsFile();
        fileManager::setPath("LASTEXPORT", "Quilts");
        open(test.mode, folder);
        type(test.name);
        ok();
        EXPECT_EQ(result(), test.result) << test.name;
        EXPECT_FALSE(isOpen());
        const std::string chosenIn = fileManager::getFolderNoSlash(result());
        // An empty key marks the modes for which no remembered folder is checked.
        const bool isKept =
            test.key.empty() || text::equalIgnoringCase(fileManager::getPath(test.key), chosenIn);
        EXPECT_TRUE(isKept) << test.name;
    }
    EXPECT_TRUE(box.questions.empty());
}

TEST_F(FileDialogTest, staysOpenWithoutAResultUntilThereIsAName) {
    addToBlock({"Rose.kpf", "Robin.kpf"});
    struct Case {
        int mode;
        const char *name, *message;
    };
    for (const Case& test : {
             Case{fileDialog::savePattern, "", "No file has been selected."},
             Case{fileDialog::savePattern, "1/2", "This cannot be the name of a file:\r\n1/2"},
             Case{fileDialog::savePattern, "Cancel", "This cannot be the name of a file:\r\nCancel"},
             Case{fileDialog::readPattern, "Ro", "No file has been selected."},
             Case{fileDialog::readPattern, "Lily.kpf", "No file has been selected."},
         }) {
        openBlock(test.mode);
        type(test.name);
        ok();
        EXPECT_TRUE(isOpen());
        EXPECT_EQ(result(), "");
        EXPECT_EQ(box.questions.back().message, test.message);
    }
    // A double tap on an empty place does nothing and adds no sixth question.
    doubleTap(5);  // where there is nothing
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(box.questions.size(), 5);
}

TEST_F(FileDialogTest, opensAFolderAndThenAFileByDoubleTaps) {
    install.add(R"(Patterns\Block\Roses\Wild.KPF)");
    addToBlock({"Rose.kpf", "notes.doc"});
    openBlock();
    tap(0);
    EXPECT_EQ(nameBox().text(), QString()) << "a tap opens no folder";
    const auto* hint = form->findChild<QLabel*>(QStringLiteral("lblFileTypes"));
    EXPECT_TRUE(hint->isVisible() && hint->text().startsWith(u"Tap a folder twice"));
    // The first double tap opens the folder Roses, the second the file in it. The file was added
    // as Wild.KPF, and the result has the ending in small letters.
    doubleTap(0);
    doubleTap(0);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(result(), inBlock(R"(Roses\Wild.kpf)"));

    // The next time it opens where the file was, also after the program has sent it elsewhere.
    fileDialog::state.initDirForce = inBlock("");
    open(fileDialog::readPattern, "");
    type("Rose.kpf");
    ok();
    EXPECT_EQ(result(), inBlock("Rose.kpf"));
    open(fileDialog::readPattern, "");
    // The folder forced by initDirForce served once and was not remembered: the first place holds
    // Wild.kpf of Roses and not the folder Roses.
    tap(0);
    EXPECT_EQ(nameBox().text(), QStringLiteral("Wild.kpf"));
    press(*form, "Cancel");
    EXPECT_EQ(result(), "");
}

TEST_F(FileDialogTest, leavesAFileSelectedThatIsDoubleTappedAmongSeveral) {
    addToBlock({"a.kpf", "b.kpf", "c.kpf"});
    openBlock(fileDialog::readPatterns);
    EXPECT_EQ(fileDialog::state.fileDialogMode, fileDialog::readPattern);
    // With Multi on, a tap adds a file to the selection or takes it out again.
    press(*form, "Multi");
    tap(0);
    tap(1);
    tap(2);
    tap(0);
    // The first of the two taps takes b out, the second puts it back at the end. That is why the
    // result names c before b.
    doubleTap(1);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(fileDialog::state.multiFileSelection, inBlock("c.kpf") + "####" + inBlock("b.kpf"));

    openBlock(fileDialog::readPatterns);
    ok();
    EXPECT_TRUE(isOpen()) << "nothing was chosen";
    type("b");
    ok();
    EXPECT_EQ(fileDialog::state.multiFileSelection, inBlock("b.kpf"));

    // What was chosen before does not come back with a dialog that is cancelled.
    openBlock(fileDialog::readPatterns);
    tap(0);
    form->close();
    EXPECT_EQ(fileDialog::state.multiFileSelection, "");
}

// This mode takes a single file, so Open does nothing while two are selected. Tapping a again
// leaves b alone.
TEST_F(FileDialogTest, opensOneAtHome) {
    addToBlock({"a.kpf", "b.kpf"});
    openBlock(fileDialog::readPatternAtHome);
    press(*form, "Multi");
    tap(0);
    tap(1);
    press(*form, "Open");
    EXPECT_TRUE(isOpen()) << "Nothing would happen, and nobody would know why.";
    tap(0);
    press(*form, "Open");
    EXPECT_EQ(result(), inBlock("b.kpf"));
}

// The typed name wins over the selected files, which would otherwise be overwritten or leave the
// name unclear.
TEST_F(FileDialogTest, savesUnderTheTypedNameAlsoWhileSeveralAreSelected) {
    addToBlock({"a.kpf", "b.kpf"});
    openBlock(fileDialog::savePattern);
    press(*form, "Multi");
    press(*form, "All / None");
    type("Rose");
    press(*form, "Save");
    EXPECT_EQ(result(), inBlock("Rose.kpf"));
}

TEST_F(FileDialogTest, showsADamagedPatternAsAFile) {
    // The picture for files is plain red here, so a green value of 0 shows that it was drawn and
    // not a light background.
    install.add(R"(supt\resources\images\standard\File.svg)",
                "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'>"
                "<rect width='9' height='9' fill='red'/></svg>");
    // Once it has a thumbnail, a file of this size is not drawn again.
    install.add(block + std::string("Rose.kpf"), std::string(1'100'000, 'x'));
    // The second showing may find a thumbnail left by the first and must still show the picture
    // for files.
    for (const char* showing : {"first", "second"}) {
        openBlock();
        platform::sleep(100);
        const QPoint picture = grid().cellAt(0).center() - QPoint(0, 24);
        EXPECT_EQ(grid().grab().toImage().pixelColor(picture).green(), 0) << showing;
    }
}

TEST_F(FileDialogTest, keepsTheNameToSaveUnderWhenAllFilesAreShownAgain) {
    addToBlock({"Rose.kpf"});
    openBlock(fileDialog::savePattern);
    {
        // The click on the name box returns after the keyboard has closed, so its keys are
        // prepared beforehand.
        const ModalWindow keyboard("frmKeyBoard", [](QWidget& window) {
            press(window, "r");
            press(window, "Enter");
        });
        QTest::mouseClick(&nameBox(), Qt::LeftButton);
    }
    // Enter leaves the list limited to names with r. Showing all files lifts this limit but must
    // not empty the name box.
    press(*form, "Only \"r...\": Show All");
    press(*form, "Save");
    EXPECT_EQ(result(), inBlock("r.kpf"));
}

TEST_F(FileDialogTest, fitsOnTheMonitorWhateverIsLookedFor) {
    openBlock(fileDialog::exportPattern);
    const ModalWindow keyboard("frmKeyBoard", [](QWidget& window) {
        // The text searched for also appears on a button, and 200 wide letters must not stretch
        // the window with it.
        window.findChild<QLineEdit*>()->setText(QString(200, u'W'));
        press(window, "Enter");
    });
    QTest::mouseClick(&nameBox(), Qt::LeftButton);
    EXPECT_LT(form->minimumSizeHint().width(), 1000);
}

TEST_F(FileDialogTest, importsUntilThereAreNoMore) {
    addToBlock({"a.dxf", "b.dxf"});
    std::vector<std::string> imported;
    // Stands in for the import window and notes the selection at the moment of each call.
    fileDialog::windows.batchImport = [&] { imported.push_back(fileDialog::state.multiFileSelection); };
    // After an import the dialog asks whether to go on. Yes keeps it open, and the final No closes
    // it with the result "cancel", since the files have already been handled.
    const ScriptedAnswers answers({"Yes", "Yes", "No"});
    fileManager::setPath("LASTIMPORT", inBlock(""));
    open(fileDialog::batchImport, "");
    type("b");
    ok();
    doubleTap(0);
    EXPECT_TRUE(isOpen());
    // a.dxf is still selected from the import before, so this tap adds b.dxf to it.
    tap(1);
    press(*form, "Import");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(imported, (std::vector{inBlock("b.dxf"), inBlock("a.dxf"),
                                     inBlock("a.dxf") + "####" + inBlock("b.dxf")}));
    EXPECT_EQ(result(), "cancel");
}

TEST_F(FileDialogTest, locatesAFolder) {
    install.add(R"(Old\Quilts\a.txt)");
    open(fileDialog::locateFiles, "");
    // Opens the folder Old. The located folder is the one that is open, and it is returned with
    // its closing backslash.
    doubleTap(0);
    press(*form, "OK");
    EXPECT_EQ(fileDialog::state.locatedFolder, install.path(R"(Old\)"));
}

TEST_F(FileDialogTest, opensTheFileThatIsMarked) {
    addToBlock({" a.kpf", "b.kpf", "c.kpf"});
    openBlock();
    press(*form, "Multi");
    tap(1);
    tap(2);
    // The second tap takes c out again and must not be read as a double tap that opens it.
    tap(2);  // slowly, although the program may find both taps waiting
    press(*form, "Open");
    EXPECT_EQ(result(), inBlock("b.kpf"));

    openBlock();
    doubleTap(0);
    // The space at the start belongs to the name and must survive.
    EXPECT_EQ(result(), inBlock(" a.kpf"));

    openBlock();
    // Cancelling the keyboard must leave the tapped file selected.
    tap(2);
    {
        const ModalWindow keyboard("frmKeyBoard", [](QWidget& window) { press(window, "Cancel"); });
        QTest::mouseClick(&nameBox(), Qt::LeftButton);
    }
    press(*form, "Open");
    EXPECT_EQ(result(), inBlock("c.kpf"));
}

// Searching and turning pages

TEST_F(FileDialogTest, searchesWhileANameIsTyped) {
    for (int i = 0; i < 100; ++i)
        install.add(block + ("File " + std::to_string(i)) + ".kpf");
    addToBlock({"Rose.kpf", "robin.kpf"});
    openBlock();
    press(*form, "down");
    press(*form, "down");
    const auto* lblPageNo = form->findChild<QLabel*>(QStringLiteral("lblPageNo"));
    EXPECT_TRUE(lblPageNo->text().startsWith(u"3 - "));
    {
        const ModalWindow keyboard("frmKeyBoard", [&](QWidget& window) {
            press(window, "r");
            press(window, "o");
            // Checked while the keyboard is still open, so the list has to shrink with each letter
            // and go back from page 3 to the first.
            EXPECT_EQ(lblPageNo->text(), QStringLiteral("1 - 1"));
            press(window, "Enter");
        });
        QTest::mouseClick(&nameBox(), Qt::LeftButton);
    }
    // The search ignores capitals, and so does the order: robin.kpf is at place 0 and Rose.kpf at
    // 1.
    tap(1);
    EXPECT_EQ(nameBox().text(), QStringLiteral("Rose.kpf"));
    {
        const ModalWindow keyboard("frmKeyBoard", [](QWidget& window) { press(window, "Cancel"); });
        QTest::mouseClick(&nameBox(), Qt::LeftButton);
    }
    EXPECT_NE(lblPageNo->text(), QStringLiteral("1 - 1")) << "all files are there again";
    EXPECT_TRUE(isOpen());
}

TEST_F(FileDialogTest, turnsThePageWithAFlick) {
    for (int i = 0; i < 100; ++i)
        install.add(block + ("File " + std::to_string(i)) + ".kpf");
    openBlock();
    const auto page = [&] {
        // The label reads like "3 - 7"; the part before the first space is the page.
        return form->findChild<QLabel*>(QStringLiteral("lblPageNo"))->text().section(u' ', 0, 0).toInt();
    };
    struct Case {
        QPoint way;
        int page;
    };
    // Up or left turns forward, down turns back, and a way of 40 is too short to turn at all.
    for (const Case& test : {Case{{0, -150}, 2}, Case{{-150, 10}, 3}, Case{{0, 150}, 2}, Case{{0, 40}, 2}}) {
        flick(test.way);
        EXPECT_EQ(page(), test.page);
        clock.advance(1000);
    }
    EXPECT_EQ(nameBox().text(), QString()) << "a finger that turns the page selects nothing";

    // Once more at once, and slowly.
    flick({0, -150});
    const QPoint start = grid().rect().center();
    QTest::mousePress(&grid(), Qt::LeftButton, {}, start);
    QTest::mouseMove(&grid(), start - QPoint(0, 150));
    clock.advance(500);
    QTest::mouseRelease(&grid(), Qt::LeftButton, {}, start - QPoint(0, 150));
    // The flick led from page 2 to 3, and the slow movement of half a second turns one page more.
    EXPECT_EQ(page(), 4);

    // A touch pad sends small parts of a notch.
    for (const auto& [turn, expected] :
         {std::pair{120, 3}, std::pair{50, 3}, std::pair{50, 3}, std::pair{50, 2}}) {
        QWheelEvent wheel({50, 50}, {50, 50}, {}, {0, turn}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase,
                          false);
        QApplication::sendEvent(&grid(), &wheel);
        EXPECT_EQ(page(), expected);
    }
}

TEST_F(FileDialogTest, drawsMissingThumbnailsOfThePageInSight) {
    for (int i = 100; i < 200; ++i)
        install.add(block + std::to_string(i) + ".kpf");
    install.add(block + std::string("100.kpf.bmp"), "drawn before");
    openBlock();
    clock.advance(1000);
    EXPECT_TRUE(fileManager::fileExists(inBlock("101.kpf.bmp")));
    // Up on the first page leads round to the last, where 199 is. The pages between were not in
    // sight, so 150 gets no thumbnail.
    press(*form, "up");
    clock.advance(1000);
    EXPECT_TRUE(fileManager::fileExists(inBlock("199.kpf.bmp")));
    EXPECT_FALSE(fileManager::fileExists(inBlock("150.kpf.bmp")));
    EXPECT_EQ(install.read(block + std::string("100.kpf.bmp")), "drawn before");
}

// Folders

TEST_F(FileDialogTest, makesFoldersAndGoesUpToTheEdgeToEdgePatterns) {
    ASSERT_TRUE(fileManager::createFolder(install.path(R"(Patterns\Edge-to-Edge)")));
    // The text after the tilde is what gets typed. From the first name the colon and the outer
    // spaces are dropped; of the second nothing usable remains, which brings the message as a
    // question of its own.
    const ScriptedAnswers answers({"OK~ Größe: 2024! ", "OK~*/..", "Cancel"});
    open(fileDialog::savePattern, install.path(R"(Patterns\Edge-to-Edge)"));
    for (int i = 0; i < 3; ++i)
        press(*form, "New Folder");
    EXPECT_EQ(fileManager::getSubFolders(install.path("Patterns\\Edge-to-Edge")),
              install.path(R"(Patterns\Edge-to-Edge\Größe 2024!)"));
    ASSERT_EQ(answers.questions.size(), 4);
    EXPECT_EQ(answers.questions[2].message, "The folder name is invalid or empty.");

    // Goes into the new folder and back. Edge-to-Edge is the top for these patterns, so Up must
    // then be disabled.
    doubleTap(0);
    press(*form, "Up");
    for (const auto* button : form->findChildren<QPushButton*>())
        EXPECT_FALSE(button->text() == QStringLiteral("Up") && button->isEnabled());
    type("Rose");
    press(*form, "Save");
    EXPECT_EQ(result(), install.path(R"(Patterns\Edge-to-Edge\Rose.kpf)"));
}

TEST_F(FileDialogTest, opensFoldersOfThePathAndDrives) {
    addToBlock({"Rose.kpf"});
    // The remembered folder does not exist, and the buttons of the path must work all the same.
    // The first one leads to the install folder.
    open(fileDialog::savePattern, inBlock(R"(Gone\Long ago)"));
    type("a");
    press(*form, "Morvane");
    type("b");
    press(*form, "Save");
    EXPECT_EQ(result(), install.path("b.kpf"));

    openBlock(fileDialog::savePattern);
    press(*form, "Patterns");
    type("b");
    press(*form, "Save");
    EXPECT_EQ(result(), install.path(R"(Patterns\b.kpf)"));

    openBlock(fileDialog::savePattern);
    const ModalWindow drives("frmCombo", [](QWidget& window) { press(window, "System"); });
    press(*form, "Drive");
    type("c");
    press(*form, "Save");
    EXPECT_EQ(result(), R"(C:\c.kpf)");
}

// Copying

TEST_F(FileDialogTest, movesFilesWithTheirThumbnails) {
    addToBlock({"Rose.kpf", "Rose.kpf.bmp", "Lily.kpf", "Lily.kpf.bmp"});
    ASSERT_TRUE(fileManager::createFolder(inBlock("Roses")));
    const ScriptedAnswers answers({"Cancel", "Yes"});
    openBlock();
    // Place 0 is the folder Roses and 1 is Lily.kpf, so this is Rose.kpf.
    tap(2);
    press(*form, "Cut");  // and close the question
    EXPECT_EQ(filesIn(inBlock("")), "Lily.kpf Lily.kpf.bmp Rose.kpf Rose.kpf.bmp ");
    press(*form, "Cut");
    EXPECT_EQ(filesIn(inBlock("")), "Lily.kpf Lily.kpf.bmp ");
    EXPECT_EQ(nameBox().text(), QString()) << "nothing is selected any more";
    doubleTap(0);
    press(*form, "Paste");
    EXPECT_EQ(install.read(R"(Patterns\Block\Roses\Rose.kpf)"), "Rose.kpf");
    EXPECT_EQ(filesIn(inBlock("Roses")), "Rose.kpf Rose.kpf.bmp ");
    // Both questions came from Cut; the paste asked nothing.
    EXPECT_EQ(answers.questions.size(), 2);
}

TEST_F(FileDialogTest, deletesOnlyWhatIsSelectedAndConfirmed) {
    addToBlock({"Rose.kpf", "Rose.kpf.bmp", "Lily.kpf", "Lily.kpf.bmp"});
    const ScriptedAnswers answers({"OK", "No", "Yes"});
    openBlock();
    press(*form, "Delete");
    // Without a selection there is a message in place of the question, and it uses up the OK.
    EXPECT_EQ(answers.questions[0].message, "No files have been selected.");
    tap(1);
    press(*form, "Delete");
    EXPECT_EQ(filesIn(inBlock("")), "Lily.kpf Lily.kpf.bmp Rose.kpf Rose.kpf.bmp ");
    press(*form, "Delete");
    EXPECT_EQ(filesIn(inBlock("")), "Lily.kpf Lily.kpf.bmp ");
}

TEST_F(FileDialogTest, deletesTheAllOverDesignOfTheTypedNameWithItsPicture) {
    // The .5 belongs to the name. If it were taken for an ending, the files of Lap 3 would be
    // deleted instead. The picture replaces the ending .dsk here, where a pattern's thumbnail adds
    // .bmp to the full name.
    for (const char* name : {"Lap 3.dsk", "Lap 3.bmp", "Lap 3.5.dsk", "Lap 3.5.bmp"})
        install.add(R"(Patterns\Dusker\)" + std::string(name));
    const ScriptedAnswers answers({"Yes"});
    open(fileDialog::saveDusker, "");
    type("lap 3.5");
    press(*form, "Delete");
    EXPECT_EQ(filesIn(install.path(R"(Patterns\Dusker\)")), "Lap 3.bmp Lap 3.dsk ");
}

}  // namespace
