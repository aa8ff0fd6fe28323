// What has been put aside to be sewn in one run: placed patterns, outlines and marking drawings. Each is a
// path in inches, with its breaks.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

namespace brevant {

using Path = std::vector<MyPoint>;

class Captures {
  public:
    /// They are copies that follow one another, and are sewn in that order.
    bool chainPlacements = false;
    /// All have been sewn or saved.
    bool areKept = false;
    /// All have been sewn. They can be sewn once more, until the next capture begins a new set.
    bool areSewn = false;

    /// A path without a line is left out.
    void add(Path path);
    void removeLast();
    bool contains(const Path& path) const;
    bool isEmpty() const { return list.empty(); }

    struct Item {
        Path path;
        bool isInSafeArea = true;
    };
    const std::vector<Item>& items() const { return list; }
    bool areInSafeArea() const;
    void checkSafeArea();

    /// All as one path, in an order with short ways between them.
    Path getMultiPlacedData() const;
    /// The four corners of the box around all.
    Path corners() const;

  private:
    Path joinPlacementsEndToEnd() const;

    std::vector<Item> list;
};

}  // namespace brevant
