/*
 * Turns touches and buttons into changes of the sewing order, and keeps the number that the next
 * touch gives away in step with undo. A place goes through optWhoAmI() to a Hit, for which
 * optFlatAction() turns, swaps or joins sections of the table. Changes of the rows end in
 * finishChange(), which notes the current number under the step being left and then pushes the
 * rows, so the table has to be changed before that call. Undo, redo and reset go through moveTo(),
 * which fetches the noted number back.
 */
#include "sewing/order/OrderEditor.h"

#include "core/asking/messageBox.h"
#include "geometry/lines/perpendiculars.h"

#include <algorithm>

namespace sewingOrder {

void disableMessage(const std::string& prompt) {
    TsUtilities::tsMessageBox("", prompt, "OK");
}

OrderEditor::OrderEditor(std::vector<Row> rows) : table(std::move(rows)) {}

void OrderEditor::setCurrent(int section) {
    // Without sections the upper bound is -1, and the outer max still gives 0.
    currentSection = std::max(0, std::min(section, table.sectionCount() - 1));
}

Hit OrderEditor::optWhoAmI(MyPoint place, double displayScale) const {
    const Reach exact{displayScale / 2, 1.2 * displayScale, displayScale / 4};
    // A fingertip is wider than a point or a line: it also takes what it has only just missed.
    const Reach fingertip{1.1 * displayScale, exact.number, 0.8 * displayScale};
    for (const Reach& reach : {exact, fingertip}) {
        if (const Hit hit = findMark(place, reach); hit.kind != Hit::hitNone) return hit;
        if (const Hit hit = findLine(place, reach); hit.kind != Hit::hitNone) return hit;
    }
    return {};
}

Hit OrderEditor::findMark(MyPoint place, const Reach& reach) const {
    const auto distanceTo = [place](MyPoint point) { return MyMath::distancePoints(place, point); };
    for (int i = 0; i < table.sectionCount(); ++i) {
        const Section& section = table.sections()[i];
        if (distanceTo(section.start) < reach.point) return {Hit::hitStart, i};
        if (distanceTo(section.end) < reach.point) return {Hit::hitEnd, i};
        if (distanceTo(section.numberPlace) < reach.number) return {Hit::hitNumber, i};
        // The last section has no trim behind it, and getTrimCenterPoint() would read past the end
        // for it.
        const bool hasTrim = showTrims && i + 1 < table.sectionCount();
        if (hasTrim && distanceTo(table.getTrimCenterPoint(i)) <= reach.point) return {Hit::hitTrim, i};
    }
    return {};
}

Hit OrderEditor::findLine(MyPoint place, const Reach& reach) const {
    const auto isTouched = [&](const Row& row) {
        const double distance =
            MyMath::distancePointToLineSegment(row.x1, row.y1, row.x2, row.y2, place.x, place.y);
        return distance >= 0 && distance <= reach.line;
    };
    for (int i = 0; i < table.sectionCount(); ++i) {
        const Section& section = table.sections()[i];
        if (section.box.isNear(place, reach.line) && std::ranges::any_of(table.rowsOf(section), isTouched))
            return {Hit::hitSection, i};
    }
    return {};
}

void OrderEditor::optFlatAction(Hit hit) {
    if (table.sectionCount() == 0) return;
    if (hit.kind == Hit::hitNone) return finishChange();
    if (hit.kind == Hit::hitTrim) {
        std::vector<bool> isClosing(table.sections().size());
        isClosing[hit.section] = true;
        return removeBreaks(isClosing);
    }
    const bool isOnTail = hit.kind == Hit::hitSection || hit.kind == Hit::hitEnd;
    // A line or an end turns its section and leaves the number alone; a start or a number takes
    // the number without a turn. With currentSectionOnly, a section that is not the current one
    // takes the number wherever it is touched, and the end of the current one does both.
    const bool turns = isOnTail && (!currentSectionOnly || hit.section == currentSection);
    const bool takesNumber = !turns || (currentSectionOnly && hit.kind == Hit::hitEnd);
    auto sequence = table.sequenceList();
    sequence[hit.section].isReversed = turns;
    if (takesNumber) return finishChange(optSwapIndex(std::move(sequence), hit.section));
    table.reOrderSections(sequence);
    finishChange();
}

/// The section may become one with its new neighbours: the next number is the one behind them all.
int OrderEditor::optSwapIndex(std::vector<OrderTable::Turn> sequence, int section) {
    std::swap(sequence[section], sequence[currentSection]);
    // Section places may shift when neighbours merge, but row counts do not, so the moved section
    // is found again by its first row. With sections of 3, 4 and 2 rows, current 1 and a touch on
    // 2, that is row 3. If the moved section joins the first one, row 3 lies in section 0 and the
    // next number is 1, otherwise 2.
    std::size_t rowsBefore = 0;
    for (int place = 0; place < currentSection; ++place)
        rowsBefore += table.rowsOf(table.sections()[sequence[place].section]).size();
    table.reOrderSections(sequence);
    return std::min(table.sectionOfRow(static_cast<int>(rowsBefore)) + 1, table.sectionCount() - 1);
}

void OrderEditor::reverseAll() {
    if (table.sectionCount() == 0)
        return disableMessage("There must be a pattern for 'Reverse All' to work.");
    table.optReverseAll();
    finishChange();
}

void OrderEditor::autoReverse() {
    if (table.sectionCount() < 2)
        return disableMessage("There must be a pattern with at least 2 sections for 'Auto Reverse' to work.");
    table.optAutoReverse();
    finishChange();
}

void OrderEditor::removeAll() {
    if (table.sectionCount() < 2)
        return disableMessage(
            "There must be a pattern with at least 2 sections for 'Remove All' trim lines to work.");
    removeBreaks(std::vector(table.sections().size(), true));
}

void OrderEditor::removeBreaks(const std::vector<bool>& isClosing) {
    if (table.closeBreaks(isClosing)) return finishChange();
    TsUtilities::tsMessageBox("Pattern Size Over Limit",
                              "The pattern would have too many lines. No trim line was removed.", "OK");
}

void OrderEditor::optMoveNums(int step) {
    constexpr int places = 5;
    // Adding places keeps the remainder from going negative: from 0, a step of -1 gives 4. The
    // fractions run from 0.2 to 0.8.
    numberPosition = (numberPosition + step + places) % places;
    table.setNumberFraction(0.2F + 0.15F * static_cast<float>(numberPosition));
}

void OrderEditor::undo() {
    moveTo(&OrderHistory::optPop);
}

void OrderEditor::redo() {
    moveTo(&OrderHistory::optUnPop);
}

void OrderEditor::reset() {
    moveTo(&OrderHistory::reset);
}

void OrderEditor::moveTo(bool (OrderHistory::*step)()) {
    // This must come before the step, while currentStep() still names the step being left. When
    // the step fails, the current section stays as it was.
    currentWhenLeft[history.currentStep()] = currentSection;
    if ((history.*step)()) currentSection = currentWhenLeft[history.currentStep()];
    optWrapSectNumber();
}

void OrderEditor::finishChange(int next) {
    currentWhenLeft[history.currentStep()] = currentSection;
    currentSection = next;
    optWrapSectNumber();
    history.optPush();
}

void OrderEditor::optWrapSectNumber() {
    if (currentSection >= table.sectionCount()) currentSection = 0;
}

}  // namespace sewingOrder
