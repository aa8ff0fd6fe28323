/*
 * Checks how KeyManager installs an update: it works through newUpdates\instructionList.txt, moves
 * the delivered files into place and refreshes the recovery files. Each start() builds a new
 * KeyManager, so progress passes from one start to the next only through the files on disk. The
 * tests cut the work off, lock files, start the program twice and then compare what is installed.
 * Questions are answered by ScriptedAnswers, and the log doubles as the switch that interrupts a
 * run.
 */
#include "online/updates/KeyManager.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "online/updates/frmUpdateUtility.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QDirIterator>
#include <QFile>
#include <QPlainTextEdit>

#include <gmock/gmock.h>
#include <map>

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Not derived from std::exception, so a handler for that type would not stop it on its way out to
// the test.
struct PowerCut {};

class Log : public TransferLog {
  public:
    void openLog() override {}
    void addLine(std::string_view text) override {
        lines.emplace_back(text);
        // The line is noted first and then the run is broken off, so the job logged before it is
        // already done.
        if (text == cutAt) throw PowerCut();
    }
    void closeLog() override {}

    std::vector<std::string> lines;
    std::string cutAt;
};

using Files = std::map<std::string, std::string>;

class Update : public testing::Test {
  protected:
    static constexpr auto listFile = R"(newUpdates\instructionList.txt)";

    void deliver(const std::vector<std::string>& lines, const Files& files) const {
        // Whatever follows ENDOFFILE must be ignored. Each delivery therefore ends with an order
        // to delete Main.exe, which would show at once if it were obeyed.
        install.add(listFile, text::join(lines, "\r\n") + "\r\nENDOFFILE\r\nDELE::Main.exe\r\n");
        for (const auto& [name, bytes] : files)
            install.add("newUpdates\\" + name, bytes);
    }
    /// Another start of the program. True when it brought a new program.
    bool start() {
        // Notes of the last start are dropped, but cutAt stays set until the test clears it.
        log.lines.clear();
        KeyManager keyManager(log);
        EXPECT_TRUE(keyManager.transferUpdateFiles());
        return keyManager.hasNewProgram();
    }
    // Maps each path, relative to the install folder, to its contents, so that two states of the
    // whole installation can be compared at once.
    Files installedFiles() const {
        Files files;
        const QString folder = platform::realPath(install.path());
        for (QDirIterator file(folder, QDir::Files, QDirIterator::Subdirectories); file.hasNext();) {
            const std::string path = platform::programPath(file.next()).substr(install.path().size());
            files[path] = install.read(path);
        }
        return files;
    }
    bool isUpdateFolderEmpty() const {
        // The folder itself has to remain; one that was deleted would not pass.
        return QDir(platform::realPath(install.path("newUpdates"))).isEmpty() &&
               fileManager::folderExists(install.path("newUpdates"));
    }

    const TemporaryInstallFolder install{{"Main.exe", "program"},
                                         {R"(supt\auxfiles\exeName.txt)", "<EXE>Main.exe</EXE>"},
                                         {R"(supt\recovery\x)", ""}};
    const platform::JumpingClock clock;
    ScriptedAnswers answers;
    Log log;
};

}  // namespace

TEST_F(Update, isPutIntoPlaceAndRecorded) {
    install.add(R"(supt\auxfiles\USBtype.txt)", "mine");
    install.add("a.txt", "old");
    install.add("b.txt", "old");
    install.add(R"(supt\recovery\Main.exe)", "older program");
    // Blanks around the colons and empty lines are allowed. IFNT installs a file only where there
    // is none, so b.txt stays old.
    deliver({"PRINT::Copying files", "OVWR :: a.txt", "", "MSG::", "IFNT::b.txt", "DIR::New\\Folder",
             "ovwr::b.txt", R"(OVWR::supt\auxfiles\usbtype.txt)"},
            {{"a.txt", "new"}, {"b.txt", "new"}, {R"(supt\auxfiles\usbtype.txt)", "theirs"}});
    EXPECT_FALSE(start());
    EXPECT_EQ(install.read("a.txt"), "new");
    EXPECT_EQ(install.read("b.txt"), "old");
    EXPECT_TRUE(fileManager::folderExists(install.path(R"(New\Folder)")));
    // The USB type belongs to this installation and survives an OVWR, although the names differ in
    // case.
    EXPECT_EQ(install.read(R"(supt\auxfiles\usbtype.txt)"), "mine");
    EXPECT_EQ(install.read("Main.exe"), "program");
    // The recovery copy is renewed from the installed program, and pathFile.txt records where that
    // program lives.
    EXPECT_EQ(install.read(R"(supt\recovery\Main.exe)"), "program");
    EXPECT_EQ(install.read(R"(supt\recovery\pathFile.txt)"),
              "<EXEPATH>" + install.path("Main.exe") + "</EXEPATH>\r\n");
    EXPECT_TRUE(isUpdateFolderEmpty());
    EXPECT_THAT(log.lines, ElementsAre("Copying files", "Making Recovery Files"));
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(answers.questions[0].message, HasSubstr("DISCONNECT THE USB CABLE that\r\nconnects"));

    // With the list used up, another start does nothing and asks nothing.
    EXPECT_FALSE(start());
    EXPECT_EQ(answers.questions.size(), 1U);
}

