/*
 * Drives one row box as a user would: the needle goes to a place in the shared carriage state,
 * then a touch or a SET makes the box read it. Some tests place the box by its two nodes, others
 * set its corners outright, and from there check the repeats that fill it, the safe area cut by
 * the edge points, and what may follow the row. The carriage position and sewing values are
 * global, so the helpers write the position right before each call that uses it. Questions to the
 * user are answered from a script that is set up beforehand.
 */
#include "panto/edgeToEdge/PantoBox2point.h"

#include "carriage/control/carriagePlace.h"
#include "core/program/runMode.h"
#include "geometry/points/sewingValues.h"
#include "pattern/files/Encryption.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>

using Quad = PantoBox2point::Quad;
using Next = PantoBox2point::Next;

namespace {

// Corners run top left, top right, bottom right, bottom left along the box, so a turned box keeps
// its order.
void expectCorners(const Quad& found, const Quad& wanted) {
    for (std::size_t i = 0; i < 4; ++i)
        EXPECT_TRUE(found[i].isEqualTo(wanted[i], 2)) << "corner " << i << ": " << found[i].toString();
}

class RowBox : public testing::Test {
  protected:
    // The sewing values outlive a test and are cleared before the box is set up with them.
    RowBox() {
        sewingValues::state = {};
        box.boxMode = PantoBox2point::TOPTOP;
        box.initBox(3, pattern, 0.9F);
    }
    // Touches the node where it lies at this moment, while the needle stands at the wanted place.
    // The result tells whether the node was taken there.
    bool setNode(int index, MyPoint needle) {
        carriagePlace::state.position = needle;
        return box.placePantoPoint(box.getTouchPoints()[index].place, 1, 3);
    }
    void setEdgePoint(int index, MyPoint needle) {
        carriagePlace::state.position = needle;
        box.setClipLine("SET", index);
    }

    const TemporaryInstallFolder folder;
    const QScopedValueRollback<int> mode{Encryption::state.operatingMode, runMode::simulation};
    // 6 wide, 3 high, and 5 from its start to its end.
    const ExtentsTracker pattern = ExtentsTracker::of({{1, 1}, {0, 0}, {3, 3}, {6, 1}});
    // Declared last, so the install folder and the simulation mode are in place before the box is
    // built and stay until it is gone.
    PantoBox2point box;
};

}  // namespace

TEST_F(RowBox, movesWithTheFirstNodeAndTiltsWithTheSecond) {
    const ScriptedAnswers answers({"OK"});
    EXPECT_FALSE(box.placePantoPoint({20, 0}, 1, 3));
    EXPECT_TRUE(setNode(0, {10, 1}));
    expectCorners(box.getBoxCoords(), {{{10, 1}, {41.9F, 1}, {41.9F, 4}, {10, 4}}});
    // A second node only 1 away from the first is refused, and the placement stays unfinished.
    EXPECT_FALSE(setNode(1, {11, 1})) << "the needle was not moved";
    EXPECT_FALSE(box.placementDone());
    EXPECT_TRUE(setNode(1, {14, 4}));
    // From {10, 1} to {14, 4} is 4 across and 3 down, 5 long. The height of 3 at right angles to
    // that is {-1.8, 2.4}, so the lower corners are {12.2, 6.4} and {8.2, 3.4}.
    expectCorners(box.getBoxCoords(), {{{10, 1}, {14, 4}, {12.2F, 6.4F}, {8.2F, 3.4F}}});
    EXPECT_TRUE(box.placementDone());
}

// Repeats follow each other by the 5 from start to end, not by the width of 6: they begin at 0, 5,
// 10, 15 and 20, and the last reaches to 26, past the box's side at 20.
TEST_F(RowBox, givesEveryRepeatItsWholeWidth) {
    box.setBox({{{0, 3}, {20, 3}, {20, 6}, {0, 6}}});
    const auto repeats = box.populatePanto(3);
    ASSERT_EQ(repeats.size(), 5U);
    expectCorners(repeats.back(), {{{20, 3}, {26, 3}, {26, 6}, {20, 6}}});

    box.boxMode = PantoBox2point::startTop;
    // The pattern's first point lies 1 in from its left side, so the repeat begins at -1 to put
    // that point at 0.
    EXPECT_FLOAT_EQ(box.populatePanto(3).front()[0].x, -1) << "the pattern starts on the box's side";
    box.setBox({{{0, 3}, {3, 3}, {3, 6}, {0, 6}}});
    EXPECT_EQ(box.populatePanto(3).size(), 1U) << "also in a strip that is narrower than one";
    const ScriptedAnswers answers({"OK"});
    box.setBox({{{20, 6}, {0, 6}, {0, 3}, {20, 3}}});
    EXPECT_TRUE(box.populatePanto(3).empty()) << "upside down over the row before";

    const auto stretched = box.populateStretchPanto({{{2, 0}, {42, 0}, {44, 3}, {0, 3}}}, pattern);
    // The last repeat must end exactly on the slanted right side, whatever the number of repeats.
    EXPECT_TRUE(stretched.back()[1].isEqualTo({42, 0}, 2) && stretched.back()[2].isEqualTo({44, 3}, 2));
}

