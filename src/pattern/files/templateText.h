// The text of template files: guides to design over, lines behind the design and mirrors. They bear the
// extension of patterns, and either part may be missing.
#pragma once

#include "geometry/curves/Segment.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PatternFiler {

struct Template {
    int status = 0;  // as that of a pattern: see nativeText.h
    std::vector<Segment> segments, mirrors;
    bool hadTooMany = false;
};
Template readTemplate(std::string_view fileText);

std::string writeTemplate(std::span<const Segment> segments, std::span<const Segment> mirrors);

}  // namespace PatternFiler
