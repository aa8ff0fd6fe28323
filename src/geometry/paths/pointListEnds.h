// The ends of a point list and the way it runs, taken from its text without reading all of it. Whoever puts a
// path together from pieces asks here where each begins and ends and turns it round.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

struct EndPoints {
    MyPoint first;
    MyPoint last;
};

/// The sections between delimiters that hold something, without colons around them; they point into the text.
std::vector<std::string_view> splitSections(std::string_view text, std::string_view delimiter);

/// The first and the last entry as they stand there: a point, or a mark that opens or closes the list. One
/// ":" at the end does not count. The last one is empty when the list holds no point.
std::string getFirstPoint(std::string_view text);
std::string getLastPoint(std::string_view text);
/// Both, joined by ":".
std::string getEndPoints(std::string_view text);
void reduceListsToEnds(std::vector<std::string>& lists);
EndPoints splitEndPoints(std::string_view text);

/// The list from its end to its start, each break in the form it had. With `leftToRight` only a list whose
/// start lies to the right of its end is turned; any other comes back with its breaks between colons.
std::string reversePointList(std::string_view text, bool leftToRight = false);
/// The same for lists that are to run to the left: only one that ends to the left of its start stays.
std::string makeRightToLeft(std::string_view text);

}  // namespace PointListUtils
