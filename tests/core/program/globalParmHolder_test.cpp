/*
 * Checks that a later value replaces an earlier one, values are trimmed, and names are
 * case-sensitive, with an empty text for unknown ones.
 */
#include "core/program/globalParmHolder.h"

#include <gtest/gtest.h>

TEST(globalParmHolder, keepsTheLastValueOfEachName) {
    globalParmHolder::addVar("FRAMETYPE", "HOOP");
    globalParmHolder::addVar("FRAMENAME", " Big frame ");
    globalParmHolder::addVar("FRAMETYPE", "SCROLL");
    EXPECT_EQ(globalParmHolder::getVar("FRAMETYPE"), "SCROLL");
    EXPECT_EQ(globalParmHolder::getVar("FRAMENAME"), "Big frame");
    EXPECT_EQ(globalParmHolder::getVar("frametype"), "");
    globalParmHolder::store.clear();
}
