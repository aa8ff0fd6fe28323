// The placement methods that the placement screen and the edge-to-edge wizard offer, each with its fill
// methods, and the list from which one of them is selected.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

/// An entry is "method:fill,fill". The first fill is the method's default; an empty one leaves its place
/// free.
class Brevant {
  public:
    void init();
    /// Both answer whether the table has changed.
    bool appendPlacement(std::string_view entry);
    bool removePlacement(std::string_view entry);

    /// Names joined by ","; empty for a method that is not in the table.
    std::string getPlacementList() const;
    std::string getFillList(std::string_view method) const;
    std::string getDefaultFill(std::string_view method) const;

  private:
    std::vector<std::string> entries;
};

/// Names, counted from 1, of which one is selected.
class RolloDex {
  public:
    /// Joined by ",". Selects the first.
    void loadList(std::string_view names);
    const std::string& getListString() const { return list; }

    std::string selected() const { return nameAt(index); }
    /// The names before, at and behind the selection.
    std::array<std::string, 3> loadLabels() const {
        return {nameAt(index - 1), selected(), nameAt(index + 1)};
    }

    void setIdx(int newIndex) { index = newIndex; }
    /// Selects that name, if it is listed.
    void getPlacementIdx(std::string_view name);
    /// "UP" or "DOWN", as far as the list goes.
    void scrollList(std::string_view direction);

  private:
    std::string nameAt(int place) const;

    std::string list;
    std::vector<std::string> entries;
    int index = 1;
};
