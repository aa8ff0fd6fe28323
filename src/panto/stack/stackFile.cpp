/*
 * Turns a stack into the text of a native file and back. Saving has the stack laid out and cut
 * into slices, writes their stitches, and appends the stack and its patterns as records between
 * markers. Opening skips the stitches, brings the older form into today's text if need be, reads
 * the stack, puts its patterns into the work folder and only then joins rows and patterns by name.
 * A plain pattern goes the same way through the folder, but ends in the selected rows of a stack
 * that is already there. Failures end in an empty result or false.
 */
#include "panto/stack/stackFile.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "panto/stack/stackStitches.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/Thumbs.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/slices/SlicedQuilt.h"

#include <algorithm>
#include <map>

using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace stackFile {

namespace {

constexpr auto npos = std::string_view::npos;

// Saving

std::string patternListToString(const PantoQuilt& stack) {
    // The first entry is kept free for the list of names, which is complete only after the loop.
    // Each row adds an entry, but a pattern is written once: rows with a, b and a give the list
    // "a,b", the files of a and b, and an empty entry. The text comes from memory, so the
    // pattern's own file need not exist any more.
    std::vector<std::string> names, entries(1);
    for (const PantoRow& row : stack.allRows()) {
        entries.emplace_back();
        if (!row.pattern || std::ranges::find(names, row.patternfile) != names.end()) continue;
        names.push_back(row.patternfile);
        entries.back() = makeTag(row.pattern->fileText, PantoWorkFolder::tagOf(row.patternfile));
    }
    entries.front() = makeTag(text::join(names, ","), "PATTERNLIST");
    return text::join(entries, text::lineEnd);
}

Segment straightLine(double x1, double y1, double x2, double y2) {
    return {.Vx1 = static_cast<float>(x1),
            .Vy1 = static_cast<float>(y1),
            .Vx2 = static_cast<float>(x2),
            .Vy2 = static_cast<float>(y2)};
}

std::vector<Segment> segmentsOf(SlicedQuilt& sliced) {
    std::vector<Segment> segments;
    for (int number = 1; number <= sliced.getCount(); ++number)
        for (const SliceSection& section : sliced.getSlice(number)->getSections())
            for (const LineSegment& line : section.lines)
                segments.push_back(straightLine(line.x1, line.y1, line.x2, line.y2));
    return segments;
}

// The older form

/// The native file of a scrambled point list.
std::string convertSourcePattern(std::string_view list) {
    // The first item is the seed and has to be set before a value is unscrambled; the others are
    // pairs of x and y. An x at or below the limit is a break, and starting with one keeps the
    // first point from drawing a line. The points (0,0), (1,2), break, (3,3), (4,3) become the
    // lines (0,0) to (1,-2) and (3,-3) to (4,-3), as y changes its sign. Values beyond 1e9 make
    // the whole list unusable.
    constexpr double breakLimit = -100000;
    const auto items = text::split(list, "~");
    if (items.empty()) return {};
    Encryption::Scrambler scrambler;
    const auto number = [](std::string_view field) {
        return numbers::toDouble(text::replaceAll(field, "\"", ""));
    };
    scrambler.setScrambleSeed(number(items.front()));
    std::vector<Segment> segments;
    double lastX = breakLimit, lastY = 0;
    for (const std::string_view item : std::span(items).subspan(1)) {
        const std::size_t comma = item.find(',');
        // An item without a comma is passed over and does not break the line: the next point joins
        // the one before it.
        if (comma == npos) continue;
        const double x = numbers::roundTo(scrambler.unscrambleValue(number(item.substr(0, comma))), 4);
        const double y = numbers::roundTo(scrambler.unscrambleValue(number(item.substr(comma + 1))), 4);
        if (std::max(std::abs(x), std::abs(y)) > 1e9) return {};
        if (x > breakLimit && lastX > breakLimit) segments.push_back(straightLine(lastX, -lastY, x, -y));
        lastX = x;
        lastY = y;
    }
    if (segments.empty()) return {};
    return nativeText::write(segments, std::string(nativeText::patternFormat) + " 3.x",
                             nativeText::Quotes::none);
}

// Reading the parameters comes first, since the lines below build on the height, widths and file
// name it sets. The full name has to be saved before the bare one replaces it. Rows stand directly
// below each other: with a height of 10 the second one starts at 10.
void convertOldRow(std::string_view parms, int number, PantoRow& row) {
    row.toObject(parms);
    row.fullPatternFileName = row.patternfile;
    row.patternfile = fileManager::getFileName(row.patternfile);
    row.top = (number - 1) * row.height;
    row.truPantoWidth = row.width;
    row.targetWidth = row.patternWidth;
    row.hMove = numbers::toFloat(viewTag(parms, "HSCOOT"));
    row.vMove = numbers::toFloat(viewTag(parms, "VSCOOT"));
    row.selected = true;
    row.hWrapping = wrapAround;
}

/// The text of the stack and its pattern list as they are saved today. Empty without a pattern.
std::string convertOldPanto1(std::string_view old) {
    const std::string source = convertSourcePattern(viewTag(old, "SOURCEPATTERN"));
    if (source.empty()) return {};
    // The second row exists only if it has parameters, and the quilt is as high as its one or two
    // rows together.
    const int count = viewTag(old, "ROW2PARMS").empty() ? 1 : 2;
    PantoQuilt stack(numbers::toDouble(viewTag(old, "PANTOWIDTH")),
                     count * numbers::toDouble(viewTag(old, "PANTOHEIGHT")));
    stack.setRows(count);
    stack.verticalWrap = Utils::isOn(viewTag(old, "TOTALVERTICALWRAP"));
    stack.designer = {.ezTargetHeight = 8, .ezResetWidth = 8, .pantoMode = 2};
    for (int number = 1; number <= count; ++number)
        convertOldRow(viewTag(old, "ROW" + numbers::toText(number) + "PARMS"), number, stack.row(number));
    // The older form brings one pattern, which is listed under the name that the first row uses.
    const std::string& name = stack.row(1).patternfile;
    return stack.toString() + makeTag(name, "PATTERNLIST") + std::string(text::lineEnd) +
           makeTag(source, PantoWorkFolder::tagOf(name));
}

// Opening

void tellOfDamage() {
    TsUtilities::tsMessageBox("", "This pantograph file is damaged and cannot be opened.", "OK");
}

/// Those that the file has brought along, under names that stay in the work folder. Nothing when one is cut
/// off or cannot be read, which the user has been told.
std::optional<std::vector<RowPattern>> extractPatternList(std::string_view saved) {
    const std::size_t listEnd = saved.find(xmiUtils::closeTag("PATTERNLIST"));
    if (listEnd == npos) {
        tellOfDamage();
        return std::nullopt;
    }
    std::vector<RowPattern> patterns;
    // Patterns are looked up behind the list only, so text of the stack in front of it cannot be
    // taken for one of them.
    const std::string_view files = saved.substr(listEnd);
    const auto names = text::split(viewTag(saved, "PATTERNLIST"), ",");
    for (const std::string_view name : names | std::views::take(PantoQuilt::maxRows)) {
        // A name that would lead out of the folder is passed over, and the rest of the file is
        // still opened.
        if (!PantoWorkFolder::isBareName(name)) continue;
        const std::string tag = PantoWorkFolder::tagOf(name);
        // The closing marker is asked for separately, to tell a file that was cut off from a
        // pattern that is merely empty. The first ends the opening, the second is skipped.
        if (files.find(xmiUtils::closeTag(tag)) == npos) {
            tellOfDamage();
            return std::nullopt;
        }
        const std::string_view fileText = viewTag(files, tag);
        if (fileText.empty()) continue;
        patterns.push_back(RowPattern::unitizePattern(name, std::string(fileText)));
        if (patterns.back().unitPoints.empty()) return std::nullopt;
    }
    return patterns;
}

}  // namespace

// The stack is not const because making the slices lays it out anew. The file is put together in
// memory, and an empty stack returns before anything is written to `path`.
bool savePantoQuiltAsKPF(PantoQuilt& stack, const std::string& path, double xOffset) {
    SlicedQuilt sliced = stackStitches::makePantoQuilt(stack, xOffset);
    const int count = sliced.getSegmentCount();
    if (count == 0) {
        TsUtilities::tsMessageBox("", "There is no Panto to save.", "OK");
        return false;
    }
    std::string file;
    nativeText::Writer writer(file,
                              std::string(nativeText::patternFormat) + ' ' + Encryption::state.versionText,
                              static_cast<std::size_t>(count), nativeText::Quotes::everywhere);
    sliced.writeSegmentToKPFfile(writer);
    // Each record stands in quotes on lines of its own. `openStackText` takes a file of another
    // type than "Rindle" or "Recovery" for the older form, so the word here and the test there
    // must agree.
    for (const std::string& record :
         {modDraw::wrapTag("Rindle", "KPFTYPE", "inline"), modDraw::wrapTag("100", "SCALE", "inline"),
          stack.toString(), patternListToString(stack)})
        file.append("\"").append(record).append("\"").append(text::lineEnd);
    if (!PatternFiler::saveFile(path, file)) return false;
    // Comes after saving, so a file that could not be written gets no new thumbnail.
    Thumbs::makeThumbnail(path, segmentsOf(sliced));
    Thumbs::cleanThumbnails();
    return true;
}

// Looks for the opening marker only. Whether the stack behind it is complete shows when it is
// opened.
bool holdsStack(std::string_view fileText) {
    return fileText.find(xmiUtils::openTag("PANTODETAILS")) != npos;
}

std::optional<PantoQuilt> openStackText(std::string_view fileText, PantoWorkFolder& folder) {
    // The stitches, which are most of the file, hold no markers.
    std::string_view saved = fileText.substr(std::min(fileText.find('<'), fileText.size()));
    // Asked before a conversion replaces `saved`, so that the answer is about the file as it came.
    const bool hasScale = saved.find(xmiUtils::openTag("SCALE")) != npos;
    const std::string_view type = viewTag(saved, "KPFTYPE");
    // Declared outside the condition because `saved` may look into it until the end of the
    // function.
    std::string converted;
    if (type != "Rindle" && type != "Recovery") saved = converted = convertOldPanto1(saved);

    auto stack = PantoQuilt::toObject(viewTag(saved, "PANTODETAILS"));
    if (!hasScale || !stack) {
        tellOfDamage();
        return std::nullopt;
    }
    auto patterns = extractPatternList(saved);
    if (!patterns) return std::nullopt;
    // The folder stores a pattern under a numbered name if its own is taken by a different one.
    // Rows still know the listed name, so they are renamed before the patterns are loaded;
    // otherwise they would get the other pattern.
    std::map<std::string, std::string> newNames;
    for (RowPattern& pattern : *patterns) {
        // Copied first, as the pattern is moved away in the next statement.
        const std::string listed = pattern.name;
        newNames[listed] = folder.copyToTempDir(std::move(pattern))->name;
    }
    for (PantoRow& row : stack->allRows()) {
        if (const auto renamed = newNames.find(row.patternfile); renamed != newNames.end())
            row.patternfile = renamed->second;
    }
    stack->reLoadExistingPatterns(folder);
    return stack;
}

bool loadPlainPattern(PantoQuilt& stack, const std::string& path, std::string fileText,
                      PantoWorkFolder& folder, std::string name) {
    if (name.empty()) name = fileManager::getFileName(path);
    PantoRow source;
    // Read from the whole text, before the records behind the stitches are cut off.
    source.copyrightInfo = copyrighthandler::noticeIn(fileText);
    // Of a stack only the stitches: its own markers would be mistaken for those of the file that takes it
    // along.
    if (holdsStack(fileText)) fileText.resize(fileText.rfind('\n', fileText.find('<')) + 1);
    RowPattern pattern = RowPattern::unitizePattern(name, std::move(fileText));
    // Returns before folder or stack are touched, so the rows keep the pattern they had.
    if (pattern.unitPoints.empty()) return false;
    source.pattern = folder.copyToTempDir(std::move(pattern));
    source.fullPatternFileName = source.absolutePatternFileName = path;
    stack.takePatternOf(source);
    return true;
}

}  // namespace stackFile
