/*
 * Drives the sewing front panel against a simulated controller, from connecting to the finished
 * screen, and disturbs the run at a chosen moment. Each command the controller reports goes to
 * note(), which starts a timer; look() then numbers the moment if Stop is on offer, and touches
 * Stop or cuts the power when the number matches the Course. The tests first make a run without
 * that disturbance, pick moment numbers from its Record and repeat the run for each of them. Both
 * runs must be set up alike, since a moment is known only by its index.
 */
#include "carriage/control/ControllerLink.h"
#include "carriage/control/safeAreaCorners.h"
#include "carriage/control/SewingView.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "machines/machineFolder.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/job/panelRules.h"
#include "sewing/placing/PlacingTest.h"
#include "simulator/SimulatedBus.h"
#include "support/house.h"
#include "support/scriptedAnswers.h"
#include "ui/Form.h"

#include <QAbstractButton>
#include <QApplication>

#include <set>

namespace {

using Section = std::vector<MyPoint>;

constexpr int tieOffs = 2;

/// Two inches and back, half an inch lower, then a short line: a stitch every tenth of an inch.
std::vector<Section> smallBlock() {
    const auto along = [](Section& section, int count, float dx, float dy) {
        for (int i = 0; i < count; ++i)
            section.push_back({section.back().x + dx, section.back().y + dy});
    };
    Section loop{{3, 2}}, line{{6, 2}};
    // From (3, 2) twenty steps lead to (5, 2), five to (5, 2.5) and twenty back to (3, 2.5), which
    // makes 46 points. Each step starts from the section's last point, so a section must already
    // hold its start.
    along(loop, 20, 0.1F, 0);
    along(loop, 5, 0, 0.1F);
    along(loop, 20, -0.1F, 0);
    along(line, 3, 0, 0.1F);
    return {loop, line};
}

struct Record {
    std::vector<MyPoint> needle;       // wherever it went down
    std::vector<std::string> moments;  // the commands behind which Stop was on offer
    std::size_t firstWithCorners = 0, sewnBeforeCut = 0;
    std::string complaint;

    // The radius is half a stitch, so a neighbour 0.1 away is not counted, while stitches repeated
    // at the point are.
    std::ptrdiff_t stitchesNear(MyPoint point) const {
        return std::ranges::count_if(needle, [point](MyPoint place) {
            return std::hypot(place.x - point.x, place.y - point.y) < 0.05;
        });
    }
    /// Whether the needle went down at every point in its order.
    testing::AssertionResult hasSewnAll() const {
        auto next = needle.begin();
        for (const Section& section : smallBlock()) {
            for (const MyPoint point : section) {
                // The search goes on from the last match, so order counts, while extra stitches in
                // between, as from a tie-off or a repair, are passed over.
                next = std::find_if(next, needle.end(), [&](MyPoint place) {
                    return std::hypot(place.x - point.x, place.y - point.y) < 0.01;
                });
                if (next == needle.end()) return testing::AssertionFailure() << "no " << point.toString();
            }
        }
        return testing::AssertionSuccess();
    }
};

// The defaults equal no moment index, so a Course left as it is adds nothing to the stop half way
// that look() makes by itself.
struct Course {
    /// At one moment more Stop is touched, or the controller loses its power for a moment.
    std::size_t stopAt = std::string::npos, cutAt = std::string::npos;
    bool isTraced = false;
};

/// A quilter's road with the shipped front panel, from the calibration to the last stitch of a small block.
/// The bobbin thread is pulled; the run is stopped, repaired and resumed.
class Road final : public SewingView {
  public:
    // The callbacks and the timer hold this, so a Road must stay where it was built.
    explicit Road(const std::string& tieOffMode, Course chosen = {}) : course(chosen) {
        forgetMachines();
        forgetPlacement();
        sewingView::state.view = this;
        activeJob::state = {activeJob::placementScreen, true};
        SewParameters& settings = SewParameters::shared();
        settings.toObject("<STITCHESPERINCH>10</STITCHESPERINCH><SEWSPEED>Med</SEWSPEED>");
        settings.tieOffs = tieOffs;
        settings.tieOffMode = tieOffMode;
        settings.placementMethod = "Brevant";
        settings.fillMethod = "Fixed";
        // Only the first question after the power cut is kept, and its text ends the loop in
        // travel().
        TsUtilities::setMessageBox([this](const auto& question) {
            if (hasBeenCut && record.complaint.empty()) record.complaint = question.message;
            return "OK";
        });
        bus.controller.millisecondsPerMove = 40;
        bus.controller.onCommand = [this](const std::string& command) { note(command); };
    }
    ~Road() override {
        sewingView::state = {};
        fpManager::state.currentScreen.clear();
        forgetPlacement();
        forgetMachines();
    }

