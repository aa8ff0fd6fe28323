/*
 * Copies small folder trees below a temporary install folder and checks three things: the contents
 * that arrive, the list of names in failed, and what remains after a stop. The first two tests run
 * copies to the end, with targets that are blocked, nested or linked; the last one uses the goOn
 * callback to interrupt them.
 */
#include "files/dialog/FileCopier.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "platform/files.h"
#include "support/installFolder.h"

#include <QFile>

#include <cstdio>
#include <fstream>
#include <gmock/gmock.h>

TEST(FileCopier, copiesATreeAlsoIntoItselfAndNamesWhatFailed) {
    const TemporaryInstallFolder folder;
    // A folder called blocked.kpf stands where a file of that name has to go, so this one copy
    // must fail while the others go on.
    for (const char* made : {R"(from\a\b)", R"(from\empty)", R"(to\blocked.kpf)"})
        fileManager::createFolder(folder.path(made));
    for (const char* file : {R"(from\rose.kpf)", R"(from\blocked.kpf)", R"(from\a\b\leaf.kpf)"})
        platform::writeFile(folder.path(file), "new");
    platform::writeFile(folder.path(R"(to\rose.kpf)"), "mine");

    FileCopier copier(folder.path(R"(from\)"), folder.path(R"(to\)"));
    copier.copyFolders(FileCopier::Existing::stay);
    // A file that stays because of Existing::stay is not a failure and is missing from failed.
    EXPECT_EQ(folder.read(R"(to\rose.kpf)"), "mine");
    EXPECT_EQ(folder.read(R"(to\a\b\leaf.kpf)"), "new");
    EXPECT_TRUE(fileManager::folderExists(folder.path(R"(to\empty)")));
    EXPECT_THAT(copier.failed, testing::ElementsAre(testing::StartsWith("blocked.kpf")));

    // The destination lies within the source. The copy must not pick up what it has just made, or
    // from\a\a would be copied into itself again and again.
    FileCopier(folder.path(R"(from\)"), folder.path(R"(from\a\)"))
        .copyFolders(FileCopier::Existing::areReplaced);
    EXPECT_EQ(folder.read(R"(from\a\a\b\leaf.kpf)"), "new");
    EXPECT_FALSE(fileManager::folderExists(folder.path(R"(from\a\a\a)")));

    // Source and destination are the same file here, and its contents must survive.
    FileCopier(folder.path(R"(from\)"), folder.path(R"(from\)")).copySelectedFiles({"rose.kpf"});
    EXPECT_EQ(folder.read(R"(from\rose.kpf)"), "new");
}

#ifdef Q_OS_UNIX
TEST(FileCopier, namesWhatItLeavesOutAndStaysInTheDestination) {
    const TemporaryInstallFolder folder({{R"(from\ok.kpf)", "new"},
                                         {R"(from\a\rose.kpf)", "new"},
                                         {R"(library\rose.kpf)", "mine"},
                                         {R"(to\rose.kpf)", "mine"}});
    const std::string from = platform::realPath(folder.path(R"(from\)")).toStdString();
    // The first name has a colon and the second a byte that is not valid UTF-8; both are reported.
    // The hidden file is left out without being named.
    for (const char* name : {"Hearts: large.kpf", "\xE9toile.kpf", ".hidden"})
        std::ofstream(from + name) << "new";
    // to\a is a link to a folder outside the destination. Writing through it would replace the
    // library's rose, so the folder is reported instead.
    QFile::link(platform::realPath(folder.path("library")), platform::realPath(folder.path(R"(to\a)")));

    FileCopier copier(folder.path(R"(from\)"), folder.path(R"(to\)"));
    copier.copyFolders(FileCopier::Existing::areReplaced);
    std::remove((from + "\xE9toile.kpf").c_str());  // Qt could not
    using testing::StartsWith;
    EXPECT_THAT(copier.failed,
                testing::UnorderedElementsAre(StartsWith("Hearts: large.kpf ("), StartsWith("étoile.kpf ("),
                                              folder.path(R"(to\a\)")));
    EXPECT_EQ(folder.read(R"(to\ok.kpf)"), "new");
    EXPECT_EQ(folder.read(R"(library\rose.kpf)"), "mine");
}
#endif

TEST(FileCopier, stopsWhileScanningAndWithinALargeFileAndLeavesNoPiece) {
    const TemporaryInstallFolder folder({{R"(from\film.mp4)", std::string(3 << 20, 'x')},
                                         {R"(from\a\leaf.kpf)", "new"},
                                         {R"(to\film.mp4)", "mine"}});
    for (const std::string_view stage : {"Scanning", "Copying film.mp4"}) {
        FileCopier copier(folder.path(R"(from\)"), folder.path(R"(to\)"));
        int asked = 0;
        // Agrees to the first report of the stage and refuses the second. For the film of 3 MiB
        // this falls within the file, after copying has begun.
        copier.goOn = [&](const std::string& status) {
            return status.find(stage) == status.npos || ++asked < 2;
        };
        copier.copyFolders(FileCopier::Existing::areReplaced);
        EXPECT_TRUE(copier.wasStopped) << stage;
        // A stop by the user is not a failure. The old film must still be whole, with no partial
        // file beside it.
        EXPECT_THAT(copier.failed, testing::IsEmpty());
        EXPECT_EQ(folder.read(R"(to\film.mp4)"), "mine");
        EXPECT_THAT(fileManager::getFolderContents(folder.path("to")).files,
                    testing::ElementsAre("film.mp4"));
        EXPECT_FALSE(fileManager::fileExists(folder.path(R"(to\a\leaf.kpf)")));
    }
}
