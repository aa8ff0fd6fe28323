// Lays the fields of a line out in fixed columns.
#pragma once

#include <string>
#include <string_view>

class formatOutput {
  public:
    /// One entry a field, joined by ",": L, R or C for its place in the column, and the column's width. Any
    /// other letter leaves a field that is not too long as it is.
    std::string format;

    /// The fields side by side. Those beyond the entries stay as they are.
    std::string formatLine(std::string_view line, std::string_view delimiter) const;
};
