/*
 * Finds full program paths inside a text and swaps the beginning of each for a name that people
 * know. findPath locates the drive letter, placeOf decides which folder the path begins in, and
 * withPlaceNames adds the remainder with the system's own separator. Without drive letters,
 * placeOf takes the names from drivePlaces, so a text and a list call the same drive alike.
 */
#include "platform/placeNames.h"

#include <algorithm>
#include <cctype>

namespace platform {

namespace {

#ifdef Q_OS_WIN
constexpr bool hasDriveLetters = true;
#else
constexpr bool hasDriveLetters = false;
#endif
constexpr char separator = hasDriveLetters ? '\\' : '/';
constexpr std::string_view afterLetter = ":\\";

bool startsWithIgnoringCase(std::string_view text, std::string_view start) {
    return text.size() >= start.size() && qstrnicmp(text.data(), start.data(), start.size()) == 0;
}

bool isWordCharacter(char c) {
    return std::isalnum(static_cast<unsigned char>(c));
}

// Starts at index 1, since a letter has to stand before the colon. That letter must stand alone:
// "in D:\a" gives 3, but "file:\a" gives npos because "l" precedes "e".
std::size_t findPath(std::string_view text) {
    for (auto colon = text.find(afterLetter, 1); colon != text.npos;
         colon = text.find(afterLetter, colon + 1))
        if (isWordCharacter(text[colon - 1]) && (colon == 1 || !isWordCharacter(text[colon - 2])))
            return colon - 1;
    return text.npos;
}

}  // namespace

Place placeOf(std::string_view path, std::span<const Drive> drives) {
    // The added backslash lets the install folder itself match when the path lacks its trailing
    // one.
    if (startsWithIgnoringCase(std::string(path) + '\\', installFolder()))
        return {installFolder(), "Morvane"};
    const std::string letter(path.substr(0, path.find('\\')));
    if (hasDriveLetters) return {letter + '\\', letter};
    if (startsWithIgnoringCase(letter, "C:")) return {letter + '\\', "/"};
    for (const Place& drive : drivePlaces(drives))
        if (startsWithIgnoringCase(letter + '\\', drive.folder)) return drive;
    return {letter + '\\', "Removed drive"};
}

std::vector<Place> drivePlaces(std::span<const Drive> drives) {
    std::vector<Place> places;
    for (const Drive& drive : drives) {
        if (!drive.isReady) continue;
        std::string label = drive.label;
        if (hasDriveLetters) label = drive.path + (label.empty() ? "" : " (" + label + ')');
        // A comma would end an entry of a list.
        std::ranges::replace(label, ',', ' ');
        std::string name = label;
        // Three drives labelled STICK become "STICK", "STICK 2" and "STICK 3".
        for (int number = 2; std::ranges::count(places, name, &Place::name) > 0; ++number)
            name = label + ' ' + std::to_string(number);
        places.push_back({drive.path + '\\', name});
    }
    return places;
}

std::string withPlaceNames(std::string_view text, std::span<const Drive> drives) {
    std::string shown;
    for (auto start = findPath(text); start != text.npos; start = findPath(text)) {
        shown += text.substr(0, start);
        text.remove_prefix(start);
        const Place place = placeOf(text.substr(0, text.find_first_of("\r\n")), drives);
        shown += place.name;
        if (!place.name.ends_with(separator)) shown += separator;
        // The folder is one longer than a path that names the install folder without its last
        // backslash, so the cut stops at the line's end.
        text.remove_prefix(std::min({place.folder.size(), text.find_first_of("\r\n"), text.size()}));
        const std::string_view rest = text.substr(0, std::min(text.find_first_of("\r\n"), findPath(text)));
        std::ranges::replace_copy(rest, std::back_inserter(shown), '\\', separator);
        text.remove_prefix(rest.size());
    }
    return shown += text;
}

std::string withPlaceNames(std::string_view text) {
    return findPath(text) == text.npos ? std::string(text) : withPlaceNames(text, drives());
}

}  // namespace platform
