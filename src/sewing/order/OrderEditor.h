// What touches and buttons do in the sewing-order editor. Each change of the pattern is one step of undo.
#pragma once

#include "sewing/order/OrderHistory.h"
#include "sewing/order/OrderTable.h"

#include <map>

namespace sewingOrder {

struct Hit {
    enum Kind { hitNone, hitNumber, hitSection, hitTrim, hitStart, hitEnd };
    Kind kind = hitNone;
    int section = 0;  // of a trim, the one before it

    bool operator==(const Hit&) const = default;
};

class OrderEditor {
  public:
    explicit OrderEditor(std::vector<Row> rows);

    OrderTable table;
    OrderHistory history{table};

    /// Only the current section has its marks, and a touch on any other one makes that the next.
    bool currentSectionOnly = false;
    bool showTrims = true;

    /// The place in the sewing order that the next touch gives away, counted from 0.
    int current() const { return currentSection; }
    void setCurrent(int section);

    /// What lies at a place. `displayScale` is the radius of a number's disc in the pattern's units. Points,
    /// numbers and trims come before lines, and what is sewn earlier before what is sewn later.
    Hit optWhoAmI(MyPoint place, double displayScale) const;
    void optFlatAction(Hit hit);

    // These tell the user when there is nothing to work on.
    void reverseAll();
    void autoReverse();
    void removeAll();
    /// The breaks behind the sections that are marked.
    void removeBreaks(const std::vector<bool>& isClosing);

    /// Moves all numbers one step along their sections, 1 or -1; after the last place comes the first.
    void optMoveNums(int step);

    void undo();
    void redo();
    void reset();

  private:
    struct Reach {
        double point, number, line;
    };
    Hit findMark(MyPoint place, const Reach& reach) const;
    Hit findLine(MyPoint place, const Reach& reach) const;
    /// Returns the next number.
    int optSwapIndex(std::vector<OrderTable::Turn> sequence, int section);
    void finishChange() { finishChange(currentSection); }
    void finishChange(int next);
    void moveTo(bool (OrderHistory::*step)());
    void optWrapSectNumber();

    int currentSection = 0;
    std::map<int, int> currentWhenLeft;  // by the steps of the history
    int numberPosition = 0;
};

void disableMessage(const std::string& prompt);

}  // namespace sewingOrder
