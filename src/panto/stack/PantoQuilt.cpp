/*
 * Holds the stack's rows together: it cuts the quilt into equal bands, passes edits on to the
 * selected rows or to all of them, and turns the whole into text and back. Edits change only the
 * settings of the rows, so layOut() has to follow before anything is drawn. A change of the row
 * count or of the quilt's size goes through reDimQuilt(), which moves the bands and refits
 * patterns. A stack read by toObject() has names but no patterns until reLoadExistingPatterns()
 * has fetched them.
 */
#include "panto/stack/PantoQuilt.h"

#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "panto/common/designFit.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

namespace {

std::string rowTag(int number) {
    return "PANTOROW" + numbers::toText(number);
}

// A value that is not a number fails both comparisons and is refused too.
bool isQuiltSize(double size) {
    return size >= 0.01 && size <= designFit::largestQuilt;
}

}  // namespace

PantoQuilt::PantoQuilt(double width, double height) : quiltWidth(width), quiltHeight(height) {
    setRows(1);
    SelectAll();
}

void PantoQuilt::setRows(int count) {
    // The lower bound of 1 keeps rows.front() and rows.back() valid and the division in
    // pantoHeight() possible.
    rows.resize(static_cast<std::size_t>(std::clamp(count, 1, maxRows)));
    reDimQuilt();
}

void PantoQuilt::reDimQuilt() {
    for (int above = 0; PantoRow & band : rows) {
        // This must be asked before the band changes, because isFitted() measures against the
        // band's present height and width. Asked afterwards, a pattern that filled its old band
        // would look like one with a size of its own and would not grow or shrink.
        const bool wasFitted = band.isFitted();
        // A quilt 60 high with 3 rows gets tops at 0, 20 and 40; with 4 rows they lie at 0, 15, 30
        // and 45.
        band.top = above++ * pantoHeight();
        band.height = pantoHeight();
        band.width = band.truPantoWidth = quiltWidth;
        if (wasFitted) band.setSize(PantoRow::fitIntoBand);
    }
}

bool PantoQuilt::isQuiltEmpty() const {
    return std::ranges::none_of(rows, [](const PantoRow& band) { return band.pattern != nullptr; });
}

void PantoQuilt::SelectAll() {
    for (PantoRow& band : rows)
        band.selected = true;
}

void PantoQuilt::selectNone() {
    for (PantoRow& band : rows)
        band.selected = false;
}

void PantoQuilt::selectOdds() {
    for (int number = 1; number <= numRows(); ++number)
        row(number).selected = number % 2 == 1;
}

void PantoQuilt::selectEvens() {
    for (int number = 1; number <= numRows(); ++number)
        row(number).selected = number % 2 == 0;
}

int PantoQuilt::setSelection(double y) {
    for (int number = 1; number <= numRows(); ++number) {
        // A band includes its top edge but not its bottom edge. With bands 20 high, a y of 20
        // therefore toggles row 2, and the bottom edge of the quilt belongs to no row.
        if (!row(number).isItMe(y)) continue;
        row(number).selected = !row(number).selected;
        return number;
    }
    return 1;
}

PantoQuilt::Selection PantoQuilt::getCurrentSelections() const {
    const auto count = std::ranges::count_if(rows, &PantoRow::selected);
    if (count == 0) return Selection::none;
    if (count == numRows()) return Selection::all;
    return rows.front().selected ? Selection::someWithFirst : Selection::someWithoutFirst;
}

int PantoQuilt::getCurrentRow() const {
    const auto first = std::ranges::find_if(rows, &PantoRow::selected);
    return first == rows.end() ? 1 : static_cast<int>(first - rows.begin()) + 1;
}

void PantoQuilt::setSize(PantoRow::SizeCommand command, double hgt, double wid) {
    for (PantoRow& band : selectedRows())
        band.setSize(command, hgt, wid);
}

void PantoQuilt::setRepMode(int mode) {
    for (PantoRow& band : selectedRows())
        band.repMode = mode;
}

void PantoQuilt::setReps(int count) {
    for (PantoRow& band : selectedRows())
        band.reps = count;
}

void PantoQuilt::setHorizontalWrapping(int mode) {
    for (PantoRow& band : selectedRows())
        band.hWrapping = mode;
}

