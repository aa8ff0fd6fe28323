/*
 * Checks how a border is laid out, joined, cut at its gaps and handed on for sewing. Most tests
 * edit a design through BorderEditing and then read either the parts of the layout or the path
 * that borderSewing makes of them. SkewedBorder repeats three general rules for crooked borders in
 * every style, while the other tests pin down single cases with known numbers. Patterns written as
 * point lists give exact coordinates; shipped ones stand for real use. The fixture resets the
 * shared sewing values, so a test that needs others sets them itself.
 */
#include "borders/borderSamples.h"
#include "borders/design/borderSewing.h"
#include "borders/design/borderStats.h"
#include "geometry/shapes/marginLines.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"

using borders::distance;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The points of a reversed part run from right to left, so its left end is the last point and its
// right end the first.
MyPoint endOf(const BorderLayout::Part& part, BorderSide side) {
    return (side == BorderSide::left) != part.isReversed ? part.points.front() : part.points.back();
}

// A border of 40 by 2 inches whose handles are then moved so that its edges are no longer
// parallel. Everything is set in the constructor, and a test only chooses the joins.
class SkewedBorder : public BorderTest,
                     public testing::WithParamInterface<std::tuple<BorderType, BorderEdge, bool>> {
  protected:
    SkewedBorder() {
        const auto [type, edge, hasCenter] = GetParam();
        setType(type);
        editing.setBorderEdge(edge);
        editing.setSize(40, 2);
        // Has to exist while the handles are moved, as it collects the questions that come up.
        // None may, or a handle was not simply accepted.
        const ScriptedAnswers refusals;
        const MyPoint places[] = {{1.2F, 0.8F},  {3.3F, 2.9F}, {38.6F, 3.7F},
                                  {40.7F, 1.4F}, {1.6F, 9},    {3.5F, 9}};
        // Only the side borders have an inner seam.
        const int handles = type == BorderType::noCorners ? 5 : 6;
        for (int handle = 0; handle < handles; ++handle) {
            const auto [x, y] = places[handle];
            // The places are given for a top border and mirrored in the safe area of 12 inches for
            // a bottom one: a y of 0.8 becomes 11.2.
            editing.setBorderPoint({x, edge == BorderEdge::top ? y : 12 - y}, handle, false, false);
        }
        EXPECT_TRUE(refusals.questions.empty());
        editing.change([](BorderDesign& design) {
            design.bLines.outerMargin = 0.25;
            design.bLines.innerMargin = 0.125;
        });
        editing.readPattern(PatternKind::fill, wave());
        if (border.design.takesCorners()) editing.readPattern(PatternKind::corner, elbow());
        // The peak has its own height and width, so a centre differs from the fills beside it.
        if (hasCenter) editing.readPattern(PatternKind::center, pattern("Peak", "0,1:2,4:3,0:4,4:6,1"));
    }

    /// The side leg of an L runs on past the inner line.
    void expectBetweenTheMargins() const {
        // The points 0, 3, 4 and 7 are the corners of the area inside the margins, and each of its
        // four sides is tested against a corner that lies across from it.
        const StripPoints m = border.design.bLines.getMargins();
        const auto inside = [&](int from, int to, int facing, MyPoint point) {
            // The sign of a distance depends on the direction of the line. Multiplied by the sign
            // for the facing corner, it is positive inside: -1 for the point and -4 for the corner
            // give 1.
            const float side = MyMath::distancePointToLineSigned(m[from], m[to], m[facing]);
            return MyMath::distancePointToLineSigned(m[from], m[to], point) * std::copysign(1.0F, side);
        };
        // Without enough parts the loop below would prove nothing. A failed ASSERT leaves this
        // method alone, and the calling test goes on.
        ASSERT_GT(border.layout().parts.size(), 4U);
        for (const auto& each : border.layout().parts) {
            // For an L the distance to the inner line is replaced by 0, which passes the limit of
            // -0.01.
            const bool isL = each.kind == PatternKind::corner && border.hasLCorners();
            for (const MyPoint point : each.points)
                ASSERT_GT(std::min({inside(0, 3, 7, point), inside(0, 7, 3, point), inside(3, 4, 0, point),
                                    isL ? 0 : inside(7, 4, 0, point)}),
                          -0.01)
                    << point.toString() << " with " << border.design.joinCode;
        }
    }
};

}  // namespace

