/*
 * Turns a pattern file into a point list, asking the user for the file, or how to save an import,
 * where needed. Dialogs, importing and reading are done by the services handed in beforehand. Each
 * step passes on a path, and an empty one ends the work, so every failure reaches the caller as an
 * empty list.
 */
#include "geometry/paths/patternFiles.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <exception>
#include <utility>

namespace PointListUtils {

namespace {

// Not owned: whoever sets it must keep it alive until it is replaced. While it is null, every file
// gives an empty list.
PatternFileServices* fileServices = nullptr;

std::string refuse(const char* message) {
    TsUtilities::tsMessageBox("", message, "OK");
    return {};
}

// The native file that a foreign one was turned into; empty when it was not.
std::string importForeignFile(PatternFileServices& services, const std::string& path) {
    constexpr auto failed = "This file did not import successfully";
    if (services.importPatternFile(path) == 0) return refuse(failed);
    // Any answer but "Yes" still goes on, by way of a fixed import file.
    const auto answer = TsUtilities::tsMessageBox(
        "", "Do you wish to optimize and save this pattern as a native 'kpf' file?", "Yes,No");
    if (answer == "Yes") return services.optimizeAndSaveImport();
    // A file that could not be written would still hold the import before this one.
    const auto imported = platform::installFolder() + "Plugins\\PatternNocten\\Import.kpf";
    return services.saveHolderAsKPF(imported) ? imported : refuse(failed);
}

std::string readPatternFile(PatternFileServices& services, std::string path) {
    if (path.empty()) path = services.selectFile();
    if (path.empty()) return {};
    if (text::lowerCase(fileManager::getExtension(path)) != "kpf") path = importForeignFile(services, path);
    // Empty here after an import that failed, which the user may already have been told, so no
    // second message follows.
    if (path.empty()) return {};
    const auto points = services.readKPFfile(path);
    // No result ends quietly; a result without points is reported as invalid.
    if (!points) return {};
    return points->empty() ? refuse("This is an invalid pattern file.") : *points;
}

}  // namespace

PatternFileServices* setPatternFileServices(PatternFileServices* services) {
    return std::exchange(fileServices, services);
}

std::string patternFileToPointList(std::string path) {
    if (!fileServices) return {};
    try {
        return readPatternFile(*fileServices, std::move(path));
    } catch (const std::exception&) {
        return refuse("This is an invalid pattern file.");
    }
}

}  // namespace PointListUtils
