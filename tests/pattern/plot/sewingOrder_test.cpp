/*
 * Tests the order in which the sections of a pattern are sewn: closing the trims between them,
 * turning and renumbering them, drawing their marks, finding a mark under a point, and animating
 * the whole. The fixture gives A three sections, with trims from 10,0 to 10,5 and from 20,5 to
 * 20,9. The fifth value of each line is its colour and serves to recognise the line after it has
 * moved. Drawing goes into a picture whose pixels are read back through at(). The sections must be
 * analysed before any of these methods can number them.
 */
#include "pattern/plot/sewingOrder.h"

#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "platform/clock.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

/// Three sections: one of two lines and two of one line each.
class SewingOrder : public testing::Test {
  protected:
    SewingOrder() {
        plot.aryA.lines = {{0, 0, 4, 0, 1}, {4, 0, 10, 0, 2}, {10, 5, 20, 5, 3}, {20, 9, 0, 9, 4}};
        plot.aryA.analyzeSections();
        // 20 pixels to an inch, so that a mark's unit is a sixth of an inch.
        picture.setSize(15 * 440, 15 * 240);
        picture.setScale({-1, -1, 22, 12});
        plot.destObj = &picture;
        plot.stitchColor1 = plot.stitchColor2 = plotColours::blue;
    }

    // Takes pattern coordinates, so that the tests needn't know the scale of the picture.
    int at(double x, double y) const {
        const QPoint pixel = picture.toPixel(x, y);
        return picture.pixel(pixel.x(), pixel.y());
    }

    platform::Picture picture;
    plotObject plot;
};

// A trim has the number of the section before it. The line that closes it takes the colour of the
// line that follows, here 3, and joins sections 1 and 2.
TEST_F(SewingOrder, closesTrimsByALine) {
    plot.removeTrim("a", 1);
    EXPECT_THAT(plot.aryA.lines,
                ElementsAre(PlotLine{0, 0, 4, 0, 1}, PlotLine{4, 0, 10, 0, 2}, PlotLine{10, 0, 10, 5, 3},
                            PlotLine{10, 5, 20, 5, 3}, PlotLine{20, 9, 0, 9, 4}));
    EXPECT_EQ(plot.getNumberOfSections("A"), 2);
    // After the first removal two sections and one trim are left, so 2 is as unknown as 0 and -1,
    // and nothing may change.
    for (const int missing : {0, 2, -1})
        plot.removeTrim("a", missing);
    EXPECT_EQ(plot.getNumberOfSections("a"), 2);
    plot.poRemoveAllTrimLines("a");
    EXPECT_EQ(plot.getNumberOfSections("a"), 1);
    // Four lines and one more for each of the two trims.
    EXPECT_EQ(plot.aryA.count(), 6);
    EXPECT_EQ(plot.getNumberOfSections("border1"), 0);
}

TEST_F(SewingOrder, closesAsManyTrimsAsAFullArrayHasRoomFor) {
    SegmentArray array;
    // Each line is a section of its own, and there is room for just two more lines. Closing the
    // first two trims joins three sections, so their number falls from mostLines - 2 to mostLines
    // - 4, and the first one holds 3 + 2 = 5 lines.
    for (int i = 0; i < SegmentArray::mostLines - 2; ++i)
        array.lines.push_back({0, static_cast<float>(i), 1, static_cast<float>(i)});
    array.analyzeSections();
    closeTrims(array, [](int) { return true; });
    EXPECT_EQ(array.count(), SegmentArray::mostLines);
    EXPECT_EQ(array.info.totalSections(), SegmentArray::mostLines - 4);
    EXPECT_EQ(array.info.sections.front().count(), 5);
}

// Turning a section reverses the order of its lines as well as each line, and the colours go
// along.
TEST_F(SewingOrder, turnsSectionsRound) {
    EXPECT_EQ(plot.poReverseSection("a", 1), 1);
    EXPECT_THAT(std::span(plot.aryA.lines).first(2),
                ElementsAre(PlotLine{10, 0, 4, 0, 2}, PlotLine{4, 0, 0, 0, 1}));
    // The whole path now runs backwards: section 3 comes first, and section 1, already turned
    // once, gets its old direction back at the end.
    plot.poReverseAll("a");
    EXPECT_EQ(plot.aryA.lines.front(), (PlotLine{0, 9, 20, 9, 4}));
    EXPECT_EQ(plot.aryA.lines.back(), (PlotLine{4, 0, 10, 0, 2}));

    plot.aryB.lines = {{0, 0, 1, 0}, {2, 0, 1, 0}};
    plot.aryB.analyzeSections();
    // Turned round, the second line runs from 1,0 to 2,0 and starts where the first one ends. The
    // two become one section, so the number returned is 1. The next call asks for a section 2 that
    // is gone and gets its own number back.
    EXPECT_EQ(plot.poReverseSection("b", 2), 1);
    EXPECT_EQ(plot.poReverseSection("b", 2), 2);
}

