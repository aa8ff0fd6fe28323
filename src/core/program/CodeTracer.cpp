/*
 * Gathers trace lines in memory and rewrites the whole trace file with each one; until init has
 * found that file, add does nothing.
 */
#include "core/program/CodeTracer.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/paths.h"

void CodeTracer::init() {
    traceLines.clear();
    tracePath = platform::installFolder() + R"(supt\trace\trace.txt)";
    traceEnabled = fileManager::fileExists(tracePath);
}

void CodeTracer::add(std::string_view line) {
    if (!traceEnabled) return;
    traceLines.add(line);
    fileManager::writeTextFile(tracePath, traceLines.getString(text::lineEnd));
}
