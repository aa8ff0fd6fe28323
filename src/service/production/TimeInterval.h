// The time that a burn-in is to take, and how much of it is left.
#pragma once

#include "core/text/numbers.h"
#include "platform/clock.h"

#include <algorithm>

class TimeInterval {
  public:
    explicit TimeInterval(double minutes)
        : end(platform::now() + numbers::toInt32(minutes * 60) * qint64{1000}) {}

    bool intervalDone() const { return platform::now() >= end; }

    /// "1 days  12 hrs  0 min  0 sec"; "0" when it is over.
    std::string getTimeDifferenceToString() const {
        if (intervalDone()) return "0";
        using numbers::toText;
        const std::int64_t seconds = (end - platform::now()) / 1000;
        const std::int64_t days = seconds / 86'400;
        return (days != 0 ? toText(days) + " days  " : "") + toText(seconds / 3600 % 24) + " hrs  " +
               toText(seconds / 60 % 60) + " min  " + toText(seconds % 60) + " sec";
    }

  private:
    qint64 end;
};
