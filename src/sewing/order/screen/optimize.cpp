/*
 * Carries lines from three sources into the sewing-order editor and the result back. Each way in
 * turns its source into rows, shows the window until it closes, and leaves the source untouched if
 * optCancelFlag is still set. They differ in how the new order is returned or stored.
 */
#include "sewing/order/screen/optimize.h"

#include "core/asking/messageBox.h"
#include "core/program/settingsAction.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/segmentStore.h"
#include "sewing/order/screen/frmOptimize.h"
#include "sewing/order/segmentRows.h"

#include <algorithm>

namespace sewingOrder {

namespace {

// Numbers run from 1 in the order of the input, since the size is read before the row is added.
template <typename Lines>
std::vector<Row> numbered(const Lines& lines) {
    std::vector<Row> rows;
    rows.reserve(lines.size());
    for (const PlotLine& line : lines)
        rows.push_back(Row::of(line, static_cast<int>(rows.size()) + 1));
    return rows;
}

}  // namespace

std::optional<std::vector<PlotLine>> optimizeLines(std::span<const PlotLine> lines) {
    const bool isInWizard = settingsAction::state.edgeToEdgeMode;
    frmOptimize editor(numbered(lines), {.offersSave = !isInWizard, .offersHelp = !isInWizard});
    editor.showModal();
    if (editor.optCancelFlag) return {};
    // A copy, because the table goes away with the editor on return.
    return std::vector<PlotLine>(editor.table().rows().begin(), editor.table().rows().end());
}

bool optimizeImport() {
    ImportExportHolder& holder = ieHolder::state.shared;
    frmOptimize editor(numbered(holder.getSegments()), {});
    editor.showModal();
    if (editor.optCancelFlag) return false;
    // Emptied first, or the ordered segments would be added to the old ones.
    holder.initPrimAry();
    holder.initSegAry();
    for (const Row& row : editor.table().rows())
        holder.addSeg(row.x1, row.y1, row.x2, row.y2, row.colour);
    holder.segsToPrims();
    return true;
}

bool optimizeLayer() {
    if (ArrayHandler::topLayer().empty()) return false;
    frmOptimize editor(rowsOfSegments(ArrayHandler::topLayer()), {});
    editor.showModal();
    if (editor.optCancelFlag) return false;
    const std::vector<Segment> ordered = segmentsInOrder(ArrayHandler::topLayer(), editor.table());
    // Joins become segments too, so the result can be longer than the layer was. The check comes
    // before any buffer is touched.
    if (ordered.size() > ArrayHandler::SegmentTable::mostSegments) {
        TsUtilities::tsMessageBox("Pattern Size Over Limit", "The pattern would have too many lines.", "OK");
        return false;
    }
    const int count = static_cast<int>(ordered.size());
    // The spare buffer is set up, filled and only then flipped in, with the new count.
    ArrayHandler::setSpareBuffer();
    std::ranges::copy(ordered, ArrayHandler::spareBuffer().first(count).begin());
    ArrayHandler::flipBuffer(count);
    return true;
}

}  // namespace sewingOrder
