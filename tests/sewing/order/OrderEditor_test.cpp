/*
 * Checks the changing of the order and direction in which lines are sewn, from the editor alone up
 * to the whole screen. Lines become numbered rows; a tap is first resolved to what lies at its
 * place and then carried out on the table. The history keeps the steps for undo, redo and resuming
 * after a crash. In the expected indexes a minus sign means a turned line and 0 a line that joins
 * two sections. The last tests play queued touches on the screen, which starts with walk.
 */
#include "sewing/order/OrderEditor.h"

#include "pattern/segmentStore.h"
#include "sewing/order/screen/frmOptimize.h"
#include "sewing/order/screen/optimize.h"
#include "sewing/order/segmentRows.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"

#include <gmock/gmock.h>
#include <random>

using namespace sewingOrder;
using testing::ElementsAre;

namespace {

// Numbers start at 1, because the sign of an index shows the direction and 0 is taken by the
// joins.
std::vector<Row> rowsOf(const std::vector<PlotLine>& lines) {
    std::vector<Row> rows;
    for (const PlotLine& line : lines)
        rows.push_back(Row::of(line, static_cast<int>(rows.size()) + 1));
    return rows;
}

std::vector<float> indexesOf(const OrderTable& table) {
    std::vector<float> indexes;
    for (const Row& row : table.rows())
        indexes.push_back(row.index);
    return indexes;
}

// Copies only the line part of the rows, so comparisons leave out the indexes.
std::vector<PlotLine> linesOf(const OrderTable& table) {
    return {table.rows().begin(), table.rows().end()};
}

std::vector<std::string> textsOf(std::span<const Segment> segments) {
    std::vector<std::string> texts;
    for (const Segment& segment : segments)
        texts.push_back(segment.toStringNew());
    return texts;
}

Segment segmentOf(std::string_view text) {
    Segment segment;
    segment.toObject(text);
    return segment;
}

// No two of these touch, so each line is a section of its own, with a trim before the next.
const std::vector<PlotLine> looseLines{{0, 0, 10, 0}, {0, 5, 10, 5}, {0, 10, 10, 10}};

class SewingOrder : public testing::Test {
  protected:
    // Replaces the editor of an earlier call, so references to that one are no longer valid.
    // Beginning the history is also the point where an interrupted session can be taken up again.
    OrderEditor& open(const std::vector<PlotLine>& lines) {
        opened.emplace(rowsOf(lines)).history.begin();
        return *opened;
    }
    // Finds what lies within 0.4 of the place and acts on it, so a tap 0.25 beside a line still
    // counts.
    void tap(MyPoint place) { opened->optFlatAction(opened->optWhoAmI(place, 0.4)); }

    platform::JumpingClock clock;
    TemporaryInstallFolder folder;
    std::optional<OrderEditor> opened;
};

}  // namespace

TEST_F(SewingOrder, aTapDoesWhatItsPlaceStandsFor) {
    struct Case {
        const char* what;
        bool isSingle;
        MyPoint place;
        std::vector<float> indexes;
        int current;
    };
    const Case cases[] = {
        {"start", false, {0, 10}, {3, 2, 1}, 1},    {"number", false, {2, 5.3F}, {2, 1, 3}, 1},
        {"line", false, {7, 5}, {1, -2, 3}, 0},     {"beside the line", false, {7, 5.25F}, {1, -2, 3}, 0},
        {"end", false, {10, 5}, {1, -2, 3}, 0},     {"trim", false, {5, 7.5F}, {1, 2, 0, 3}, 0},
        {"nothing", false, {20, 20}, {1, 2, 3}, 0}, {"own line", true, {7, 0}, {-1, 2, 3}, 0},
        {"other line", true, {7, 5}, {2, 1, 3}, 1}, {"own end", true, {10, 0}, {-1, 2, 3}, 1},
        {"other end", true, {10, 10}, {3, 2, 1}, 1}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        OrderEditor& editor = open(looseLines);
        editor.currentSectionOnly = c.isSingle;
        tap(c.place);
        EXPECT_EQ(indexesOf(editor.table), c.indexes);
        EXPECT_EQ(editor.current(), c.current);
        // Undo and redo must bring back the current section as well as the rows.
        editor.undo();
        EXPECT_EQ(editor.current(), 0);
        editor.redo();
        EXPECT_EQ(editor.current(), c.current);
    }
}

