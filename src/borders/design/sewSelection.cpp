/*
 * Picks the parts of a border to be sewn, with the gaps around them, and hands that choice over
 * through small tagged text files. A part's number is its position in the part string, so lists
 * hold only for the string they were made from. Chosen groups become Lists in listsOf; writeLists
 * stores these for readLists, as writeBorderString stores the string for readBorderString.
 */
#include "borders/design/sewSelection.h"

#include "borders/design/borderFile.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

namespace sewSelection {

namespace {

void addRange(std::vector<int>& list, int first, int last) {
    for (int number = first; number <= last; ++number)
        list.push_back(number);
}

/// A run of parts with the gaps on both sides.
void addRun(Lists& lists, int first, int last) {
    // A run without parts gets no gap either; an empty part string comes to this, as its last part
    // is -1.
    if (first > last) return;
    addRange(lists.parts, first, last);
    addRange(lists.gaps, first, last + 1);
}

int placeOf(std::string_view letters, std::string_view partString) {
    const auto place = partString.find(letters);
    return place == partString.npos ? -1 : static_cast<int>(place);
}

bool writeValue(std::string_view name, std::string_view value) {
    return borderFile::write(handOffFile(name), xmiUtils::makeTag(value, 0));
}

std::string readValue(std::string_view name) {
    return xmiUtils::getTag(fileManager::readTextFile(handOffFile(name)), 0);
}

// An empty list becomes NULL, which fromText turns back into no numbers; {3, 4} becomes 3,4.
std::string toText(const std::vector<int>& list) {
    std::string joined;
    for (const int number : list)
        numbers::append(joined.append(joined.empty() ? "" : ","), number);
    return joined.empty() ? "NULL" : joined;
}

std::vector<int> fromText(std::string_view joined) {
    std::vector<int> list;
    if (joined != "NULL")
        text::forEachPiece(joined, ",",
                           [&](std::string_view number) { list.push_back(numbers::toInt(number)); });
    return list;
}

}  // namespace

Lists all(std::string_view partString) {
    Lists lists;
    addRun(lists, 0, static_cast<int>(partString.size()) - 1);
    return lists;
}

Lists getNonCorner(std::string_view partString) {
    // CFMFC gives parts 1 to 3 with gaps 1 to 4.
    const int corners = partString.starts_with('C') ? 1 : 0;
    Lists lists;
    addRun(lists, corners, static_cast<int>(partString.size()) - 1 - corners);
    return lists;
}

Groups groupsOf(std::string_view partString) {
    const auto has = [&](std::string_view letter) { return placeOf(letter, partString) >= 0; };
    return {has("C"), has("F"), has("M"), has("M") && has("F"), has("C")};
}

// The groups share out the gaps without overlap: in CFFMMFFC the corners take gaps 0 and 8, the
// left fills 1 to 3, the middle 4 and the right fills 5 to 7.
Lists listsOf(std::string_view partString, const Groups& chosen) {
    const Groups present = groupsOf(partString);
    // A chosen group that the border lacks is passed over, so placeOf's -1 never becomes a part.
    const auto wants = [&](Group group) { return chosen[group] && present[group]; };
    const int count = static_cast<int>(partString.size());
    const int lastBetween = count - (present[rightCorner] ? 2 : 1);
    const int firstMiddle = placeOf("M", partString);
    const int lastMiddle = firstMiddle + (placeOf("MM", partString) >= 0 ? 1 : 0);

    Lists lists;
    if (wants(leftCorner)) {
        lists.parts.push_back(0);
        // With nothing between the corners, gap 1 goes here: CC gives 0 and 1, and the right
        // corner adds 2.
        addRange(lists.gaps, 0, present[leftBorder] || present[middle] ? 0 : 1);
    }
    if (wants(leftBorder))
        addRun(lists, placeOf("F", partString), present[middle] ? firstMiddle - 1 : lastBetween);
    if (wants(middle) && !present[leftBorder]) addRun(lists, firstMiddle, lastMiddle);
    if (wants(middle) && present[leftBorder]) {
        // The gaps beside it go with the fills.
        addRange(lists.parts, firstMiddle, lastMiddle);
        lists.gaps.push_back(lastMiddle > firstMiddle ? lastMiddle : -1);
    }
    if (wants(rightBorder)) addRun(lists, lastMiddle + 1, lastBetween);
    if (wants(rightCorner)) {
        lists.parts.push_back(count - 1);
        lists.gaps.push_back(count);
    }
    return lists;
}

std::string handOffFile(std::string_view name) {
    return Defines::installed(R"(Plugins\Borders\)").append(name);
}

bool writeBorderString(std::string_view partString) {
    return writeValue("borderString.txt", partString);
}

std::string readBorderString() {
    // Blanks would shift the numbers of the parts after them, and the letters are looked for as
    // capitals.
    return text::upperCase(text::replaceAll(readValue("borderString.txt"), " ", ""));
}

bool writeLists(const Lists& lists) {
    return writeValue("patList.txt", toText(lists.parts)) && writeValue("gapList.txt", toText(lists.gaps));
}

Lists readLists() {
    return {fromText(readValue("patList.txt")), fromText(readValue("gapList.txt"))};
}

}  // namespace sewSelection