TEST_P(SkewedBorder, liesBetweenItsMarginsWhenJoinedAtTheEdges) {
    expectBetweenTheMargins();
}

TEST_P(SkewedBorder, hasNoSpacedFillsThatOverlap) {
    for (const char* joins : {"SSS", "WSS", "ESS"}) {
        setJoins(joins);
        // With the first join at "E" the margins are left to the test for joined ends, and here
        // just the overlap counts.
        if (joins[0] != 'E') expectBetweenTheMargins();
        for (int i = 1; i < std::ssize(border.layout().parts); ++i) {
            // A corner can reach beneath or beside its neighbour, so comparing x alone says
            // something only about fills and centres.
            if (part(i - 1).kind == PatternKind::corner || part(i).kind == PatternKind::corner) continue;
            EXPECT_LE(endOf(part(i - 1), BorderSide::right).x, endOf(part(i), BorderSide::left).x + 0.001)
                << joins << i;
        }
    }
}

TEST_P(SkewedBorder, meetsWhereItIsJoinedByItsEnds) {
    setJoins("EEE");
    // Blocks joined by their ends are not held to the margins here, but they have to meet their
    // neighbours like the other styles.
    if (border.design.borderType != BorderType::block) expectBetweenTheMargins();
    for (int i = 1; i < std::ssize(border.layout().parts); ++i)
        EXPECT_LT(distance(endOf(part(i - 1), BorderSide::right), endOf(part(i), BorderSide::left)), 0.01)
            << i;
    const auto path = borderSewing::getBorderData(border, sewSelection::all(border.parts().letters));
    // A break point would mean that the machine stops and starts again. Where every end meets the
    // next, the border is one line.
    EXPECT_EQ(std::ranges::count(path, breakPoint), 0);
}

// Four styles, two edges, and with or without a centre make 16 borders for each of the three
// tests.
INSTANTIATE_TEST_SUITE_P(InEveryStyle, SkewedBorder,
                         testing::Combine(testing::Values(BorderType::corner, BorderType::miter,
                                                          BorderType::block, BorderType::noCorners),
                                          testing::Values(BorderEdge::top, BorderEdge::bottom),
                                          testing::Bool()));

TEST(BorderString, followsTheFlipsAndTheJoins) {
    using Edit = void (*)(BorderDesign&);
    // Lower case stands for a flipped part, sideways in the first string and upside down in the
    // second. The repeats count for each side of a centre: three of them and one centre give 3 + 1
    // + 3 = 7 letters between the corners.
    const std::tuple<Edit, const char*, const char*> cases[] = {
        {[](BorderDesign& d) { d.joinCode = "WWXXL"; }, "C FFF C", "CFFFC"},
        {[](BorderDesign& d) { d.fillPatternHFlipHalf = true; }, "C F F f C", "CFFFC"},
        {[](BorderDesign& d) { d.fillPatternHFlipHalf = true, d.centerPatterns = 1; }, "C f f f M F F F C",
         "CFFFMFFFC"},
        {[](BorderDesign& d) { d.fillPatternHFlipAlt = d.fillPatternVFlipAlt = true, d.centerPatterns = 2; },
         "C f F f Mm F f F C", "CfFfMMfFfC"},
        {[](BorderDesign& d) { d.cornerFlip.left = true, d.borderEdge = BorderEdge::bottom; }, "c f f f C",
         "CFFFc"},
        {[](BorderDesign& d) { d.fillPatternHFlipHalf = d.fillPatternHFlipAlt = true; }, "C C", "CC"},
    };
    for (const auto& [edit, parts, verticalFlips] : cases) {
        BorderDesign design;
        design.borderType = BorderType::block;
        design.cornerFileName = design.fillPatternFileName = design.centerPatternFileName = "any";
        design.fillPatternReps = 3;
        design.joinCode = "SSSWL";
        // Applied after the common settings, so that a case can replace them, as the first does
        // with the join code.
        edit(design);
        EXPECT_EQ(design.makeBorderString().borderString, parts);
        EXPECT_EQ(design.makeBorderString().verticalFlips, verticalFlips);
    }
}

