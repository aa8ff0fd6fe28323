/*
 * Tests the store that holds a design as a top layer being edited, a bottom layer behind it and a
 * count of mirrored copies. The store is one global state, so the fixture starts from an empty
 * designer and registers itself as the view, which lets it count redraws and notice what is
 * forgotten. Most tests fill both layers with short lines, call one operation and compare the
 * layers by the x of each start. Messages and questions to the user go to the scripted answers.
 */
#include "pattern/segmentStore.h"

#include "pattern/files/designs.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

using namespace ArrayHandler;
using testing::ElementsAre;

namespace {

class SegmentStoreTest : public testing::Test, protected DesignView {
  protected:
    // The members are built before this body runs, so the view is set after the designer has been
    // prepared.
    SegmentStoreTest() { state.view = this; }

    void redrawPattern() override { ++redraws; }
    void refreshBackground() override { ++backgrounds; }
    void endBoxMode() override {}
    void forgetFileName() override { hasFileName = false; }
    void showFileName(const std::string&) override { hasFileName = true; }
    void forgetTemplate() override { hasTemplate = false; }

    // Each segment is known by the x at which it starts.
    static void fill(std::initializer_list<float> top, std::initializer_list<float> bottom = {}) {
        std::vector<Segment> segments;
        for (const float x : top)
            segments.push_back(designs::line(x, 0, x + 1, 0));
        // The top layer is selected throughout and the bottom layer isn't, so that a test can see
        // whether an operation carries the selection over or removes it.
        setTopLayer(segments);
        for (Segment& segment : topLayer())
            segment.selectSeg();
        state.bottomCount = 0;
        for (const float x : bottom)
            state.bottomLayer[state.bottomCount++] = designs::line(x, 0, x + 1, 0);
    }
    static std::vector<float> startsOf(std::span<const Segment> segments) {
        std::vector<float> starts;
        for (const Segment& segment : segments)
            starts.push_back(segment.Vx1);
        return starts;
    }
    static std::vector<float> top() { return startsOf(topLayer()); }
    static std::vector<float> bottom() { return startsOf(state.bottomLayer.first(state.bottomCount)); }
    static bool isSelected(const Segment& segment) { return segment.SegSelected(); }

