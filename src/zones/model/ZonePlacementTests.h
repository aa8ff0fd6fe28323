// Whether a design will fit the safe area and its zones, by the rules in
// supt\resources\Mappings\ZoneFitMap.txt. The designers ask before they hand a design over; a saved zone
// project is checked by zones/holder/zoneProjects.h. Without the file everything fits.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

namespace ZonePlacementTests {

/// The variables of the rules.
struct Sizes {
    float safW = 0, safH = 0;  // the safe area
    float qW = 0;              // the width of the quilt
    float patW = 0, patH = 0;  // the widest and the tallest pattern
    float zpW = 0, zpH = 0;    // a zone, as fractions of the safe area

    /// A design in the safe area and the zones as they are now.
    static Sizes current(float quiltWidth, float patternWidth, float patternHeight);
};

struct Rule {
    std::string name, message, calculation, substitutions;
    bool isHelpedBySplitting = true;
};

struct State {
    std::string ruleText;
    std::vector<Rule> rules;
    Sizes lastSizes;
    std::string lastSuite;
};
inline State state;

/// Reads the rules.
void init();

/// The messages of the rules that trigger in a suite such as "MAINSUITE", joined by "~". Each begins with its
/// grade: "RED:", "ORANGE:", "YELLOW:" or "GREEN:"; without `hardFail` orange is yellow. With no suite named
/// it is the first message of all, as it stands.
std::string evaluateForFit(const Sizes& sizes, std::string_view suiteName = {}, bool hardFail = false);

/// Shows the warnings of one grade, if there are any, and tells whether to go on. With `hardFail` red and
/// orange ones leave no choice. `whereFrom` is "MORVANE", "RESUMEZONESEWING" or empty.
bool processResults(std::string_view zEvalResults, bool hardFail, std::string_view whereFrom = {});

/// Both again for the last design, with only this much of the safe area's height left and a largest pattern
/// of this size.
bool evaluateUsingLast(float newSafeHeight, MyPoint largestPattern);

}  // namespace ZonePlacementTests
