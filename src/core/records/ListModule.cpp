/*
 * Works on lists held in one text, mostly by cutting them into views at the delimiter and joining
 * what is kept. Asking for membership and removing a single item work on the uncut text instead,
 * with a delimiter put around both list and item, which lets an item itself span several places.
 * Only appendItem and addUniqueItems change the caller's list; splitToArray fills an array that
 * counts from 1.
 */
#include "core/records/ListModule.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <unordered_set>

namespace {

bool areEqual(std::string_view a, std::string_view b, bool ignoreCase) {
    return ignoreCase ? text::equalIgnoringCase(a, b) : a == b;
}

// With a delimiter at both ends, no item is found inside another.
std::string framed(std::string_view text, std::string_view delimiter) {
    return std::string(delimiter).append(text).append(delimiter);
}

}  // namespace

namespace ListModule {

int splitToArray(std::string_view text, std::vector<std::string>& items, std::string_view delimiter) {
    // The first element holds a place for the count, so that the items start at 1.
    std::vector<std::string> found{""};
    for (auto rest = text::trim(text); !rest.empty();) {
        const auto end = std::min(rest.find(delimiter), rest.size());
        found.emplace_back(text::trim(rest.substr(0, end)));
        // Steps over one delimiter character, or stays at the end after the last item. With ","
        // the text "a,,b" gives three items with an empty one in the middle, while "a," gives just
        // one.
        rest = text::trim(rest.substr(std::min(end + 1, rest.size())));
    }
    const int count = static_cast<int>(found.size()) - 1;
    found[0] = numbers::toText(count);
    // Elements behind the count keep their old contents, so callers have to go by the count and
    // not by the size of the array.
    if (items.size() < found.size()) items.resize(found.size());
    std::move(found.begin(), found.end(), items.begin());
    return count;
}

int getItemCount(std::string_view list, std::string_view delimiter) {
    int count = 0;
    text::forEachPiece(list, delimiter, [&](std::string_view) { ++count; });
    return count == 0 ? -1 : count;
}

std::string getItem(std::string_view list, int index, std::string_view delimiter) {
    std::string_view found;
    text::forEachPiece(list, delimiter, [&](std::string_view item) {
        // The index is counted down and hits zero once at most. A negative one never does, so the
        // result stays empty.
        if (index-- == 0) found = item;
    });
    return std::string(found);
}

int findItem(std::string_view list, std::string_view value, std::string_view delimiter, bool ignoreCase,
             int start) {
    if (start < 0 || value.empty()) return -1;
    const auto items = text::split(list, delimiter);
    for (auto i = static_cast<std::size_t>(start); i < items.size(); ++i) {
        if (areEqual(items[i], value, ignoreCase)) return static_cast<int>(i);
    }
    return -1;
}

bool isInList(std::string_view list, std::string_view item, std::string_view delimiter) {
    // "B" is not found in "A,BC", since ",A,BC," does not contain ",B,". An item such as "A,BC" is
    // found as a run. The empty item is found in an empty list.
    return framed(list, delimiter).find(framed(item, delimiter)) != std::string::npos;
}

const std::string& appendItem(std::string& list, std::string_view item, std::string_view delimiter) {
    // An empty item added to an empty list leaves no trace, so the next one becomes the first.
    if (!list.empty()) list += delimiter;
    return list += item;
}

const std::string& addUniqueItems(std::string& list, std::string_view newItems, std::string_view delimiter) {
    // The known items are views, and appending may move the list's text, so they have to point
    // into a copy. What is appended does not become known: adding "B,B" to "A" gives "A,B,B".
    const std::string before = list;
    const auto items = text::split(before, delimiter);
    const std::unordered_set<std::string_view> known(items.begin(), items.end());
    text::forEachPiece(newItems, delimiter, [&](std::string_view item) {
        if (!known.contains(item)) appendItem(list, item, delimiter);
    });
    return list;
}

std::string removeItems(std::string_view list, std::string_view value, std::string_view delimiter,
                        bool ignoreCase) {
    auto items = text::split(list, delimiter);
    std::erase_if(items, [&](std::string_view item) { return areEqual(item, value, ignoreCase); });
    return text::join(items, delimiter);
}

std::string removeItem(std::string_view list, std::string_view item, std::string_view delimiter) {
    const auto within = framed(list, delimiter);
    const auto unwanted = framed(item, delimiter);
    std::string kept;
    std::size_t from = 0;
    for (;;) {
        const auto found = within.find(unwanted, from);
        // For "A,B,B,C" without "B" this collects ",A", then nothing, then ",C,", which gives
        // "A,C" once the outer delimiters are off. In the last round the length exceeds the text
        // and the rest is taken.
        kept.append(within, from, found - from);
        if (found == std::string::npos) break;
        // The delimiter behind it may open the next one.
        from = found + unwanted.size() - delimiter.size();
    }
    // When all items went, one delimiter is left instead of a pair, so there is nothing to cut at
    // both ends.
    if (kept == delimiter) return {};
    return kept.substr(delimiter.size(), kept.size() - 2 * delimiter.size());
}

std::string reverseList(std::string_view list, std::string_view delimiter) {
    auto items = text::split(list, delimiter);
    std::reverse(items.begin(), items.end());
    return text::join(items, delimiter);
}

std::string uniqueItems(std::string_view list, std::string_view delimiter) {
    // Starting with the empty text as known drops the empty items along with the repeated ones.
    std::unordered_set<std::string_view> known{""};
    std::vector<std::string_view> items;
    text::forEachPiece(list, delimiter, [&](std::string_view item) {
        if (known.insert(item).second) items.push_back(item);
    });
    return text::join(items, delimiter);
}

}  // namespace ListModule
