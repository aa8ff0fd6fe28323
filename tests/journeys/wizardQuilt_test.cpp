// A whole quilt of the edge-to-edge wizard, on a hoop that takes half of its width.
#include "help/tutorials/teachMode.h"
#include "journeys/FabricJourney.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "ui/wizard/WizManager.h"

#include <algorithm>

namespace {

constexpr float rowHeight = 2.5F, quiltWidth = 24, quiltBottom = 4.99F;
constexpr MyPoint area{18, 9};

class WizardQuilt : public FabricJourney {
  protected:
    using Place = std::function<MyPoint()>;
    static Place at(MyPoint onQuilt) {
        return [onQuilt] { return onQuilt; };
    }

    /// The wizard takes no button within half a second of the last.
    void tap(std::string_view button, Where where = Where::current()) {
        wait(600, where);
        touch(button, where);
    }
    void layFabric(MyPoint onQuilt, MyPoint onMachine, double degrees) {
        laid.lay(onQuilt, onMachine, degrees);
        then([=, this] { fabric.lay(onQuilt, onMachine, degrees); });
    }
    void setNode(MyPoint node, Place onQuilt, Where where = Where::current()) {
        const auto lead = [this, onQuilt = std::move(onQuilt)](QWidget&, Hand&) {
            return controller.push(fabric.toMachine(onQuilt())) ? QString()
                                                                : QStringLiteral("the motors hold it");
        };
        step(QStringLiteral("lead the needle over the quilt"), lead, where);
        touchAt({node.x, node.y}, {}, where);
    }
    /// All four edge points lie on the quilt's own edges, or a little outside them.
    void chooseRegion(std::string_view region, float left, float right, Where where = Where::current()) {
        tap(region, where);
        const float inset = 0.2F * area.y;
        setNode({inset, inset}, at({left, -0.3F}), where);
        setNode({area.x - inset, inset}, at({right, -0.3F}), where);
        setNode({area.x - inset, area.y - inset}, at({right, quiltBottom}), where);
        setNode({inset, area.y - inset}, at({left, quiltBottom}), where);
        tap("Next", where);
    }
    /// The box is offered level, in the middle, and as wide as nine tenths of the area.
    void placeRow(MyPoint about, Place left, Place right, Where where = Where::current()) {
        const float width = 0.9F * area.x;
        setNode({0.05F * area.x, (area.y - rowHeight) / 2}, std::move(left), where);
        const MyPoint corner = laid.toMachine(about);
        setNode({std::min(corner.x + width, area.x - 0.1F), corner.y}, std::move(right), where);
        takePicture("frmTavro-row", where);
        tap("Next", where);
    }
    void sewRow(Where where = Where::current()) {
        sewIntoFabric("Sew", where);
        // Tie-offs go back and forth behind it.
        const auto keepEnd = [this] {
            rowEnds.push_back(fabric.toQuilt(plotObject::shared().stitchAry.lines.back().end()));
        };
        then(keepEnd, where);
        press("Continue", where);
    }
    void makeMark(const std::string& page, Where where = Where::current()) {
        when([page] { return WizManager::pagename() == page; }, where);
        tap("Single Stitch", where);
        wait(3000, where);
        then([this] { fabric.mark(controller.position()); }, where);
        tap("Next", where);
    }
    Place mark(int number) {
        return [this, number] { return fabric.marks.at(number); };
    }
    Place rowEnd(int row) {
        return [this, row] { return rowEnds.at(row); };
    }

    /// Rows of repeats that each begin where the one before has ended, up to the quilt's edge.
    static std::vector<PlotLine> design(const std::string& file) {
        OlvendPattern pattern;
        pattern.readKPFfile(file, true);
        const std::vector<MyPoint> points = pattern.convertToPoints();
        const auto box = ExtentsTracker::of(points);
        const float ratio = rowHeight / box.getHeight();
        const float step = (points.back().x - points.front().x) * ratio;
        std::vector<PlotLine> lines;
        for (const float top : {0.0F, rowHeight})
            for (float left = 0; left < quiltWidth; left += step)
                for (std::size_t i = 1; i < points.size(); ++i)
                    lines.push_back({left + (points[i - 1].x - box.minX()) * ratio,
                                     top + (points[i - 1].y - box.minY()) * ratio,
                                     left + (points[i].x - box.minX()) * ratio,
                                     top + (points[i].y - box.minY()) * ratio});
        return lines;
    }
    /// Along the quilt's right edge the ends that it cuts are joined.
    static std::vector<PlotLine> withoutEdge(std::vector<PlotLine> lines) {
        std::erase_if(lines,
                      [](const PlotLine& line) { return std::max(line.x1, line.x2) > quiltWidth - 0.1F; });
        return lines;
    }

    Fabric laid;  // as the fabric will lie when the next step is taken
    std::vector<MyPoint> rowEnds;
};

}  // namespace

TEST_F(WizardQuilt, isSewnInTwoParts) {
    teachMode::set(false);
    plugInCarriage();
    touch("Edge to Edge");
    touch("Next");
    tap("Wider Than the Hoop");
    tap("Set Top Left");
    wait(600);
    pushCarriage(area);
    tap("Set Bottom Right");
    tap("Choose a Design");
    chooseFile("Rolling Surf");
    touch("Settings");
    touch("Stitch Settings");
    for (int i = 0; i < 3; ++i)
        touch("Stitches Per Inch -");
    touch("Pull Bobbin Thread Steps");
    touch("OK");
    tap("Next");
    touch("Pattern Height");
    enterNumber("2.5");
    tap("Next");
    tap("Next");

    layFabric({0, 0}, {1, 0.6F}, 0.5);
    chooseRegion("Left End", -0.3F, 16);
    placeRow({0, 0}, at({0, 0}), at({16, 0}));
    sewRow();
    makeMark("markrightcorner");
    makeMark("markleftcorner");
    placeRow({0, rowHeight}, mark(1), mark(0));
    sewRow();
    expectText("It's time to move the fabric.");
    touch("OK");

    // Too near the edge of the hoop, the swirls that reach back over the rows before would be cut off.
    layFabric({13.2F, 0}, {0.4F, 0.8F}, -0.5);
    chooseRegion("Right End", 13, quiltWidth);
    placeRow({13.2F, 0}, rowEnd(0), at({quiltWidth + 0.4F, 0}));
    expectText("outside of the safe area");
    touch("Yes");
    tap("Back");
    tap("Back");
    layFabric({13.2F, 0}, {2.2F, 0.8F}, -0.5);
    chooseRegion("Right End", 12, quiltWidth);
    placeRow({13.2F, 0}, rowEnd(0), at({quiltWidth + 0.4F, 0}));
    sewRow();
    makeMark("markrightcorner");
    placeRow({13.2F, rowHeight}, rowEnd(1), mark(2));
    sewRow();
    expectText("Congratulations, you are finished!");
    then([this] {
        const auto lines = design(folder.path(R"(Patterns\Edge-to-Edge\Rolling Surf.kpf)"));
        EXPECT_TRUE(isSewnAsDesigned(withoutEdge(fabric.thread), withoutEdge(lines)));
    });
    touch("OK");
    go();
}
