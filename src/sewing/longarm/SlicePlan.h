// How a quilt is cut into slices, and stretched to its margins. The plan by which a design was last handed to
// sewing is kept, also in a file, for its further slices have to meet those that are sewn.
#pragma once

#include "sewing/longarm/DesignMargins.h"
#include "sewing/longarm/SliceGrid.h"
#include "sewing/longarm/TakeUpRoll.h"

struct SlicePlan {
    /// The one that is kept, if it is for the same quilt, or for one with the same lines; else a new one.
    static SlicePlan of(std::span<const PlotLine> design, const VLTransition& quilt);
    void keepFor(std::span<const PlotLine> design, const VLTransition& quilt) const;

    SliceGrid grid;
    DesignMargins margins;
    int spacingMode = TakeUpRoll::min;
    bool isKept = false;
};
