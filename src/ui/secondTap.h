// A finger that taps twice where once is enough must not press what comes to lie under it: the second tap
// would cancel one screen and end the next.
#pragma once

namespace secondTap {

/// From now on, for all windows that come and go. Every form calls it.
void guard();

/// Something else lies under the finger now, although no window has come or gone.
void noteChange();

}  // namespace secondTap
