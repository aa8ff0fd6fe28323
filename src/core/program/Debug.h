// The program's debug log, kept in memory: code anywhere appends lines while collection is switched on, and
// the debug window shows them. A caller that would spend time on building a line asks isDebugActive first.
#pragma once

#include "core/text/formatOutput.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Debug {

struct State {
    std::vector<std::string> debugLines;  // all slots at once, from the first line stored
    int debugLineCount = 0;               // slots in use, counted from the first
    bool debugActive = false;
    bool collapseDebug = false;  // leaves hidden stretches out
    bool hiddenMode = false;     // between debugPrintHidden and endHidden
    formatOutput debugFormatter;
    std::string debugDelimiter;
};
inline State state;

void setDebugActive(bool isActive);
bool isDebugActive();

void debugPrint(std::string_view text);

/// Begins a bulky stretch: while collapseDebug is on, nothing behind this line is kept until endHidden.
void debugPrintHidden(std::string_view text);
void endHidden();

/// Begins a new listing. The first line of the old one stays above it.
void clearDebug();

/// Drops every line.
void eraseLines();

/// The lines kept, in order. When there were too many, the last one says so.
std::span<const std::string> keptLines();
std::string getText();

/// Shows a text at once, also while collection is off.
void debugPopup(const std::string& text);

/// The columns that a listing asks for. Lines are kept as they were printed all the same.
void setDebugFormat(std::string_view format);
void setDebugDelimiter(std::string_view delimiter);

/// Takes collapseDebug from its settings file; start-up does this.
void readCollapseMode();

}  // namespace Debug

namespace Utils {

/// Appends a line of four columns to the debug log.
void debugColumns(std::string_view first, std::string_view second, std::string_view third,
                  std::string_view fourth);

}  // namespace Utils
