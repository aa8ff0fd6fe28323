/*
 * Lays a pattern onto a border strip with slanted ends, either whole or in zones sewn one after
 * another. The strip comes from a text file chosen by the active job. makeEnvelope then picks the
 * piece that a zone covers, ratioizePattern stores the pattern relative to it, setEnvPoint moves
 * the envelope to touched places, and doDistortion writes the stitches out in the new shape. That
 * order matters, since each step works on the result of the one before.
 */
#include "placement/shaped/border/PlacementBorder.h"

#include "pattern/activeJob.h"
#include "places.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

namespace {

constexpr std::string_view linesFile = "Plugins\\Borders\\borderLines.txt";

// Strips of 60 by 4 inches.
class ZonedBorder : public testing::Test {
  protected:
    ZonedBorder() {
        read(activeJob::zonedTopBorder, "0,0\r\n60,0\r\n56,4\r\n4,4\r\n0,99\r\n4,99\r\n56,99\r\n60,99\r\n");
    }
    ~ZonedBorder() override { activeJob::state = {}; }

    void takeBottomBorder() {
        read(activeJob::zonedBottomBorder,
             "0,8\r\n60,8\r\n56,4\r\n4,4\r\n0,-99\r\n4,-99\r\n56,-99\r\n60,-99");
    }
    // The job type decides which border is read, so it is set before the points are.
    bool read(int job, const std::string& lines) {
        activeJob::state.activeJobType = job;
        folder.add(linesFile, "<DATA>" + lines + "</DATA>");
        return border.readBorderPoints();
    }
    // Needs an envelope, so makeEnvelope must have succeeded before.
    std::vector<MyPoint> outline() const { return border.envelope()->outline(); }