// a.txt is first deleted and then replaced. A second start that ran the list from the top after a
// cut behind OVWR would delete the new a.txt, so finished jobs must be remembered.
TEST_F(Update, isCompletedByTheNextStartWhereverItWasCutOff) {
    const std::vector<std::pair<std::string, std::string>> jobs = {{"DELE", "a.txt"},
                                                                   {"OVWR", "a.txt"},
                                                                   {"COPY", "b.txt"},
                                                                   {"IFPR", "c.txt"},
                                                                   {"IFNT", "d.txt"},
                                                                   {"DUPL", "e.txt"},
                                                                   {"DIR", R"(supt\ftdi)"},
                                                                   {"OVWR", R"(supt\ftdi\f.txt)"},
                                                                   {"OVWR", "LunivarUPDATE.exe"}};
    const auto deliverAll = [&] {
        std::vector<std::string> lines;
        Files files;
        for (const auto& [operation, file] : jobs) {
            lines.push_back(operation + "::" + file);
            // Numbers each job from 0: after the first job the list has one line and 1 / 2 gives
            // 0, after the second it has three and gives 1. Cutting at the text i thus stops right
            // behind job i.
            lines.push_back("PRINT::" + std::to_string(lines.size() / 2));
            // A folder has no contents to deliver. DELE and OVWR share a.txt, which is delivered
            // once.
            if (operation != "DIR") files[file] = "new " + file;
        }
        deliver(lines, files);
        for (const char* file : {"a.txt", "b.txt", "c.txt", "e.txt", R"(supt\ftdi\old.txt)"})
            install.add(file, "old");
        // Removes what the jobs create, so each round begins like the first.
        for (const char* file : {"d.txt", "LunivarUPDATE.exe", R"(Duplicate\e.txt)"})
            fileManager::deleteFile(install.path(file));
    };
    deliverAll();
    EXPECT_TRUE(start());
    // The result of an undisturbed run, against which each interrupted one is measured.
    const Files complete = installedFiles();
    EXPECT_EQ(complete.at("a.txt"), "new a.txt");
    EXPECT_EQ(complete.at(R"(Duplicate\e.txt)"), "new e.txt");

    for (std::size_t i = 0; i < jobs.size(); ++i) {
        SCOPED_TRACE("cut off behind " + jobs[i].first);
        deliverAll();
        log.cutAt = std::to_string(i);
        // The exception leaves KeyManager in the middle of its work, so nothing after the cut is
        // carried out.
        EXPECT_THROW(start(), PowerCut);
        log.cutAt.clear();
        EXPECT_TRUE(start());
        EXPECT_EQ(installedFiles(), complete);
        EXPECT_TRUE(isUpdateFolderEmpty());
    }
    // A job that was already done must not be reported as failed when the update is taken up
    // again.
    for (const auto& question : answers.questions)
        EXPECT_THAT(question.message, Not(HasSubstr("could not")));
}

TEST_F(Update, keepsWhatCannotBePutIntoPlaceForTheNextStart) {
    const QString locked = platform::realPath(install.add("locked.txt", "old"));
    QFile::setPermissions(locked, QFile::ReadOwner);
    // Each line fails or waits differently. locked.txt cannot be written, missing.txt was not
    // delivered, and the last path leads out of the install folder. Locked.txt is the same file as
    // locked.txt in another case.
    deliver({"OVWR::locked.txt", "OVWR::a.txt", "IFNT::Locked.txt", "OVWR::missing.txt",
             R"(OVWR::..\outside.txt)"},
            {{"locked.txt", "new"}, {"a.txt", "new"}, {"LunivarUPDATE.exe", ""}});
    install.add("missing.txt", "old");
    install.add("LunivarUPDATE.exe");
    // A new program is waiting, but it is not announced while jobs are left over.
    EXPECT_FALSE(start());
    EXPECT_EQ(install.read("a.txt"), "new");
    EXPECT_EQ(install.read("locked.txt"), "old");
    EXPECT_EQ(install.read("missing.txt"), "old");
    EXPECT_EQ(install.read(R"(newUpdates\locked.txt)"), "new");
    // Only what may succeed later is kept. The IFNT line waits too, since it concerns the same
    // file as the failed OVWR and must not overtake it. BEGUN marks a list already in progress,
    // and the lines for missing and outside files are reported but dropped.
    EXPECT_EQ(install.read(listFile), "OVWR::locked.txt\r\nIFNT::Locked.txt\r\nENDOFFILE\r\nBEGUN\r\n");
    EXPECT_THAT(answers.questions.back().message,
                EndsWith("\r\n\r\nlocked.txt\r\nmissing.txt\r\n..\\outside.txt\r\n\r\n"
                         "The next start of the program will try again."));

    // Once the file can be written, the next start finishes the rest and announces the program.
    QFile::setPermissions(locked, QFile::ReadOwner | QFile::WriteOwner);
    EXPECT_TRUE(start());
    EXPECT_EQ(install.read("locked.txt"), "new");
    EXPECT_TRUE(isUpdateFolderEmpty());
}

