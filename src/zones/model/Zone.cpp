/*
 * Gives the corners of a zone their codes and their points, and writes a mark as its owners
 * followed by its place.
 */
#include "zones/model/Zone.h"

#include "core/text/numbers.h"

std::string_view cornerCode(ZoneCorner corner) {
    // The codes have to stand in the order of ZoneCorner, whose value is the index.
    constexpr std::string_view codes[] = {"TL", "TR", "BR", "BL", "TC"};
    return codes[static_cast<int>(corner)];
}

std::string ZoneMark::toString() const {
    std::string text;
    for (const Owner& owner : owners) {
        if (!text.empty()) text += '|';
        text += numbers::toText(owner.zoneNumber) + ',';
        text += cornerCode(owner.corner);
    }
    return text + '~' + point.toString();
}

MyPoint Zone::getZoneCorner(ZoneCorner corner) const {
    switch (corner) {
        case ZoneCorner::TL:
            return {box.lft, box.top};
        case ZoneCorner::TR:
            return {box.rgt, box.top};
        case ZoneCorner::BR:
            return {box.rgt, box.btm};
        case ZoneCorner::BL:
            return {box.lft, box.btm};
        case ZoneCorner::TC:
            // TC leaves the switch for the return below it, halfway between left and right on the
            // top edge.
            break;
    }
    return {(box.lft + box.rgt) / 2, box.top};
}
