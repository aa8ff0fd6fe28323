/*
 * Boils the words of the zones down to one for a row, and those of the rows to one for the design,
 * by counting how often each word occurs. Nothing is stored but the zones' own words, so each
 * answer is worked out afresh.
 */
#include "sewing/zones/ZoneStatusList.h"

#include <algorithm>

namespace {

int countOf(const std::vector<std::string>& statuses, const char* word) {
    return static_cast<int>(std::ranges::count(statuses, word));
}

/// The word that so many have in common, if there is one.
std::string commonWord(const std::vector<std::string>& statuses, int all) {
    // With no statuses and a count of 0 the first word already fits, so a row without zones is
    // "EMPTY".
    for (const char* word : {"EMPTY", "SEWN", "UNSEWN"}) {
        if (countOf(statuses, word) == all) return word;
    }
    return {};
}

}  // namespace

std::string ZoneStatusList::getZoneStatus(int row, int index) const {
    return index >= 0 && index < getZoneCount(row) ? rowAt(row)[static_cast<std::size_t>(index)] : "";
}

std::string ZoneStatusList::getZoneRowStatus(int row) const {
    const auto& zones = rowAt(row);
    if (std::string word = commonWord(zones, getZoneCount(row)); !word.empty()) return word;
    // No word fits all zones here: "SEWN", "EMPTY", "UNSEWN" gives "PART", and "SEWN", "EMPTY"
    // gives "SEWNEMPTY".
    if (countOf(zones, "UNSEWN") > 0) return "PART";
    return countOf(zones, "EMPTY") > 0 ? "SEWNEMPTY" : "";
}

std::string ZoneStatusList::getStatusAll(int startRow) const {
    std::vector<std::string> statuses;
    for (int row = startRow; row < getRowCount(); ++row)
        statuses.push_back(getZoneRowStatus(row));
    if (std::string word = commonWord(statuses, getRowCount()); !word.empty()) return word;
    const auto has = [&statuses](const char* word) { return countOf(statuses, word) > 0; };
    if (has("PART") || (has("SEWN") && has("UNSEWN"))) return "PART";
    return has("SEWNEMPTY") || (has("SEWN") && has("EMPTY")) ? "SEWNEMPTY" : "";
}

std::string ZoneStatusList::getType() const {
    // This has to come first: a design without rows ends here, while rowAt(0) below would throw.
    if (getStatusAll(0) == "EMPTY") return "EMPTY";
    return getRowCount() == 1 && getZoneCount(0) - countOf(rowAt(0), "EMPTY") == 1 ? "SINGLE" : "MULTI";
}