    // Moves made since the last command are not counted yet, hence the second gather(). The record
    // is moved out, so a Road is good for one run.
    Record go() {
        travel();
        gather();
        return std::move(record);
    }

  private:
    void travel() {
        window.show();
        bus.controller.push({20, 6});
        // The disturbance may fall into the connecting itself. The second try has to succeed,
        // because the index of a moment comes up only once.
        if (!link.open()) {
            expectRest();
            ASSERT_TRUE(link.open());
        }
        // These corners span the same 42 by 12 that place() loads as the area.
        bus.controller.push({0, 0});
        USBUtils::setSafeAreaCorner("TOP");
        bus.controller.push({42, 12});
        USBUtils::setSafeAreaCorner("BOTTOM");
        bus.controller.push({4, 4});
        place();
        TsUtilities::showFrontPanel("Placement");
        record.firstWithCorners = record.moments.size();
        for (int presses = 0;
             fpManager::state.currentScreen != "Sewing Finished.txt" && record.complaint.empty(); ++presses) {
            // A failed touch() returns only from itself, so this limit also ends a run whose
            // button is missing.
            ASSERT_LT(presses, 20) << "does not get beyond " << fpManager::state.currentScreen;
            touch(nextButton());
        }
    }

    void loadFP(const std::string& name) override {
        panelRules::selectScreen(name);
        TsUtilities::refreshButtonStates();
    }

    static void place() {
        plotObject& plot = plotObject::shared();
        plot.loadArea(0, 0, 42, 12);
        // Neighbouring points are joined within a section only: 45 lines for the loop and 3 for
        // the short one. The gap from (3, 2.5) to (6, 2) keeps the sections apart.
        for (const Section& section : smallBlock())
            for (std::size_t i = 1; i < section.size(); ++i)
                plot.aryA.lines.push_back({section[i - 1].x, section[i - 1].y, section[i].x, section[i].y});
        rvQuiltTransformations::updatePlacement();
        TsUtilities::setPlacementPerformed(true);
    }

    // Each exchange() gives one answer the first time and the other from then on: Repair and later
    // Resume, Pull Bobbin and later Sew. The last two lines serve the screens not named above, and
    // there Trace goes first.
    std::string nextButton() {
        const std::string& screen = fpManager::state.currentScreen;
        if (screen == "Pull Bobbin Start.txt") bus.controller.push({4, 4});
        if (screen == "Sew Pause End Section.txt") return "Next Section";
        if (screen == "Align Needle.txt")
            return std::exchange(hasSteppedBack, true) ? "Done" : "1 Stitch Back";
        if (screen == "Sew Resume.txt") return std::exchange(hasRepaired, true) ? "Resume" : "Repair";
        if (std::exchange(course.isTraced, false)) return "Trace";
        return std::exchange(hasPulledBobbin, true) ? "Sew" : "Pull Bobbin";
    }

    void touch(std::string_view caption) {
        for (int i = 0; i < TsFrontPanel::buttonCount; ++i) {
            if (fpManager::currentPanel().getCaption(i) != caption) continue;
            TsUtilities::doButtonPress(i);
            return expectRest();
        }
        FAIL() << fpManager::state.currentScreen << " has no " << caption;
    }

