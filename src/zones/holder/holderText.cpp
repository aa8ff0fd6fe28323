// The holder as text: the body of a zone project, whose form stored files rely on, and a report.
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotNeighbours.h"
#include "pattern/plot/plotObject.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/holder/rowText.h"
#include "zones/model/zoneQuilt.h"

#include <utility>

using numbers::toText;
using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace {

// Does nothing while no progress display is set, so the holder can be saved without one.
void showProgress(std::string_view what, double fraction = 0) {
    if (auto* progress = plotObject::shared().placementProgress)
        progress->setPlacementProgress(what, fraction);
}

/// The room that other readers make for the rows.
int rowCapacity(int rowCount) {
    // Rounds up to full hundreds and never goes below 200: 200 rows give 200, 201 give 300.
    return std::max(200, (rowCount + 99) / 100 * 100);
}

MyPoint safeArea() {
    return {sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight};
}

/// A zone project without it was cut for its own safe area.
MyPoint readLargestWhole(std::string_view header) {
    // Three sizes are tried in turn: the recorded one, the safe area in the header, and the one
    // set now if either side is not above zero.
    MyPoint size;
    size.toObject(viewTag(header, "LARGESTWHOLE"));
    if (!isPlace(size))
        size = {numbers::toFloat(viewTag(header, "SAFEAREAWIDTH")),
                numbers::toFloat(viewTag(header, "SAFEAREAHEIGHT"))};
    return size.x > 0 && size.y > 0 ? size : safeArea();
}

// Sorted, the order has to read 0, 1, 2 and so on. 2, 0, 1 passes for three rows; 0, 0, 1 fails at
// the second 0, and 0, 1 only at the count. It takes a copy, as sorting would destroy the order
// that the caller goes on to store.
bool namesEveryRowOnce(std::vector<int> order, std::size_t rowCount) {
    std::ranges::sort(order);
    for (int expected = 0; const int row : order) {
        if (row != expected++) return false;
    }
    return order.size() == rowCount;
}

std::string describe(const QIholderPattern& record, const RowData& row, const RowData& source) {
    const auto col = static_cast<std::size_t>(record.col);
    // Point indexes count over the whole source row, and END is the last point itself: a start of
    // 5 with 4 points gives 8.
    const int start = static_cast<int>(source.patterns[col].start);
    const std::pair<const char*, std::string> fields[] = {
        {"RROW", toText(record.row)},
        {"RCOL", toText(record.col)},
        {"START", toText(start)},
        {"END", toText(start + static_cast<int>(source.patternPoints(col).size()) - 1)},
        {"LFT", toText(record.box.lft)},
        {"TOP", toText(record.box.top)},
        {"RGT", toText(record.box.rgt)},
        {"BTM", toText(record.box.btm)},
        {"DUPOFFSET", toText(row.dupOffset)},
        {"DUPIDX", toText(row.dupIdx)},
        {"STATUS", "UNPLACED"},
        {"PATTYPE", record.isVL ? "VL" : "STANDARD"},
    };
    std::vector<std::string> lines;
    for (const auto& [name, value] : fields)
        lines.push_back("    " + makeTag(value, name));
    return text::join(lines, text::lineEnd);
}

}  // namespace

std::string QuiltInterfaceHolder::toStringAll(bool clearBreaks) const {
    std::vector<std::string> envelopes, order;
    std::size_t pointCount = 0;
    for (int row = 0; row < getNumRows(); ++row) {
        // The envelope from the sender goes before the measured box, so it outlives saving and
        // reading again.
        const DesignBox envelope = rowAt(row).envelope.value_or(getRowDims(row));
        envelopes.push_back((envelope.isEmpty() ? DesignBox{} : envelope).toString());
        pointCount += rowAt(row).points.size();
    }
    for (const int row : mSortedRows)
        order.push_back(toText(row));
    std::string project = text::join(
        {"", makeTag(text::join(envelopes, "~"), "QROWDIMS"), makeTag(patternDims.toString(), "PATDIMS"),
         makeTag(overallDims.toString(), "FABDIMS"), makeTag(rowDimList, "ROWDIMLIST"),
         makeTag(Utils::formatOnOff(multiRow), "MULTIROW"), makeTag(text::join(order, ","), "SORTEDROWS"), "",
         makeTag(toText(getTopRow()), "ROWIDX"), makeTag(toText(rowCapacity(getNumRows())), "MROWS"), ""},
        text::lineEnd);
    // Without it the last zones of the reopened quilt would be others.
    if (cutHeight) project += makeTag(toText(*cutHeight), "CUTHEIGHT") + "\r\n";
    project += makeTag(wholeSize.toString(), "LARGESTWHOLE") + "\r\n";
    // Only an estimate to spare reallocations; a longer text still fits. Duplicate rows add no
    // points to the count.
    project.reserve(project.size() + 16 * pointCount + 300 * rows.size());

    showProgress("SHOW");
    // Each report repaints the screen, and a quilt of blocks has thousands of rows.
    const int rowsToAReport = 1 + getNumRows() / 25;
    // There are at most 25 reports: 100 rows make a step of 5 and 20 reports, while fewer than 25
    // rows are each reported. The step is at least 1, so the remainder is defined.
    for (int row = 0; row < getNumRows(); ++row) {
        // A single row has the top index 0, which cannot be divided by, so a fixed 0.8 is shown.
        if (row % rowsToAReport == 0)
            showProgress("Saving row " + toText(row + 1) + " data:",
                         getTopRow() < 1 ? 0.8 : 1.0 * row / getTopRow());
        project += text::lineEnd;
        project += modDraw::wrapTag(rowText::write(rowAt(row), clearBreaks), "ROW" + toText(row), {});
        project += "\r\n\r\n";
    }
    showProgress("HIDE");
    return project;
}

