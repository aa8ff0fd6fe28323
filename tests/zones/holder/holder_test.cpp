/*
 * Runs rows of patterns through the shared QuiltInterfaceHolder and compares what comes out as
 * text. A test adds rows, or duplicates of rows, gives the design its outer area and finishes it,
 * and then reads boxes, point lists, the project text or the zones made from it. Points are
 * written "x,y", with a colon between joined points and # at a break. The later tests send the
 * project text back through toObjectAll, which has to restore the same design or refuse the text
 * and leave the holder unchanged.
 */
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "support/scriptedAnswers.h"
#include "zones/holder/ClipUtil.h"
#include "zones/holder/zonedDesign.h"
#include "zones/holder/zoneProjects.h"
#include "zones/model/ZonePlacementTests.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class HolderTest : public ZonedDesign {
  protected:
    /// The patterns in the order of sewing, each as its box.
    std::vector<std::string> boxes() const {
        // Box texts are rounded to three decimals, so 1.23456 reads as 1.235 here. Checks that
        // need the exact points go through listOf instead.
        std::vector<std::string> all;
        for (const QIholderPattern& pattern : holder.patterns())
            all.push_back(pattern.box.toString());
        return all;
    }
    void fillThreeRows() {
        // Row 1 holds no points of its own, being row 0 moved down by 6, so the rows lie at 0 to
        // 3, 6 to 9 and 12 to 15. The widest pattern, 36, comes last, behind the duplicate.
        addRow({"0,0:4,3:10,0", "10.2,0:14,3#15,3:20,0"});
        holder.dupRow(0, 6);
        addRow({"0,12:36,15"});
        holder.rowDimList = "3,5,40";
        finish({0, 0, 40, 20});
    }
};

}  // namespace

TEST_F(HolderTest, joinsSegmentsThatMeetAndLeavesNoStrayBreaks) {
    constexpr MyPoint lift{RowData::breakRequest, RowData::breakRequest};
    const int row = holder.addRow();
    holder.startNewPattern(row);
    // A lift is a segment whose two ends are both break requests. The first one has nothing before
    // it and the last one nothing after it, so neither may leave a # in the result. The two
    // segments that meet at 2,1 must give that point once.
    for (const auto& [from, to] : {std::pair{lift, lift},
                                   {{1.23456F, 1}, {2, 1}},
                                   {{2, 1}, {3, 2}},
                                   {lift, lift},
                                   {{5, 5}, {6, 6}},
                                   {lift, lift}})
        holder.addRowSegment(row, from, to);
    holder.closePattern(row);
    holder.startNewPattern(row);
    // Starts where the pattern before it ended, so the two paths run on through a single 6,6 in
    // the joined data, although each pattern keeps a box of its own.
    holder.addRowSegment(row, {6, 6}, {9, 7});
    holder.closePattern(row);
    finish({0, 0, 40, 20});
    EXPECT_THAT(boxes(), ElementsAre("1.235,1,6,6", "6,6,9,7"));
    EXPECT_EQ(listOf(holder.getAllData()), "1.23456,1:2,1:3,2#5,5:6,6:9,7");
}

TEST_F(HolderTest, sortsRowsFromTheTopAndGivesThemTheBottomOfWhatFits) {
    addRow({"0,5:1,9"});
    addRow({"0,0:50,30", "0,9:2,14"});
    addRow({"0,5:42.04,7"});
    // The copy starts at 5 - 4 = 1 and so sorts ahead of its source, although it was added later.
    holder.dupRow(2, -4);
    addRow({"0,40:1,52.06"});
    finish({0, 0, 60, 60});
    // Tops of 0, 1, 5, 5 and 40 give this order. Rows 2 and 0 both start at 5, and row 2, which
    // ends at 7, comes before row 0, which ends at 9.
    EXPECT_THAT(holder.sortedRows(), ElementsAre(1, 3, 2, 0, 4));
    EXPECT_THAT(boxes(), ElementsAre("0,0,50,30", "0,9,2,14", "0,1,42.04,3", "0,5,42.04,7", "0,5,1,9",
                                     "0,40,1,52.06"));
    std::string types;
    for (const QIholderPattern& pattern : holder.patterns())
        types += pattern.isVL ? 'V' : 's';
    // Height decides against the safe area of 42 x 12: heights of 30 and 12.06 are marked V, while
    // a width of 42.04 is not.
    EXPECT_EQ(types, "VssssV");
    // Row 1 also has a pattern that reaches down to 30, but that one is VL and is passed over,
    // which leaves 14. Row 4 has nothing but a VL pattern, so its bottom counts after all.
    EXPECT_EQ(holder.getRowBtm(1), 14);
    EXPECT_EQ(holder.getRowBtm(3), 3);
    EXPECT_EQ(holder.getRowBtm(4), 52.06F);
}

