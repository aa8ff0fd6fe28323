// Which help documents there are: those on this machine, and those that the update site publishes. The
// lists are made when they are first asked for, so that the start has no work with them.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace TelluxHandlerNew {

struct Listed {
    std::string name, type, keywords;
    std::string majorContext;  // the screen that a local document is about
};

struct State {
    bool hasLists = false;
    bool hasToldOfOffline = false;
    std::string masterIndex;  // of the update site, as it was fetched last
    std::vector<Listed> displayedDocs, hiddenDocs;
};
inline State state;

/// "LOCAL", "CACHE", "ACTIVEDOC", "CACHETMP" or the address "ONLINEDOC". Empty for a name that can be no
/// document's.
std::string getFolderpath(std::string_view key, std::string_view name = {});

/// The small picture by which the browser shows a document.
std::string listThumbnail(std::string_view name);

/// Makes the lists anew from what is on the disk.
void makeIDocLists();

/// Fetches the site's list and its thumbnails while the program goes on.
void loadMasterIndex(const std::function<void()>& whenDone = {});

/// Once a run: says that there are more documents online, if there is a site and it was never reached.
void tellIfNeverOnline();

/// Of a type, or "ALL" with the hidden ones; whose keywords have all the words of a search.
std::vector<Listed> filterDisplayed(std::string_view type, std::string_view searchText = {});
bool isDocTypePresent(std::string_view type);
bool isWizardAvailable(std::string_view name);

/// Whether the site lists the document with another checksum than its cached copy has.
bool isOutdated(std::string_view name);

/// Puts a document into the active document's folder, from the cache, from this machine or from the site.
/// Says itself why it cannot.
bool loadIDOC(const std::string& name);

/// The values of the elements "0", "1" and so on, up to the first that is missing or empty.
std::vector<std::string_view> numberedEntries(std::string_view text);

/// Whether each word of the search stands in the text, in any case.
bool hasAllWords(std::string_view text, std::string_view searchText);

}  // namespace TelluxHandlerNew
