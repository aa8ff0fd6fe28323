// How the browser shows its entries, for as long as the program runs.
#pragma once

namespace Telluxproperties {

enum class Filter { all, tellux, pdf };

struct State {
    Filter filterMode = Filter::all;
    bool opensAtOnce = true;  // a tap in the list opens its entry, and does not only select it
    bool isList = false;      // and not icons
};
inline State state;

inline void toggleFilter() {
    state.filterMode = static_cast<Filter>((static_cast<int>(state.filterMode) + 1) % 3);
}
inline void toggleAccess() {
    state.opensAtOnce = !state.opensAtOnce;
}
inline void toggleView() {
    state.isList = !state.isList;
}

}  // namespace Telluxproperties
