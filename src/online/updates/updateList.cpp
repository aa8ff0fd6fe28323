/*
 * Reads the updates listed for the program's brand, compares their versions with the installed one
 * and asks before a download. readEntries takes the brand's part of the master list and keeps each
 * entry as its raw text, which the getters of Entry cut up anew at each call. makeMasterList goes
 * the other way and wraps one entry under the brand. confirmUpdateVersion turns the result of
 * compareVersions into the questions to ask.
 */
#include "online/updates/updateList.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/program/versionHistory.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

namespace SoftwareUpdates {

namespace {

// A piece that isn't there comes back empty, so a short entry such as "Spring update" has an empty
// file and is not to be run.
std::string piece(std::string_view text, std::string_view separator, std::size_t index) {
    const auto pieces = text::split(text, separator);
    return std::string(index < pieces.size() ? text::trim(pieces[index]) : "");
}

std::string getBrandNameForUpdates() {
    return KeyUtils::removeBlanks(KeyUtils::getBrandAlias());
}

std::string doubtAbout(Comparison comparison) {
    if (comparison == Comparison::older || comparison == Comparison::same)
        return std::string("The update file version number is ") +
               (comparison == Comparison::older ? "OLDER than" : "THE SAME AS") +
               "\r\nthe version you are currently running.";
    const std::string phone = Defines::getSysLink("SUPPORTPHONE");
    return std::string("There seems to be an issue with the ") +
           (comparison == Comparison::currentError ? "current" : "update file") +
           "\r\nversion number, so we cannot verify you will\r\nbe updating to a newer version of software." +
           (phone.empty() ? "" : "\r\n\r\nYou may need to call Technical Support at:\r\n" + phone);
}

}  // namespace

bool isBareName(std::string_view name) {
    // Refuses ".." anywhere, so a name like "a..b.exe" fails too; the colon rules out drive
    // letters.
    return !name.empty() && name != "." && name.find_first_of("\\/:") == std::string_view::npos &&
           name.find("..") == std::string_view::npos;
}

std::string Entry::name() const {
    return piece(text, ",", 0);
}

std::string Entry::file() const {
    return piece(text, ",", 1);
}

std::string Entry::fileName() const {
    return fileManager::getUrlFileName(file());
}

std::string Entry::version() const {
    // The split covers the folder as well, so no "_" may come before the one in front of the
    // version. "setup/Mv_6.2.1.exe" gives "6.2.1.exe", with the extension still on it.
    return piece(file(), "_", 1);
}

bool Entry::isToBeRun() const {
    return piece(text, ",", 2) == "RESTART";
}

std::vector<Entry> readEntries(std::string_view masterList) {
    const std::string brand = getBrandNameForUpdates();
    const std::string own = brand.empty() ? "" : xmiUtils::getTag(masterList, brand);
    std::vector<Entry> entries;
    constexpr int mostEntries = 100'000;
    for (const std::string_view item : xmiUtils::getItems(own, mostEntries)) {
        // The first empty item ends the list; whatever follows it is not read.
        if (item.empty()) break;
        const Entry entry{std::string(item)};
        if (isBareName(entry.fileName())) entries.push_back(entry);
    }
    return entries;
}

std::string makeMasterList(const Entry& entry) {
    return modDraw::wrapTag(modDraw::wrapTag(entry.text, "0", "inline"), getBrandNameForUpdates(),
                            "multiline");
}

float versionNumber(std::string_view text) {
    // For "6.2.1" the point is at 1 and decimals is 2, so "6." and "21" make 6.21. Without a
    // point, npos + 1 wraps round to 0: the first part is empty and the whole text is taken as it
    // is.
    const std::size_t decimals = text.find('.') + 1;
    const std::string number =
        std::string(text.substr(0, decimals)) + text::replaceAll(text.substr(decimals), ".", "");
    return numbers::roundTo(numbers::toFloat(number), 4);
}

Comparison compareVersions(std::string_view installed, std::string_view selected) {
    constexpr float firstVersion = 3;
    const float current = versionNumber(installed);
    const float offered = versionNumber(selected);
    // A number below 3 counts as an error, not as an old version. The installed one is tested
    // first, so currentError wins if both are too low.
    if (current < firstVersion) return Comparison::currentError;
    if (offered < firstVersion) return Comparison::selectedError;
    if (offered == current) return Comparison::same;
    return offered > current ? Comparison::newer : Comparison::older;
}

bool confirmUpdateVersion(const Entry& entry) {
    const auto ask = [](const std::string& question) {
        return TsUtilities::tsMessageBox("", question, "Yes,No") == "Yes";
    };
    const Comparison comparison =
        compareVersions(Utils::getVersionHistory("SINGLE", "VERSION"), entry.version());
    if (comparison == Comparison::newer) return ask("Are you ready to proceed with the download?");
    // The second question comes only after a Yes to the first; a No to either one gives false.
    return ask(doubtAbout(comparison) +
               "\r\n\r\nDo you wish to proceed with the download, anyway?\r\n(NO is recommended!)") &&
           ask("Are you sure?");
}

}  // namespace SoftwareUpdates