TEST_F(RowBox, cutsTheSafeAreaOnlyAtEdgesWithBothPoints) {
    setEdgePoint(0, {1, 1});
    carriagePlace::state.position = {3, 2};
    // Point 0 moves from {1, 1} to {3, 2}. Alone it makes no edge, so the whole area of 42 by 12
    // remains.
    EXPECT_TRUE(box.moveEdgePoint({1, 1}, 1));
    expectCorners(box.getFabricRegion("qlt"), {{{0, 0}, {42, 0}, {42, 12}, {0, 12}}});
    setEdgePoint(1, {23, 2});
    setEdgePoint(3, {4, 7});
    // The left edge runs through {3, 2} and {4, 7}, 1 across for 5 down, and so meets the bottom
    // at x = 3 + 10 / 5 = 5. Point 2 is not set, which leaves the right and bottom sides alone.
    expectCorners(box.getFabricRegion("qlt"), {{{3, 2}, {42, 2}, {42, 12}, {5, 12}}});
    // With this code the left edge is not used, though both its points are set.
    expectCorners(box.getFabricRegion("qt"), {{{0, 2}, {42, 2}, {42, 12}, {0, 12}}});
}

TEST_F(RowBox, tellsWhatFollowsARow) {
    box.setBox({{{2, 3}, {40, 3}, {40, 6}, {2, 6}}});
    setEdgePoint(2, {40, 8});
    setEdgePoint(3, {2, 8});
    struct Case {
        float spacing;
        const char* code;
        Next next;
    };
    // The box ends at 6 and the bottom edge lies at 8. For "qb" a spacing of 1.8 starts the next
    // row at 7.8, still above the edge, while 2 starts it on the edge and counts as the bottom.
    // For "qt" the answer changes already between 1.25 and 1.5.
    for (const auto& [spacing, code, next] :
         {Case{1.25F, "qt", Next::newRow}, Case{1.5F, "qt", Next::moveFabric}, Case{1.8F, "qb", Next::newRow},
          Case{2, "qb", Next::atBottom}, Case{2.5F, "qb", Next::atBottom},
          Case{2.5F, "qrb", Next::quiltDone}})
        EXPECT_EQ(box.isNextBoxInBounds(spacing, code), next) << code << " " << spacing;
    // The edge now falls from 8 on the right to 9 on the left, so a row that starts at 8.5 still
    // has fabric there.
    setEdgePoint(3, {2, 9});
    EXPECT_EQ(box.isNextBoxInBounds(2.5F, "qrb"), Next::newRow) << "on the left there is still a wedge";
}

TEST_F(RowBox, goesOnOutsideTheSafeAreaOnlyWhenToldToIgnoreThat) {
    setEdgePoint(1, {40, 1});
    setEdgePoint(2, {40, 11.8F});
    setEdgePoint(3, {2, 11.8F});
    struct Case {
        const char* code;
        float boxTop, spacing;
        MyPoint rowEnd;
        bool isWarned;
    };
    // A box from 8.5 to 11.5 fits within 12, but not with a spacing of 1 below it, unless the code
    // has a bottom edge. Stitches are judged apart from the box: 12.5 is too low for "qb" but not
    // for "qrb", and 43 is too far right for "ql" but not for "qr".
    const Case cases[] = {{"qt", 8.5F, 0, {40, 9}, false},      {"qt", 8.5F, 1, {40, 9}, true},
                          {"qb", 8.5F, 1, {40, 9}, false},      {"qb", 8.5F, 1, {39, 12.5F}, true},
                          {"qrb", 8.5F, 1, {39, 12.5F}, false}, {"ql", 3, 0, {43, 4}, true},
                          {"qr", 3, 0, {43, 4}, false},         {"qr", 3, 0, {-0.5F, 4}, true}};
    for (const auto& [code, top, spacing, rowEnd, isWarned] : cases) {
        box.setBox({{{2, top}, {40, top}, {40, top + 3}, {2, top + 3}}});
        const std::vector<MyPoint> row{{3, top}, breakPoint, rowEnd};
        for (const char* answer : {"Yes", "Ignore"}) {
            const ScriptedAnswers answers({answer});
            // The string_view makes this compare the text of the answer and not two pointers.
            EXPECT_EQ(box.outOfSafeArea(spacing, code, row), isWarned && answer == std::string_view("Yes"))
                << code << " " << rowEnd.toString();
            EXPECT_EQ(answers.questions.size(), isWarned ? 1U : 0U) << code << " " << rowEnd.toString();
        }
    }
}
