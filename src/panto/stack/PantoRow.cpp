/*
 * Keeps the settings of one band, does the arithmetic of its pattern's size, and writes and reads
 * the row as text. setSize() is the centre of it: loading a pattern, refitting and the test for a
 * fitted size all go through its fitIntoBand command. The unit sizes, whose ratio is the pattern's
 * own proportion, must be set before a command that scales from them. After a change of size or
 * angle, transformPattern() and then placeRepeats() bring the layout up to date. Text that
 * toObject() has read should pass isSound() before it is laid out.
 */
#include "panto/stack/PantoRow.h"

#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "panto/common/designFit.h"

#include <algorithm>
#include <cmath>

std::string_view repeatMode::label(int mode) {
    constexpr std::string_view nestings[] = {"nest-fit", "nest-ends", "nest-width"};
    if (mode == equalCenter) return "equal-center";
    if (mode == equalEdges) return "equal-edges";
    // Within the groups the remainder is the nesting: mode 7 is natural (6) plus 1, so
    // "nest-ends". An unknown mode gives an empty label.
    return mode >= 0 && mode < equalCenter ? nestings[mode % 3] : "";
}

void PantoRow::reset() {
    repMode = rotAngle = 0;
    hMove = vMove = 0;
    HFlip = VFlip = flipNone;
}

void PantoRow::deletePanto() {
    reset();
    pattern = nullptr;
    patternfile.clear();
    fullPatternFileName.clear();
    absolutePatternFileName.clear();
    copyrightInfo.clear();
    transformPattern();
}

void PantoRow::loadPattern(SharedPattern newPattern) {
    pattern = std::move(newPattern);
    patternfile = pattern->name;
    // The pattern must not be null. Its unit sizes have to be in place before setSize(), which
    // scales from them; the row's rotation stays and is allowed for in the fit.
    unitWidth = pattern->unitWidth;
    unitHeight = pattern->unitHeight;
    setSize(fitIntoBand);
}

void PantoRow::setSize(SizeCommand command, double hgt, double wid, bool limitFlag) {
    // A quarter turn swaps the sides.
    double& across = liesOnItsSide() ? patternHeight : patternWidth;
    // These are references, so that the commands below write to the right member: at 90 degrees a
    // change of `down` changes patternWidth.
    double& down = liesOnItsSide() ? patternWidth : patternHeight;
    const double unitAcross = liesOnItsSide() ? unitHeight : unitWidth;
    const double unitDown = liesOnItsSide() ? unitWidth : unitHeight;
    // Starting from the unit sizes drops any earlier distortion, and with a positive ratio any
    // mirroring by a negative side as well.
    const auto scaleFromUnit = [&](double ratio) {
        down = ratio * unitDown;
        across = ratio * unitAcross;
    };
    double ratio = 1;
    switch (command) {
        case addToSize:
            down += hgt;
            across += wid;
            // Only the height is limited here. The lower bound is negative because a side may
            // shrink through zero and come out mirrored.
            if (limitFlag) down = std::clamp(down, -height, height);
            return;
        case scaleByStep:
            // Both sides keep their ratio, and the height decides when both steps are given. A
            // pattern 8 wide and 4 high with a step of 1 in height gets the ratio 1.25 and becomes
            // 10 by 5. A side of 0 cannot give a ratio and is passed over.
            if (wid != 0 && across != 0) ratio = (across + wid) / across;
            if (hgt != 0 && down != 0) ratio = (down + hgt) / down;
            if (limitFlag && down * ratio > height) return setSize(fitIntoBand);
            down *= ratio;
            across *= ratio;
            return;
        case setSides:
            if (hgt != 0) down = hgt;
            if (wid != 0) across = wid;
            return;
        case scaleToSide:
            if (wid != 0 && unitAcross != 0) ratio = wid / unitAcross;
            if (hgt != 0 && unitDown != 0) ratio = hgt / unitDown;
            return scaleFromUnit(ratio);
        case bandHeight:
            // Only the height follows the band, so the proportions may change.
            down = height;
            return;
        case fitIntoBand:
            // Height is tried first, then width. For a unit size of 1 by 0.25 in a band 30 wide
            // and 10 high, the ratio 40 would make the pattern 40 wide, so 30 is taken and it
            // becomes 30 by 7.5. The small allowance keeps rounding from switching to the width.
            if (unitDown != 0) ratio = height / unitDown;
            // A level line becomes as long as the band is high.
            if (unitAcross != 0 && (unitDown == 0 || unitAcross * ratio > width + 0.0001))
                ratio = (unitDown == 0 ? std::min(height, width) : width) / unitAcross;
            return scaleFromUnit(ratio);
        case setBand:
            // The pattern keeps its size; only the band changes.
            height = hgt;
            return;
    }
}

