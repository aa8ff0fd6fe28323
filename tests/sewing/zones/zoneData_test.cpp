/*
 * Checks that cutting a design into zones neither loses a line nor sews it twice. Rows go into the
 * shared holder, makeZones cuts them, and sewn() shifts the zones' data back into design
 * coordinates, so that both sides can be compared as strokes. Random quilts test this in general,
 * while fixed ones pin the exact data of a zone, where a colon joins two points and # is a break.
 * Zones are shared state too: strokes wanted from before a rezoning have to be taken before it.
 */
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "sewing/zones/rezoning.h"
#include "zones/holder/zonedDesign.h"

#include <cmath>
#include <random>

namespace {

struct Stroke {
    MyPoint from, to;

    float length() const { return std::hypot(to.x - from.x, to.y - from.y); }
    MyPoint at(float part) const {
        return {from.x + part * (to.x - from.x), from.y + part * (to.y - from.y)};
    }
    // Measures the distance from the point to the nearest place on the stroke. For a stroke from
    // (0, 0) to (10, 0) and the point (4, 0.001), along is 40, divided by 100 it gives 0.4, and
    // the foot (4, 0) is 0.001 away, within 0.002. The 1e-9 keeps a stroke without length from
    // dividing by zero.
    bool passes(MyPoint point) const {
        constexpr float near = 0.002F;
        if (point.x < std::min(from.x, to.x) - near || point.x > std::max(from.x, to.x) + near) return false;
        const float along = (point.x - from.x) * (to.x - from.x) + (point.y - from.y) * (to.y - from.y);
        const MyPoint foot = at(std::clamp(along / std::max(length() * length(), 1e-9F), 0.0F, 1.0F));
        return std::hypot(foot.x - point.x, foot.y - point.y) < near;
    }
};
using Strokes = std::vector<Stroke>;

// Neither the way to a pen-up point nor the way from it becomes a stroke: A, B, up, C, D gives AB
// and CD. A path of fewer than two points adds nothing.
void append(Strokes& strokes, const std::vector<MyPoint>& path, MyPoint shift) {
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (isPenUp(path[i - 1]) || isPenUp(path[i])) continue;
        strokes.push_back(
            {{path[i - 1].x + shift.x, path[i - 1].y + shift.y}, {path[i].x + shift.x, path[i].y + shift.y}});
    }
}

// The three sampled points may lie on different strokes, because the edge of a zone can cut a line
// into pieces.
bool covers(const Strokes& strokes, const Stroke& line) {
    return std::ranges::all_of(std::array{0.02F, 0.5F, 0.98F}, [&](float part) {
        return std::ranges::any_of(
            strokes, [point = line.at(part)](const Stroke& each) { return each.passes(point); });
    });
}

class ZoneDataTest : public ZonedDesign {
  protected:
    /// Rows of boxes with a diagonal, of any size and some too large for the safe area. Returns their lines.
    Strokes fillAtRandom(float width) {
        // Draws one of 10001 even steps, both ends included: a draw of 5000 between 1 and 9 gives
        // 5.
        const auto between = [this](float low, float high) {
            return numbers::roundTo(low + (high - low) * static_cast<float>(random() % 10001) / 10000, 3);
        };
        Strokes lines;
        holder.init();
        float top = between(0, 2);
        while (top < 35) {
            const int row = holder.addRow();
            // About one row in five is higher than the area of 12 and has to be cut. The step is
            // at least the height, so rows do not overlap.
            const float height = random() % 5 == 0 ? between(13, 25) : between(1, 9);
            const float step = height + (random() % 2 == 0 ? 0 : between(0, 4));
            const bool repeats = random() % 3 == 0;
            for (float left = random() % 2 == 0 ? 0 : between(0, 3); left < width - 1;) {
                const float right = std::min(width, left + between(2, 30));
                const float bottom = top + (height > 12 ? height : between(height / 2, height));
                const std::vector<MyPoint> path{{left, top},    {right, top}, {right, bottom},
                                                {left, bottom}, {left, top},  {right, bottom}};
                holder.addPattern(path);
                append(lines, path, {});
                if (repeats) append(lines, path, {0, step});
                // Boxes may overlap by up to 1. The loop still ends: a box is at least 2 wide
                // unless the quilt's width cuts it, and then left is at least width - 1.
                left = right + between(-1, 3);
            }
            // The holder repeats the row itself, so the expected lines got the same copy, one step
            // lower, by hand above.
            if (repeats) holder.dupRow(row, step);
            top += repeats ? 2 * step : step;
        }
        finish({0, 0, width, numbers::roundTo(top, 3)});
        return lines;
    }

