// What the browser offers: documents, the entries of the online help, or the pages of a document.
#pragma once

#include "help/browser/HelpManager.h"

#include <optional>

struct HelpDocument;

struct BrowserEntry {
    std::string name;  // a document's, or an online entry's with its ending: "Guide pdh"
    std::string caption, picture;
    std::string majorContext = {};
    std::optional<HelpManager::Entry> online = {};
    int page = -1;
    bool leadsElsewhere = false;  // a page that stands for another document
};

namespace browserEntries {

// These two are filtered as the browser is set, and sorted.

/// "help", "tutorial", "project", "videos" or "designers".
std::vector<BrowserEntry> ofCategory(std::string_view category);
std::vector<BrowserEntry> matching(std::string_view searchText);

std::vector<BrowserEntry> pagesOf(const HelpDocument& document);

}  // namespace browserEntries
