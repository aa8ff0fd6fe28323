/*
 * Cuts a window into a grid of equal tiles and reads which of them are to be printed. layoutSheets
 * chooses the page size first, since the steps that sheetsAlong divides by come from it. tile and
 * page then find any sheet from its number alone.
 */
#include "io/printing/SheetLayout.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <cmath>

namespace PrintHandler {

namespace {

constexpr double paperLongSide = 11, paperShortSide = 8.5;
constexpr int mostSheetsInRow = 100;  // some twenty yards

// A window 15 inches wide on upright paper has steps of 7 and needs 3 sheets, while 14.005 still
// gets 2, as the excess is within a hair.
int sheetsAlong(double length, double step) {
    return std::clamp(numbers::toInt32(std::ceil((length - hair) / step)), 1, mostSheetsInRow);
}

int sheetNumber(std::string_view text) {
    return std::min(numbers::toInt(text), mostSheetsInRow * mostSheetsInRow);
}

}  // namespace

Area SheetLayout::tile(int sheet) const {
    const double x = window.minX + (sheet - 1) % sheetColumns * sheetStepX();
    // With 3 columns, sheet 5 is the second of the second row. Rounding down puts sheet 0 above
    // the window instead of into its first row.
    const double y = window.minY + std::floor((sheet - 1.0) / sheetColumns) * sheetStepY();
    return {x, y, x + sheetStepX(), y + sheetStepY()};
}

Area SheetLayout::page(int sheet) const {
    const Area inner = tile(sheet);
    const double x = inner.minX - tileInset, y = inner.minY - tileInset;
    return {x, y, x + pageWidth, y + pageHeight};
}

SheetLayout layoutSheets(const Area& window, Orientation orientation) {
    SheetLayout layout{window, paperShortSide, paperLongSide};
    if (orientation == Orientation::landscape) std::swap(layout.pageWidth, layout.pageHeight);
    layout.sheetColumns = sheetsAlong(window.width(), layout.sheetStepX());
    layout.sheetRows = sheetsAlong(window.height(), layout.sheetStepY());
    return layout;
}

std::vector<int> sheetsOf(std::string_view range) {
    std::vector<int> sheets;
    text::forEachPiece(range, ",", [&sheets](std::string_view piece) {
        // The keypad lets a comma or a dash stand without a number.
        auto ends = text::split(piece, "-");
        std::erase_if(ends, [](std::string_view end) { return text::trim(end).empty(); });
        if (ends.empty()) return;
        const int first = sheetNumber(ends[0]);
        const int last = ends.size() > 1 ? sheetNumber(ends[1]) : first;
        // "4-1" gives 1 to 4, rising, and "-5" only 5.
        for (int sheet = std::min(first, last); sheet <= std::max(first, last); ++sheet)
            sheets.push_back(sheet);
    });
    return sheets;
}

}  // namespace PrintHandler
