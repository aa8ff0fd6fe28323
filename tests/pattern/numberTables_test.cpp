/*
 * Checks that number tables survive being written as text and read back with the same column
 * count, and that they are listed in the debug log in aligned columns.
 */
#include "pattern/numberTables.h"

#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "support/installFolder.h"

#include <gmock/gmock.h>

namespace {

TEST(NumberTables, areStoredAndReadBack) {
    const TemporaryInstallFolder folder;
    const std::string path = folder.path("undo.opt");
    // Values are written with the digits of a float: 0.1F held as a double still gives 0.1.
    // Reading back is therefore compared in float precision.
    const std::vector<double> table = {0.1F, -2.5, 16777215, 0.1, 0, 1e-9, 3, 4, 16777214, -0.1};
    ASSERT_TRUE(Flatten::saveArrayFile(table, 5, path));
    EXPECT_EQ(fileManager::readTextFile(path), "0.1 -2.5 16777215 0.1 0\r\n1E-09 3 4 16777214 -0.1\r\n");
    const auto read = Flatten::loadArrayFile(5, path);
    EXPECT_THAT(read, testing::Pointwise(testing::FloatEq(), std::vector<float>(table.begin(), table.end())));

    fileManager::writeTextFile(path, "1 2 3\r\n10 20 30 40\r\n5 text");
    // The row with 5 and a word yields 5, 0, 0, so each row fills its three columns.
    EXPECT_THAT(Flatten::loadArrayFile(3, path), testing::ElementsAre(10, 20, 30, 5, 0, 0));
    EXPECT_THAT(Flatten::loadArrayFile(3, folder.path("missing.opt")), testing::IsEmpty());
}

TEST(NumberTables, areListedInColumns) {
    Debug::state = {};
    Debug::setDebugActive(true);
    // Rows are numbered from one in six characters, values take ten and are rounded to three
    // decimals.
    Flatten::printArray(std::vector<double>{1.23456, 2, 3, 4}, 2);
    EXPECT_THAT(Debug::keptLines(),
                testing::ElementsAre("", "     1     1.235         2", "     2         3         4"));
    Debug::state = {};
}

}  // namespace
