#include "online/updates/notifications.h"

#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/files/Encryption.h"
#include "platform/http.h"

#include <algorithm>
#include <limits>

namespace Utils {

namespace {

std::string address() {
    return Defines::getSysLink("UPDATESITE") + KeyUtils::removeBlanks(KeyUtils::getBrandAlias()) +
           "/notices/notice.txt";
}

std::string storeOf(const std::vector<std::string_view>& notices) {
    const int count = static_cast<int>(notices.size());
    std::string store = xmiUtils::makeTag(numbers::toText(count), "CURRENTIDX");
    for (int i = 0; i < count; ++i)
        store += xmiUtils::makeTag(notices[static_cast<std::size_t>(i)], i);
    return xmiUtils::makeTag(store, "DELIM");
}

void writeStore(const std::string& store) {
    fileManager::writeTextFile(getNotificationsFile(), Encryption::sealDataText(store));
}

std::string openStore() {
    const std::string file = fileManager::readTextFile(getNotificationsFile());
    return Encryption::openDataText(xmiUtils::viewTag(file, "0"), false);
}

/// Made anew when it is missing or damaged.
std::string readStore() {
    std::string store = openStore();
    if (!store.empty() && store != Encryption::corrupted) return store;
    store = storeOf({});
    writeStore(store);
    return store;
}

std::vector<std::string_view> noticesIn(std::string_view store) {
    return xmiUtils::getItems(store, numbers::toInt(xmiUtils::viewTag(store, "CURRENTIDX")));
}

/// How many notices to keep, of the new ones as of the old.
std::size_t limitOf(std::string_view keep) {
    const int limit = numbers::toInt(keep);
    return limit > 0 ? static_cast<std::size_t>(limit) : std::numeric_limits<std::size_t>::max();
}

void keepNotices(std::string_view answer) {
    const std::string_view list = xmiUtils::viewTag(answer, "NOTICE");
    if (list.empty()) return;
    const std::string store = readStore();
    const std::string_view keep = xmiUtils::viewTag(list, "KEEP");
    if (keep == "0") return writeStore(storeOf({}));
    const std::string_view count = xmiUtils::viewTag(list, "COUNT");
    if (count.empty()) return;

    auto received = xmiUtils::getItems(list, numbers::toInt(count));
    received.erase(std::ranges::find(received, std::string_view()), received.end());
    received.resize(std::min(received.size(), limitOf(keep)));
    std::erase_if(received, [&](std::string_view notice) { return !isNewNotice(notice, store); });
    if (!received.empty()) flagNewNotification();

    auto stored = noticesIn(store);
    stored.resize(std::min(stored.size(), limitOf(keep)));
    received.insert(received.end(), stored.begin(), stored.end());
    writeStore(storeOf(received));
}

}  // namespace

void downloadNotifications(bool showStatus) {
    const platform::Wait together;
    if (!KeyUtils::isInternetReachable()) return;
    if (showStatus) setSplashStatus("Getting new notifications");
    keepNotices(platform::httpGet({address()}).body);
}

void lookForNotifications(std::function<void()> whenDone) {
    platform::httpGetLater({address()}, [whenDone = std::move(whenDone)](const platform::HttpAnswer& answer) {
        keepNotices(answer.body);
        if (whenDone) whenDone();
    });
}

std::vector<std::string> getNotices() {
    const std::string store = openStore();
    const auto notices = noticesIn(store);
    return {notices.begin(), notices.end()};
}

bool isNewNotice(std::string_view notice, std::string_view store) {
    const std::string_view title = xmiUtils::viewTag(notice, "TITLE");
    return !title.empty() && std::ranges::none_of(noticesIn(store), [title](std::string_view known) {
        return xmiUtils::viewTag(known, "TITLE") == title;
    });
}

std::string getNotificationsFile() {
    return Defines::installed(R"(supt\auxfiles\notifications.txt)");
}

std::string getNewNotificationFile() {
    return Defines::installed(R"(supt\auxfiles\newNotification.txt)");
}

void flagNewNotification() {
    fileManager::writeTextFile(getNewNotificationFile(), xmiUtils::makeTag("new", "NOTICE"));
}

void clearNewNotification() {
    fileManager::deleteFile(getNewNotificationFile());
}

}  // namespace Utils