void PantoQuilt::setHalfMove() {
    // This is settled for the whole selection before any row changes. In a mixed selection the
    // rows that are staggered already get the flag as well, so all end up staggered; only a fully
    // staggered selection is set back.
    const bool areStaggered = std::ranges::all_of(selectedRows(), &PantoRow::isStaggered);
    for (PantoRow& band : selectedRows()) {
        if (areStaggered)
            band.zeroHmove();
        else
            band.moveHalfFlag = true;
    }
}

void PantoQuilt::takePatternOf(const PantoRow& source) {
    if (!source.pattern) return;
    for (PantoRow& band : selectedRows()) {
        band.loadPattern(source.pattern);
        band.fullPatternFileName = source.fullPatternFileName;
        band.absolutePatternFileName = source.absolutePatternFileName;
        band.copyrightInfo = source.copyrightInfo;
    }
}

void PantoQuilt::setTargetWidth(double width) {
    for (PantoRow& band : rows)
        band.targetWidth = width;
}

void PantoQuilt::clearHalfMove() {
    for (PantoRow& band : rows)
        band.moveHalfFlag = false;
}

void PantoQuilt::centerVspacing() {
    for (PantoRow& band : rows)
        band.vMove = 0;
}

// Pattern heights come from the last transformPattern(), so that has to run after a change of size
// or angle and before this.
void PantoQuilt::edgeVspacing() {
    // With a single row there is no gap to share out, and the division by numRows() - 1 below
    // would be by zero.
    if (numRows() == 1) return centerVspacing();
    // A row that is still empty keeps its place.
    const auto heightOf = [](const PantoRow& band) {
        return band.pattern ? band.getPatternHeight() : band.height;
    };
    const double firstCentre = heightOf(rows.front()) / 2;
    const double lastCentre = quiltHeight - heightOf(rows.back()) / 2;
    // The centres are spaced evenly, not the spaces between patterns. On a quilt 60 high with 3
    // rows and patterns 10 high, the centres run from 5 to 55 with a gap of 25.
    const double gap = (lastCentre - firstCentre) / (numRows() - 1);
    // vMove counts from the middle of the row's own band, so that middle is taken off the wanted
    // centre. In the same example the centres 5, 30 and 55 against middles of 10, 30 and 50 give
    // moves of -5, 0 and 5.
    for (int above = 0; PantoRow & band : rows)
        band.vMove =
            static_cast<float>(numbers::roundTo(firstCentre + gap * above++ - band.height / 2 - band.top, 5));
}

void PantoQuilt::transformPattern() {
    for (PantoRow& band : rows)
        band.transformPattern();
}

void PantoQuilt::layOut() {
    for (PantoRow& band : rows) {
        // Each row keeps its own copy of these stack settings, so they are refreshed before the
        // row is laid out. transformPattern() comes before placeRepeats(), which needs the size
        // and the stretch found there.
        band.vWrap = verticalWrap;
        band.quiltTop = 0;
        band.quiltHeight = quiltHeight;
        band.transformPattern();
        band.placeRepeats();
    }
}

double PantoQuilt::getMaxPatternHeight() const {
    // The maximum of an empty range is undefined; this relies on there being at least one row.
    // Rows without a pattern count as 0.
    return numbers::roundTo(std::ranges::max(rows | std::views::transform(&PantoRow::getPatternHeight)), 4);
}

float PantoQuilt::getMaxMove() const {
    float largest = 0;
    for (const PantoRow& band : rows)
        largest = std::max(largest, std::fabs(band.hMove));
    return numbers::roundTo(largest, 3);
}

bool PantoQuilt::findDifferences(int number) const {
    const PantoRow& shown = row(number);
    if (number == numRows() || !shown.selected || !shown.pattern) return false;
    const auto settings = [](const PantoRow& band) {
        // Sizes and moves are compared exactly, without a tolerance, and patterns by name. Mode,
        // wrapping and vertical move do not count as differences.
        return std::tie(band.reps, band.rotAngle, band.VFlip, band.HFlip, band.hMove, band.patternHeight,
                        band.patternWidth, band.patternfile);
    };
    // The shown row is among those tested, but it equals itself and so needs no exception.
    return std::ranges::any_of(
        rows, [&](const PantoRow& band) { return band.selected && settings(band) != settings(shown); });
}

