/*
 * Holds a document as one text and rebuilds it whenever an element is stored. The rebuild scans
 * the top-level names, sorts them and writes out each element with its numbered items, so text
 * outside these is dropped. Loading takes the text as it comes; the layout is made only by
 * reFormatDoc, which appendScript calls itself.
 */
#include "core/records/MachineParmDoc.h"

#include "core/records/listHelpers.h"
#include "core/records/StringBuilder.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"

namespace {

// An element's numbered items end with the first that is missing or empty.
void addItems(StringBuilder& lines, std::string_view value) {
    // The shortest item takes seven characters, so the length of the value limits how many there
    // can be: 20 characters hold two at most.
    const auto most = static_cast<int>(value.size() / std::string_view("<0></0>").size());
    int index = 0;
    for (const auto item : xmiUtils::getItems(value, most)) {
        if (item.empty()) return;
        lines.add("  " + xmiUtils::makeTag(item, index++));
    }
}

}  // namespace

void MachineParmDoc::loadXdoc(std::string_view text) {
    document = text;
}

const std::string& MachineParmDoc::getXdoc() const {
    return document;
}

std::string MachineParmDoc::getChildren(std::string_view parent) const {
    auto scanned = xmiUtils::viewTag(document, parent);
    // A parent that is missing or has an empty value also leads to the names of the whole
    // document.
    if (scanned.empty()) scanned = document;
    StringBuilder names;
    std::size_t position = 0;
    for (auto name = getNextTag(scanned, position); !name.empty(); name = getNextTag(scanned, position))
        names.add(name);
    return names.getString(",");
}

std::string MachineParmDoc::getNextTag(std::string_view text, std::size_t& position) {
    const auto opening = text.find('<', position);
    if (opening == std::string_view::npos) return {};
    const auto end = text.find('>', opening);
    if (end == std::string_view::npos) return {};
    std::string name(text.substr(opening + 1, end - opening - 1));
    // Only ever forwards, so that a scan ends on any text: an element that is never closed is stepped into.
    const auto closingTag = xmiUtils::closeTag(name);
    const auto closing = text.find(closingTag, end);
    // Jumping behind the closing tag skips nested elements. In "<A><0>x</0></A><B></B>" the first
    // call returns "A" and moves to 15, where "B" opens.
    position = closing == std::string_view::npos ? end + 1 : closing + closingTag.size();
    return name;
}

std::string MachineParmDoc::sortChildren() const {
    return Utils::sortList(getChildren(), ",");
}

void MachineParmDoc::reFormatDoc() {
    StringBuilder lines;
    const auto names = sortChildren();
    text::forEachPiece(names, ",", [&](std::string_view name) {
        lines.add(xmiUtils::openTag(name));
        addItems(lines, xmiUtils::viewTag(document, name));
        lines.add(xmiUtils::closeTag(name));
        lines.add("");
    });
    // Replaced only at the end, because the values read above are views into the old text.
    document = lines.getString(text::lineEnd);
}

void MachineParmDoc::appendScript(std::string_view value, std::string_view name) {
    // The old element goes first, so that the name stands once. The value has to be made of
    // numbered items, as the layout keeps nothing else.
    document = xmiUtils::removeTag(document, name) + xmiUtils::makeTag(value, name);
    reFormatDoc();
}
