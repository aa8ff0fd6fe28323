/*
 * Keeps each undo step as a numbered text file, with a Stacker giving the numbers, while the text
 * of the current step stays in memory to tell whether an edit changed something.
 */
#include "panto/designer/DesignHistory.h"

#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "platform/files.h"

DesignHistory::DesignHistory(std::string_view name) {
    steps.stackCreate(name);
    Stacker::setSessionName(name);
    steps.writeStackParms(true);
}

void DesignHistory::clear() {
    steps.stackInit();
    current.clear();
}

std::string DesignHistory::fileOf(int number) const {
    return steps.stackFileName() + "_undoPanto" + numbers::toText(number) + ".txt";
}

void DesignHistory::push(std::string snapshot) {
    if (snapshot == current) return;
    if (steps.pushWritten([&](int number) { return platform::writeFile(fileOf(number), snapshot); }))
        current = std::move(snapshot);
}

void DesignHistory::step(int (Stacker::*move)(), const Restore& restore) {
    // The move is tried on a copy of the stack, so a refused restore leaves both the position and
    // the current text as they were.
    Stacker moved = steps;
    const int number = (moved.*move)();
    if (number == 0) return;
    std::string snapshot = fileManager::readTextFile(fileOf(number));
    if (!restore(snapshot)) return;
    steps = moved;
    current = std::move(snapshot);
}
