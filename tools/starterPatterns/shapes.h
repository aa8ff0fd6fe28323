// What the designs have in common. Each shape is a line of its own, to be turned, bent and added to another.
#pragma once

#include "Path.h"

#include <functional>

/// A line so many times in a row, each second time upside down.
Path alternated(const Path& unit, int count);

/// A line that rolls in and out again, the same gap between all its turns. With as many turns in as out it is
/// entered at the top and left at the bottom, both times to the right.
Path swirl(double gap, double turnsIn, double turnsOut);

// Closed shapes above their lowest point, where they begin and end.
Path heart(double width, double height);
Path petal(double width, double height);
Path star(double radius);

/// A leaf along the x axis from its foot to its tip: first its vein, then back along one edge and out again
/// along the other.
Path leaf(double width, double size);

/// Plumes side by side along the x axis, leaning forward; their heights by their number.
Path plumes(int count, double width, const std::function<double(int)>& height);
/// A feather: its quill, then the plumes on its left from the end to the start, then those on its right.
Path feather(const Path& quill, int count, const std::function<double(int)>& left,
             const std::function<double(int)>& right);
