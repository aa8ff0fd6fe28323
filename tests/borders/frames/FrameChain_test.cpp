/*
 * Checks where makeFrameChain puts the patterns along one side of a frame, using a table of part
 * lists, join codes and expected edges.
 */
#include "borders/frames/FrameChain.h"

#include "placement/polygon/NormalPattern.h"

#include <gmock/gmock.h>

TEST(FrameChain, spreadsOrStretchesThePatterns) {
    using enum BorderType;
    // The first join letter acts at the corners or free ends, the second between patterns. In the
    // first case three patterns of 2 leave 4 of the 10 units, so S spreads four gaps of 1. With W
    // throughout, two patterns stretch to 5 each.
    const struct {
        BorderType type;
        const char *parts, *joins;
        std::vector<float> edges;  // of the parts between the corners, in a frame of 12 by 1
        std::optional<float> rightLimit = {};
    } cases[] = {
        {block, "C F F F C", "SSXXL", {2, 4, 5, 7, 8, 10}},
        {block, "C F F F C", "WSXXL", {1, 3, 5, 7, 9, 11}},
        {block, "C F F C", "ESXXL", {0.5, 2.5, 9.5, 11.5}},
        {block, "C FF C", "WWXXL", {1, 6, 6, 11}},
        {block, "C F M F C", "WWXXL", {1, 3, 5, 7, 9, 11}},
        {block, "C FFFFFFFFFF C", "EEXXL", {0.5, 2.5}},
        {noCorners, "FF", "SWXXL", {4, 6, 6, 8}},
        {noCorners, "FF", "EEXXL", {0, 8, 4, 12}},
        {noCorners, "FFFFFFFF", "SWXXL", {0, 1.5}},
        {miter, "F", "EWXXL", {0, 8}, 0.5F},
        {corner, "F", "WWXXL", {2, 12}, 1.5F},
        {block, "C F C", "WWXXL", {1, 11}, 1.5F},
        {block, "C F C", "WWXXL", {1, 11}, 0.96F},
    };
    FrameChain chain;
    // Its ends lie half a unit inside its edges.
    chain.fill = chain.middle = FramePattern(NormalPattern({{0.5, 0.5}, {0, 0}, {1, 1}, {2, 0}, {1.5, 0.5}}));
    chain.marginPoints = borders::levelStrip({0, 0}, 12, 1);
    for (const auto& [type, parts, joins, edges, rightLimit] : cases) {
        chain.borderType = type;
        chain.edgeOverRide.right = rightLimit;
        std::string upright = parts;
        std::erase(upright, ' ');
        const auto links = chain.makeFrameChain(parts, upright, joins).links;
        const int corner = type == block ? 1 : 0;
        for (std::size_t i = 0; i < edges.size(); ++i) {
            const auto link = links.at(i / 2 + corner);
            // Links hold fractions of the length between the corners, so 0.1 in a block frame
            // means 1 + 10 * 0.1 = 2. Even entries of edges are starts and odd ones ends; the
            // index skips the corner link.
            EXPECT_NEAR(corner + (12 - 2 * corner) * (i % 2 ? link.end : link.start), edges[i], 0.001)
                << parts << ' ' << joins << ", edge " << i;
        }
    }
}
