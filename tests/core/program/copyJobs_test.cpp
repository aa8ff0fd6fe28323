/*
 * Checks the file jobs of an update, each a word with a source and a target, along with the
 * clean-up of old programs and the copying of whole folders. Most tests build a temporary install
 * folder, run jobs through `update` and compare file contents and listings afterwards. A job's
 * result says whether it failed, not whether it changed anything.
 */
#include "core/program/copyJobs.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "platform/paths.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <gtest/gtest.h>

using namespace fileManager;

namespace {

// The same relative path is used below newUpdates for the source and below the install folder for
// the target. The parts are simply joined, so the install folder has to end in a backslash.
bool update(std::string_view operation, const std::string& path) {
    const std::string& folder = platform::installFolder();
    return doCopyJob(operation, folder + R"(newUpdates\)" + path, folder + path);
}

// Lists files only, each name followed by "::", so an empty text means no files. The count is
// required by the call but not used.
std::string namesIn(std::string_view folder) {
    int count = 0;
    return listDirectory(addBackslash(folder) + "*.*", false, count);
}

}  // namespace

TEST(copyJobs, doWhatTheirWordSays) {
    struct Case {
        std::string_view word, whenInstalled, whenNot;
        bool isSourceLeft;  // after a job with an installed file
    };
    // Here a.txt is installed and New\b.txt is not. OVWR and IFPR use up the source while COPY
    // leaves it. IFPR acts only on an installed file, IFNT only where there is none, and DELE
    // removes the installed one. "Copy" in mixed case is an unknown word: it changes nothing and
    // still succeeds.
    for (const Case& job :
         {Case{"OVWR", "new", "new", false}, Case{"COPY", "new", "new", true}, Case{"IFPR", "new", "", false},
          Case{"IFNT", "old", "new", true}, Case{"DELE", "", "", true}, Case{"Copy", "old", "", true}}) {
        const TemporaryInstallFolder install{
            {R"(newUpdates\a.txt)", "new"}, {R"(newUpdates\New\b.txt)", "new"}, {"a.txt", "old"}};
        EXPECT_TRUE(update(job.word, "a.txt")) << job.word;
        EXPECT_TRUE(update(job.word, R"(New\b.txt)")) << job.word;
        EXPECT_EQ(install.read("a.txt"), job.whenInstalled) << job.word;
        EXPECT_EQ(install.read(R"(New\b.txt)"), job.whenNot) << job.word;
        EXPECT_EQ(fileExists(install.path(R"(newUpdates\a.txt)")), job.isSourceLeft) << job.word;
    }
}

TEST(copyJobs, takeNoOffenceAtLinesThatMoveNothing) {
    const TemporaryInstallFolder install;
    for (const auto* word : {"", "MSG", "ENDOFFILE"})
        EXPECT_TRUE(update(word, "")) << word;
}

TEST(copyJobs, leaveTheInstalledFileWhenTheNewOneIsMissingOrRefused) {
    const TemporaryInstallFolder install{
        {"a.txt", "old"}, {R"(newUpdates\locked.txt)", "new"}, {"locked.txt", "old"}};
    ScriptedAnswers answers;
    // There is no new a.txt, so these jobs must fail before they touch the installed one, and
    // without asking the user anything.
    for (const auto* word : {"OVWR", "COPY", "IFPR", "DUPL"})
        EXPECT_FALSE(update(word, "a.txt")) << word;
    EXPECT_EQ(namesIn(install.path()), "a.txt::locked.txt::");
    EXPECT_TRUE(answers.questions.empty());

    // With the installed file read-only, all four jobs fail, and each raises one question.
    QFile::setPermissions(platform::realPath("locked.txt"), QFile::ReadOwner);
    for (const auto* word : {"OVWR", "COPY", "IFPR", "DELE"})
        EXPECT_FALSE(update(word, "locked.txt")) << word;
    EXPECT_EQ(answers.questions.size(), 4U);
    EXPECT_EQ(install.read("locked.txt"), "old");
}

TEST(copyJobs, putDuplicatesBesideTheInstalledFile) {
    const TemporaryInstallFolder install{{R"(Patterns\Rose.kpf)", "0"}};
    // The first duplicate goes to Patterns\Duplicate. The second finds that name taken and goes
    // one Duplicate folder deeper, so no earlier file is overwritten.
    for (const auto* text : {"1", "2"}) {
        install.add(R"(newUpdates\Patterns\Rose.kpf)", text);
        EXPECT_TRUE(update("DUPL", R"(Patterns\Rose.kpf)"));
    }
    EXPECT_EQ(install.read(R"(Patterns\Rose.kpf)"), "0");
    EXPECT_EQ(install.read(R"(Patterns\Duplicate\Rose.kpf)"), "1");
    EXPECT_EQ(install.read(R"(Patterns\Duplicate\Duplicate\Rose.kpf)"), "2");
}

