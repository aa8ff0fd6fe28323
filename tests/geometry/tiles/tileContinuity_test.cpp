#include "geometry/tiles/tileContinuity.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListEnds.h"
#include "geometry/testShapes.h"
#include "geometry/tiles/tileSections.h"

#include <gtest/gtest.h>
#include <map>

using namespace PointListUtils;

namespace {

constexpr float tolerance = 0.00102F;

std::vector<MyPoint> loopPoints(const TileSections& pieces) {
    std::vector<MyPoint> points;
    for (const auto& piece : pieces)
        points.insert(points.end(), piece.begin(), piece.end());
    return points;
}

double length(const std::vector<MyPoint>& path) {
    double sum = 0;
    for (std::size_t i = 1; i < path.size(); ++i)
        sum += MyMath::distancePoints(path[i - 1], path[i]);
    return sum;
}

double distanceToPath(MyPoint place, const std::vector<MyPoint>& path) {
    double nearest = MyMath::distancePoints(place, path[0]);
    for (std::size_t i = 1; i < path.size(); ++i) {
        const auto [a, b] = std::pair(path[i - 1], path[i]);
        const double beside = MyMath::distancePointToLineSegment(a.x, a.y, b.x, b.y, place.x, place.y);
        if (beside >= 0) nearest = std::min(nearest, beside);
        nearest = std::min(nearest, MyMath::distancePoints(place, b));
    }
    return nearest;
}

// How far any place of one path lies from another.
double farthest(const std::vector<MyPoint>& path, const std::vector<MyPoint>& other) {
    double far = 0;
    for (std::size_t i = 1; i < path.size(); ++i) {
        for (const float part : {0.0F, 0.3F, 0.7F, 1.0F}) {
            const auto [a, b] = std::pair(path[i - 1], path[i]);
            far = std::max(far, distanceToPath({a.x + (b.x - a.x) * part, a.y + (b.y - a.y) * part}, other));
        }
    }
    return far;
}

// A closed path round the middle of a box whose sides it follows for a while, with more or fewer corners.
std::vector<MyPoint> randomLoop(RandomShapes& random) {
    const double width = random.number(1, 6);
    const double height = random.number(1, 6);
    const double squareness = random.number(1, 1.6);
    std::vector<MyPoint> loop = random.convexPolygon({0, 0}, 1, static_cast<int>(random.number(4, 40)));
    for (MyPoint& point : loop) {
        point = {std::clamp(static_cast<float>(point.x * squareness), -1.0F, 1.0F),
                 std::clamp(static_cast<float>(point.y * squareness), -1.0F, 1.0F)};
        point = MyMath::toPoint(point.x * width, point.y * height);
    }
    if (random.number(0, 1) < 0.5) std::ranges::reverse(loop);
    loop.push_back(loop.front());
    return loop;
}

}  // namespace

TEST(tileContinuity, cutsTilesByTheirKind) {
    const struct {
        const char* tile;
        const char* kind;
        const char* cut;
    } cases[] = {
        {"0,0:1,1:2,0", "ENDTOEND", "0,0:1,1:2,0$0,0:2,1"},
        {"2,0:1,1#0.5,1:0,0#", "ENDTOEND", "0,0:0.5,1#1,1:2,0$0,0:2,1"},
        {"1,0:2,1:1,2:0,1:1,0", "QUAD", "0,1:1,0%1,0:1,0:2,1%2,1:1,2%1,2:0,1$0,0:2,2"},
        {"1,0:0,1:1,2:2,1:1,0", "QUAD", "0,1:1,0:1,0%1,0:2,1%2,1:1,2%1,2:0,1$0,0:2,2"},
        // Cuts between the corners of an octagon, run through both ways.
        {"3,0:4,1:4,3:3,4:1,4:0,3:0,1:1,0:3,0", "QUAD",
         "0,2:0,1:1,0:2,0%2,0:3,0:3,0:4,1:4,2%4,2:4,3:3,4:2,4%2,4:1,4:0,3:0,2$0,0:4,4"},
        {"1,0:0,1:0,3:1,4:3,4:4,3:4,1:3,0:1,0", "QUAD",
         "0,2:0,1:1,0:1,0:2,0%2,0:3,0:4,1:4,2%4,2:4,3:3,4:2,4%2,4:1,4:0,3:0,2$0,0:4,4"},
        {"0,0:2,0:2,2:0,2:0,0", "SPLIT", "0,1:0,0:0,0:2,0:2,1%2,1:2,2:0,2:0,1$0,0:2,2"},
        // Cut where the sides have a height in common, though none of their corners do.
        {"0,0:4,1:4,3:0,2:0,0", "SPLIT", "0,1.5:0,0:0,0:4,1:4,1.5%4,1.5:4,3:0,2:0,1.5$0,0:4,3"},
        // One corner each, at different heights.
        {"0,1:3,0:4,2:1,3:0,1", "SPLIT", "0,1:0,1:3,0:4,2%4,2:1,3:0,1$0,0:4,3"},
        {"1,1:1,5:1,1", "", "1,1:1,5:1,1"},
        {"", "", ""},
    };
    for (const auto& [tile, kind, cut] : cases) {
        std::string text = tile;
        EXPECT_EQ(makeTileContinuous(text, tolerance), kind) << tile;
        EXPECT_EQ(text, cut);
    }
}

TEST(tileContinuity, aCutLoopLosesNoLine) {
    RandomShapes random;
    std::map<std::string, int> kinds;
    for (int round = 0; round < 4000; ++round) {
        const auto loop = randomLoop(random);
        auto tile = joinTile({loop});
        const auto kind = makeTileContinuous(tile, tolerance);
        ++kinds[kind];
        const auto pieces = splitTile(tile);
        ASSERT_EQ(pieces.size(), kind == "QUAD" ? 4U : 2U);
        for (std::size_t i = 0; i < pieces.size(); ++i)
            ASSERT_EQ(pieces[i].back(), pieces[(i + 1) % pieces.size()].front());

        // Near the cuts the path may move along an edge a little.
        const auto cut = loopPoints(pieces);
        const auto box = splitEndPoints(std::string_view(tile).substr(tile.find('$') + 1));
        const double diagonal = MyMath::distancePoints(box.first, box.last);
        ASSERT_LT(farthest(loop, cut), 0.026 * diagonal) << joinTile({loop}) << '\n' << tile;
        ASSERT_LT(farthest(cut, loop), 0.026 * diagonal) << joinTile({loop}) << '\n' << tile;
        ASSERT_NEAR(length(cut), length(loop), 0.1 * diagonal) << joinTile({loop}) << '\n' << tile;
    }
    EXPECT_GT(kinds["QUAD"], 500);
    EXPECT_GT(kinds["SPLIT"], 500);
}

TEST(tileContinuity, normalizesTilesToTwoByTwo) {
    const struct {
        const char* tile;
        const char* normal;
    } cases[] = {
        {"0,0:4,2#1,1%2,2$0,0:4,2", "0,0:2,2#0.5,1%1,2"},
        {"1,5:4,5$1,5:4,5", "0,0:2,0"},
        {"1,5:1,5$1,5:1,5", "1,5:1,5$1,5:1,5"},
        {"0,0:4,2", "0,0:4,2"},
        {"", ""},
    };
    for (const auto& [tile, normal] : cases)
        EXPECT_EQ(normalizeTile(tile), normal);
}
