/*
 * Checks how a corner is built from a top and a side piece. The first test moves, turns and flips
 * the pieces directly and compares the resulting path with the points shown. The second does its
 * work by touches on the screen and counts the parts in the file the screen leaves behind.
 */
#include "borders/borderSamples.h"
#include "core/asking/fileDialog.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "designers/cornerMaker/frmCornerMaker.h"
#include "support/TestFinger.h"

#include <QScopedValueRollback>

using enum CornerArrangement::Piece;

TEST_F(BorderTest, handsOverCornerPiecesAsTheyAreShown) {
    CornerArrangement corner;
    ASSERT_TRUE(corner.selectPattern(pattern("Hook", "0,1:1,0:6,3:8,1")));
    // Points are relative to the middle of their piece, so the middle is added to get a place that
    // can be pressed.
    const MyPoint middle = corner.middle(top), end = MyMath::addPoints(middle, corner.points(top).front());
    corner.press(end);
    corner.dragTo({end.x + 40, end.y});
    EXPECT_FLOAT_EQ(corner.middle(top).x, middle.x + 40);

    corner.rotate(45);
    corner.flip(top, CornerArrangement::Flip::vertical);
    corner.flip(side, CornerArrangement::Flip::vertical);
    corner.hasElbow = false;
    corner.press({10, -200});
    corner.dragTo({-40, -100});
    // The pieces stay coupled after the drag: the side is as far down as the top is across.
    EXPECT_EQ(corner.middle(side).y, corner.middle(top).x);

    const ScriptedAnswers told;
    // A flat pattern is refused, and the path below still comes from the earlier one.
    EXPECT_FALSE(corner.selectPattern(pattern("Flat", "0,0:5,0")));
    const auto path = corner.makeElbowPattern();
    // Four points make three lines for each piece, those of the side first and then those of the
    // top.
    ASSERT_EQ(path.size(), 6U);
    EXPECT_GT(path[0].Vy1, path[2].Vy2);
    EXPECT_LT(path[3].Vx1, path[5].Vx2);
    for (std::size_t i = 0; i < path.size(); ++i) {
        const auto piece = i < 3 ? side : top;
        EXPECT_THAT(corner.points(piece), testing::Contains(IsAt(path[i].Vx1 - corner.middle(piece).x,
                                                                 path[i].Vy1 - corner.middle(piece).y)));
    }
}

TEST_F(BorderTest, makesACornerOnItsScreen) {
    ASSERT_EQ(house::layOut(platform::realPath(folder.path())), QString());
    // The dialog handler is shared by the whole program, so the old one is put back when the test
    // ends. The replacement answers at once with a border set.
    const QScopedValueRollback<std::function<void()>> dialog(fileDialog::windows.fileAccess, [] {
        fileDialog::state.fileDialogResult = shipped("Border Sets/Leaf Border");
    });
    const auto handedOver = [this](std::vector<const char*> touches) {
        TestFinger finger;
        finger.touch("Select Pattern");
        finger.drag({{1400, -200}, {1300, -200}});
        finger.touch("Ghosting");
        finger.takePicture("frmCornerMaker-pieces");
        for (const char* button : touches)
            finger.touch(button);
        // The touches above are only prepared; they are played while the screen is open. The file
        // can be read only after it has closed.
        finger.walk([] { frmCornerMaker().showModal(); });
        return text::split(xmiUtils::getTag(folder.read(R"(supt\auxfiles\tmpTemp.txt)"), 0), ":").size();
    };
    EXPECT_EQ(handedOver({"OK#2"}), 120U);
    EXPECT_EQ(handedOver({"Cancel"}), 0U);
    const ScriptedAnswers answers({"Cancel", "Yes"});
    EXPECT_EQ(handedOver({"OK#1", "OK#1"}), 40U);
}