TEST_F(Update, saysWhyItCannotBegin) {
    deliver({"OVWR::a.txt"}, {{"a.txt", "new"}});
    // Progress is recorded in the list, so an update whose list cannot be written must not begin.
    // The delivered file stays where it was.
    QFile::setPermissions(platform::realPath(install.path(listFile)), QFile::ReadOwner);
    EXPECT_FALSE(start());
    EXPECT_EQ(install.read(R"(newUpdates\a.txt)"), "new");
    EXPECT_THAT(answers.questions.back().message, HasSubstr("instructionList.txt (Permission denied)"));
}

TEST_F(Update, isCarriedOutOnceWhenTheProgramWasStartedTwice) {
    deliver({"OVWR::a.txt"}, {{"a.txt", "new"}});
    int questions = 0;
    const auto answer = [&](const TsUtilities::Question&) -> std::string {
        // The count rises before the second start, so the question asked by that one is simply
        // answered. The inner start finishes the update while the outer one still waits for its
        // answer, and the outer one must then find nothing to do.
        if (++questions == 1) start();
        return "OK";
    };
    auto previous = TsUtilities::setMessageBox(answer);
    EXPECT_FALSE(start());
    // Puts back the handler that was in place before, as the lambda refers to locals of this test.
    TsUtilities::setMessageBox(std::move(previous));
    EXPECT_EQ(install.read("a.txt"), "new");
    EXPECT_EQ(questions, 2) << "neither start has anything to complain of";
}

TEST_F(Update, offersAProgramAgainThatStillWaits) {
    install.add("LunivarUPDATE.exe");
    // Cancel leaves the program waiting, so the next start asks again and Yes accepts it.
    const ScriptedAnswers box({"Cancel", "Yes"});
    EXPECT_FALSE(start());
    EXPECT_TRUE(start());
}

TEST_F(Update, bringsFirmwareToItsLoader) {
    install.add(R"(supt\Updates\motor.bin)", "old");
    install.add(R"(Firmware\motor.bin)", "new");
    // Without avrbl.txt beside it the firmware is not handed on. Once that file is there, both
    // move to supt\Updates and the Firmware folder ends up empty.
    deliver({}, {});
    EXPECT_FALSE(start());
    EXPECT_EQ(install.read(R"(supt\Updates\motor.bin)"), "old");
    install.add(R"(Firmware\avrbl.txt)", "marker");
    deliver({}, {});
    EXPECT_FALSE(start());
    EXPECT_EQ(install.read(R"(supt\Updates\motor.bin)"), "new");
    EXPECT_EQ(install.read(R"(supt\Updates\avrbl.txt)"), "marker");
    EXPECT_EQ(fileManager::getFileList(install.path("Firmware")), "");
}

TEST_F(Update, leavesTheRecoveryFilesAloneWithoutAProgramToName) {
    const std::string pathFile = R"(supt\recovery\pathFile.txt)";
    // Even a start without an update writes pathFile.txt; this gives the text to compare with.
    EXPECT_FALSE(start());
    const std::string named = install.read(pathFile);
    EXPECT_THAT(named, HasSubstr(install.path("Main.exe")));
    // An empty file, an empty element and a program that does not exist all leave the earlier
    // recovery files as they were.
    for (const char* name : {"", "<EXE></EXE>", "<EXE>Gone.exe</EXE>"}) {
        install.add(R"(supt\auxfiles\exeName.txt)", name);
        deliver({}, {});
        EXPECT_FALSE(start());
        EXPECT_EQ(install.read(pathFile), named);
        EXPECT_EQ(install.read(R"(supt\recovery\Main.exe)"), "program");
    }
}

TEST_F(Update, isShownWhileItGoesOn) {
    deliver({"PRINT::Copying files", "MSG::"}, {});
    frmUpdateUtility window;
    std::string seen;
    // The transfer blocks this test, so a timer looks at the window from within it. Text can still
    // be read after close() because the window object lives until the test ends.
    platform::Timer look([&] {
        if (!window.isVisible()) return;
        window.close();
        seen = window.findChild<QPlainTextEdit*>()->toPlainText().toStdString();
    });
    look.start(100);
    KeyManager(window).transferUpdateFiles();
    EXPECT_EQ(seen, "Copying files\nMaking Recovery Files");
    EXPECT_FALSE(window.isLoaded());
}
