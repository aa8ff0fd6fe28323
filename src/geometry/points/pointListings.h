// Two more forms of points as text, which some designs keep in their records: a listing with the index of
// each point, "4   12.5,3.25", one a line, and all points in a row, "1,2#3.5,4". Rows of old files may be
// veiled: Encryption::unscrambleText opens them first.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Utils {

/// The listing, in which the first point has that index.
std::string pointsToText(std::span<const MyPoint> points, int firstIndex = 0);
/// Puts each point of a listing where its index says. Points that it does not name stay as they are.
void textToPoints(std::string_view listing, std::span<MyPoint> points, int firstIndex = 0);

std::string pointsToHashList(std::span<const MyPoint> points);
std::vector<MyPoint> hashListToPoints(std::string_view list);

}  // namespace Utils
