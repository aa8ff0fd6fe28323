// Draws a job and its sheets as the print screen shows them, and as the quilt map prints them.
#pragma once

#include "io/printing/PrintWindow.h"
#include "io/printing/SheetLayout.h"

#include <QImage>

namespace platform {
class Picture;
}

namespace PrintHandler {

struct Options {
    bool showStitch = true;  // every second stitch is lighter
    bool showBlockLines = true;
    bool showPaging = true;
    bool showPatternMarkers = true;
};

/// A job as the user has set it up.
struct Printout {
    Job job;
    std::vector<platform::Line> printStitches;
    SheetLayout layout;
    Options options;
    std::string caption;
};

inline constexpr int blockLineColour = 0xD9D9D9;

/// The bounds with a margin.
platform::Scale previewScale(const Job& job);

// The picture's drawWidth is that of the thinnest lines.

/// Block lines, stitches and markers.
void drawDesign(platform::Picture& picture, const Printout& printout);
/// The sheets and the frame of the window.
void drawPagingOverlay(platform::Picture& picture, const SheetLayout& layout);
/// A single sheet has none.
void drawSheetNumbers(platform::Picture& picture, const SheetLayout& layout);
void drawGrabHandle(platform::Picture& picture, const Area& window, GrabHandle handle);

/// All that the options ask for, fine enough for paper.
QImage drawQuiltMap(const Printout& printout);

}  // namespace PrintHandler
