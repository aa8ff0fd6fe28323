// How large everything is drawn, beyond what the desktop says: for a large monitor that stands far away.
#pragma once

namespace screenScaling {

/// Before the application is made.
void apply();

/// Offers the sizes in which the screens still fit this monitor. Another one takes a new start.
void choose();

}  // namespace screenScaling
