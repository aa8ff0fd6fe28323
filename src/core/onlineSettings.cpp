/*
 * Fetches settings from the web. The tutorial flags live in `tutorialFlags`, with a cache file for
 * runs without an answer; loadTutorialFlags uses the answer directly, lookForTutorialFlags in a
 * callback. Store settings are asked for anew with each call.
 */
#include "core/onlineSettings.h"

#include "core/fileManager.h"
#include "core/KeyUtils.h"
#include "core/sysLinks.h"
#include "core/xmiUtils.h"
#include "platform/http.h"
#include "platform/paths.h"

#include <utility>

namespace Utils {

namespace {

std::string flagsAddress() {
    const std::string site = Defines::getSysLink("UPDATESITE");
    // Without a site the address stays empty, not a path without a host.
    return site.empty() ? site : site + "tutorials/tutorialindex.txt";
}

std::string flagsCache() {
    return platform::installFolder() + R"(supt\auxfiles\tutorialindexflags.txt)";
}

void keepFlags(const std::string& answer) {
    // The mark makes later calls of loadTutorialFlags return at once.
    tutorialFlags = {answer, true};
    fileManager::writeTextFile(flagsCache(), xmiUtils::makeTag(answer, 0));
}

}  // namespace

void loadTutorialFlags() {
    if (tutorialFlags.isFromSite) return;
    const std::string answer =
        KeyUtils::state.onlineFlag ? KeyUtils::httpPost(flagsAddress()) : std::string();
    if (!answer.empty() && answer != KeyUtils::noAnswer) return keepFlags(answer);
    // The mark stays unset, so the next call asks the site again.
    tutorialFlags.text = xmiUtils::getTag(fileManager::readTextFile(flagsCache()), 0);
}

void lookForTutorialFlags(std::function<void()> whenTold) {
    platform::httpPostLater({flagsAddress()}, [whenTold = std::move(whenTold)](const auto& answer) {
        // On failure the old flags stay and `whenTold` is not called.
        if (!answer.isOk() || answer.body.empty()) return;
        keepFlags(answer.body);
        whenTold();
    });
}

std::string getStoreSettings(std::string_view what) {
    const std::string answer = KeyUtils::httpPost(Defines::getSysLink("ZIRCALSTOREACCESS"));
    if (what == "ACCESS") return xmiUtils::getTag(answer, "ZIRCALSTOREACCESS");
    if (what == "URL") return xmiUtils::getTag(answer, "ZIRCALSTOREURL");
    // Any other word gives an empty text.
    return what == "ALL" ? answer : std::string();
}

}  // namespace Utils
