// The figures of a border that has been laid out, as a text for the quilter.
#pragma once

#include <string>

class BorderObj;

namespace borders {

std::string getStats(const BorderObj& border);

}  // namespace borders