TEST_F(SewingOrder, theSectionTappedNextIsSewnNextAlsoAfterTwoHaveMerged) {
    const OrderEditor& editor = open({{0, 0, 10, 0}, {0, 5, 10, 5}, {10, 0, 20, 0}, {0, 9, 10, 9}});
    for (const MyPoint number : {MyPoint{2, 0}, {12, 0}, {2, 9}})
        tap(number);
    EXPECT_THAT(indexesOf(editor.table), ElementsAre(1, 3, 4, 2));
}

TEST_F(SewingOrder, autoReverseShortensTheJumps) {
    OrderEditor& editor = open({{10, 0, 0, 0}, {20, 0, 11, 0}, {21, 0, 30, 0}, {31, 1, 31, -1}});
    editor.autoReverse();
    EXPECT_THAT(indexesOf(editor.table), ElementsAre(-1, -2, 3, -4));

    // These lines already run to and fro with jumps of 1, so turning them would gain nothing.
    open({{0, 0, 8, 0}, {8, 1, 0, 1}, {0, 2, 8, 2}}).autoReverse();
    EXPECT_THAT(indexesOf(opened->table), ElementsAre(1, 2, 3)) << "turned for nothing";
}

TEST_F(SewingOrder, aRemovedTrimBecomesALineAndMovesNoOther) {
    const std::vector<PlotLine> lines{{0, 0, 8, 0}, {8, 0.125F, 0, 0.125F, 7}};
    open(lines).removeAll();
    // The join bridges the gap from (8, 0) to (8, 0.125) and takes the 7 from the line it leads
    // to.
    EXPECT_EQ(linesOf(opened->table), (std::vector<PlotLine>{lines[0], {8, 0, 8, 0.125F, 7}, lines[1]}));

    const ScriptedAnswers answers;
    // One section is left after the first call, so there is no trim to remove, and the user is
    // told so.
    opened->removeAll();
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(answers.questions[0].message, testing::HasSubstr("at least 2 sections"));
}

TEST_F(SewingOrder, losesNoLineAndUndoesEveryStepExactly) {
    // The fixed seed makes the same steps come in every run.
    std::mt19937 random(3);
    const auto any = [&](int count) { return static_cast<int>(random() % count); };
    std::vector<PlotLine> lines;
    // Only 36 different points are possible, so many lines touch or have no length. Sevenths have
    // no exact binary form, so any rounding along the way would show.
    for (int i = 0; i < 200; ++i)
        lines.push_back({any(6) / 7.0F, any(6) / 7.0F, any(6) / 7.0F, any(6) / 7.0F});
    OrderEditor& editor = open(lines);
    std::vector<std::vector<PlotLine>> states{linesOf(editor.table)};
    for (int step = 0; step < 90; ++step) {
        // The section number ends at the last but one, as any(n) gives 0 to n - 1.
        editor.optFlatAction({static_cast<Hit::Kind>(any(6)), any(editor.table.sectionCount() - 1)});
        states.push_back(linesOf(editor.table));
    }
    std::vector<int> numbers;
    // Joins come and go and are left out; of the real lines each number must still be there
    // exactly once.
    for (const Row& row : editor.table.rows())
        if (!row.isJoin()) numbers.push_back(row.number());
    std::ranges::sort(numbers);
    EXPECT_EQ(std::ranges::adjacent_find(numbers), numbers.end());
    EXPECT_EQ(numbers.size(), lines.size());

    // Goes back to the beginning and compares before each redo, so the untouched state is checked
    // too.
    editor.reset();
    for (const auto& state : states) {
        ASSERT_EQ(linesOf(editor.table), state);
        editor.redo();
    }
}

