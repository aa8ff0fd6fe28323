/*
 * Checks how a band of lines is grouped into sections and how these are then selected, ordered,
 * cut, joined, placed and drawn. Most tests write the band down with sliceOf(), run one operation
 * and compare textOf() with the text expected. That text is rounded to 3 decimals, so a smaller
 * difference shows only in where a "|" falls. Sections are numbered from 1 wherever a number goes
 * in or comes out, and a search that finds none gives -1.
 */
#include "pattern/slices/slice.h"

#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "sliceText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(Slice, makesSectionsOfLinesThatMeet) {
    // The third line begins 0.0001 beyond the end of the second. That is enough to part them,
    // although both places read 2,0 in the text.
    const std::vector<PlotLine> lines{{0, 0, 1, 0}, {1, 0, 2, 0}, {2.0001F, 0, 6, 0}};
    slice band;
    band.createSlice(lines);
    EXPECT_EQ(textOf(band), "0,0 1,0 2,0 | 2,0 6,0");
    // With false, only the lines up to the first gap are taken. The band is filled anew by each
    // call, so nothing of the earlier sections remains.
    band.createSlice(lines, false);
    EXPECT_EQ(textOf(band), "0,0 1,0 2,0");
    band.createSlice({});
    EXPECT_EQ(band.getCount(), 0);
}

TEST(Slice, makesSectionsOfPointsBetweenBreaks) {
    slice band;
    // Both kinds of break end a section. The last place, 4,0, has no partner behind its break and
    // so gives no line and no section, just like the single place further down.
    band.createSliceFromPoints(std::vector<MyPoint>{
        {0, 0}, {1, 0}, {penUp, penUp}, {2, 0}, {3, 0}, {sliceBreak, sliceBreak}, {4, 0}});
    EXPECT_EQ(textOf(band), "0,0 1,0 | 2,0 3,0");
    band.createSliceFromPoints(std::vector<MyPoint>{{1, 1}});
    EXPECT_EQ(band.getCount(), 0);
}

TEST(Slice, regroupsItsLinesIntoSections) {
    // The first two sections meet at 1,0 and become one; the third starts 3 further on and stays
    // apart.
    slice band = sliceOf("0,0 1,0 | 1,0 2,0 | 5,0 6,0");
    band.reSectionize();
    EXPECT_EQ(textOf(band), "0,0 1,0 2,0 | 5,0 6,0");
    slice withGap;
    // One section that holds two lines with a gap between 1,0 and 3,0. Regrouping has to split
    // here, where above it had to merge.
    withGap.add({{{0, 0, 1, 0}, {3, 0, 4, 0}}});
    withGap.reSectionize();
    EXPECT_EQ(textOf(withGap), "0,0 1,0 | 3,0 4,0");
    slice empty;
    empty.reSectionize();
    EXPECT_EQ(empty.getCount(), 0);
}

TEST(Slice, handsOutTheSelectedSections) {
    slice band = sliceOf("0,0 1,0 | 2,0 3,0 | 4,0 5,0");
    EXPECT_EQ(band.getSelections(), "");
    // The band has sections 1 to 3. Numbers 0 and 4 name none of them and must leave no mark,
    // whether set or toggled.
    band.toggleSelection(2);
    band.setSelection(3, true);
    band.setSelection(0, true);
    band.toggleSelection(4);
    EXPECT_EQ(band.getSelections(), "2,3");

    std::vector<PlotLine> table;
    // Only 2 names a section here. The list is an output too: the numbers that were not found are
    // taken out of it.
    std::string list = "9,2,0,-1";
    band.getSelectedData(table, list);
    EXPECT_THAT(table, ElementsAre(PlotLine{2, 0, 3, 0}));
    EXPECT_EQ(list, "2");
    // An empty list asks for the whole band and not for the marked sections 2 and 3. The table
    // keeps what it had, so its one line and the three of the band make 4.
    list.clear();
    band.getSelectedData(table, list);
    EXPECT_EQ(table.size(), 4);

    // With 2 and 3 marked, the toggle marks section 1 as well instead of inverting, which would
    // have left "1". Only when all are marked does it clear them.
    band.toggleAllSelections();
    EXPECT_EQ(band.getSelections(), "1,2,3");
    band.toggleAllSelections();
    EXPECT_EQ(band.getSelections(), "");
}

