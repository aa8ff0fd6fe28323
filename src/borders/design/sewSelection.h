// Which parts of a border are to be sewn, and the files below "Plugins\Borders\" in which that choice passes
// from its dialog to the border. Part strings are in capitals, without blanks.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace sewSelection {

/// By their numbers; gap i lies before part i, and -1 is none.
struct Lists {
    std::vector<int> parts, gaps;
};

Lists all(std::string_view partString);
/// Without the corners, but with the gaps next to them.
Lists getNonCorner(std::string_view partString);

enum Group { leftCorner, leftBorder, middle, rightBorder, rightCorner };
using Groups = std::array<bool, 5>;
Groups groupsOf(std::string_view partString);
Lists listsOf(std::string_view partString, const Groups& chosen);

/// A file in the folder through which borders go to sewing.
std::string handOffFile(std::string_view name);

// A write that fails has been told to the user.
bool writeBorderString(std::string_view partString);
std::string readBorderString();
bool writeLists(const Lists& lists);
Lists readLists();

}  // namespace sewSelection
