// The step of the start that decides whether the carriage is driven or simulated. It takes no time where no
// device is plugged in.
#pragma once

namespace ConfigureSoftware {

/// Connects to the carriage and checks its firmware, or offers simulation. Somebody who has no carriage at
/// all is offered that once, and not again until there has been one.
void openDeviceCommunication();

/// The same at the user's wish: always says why there is no connection.
void reconnect();

}  // namespace ConfigureSoftware