TEST(Slice, isCopiedFartherDownWithoutItsMarks) {
    slice band = sliceOf("0,0 1,1", {0, 0, 10, 4});
    band.setAllSelections(true);
    // The distance of 3 is added to every y: in the lines, the border and the extents. The marks
    // belong to the original, which keeps its own.
    const slice copy = band.cloneNewSlice(3);
    EXPECT_EQ(textOf(copy), "0,3 1,4");
    EXPECT_EQ(copy.getBorder(), (SliceBox{0, 3, 10, 7}));
    EXPECT_EQ(copy.getPatternExtents(), (SliceBox{0, 3, 1, 4}));
    EXPECT_EQ(copy.getSelections(), "");
    EXPECT_EQ(band.getSelections(), "1");
}

TEST(Slice, sewsTheTopEdgeFirstAndEndsAtTheRight) {
    struct Case {
        const char* name;
        const char* before;
        bool leftToRight, reverseLastSection;
        const char* after;
    };
    // The top edge is the smallest y of the band, here 0. In the first case three sections touch
    // it: the one at 1 leads, the one at 3 follows, the inner one at 4,2 comes next, and the one
    // reaching farthest right, to 6, closes. Which one closes is decided by the farther of its two
    // ends, so 3,0 8,3 goes behind 5,0 6,0.
    const Case cases[] = {
        {"inner sections before the last one", "5,0 6,0 | 4,2 4,3 | 1,0 2,0 | 3,0 4,0", true, true,
         "1,0 2,0 | 3,0 4,0 | 4,2 4,3 | 5,0 6,0"},
        {"the left one stays first, however far it reaches", "1,0 9,0 | 3,0 4,0 | 2,0 3,0 | 7,3 8,3", true,
         true, "1,0 9,0 | 2,0 3,0 | 7,3 8,3 | 3,0 4,0"},
        {"a slanted one is turned to end at the top", "1,0 2,0 | 5,0 4,3 | 3,0 4,0", true, true,
         "1,0 2,0 | 3,0 4,0 | 4,3 5,0"},
        {"a slanted one may reach far by its end", "1,0 2,0 | 3,0 8,3 | 5,0 6,0", true, false,
         "1,0 2,0 | 5,0 6,0 | 3,0 8,3"},
        {"one at the top alone changes nothing", "4,2 4,3 | 1,0 2,0 | 3,2 3,4", true, true,
         "4,2 4,3 | 1,0 2,0 | 3,2 3,4"},
        {"not from left to right", "5,0 6,0 | 1,0 2,0", false, true, "5,0 6,0 | 1,0 2,0"},
        {"nothing", "", true, true, ""},
    };
    for (const Case& c : cases) {
        slice band = sliceOf(c.before);
        band.Optimize(c.leftToRight, true, c.reverseLastSection);
        EXPECT_EQ(textOf(band), c.after) << c.name;
    }
}

TEST(Slice, sortsSectionsByTheirStarts) {
    // Sorted by the y of the start, then by its x. The two sections that start at 1,2 keep the
    // order they came in. Reversing afterwards turns both the order of the sections and the
    // direction of each.
    slice band = sliceOf("5,2 6,9 | 1,2 2,2 | 0,3 0,0 | 1,2 9,9");
    band.reOrderSections();
    EXPECT_EQ(textOf(band), "1,2 2,2 | 1,2 9,9 | 5,2 6,9 | 0,3 0,0");
    band.reverseAll();
    EXPECT_EQ(textOf(band), "0,0 0,3 | 6,9 5,2 | 9,9 1,2 | 2,2 1,2");
}

TEST(Slice, isCutToABox) {
    // The line from 5,1 to 12,1 is cut at the box's side, x = 10. The section at y = 8 lies below
    // the box and drops out, so the extents of the part shrink to y = 1.
    const slice band = sliceOf("0,1 5,1 12,1 | 0,8 9,8", {0, 0, 20, 10});
    const slice part = band.clip({0, 0, 10, 5});
    EXPECT_EQ(textOf(part), "0,1 5,1 10,1");
    EXPECT_EQ(part.getPatternExtents(), (SliceBox{0, 1, 10, 1}));
    EXPECT_EQ(band.getCount(), 2);
}

