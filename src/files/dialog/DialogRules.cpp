#include "files/dialog/DialogRules.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/files/patternFormats.h"
#include "core/text/text.h"
#include "pattern/files/exportText.h"

#include <algorithm>
#include <iterator>

namespace {

using Bar = DialogRules::Bar;
using Cells = DialogRules::Cells;
using Job = DialogRules::Job;

constexpr std::string_view shapes = R"(Patterns\Block\Shapes\)";
constexpr std::string_view duskers = R"(Patterns\Dusker\)";
constexpr std::string_view helpDocument = R"(Plugins\Tellux\activeDoc\)";
// Where the program was installed before it let people choose.
constexpr std::string_view formerInstallFolder = R"(d:\Morvane\)";

// In the order of fileDialog::Mode, from 0.
const DialogRules rules[] = {
    {"Save Pattern", "LASTPATTERN", "KPF", Bar::patterns, Cells::patterns, Job::save, "kpf", true},
    {"Read Pattern", "LASTPATTERN", "KPF IMPORT ZPF", Bar::patterns, Cells::patterns, Job::open, "", true},
    {"Save Quilt", "LASTQUILT", "QLT", Bar::quilts, Cells::quilts, Job::save, "qlt", true},
    {"Read Quilt", "LASTQUILT", "QLT ZPF", Bar::quilts, Cells::quilts, Job::open, "qlt", true},
    {"Batch Import", "LASTIMPORT", "IMPORT", Bar::patterns, Cells::patterns, Job::importFiles},
    {"Export Pattern", "LASTEXPORT", "EXPORT", Bar::patterns, Cells::patterns, Job::exportFile, "", true},
    {"Locate Files", "", "", Bar::none, Cells::patterns, Job::locate},
    {"Read Border", "BORDERS", "KBD", Bar::quilts, Cells::borders, Job::open, "kbd", true},
    {"Save Border", "BORDERS", "KBD", Bar::quilts, Cells::borders, Job::save, "kbd", true},
    {"Save Zone", "ZONEDIR", "ZPF", Bar::none, Cells::patterns, Job::save, "zpf"},
    {"Read Quilt", "ZONEDIR", "ZPF"},
    {"Read Pattern", shapes, "KPF IMPORT", Bar::patterns},
    {"Read Pattern", "LASTPATTERN", "KPF IMPORT ZPF", Bar::patterns},
    {"Read Pattern", helpDocument, "KPF IMPORT", Bar::patterns},
    {"Read Dusker", duskers, "DSK", Bar::none, Cells::duskers, Job::open, "dsk"},
    {"Save Dusker", duskers, "DSK", Bar::none, Cells::duskers, Job::save, "dsk"},
    {"Read Full Border", "FULLBORDERS", "KFB", Bar::quilts, Cells::patterns, Job::open, "kfb", true},
    {"Save Full Border", "FULLBORDERS", "KFB", Bar::quilts, Cells::patterns, Job::save, "kfb", true},
    {"Read Mirror", "LASTPATTERN", "KMF", Bar::patterns},
    {"Save Mirror", "LASTPATTERN", "KMF", Bar::patterns, Cells::patterns, Job::save},
    {"Read Pattern", "Edge-to-Edge", "KPF IMPORT", Bar::onlyUp, Cells::patterns, Job::open, "", true},
    {"Load Background", R"(Patterns\Custom\)", "BMP JPG JPEG GIF PNG", Bar::patterns},
};

}  // namespace

const DialogRules& DialogRules::of(int mode) {
    const bool isKnown = mode >= 0 && mode < static_cast<int>(std::size(rules));
    return rules[isKnown ? mode : 1];
}

std::string DialogRules::startFolder() const {
    if (job == Job::locate) {
        const bool isThere = fileManager::folderExists(formerInstallFolder);
        return isThere ? std::string(formerInstallFolder) : Defines::installed("");
    }
    const bool isFolder = start.find('\\') != std::string_view::npos;
    return isFolder ? Defines::installed(start) : fileManager::getPath(start);
}

std::string DialogRules::types() const {
    const std::string readable = text::replaceAll(fileTypes, "IMPORT", Defines::getImportFormats());
    return text::replaceAll(readable, "EXPORT", Export::getExportFormats());
}

bool DialogRules::choosesTypes() const {
    return types() != fileTypes;
}

std::string DialogRules::completed(const std::string& path) const {
    // A zone project is read like a quilt.
    const bool isZoneProject = extension == "qlt" && !isSaving() && fileManager::getExtension(path) == "zpf";
    if (extension.empty() || isZoneProject || fileManager::getExtension(path) == extension) return path;
    return path + '.' + std::string(extension);
}
