#include "sewing/clipping/trimming.h"

#include "core/records/xmiUtils.h"
#include "geometry/points/mathBasics.h"
#include "sewing/clipping/ClipperController.h"
#include "sewing/clipping/PathArranger.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>
#include <random>

using namespace clipping;
using testing::HasSubstr;

namespace {

constexpr auto box = "4,4:8,4:8,8:4,8";
const Path workArea{{0, 0}, {42, 0}, {42, 12}, {0, 12}};

std::string withoutJoints(Paths paths) {
    for (Path& path : paths)
        path.erase(std::unique(path.begin(), path.end()), path.end());
    return pathsText(paths);
}

/// How far a point lies inside an outline; negative outside.
double depthIn(const Path& outline, MyPoint p) {
    double nearest = 1e9;
    bool isInside = false;
    MyPoint a = outline.back();
    for (const MyPoint b : outline) {
        const double dx = b.x - a.x, dy = b.y - a.y, squared = dx * dx + dy * dy;
        const double t =
            squared > 0 ? std::clamp(((p.x - a.x) * dx + (p.y - a.y) * dy) / squared, 0.0, 1.0) : 0;
        nearest = std::min(nearest, std::hypot(a.x + t * dx - p.x, a.y + t * dy - p.y));
        if ((a.y > p.y) != (b.y > p.y) && a.x + (p.y - a.y) / dy * dx > p.x) isInside = !isInside;
        a = b;
    }
    return isInside ? nearest : -nearest;
}

double lengthOf(const Paths& paths) {
    double length = 0;
    for (const Path& path : paths)
        for (std::size_t i = 1; i < path.size(); ++i)
            length += MyMath::distancePoints(path[i - 1], path[i]);
    return length;
}

/// The least and the greatest depth, in whichever region it is greatest, along all lines.
std::pair<double, double> depthsOf(const Paths& paths, const Paths& regions) {
    double least = 1e9, greatest = -1e9;
    for (const Path& path : paths) {
        for (std::size_t i = 1; i < path.size(); ++i) {
            const MyPoint a = path[i - 1], b = path[i];
            for (const float t : {0.0F, 0.2F, 0.5F, 0.8F, 1.0F}) {
                double depth = -1e9;
                for (const Path& region : regions)
                    depth = std::max(depth, depthIn(region, {a.x + t * (b.x - a.x), a.y + t * (b.y - a.y)}));
                least = std::min(least, depth);
                greatest = std::max(greatest, depth);
            }
        }
    }
    return {least, greatest};
}

std::string solutionOf(ClipperController::Elements elements) {
    if (ClipperController::sendClipEngineCommand(elements) == "FAIL") return "FAIL";
    return xmiUtils::getTag(ClipperController::readClipEngineReply(), "SOLUTION");
}

}  // namespace

