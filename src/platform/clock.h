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

/// Lets the time pass while events are handled: at least once, even for 0 milliseconds. Any handler of
/// the program can run inside, also one for what the user does: guard against re-entry where it would harm.
void sleep(qint64 milliseconds);

/// Handles events as sleep() does until `done` says so (true) or the time is up (false). `done` is asked
/// first, then after whatever happens and every few milliseconds: it may look at files and devices.
bool waitUntil(const std::function<bool()>& done, qint64 timeout);

/// Lets the time pass while nothing else runs and the screen stands still: for the settling of a device or
/// a step of a drawing. Whatever the user does meanwhile is handled afterwards.
void pause(qint64 milliseconds);

struct TimerState;

/// Calls `onTick` every `interval` milliseconds while it is running. The first call comes after one
/// interval; a call that is still at work is not entered again, and calls missed meanwhile are not made up
/// for. Inside the call the timer may be stopped, started anew or destroyed.
class Timer {
  public:
    explicit Timer(std::function<void()> onTick);
    ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    void start(int interval);
    void stop();
    bool isRunning() const;

  private:
    std::shared_ptr<TimerState> state;
};

/// For tests. While it lives, time passes only inside the waits above, which take none: they jump from one
/// due timer to the next and handle events in between. What goes on outside the program keeps its own time,
/// so wait for a real program or a real connection without it.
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
