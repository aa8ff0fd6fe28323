/*
 * Keeps a path led by hand as a list of points, with a pen-up point at each pause, and turns it
 * into a picture, flat lines and a saved file. Replies of the controller enter through recordDraw,
 * are converted to inches and pass the filter of addRecordPoint. Saving runs from the points to
 * the flat lines, then to the holder and the file. Drawing, saving and the test for content share
 * one rule for which neighbours form a line, so they agree about pauses. savedAs is emptied by a
 * new line and set by a successful write, which tells whether anything is still unsaved.
 */
#include "sewing/frontPanel/recording.h"

#include "carriage/control/RecordFunctions.h"
#include "carriage/control/rvCalibrate.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "io/imports/ImpExp.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "platform/files.h"
#include "platform/picture.h"
#include "sewing/placing/placementPicture.h"
#include "ui/messages/questions.h"

#include <algorithm>
#include <cmath>

namespace modDraw {

namespace {

constexpr int lineWidth = 2;
constexpr double shortestLine = 0.02;  // less is the trembling of a machine that stands still

// For the points A, B, pen-up, C, D this accepts A-B and C-D and refuses the pairs around the
// pause.
bool makeLine(MyPoint from, MyPoint to) {
    return !isPenUp(from) && !isPenUp(to);
}

template <typename Take>
void forEachLine(Take&& take) {
    const auto& points = state.recordPoints;
    // Starting at 1 and looking back keeps an empty list or a single point from giving a line.
    for (std::size_t i = 1; i < points.size(); ++i)
        if (makeLine(points[i - 1], points[i])) take(points[i - 1], points[i]);
}

}  // namespace

void addRecordPoint(MyPoint place) {
    auto& points = state.recordPoints;
    // One point more than mostLines is let in, because an unbroken path of n lines has n + 1
    // points.
    if (!RecordState::state.recordOn || !isPlace(place) || points.size() > Flatten::mostLines) return;
    // The first point after a pause makes no line yet, so it is stored without the distance test
    // and leaves savedAs alone.
    if (!points.empty() && makeLine(points.back(), place)) {
        const MyPoint last = points.back();
        // The distance is taken from the last stored point, so slow movement is not lost. With
        // steps of 0.015 the first is dropped, and the second, now 0.03 away, is stored.
        if (std::hypot(place.x - last.x, place.y - last.y) < shortestLine) return;
        stitchSupport::drawAline(last, place, plotColours::blue, lineWidth, false);
        state.savedAs.clear();
    }
    points.push_back(place);
}

void addRecordBreak() {
    auto& points = state.recordPoints;
    // No break is stored at the beginning or straight after another one, so repeated pauses add
    // nothing.
    if (!points.empty() && !isPenUp(points.back())) points.push_back(breakPoint);
}

void recordToFlatLines() {
    Flatten::clearFlatLines();
    auto& lines = Flatten::state.flatLines;
    forEachLine([&](MyPoint from, MyPoint to) { lines.push_back({{from.x, from.y, to.x, to.y}, 0}); });
    Flatten::state.flatLineCount = static_cast<int>(lines.size());
    Flatten::makePrimitiveExtents();
}

// The flat lines are replaced even when the write fails, but savedAs changes only after it has
// succeeded.
bool writeRecording(const std::string& path) {
    recordToFlatLines();
    ImpExp::flatArrayToHolder();
    if (!ieHolder::state.shared.saveHolderAsKPF(path)) {
        TsUtilities::tsMessageBox("", "The recording could not be saved:\r\n" + platform::fileError(), "OK");
        return false;
    }
    state.savedAs = path;
    return true;
}

bool hasRecording() {
    // The search is for the first neighbours that makeLine accepts, not for equal ones. Single
    // points between pauses therefore do not count as a recording.
    return std::ranges::adjacent_find(state.recordPoints, makeLine) != state.recordPoints.end();
}

void drawRecording() {
    stitchSupport::clearQuiltingPicture();
    forEachLine([](MyPoint from, MyPoint to) {
        stitchSupport::drawAline(from, to, plotColours::blue, lineWidth, false);
    });
    if (platform::Picture* picture = plotObject::shared().destObj) picture->refresh();
}

}  // namespace modDraw

namespace rvControlPanelProcs {

void recordDraw(int encoderX, int encoderY) {
    if (RecordState::state.recordOn)
        modDraw::addRecordPoint(
            rvCalibrate::encoderToInches({static_cast<double>(encoderX), static_cast<double>(encoderY)}));
}

void recordDrawReset() {
    // A fresh state drops the points and the file name together. The drawing at the end then finds
    // no lines and leaves an empty picture.
    modDraw::state = {};
    Flatten::clearFlatLines();
    copyrighthandler::state.currentCopyright.clear();
    modDraw::drawRecording();
}

}  // namespace rvControlPanelProcs

namespace TsUtilities {

bool finishRecording(bool prompt) {
    if (!modDraw::hasRecording()) {
        tsMessageBox("", "There is no pattern.", "OK");
        return false;
    }
    if (prompt) tsMessageBox("", "You will now be prompted to save your pattern", "OK");
    Defines::setFileDialogMode(fileDialog::savePattern);
    const std::string path = fileDialog::show();
    // The order matters: a cancelled dialog gives an empty path, and then neither the question
    // about overwriting nor the write takes place.
    const bool isSaved = !path.empty() && mayOverwrite(path) && modDraw::writeRecording(path);
    fileDialog::state.fileDialogResult = isSaved ? path : std::string();
    return isSaved;
}

bool mayLeaveRecording() {
    if (!modDraw::hasRecording() || !modDraw::state.savedAs.empty()) return true;
    return mayLeaveUnsaved([] { return finishRecording(false); }, "Record",
                           "Do you wish to save your pattern?");
}

}  // namespace TsUtilities
