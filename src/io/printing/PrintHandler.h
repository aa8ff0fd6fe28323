// The printer: its set-up, a pattern at true size on as many sheets as it takes, and the quilt map on one.
// Where there is no printer, or a file was chosen in its place, all sheets go into one PDF file.
#pragma once

#include "io/printing/printPreview.h"

#include <QPrinter>

#include <functional>
#include <memory>
#include <span>

class QWidget;

namespace PrintHandler {

struct State {
    /// What was chosen for it holds until the program ends. Looking for printers takes time, so it is made
    /// when it is first needed.
    std::unique_ptr<QPrinter> printer;
};
inline State state;

QPrinter& printer();
/// The system's dialog. False when it was cancelled.
bool printerSetup(QWidget* owner);
Orientation orientation();
void setOrientation(Orientation orientation);

/// Where prints go: the printer's name, or words for a file.
std::string destinationName();

struct Destination {
    std::string file;  // empty: the printer
};
/// Asks for the name of a file if one is needed, and before a file is replaced. Nothing when the user gave
/// up.
std::optional<Destination> chooseDestination();

// False when nothing or not all was printed. The user is told of a failure. A file is written whole or not at
// all.

/// Events are handled between the sheets.
bool printPattern(const Printout& printout, std::span<const int> sheets, const Destination& destination,
                  const std::function<bool()>& isStopped);
bool printQuiltMap(const Printout& printout, const Destination& destination);

}  // namespace PrintHandler
