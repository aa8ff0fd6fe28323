/*
 * Exercises reading, writing, copying, moving and removing files in a temporary install folder,
 * with the program's own backslash paths. The main promise is that a file is replaced wholly or
 * not at all: refusals, a full disk or a killed process leave the old content readable. Several
 * tests also count the files afterwards, so that nothing half written stays behind. Links,
 * devices, signals and limits are tested only outside Windows.
 */
#include "platform/files.h"

#include "support/installFolder.h"

#include <QFile>
#include <QFileInfo>

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

#ifndef Q_OS_WIN
#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#endif

using platform::copyFile;
using platform::moveFile;
using platform::readFile;
using platform::writeFile;

namespace {

void protect(std::string_view path) {
    QFile::setPermissions(platform::realPath(path), QFile::ReadOwner);
}

// Hidden files count too, so a forgotten temporary file shows up even if its name begins with a
// dot.
int filesIn(std::string_view folder) {
    return static_cast<int>(QDir(platform::realPath(folder)).entryList(QDir::Files | QDir::Hidden).size());
}

}  // namespace

TEST(files, holdExactlyWhatWasWritten) {
    const TemporaryInstallFolder install;
    // The length is given because the text starts with a zero byte, where a plain literal would
    // end. The other bytes would suffer from line end conversion or text decoding.
    const std::string bytes("\0\r\n\xFF\x1A end", 9);
    EXPECT_TRUE(writeFile("a.txt", "a longer text that was there before"));
    // Shorter than the text before it, so leftovers of the old content would show.
    EXPECT_TRUE(writeFile("a.txt", bytes));
    EXPECT_EQ(readFile("a.txt"), bytes);
    EXPECT_TRUE(writeFile("a.txt", {}));
    // An empty file reads as empty text, which is different from the failure a missing file gives.
    EXPECT_EQ(readFile("a.txt"), "");
}

TEST(files, refuseWhatCannotBeWritten) {
    const TemporaryInstallFolder install{{"locked.txt", "old"}, {"new.txt", "new"}};
    protect("locked.txt");
    EXPECT_FALSE(writeFile("locked.txt", "new"));
    EXPECT_EQ(platform::fileError(), "Permission denied");
    EXPECT_FALSE(copyFile("new.txt", "locked.txt"));
    // A refused move must also leave its source in place, which is checked below.
    EXPECT_FALSE(moveFile("new.txt", "locked.txt"));
    EXPECT_FALSE(platform::removeFile("locked.txt"));
    EXPECT_EQ(readFile("locked.txt"), "old");
    EXPECT_EQ(readFile("new.txt"), "new");

    EXPECT_FALSE(writeFile(R"(missing folder\a.txt)", "text"));
    // The path ends with a separator, so there is no file name to write to.
    EXPECT_FALSE(writeFile("Quilts\\", "a folder with an empty name behind it"));
    EXPECT_FALSE(readFile("missing.txt"));
    EXPECT_FALSE(readFile(""));
    // Only the two files from the start are left, with no remains of the refused writes.
    EXPECT_EQ(filesIn(""), 2);
}

TEST(files, areCopiedWithTheirDateAndMoved) {
    const TemporaryInstallFolder install{{"source.bin", std::string(3'000'000, 'x')}, {"old.bin", "old"}};
    QFile source(platform::realPath("source.bin"));
    ASSERT_TRUE(source.open(QIODevice::ReadWrite));
    const QDateTime date(QDate(2019, 5, 4), QTime(3, 2, 1));
    // The date needs a file open for writing, so it is set before the file is made read-only.
    ASSERT_TRUE(source.setFileTime(date, QFile::FileModificationTime));
    source.close();
    protect("source.bin");

    EXPECT_TRUE(copyFile("source.bin", "old.bin"));
    EXPECT_EQ(readFile("old.bin"), readFile("source.bin"));
    EXPECT_EQ(QFileInfo(platform::realPath("old.bin")).lastModified(), date);
    // The copy takes over the date but not the write protection of its source.
    EXPECT_TRUE(writeFile("old.bin", "a copy can be changed"));

    // With the source missing, the destination must keep its content. The moves below carry that
    // content on, and it is read at the end.
    EXPECT_FALSE(copyFile("missing.bin", "old.bin"));
    EXPECT_FALSE(moveFile("missing.bin", "old.bin"));
    // Only the case of the name changes, so source and destination may count as the same file and
    // must not be deleted as the old destination. The folder itself is then asked for the new
    // spelling.
    EXPECT_TRUE(moveFile("old.bin", "OLD.bin"));
    EXPECT_TRUE(QFileInfo(platform::realPath("")).dir().exists(QStringLiteral("OLD.bin")));
    EXPECT_TRUE(moveFile("OLD.bin", "new.bin"));
    EXPECT_EQ(readFile("new.bin"), "a copy can be changed");
    EXPECT_FALSE(readFile("OLD.bin"));
}

TEST(files, mayRunUnderTheNameOfAProgram) {
    const TemporaryInstallFolder install{{"update.bin", ""}};
    const auto mayRun = [](std::string_view path) {
        return QFileInfo(platform::realPath(path)).isExecutable();
    };
    EXPECT_TRUE(copyFile("update.bin", "copy.exe") && copyFile("update.bin", "copy.bin"));
    // The right to run comes from the name of the destination: the same content may run as .exe
    // but not as .bin. Capitals count as well, and a move grants it like a copy.
    EXPECT_TRUE(mayRun("copy.exe") && !mayRun("copy.bin") && !mayRun("update.bin"));
    EXPECT_TRUE(moveFile("update.bin", "Main.EXE"));
    EXPECT_TRUE(mayRun("Main.EXE"));
}

