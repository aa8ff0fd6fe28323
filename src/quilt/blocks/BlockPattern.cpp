/*
 * Reads patterns from text or files, brings them to a common size and keeps those in use up to
 * date with their files. Both ways in end in read(), which parses the text, trims the points and
 * normalizes them; loadPatternFile adds path and stamp. Blocks share a pattern by pointer but hold
 * their own copies of its measures. A changed file is therefore read into the existing object, and
 * then each block that uses it is measured again.
 */
#include "quilt/blocks/BlockPattern.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textLines.h"
#include "geometry/paths/patternEnds.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/patternPath.h"
#include "platform/paths.h"
#include "quilt/blocks/Quilt.h"

#include <QDateTime>
#include <QFileInfo>

#include <cmath>
#include <unordered_set>

// Size and time of change together tell whether a file needs reading again. Whatever is no file
// gets the default Stamp.
BlockPattern::Stamp BlockPattern::stampOf(std::string_view file) {
    const QFileInfo info(platform::realPath(file));
    return info.isFile() ? Stamp{info.size(), info.lastModified().toMSecsSinceEpoch()} : Stamp{};
}

void BlockPattern::giveMeasuresTo(Block& block) const {
    block.PatWidth = PatWidth;
    block.PatHeight = PatHeight;
    block.EndToEnd = EndToEnd;
}

