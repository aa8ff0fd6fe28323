#include "sewing/longarm/SlicePlan.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"

#include <algorithm>
#include <cstdint>

namespace {

using Numbers = std::vector<double>;

struct Kept {
    std::string plan;
    int quilt = 0;  // none that was sliced since the program started
};

Kept& kept() {
    static Kept last{.plan = fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\slicePlan.txt)"))};
    return last;
}

std::string listOf(const Numbers& values) {
    std::string list;
    for (const double value : values) {
        if (!list.empty()) list += ',';
        numbers::append(list, value);
    }
    return list;
}

Numbers numbersIn(std::string_view plan, std::string_view tag) {
    Numbers values;
    const std::string_view list = xmiUtils::viewTag(plan, tag);
    if (list.empty()) return values;
    for (const std::string_view value : text::split(list, ","))
        values.push_back(numbers::toDouble(value));
    return values;
}

std::string sizeOf(const SliceBox& quilt) {
    return listOf({quilt.x1, quilt.y1, quilt.x2, quilt.y2});
}

/// To a thousandth of an inch.
std::string digestOf(std::span<const PlotLine> design) {
    std::string bytes;
    bytes.reserve(16 * design.size());
    for (const PlotLine& line : design)
        for (const float place : {line.x1, line.y1, line.x2, line.y2})
            for (auto rest = static_cast<std::uint32_t>(numbers::toInt32(place * 1000.0)), i = 0U; i < 4;
                 ++i, rest >>= 8)
                bytes += static_cast<char>(rest & 0xFF);
    return Sha1::sha1String(bytes);
}

/// Without the edges of the quilt.
Numbers cutsOf(const Numbers& bounds) {
    return {bounds.begin() + 1, bounds.end() - 1};
}

}  // namespace

SlicePlan SlicePlan::of(std::span<const PlotLine> design, const VLTransition& quilt) {
    const auto& [plan, lastQuilt] = kept();
    const SliceBox& limits = quilt.boundLimits;
    if (xmiUtils::viewTag(plan, "QUILT") != sizeOf(limits) ||
        (lastQuilt != quilt.quilt && xmiUtils::viewTag(plan, "DESIGN") != digestOf(design)))
        return {.grid = SliceGrid(limits), .margins = {}};
    const auto number = [&plan](std::string_view tag) {
        return numbers::toDouble(xmiUtils::viewTag(plan, tag));
    };
    const auto steps = [&number](std::string_view tag) {
        return std::clamp(numbers::toInt32(number(tag)), -DesignMargins::mostSteps, DesignMargins::mostSteps);
    };
    return {.grid = SliceGrid(limits, numbersIn(plan, "ROWS"), numbersIn(plan, "COLUMNS"), number("HIGHEST")),
            .margins = {number("FITTED") != 0, steps("HMARGIN"), steps("VMARGIN")},
            .spacingMode = std::clamp(numbers::toInt32(number("MODE")), +TakeUpRoll::min, +TakeUpRoll::best),
            .isKept = true};
}

void SlicePlan::keepFor(std::span<const PlotLine> design, const VLTransition& quilt) const {
    const auto tag = [](double value, std::string_view name) {
        return xmiUtils::makeTag(numbers::toText(value), name);
    };
    kept() = {xmiUtils::makeTag(sizeOf(quilt.boundLimits), "QUILT") +
                  xmiUtils::makeTag(digestOf(design), "DESIGN") +
                  xmiUtils::makeTag(listOf(cutsOf(grid.rowBounds())), "ROWS") +
                  xmiUtils::makeTag(listOf(cutsOf(grid.colBounds())), "COLUMNS") +
                  tag(grid.highestRow(), "HIGHEST") + tag(margins.isOn, "FITTED") +
                  tag(margins.hMarginSteps, "HMARGIN") + tag(margins.vMarginSteps, "VMARGIN") +
                  tag(spacingMode, "MODE"),
              quilt.quilt};
    fileManager::updateTextFile(Defines::installed(R"(supt\auxfiles\slicePlan.txt)"), kept().plan);
}
