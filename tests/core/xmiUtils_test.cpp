/*
 * Checks that getTag finds a nested element first and trims its blanks.
 */
#include "core/xmiUtils.h"

#include <gtest/gtest.h>

TEST(xmiUtils, readsTheFirstElementAtAnyDepth) {
    EXPECT_EQ(xmiUtils::getTag("<B><A> 1 </A></B><A>2</A>", "A"), "1");
}