TEST(Trimming, cutsOpenPathsInTheirOwnOrderAndDirection) {
    const struct {
        const char *path, *regions, *in, *out;
    } cases[] = {
        {"0,6:10,6:2,7", box, "4,6:8,6#8,6.25:4,6.75", "0,6:4,6#8,6:10,6:8,6.25#4,6.75:2,7"},
        {"0,0:2,1:0,0:1,3", box, "", "0,0:2,1:0,0:1,3"},
        {"1.5,3.5:1.5,3.5:10.5,3.5", box, "", "1.5,3.5:1.5,3.5:10.5,3.5"},
        {"0,4:12,4#8,0:8,12", box, "4,4:8,4#8,4:8,8", "0,4:12,4#8,0:8,12"},  // along the outline
        {"2,6:6,2", box, "", "2,6:6,2"},                                     // touches a corner
        {"2,2:10,10", box, "4,4:8,8", "2,2:4,4#8,8:10,10"},                  // through two corners
        {"0,6:12,6", "4,4:8,4:8,8:6,6:4,8", "4,6:8,6", "0,6:4,6#8,6:12,6"},  // grazes a notch in its middle
        {"0,6:12,6", "1,1:2,2#4,4:8,4:8,8:4,8:4,4", "4,6:8,6",
         "0,6:4,6#8,6:12,6"},                         // two points are no region
        {"0,6:12,6", "0,6:5,6:9,6", "", "0,6:12,6"},  // nor are three in a line
        {"0,6:12,6", "4,4:8,4:8,8:4,8#6,5:9,5:9,7:6,7", "4,6:9,6", "0,6:4,6#9,6:12,6"},
        // along one outline, but within the other
        {"6,0:6,12", "4,4:8,4:8,8:4,8#6,5:9,5:9,7:6,7", "6,4:6,8", "6,0:6,4#6,8:6,12"},
        // traced on beyond its beginning
        {"0,6:12,6", "4,4:8,4:8,8:4,8:4,4:8,4:8,8", "4,6:8,6", "0,6:4,6#8,6:12,6"},
        // what is left over goes, a dot stays
        {"3.95,6:10,6#5,2:5.05,2", box, "4,6:8,6", "8,6:10,6#5,2:5.05,2"},
    };
    for (const auto& [path, regions, in, out] : cases) {
        EXPECT_EQ(ClipperController::clipPathsKeepInOut(path, regions, false), in) << path;
        EXPECT_EQ(ClipperController::clipPathsKeepInOut(path, regions, true), out) << path;
    }
}

TEST(Trimming, keepsRandomPatternsAndTheirTravelOnTheRightSide) {
    std::mt19937 random(19);
    const auto between = [&](float low, float high) {
        return low + (high - low) * (random() % 10000) / 10000.0F;
    };
    for (int round = 0; round < 60; ++round) {
        SCOPED_TRACE(round);
        // On whole inches lines meet corners and run along sides.
        const auto at = [&](float x, float y) {
            return round % 3 == 0 ? MyPoint{std::floor(x), std::floor(y)} : MyPoint{x, y};
        };
        Paths regions(1 + round % 4), pattern(3);
        for (Path& region : regions) {
            const MyPoint centre{between(2, 10), between(1, 11)};
            for (int corner = 0; corner < 9; ++corner) {
                const float angle = 0.698F * corner * (round % 2 == 0 ? 1 : -1), radius = between(1, 4.5F);
                region.push_back(
                    at(centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)));
            }
        }
        for (Path& path : pattern)
            while (path.size() < 15)
                path.push_back(at(between(0, 14), between(0, 12)));

        const Paths outside = *trimBackground(pattern, regions, Keep::out);
        const Paths inside = *trimBackground(pattern, regions, Keep::in);
        const Paths around = trimAndArrange({pattern, regions, workArea, Keep::out})->paths;
        const Paths within = trimAndArrange({pattern, regions, workArea, Keep::in})->paths;
        EXPECT_LE(depthsOf(around, regions).second, 0.01);
        EXPECT_GE(depthsOf(within, regions).first, -0.01);
        EXPECT_GE(lengthOf(around), lengthOf(outside) - 0.001);
        EXPECT_GE(lengthOf(within), lengthOf(inside) - 0.001);
        EXPECT_LE(around.size(), outside.size());
        const Paths edged = trimAndArrange({pattern, regions, workArea, Keep::out, SewCode::border})->paths;
        EXPECT_LE(depthsOf(edged, regions).second, 0.01);

        // What was applied before holds as well.
        const Paths first{regions.front()}, others(regions.begin() + 1, regions.end());
        const Limits applied{{ClipOutline(first), Keep::in}};
        const Paths further = trimAndArrange({*trimBackground(pattern, first, Keep::in),
                                              others,
                                              workArea,
                                              Keep::out,
                                              SewCode::border,
                                              {},
                                              applied})
                                  ->paths;
        EXPECT_GE(depthsOf(further, first).first, -0.01);
        EXPECT_LE(depthsOf(further, others).second, 0.01);

        if (round % 3 == 0) continue;  // what runs along a side is kept by both
        constexpr double leftOver = 0.3;
        EXPECT_NEAR(lengthOf(outside) + lengthOf(inside), lengthOf(pattern), leftOver);
    }
}

