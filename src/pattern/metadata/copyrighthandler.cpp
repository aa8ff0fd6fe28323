/*
 * Gathers the notice in state.currentCopyright and turns it into what each file format needs. Text
 * from native files comes in through collectCopyright, remarks through collectDelimitedLine; both
 * end in append. What builds output from the state reads it through getNotice, which hides the
 * placeholder noCopyrights. For foreign formats setHeaderDelimiters has to run first, because
 * reading and writing remarks both use the markers it leaves in the state.
 */
#include "pattern/metadata/copyrighthandler.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textLines.h"

#include <algorithm>
#include <array>
#include <vector>

namespace copyrighthandler {

namespace {

struct Format {
    std::string_view name, open, close;
};
// DXF files have no remarks: their notice is text in the drawing.
constexpr std::array formats{
    Format{"KPF", "<HEADER>", "/HEADER>"},
    Format{"DXF", "DONEELSEWHERE", "DONEELSEWHERE"},
    Format{"HQF", "*", ""},
    Format{"QLI", "NO INFO ", ""},
    Format{"TAP", "(", ")"},
    Format{"TXT", "\"", ""},
};

// Adds a text to the notice; one that is none gives way to it.
void append(std::string_view text, std::string_view separator) {
    auto& notice = state.currentCopyright;
    // Asking getNotice instead of the string itself makes the placeholder count as empty, so it is
    // overwritten and no separator stands before the first text.
    if (getNotice().empty()) {
        notice = text;
    } else {
        notice.append(separator).append(text);
    }
}

// Whatever their ends: half a line of a remark would be read as a piece of the design.
std::vector<std::string_view> noticeLines() {
    // The views point into state.currentCopyright, so the notice must not change while they are in
    // use.
    std::vector<std::string_view> lines;
    TextLines notice(getNotice());
    for (std::string_view line; notice.next(line);)
        lines.push_back(line);
    return lines;
}

}  // namespace

std::string_view getNotice() {
    const std::string_view notice = state.currentCopyright;
    return notice == noCopyrights ? std::string_view{} : notice;
}

void appendLine(std::string_view line) {
    append(line, text::lineEnd);
}
void appendOnce(std::string_view notice) {
    // A text counts as present wherever it occurs, even inside a longer line; an empty one is
    // found at once and adds nothing.
    if (getNotice().find(notice) == std::string_view::npos) appendLine(notice);
}
void addNotice(std::string_view notice) {
    append(notice, "\r\n\r\n");
}

std::string noticeIn(std::string_view fileText) {
    std::string notices;
    for (;;) {
        // Millions of numbers may stand before an element.
        fileText.remove_prefix(std::min(fileText.find('<'), fileText.size()));
        const std::string_view notice = xmiUtils::viewTag(fileText, "HEADER");
        if (notice.empty()) return notices;
        if (notices.find(notice) == std::string::npos)
            notices.append(notices.empty() ? "" : text::lineEnd).append(notice);
        // The notice is a view into fileText, so the distance between the two pointers plus its
        // length leads just past it, and the next round looks for a further element.
        fileText.remove_prefix(static_cast<std::size_t>(notice.data() - fileText.data()) + notice.size());
    }
}

std::string getPatternHeader(std::string_view path) {
    return noticeIn(fileManager::readTextFile(path));
}

bool collectCopyright(std::string_view path) {
    const std::string notice = getPatternHeader(path);
    if (notice.empty()) return false;
    appendLine(notice);
    return true;
}

std::string getHeaderElement() {
    if (getNotice().empty()) return {};
    std::string element(text::lineEnd);
    return element.append(modDraw::wrapTag(getNotice(), "HEADER", "inline")).append(text::lineEnd);
}

std::string listCopyrights(std::span<const std::string> notices) {
    constexpr std::string_view separator = "----------------------------------";
    std::vector<std::string_view> lines;
    for (const std::string& notice : notices) {
        // Empty notices are passed over before a separator is added: "A", "" and "B" give A, one
        // row of hyphens and B.
        if (notice.empty()) continue;
        if (!lines.empty()) lines.push_back(separator);
        text::forEachPiece(notice, text::lineEnd, [&](std::string_view line) {
            if (!line.empty()) lines.push_back(line);
        });
    }
    return text::join(lines, text::lineEnd);
}

void setHeaderDelimiters(std::string_view format) {
    const auto known = std::find_if(formats.begin(), formats.end(),
                                    [format](const Format& candidate) { return candidate.name == format; });
    // A name that is not in the table, or is written in another case, puts noDelimiters in both
    // markers.
    state.headerOpenMarker = known == formats.end() ? noDelimiters : known->open;
    state.headerCloseMarker = known == formats.end() ? noDelimiters : known->close;
}

void collectDelimitedLine(std::string_view line) {
    line = text::trim(line);
    const std::string_view open = state.headerOpenMarker;
    // The line is trimmed by now, so indented remarks are recognised, and one that holds the
    // marker alone is dropped. With noDelimiters a line needs no marker.
    if (open != noDelimiters) {
        if (!line.starts_with(open) || line.size() == open.size()) return;
        line.remove_prefix(open.size());
    }
    // With the TAP markers "(ABC) X" has become "ABC) X" here and is cut to "ABC". Where the
    // closing marker is missing, find gives npos and the whole rest stays.
    if (const std::string_view close = state.headerCloseMarker; !close.empty())
        line = line.substr(0, line.find(close, 1));
    appendLine(text::trim(line));
}

std::string getDelimitedCopyright() {
    std::string remarks;
    if (state.headerOpenMarker == noDelimiters) return remarks;
    for (const auto line : noticeLines()) {
        if (!remarks.empty()) remarks += text::lineEnd;
        remarks.append(state.headerOpenMarker).append(line).append(state.headerCloseMarker);
    }
    return remarks;
}

std::string getDxfCopyrightText(double baseY, double x) {
    constexpr double lineHeight = 0.15;
    const auto lines = noticeLines();
    const std::string left = numbers::toText(x);
    std::string entities;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        // The last line stands two line heights above the base: with two lines and a base of 0,
        // the first gets y 0.45 and the second 0.3.
        const auto linesAboveBase = static_cast<double>(lines.size() + 1 - i);
        const std::string y = numbers::toText(baseY + linesAboveBase * lineHeight);
        const std::initializer_list<std::string_view> rows{"0",  "TEXT", "6", "HIDDEN", "10", left,   "20", y,
                                                           "40", ".1",   "1", lines[i], "7",  "ARIAL"};
        for (const auto row : rows) {
            if (!entities.empty()) entities += text::lineEnd;
            entities += row;
        }
    }
    return entities;
}

}  // namespace copyrighthandler
