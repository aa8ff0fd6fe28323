// Where a screen leaves a short message for the next one, and the plain files in which lines wait for it.
#pragma once

#include "pattern/Flatten.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace mailBox {

/// Each stays until somebody writes it anew.
struct State {
    std::string tu, from;    // the names of screens: "ROVANTA"
    std::string message;     // the pattern file that the designer opens when it starts, if any
    std::string attachment;  // a note on what comes with it
};
inline State state;

// The files hold the number of lines, then the ends and the colour of each. Without a path it is
// "supt\mailBoxData".

/// Returns the file. Empty when it could not be written; then no older one is left to be taken for it.
std::string writeMailSegFile(std::span<const Flatten::FlatLine> lines, std::string_view path = {});
/// The lines that are there, whatever number the file gives; none of a missing one.
std::vector<Flatten::FlatLine> readMailSegFile(std::string_view path = {});
void deleteMailSegFile(std::string_view path = {});

}  // namespace mailBox
