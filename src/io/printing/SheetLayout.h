// How the part of a design that is printed is cut into sheets. Every sheet is taken as letter paper; its tile
// lies between four crosses, which fall on the same places of the design as those of its neighbours.
#pragma once

#include "io/printing/PrintJob.h"

#include <string_view>
#include <vector>

namespace PrintHandler {

enum class Orientation { portrait, landscape };

struct SheetLayout {
    /// Of a tile from the left and the upper edge of its page, and what a page has more than its tile.
    static constexpr double tileInset = 0.5, overlap = 1.5;

    Area window;
    double pageWidth = 0, pageHeight = 0;
    int sheetColumns = 1, sheetRows = 1;

    double sheetStepX() const { return pageWidth - overlap; }
    double sheetStepY() const { return pageHeight - overlap; }
    int sheetCount() const { return sheetColumns * sheetRows; }

    /// Sheets count from 1, row by row; numbers beyond them lie outside the window.
    Area tile(int sheet) const;
    /// All of the design that the paper shows.
    Area page(int sheet) const;
};

SheetLayout layoutSheets(const Area& window, Orientation orientation);

/// "1-4,5,11", in the order in which they are named.
std::vector<int> sheetsOf(std::string_view range);

}  // namespace PrintHandler
