/*
 * Checks how a quilt area is cut into zones and in what order these are sewn. Boxes stand in for
 * patterns: cut() passes them to zoneQuilt::init, and the tests then ask the zones for their
 * boxes, patterns, neighbours and corner marks. Zones are numbered from 1, row by row from the
 * left, but the way through them turns at the end of each row. Frame type, settings, margins and
 * job come from shared state that init and the queries read, so it has to be set before the call
 * it is meant for.
 */
#include "zones/model/zoneQuilt.h"

#include "pattern/activeJob.h"
#include "support/installFolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class ZoneQuiltTest : public testing::Test {
  protected:
    ZoneQuiltTest() {
        // Margins of 1 leave the sizes passed to cut() undiminished.
        ZoneMargins::state.current = {1, 1};
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>");
    }
    ~ZoneQuiltTest() override {
        ZoneSettings::state = {};
        ZoneMargins::state = {};
        ZoningParms::state = {};
        activeJob::state = {};
    }

    /// Boxes with the same bottom are one row; one that is higher than 12 is a VL pattern.
    bool cut(const DesignBox& area, MyPoint zoneSize, const std::vector<DesignBox>& boxes = {}) {
        // The row number is the bottom cut to a whole number, so bottoms of 8.2 and 8.9 would fall
        // into one row. Test boxes need bottoms at least a whole number apart to count as separate
        // rows.
        std::vector<ZonedPattern> patterns;
        for (const DesignBox& box : boxes)
            patterns.push_back({box, static_cast<int>(box.btm), box.btm, box.hgt() > 12});
        // Width is handed to init, but the height is taken from the parameters, so it must be set
        // first.
        ZoningParms::state.safeAreaY = zoneSize.y;
        return zones.init(area, zoneSize.x, patterns);
    }
    /// What is told of each zone, in the order of their numbers.
    template <typename Tell>
    std::vector<std::string> ofEach(Tell tell) const {
        // Goes along each row from the left, also where sewing runs the other way.
        std::vector<std::string> all;
        for (int row = 0; row < zones.getZoneRowCount(); ++row) {
            for (int col = 0; col < zones.getZoneCount(row); ++col)
                all.push_back(tell(ZoneAddress{row, col}));
        }
        return all;
    }
    std::vector<std::string> boxes() const {
        return ofEach([this](ZoneAddress at) { return zones.getZoneDims(at).toString(); });
    }
    // Marks of one zone are joined by #, and a zone without marks gives an empty text.
    std::vector<std::string> marks() const {
        return ofEach([this](ZoneAddress at) {
            std::string text;
            for (const ZoneMark& mark : zones.getCornerMarkers(at))
                text += (text.empty() ? "" : "#") + mark.toString();
            return text;
        });
    }

    TemporaryInstallFolder folder;
    zoneQuilt zones;
};

}  // namespace

TEST_F(ZoneQuiltTest, cutsBetweenThePatterns) {
    ASSERT_TRUE(cut({0, 0, 9, 20}, {10, 8}, {{0, 0, 9, 5}, {0, 6, 9, 11}, {0, 12, 9, 19}}));
    // A full height of 8 would cut through the second row, so the cut moves up to its top at 6.
    // From there 14 would cut the third row, so the next one is at 12.
    EXPECT_THAT(boxes(), ElementsAre("0,0,9,6", "0,6,9,12", "0,12,9,20"));

    const std::vector<DesignBox> row{{0, 0, 6, 5}, {5, 0, 11, 5}, {12, 0, 15, 5}};
    ASSERT_TRUE(cut({0, 0, 15, 5}, {9.6F, 8}, row));
    // Patterns that overlap give zones that overlap: the first ends at 6, the second starts at 5.
    // It could reach 14.6, but the third pattern ends at 15, so it stops at 12.
    EXPECT_THAT(boxes(), ElementsAre("0,0,6,5", "5,0,12,5", "12,0,15,5"));
    // The point lies in both zones, 2.9 from the middle of the first and 2.6 from that of the
    // second.
    EXPECT_EQ(zones.getClosestZone({5.9F, 1}), (ZoneAddress{0, 1}));

    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    ASSERT_TRUE(cut({0, 0, 15, 5}, {9.6F, 8}, row));
    // For SCROLL the width is not divided, even where it exceeds the zone width.
    EXPECT_THAT(boxes(), ElementsAre("0,0,15,5"));
}

