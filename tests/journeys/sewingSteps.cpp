/*
 * Gives the journeys their steps for the front panel and the check that a run sews what the screen
 * shows. press() waits for an earlier button action to end, pressAt() moves the carriage first,
 * and sewAsShown() keeps the stitches shown, runs the machine and has expectSewn() compare them
 * with the logged path.
 */
#include "carriage/control/runState.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/buttonPress.h"
#include "zones/model/ZoneSettings.h"

#include <algorithm>
#include <cmath>
#include <memory>

namespace {

constexpr double exact = 0.003;

double distance(MyPoint a, MyPoint b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

/// Tie-offs go back and forth at the ends of a section, whose last stitch may be made longer.
void expectSewn(const std::vector<PlotLine>& shown, const std::vector<MyPoint>& sewn) {
    ASSERT_FALSE(shown.empty()) << "Nothing was shown.";
    std::vector<MyPoint> sectionEnds;
    auto next = sewn.begin();
    const auto isAtAnEnd = [&](MyPoint place) {
        return std::ranges::any_of(sectionEnds, [&](MyPoint end) { return distance(place, end) < 0.4; });
    };
    // False for the first stitch and behind the last, so both count as section ends. With stitches
    // 0 to 2 and 3 to 5 joined, the ends are those of 0, 2, 3 and 5, and only 1 and 4 are
    // compared.
    const auto joins = [&](std::size_t i) {
        return i > 0 && i < shown.size() && distance(shown[i - 1].end(), shown[i].start()) < exact;
    };
    for (std::size_t i = 0; i < shown.size(); ++i) {
        if (!joins(i)) sectionEnds.push_back(shown[i].start());
        if (!joins(i + 1)) sectionEnds.push_back(shown[i].end());
    }
    for (std::size_t i = 0; i < shown.size(); ++i) {
        if (!joins(i) || !joins(i + 1)) continue;
        // Skips tie-offs and repeated points of the stitch before. Anything else was sewn without
        // being shown.
        for (; next != sewn.end() && distance(*next, shown[i].start()) > exact; ++next)
            ASSERT_TRUE(isAtAnEnd(*next) || distance(*next, shown[i - 1].start()) <= exact)
                << "Sewn but not shown, before stitch " << i + 1 << ": " << next->x << ", " << next->y;
        ASSERT_NE(next, sewn.end()) << "Stitch " << i + 1 << " of " << shown.size() << " was not sewn.";
        ++next;
    }
    EXPECT_TRUE(std::all_of(next, sewn.end(), isAtAnEnd)) << "It has sewn on behind the last stitch.";
}

}  // namespace

void Journey::press(std::string_view button, Where where) {
    when([] { return !TsUtilities::isButtonActionRunning(); }, where);
    wait(600, where);
    touch(button, where);
}

void Journey::pressAt(MyPoint needle, std::string_view button, Where where) {
    when([] { return !TsUtilities::isButtonActionRunning(); }, where);
    pushCarriage(needle, where);
    press(button, where);
}

void Journey::sewAsShown(std::string_view button, Where where) {
    // Shared by both callbacks, which may run after this function has returned.
    const auto shown = std::make_shared<std::vector<PlotLine>>();
    expectWindow("frmRovanta", where);
    when([] { return !TsUtilities::isButtonActionRunning(); }, where);
    then(
        [this, shown] {
            *shown = plotObject::shared().stitchAry.lines;
            SewParameters::shared().TrimPause = 0;
            ZoneSettings::state.endPointAutoPrompt = "FALSE";
            // Clears a finished state left by an earlier run, which would end the wait below at
            // once.
            sewingRun::state.runState = sewingRun::RunState::ready;
            controller.clearLog();
        },
        where);
    press(button, where);
    when([] { return sewingRun::state.runState == sewingRun::RunState::finished; }, where);
    then(
        [this, shown, where] {
            const testing::ScopedTrace trace(where.file_name(), static_cast<int>(where.line()), "sewn here");
            expectSewn(*shown, controller.sewnPath());
            EXPECT_FALSE(controller.isSewing);
        },
        where);
}