TEST_F(HolderTest, centresADesignAndScalesOnlyOneThatIsTooLarge) {
    ScriptedAnswers answers;
    // The first design is 10 x 4 and is merely moved, to the middle at 21,6. The second, 20 x 24,
    // is too tall for 12 and shrinks to 0.5 * 12 = 6 high and 5 wide. The third, 84 wide, shrinks
    // to 0.5 * 42 = 21, and its missing height does no harm. The last is a single spot, which
    // cannot be centred.
    for (const auto& [pattern, centred] : {std::pair{"1,1:11,5", "16,4:26,8"},
                                           {"0,0:20,24", "18.5,3:23.5,9"},
                                           {"0,3:84,3", "10.5,6:31.5,6"},
                                           {"2,2:2,2", ""}}) {
        // The holder is shared and keeps its rows, so each round has to empty it first.
        holder.init();
        addRow({pattern});
        holder.setPatternExtents();
        const bool isCentred = holder.centerALL({0, 0, 42, 12}, 0.5F);
        holder.finishQuilt();
        EXPECT_EQ(isCentred ? listOf(holder.getAllData()) : "", centred);
    }
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(answers.questions[0].message, "This pattern has no dimensions.");
}

TEST_F(HolderTest, wrapsEachRowByItsOwnMode) {
    addRow({"36,1:40,2", "38,1:42,3", "42,1:46,2"});
    addRow({"38,5:42,7"});
    addRow({"-2,19:2,21:6,23"});
    holder.forceOverAllDims({0, 0, 40, 20});
    holder.verticallyWrapRows(true);
    // One mode for each row: under 1, what leaves one side comes back in at the other; under 2, it
    // is cut off.
    holder.horizontallyWrapRows(std::vector{1, 2, 1});
    holder.doFinalClip();
    holder.finishQuilt();
    // The last row, moved up by 20, runs from -2,-1 over 2,1 to 6,3 and enters the area at 0,0. In
    // the first row 38,1:42,3 is split: 38,1 to 40,2 stays, and the rest, moved left by 40,
    // becomes 0,2 to 2,3. The pattern from 42 to 46 moves over whole.
    EXPECT_THAT(boxes(), ElementsAre("0,0,6,3",                                       // from below
                                     "0,2,2,3", "2,1,6,2", "36,1,40,2", "38,1,40,2",  // wrapped
                                     "38,5,40,6",                                     // only clipped
                                     "38,19,40,20"));
}

TEST_F(HolderTest, keepsAClippedPatternInOnePiece) {
    addRow({"1.23456,1:2.34567,2:3.45678,1:13.45678,1"});
    holder.forceOverAllDims({0, 0, 10, 10});
    holder.doFinalClip();
    holder.finishQuilt();
    // Even with GAPTOL at 0 the clipped path has to read as one piece, without a # between its
    // points and with its decimals untouched.
    sewingValues::state.GAPTOL = 0;
    EXPECT_EQ(listOf(holder.getAllData()), "1.23456,1:2.34567,2:3.45678,1:10,1");
}

TEST_F(HolderTest, clipsPointListsWithoutInventingLines) {
    // The third path leaves at 10,2, returns at 10,6 and stays joined along the edge. The fourth
    // passes just outside the corner: at x = 0 its y is 0.2 - 2.5 * 0.9 / 10.8, about -0.008, so
    // nothing of it may remain.
    for (const auto& [list, clipped] : {std::pair{"-5,5:5,5:15,5", "0,5:5,5:10,5"},
                                        {"1,1:2,2:#:3,3:4,4", "1,1:2,2#3,3:4,4"},
                                        {"0,0:20,4:0,8", "0,0:10,2:10,6:0,8"},
                                        {"-0.9,0.2:9.9,-2.3", ""}})
        EXPECT_EQ(listOf(ClipUtil({0, 0, 10, 10}).clipPointList(PointListUtils::pointListToArray(list))),
                  clipped);
}

