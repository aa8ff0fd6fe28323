// The pattern that is about to be placed: screens and designers name it here, and a placement box reads it.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace patternToPlace {

struct State {
    /// A pattern file of any format; or Defines::getTmpPlacementFile(), which holds a point list and is
    /// deleted when it has been read.
    std::string selectedPatternFile;
    /// Where on the safe area the pattern designer has laid it out, in inches. It starts at that size.
    std::optional<ExtentsTracker> handOverPlacement;
};
inline State state;

/// A pattern that has been read. Without points when that failed, which the user has been told.
struct Source {
    std::vector<MyPoint> points;
    std::string cachedAs;  // the file whose metadata are about these points, if there is one
};

/// The points of a pattern file, whatever its metadata say.
std::vector<MyPoint> readFile(const std::string& path);
/// Through the file's metadata, which are dropped first if it has changed.
Source read(const std::string& path);
/// Of a file that a design has brought along; its name tells the format.
Source extract(std::string_view fileName, std::string_view data);

}  // namespace patternToPlace
