/*
 * Keeps the steps of undo in memory as ranges into one growing list of lines, and copies them to
 * files from a timer. optPush() stores the rows of the table through keep() and queues the step's
 * number, and writeSome() works off that queue piece by piece. Going back or forward ends in
 * moveTo(), which rebuilds the rows from memory or, failing that, from the step's file. begin()
 * has to come before the other calls, since it sets up the stack and the limit that readStep()
 * checks against.
 */
#include "sewing/order/OrderHistory.h"

#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/numberTables.h"
#include "platform/files.h"

#include <algorithm>

namespace sewingOrder {

namespace {

// Four coordinates, colour, length and index: appendRows() and readStep() have to agree on this
// order. The length is written but not read back.
constexpr int columns = 7;
constexpr int betweenPieces = 20;  // milliseconds
constexpr std::size_t rowsInPiece = 20'000;

/// With all digits: a joint that is read back has to be one still.
void appendRows(std::string& file, std::span<const Row> rows) {
    for (const Row& row : rows) {
        for (const float coordinate : {row.x1, row.y1, row.x2, row.y2}) {
            numbers::appendExact(file, coordinate);
            file += ' ';
        }
        numbers::append(file, row.colour);
        file += ' ';
        numbers::append(file, MyMath::toSingle(row.length()));
        file += ' ';
        numbers::append(file, row.index);
        file += text::lineEnd;
    }
}

}  // namespace

OrderHistory::OrderHistory(OrderTable& edited) : table(edited), writer([this] { writeSome(); }) {}

void OrderHistory::begin() {
    for (const Row& row : table.rows())
        highestNumber = std::max(highestNumber, row.number());
    optStack.stackCreate("Optimize");
    if (!wasLeftBehind()) optStack.writeStackParms(true);
    const bool resumes = optStack.conditionalStackInit(true);
    optStack.writeStackParms();
    // The pattern as handed in becomes a step even when an older history is resumed. If the step
    // before it cannot be read, optPop() changes nothing and these rows stay.
    optPush();
    if (resumes) optPop();  // to where it had come
}

bool OrderHistory::wasLeftBehind() const {
    // Works on a copy, so that looking at the stored counters leaves optStack alone. The oldest
    // step held must match the pattern handed in character for character.
    Stacker stored = optStack;
    stored.readStackParms();
    if (stored.stackPointer() == 0) return false;
    while (stored.Pop() != 0) {
    }
    std::string handedIn;
    appendRows(handedIn, table.rows());
    return fileManager::readTextFile(fileOf(stored.stackPointer())) == handedIn;
}

void OrderHistory::end() {
    writer.stop();
    optStack.writeStackParms(true);
}

void OrderHistory::optPush() {
    const int number = optStack.Push();
    steps[number] = keep(table.optSegAry);
    // A number can be pushed again while its old rows are half written. Its text then has to start
    // afresh, and the erase below keeps the number from standing in the queue twice.
    if (!unwritten.empty() && unwritten.front() == number) rowsWritten = 0;
    std::erase(unwritten, number);
    unwritten.push_back(number);
    writer.start(betweenPieces);
}

bool OrderHistory::optPop() {
    // The stack moves on a copy, which moveTo() takes over only once the rows of that step are at
    // hand.
    Stacker moved = optStack;
    return moved.Pop() != 0 && moveTo(moved);
}

bool OrderHistory::optUnPop() {
    Stacker moved = optStack;
    return moved.UnPop() != 0 && moveTo(moved);
}

bool OrderHistory::reset() {
    Stacker moved = optStack;
    while (moved.Pop() != 0) {
    }
    return canUndo() && moveTo(moved);
}

bool OrderHistory::moveTo(const Stacker& moved) {
    const int number = moved.stackPointer();
    if (!steps.contains(number) && !readStep(number)) return false;
    optStack = moved;
    table.setRows(rowsOf(steps[number]));
    // Even with no step left to write, the timer has to run once more to store the moved counters.
    writer.start(betweenPieces);
    return true;
}

OrderHistory::Step OrderHistory::keep(std::vector<Row>& rows) {
    Step step;
    for (Row& row : rows) {
        if (row.kept == 0) {
            // The number is set before the copy is made, so rows fetched back by rowsOf() carry it
            // and are not stored a second time.
            row.kept = static_cast<int>(lines.size()) + 1;
            lines.push_back(row);
        }
        if (step.empty() || step.back().first + step.back().count != row.kept) step.push_back({row.kept});
        ++step.back().count;
    }
    return step;
}

std::vector<Row> OrderHistory::rowsOf(const Step& step) const {
    std::vector<Row> rows;
    rows.reserve(table.rows().size());
    for (const Range& range : step)
        for (int kept = range.first; kept < range.first + range.count; ++kept)
            rows.push_back(kept > 0 ? lines[kept - 1] : lines[-kept - 1].reversed());
    return rows;
}

/// A file that has lost lines, or names some that were never handed in, is no step.
bool OrderHistory::readStep(int number) {
    const std::vector<double> cells = Flatten::loadArrayFile(columns, fileOf(number));
    std::vector<Row> rows;
    for (std::size_t first = 0; first < cells.size(); first += columns) {
        const auto cell = [&](int column) { return MyMath::toSingle(cells[first + column]); };
        if (std::fabs(cell(6)) >= static_cast<float>(highestNumber + 1)) return false;
        rows.push_back({{cell(0), cell(1), cell(2), cell(3), numbers::toInt32(cells[first + 4])}, cell(6)});
    }
    // Lines that close breaks come and go between steps, so only the pattern's own lines must
    // agree in number.
    const auto isOwn = [](const Row& row) { return !row.isJoin(); };
    if (std::ranges::count_if(rows, isOwn) != std::ranges::count_if(table.rows(), isOwn)) return false;
    steps[number] = keep(rows);
    return true;
}

std::string OrderHistory::fileOf(int number) const {
    return optStack.stackFileName() + "_undoOptimize" + numbers::toText(number) + ".opt";
}

/// The counters come last, so that they never name a file that is not there.
void OrderHistory::writeSome() {
    if (unwritten.empty()) {
        writer.stop();
        rowsToWrite = {};
        optStack.writeStackParms();
        return;
    }
    // The rows come from the step and not from the table, which may have moved on. 50,000 rows
    // take three calls, of 20,000, 20,000 and 10,000, and the last one also writes the file.
    if (rowsWritten == 0) {
        rowsToWrite = rowsOf(steps[unwritten.front()]);
        text.clear();
    }
    const std::size_t count = std::min(rowsInPiece, rowsToWrite.size() - rowsWritten);
    appendRows(text, std::span(rowsToWrite).subspan(rowsWritten, count));
    rowsWritten += count;
    if (rowsWritten < rowsToWrite.size()) return;
    const std::string file = fileOf(unwritten.front());
    if (!platform::writeFile(file, text)) platform::removeFile(file);  // it would be another pattern's
    unwritten.pop_front();
    rowsWritten = 0;
}

}  // namespace sewingOrder
