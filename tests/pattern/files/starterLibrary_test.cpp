/*
 * Reads the design files in the source tree's resources and checks the geometry that lets copies
 * of them be sewn one after another. shipped collects the files of a folder and turns each into a
 * path; the tests then look mostly at way, the step from a path's first point to its last. Here y
 * grows downwards, and lengths are in units of a fiftieth of an inch.
 */
#include "geometry/points/ExtentsTracker.h"
#include "pattern/files/nativeText.h"
#include "pattern/patternPath.h"
#include "platform/paths.h"
#include "support/house.h"

#include <QDirIterator>
#include <QImage>

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

namespace {

constexpr float inch = 50;

struct Pattern {
    std::string name;
    std::vector<MyPoint> path;

    // Needs a path with at least one point, as front and back of an empty vector are undefined.
    MyPoint way() const { return {path.back().x - path.front().x, path.back().y - path.front().y}; }
};

// Those that ship in a folder below "Patterns", or in all.
std::vector<Pattern> shipped(const char* folder = "", const char* names = "*.kpf") {
    std::vector<Pattern> patterns;
    // Folders below the given one are searched too, so an empty name covers the whole library.
    QDirIterator files(
        house::sourceFolder() + QStringLiteral("/resources/Patterns/") + QString::fromLatin1(folder),
        {QString::fromLatin1(names)}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        // The program's form of the path has backslashes, which the search for the templates
        // folder relies on.
        const std::string file = platform::programPath(files.next());
        if (file.find(R"(\Templates\)") != std::string::npos) continue;  // guides, not designs
        const auto records = nativeText::readFile(file, nativeText::patternFormat);
        patterns.push_back({file, patternPath(records.segments)});
    }
    return patterns;
}

}  // namespace

TEST(StarterLibrary, holdsDesignsInOneLineWithTheirThumbnails) {
    const auto patterns = shipped();
    EXPECT_GE(patterns.size(), 24U);
    for (const Pattern& pattern : patterns) {
        SCOPED_TRACE(pattern.name);
        EXPECT_GT(pattern.path.size(), 10U);
        // Without a pen-up mark the design is a single stroke.
        EXPECT_TRUE(std::none_of(pattern.path.begin(), pattern.path.end(), isPenUp));
        // The thumbnail adds its extension to the full name, as in "Star.kpf.bmp". An image that
        // cannot be loaded has the size 0 by 0 and fails here as well.
        EXPECT_EQ(QImage(platform::realPath(pattern.name + ".bmp")).size(), QSize(84, 84));
    }
}

TEST(StarterLibrary, repeatsJoin) {
    for (const auto& [folder, names] : {std::pair{"Pantos", "*.kpf"},
                                        {"Edge-to-Edge", "*.kpf"},
                                        {"Continous Line", "*.kpf"},
                                        {"Triangle", "*.kpf"},
                                        {"Border Sets", "* Border.kpf"}}) {
        const auto patterns = shipped(folder, names);
        // A renamed or missing folder would otherwise pass, since the loop would have nothing to
        // check.
        EXPECT_FALSE(patterns.empty()) << folder;
        for (const Pattern& pattern : patterns) {
            SCOPED_TRACE(pattern.name);
            // Start and end lie at exactly the same height, so the next copy can begin where this
            // one ends. Its width is between 500 and 600 units.
            EXPECT_EQ(pattern.way().y, 0);
            EXPECT_GE(pattern.way().x, 10 * inch);
            EXPECT_LE(pattern.way().x, 12 * inch);
        }
    }
}

TEST(StarterLibrary, cornersLeadRoundAsTheirToolsExpect) {
    // Out of the upper left corner to the right, and out of the upper right one downwards.
    for (const auto& [folder, down] : {std::pair{"Corner", -1.0F}, {"Border Sets", 1.0F}}) {
        const auto corners = shipped(folder, "* Corner.kpf");
        EXPECT_FALSE(corners.empty()) << folder;
        for (const Pattern& corner : corners) {
            EXPECT_GT(corner.way().x, 2 * inch) << corner.name;
            // The way is a diagonal: 150 to the right goes with 150 up in "Corner" and 150 down in
            // "Border Sets".
            EXPECT_NEAR(corner.way().y, down * corner.way().x, 0.01) << corner.name;
        }
    }
}

TEST(StarterLibrary, blocksAreTenInchesWide) {
    for (const Pattern& block : shipped("Block")) {
        ExtentsTracker extents;
        extents.getFromPointAry(block.path);
        const auto [width, height] = extents.getSides();
        // Only the larger side counts, and it may lie between 475 and 525 units.
        EXPECT_NEAR(std::max(width, height), 10 * inch, inch / 2) << block.name;
    }
}
