/*
 * Keeps time for waits and timers in one of two ways, depending on whether jumps.now holds a
 * value. On real time a timer's own QTimer calls ring(); on jumped time those alarms are still,
 * and jump() rings the due timers in order. sleep() and waitUntil() go through letPass(), which
 * chooses between the two, while pause() handles no events. All of it shares one Clock without a
 * lock, so it belongs to one thread.
 */
#include "platform/clock.h"

#include <QCoreApplication>
#include <QThread>
#include <QTimer>

#include <algorithm>
#include <chrono>
#include <limits>
#include <optional>
#include <utility>
#include <vector>

namespace platform {

struct TimerState {
    std::function<void()> onTick;
    int interval = 0;
    qint64 due = 0;
    bool isRunning = false;
    // Keeps the timer from being rung again by events that its own handler lets in.
    bool isAtWork = false;
    QTimer alarm;  // set only while time passes by itself
};

namespace {

struct Jumps {
    std::optional<qint64> now;  // where a JumpingClock stands
    qint64 ahead = 0;           // how far such clocks have left real time behind
    QDateTime dateTime;         // what the calendar showed...
    qint64 dateTimeSetAt = 0;   // ...at this time
};

struct Clock {
    Jumps jumps;
    std::vector<std::shared_ptr<TimerState>> timers;
};

Clock& clock() {
    static Clock instance;
    return instance;
}

qint64 realTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

void setAlarm(TimerState& timer) {
    if (!timer.isRunning || timer.isAtWork || clock().jumps.now) return;
    // An overdue timer gets 0 and rings as soon as events are handled.
    timer.alarm.start(static_cast<int>(std::clamp<qint64>(timer.due - now(), 0, timer.interval)));
}

/// The caller holds on to the state: the handler may destroy its timer.
void ring(TimerState& timer) {
    const qint64 due = timer.due;
    timer.isAtWork = true;
    timer.onTick();
    timer.isAtWork = false;
    // A start() inside the handler sets a new due time, which must not be pushed on by another
    // interval.
    const bool startedAnew = timer.due != due;
    if (!startedAnew) {
        // Counting from the due time keeps the rhythm: with an interval of 100 and a call due at
        // 1000 that ends at 1030, the next is due at 1100. If it ends at 1250, that moment is past
        // and the next is due at 1350.
        timer.due += timer.interval;
        if (timer.due <= now()) timer.due = now() + timer.interval;
    }
    setAlarm(timer);
}

std::shared_ptr<TimerState> nextDue(qint64 latest) {
    std::shared_ptr<TimerState> next;
    for (const auto& timer : clock().timers) {
        if (!timer->isRunning || timer->isAtWork || timer->due > latest) continue;
        // Of timers due at the same moment, the one created first wins.
        if (!next || timer->due < next->due) next = timer;
    }
    return next;
}

void jump(qint64 milliseconds) {
    std::optional<qint64>& time = clock().jumps.now;
    const qint64 end = *time + milliseconds;
    QCoreApplication::processEvents();
    while (const auto timer = nextDue(end)) {
        // A handler may itself have slept past this timer's due time, and the clock must not go
        // back.
        time = std::max(*time, timer->due);
        ring(*timer);
        QCoreApplication::processEvents();
    }
    time = std::max(*time, end);
}

/// Handles what there is to handle; if there is nothing, waits for it no longer than this.
void handleEvents(qint64 longestWait) {
    if (longestWait <= 0) {
        QCoreApplication::processEvents();
        return;
    }
    // Waiting for events can block without end, so this timer supplies one when the time is up.
    QTimer wakeUp;
    wakeUp.setTimerType(Qt::PreciseTimer);
    wakeUp.start(static_cast<int>(std::min<qint64>(longestWait, std::numeric_limits<int>::max())));
    QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

void letPass(qint64 milliseconds) {
    if (clock().jumps.now) {
        jump(milliseconds);
    } else {
        handleEvents(milliseconds);
    }
}

}  // namespace

qint64 now() {
    const Jumps& jumps = clock().jumps;
    return jumps.now ? *jumps.now : realTime() + jumps.ahead;
}

QDateTime dateTime() {
    const Jumps& jumps = clock().jumps;
    return jumps.now ? jumps.dateTime.addMSecs(*jumps.now - jumps.dateTimeSetAt)
                     : QDateTime::currentDateTime();
}

void sleep(qint64 milliseconds) {
    const qint64 end = now() + milliseconds;
    // An event can end letPass() early, so the rest is worked out anew each time round.
    do {
        letPass(end - now());
    } while (now() < end);
}

bool waitUntil(const std::function<bool()>& done, qint64 timeout) {
    const qint64 start = now();
    while (!done()) {
        const qint64 waited = now() - start;
        if (waited >= timeout) return false;
        // A short wait notices every millisecond; a long one leaves the processor alone.
        const qint64 untilNextLook = std::clamp<qint64>(waited / 16, 1, 10);
        // After 98 of 100 milliseconds the next look would be 6 away; the rest of 2 is taken
        // instead, and `done` is asked once more before the wait fails.
        letPass(std::min(untilNextLook, timeout - waited));
    }
    return true;
}

void pause(qint64 milliseconds) {
    if (milliseconds <= 0) return;
    // No timer rings here. Those that fall due meanwhile are rung by the next wait.
    if (std::optional<qint64>& time = clock().jumps.now) {
        *time += milliseconds;
    } else {
        QThread::msleep(static_cast<unsigned long>(milliseconds));
    }
}

Timer::Timer(std::function<void()> onTick) : state(std::make_shared<TimerState>()) {
    state->onTick = std::move(onTick);
    state->alarm.setSingleShot(true);
    state->alarm.setTimerType(Qt::PreciseTimer);
    // The state owns the alarm, so a shared pointer in the callback would keep both alive for
    // good. The one that lock() returns lasts until ring() is over, even if the handler destroys
    // the Timer.
    state->alarm.callOnTimeout([timer = std::weak_ptr(state)] { ring(*timer.lock()); });
    clock().timers.push_back(state);
}

Timer::~Timer() {
    stop();
    std::erase(clock().timers, state);
}

void Timer::start(int interval) {
    // With an interval of 0 a timer would be due again at once, and jump() would never get past
    // it.
    state->interval = std::max(interval, 1);
    state->due = now() + state->interval;
    state->isRunning = true;
    setAlarm(*state);
}

void Timer::stop() {
    state->isRunning = false;
    state->alarm.stop();
}

bool Timer::isRunning() const {
    return state->isRunning;
}

JumpingClock::JumpingClock() {
    Q_ASSERT(!clock().jumps.now);
    // Taking over the current time avoids a leap. It also has to be set before setDateTime(),
    // which reads it.
    clock().jumps.now = now();
    setDateTime(QDateTime::currentDateTime());
    for (const auto& timer : clock().timers)
        timer->alarm.stop();
}

JumpingClock::~JumpingClock() {
    Jumps& jumps = clock().jumps;
    // If the jumping clock stands at 61000 and real time at 1000, now() runs 60000 ahead from here
    // on and so does not fall back.
    jumps.ahead = *jumps.now - realTime();
    jumps.now.reset();
    // This comes after the reset, because setAlarm() does nothing while the clock jumps.
    for (const auto& timer : clock().timers)
        setAlarm(*timer);
}

void JumpingClock::advance(qint64 milliseconds) {
    sleep(milliseconds);
}

void JumpingClock::setDateTime(const QDateTime& dateTime) {
    Jumps& jumps = clock().jumps;
    jumps.dateTime = dateTime;
    jumps.dateTimeSetAt = *jumps.now;
}

}  // namespace platform
