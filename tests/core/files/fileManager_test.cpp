#include "core/files/fileManager.h"

#include "core/files/fileListings.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <fstream>
#include <gtest/gtest.h>

using namespace fileManager;

namespace {

void protect(const std::string& path) {
    ASSERT_TRUE(QFile::setPermissions(platform::realPath(path), QFile::ReadOwner));
}

}  // namespace

TEST(fileManager, writesWholeTextsAndSaysWhenItCouldNot) {
    const TemporaryInstallFolder install;
    const std::string path = install.path("a.txt");
    EXPECT_TRUE(writeTextFile(path, "abc"));
    EXPECT_EQ(readTextFile(path), "abc\r\n");
    protect(path);
    EXPECT_FALSE(writeTextFile(path, "new"));
    EXPECT_EQ(readTextFile(path), "abc\r\n");
    EXPECT_FALSE(writeTextFile(install.path(R"(missing\a.txt)"), "abc"));
    EXPECT_EQ(readTextFile(install.path()), "");
    EXPECT_EQ(readTextFile(""), "");
}

TEST(fileManager, readsLinesWithAnyCarriageReturn) {
    const TemporaryInstallFolder install{{"a.txt", "a\rb\r\n\r\nc\nd"}};
    EXPECT_EQ(readTextLines(install.path("a.txt")), "a\r\nb\r\n\r\nc\nd\r\n");
    EXPECT_EQ(readTextLines(install.path("missing.txt")), "");
}

TEST(fileManager, tellsWhenAFileCannotBeDeleted) {
    const TemporaryInstallFolder install{{"a.txt", ""}, {R"(x\replyfile.txt)", ""}, {"gone.txt", ""}};
    ScriptedAnswers answers;
    const std::string path = install.path("a.txt");
    const std::string reply = install.path(R"(x\replyfile.txt)");
    protect(path);
    protect(reply);
    EXPECT_TRUE(deleteFile(install.path("gone.txt")));
    EXPECT_TRUE(deleteFile(install.path("gone.txt")));
    EXPECT_FALSE(deleteFile(reply));
    EXPECT_FALSE(deleteFile(path, true));
    EXPECT_TRUE(answers.questions.empty());

    EXPECT_FALSE(deleteFile(path));
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(answers.questions[0].title, "Delete File Error");
    EXPECT_EQ(answers.questions[0].message,
              "Permission denied\r\n\r\n" + path + "\r\n\r\nPerhaps the file is open, or in use.");
    EXPECT_TRUE(fileExists(path));
}

TEST(fileManager, copiesWithoutLosingTheDestination) {
    const TemporaryInstallFolder install{{"new.txt", "new"}, {"old.txt", "old"}};
    const std::string source = install.path("new.txt");
    const std::string destination = install.path("old.txt");
    EXPECT_TRUE(copyFileIfMissing(source, destination));
    EXPECT_FALSE(copyFileOver(install.path("missing.txt"), destination));
    EXPECT_EQ(install.read("old.txt"), "old");
    EXPECT_TRUE(copyFileOver(source, destination));
    EXPECT_EQ(install.read("old.txt"), "new");
    EXPECT_TRUE(copyFileOver(source, install.path("NEW.txt")));
    EXPECT_EQ(install.read("new.txt"), "new");
    EXPECT_TRUE(copyFileIfMissing(source, install.path("third.txt")));
    EXPECT_EQ(install.read("third.txt"), "new");
    EXPECT_FALSE(copyFileIfMissing(source, install.path(R"(missing\a.txt)")));
}

TEST(fileManager, makesAndDeletesFolders) {
    const TemporaryInstallFolder install{{"file", ""}};
    const std::string deep = install.path(R"(a\b\\c\)");
    EXPECT_TRUE(createFolder(deep));
    EXPECT_TRUE(createFolder(deep));
    EXPECT_TRUE(folderExists(install.path(R"(A\b\c)")));
    EXPECT_FALSE(folderExists(""));
    EXPECT_FALSE(createFolder(install.path(R"(file\a)")));

    protect(install.add(R"(a\b\readOnly.txt)"));
    EXPECT_TRUE(deleteFolder(install.path("a\\"), true));
    EXPECT_EQ(getSubFolders(install.path("a")), "");
    EXPECT_TRUE(deleteFolder(install.path("a")));
    EXPECT_FALSE(folderExists(install.path("a")));

    install.add(R"(b\mine.txt)");
    ASSERT_TRUE(QFile::link(platform::realPath("b"), platform::realPath("") + QStringLiteral("link")));
    EXPECT_TRUE(deleteFolder(install.path("link\\")));
    EXPECT_FALSE(folderExists(install.path("link")));
    EXPECT_TRUE(fileExists(install.path(R"(b\mine.txt)")));

    EXPECT_TRUE(deleteFolder("", true));
    EXPECT_FALSE(deleteFolder(install.path()));
    const std::string above = install.path();
    platform::setInstallFolder(platform::realPath(R"(program\)"));
    EXPECT_FALSE(deleteFolder(above, true));
    platform::setInstallFolder(platform::realPath(above));
    EXPECT_TRUE(fileExists(install.path("file")));
}

