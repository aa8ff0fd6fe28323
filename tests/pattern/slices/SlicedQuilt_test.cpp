/*
 * Tests a quilt that is cut into bands, each a slice with a border of its own, numbered from 1.
 * The tests build a quilt from bands written as text, run one operation over the whole and compare
 * the text of each band. In these texts a slash marks a gap within a section and an upright bar
 * separates sections. Empty bands are a case of their own: they keep their place in the numbering
 * but are passed over when something to sew is looked for.
 */
#include "pattern/slices/SlicedQuilt.h"

#include "pattern/files/nativeText.h"
#include "sliceText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

SlicedQuilt quiltOf(const SliceBox& border, const std::vector<slice>& bands) {
    SlicedQuilt quilt;
    quilt.init(border);
    for (const slice& band : bands)
        quilt.addSliceObject(band);
    return quilt;
}

std::vector<std::string> textsOf(SlicedQuilt& quilt) {
    std::vector<std::string> texts;
    for (int i = 1; i <= quilt.getCount(); ++i)
        texts.push_back(textOf(*quilt.getSlice(i)));
    return texts;
}

TEST(SlicedQuilt, knowsWhichBandsHaveSomethingToSew) {
    SlicedQuilt quilt;
    quilt.init({0, 0, 10, 40});
    quilt.addSlice({}, {0, 0, 10, 10});
    quilt.addSlice(std::vector<PlotLine>{{1, 12, 2, 12}, {2, 12, 3, 12}}, {0, 10, 10, 20});
    quilt.addEmptySlice({0, 20, 10, 25});
    quilt.addSlice(std::vector<PlotLine>{{1, 32, 2, 32}}, {0, 30, 10, 35});
    quilt.addEmptySlice({0, 35, 10, 40});
    EXPECT_EQ(quilt.getFirstPopulatedSliceIndex(), 2);
    EXPECT_EQ(quilt.getLastPopulatedSliceIndex(), 4);
    // From the end of band 2 at 20 to the start of band 4 at 30, passing over the empty band
    // between them. After the last filled band, and for a number that doesn't exist, the answer is
    // 0.
    EXPECT_EQ(quilt.getNextBlockSpacing(2), 10);
    EXPECT_EQ(quilt.getNextBlockSpacing(4), 0);
    EXPECT_EQ(quilt.getNextBlockSpacing(0), 0);
    // The height 20 belongs to the borders of bands 2 and 3, and the first one is found. Between
    // 25 and 30 there is no band at all.
    EXPECT_EQ(quilt.IsItMySlice(5, 20), 2);
    EXPECT_EQ(quilt.IsItMySlice(5, 27), -1);
    EXPECT_EQ(quilt.getSegmentCount(), 3);

    std::vector<PlotLine> table;
    // With false the lines are added to the table, with true the table is emptied first, even when
    // the band asked for doesn't exist.
    quilt.getSliceData(table, 2, false);
    quilt.getSliceData(table, 4, false);
    EXPECT_EQ(table.size(), 3);
    quilt.getSliceData(table, 4, true);
    EXPECT_THAT(table, ElementsAre(PlotLine{1, 32, 2, 32}));
    quilt.getSliceData(table, 6, true);
    EXPECT_TRUE(table.empty());

    // The higher number goes first, since removing a band moves the later ones up. The last call
    // names a band that is no longer there and does nothing.
    quilt.removeSlice(4);
    quilt.removeSlice(2);
    quilt.removeSlice(4);
    EXPECT_EQ(quilt.getCount(), 3);
    EXPECT_EQ(quilt.getFirstPopulatedSliceIndex(), -1);
    EXPECT_EQ(quilt.getLastPopulatedSliceIndex(), -1);
    EXPECT_EQ(quilt.getSlice(4), nullptr);
}

