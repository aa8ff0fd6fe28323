/*
 * Runs whole sewing jobs against a simulated carriage and controller, and checks what was sewn,
 * what was asked and where the carriage came to rest. A Job fills the plot with sections and
 * updates the placement; start then sews, while a test breaks in through onCommand, a timer or
 * after. goOn plays the operator and presses what the current screen offers, and hasSewnAll
 * compares the controller's log with the sections. The sewing state, parameters and plot are
 * shared, so a test changes its settings after building the Job and before starting it.
 */
#include "sewing/run/sewingRun.h"

#include "carriage/carriageRig.h"
#include "carriage/control/carriageMove.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/control/ControllerLink.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "core/program/runMode.h"
#include "pattern/activeJob.h"
#include "pattern/files/Encryption.h"
#include "pattern/plot/plotObject.h"
#include "pattern/speedSource.h"
#include "sewing/placing/PlacingTest.h"
#include "sewing/run/stitchPlaces.h"
#include "sewing/run/tieOffs.h"
#include "sewing/run/trace.h"

#include <gmock/gmock.h>

using namespace rvControlPanelProcs;
using sewingRun::RunState;
using testing::ElementsAre;

namespace {

using Section = std::vector<MyPoint>;

// A stitch every tenth of an inch from corner to corner.
Section through(const Section& corners) {
    // There must be at least one corner. Each leg adds its points without its first one, which the
    // leg before has already given, so corners are not doubled.
    Section points{corners[0]};
    for (std::size_t i = 1; i < corners.size(); ++i) {
        const MyPoint from = corners[i - 1], to = corners[i];
        // Adding a half rounds to the nearest whole number of stitches: 1,1 to 1.3,1 makes three,
        // with points at 1, 1.1, 1.2 and 1.3. A leg shorter than 0.05 adds nothing, not even its
        // end, which is why one test appends a short last stitch by hand.
        const int count = static_cast<int>(std::hypot(to.x - from.x, to.y - from.y) * 10 + 0.5F);
        for (int k = 1; k <= count; ++k)
            points.push_back({from.x + (to.x - from.x) * k / count, from.y + (to.y - from.y) * k / count});
    }
    return points;
}

// A closed figure with a spur that is sewn out and back, a single stitch, and a line.
const std::vector<Section> figure = {
    through({{0.5, 0.5}, {1, 0.5}, {1.5, 0.5}, {1, 0.5}, {1, 1}, {0.5, 1}, {0.5, 0.5}}),
    through({{1.5, 1}, {1.6F, 1}}), through({{2, 1}, {3, 1}})};
const std::vector<Section> line = {through({{1, 1}, {5, 1}})};

// Given to a Job as its script, this makes the run send Zs commands, which the settings test looks
// for.
const std::string smoothing = "<SMOOTHING><0>ON</0></SMOOTHING>";

// Holds the rig, the expected sections and the operator's actions for one run. The destructor
// clears the shared placement, so that nothing of this job is left for the next.
struct Job : CarriageRig {
    explicit Job(const std::vector<Section>& pattern, const std::string& scripts = {})
        : CarriageRig(scripts), sections(pattern) {
        // What an earlier job placed must go before the parameters and the plot are filled. The
        // update comes last, since it works on the lines that the loop has added.
        forgetPlacement();
        activeJob::state = {activeJob::placementScreen};
        SewParameters::shared().speedSelect = "Med";
        SewParameters::shared().tieOffs = 2;
        plotObject& plot = plotObject::shared();
        plot.loadArea(0, 0, 42, 12);
        // Neighbouring points become lines, so a section of n points gives n - 1 of them. No line
        // joins two sections, and that gap is the jump between them.
        for (const Section& points : sections)
            for (std::size_t i = 1; i < points.size(); ++i)
                plot.aryA.lines.push_back({points[i - 1].x, points[i - 1].y, points[i].x, points[i].y});
        rvQuiltTransformations::updatePlacement();
    }
    ~Job() { forgetPlacement(); }

    void start() {
        carriageMove::clearStop();
        sewingStartPositionFromCarriage();
        // Read before startSewing, which can be stopped on its own account. A stop on the way to
        // the first stitch leaves nothing to resume, so the screen is set back and goOn will start
        // from the beginning.
        const bool wasStopped = carriageMove::isStopped();
        startSewing();
        if (wasStopped) view.screen = "Placement";
    }

    // Presses the button that the screen offers.
    void goOn() {
        // Without this, the stop that ended the last run would end the next one too.
        carriageMove::clearStop();
        if (view.screen == "Placement") return start();
        if (view.screen == "Sew Pause End Section.txt") return sewNextSection();
        applyNudges();
        // The nudges are applied first, so that the check measures the carriage against the
        // shifted stitches. If it refuses, nothing is sewn and the caller sees an unchanged run.
        if (TsUtilities::checkNearTraceStitch(sewingRun::state.resumeIndex, "Sew Resume.txt")) resumeSewing();
    }

    void stopBeyond(float x) {
        // The stop is requested again at every command sent beyond x, not just once. A test that
        // wants to sew or trace past that place must clear onCommand or set a new limit first.
        controller.onCommand = [this, x](const std::string&) {
            if (controller.position().x > x) requestStopSewing();
        };
    }

    bool isFinished() const { return view.screen == "Sewing Finished.txt"; }