TEST(Trimming, joinsThePiecesAlongTheOutlines) {
    const struct {
        const char *pattern, *regions;
        SewCode code;
        const char *mode, *sewn;
    } cases[] = {
        {"0,5:12,5", box, SewCode::plain, "SEW", "0,5:4,5#8,5:12,5"},
        {"12,5:0,5", box, SewCode::continuous, "SEWCONTINUOUS", "12,5:8,5:8,4:4,4:4,5:0,5"},
        {"0,5:12,5", box, SewCode::border, "SEWREGION", "0,5:4,5:4,4:8,4:8,8:4,8:4,5:4,4:8,4:8,5:12,5"},
        // Traced once more, from its second corner on.
        {"0,5:12,5", "4,4:8,4:8,8:4,8:8,4:8,8:4,8:4,4", SewCode::border, "SEWREGION",
         "0,5:4,5:4,4:8,4:8,8:4,8:4,5:4,4:8,4:8,5:12,5"},
        // The loop comes before the free end.
        {"0,5:10,5:10,7:0,7", box, SewCode::continuous, "SEWCONTINUOUS",
         "0,5:4,5:4,4:8,4:8,5:10,5:10,7:8,7:8,8:4,8:4,7:0,7"},
        // Over to a second region and back.
        {"0,5:11,5:11,7:5,7", "4,4:8,4:8,8:4,8#10,4:14,4:14,8:10,8", SewCode::continuous, "SEWCONTINUOUS",
         "0,5:4,5:4,4:8,4:8,5:10,5:10,7:8,7"},
        // The shorter way leads through the second region.
        {"0,5.5:12,5.5", "4,4:8,4:8,8:4,8#5,2:7,2:7,5:5,5", SewCode::continuous, "SEWCONTINUOUS",
         "0,5.5:4,5.5#12,5.5:8,5.5"},
        {"0,1:2,1", box, SewCode::border, "SEWREGION", "0,1:2,1#4,4:8,4:8,8:4,8:4,4"},
        {"20,1:22,1#0,1:2,1", box, SewCode::continuous, "SEW", "20,1:22,1#0,1:2,1"},  // nothing is cut
        {"0,1:2,1", "50,1:52,1:52,3", SewCode::continuous, "SEW", "0,1:2,1"},  // no outline in the work area
        {"5,5:6,6", box, SewCode::plain, "CANCEL", ""},
        {"5,5:6,6", box, SewCode::continuous, "SEW", ""},
        {"5,5:6,6", "4,8:4,-2:8,-2:8,8", SewCode::border, "SEW", "8,0:8,8:4,8:4,0:4,8:8,8:8,0"},
    };
    for (const auto& [pattern, regions, code, mode, sewn] : cases) {
        const auto trimmed =
            trimAndArrange({readPaths(pattern), readPaths(regions), workArea, Keep::out, code});
        EXPECT_EQ(trimmed->mode, mode) << pattern;
        EXPECT_EQ(withoutJoints(trimmed->paths), sewn) << pattern;
    }
    EXPECT_FALSE(
        trimAndArrange({readPaths("0,5:12,5"), readPaths(box), workArea}, [](int, int) { return false; }));
}

