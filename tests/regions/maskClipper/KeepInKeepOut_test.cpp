/*
 * Checks two ways of cutting a path: against the edges of a rectangular area, and against the
 * black pixels of a picture. Both return what is kept, with a new piece wherever something was cut
 * out.
 */
#include "regions/maskClipper/KeepInKeepOut.h"

#include "geometry/points/pointListText.h"
#include "platform/picture.h"

#include <gtest/gtest.h>

using PointListUtils::pointListToArray;

TEST(KeepInKeepOut, cutsAPathExactlyAtTheBoundary) {
    // With the upper edge at 1, the path 4,0:5,2 enters halfway, at 4.5,1. A path that dips just
    // 0.005 past the edge leaves nothing.
    const auto fabric = pointListToArray("1,1:99.01,1:99.01,9:1,9");
    const std::pair<const char*, const char*> cases[] = {
        {"2,1:5,1:5,5", "2,1:5,1:5,5"},         {"98,2:100,2:100,4:98,4", "98,2:99.01,2#99.01,4:98,4"},
        {"4,0:5,2:6,0", "4.5,1:5,2:5.5,1"},     {"4,0:5,1.005:6,0", ""},
        {"2,2:3,2#0,5:2,5", "2,2:3,2#1,5:2,5"},
    };
    for (const auto& [path, kept] : cases) {
        const auto clipped = KeepInKeepOut::doPixelClip(pointListToArray(path), fabric);
        EXPECT_EQ(PointListUtils::pointArrayToList(clipped, -1, 0, 0, true), kept) << path;
    }
}

TEST(KeepInKeepOut, leavesOutWhatIsBlackInAMask) {
    platform::Picture picture(1500, 1500);
    for (int x = 0; x < 20; ++x)
        picture.setPixel(x, 10, 0);
    KeepInKeepOut mask;
    // At 10 pixels to the unit, the black row lies at y = 1 from x = 0 to 2, so the first path is
    // kept from 2 on.
    mask.maskPrep(picture, 10);
    using Pieces = std::vector<KeepInKeepOut::Piece>;
    EXPECT_EQ(mask.doMasking({0, 1}, {4, 1}), (Pieces{{{2, 1}, {4, 1}}}));
    EXPECT_EQ(mask.doMasking({0, 3}, {4, 3}), (Pieces{{{0, 3}, {4, 3}}}));
}
