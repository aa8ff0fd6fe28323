// Changes the places of a point list within its text: whatever scales or moves a list that it need not know
// otherwise.
#pragma once

#include "geometry/points/MyPoint.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace PointListUtils {

/// The list with every place changed. All between them is copied, so that breaks keep the form they have.
template <typename Change>
std::string changePlaces(std::string_view list, char delimiter, Change change) {
    const auto separates = [delimiter](char c) { return c == delimiter || c == '#' || c == '%'; };
    std::string changed;
    changed.reserve(list.size());
    for (auto rest = list;;) {
        const auto end = std::find_if(rest.begin(), rest.end(), separates);
        const std::string_view entry(rest.begin(), end);
        MyPoint point;
        point.toObject(entry);
        if (isPlace(point)) {
            change(point).appendTo(changed);
        } else {
            changed += entry;
        }
        if (end == rest.end()) return changed;
        changed += *end;
        rest.remove_prefix(entry.size() + 1);
    }
}

}  // namespace PointListUtils
