/*
 * Checks house::layOut, which brings shipped files into an install folder. One test tells a single
 * story on one pair of temporary folders: lay out, let a person edit, add and delete, lay out
 * again, ship newer files, and at last lose the record of what was laid out. Each stage starts
 * from what the stage before left on disk, so their order matters. The other test lays out the
 * default source and looks for paths that differ only in letter case.
 */
#include "support/house.h"

#include <QDirIterator>
#include <QFile>
#include <QTemporaryDir>

#include <gmock/gmock.h>
#include <map>

namespace {

/// resources/ and an install folder, both small.
class LayOutTest : public testing::Test {
  protected:
    void write(const QTemporaryDir& folder, const char* path, const char* text) {
        const QString file = folder.filePath(QString::fromUtf8(path));
        QDir().mkpath(QFileInfo(file).path());
        QFile out(file);
        ASSERT_TRUE(out.open(QIODevice::WriteOnly) && out.write(text) >= 0);
    }
    std::string read(const char* path) {
        QFile file(installed.filePath(QString::fromUtf8(path)));
        // A file that is gone reads differently from one that is empty, so a deletion can be
        // checked by its text.
        return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "(missing)";
    }
    // An empty string from layOut means success; a failure shows its text in the test output.
    void layOut() { ASSERT_EQ(house::layOut(installed.path(), shipped.path()), QString()); }

    QTemporaryDir shipped, installed;
};

}  // namespace

TEST_F(LayOutTest, bringsWhatIsNewAndLeavesWhatPeopleDid) {
    const char* untouched = "Patterns/Continous Line/Feather [1] ä.kpf";
    const char* changed = "supt/Preferences/colours.txt";
    const char* removed = "Patterns/Block/Star.kpf";
    const char* own = "Patterns/Block/Mine.kpf";
    for (const char* path : {untouched, changed, removed})
        write(shipped, path, "first");
    layOut();
    EXPECT_EQ(read(untouched), "first");
    EXPECT_TRUE(QFileInfo(installed.filePath(QStringLiteral("Quilts"))).isDir());

    write(installed, changed, "a person's");
    write(installed, own, "a person's");
    QFile::remove(installed.filePath(QString::fromUtf8(removed)));
    layOut();
    EXPECT_EQ(read(changed), "a person's");
    EXPECT_EQ(read(removed), "(missing)");

    // Of these, only the file nobody touched and the one that is new may become "second". The
    // edited file and the person's own one keep their text, even though a shipped file now has the
    // same name.
    for (const char* path : {untouched, changed, own, "Version/version.txt"})
        write(shipped, path, "second");
    layOut();
    EXPECT_EQ(read(untouched), "second");
    EXPECT_EQ(read(changed), "a person's");
    EXPECT_EQ(read(own), "a person's");
    EXPECT_EQ(read("Version/version.txt"), "second");

    // A folder whose record got lost is completed, not set back.
    QFile::remove(installed.filePath(QStringLiteral(".laidOut")));
    // Without the record, an old shipped file can't be told from an edited one. So "second" stays
    // although "third" is shipped, while the deleted file comes back as "first".
    write(shipped, untouched, "third");
    layOut();
    EXPECT_EQ(read(untouched), "second");
    EXPECT_EQ(read(removed), "first");
}

TEST(LayOut, spellsEachFolderInOneWay) {
    const QTemporaryDir installed;
    ASSERT_EQ(house::layOut(installed.path()), QString());
    std::map<QString, QString> spellings;
    QDirIterator entries(installed.path(), QDir::AllEntries | QDir::NoDotAndDotDot,
                         QDirIterator::Subdirectories);
    while (entries.hasNext()) {
        const QString path = entries.next();
        // The key is the case-folded path. If "Quilts" and "quilts" both exist, the second emplace
        // fails and first points to the spelling met before.
        const auto [first, isNew] = spellings.emplace(path.toCaseFolded(), path);
        EXPECT_TRUE(isNew) << path.toStdString() << " and " << first->second.toStdString();
    }
}
