// Keeps what was found out about a pattern beside it, so that it need not be worked out again: its point
// list, its size, its outline. Each is a small text file in a folder of the pattern's own below "META".
// Whoever analyses patterns reads and writes here, and asks for the check before relying on what is there.
//
// Patterns go by the path of their file without its extension, in any case. Names also come from opened
// design files: whatever they are, nothing outside "META" is touched.
#pragma once

#include <string>
#include <string_view>

namespace MetaData {

struct State {
    bool metaDataEnabled = false;  // while it is off, nothing is read or written
};
inline State state;

/// "GET" reads from the settings whether the store is on; "SET" changes it there, and asks whether to delete
/// everything when it is switched off.
void metaDataEnable(std::string_view command, std::string_view value = {});

void saveMeta(std::string_view patternPath, std::string_view key, std::string_view value);
/// Empty when there is no such item.
std::string getMeta(std::string_view patternPath, std::string_view key);

/// Deletes the pattern's items when its file has changed since the last check.
void metaDataCRCcheck(std::string_view patternPath);
/// Deletes them in any case, even while the store is off.
void deleteMetaData(std::string_view patternPath);

}  // namespace MetaData
