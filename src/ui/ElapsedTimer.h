// A stopwatch in milliseconds, such as tells a drag from a tap.
#pragma once

#include "platform/clock.h"

class ElapsedTimer {
  public:
    void startTimer() { start = platform::now(); }
    /// Since it was started, or made.
    qint64 getElapsedTime() const { return platform::now() - start; }

  private:
    qint64 start = platform::now();
};
