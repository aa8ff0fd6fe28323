// The file of quilt sizes: the standard ones, the quilter's own, and the one that was chosen last. Lengths
// are inches.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct QuiltSize {
    double width = 0, length = 0;

    /// With what hangs over three sides of the bed, and what is tucked under the pillows.
    QuiltSize withDrop(double drop, bool hasPillowTuck) const {
        return {width + 2 * drop, length + drop + (hasPillowTuck ? 10 : 0)};
    }
};

class QuiltSizes {
  public:
    /// Reads the file. Entries that cannot be read are not offered, but stay in it.
    QuiltSizes();

    struct Entry {
        std::string name;
        QuiltSize size;
        int customIndex = -1;  // its place among the quilter's own; -1 for a standard one
    };
    std::vector<Entry> entries() const;
    std::optional<QuiltSize> last() const;

    /// What is allowed of a name that was typed; it may be nothing.
    static std::string cleanName(std::string_view typed);

    // Each writes the file, and tells the user when that fails.
    void addCustomSize(const std::string& name, QuiltSize size);
    void removeCustomSize(const Entry& entry);
    void saveLastSize(QuiltSize size);

  private:
    void write() const;

    std::string standardList, lastSize;
    std::vector<std::string> customList;
};
