// Tells how a list of patterns falls into zones without being cut: into rows from the top, and each row into
// zones from the left. Patterns that no zone can hold are set aside. Quilts are zoned by zones/model.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class ZoneUtilities {
  public:
    /// In inches, or in percent of the safe area.
    void setZoneDims(float height, float width);
    void setZonePercents(float height, float width);

    /// Of point lists joined by "$". The answer is the tagged text ALLOCATIONS, followed by DATA.
    std::string makeZones(std::string_view source, std::string_view patternList, std::string_view patternType,
                          std::string_view instructions);
    int zoneRows() const { return static_cast<int>(zoneRowList.size()); }

  private:
    struct Reach {
        float from, to;
    };
    struct Pattern {
        Reach across, down;
    };
    /// A row, or a zone of one.
    struct Band {
        std::vector<int> patterns;
        Reach reach;
        std::vector<Band> zones;
    };

    std::vector<Band> allocate(std::vector<int> unallocated, Reach Pattern::*axis, float size) const;
    void allocateZoneRows(std::vector<int> unallocated);
    std::string describeRows() const;
    std::string describeOversizePatterns() const;

    float zoneHeight = 0;
    float zoneWidth = 0;
    std::vector<Pattern> patternBoxes;
    std::vector<int> oversizeList;
    std::vector<Band> zoneRowList;
};
