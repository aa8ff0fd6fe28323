/*
 * Collects text lines and the box around the sewn stitches, and evaluates a warning about the safe
 * area. Lines gather in shared state; addCoords() and getSewnExtents() push the whole log to the
 * sewing screen, while addLine() alone does not. For a run, clearExtents() comes first,
 * updateExtents() with the stitches, and getSewnExtents() at the end.
 */
#include "carriage/control/ZonePlacementCapture.h"

#include "carriage/control/rvCalibrate.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/points/sewingValues.h"
#include "ui/launchers.h"

#include <cmath>

namespace ZonePlacementCapture {

namespace {

std::string inches(float value) {
    return numbers::toText(numbers::roundTo(value, 3));
}

void refreshCaptureBox() {
    sewingView::shown().showCapture(toString());
}

}  // namespace

void init() {
    state.lines.clear();
}

void addCoords(std::string_view cmd, float x, float y) {
    // The command is padded to 25 characters and each coordinate to 10, which lines the entries up
    // in columns.
    addLine(Utils::padString(cmd, 25, 0, " ") + Utils::padString(inches(x), 10, 2, " ") +
            Utils::padString(inches(y), 10, 2, " "));
    refreshCaptureBox();
}

void addLine(std::string_view text) {
    state.lines.emplace_back(text);
}

std::string toString() {
    // Of the same length, so that the columns stay.
    return text::replaceAll(text::join(state.lines, text::lineEnd), "slave  ", "captive");
}

void toNotepad() {
    Utils::showQuickText(toString());
}

void clearExtents() {
    state.sewnExtents.init();
}

void updateExtents(float x, float y) {
    state.sewnExtents.updateExtents(x, y);
}

void getSewnExtents() {
    const auto [minX, minY, maxX, maxY] = state.sewnExtents.GetExtents();
    const MyPoint size = rvCalibrate::toInches({maxX - minX, maxY - minY});
    const MyPoint topLeft = rvCalibrate::toInches({minX, minY});
    const MyPoint bottomRight = rvCalibrate::toInches({maxX, maxY});
    addLine("");
    addLine("Sewn Extents    w x h:   " + inches(size.x) + " x " + inches(size.y));
    // The sign is dropped: an edge at -1.5 inches is logged as 1.5.
    addLine("  Left:   " + inches(std::fabs(topLeft.x)));
    addLine("  Top:    " + inches(std::fabs(topLeft.y)));
    addLine("  Right:  " + inches(std::fabs(bottomRight.x)));
    addLine("  Bottom: " + inches(std::fabs(bottomRight.y)));
    addLine("");
    // One refresh for the whole block, since addLine() does not make any.
    refreshCaptureBox();
}

}  // namespace ZonePlacementCapture

void SafeAreaEvaluator::captureCallingInfo(float width, std::string_view app, std::string_view function) {
    designWidth = width;
    // Copies, so that a later change of the safe area does not alter what was noted for this call.
    safeAreaWidth = sewingValues::state.safeAreaWidth;
    safeAreaHeight = sewingValues::state.safeAreaHeight;
    callingApp = app;
    callingFunction = function;
}

std::string SafeAreaEvaluator::evaluateDims() const {
    // Tested first, so a recording passes even when no application was noted.
    if (callingFunction == "RECORD") return "YES";
    if (callingApp.empty()) return "Yes";
    return TsUtilities::tsMessageBox("FILE:Zone Safe Area Warning", "", "OK");
}