TEST_F(ZoneQuiltTest, alwaysEndsWithAllPatternsOrNoZones) {
    struct Case {
        const char* what;
        DesignBox area;
        MyPoint zoneSize;
        std::vector<DesignBox> patterns;
        // Zero means that init must fail and also leave no zones behind.
        std::size_t zones;
        int job = 0;
    };
    // A pattern may overhang a zone of 8 by 0.2, but not by 0.25. The sizes 0.9F * 42 and 0.8F *
    // 12 are not exact as floats, and the rounding must not cost a pattern or add a zone. Two
    // zones of 9.6 reach 19.2; the 0.8 left over becomes a third just when a VL pattern runs into
    // it. A top border has a single row of zones, so a pattern that ends at 10, below the first
    // 9.6, finds none.
    const Case cases[] = {
        {"too wide", {0, 0, 60, 5}, {33.6F, 9}, {{0, 0, 36, 5}}, 0},
        {"too tall", {0, 0, 9, 30}, {10, 8}, {{0, 0, 9, 8.25F}}, 0},
        {"overhanging", {0, 0, 9, 16}, {10, 8}, {{0, 0, 9, 8.2F}}, 2},
        {"exactly as wide",
         {0, 0, 113.4F, 5},
         {0.9F * 42, 9},
         {{0, 0, 37.8F, 5}, {37.8F, 0, 75.6F, 5}, {75.6F, 0, 113.4F, 5}},
         3},
        {"beyond the side", {0, 0, 60, 5}, {33.6F, 9}, {{50, 0, 60.01F, 5}}, 2},
        {"no sliver of a row", {0, 0, 9, 96}, {10, 0.8F * 12}, {{0, 0, 9, 96}}, 10},
        {"a bare strip below", {0, 0, 9, 20}, {10, 9.6F}, {{0, 0.6F, 9, 9.4F}, {0, 10, 9, 19}}, 2},
        {"a strip with a piece of a VL", {0, 0, 9, 20}, {10, 9.6F}, {{0, 0, 9, 20}, {0, 10, 9, 19}}, 3},
        {"no height", {0, 0, 9, 96}, {10, -1}, {}, 0},
        {"next to no width", {0, 0, 9999999, 5}, {0.001F, 9}, {}, 0},
        {"a border", {0, 0, 20, 30}, {10, 9.6F}, {{0, 0, 9, 9}}, 2, activeJob::zonedTopBorder},
        {"a border in the second row",
         {0, 0, 9, 11},
         {10, 9.6F},
         {{0, 0.5F, 9, 10}},
         0,
         activeJob::zonedTopBorder},
    };
    for (const Case& each : cases) {
        // Set in each round, so that the border job does not carry over into a case without one.
        activeJob::state.activeJobType = each.job;
        EXPECT_EQ(cut(each.area, each.zoneSize, each.patterns), each.zones > 0) << each.what;
        EXPECT_EQ(boxes().size(), each.zones) << each.what;
    }
}

TEST_F(ZoneQuiltTest, sewsTheZonesInASerpentine) {
    ASSERT_TRUE(cut({0, 0, 30, 30}, {10, 10}));
    std::string way;
    ZoneAddress at;
    // getNextZone moves the address on by itself. The step is added before the condition is
    // tested, so DONE still appears in the text. A star marks the zone where sewing enters a row:
    // 6 in the second row, which runs from right to left.
    for (std::string step; step != "DONE"; way += step + ' ') {
        way += std::to_string(zones.getZoneNumber(at)) + (zones.atFirstZoneInRow(at) ? "* " : " ");
        step = zones.getNextZone(at);
    }
    EXPECT_EQ(way,
              "1* NEXTRIGHT 2 NEXTRIGHT 3 DOWNRIGHT 6* NEXTLEFT 5 NEXTLEFT 4 DOWNLEFT 7* NEXTRIGHT 8 "
              "NEXTRIGHT 9 DONE ");
    EXPECT_THAT(
        ofEach([&](ZoneAddress each) { return zones.zonePosition(each) + zones.getZoneGridPosition(each); }),
        ElementsAre("TL0LT", "TM0MT", "TR0RT", "ML1LM", "MM1MM", "MR1RM", "ML0LB", "MM0MB", "MR0RB"));
    // An address beyond the rows counts as the end and has no patterns.
    EXPECT_TRUE(zones.atLastZone({7, 0}));
    EXPECT_TRUE(zones.getPatList({7, 0}).empty());
}