TEST(SlicedQuilt, isClippedAtItsBordersWithoutLeavingEmptyBandsBehind) {
    // A band whose lines have all been cut away. Unlike one made empty on purpose, it has to go
    // when the quilt is clipped.
    slice alreadyCutAway = sliceOf("1,1 2,1").clip({50, 50, 60, 60});
    alreadyCutAway.envelopePattern();
    SlicedQuilt quilt = quiltOf({0, 0, 10, 10}, {
                                                    sliceOf("1,1 10.0004,1", {0, 0, 10, 2}),
                                                    sliceOf("1,12 9,12", {0, 11, 10, 13}),
                                                    slice::createEmptySlice({0, 2, 10, 4}),
                                                    alreadyCutAway,
                                                    sliceOf("8,5 12,5 12,6 8,6", {0, 4, 10, 7}),
                                                });
    quilt.clipAtBorders();
    // Five bands become three: the one below the border and the one cut away before are gone.
    // Lines are cut at 10.001, so the end at 10.0004 still fits and its band keeps its border. The
    // band that is really cut gets a new border drawn round what is left of it.
    EXPECT_THAT(textsOf(quilt), ElementsAre("1,1 10,1", "", "8,5 10.001,5 / 10.001,6 8,6"));
    EXPECT_EQ(quilt.getSlice(1)->getBorder(), (SliceBox{0, 0, 10, 2}));
    EXPECT_EQ(quilt.getSlice(3)->getBorder(), (SliceBox{8, 5, 10.001, 6}));
}

TEST(SlicedQuilt, wrapsBandsFromTheBottomToTheTopAndBack) {
    SlicedQuilt quilt = quiltOf({0, 0, 10, 50}, {
                                                    sliceOf("1,49 1,51", {0, 49, 10, 51}),
                                                    sliceOf("2,49 2,50.05", {0, 49, 10, 50.05}),
                                                    sliceOf("3,-2 3,1", {0, -2, 10, 1}),
                                                    slice::createEmptySlice({0, 49, 10, 60}),
                                                });
    quilt.verticallyWrap();
    // The quilt is 50 high. The first band reaches 51, so a copy 50 higher is added at the end,
    // holding just the part that falls inside. The third starts at -2 and gets a copy 50 lower,
    // from 48 to the bottom. Sticking out by 0.05 is too little for a copy, and an empty band gets
    // none. The bands themselves aren't cut.
    EXPECT_THAT(textsOf(quilt),
                ElementsAre("1,49 1,51", "2,49 2,50.05", "3,-2 3,1", "", "1,0.001 1,1", "3,48 3,50.001"));
    EXPECT_EQ(quilt.getSlice(5)->getBorder(), (SliceBox{1, 0.001, 1, 1}));
}

TEST(SlicedQuilt, takesOverAnotherOneButForTheLastOfAGroup) {
    const slice band = sliceOf("0,0 1,0");
    const SlicedQuilt three = quiltOf({0, 0, 5, 5}, {band, band, band});
    SlicedQuilt quilt = quiltOf({}, {band});
    quilt.setMe(three, true);
    EXPECT_EQ(quilt.getCount(), 2);
    EXPECT_EQ(quilt.getBorder(), three.getBorder());
    quilt.setMe(three, false);
    EXPECT_EQ(quilt.getCount(), 3);
    // The last band is left out only if another one remains, so a quilt of one band is taken over
    // whole.
    quilt.setMe(quiltOf({}, {band}), true);
    EXPECT_EQ(quilt.getCount(), 1);
}

TEST(SlicedQuilt, ordersEachBandAndPlacesIt) {
    SlicedQuilt quilt = quiltOf({0, 0, 10, 10}, {sliceOf("5,0 6,0 | 1,0 2,0", {0, 0, 10, 5})});
    quilt.Optimize(true, true, false, true);
    EXPECT_THAT(textsOf(quilt), ElementsAre("1,0 2,0 | 5,0 6,0"));
    // The placement point is where sewing starts after the sections have been sorted, so it is 1,0
    // and not the 5,0 that came first before.
    EXPECT_EQ(quilt.getSlice(1)->getPlacementPoint(), (MyPoint{1, 0}));
}

TEST(SlicedQuilt, writesItsLinesAboutItsMiddleIntoAPatternFile) {
    const SlicedQuilt quilt = quiltOf({0, 0, 60, 40}, {sliceOf("30,20 0,0"), sliceOf("1.5,1 2,2")});
    std::string file;
    nativeText::Writer writer(file, nativeText::patternFormat, 2, nativeText::Quotes::everywhere);
    quilt.writeSegmentToKPFfile(writer);
    const auto segments = nativeText::read(file, nativeText::patternFormat).segments;
    ASSERT_EQ(segments.size(), 2U);
    // The file holds hundredths measured from the middle of the quilt's border, here 30,20, and
    // not from the middle of the lines. So 0,0 becomes -3000,-2000, and 1.5,1 in the next segment
    // becomes -2850,-1900.
    EXPECT_EQ(segments[0].toStringNew(), "0,0,-3000,-2000,0,0,0,0,0");
    EXPECT_EQ(segments[1].toStringNew(), "-2850,-1900,-2800,-1800,0,0,0,0,0");
}

}  // namespace