TEST(files, moveToAnotherDrive) {
    const TemporaryInstallFolder install{{"Rose.kpf", "rose"}};
    // On Linux this folder lies in memory, normally on another file system than the install
    // folder. A plain rename cannot cross over, so the content has to be copied and the source
    // removed, even though it is read-only.
    const QTemporaryDir other(QStringLiteral("/dev/shm/drive"));
    if (!other.isValid()) GTEST_SKIP() << "There is no second drive here.";
    protect("Rose.kpf");
    const std::string destination = platform::programPath(other.filePath(QStringLiteral("Rose.kpf")));
    EXPECT_TRUE(moveFile("Rose.kpf", destination));
    EXPECT_EQ(readFile(destination), "rose");
    EXPECT_FALSE(readFile("Rose.kpf"));
}

#ifndef Q_OS_WIN
TEST(files, areNeverDevicesAndACopyNeverGoesThroughALink) {
    const TemporaryInstallFolder install{{"rose.kpf", "new"}, {R"(library\rose.kpf)", "mine"}};
    const QString stick = platform::realPath(install.path("stick"));
    QDir().mkpath(stick);
    // A link to a device looks like a file in the folder. Reading must refuse it, and the failed
    // copy must not leave an empty list.txt.
    QFile::link(QStringLiteral("/dev/null"), stick + QStringLiteral("/list.txt"));
    EXPECT_FALSE(readFile(R"(stick\list.txt)"));
    EXPECT_FALSE(copyFile(R"(stick\list.txt)", "list.txt"));
    EXPECT_FALSE(readFile("list.txt"));

    QFile::link(platform::realPath(R"(library\rose.kpf)"), stick + QStringLiteral("/rose.kpf"));
    // The link itself is replaced by a real file. Writing through it would overwrite the file in
    // the library instead.
    EXPECT_TRUE(copyFile("rose.kpf", R"(stick\rose.kpf)"));
    EXPECT_EQ(readFile(R"(stick\rose.kpf)"), "new");
    EXPECT_EQ(readFile(R"(library\rose.kpf)"), "mine");
    EXPECT_EQ(filesIn("stick"), 2);
}
#endif

TEST(files, areInUseWhileSomeoneHasThemOpen) {
    const TemporaryInstallFolder install{{"reply.txt", "text"}};
    EXPECT_FALSE(platform::isInUse("reply.txt"));
    // A missing file also counts as in use, so a caller waiting for a file can wait until it
    // exists and is free with this one question.
    EXPECT_TRUE(platform::isInUse("missing.txt"));
    QFile reader(platform::realPath("reply.txt"));
    ASSERT_TRUE(reader.open(QIODevice::ReadOnly));
    // Even a reader in the same process is noticed.
    EXPECT_TRUE(platform::isInUse("reply.txt"));
    reader.close();
    EXPECT_FALSE(platform::isInUse("reply.txt"));
}

#ifndef Q_OS_WIN

TEST(files, surviveAFullDisk) {
    // Small files, and the ends of large ones, could get lost in a buffer.
    for (const std::size_t size : {5'000, 200'000}) {
        const TemporaryInstallFolder install{{"quilt.qlt", "the old design"},
                                             {"source.qlt", std::string(size, 'x')}};
        // Going over the size limit raises a signal that ends the process by default. Ignored, it
        // lets the write fail with an error instead.
        const auto previousHandler = std::signal(SIGXFSZ, SIG_IGN);
        rlimit limit{};
        getrlimit(RLIMIT_FSIZE, &limit);
        // Room for all but the last 1,000 bytes, so 4,000 of 5,000. Only the soft limit is
        // lowered, because an ordinary process may raise it again up to the hard one.
        const rlimit full{size - 1'000, limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
        // The results are kept and checked after the limit is restored, so that the test's own
        // output is not cut off by it.
        const bool isWritten = writeFile("quilt.qlt", std::string(size, 'y'));
        const bool isCopied = copyFile("source.qlt", "quilt.qlt");
        setrlimit(RLIMIT_FSIZE, &limit);
        std::signal(SIGXFSZ, previousHandler);

        EXPECT_FALSE(isWritten);
        EXPECT_FALSE(isCopied);
        EXPECT_EQ(platform::fileError(), "File too large");
        EXPECT_EQ(readFile("quilt.qlt"), "the old design");
        EXPECT_EQ(filesIn(""), 2);
    }
}

TEST(files, areWhollyOldOrNewWhenTheProgramIsKilled) {
    const TemporaryInstallFolder install;
    // Different letters and lengths, so both a mixture and a shortened text are told apart from a
    // whole one.
    const std::string texts[] = {std::string(2'000'000, 'a'), std::string(3'000'000, 'b')};
    ASSERT_TRUE(writeFile("quilt.qlt", texts[0]));
    for (int round = 0; round < 20; ++round) {
        const pid_t writer = fork();
        ASSERT_GE(writer, 0);
        if (writer == 0) {
            // The child writes both texts in turn without end and never returns to the test
            // framework. Only the kill stops it.
            for (int i = 1;; ++i)
                writeFile("quilt.qlt", texts[i % 2]);
        }
        // The delay grows from 5 to 62 ms over the rounds, so the kill hits different moments of a
        // write.
        std::this_thread::sleep_for(std::chrono::milliseconds(5 + 3 * round));
        kill(writer, SIGKILL);
        // Waits until the child is really gone, so nothing writes any more while the file is read.
        waitpid(writer, nullptr, 0);
        const auto found = readFile("quilt.qlt");
        ASSERT_TRUE(found == texts[0] || found == texts[1]) << "in round " << round;
    }
}

#endif
