#include "sewing/longarm/SlicePlan.h"

#include <algorithm>
#include <optional>

namespace {

struct Kept {
    std::vector<PlotLine> design;
    int quilt = 0;
    std::optional<SlicePlan> plan;
};

Kept& kept() {
    static Kept last;
    return last;
}

}  // namespace

SlicePlan SlicePlan::of(std::span<const PlotLine> design, const VLTransition& quilt) {
    const auto& [keptDesign, keptQuilt, plan] = kept();
    if (plan && plan->grid.getBounds() == quilt.boundLimits &&
        (keptQuilt == quilt.quilt || std::ranges::equal(keptDesign, design)))
        return *plan;
    return {.grid = SliceGrid(quilt.boundLimits), .margins = {}};
}

void SlicePlan::keepFor(std::span<const PlotLine> design, const VLTransition& quilt) const {
    kept() = {{design.begin(), design.end()}, quilt.quilt, *this};
    kept().plan->isKept = true;
}
