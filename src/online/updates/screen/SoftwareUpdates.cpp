#include "online/updates/screen/SoftwareUpdates.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/programEnd.h"
#include "core/program/sysLinks.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "online/updates/frmFileDownload.h"
#include "online/updates/screen/frmBusy.h"
#include "online/updates/setupSignature.h"
#include "online/updates/updateList.h"
#include "platform/files.h"
#include "platform/http.h"
#include "platform/processes.h"
#include "ui/launchers.h"

#include <QFileInfo>

#include <algorithm>

namespace SoftwareUpdates {

namespace {

using setupSignature::signatureOf;
using setupSignature::Verdict;

constexpr const char* stickList = "UpdateMaster.txt";

// No site and no stick has to be what it says: nothing is taken that is larger than it can sensibly be.
constexpr long long longestList = 1'000'000, largestSetup = 1'000'000'000;

void tell(const std::string& message) {
    TsUtilities::tsMessageBox("", message, "OK");
}

std::string getUpdateSite() {
    return Defines::getSysLink("UPDATESITE");
}

std::string updatesFolder() {
    return Defines::installed(R"(Updates\)");
}

/// Where a file waits until it has been checked. It is empty.
std::string makeArrivalFolder() {
    std::string folder = updatesFolder() + R"(arriving\)";
    fileManager::deleteFolder(folder);
    fileManager::createFolder(folder);
    return folder;
}

/// The index of the item chosen.
std::optional<std::size_t> choose(const std::vector<std::string>& items, std::string_view title) {
    const auto chosen = std::ranges::find(items, Utils::showChoiceDialog(text::join(items, ","), title));
    if (chosen == items.end()) return {};
    return chosen - items.begin();
}

std::optional<Entry> selectUpdate(std::string_view masterList) {
    const std::vector<Entry> entries = readEntries(masterList);
    if (entries.empty()) {
        tell("There is nothing to update.");
        return {};
    }
    std::vector<std::string> items;
    items.reserve(entries.size());
    for (const Entry& entry : entries)
        items.push_back(numbers::toText(std::ssize(items) + 1) + ". " + entry.name() +
                        " - Version: " + entry.version());
    const auto chosen = choose(items, "Select to begin updating..");
    if (!chosen || !confirmUpdateVersion(entries[*chosen])) return {};
    return entries[*chosen];
}

std::optional<Entry> selectUpdateOnline() {
    if (getUpdateSite().empty()) {
        tell("No update site is set up for this installation.");
        return {};
    }
    const platform::HttpAnswer list =
        platform::httpGet({.url = getUpdateSite() + "UpdateMaster_02.txt", .mostBytes = longestList});
    if (list.isOk()) return selectUpdate(list.body);
    tell("File failed to download successfully.");
    return {};
}

/// With its signature, if the site has one. Empty when the file has not come, which the user has been told.
std::string download(const Entry& entry) {
    const std::string address = getUpdateSite() + entry.file();
    std::string path = makeArrivalFolder() + entry.fileName();
    if (!frmFileDownload::fetch(address, path)) return {};
    platform::download({.url = signatureOf(address), .mostBytes = setupSignature::length}, signatureOf(path));
    return path;
}

void refuse(Verdict verdict) {
    if (verdict == Verdict::noKey)
        return tell(
            "This update cannot be checked, so it is not started.\r\nThe publisher's key is missing:\r\n" +
            setupSignature::publicKeyFile());
    tell(verdict == Verdict::notSigned
             ? "This update is not signed by the publisher, so it is not used."
             : "This update is damaged, or it is not the publisher's, so it is not used.");
}

/// It is our own copy that is checked and started: a stick could be exchanged in between.
void startSetup(const std::string& arrived) {
    const std::string setup = updatesFolder() + fileManager::getFileName(arrived);
    if (const Verdict verdict = setupSignature::check(arrived); verdict != Verdict::genuine)
        refuse(verdict);
    else if (platform::moveFile(arrived, setup) &&
             platform::startProgram(setup, {}, platform::Window::minimised))
        programEnd::state.shutDownRequested = true;
    else
        tell("The setup application failed to launch");
    fileManager::deleteFolder(fileManager::getFolder(arrived));
}

/// Its folder for updates; empty when none was chosen.
std::string selectMemoryStick() {
    if (TsUtilities::tsMessageBox("", "Ensure your memory stick is plugged into the computer.",
                                  "OK,Cancel") != "OK")
        return {};
    const std::vector<platform::Place> drives = state.drives();
    std::vector<std::string> names;
    names.reserve(drives.size());
    for (const platform::Place& drive : drives)
        names.push_back(drive.name);
    const auto chosen = choose(names, "Select the memory stick.");
    if (!chosen) return {};
    std::string folder = drives[*chosen].folder + R"(updates\)";
    if (fileManager::createFolder(folder)) return folder;
    tell("Unable to access your memory stick\r\nDid you select the correct one?");
    return {};
}

/// What is on a stick under the name of a file can also be a pipe or a device.
bool isMissingOrSound(const std::string& path, long long mostBytes) {
    const QFileInfo file(platform::realPath(path));
    return !file.exists() || (file.isFile() && file.size() <= mostBytes);
}

void tellUnreadable() {
    TsUtilities::tsMessageBox("File Reading Error", "The download files could not be accessed", "OK");
}

}  // namespace

void chooseUpdateSource() {
    constexpr void (*ways[])() = {updateOnline, copyUpdatesToStick, updateFromStick};
    const auto way = choose({"Update now from on-line files.", "Copy updates to a memory stick.",
                             "Update now from a memory stick."},
                            "What would you like to do?");
    if (way) ways[*way]();
}

void updateOnline() {
    const auto entry = selectUpdateOnline();
    const std::string arrived = entry ? download(*entry) : "";
    if (arrived.empty()) return;
    if (entry->isToBeRun()) return startSetup(arrived);
    if (!platform::moveFile(arrived, updatesFolder() + entry->fileName()))
        tell("File failed to download successfully.");
}

void copyUpdatesToStick() {
    const auto entry = selectUpdateOnline();
    const std::string arrived = entry ? download(*entry) : "";
    if (arrived.empty()) return;
    if (!text::equalIgnoringCase(fileManager::getExtension(arrived), "exe"))
        return tell("There are no files to copy to the memory stick.");
    // The key is needed where the update is started, and that is another computer.
    const Verdict verdict =
        fileManager::fileExists(signatureOf(arrived)) ? setupSignature::check(arrived) : Verdict::notSigned;
    if (verdict != Verdict::genuine && verdict != Verdict::noKey) return refuse(verdict);

    const std::string stick = selectMemoryStick();
    if (stick.empty()) return tell("The copy process has been cancelled.");
    const std::string copy = stick + entry->fileName();
    // The list comes last: a stick that is pulled out too early offers nothing.
    const bool isCopied = fileManager::deleteFolder(stick, true) &&
                          frmBusy::copy(arrived, copy) == frmBusy::Ending::copied &&
                          platform::copyFile(signatureOf(arrived), signatureOf(copy)) &&
                          fileManager::writeTextFile(stick + stickList, makeMasterList(*entry));
    tell(isCopied ? "The files are now copied to the memory stick."
                  : "The files could not be copied to the memory stick.\r\n" + platform::fileError());
}

void updateFromStick() {
    const std::string stick = selectMemoryStick();
    if (stick.empty()) return;
    if (!isMissingOrSound(stick + stickList, longestList)) return tellUnreadable();
    const auto entry = selectUpdate(fileManager::readTextFile(stick + stickList));
    if (!entry) return;
    const std::string setup = stick + entry->fileName(), arrived = makeArrivalFolder() + entry->fileName();
    if (!isMissingOrSound(setup, largestSetup) ||
        !isMissingOrSound(signatureOf(setup), setupSignature::length))
        return tellUnreadable();
    const auto ending = frmBusy::copy(setup, arrived);
    if (ending == frmBusy::Ending::failed) tellUnreadable();
    if (ending != frmBusy::Ending::copied) return;
    platform::copyFile(signatureOf(setup), signatureOf(arrived));
    startSetup(arrived);
}

}  // namespace SoftwareUpdates
