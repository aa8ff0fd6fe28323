/*
 * Turns the choices stored in a border design into the sequence of its parts, and keeps those
 * choices consistent when one of them changes. makeBorderString builds runs of letters for fills
 * and middles, puts the corners around them and turns the whole round for the bottom edge. Its
 * result from before and after an action goes to resetGapsForAction, which looks the action up in
 * a table to decide which gaps are reset and which carried over. The join letters decide where
 * blanks stand, so updateJoinCode has to follow a change of the middle patterns.
 */
#include "borders/design/BorderDesign.h"

#include "core/files/fileManager.h"
#include "core/text/flagWords.h"
#include "core/text/text.h"

#include <algorithm>

using namespace borders;

namespace {

// Of `count` fills, from the end of the border towards its middle.
template <typename IsFlipped>
std::string fillRun(int count, IsFlipped isTurned) {
    // Index 0 is the fill at the end of the border. A run for the right half therefore has to be
    // reversed by the caller before it reads from left to right.
    std::string run;
    for (int i = 0; i < count; ++i)
        run += flippedIf(isTurned(i), 'F');
    return run;
}

std::string reversed(std::string_view letters) {
    return {letters.rbegin(), letters.rend()};
}

std::string_view joinSeparator(char join) {
    return join == 'S' || join == 'X' ? " " : "";
}

// "FFF" becomes "F F F" for the join 'S' and stays "FFF" for 'W'. No blank stands before the first
// letter.
std::string separated(std::string_view letters, char join) {
    std::string run;
    for (const char letter : letters)
        run.append(run.empty() ? "" : joinSeparator(join)) += letter;
    return run;
}

// Empty pieces are skipped together with their separator, so a border without corners or middle
// gets no blank at its ends and no double one inside.
std::string joinPieces(std::initializer_list<std::string_view> pieces, std::string_view separator) {
    std::string all;
    for (const std::string_view piece : pieces)
        if (!piece.empty()) all.append(all.empty() ? "" : separator).append(piece);
    return all;
}

// What an action of the designer does to the gaps: the listed pairs are reset, and with rebuilds
// set the others are carried over to the new row of parts. An empty list resets nothing by itself.
struct GapRule {
    std::string_view action;
    bool rebuilds;
    std::string_view resets;
};
// Each pair holds the letters on the left and on the right of a gap. E stands for an end of the
// border: it comes first at the left end and last at the right.
constexpr std::string_view cornerGaps = "EC,CF,CM,FC,MC,CE", fillGaps = "EF,CF,FF,FM,MF,FC,FE",
                           middleGaps = "EM,FM,MM,MF,CM,MC,ME";
constexpr GapRule gapRules[] = {
    {"BORDERTYPE", true, ""},
    {"READMIDDLE", true, middleGaps},
    {"REMOVEMIDDLE", true, middleGaps},
    {"READCORNER", true, cornerGaps},
    {"REMOVECORNER", true, cornerGaps},
    {"ROTATECORNER", true, cornerGaps},
    {"FLIPCORNERBASE", true, cornerGaps},
    {"READBORDER", true, fillGaps},
    {"REMOVEBORDER", true, fillGaps},
    {"AUTOFILL", true, ""},
    {"BORDERCOUNT", true, ""},
    {"MIDDLE1", true, ""},
    {"MIDDLE2", true, ""},
    {"REMOVELEFTEND", false, "EC,EF,EM"},
    {"REMOVERIGHTEND", false, "CE,FE,ME"},
    {"REMOVEBOTHENDPOINTS", false, "CE,FE,ME,EC,EF,EM"},
};

}  // namespace

std::string& BorderDesign::fileName(PatternKind kind) {
    if (kind == PatternKind::corner) return cornerFileName;
    return kind == PatternKind::fill ? fillPatternFileName : centerPatternFileName;
}

const std::string& BorderDesign::fileName(PatternKind kind) const {
    if (kind == PatternKind::corner) return cornerFileName;
    return kind == PatternKind::fill ? fillPatternFileName : centerPatternFileName;
}

// Changes

void BorderDesign::setBorderType(BorderType type) {
    borderType = type;
    // Asks takesCorners, which reads borderType, so the new type has to be stored first.
    if (!takesCorners()) cornerFileName.clear();
}

void BorderDesign::updateJoinCode() {
    // A join that exists keeps its letter, unless it was 'X' and becomes 'W'. With a second middle
    // removed, 'S' turns into 'X'; when that middle returns, the join is 'W' and no longer 'S'.
    const auto update = [this](Join join, bool exists) {
        if (!exists || joinCode[join] == 'X') joinCode[join] = exists ? 'W' : 'X';
    };
    update(BorderToMiddle, hasCenter());
    update(MiddleToMiddle, hasCenter() && centerPatterns == 2);
}

void BorderDesign::setUserEdge(BorderSide side, MyPoint place) {
    constexpr float clearance = 0.5F;
    const StripPoints margins = bLines.getMargins();
    if (side == BorderSide::left) {
        const float end = isPlace(userEdge.right) ? userEdge.right.x : margins[3].x;
        // The distance to the other point is applied last, so it wins over the margin where there
        // is no room for both. With margins at 0 and 40 and the right point at 10, a left point
        // asked for at 12 lands at 9.5.
        place.x = std::min(std::max(place.x, margins[0].x), end - clearance);
    } else {
        const float start = isPlace(userEdge.left) ? userEdge.left.x : margins[0].x;
        place.x = std::max(std::min(place.x, margins[3].x), start + clearance);
    }
    userEdge[side] = place;
}

void BorderDesign::flipBorderParms() {
    // Each side takes the opposite of the other side's flag. Left on and right off therefore stay
    // as they are, while two flags that are both on are both turned off.
    cornerFlip = {!cornerFlip.right, !cornerFlip.left};
    std::swap(cornerParms.left, cornerParms.right);
}