    // Every point in its order, no jump sewn, and hardly anything twice.
    testing::AssertionResult hasSewnAll() {
        if (!isFinished() || controller.isSewing)
            return testing::AssertionFailure() << "ends at " << view.screen;
        const auto& moves = controller.moves();
        auto next = moves.begin();
        // The search goes on from the last match, so points sewn in the wrong order count as
        // missing. It needs the log of the whole run: after clearLog the stitches sewn earlier
        // would be reported as missing.
        for (const Section& points : sections) {
            for (const MyPoint point : points) {
                next =
                    std::find_if(next, moves.end(), [&](const auto& move) { return isAt(move.at, point); });
                if (next == moves.end())
                    return testing::AssertionFailure() << point.toString() << " is missing";
            }
        }
        double sewn = 0;
        for (std::size_t i = 1; i < moves.size(); ++i) {
            if (!moves[i].isSewing) continue;
            const double length =
                std::hypot(moves[i].at.x - moves[i - 1].at.x, moves[i].at.y - moves[i - 1].at.y);
            // A stitch is 0.1 long, and the small excess allows for rounding to whole counts. A
            // jump made with the needle on is far longer and shows up here.
            if (length > 0.105)
                return testing::AssertionFailure() << "a long stitch to " << moves[i].at.toString();
            sewn += length;
        }
        // Room for tie-offs at both ends of the sections and once more for a resumed run. With 2
        // tie-offs and the three sections of figure that is 0.1 * 6 * 4 = 2.4 inches; anything
        // much beyond it means that stitches were sewn twice.
        const double tieOffs = 0.1 * (2 * SewParameters::shared().tieOffs + 2) * (sections.size() + 1.0);
        if (sewn > sewingRun::state.totalLength + tieOffs + 0.4)
            return testing::AssertionFailure() << sewn << " inches";
        return testing::AssertionSuccess();
    }

    // Whole hundredths of an inch, so that places can be compared exactly: 1.1 becomes 110.
    std::vector<float> sewnXs() {
        std::vector<float> xs;
        for (const MyPoint point : controller.sewnPath())
            xs.push_back(std::round(point.x * 100));
        return xs;
    }

