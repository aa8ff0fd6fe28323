// How the plot object lets people see and change the order in which a pattern is sewn.
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/sewingOrder.h"
#include "platform/clock.h"

#include <algorithm>
#include <utility>

// The methods below that take a name get their array here, so "c", the borders and unknown names
// come back as null and change nothing.
SegmentArray* plotObject::findSewn(std::string_view name) {
    SegmentArray* array = find(name);
    return array == &aryA || array == &aryB || array == &stitchAry ? array : nullptr;
}

int plotObject::getNumberOfSections(std::string_view name) {
    // Counts the sections of the last analysis; an unknown name has 0.
    const SegmentArray* array = findSewn(name);
    return array != nullptr ? array->info.totalSections() : 0;
}

void plotObject::poDrawOptimization(std::string_view name, double locScale) {
    SegmentArray* array = findSewn(name);
    if (array == nullptr) return;
    clearDisplay();
    // Analyses the array on the way, so it must come before the labels, which are computed from
    // the sections. The labels are kept for drawing the numbers and trims and for isItMe.
    plotArray(*array);
    sectionLabels.computeSectionLabels(*array, locScale);
}

void plotObject::drawSectionNumbers(std::string_view name, int highlighted) {
    const SegmentArray* array = findSewn(name);
    if (destObj != nullptr && array != nullptr)
        sectionLabels.drawSectionNumbers(*destObj, array->info, highlighted);
}

void plotObject::drawTrims(int highlighted) {
    // Takes no name: the trims are those of the array last given to poDrawOptimization.
    if (destObj != nullptr) sectionLabels.drawTrims(*destObj, highlighted);
}

void plotObject::poDrawSingleSection(std::string_view name, int number) {
    const SegmentArray* array = findSewn(name);
    if (array == nullptr) return;
    const auto colours = std::pair(stitchColor1, stitchColor2);
    // plotSection takes its colours from these members, so they are lent to it and put back
    // afterwards. With both red, the whole section shows in one colour.
    stitchColor1 = stitchColor2 = plotColours::red;
    plotSection(*array, number);
    std::tie(stitchColor1, stitchColor2) = colours;
}

SewingOrderMark plotObject::isItMe(std::string_view name, float x, float y) {
    if (destObj == nullptr) return {};
    const MyPoint place{x, y};
    // Numbers and trims are asked before lines, so a mark wins over a section that passes beneath
    // it. An answer of 0 means no hit.
    if (const int number = sectionLabels.amIaSectionNumber(*destObj, place))
        return {SewingOrderMark::sectionNumber, number};
    if (const int number = sectionLabels.amIaTrim(*destObj, place)) return {SewingOrderMark::trim, number};
    const SegmentArray* array = findSewn(name);
    if (array == nullptr) return {};
    const int number = amIaSection(*destObj, *array, place);
    return {number > 0 ? SewingOrderMark::section : SewingOrderMark::nothing, number};
}

void plotObject::poSwapSectionNumbers(std::string_view name, int number, int newPlace) {
    // Only the information changes. The lines keep their order until poUpdateSequenceOrder, and an
    // analysis in between, such as that of plotArray, discards the swap.
    if (SegmentArray* array = findSewn(name)) array->info.swapSectionNumbers(number, newPlace);
}

void plotObject::poUpdateSequenceOrder(std::string_view name) {
    if (SegmentArray* array = findSewn(name)) updateSequenceOrder(*array);
}

int plotObject::poReverseSection(std::string_view name, int number) {
    SegmentArray* array = findSewn(name);
    const Section* section = array != nullptr ? array->info.section(number) : nullptr;
    if (section == nullptr) return number;
    // The section belongs to the information that the next step rebuilds, so its range is used
    // before that and not after.
    reverseAll(std::span(array->lines).subspan(section->first, section->count()));
    array->analyzeSections();
    // If section 4 of 4 joins its neighbour, three remain and the answer is 3; for section 2 it
    // stays 2.
    return std::min(number, array->info.totalSections());
}

void plotObject::poReverseAll(std::string_view name) {
    SegmentArray* array = findSewn(name);
    if (array == nullptr) return;
    reverseAll(array->lines);
    // The sections must be found anew, since the lines now run from the other end.
    array->analyzeSections();
}

void plotObject::removeTrim(std::string_view name, int number) {
    // Trim 2 is the one behind section 2. A number that fits no trim closes none.
    if (SegmentArray* array = findSewn(name)) closeTrims(*array, [=](int trim) { return trim == number; });
}

void plotObject::poRemoveAllTrimLines(std::string_view name) {
    if (SegmentArray* array = findSewn(name)) closeTrims(*array, [](int) { return true; });
}

void plotObject::poAnimateStitching(std::string_view name, int speedIncr, bool breakAtTrim) {
    SegmentArray* array = findSewn(name);
    if (array == nullptr || destObj == nullptr) return;
    constexpr int batches = 75;
    // 3000 lines are drawn 40 at a time. With fewer than 75 the quotient is below 1, and a step of
    // 0 would keep the loop below from ever ending.
    const int step = std::max(numbers::toInt32(array->count() / double{batches}), 1);
    // Speed 0 waits 101 after each batch and speed 5 waits 1; a greater speed would go below zero
    // and is held at 0.
    const int pause = std::max((5 - speedIncr) * 20 + 1, 0);

    // While the animation waits, the user can change the pattern or leave the screen.
    const SegmentArray shown = *array;
    std::vector<int> trimsToClose;
    for (int number = 1; number <= shown.info.totalSections(); ++number) {
        const Section& section = *shown.info.section(number);
        const std::vector<platform::Line> lines = shownStitches(shown.linesOf(section), nullptr);
        for (std::size_t first = 0; first < lines.size(); first += step) {
            // Asked before each batch, as the picture can go away during the wait.
            if (destObj == nullptr) return;
            // Lent for one batch only, so anything else drawn during the wait finds its own width.
            const int width = std::exchange(destObj->drawWidth, 2);
            const auto count = std::min<std::size_t>(step, lines.size() - first);
            destObj->drawLines(std::span(lines).subspan(first, count), plotColours::red);
            destObj->drawWidth = width;
            platform::sleep(pause);
        }
        // There is no trim behind the last section.
        if (!breakAtTrim || number == shown.info.totalSections()) continue;
        const std::string answer =
            TsUtilities::tsMessageBox("Pattern Break", "Do you wish to remove the pattern break?", "Yes,No");
        // Only noted here. Closing a trim at once would change the array and the numbers of the
        // trims still to come.
        if (answer == "Yes") trimsToClose.push_back(number);
    }
    // If the lines changed in the meantime, the noted numbers may mean other trims, so the answers
    // are dropped.
    if (trimsToClose.empty() || array->lines != shown.lines) return;
    // The search needs ascending numbers, and the loop noted them in that order.
    closeTrims(*array, [&](int trim) { return std::ranges::binary_search(trimsToClose, trim); });
}