bool PantoRow::isFitted() const {
    constexpr double tolerance = 0.001;
    // The fit is tried on a copy, so the row itself is untouched. A pattern mirrored by a negative
    // side does not count as fitted, because the fit gives positive sides.
    PantoRow fitted = *this;
    fitted.setSize(fitIntoBand);
    return std::fabs(fitted.patternWidth - patternWidth) < tolerance &&
           std::fabs(fitted.patternHeight - patternHeight) < tolerance;
}

bool PantoRow::hasOwnProportions() const {
    // Multiplying crosswise avoids dividing by a height of 0. For a unit size of 1 by 0.5, a
    // pattern 20 by 10 compares 10 with 10 and passes; 20.3 by 10 compares 10.15 with 10 and is
    // beyond the hundredth. Mirroring one side alone also fails.
    const double asIfOwn = patternHeight * unitWidth;
    return std::fabs(patternWidth * unitHeight - asIfOwn) <= 0.01 * std::fabs(asIfOwn);
}

void PantoRow::setMove(double h, double v) {
    const bool clears = h == 0 && v == 0;
    hMove = clears ? 0 : static_cast<float>(hMove + h);
    vMove = clears ? 0 : static_cast<float>(vMove + v);
    limitHMove();
}

void PantoRow::zeroHmove() {
    hMove = 0;
    moveHalfFlag = false;
}

bool PantoRow::isStaggered() const {
    // Only a move to the right counts: with a repeat width of 8, a move of 4 is staggered and one
    // of -4 is not.
    return std::fabs(hMove - repeatWidth() / 2) < 0.0001;
}

void PantoRow::incrReps(int step) {
    reps = std::clamp(reps + step, 1, mostChosenRepeats);
}

void PantoRow::incrRotAngle(int degrees) {
    // The remainder keeps its sign, so turning back from 0 by 90 gives -90, not 270.
    // liesOnItsSide() works with both.
    rotAngle = (rotAngle + degrees) % 360;
}

