// Lettering: the fonts of the computer, and a line of text in one of them as closed figures to be sewn.
#pragma once

#include "geometry/curves/Segment.h"

#include <QFont>

#include <string>
#include <string_view>
#include <vector>

namespace lettering {

/// These add up.
enum Style { regular = 0, bold = 1, italic = 2, underline = 4, strikeThrough = 8 };

/// What the pad has when it opens again.
struct State {
    int fontIndex = 0;
    int styleCell = regular;  // bold and italic only
};
inline State state;

struct Lettering {
    std::string text, family;
    int style = regular;

    bool operator==(const Lettering&) const = default;
};

/// The families that have outlines, in the order of the alphabet.
std::vector<std::string> getFontList();
QFont makeFont(std::string_view family, int style, int pixelSize);

/// Straight segments in inches, letters of 2 inches to the em, the top left corner at (0, 0). Every figure
/// ends exactly where it has begun, and nothing joins it to the next.
std::vector<Segment> getPathData(const Lettering& lettering);

/// As a native pattern file with its thumbnail. False when that failed, which the user has been told.
bool writeLetteringPattern(const std::string& path, const std::vector<Segment>& outline);

}  // namespace lettering