TEST_F(HolderTest, writesTheFormThatStoredProjectsHave) {
    addRow({"0,0:4,3", "4.2,3:8,0#9,1:9,2"});
    holder.dupRow(0, 6);
    finish({0, 0, 40, 20});
    // The holder writes \r\n, but the literal below has bare line feeds. PATBREAKS holds the index
    // at which each pattern starts: the second starts at 3, and point 2 repeats its first point as
    // the way there. PATIDX is the count of points, 8, breaks included. The duplicate stores just
    // its source and offset, so its own ROWDIMS stay at the inverted start values, while QROWDIMS
    // gives its real place.
    EXPECT_EQ(text::replaceAll(holder.toStringAll(true), "\r\n", "\n"), R"(
<QROWDIMS>0,0,9,3~0,6,9,9</QROWDIMS>
<PATDIMS>0,0,9,9</PATDIMS>
<FABDIMS>0,0,40,20</FABDIMS>
<ROWDIMLIST></ROWDIMLIST>
<MULTIROW>FALSE</MULTIROW>
<SORTEDROWS>0,1</SORTEDROWS>

<ROWIDX>1</ROWIDX>
<MROWS>200</MROWS>
<LARGESTWHOLE>42,12</LARGESTWHOLE>

<ROW0>
<ROWDIMS>0,0,9,3</ROWDIMS>
<DUPIDX>-1</DUPIDX>
<DUPOFFSET>0</DUPOFFSET>
<PATBREAKS>0,3</PATBREAKS>
<PATEXTENTS>0,0,4.2,3,4.2,0,9,3</PATEXTENTS>
<PSIZE>10000</PSIZE>
<PATIDX>8</PATIDX>
<ROWDATA>0,0#4,3#4.2,3#4.2,3#8,0#-9999999,0#9,1#9,2</ROWDATA>
<LEDON>0</LEDON>
</ROW0>


<ROW1>
<ROWDIMS>1000000,1000000,-1000000,-1000000</ROWDIMS>
<DUPIDX>0</DUPIDX>
<DUPOFFSET>6</DUPOFFSET>
<PATBREAKS></PATBREAKS>
<PATEXTENTS></PATEXTENTS>
<PSIZE>10000</PSIZE>


</ROW1>

)");
}

TEST_F(HolderTest, reopensAProjectWithTheZonesThatItHad) {
    // Led on to the third pattern, the second would be too wide for the first zone.
    useFrame("HOOP");
    addRow({"0,0:16,3", "16,3:33.5,0", "33.7,0:50,3"});
    // Measured to its end, this one would fit no zone.
    addRow({"0,4:10,14.5"});
    finish({0, 0, 50, 12});
    holder.finishQuilt(12);
    ASSERT_EQ(holder.makeZones(42), "OK");
    // Everything is recorded before the reload, because the holder and the zones are shared
    // objects that the next calls overwrite.
    const std::string zoning = zones.toString(), first = zoneData(0, 0), project = holder.toStringAll(true);

    ASSERT_TRUE(holder.toObjectAll(project));
    ASSERT_EQ(holder.makeZones(42), "OK");
    EXPECT_EQ(zones.toString(), zoning);
    EXPECT_EQ(zoneData(0, 0), first);
    EXPECT_EQ(holder.toStringAll(true), project);
    EXPECT_FALSE(holder.toObjectAll(xmiUtils::replaceTagValue(project, "1,7", "LEDON")));
}

TEST_F(HolderTest, refusesADamagedProjectAndStaysAsItWas) {
    fillThreeRows();
    const std::string project = holder.toStringAll(false);
    const auto with = [&](const char* name, const char* value) {
        return xmiUtils::replaceTagValue(project, value, name);
    };
    // The intact text has a ROWIDX of 2 for its three rows, so 1 is too few and 32000 too many.
    // The other entries name a row twice or one that is not there, drop a number, or let starts,
    // boxes and point counts disagree with the points.
    std::vector damaged{std::string("rubbish"),
                        with("ROWIDX", "1"),
                        with("ROWIDX", "32000"),
                        with("SORTEDROWS", "0,1,1"),
                        with("SORTEDROWS", "0,1,7"),
                        with("FABDIMS", "0,0,40"),
                        with("DUPIDX", "0"),
                        with("DUPIDX", "2"),
                        with("PATIDX", "900"),
                        with("PATBREAKS", "0,900"),
                        with("PATBREAKS", "0,2"),
                        with("PATBREAKS", "0"),
                        with("PATEXTENTS", "0,0,10,3"),
                        text::replaceAll(project, "#4,3#", "#4,x#")};
    // Stops short of the last closing bracket, so each of these texts is cut off inside or before
    // the final tag.
    for (std::size_t length = 0; length < project.rfind('>'); length += 7)
        damaged.push_back(project.substr(0, length));
    for (const std::string& text : damaged) {
        EXPECT_FALSE(holder.toObjectAll(text)) << text;
        // Checked after each refusal, since a half-loaded project would otherwise spoil the
        // starting point of the next round.
        ASSERT_EQ(holder.toStringAll(false), project);
    }
    // Older projects have short lists of envelopes, and boxes that belong to no pattern.
    for (const auto& old :
         {with("QROWDIMS", "1,1,2,2"), with("PATEXTENTS", "0,0,10,3,0,0,10,3,10.2,0,20,3")}) {
        // Both old forms come out in the present form, and an unfamiliar tag in front of the
        // project does not matter.
        EXPECT_TRUE(holder.toObjectAll("<ZONEWIDTH>1</ZONEWIDTH>" + old));
        EXPECT_EQ(holder.toStringAll(false), project);
    }
}

