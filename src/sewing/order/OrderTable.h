// The lines of a pattern in the order in which they are sewn, and the sections into which they fall: what the
// sewing-order editor works on. Every change leaves the rows in sewing order and the sections built from
// them, so a section's place in `sections()` is its place in the sewing order.
#pragma once

#include "pattern/PlotLine.h"

#include <span>
#include <vector>

namespace sewingOrder {

struct Row : PlotLine {
    /// The caller's number of what the line belongs to; 0.1 stands for 0, so that it can have a sign.
    /// Negative when that now runs backwards, and 0 for a line that closes a break.
    float index = 0;
    /// Where the history keeps this very line, with the sign of its direction. 0: it is new.
    int kept = 0;

    static Row of(const PlotLine& line, int number) {
        return {line, number == 0 ? 0.1F : static_cast<float>(number)};
    }
    bool isJoin() const { return index == 0; }
    bool isReversed() const { return index < 0; }
    int number() const { return static_cast<int>(isReversed() ? -index : index); }
    Row reversed() const { return {{x2, y2, x1, y1, colour}, isJoin() ? 0 : -index, -kept}; }
};

struct Box {
    float minX = 0, minY = 0, maxX = 0, maxY = 0;

    void widen(MyPoint point);
    bool isNear(MyPoint point, double reach) const;
};

/// Rows of which each starts exactly where the one before ends.
struct Section {
    int firstPos = 0, lastPos = 0;  // counted from 0
    MyPoint start, end;
    MyPoint numberPlace;
    Box box;
};

class OrderTable {
  public:
    explicit OrderTable(std::vector<Row> lines);

    const std::vector<Row>& rows() const { return optSegAry; }
    std::span<const Row> rowsOf(const Section& section) const;
    const std::vector<Section>& sections() const { return sectionExtents; }
    int sectionCount() const { return static_cast<int>(sectionExtents.size()); }
    const Box& box() const { return whole; }
    int sectionOfRow(int row) const;
    /// The middle of the trim that follows a section.
    MyPoint getTrimCenterPoint(int section) const;

    void setRows(std::vector<Row> lines);
    /// How far along its section a number stands, from 0 to 1.
    void setNumberFraction(float fraction);

    struct Turn {
        int section = 0;
        bool isReversed = false;
    };
    /// All sections as they are now, to be changed and handed to reOrderSections().
    std::vector<Turn> sequenceList() const;
    /// Sections that come to touch become one.
    void reOrderSections(const std::vector<Turn>& sequence);
    void optReverseAll();
    /// Keeps the order, and turns sections where that makes the jumps shorter in sum.
    void optAutoReverse();
    /// Closes the break behind each section that is marked by a line. False, with nothing changed, when the
    /// pattern would have too many lines.
    bool closeBreaks(const std::vector<bool>& isClosing);

    /// One row for each run of rows with the same index, from its start to its end.
    std::vector<Row> getOptimizationEndPoints() const;

  private:
    friend class OrderHistory;

    void buildSections();
    void spreadNumbers();
    double jumpsOf(const std::vector<Turn>& sequence) const;

    std::vector<Row> optSegAry;
    std::vector<Row> spare;  // the table before the last change, for its memory
    std::vector<Section> sectionExtents;
    Box whole;
    float numberFraction = 0.2F;
};

}  // namespace sewingOrder
