// A pantograph stack: a quilt cut into bands of equal height, each a PantoRow. Rows are numbered from 1 at
// the top. The pantograph designer edits it; stackDrawing.h, stackStitches.h and stackFile.h make of it what
// is shown, sewn and saved.
#pragma once

#include "panto/stack/PantoRow.h"

#include <optional>
#include <ranges>
#include <string>
#include <string_view>
#include <vector>

class PantoQuilt {
  public:
    static constexpr int maxRows = 99;

    /// One empty row, which is selected.
    PantoQuilt(double width, double height);

    double quiltWidth, quiltHeight;  // the bands follow with reDimQuilt()
    bool verticalWrap = false;       // what leaves the quilt at its top or bottom comes in at the other side

    /// What the designer wants to have back with the stack's text. It means nothing here.
    struct DesignerSettings {
        int vSpaceMode = 0;
        double ezTargetHeight = 0, ezResetWidth = 0;
        int ezVertMode = 0, ezHorzMode = 0;
        int pantoMode = 0;
        int ezStagger1 = 0, ezStagger2 = 0;
    };
    DesignerSettings designer;

    // Rows. There is always one.

    int numRows() const { return static_cast<int>(rows.size()); }
    PantoRow& row(int number) { return rows.at(static_cast<std::size_t>(number - 1)); }
    const PantoRow& row(int number) const { return rows.at(static_cast<std::size_t>(number - 1)); }
    auto allRows() { return std::views::all(rows); }
    auto allRows() const { return std::views::all(rows); }
    auto selectedRows() { return rows | std::views::filter(&PantoRow::selected); }
    /// Of a band.
    double pantoHeight() const { return quiltHeight / numRows(); }

    /// Rows come and go at the bottom; new ones are empty and not selected.
    void setRows(int count);
    /// Patterns that filled their band fill it again; any other size stays.
    void reDimQuilt();
    bool isQuiltEmpty() const;

    // Selection

    void SelectAll();
    void selectNone();
    void selectOdds();
    void selectEvens();
    /// Toggles the row at that height and returns its number; 1, with nothing changed, when there is none.
    int setSelection(double y);
    enum class Selection { none, all, someWithoutFirst, someWithFirst };
    Selection getCurrentSelections() const;
    /// The first selected one, else 1.
    int getCurrentRow() const;

    // Edits of the selected rows

    void setSize(PantoRow::SizeCommand command, double hgt = 0, double wid = 0);
    void setRepMode(int mode);
    void setReps(int count);
    void setHorizontalWrapping(int mode);
    /// Staggers them with the next layout; when all are staggered already, takes that back.
    void setHalfMove();
    /// Gives them the pattern of that row, fitted into their bands.
    void takePatternOf(const PantoRow& source);

    // Edits of all rows

    void setTargetWidth(double width);
    void clearHalfMove();
    /// Each pattern in the middle of its band.
    void centerVspacing();
    /// The first pattern at the top edge, the last at the bottom, the others evenly between.
    void edgeVspacing();

    // Layout

    void transformPattern();
    /// After any change, before the stack is drawn.
    void layOut();
    /// All rows are cut or wrapped at the width that the first one covers.
    double truPantoWidth() const { return rows.front().truPantoWidth; }
    double getMaxPatternHeight() const;
    float getMaxMove() const;
    /// Whether another selected row is set differently from this one. Never for the last row.
    bool findDifferences(int number) const;

    // As text, without the patterns

    std::string toString() const;
    /// With or without its outer markers. Nothing for a damaged text.
    static std::optional<PantoQuilt> toObject(std::string_view text);
    /// Gives the rows the patterns that they name; their settings stay. A row whose pattern is missing is
    /// emptied, and the user is told.
    void reLoadExistingPatterns(PantoWorkFolder& folder);

  private:
    std::vector<PantoRow> rows;
};