    // What hasSewnAll looks for. It can be replaced after the plot is filled, when the stitches
    // are expected elsewhere than they were drawn.
    std::vector<Section> sections;
};

TEST(SewingRun, SendsEveryStitchInOrderWhateverTheSettings) {
    for (const std::string& scripts : {std::string(), smoothing}) {
        for (const char* mode : {"", "MICRO"}) {
            for (const int tieOffs : {0, 3}) {
                for (const int lag : {0, 90}) {
                    SCOPED_TRACE(scripts + mode + std::to_string(tieOffs) + " " + std::to_string(lag));
                    Job run(figure, scripts);
                    SewParameters::shared().tieOffMode = mode;
                    SewParameters::shared().tieOffs = tieOffs;
                    run.controller.millisecondsPerMove = lag;
                    run.start();
                    EXPECT_TRUE(run.hasSewnAll());
                    EXPECT_EQ(run.controller.count("Zs") > 0, !scripts.empty());
                    EXPECT_GT(run.controller.count("SM"), 0) << "heartbeats";
                    EXPECT_EQ(run.view.stats.remaining(), 0);
                    EXPECT_FALSE(run.controller.isEngaged());
                    EXPECT_TRUE(run.answers.questions.empty());
                }
            }
        }
    }
}

TEST(SewingRun, SewsAPatternThatBeginsWithASingleStitch) {
    for (const char* mode : {"", "MICRO"}) {
        for (const int tieOffs : {0, 2}) {
            SCOPED_TRACE(mode + std::to_string(tieOffs));
            Job run({through({{1, 1}, {1.1F, 1}}), through({{2, 1}, {2.1F, 1}}), through({{1, 4}, {5, 4}})});
            SewParameters::shared().tieOffMode = mode;
            SewParameters::shared().tieOffs = tieOffs;
            SewParameters::shared().TrimPause = 1;
            run.start();
            disengageMotors();
            // The carriage is left at the end of the third section, so going to the nearest stitch
            // would lead there. As nothing has been sewn, the last stitch is the very first point.
            run.controller.push({5, 3.9F});
            moveToLastStitch();
            EXPECT_TRUE(isAt(run.controller.position(), {1, 1}));
            // Set by hand, so that goOn resumes instead of starting anew. TrimPause then halts the
            // run between sections, and the loop presses on until the end.
            run.view.screen = "Sew Resume.txt";
            while (!run.isFinished())
                run.goOn();
            EXPECT_TRUE(run.hasSewnAll());
        }
    }
}

// Drive and encoders differ by half a percent, and the machine shakes the carriage.
TEST(SewingRun, BeginsEachSectionAtRestAndInItsPlaceThoughTheCarriageIsLessExact) {
    // The sections lie far apart on purpose. On the jump from 32 to 0.1, half a percent is about
    // 0.16 inch, sixteen times what is allowed below, so the carriage has to be corrected before
    // the needle starts.
    Job run({through({{31, 8}, {32, 8}}), through({{0.1F, 0.1F}, {1, 0.1F}}), through({{30, 1}, {31, 1}})});
    for (auto& axis : run.controller.axes)
        axis.motorCountsPerInch *= 1.005;
    // While the needle runs, the last digit of x in the position replies cycles through 1, 2, 3, 4
    // and 0, as if the carriage trembled. A run that waited for a perfectly steady reading would
    // stand still with the needle going.
    run.controller.faults.garble = [&run, shake = 0](std::string reply) mutable {
        constexpr std::size_t lastDigit = 8;  // of x
        if (reply[0] == 'E' && run.controller.isSewing)
            reply[lastDigit] = static_cast<char>('0' + ++shake % 5);
        return reply;
    };
    std::vector<MyPoint> starts;
    qint64 longestRest = 0, since = 0;
    run.controller.onCommand = [&](const std::string& command) {
        if (command == "SEW1") starts.push_back(run.controller.position());
        // The rest is counted from the last move or needle start, and just while the needle is on:
        // standing there for long would pile stitches up in one place.
        if (command == "SEW1" || command.starts_with("MA")) since = platform::now();
        if (run.controller.isSewing) longestRest = std::max(longestRest, platform::now() - since);
    };
    run.start();
    EXPECT_TRUE(run.isFinished() && run.answers.questions.empty());
    EXPECT_LT(longestRest, 1500);
    for (const Section& section : run.sections)
        EXPECT_TRUE(std::ranges::any_of(starts, [&](MyPoint place) {
            return std::hypot(place.x - section[0].x, place.y - section[0].y) < 0.01;
        })) << section[0].toString();
}

TEST(SewingRun, TiesOffBackAndForthOrInFifthsOfAStitch) {
    const std::vector<Section> three = {through({{1, 1}, {1.3F, 1}})};
    {
        // The inner block ends this job before the next one is built, because both use the same
        // shared state.
        Job run(three);
        SewParameters::shared().tieOffs = 1;
        run.start();
        // One tie-off goes forth and back over the first stitch, 100, 110, 100. The row then
        // begins at 100 and reaches 130, and the end goes back to 120 and forth again.
        EXPECT_THAT(run.sewnXs(), ElementsAre(100, 110, 100, 100, 110, 120, 130, 120, 130));
    }
    Job run(three);
    SewParameters::shared().tieOffMode = "MICRO";
    run.start();
    const auto path = run.controller.path();
    std::vector<float> xs;
    for (auto point = path.end() - 7; point != path.end(); ++point)
        xs.push_back(std::round(point->x * 100));
    // A fifth of a 0.1 stitch is 0.02. Two steps, 102 and 104, lead into the first stitch, and 126
    // and 128 lead up to the end at 130. These steps appear in path but not in sewnPath, which
    // holds just 110 and 120.
    EXPECT_THAT(xs, ElementsAre(102, 104, 110, 120, 126, 128, 130));
    EXPECT_THAT(run.sewnXs(), ElementsAre(110, 120));
}

TEST(SewingRun, KeepsManySmallTieOffsOnTheirStitch) {
    // The first and the last stitch both lie between x 1 and 1.1. Ten steps of 0.02 in one
    // direction would reach 1.2, so they have to be fitted into the stitch.
    Job run({through({{1, 1}, {1.1F, 1}, {1.1F, 1.2F}, {1, 1.2F}})});
    SewParameters::shared().tieOffMode = "MICRO";
    SewParameters::shared().tieOffs = 10;
    run.start();
    for (const MyPoint point : run.controller.path())
        EXPECT_LT(point.x, 1.101F);
}

TEST(SewingRun, TiesOffWhereAStretchedRowIsSewn) {
    // Moves each x by the offset, so the line drawn from 1 to 5 is expected from 2 to 6. It is
    // declared before the job and so outlives it, as the plot keeps a pointer to it.
    struct Stretch final : BlockScaling {
        std::string scaleType() const override { return "M"; }
        float scalePoint(float x, int, float offsetScale) const override { return x + offsetScale; }
        void loadData(const std::string&, std::span<const PlotLine>) override {}
    } stretch;
    Job run(line);
    plotObject::shared().blockScaling = &stretch;
    run.sections = {through({{2, 1}, {6, 1}})};
    run.start();
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, StopsAtAnyMomentAndResumesWithNothingMissing) {
    for (const bool isReleased : {false, true}) {
        // The moment grows until a run ends before its stop is due, so the stops are spread over
        // the whole run whatever its length. With the motors released, every third moment is
        // tried.
        for (int moment = 1;; moment += isReleased ? 3 : 1) {
            SCOPED_TRACE(std::to_string(moment) + (isReleased ? " released" : ""));
            Job run(figure);
            run.after(moment, [&] {
                // During tie-offs the screen offers another button, and the stop has to go through
                // that one.
                run.view.screen == "Stop Tie Offs.txt" ? stitchSupport::requestStopTieOffs()
                                                       : requestStopSewing();
            });
            run.start();
            if (!run.hasActed) break;
            // Once start has returned, the carriage must rest and the needle be off, or the
            // operator would reach into a moving machine.
            ASSERT_FALSE(run.hasMovedSince() || run.controller.isSewing);
            if (isReleased) disengageMotors();
            // A stop that comes at the very last stitch can find the run already finished, and
            // then there is nothing to go on with.
            if (!run.isFinished()) run.goOn();
            ASSERT_TRUE(run.hasSewnAll());
        }
    }
}

TEST(SewingRun, ResumesAfterALostCableOrAStuckHandshake) {
    for (const bool isPulled : {true, false}) {
        for (int moment = 20;; moment += 7) {
            SCOPED_TRACE(std::to_string(moment) + (isPulled ? " pulled" : " stuck"));
            Job run(figure);
            run.controller.push({0.1F, 0.1F});
            run.after(moment, [&] {
                if (isPulled) run.controller.unplug();
                run.controller.faults.ctsStuck = !isPulled;
            });
            run.start();
            // The fault has come too late to matter, so all the earlier moments have been tried.
            if (run.isFinished()) break;
            ASSERT_FALSE(run.answers.questions.empty());

            run.controller.faults = {};
            // Opening the device returns zero when it succeeds.
            ASSERT_FALSE(FTutils::FT_OpenDevice());
            run.goOn();
            ASSERT_TRUE(run.hasSewnAll());
        }
    }
}

TEST(SewingRun, TakesHoldAnewWhenTheCableWasPulledAsTheMotorsDid) {
    bool hasMoved = false;
    // The pull comes later with each round until it falls after a first MA command, so both a
    // cable lost while the motors take hold and one lost on the way are covered.
    for (int moment = 1; !hasMoved; ++moment) {
        SCOPED_TRACE(moment);
        Job run(line);
        // Whatever the question, the cable is back before it is answered. Just the one about the
        // cables is answered with Retry.
        TsUtilities::setMessageBox([&](const auto& question) {
            run.controller.plugIn();
            return question.message.find("Check the Cables") == std::string::npos ? "OK" : "Retry";
        });
        run.controller.push({0.5, 0.5});
        engageMotors();
        disengageMotors();
        // The next command is half way then.
        platform::Timer hand([&] {
            hand.stop();
            hasMoved = run.controller.count("MA") > 0;
            run.controller.unplug();
        });
        run.after(moment, [&] { hand.start(12); });
        traceProgLoop();
        // The interrupted trace has left some other screen; this makes goOn begin the whole job
        // again.
        run.view.screen = "Placement";
        run.goOn();
        ASSERT_TRUE(run.hasSewnAll());
    }
}

TEST(SewingRun, ResumesOnASpurWhereTheCarriageHasComeToRest) {
    for (const int pace : {60, 200}) {
        for (const bool hasWrongDigit : {false, true}) {
            for (const float x : {1.8F, 2.6F, 3.5F}) {
                SCOPED_TRACE(std::to_string(pace) + " " + std::to_string(x) +
                             (hasWrongDigit ? " wrong" : ""));
                // Out and back over the same line, each x belongs to two stitches, so the position
                // alone cannot tell where to resume. Taking the outward leg at 1.8 would sew 2 *
                // (4 - 1.8) = 4.4 inches again, while hasSewnAll allows 1.6 for this row.
                Job run({through({{1, 1}, {4, 1}, {1, 1}})});
                run.controller.millisecondsPerMove = pace;
                bool hasTurned = false;
                run.controller.onCommand = [&](const std::string&) {
                    // Once the carriage has been beyond 3.7 it counts as turned, and the next time
                    // it is below x it is on its way back. The exchange makes the stop a single
                    // touch.
                    hasTurned |= run.controller.position().x > 3.7;
                    if (hasTurned && run.controller.position().x < x && !std::exchange(run.hasActed, true))
                        requestStopSewing();
                };
                run.controller.faults.garble = [&, spoils = hasWrongDigit](std::string reply) mutable {
                    // Spoils one character of the first M reply after the stop, and leaves the
                    // later ones as they are.
                    if (run.hasActed && reply[0] == 'M' && std::exchange(spoils, false)) reply[5] ^= 2;
                    return reply;
                };
                run.start();
                const MyPoint at = run.controller.position();
                // The table holds counts, 2286 to the inch.
                EXPECT_NEAR(at.x, sewingRun::firstPoint(sewingRun::state.resumeIndex).x / 2286, 0.01);
                run.goOn();
                EXPECT_TRUE(run.hasSewnAll());
            }
        }
    }
}

TEST(SewingRun, GoesOnWhenAClampHasHeldTheCarriageUp) {
    for (const bool isStopped : {true, false}) {
        Job run(line);
        run.controller.onCommand = [&](const std::string&) {
            run.controller.isHeldUp = run.controller.position().x > 2;
            // By now moves beyond 4 inches have been sent while the carriage is still held near 2,
            // so the stop comes with the two far apart.
            if (isStopped && run.controller.isHeldUp && run.controller.moves().back().x > 4 * 2286)
                requestStopSewing();
        };
        run.start();
        run.controller.onCommand = {};
        run.controller.isHeldUp = false;
        if (isStopped) run.goOn();
        EXPECT_TRUE(run.isFinished() && run.answers.questions.empty());
    }
}

TEST(SewingRun, MovesNoMoreWhenTheControllerHasBeenWithoutPower) {
    const std::function<void(Job&)> buttons[] = {&Job::goOn, &Job::start, [](Job&) { moveToLastStitch(); },
                                                 [](Job&) { traceProgLoop(); },
                                                 [](Job&) { jogCarriage(Nudge::right); }};
    // With the link broken, the program also has to reconnect. Without that, nothing but the
    // controller itself can show that its power was gone.
    for (const bool breaksLink : {true, false}) {
        for (const auto& press : buttons) {
            SCOPED_TRACE(std::to_string(&press - buttons) + (breaksLink ? " with the link" : " unnoticed"));
            Job run(line);
            run.controller.onCommand = [&](const std::string&) {
                if (run.controller.position().x > 2 && !std::exchange(run.hasActed, true))
                    requestStopSewing();
            };
            run.start();
            const MyPoint stoppedAt = run.controller.position();
            run.controller.restart();
            if (breaksLink) FTutils::FT_Reconnect();
            run.controller.push(stoppedAt);  // the encoders say what they said before
            run.controller.clearLog();
            press(run);
            // Whichever button is pressed, the carriage stays where it is, the needle stays off,
            // and the operator is told once.
            EXPECT_EQ(run.controller.moves().size() + run.controller.count("SEW1"), 0U);
            EXPECT_EQ(run.controller.count("SF"), 1);
            ASSERT_EQ(run.answers.questions.size(), 1U);
            EXPECT_THAT(run.answers.questions[0].message, testing::HasSubstr("without power"));
        }
    }
}

TEST(SewingRun, NoticesAPowerCutAsTheMotorsTakeHold) {
    Job run(line);
    run.controller.push({9, 4});
    run.controller.onCommand = [&](const std::string& command) {
        // The power fails once, just as the motors are engaged. The second start, with the power
        // back, must not move either.
        if (command == "EG" && !std::exchange(run.hasActed, true)) run.controller.restart();
    };
    run.start();
    ASSERT_EQ(run.answers.questions.size(), 1U);
    EXPECT_THAT(run.answers.questions[0].message, testing::HasSubstr("without power"));
    run.start();
    EXPECT_TRUE(run.controller.moves().empty());
}

TEST(SewingRun, TellsAPowerCutFromANudgeThereAndBackAtTheCornerOfTheSafeArea) {
    for (const bool hasPower : {true, false}) {
        SCOPED_TRACE(hasPower);
        Job run({through({{0, 0}, {4, 0}})});
        run.controller.onCommand = [&](const std::string&) {
            // The first stop leaves the carriage near the corner, and the two jogs cancel each
            // other out. With power that must raise no question; without it, the controller
            // restarts once the resumed run is beyond 2 inches, and one question follows.
            if (run.controller.isSewing && !std::exchange(run.hasActed, true)) requestStopSewing();
            if (!hasPower && run.controller.position().x > 2) run.controller.restart();
        };
        run.start();
        jogCarriage(Nudge::left);
        jogCarriage(Nudge::right);
        run.goOn();
        EXPECT_EQ(run.answers.questions.size(), hasPower ? 0U : 1U);
        EXPECT_EQ(bool(run.hasSewnAll()), hasPower);
    }
}

TEST(SewingRun, StepsAndTracesAcrossAJumpUnderAStopThatWorks) {
    for (const Trace how : {Trace::oneStitch, Trace::continuous}) {
        // The jump from 1.1 to 11 gives ample time to touch Stop. It is touched at 3 and must take
        // hold before 4, and since the jump was given up, the place in the table is still 1.
        Job run({through({{1, 1}, {1.1F, 1}}), through({{11, 1}, {12, 1}})});
        moveToLastStitch();
        std::string screenUnderWay;
        run.controller.onCommand = [&](const std::string&) {
            if (run.controller.position().x < 3 || std::exchange(run.hasActed, true)) return;
            screenUnderWay = run.view.screen;
            requestStopSewing();
        };
        traceForward(how);
        EXPECT_EQ(screenUnderWay, "Stop.txt");
        EXPECT_LT(run.controller.position().x, 4);
        EXPECT_EQ(sewingRun::state.resumeIndex, 1);
    }
}

TEST(SewingRun, SwitchesTheNeedleOffBeforeItTellsOfALinkThatIsBack) {
    Job run(line);
    run.controller.onCommand = [&](const std::string&) {
        if (run.controller.position().x < 2 || std::exchange(run.hasActed, true)) return;
        // Out and in again within one command, so the link has failed although the device is
        // there. The needle has gone on meanwhile, and the message must not come up before it is
        // off.
        run.controller.unplug();
        run.controller.plugIn();
    };
    std::vector<bool> wasSewing;
    TsUtilities::setMessageBox([&](const auto&) {
        wasSewing.push_back(run.controller.isSewing);
        return "OK";
    });
    run.start();
    EXPECT_THAT(wasSewing, ElementsAre(false));
}

TEST(SewingRun, SwitchesTheNeedleOffWhenTheCableIsBackThoughNobodyTouchesRetry) {
    Job run(line);
    run.controller.onCommand = [&](const std::string&) {
        if (run.controller.position().x > 2 && !std::exchange(run.hasActed, true)) run.controller.unplug();
    };
    std::vector<std::string> messages;
    TsUtilities::setMessageBox([&](const auto& question) {
        messages.push_back(question.message);
        // The scene is played in the first question; later ones are simply confirmed.
        if (messages.size() > 1) return "OK";
        run.carriage.clock.advance(5000);
        // With the cable out no command gets through, so the needle still runs after five seconds
        // of waiting.
        EXPECT_TRUE(run.controller.isSewing);
        const auto before = std::ssize(run.controller.commands);
        run.controller.plugIn();
        run.carriage.clock.advance(3000);
        EXPECT_FALSE(run.controller.isSewing);
        const auto& commands = run.controller.commands;
        // As soon as the cable is back, the needle is switched off while the question is still
        // open, and nothing else is sent that could move the carriage.
        EXPECT_THAT(std::vector(commands.begin() + before, commands.end()), ElementsAre("ATI3", "SEW0"));
        return "Ignore";
    });
    run.start();
    EXPECT_EQ(run.view.screen, "Sew Resume.txt");
    run.goOn();
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, StopsForAnAlarmSaysWhyAndTiesTheNewThreadOff) {
    for (const auto& [code, message] :
         {std::pair{100, "The thread is broken."}, {200, "The sewing machine has no power."}}) {
        // The preferences below are set after the job is built, since each job starts from its own
        // script.
        Job run(line, "<COORDSOURCE70_BTRX?><0>TRUE</0></COORDSOURCE70_BTRX?>");
        SewingMachine::setPreference("THREADSENSINGONOFF", "ON");
        SewingMachine::setPreference("POWERSENSING", "ON");
        run.controller.onCommand = [&](const std::string&) {
            if (run.controller.position().x > 2 && !std::exchange(run.hasActed, true))
                run.controller.report(code);
        };
        run.start();
        ASSERT_EQ(run.answers.questions.size(), 1U);
        EXPECT_EQ(run.answers.questions[0].message, message);
        EXPECT_FALSE(run.controller.isSewing);
        EXPECT_LT(run.controller.position().x, 2.5);

        // The way back to where it broke ends with Stop, too.
        run.after(6, requestStopSewing);
        traceBackward(Trace::continuous);
        run.controller.clearLog();
        run.goOn();
        const auto sewn = run.sewnXs();
        EXPECT_TRUE(run.isFinished());
        // A tie-off goes one stitch on and back, so the first and third places agree. A row sewn
        // straight on would have three different ones.
        EXPECT_EQ(sewn.at(0), sewn.at(2)) << "a tie-off";
    }
}

TEST(SewingRun, SkipsNothingWhateverBecomesOfEveryThirdReply) {
    using Garble = std::string (*)(const std::string&);
    for (const Garble garble :
         std::initializer_list<Garble>{[](const std::string&) { return std::string(); },
                                       [](const std::string& reply) { return reply.substr(0, 9); },
                                       [](const std::string& reply) { return reply + reply; },
                                       [](const std::string& reply) { return "\xF3#7" + reply.substr(5); }}) {
        for (const int first : {0, 1, 2}) {
            Job run(figure);
            run.controller.push({8, 6});
            run.controller.faults.garble = [garble, count = first](const std::string& reply) mutable {
                // Replies that begin with S are left alone and not counted. The starting count
                // shifts which of the others are hit: with 0 it is the first and fourth, with 1
                // the third, with 2 the second.
                return reply[0] != 'S' && count++ % 3 == 0 ? garble(reply) : reply;
            };
            run.start();
            EXPECT_TRUE(run.hasSewnAll());
            // One misread position must not make the run pull the carriage back.
            EXPECT_EQ(run.controller.count("MR"), 0) << "dragged to a place that it has left";
        }
    }
}

TEST(SewingRun, RestsAtItsDwellsAndCanBeStoppedThere) {
    Job run(figure);
    // The dwell is written into the finished move table, so the two steps of start are called one
    // by one here. Calling start would prepare the table anew.
    sewingStartPositionFromCarriage();
    speedSource::state.profile.dwell = 5000;
    sewingRun::state.moveTable[8].machineSpeed = dwellMark;
    const qint64 start = platform::now();
    platform::Timer finger([&] {
        if (!run.controller.moves().empty() && run.controller.moves().back().speeds[1] == '1')
            requestStopSewing();
    });
    finger.start(1000);
    startSewing();
    finger.stop();
    EXPECT_GT(platform::now() - start, 5000);
    // Stopped at the dwell, the run keeps the marked stitch as its place, and goOn sews the rest
    // from there.
    EXPECT_EQ(sewingRun::state.resumeIndex, 8);
    run.goOn();
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, ComesBackFromAZonesEndPointsBeforeItSews) {
    Job run(line);
    sewingStartPositionFromCarriage();
    SewParameters::shared().placementMethod = "Zone";
    // The carriage is pushed off after the starting position was taken, as happens when the end
    // points of a zone are visited. startSewing has to lead it back before the needle goes down.
    disengageMotors();
    run.controller.push({9, 4});
    startSewing();
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, ResumesSlowlyAndIsNotStartedAgainFromInside) {
    Job run(line);
    run.controller.onCommand = [&](const std::string&) {
        // Both calls come from inside a running job and must return without sending anything; a
        // command of theirs would call this function again from within itself.
        resumeSewing();
        traceProgLoop();
        if (run.controller.position().x > 2) requestStopSewing();
    };
    run.start();
    ASSERT_EQ(run.view.screen, "Sew Resume.txt");
    EXPECT_EQ(sewingRun::state.runState, RunState::stopped);
    run.controller.onCommand = {};
    run.controller.clearLog();
    run.goOn();
    const auto& moves = run.controller.moves();
    // The speeds of the first three moves after the resume rise step by step.
    EXPECT_EQ(moves[0].speeds + moves[1].speeds + moves[2].speeds, "DDEEFF");

    run.controller.clearLog();
    // A finished job has nothing to resume, so this must send no move.
    resumeSewing();
    EXPECT_TRUE(run.isFinished() && run.controller.moves().empty());
}

TEST(SewingRun, StaysFinishedThroughLooksIntoTheSettings) {
    Section shortAtItsEnd = through({{1, 1}, {3, 1}});
    // The last stitch is half as long as the others, and through would have rounded a leg of this
    // length differently.
    shortAtItsEnd.push_back({3, 1.05F});
    Job run({shortAtItsEnd});
    run.start();
    for (int look = 0; look < 2; ++look) {
        rvQuiltTransformations::updateAfterDialog();
        renewSpeeds();
    }
    run.controller.clearLog();
    run.goOn();
    EXPECT_TRUE(run.isFinished() && run.controller.sewnPath().empty());
}

TEST(SewingRun, KnowsThatItHasBegunWhenTheStartOfALaterSectionIsGivenUp) {
    Job run(figure);
    run.controller.onCommand = [&](const std::string&) {
        // Beyond 1.45 the tie-offs belong to the second section, which begins at 1.5, while the
        // first starts at 0.5. The exchange notes the act once the index is past 1, so until then
        // the request is repeated.
        if (run.controller.position().x > 1.45F && run.view.screen == "Stop Tie Offs.txt" &&
            !std::exchange(run.hasActed, sewingRun::state.resumeIndex > 1))
            stitchSupport::requestStopTieOffs();
    };
    run.start();
    ASSERT_EQ(run.view.screen, "Sew Resume.txt");
    EXPECT_TRUE(sewingRun::hasSewn());
    run.goOn();
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, GoesOnFromAStopWhileItSpeedsUp) {
    Job run(line);
    run.view.screen = "Placement";
    for (const float place : {3.1F, 4.1F}) {
        run.stopBeyond(place);
        run.goOn();
        // Stitch n ends at 1 + n / 10. Stopped just beyond 3.1, the run has sewn the one that ends
        // at 3.2, number 22, so 23 is next: (3.1 - 1) * 10 + 2.
        EXPECT_NEAR(sewingRun::state.resumeIndex, (place - 1) * 10 + 2, 1);
    }
    run.controller.onCommand = {};
    run.goOn();
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, TiesOffWhereTheThreadBeginsAnew) {
    // Two ways to come back to the stitches without sewing: find the nearest one and step on, or
    // trace ahead into the second section. After either the thread begins at a new place.
    const std::function<void(Job&)> repairs[] = {[](Job&) {
                                                     disengageMotors();
                                                     findClosestPoint();
                                                     traceForward(Trace::oneStitch);
                                                 },
                                                 [](Job& run) {
                                                     run.stopBeyond(4.5);
                                                     traceForward(Trace::continuous);
                                                 }};
    for (const char* mode : {"", "MICRO"}) {
        for (const auto& repair : repairs) {
            SCOPED_TRACE(mode + std::to_string(&repair - repairs));
            Job run({through({{1, 1}, {3, 1}}), through({{4, 1}, {8, 1}})});
            SewParameters::shared().tieOffMode = mode;
            run.stopBeyond(2);
            run.start();
            run.controller.onCommand = {};
            repair(run);
            run.controller.onCommand = {};
            run.controller.clearLog();
            run.goOn();
            EXPECT_TRUE(run.isFinished());
            const auto xs = run.sewnXs();
            // The log was cleared after the repair, so these are its first stitches. Small
            // tie-offs are missing from sewnXs and are counted by their PM5 commands instead.
            EXPECT_TRUE(*mode ? run.controller.count("PM5") > 3 : xs.at(0) == xs.at(2));
        }
    }
}

TEST(SewingRun, HoldsAStopThatIsTouchedWhileTheThreadIsChecked) {
    Job run(line,
            "<TENSION?><0>TRUE</0></TENSION?>"
            "<RESUMESEWINGCHECK><0>RESUMESEWINGCHECK</0></RESUMESEWINGCHECK>");
    ControllerLink link;
    MachineUniqueHandler::state.machine = &link;
    run.stopBeyond(2);
    run.start();
    run.controller.clearLog();
    // goOn clears the old stop before it resumes, so this one falls right into the thread check.
    // It must still hold when the check is done, and the BF6 count below shows that the check was
    // reached.
    run.controller.onCommand = [](const std::string& command) {
        if (command.starts_with("BF6")) requestStopSewing();
    };
    run.goOn();
    EXPECT_GT(run.controller.count("BF6"), 0);
    EXPECT_EQ(run.controller.moves().size() + run.controller.count("SEW1"), 0U);
}

TEST(SewingRun, CutsTheThreadAndWaitsBetweenSections) {
    Job run(figure, "<AUTOCUT?><0>TRUE</0></AUTOCUT?><CUTTHREAD><0>CUT THREAD</0></CUTTHREAD>");
    const NotingMachine machine;
    SewParameters::shared().autoCut = SewParameters::shared().TrimPause = 1;
    run.start();
    // Three sections give two pauses, each with one more cut than the last. The third section ends
    // the job without another pause.
    for (const int cuts : {1, 2}) {
        EXPECT_EQ(run.view.screen, "Sew Pause End Section.txt");
        EXPECT_EQ(std::ssize(machine.notes), cuts);
        run.goOn();
    }
    EXPECT_TRUE(run.hasSewnAll());
}

TEST(SewingRun, WithoutStitchesNothingMovesAndTheLastPatternIsForgotten) {
    Job run(line);
    run.start();
    // The plot is emptied after a complete run. If the old move table were kept, the buttons below
    // would still lead the carriage along a pattern that is gone.
    plotObject::shared().init();
    run.controller.clearLog();
    run.start();
    for (const auto button :
         {resumeSewing, findClosestPoint, moveToLastStitch, traceProgLoop, traceProgLoopBackward})
        button();
    EXPECT_TRUE(run.controller.moves().empty());
    EXPECT_EQ(run.controller.count("SEW1"), 0);
}

TEST(SewingRun, InSimulationTheNeedleCanBeFollowedAndStopped) {
    Job run(line);
    Encryption::setOperatingMode(runMode::simulation);
    std::vector<float> seen;
    platform::Timer eye([&] {
        // In simulation no command goes to the controller, so the needle is followed through the
        // shared position, sampled every 40 milliseconds.
        seen.push_back(carriagePlace::state.position.x);
        if (seen.back() > 3 && !std::exchange(run.hasActed, true)) requestStopSewing();
    });
    eye.start(40);
    run.start();
    ASSERT_EQ(run.view.screen, "Sew Resume.txt");
    EXPECT_LT(carriagePlace::state.position.x, 3.5);
    run.goOn();
    EXPECT_TRUE(run.isFinished() && isAt(run.view.cursor.back(), {5, 1}));
    // Several samples on the way from 1.15 to 2.95 show that the needle travels instead of jumping
    // to its goal.
    EXPECT_GE(std::ranges::count_if(seen, [](float x) { return x > 1.15 && x < 2.95; }), 4);
    EXPECT_TRUE(run.controller.commands.empty());
}

TEST(Trace, NeedsALockAndThenStepsAlongTheStitches) {
    Job run(line);
    // Before a stitch has been locked on to, both buttons answer with a message and leave the
    // carriage where it is.
    traceForward(Trace::oneStitch);
    jogCarriage(Nudge::left);
    ASSERT_EQ(run.answers.questions.size(), 2U);
    EXPECT_EQ(run.answers.questions[0].message, lockOnMessage());
    EXPECT_TRUE(run.controller.moves().empty());

    run.controller.push({2.01F, 2});
    // Without an answer the position is unknown, and a lock on a guessed stitch would send the
    // carriage anywhere.
    run.controller.faults.isSilent = true;
    findClosestPoint();
    EXPECT_FALSE(sewingRun::state.lockedOn);
    EXPECT_THAT(run.answers.questions.back().message, testing::HasSubstr("does not tell where it is"));
    run.controller.faults = {};
    findClosestPoint();
    // Stitch n starts at 1 + (n - 1) / 10, so number 11 starts at 2, the nearest to 2.01.
    EXPECT_EQ(sewingRun::state.resumeIndex, 11);
    traceBackward(Trace::oneStitch);
    EXPECT_TRUE(isAt(run.controller.position(), {1.9F, 1}));
    traceForward(Trace::oneStitch);
    EXPECT_TRUE(isAt(run.controller.position(), {2, 1}));
    traceForward(Trace::continuous);
    EXPECT_TRUE(isAt(run.controller.position(), {5, 1}));

    // At the end of the stitches a further step asks whether to go back to the beginning.
    const ScriptedAnswers toTheBeginning({"Yes"});
    traceForward(Trace::oneStitch);
    EXPECT_TRUE(isAt(run.controller.position(), {1, 1}));
    EXPECT_EQ(run.view.screen, "Align Needle.txt");
    EXPECT_TRUE(run.controller.sewnPath().empty());
}

TEST(Trace, LeadsBackToWhereTheSewingStoppedAndCountsStitchByStitch) {
    Job run({through({{1, 1}, {5, 1}, {5, 2}, {1, 2}, {1, 1.5}})});
    run.controller.onCommand = [](const std::string& command) {
        if (command == "SEW1") requestStopSewing();
    };
    run.start();
    run.controller.onCommand = {};
    ASSERT_EQ(run.view.screen, "Sew Resume.txt");
    disengageMotors();
    // This place lies on a later row of the pattern. Nothing has been sewn yet, so the way back
    // leads to the first point and not to the nearest stitch.
    run.controller.push({2, 2});
    moveToLastStitch();
    EXPECT_TRUE(isAt(run.controller.position(), {1, 1}));

    run.stopBeyond(3);
    run.goOn();
    run.controller.onCommand = {};
    const int sewn = run.view.stats.sewn;
    traceBackward(Trace::oneStitch);
    EXPECT_EQ(run.view.stats.sewn, sewn - 1);
    traceForward(Trace::oneStitch);
    EXPECT_EQ(run.view.stats.sewn, sewn);
}

TEST(Trace, FindsTheWayBackAmongTheStitchesThatAreSewn) {
    Job run({through({{1, 1}, {5, 1}, {5, 2}, {1, 2}, {1, 1.01F}, {5, 1.01F}})});
    run.stopBeyond(4);
    run.start();
    run.controller.onCommand = {};
    const MyPoint stopped = run.controller.position();
    disengageMotors();
    run.controller.push({2, 1.01F});
    findClosestPoint();
    // The last row passes only 0.01 beside the first, and the carriage stands right on it. Its
    // stitch there would be number 40 + 10 + 40 + 10 + 11 = 111, but the run has not come that
    // far, so the sewn one is taken.
    EXPECT_EQ(sewingRun::state.resumeIndex, 11) << "the second time over";
    moveToLastStitch();
    EXPECT_TRUE(isAt(run.controller.position(), stopped));
    disengageMotors();
    // An inch from the sewn row, no sewn stitch is close, and the nearest of the others is chosen.
    run.controller.push({3, 2.02F});
    findClosestPoint();
    EXPECT_TRUE(isAt(run.controller.position(), {3, 2})) << "far from all that is sewn";
}

TEST(Trace, LeadsToTheLastStitchAndHasItSewn) {
    Job run(line);
    run.stopBeyond(4.5);
    run.start();
    run.controller.onCommand = {};
    // Tracing stops at the start of the last stitch, 4.9, so that one stitch is left and goOn can
    // still sew it.
    while (sewingRun::state.resumeIndex < sewingRun::stitchCount())
        traceForward(Trace::oneStitch);
    EXPECT_TRUE(isAt(run.controller.position(), {4.9F, 1}));
    run.controller.clearLog();
    run.goOn();
    EXPECT_TRUE(run.isFinished() && isAt(run.controller.sewnPath().back(), {5, 1}));
}

TEST(Trace, StopsAtAnyMomentAndKnowsWhere) {
    const std::function<void()> traces[] = {[] { traceBackward(Trace::continuous); }, traceProgLoop,
                                            traceProgLoopBackward};
    for (const auto& trace : traces) {
        for (int moment = 1;; moment += 2) {
            SCOPED_TRACE(moment);
            Job run(figure);
            run.controller.push({1.5, 1});
            findClosestPoint();
            run.after(moment, requestStopSewing);
            trace();
            if (!run.hasActed) break;
            // A trace clears the stop that ended it; otherwise the next movement would end before
            // it began.
            ASSERT_FALSE(run.hasMovedSince() || carriageMove::isStopped());
            ASSERT_FALSE(run.view.screen.starts_with("Stop"));
            // Stopped in a jump, it is on no stitch.
            if (run.view.screen != "Align Needle.txt" || !sewingRun::state.lockedOn) continue;
            const MoveRecord& stitch = sewingRun::state.moveTable[sewingRun::state.resumeIndex];
            const MyPoint at = run.controller.position();
            // The carriage may stand anywhere within the stitch that the index names, so the limit
            // is one stitch length and a little for rounding.
            ASSERT_LT(std::hypot(at.x - stitch.x1 / 2286.0, at.y - stitch.y1 / 2286.0), 0.105);
        }
    }
}

TEST(Trace, NudgesShiftAllThatIsStillToBeSewn) {
    for (const int mode : {runMode::normal, runMode::simulation}) {
        Job run(line, smoothing);
        Encryption::setOperatingMode(mode);
        findClosestPoint();
        // Left and right cancel out, and two steps down remain. Each is 50 counts, so every later
        // point has to lie 100 / 2286, about 0.044 inch, below the row.
        for (const Nudge direction : {Nudge::down, Nudge::down, Nudge::left, Nudge::right})
            jogCarriage(direction);
        run.controller.clearLog();
        run.view.cursor.clear();
        run.goOn();
        // In simulation the controller receives nothing, so the path is read from the cursor on
        // the screen.
        const auto path = mode == runMode::normal ? run.controller.path() : run.view.cursor;
        ASSERT_GT(path.size(), 40U);
        for (const MyPoint point : path)
            ASSERT_NEAR(point.y, 1 + 100 / 2286.0, 0.002);
    }
}

}  // namespace
