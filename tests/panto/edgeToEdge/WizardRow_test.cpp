/*
 * Takes a row through its whole preparation, from reading the pattern and placing repeats in a box
 * to the stitches and marks, and checks where the mark for the row's end is put.
 */
#include "panto/edgeToEdge/WizardRow.h"

#include "panto/designs.h"

TEST_F(PantoTest, marksWhereARowGoesOnUnlessItsLastStitchShowsThat) {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>");
    Points waveWithALeaf = wave;
    // The leaf is sewn after the wave, so the row's last stitch is on a leaf and not where the
    // next repeat would join.
    waveWithALeaf.insert(waveWithALeaf.end(), {breakPoint, {3, 0}, {4, 0}});
    const struct {
        Points pattern;
        MyPoint mark;
    } cases[] = {
        {wave, breakPoint}, {waveWithALeaf, {25, 3}}, {{{2, 0}, {4, 2}, {2, 4}, {0, 2}, {2, 0}}, {29, 1}}};
    const auto show = [](std::string_view, int) {};
    for (const auto& [pattern, mark] : cases) {
        WizardRow row;
        row.positionCode = "ql";
        EXPECT_TRUE(row.readPattern(folder.add(R"(Patterns\a.kpf)", patternFile(pattern)), show));
        // The patterns are 4 high, so this keeps them at their own size.
        row.setPatternHeight(4);
        row.box.setBox({{{1, 1}, {30, 1}, {30, 5}, {1, 5}}});
        row.placeRepeats();
        EXPECT_TRUE(row.prepareRowStitches(show));
        const bool isMarked = row.planRowMarks().pendingMarks.front() == WizardRow::Mark::end;
        const MyPoint found = isMarked ? row.placeOf(WizardRow::Mark::end) : breakPoint;
        EXPECT_TRUE(found.isEqualTo(mark, 2)) << found.toString();
    }
}
