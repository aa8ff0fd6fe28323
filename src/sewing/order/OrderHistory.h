// Undo and redo of the sewing-order editor. A step is a few ranges of lines that are kept once, so it costs
// next to nothing. Its file below "Undo\Optimize" is written between the touches, and is only read by a
// program that was killed while the editor was open.
#pragma once

#include "core/files/Stacker.h"
#include "platform/clock.h"
#include "sewing/order/OrderTable.h"

#include <deque>
#include <map>
#include <string>

namespace sewingOrder {

class OrderHistory {
  public:
    explicit OrderHistory(OrderTable& edited);

    /// Takes the first step. Where the history of this very pattern was left behind, the user may go on with
    /// it.
    void begin();
    /// Nothing is left to resume.
    void end();

    void optPush();
    // False when there is no such step.
    bool optPop();
    bool optUnPop();
    /// Back to the oldest step that is held.
    bool reset();
    int currentStep() const { return optStack.stackPointer(); }
    bool canUndo() const { return Stacker(optStack).Pop() != 0; }
    bool canRedo() const { return Stacker(optStack).UnPop() != 0; }

  private:
    struct Range {
        int first = 0, count = 0;  // as in Row::kept
    };
    using Step = std::vector<Range>;

    Step keep(std::vector<Row>& rows);
    std::vector<Row> rowsOf(const Step& step) const;
    bool moveTo(const Stacker& moved);
    bool readStep(int number);
    bool wasLeftBehind() const;
    std::string fileOf(int number) const;
    void writeSome();

    OrderTable& table;
    Stacker optStack;
    std::vector<Row> lines;
    std::map<int, Step> steps;  // by their numbers in the stack
    int highestNumber = 0;      // of the lines handed in

    std::deque<int> unwritten;
    std::vector<Row> rowsToWrite;  // of the first of them
    std::size_t rowsWritten = 0;
    std::string text;
    platform::Timer writer;
};

}  // namespace sewingOrder
