/*
 * Stores values at fixed indexes and keeps a separate list of those indexes in sorted order, so
 * sorting never moves an item. That order is built when first needed and thrown away when the
 * length of the list changes. Reading and storing also move a current index, which AddItem and the
 * RemoveItem without an argument go by. A search works on the sorted order and returns a position
 * in it, not an index.
 */
#include "core/records/SortArray.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <numeric>

namespace {

using Value = SortArray::Value;

std::string textOf(const Value& value) {
    if (const auto* number = std::get_if<double>(&value)) return numbers::toText(*number);
    const auto* text = std::get_if<std::string>(&value);
    return text ? *text : "";
}

// Texts are compared in upper case when case is ignored; numbers and empty slots stay as they are.
Value keyOf(const Value& value, bool caseSensitive) {
    const auto* text = std::get_if<std::string>(&value);
    return text && !caseSensitive ? Value(text::upperCase(*text)) : value;
}

// Each "*" first stands for nothing and takes one character more whenever the rest fails. For
// "a*c" and "abcc" it grows from "" to "b" to "bc", and then the last "c" fits. Going back to the
// latest "*" is enough, since the earlier ones already took as little as they could.
bool matches(std::string_view pattern, std::string_view text) {
    // Where to try again with the last "*" standing for one character more.
    std::string_view retryPattern;
    std::string_view retryText;
    bool canRetry = false;
    while (!text.empty() || !pattern.empty()) {
        if (!pattern.empty() && pattern.front() == '*') {
            pattern.remove_prefix(1);
            retryPattern = pattern;
            retryText = text;
            canRetry = true;
        } else if (!text.empty() && !pattern.empty() &&
                   (pattern.front() == '?' || pattern.front() == text.front())) {
            pattern.remove_prefix(1);
            text.remove_prefix(1);
        } else {
            // Fails when there was no "*" yet or when it has already taken the whole rest of the
            // text.
            if (!canRetry || retryText.empty()) return false;
            retryText.remove_prefix(1);
            text = retryText;
            pattern = retryPattern;
        }
    }
    return true;
}

}  // namespace

void SortArray::init(int size) {
    items.assign(std::max(size, 0), {});
    sortOrder.clear();
    // The next AddItem fills slot 0, not the place behind the empty slots.
    currentIndex = -1;
}

void SortArray::AddItem(Value value) {
    setItem(currentIndex + 1, std::move(value));
}

void SortArray::RemoveItem(int index) {
    if (!has(index)) return;
    // The current index now stands on the item that moved up, so removing again without an index
    // takes the one that followed.
    currentIndex = index;
    items.erase(items.begin() + index);
    sortOrder.clear();
}

Value SortArray::Item(int index) {
    if (!has(index)) return {};
    currentIndex = index;
    return items[index];
}

void SortArray::setItem(int index, Value value) {
    if (index < 0) return;
    if (!has(index)) {
        // Slots between the old end and the index become empty ones. The sorted order lacks the
        // new indexes and has to be built again.
        items.resize(index + 1);
        sortOrder.clear();
    }
    items[index] = std::move(value);
    currentIndex = index;
}

Value SortArray::SortedItem(int position) {
    return Item(SortedToItemIndex(position));
}

void SortArray::setSortedItem(int position, Value value) {
    if (!has(position)) return;
    setItem(SortedToItemIndex(position), std::move(value));
    // The new value may end up at another position, so the same position can hold a different item
    // afterwards.
    sortItems();
}

int SortArray::SortedToItemIndex(int position) {
    return has(position) ? order()[position] : -1;
}

int SortArray::ItemToSortedIndex(int index) {
    if (!has(index)) return -1;
    const auto& indexes = order();
    return static_cast<int>(std::ranges::find(indexes, index) - indexes.begin());
}

int SortArray::SearchArray(const Value& searched, bool caseSensitive, bool useWildcards) {
    // Fetched before isSortedByCase is looked at, because this may sort and set it.
    const auto& indexes = order();
    const Value key = keyOf(searched, caseSensitive);
    const auto keyAt = [&](int index) { return keyOf(items[index], caseSensitive); };
    auto found = indexes.end();
    const std::string pattern = textOf(key);
    if (useWildcards && pattern.find_first_of("*?") != std::string::npos) {
        // Numbers are matched by their text and empty slots as empty text, so "*" alone fits every
        // item.
        found = std::ranges::find_if(indexes, [&](int i) { return matches(pattern, textOf(keyAt(i))); });
    } else if (caseSensitive == isSortedByCase) {
        // The binary search needs an order made with the same treatment of case. It stops at the
        // first key that is not smaller, so the key still has to be compared.
        found = std::ranges::lower_bound(indexes, key, {}, keyAt);
        if (found != indexes.end() && keyAt(*found) != key) found = indexes.end();
    } else {
        // The order follows other keys here, so every position is tried from the front.
        found = std::ranges::find(indexes, key, keyAt);
    }
    return found == indexes.end() ? -1 : static_cast<int>(found - indexes.begin());
}

const std::vector<int>& SortArray::order() {
    if (sortOrder.empty()) sortItems();
    return sortOrder;
}

void SortArray::sortItems() {
    std::vector<Value> keys;
    keys.reserve(items.size());
    // The keys are made once per item instead of at every comparison.
    for (const Value& item : items)
        keys.push_back(keyOf(item, CaseSensitive));
    sortOrder.resize(items.size());
    std::iota(sortOrder.begin(), sortOrder.end(), 0);
    // Equal keys keep the order of their indexes: "b", "A", "a" without regard to case gives 1, 2,
    // 0.
    std::ranges::stable_sort(sortOrder, {}, [&](int i) -> const Value& { return keys[i]; });
    // CaseSensitive is public and may change later without a new sort, so the order remembers how
    // it was made.
    isSortedByCase = CaseSensitive;
}
