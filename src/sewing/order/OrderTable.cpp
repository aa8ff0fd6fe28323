/*
 * Holds the rows in sewing order and derives the sections, their boxes and the places of their
 * numbers from them. Changes of order and closed breaks are put together in `spare` while the old
 * rows and sections are still being read, then swapped in. buildSections() follows each change and
 * starts from nothing, so section places and spans taken earlier must not be used after it.
 */
#include "sewing/order/OrderTable.h"

#include "pattern/placeOnPath.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <ranges>
#include <utility>

namespace sewingOrder {

namespace {

constexpr std::size_t mostRows = 499'998;

MyPoint middleOf(MyPoint a, MyPoint b) {
    return {(a.x + b.x) / 2, (a.y + b.y) / 2};
}

}  // namespace

void Box::widen(MyPoint point) {
    minX = std::min(minX, point.x);
    minY = std::min(minY, point.y);
    maxX = std::max(maxX, point.x);
    maxY = std::max(maxY, point.y);
}

bool Box::isNear(MyPoint point, double reach) const {
    // The box is widened by the reach on each side. False rules the section out, while true only
    // means that its rows have to be measured.
    return point.x >= minX - reach && point.x <= maxX + reach && point.y >= minY - reach &&
           point.y <= maxY + reach;
}

OrderTable::OrderTable(std::vector<Row> lines) {
    setRows(std::move(lines));
}

std::span<const Row> OrderTable::rowsOf(const Section& section) const {
    return std::span(optSegAry).subspan(section.firstPos, section.lastPos - section.firstPos + 1);
}

int OrderTable::sectionOfRow(int row) const {
    // Finds the first section whose last row is not before this one. With last rows 2, 6 and 8,
    // row 3 gives section 1; a row beyond 8 gives sectionCount().
    return static_cast<int>(std::ranges::lower_bound(sectionExtents, row, {}, &Section::lastPos) -
                            sectionExtents.begin());
}

MyPoint OrderTable::getTrimCenterPoint(int section) const {
    return middleOf(sectionExtents[section].end, sectionExtents[section + 1].start);
}

void OrderTable::setRows(std::vector<Row> lines) {
    optSegAry = std::move(lines);
    buildSections();
}

void OrderTable::setNumberFraction(float fraction) {
    numberFraction = fraction;
    buildSections();
}

void OrderTable::buildSections() {
    sectionExtents.clear();
    const int count = static_cast<int>(optSegAry.size());
    for (int row = 0; row < count;) {
        const MyPoint start = optSegAry[row].start();
        // The box begins at the start point and then needs only the ends, because each later row
        // starts at an end already taken in.
        Section section{row, row, start, start, start, {start.x, start.y, start.x, start.y}};
        // The first row is taken without a comparison, so the outer loop moves on whatever its
        // coordinates are. Later rows must meet the end exactly: a gap of any size begins a new
        // section.
        for (; row < count && (row == section.firstPos || optSegAry[row].start() == section.end); ++row) {
            section.end = optSegAry[row].end();
            section.box.widen(section.end);
        }
        section.lastPos = row - 1;
        section.numberPlace = placeOnPath(rowsOf(section), numberFraction);
        // Starting from the first box keeps the origin out of the whole unless the pattern reaches
        // it.
        if (sectionExtents.empty()) whole = section.box;
        whole.widen({section.box.minX, section.box.minY});
        whole.widen({section.box.maxX, section.box.maxY});
        sectionExtents.push_back(section);
    }
    spreadNumbers();
}

/// A number that would cover another mark goes further along its section, as far as that has room.
void OrderTable::spreadNumbers() {
    constexpr int mostSections = 300;  // beyond that marks cover each other anyway
    constexpr float marksAcross = 18;
    if (sectionCount() > mostSections) return;
    const float clear = std::max(whole.maxX - whole.minX, whole.maxY - whole.minY) / marksAcross;
    std::vector<MyPoint> marks;
    // All starts and ends count as marks from the beginning, but numbers only once they are
    // placed, so earlier sections choose first.
    for (const Section& section : sectionExtents)
        marks.insert(marks.end(), {section.start, section.end});
    for (Section& section : sectionExtents) {
        const auto room = [&](MyPoint place) {
            // Room beyond `clear` is not counted, which lets the search stop at the first place
            // that is free enough. A pattern 180 wide and less high gives a `clear` of 10.
            double nearest = clear;
            for (const MyPoint mark : marks)
                nearest = std::min(nearest, MyMath::distancePoints(place, mark));
            return nearest;
        };
        double most = room(section.numberPlace);
        for (int step = 1; step < 6 && most < clear; ++step) {
            // From 0.8 the tries are 0.95, then 0.1, 0.25, 0.4 and 0.55, as fmod wraps past the
            // end. If none is clear, the roomiest place wins, and the earlier one on a tie.
            const float fraction = std::fmod(numberFraction + 0.15F * static_cast<float>(step), 1.0F);
            const MyPoint place = placeOnPath(rowsOf(section), fraction);
            if (const double found = room(place); found > most) {
                most = found;
                section.numberPlace = place;
            }
        }
        marks.push_back(section.numberPlace);
    }
}

std::vector<OrderTable::Turn> OrderTable::sequenceList() const {
    std::vector<Turn> sequence;
    sequence.reserve(sectionCount());
    for (int section = 0; section < sectionCount(); ++section)
        sequence.push_back({section});
    return sequence;
}

// The sequence has to name each section exactly once, or rows would be lost or doubled.
void OrderTable::reOrderSections(const std::vector<Turn>& sequence) {
    spare.clear();
    spare.reserve(optSegAry.size());
    for (const Turn& turn : sequence) {
        const auto lines = rowsOf(sectionExtents[turn.section]);
        if (!turn.isReversed) {
            spare.insert(spare.end(), lines.begin(), lines.end());
            continue;
        }
        // Both the order and each row must turn for the joints to hold: A-B, B-C becomes C-B, B-A.
        for (const Row& row : std::views::reverse(lines))
            spare.push_back(row.reversed());
    }
    optSegAry.swap(spare);
    buildSections();
}

void OrderTable::optReverseAll() {
    auto sequence = sequenceList();
    std::ranges::reverse(sequence);
    for (Turn& turn : sequence)
        turn.isReversed = true;
    reOrderSections(sequence);
}

void OrderTable::optAutoReverse() {
    using MyMath::distancePoints;
    auto sequence = sequenceList();
    for (int i = 1; i < sectionCount(); ++i) {
        const Section& from = sectionExtents[i - 1];
        const Section& to = sectionExtents[i];
        // The first two jumps leave from the start, as a turned section does, and the odd ones
        // arrive at the end, which turns the section that follows. For one section from 0 to 10
        // and the next from 30 to 12 they are 30, 12, 20 and 2: the last is shortest, so only the
        // second turns.
        const std::array jumps{distancePoints(from.start, to.start), distancePoints(from.start, to.end),
                               distancePoints(from.end, to.start), distancePoints(from.end, to.end)};
        if (i == 1) {  // only the first section is free to turn for the one that follows
            const auto shortest = std::ranges::min_element(jumps) - jumps.begin();
            sequence[0].isReversed = shortest < 2;
            sequence[1].isReversed = shortest % 2 == 1;
        } else {
            sequence[i].isReversed = sequence[i - 1].isReversed ? jumps[0] >= jumps[1] : jumps[2] >= jumps[3];
        }
    }
    // Each choice looks only one jump ahead, so the sum can come out longer than before. The table
    // changes only for a real gain.
    if (jumpsOf(sequence) < jumpsOf(sequenceList())) reOrderSections(sequence);
}

/// Their length in sum.
double OrderTable::jumpsOf(const std::vector<Turn>& sequence) const {
    double length = 0;
    std::optional<MyPoint> needle;
    for (const auto& [index, isReversed] : sequence) {
        const Section& section = sectionExtents[index];
        const auto [start, end] =
            isReversed ? std::pair(section.end, section.start) : std::pair(section.start, section.end);
        if (needle) length += MyMath::distancePoints(*needle, start);
        needle = end;
    }
    return length;
}

bool OrderTable::closeBreaks(const std::vector<bool>& isClosing) {
    spare.clear();
    spare.reserve(optSegAry.size() + sectionExtents.size());
    for (int i = 0; i < sectionCount(); ++i) {
        const auto lines = rowsOf(sectionExtents[i]);
        // The flag of the last section is not read, as no break follows it. Three sections of 4
        // rows with only the first flag set become 13 rows in two sections.
        if (i > 0 && isClosing[i - 1]) {
            const MyPoint from = spare.back().end(), to = lines.front().start();
            spare.push_back({{from.x, from.y, to.x, to.y, lines.front().colour}});
        }
        spare.insert(spare.end(), lines.begin(), lines.end());
    }
    // A pattern already above the limit may keep its size but not grow. Until here only `spare`
    // has changed, so refusing leaves the table as it was.
    if (spare.size() > std::max(mostRows, optSegAry.size())) return false;
    optSegAry.swap(spare);
    buildSections();
    return true;
}

std::vector<Row> OrderTable::getOptimizationEndPoints() const {
    std::vector<Row> runs;
    for (const Row& row : optSegAry) {
        // Only the index decides, so a break inside a run does not split it. Indexes 3, 3, -4 give
        // two rows, the first from the start of row 0 to the end of row 1.
        if (runs.empty() || runs.back().index != row.index) runs.push_back(row);
        runs.back().x2 = row.x2;
        runs.back().y2 = row.y2;
    }
    return runs;
}

}  // namespace sewingOrder
