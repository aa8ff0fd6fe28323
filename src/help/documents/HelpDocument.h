// A help document: its pages in their order, and the index file that holds them.
#pragma once

#include "help/documents/ContextHelpScreen.h"

#include <vector>

namespace ContextHelpManager {

/// The tag of a page in its document: "Getting Started" gives "getting_started".
std::string formatTitle(std::string_view title);

}  // namespace ContextHelpManager

struct HelpDocument {
    std::vector<ContextHelpScreen> pages;

    static HelpDocument fromText(std::string_view indexText);

    /// That of the first page.
    std::string title() const;

    /// Titles with the same tag name the same page. -1 when there is none.
    int indexOf(std::string_view pageTitle) const;

    /// Whether a page could be found again under this title, if no other has it.
    static bool canBeTitle(std::string_view pageTitle);

    /// Has every page name its neighbours.
    void relinkScreens();

    struct Header {
        std::string majorContext, minorContext, branding, type = "TIP", keywords = {};
    };
    std::string makeIndexHeader(const Header& header) const;

    /// The list of the titles and all pages, each naming its neighbours.
    std::string pagesText() const;

    /// The index file of the working copy.
    std::string toString(const Header& header) const;

    /// The index file of a local document, with its checksum.
    std::string sealed(const Header& header) const;
};

namespace TelluxHandlerNew {

/// Twelve digits for the CONTENT of an index file. They show damage, not who wrote it.
std::string makeTelluxChecksum(std::string_view indexText);
bool isChecksumValid(std::string_view indexText);

}  // namespace TelluxHandlerNew