    /// What the zones sew, in the order of sewing and where it lies in the design.
    Strokes sewn(int rowCount = 9999) const {
        // The first zone is taken whatever rowCount is, since the test comes after it; getNextZone
        // moves the address on. With rowCount 1 the result is the zones of row 0.
        Strokes strokes;
        ZoneAddress at;
        do {
            append(strokes, holder.getZoneData(at), zones.zone(at).getZoneCorner(ZoneCorner::TL));
        } while (zones.getNextZone(at) != "DONE" && at.row < rowCount);
        return strokes;
    }

    // The seed is fixed and each test has its own fixture, so a failing run can be repeated. One
    // draw more or less changes the quilts after it.
    std::mt19937 random{12};
};

}  // namespace

TEST_F(ZoneDataTest, allZonesTogetherSewEveryLineOnceAlsoFromTheirProject) {
    for (int run = 0; run < 48; ++run) {
        // The remainders by 2, 3, 4 and 8 pair up differently for 24 runs, so 48 runs meet each
        // combination of frame, mode, start and sewThru twice.
        SCOPED_TRACE(run);
        useFrame(run % 2 == 0 ? "HOOP" : "SCROLL");
        ZoneSettings::state.sewMode = std::array{"LEFTTORIGHT", "BACKANDFORTH", "CONTINUOUS"}[run % 3];
        ZoneSettings::state.startRow = run % 8 < 4 ? "FROMLEFT" : "ALTERNATE";
        sewingValues::state.sewThru = run % 4 < 2;
        const Strokes lines = fillAtRandom(run % 2 == 0 ? 90 : 40);
        ASSERT_EQ(holder.makeZones(42), "OK");
        const Strokes strokes = sewn();

        // Drawn length minus sewn length. It finds a line that is sewn twice, which covers()
        // cannot see.
        double missing = 0;
        for (const Stroke& line : lines) {
            ASSERT_TRUE(covers(strokes, line)) << line.from.toString() << ' ' << line.to.toString();
            missing += line.length();
        }
        const DesignBox inner = holder.getOverallDims().grown(-0.21F);
        const bool mayJoin = sewingValues::state.sewThru || ZoneSettings::state.sewMode == "CONTINUOUS";
        for (const Stroke& stroke : strokes) {
            // A join is either a very short stroke or one whose middle lies outside the box drawn
            // in by 0.21, that is, along the quilt's edge.
            const bool isJoin = stroke.length() < 0.11F || !inner.contains(stroke.at(0.5F));
            EXPECT_TRUE(covers(lines, stroke) || (mayJoin && isJoin)) << stroke.from.toString();
            missing -= stroke.length();
        }
        if (!mayJoin) {
            EXPECT_NEAR(missing, 0, 0.6);
        }

        const std::string zoning = zones.toString();
        ASSERT_TRUE(holder.toObjectAll(holder.toStringAll(true)));
        ASSERT_EQ(holder.makeZones(42), "OK");
        EXPECT_EQ(zones.toString(), zoning);
        // Strokes are equal if each has both ends of the other on it, so rounding in the project
        // text does no harm.
        EXPECT_TRUE(std::ranges::equal(sewn(), strokes, [](const Stroke& a, const Stroke& b) {
            return a.passes(b.from) && a.passes(b.to) && b.passes(a.from) && b.passes(a.to);
        }));
    }
}

