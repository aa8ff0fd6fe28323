// The default quilt in an install folder of its own, for the tests of the quilt layout.
#pragma once

#include "pattern/files/nativeText.h"
#include "pattern/plot/preferences.h"
#include "quilt/blocks/blockCommands.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockPlot.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/QuiltFiler.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <gmock/gmock.h>

// The quilt code keeps its state in static objects, so the fixture clears them before and after
// each test. The constructor begins a session only once they are empty, as clearing afterwards
// would undo it.
class LaidOutQuilt : public testing::Test {
  protected:
    LaidOutQuilt() {
        forget();
        QuiltFiler::beginSession();
    }
    ~LaidOutQuilt() override { forget(); }

    /// As when the program is killed.
    static void forget() {
        QuiltCtl::state = {};
        QuiltCtl::selection = {};
        QuiltCtl::tools = {};
        QuiltFiler::state = {};
        preferences::state = {};
        QuiltInterfaceHolder::shared() = {};
    }

    static std::string shipped(const std::string& name) {
        return platform::programPath(house::sourceFolder()) + R"(\resources\Patterns\)" + name + ".kpf";
    }
    /// A pattern of straight lines through the points.
    std::string draw(std::string_view file, const std::vector<MyPoint>& points) const {
        std::vector<Segment> lines;
        for (std::size_t i = 1; i < points.size(); ++i) {
            const MyPoint from = points[i - 1], to = points[i];
            // A break point ends one run and begins the next: a, b, break, c, d gives the lines a
            // to b and c to d, and none across the gap.
            if (isPenUp(from) || isPenUp(to)) continue;
            lines.emplace_back().makeSeg(Segment::line, from.x, from.y, 0, 0, 0, 0, to.x, to.y, 0);
        }
        return folder.add(
            file, nativeText::write(lines, nativeText::patternFormat, nativeText::Quotes::everywhere));
    }
    /// 4 wide and 3 high, from the bottom left by the top to the bottom right.
    std::string roof() const { return draw("roof.kpf", {{0, 3}, {2, 0}, {4, 3}}); }

    /// These cells stay selected, and no others.
    static void place(const std::string& file, const CellRange& range) {
        // A failed assertion leaves only this function, and the test goes on. A successful read
        // makes the file the pattern that the place operation uses.
        ASSERT_TRUE(PatternCtl::readPatternForBlock(file));
        QuiltCtl::unselectAll();
        QuiltCtl::selectBlockRange(QuiltCtl::Selecting::select, range);
        QuiltCtl::applyToSelectedBlocks(QuiltCtl::Operation::place);
    }
    static void place(const std::string& file, Cell cell) { place(file, {cell, cell}); }
    // Presses at one point and releases at the other, in inches on the quilt. Equal points make a
    // tap, which switches a block's selection over.
    static void drag(MyPoint from, MyPoint to) {
        QuiltCtl::startRectSelect(from);
        QuiltCtl::selectByClick(to);
    }

    static std::vector<platform::Line> linesOf(Cell cell) {
        std::vector<platform::Line> lines;
        PatternCtl::plotCell(QuiltCtl::Blocks(cell), [&](const PatternCtl::Stroke& stroke) {
            lines.insert(lines.end(), stroke.lines.begin(), stroke.lines.end());
        });
        return lines;
    }
    // Measures the lines as drawn, after clipping and wrapping, and not the cells. Rounding to two
    // decimals lets tests compare boxes exactly.
    static DesignBox boxOf(const CellRange& range) {
        DesignBox box = DesignBox::none();
        for (const Cell cell : range.byRows())
            for (const platform::Line& line : linesOf(cell))
                for (const MyPoint point : {MyPoint{line.x1, line.y1}, MyPoint{line.x2, line.y2}})
                    box.widen(point);
        return box.rounded(2);
    }

    TemporaryInstallFolder folder;
    ScriptedAnswers user;
};

// GoogleTest finds this by its name and the argument's type, and uses it to show boxes in failure
// messages.
inline void PrintTo(const DesignBox& box, std::ostream* out) {
    *out << box.toString();
}

// The tolerance absorbs float rounding, which is far finer than a stitch.
MATCHER_P2(IsAt, x, y, "") {
    *result_listener << arg.toString();
    return std::fabs(arg.x - x) < 0.002 && std::fabs(arg.y - y) < 0.002;
}
