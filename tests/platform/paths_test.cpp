#include "platform/paths.h"

#include "platform/driveLetters.h"
#include "platform/files.h"
#include "support/installFolder.h"

#include <QFile>

#include <gtest/gtest.h>

using platform::confinedPath;
using platform::liesBelow;
using platform::programPath;
using platform::realPath;

TEST(paths, leadToTheRealFileAndBack) {
    const TemporaryInstallFolder install;
    const QString real = realPath(install.path());
    const std::string file = install.path(R"(supt\a.txt)");
    EXPECT_EQ(file.substr(0, 3), "C:\\");
    for (const std::string& path : {file, std::string(R"(supt\a.txt)"), std::string("supt/./x/../a.txt")})
        EXPECT_EQ(realPath(path), real + QStringLiteral("supt/a.txt"));
    EXPECT_EQ(programPath(realPath(file)), file);
    EXPECT_EQ(programPath(real), install.path());
    EXPECT_EQ(realPath(R"(c:\..\..\x)"), realPath(R"(C:\x)"));
}

TEST(paths, findExistingFilesWhateverTheCase) {
    const TemporaryInstallFolder install{{R"(Patterns\Continous Line\Rose.kpf)", "rose"}};
    const auto read = [](std::string_view path) { return platform::readFile(path).value_or("none"); };
    EXPECT_EQ(read(R"(PATTERNS\continous line\rose.KPF)"), "rose");

    // Made a moment after the folder was read.
    install.add(R"(Patterns\Continous Line\Tulip.kpf)", "tulip");
    EXPECT_EQ(read(R"(patterns\continous line\tulip.kpf)"), "tulip");

    // The exact name comes first, and a new one stays as it is given.
    install.add(R"(Patterns\Other\a.txt)", "small");
    QFile capital(
        realPath(R"(Patterns\Other\a.txt)").replace(QStringLiteral("a.txt"), QStringLiteral("A.txt")));
    ASSERT_TRUE(capital.open(QIODevice::WriteOnly));
    EXPECT_EQ(read(R"(patterns\other\a.txt)"), "small");
    EXPECT_EQ(read(R"(patterns\other\A.txt)"), "");
    EXPECT_TRUE(realPath(R"(patterns\NEW\File.txt)").endsWith(QStringLiteral("/Patterns/NEW/File.txt")));
}

TEST(paths, findProgramsThatHaveNoExtensionHere) {
    const TemporaryInstallFolder install{{R"(supt\Skelbo)", "program"}, {R"(Tool.txt)", ""}};
    EXPECT_EQ(platform::readFile(R"(supt\skelbo.exe)"), "program");
    EXPECT_TRUE(realPath("Tool.exe").endsWith(QStringLiteral("/Tool.exe")));
    EXPECT_TRUE(realPath("new.exe").endsWith(QStringLiteral("/new.exe")));
    install.add("skelbo.exe", "full name");
    install.add("skelbo", "program");
    EXPECT_EQ(platform::readFile("skelbo.exe"), "full name");
}

TEST(paths, readNamesFromOldSettings) {
    const TemporaryInstallFolder install{{"B\xC3\xBCro \xE2\x82\xAC.txt", "found"}, {"Caf\xC3\xA9", "found"}};
    EXPECT_EQ(platform::readFile("B\xFCro \x80.txt"), "found");
    EXPECT_EQ(platform::readFile("caf\xE9"), "found");
    install.add("J\xC3\xBCrgen\\Caf\xC3\xA9", "in a folder");
    EXPECT_EQ(platform::readFile("J\xC3\xBCrgen\\CAF\xC9"), "in a folder");
    EXPECT_EQ(platform::readFile("b\xC3\x9CRO \xE2\x82\xAC.TXT"), "found");
}

