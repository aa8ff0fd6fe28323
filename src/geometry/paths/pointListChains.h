// Puts the sections of a point list into an order in which they can be sewn with short ways between them, and
// joins those that continue each other. Sections lie between breaks.
#pragma once

#include "geometry/paths/pointListEnds.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// Where a chain is to start: near a place, of which one coordinate may be left open with penUp; or with a
/// section that runs from one place to another.
struct ChainStart {
    MyPoint place;
    std::optional<MyPoint> sectionEnd;
};

struct ChainLink {
    int section = -1;
    bool reversed = false;
};

/// The section that suits the start best, whichever way round unless `noReverse`; the first of equally good
/// ones, and none when there are no sections.
ChainLink findNearestSection(const ChainStart& start, std::span<const EndPoints> sections,
                             bool noReverse = false);

/// All sections: the one for the start, and then always the one with an end nearest to where the chain ends.
std::vector<ChainLink> chainSections(std::span<const EndPoints> sections, const ChainStart& start,
                                     bool noReverse = false);

/// The same for a text whose sections lie between breaks or delimiters; they come back with delimiters only.
/// The start is a point or, for a section that runs from one to another, two joined by ":". With
/// `joinTouching` a section less than 0.01 away from the last one continues it without its first point. The
/// last argument has no effect.
std::string chainSections(std::string_view text, std::string_view delimiter, std::string_view start,
                          bool noReverse = false, bool joinTouching = false, bool = false);

/// Joins the sections marked with "#=" to the ones before them, whose last point they repeat.
std::string mergeMarkedJoins(std::string_view text);

/// Sews over the breaks that are shorter than `closed`, in a straight line. Ends less than 0.01 apart are
/// meant to touch: there the later section starts where the earlier one ends.
void closeSmallBreaks(std::vector<MyPoint>& points, float closed);
/// Only lets ends touch.
std::string closeSmallBreaks(std::string_view text);

/// The same for a pattern that has its final size, where a break may also be meant, as between dashes or
/// letters: one that can be seen is sewn over only when it is tiny beside both of its lines.
void closeTrims(std::vector<MyPoint>& points, double closed);

}  // namespace PointListUtils
