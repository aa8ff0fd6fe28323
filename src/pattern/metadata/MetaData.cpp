/*
 * Keeps small texts about each pattern in files of their own, in a folder below META that is
 * derived from the pattern's path. An enabled flag, loaded from its file by the GET command, gates
 * saving, reading and checking. metaDataCRCcheck ties the texts to the pattern's content and drops
 * them once that has changed.
 */
#include "pattern/metadata/MetaData.h"

#include "core/asking/messageBox.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <optional>

namespace MetaData {

namespace {

std::string rootFolder() {
    return platform::installFolder() + "META";
}

std::string enableFile() {
    return platform::installFolder() + R"(supt\auxfiles\metaDataEnable.txt)";
}

void saveEnabled(std::string_view value) {
    fileManager::writeTextFile(enableFile(), xmiUtils::makeTag(value, "METAENABLE"));
}

// Mirrors the patterns folder below the root. Nothing for a path that names no file.
std::optional<std::string> metaFolder(std::string_view patternPath) {
    if (patternPath.empty()) return {};
    // The extension goes, so files that differ in nothing else share one folder.
    const std::string pattern =
        fileManager::stripExtension(platform::programPath(platform::realPath(patternPath)));
    if (pattern.ends_with('\\')) return {};
    const std::string patterns = text::lowerCase(platform::installFolder()) + R"(patterns\)";
    if (pattern.starts_with(patterns)) {
        // For instance, patterns\flowers\rose.hqf gets META\flowers\rose.
        auto folder = platform::confinedPath(rootFolder(), pattern.substr(patterns.size()));
        if (folder) return folder;
    }
    // A file from elsewhere, or with a name that no folder can bear.
    return platform::confinedPath(rootFolder(), R"(elsewhere\)" + Sha1::sha1String(pattern));
}

std::string itemFile(const std::string& folder, std::string_view key) {
    return folder + '\\' + std::string(key) + ".txt";
}

}  // namespace

void metaDataEnable(std::string_view command, std::string_view value) {
    if (command == "GET") {
        const std::string stored = xmiUtils::getTag(fileManager::readTextFile(enableFile()), "METAENABLE");
        // Writes the default down when no setting is stored yet.
        if (stored.empty()) saveEnabled("0");
        state.metaDataEnabled = numbers::toInt(stored) != 0;
    }
    if (command != "SET") return;
    state.metaDataEnabled = numbers::toInt(value) != 0;
    saveEnabled(value);
    // Only switching off leads to the question, and a yes deletes the data of all patterns, not of
    // one.
    if (state.metaDataEnabled) return;
    const std::string answer =
        TsUtilities::tsMessageBox("", "Do you want to delete all the pattern's meta data?", "Yes,No");
    if (answer == "Yes") fileManager::deleteFolder(rootFolder(), true);
}

void saveMeta(std::string_view patternPath, std::string_view key, std::string_view value) {
    if (!state.metaDataEnabled) return;
    const auto folder = metaFolder(patternPath);
    if (!folder) return;
    fileManager::createFolder(*folder);
    fileManager::writeTextFile(itemFile(*folder, key), xmiUtils::makeTag(value, "DATA"));
}

std::string getMeta(std::string_view patternPath, std::string_view key) {
    // While switched off, stored data stays on the disk but reads as empty.
    if (!state.metaDataEnabled) return {};
    const auto folder = metaFolder(patternPath);
    if (!folder) return {};
    return xmiUtils::getTag(fileManager::readTextFile(itemFile(*folder, key)), "DATA");
}

// Compares a digest of the content with the one stored under CRC. A pattern without a stored
// digest counts as changed, so items saved before its first check are lost.
void metaDataCRCcheck(std::string_view patternPath) {
    if (!state.metaDataEnabled) return;
    const std::string digest = Sha1::sha1String(fileManager::readTextFile(patternPath));
    // Of a missing pattern nothing may be known, not even that.
    if (!digest.empty() && digest == getMeta(patternPath, "CRC")) return;
    deleteMetaData(patternPath);
    // Must follow the deletion, which removes the CRC item as well.
    if (!digest.empty()) saveMeta(patternPath, "CRC", digest);
}

// Works while meta data is switched off, too. For patterns\rose.hqf it empties META\rose but
// leaves META\rose\leaf, which belongs to patterns\rose\leaf.hqf.
void deleteMetaData(std::string_view patternPath) {
    const auto folder = metaFolder(patternPath);
    if (!folder) return;
    // The folders in it belong to the patterns of a folder with the same name.
    for (const std::string& item : fileManager::getFolderContents(*folder).files)
        fileManager::deleteFile(*folder + '\\' + item, true);
}

}  // namespace MetaData