TEST_F(ZoneDataTest, aRezoningLosesNothingThatIsUnsewn) {
    for (int run = 0; run < 24; ++run) {
        SCOPED_TRACE(run);
        useFrame(run % 2 == 0 ? "HOOP" : "SCROLL");
        ZoningParms::init();
        const Strokes lines = fillAtRandom(40);
        ASSERT_EQ(holder.makeZones(42), "OK");
        // Between 1 and the last row, so that something is sewn before the rezoning and something
        // is left. One zone row alone would make the divisor zero, but a quilt at least 35 high
        // has more.
        const int row = 1 + run % (zones.getZoneRowCount() - 1);
        Strokes strokes = sewn(row);

        ASSERT_TRUE(rezoning::applyRezone({rezoning::Start::zone, row}, 11.5F, {}));
        for (const Stroke& stroke : sewn()) {
            EXPECT_GT(std::min(stroke.from.y, stroke.to.y), ZoningParms::state.topEdge - 0.02F);
            strokes.push_back(stroke);
        }
        for (const Stroke& line : lines)
            ASSERT_TRUE(covers(strokes, line)) << line.from.toString() << ' ' << line.to.toString();
    }
}

TEST_F(ZoneDataTest, sewsThroughAlongTheEdgesOfTheQuiltAndNotThoseOfTheZone) {
    sewingValues::state.sewThru = true;
    ZoneSettings::state.sewMode = "CONTINUOUS";
    addRow({"5,1:10,0", "20,0:30,9"});
    addRow({"5,12:10,9.7", "20,9.7:40,12"});
    addRow({"0,14:40,15"});
    addRow({"40,17:30,18"});
    finish({0, 0, 40, 40});
    ASSERT_EQ(holder.makeZones(42), "OK");
    EXPECT_EQ(zoneData(0), "5,1:10,0:20,0:30,9");
    // The second zone begins at 9.6, so 9.7 becomes 0.1. Its lines end close to the zone's top
    // there but are not joined, whereas those that meet the quilt's right side at x 40, at 12 and
    // 15, are.
    EXPECT_EQ(zoneData(1), "5,2.4:10,0.1#20,0.1:40,2.4:40,5.4:0,4.4#40,7.4:30,8.4");
}

TEST_F(ZoneDataTest, leadsAlongNoEdgeToAFigureThatItHasNotCut) {
    sewingValues::state.sewThru = true;
    ZoneSettings::state.sewMode = "CONTINUOUS";
    // The figures at 5 and 35 return exactly to their start and are not led on. The one at 25 ends
    // 0.004 beside it, counts as open and is joined to 28,0.
    addRow({"5,0:6,2:4,2:5,0", "20,0:22,2", "25,0:26,2:25.004,0", "28,0:30,2", "35,0:36,2:34,2:35,0"});
    addRow({"38,5:40,3"});
    finish({0, 0, 40, 12});
    ASSERT_EQ(holder.makeZones(42), "OK");
    EXPECT_EQ(zoneData(0),
              "5,0:6,2:4,2:5,0#20,0:22,2#25,0:26,2:25.004,0:28,0:30,2#35,0:36,2:34,2:35,0#40,3:38,5");
}