TEST_F(HolderTest, measuresAZoneProjectBehindItsDuplicateRows) {
    folder.add(
        R"(supt\resources\Mappings\ZoneFitMap.txt)",
        "<MAINSUITE>A</MAINSUITE><ZFSUITE>A</ZFSUITE><A><CALC>TRUE enter</CALC><MSG>Q W H Z</MSG><SUBS>"
        "<1s>Q|qW enter</1s><2s>W|patW enter</2s><3s>H|patH enter</3s><4s>Z|zpH enter</4s></SUBS></A>");
    fillThreeRows();
    // A row without patterns, which the measuring has to get past.
    addRow({});
    const std::string project =
        "<ZONEHEIGHT>0.6</ZONEHEIGHT><SAFEAREAHEIGHT>10</SAFEAREAHEIGHT>" + holder.toStringAll(true);
    // Width of the area, widest pattern, tallest pattern, and a last figure that agrees with 3 /
    // (0.6 * 10). The 36 is found just if reading goes on behind the duplicate row, which has no
    // points.
    EXPECT_EQ(ZonePlacementTests::evaluateZoneFileForFit(project), "40 36 3 0.5");
    // Without the stored row envelopes, the sizes have to come from the rows themselves.
    EXPECT_EQ(ZonePlacementTests::evaluateZoneFileForFit(xmiUtils::removeTag(project, "QROWDIMS")),
              "40 36 3 0.5");
    // The fixture does not reset this state, so the test does it.
    ZonePlacementTests::state = {};
}

TEST_F(HolderTest, drawsAZoneOverTheDesignAndReportsOnBoth) {
    addRow({"0,2:40,2"});
    holder.dupRow(0, 12);
    finish({0, 0, 40, 20});
    ASSERT_EQ(holder.makeZones(42), "OK");
    platform::Picture picture(6000, 3000);
    picture.setScale({0, 0, 40, 20});
    const auto colourAt = [&](float x, float y) {
        const QPoint pixel = picture.toPixel(x, y);
        return picture.pixel(pixel.x(), pixel.y());
    };
    holder.plotAll(picture, 0);
    // Drawn before the zone to show that the zone's shade leaves alone what is already there: 5,7
    // must stay black while the empty spot at 5,5 is shaded.
    picture.drawLine(0, 7, 40, 7, 0);
    holder.drawZone(picture, {0, 0}, {}, true);
    EXPECT_EQ(colourAt(5, 2), plotColours::blue);
    EXPECT_EQ(colourAt(5, 5), 0xFAFAFA);
    EXPECT_EQ(colourAt(5, 7), 0);
    EXPECT_EQ(colourAt(5, 14), 0);
    EXPECT_EQ(colourAt(5, 16), 0xFFFFFF);

    const std::string report = holder.toString();
    EXPECT_THAT(std::string(xmiUtils::viewTag(report, "ZROW0")),
                HasSubstr("=\r\n      2,TL~0,9.6\r\n      2,TR~40,9.6"));
    // The source row lies at 2 and the duplicate is moved by 12.
    EXPECT_THAT(std::string(xmiUtils::viewTag(report, "QPAT1")), HasSubstr("<TOP>14</TOP>"));

    EXPECT_TRUE(Thumbs::makeZoneThumbnail(folder.path("a.zpf")));
    EXPECT_EQ(QImage(platform::realPath(folder.path("a.zpf.bmp"))).size(), QSize(84, 84));
}
