/*
 * Checks that the settings of the gaps between parts follow their gaps through refitting,
 * reversal, selection and copying. Most tests number the gaps by their left cut, so a result shows
 * at once which gap each setting came from.
 */
#include "borders/borderSamples.h"

using testing::ElementsAre;

namespace {

/// Each gap has its number from 1 as its left cut.
GapManager numbered(std::string_view parts) {
    GapManager gaps;
    gaps.initGaps(parts);
    for (int i = 0; i < gaps.count(); ++i) {
        gaps.selectGaps(i, false);
        gaps.updateSelected([i](GapBlock& gap) { gap.truncation.left = i + 1; });
        // Clears the selection, or the next round would also overwrite the gaps already numbered.
        gaps.selectNone();
    }
    return gaps;
}

std::vector<int> cuts(const GapManager& gaps, BorderSide side = BorderSide::left) {
    std::vector<int> all;
    for (int i = 0; i < gaps.count(); ++i)
        all.push_back(gaps.gap(i).truncation[side]);
    return all;
}

}  // namespace

TEST(BorderGaps, keepTheirSettingsWhenFillsAreAdded) {
    GapManager gaps = numbered("CFFMFFC");
    gaps.fitTo("CFfFMFFFc");
    // Each run of fills grows by one, and its new gap, with cut 0, comes before the last fill.
    // Gaps beside corners and the middle keep their numbers, and small letters count like
    // capitals.
    EXPECT_THAT(cuts(gaps), ElementsAre(1, 2, 3, 0, 4, 5, 6, 0, 7, 8));
}

TEST(BorderGaps, stayReversedThroughLaterChanges) {
    GapManager gaps = numbered("CFFC");
    gaps.reverseGaps();
    gaps.preserveGaps("CFFC");
    EXPECT_THAT(cuts(gaps, BorderSide::right), ElementsAre(5, 4, 3, 2, 1));
    EXPECT_EQ(gaps.gap(0).doString(), "EC,OPEN,0,5,20,20");
}

TEST(BorderGaps, areSelectedByGroupsAndEndsAlone) {
    const ScriptedAnswers answers({"Cancel", "OK"});
    GapManager gaps = numbered("CFFFC");
    // Selects the group of inner gaps, 1 to 4. Adding end gap 5 raises a question: Cancel keeps
    // the group, OK leaves the end alone.
    gaps.selectGaps(4, true);
    EXPECT_EQ(gaps.getSelectedIdx(), 1);
    gaps.selectGaps(5, false);
    EXPECT_EQ(gaps.getSelectedIdx(), 1);
    gaps.selectGaps(5, false);
    EXPECT_EQ(gaps.getSelectedIdx(), 5);
}

TEST(BorderGaps, repeatWhatWasCopied) {
    GapManager gaps = numbered("FFFFFFFF");
    for (const int gap : {1, 3})
        gaps.selectGaps(gap, false);
    gaps.copyGaps();
    // Choosing 1 and 3 again deselects them, so pasting covers 4 to 7. The copied run is 2, a
    // hole, 4, hence 2, untouched, 4, 2. The reverse paste counts back from gap 7 and swaps left
    // with right.
    for (const int gap : {1, 3, 4, 5, 6, 7})
        gaps.selectGaps(gap, false);
    gaps.paste();
    EXPECT_THAT(cuts(gaps), ElementsAre(1, 2, 3, 4, 2, 6, 4, 2, 9));
    gaps.pasteReverse();
    EXPECT_THAT(cuts(gaps, BorderSide::right), ElementsAre(0, 0, 0, 0, 2, 4, 0, 2, 0));
}

TEST(BorderGaps, curveOnAsTheirPatternsRun) {
    GapBlock gap;
    ASSERT_TRUE(gap.toObject("FF,SPLINE,0,0,25,25"));
    const auto curve = gap.plotGap({{{0, 0}, {0, 1}}, {{2, 0}, {2, 1}}}, 4);
    ASSERT_EQ(curve.size(), 51U);
    // The handles are 25 percent of 4, so 1 long, and carry on upwards from both patterns.
    // Halfway, the curve reaches three quarters of that.
    EXPECT_THAT(curve[25], IsAt(1, -0.75));
    EXPECT_TRUE(gap.plotGap({SewAlignment().getPoints(), {{2, 0}, {2, 1}}}, 4).empty());
}
