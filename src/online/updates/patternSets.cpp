#include "online/updates/patternSets.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/sysLinks.h"
#include "core/text/text.h"
#include "online/updates/updateList.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/templateText.h"
#include "pattern/files/Thumbs.h"
#include "platform/files.h"
#include "platform/http.h"
#include "platform/webAddress.h"

namespace patternSets {

namespace {

using SoftwareUpdates::isBareName;

struct Collection {
    std::string prefix, onServer, onMachine;
};
const Collection collections[] = {{"p_", "pellum", "Pellum Patterns"}, {"z_", "zircal", "Zircal Patterns"}};

const Collection& collectionOf(const std::string& setName) {
    return collections[setName.starts_with(collections[1].prefix) ? 1 : 0];
}

std::string folderOf(const std::string& setName) {
    return Defines::installed(R"(Patterns\)") + collectionOf(setName).onMachine + '\\' + setName + '\\';
}

platform::HttpAnswer fetch(const Collection& collection, const std::string& path,
                           const platform::TransferProgress& progress = {}) {
    return platform::httpGet({Defines::getSysLink("PATTERNFILES") + collection.onServer + '/' + path},
                             progress);
}

struct File {
    std::string name, bytes;

    /// Some servers send their apology with the status of a success.
    bool isWhatItSays() const {
        return !text::equalIgnoringCase(fileManager::getExtension(name), "kpf") ||
               nativeText::read(bytes, nativeText::patternFormat).status == nativeText::wasRead ||
               PatternFiler::readTemplate(bytes).status == nativeText::wasRead;
    }
};

bool keep(const std::vector<File>& files, const std::string& folder, const SetStatus& setStatus) {
    if (!fileManager::createFolder(folder)) return false;
    for (const auto& [name, bytes] : files) {
        if (!platform::writeFile(folder + name, bytes)) return false;
        setStatus(name, "Creating thumbnail..");
        Thumbs::makeThumbnail(folder + name);
    }
    return true;
}

}  // namespace

std::optional<std::vector<std::string>> loadSetLists() {
    std::optional<std::vector<std::string>> names;
    for (const Collection& collection : collections) {
        const platform::HttpAnswer list = fetch(collection, collection.onServer + "setlist.txt");
        constexpr int noSuchCollection = 404;
        if (list.status == noSuchCollection) continue;
        if (!list.isOk() || xmiUtils::viewTag(list.body, "iCOUNT").empty()) return {};
        if (!names) names.emplace();
        // No more than the text can hold, whatever it says.
        const auto count = std::min<std::ptrdiff_t>(xmiUtils::getCount(list.body), std::ssize(list.body) / 8);
        for (int i = 0; i < count; ++i) {
            const std::string name = xmiUtils::getTag(list.body, i);
            if (name.starts_with(collection.prefix) && isBareName(name)) names->push_back(name);
        }
    }
    return names;
}

bool isPresent(const std::string& setName) {
    return fileManager::folderExists(folderOf(setName));
}

bool downloadSet(const std::string& setName, const SetStatus& setStatus) {
    const Collection& collection = collectionOf(setName);
    const std::string folder = platform::nameInAddress(setName) + '/';
    const auto fetchShown = [&](const std::string& file, std::string_view name) {
        return fetch(collection, folder + file,
                     [&](long long, long long) { return setStatus(name, "Downloading.."); });
    };
    const platform::HttpAnswer list = fetchShown("patternlist.txt", "");
    if (!list.isOk()) return false;
    const std::string names = xmiUtils::getTag(list.body, "LIST");
    std::vector<File> files;
    for (const std::string_view listed : text::split(names, ",")) {
        const std::string name(text::trim(listed));
        if (name.empty()) continue;
        if (!isBareName(name) || !setStatus(name, "Downloading..")) return false;
        platform::HttpAnswer pattern = fetchShown(platform::nameInAddress(name), name);
        if (!pattern.isOk()) return false;
        files.push_back({name, std::move(pattern.body)});
        if (!files.back().isWhatItSays()) return false;
    }
    if (files.empty()) return false;  // an error page in the list's place
    const bool wasPresent = isPresent(setName);
    if (keep(files, folderOf(setName), setStatus)) return true;
    if (!wasPresent) fileManager::deleteFolder(folderOf(setName));
    return false;
}

}  // namespace patternSets
