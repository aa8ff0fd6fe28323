/*
 * Converts pattern files one at a time into KPF files in the batch folder and reports each outcome
 * as a value. The constructor records the names that are in the folder; importFile checks a target
 * name against these and against the names written in this run before it converts anything. Both
 * sets hold target names, so files are compared by what they would become and not by their source
 * paths. Conversion goes through the shared holder, while four other pieces of shared state are
 * put back afterwards.
 */
#include "io/imports/batchImport.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/fileNames.h"
#include "core/text/text.h"
#include "pattern/files/Import.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "platform/encoding.h"

#include <QDir>
#include <QScopedValueRollback>

#include <algorithm>

namespace {

std::string batchFolder() {
    return Defines::installed(R"(Patterns\Batch\)");
}

/// "Swirl.Dxf" becomes "swirl_fDXF.kpf".
std::string patternName(const std::string& source) {
    // The source extension becomes part of the name, so files that differ only in it get separate
    // patterns.
    const std::string name = fileManager::getFileName(source);
    return fileManager::stripExtension(name) + "_f" + text::upperCase(fileManager::getExtension(name)) +
           ".kpf";
}

std::string keyOf(const QString& name) {
    // Lower-cased while still characters, so that letters beyond ASCII are matched too.
    return platform::toBytes(name.toLower());
}

std::string keyOfSource(const std::string& source) {
    return keyOf(platform::toCharacters(patternName(source)));
}

BatchImport::Result convert(const std::string& source) {
    using enum BatchImport::Result;
    if (!fileManager::fileExists(source)) return noSource;
    // Of a native file the designer's pattern would be taken.
    if (text::equalIgnoringCase(fileManager::getExtension(source), "kpf")) return noData;
    // What a reader leaves behind belongs to the design of the screen that the user came from.
    const QScopedValueRollback notice(copyrighthandler::state);
    // These guards put the old values back on whichever return the function takes.
    const QScopedValueRollback lineCount(Flatten::state.flatLineCount);
    const QScopedValueRollback borderBoxes(ieHolder::state.fullBorderBoxText);
    const QScopedValueRollback outputBox(Import::state.outputBox);

    const Import::Status status = Import::importPatternFile(source, true);
    auto& holder = ieHolder::state.shared;
    if (status == Import::isInvalid) return invalid;
    // A read can end without an error and still leave no segments.
    if (status == Import::hasNoData || holder.getSegCount() == 0) return noData;
    if (!holder.saveHolderAsKPF(batchFolder() + patternName(source))) return notSaved;
    // Splines are only a warning: the pattern has been saved by now.
    return status == Import::hasSplines ? hasSplines : imported;
}

}  // namespace

BatchImport::BatchImport() {
    fileManager::createFolder(batchFolder());
    for (const QString& name : QDir(platform::realPath(batchFolder())).entryList(QDir::Files | QDir::Hidden))
        before.insert(keyOf(name));
}

int BatchImport::countImportedBefore(std::span<const std::string> paths) const {
    // Counts sources and not targets: two files named a.dxf from different folders count as two
    // when their one pattern is there.
    return static_cast<int>(std::ranges::count_if(
        paths, [this](const std::string& path) { return before.contains(keyOfSource(path)); }));
}

BatchImport::Result BatchImport::importFile(const std::string& path) {
    std::string key = keyOfSource(path);
    // After allowOverwriting this test no longer holds for any file, but the next one still stops
    // a file from replacing what this run has written.
    if (before.contains(key)) return Result::kept;
    if (written.contains(key)) return Result::sameName;
    const Result result = convert(path);
    // Only a saved pattern claims its name, so after a failure a later file with the same name
    // gets its turn.
    if (result == Result::imported || result == Result::hasSplines) written.insert(std::move(key));
    return result;
}

std::string_view BatchImport::statusWord(Result result) {
    switch (result) {
        case Result::imported:
            return "SUCCESS";
        case Result::hasSplines:
            return "SUCCESS (Warning - contains DXF splines)";
        case Result::noData:
            return "Error - no useable data";
        case Result::invalid:
            return "Error - invalid pattern data";
        case Result::noSource:
            return "Error - no source file";
        case Result::notSaved:
            return "Error - pattern could not be saved";
        case Result::kept:
            return "Skipped - imported before";
        case Result::sameName:
            break;
    }
    // Reached by sameName, which breaks out of the switch.
    return "Skipped - same name as a file above";
}
