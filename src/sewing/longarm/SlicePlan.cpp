/*
 * Remembers how a quilt was cut, in memory for the quilt being worked on and in a text file beyond
 * that. keepFor writes both; of looks in memory first, then in the file, and otherwise starts a
 * plan with a single cell. In memory a quilt is known by its number and limits, in the file by its
 * size and the total length of its lines.
 */
#include "sewing/longarm/SlicePlan.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <array>
#include <cmath>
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

/// Tells a quilt from others: its size, and the length of its lines.
std::array<double, 3> measuresOf(std::span<const PlotLine> design, const SliceBox& quilt) {
    double length = 0;
    for (const PlotLine& line : design)
        length += MyMath::distancePoints(line.start(), line.end());
    return {quilt.width(), quilt.height(), length};
}

/// What was saved and opened again has been rounded, so that its lines are never quite the same.
bool isOfQuilt(std::string_view stored, const std::array<double, 3>& measures) {
    // The comparison fails unless there are exactly three stored numbers. Each may differ by a
    // thousandth of the present value: 0.048 inches for a width of 48.
    return std::ranges::equal(text::split(stored, ","), measures, [](std::string_view before, double now) {
        return std::fabs(numbers::toDouble(before) - now) <= 0.001 * now;
    });
}

/// The plan in the file, if it is for this quilt.
std::optional<SlicePlan> readPlan(std::span<const PlotLine> design, const SliceBox& quilt) {
    const std::string text = fileManager::readTextFile(planFile());
    SlicePlan plan{.grid = SliceGrid(quilt), .margins = {}, .isKept = true};
    // The quilt is compared first, so cuts are read only for one that matches.
    if (!isOfQuilt(viewTag(text, "QUILT"), measuresOf(design, quilt)) || !plan.grid.readCuts(text))
        return std::nullopt;
    const auto number = [&text](const char* tag) { return numbers::toInt(viewTag(text, tag)); };
    plan.margins.isOn = viewTag(text, "MARGINS") == "TRUE";
    // Counting from 0, step brings stored margins into the allowed range, so 40 becomes 16.
    plan.margins.step(number("WIDER"), number("TALLER"));
    plan.spacingMode = std::clamp<int>(number("MODE"), TakeUpRoll::min, TakeUpRoll::best);
    return plan;
}

}  // namespace

SlicePlan SlicePlan::of(std::span<const PlotLine> design, const VLTransition& quilt) {
    // These names refer to the kept record itself, so after the assignment below plan is what
    // readPlan has just returned. If that is empty, the next call reads the file again.
    auto& [keptQuilt, plan] = kept();
    // The lines are not compared here: a design that changes under the same quilt number and
    // limits keeps its plan.
    if (!plan || plan->grid.getBounds() != quilt.boundLimits || keptQuilt != quilt.quilt)
        kept() = {quilt.quilt, readPlan(design, quilt.boundLimits)};
    return plan.value_or(SlicePlan{.grid = SliceGrid(quilt.boundLimits), .margins = {}});
}

void SlicePlan::keepFor(std::span<const PlotLine> design, const VLTransition& quilt) const {
    kept() = {quilt.quilt, *this};
    // Set on the copy, because the plan itself is const here.
    kept().plan->isKept = true;
    // Measured from the lines given here, so the file is recognised later only if of is given
    // lines of nearly the same length.
    const auto [width, height, length] = measuresOf(design, quilt.boundLimits);
    const std::string measures = toText(width) + ',' + toText(height) + ',' + toText(length);
    fileManager::updateTextFile(planFile(), makeTag(measures, "QUILT") + grid.cutsText() +
                                                makeTag(margins.isOn ? "TRUE" : "FALSE", "MARGINS") +
                                                makeTag(toText(margins.hMarginSteps), "WIDER") +
                                                makeTag(toText(margins.vMarginSteps), "TALLER") +
                                                makeTag(toText(spacingMode), "MODE"));
}
