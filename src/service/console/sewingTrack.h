// Finds the way of the carriage in the debug log, for the plot tester.
#pragma once

#include <span>
#include <string>

/// The moves of all sewing sections as a point list, with a break between two sections.
std::string sewingTrack(std::span<const std::string> logLines);
