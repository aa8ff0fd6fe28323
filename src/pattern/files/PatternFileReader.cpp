/*
 * Serves the point list code with pattern files: an import is followed by reading the counts from
 * the shared ieHolder, which saveHolderAsKPF later writes out, while readKPFfile uses a pattern of
 * its own and leaves that holder alone.
 */
#include "pattern/files/PatternFileReader.h"

#include "core/files/fileManager.h"
#include "pattern/files/Import.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/files/PatternFiler.h"

int PatternFileReader::importPatternFile(const std::string& path) {
    Import::importPatternFile(path, true);
    const auto& holder = ieHolder::state.shared;
    // Flatten keeps its own line count, which has to follow each import.
    Flatten::state.flatLineCount = holder.getFlatLineCount();
    return holder.getSegCount();
}

bool PatternFileReader::saveHolderAsKPF(const std::string& path) {
    fileManager::createFolder(fileManager::getFolder(path));
    return ieHolder::state.shared.saveHolderAsKPF(path);
}

std::optional<std::string> PatternFileReader::readKPFfile(const std::string& path) {
    OlvendPattern pattern;
    if (!Utils::checkPatternReadResult(pattern.readKPFfile(path, true))) return {};
    return pattern.getPointList();
}
