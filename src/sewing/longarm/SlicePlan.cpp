#include "sewing/longarm/SlicePlan.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "sewing/placing/fingerprint.h"

#include <algorithm>
#include <bit>
#include <optional>

using numbers::toText;
using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace {

struct Kept {
    int quilt = 0;
    std::optional<SlicePlan> plan;
};

Kept& kept() {
    static Kept last;
    return last;
}

std::string planFile() {
    return Defines::installed(R"(supt\auxfiles\vlPlan.txt)");
}

/// Tells a quilt from others by its size and its lines.
std::string markOf(std::span<const PlotLine> design, const SliceBox& quilt) {
    return toText(quilt.width()) + ',' + toText(quilt.height()) + ',' +
           toText(std::bit_cast<std::int64_t>(fingerprintOf(design)));
}

/// The plan in the file, if it is for these lines.
std::optional<SlicePlan> readPlan(std::span<const PlotLine> design, const SliceBox& quilt) {
    const std::string text = fileManager::readTextFile(planFile());
    SlicePlan plan{.grid = SliceGrid(quilt), .margins = {}, .isKept = true};
    if (viewTag(text, "QUILT") != markOf(design, quilt) || !plan.grid.readCuts(text)) return std::nullopt;
    const auto number = [&text](const char* tag) { return numbers::toInt(viewTag(text, tag)); };
    plan.margins.isOn = viewTag(text, "MARGINS") == "TRUE";
    plan.margins.step(number("WIDER"), number("TALLER"));
    plan.spacingMode = std::clamp<int>(number("MODE"), TakeUpRoll::min, TakeUpRoll::best);
    return plan;
}

}  // namespace

SlicePlan SlicePlan::of(std::span<const PlotLine> design, const VLTransition& quilt) {
    const auto& [keptQuilt, plan] = kept();
    if (plan && plan->grid.getBounds() == quilt.boundLimits && keptQuilt == quilt.quilt) return *plan;
    return readPlan(design, quilt.boundLimits)
        .value_or(SlicePlan{.grid = SliceGrid(quilt.boundLimits), .margins = {}});
}

void SlicePlan::keepFor(std::span<const PlotLine> design, const VLTransition& quilt) const {
    kept() = {quilt.quilt, *this};
    kept().plan->isKept = true;
    fileManager::updateTextFile(planFile(), makeTag(markOf(design, quilt.boundLimits), "QUILT") +
                                                grid.cutsText() +
                                                makeTag(margins.isOn ? "TRUE" : "FALSE", "MARGINS") +
                                                makeTag(toText(margins.hMarginSteps), "WIDER") +
                                                makeTag(toText(margins.vMarginSteps), "TALLER") +
                                                makeTag(toText(spacingMode), "MODE"));
}
