#include "core/fileListings.h"

#include "core/fileManager.h"
#include "core/text.h"
#include "platform/encoding.h"
#include "platform/paths.h"

#include <QDir>
#include <QFileInfo>

#include <vector>

namespace fileManager {

namespace {

using Names = std::vector<std::string>;

// Names that a path or a list of paths cannot hold are left out: they would lead to some other file.
Names namesIn(std::string_view folder, QDir::Filters kind, const QStringList& patterns = {}) {
    if (folder.empty()) return {};
    Names names;
    const QDir directory(platform::realPath(folder));
    for (const QString& name :
         directory.entryList(patterns, kind | QDir::NoDotAndDotDot, QDir::Name | QDir::IgnoreCase))
        if (!name.contains(u'\\') && !name.contains(u':')) names.push_back(platform::toBytes(name));
    return names;
}

Names filesIn(std::string_view folder, std::string_view fileNameFilter) {
    Names names = namesIn(folder, QDir::Files);
    std::erase_if(names,
                  [&](const auto& name) { return !text::startsWithIgnoringCase(name, fileNameFilter); });
    return names;
}

std::string joinPaths(std::string_view folder, Names names) {
    const std::string start = addBackslash(folder);
    for (std::string& name : names)
        name.insert(0, start);
    return text::join(names, listSeparator);
}

void addSubFolders(const std::string& folder, Names& all) {
    const Names names = namesIn(folder, QDir::Dirs);
    for (const auto& name : names)
        all.push_back(folder + name);
    // A link is listed but not entered: it may lead back up.
    for (const auto& name : names) {
        const bool isLink = QFileInfo(platform::realPath(folder + name)).isSymLink();
        if (!isLink) addSubFolders(folder + name + '\\', all);
    }
}

}  // namespace

std::string getFileList(std::string_view folder, std::string_view patternFilesOnly,
                        std::string_view fileNameFilter) {
    Names names = filesIn(folder, fileNameFilter);
    if (!patternFilesOnly.empty())
        std::erase_if(names, [](const auto& name) { return text::lowerCase(getExtension(name)) != "kpf"; });
    return joinPaths(folder, std::move(names));
}

std::string getFilesByExtension(std::string_view folder, std::string_view extensions,
                                std::string_view fileNameFilter) {
    const std::string wanted = ',' + text::lowerCase(extensions) + ',';
    Names names = filesIn(folder, fileNameFilter);
    if (!extensions.empty()) {
        std::erase_if(names, [&](const auto& name) {
            const bool hasExtension = name.find('.') != std::string::npos;
            return !hasExtension ||
                   wanted.find(',' + text::lowerCase(getExtension(name)) + ',') == std::string::npos;
        });
    }
    return text::lowerCase(joinPaths(folder, std::move(names)));
}

std::string getSubFolders(std::string_view folder) {
    return joinPaths(folder, namesIn(folder, QDir::Dirs));
}

std::string getAllSubFolders(std::string_view folder) {
    Names all;
    addSubFolders(addBackslash(folder), all);
    return text::join(all, listSeparator);
}

std::string listDirectory(std::string_view pattern, bool wantFolders, int& count) {
    // "*.*" stands for every name, also for one without a dot.
    const std::string name = getFileName(pattern) == "*.*" ? "*" : getFileName(pattern);
    const Names names =
        namesIn(getFolder(pattern), wantFolders ? QDir::Dirs : QDir::Files, {platform::toCharacters(name)});
    std::string result;
    for (const auto& found : names)
        result.append(found).append(listSeparator);
    count += static_cast<int>(names.size());
    return result;
}

std::string getDriveList() {
    auto drives = platform::drives();
    while (!drives.empty() && !drives.back().isReady)
        drives.pop_back();
    Names entries;
    for (const auto& drive : drives) {
        // A comma would end the entry.
        const std::string label = text::replaceAll(drive.label, ",", " ");
        entries.push_back(drive.isReady ? drive.path + " (" + label + ')' : drive.path);
    }
    return text::join(entries, ",");
}

}  // namespace fileManager
