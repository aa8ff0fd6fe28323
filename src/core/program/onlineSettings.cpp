/*
 * Gets the tutorial flags from the update site and keeps a copy on disk for runs without a
 * connection. Both ways of asking hand the answer to keepFlags, which sets the flags and the copy
 * together. Without a usable answer loadTutorialFlags falls back on the copy, while
 * lookForTutorialFlags changes nothing. The store's settings are not kept.
 */
#include "core/program/onlineSettings.h"

#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/records/xmiUtils.h"
#include "platform/http.h"
#include "platform/paths.h"

#include <utility>

namespace Utils {

namespace {

std::string flagsAddress() {
    const std::string site = Defines::getSysLink("UPDATESITE");
    return site.empty() ? site : site + "tutorials/tutorialindex.txt";
}

std::string flagsCache() {
    return platform::installFolder() + R"(supt\auxfiles\tutorialindexflags.txt)";
}

/// False when the site has told nothing: what it said before must not give way to its page about an error.
bool keepFlags(const platform::HttpAnswer& answer) {
    if (!answer.isOk() || answer.body.empty()) return false;
    tutorialFlags = {answer.body, true};
    fileManager::writeTextFile(flagsCache(), xmiUtils::makeTag(answer.body, 0));
    return true;
}

}  // namespace

void loadTutorialFlags() {
    // Only keepFlags sets this mark. After a load from the copy on disk it stays off, so the next
    // call can try the site again.
    if (tutorialFlags.isFromSite) return;
    if (KeyUtils::state.onlineFlag && keepFlags(platform::httpPost({flagsAddress()}))) return;
    tutorialFlags.text = xmiUtils::getTag(fileManager::readTextFile(flagsCache()), 0);
}

void lookForTutorialFlags(std::function<void()> whenTold) {
    platform::httpPostLater({flagsAddress()}, [whenTold = std::move(whenTold)](const auto& answer) {
        if (keepFlags(answer)) whenTold();
    });
}

std::string getStoreSettings(std::string_view what) {
    // Each call sends a request, whatever is asked for; "ALL" brings both values with one.
    const std::string answer = KeyUtils::httpPost(Defines::getSysLink("ZIRCALSTOREACCESS"));
    if (what == "ACCESS") return xmiUtils::getTag(answer, "ZIRCALSTOREACCESS");
    if (what == "URL") return xmiUtils::getTag(answer, "ZIRCALSTOREURL");
    return what == "ALL" ? answer : std::string();
}

}  // namespace Utils
