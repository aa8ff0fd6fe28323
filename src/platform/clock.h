// The one clock. Everything that waits, measures a delay or runs at intervals does it through here, so
// that a test can put a JumpingClock in its place and need not wait for anything.
#pragma once

#include <QDateTime>

#include <functional>
#include <memory>

namespace platform {

/// Milliseconds since some fixed moment; they never go back.
qint64 now();

/// The date and time of day, for people and for files.
QDateTime dateTime();

/// Lets the time pass while pending events are handled: at least once, even for 0 milliseconds.
/// Handlers can run inside: guard against re-entry where it would harm.
void sleep(qint64 milliseconds);

/// Handles events until `done` says so (true) or the time is up (false). `done` is asked first.
bool waitUntil(const std::function<bool()>& done, qint64 timeout);

/// Calls `onTick` every `interval` milliseconds while it is running. The first call comes after one
/// interval; a call that is still at work is not entered again.
class Timer {
  public:
    explicit Timer(std::function<void()> onTick);
    ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    void start(qint64 interval);
    void stop();
    bool isRunning() const;
    qint64 interval() const;

  private:
    struct State;
    std::shared_ptr<State> state;
};

/// While it lives, time stands still except inside sleep() and waitUntil(), which jump: from one due
/// timer to the next, handling events in between. For tests.
class JumpingClock {
  public:
    JumpingClock();
    ~JumpingClock();
    JumpingClock(const JumpingClock&) = delete;
    JumpingClock& operator=(const JumpingClock&) = delete;

    /// Lets the time pass as sleep() does.
    void advance(qint64 milliseconds);
    void setDateTime(const QDateTime& dateTime);
};

}  // namespace platform
