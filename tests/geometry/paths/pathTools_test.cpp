/*
 * Runs the conversions between point lists and other texts: a thinned and scaled list for a
 * preview, carriage moves read from a log, a script written out, and pattern rows read in. The
 * tests share a fixture that sets 8 stitches per inch and swaps the save hook for one that appends
 * to a string, so a test can compare what was stored. The fixture's destructor resets the sewing
 * values to their defaults and hands the earlier hook back.
 */
#include "geometry/paths/pathTools.h"

#include "geometry/points/sewingValues.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

namespace {

class PathTools : public testing::Test {
  protected:
    PathTools() {
        sewingValues::state.setStitchesPerInch(8);
        // The hook captures this fixture, so it must not outlive it; the one it replaces is kept
        // for the destructor. Entries are appended without a separator, so an unexpected second
        // save would also break the comparison.
        previous = setSaveMeta([this](const auto& key, const auto& value) { saved += key + '=' + value; });
    }
    ~PathTools() override {
        sewingValues::state = {};
        setSaveMeta(previous);
    }

    SaveMeta previous;
    std::string saved;
};

}  // namespace

TEST_F(PathTools, simplifiesWhatWouldNotBeSeen) {
    const struct {
        const char* list;
        float scale;
        const char* simplified;
    } cases[] = {
        {"0,0:0.01,0:0.02,0:1,0", 1, "0,0:1,0"},
        {"0,0:0.01,0:0.02,0:1,0", 100, "0,0:0.01,0:0.02,0:1,0"},
        {"0,0:0.01,0:0.01,0.01:1,1", 1, "0,0:0.01,0:1,1"},
        // Breaks and the points beside them stay, in whatever form they come.
        {"0,0:0.01,0:0.02,0#0.03,0:0.04,0:0.05,0", 1, "0,0:0.02,0#0.03,0:0.05,0"},
        {"0,0:0.01,0:0.02,0:#:0.03,0:0.04,0:0.05,0", 1, "0,0:0.02,0#0.03,0:0.05,0"},
        {"1,2#3,4", 1, "1,2#3,4"},
        {"#", 1, "#"},
        {"", 1, ""},
    };
    // Taken by copy on purpose: the scale is an in-out argument, and the elements of the const
    // table could not be bound to it.
    for (auto [list, scale, simplified] : cases)
        EXPECT_EQ(preparePlotTesterList(list, "", scale), simplified) << list;
}

// The expected scales agree with an area 42 wide and 12 high: 10 by 2 gives min(42/10, 12/2) =
// 4.2, and 1 by 3 gives 12/3 = 4. Only a size measured from the list itself is stored; a size
// passed in is used without saving.
TEST_F(PathTools, fitsThePathIntoTheSafeArea) {
    const struct {
        const char* list;
        const char* size;
        float scale;
        const char* saved;
    } cases[] = {
        {"0,0:10,2", "", 4.2F, "TMPDIMS=10,2"},
        {"0,0:2,2", "", 6, "TMPDIMS=2,2"},
        {"0,0:10,0", "", 4.2F, "TMPDIMS=10,0"},
        {"0,0:10,2", "1,3", 4, ""},
        {"0,0:10,2", "0,0", -1, ""},
        {"0,0:10,2", "INVALID", -1, ""},
    };
    for (const auto& [list, size, scale, item] : cases) {
        saved.clear();
        // Stays -1 when the size is zero or unreadable, which shows that the scale was left alone.
        float found = -1;
        EXPECT_EQ(preparePlotTesterList(list, size, found), list);
        EXPECT_FLOAT_EQ(found, scale) << list << ' ' << size;
        EXPECT_EQ(saved, item);
    }
}

TEST_F(PathTools, readsTheWayOfTheCarriageFromALog) {
    const std::string log =
        "## Sewing Pattern ##\r\n"
        "~ Encoder XY Positions: -500  1000\r\n"
        ":   MOVE ABS                          -1000       2000     \r\n"
        ":   MOVE ABS IM                     3000      -4000     100\n"
        "~ Encoder XY Positions: ?\r\n"
        ":   MOVE ABS\r\n"
        ":   MOVE REL                        3000      4000\r\n";
    // Signs are dropped and thousands become units. With 500 and 1000 added, the encoder reading
    // 500, 1000 becomes 1,2; with 0 as the first value, the reading yields no point.
    EXPECT_EQ(plotTesterLogToPointList(log, 500, 1000), "1,2:1,2:3,4");
    EXPECT_EQ(plotTesterLogToPointList(log, 0, 1000), "1,2:3,4");
}

TEST_F(PathTools, writesAScriptForTheDrawingEngine) {
    // Each coordinate becomes 400 times itself plus 200, so 0.5 gives 400 and -1 gives -200;
    // 0.00125 gives 200.5, written as 200. A section starts with M, and the trailing break adds no
    // empty one.
    EXPECT_EQ(pointListToEngineScript("0,0:1,0.5:#:-1,0.00125#", "C:\\Designs\\Wave Row.TXT"),
              "x = [200,600];\r\ny = [200,400];\r\nc = [\"M\",\"L\"];\r\n"
              "x = [-200];\r\ny = [200];\r\nc = [\"M\"];\r\n"
              "patName = \"wave row\";");
}

TEST_F(PathTools, readsThePlainLinesOfAPattern) {
    const auto list = textLinesToPointList(
        "header 1 2 3 0\r\n1,1 3,1 0,0 0,0 0 7\r\n3,1 4,1 0,0 0,0 2\r\n\r\n"
        "3,1 5,1 3,2 5,2 1\r\n5,1 7,1 6,2 0,0 4\r\n8,1 9,1");
    EXPECT_TRUE(list.starts_with("1,1:3,1:3,1:")) << list;
    // The last row has only two points and no kind, so it adds nothing.
    EXPECT_TRUE(list.ends_with(":7,1")) << list;
    // The middles of both curves, and where they meet.
    EXPECT_NE(list.find(":4,1.75:"), std::string::npos) << list;
    EXPECT_NE(list.find(":5,1:5,1:"), std::string::npos) << list;
    // Both curves are cubic, with middles at (start + 3c1 + 3c2 + end)/8. The second row has one
    // control point, which counts twice: y is (1 + 6 + 6 + 1)/8 = 1.75, where a quadratic would
    // give 1.5.
    EXPECT_NE(list.find(":6,1.75:"), std::string::npos) << list;
}