TEST_F(SewingOrder, isKeptByPuttingTheLinesInOrder) {
    plot.poSwapSectionNumbers("a", 1, 3);
    // Moves the lines to match the exchanged numbers, after which the numbers count up again.
    // Within a section the lines keep their order: section 1 is now last and still ends with
    // colour 2.
    plot.poUpdateSequenceOrder("a");
    EXPECT_EQ(plot.aryA.lines.front().colour, 4);
    EXPECT_EQ(plot.aryA.lines[1].colour, 3);
    EXPECT_EQ(plot.aryA.lines.back().colour, 2);
    EXPECT_THAT(plot.aryA.info.sewingOrder(), ElementsAre(1, 2, 3));
}

TEST_F(SewingOrder, isShownByNumbersAndTrimsThatAFingerFinds) {
    plot.poDrawOptimization("a", 0.2);
    EXPECT_EQ(at(15, 5), plotColours::blue);
    plot.drawTrims(1);
    EXPECT_EQ(at(20, 7), plotColours::trim);
    EXPECT_EQ(at(10, 4), plotColours::trim);
    // Section 3 is the chosen one, so its number is red while that of section 1 keeps the usual
    // colour.
    plot.drawSectionNumbers("a", 3);
    // Beside the digit.
    EXPECT_EQ(at(2 - 0.4, 0), 0x00FFFF);
    EXPECT_EQ(at(16 - 0.5, 9), plotColours::red);

    struct Case {
        float x, y;
        SewingOrderMark::Type type;
        int number;
    };
    // The numbers stand a fifth of the way along their sections: at 2 of 10, and at 20 - 4 = 16
    // for the section that runs to the left. The point 2,0.4 is near both the number and the line
    // of section 1, and the number wins. The point 5,3 is too far from everything.
    const Case cases[] = {
        {2, 0.4F, SewingOrderMark::sectionNumber, 1}, {16, 9, SewingOrderMark::sectionNumber, 3},
        {10, 2.3F, SewingOrderMark::trim, 1},         {20.2F, 7, SewingOrderMark::trim, 2},
        {8, 0.1F, SewingOrderMark::section, 1},       {5, 9, SewingOrderMark::section, 3},
        {5, 3, SewingOrderMark::nothing, 0},
    };
    for (const Case& c : cases) {
        const SewingOrderMark mark = plot.isItMe("a", c.x, c.y);
        EXPECT_EQ(mark.meType, c.type) << c.x << ',' << c.y;
        EXPECT_EQ(mark.meNumber, c.number) << c.x << ',' << c.y;
    }
}

TEST_F(SewingOrder, isAnimatedAndAsksAtEveryTrim) {
    platform::JumpingClock clock;
    const qint64 start = platform::now();
    plot.poAnimateStitching("a", 4, false);
    EXPECT_EQ(platform::now() - start, 4 * 21);
    EXPECT_EQ(at(8, 0), plotColours::red);
    EXPECT_EQ(at(8, 9), plotColours::red);

    // One answer for each trim: the first stays and the second is closed by the line from 20,5 to
    // 20,9. The array B is used so that A can show that it was left alone.
    ScriptedAnswers answers({"No", "Yes"});
    plot.aryB = plot.aryA;
    plot.poAnimateStitching("b", 5, true);
    EXPECT_EQ(answers.questions.size(), 2);
    EXPECT_EQ(plot.getNumberOfSections("a"), 3);
    EXPECT_EQ(plot.getNumberOfSections("b"), 2);
    EXPECT_EQ(plot.aryB.lines[3], (PlotLine{20, 5, 20, 9, 4}));
}

TEST_F(SewingOrder, staysWhenThePatternChangesDuringTheAnimation) {
    platform::JumpingClock clock;
    ScriptedAnswers answers({"Yes", "Yes"});
    // The timer empties the plot in the middle of the animation. The trims agreed to must not be
    // closed afterwards in an array that no longer has them.
    platform::Timer leaving([this] { plot.init(); });
    leaving.start(30);
    plot.poAnimateStitching("a", 4, true);
    EXPECT_EQ(plot.aryA.count(), 0);
}

}  // namespace
