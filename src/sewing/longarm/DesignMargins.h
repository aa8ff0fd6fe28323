// Scales the design of the virtual longarm until it is as large as the quilt with a margin on each side.
#pragma once

#include "pattern/PlotLine.h"
#include "sewing/longarm/SingleBox.h"

#include <span>
#include <string>
#include <vector>

struct DesignMargins {
    static constexpr int mostSteps = 16;

    bool isOn = false;
    // In eighths of an inch. Above 0 the design reaches beyond the quilt.
    int hMarginSteps = 0, vMarginSteps = 0;

    void step(int across, int down);
    SingleBox marginBox(const SliceBox& quilt) const;
    /// In the middle of the quilt; as it is while the margins are off.
    std::vector<PlotLine> applyMargins(std::span<const PlotLine> design, const SliceBox& quilt) const;

    /// "1 1/2", without a sign.
    static std::string marginFractionText(int steps);
};
