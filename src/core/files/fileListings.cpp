/*
 * Reads one folder at a time from the disk and turns the names in it into the text lists that
 * callers take. getFolderContents sorts the entries into folders, files and those left out; the
 * list functions filter its bare names, and joinPaths or addSubFolders puts the folder in front.
 * listDirectory leaves the names bare, and the drives come from the platform layer instead.
 * Nothing is kept between calls, so each one shows the disk as it is then.
 */
#include "core/files/fileListings.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/encoding.h"
#include "platform/paths.h"

#include <QFileInfo>
#include <QRegularExpression>

#include <algorithm>
#include <filesystem>
#include <system_error>
#include <utility>

namespace fileManager {

namespace {

using Names = std::vector<std::string>;

// Not those that a path or a list of paths cannot hold, nor those in another encoding, which old archives
// leave: they would lead to some other file.
bool canBeListed(std::string_view name) {
    // A colon could be taken for part of the "::" between two paths, a backslash for a step into a
    // folder.
    return name.find_first_of("\\:") == std::string_view::npos &&
           platform::toBytes(platform::toCharacters(name)) == name;
}

// Pairs compare by the lower-case key first and by the name itself second, so "b", "a", "A" come
// out as "A", "a", "b", whatever order the disk gave.
void sortIgnoringCase(Names& names) {
    std::vector<std::pair<std::string, std::string>> keyed;
    keyed.reserve(names.size());
    for (std::string& name : names)
        keyed.emplace_back(text::lowerCase(name), std::move(name));
    std::sort(keyed.begin(), keyed.end());
    std::transform(keyed.begin(), keyed.end(), names.begin(),
                   [](auto& pair) { return std::move(pair.second); });
}

Names filesIn(std::string_view folder, std::string_view fileNameFilter) {
    Names names = getFolderContents(folder).files;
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

// `folder` must end with a backslash, for the names are put straight behind it. The first loop
// lists all children before the second goes deeper: with A and B in the folder and X in A, the
// order is A, B, A\X.
void addSubFolders(const std::string& folder, Names& all) {
    const Names names = getFolderContents(folder).folders;
    for (const auto& name : names)
        all.push_back(folder + name);
    // A link is listed but not entered: it may lead back up.
    for (const auto& name : names) {
        const bool isLink = QFileInfo(platform::realPath(folder + name)).isSymLink();
        if (!isLink) addSubFolders(folder + name + '\\', all);
    }
}

}  // namespace

FolderContents getFolderContents(std::string_view folder) {
    FolderContents contents;
    if (folder.empty()) return contents;
    // What cannot be read is not there.
    std::error_code unreadable;
    const QFileInfo directory(platform::realPath(folder));
    const std::filesystem::directory_iterator entries(directory.filesystemFilePath(), unreadable);
    // With an error code the iterator does not throw: a folder that cannot be opened gives no
    // entries, and a failure on the way ends the loop with the names found so far.
    for (auto entry = begin(entries); entry != end(entries); entry.increment(unreadable)) {
        const auto characters = entry->path().filename().u8string();
        std::string name(characters.begin(), characters.end());
        if (name.starts_with('.')) continue;  // hidden
        if (!canBeListed(name)) {
            contents.leftOut.push_back(platform::toBytes(platform::toCharacters(name)));
            continue;
        }
        std::error_code gone;
        // Both tests follow links, so a link to a folder counts as a folder. An entry that has
        // vanished meanwhile fails both and lands in no list.
        if (entry->is_directory(gone)) {
            contents.folders.push_back(std::move(name));
        } else if (entry->is_regular_file(gone)) {
            contents.files.push_back(std::move(name));
        }
    }
    sortIgnoringCase(contents.folders);
    sortIgnoringCase(contents.files);
    sortIgnoringCase(contents.leftOut);
    return contents;
}

std::string getFileList(std::string_view folder, std::string_view patternFilesOnly,
                        std::string_view fileNameFilter) {
    Names names = filesIn(folder, fileNameFilter);
    if (!patternFilesOnly.empty())
        std::erase_if(names, [](const auto& name) { return text::lowerCase(getExtension(name)) != "kpf"; });
    return joinPaths(folder, std::move(names));
}

std::string getFilesByExtension(std::string_view folder, std::string_view extensions,
                                std::string_view fileNameFilter) {
    // The commas at both ends make only whole extensions match: "kpf,qlt" becomes ",kpf,qlt,", in
    // which ",kp," is not found.
    const std::string wanted = ',' + text::lowerCase(extensions) + ',';
    Names names = filesIn(folder, fileNameFilter);
    if (!extensions.empty()) {
        std::erase_if(names, [&](const auto& name) {
            // Without a dot the search would be for ",,", which a list with an empty item
            // contains.
            const bool hasExtension = name.find('.') != std::string::npos;
            return !hasExtension ||
                   wanted.find(',' + text::lowerCase(getExtension(name)) + ',') == std::string::npos;
        });
    }
    return text::lowerCase(joinPaths(folder, std::move(names)));
}

std::string getSubFolders(std::string_view folder) {
    return joinPaths(folder, getFolderContents(folder).folders);
}

std::string getAllSubFolders(std::string_view folder) {
    Names all;
    addSubFolders(addBackslash(folder), all);
    return text::join(all, listSeparator);
}

std::string listDirectory(std::string_view pattern, bool wantFolders, int& count) {
    // "*.*" stands for every name, also for one without a dot.
    const std::string wildcard = getFileName(pattern);
    const bool wantAll = wildcard == "*.*";
    const auto wanted =
        QRegularExpression::fromWildcard(platform::toCharacters(wildcard), Qt::CaseInsensitive);
    // The pattern needs its folder: without a backslash getFolder gives back the whole pattern.
    const FolderContents contents = getFolderContents(getFolder(pattern));
    std::string result;
    for (const auto& name : wantFolders ? contents.folders : contents.files) {
        if (!wantAll && !wanted.match(platform::toCharacters(name)).hasMatch()) continue;
        result.append(name).append(listSeparator);
        ++count;
    }
    return result;
}

std::string getDriveList() {
    auto drives = platform::drives();
    // Only drives at the end go. With C and E ready but D and F not, D stays as a bare path and F
    // is dropped.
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
