/*
 * Checks timers and waits both on the real clock and on a JumpingClock, which replaces it while it
 * lives and moves time forward only during waits. The tests with AnyClock run once with each, so
 * both must keep the same promises about restarted timers, slow handlers and pending events. The
 * last test runs on real time alone, because it measures processor load and a change made by
 * another thread.
 */
#include "platform/clock.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

#include <atomic>
#include <ctime>
#include <gmock/gmock.h>
#include <memory>
#include <optional>
#include <string>
#include <thread>

namespace {

using platform::JumpingClock;
using platform::Timer;
using testing::ElementsAre;

TEST(JumpingClock, SleepRingsEveryTimerInDueOrderAndTakesNoTime) {
    QElapsedTimer realTime;
    realTime.start();
    const JumpingClock clock;
    const qint64 start = platform::now();
    std::vector<std::string> calls;
    const auto note = [&](const char* name) {
        calls.push_back(name + std::to_string(platform::now() - start));
    };
    Timer second([&] { note("second "); });
    Timer slower([&] { note("slower "); });
    // Started first but due later: the calls must follow the due times, not the order of starting.
    slower.start(1400);
    second.start(1000);

    platform::sleep(3000);
    EXPECT_THAT(calls,
                ElementsAre("second 1000", "slower 1400", "second 2000", "slower 2800", "second 3000"));
    EXPECT_EQ(platform::now() - start, 3000);
    // Three seconds pass on the clock in less than one real second.
    EXPECT_LT(realTime.elapsed(), 1000);
}

TEST(JumpingClock, TheCalendarFollowsAndTimeStandsStillBetweenWaits) {
    JumpingClock clock;
    clock.setDateTime(QDateTime({2024, 2, 28}, {23, 59, 59}));
    platform::pause(2000);
    // 2024 is a leap year, so two seconds after 23:59:59 on 28 February it is the 29th.
    EXPECT_EQ(platform::dateTime(), QDateTime({2024, 2, 29}, {0, 0, 1}));
}

TEST(JumpingClock, HandsRunningTimersOverAndNeverTurnsTimeBack) {
    int calls = 0;
    Timer timer([&] { ++calls; });
    // Started on the real clock and carried into the jumping one, where 60,000 / 20 gives 3000
    // calls.
    timer.start(20);
    qint64 last = 0;
    {
        const JumpingClock clock;
        platform::sleep(60'000);
        EXPECT_EQ(calls, 3000);
        last = platform::now();
    }
    // The jump put time nearly a minute ahead. If it fell back now, the timer's next due time
    // would lie that far in the future and the wait below would run out.
    EXPECT_GE(platform::now(), last);
    EXPECT_TRUE(platform::waitUntil([&] { return calls > 3001; }, 5000)) << "the timer no longer runs";
}

/// Everything that must hold whichever clock runs.
class AnyClock : public testing::TestWithParam<bool> {
  protected:
    AnyClock() {
        if (GetParam()) jumping.emplace();
    }
    std::optional<JumpingClock> jumping;
};

INSTANTIATE_TEST_SUITE_P(, AnyClock, testing::Bool(),
                         [](const auto& jumps) { return jumps.param ? "Jumping" : "Real"; });

TEST_P(AnyClock, ATimerMayEndOrStartAnewInsideItsOwnCall) {
    int destroyedCalls = 0, stoppedCalls = 0, restartedCalls = 0, others = 0;
    std::unique_ptr<Timer> destroyed = std::make_unique<Timer>([&] {
        destroyed.reset();
        // Runs after the timer is gone, so the callback has to outlive the timer until the call
        // returns.
        ++destroyedCalls;
    });
    Timer stopped([&] {
        stopped.stop();
        ++stoppedCalls;
    });
    // The first call starts the timer again with 2 ms, the second with a minute, so a third cannot
    // come during the test.
    Timer restarted([&] { restarted.start(++restartedCalls == 1 ? 2 : 60'000); });
    Timer other([&] { ++others; });
    for (Timer* timer : {destroyed.get(), &stopped, &restarted, &other})
        timer->start(5);
    // Five calls of the other timer leave time for a stopped or destroyed one to ring again by
    // mistake.
    EXPECT_TRUE(platform::waitUntil([&] { return others >= 5 && restartedCalls >= 2; }, 10'000));
    EXPECT_EQ(destroyedCalls, 1);
    EXPECT_EQ(stoppedCalls, 1);
    EXPECT_EQ(restartedCalls, 2);
    EXPECT_FALSE(stopped.isRunning());
    EXPECT_TRUE(restarted.isRunning());
}

TEST_P(AnyClock, ASlowHandlerIsNeitherEnteredAgainNorCalledInARush) {
    int calls = 0, others = 0;
    bool isAtWork = false;
    qint64 firstCallEnded = 0, secondCallBegan = 0;
    Timer slow([&] {
        EXPECT_FALSE(isAtWork);
        isAtWork = true;
        if (++calls == 1) {
            // Five periods of 20 ms pass while this handler sleeps. It must not be entered again
            // meanwhile, and the missed calls must not follow at once.
            platform::sleep(100);
            firstCallEnded = platform::now();
        } else if (calls == 2) {
            secondCallBegan = platform::now();
        }
        isAtWork = false;
    });
    // Counts only calls that arrive while the slow handler is sleeping.
    Timer other([&] { others += isAtWork; });
    slow.start(20);
    other.start(20);
    EXPECT_TRUE(platform::waitUntil([&] { return calls == 2; }, 10'000));
    // A whole period after the first call ended, less 1 ms for rounding.
    EXPECT_GE(secondCallBegan - firstCallEnded, 19);
    EXPECT_GT(others, 0) << "one slow handler held up the rest";
}

TEST_P(AnyClock, WaitUntilEndsWithTheConditionOrWithTheTime) {
    const qint64 start = platform::now();
    EXPECT_TRUE(platform::waitUntil([&] { return platform::now() >= start + 7; }, 10'000));
    EXPECT_LT(platform::now(), start + 1000);
    const qint64 secondStart = platform::now();
    EXPECT_FALSE(platform::waitUntil([] { return false; }, 30));
    EXPECT_GE(platform::now(), secondStart + 30);
    // The condition is looked at before the time, so a limit of 0 still succeeds.
    EXPECT_TRUE(platform::waitUntil([] { return true; }, 0));
}

TEST_P(AnyClock, WaitsHandleWhatIsPending) {
    for (const qint64 milliseconds : {0, 5}) {
        bool handled = false;
        QMetaObject::invokeMethod(
            qApp, [&] { handled = true; }, Qt::QueuedConnection);
        // A pause lets time pass without handling events, while a sleep handles them, even one of
        // 0 ms.
        platform::pause(1);
        EXPECT_FALSE(handled);
        platform::sleep(milliseconds);
        EXPECT_TRUE(handled);
    }
}

TEST(Clock, ALongWaitSeesTheOutsideWorldSoonAndLeavesTheProcessorAlone) {
    std::atomic<bool> done = false;
    QElapsedTimer sinceDone;
    std::thread outside([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(400));
        // Started before the flag is set, so the waiting thread sees a running timer as soon as it
        // sees the flag.
        sinceDone.start();
        done = true;
    });
    const std::clock_t before = std::clock();
    // Nothing wakes the wait when the flag changes, so it has to look again by itself, often
    // enough to notice within half a second but with little processor time.
    EXPECT_TRUE(platform::waitUntil([&] { return done.load(); }, 10'000));
    EXPECT_LT(sinceDone.elapsed(), 500);
    EXPECT_LT(double(std::clock() - before) / CLOCKS_PER_SEC, 0.2);
    // The checks above do not end the test on failure, so the thread is joined in either case.
    // Destroying it unjoined would end the program.
    outside.join();
}

}  // namespace