TEST_F(ZoneQuiltTest, turnsPatternRowsByTheSettings) {
    ASSERT_TRUE(
        cut({0, 0, 9, 20}, {10, 10}, {{0, 11, 4, 14}, {4, 11, 9, 14}, {0, 15, 4, 19}, {4, 15, 9, 19}}));
    using Groups = std::vector<PatternGroup>;
    // Each group lists pattern indices in sewing order and whether that order is reversed.
    // ALTERNATE lets this second zone row begin from the right. LEFTTORIGHT then keeps one
    // direction for both pattern rows, while the other two modes turn at each.
    for (const auto& [mode, start, groups] :
         {std::tuple{"LEFTTORIGHT", "FROMLEFT", Groups{{{0, 1}, false}, {{2, 3}, false}}},
          std::tuple{"LEFTTORIGHT", "ALTERNATE", Groups{{{1, 0}, true}, {{3, 2}, true}}},
          std::tuple{"CONTINUOUS", "FROMLEFT", Groups{{{0, 1}, false}, {{3, 2}, true}}},
          std::tuple{"BACKANDFORTH", "ALTERNATE", Groups{{{1, 0}, true}, {{2, 3}, false}}}}) {
        ZoneSettings::state.sewMode = mode;
        ZoneSettings::state.startRow = start;
        EXPECT_EQ(zones.getPatList({1, 0}), groups) << mode << start;
    }
    EXPECT_THAT(zones.getZoneRowInitStatus(0), ElementsAre("EMPTY"));
}

TEST_F(ZoneQuiltTest, findsTheStartOfARezoningBehindVLPatternsAndEmptyZones) {
    ASSERT_TRUE(cut({0, 0, 9, 40}, {10, 10}, {{0, 0, 9, 30}, {0, 1, 9, 5}, {0, 22, 9, 28}}));
    // Zone 2 has no pattern but the VL one, so the search goes on to index 2 further down. Behind
    // the last pattern the result is their count, 3.
    EXPECT_EQ(zones.getFirstPatternIdxInZone(2), 2);
    EXPECT_EQ(zones.getFirstPatternIdxInZone(4), 3);
}

TEST_F(ZoneQuiltTest, marksEveryCornerOnceAndBeforeItIsNeeded) {
    ASSERT_TRUE(cut({0, 0, 40, 20}, {20, 10}));
    // Sewing goes 1, 2, 4, 3. The corner at 20,10 belongs to three later zones and gets one mark
    // with three names. Zone 4 marks a corner for 3, which comes after it, and 3 as the last zone
    // marks none.
    EXPECT_THAT(marks(),
                ElementsAre("3,TL~0,10#4,TL|3,TR|2,BL~20,10#2,TL~20,0", "4,TR~40,10", "", "3,BR~20,20"));

    ASSERT_TRUE(cut({0, 0, 50, 30}, {50, 10}));
    EXPECT_THAT(marks(), ElementsAre("2,TL~0,10#2,TR~50,10", "3,TL~0,20#3,TR~50,20", ""));

    ZoneSettings::state.placementMode = "CENTER";
    ASSERT_TRUE(cut({0, 0, 40, 20}, {40, 10}, {{0, 0, 40, 10}, {0, 5, 40, 15}, {0, 10, 40, 20}}));
    // In CENTER mode one mark at the middle of the next zone's top is enough. The zones overlap,
    // so that top lies inside the zone being sewn.
    EXPECT_THAT(marks(), ElementsAre("2,TC~20,5", "3,TC~20,10", ""));
}