TEST(paths, confineNamesFromOutside) {
    const TemporaryInstallFolder install{{R"(Patterns\Rose.kpf)", ""}, {"secret.txt", ""}};
    const std::string folder = install.path("Patterns");
    EXPECT_EQ(confinedPath(folder, R"(Rose.kpf)"), folder + R"(\Rose.kpf)");
    EXPECT_EQ(confinedPath(folder + '\\', R"(.\new/deep\\Rose.kpf)"), folder + R"(\new\deep\Rose.kpf)");

    for (const std::string_view path :
         {R"(..\secret.txt)", R"(../secret.txt)", R"(a\..\..\secret.txt)", R"(.. \secret.txt)",
          R"(...\secret.txt)", R"(\secret.txt)", R"(/etc/passwd)", R"(C:\secret.txt)", R"(C:secret.txt)",
          R"(a\C:\secret.txt)", R"(Rose.kpf:stream)", R"(\\server\share\x)", R"(Rose.kpf.)", R"(Rose.kpf )",
          R"(COM3)", R"(a\nul .txt)", R"()", R"(.)", R"(..)"})
        EXPECT_FALSE(confinedPath(folder, path)) << path;
    EXPECT_FALSE(confinedPath(folder, std::string_view("Rose.kpf\0.txt", 13)));
}

TEST(paths, followLinksBeforeTheyTrustAPath) {
    const TemporaryInstallFolder install{{R"(Patterns\Rose.kpf)", ""}, {R"(Outside\secret.txt)", ""}};
    const QString patterns = realPath("Patterns");
    ASSERT_TRUE(QFile::link(realPath("Outside"), patterns + QStringLiteral("/out")));
    ASSERT_TRUE(QFile::link(realPath(R"(Outside\new.txt)"), patterns + QStringLiteral("/nowhere.txt")));
    ASSERT_TRUE(QFile::link(patterns, realPath("Outside") + QStringLiteral("/in")));

    EXPECT_FALSE(confinedPath("Patterns", R"(out\secret.txt)"));
    EXPECT_FALSE(confinedPath("Patterns", R"(OUT\new folder\new.txt)"));
    EXPECT_FALSE(confinedPath("Patterns", "nowhere.txt"));
    EXPECT_TRUE(liesBelow(R"(Outside\in\Rose.kpf)", "Patterns"));
    EXPECT_TRUE(liesBelow(R"(Patterns\a\..\b)", "PATTERNS"));
    EXPECT_FALSE(liesBelow(R"(Patterns\..\Outside\secret.txt)", "Patterns"));
    EXPECT_FALSE(liesBelow("Patterns2", "Patterns"));
    EXPECT_FALSE(liesBelow("Patterns\\", "Patterns"));
    EXPECT_TRUE(liesBelow("Patterns", R"(C:\)"));
}

TEST(paths, leadNowhereOnADriveThatIsNotThere) {
    const TemporaryInstallFolder install;
    EXPECT_FALSE(platform::writeFile(R"(Q:\a.txt)", "text"));
    EXPECT_FALSE(platform::writeFile(std::string_view("a.txt\0.kpf", 10), "text"));
    EXPECT_FALSE(platform::readFile("a.txt"));
}

TEST(driveLetters, keepTheirFoldersWhileTheProgramRuns) {
    platform::DriveLetters letters;
    letters.add({QStringLiteral("/media/ann/STICK"), QStringLiteral("/mnt")});
    letters.add({QStringLiteral("/mnt/disk"), QStringLiteral("/media/ann/STICK")});
    EXPECT_EQ(letters.folder(u'C'), QString());
    EXPECT_EQ(letters.folder(u'd'), QStringLiteral("/media/ann/STICK"));
    EXPECT_EQ(letters.folder(u'F'), QStringLiteral("/mnt/disk"));
    EXPECT_FALSE(letters.folder(u'G'));

    EXPECT_EQ(letters.letter(QStringLiteral("/media/ann/STICK/Rose.kpf")), u'D');
    EXPECT_EQ(letters.letter(QStringLiteral("/media/ann/STICK 2/Rose.kpf")), u'C');
    EXPECT_EQ(letters.letter(QStringLiteral("/mnt/disk")), u'F');
}
