// The list of the updates that there are for this brand, on the update site or on a memory stick, and how
// their versions compare with the installed one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace SoftwareUpdates {

/// Whether a name that came from a server is that of a file or folder, and no path.
bool isBareName(std::string_view name);

struct Entry {
    std::string text;  // "Spring update,setup/Mv_6.2.1.exe,RESTART"

    std::string name() const;
    /// Below the update site.
    std::string file() const;
    std::string fileName() const;
    /// What follows the first "_" of the file.
    std::string version() const;
    /// It is a setup program, for which this one ends.
    bool isToBeRun() const;
};

/// Those of this brand; one whose file has no proper name is left out.
std::vector<Entry> readEntries(std::string_view masterList);
/// A list of that one entry.
std::string makeMasterList(const Entry& entry);

/// All behind the first point are decimals: 6.2.1 is 6.21, and 6.10 is older than 6.9.
float versionNumber(std::string_view text);

enum class Comparison { newer, currentError, selectedError, older, same };
Comparison compareVersions(std::string_view installed, std::string_view selected);

/// Asks, and asks twice unless the update is newer than the installed version.
bool confirmUpdateVersion(const Entry& entry);

}  // namespace SoftwareUpdates