// Reads into a holder of its own and moves it over this one at the very end, so text that is
// refused leaves the present design as it was. Nothing in between may write to this object.
bool QuiltInterfaceHolder::toObjectAll(std::string_view text) {
    const auto header = rowText::header(text);
    const auto blocks = rowText::blocks(text);
    const auto extents = DesignBox::read(viewTag(header, "PATDIMS"));
    const auto area = DesignBox::read(viewTag(header, "FABDIMS"));
    const auto order = rowText::readIndexes(viewTag(header, "SORTEDROWS"));
    // The header is checked against the blocks before any row is read: 12 blocks need a ROWIDX of
    // 11 and an order that names 0 to 11. The pattern extents may be empty, but not the area.
    if (!extents || !area || area->isEmpty() || !order || !namesEveryRowOnce(*order, blocks.size()) ||
        rowText::readIndex(viewTag(header, "ROWIDX")) != static_cast<int>(blocks.size()) - 1)
        return false;

    QuiltInterfaceHolder read;
    const auto envelopes = rowText::envelopes(header, blocks.size());
    for (std::size_t i = 0; i < blocks.size(); ++i) {
        auto row = rowText::read(blocks[i]);
        // A duplicate may only name a row already read: the fourth block, index 3, may repeat 0 to
        // 2 but not itself.
        if (!row || row->dupIdx >= read.getNumRows()) return false;
        if (row->isDupRow()) {
            read.dupRow(row->dupIdx, row->dupOffset);
        } else {
            read.rows.push_back(std::move(*row));
        }
        // Goes to the row just appended, be it read or made by dupRow(), so it must follow both
        // branches.
        if (!envelopes.empty()) read.rows.back().envelope = envelopes[i];
    }
    read.patternDims = *extents;
    read.overallDims = *area;
    read.rowDimList = viewTag(header, "ROWDIMLIST");
    read.multiRow = Utils::isOn(viewTag(header, "MULTIROW"));
    read.mSortedRows = *order;
    read.wholeSize = readLargestWhole(header);
    read.loadQHpats(numbers::toFloat(viewTag(header, "CUTHEIGHT")));
    *this = std::move(read);
    return true;
}

std::string QuiltInterfaceHolder::toString() const {
    std::vector<std::string> lines{"Quilt Interface Holder Module Report",
                                   std::string(36, '-'),
                                   "",
                                   "Quilt Dimensions",
                                   std::string(16, '-'),
                                   overallDims.toTags(""),
                                   "",
                                   "Overall Pattern Dimensions",
                                   std::string(26, '-'),
                                   measurePatterns().toTags("", "PAT"),
                                   "",
                                   makeTag(toText(getNumRows()), "ROWS")};
    for (int row = 0; row < getNumRows(); ++row) {
        const std::string report = "\r\n\r\n" + rowText::report(rowAt(row)) + "\r\n\r\n";
        lines.push_back("\r\n" + makeTag(report, "ROW" + toText(row)) + "\r\n");
    }
    lines.push_back(zoneQuilt::shared().toString());
    for (int index = 0; const QIholderPattern& record : records) {
        // The record's own row gives the duplicate fields and its source the points, which a
        // duplicate row lacks.
        const std::string report = describe(record, rowAt(record.row), sourceOf(record.row));
        lines.push_back("\r\n" + modDraw::wrapTag(report, "QPAT" + toText(index++), {}));
    }
    return text::join(lines, text::lineEnd);
}