TEST_F(BorderTest, fillsAMitredBorderWithTheNumberThatStretchesLeast) {
    editing.setSize(100, 4);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    // The mitred corners take the height of 4 at both ends, so 100 - 8 = 92 inches remain, and six
    // fills of 92 / 6 = 15.333 fill them.
    EXPECT_THAT(borders::getStats(border),
                HasSubstr("corners: 92 in\r\nFill patterns: 6\r\nLength of a fill: 15.333 in"));
}

TEST_F(BorderTest, squeezesSpacedPartsForWhichThereIsNoRoom) {
    setType(BorderType::block);
    editing.setSize(37, 5.25);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    editing.readPattern(PatternKind::corner, shipped("Block/Dogwood Blossom"));
    editing.readPattern(PatternKind::center, shipped("Block/Feathered Heart"));
    setJoins("SSS");
    // The right end of a part less the left end of the next is positive where they overlap.
    // Starting from 0 makes gaps count as no overlap.
    const auto widestOverlap = [this] {
        float widest = 0;
        for (int i = 1; i < std::ssize(border.layout().parts); ++i)
            widest = std::max(widest, ExtentsTracker::of(part(i - 1).points).maxX() -
                                          ExtentsTracker::of(part(i).points).minX());
        return widest;
    };
    EXPECT_LT(widestOverlap(), 0.01);
    // Turning the automatic number off stands for a number that the user typed, which is kept even
    // when the parts then run into each other.
    editing.change([](BorderDesign& design) { design.autoFill = false; });
    EXPECT_GT(widestOverlap(), 4) << "a number that was entered may mean it";
}

TEST_F(BorderTest, keepsTheShapeOfASingleSpacedFill) {
    setType(BorderType::corner);
    editing.setSize(37, 4);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    editing.readPattern(PatternKind::corner, shipped("Border Sets/Leaf Corner"));
    setJoins("SS");
    // The rest relies on part 1 being the one fill between two corners.
    ASSERT_EQ(border.parts().letters, "CFC");
    const auto before = ExtentsTracker::of(part(1).points);
    // Replaces the first join alone and leaves the second at "S". The fill may move by up to half
    // an inch, but not be stretched.
    setJoins("E");
    EXPECT_NEAR(ExtentsTracker::of(part(1).points).getWidth(), before.getWidth(), 0.01);
    EXPECT_NEAR(ExtentsTracker::of(part(1).points).getCenterPoint().x, before.getCenterPoint().x, 0.5);
}

TEST_F(BorderTest, joinsBothBlocksOrNeither) {
    setType(BorderType::block);
    editing.setSize(37, 4);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Heart Border"));
    editing.readPattern(PatternKind::corner, shipped("Block/Garden Snail"));
    setJoins("E");
    EXPECT_EQ(border.design.joinCode[BorderDesign::CornerToBorder], 'E');
    // Both blocks keep the full border height of 4, so joining them does not shrink either one.
    for (const auto& each : {border.layout().parts.front(), border.layout().parts.back()})
        EXPECT_NEAR(ExtentsTracker::of(each.points).maxDim(), 4, 0.01);
    EXPECT_GT(ExtentsTracker::of(part(1).points).minX(), ExtentsTracker::of(part(0).points).maxX() - 0.01);
}