    void note(const std::string& command) {
        if (command == "SM") return;  // the heartbeat
        // Stitches of earlier moves must be in the record before the place of a PM5 is added,
        // since hasSewnAll() depends on the order.
        gather();
        if (command == "PM5") record.needle.push_back(bus.controller.position());
        last = command;
        const bool isMotion = command.starts_with("M") && command != "MD" && !command.starts_with("MO");
        const bool startsNeedle = command == "SEW1" || command == "PM5";
        // What had been written when Stop was touched is taken when the handshake ends.
        if (stoppedAt && platform::now() > *stoppedAt + 30 && (isMotion || startsNeedle)) late = command;
        // The look is left to the timer, so Stop is touched outside the call that reports the
        // command.
        finger.start(1);
    }
    // movesSeen marks how far the list has been read, so this may be called at various times
    // without counting a stitch twice.
    void gather() {
        const auto& moves = bus.controller.moves();
        for (; movesSeen < moves.size(); ++movesSeen)
            if (moves[movesSeen].isSewing) record.needle.push_back(moves[movesSeen].at);
    }

    void look() {
        finger.stop();
        const std::function<void()> stop = offeredStop();
        if (!stop) return;
        // The loop begins at x = 3, so this stop falls some five stitches in. It happens in the
        // undisturbed run as well, which brings repairing and resuming into that one too.
        const bool isHalfWay = !hasStopped && bus.controller.isSewing && bus.controller.position().x > 3.5;
        if (isHalfWay) hasStopped = true;
        // Two characters name the kind: SEW1 becomes SE and PM5 becomes PM, so commands that
        // differ only further on count as alike in oneOfEachKind().
        record.moments.push_back(last.substr(0, 2));
        const std::size_t moment = record.moments.size() - 1;
        if (moment == course.cutAt) cutPower();
        if (!isHalfWay && moment != course.stopAt) return;
        // Taken before the touch, so that commands sent from within it are measured against this
        // time too.
        stoppedAt = platform::now();
        stop();
    }
    void cutPower() {
        // Stitches not yet read would otherwise count as sewn after the cut.
        gather();
        record.sewnBeforeCut = record.needle.size();
        hasBeenCut = true;
        bus.controller.restart();
    }
    // Stop is the button on the visible cover or, while a button's action runs on a stop screen,
    // button 0 of the panel. An empty function means there is nothing to touch, and look() then
    // counts no moment.
    std::function<void()> offeredStop() {
        const auto* cover = window.findChild<QWidget*>(QStringLiteral("stopCover"));
        if (cover && cover->isVisible()) return [cover] { cover->findChild<QAbstractButton*>()->click(); };
        if (!TsUtilities::isButtonActionRunning() || !panelRules::isStopScreen()) return {};
        return [] { TsUtilities::doButtonPress(0); };
    }

    void expectRest() {
        EXPECT_EQ(late, "") << "was sent after Stop";
        EXPECT_FALSE(bus.controller.isSewing);
        // Both marks are cleared so that the commands of the next button are not taken for late
        // ones.
        late.clear();
        stoppedAt.reset();
    }

    Record record;
    SimulatedBus bus;
    Form window{"frmRoad", ""};
    ControllerLink link;
    // Declared after the bus, the window and the link, so it is destroyed before them and cannot
    // call look() once they are gone.
    platform::Timer finger{[this] { look(); }};
    Course course;
    std::size_t movesSeen = 0;
    std::string last, late;
    std::optional<qint64> stoppedAt;
    bool hasPulledBobbin = false, hasStopped = false, hasRepaired = false, hasSteppedBack = false;
    bool hasBeenCut = false;
};

/// Of a run of like commands the first, one in the middle and the last.
std::set<std::size_t> oneOfEachKind(const std::vector<std::string>& moments) {
    std::set<std::size_t> chosen;
    for (std::size_t first = 0, next = 0; first < moments.size(); first = next) {
        while (next < moments.size() && moments[next] == moments[first])
            ++next;
        // For the kinds M M M P the first run gives 0, 1 and 2, and P gives 3 three times, which
        // the set keeps once. A kind that returns after another starts a new run.
        chosen.insert({first, (first + next) / 2, next - 1});
    }
    return chosen;
}

class StopSweep : public testing::Test {
  protected:
    StopSweep() {
        EXPECT_EQ(house::layOut(platform::realPath(folder.path())), QString());
        choose(0);
        fpManager::initFpScreens();
    }
    ~StopSweep() override { fpManager::state = {}; }