TEST(Slice, foldsWhatRunsOverItsSidesBackIn) {
    // The box is 10 wide and the cuts lie 0.001 outside it. What runs on from 10.001 to 10.5 comes
    // back 10 to the left, as 0.001 to 0.5, and stands before its section. What lies left of
    // -0.001 comes back at 9 to 9.999, behind its section.
    slice band = sliceOf("9.5,1 10.5,1 | -1,2 1,2");
    band.wrapHorizontal({0, 0, 10, 5});
    EXPECT_EQ(textOf(band), "0.001,1 0.5,1 | 9.5,1 10.001,1 | -0.001,2 1,2 | 9,2 9.999,2");
}

TEST(Slice, joinsSectionsThatNearlyMeet) {
    // The gap of 0.125 closes at its middle, 1.0625, which reads 1.062; both sections stay
    // sections. The gap of 0.25 is too wide and remains.
    slice band = sliceOf("0,0 1,0 | 1.125,0 2,0 | 2.25,0 3,0");
    band.removeSmallGaps();
    EXPECT_EQ(textOf(band), "0,0 1.062,0 | 1.062,0 2,0 | 2.25,0 3,0");
}

TEST(Slice, isPlacedFromItsFirstStitchNearTheTopElseFromItsCorner) {
    const SliceBox border{1, 2, 9, 6};
    struct Case {
        const char* sections;
        bool forceCorner;
        MyPoint point;
    };
    // The border's top is 2. A first stitch 0.0625 below it, or anywhere above it as at y = 1, is
    // the placement point itself; 0.125 below, the border's corner 1,2 takes its place. So it does
    // when forced, or when there is no stitch at all.
    const Case cases[] = {
        {"3,2.0625 4,5", false, {3, 2.0625}},
        {"3,1 4,5", false, {3, 1}},
        {"3,2.125 4,5", false, {1, 2}},
        {"3,2 4,5", true, {1, 2}},
        {"", false, {1, 2}},
    };
    for (const Case& c : cases) {
        slice band = sliceOf(c.sections, border);
        band.setPlacementPoint(c.forceCorner);
        EXPECT_EQ(band.getPlacementPoint(), c.point) << c.sections;
    }
}

TEST(Slice, findsTheSectionUnderAFingerAndLightsItUp) {
    // This makes 100 by 100 pixels for 10 by 10 units, so the place 7,5 is the pixel 70,50.
    platform::Picture picture(15 * 100, 15 * 100);
    picture.setScale({0, 0, 10, 10});
    const slice band = sliceOf("1,1 4,1 | 5,5 9,5");
    // A touch 0.1 beside the line finds section 2, one a whole unit away finds none. Starts and
    // ends reach farther: 0.9 from 5,5 still counts, 1.1 no longer does.
    EXPECT_EQ(band.getHilited(7, 5.1), 2);
    EXPECT_EQ(band.getHilited(7, 6), -1);
    EXPECT_EQ(band.isItSectionStart(picture, 5.9, 5), 2);
    EXPECT_EQ(band.isItSectionStart(picture, 6.1, 5), -1);
    EXPECT_EQ(band.isItSectionEnd(picture, 4, 1.5), 1);

    // There is no third section, so the picture has to stay white. Section 2 then gets a green
    // start, a red end and a line whose middle differs in colour from its rim two pixels off. The
    // pen width must be back at 1 for whatever is drawn next.
    band.plotHighlighted(picture, 3);
    EXPECT_EQ(picture.pixel(70, 50), 0xFFFFFF);
    band.plotHighlighted(picture, 2);
    EXPECT_EQ(picture.pixel(50, 50), plotColours::green);
    EXPECT_EQ(picture.pixel(90, 50), plotColours::red);
    EXPECT_EQ(picture.pixel(70, 50), 0xD9D9D9);
    EXPECT_EQ(picture.pixel(70, 52), 0x00F0FF);
    EXPECT_EQ(picture.drawWidth, 1);
}

}  // namespace
