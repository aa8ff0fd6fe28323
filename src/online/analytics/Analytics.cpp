#include "online/analytics/Analytics.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"
#include "core/text/timeHelpers.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "online/analytics/analyticsService.h"
#include "platform/files.h"
#include "ui/launchers.h"

#include <QSysInfo>

#include <algorithm>

namespace Analytics {

namespace {

constexpr int mostLines = 1001;

// The files of events

std::string counterFile() {
    return analyticsFolder() + R"(Map\session.txt)";
}

std::string chunkFile(int counter) {
    std::string digits = "000000" + numbers::toText(counter);
    return analyticsFolder() + digits.substr(digits.size() - 6) + ".txt";
}

std::vector<std::string> waitingFiles() {
    const std::string listing = fileManager::getFileList(analyticsFolder());
    const auto files = text::split(listing, fileManager::listSeparator);
    std::vector<std::string> sorted(files.begin(), files.end());
    std::ranges::sort(sorted);
    return sorted;
}

std::string eventsIn(std::string_view fileContent) {
    return xmiUtils::getTag(fileContent, "ALYT");
}

// The number may have been used by a file that still waits.
void startChunk(int counter) {
    while (fileManager::fileExists(chunkFile(counter)))
        ++counter;
    state.chunkCounter = counter;
    state.eventLines.clear();
    state.lineCount = 0;
    fileManager::writeTextFile(counterFile(), xmiUtils::makeTag(numbers::toText(counter), "SESSION"));
}

void writeChunk() {
    fileManager::writeTextFile(chunkFile(state.chunkCounter), xmiUtils::makeTag(state.eventLines, "ALYT"));
    if (state.lineCount >= mostLines || state.eventLines.size() > state.map.chunkSize())
        startChunk(state.chunkCounter + 1);
}

std::string makeUserId() {
    const std::string installation =
        QSysInfo::machineUniqueId().toStdString() + '|' + platform::installFolder();
    return Sha1::sha1String(installation).substr(14, 8);
}

// Uploading

struct Upload {
    std::string path;
    std::string json;     // empty when there is nothing to send
    std::string problem;  // then says why
    bool wasCurrent = false;
};

/// The waiting file to offer next, after the one that was refused. The current one only when it is large.
std::string nextUploadFile() {
    auto files = waitingFiles();
    const bool isSmall = state.eventLines.size() < state.map.chunkSize();
    if (isSmall) std::erase(files, chunkFile(state.chunkCounter));
    if (files.empty()) return {};
    const auto next = std::ranges::upper_bound(files, state.lastOffered);
    return next == files.end() ? files.front() : *next;
}

Upload prepareUpload(std::string_view fileSpec) {
    Upload upload;
    if (!state.analyticsOn || !KeyUtils::state.onlineFlag || state.isUploading) return upload;
    const auto delimiter = fileSpec.find(fileManager::listSeparator);
    upload.path = fileSpec.empty() ? nextUploadFile() : std::string(fileSpec.substr(0, delimiter));
    if (upload.path.empty()) {
        upload.problem = "The last file must be larger than " +
                         numbers::toText(static_cast<int>(state.map.chunkSize())) +
                         " bytes in order to upload it.";
        return upload;
    }
    // Until the service has taken it, it is the one to go on behind.
    state.lastOffered = upload.path;
    const std::string content = delimiter == std::string_view::npos
                                    ? fileManager::readTextFile(upload.path)
                                    : std::string(fileSpec.substr(delimiter + 2));
    upload.json = analyticsService::eventsToJSON(eventsIn(content));
    if (upload.json.empty()) {
        upload.problem = "This file does not have JSON content.";
        return upload;
    }
    // What is recorded from now on must not go with it.
    upload.wasCurrent = upload.path == chunkFile(state.chunkCounter);
    if (upload.wasCurrent) startChunk(state.chunkCounter + 1);
    state.isUploading = true;
    return upload;
}

void afterUpload(const Upload& upload, const platform::HttpAnswer& answer) {
    state.isUploading = false;
    if (!analyticsService::isAccepted(answer)) return;
    fileManager::deleteFile(upload.path);
    if (state.lineCount == 0 && (upload.wasCurrent || waitingFiles().empty())) startChunk(0);
}

}  // namespace

void initAnalytics() {
    state.map = AnalyticsMap::fromFile();
    state.analyticsOn = state.map.isSwitchedOn();
    if (!state.analyticsOn) return;
    const std::string session = xmiUtils::getTag(fileManager::readTextFile(counterFile()), "SESSION");
    // The names of the files have six digits; behind the last one, or when the counter is damaged, it starts
    // anew.
    constexpr int highest = 999'999;
    const int last = session.empty() ? -1 : numbers::toInt(session);
    startChunk(last >= 0 && last < highest ? last + 1 : 0);
    state.userId = makeUserId();
    uploadLater();
}

void add(std::string_view eventName, std::string_view parameters) {
    if (!state.analyticsOn) return;
    if (state.logButtonNames) {
        constexpr int mostNames = 200;
        if (state.buttonNames.getCount() > mostNames) state.buttonNames.clear();
        state.buttonNames.add(eventName);
        return;
    }
    const std::string code = state.map.eventCode(eventName);
    if (code.empty()) return;
    state.eventLines += Utils::dateAndTime() + ',' + code + text::replaceAll(parameters, "^", " ") + ",MG," +
                        state.userId + '^';
    ++state.lineCount;
    writeChunk();
}

std::string parameter(std::string_view name, std::string_view value) {
    return ',' + eventField(name) + ',' + eventField(value);
}

void uploadLater() {
    const Upload upload = prepareUpload({});
    if (upload.json.empty()) return;
    platform::httpPostLater(analyticsService::uploadRequest(upload.json),
                            [upload](const auto& answer) { afterUpload(upload, answer); });
}

std::string uploadJSON(std::string_view fileSpec) {
    const Upload upload = prepareUpload(fileSpec);
    if (upload.json.empty()) return upload.problem;
    const auto answer = platform::httpPost(analyticsService::uploadRequest(upload.json));
    afterUpload(upload, answer);
    return answer.error.empty() ? answer.body : answer.error;
}

void showButtonNames() {
    if (state.analyticsOn) Utils::showTextWindow(state.buttonNames.getString(text::lineEnd));
}

const std::string& makeHeader() {
    if (!state.headerText.empty()) return state.headerText;
    using analyticsService::member;
    const bool isHoop = text::equalIgnoringCase(Utils::getFrameType(), "hoop");
    state.headerText = '{' + member("Branding", SewModelHolder::brandName()) + ',' +
                       member("SewModel", text::replaceAll(SewModelHolder::machineName(), ":", "")) + ',' +
                       member("FrameType", isHoop ? "Hoop" : "Rolling Rail") + ',' +
                       member("MG", state.userId) + '}';
    return state.headerText;
}

std::string makeJSONall() {
    if (!state.analyticsOn) return {};
    std::string events;
    for (const std::string& file : waitingFiles())
        events += eventsIn(fileManager::readTextFile(file));
    return analyticsService::eventsToJSON(events);
}

void analyticsEnable() {
    const std::string answer = TsUtilities::tsMessageBox("", "Click 'Yes' to enable analytics.", "Yes,No");
    if (answer != "Yes" && answer != "No") return;
    if (!AnalyticsMap::fromFile().switchOn(answer == "Yes"))
        TsUtilities::tsMessageBox("", "Your answer could not be stored:\r\n" + platform::fileError(), "OK");
    initAnalytics();
}

std::string analyticsFolder() {
    return Defines::installed(R"(supt\auxfiles\analytics\)");
}

}  // namespace Analytics