std::string PantoRow::toString() const {
    using numbers::toText;
    // toObject() reads these tags by name, so a tag renamed here must be renamed there. NUMPOINTS
    // and ACTPATWIDTH are worked out for the text and not read back.
    const std::pair<const char*, std::string> elements[] = {
        {"PATTERN", patternfile},
        {"FULLNAME", fullPatternFileName},
        {"COPYRIGHT", copyrightInfo},
        {"NUMPOINTS", toText(pattern ? static_cast<int>(pattern->unitPoints.size()) : 0)},
        {"PANTOHEIGHT", toText(height)},
        {"PANTOWIDTH", toText(width)},
        {"TRUPANTOWIDTH", toText(truPantoWidth)},
        {"PANTOTOP", toText(top)},
        {"PATTERNHEIGHT", toText(patternHeight)},
        {"PATTERNWIDTH", toText(patternWidth)},
        {"TARGETWIDTH", toText(targetWidth)},
        {"ACTPATWIDTH", toText(numbers::roundTo(getPatternWidth(), 4))},
        {"UNITHEIGHT", toText(unitHeight)},
        {"UNITWIDTH", toText(unitWidth)},
        {"SELECTED", Utils::formatOnOff(selected, "O")},
        {"REPS", toText(reps)},
        {"MODE", toText(repMode)},
        {"HFLIP", toText(HFlip)},
        {"VFLIP", toText(VFlip)},
        {"HMOVE", toText(hMove)},
        {"VMOVE", toText(vMove)},
        {"ANGLE", toText(rotAngle)},
        {"HWRAP", toText(hWrapping)},
        {"VWRAP", Utils::formatOnOff(vWrap, "O")},
        {"QUILTTOP", toText(quiltTop)},
        {"QUILTHEIGHT", toText(quiltHeight)},
        {"MOVEHALFFLAG", Utils::formatOnOff(moveHalfFlag)},
        {"SUPPRESSWRAPLIST", suppressWrapList},
        {"ABSFILENAME", absolutePatternFileName}};
    std::vector<std::string> lines;
    for (const auto& [tag, value] : elements)
        lines.push_back("    " + xmiUtils::makeTag(value, tag));
    return text::join(lines, text::lineEnd);
}

void PantoRow::toObject(std::string_view text) {
    const auto value = [text](const char* tag) { return xmiUtils::viewTag(text, tag); };
    const auto number = [&](const char* tag) { return numbers::toDouble(value(tag)); };
    const auto whole = [&](const char* tag) { return numbers::toInt16(number(tag)); };
    *this = {};
    // The row has just been reset, so it has no pattern now, only the name of one. The text must
    // not be a view into this row's own strings, which that reset clears.
    patternfile = value("PATTERN");
    fullPatternFileName = value("FULLNAME");
    copyrightInfo = value("COPYRIGHT");
    height = number("PANTOHEIGHT");
    width = number("PANTOWIDTH");
    truPantoWidth = number("TRUPANTOWIDTH");
    top = number("PANTOTOP");
    patternHeight = number("PATTERNHEIGHT");
    patternWidth = number("PATTERNWIDTH");
    targetWidth = number("TARGETWIDTH");
    unitHeight = number("UNITHEIGHT");
    unitWidth = number("UNITWIDTH");
    selected = Utils::isOn(value("SELECTED"));
    // A count of 0 or less becomes 1; the upper limit is left to isSound().
    reps = std::max<int>(1, whole("REPS"));
    repMode = whole("MODE");
    HFlip = whole("HFLIP");
    VFlip = whole("VFLIP");
    hMove = numbers::toFloat(value("HMOVE"));
    vMove = numbers::toFloat(value("VMOVE"));
    rotAngle = whole("ANGLE");
    hWrapping = whole("HWRAP");
    vWrap = Utils::isOn(value("VWRAP"));
    quiltTop = number("QUILTTOP");
    quiltHeight = number("QUILTHEIGHT");
    moveHalfFlag = Utils::isOn(value("MOVEHALFFLAG"));
    suppressWrapList = value("SUPPRESSWRAPLIST");
    absolutePatternFileName = value("ABSFILENAME");
}

bool PantoRow::isSound() const {
    // The absolute value is taken because moves and mirrored sides may be negative. A value that
    // is not a number fails the comparison and makes the row unsound.
    const auto isLength = [](double length) { return std::fabs(length) <= 100 * designFit::largestQuilt; };
    const auto isWithin = [](int code, int last) { return code >= 0 && code <= last; };
    return width > 0 && height > 0 &&
           std::ranges::all_of(std::initializer_list<double>{top, height, width, patternWidth, patternHeight,
                                                             targetWidth, hMove, vMove},
                               isLength) &&
           reps <= mostRepeats && isWithin(repMode, repeatMode::equalEdges) && isWithin(HFlip, flipEvens) &&
           isWithin(VFlip, flipEvens) && isWithin(hWrapping, wrapExclude);
}
