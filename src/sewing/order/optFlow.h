// Notes, as segments come one after another, which of them begin a section; and who has asked for sewing
// backwards.
#pragma once

#include "geometry/points/MyPoint.h"

#include <map>
#include <optional>

namespace sewingOrder {

class optFlow {
  public:
    void init() { *this = {}; }
    /// With the segment that ends there.
    void startSection(int index, MyPoint end) {
        ++sections;
        startsSection[index] = true;
        lastEnd = end;
    }
    void addSegment(int index, MyPoint start, MyPoint end) {
        if (lastEnd != start) return startSection(index, end);
        startsSection.emplace(index, false);
        lastEnd = end;
    }

    int flowCount() const { return sections; }
    /// For every segment that was recorded, by its index: whether it begins a section.
    const std::map<int, bool>& sectionTable() const { return startsSection; }

  private:
    std::map<int, bool> startsSection;
    int sections = 0;
    std::optional<MyPoint> lastEnd;
};

struct ReverseSewingLogic {
    bool userReverse = false;
    bool autoReverse = false;

    // No placement method has its stitching turned by rule, whatever was asked for.
    static bool leftToRight() { return false; }
    static bool reverseStitching() { return false; }
};

}  // namespace sewingOrder
