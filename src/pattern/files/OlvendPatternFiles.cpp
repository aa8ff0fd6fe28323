// Patterns of any file as points, and native ones as plain text.
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "core/text/textLines.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/arcSplines.h"
#include "pattern/files/Import.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/patternPath.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <algorithm>

namespace {

// Lower case, so that the comparisons below take "KPF" and "kpf" alike.
std::string extensionOf(std::string_view path) {
    return text::lowerCase(fileManager::getExtension(path));
}

std::string toList(const nativeText::Records& pattern) {
    // The caller gets a bare number here and has to tell it from a point list, which has commas.
    if (pattern.status != nativeText::wasRead) return numbers::toText(pattern.status);
    if (pattern.wereTooMany) nativeText::showOverflow();
    return PointListUtils::pointArrayToList(patternPath(pattern.segments), -1, 0, 0, true);
}

// Returns the empty text that stands for failure, so a caller can tell the user and give up in one
// statement.
std::string refuse(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
    return {};
}

std::string importToList(const std::string& path) {
    const std::string extension = extensionOf(path);
    // Turned away before the import starts, so the shared holder keeps what it had.
    if (extension == "zpf") return refuse("Use the 'Resume Zone Sewing Session' button to open zone files.");
    Import::importPatternFile(path, true);
    auto& holder = ieHolder::state.shared;
    // The import answers through shared state: its segments lie in the shared holder and its
    // reason, if it gave one, in Import::state. No segments means failure.
    if (holder.getSegCount() == 0) {
        const auto& reason = Import::state.refusal;
        return refuse("This file did not load." + (reason.empty() ? reason : "\r\n\r\n" + reason));
    }
    // Has to come before getSerPoints, which only looks at the serial list. The list that the
    // shared holder had before is replaced.
    holder.segsToSerial();
    const auto points = holder.getSerPoints();
    return PointListUtils::pointArrayToList({points.begin(), points.end()}, -1, 0, 0, true);
}

// Names and data come from files of other people: nothing else may be written over.
std::string importDataToList(std::string_view fileName, std::string_view data) {
    const std::string folder = platform::installFolder() + "tmp\\import\\";
    // Only the name part is used, and there is no path when it cannot be confined to the folder.
    // The name keeps its extension, by which importToList tells zone files apart.
    const auto path = platform::confinedPath(folder, fileManager::getFileName(fileName));
    fileManager::createFolder(folder);
    if (!path || !platform::writeFile(*path, data)) return refuse("This file did not load.");
    auto list = importToList(*path);
    // The list is a text of its own by now, so the file is no longer needed. It goes after a
    // refused import too.
    fileManager::deleteFile(*path);
    return list;
}

// The first two lines of a native file, without their quotes.
std::vector<std::string> headingOf(std::string_view file) {
    std::vector<std::string> heading;
    TextLines lines(file);
    // The size is tested first, so no third line is taken. A shorter file gives fewer than two
    // entries.
    for (std::string_view line; heading.size() < 2 && lines.next(line);)
        heading.push_back(QuiltCtl::blankOutChar(line, "\""));
    return heading;
}

std::vector<Segment> flattened(std::span<const Segment> pattern) {
    std::vector<Segment> lines;
    // Goes through the path of points, so a curve becomes several line segments and a break none.
    for (const PlotLine& line : OlvendPattern::convertPointsToFlat(patternPath(pattern)))
        lines.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
    return lines;
}

}  // namespace

std::string OlvendPattern::readKPFtoPointString(const std::string& path) {
    // A native file is read directly and leaves the shared holder untouched; any other goes
    // through it.
    if (extensionOf(path) != "kpf") return importToList(path);
    return toList(nativeText::openPattern(path));
}

std::string OlvendPattern::importToPointString(std::string_view fileName, std::string_view data) {
    // Native data is read where it lies. The importers take a path, so other data is first written
    // to a temporary file.
    if (extensionOf(fileName) != "kpf") return importDataToList(fileName, data);
    return toList(nativeText::read(data, nativeText::patternFormat));
}

bool OlvendPattern::savePointListAsKPF(const std::string& path, std::string_view list) {
    // A holder of its own spares the drawing in the shared one, though the full-border boxes in
    // ieHolder::state are still emptied. A list without a single line writes no file and still
    // returns true.
    ImportExportHolder holder;
    holder.pointListToIeHolder(list);
    return holder.saveHolderAsKPF(path);
}

std::string OlvendPattern::unEncryptKPFfile(const std::string& path, bool flatten, bool unformatted) {
    const std::string file = fileManager::readTextFile(path);
    const auto pattern = nativeText::read(file, nativeText::patternFormat);
    if (pattern.status != nativeText::wasRead) return {};
    // Only the first heading line is kept. The status is tested before, as front() needs at least
    // one line.
    std::vector<std::string> lines{headingOf(file).front()};
    for (const Segment& segment : flatten ? flattened(pattern.segments) : pattern.segments)
        lines.push_back(segment.toStringFormatted(unformatted));
    // Left out when the file has no notice, whereas recryptKPFfile adds the element in any case.
    if (!xmiUtils::viewTag(file, "HEADER").empty()) lines.push_back(xmiUtils::getTagElement(file, "HEADER"));
    return text::join(lines, text::lineEnd);
}

std::string OlvendPattern::removeKpfArcs(std::string_view plainText) {
    std::vector<std::string> lines;
    text::forEachPiece(plainText, text::lineEnd, [&](std::string_view line) {
        Segment segment;
        // The fields of a line stand in the order of a segment's text.
        const bool isArc =
            segment.toObject(text::replaceAll(line, " ", ",")) && segment.linetype == Segment::arc;
        // The heading, the notice and segments of other kinds pass through as they came; the text
        // with commas served only for the test.
        if (!isArc) {
            lines.emplace_back(line);
            return;
        }
        // One arc may yield several curves, so the result can have more lines than the text given.
        std::vector<Segment> curves;
        appendArcSplines(curves, segment);
        for (const Segment& curve : curves)
            lines.push_back(curve.toStringFormatted(true));
    });
    return text::join(lines, text::lineEnd);
}

std::string OlvendPattern::recryptKPFfile(const std::string& path) {
    const std::string file = fileManager::readTextFile(path);
    const auto pattern = nativeText::read(file, nativeText::patternFormat);
    if (pattern.status != nativeText::wasRead) {
        TsUtilities::tsMessageBox("", "The Pattern file is not valid.  (It must be .kpf)", "OK");
        return {};
    }
    // Both heading lines go first, then the segments and last the notice, all in one text without
    // line ends between them.
    auto lines = headingOf(file);
    for (const Segment& segment : pattern.segments)
        lines.push_back(segment.enCryptToString(0));
    lines.push_back(xmiUtils::getTagElement(file, "HEADER"));
    return text::join(lines, "|");
}