TEST_F(BorderTest, keepsItsMarginsWhileTheNextSideIsMarked) {
    setType(BorderType::miter);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    const auto mark = [this](float down) {
        const MyPoint places[] = {{2, 1}, {6, 5}, {26, 5.2F}, {30, 1.2F}};
        // The outer handles 0 and 3 move before the inner ones. At the second marking the outer
        // edge comes to 4.4 while the inner corner was marked at 5, which leaves 0.6 for margins
        // of 1.25 together. They must come back once the inner handles have followed.
        for (const int handle : {0, 3, 1, 2})
            editing.setBorderPoint({places[handle].x, places[handle].y + down}, handle, false, true);
    };
    mark(0);
    editing.change([](BorderDesign& design) {
        design.bLines.outerMargin = 0.75;
        design.bLines.innerMargin = 0.5;
    });
    const float height = border.layout().extents.getHeight();
    mark(3.4F);
    EXPECT_NEAR(border.layout().extents.getHeight(), height, 0.01);
}

TEST_F(BorderTest, leavesALimitBehindWithTheFillsThatItWasMarkedFor) {
    setType(BorderType::corner);
    editing.readPattern(PatternKind::fill, wave());
    editing.readPattern(PatternKind::corner, elbow());
    editing.change([](BorderDesign& design) { design.setUserEdge(BorderSide::left, {12, 1}); });
    // The sewn gaps have to be noted before the first handle of the next side is marked, since
    // that marking decides whether the limit goes. The result tells whether it is still there.
    const auto sewAndMarkNext = [this](const sewSelection::Lists& sewn) {
        editing.noteSewn(sewn.gaps);
        editing.setBorderPoint({2, 1}, 0, true, true);
        return isPlace(border.design.userEdge.left);
    };
    EXPECT_TRUE(
        sewAndMarkNext(sewSelection::listsOf(border.parts().letters, {true, false, false, false, true})));
    // Comes second because it needs the limit that sewing the corners alone has left in place.
    EXPECT_FALSE(sewAndMarkNext(sewSelection::getNonCorner(border.parts().letters)));
}

TEST_F(BorderTest, meetsAJoinedCornerThatLiesOffTheOuterMargin) {
    setType(BorderType::corner);
    // The ends lie three quarters of the height from the outer edge, while those of the elbow lie
    // at one quarter, so the corner has to move across to meet them.
    editing.readPattern(PatternKind::fill, pattern("Low", "0,3:1,0:3,4:5,4:7,0:8,3"));
    editing.readPattern(PatternKind::corner, elbow());
    editing.fitCorners(borders::CornerFit::joinedOuter);
    // Makes sure that the corner really lies off the margin; otherwise the distances below would
    // hold without any adjustment.
    ASSERT_GT(std::fabs(border.design.cornerParms.left.acrossOffset), 0.25);
    for (int i = 1; i < std::ssize(border.layout().parts); ++i)
        EXPECT_LT(distance(endOf(part(i - 1), BorderSide::right), endOf(part(i), BorderSide::left)), 0.01)
            << i;
}

TEST_F(BorderTest, isTheSameByOneChoiceWhateverWasTriedInBetween) {
    setType(BorderType::corner);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Heart Border"));
    editing.readPattern(PatternKind::corner, shipped("Border Sets/Heart Corner"));
    for (const char* joins : {"W", "S"}) {
        setJoins(joins);
        const std::string before = border.toString();
        setJoins("E");
        // Shows that the other choice did change the border, as going back would prove nothing if
        // it had not.
        ASSERT_NE(border.toString(), before);
        setJoins(joins);
        EXPECT_EQ(border.toString(), before);
    }
}

