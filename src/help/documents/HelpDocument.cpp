/*
 * Turns the text of an index file into pages and pages back into such a text. Reading goes through
 * the SCREENS list: a title gives a tag, the tag gives a block, and the block fills a page.
 * Writing links a copy of the pages to their neighbours, then puts a header before them. A sealed
 * document also carries a checksum over its CONTENT, which the same function computes again when
 * the text is checked.
 */
#include "help/documents/HelpDocument.h"

#include "core/records/xmiUtils.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"

#include <algorithm>
#include <unordered_map>

using ContextHelpManager::formatTitle;
using xmiUtils::makeTag;

namespace {

std::string lines(const std::vector<std::string>& each) {
    return text::join(each, text::lineEnd);
}

/// Where all markers of a text stand, read once: a document can name thousands of pages that it lacks.
class Markers {
  public:
    // A "<" replaces an opening before it, so that "a<b<c>" records "<c>" at 3 and nothing for
    // "<b". The scan runs forward, which leaves the places of a marker in rising order, as next()
    // needs for its binary search.
    explicit Markers(std::string_view text) : whole(text) {
        for (std::size_t at = text.find_first_of("<>"), opening = text.npos; at != text.npos;
             at = text.find_first_of("<>", at + 1)) {
            if (text[at] == '<')
                opening = at;
            else if (opening != text.npos)
                places[text.substr(opening, at + 1 - opening)].push_back(opening);
        }
    }

    /// As viewTag() finds it in the text from there on.
    std::string_view find(std::string_view name, std::size_t from) const {
        if (name.empty()) return {};
        const std::string opening = xmiUtils::openTag(name);
        // Both markers are sought from the same place, so a closing one that stands before the
        // opening one gives an empty result.
        const std::size_t start = next(opening, from), end = next(xmiUtils::closeTag(name), from);
        // The larger of the two is npos as soon as one marker is lacking, since npos is the
        // highest value.
        if (std::max(start, end) == whole.npos || start + opening.size() > end) return {};
        return text::trim(whole.substr(start + opening.size(), end - start - opening.size()));
    }

  private:
    std::size_t next(std::string_view marker, std::size_t from) const {
        const auto found = places.find(marker);
        if (found == places.end()) return whole.npos;
        const auto place = std::ranges::lower_bound(found->second, from);
        return place == found->second.end() ? whole.npos : *place;
    }

    // The map's keys are views into this text as well, so the text must outlive the object.
    std::string_view whole;
    std::unordered_map<std::string_view, std::vector<std::size_t>> places;
};

}  // namespace

// Titles that differ only in case, or in a blank against an underscore, share a tag: "Step 1" and
// "step_1" both give "step_1".
std::string ContextHelpManager::formatTitle(std::string_view title) {
    return text::lowerCase(text::replaceAll(title, " ", "_"));
}

HelpDocument HelpDocument::fromText(std::string_view indexText) {
    HelpDocument document;
    const Markers markers(indexText);
    std::size_t from = 0;
    for (const std::string_view title : text::split(xmiUtils::viewTag(indexText, "SCREENS"), ",")) {
        // As a rule the pages stand in their order, and each is found right behind the one before.
        std::string_view block = markers.find(formatTitle(title), from);
        // A page out of its order may stand before the place reached, so the whole text is tried
        // again.
        if (block.empty()) block = markers.find(formatTitle(title), 0);
        if (!block.empty()) {
            // The block is a view into the index text, which makes its offset a difference of
            // pointers. In "<a>one</a><b>two</b>" the block "one" ends at 6, the next ">" is at 9,
            // and the search for "<b>" goes on from there.
            const auto end = static_cast<std::size_t>(block.data() - indexText.data()) + block.size();
            from = indexText.find('>', end);
        }
        // A listed title without a block still gets a page, so that the order and number of the
        // list are kept.
        ContextHelpScreen& page = document.pages.emplace_back();
        page.toObject(block);
        if (page.title.empty()) page.title = title;
    }
    return document;
}

std::string HelpDocument::title() const {
    return pages.empty() ? std::string() : pages.front().title;
}

int HelpDocument::indexOf(std::string_view pageTitle) const {
    const auto found = std::ranges::find(pages, formatTitle(pageTitle),
                                         [](const auto& page) { return formatTitle(page.title); });
    return found == pages.end() ? -1 : static_cast<int>(found - pages.begin());
}

// A comma would split the title in the SCREENS list: "Cut, then sew" would come back as two pages.
// Angle brackets would disturb the markers made from it.
bool HelpDocument::canBeTitle(std::string_view pageTitle) {
    return !text::trim(pageTitle).empty() && pageTitle.find_first_of(",<>\r\n") == std::string_view::npos;
}

// The first page gets an empty prev and the last an empty nxt. The links are plain titles, so they
// are out of date once pages are moved or renamed.
void HelpDocument::relinkScreens() {
    for (std::size_t i = 0; i < pages.size(); ++i) {
        pages[i].prev = i > 0 ? pages[i - 1].title : std::string();
        pages[i].nxt = i + 1 < pages.size() ? pages[i + 1].title : std::string();
    }
}

std::string HelpDocument::makeIndexHeader(const Header& header) const {
    std::vector<std::string> all{makeTag(title(), "TITLE"), makeTag(header.majorContext, "MAJORCONTEXT"),
                                 makeTag(header.minorContext, "MINORCONTEXT"),
                                 makeTag(header.branding, "BRANDING"), makeTag(header.type, "TYPE")};
    if (!header.keywords.empty()) all.push_back(makeTag(header.keywords, "KEYWORDS"));
    return lines(all);
}

std::string HelpDocument::pagesText() const {
    // The links are set in a copy, so the caller's pages keep theirs.
    HelpDocument linked = *this;
    linked.relinkScreens();
    std::vector<std::string> titles, blocks;
    for (const ContextHelpScreen& page : linked.pages) {
        const std::string tag = formatTitle(page.title);
        titles.push_back(page.title);
        blocks.push_back(lines({"", xmiUtils::openTag(tag), page.toString(), xmiUtils::closeTag(tag)}));
    }
    return lines({makeTag(text::join(titles, ","), "SCREENS"), lines(blocks)});
}

std::string HelpDocument::toString(const Header& header) const {
    return lines({makeIndexHeader(header), makeTag("In-Context", "CONTEXT"), "", pagesText()});
}

std::string HelpDocument::sealed(const Header& header) const {
    const std::string content =
        makeTag(lines({makeIndexHeader(header), "", pagesText(), makeTag("LOCAL", "SOURCE")}), "CONTENT");
    return lines({content, makeTag(TelluxHandlerNew::makeTelluxChecksum(content), "CHECKSUM")});
}

std::string TelluxHandlerNew::makeTelluxChecksum(std::string_view indexText) {
    if (indexText.empty()) return {};
    // A text without CONTENT is hashed as a whole. The ending that is added belongs to the format:
    // with another one, documents sealed before would no longer match.
    const std::string_view content = xmiUtils::viewTag(indexText, "CONTENT");
    return Sha1::sha1String(std::string(content.empty() ? indexText : content) + "Morvane1").substr(0, 12);
}

bool TelluxHandlerNew::isChecksumValid(std::string_view indexText) {
    // An empty text has an empty checksum, and without the first test it would match its own
    // lacking tag.
    return !indexText.empty() && xmiUtils::viewTag(indexText, "CHECKSUM") == makeTelluxChecksum(indexText);
}
