// The three ways into the sewing-order editor. Each is true after "Done"; else nothing has changed.
#pragma once

#include "designers/sewingOrder/OrderTable.h"

namespace sewingOrder {

/// The pattern of the sewing screen. Within the edge-to-edge wizard there is neither "Save" nor "Help".
bool optimizeLines(std::vector<PlotLine>& lines, bool isInWizard = false);

/// The import in the shared holder.
bool optimizeImport();

/// The top layer of the pattern designer, which then redraws and takes its step of undo.
bool optimizeLayer(Breaks breaks);

}  // namespace sewingOrder