TEST_F(SewingOrder, isResumedAfterACrashForTheSamePatternOnly) {
    // These values need the full precision of a float, so a resumed session matches only if
    // nothing was rounded.
    const std::vector<PlotLine> lines{{0, 0, 1.0000001F, 0}, {1, 0, 2, 1.0F / 3}};
    // The history is not ended here, which is what makes it look like a crash to the next open.
    const auto crash = [&] {
        open(lines).reverseAll();
        clock.advance(1000);
        return linesOf(opened->table);
    };
    const auto reversed = crash();
    const ScriptedAnswers answers({"Yes"});
    EXPECT_EQ(linesOf(open(lines).table), reversed);
    // The steps from before the crash can still be undone after resuming.
    opened->undo();
    EXPECT_EQ(linesOf(opened->table), lines);

    // An ended history is not offered again, so the crash that follows opens without a question.
    // Another pattern then gets its own lines, and the count stays at 1.
    opened->history.end();
    crash();
    EXPECT_EQ(linesOf(open(looseLines).table), looseLines);
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST_F(SewingOrder, givesTheDesignerItsVerySegmentsBack) {
    const std::vector design{segmentOf("0,0,400,400,220,0,400,180,1"),
                             segmentOf("400,400,400,900,0,0,0,0,0"),
                             segmentOf("400,900,400,950,0,0,0,0,0"),
                             segmentOf("0,0,0,200,100,100,100,100,2"),
                             segmentOf("0,200,-300,200,0,0,0,0,0"),
                             segmentOf("5,5,5,5,0,0,0,0,0"),
                             segmentOf("7,7,9,9,1,2,3,4,3")};
    OrderTable table(rowsOfSegments(design));
    // Without a change the segments must come back exactly, curves included.
    EXPECT_EQ(textsOf(segmentsInOrder(design, table)), textsOf(design));
    table.optReverseAll();
    // The first segment is now the last and turned: its ends change places, and so do the two
    // pairs after them.
    EXPECT_EQ(segmentsInOrder(design, table).back().toStringNew(), "400,400,0,0,400,180,220,0,1");
    table.closeBreaks({true, false, false, false});
    // The new segment leads from (7, 7), where the turned first one ends, to (5, 5), where the
    // next begins.
    EXPECT_EQ(segmentsInOrder(design, table)[1].toStringNew(), "7,7,5,5,0,0,0,0,0");
}

TEST_F(SewingOrder, joinsTheDesignersLayerWhenItIsDone) {
    house::layOut(platform::realPath(folder.path()));
    ArrayHandler::setTopLayer(
        std::vector{segmentOf("0,0,100,0,0,0,0,0,0"), segmentOf("200,0,300,0,0,0,0,0,0")});
    // Cancel comes first because it must leave the two segments alone; Done then adds the join as
    // a third.
    for (const bool isDone : {false, true}) {
        TestFinger finger;
        finger.touch("Remove All Trims");
        finger.touch(isDone ? "Done" : "Cancel");
        finger.walk([isDone] { EXPECT_EQ(optimizeLayer(), isDone); });
        EXPECT_EQ(ArrayHandler::topLayer().size(), isDone ? 3U : 2U);
    }
    // The layer store is shared, so it is emptied for later tests.
    ArrayHandler::resetPattern();
}

TEST_F(SewingOrder, aStoppedAnimationClosesNoBreak) {
    house::layOut(platform::realPath(folder.path()));
    const ScriptedAnswers answers({"Yes", "Yes"});
    TestFinger finger;
    finger.touch("Check for Breaks");
    finger.touch("Animate");
    // Waits until a question has come up, so that Stop falls into the running animation.
    finger.when([&] { return !answers.questions.empty(); });
    finger.takePicture("frmOptimize-animation");
    finger.touch("Stop");
    finger.touch("Show");
    finger.touch("Show All Numbers");
    finger.takePicture("frmOptimize-single");
    finger.touch("Done");
    // Done returns the lines, and these must be the original three without any join.
    finger.walk([] { EXPECT_EQ(optimizeLines(looseLines), looseLines); });
}

TEST_F(SewingOrder, closingDuringTheAnimationCancels) {
    house::layOut(platform::realPath(folder.path()));
    TestFinger finger;
    finger.touch("Reverse All");
    finger.touch("Animate");
    finger.expectText("Showing the order of sewing");
    finger.then([] { Form::findLoaded("frmOptimize")->close(); });
    // The touches go on only once the form is really gone.
    finger.when([] { return !Form::findLoaded("frmOptimize"); });
    // Closing gives no lines at all, although Reverse All had already changed the order.
    finger.walk([] { EXPECT_EQ(optimizeLines(looseLines), std::nullopt); });
}
