/*
 * Turns the HOMESCREENS element of the configuration into the text of the layout file and stores
 * it. makeLayout() looks up a name for each screen key in SCREENMAP, lists the names in _LIST and
 * appends one block per screen. makeScreenBlock() gathers the entries of a screen and has
 * makeButtonBlock() write each of them. The result is nested tagged text, which
 * ScreenManager::toObject() can take apart again block by block. Nothing is kept between calls.
 */
#include "shell/MasterConfig_HomeScreen.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"

#include <algorithm>

namespace MasterConfig_HomeScreen {

namespace {

// Entries of these names stand for what SHARE holds under them.
constexpr std::string_view sharedNames[] = {"CONNECTED",    "NOTCONNECTED", "PROBLEMS", "HELP",   "EXIT",
                                            "SELECTANDSEW", "CORVANEL",     "MORVANE",  "RECORD", "UNHIDE"};

std::string line(int indent, std::string_view text) {
    // With no indent and no text this gives a blank line, which is how line(0, {}) sets the blocks
    // apart below.
    return std::string(static_cast<std::size_t>(indent), ' ').append(text).append(text::lineEnd);
}
std::string element(int indent, std::string_view value, std::string_view name) {
    return line(indent, xmiUtils::makeTag(value, name));
}

/// The picture of a pressed button: "Panto.SVG" has "panto-hit.SVG".
std::string getHitImageName(std::string_view picture, std::string_view function) {
    // Without a function there is no pressed picture, so HIT and OVER are then written empty.
    if (function.empty()) return {};
    return fileManager::stripExtension(picture) + "-hit." + fileManager::getExtension(picture);
}

/// The button's block; adds its name to those of the screen. An entry is a shared name or the definition
/// itself: "picture|left,top,width,height|function". What is missing is written as empty.
std::string makeButtonBlock(std::string_view entry, std::vector<std::string>& names, std::string_view share) {
    const bool isShared =
        std::find(std::begin(sharedNames), std::end(sharedNames), entry) != std::end(sharedNames);
    const std::string_view definition = isShared ? xmiUtils::viewTag(share, entry) : entry;
    auto fields = text::split(definition, "|");
    // Short definitions are padded with empty strings and longer ones cut, so that fields[2] and
    // place[3] can be read whatever the entry holds. "a.svg|10,20|help" gives left 10, top 20 and
    // an empty width and height.
    fields.resize(3);
    auto place = text::split(fields[1], ",");
    place.resize(4);

    std::string name = isShared ? std::string(entry) : text::upperCase(fields[2]);
    // What begins the entry is its picture, so a picture called "Home..." decides the name
    // whatever the function is: "Home.svg|0,0,90,90|exit" becomes HOME and not EXIT.
    if (!isShared && text::startsWithIgnoringCase(entry, "home")) name = "HOME";
    names.push_back(name);
    const std::string hit = getHitImageName(fields[0], fields[2]);

    return line(2, xmiUtils::openTag(name)) + element(4, fields[0], "IMAGE") + element(4, hit, "HIT") +
           element(4, hit, "OVER") + element(4, place[0], "LEFT") + element(4, place[1], "TOP") +
           element(4, place[2], "WIDTH") + element(4, place[3], "HEIGHT") + element(4, name, "NAME") +
           element(4, fields[2], "FUNCTION") + line(2, xmiUtils::closeTag(name));
}

std::string makeScreenBlock(std::string_view homeScreens, std::string_view key, std::string_view name) {
    const std::string_view fixed = xmiUtils::viewTag(homeScreens, "FIXED");
    const std::string_view share = xmiUtils::viewTag(homeScreens, "SHARE");
    // The map has elements of the same names.
    const std::string screens = xmiUtils::removeTag(homeScreens, "SCREENMAP");
    // This is a view into the local copy, so screens must stay alive until the last button has
    // been written.
    const std::string_view screen = xmiUtils::viewTag(screens, key);

    // These four lead the list of every screen, whatever its own items say, and so come first in
    // LIST too.
    std::vector<std::string_view> entries = {xmiUtils::viewTag(screen, "HOME"), "CONNECTED", "NOTCONNECTED",
                                             "PROBLEMS"};
    constexpr int mostEntries = 1001;
    for (const std::string_view entry : xmiUtils::getItems(screen, mostEntries)) {
        // The first empty item ends the list, and items behind it are left out.
        if (entry.empty()) break;
        entries.push_back(entry);
    }

    std::vector<std::string> names;
    std::string buttons;
    // Fills names as well as buttons, so it has to run before LIST is joined from names below.
    for (const std::string_view entry : entries)
        buttons += makeButtonBlock(entry, names, share) + line(0, {});

    std::string block = line(0, {}) + line(0, xmiUtils::openTag(name)) + line(0, {}) +
                        element(2, text::join(names, ","), "LIST") + line(0, {}) +
                        element(2, xmiUtils::viewTag(fixed, "DIR"), "DIR") + line(0, {});
    for (const std::string_view value : {"BACKCOLOR", "LABELCOORDS", "LABELCOLOR"})
        block += element(2, xmiUtils::viewTag(fixed, value), value);
    return block + line(0, {}) + buttons + line(0, xmiUtils::closeTag(name));
}

}  // namespace

std::string layoutFile() {
    return Defines::installed(R"(supt\resources\images\standard\home\homeV6.txt)");
}

std::string makeLayout(std::string_view homeScreens, const std::vector<std::string>& screenKeys) {
    const std::string_view map = xmiUtils::viewTag(homeScreens, "SCREENMAP");
    std::vector<std::string> names;
    names.reserve(screenKeys.size());
    // Keeps the order of the keys, so that names[i] belongs to screenKeys[i] in the loop below.
    for (const std::string& key : screenKeys)
        names.push_back(xmiUtils::getTag(map, key));
    std::string layout = xmiUtils::makeTag(text::join(names, ","), "_LIST");
    for (std::size_t i = 0; i < screenKeys.size(); ++i)
        (layout += text::lineEnd) += makeScreenBlock(homeScreens, screenKeys[i], names[i]);
    return layout;
}

bool createHomeScreenFile(std::string_view homeScreens, const std::vector<std::string>& screenKeys) {
    return fileManager::updateTextFile(layoutFile(), makeLayout(homeScreens, screenKeys));
}

}  // namespace MasterConfig_HomeScreen
