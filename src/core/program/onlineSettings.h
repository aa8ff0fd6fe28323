// What the online services say about the program's own offers: which tutorials there are, and the store.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Utils {

/// Which tutorials the update site offers, as tagged text.
struct TutorialFlags {
    std::string text;
    bool isFromSite = false;  // and not what the site said in an earlier run
};
inline TutorialFlags tutorialFlags;

/// Asks the update site once a run, as soon as the program is online.
void loadTutorialFlags();

/// The same for start-up, which goes on meanwhile. `whenTold` is called only when the site has answered.
void lookForTutorialFlags(std::function<void()> whenTold);

/// "ACCESS": whether the online store is open ("ON"); "URL": its address; "ALL": both, as tagged text.
std::string getStoreSettings(std::string_view what);

}  // namespace Utils