TEST(Trimming, sewsAnOutlineOnceWhenItsRegionHasBeenApplied) {
    const auto trim = [](const Paths& pattern, const Paths& regions, Keep keep, const Limits& applied = {}) {
        return *trimAndArrange({pattern, regions, workArea, keep, SewCode::border, {}, applied});
    };
    const auto timesSewn = [](const Paths& paths, MyPoint place) {
        int times = 0;
        for (const Path& path : paths)
            for (std::size_t i = 1; i < path.size(); ++i)
                times += depthIn({path[i - 1], path[i]}, place) > -0.001 ? 1 : 0;
        return times;
    };
    // The first two lines pass a corner more closely than can be seen.
    const Paths pattern = readPaths("0,4.008:12,4.008#0,6.003:10,1.003#0,6:12,6");
    const Path square = readPaths(box)[0], overlapping{{6, 5}, {9, 5}, {9, 7}, {6, 7}};
    for (const Keep keep : {Keep::out, Keep::in}) {
        for (const Paths& regions : {Paths{square}, Paths{square, overlapping}}) {
            const Trimmed first = trim(pattern, regions, keep);
            const Limits applied{{ClipOutline(regions), keep, first.sewn}};
            EXPECT_EQ(pathsText(trim(first.paths, regions, keep, applied).paths), pathsText(first.paths));

            // One more is kept out, or one less in.
            Paths others = regions;
            others.push_back({{5, 7}, {7, 7}, {7, 9}, {5, 9}});
            if (keep == Keep::in) others = {square};
            const MyPoint besideIt = keep == Keep::in ? MyPoint{8, 6.5F} : MyPoint{4.5F, 8};
            EXPECT_EQ(timesSewn(trim(first.paths, others, keep, applied).paths, besideIt), 1);
        }
    }
}

TEST(Trimming, beginsRunsByWholeInchesAndAtTheSideOfAnEarlierZone) {
    const Paths near = readPaths("0.4,0:9,1#0.3,0:9,2");
    EXPECT_EQ(pathsText(PathArranger(near, near, readPaths(box), workArea).arrangePaths()),
              "0.4,0:9,1#9,2:0.3,0");

    const Paths pattern = readPaths("6,0:6,10");
    const ZoneSides below{{true, false, false, false}, MyPoint{6, 12}};
    PathArranger arranger(pattern, readPaths("6,0:6,4#6,8:6,10"), readPaths(box), workArea, below);
    EXPECT_EQ(pathsText(arranger.arrangePaths()), "6,10:6,8#6,0:6,4");
    EXPECT_THAT(arranger.pathReport(),
                testing::AllOf(HasSubstr("PATH2E:1\r\nBREAK#:\r\nPATH2S:0"), HasSubstr("Locations:  AC")));
}

TEST(ClipEngine, joinsAndEchoesOutlinesAndReportsWhatItCannotDo) {
    ScriptedAnswers answers;
    ClipperController::stopClipEngine();
    EXPECT_EQ(solutionOf({{"COMMAND", "do union"}}), "FAIL");
    EXPECT_EQ(solutionOf({{"COMMAND", "load subject path"}, {"PATH", "1,1:no"}}), "FAIL");
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_EQ(answers.questions[0].title, "Clipper Engine Error");

    solutionOf({{"COMMAND", "load subject path"}, {"PATH", box}});
    solutionOf({{"COMMAND", "load clip path"}, {"PATH", "6,6:6,10:10,10:10,6"}});
    EXPECT_EQ(solutionOf({{"COMMAND", "do keep in"}}), "8,6:8,8:6,8");
    const Paths joined = readPaths(solutionOf({{"COMMAND", "do union"}}));
    ASSERT_EQ(joined.size(), 1U);
    EXPECT_NEAR(lengthOf({closed(joined[0])}), 24, 0.001);

    const auto echoLength = [](const char* offset, const char* load) {
        return lengthOf(readPaths(solutionOf({{"COMMAND", "do poly offset"},
                                              {"OFFSET", offset},
                                              {"CORNERTYPE", "MITER"},
                                              {"PATH", "4,4:8,4:8,8:4,8#20,4:20,8:24,8:24,4"},
                                              {"LOAD", load}})));
    };
    EXPECT_NEAR(echoLength("1", "TRUE"), 48, 0.001);
    EXPECT_NEAR(echoLength("-1", "FALSE"), 16, 0.001);
    EXPECT_EQ(echoLength("-3", "FALSE"), 0);
}