std::string PantoQuilt::toString() const {
    using numbers::toText;
    // The band height is written but not read back, since toObject() gets it again from the
    // quilt's height and the row count.
    const std::pair<const char*, std::string> details[] = {
        {"TOTALQUILTHEIGHT", toText(quiltHeight)},
        {"TOTALQUILTWIDTH", toText(quiltWidth)},
        {"TOTALPANTOHEIGHT", toText(pantoHeight())},
        {"TOTALVERTICALWRAP", Utils::formatOnOff(verticalWrap, "O")},
        {"TOTALROWS", toText(numRows())},
        {"VSPACEMODE", toText(designer.vSpaceMode)},
        {"EZTARGETHEIGHT", toText(designer.ezTargetHeight)},
        {"EZRESETWIDTH", toText(designer.ezResetWidth)},
        {"EZVERTMODE", toText(designer.ezVertMode)},
        {"EZHORZMODE", toText(designer.ezHorzMode)},
        {"PANTOMODE", toText(designer.pantoMode)},
        {"EZSTAGGER1", toText(designer.ezStagger1)},
        {"EZSTAGGER2", toText(designer.ezStagger2)}};
    std::string body(text::lineEnd);
    for (const auto& [tag, value] : details)
        body.append(xmiUtils::makeTag(value, tag)).append(text::lineEnd);
    // Every row uses the same tags inside, so each is wrapped in a numbered tag of its own, such
    // as PANTOROW2, by which toObject() finds it.
    for (int number = 1; number <= numRows(); ++number)
        body.append(text::lineEnd)
            .append(modDraw::wrapTag(row(number).toString(), rowTag(number), "lines"))
            .append(text::lineEnd);
    return xmiUtils::makeTag(body, "PANTODETAILS");
}

std::optional<PantoQuilt> PantoQuilt::toObject(std::string_view text) {
    const auto number = [text](const char* tag) { return numbers::toDouble(xmiUtils::viewTag(text, tag)); };
    const auto whole = [&](const char* tag) { return numbers::toInt16(number(tag)); };
    PantoQuilt stack(number("TOTALQUILTWIDTH"), number("TOTALQUILTHEIGHT"));
    const int count = whole("TOTALROWS");
    // The count is checked here because setRows() would quietly clamp it: 120 rows would become 99
    // instead of being refused.
    if (count < 1 || count > maxRows || !isQuiltSize(stack.quiltWidth) || !isQuiltSize(stack.quiltHeight))
        return std::nullopt;
    stack.verticalWrap = Utils::isOn(xmiUtils::viewTag(text, "TOTALVERTICALWRAP"));
    stack.designer = {whole("VSPACEMODE"), number("EZTARGETHEIGHT"), number("EZRESETWIDTH"),
                      whole("EZVERTMODE"), whole("EZHORZMODE"),      whole("PANTOMODE"),
                      whole("EZSTAGGER1"), whole("EZSTAGGER2")};
    stack.setRows(count);
    for (int rowNumber = 1; PantoRow & band : stack.rows) {
        // This replaces everything in the row, including the place and size that setRows() has
        // just given it.
        band.toObject(xmiUtils::viewTag(text, rowTag(rowNumber++)));
        if (!band.isSound()) return std::nullopt;
    }
    return stack;
}

void PantoQuilt::reLoadExistingPatterns(PantoWorkFolder& folder) {
    std::map<std::string, SharedPattern> asked;  // a missing one is told of once
    for (PantoRow& band : rows) {
        if (band.patternfile.empty()) continue;
        // A new name starts with a null pattern, which stays there if the search fails. Five rows
        // with the same missing name thus lead to one search.
        const auto [entry, isNew] = asked.try_emplace(band.patternfile);
        if (isNew) entry->second = folder.find(band.patternfile);
        band.pattern = entry->second;
        if (!band.pattern) {
            band.deletePanto();
            continue;
        }
        // The folder ignores case and spaces in names, so the pattern found may be spelled
        // differently from the row's text. The unit sizes are refreshed too, but the pattern is
        // not fitted again, which keeps the saved size.
        band.patternfile = band.pattern->name;
        band.unitWidth = band.pattern->unitWidth;
        band.unitHeight = band.pattern->unitHeight;
    }
}
