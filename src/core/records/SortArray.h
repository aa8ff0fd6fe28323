// A list of numbers and texts that stay where they were stored and can also be read in sorted order, or found
// by value. For lists whose indexes others hold.
#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

class SortArray {
  public:
    /// An empty slot, a number or a text; they stand in this order.
    using Value = std::variant<std::monostate, double, std::string>;

    /// Whether texts are sorted by their bytes, "B" before "a", or as if all were upper case.
    bool CaseSensitive = true;

    /// Starts a list of empty slots.
    void init(int size);
    int count() const { return static_cast<int>(items.size()); }

    /// Fills the slot after the one last stored or read; there is always room.
    void AddItem(Value value);
    /// Removes an item, or the one last stored or read. Those behind it move up.
    void RemoveItem(int index);
    void RemoveItem() { RemoveItem(currentIndex); }

    /// An item by its index. Empty when there is none.
    Value Item(int index);
    /// Stores an item, in a longer list if need be. Its place in the sorted order stays the same until
    /// setSortedItem or a change of the list's length, so that one can go through the order and change items.
    void setItem(int index, Value value);

    /// An item by its position in the sorted order. Empty when there is none.
    Value SortedItem(int position);
    /// Stores an item in place of the one at a sorted position, and sorts anew.
    void setSortedItem(int position, Value value);

    // From one to the other; -1 where there is no such item.
    int SortedToItemIndex(int position);
    int ItemToSortedIndex(int index);

    /// The first sorted position of a value; -1 when it is not there. With wildcards "*" in a text stands for
    /// any characters and "?" for any one.
    int SearchArray(const Value& searched, bool caseSensitive, bool useWildcards);

  private:
    bool has(int index) const { return index >= 0 && index < count(); }
    void sortItems();
    const std::vector<int>& order();

    std::vector<Value> items;
    std::vector<int> sortOrder;  // the index of the item at each sorted position; empty until it is needed
    bool isSortedByCase = true;
    int currentIndex = -1;
};
