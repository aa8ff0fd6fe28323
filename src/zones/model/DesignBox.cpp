/*
 * Converts boxes to text and back, with the edges in the order left, top, right, bottom. What
 * toString writes, read accepts.
 */
#include "zones/model/DesignBox.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

// Each edge is rounded by itself, so the width can shift: with 4 decimals, edges 0.12344 and
// 1.12346 become 0.1234 and 1.1235.
DesignBox DesignBox::rounded(int decimals) const {
    return {numbers::roundTo(lft, decimals), numbers::roundTo(top, decimals), numbers::roundTo(rgt, decimals),
            numbers::roundTo(btm, decimals)};
}

std::string DesignBox::toString() const {
    return MyPoint{lft, top}.toString() + ',' + MyPoint{rgt, btm}.toString();
}

std::string DesignBox::toTags(const std::string& indent, const std::string& prefix) const {
    const auto line = [&](float edge, const char* name) {
        return indent + xmiUtils::makeTag(numbers::toText(edge), prefix + name);
    };
    return text::join({line(lft, "LEFT"), line(top, "TOP"), line(rgt, "RIGHT"), line(btm, "BOTTOM")},
                      text::lineEnd);
}

std::optional<DesignBox> DesignBox::read(std::string_view text) {
    const auto edges = text::split(text, ",");
    // Crossed edges are let through, so an empty box can be read back as one.
    if (edges.size() != 4 || !std::ranges::all_of(edges, numbers::isNumber)) return std::nullopt;
    return DesignBox{numbers::toFloat(edges[0]), numbers::toFloat(edges[1]), numbers::toFloat(edges[2]),
                     numbers::toFloat(edges[3])};
}
