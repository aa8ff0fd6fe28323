/*
 * Keeps the sections in the order of their lines and lets seqNum alone say when each is sewn.
 * Adding takes the next free place and a change swaps two places, so the places stay a permutation
 * of 1 to the count.
 */
#include "pattern/plot/sectionInfo.h"

#include <algorithm>
#include <utility>

void sectionInfo::sectAdd(int first, int last) {
    sections.push_back({first, last, false, totalSections() + 1});
}

const Section* sectionInfo::section(int number) const {
    return number >= 1 && number <= totalSections() ? &sections[number - 1] : nullptr;
}

void sectionInfo::swapSectionNumbers(int number, int newPlace) {
    if (section(number) == nullptr) return;
    const auto other = std::find_if(sections.begin(), sections.end(),
                                    [newPlace](const Section& s) { return s.seqNum == newPlace; });
    if (other != sections.end()) std::swap(other->seqNum, sections[number - 1].seqNum);
}

// Inverts the places: sections 1, 2, 3 with places 2, 3, 1 give the order 3, 1, 2. A place outside
// 1 to the count would write beyond the vector.
std::vector<int> sectionInfo::sewingOrder() const {
    std::vector<int> order(sections.size());
    for (int number = 1; number <= totalSections(); ++number)
        order[sections[number - 1].seqNum - 1] = number;
    return order;
}
