// Short lists kept in one text, their items separated by one character: the names, states and flags of
// settings files. Items are taken as they stand and compared exactly unless case is to be ignored.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace ListModule {

/// Fills elements 1 to n with the trimmed items, so that a run of blanks separates only once, and element 0
/// with their number, which is also the result. The array grows where needed, but never shrinks.
int splitToArray(std::string_view text, std::vector<std::string>& items, std::string_view delimiter);

/// -1 for the empty text.
int getItemCount(std::string_view list, std::string_view delimiter);

/// Empty when there is no such item.
std::string getItem(std::string_view list, int index, std::string_view delimiter);

/// The first index from `start` on that holds the value, -1 when none does. An empty value is not found.
int findItem(std::string_view list, std::string_view value, std::string_view delimiter,
             bool ignoreCase = false, int start = 0);

bool isInList(std::string_view list, std::string_view item, std::string_view delimiter);

/// Both change the caller's list and return it.
const std::string& appendItem(std::string& list, std::string_view item, std::string_view delimiter);
/// Appends those of the new items that the list did not hold at first.
const std::string& addUniqueItems(std::string& list, std::string_view newItems, std::string_view delimiter);

/// The list without every item that equals the value.
std::string removeItems(std::string_view list, std::string_view value, std::string_view delimiter,
                        bool ignoreCase = false);
/// The same, for an item that may be several in a row.
std::string removeItem(std::string_view list, std::string_view item, std::string_view delimiter);

std::string reverseList(std::string_view list, std::string_view delimiter);

/// The items that are not empty, each once, in the order of their first appearance.
std::string uniqueItems(std::string_view list, std::string_view delimiter);

}  // namespace ListModule
