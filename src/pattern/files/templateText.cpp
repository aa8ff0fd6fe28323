/*
 * Joins up to two native texts, segments and mirrors, into one tagged text and takes them apart
 * again. writeTemplate wraps each list in an element of its own; readTemplate hands the content of
 * each to nativeText::read and merges the two outcomes.
 */
#include "pattern/files/templateText.h"

#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "pattern/files/nativeText.h"

#include <algorithm>

namespace PatternFiler {

namespace {

using nativeText::Record;

// An element with its markers on lines of their own.
std::string block(std::string_view name, std::string_view records) {
    return xmiUtils::openTag(name)
        .append(text::lineEnd)
        .append(records)
        .append(xmiUtils::closeTag(name))
        .append(text::lineEnd);
}

}  // namespace

Template readTemplate(std::string_view fileText) {
    const auto pattern = xmiUtils::viewTag(fileText, "PATTERNDATA");
    const auto mirrors = xmiUtils::viewTag(fileText, "MIRRORDATA");
    // An element that is there but empty counts as missing.
    if (pattern.empty() && mirrors.empty()) return {nativeText::isNoPattern, {}, {}, false};
    Template guide{nativeText::wasRead, {}, {}, false};
    const auto read = [&guide](std::string_view text, std::string_view format, Record record) {
        if (text.empty()) return std::vector<Segment>();
        auto records = nativeText::read(text, format, record);
        // Failures are negative and success is 1, so the smaller value keeps a failure of either
        // part: 1 and -4 give -4. The part that could be read keeps its segments all the same.
        guide.status = std::min(guide.status, records.status);
        guide.hadTooMany = guide.hadTooMany || records.wereTooMany;
        return std::move(records.segments);
    };
    guide.segments = read(pattern, nativeText::templateFormat, Record::segment);
    guide.mirrors = read(mirrors, nativeText::mirrorFormat, Record::templateMirror);
    return guide;
}

std::string writeTemplate(std::span<const Segment> segments, std::span<const Segment> mirrors) {
    constexpr auto quotes = nativeText::Quotes::none;
    std::string text;
    // An empty list leaves no element, so two empty lists give an empty text.
    if (!segments.empty())
        text += block("PATTERNDATA", nativeText::write(segments, nativeText::templateFormat, quotes));
    if (!mirrors.empty()) {
        text += block("MIRRORDATA",
                      nativeText::write(mirrors, nativeText::mirrorFormat, quotes, Record::templateMirror));
    }
    return text;
}

}  // namespace PatternFiler