    void choose(int machine) const {
        const std::string list = folder.read(R"(supt\SewModels\SewModelList.txt)");
        folder.add(R"(supt\SewModels\selectedSewModel.txt)",
                   xmiUtils::makeTag(xmiUtils::getTag(list, machine), 0));
    }

    TemporaryInstallFolder folder;
};

}  // namespace

TEST_F(StopSweep, nothingFollowsAStopAtAnyMomentAndGoingOnLeavesNothingOut) {
    for (const char* mode : {"", "MICRO"}) {
        const Record whole = Road(mode).go();
        ASSERT_TRUE(whole.hasSewnAll());
        for (const std::size_t moment : oneOfEachKind(whole.moments)) {
            SCOPED_TRACE(mode + std::to_string(moment) + " behind " + whole.moments[moment]);
            const Record stopped = Road(mode, {.stopAt = moment}).go();
            EXPECT_TRUE(stopped.hasSewnAll());
            // One more stop may cost a stitch and two tie-offs of up to tieOffs + 2 each, so 1 + 2
            // * 4 = 9 more than the whole run.
            EXPECT_LE(stopped.needle.size(), whole.needle.size() + 1 + 2 * (tieOffs + 2));
            if (HasFailure()) return;
        }
    }
}

TEST_F(StopSweep, afterAPowerCutOfAMomentTheCarriageStandsAndSaysWhy) {
    for (const char* mode : {"", "MICRO"}) {
        // Tracing adds to the course of a run, so the whole run and the cut one must agree on it,
        // or an index would mean another moment.
        const bool isTraced = !*mode;
        const Record whole = Road(mode, {.isTraced = isTraced}).go();
        for (const std::size_t moment : oneOfEachKind(whole.moments)) {
            if (moment < whole.firstWithCorners) continue;
            SCOPED_TRACE(mode + std::to_string(moment) + " behind " + whole.moments[moment]);
            const Record cut = Road(mode, {.cutAt = moment, .isTraced = isTraced}).go();
            // The run may end with a message or finish the block; ending short without a word
            // fails.
            EXPECT_TRUE(!cut.complaint.empty() || cut.hasSewnAll());
            // Those of a tie-off that had begun.
            EXPECT_LE(cut.needle.size(), cut.sewnBeforeCut + tieOffs + 2);
        }
    }
}

TEST_F(StopSweep, everyShippedMachineLocksTheThreadByEachKindOfTieOff) {
    const int count =
        numbers::toInt(xmiUtils::getTag(folder.read(R"(supt\SewModels\SewModelList.txt)"), "iCOUNT"));
    // Without this, a count of zero would let the test pass with no machine tried.
    ASSERT_GT(count, 0);
    for (int machine = 0; machine < count; ++machine) {
        choose(machine);
        for (const char* mode : {"", "MICRO"}) {
            SCOPED_TRACE(mode + std::to_string(machine));
            const Record whole = Road(mode).go();
            EXPECT_TRUE(whole.hasSewnAll());
            for (const auto& section : smallBlock()) {
                // The ends of the sections lie at least 0.3 apart, so a second stitch near one of
                // them cannot come from another end.
                EXPECT_GT(whole.stitchesNear(section.front()), 1);
                EXPECT_GT(whole.stitchesNear(section.back()), 1);
            }
        }
    }
}