TEST(fileManager, takesPathsApart) {
    struct Case {
        std::string (*operation)(std::string_view);
        std::string_view path, expected;
    };
    for (const auto& [operation, path, expected] : std::vector<Case>{
             {addBackslash, R"(C:\a)", R"(C:\a\)"},
             {addBackslash, R"(C:\a\)", R"(C:\a\)"},
             {addBackslash, "", ""},
             {getFileName, R"(C:\a\b.txt)", "b.txt"},
             {getFileName, "b.txt", "b.txt"},
             {getFileName, R"(C:\a\)", ""},
             {getUrlFileName, "a/b/c.zip", "c.zip"},
             {getUrlFileName, "c.zip", "c.zip"},
             {getFolder, R"(C:\a\b.txt)", R"(C:\a\)"},
             {getFolder, "b.txt", "b.txt"},
             {getFolderNoSlash, R"(C:\a\b.txt)", R"(C:\a)"},
             {getFolderNoSlash, R"(\b.txt)", R"(\b.txt)"},
             {getExtension, "x.TXT", "TXT"},
             {getExtension, R"(C:\a.b\c)", ""},
             {getExtension, "x.", ""},
             {stripExtension, R"(C:\Dir\File.TXT)", R"(c:\dir\file)"},
             {stripExtension, "page.html", "page.html"},
             {stripExtension, R"(C:\a.b\c)", R"(c:\a)"},
             {stripExtension, ".abc", ".abc"},
             {checkCancel, R"(C:\x\Cancel.txt)", "CANCEL"},
             {checkCancel, "cancel", "CANCEL"},
             {checkCancel, "cancel.html", "OK"},
             {getLastFolderName, R"(C:\Quilts\Spring\)", "Spring"},
             {getLastFolderName, R"(C:\)", "C"},
             {getLastFolderName, "C:", "C"},
             {getLastFolderName, "", ""},
         })
        EXPECT_EQ(operation(path), expected) << path;
}

TEST(fileManager, addsAndRemovesExtensions) {
    EXPECT_EQ(addExtension("quilt", "qlt"), "quilt.qlt");
    EXPECT_EQ(addExtension("quilt.qlt", ".qlt"), "quilt.qlt");
    EXPECT_EQ(addExtension("quilt.QLT", "qlt"), "quilt.QLT.qlt");
    EXPECT_EQ(addExtension("qlt", "qlt"), "qlt");
    EXPECT_EQ(removeExtension("a.kpf", "kpf"), "a");
    EXPECT_EQ(removeExtension("a.kpf.kpf", ".kpf"), "a.kpf.kpf");
    EXPECT_EQ(removeExtension(".kpf", ".kpf"), ".kpf");
}

TEST(fileListings, giveFullPathsInTheOrderOfTheirNames) {
    const TemporaryInstallFolder install{
        {R"(P\tulip.qlt)", ""}, {R"(P\Rose.kpf)", ""}, {R"(P\README)", ""}, {R"(P\Sub\x.kpf)", ""}};
    const std::string folder = install.path("P");
    const std::string lower = text::lowerCase(folder);
    EXPECT_EQ(getFileList(folder),
              folder + R"(\README::)" + folder + R"(\Rose.kpf::)" + folder + R"(\tulip.qlt)");
    EXPECT_EQ(getFileList(folder + '\\', "KPF"), folder + R"(\Rose.kpf)");
    EXPECT_EQ(getFilesByExtension(folder, "KPF"), lower + R"(\rose.kpf)");
    EXPECT_EQ(getFilesByExtension(folder, "kpf,qlt"), lower + R"(\rose.kpf::)" + lower + R"(\tulip.qlt)");
    EXPECT_EQ(getFilesByExtension(folder), text::lowerCase(getFileList(folder)));
    EXPECT_EQ(getFileList(install.path("missing")), "");
    EXPECT_EQ(getFileList(""), "");

    EXPECT_EQ(getFileList(folder, "", "RO"), folder + R"(\Rose.kpf)");
    EXPECT_EQ(getFilesByExtension(folder, "", "RO"), lower + R"(\rose.kpf)");
    EXPECT_EQ(getSubFolders(folder), folder + R"(\Sub)");
}

TEST(fileListings, walkAllSubFoldersChildrenFirst) {
    const TemporaryInstallFolder install;
    const std::string root = install.path();
    ASSERT_TRUE(createFolder(root + R"(A\A1\A1x)") && createFolder(root + R"(B\B1)"));
    ASSERT_TRUE(QFile::link(platform::realPath(root), platform::realPath(R"(B\B1)") + QStringLiteral("/up")));
    EXPECT_EQ(getAllSubFolders(root), root + "A::" + root + "B::" + root + R"(A\A1::)" + root +
                                          R"(A\A1\A1x::)" + root + R"(B\B1::)" + root + R"(B\B1\up)");
}

TEST(fileListings, leaveOutNamesThatPathsCannotHold) {
    const TemporaryInstallFolder install{{"a", ""}, {"b.txt", ""}, {R"(f\x)", ""}};
    const std::string folder = platform::realPath("f").toStdString();
    for (const auto* name : {"/..\\b.txt", "/x::y", "/caf\xE9"})
        ASSERT_TRUE(std::ofstream(folder + name).is_open());
    EXPECT_EQ(getFileList(install.path("f")), install.path(R"(f\x)"));

    int count = 1;
    EXPECT_EQ(listDirectory(install.path("*.*"), false, count), "a::b.txt::");
    EXPECT_EQ(listDirectory(install.path("*.*"), true, count), "f::");
    EXPECT_EQ(listDirectory(install.path("*.TXT"), false, count), "b.txt::");
    EXPECT_EQ(count, 5);
    EXPECT_TRUE(getDriveList().starts_with("C: ("));
}
