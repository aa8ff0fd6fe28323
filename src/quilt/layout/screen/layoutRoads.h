// The roads from the quilt layout to other screens: files, patterns, printing, sewing and the ruler. Each
// returns when that screen has closed.
#pragma once

#include <optional>
#include <string>

namespace QuiltFiler {

// Both return the quilt's file; empty when none was written or read.

std::string saveQuilt();
/// A zone project is sewn as one, and the layout stays as it is.
std::string openQuiltOrZoneFile();

}  // namespace QuiltFiler

namespace morvSubs {

/// Into the preview, from a file of any format that the user chooses.
void openPattern();
void editInDesigner();
void runPlugin();

void printQuilt();
void sewQuilt();
void sewInSlices();
void MorvanepatternToRV();

/// Measures on the sewing screen; a block or the quilt's width become the quilt's. Returns what the tape
/// measure read, which is empty after those; nothing when no measurement was taken.
std::optional<std::string> measureWithRuler();

}  // namespace morvSubs
