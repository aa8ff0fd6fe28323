#include "help/browser/browserEntries.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "help/browser/Telluxproperties.h"
#include "help/documents/HelpDocument.h"
#include "help/documents/helpFolders.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/ContextHelpManager.h"
#include "platform/paths.h"
#include "ui/pictureFile.h"

#include <algorithm>

namespace browserEntries {

using HelpManager::Type;
using Entries = std::vector<BrowserEntry>;

namespace {

std::string orNoImage(const std::string& picture) {
    if (!picture.empty() && fileManager::fileExists(picture)) return picture;
    const QString standIn = pictureFile(ContextHelpManager::TelluxPath(R"(defaults\noimage)"));
    return standIn.isEmpty() ? std::string() : platform::programPath(standIn);
}

Entries documents(std::string_view type, std::string_view searchText) {
    Entries entries;
    for (const auto& listed : TelluxHandlerNew::filterDisplayed(type, searchText))
        entries.push_back({listed.name, listed.name, orNoImage(TelluxHandlerNew::listThumbnail(listed.name)),
                           listed.majorContext});
    return entries;
}

void addOnline(Entries& entries, Type type, std::string_view searchText = {}) {
    constexpr std::pair<const char*, const char*> endings[] = {
        {" pdh", " (PDF)"}, {" pdt", " (PDF)"}, {" vid", " (Video)"}, {"", ""}};
    const auto& [ending, inWords] = endings[static_cast<int>(type)];
    for (const HelpManager::Entry& entry : HelpManager::makeFilteredList(type, searchText))
        entries.push_back({entry.title + ending,
                           entry.title + inWords,
                           orNoImage(HelpManager::getImagePath(entry)),
                           {},
                           entry});
}

bool passesFilter(const BrowserEntry& entry) {
    using Telluxproperties::Filter;
    const Filter filter = Telluxproperties::state.filterMode;
    if (filter == Filter::all || (entry.online && entry.online->type == Type::videos)) return true;
    return (filter == Filter::pdf) == (entry.online && entry.online->type != Type::designers);
}

Entries filteredAndSorted(Entries entries) {
    std::erase_if(entries, std::not_fn(passesFilter));
    std::ranges::stable_sort(entries, {},
                             [](const BrowserEntry& entry) { return text::lowerCase(entry.name); });
    return entries;
}

}  // namespace

Entries ofCategory(std::string_view category) {
    Entries entries;
    if (category != "videos" && category != "designers") entries = documents(category, {});
    if (category == "help") addOnline(entries, Type::help);
    if (category == "tutorial") addOnline(entries, Type::tutorials);
    if (category == "videos") addOnline(entries, Type::videos);
    if (category == "designers") addOnline(entries, Type::designers);
    return filteredAndSorted(std::move(entries));
}

Entries matching(std::string_view searchText) {
    Entries entries = documents("ALL", searchText);
    for (const Type type : {Type::help, Type::tutorials, Type::videos})
        addOnline(entries, type, searchText);
    return filteredAndSorted(std::move(entries));
}

Entries pagesOf(const HelpDocument& document) {
    Entries entries;
    for (const ContextHelpScreen& page : document.pages) {
        entries.push_back({.name = page.title,
                           .caption = page.title,
                           .picture = orNoImage(page.pictureIn(ContextHelpManager::contextHelpFolder())),
                           .page = static_cast<int>(entries.size()),
                           .leadsElsewhere = page.url == "QUICKDIRECT"});
    }
    return entries;
}

}  // namespace browserEntries
