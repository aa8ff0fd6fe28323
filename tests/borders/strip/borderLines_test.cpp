/*
 * Checks the outline of a border strip and how it answers when its handles are set. The outline
 * has eight points, running along the outer edge and back along the inner one, whereas getPoint
 * and the handles 0 to 3 count outer left, inner left, inner right and outer right. Tests start
 * from a strip 20 long and 4 wide, move handles, and read the outline, the last handle or the
 * message shown.
 */
#include "borders/borderSamples.h"

using testing::ElementsAre;

namespace {

borderLines strip(BorderEdge edge = BorderEdge::top, MyPoint origin = {2, 1}) {
    sewingValues::state = {};
    borderLines made;
    made.setLineSpace(12, 42, edge);
    made.makeDesignBorder(origin, 20, 4);
    return made;
}

}  // namespace

TEST(BorderStrip, hasItsMarginsInsideItsEdges) {
    borderLines lines = strip();
    lines.outerMargin = 0.5;
    lines.innerMargin = 0.25;
    // Outer margins cut in from the outer edge and the ends, inner ones from the inner edge and
    // the corner lines: 2 + 0.5 = 2.5, but 6 - 0.25 = 5.75.
    EXPECT_THAT(lines.getMargins(),
                ElementsAre(IsAt(2.5, 1.5), IsAt(5.75, 1.5), IsAt(18.25, 1.5), IsAt(21.5, 1.5),
                            IsAt(21.5, 4.75), IsAt(18.25, 4.75), IsAt(5.75, 4.75), IsAt(2.5, 4.75)));
    EXPECT_EQ(lines.getAvgMarginAry(), lines.getMargins());
}

TEST(BorderStrip, staysWhereItWasReadWhenAHandleIsSetInPlace) {
    borderLines lines = strip();
    lines.makeDesignBorder({0, 0.6F}, 42, 4);
    lines.toObject(strip(BorderEdge::top, {11, 0.6F}).doString());
    // Puts the handle where it already is. The inner corner must stay at 11 + 4 = 15, with nothing
    // left over from the strip 42 long that was there before reading.
    lines.setBorderPoint({11, 0.6F}, 0, {4, false, false});
    EXPECT_THAT(lines.getBorder()[1], IsAt(15, 0.6));
    EXPECT_THAT(lines.getBorder()[7], IsAt(11, 4.6));
}

TEST(BorderStrip, followsAHandleAtItsWidth) {
    borderLines lines = strip();
    lines.setBorderPoint({30, 6}, 2, {4});
    lines.setBorderPoint({8, 6}, 1, {4});
    EXPECT_THAT(lines.getPoint(0), IsAt(4, 2));
    EXPECT_THAT(lines.getPoint(3), IsAt(34, 2));
    // Handle 4 shifts the left end sideways only: x becomes 5 and 5 + 4 = 9, while the 9 given for
    // y is ignored. It does not count as the last handle either, which remains 1.
    lines.setBorderPoint({5, 9}, 4, {4});
    EXPECT_THAT(lines.getPoint(0), IsAt(5, 2));
    EXPECT_THAT(lines.getPoint(1), IsAt(9, 6));
    EXPECT_EQ(lines.getLastIdx(), 1);
}

TEST(BorderStrip, withBareEndsLiesBetweenItsFourMarks) {
    using Following = borderLines::Following;
    const Following atWidth{.wid = 3, .isBare = true}, free{.wid = 3, .byWid = false, .isBare = true};
    borderLines lines = strip();
    // With bare ends a mark at its width puts its partner straight across, 1.5 + 3 = 4.5. Marks
    // set free of the width move alone, so all four corners stay as marked.
    lines.setBorderPoint({3, 1.5F}, 0, atWidth);
    lines.setBorderPoint({31, 2.3F}, 3, atWidth);
    EXPECT_THAT(lines.getBorder()[7], IsAt(3, 4.5));
    EXPECT_THAT(lines.getBorder()[4], IsAt(31, 5.3));
    lines.setBorderPoint({3.1F, 4.6F}, 1, free);
    lines.setBorderPoint({30.8F, 5.9F}, 2, free);
    const StripPoints& marked = lines.getBorder();
    EXPECT_THAT((std::array{marked[0], marked[7], marked[4], marked[3]}),
                ElementsAre(IsAt(3, 1.5), IsAt(3.1, 4.6), IsAt(30.8, 5.9), IsAt(31, 2.3)));
    lines.setBorderPoint({3, 6}, 1, atWidth);
    EXPECT_THAT(lines.getBorder()[0], IsAt(3, 3));
}

TEST(BorderStrip, refusesPlacesThatLeaveNoStrip) {
    const struct {
        MyPoint place;
        int handle;
        borderLines::Following following;
    } cases[] = {{{3, 9}, 0, {4}}, {{23, 1}, 7, {4, true, false}}, {{6, 9}, 4, {4, false, true}}};
    // Each case gets a fresh strip, so the outline can be compared with an untouched one. In the
    // first, a strip 4 wide from 9 would reach 13, past the line space of 12.
    for (const auto& [place, handle, following] : cases) {
        const ScriptedAnswers told;
        borderLines lines = strip();
        lines.setBorderPoint(place, handle, following);
        EXPECT_EQ(lines.getBorder(), strip().getBorder()) << handle;
        EXPECT_EQ(told.questions.at(0).message, "This placement is not valid, try again.");
    }
}

TEST(BorderStrip, takesASideSeamOnTheBottomEdge) {
    const ScriptedAnswers told;
    borderLines lines = strip(BorderEdge::bottom, {5, 11.4F});
    for (float y = 1; y < 7; y += 0.1F)
        lines.setBorderPoint({5, y}, 4, {4, false, false});
    EXPECT_TRUE(told.questions.empty());
}

TEST(BorderStrip, shiftsAsAWholeInsteadOfOverlapping) {
    const ScriptedAnswers answers({"Yes"});
    borderLines lines = strip();
    // Has to come after strip(), which resets the shared sewing values.
    sewingValues::state.safeAreaWidth = 30;
    lines.setBorderPoint({16, 1}, 0, {4});
    // Moving only the left end would put its inner corner at 20, past the right one at 18. The
    // strip moves on instead, and as 16 + 20 = 36 exceeds the width of 30, its right corner is
    // squeezed to 0.25.
    EXPECT_THAT(lines.getBorder(), ElementsAre(IsAt(16, 1), IsAt(20, 1), IsAt(29.75, 1), IsAt(30, 1),
                                               IsAt(30, 5), IsAt(29.75, 5), IsAt(20, 5), IsAt(16, 5)));
}

TEST(BorderStrip, keepsTheInnerCornerInsideTheOuterOne) {
    borderLines lines = strip();
    lines.setBorderPoint({8, 1}, 0, {4, false, true});
    // The outer corner went past the inner one at x = 6, so the inner one is placed a quarter unit
    // beyond it both ways.
    EXPECT_THAT(lines.getPoint(1), IsAt(8.25, 1.25));
    EXPECT_EQ(lines.getLastIdx(), 1);
}
