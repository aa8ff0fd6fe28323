// Named texts that live as long as the program runs: which quilting frame was chosen, between the choice and
// the files that keep it.
#pragma once

#include <string>
#include <string_view>

namespace globalParmHolder {

inline std::string store;  // one element for each name

void addVar(std::string_view name, std::string_view value);

/// The value without blanks around it; empty when there is none.
std::string getVar(std::string_view name);

}  // namespace globalParmHolder
