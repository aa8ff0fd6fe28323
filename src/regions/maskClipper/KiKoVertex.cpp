#include "regions/maskClipper/KiKoVertex.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"

#include <vector>

std::string KiKoVertex::pointCode() const {
    return {intersect ? '1' : '0', '-', pointType};
}

std::string KiKoVertex::toString() const {
    using numbers::toText;
    const auto word = [](bool isSet) { return std::string(isSet ? "TRUE" : "FALSE"); };
    const std::pair<const char*, std::string> fields[] = {
        {"Alpha:", toText(alpha)},
        {"XY:", point.toString()},
        {"Prior / Next", toText(priorIdx) + " / " + toText(nextIdx)},
        {"Neighbor", toText(neighbor)},
        {"Intersect / Inline", word(intersect) + " / -"},
        {"InsideFlag:", word(insideFlag)},
        {"Point Type", {pointType}},
        {"Point Code", pointCode()},
        {"Prev Distance", toText(prevDistance)},
        {"Next Distance", toText(nextDistance)},
        {"Intersect Link", toText(intersectLink)},
        {"Next Segment", toText(nextBaseIdx)}};
    std::vector<std::string> lines;
    for (const auto& [label, value] : fields)
        lines.push_back(Utils::padString(label, 24, 0, " ") + value);
    return text::join(lines, text::lineEnd);
}