TEST(copyJobs, makeFoldersAndRenewTheDriversFolder) {
    const TemporaryInstallFolder install{{R"(supt\ftdi\old.dll)", ""}, {R"(Patterns\Rose.kpf)", ""}};
    // The trailing backslash decides: with it the drivers folder keeps its files, without it the
    // folder is emptied. The keeping case runs first, while old.dll is still there to prove it.
    EXPECT_TRUE(update("DIR", R"(supt\ftdi\)"));
    EXPECT_EQ(namesIn(install.path(R"(supt\ftdi)")), "old.dll::");
    EXPECT_TRUE(update("DIR", R"(supt\ftdi)"));
    EXPECT_EQ(namesIn(install.path(R"(supt\ftdi)")), "");
    // Other folders that exist keep their files even without the backslash.
    EXPECT_TRUE(update("DIR", "Patterns"));
    EXPECT_EQ(namesIn(install.path("Patterns")), "Rose.kpf::");
}

TEST(copyJobs, neverLeaveTheInstallFolder) {
    const TemporaryInstallFolder outer{{"private.txt", "mine"},
                                       {R"(App\newUpdates\private.txt)", "theirs"},
                                       {R"(App\private.txt)", "installed"}};
    const std::string privateFile = outer.path("private.txt");
    const std::string app = outer.path("App\\");
    // Moving the install folder down to App gives "..\" a real neighbour to reach, with files that
    // would show any damage.
    platform::setInstallFolder(platform::realPath("App"));
    for (const auto* word : {"DIR", "OVWR", "COPY", "IFPR", "IFNT", "DELE", "DUPL"}) {
        EXPECT_FALSE(update(word, R"(..\private.txt)")) << word;
        EXPECT_FALSE(update(word, R"(..\new)")) << word;
        // Both ends are checked: first the target lies outside the install folder, then the
        // source.
        EXPECT_FALSE(doCopyJob(word, app + R"(newUpdates\private.txt)", privateFile)) << word;
        EXPECT_FALSE(doCopyJob(word, privateFile, app + "private.txt")) << word;
    }
    platform::setInstallFolder(platform::realPath(getFolder(privateFile)));
    EXPECT_EQ(outer.read("private.txt"), "mine");
    EXPECT_EQ(outer.read(R"(App\private.txt)"), "installed");
    EXPECT_EQ(namesIn(outer.path()), "private.txt::");
    // App as the only subfolder shows that "DIR" made no folder for "..\new".
    EXPECT_EQ(getSubFolders(outer.path()), outer.path("App"));
}

TEST(removeOldExecutables, keepsTheProgramAndWhatStillNeedsIt) {
    const TemporaryInstallFolder install{
        {"Main.exe", ""},     {"Old.exe", ""},           {"old.ico", ""},      {"Rovanta.exe", ""},
        {"Tool.EXE", ""},     {"LunivarUPDATE.exe", ""}, {"unins000.exe", ""}, {"unins000.dat", ""},
        {"unins001.exe", ""}, {"unins001.dat", ""}};
    const std::string all = namesIn(install.path());
    // Nothing may be deleted while the running program is unknown, be it that no path is recorded
    // or, as further down, that the recorded one is not in this folder.
    removeOldExecutables();
    EXPECT_EQ(namesIn(install.path()), all);
    install.add(R"(supt\recovery\pathFile.txt)", "<EXEPATH>C:\\App\\Gone.exe</EXEPATH>");
    removeOldExecutables();
    EXPECT_EQ(namesIn(install.path()), all);

    // The path is recorded in lower case and must still protect Main.exe. Old.exe goes together
    // with its icon, and of the numbered uninstallers only the highest pair stays.
    install.add(R"(supt\recovery\pathFile.txt)", "<EXEPATH>" + install.path("main.exe") + "</EXEPATH>");
    removeOldExecutables();
    EXPECT_EQ(namesIn(install.path()),
              "LunivarUPDATE.exe::Main.exe::Rovanta.exe::Tool.EXE::unins001.dat::unins001.exe::");
}

TEST(copyFolderFiles, replacesFilesUnderLowerCaseNames) {
    const TemporaryInstallFolder install{{R"(new\Help.TXT)", "new"},
                                         {R"(new\sub\x.txt)", ""},
                                         {R"(docs\help.txt)", "old"},
                                         {R"(docs\other.txt)", ""}};
    const std::string docs = install.path("docs\\");
    // With false, files that are only in the target stay, and Help.TXT replaces help.txt under the
    // lower-case name.
    EXPECT_TRUE(copyFolderFiles(install.path("new"), docs, false));
    EXPECT_EQ(namesIn(docs), "help.txt::other.txt::");
    EXPECT_EQ(install.read(R"(docs\help.txt)"), "new");
    // With true the target loses its other files, but a missing source must fail before that
    // happens.
    EXPECT_FALSE(copyFolderFiles(install.path("missing"), docs, true));
    EXPECT_EQ(namesIn(docs), "help.txt::other.txt::");
    EXPECT_TRUE(copyFolderFiles(install.path("new"), docs, true));
    EXPECT_EQ(namesIn(docs), "help.txt::");
}
