/*
 * Checks how an edit box of 8 by 4 turns a touched place into a section name, and the drag or
 * release of a section into a new angle, size, centre or order of corners.
 */
#include "ui/EditBoxNew.h"

#include "ui/pictureBox.h"

#include <gtest/gtest.h>

class EditBox : public testing::Test {
  protected:
    EditBox() { box.init("0,0:8,4", 0.25F, true, 0.5F); }

    PictureBox picture;
    EditBoxNew box{picture, 0};
};

TEST_F(EditBox, knowsWhatAFingerMeans) {
    const std::pair<MyPoint, const char*> taps[] = {{{4, -1}, "ROTATE"},       {{4, -0.5F}, "FLIPVERT"},
                                                    {{-0.5F, 2}, "FLIPHORZ"},  {{8.5F, 4.5F}, "FLIPBOTH"},
                                                    {{0.5F, 0.5F}, "TOPLEFT"}, {{4, 3.5F}, "BOTTOM"},
                                                    {{4, 2}, "MOVE"},          {{10, 2}, "-1"}};
    for (const auto& [place, section] : taps)
        EXPECT_EQ(box.getSectionNew(place.x, place.y), section) << place.toString();

    // Seen from the centre (4, 2), the finger at (20, 2) points right, which is 90 degrees. The
    // top side then stands at x = 6, within reach of (5.5, 2).
    box.drag("ROTATE", 20, 2);
    EXPECT_EQ(box.getAttributes(), "90:8:4:4,2:0.5");
    EXPECT_EQ(box.getSectionNew(5.5F, 2), "TOP");
}

TEST_F(EditBox, followsACornerButNotBelowItsSmallestSize) {
    box.drag("TOPRIGHT", 9, -1);
    EXPECT_EQ(box.getAttributes(), "0:9:5:4.5,1.5:0.5");
    box.drag("BOTTOM", 4, -0.8F);
    // After the drag before it made the box too small, this one to 10 no longer changes the
    // height.
    box.drag("BOTTOM", 4, 10);
    EXPECT_TRUE(box.editAbort);
    EXPECT_EQ(box.getAttributes(), "0:9:0.3:4.5,-0.9:0.5");
}

TEST_F(EditBox, tellsItsFlipsByTheOrderOfItsCorners) {
    box.release("FLIPHORZ");
    EXPECT_EQ(box.getEditBox(), "8,0:0,0:0,4:8,4");
    box.release("FLIPBOTH");
    EXPECT_EQ(box.getEditBox(), "0,4:8,4:8,0:0,0");
}
