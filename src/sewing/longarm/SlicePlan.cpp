#include "sewing/longarm/SlicePlan.h"

#include <algorithm>
#include <optional>

namespace {

struct Kept {
    std::vector<PlotLine> design;
    std::optional<SlicePlan> plan;
};

Kept& kept() {
    static Kept last;
    return last;
}

}  // namespace

SlicePlan SlicePlan::of(std::span<const PlotLine> design, const SliceBox& quiltLimits) {
    const auto& [keptDesign, plan] = kept();
    if (plan && plan->grid.getBounds() == quiltLimits && std::ranges::equal(keptDesign, design)) return *plan;
    return {.grid = SliceGrid(quiltLimits), .margins = {}};
}

void SlicePlan::keepFor(std::span<const PlotLine> design) const {
    kept() = {{design.begin(), design.end()}, *this};
    kept().plan->isKept = true;
}