    designs::EmptyDesigner designer;
    ScriptedAnswers answers;
    int redraws = 0, backgrounds = 0;
    bool hasFileName = true, hasTemplate = true;
};

// The count stops at 0 when more is taken away than there is, and it must stay below 500000. An
// addition that would reach the limit is refused as a whole, with one message, and the old count
// stays. The redo mark is the index of the last segment, one less than the count.
TEST_F(SegmentStoreTest, theCountStaysWithinItsLimits) {
    fill({1, 2, 3});
    addSegmentCount(-5);
    EXPECT_EQ(state.segmentCount, 0);
    addSegmentCount(499'999);
    EXPECT_TRUE(answers.questions.empty());
    addSegmentCount(1);
    EXPECT_EQ(state.segmentCount, 499'999);
    EXPECT_EQ(state.redoMark, 499'998);
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(answers.questions[0].title, "Pattern Size Over Limit");
    EXPECT_EQ(answers.questions[0].message, "The number of segments in your pattern is over 500000");
}

// Undoing only lowers the count and leaves the segments in the buffer, where redoing finds them
// again up to the mark.
TEST_F(SegmentStoreTest, sketchingCanBeTakenBackStepByStep) {
    undoSegment();
    EXPECT_EQ(redraws, 0);
    fill({1, 2, 3});
    undoSegment();
    undoSegment();
    EXPECT_THAT(top(), ElementsAre(1));
    redoSegment();
    redoSegment();
    redoSegment();
    EXPECT_THAT(top(), ElementsAre(1, 2, 3));
    // Two steps back and two forward. The undo on an empty layer and the third redo change nothing
    // and so draw nothing.
    EXPECT_EQ(redraws, 4);

    fill({5});
    undoSegment();
    redoSegment();
    EXPECT_THAT(top(), ElementsAre(5)) << "also the only one";
    // Adding 0 doesn't keep the count but clears the layer, together with what could be redone.
    addSegmentCount(0);
    redoSegment();
    EXPECT_THAT(top(), ElementsAre()) << "what was cleared stays away";
}

// An edit reads from the active buffer, writes into the spare one and then exchanges them with the
// new count. Going round twice shows that each buffer can take either part: 1, 2, 3 becomes 2, 3
// and then 3.
TEST_F(SegmentStoreTest, anEditBuildsTheNewLayerInTheSpareBuffer) {
    fill({1, 2, 3});
    for (const int kept : {2, 1}) {
        // Has to come before spareBuffer() is written to, and flipBuffer only after the last
        // segment is in place.
        setSpareBuffer();
        for (int i = 0; i < kept; ++i)
            spareBuffer()[i] = activeBuffer()[i + 1];
        flipBuffer(kept);
    }
    EXPECT_THAT(top(), ElementsAre(3));
    // The shorter layer sets the redo mark anew, or segments from before the edit could come back.
    redoSegment();
    EXPECT_THAT(top(), ElementsAre(3)) << "there is nothing to redo";
}

TEST_F(SegmentStoreTest, layersAreCopiedSwappedAndMerged) {
    fill({1, 2}, {7});
    // Replaces what was in the bottom layer. The copies lose their selection while the originals
    // keep theirs.
    copyToBottomLayer();
    EXPECT_THAT(bottom(), ElementsAre(1, 2));
    EXPECT_FALSE(isSelected(state.bottomLayer[0]));
    EXPECT_TRUE(isSelected(topLayer()[0]));

    fill({1, 2}, {7});
    swapLayers();
    EXPECT_THAT(top(), ElementsAre(7));
    EXPECT_THAT(bottom(), ElementsAre(1, 2));
    EXPECT_FALSE(isSelected(state.bottomLayer[0]));

    fill({1, 2}, {7});
    mergeBottomToTop();
    // The bottom segments go in front in both directions of merging, and the layer they or the
    // others came from is emptied. Only segments that end up in the bottom layer are unselected.
    EXPECT_THAT(top(), ElementsAre(7, 1, 2));
    EXPECT_TRUE(isSelected(topLayer()[1]));
    EXPECT_THAT(bottom(), ElementsAre());

    fill({1, 2}, {7});
    mergeTopToBottom();
    EXPECT_THAT(top(), ElementsAre());
    EXPECT_THAT(bottom(), ElementsAre(7, 1, 2));
    EXPECT_FALSE(isSelected(state.bottomLayer[1]));
    // Each of the four operations redraws the pattern and the background once.
    EXPECT_EQ(redraws, 4);
    EXPECT_EQ(backgrounds, 4);
}

// Together the layers may hold 499,999 segments. With 300,000 + 200,000 the limit is reached, so
// the merge is given up before anything has moved and one message appears. Only the counts matter
// here, so the segments themselves aren't filled in.
TEST_F(SegmentStoreTest, layersThatAreTooLongTogetherStayApart) {
    const struct {
        void (*merge)();
        int bottomCount, topCount;
        int newBottomCount, newTopCount;
        std::size_t messages;
    } cases[] = {
        {mergeTopToBottom, 300'000, 199'999, 499'999, 0, 0},
        {mergeTopToBottom, 300'000, 200'000, 300'000, 200'000, 1},
        {mergeBottomToTop, 300'000, 199'999, 0, 499'999, 0},
        {mergeBottomToTop, 300'000, 200'000, 300'000, 200'000, 1},
    };
    for (const auto& [merge, bottomCount, topCount, newBottomCount, newTopCount, messages] : cases) {
        // Sets the count back to 0 first, because the next call adds to it.
        addSegmentCount(0);
        addSegmentCount(topCount);
        state.bottomCount = bottomCount;
        answers.questions.clear();
        merge();
        EXPECT_EQ(state.bottomCount, newBottomCount);
        EXPECT_EQ(state.segmentCount, newTopCount);
        EXPECT_EQ(answers.questions.size(), messages);
    }
}

// Each call takes away one layer of the design: first the top segments, then the mirrored copies
// and last the bottom layer. resetPattern removes the first two at once, forgets the template and
// leaves the bottom layer.
TEST_F(SegmentStoreTest, clearingPeelsTheDesign) {
    fill({1, 2}, {7});
    state.mirrorCount = 2;
    clearPattern();
    EXPECT_EQ(state.segmentCount, 0);
    EXPECT_EQ(state.mirrorCount, 2);
    EXPECT_FALSE(hasFileName);
    clearPattern();
    EXPECT_EQ(state.mirrorCount, 0);
    EXPECT_EQ(state.bottomCount, 1);
    clearPattern();
    EXPECT_EQ(state.bottomCount, 0);
    EXPECT_TRUE(answers.questions.empty());

    fill({1}, {7});
    state.mirrorCount = 1;
    resetPattern();
    EXPECT_EQ(state.segmentCount + state.mirrorCount, 0);
    EXPECT_EQ(state.bottomCount, 1);
    EXPECT_FALSE(hasTemplate);
}

// The top layer goes whatever the answer. Only a Yes also removes the bottom layer, the undo steps
// and the notice itself. As Yes comes last, the shared notice is empty again when the test ends.
TEST_F(SegmentStoreTest, clearingADesignWithANoticeAsksFirst) {
    for (const bool agrees : {false, true}) {
        const ScriptedAnswers answer({agrees ? "Yes" : "No"});
        fill({1, 2}, {7});
        state.undoStack.stackPointer(5);
        copyrighthandler::state.currentCopyright = "(c) Ann";
        clearPattern();
        EXPECT_EQ(answer.questions.size(), 1U);
        EXPECT_EQ(state.segmentCount, 0);
        EXPECT_EQ(state.bottomCount, agrees ? 0 : 1);
        EXPECT_EQ(state.undoStack.stackPointer(), agrees ? 0 : 5);
        EXPECT_EQ(copyrighthandler::state.currentCopyright, agrees ? "" : "(c) Ann");
    }
}

TEST_F(SegmentStoreTest, knowsWhetherTheDesignIsTheSavedOne) {
    EXPECT_FALSE(isUnchangedSinceSave());
    fill({1, 2});
    keepSavedCopy("rose.kpf");
    EXPECT_TRUE(isUnchangedSinceSave());
    // The selection isn't part of the design, so changing it doesn't count. The mirrored copies do
    // count, and so does a change of a millionth in a single coordinate.
    unselectAll();
    EXPECT_TRUE(isUnchangedSinceSave());
    state.mirrorCount = 1;
    EXPECT_FALSE(isUnchangedSinceSave());
    state.mirrorCount = 0;
    topLayer()[1].Hy2 = 1e-6F;
    EXPECT_FALSE(isUnchangedSinceSave());
    fill({1, 2, 3});
    EXPECT_FALSE(isUnchangedSinceSave());
    addSegmentCount(0);
    // An empty design isn't kept, so the copy of rose.kpf and its name remain, and the same two
    // segments match it again below.
    keepSavedCopy("empty.kpf");
    EXPECT_EQ(getSavedFileName(), "rose.kpf");
    EXPECT_FALSE(isUnchangedSinceSave());
    fill({1, 2});
    EXPECT_TRUE(isUnchangedSinceSave());
    clearSavedCopy();
    EXPECT_FALSE(isUnchangedSinceSave());
}

}  // namespace