TEST_F(BorderTest, putsACornerOfEitherKindTheRightWayRound) {
    setType(BorderType::corner);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    for (const char* set : {"Leaf", "Feather", "Heart"}) {
        std::vector<MyPoint> corners;
        // The first folder comes again at the end, so the change between the two kinds is tested
        // in both directions. The centre may differ by up to an inch from that of the first one
        // read.
        for (const std::string folderName : {"Corner/", "Border Sets/", "Corner/"}) {
            editing.readPattern(PatternKind::corner, shipped((folderName + set + " Corner").c_str()));
            corners.push_back(ExtentsTracker::of(part(0).points).getCenterPoint());
            EXPECT_TRUE(corners.back().isEqualTo(corners.front(), 1)) << folderName << set;
        }
    }
}

TEST_F(BorderTest, keepsAGapSelectedAndBridgesItsCuts) {
    setType(BorderType::noCorners);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    setJoins("SS");
    ASSERT_EQ(border.parts().letters, "FF");
    EXPECT_THAT(part(0).points.back(), IsAt(19, 4.6));
    EXPECT_EQ(border.layout().whichGap({20, 0.6F}, 30), 1);

    // The gap has to be selected first, because updateSelected changes the settings of selected
    // gaps.
    editing.select([](GapManager& gaps) { gaps.selectGaps(1, false); });
    editing.change([](BorderDesign& design) {
        design.fillPatternHFlipAlt = true;
        design.gapManager.updateSelected([](GapBlock& gap) {
            gap.setSettings({GapSettings::line, {10, 0}});
        });
    });
    // Mirroring changes the parts of the border, and the selection must survive that.
    EXPECT_EQ(border.design.gapManager.getSelectedIdx(), 1);
    EXPECT_THAT(part(0).points.back(), IsAt(4, 4.6)) << "A mirrored fill is cut at its own start.";
    // Gap 1 lies between the parts 0 and 1. The mirrored first part runs from right to left, so
    // the bridge starts at its first point.
    EXPECT_THAT(border.layout().gaps[1].points, ElementsAre(part(0).points.front(), IsAt(23, 4.6)));
    // The fill ended at 19 before, so a smaller x shows that it was cut on this side too.
    EXPECT_LT(part(0).points.front().x, 18.9);
}

TEST_F(BorderTest, sewsEveryLineOfPartsThatDoNotMeet) {
    setType(BorderType::noCorners);
    editing.readPattern(PatternKind::fill, pattern("Roof", "0,0:4,4:8,0"));
    // Two roofs of 8 inches leave 18 - 16 = 2 for the space between them. Centred in the 42
    // inches, the border runs from 12 to 30, with the fills at 12 to 20 and 22 to 30.
    editing.setSize(18, 4);
    setJoins("WS");
    editing.setSewPoint(BorderSide::right, {29, 2});
    // The space gives a break point, while the sewing point on the right is reached from the last
    // fill without one.
    EXPECT_THAT(borderSewing::getBorderData(border, sewSelection::all("FF")),
                ElementsAre(IsAt(12, 0.6), IsAt(16, 4.6), IsAt(20, 0.6), breakPoint, IsAt(22, 0.6),
                            IsAt(26, 4.6), IsAt(30, 0.6), IsAt(29, 2)));
}

TEST_F(BorderTest, keepsTheOrderOfTheLinesOfAPart) {
    setType(BorderType::noCorners);
    // The "#" parts the pattern into two lines of three points, the right peak first.
    editing.readPattern(PatternKind::fill, pattern("Peaks", "8,0:6,4:5,0:#:3,0:2,4:0,0"));
    editing.setSize(8, 4);
    const auto sewn = borderSewing::getBorderData(border, sewSelection::all(border.parts().letters));
    ASSERT_GE(sewn.size(), 7U);
    // Three points of the first line come before the pen is lifted at index 3, and the second line
    // starts at index 4.
    EXPECT_TRUE(isPenUp(sewn[3]));
    EXPECT_GT(sewn[0].x, sewn[2].x);
    EXPECT_GT(sewn[2].x, sewn[4].x) << "The peak on the right is sewn first.";
}

