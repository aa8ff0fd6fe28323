// Shows a path to developers: a pattern, an outline, the way of the carriage. Any part of the program may
// call it to see what it has made.
#pragma once

#include <string>
#include <string_view>

namespace plotTester {

struct State {
    std::string plotPoints;   // the point list on show, with ":#:" between its sections
    std::string plotMarkers;  // points that are circled
    std::string plotMode;     // "TEST" for all tools, any other word for a mere look
};
inline State state;

/// A point list as the tester keeps it, whether its breaks stand between colons or straight between two
/// points. Each line of a pasted text may be a point.
std::string normalised(std::string_view list);

/// `count` of its elements, from `start` on, as "start,count" says. Those that are missing are empty.
std::string partOf(std::string_view list, std::string_view range);

/// The list with one element a line, its points numbered.
std::string numbered(std::string_view list);

}  // namespace plotTester

namespace Utils {

/// Returns when the window has closed; an empty list opens none. A range "start,count" shows a part only.
void showPlotTester(std::string_view points, std::string_view range, std::string_view mode,
                    std::string_view markers = {}, std::string_view message = {});

}  // namespace Utils