    TemporaryInstallFolder folder;
    PlacementBorder border;
};

TEST_F(ZonedBorder, ADamagedFileIsNoBorder) {
    ScriptedAnswers answers;
    EXPECT_FALSE(read(activeJob::zonedTopBorder, "0,0\r\n9,0"));
    EXPECT_EQ(answers.questions.at(0).message, "There is no border to sew.");
    // The strip read by the fixture survives the failed reading: 58 is the middle of its right
    // corner, between 56 and 60.
    EXPECT_EQ(border.rightCornerMidPoint(), 58);
}

TEST_F(ZonedBorder, EveryZoneHoldsAPieceWhoseUntouchedEnvelopeGivesThePatternBack) {
    // A zone has to reach the middle of a corner to hold it: from 0 to 58 is the whole strip, from
    // 0 to 57 only its left piece.
    const struct {
        float left, right;
        std::string piece;
    } zones[] = {{0.005F, 60, "ALL"},       {0, 58, "ALL"},        {0, 57, "LEFT"},   {26, 56.25F, "NEXT"},
                 {26.25F, 59.85F, "RIGHT"}, {56.25F, 60, "RIGHT"}, {56, 60, "RIGHT"}, {0, 4, "LEFT"}};
    const std::vector<PlotLine> pattern{{0.5F, 1, 3, 7}, {3, 7, 3.5F, 3}};
    for (const std::string edge : {"TOP", "BOTTOM"}) {
        if (edge == "BOTTOM") takeBottomBorder();
        for (const auto& [left, right, piece] : zones) {
            ASSERT_EQ(border.makeEnvelope(left, 0, right, 8), edge + piece);
            border.ratioizePattern(pattern);
            std::vector<PlotLine> placed;
            border.doDistortion(placed);
            ASSERT_EQ(placed.size(), 2U);
            const std::vector path{placed[0].start(), placed[1].start(), placed[1].end()};
            EXPECT_TRUE(lieAt(path, {{0.5F, 1}, {3, 7}, {3.5F, 3}})) << edge << piece << left;
        }
    }
    // A zone that begins before the strip has no piece. The old envelope is not used in its place,
    // and the list handed over is emptied.
    EXPECT_EQ(border.makeEnvelope(-1, 0, 30, 8), "");
    std::vector<PlotLine> placed(1);
    border.doDistortion(placed);
    EXPECT_TRUE(placed.empty());
}

TEST_F(ZonedBorder, TheWholeStripIsLaidDownStretchedAndGivenItsLegs) {
    border.makeEnvelope(0, 0, 60, 5);
    border.ratioizePattern(std::vector<PlotLine>{{30, 2, 58, 2}, {2, 8, 2, 4}});
    EXPECT_EQ(border.enableList(), "00100000");
    border.setEnvPoint(5, 5, 5);
    // Refused, so the next list enables one more point because of the touch before it, not because
    // of this one.
    border.setEnvPoint(9, 9, 4);  // no touch point
    EXPECT_EQ(border.enableList(), "00110000");
    border.setEnvPoint(59, 5, 6);
    EXPECT_EQ(border.enableList(), "11111111");
    // The inner edge was 52 long, from 4 to 56, and is touched at 5 and 59, so it is now 54. The
    // outer edge grows by the same 2 inches, from 1 to 63, and the legs reach 4 below the inner
    // edge.
    EXPECT_TRUE(lieAt(outline(), {{1, 1}, {63, 1}, {63, 9}, {59, 9}, {59, 5}, {5, 5}, {5, 9}, {1, 9}}));

    std::vector<PlotLine> placed;
    border.doDistortion(placed);
    // Only the part between the corners stretches: 30, the middle, goes to 32, the middle of 5 and
    // 59, while 58 keeps its 2 inches from the corner and goes to 61. The second line does not
    // start where the first ended, so a line without length is put before it.
    EXPECT_EQ(placed, (std::vector<PlotLine>{{32, 3, 61, 3}, {3, 9, 3, 9}, {3, 9, 3, 5}}));
    std::array<MyPoint, 4> box;
    border.setMpoints(box);
    EXPECT_TRUE(lieAt(box, {{0, 0}, {61, 0}, {61, 9}, {0, 9}}));

    border.setEnvPoint(69, 9, 11);
    EXPECT_TRUE(liesAt(border.getEnvPoint(7), {66, 5}));
    // The touch gives a leg its direction, not its length. From (66,5) to (69,9) is (3,4), which
    // at length 4 becomes (2.4,3.2).
    EXPECT_TRUE(liesAt(border.getEnvPoint(11), {68.4F, 8.2F}));
    border.setEnvPoint(11, 13, 9);
    EXPECT_TRUE(liesAt(border.getEnvPoint(9), {7.4F, 8.2F}));
    EXPECT_TRUE(liesAt(border.getEnvPoint(8), {3.598F, 8.795F}));
}

TEST_F(ZonedBorder, TheMarksOfTheNextZoneLieOnTheTouchedEdges) {
    // At the end of the strip there is no neighbour to join, so both left marks hold a filler
    // value.
    EXPECT_EQ(border.getZoneBorderPoints(0, 0, 28, 8), "-9999999,-9999999:-9999999,-9999999:28,0:28,4");
    EXPECT_EQ(border.getZoneBorderPoints(26, 0, 56.25F, 8), "26,0:26,4:56.25,0:56.25,4");
    border.makeEnvelope(0, 0, 28, 8);
    border.setEnvPoint(6, 5, 4);
    border.setEnvPoint(30, 5.5F, 5);
    // The inner edge runs from (6,5) towards (30,5.5). The mark lies 24 along it, the length from
    // 4 to 28, at (29.995,5.5), and the top mark 4 inches square to it.
    EXPECT_TRUE(liesAt(border.adjustForZonePlacement({0, 0}, "TOP"), {30.078F, 1.501F}));
    EXPECT_TRUE(liesAt(border.adjustForZonePlacement({0, 0}, "BOTTOM"), {29.995F, 5.5F}));

    takeBottomBorder();
    border.makeEnvelope(20, 0, 30, 8);
    EXPECT_TRUE(liesAt(border.adjustForZonePlacement({-11, 0}, "BOTTOM"), {-1, 8}));
}

TEST_F(ZonedBorder, LaterPiecesStayJoinedToTheOneBefore) {
    border.makeEnvelope(20, 0, 30, 8);
    border.setEnvPoint(2, 5, 2);
    border.setEnvPoint(2.5F, 1, 0);
    border.setEnvPoint(6, 8, 3);
    // The right end lies 10 along the line from (2,5) to (6,8), at (10,11), with its other corner
    // square to that line. The left edge keeps both touched points, so it stays joined to the
    // piece before.
    EXPECT_TRUE(lieAt(outline(), {{2.5F, 1}, {12.4F, 7.8F}, {10, 11}, {2, 5}}));

    // Only the corner square is left, so B lies to the left of A.
    border.makeEnvelope(56.25F, 0, 60, 8);
    border.setEnvPoint(10, 5, 3);
    border.setEnvPoint(9.75F, 5, 4);
    // The zone starts at 56.25 but the leg at 56, so the leg begins 0.25 to the left of the zone,
    // at 9.75.
    EXPECT_TRUE(lieAt(outline(), {{10, 1}, {13.75F, 1}, {13.75F, 9}, {9.75F, 9}, {9.75F, 5}, {10, 5}}));
}

}  // namespace