TEST_F(ZoneDataTest, leadsAlongAnEdgeOnlyWhereThatHasCutALine) {
    sewingValues::state.sewThru = true;
    ZoneSettings::state.sewMode = "CONTINUOUS";
    addRow({"1,3:2,-3:4,-3:5,3:6,0", "8,0:9,3", "12,3:13,0#15,0:16,3",
            "20,3:21,-3#23,0:24,3",  // it leaves the quilt and ends there
            "30,3:31,0#31.05,0:32,3", "35,3:36,0#38,3:40,3"});
    addRow({"38,6:40,5"});
    holder.setPatternExtents();
    // The clip cuts at this box, so the box comes first. The line from 1,3 to 2,-3 then ends at
    // 1.5,0.
    holder.forceOverAllDims({0, 0, 40, 12});
    holder.doFinalClip();
    holder.finishQuilt();
    ASSERT_EQ(holder.makeZones(42), "OK");
    const char* data =
        "1,3:1.5,0:4.5,0:5,3:6,0:8,0:9,3#12,3:13,0#15,0:16,3#20,3:20.5,0#23,0:24,3#"
        "30,3:31,0:31.05,0:32,3#35,3:36,0#38,3:40,3#40,5:38,6";
    EXPECT_EQ(zoneData(0), data);

    const std::string project = holder.toStringAll(true);
    ASSERT_TRUE(holder.toObjectAll(project));
    EXPECT_EQ(zoneData(0), data);
    // Older projects have one kind of break, and are sewn as they were.
    ASSERT_TRUE(holder.toObjectAll(text::replaceAll(project, "-9999999,0", "-9999999,-9999999")));
    // With one kind of break, the gaps from 13 to 15 and from 20.5 to 23 on the top edge, and from
    // 3 to 5 on the right side, are sewn along as well.
    EXPECT_EQ(zoneData(0),
              "1,3:1.5,0:4.5,0:5,3:6,0:8,0:9,3#12,3:13,0:15,0:16,3#20,3:20.5,0:23,0:24,3#"
              "30,3:31,0:31.05,0:32,3#35,3:36,0#38,3:40,3:40,5:38,6");
}

TEST_F(ZoneDataTest, doesNotTakeTheSideOfAPartForTheEdgeOfTheQuilt) {
    sewingValues::state.sewThru = true;
    addRow({"5,1:24,2", "24,8:5,9"});
    finish({0, 0, 24, 12});
    for (const auto& [grid, data] :
         {std::pair{"1,12,24", "5,1:24,2:24,8:5,9"}, std::pair{"1,12,40", "5,1:24,2#24,8:5,9"}}) {
        // With 24 as the last number the lines end on the right edge and are joined there. With 40
        // the same x of 24 is no edge, and the break stays.
        holder.rowDimList = grid;
        ASSERT_EQ(holder.makeZones(42), "OK");
        EXPECT_EQ(zoneData(0), data);
    }
}

TEST_F(ZoneDataTest, aLineOnTheEdgeBetweenTwoZonesIsSewnByOne) {
    addRow({"0,0:0,9.6:20,9.6:20,19"});
    finish({0, 0, 40, 19});
    ASSERT_EQ(holder.makeZones(42), "OK");
    EXPECT_EQ(zoneData(0), "0,0:0,9.6:20,9.6");
    EXPECT_EQ(zoneData(1), "20,0:20,9.4");
}

TEST_F(ZoneDataTest, aFrameOnTheEdgeOfAZoneIsSewnOnceAlsoInTheRestOfAQuilt) {
    const auto inches = [](const Strokes& strokes) {
        float sum = 0;
        for (const Stroke& stroke : strokes)
            sum += stroke.length();
        return sum;
    };
    // The frame's top lies on the zone edge at 9.6 or a rounding error beside it. The first zone
    // has to take just that side of 20, out of a frame of 2 * (20 + 15) = 70.
    for (const float top : {9.6F, 9.59998F, 9.600003F, 9.60004F}) {
        SCOPED_TRACE(top);
        ZoningParms::init();
        holder.init();
        holder.addRow();
        holder.addPattern(std::vector<MyPoint>{{5, top}, {25, top}, {25, top + 15}, {5, top + 15}, {5, top}});
        finish({0, 0, 40, 25});
        ASSERT_EQ(holder.makeZones(42), "OK");
        const Strokes first = sewn(1);
        EXPECT_NEAR(inches(first), 20, 0.01);
        EXPECT_NEAR(inches(sewn()), 70, 0.01);
        ASSERT_TRUE(rezoning::applyRezone({rezoning::Start::zone, 1}, 12, {}));
        EXPECT_NEAR(inches(first) + inches(sewn()), 70, 0.01);
    }
}

TEST_F(ZoneDataTest, aQuiltThatDoesNotBeginAtTheOriginLosesNothing) {
    addRow({"5,2:30,4"});
    finish({5, 2, 30, 4});
    ASSERT_EQ(holder.makeZones(42, breakPoint), "OK");
    EXPECT_EQ(zoneData(0, -1), "0,2:25,4");
}