TEST_F(BorderTest, sewsOnOverTheBridgeFromACornerThatIsCut) {
    setType(BorderType::block);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    editing.readPattern(PatternKind::corner, shipped("Block/Dogwood Blossom"));
    editing.select([](GapManager& gaps) { gaps.SelectAll(); });
    editing.change([](BorderDesign& design) {
        design.gapManager.updateSelected([](GapBlock& gap) { gap.setSettings({GapSettings::line, {5, 0}}); });
    });
    // A break point is not a place, so this fails if any cut or gap is left without a bridge.
    EXPECT_THAT(borderSewing::getBorderData(border, sewSelection::all(border.parts().letters)),
                testing::Each(testing::Truly(isPlace)));
}

TEST_F(BorderTest, handsALongBottomBorderToZoningFromTheOrigin) {
    // The zone size is shared state that the fixture does not set, and handing the border over
    // zones it.
    ZoneMargins::setCurrent(0.8F, 0.8F);
    editing.setBorderEdge(BorderEdge::bottom);
    editing.setSize(100, 4);
    editing.readPattern(PatternKind::fill, wave());
    ASSERT_TRUE(borderSewing::makePlotData(border, sewSelection::all(border.parts().letters)));
    // The border is longer than the safe area and starts at x 0. Its outer edge lies at 8 and its
    // inner one at 4; the mitre takes as much from the length as from the height, so the inner
    // edge ends at 100 - 4 = 96.
    EXPECT_THAT(folder.read(R"(Plugins\Borders\borderLines.txt)"),
                testing::StartsWith("<DATA>0,8\r\n100,8\r\n96,4\r\n"));
    EXPECT_THAT(folder.read(R"(Plugins\Borders\borderEdge.txt)"), HasSubstr("BOTTOM"));
    const auto& holder = QuiltInterfaceHolder::shared();
    ASSERT_EQ(holder.patterns().size(), border.layout().parts.size());
    for (std::size_t i = 1; i < holder.patterns().size(); ++i)
        EXPECT_NEAR(holder.patterns()[i].box.lft, holder.patterns()[i - 1].box.rgt, 0.002);
}

TEST_F(BorderTest, leavesNothingToSewWhenAFileCannotBeWritten) {
    editing.readPattern(PatternKind::fill, wave());
    // Adding a file below this path makes a folder with the name of the file that has to be
    // written, so the writing fails.
    folder.add(R"(Plugins\Borders\marginLines.txt\in the way)");
    const ScriptedAnswers told;
    EXPECT_FALSE(borderSewing::makePlotData(border, sewSelection::all(border.parts().letters)));
    // No path may remain from the failed attempt, and the user is told once.
    EXPECT_TRUE(border.plotPts.empty());
    EXPECT_EQ(told.questions.size(), 1U);
}

TEST(SewSelection, listsThePartsAndGapsOfTheChosenGroups) {
    using List = std::vector<int>;
    // The groups are the left corner, the left fills, the centre, the right fills and the right
    // corner. Gap i lies before part i, so two parts have the gaps 0, 1 and 2. In the second case
    // the right fills, parts 5 and 6, are left out, and the gaps 5, 6 and 7 beside them go too.
    const std::tuple<const char*, sewSelection::Groups, List, List> cases[] = {
        {"CFFMFFC", {false, false, true, true, false}, {3, 4, 5}, {-1, 4, 5, 6}},
        {"CFFMMFFC", {true, true, true, false, true}, {0, 1, 2, 3, 4, 7}, {0, 1, 2, 3, 4, 8}},
        {"CMMC", {false, true, true, true, false}, {1, 2}, {1, 2, 3}},
        {"CC", {true, true, true, true, true}, {0, 1}, {0, 1, 2}},
    };
    for (const auto& [parts, groups, patterns, gaps] : cases) {
        EXPECT_EQ(sewSelection::listsOf(parts, groups).parts, patterns) << parts;
        EXPECT_EQ(sewSelection::listsOf(parts, groups).gaps, gaps) << parts;
    }
}
