/*
 * Checks how plot lines are divided into sections and measured, and how the sewing order of the
 * sections is changed. Lines are put into a SegmentArray, and analyzeSections then fills its info
 * with the sections, ends and extents the tests read. The sewing order belongs to sectionInfo and
 * is tested without lines.
 */
#include "pattern/plot/SegmentArray.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

std::vector<std::pair<int, int>> sectionsOf(const SegmentArray& array) {
    std::vector<std::pair<int, int>> sections;
    for (const Section& section : array.info.sections)
        sections.emplace_back(section.first, section.Last);
    return sections;
}

TEST(SegmentArray, beginsASectionWhereverALineDoesNotStartAtTheLastEnd) {
    using Sections = std::vector<std::pair<int, int>>;
    struct Case {
        const char* name;
        std::vector<PlotLine> lines;
        Sections sections;
    };
    // Sections hold the indexes of their first and last line, counted from zero. Ends are compared
    // without tolerance: 1.0000001F is the next float above 1 and already begins a new section.
    const Case cases[] = {
        {"one line", {{1, 1, 2, 2}}, {{0, 0}}},
        {"a closed triangle", {{0, 0, 1, 0}, {1, 0, 0, 1}, {0, 1, 0, 0}}, {{0, 2}}},
        {"the smallest gap", {{0, 0, 1, 0}, {1.0000001F, 0, 2, 0}, {2, 0, 3, 0}}, {{0, 0}, {1, 2}}},
        {"a gap upwards", {{0, 0, 1, 0}, {1, 0, 2, 0}, {2, 1, 3, 0}}, {{0, 1}, {2, 2}}},
        {"nothing", {}, {}},
    };
    for (const auto& [name, lines, sections] : cases) {
        SegmentArray array{lines, {}};
        array.analyzeSections();
        EXPECT_EQ(sectionsOf(array), sections) << name;
    }
}

TEST(SegmentArray, knowsItsEndsAndExtents) {
    // The pen-up entry must not count towards the extents. From x 1 to 7 and y -1 to 3 follow the
    // centre (4,1) and the size 6 by 4.
    SegmentArray array{{{5, 2, 1, 3}, {1, 3, 4, -1}, {penUp, penUp, penUp, penUp}, {7, 0, 6, 1}}, {}};
    array.analyzeSections();
    const sectionInfo& info = array.info;
    EXPECT_THAT((std::vector{info.xFirst, info.yFirst, info.xLast, info.yLast}), ElementsAre(5, 2, 6, 1));
    EXPECT_THAT((std::vector{info.xMin, info.yMin, info.xMax, info.yMax}), ElementsAre(1, -1, 7, 3));
    EXPECT_THAT((std::vector{info.XCenter, info.YCenter, info.width, info.height}), ElementsAre(4, 1, 6, 4));
}

TEST(SectionInfo, letsSectionsTradePlacesInTheSewingOrder) {
    sectionInfo info;
    for (int i = 0; i < 5; ++i)
        info.sectAdd(i, i);
    EXPECT_THAT(info.sewingOrder(), ElementsAre(1, 2, 3, 4, 5));
    // The first swap gives 1, 5, 3, 4, 2, and the second works on that order.
    info.swapSectionNumbers(2, 5);
    info.swapSectionNumbers(1, 2);
    EXPECT_THAT(info.sewingOrder(), ElementsAre(5, 1, 3, 4, 2));
    // With five sections, numbers and places outside 1 to 5 are ignored.
    for (const auto& [number, place] : {std::pair{2, 9}, {2, 0}, {0, 1}, {6, 1}})
        info.swapSectionNumbers(number, place);
    EXPECT_THAT(info.sewingOrder(), ElementsAre(5, 1, 3, 4, 2));
}

}  // namespace
