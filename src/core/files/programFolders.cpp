/*
 * Makes the program's working folders below the install folder and builds full paths to them. Both
 * lists go through createAll and programSubfolder, so what is made and what callers ask for are
 * the same paths.
 */
#include "core/files/programFolders.h"

#include "core/files/fileManager.h"
#include "platform/paths.h"

#include <algorithm>
#include <span>

namespace QuiltFiler {

namespace {

// The order matters when one fails, for the rest are then not tried. Parents such as "supt" need
// no entry: createFolder makes them on the way.
constexpr std::string_view folders[] = {
    "tmp",
    "Patterns",
    "Undo",
    "Quilts",
    R"(Patterns\Pantos)",
    R"(Patterns\Fonts)",
    R"(Patterns\Custom)",
    R"(supt\auxfiles)",
    R"(supt\auxfiles\messages)",
    R"(supt\auxfiles\showmore)",
    R"(supt\resources)",
    R"(supt\resources\embeddedtext)",
    R"(plugins\tellux)",
    R"(plugins\tellux\help)",
    R"(plugins\tellux\local)",
};

constexpr std::string_view zoneProjectFolders[] = {
    R"(Patterns\Zone Projects)",
    R"(Patterns\Zone Projects\Auto-saved Zone Projects)",
};

bool createAll(std::span<const std::string_view> names) {
    return std::all_of(names.begin(), names.end(), [](std::string_view name) {
        return fileManager::createFolder(programSubfolder(name));
    });
}

}  // namespace

bool createFolderStructure() {
    return createAll(folders);
}

bool createZoneProjectFolders() {
    return createAll(zoneProjectFolders);
}

std::string programSubfolder(std::string_view name) {
    // The name follows directly, so the install folder has to come with its own backslash.
    return platform::installFolder() + std::string(name) + "\\";
}

std::string tempPatternFile() {
    return programSubfolder("tmp") + "TempCorvanel.kpf";
}

}  // namespace QuiltFiler
