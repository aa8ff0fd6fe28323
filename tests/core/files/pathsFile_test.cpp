/*
 * Checks the text of folder paths from its defaults through lookups and changes to a save and a
 * fresh read. Everything lives in the global `shared`, which outlasts a test, so each test ends by
 * resetting it.
 */
#include "core/files/pathsFile.h"

#include "core/files/fileManager.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

using namespace fileManager;

TEST(pathsFile, startsFromItsDefaults) {
    const TemporaryInstallFolder install{{R"(supt\auxfiles\pathsfile.txt)", "old"}};
    makeDefaultPathsFile();
    const std::string text = install.read(R"(supt\auxfiles\pathsfile.txt)");
    EXPECT_EQ(text, shared.pathsText);
    EXPECT_TRUE(
        text.starts_with("<ALLPATHSFILE>supt\\auxfiles\\pathsfile.txt</ALLPATHSFILE>\r\n"
                         "<LASTPATTERN></LASTPATTERN>\r\n<LASTQUILT>Quilts</LASTQUILT>\r\n"));
    EXPECT_TRUE(text.ends_with("\r\n<COMBOS>supt\\combos</COMBOS>\r\n"));

    EXPECT_EQ(getPath("BLOCK"), install.path(R"(Patterns\Block)"));
    EXPECT_EQ(getPath("Edge-To-Edge"), install.path(R"(Patterns\Edge-to-Edge)"));
    EXPECT_EQ(getPath("APPPATH"), install.path());
    // An unknown name is no error: it falls back to the install folder.
    EXPECT_EQ(getPath("unknown"), install.path());
    // This check has to come before the lookup, because getPath itself makes the missing folder.
    EXPECT_FALSE(folderExists(install.path(R"(Patterns\Full Borders)")));
    EXPECT_EQ(getPath("FULLBORDERS"), install.path(R"(Patterns\Full Borders)"));
    EXPECT_TRUE(folderExists(install.path(R"(Patterns\Full Borders)")));
    shared = {};
}

TEST(pathsFile, keepsTheDefaultsWhenTheFileCannotBeWritten) {
    const TemporaryInstallFolder install;
    makeDefaultPathsFile();
    EXPECT_EQ(getPath("BLOCK"), install.path(R"(Patterns\Block)"));
    shared = {};
}

TEST(pathsFile, remembersFolders) {
    const TemporaryInstallFolder install{{R"(supt\auxfiles\pathsfile.txt)", ""}};
    makeDefaultPathsFile();
    EXPECT_EQ(getLastPatternPath(), "");
    EXPECT_EQ(getPath("lastpattern"), install.path());
    // Only the upper-case name fills the empty entry with its default folder and stores it in
    // capitals; the lower-case lookup above left the entry empty.
    EXPECT_EQ(getPath("LASTPATTERN"), install.path(R"(Patterns\Continous Line)"));
    EXPECT_EQ(getLastPatternPath(), R"(PATTERNS\CONTINOUS LINE)");

    setPath("LASTQUILT", install.path(R"(Quilts\Spring)"));
    EXPECT_EQ(getPath("LASTQUILT"), install.path(R"(QUILTS\SPRING)"));
    setPath("LASTQUILT", R"(D:\My Quilts)");
    setPath("lastquilt", "ignored");
    ASSERT_TRUE(savePathsFile());
    // Emptying the memory forces the next value to come from the saved file, where the lower-case
    // setPath has left no mark.
    shared = {};
    readPathsFile();
    EXPECT_EQ(getPath("LASTQUILT"), R"(D:\MY QUILTS)");
    shared = {};
}
