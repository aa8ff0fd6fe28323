#include "core/onlineSettings.h"

#include "core/fileManager.h"
#include "core/KeyUtils.h"
#include "core/sysLinks.h"
#include "core/xmiUtils.h"
#include "platform/paths.h"

namespace Utils {

void loadTutorialFlags() {
    if (tutorialFlags.isFromSite) return;
    const std::string cache = platform::installFolder() + R"(supt\auxfiles\tutorialindexflags.txt)";
    const std::string site = Defines::getSysLink("UPDATESITE");
    std::string answer;
    if (KeyUtils::state.onlineFlag && !site.empty())
        answer = KeyUtils::httpPost(site + "tutorials/tutorialindex.txt");
    if (answer.empty() || answer == KeyUtils::noAnswer) {
        tutorialFlags.text = xmiUtils::getTag(fileManager::readTextFile(cache), 0);
        return;
    }
    tutorialFlags = {answer, true};
    fileManager::writeTextFile(cache, xmiUtils::makeTag(answer, 0));
}

std::string getStoreSettings(std::string_view what) {
    const std::string answer = KeyUtils::httpPost(Defines::getSysLink("ZIRCALSTOREACCESS"));
    if (what == "ACCESS") return xmiUtils::getTag(answer, "ZIRCALSTOREACCESS");
    if (what == "URL") return xmiUtils::getTag(answer, "ZIRCALSTOREURL");
    return what == "ALL" ? answer : std::string();
}

}  // namespace Utils
