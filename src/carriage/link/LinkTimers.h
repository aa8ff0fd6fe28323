// What the link does by itself while it is open: the heartbeat, by which a broken link is noticed when
// nothing else is sent, and the reading of the display's keys.
#pragma once

#include "carriage/link/Device.h"
#include "platform/clock.h"

class LinkTimers {
  public:
    /// They run as long as it lives.
    LinkTimers();

  private:
    void beat();

    std::shared_ptr<const std::optional<Device::Outcome>> lastBeat;
    std::weak_ptr<Device> beatenDevice;
    platform::Timer tmrHeartBeat, keyTimer;
};
