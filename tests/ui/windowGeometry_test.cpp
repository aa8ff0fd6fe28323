/*
 * Checks that window positions are told in twips, 15 to a pixel, and that a form counts as visible
 * by its name.
 */
#include "ui/windowGeometry.h"

#include "ui/Form.h"

#include <gtest/gtest.h>

using namespace Utils;

namespace {

TEST(windowGeometry, isToldInTwips) {
    QWidget window;
    window.setGeometry(10, 20, 300, 200);
    QWidget control(&window);
    control.setGeometry(1, 2, 30, 40);
    EXPECT_EQ(getFormGeometry(window), "150,300,4500,3000");
    EXPECT_EQ(getFormRect(window), "150,300:4500,3000");
    EXPECT_EQ(getControlGeometry(control), "15,30,450,600");
}

TEST(windowGeometry, findsAFormByItsName) {
    Form shown("frmShown");
    Form sameName("frmShown");
    EXPECT_FALSE(isFormVisible(shown));
    shown.load();
    // Loading alone doesn't show a form.
    EXPECT_FALSE(isFormVisible(shown));
    shown.show();
    // This second form was never shown; it counts as visible because it shares the name.
    EXPECT_TRUE(isFormVisible(sameName));
    shown.unload();
    EXPECT_FALSE(isFormVisible(shown));
}

}  // namespace
