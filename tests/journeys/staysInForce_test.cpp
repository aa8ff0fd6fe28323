// What the quilter has put in force for a placed pattern: it stays, whatever else is looked into, until it is
// given up or the quilter hears that it ends.
#include "geometry/points/ExtentsTracker.h"
#include "journeys/Journey.h"
#include "machine/carriage/runState.h"
#include "machine/frontPanel/buttonPress.h"
#include "machine/placing/PlacementPoints.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "quilt/holder/QuiltInterfaceHolder.h"
#include "zones/clipping/NoctenManager.h"
#include "zones/model/ZoneSettings.h"
#include "zones/sewing/ZoneManagement.h"

#include <QTimer>

#include <algorithm>

namespace {

using Stitches = std::vector<PlotLine>;
using Touches = std::vector<std::string_view>;

const Stitches& stitches() {
    return plotObject::shared().stitchAry.lines;
}

int stitchesWithin(MyPoint low, MyPoint high) {
    const auto isIn = [&](MyPoint place) {
        constexpr float edge = 0.06F;
        return place.x > low.x + edge && place.x < high.x - edge && place.y > low.y + edge &&
               place.y < high.y - edge;
    };
    return static_cast<int>(
        std::ranges::count_if(stitches(), [&](const PlotLine& stitch) { return isIn(stitch.end()); }));
}

class InForce : public Journey {
  protected:
    void choose(const Touches& way, Where where = Where::current()) {
        for (const std::string_view item : way)
            touch(item, where);
    }
    void openOnTheSewingScreen(std::string_view pattern) {
        plugInCarriage();
        choose({"Options", "Open straight on the sewing screen", "OK", "Open a Pattern"});
        chooseFile(pattern);
        touch("No");
    }
    void traceBox(MyPoint low, MyPoint high) {
        choose({"Plug-ins", "Pattern Nocten"});
        for (const MyPoint corner : {low, {high.x, low.y}, high, {low.x, high.y}}) {
            pushCarriage(corner);
            touch("Add Point");
            when([corner] {
                const auto points = NoctenManager::shared().getNoctenRegion(0);
                return !points.empty() && points.back().isEqualTo(corner, 2);
            });
        }
        touch("OK");
        expectWindow("frmRovanta");
    }
    /// No region lies on the way there.
    void standAtFirstStitch() {
        when([this] {
            return !TsUtilities::isButtonActionRunning() && controller.push(stitches().front().start());
        });
    }
    void noteStitches() {
        then([this] { noted = stitches(); });
    }
    void expectNotedStitches(const std::string& after, Where where = Where::current()) {
        expectWindow("frmRovanta", where);
        then([=, this] { EXPECT_EQ(stitches(), noted) << after << ", line " << where.line(); });
    }

    Stitches noted;
};

}  // namespace

TEST_F(InForce, staysThroughALookIntoEveryTool) {
    static constexpr MyPoint low{8, 1}, high{9, 8};
    const auto flip = [this] {
        press("Tool Box");
        touch("Flip Top to Bottom");
    };
    const auto turnRound = [this] { choose({"Optimize", "Reverse All", "Done"}); };
    const auto clip = [this] {
        traceBox(low, high);
        then([] { EXPECT_EQ(stitchesWithin(low, high), 0); });
    };
    const auto compensate = [this] {
        choose({"Plug-ins", "Fabric Compensation"});
        pushCarriage({9, 1.3F});
        choose({"Add Adjustment", "OK"});
    };
    const auto nudge = [this] {
        choose({"Plug-ins", "Adjust End Points", "Auto Move", "Last", "Large Steps", "Right", "OK"});
    };
    const struct {
        const char* name;
        std::function<void()> putInForce;
        Touches look;
    } cases[] = {
        {"flipped", flip, {"More", "Options", "OK"}},
        {"turned round", turnRound, {"More", "Options", "OK"}},
        {"clipped, its order looked at", clip, {"Optimize", "Done"}},
        {"clipped, its new order given up", clip, {"Optimize", "Reverse All", "Done", "No"}},
        {"clipped, the regions looked at", clip, {"Plug-ins", "Pattern Nocten", "Remove All", "Cancel"}},
        {"clipped, the settings looked at", clip, {"Settings", "Yes", "OK"}},
        {"compensated", compensate, {"Plug-ins", "Fabric Compensation", "Reset All", "Cancel"}},
        {"compensated, accepted again", compensate, {"Plug-ins", "Fabric Compensation", "OK"}},
        {"nudged", nudge, {"Plug-ins", "Adjust End Points", "Reset All", "Cancel"}},
        {"nudged, its size looked at", nudge, {"Size and Flip", "Yes", "Cancel"}},
        {"nudged, then clipped twice", nudge, {"Plug-ins", "Pattern Nocten", "Cancel"}},
    };
    openOnTheSewingScreen(R"(Block\Garden Snail)");
    choose({"Method", "Four Points", "Stretch", "OK"});
    pressAt({7, 2}, "Upper Left");
    pressAt({11, 2}, "Upper Right");
    pressAt({11, 6}, "Lower Right");
    pressAt({7, 6}, "Lower Left");
    expectText("then touch Sew");
    Stitches plain;
    for (const auto& each : cases) {
        then([&] { plain = stitches(); });
        each.putInForce();
        expectWindow("frmRovanta");
        then([&] { EXPECT_NE(stitches(), plain) << each.name; });
        noteStitches();
        choose(each.look);
        expectNotedStitches(each.name);
        choose({"Plug-ins", "Reset"});
        then([] { NoctenManager::shared().removeAllNocten(); });
    }
    clip();
    standAtFirstStitch();
    sewAsShown();
    go();
}
