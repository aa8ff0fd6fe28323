/*
 * Keeps a folder for each key as tagged lines in `shared.pathsText`. getPath looks a key up there
 * and completes a relative folder with the install folder; setPath changes only the memory, so
 * savePathsFile has to follow if the change is to reach the file. A few keys have fixed folders
 * and bypass the text.
 */
#include "core/files/pathsFile.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <utility>
#include <vector>

namespace fileManager {

namespace {

// "Continous" is how the folder is spelled on every machine.
constexpr std::string_view defaultPatternFolder = R"(Patterns\Continous Line)";

// Folders are relative to the install folder. setPath can change only keys that the text holds, so
// a new key has to be added here before it can be remembered.
constexpr std::pair<std::string_view, std::string_view> defaults[] = {
    {"ALLPATHSFILE", R"(supt\auxfiles\pathsfile.txt)"},
    {"LASTPATTERN", ""},
    {"LASTQUILT", "Quilts"},
    {"BORDERS", "Borders"},
    {"LASTIMPORT", defaultPatternFolder},
    {"LASTEXPORT", defaultPatternFolder},
    {"PATTERNS", "Patterns"},
    {"BLOCK", R"(Patterns\Block)"},
    {"CONTINUOUSLINE", defaultPatternFolder},
    {"CORNER", R"(Patterns\Corner)"},
    {"PANTOS", R"(Patterns\Pantos)"},
    {"TRIANGLE", R"(Patterns\Triangle)"},
    {"QUILTS", "Quilts"},
    {"BORDERSETS", R"(Patterns\Border Sets)"},
    {"TEMPLATES", R"(Patterns\Templates)"},
    {"ZIRCALPATTERNS", R"(Patterns\Zircal Patterns)"},
    {"PELLUMPATTERNS", R"(Patterns\Pellum Patterns)"},
    {"TEMP", "tmp"},
    {"ZONEPROJECTS", R"(Patterns\Zone Projects)"},
    {"FULLBORDERS", R"(Patterns\Full Borders)"},
    {"COMBOS", R"(supt\combos)"},
};

using Defines::installed;

}  // namespace

void makeDefaultPathsFile() {
    std::vector<std::string> lines;
    for (const auto& [key, folder] : defaults)
        lines.push_back(xmiUtils::makeTag(folder, key));
    shared.pathsText = text::join(lines, text::lineEnd);
    // Reading back makes the memory match the file, with the line end that writing adds. If saving
    // fails, the defaults stay in memory and still serve this run.
    if (savePathsFile()) readPathsFile();
}

std::string getPath(std::string_view key) {
    if (text::equalIgnoringCase(key, "edge-to-edge")) return installed(R"(Patterns\Edge-to-Edge)");
    if (key == "APPPATH") return platform::installFolder();
    if (key == "ZONEDIR") return installed(R"(Patterns\Zone Projects)");
    if (key == "FULLBORDERS") {
        std::string folder = installed(R"(Patterns\Full Borders)");
        // Made on demand, so that the caller can open it at once; the answer is the same if that
        // fails.
        createFolder(folder);
        return folder;
    }
    std::string folder = xmiUtils::getTag(shared.pathsText, text::upperCase(key));
    if (key == "LASTPATTERN" && folder.empty()) {
        folder = defaultPatternFolder;
        // Stored as well as returned, so that getLastPatternPath finds it from now on.
        setPath(key, folder);
    }
    // A colon marks a path with a drive, which is used as it is.
    return folder.find(':') == std::string::npos ? installed(folder) : folder;
}

std::string getLastPatternPath() {
    return xmiUtils::getTag(shared.pathsText, "LASTPATTERN");
}

void setPath(std::string_view key, std::string_view folder) {
    // Folders inside the install folder are kept relative: "Patterns\Block" below it is stored as
    // "PATTERNS\BLOCK". The install folder itself becomes an empty value, which getPath completes
    // again.
    if (text::startsWithIgnoringCase(folder, platform::installFolder()))
        folder.remove_prefix(platform::installFolder().size());
    std::string changed = xmiUtils::replaceTagValue(shared.pathsText, text::upperCase(folder), key);
    // Empty when the text does not hold the key.
    if (!changed.empty()) shared.pathsText = std::move(changed);
}

bool savePathsFile() {
    return updateTextFile(getPathsFileName(), shared.pathsText);
}

void readPathsFile() {
    // A file that cannot be read leaves the paths text empty.
    shared.pathsText = readTextFile(getPathsFileName());
}

std::string getPathsFileName() {
    // Spelled out here and not looked up by key, for it is needed before the text has been read.
    return installed(R"(supt\auxfiles\pathsfile.txt)");
}

std::string getImageFolder() {
    return installed(R"(supt\resources\images\standard\)");
}

}  // namespace fileManager
