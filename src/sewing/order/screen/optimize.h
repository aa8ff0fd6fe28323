// The three ways into the sewing-order editor. Only "Done" changes anything, and makes the answer true.
#pragma once

#include "sewing/order/OrderTable.h"

#include <optional>

namespace sewingOrder {

/// The pattern of the sewing screen. Within the edge-to-edge wizard there is neither "Save" nor "Help".
std::optional<std::vector<PlotLine>> optimizeLines(std::span<const PlotLine> lines);

/// The import in the shared holder.
bool optimizeImport();

/// The top layer of the pattern designer, which then redraws and takes its step of undo.
bool optimizeLayer();

}  // namespace sewingOrder
