/*
 * Follows the current page of a FileList, counted from 0, while files vanish, the page size
 * changes and a filter hides everything.
 */
#include "files/dialog/FileList.h"

#include "core/files/fileManager.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

TEST(FileList, keepsThePageWhileThereIsOneOfThatNumber) {
    const TemporaryInstallFolder install;
    for (const char* name : {"a", "b", "c", "d", "e", "f", "g"})
        install.add(std::string(R"(P\)") + name + ".kpf");
    FileList list;
    list.fileTypes = "KPF";
    list.setCellsPerPage(2);
    list.openFolder(install.path("P"));
    // Seven files at two per page need four pages, the last one half full.
    EXPECT_EQ(list.pageCount(), 4);
    list.currentPage = 3;
    list.openFolder(install.path("P"));
    EXPECT_EQ(list.currentPage, 3);

    for (const char* name : {R"(P\e.kpf)", R"(P\f.kpf)", R"(P\g.kpf)"})
        fileManager::deleteFile(install.path(name));
    list.openFolder(install.path("P"));
    // Four files are left on two pages, so page 3 falls back to the last, 1.
    EXPECT_EQ(list.currentPage, 1);

    // A larger window shows more at once, and still what was in sight.
    list.setCellsPerPage(3);
    // The first file in sight was number 2, counted from 0, and 2 / 3 = 0.
    EXPECT_EQ(list.currentPage, 0);
    list.fileNameFilter = "nothing";
    list.openFolder(install.path("P"));
    EXPECT_EQ(list.pageCount(), 1);
}
