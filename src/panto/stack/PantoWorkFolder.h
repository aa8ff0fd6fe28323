// The patterns that the rows of a stack use. Rows, undo steps and saved stacks know them by a bare name,
// under which a copy lies in the designer's work folder. A name stands for one pattern until the folder is
// made anew.
#pragma once

#include "geometry/points/MyPoint.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct RowPattern {
    std::string name;
    std::string fileText;
    /// About the origin, the longer side 1, y growing downward; with breaks, but none at its ends.
    std::vector<MyPoint> unitPoints;
    double unitWidth = 0, unitHeight = 0;

    /// Of the text of a native file. Without points when that is none or has no extent: the user has been
    /// told.
    static RowPattern unitizePattern(std::string_view name, std::string fileText);
};
using SharedPattern = std::shared_ptr<const RowPattern>;

class PantoWorkFolder {
  public:
    /// Makes the folder, and frees all names.
    void createTempDir();

    /// Whether a name from a design file stays in the folder.
    static bool isBareName(std::string_view name);
    /// The name as it stands in the markers of a saved stack.
    static std::string tagOf(std::string_view name);

    /// Puts a pattern into the folder; under a numbered name if its own stands for another one.
    SharedPattern copyToTempDir(RowPattern pattern);
    /// Null when it is missing or cannot be read, which the user has been told.
    SharedPattern find(std::string_view name);

  private:
    std::map<std::string, SharedPattern> patterns;  // by their tags in lower case
};
