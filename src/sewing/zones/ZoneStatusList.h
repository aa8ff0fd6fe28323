// Which zones of a design have something to sew, and what that comes to for a row and for the whole design.
#pragma once

#include <string>
#include <vector>

class ZoneStatusList {
  public:
    /// "UNSEWN", "SEWN" or "EMPTY" for each zone.
    void addRow(std::vector<std::string> statuses) { rows.push_back(std::move(statuses)); }

    int getRowCount() const { return static_cast<int>(rows.size()); }
    int getZoneCount(int row) const { return static_cast<int>(rowAt(row).size()); }
    /// Empty for a zone that the row does not have.
    std::string getZoneStatus(int row, int index) const;

    // The same three words, "PART" or "SEWNEMPTY"; empty when none of them fits.
    std::string getZoneRowStatus(int row) const;
    std::string getStatusAll(int startRow) const;

    /// "EMPTY", "SINGLE" or "MULTI".
    std::string getType() const;

  private:
    const std::vector<std::string>& rowAt(int row) const { return rows.at(static_cast<std::size_t>(row)); }

    std::vector<std::vector<std::string>> rows;
};