namespace PatternCtl {

namespace {

constexpr int mostPoints = 1'000'000;

// By default a refusal: `pattern` is set only together with the status wasRead.
struct Reading {
    std::shared_ptr<BlockPattern> pattern = {};
    int status = nativeText::isNoPattern;
    bool hadTooManySegments = false, hadTooManyPoints = false;
};

// Moves the middle of the pattern to the origin and makes the diagonal of its box 1: a box of 30
// by 40 has the diagonal 50 and becomes 0.6 by 0.8. Returns false, with nothing changed, for
// coordinates that are not finite and for patterns without extent.
bool normalizePatternPoints(BlockPattern& pattern) {
    DesignBox box = DesignBox::none();
    for (const MyPoint point : pattern.points) {
        if (!std::isfinite(point.x) || !std::isfinite(point.y)) return false;
        // Pen-up points are marks between strokes, not places: they must neither widen the box nor
        // be moved.
        if (!isPenUp(point)) box.widen(point);
    }
    const double width = double{box.rgt} - box.lft, height = double{box.btm} - box.top;
    const double diagonal = std::hypot(width, height);
    if (box.isEmpty() || diagonal < 1e-20) return false;
    const double middleX = box.lft + width / 2, middleY = box.top + height / 2;
    for (MyPoint& point : pattern.points) {
        if (isPenUp(point)) continue;
        point = {static_cast<float>((point.x - middleX) / diagonal),
                 static_cast<float>((point.y - middleY) / diagonal)};
    }
    // A flat pattern gets a small measure instead of 0: a level line of length 50 has the height 1
    // / 50 = 0.02.
    pattern.PatWidth = static_cast<float>((width == 0 ? 1 : width) / diagonal);
    pattern.PatHeight = static_cast<float>((height == 0 ? 1 : height) / diagonal);
    // Blocks are stretched by this: what rounding has left between two ends is no distance.
    pattern.ends = patternEnds(pattern.points);
    const float across = std::fabs(pattern.ends.end.x - pattern.ends.start.x);
    pattern.EndToEnd = across < 1e-5F ? 0 : across;
    return true;
}

Reading read(std::string text) {
    // The same text is not parsed twice. The caller gets a copy, not the shared object, because
    // loadPatternFile sets path and stamp on it. Both overflow flags stay false then.
    for (const BlockPattern* known : patternsInUse())
        if (known->text == text) return {std::make_shared<BlockPattern>(*known), nativeText::wasRead};

    const auto records = nativeText::read(text, nativeText::patternFormat);
    if (records.status != nativeText::wasRead) return {nullptr, records.status};
    auto pattern = std::make_shared<BlockPattern>();
    pattern->text = std::move(text);
    auto& points = pattern->points = patternPath(records.segments);
    const bool hadTooManyPoints = std::ssize(points) > mostPoints;
    if (hadTooManyPoints) points.resize(mostPoints);
    // Has to follow the cut above, which can itself leave a pen-up at the end.
    while (!points.empty() && isPenUp(points.back()))
        points.pop_back();
    if (points.empty() || isPenUp(points.front()) || !normalizePatternPoints(*pattern)) return {};
    return {pattern, nativeText::wasRead, records.wereTooMany, hadTooManyPoints};
}

Reading loadPatternFile(const std::string& path) {
    // Taken before reading: if the file changes meanwhile, the stamp is already out of date and
    // the next check reads it again.
    const auto stamp = BlockPattern::stampOf(path);
    Reading reading = read(embeddedForm(fileManager::readTextFile(path)));
    if (reading.pattern) {
        reading.pattern->path = path;
        reading.pattern->stamp = stamp;
    }
    return reading;
}

}  // namespace

// Strips spaces and quotes from both ends of each line and turns quotes within it into spaces, so
// the result holds no quote at all: a "b" c becomes a  b  c. Empty lines stay, as line ends alone.
std::string embeddedForm(std::string_view file) {
    std::string form;
    form.reserve(file.size());
    TextLines lines(file);
    for (std::string_view line; lines.next(line);) {
        const auto first = line.find_first_not_of(" \"");
        if (first != std::string_view::npos)
            form += line.substr(first, line.find_last_not_of(" \"") + 1 - first);
        form += text::lineEnd;
    }
    std::ranges::replace(form, '"', ' ');
    return form;
}

// Null when the text is no usable pattern. It is taken as it stands, without passing through
// embeddedForm.
std::shared_ptr<BlockPattern> patternFromText(std::string text) {
    return read(std::move(text)).pattern;
}

bool readPatternForBlock(const std::string& path) {
    if (!PatternFiler::checkFilePath(path, PatternFiler::toRead) ||
        !text::equalIgnoringCase(fileManager::getExtension(path), "kpf"))
        return false;
    const Reading reading = loadPatternFile(path);
    if (!Utils::checkPatternReadResult(reading.status)) return false;
    if (reading.hadTooManySegments) nativeText::showOverflow();
    if (reading.hadTooManyPoints)
        TsUtilities::tsMessageBox(
            "Pattern Too Large",
            "This pattern exceeds " + numbers::toText(mostPoints) + " points and will be broken.", "OK");
    // Reached only after every check, so a refused file leaves the earlier preview in place.
    QuiltCtl::state.preview = reading.pattern;
    return true;
}

// Lists each pattern once, however many blocks share it. The pointers own nothing and last only as
// long as QuiltCtl::state holds the patterns.
std::vector<BlockPattern*> patternsInUse() {
    std::vector<BlockPattern*> patterns;
    std::unordered_set<BlockPattern*> seen;
    const auto note = [&](const std::shared_ptr<BlockPattern>& pattern) {
        if (pattern && seen.insert(pattern.get()).second) patterns.push_back(pattern.get());
    };
    note(QuiltCtl::state.preview);
    note(QuiltCtl::state.copyBuffer.Pattern);
    for (const Block& block : QuiltCtl::state.cells)
        note(block.Pattern);
    return patterns;
}

bool rereadIfChanged(BlockPattern& pattern) {
    const auto stamp = BlockPattern::stampOf(pattern.path);
    // The new stamp is kept even if reading fails below, so a broken file is tried once per change
    // and not at every call. The pattern then stays as it was.
    if (std::exchange(pattern.stamp, stamp) == stamp) return false;
    const auto changed = loadPatternFile(pattern.path).pattern;
    if (!changed || changed->text == pattern.text) return false;
    // Assigned into the object, not put in its place: all blocks that point to it see the new
    // points, and the pointers listed by patternsInUse stay valid.
    pattern = *changed;
    const auto measure = [&](Block& block) {
        if (block.Pattern.get() != &pattern) return false;
        // keepFilled needs the block as it was before the new measures.
        const Block before = block;
        pattern.giveMeasuresTo(block);
        keepFilled(block, before);
        return true;
    };
    // Measured too, but its result is dropped: only a change in the cells counts as shown.
    measure(QuiltCtl::state.copyBuffer);
    bool isShown = false;
    for (Block& block : QuiltCtl::state.cells)
        isShown |= measure(block);
    return isShown;
}

bool rereadChangedPatterns() {
    bool hasChanged = false;
    // |= does not stop at the first true, so all patterns are checked.
    for (BlockPattern* pattern : patternsInUse())
        hasChanged |= rereadIfChanged(*pattern);
    return hasChanged;
}

}  // namespace PatternCtl