void BorderDesign::reverseDir() {
    for (bool* flag : {&cornerFlip.left, &cornerFlip.right, &fillPatternHFlips, &centerPatternHFlip})
        *flag = !*flag;
}

void BorderDesign::swapCornerOffsets(BorderSide side) {
    std::swap(cornerParms[side].alongOffset, cornerParms[side].acrossOffset);
}

// What follows from it

BorderParts BorderDesign::makeBorderString(int repeats) const {
    // Mirroring one half and every other fill exclude each other.
    const bool hasFills = !fillPatternFileName.empty() && !(fillPatternHFlipHalf && fillPatternHFlipAlt);
    // Without a middle the repeats form one run, held in leftRun. With a middle they count for
    // each side: 3 repeats make 6 fills.
    const int count = hasFills ? repeats : 0, rightCount = hasCenter() ? count : 0;
    // Four fills without a middle, mirrored by half, give "FFff". With a middle the whole left run
    // is the mirrored half. fillPatternHFlips inverts the outcome.
    const std::string leftRun = fillRun(count, [&](int i) {
        const bool isInMirroredHalf = hasCenter() || i >= (count + 1) / 2;
        return fillPatternHFlips !=
               ((fillPatternHFlipAlt && i % 2 == 0) || (fillPatternHFlipHalf && isInMirroredHalf));
    });
    // Odd places are turned here and even ones on the left, so the alternation runs on across the
    // middle: with 3 repeats "fFf", the middle, then "FfF".
    const std::string rightRun = reversed(
        fillRun(rightCount, [&](int i) { return fillPatternHFlips != (fillPatternHFlipAlt && i % 2 == 1); }));
    // The same places are turned on both sides, so upside-down fills lie symmetrically about the
    // middle.
    const auto isUpsideDown = [&](int i) { return fillPatternVFlips != (fillPatternVFlipAlt && i % 2 == 0); };

    std::string middle, middleV;
    for (int i = 0; hasCenter() && i < centerPatterns; ++i) {
        // A second middle is mirrored against the first: "Mm", or "mM" with the flip set.
        middle += flippedIf(centerPatternHFlip != (i == 1), 'M');
        middleV += flippedIf(centerPatternVFlip, 'M');
    }
    const std::string left(hasCorners() ? 1 : 0, flippedIf(cornerFlip.left, 'C'));
    const std::string right(hasCorners() ? 1 : 0, flippedIf(cornerFlip.right, 'C'));

    const std::string between =
        joinPieces({separated(leftRun, joinCode[BorderToBorder]), separated(middle, joinCode[MiddleToMiddle]),
                    separated(rightRun, joinCode[BorderToBorder])},
                   joinSeparator(joinCode[BorderToMiddle]));
    BorderParts parts;
    parts.borderString = joinPieces({left, between, right}, " ");
    parts.verticalFlips =
        left + fillRun(count, isUpsideDown) + middleV + reversed(fillRun(rightCount, isUpsideDown)) + right;
    if (borderEdge == BorderEdge::bottom) {
        // Half a turn. That the parts stand on their heads comes with the strip.
        parts.borderString = reversed(parts.borderString);
        parts.verticalFlips = reversed(parts.verticalFlips);
        for (char& letter : parts.borderString)
            letter = flippedIf(letter != ' ', letter);
    }
    // Taken after the turn for the bottom edge, so the letters follow the same order as the
    // string.
    parts.letters = text::replaceAll(parts.borderString, " ", "");
    return parts;
}

void BorderDesign::resetGapsForAction(std::string_view guiAction, const BorderParts& before,
                                      const BorderParts& now) {
    if (now.letters.empty()) return;
    if (guiAction == "ALL") return gapManager.initGaps(now.letters);
    // The rule for BORDERTYPE resets nothing, because most changes of style leave the corners
    // alone. Their gaps are reset here, when the new style has lost them.
    const bool hadCorners = !before.letters.empty() && kindOf(before.letters[0]) == 'C';
    if (guiAction == "BORDERTYPE" && hadCorners && !hasCorners()) gapManager.resetListedGaps(cornerGaps);
    // An action that is not in the table, such as an empty one, resets nothing and goes on to
    // fitTo.
    if (const auto rule = std::ranges::find(gapRules, guiAction, &GapRule::action);
        rule != std::end(gapRules)) {
        gapManager.resetListedGaps(rule->resets);
        if (rule->rebuilds) gapManager.preserveGaps(now.letters);
    }
    gapManager.fitTo(now.letters);
}

std::string BorderDesign::getParms() const {
    const auto summary = [](bool all, bool half, bool alternate) {
        // The first flag that is set wins, so ALL hides HALF and ALT.
        return all ? "ALL" : half ? "HALF" : alternate ? "ALT" : "NONE";
    };
    using fileManager::getFileName;
    using Utils::formatOnOff;
    return ",TYPE," + std::string(wordOf(borderType)) + ",PATTERNCORNER," + getFileName(cornerFileName) +
           ",PATTERNFILL," + getFileName(fillPatternFileName) + ",PATTERNCENTER," +
           getFileName(centerPatternFileName) + ",FLIPCORNER1," + formatOnOff(cornerFlip.left) +
           ",FLIPFILLH," + summary(fillPatternHFlips, fillPatternHFlipHalf, fillPatternHFlipAlt) +
           ",FLIPFILLV," + summary(fillPatternVFlips, false, fillPatternVFlipAlt) + ",FLIPCENTERH," +
           formatOnOff(centerPatternHFlip) + ",FLIPCENTERV," + formatOnOff(centerPatternVFlip) +
           ",FLIPCORNER2," + formatOnOff(cornerFlip.right);
}
