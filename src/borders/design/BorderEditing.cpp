/*
 * Runs an editing session on one border: it applies changes, keeps their undo steps and remembers
 * what has been saved. Most changes pass through change or changeCorner, which edit the design,
 * refit the corners and call commit; commit lays the border out, stores a step and signals the
 * change. A step is the text of the design, kept in memory and, where possible, in a file from
 * which a later session resumes. The text in current stands for the present design: pushStep
 * compares against it, and writeStep compares it with saved. begin has to come first, since it
 * sets up the undo stack and the first step.
 */
#include "borders/design/BorderEditing.h"

#include "borders/design/borderFile.h"
#include "borders/design/borderSewing.h"
#include "carriage/control/safeArea.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"

#include <algorithm>
#include <cmath>

using borders::CornerFit;
using borders::isJoined;

namespace {

// A curve to an end of the border begins with a handle above its point.
void giveCurvesTheirHandles(BorderDesign& design) {
    for (const BorderSide side : bothSides) {
        SewAlignment& align = design.sewAlign[side];
        const GapBlock* const gap = design.gapManager.endGap(side);
        // An existing handle is left alone, and a curve without an end point has to wait until one
        // is set.
        if (!gap || gap->linetype != GapSettings::spline || !align.isSet() || align.hasHandle()) continue;
        // Smaller y is up, so on the top edge the handle goes to smaller y, on the bottom edge to
        // larger. With a border 8 wide it lies 2 away from the point.
        const float towardsEdge = design.borderEdge == BorderEdge::top ? -1 : 1;
        align.setTiltPoint(
            {align.getEndPoint().x, align.getEndPoint().y + towardsEdge * design.autoBorderWidth / 4});
    }
}

/// The ends of a corner pattern leave open which of two ways round it goes. Its body belongs on the side of
/// the quilt's corner, which is that of the smallest x and y.
bool liesInwards(const NormalPattern& corner) {
    constexpr float clearly = 0.1F;
    const auto [start, end] = corner.getNormalEndPoints();
    double sum = 0, count = 0;
    for (const MyPoint point : corner.points()) {
        if (!isPlace(point)) continue;
        sum += point.x + point.y;
        ++count;
    }
    // Compares the mean of x + y over the points with that of the two ends. Ends at (0, 10) and
    // (10, 0) give 10; a body around (8, 8) gives 16, so it lies inwards. The count guards the
    // division for a pattern without points.
    return count > 0 && sum / count - (start.x + start.y + end.x + end.y) / 2 > clearly;
}

void tellOfOldMarks() {
    TsUtilities::tsMessageBox("", "The Safe Area is another one now, so the border has to be placed anew.",
                              "OK");
}

}  // namespace

// The design as a whole

void BorderEditing::begin() {
    edited.initBorderObject();
    undoStack.stackCreate("Borders");
    const bool resumes = undoStack.conditionalStackInit(false);
    if (resumes && readStep(undoStack.stackPointer())) {
        // Read once more for the two tags that belong to the session and not to the design.
        const std::string step = fileManager::readTextFile(stepFile(undoStack.stackPointer()));
        savedPath = xmiUtils::getTag(step, "SAVEDAS");
        if (endOldMarks()) tellOfOldMarks();
        // Taken after endOldMarks, which may have laid the border anew. It is set directly,
        // because resuming adds no step.
        current = edited.toString();
        if (Utils::isOn(xmiUtils::viewTag(step, "ISSAVED")) && fileManager::fileExists(savedPath))
            saved = current;
    } else {
        // A stack whose step cannot be read is started afresh.
        if (resumes) undoStack.stackInit();
        // An untouched design is no session to be resumed.
        if (undoStack.stackPointer() == 0) undoStack.writeStackParms(true);
        pushStep();
    }
    Q_EMIT changed();
}

void BorderEditing::startAfresh() {
    edited.initBorderObject();
    // Cleared before commit, so that the new step does not carry the path of the former border.
    savedPath.clear();
    commit("ALL");
}

bool BorderEditing::open(const std::string& path) {
    if (!borderFile::open(edited, path)) return false;
    if (endOldMarks()) tellOfOldMarks();
    // Must come before noteSaved, which takes the text in current as the saved one.
    pushStep();
    noteSaved(path);
    Q_EMIT changed();
    return true;
}

bool BorderEditing::save(const std::string& path) {
    if (!borderFile::save(edited, path)) return false;
    // The outcome for the thumbnail is not asked for: the border counts as saved once its own file
    // is written.
    borderFile::saveThumbnail(edited, path);
    noteSaved(path);
    Q_EMIT changed();
    return true;
}

std::string BorderEditing::name() const {
    return fileManager::getFileName(savedPath);
}

void BorderEditing::noteSaved(const std::string& path) {
    savedPath = path;
    saved = current;
    noteInStep();
}

/// For when this session is resumed.
void BorderEditing::noteInStep() const {
    // Writes the present step again, since its tags for the path and the saved state may have
    // changed. Without step files there is nothing to update.
    if (canResume) writeStep(undoStack.stackPointer());
}

std::string BorderEditing::stepFile(int number) const {
    return undoStack.stackFileName() + "_undoBorder" + numbers::toText(number) + ".bdr";
}

bool BorderEditing::readStep(int number) {
    // Steps of this session come from memory. Others are read from their file, which holds the
    // design and its pattern files in one text, hence the same argument twice.
    if (steps.contains(number)) return edited.toObject(steps[number]);
    const std::string file = fileManager::readTextFile(stepFile(number));
    return borderFile::readDesign(edited, file, file);
}

void BorderEditing::pushStep() {
    std::string text = edited.toString();
    // A change that leaves the text as it was makes no step.
    if (text == current) return;
    const bool isFirst = current.empty();
    // Must be set before the step is written, because writeStep writes current. isFirst is taken
    // earlier, while the old value is still there.
    current = std::move(text);
    canResume = undoStack.pushWritten([this](int number) { return writeStep(number); });
    // If the file cannot be written, the step still counts, but lives only in memory, and the
    // session cannot be resumed from it.
    if (!canResume) undoStack.Push();
    // After an undo a new change reuses the number, and its text replaces the step that was
    // undone.
    steps[undoStack.stackPointer()] = current;
    if (canResume && !isFirst) undoStack.writeStackParms();
}

bool BorderEditing::writeStep(int number) const {
    return fileManager::writeTextFile(stepFile(number),
                                      current + borderFile::patternFiles(edited) +
                                          xmiUtils::makeTag(savedPath, "SAVEDAS") +
                                          xmiUtils::makeTag(Utils::formatOnOff(current == saved), "ISSAVED"));
}

void BorderEditing::restore(int (Stacker::*move)()) {
    // The move is tried on a copy, so the stack keeps its position when there is no step to go to
    // or the step cannot be read.
    Stacker moved = undoStack;
    const int number = (moved.*move)();
    if (number == 0) return;
    if (!readStep(number)) {
        TsUtilities::tsMessageBox("", "That step of your last session can no longer be read.", "OK");
        return;
    }
    endOldMarks();
    undoStack = moved;
    undoStack.writeStackParms();
    current = edited.toString();
    // The step's file gets the present path and saved state, which may differ from those at the
    // time it was written.
    noteInStep();
    Q_EMIT changed();
}

/// A border that is sewn where it was marked lies as designed again, once that is another place. The zones of
/// a long one are placed one by one.
bool BorderEditing::endOldMarks() {
    // Nothing is done when either origin is unknown, when both are the same, or when the border
    // needs zones. True means that the border has been laid level and the caller may tell the
    // quilter.
    const std::string &marked = design().markedFrom, &origin = safeArea::state.cornersTakenAt;
    if (marked.empty() || origin.empty() || marked == origin || borderSewing::needsZones(edited))
        return false;
    edited.layLevel();
    return true;
}

// Changes

void BorderEditing::commit(std::string_view guiAction) {
    // The order matters: handles belong to the design that is laid out, and the step has to hold
    // the result of the layout.
    giveCurvesTheirHandles(edited.design);
    edited.renderBorder(guiAction);
    pushStep();
    Q_EMIT changed();
}

CornerFit BorderEditing::usualFit() const {
    return design().joinCode[BorderDesign::CornerToBorder] == 'E' ? CornerFit::joinedOuter
                                                                  : CornerFit::spacedOuter;
}

void BorderEditing::change(const Edit& edit, std::string_view guiAction) {
    const bool hadCorners = edited.hasLCorners();
    // The fit is read before the edit, which may change it. A border that had corners keeps its
    // fit, even if that is none; one that had no corners gets the usual fit, worked out from the
    // join after the edit.
    const auto fit = edited.cornerFit();
    edit(edited.design);
    edited.refitCorners(hadCorners ? fit : usualFit());
    commit(guiAction);
}

void BorderEditing::changeCorner(const Edit& edit, std::string_view guiAction) {
    const auto fit = edited.cornerFit();
    edit(edited.design);
    // Unlike change, this falls back on the usual fit whenever there was none, even if the border
    // had corners already.
    edited.refitCorners(fit.value_or(usualFit()));
    commit(guiAction);
}

void BorderEditing::noteMark() {
    edited.design.markedFrom = safeArea::state.cornersTakenAt;
}

void BorderEditing::noteSewn(const std::vector<int>& gaps) {
    const int last = static_cast<int>(std::ssize(edited.layout().gaps)) - 1;
    // The fills are limited, not the corners.
    const int corners = design().hasCorners() ? 1 : 0;
    const auto note = [&](Sided<MyPoint>& sewn, BorderSide side, int gap, MyPoint place) {
        if (std::ranges::count(gaps, gap) > 0) sewn[side] = place;
    };
    for (const BorderSide side : bothSides) {
        const bool isLeft = side == BorderSide::left;
        note(sewnPoints, side, isLeft ? 0 : last, design().sewAlign[side].getEndPoint());
        note(sewnLimits, side, isLeft ? corners : last - corners, design().userEdge[side]);
    }
}

void BorderEditing::setBorderEdge(BorderEdge edge) {
    // The edit works on the whole border object, so the lambda ignores the design it is given. It
    // still goes through change for the refitting, the layout and the step.
    change([&](BorderDesign&) { edited.setBorderEdge(edge); });
}

void BorderEditing::setSize(float length, float width) {
    change([&](BorderDesign&) { edited.makeBorderByDesign(length, width); });
}

void BorderEditing::setBorderPoint(MyPoint place, int handle, bool byWid, bool lockVert) {
    change([&](BorderDesign& design) {
        for (const BorderSide side : bothSides) {
            // Points that are still where noteSewn recorded them belong to what has been sewn and
            // are dropped before the border moves. A point set elsewhere since then differs from
            // the record and stays.
            if (design.userEdge[side] == sewnLimits[side]) design.userEdge[side] = {emptyPoint, emptyPoint};
            if (design.sewAlign[side].getEndPoint() == sewnPoints[side]) design.sewAlign[side] = {};
        }
        edited.setBorderPoint(place, handle, byWid, lockVert);
    });
}

void BorderEditing::setWidth(float width, bool byWid, bool lockVert) {
    change([&](BorderDesign& design) {
        // Set before the last point is placed again at its own position, so that placing it works
        // with the new width.
        design.autoBorderWidth = width;
        const int handle = design.bLines.getLastIdx();
        if (byWid)
            edited.setBorderPoint(design.bLines.getPoint(handle, design.hasBareEnds()), handle, byWid,
                                  lockVert);
    });
}

void BorderEditing::readPattern(PatternKind kind, const std::string& path) {
    // In the order of PatternKind, which serves as the index. The words have to match the actions
    // in the table of gap rules.
    constexpr std::string_view actions[] = {"READCORNER", "READBORDER", "READMIDDLE"};
    auto fit = edited.cornerFit();
    const bool hadNeighbour = edited.parts().letters.size() > 2;
    // A pattern that cannot be read ends the action without a step or a signal.
    if (!edited.readPattern(kind, borderFile::asNativePattern(path))) return;
    // Half a turn, kept below 360: a corner at 270 goes to 450 and so to 90.
    if (kind == PatternKind::corner && edited.hasLCorners() && liesInwards(edited.patterns.corner.pattern()))
        edited.design.cornerRotate = std::fmod(edited.design.cornerRotate + 180, 360.0F);
    if (kind == PatternKind::corner && !fit) fit = usualFit();
    // While there were at most two parts, a spaced fit is not taken over. The usual fit follows
    // the join letter instead, and for 'E' that is joinedOuter.
    if (!hadNeighbour && fit == CornerFit::spacedOuter) fit = usualFit();
    edited.refitCorners(fit);
    commit(actions[static_cast<int>(kind)]);
}

void BorderEditing::removePattern(PatternKind kind) {
    constexpr std::string_view actions[] = {"REMOVECORNER", "REMOVEBORDER", "REMOVEMIDDLE"};
    change([&](BorderDesign&) { edited.removePattern(kind); }, actions[static_cast<int>(kind)]);
}

void BorderEditing::setJoin(BorderDesign::Join join, char letter) {
    // Corners have to be fitted anew when the join becomes 'E' and also when they leave a joined
    // fit. Any other change of a join only stores the letter.
    const bool fitsCorners = join == BorderDesign::CornerToBorder && edited.hasLCorners() &&
                             (letter == 'E' || isJoined(edited.cornerFit()));
    if (!fitsCorners) return change([&](BorderDesign& design) { design.joinCode[join] = letter; });
    // Joining by the ends has given them another size, which ends with it.
    edited.design.joinCode[join] = letter;
    // The letter is stored first, because usualFit reads it.
    fitCorners(usualFit());
}

void BorderEditing::fitCorners(CornerFit fit) {
    char& join = edited.design.joinCode[BorderDesign::CornerToBorder];
    // The letter changes only where it contradicts the fit. A spaced fit keeps 'S' or 'W' and
    // turns 'E' into 'W'.
    if (isJoined(fit) != (join == 'E')) join = isJoined(fit) ? 'E' : 'W';
    edited.refitCorners(fit);
    commit({});
}

void BorderEditing::setCornerParm(BorderSide side, float CornerParms::*parm, float value) {
    // No refitting follows, so the value stands as it was given. With the lock on, both corners
    // get it.
    for (const BorderSide each : bothSides)
        if (each == side || design().cornerLock) edited.design.cornerParms[each].*parm = value;
    commit({});
}

bool BorderEditing::areCornersMisfit() const {
    const auto& corners = design().cornerParms;
    const float width = borders::worseLegWidth(corners.left);
    const auto isOutside = [](const CornerParms& corner) {
        return std::min(corner.alongOffset, corner.acrossOffset) < -0.1F;
    };
    // Reports legs narrower than 0.1 or wider than 2 sides of the corner square, and offsets more
    // than 0.1 outside it, but only for corners with a joined fit.
    return (width < 0.1F || width > 2 || isOutside(corners.left) || isOutside(corners.right)) &&
           isJoined(edited.cornerFit());
}

void BorderEditing::setSewPoint(BorderSide side, MyPoint place) {
    change([&](BorderDesign& design) {
        design.sewAlign[side].setEndPoint(place);
        GapBlock* const gap = design.gapManager.endGap(side);
        // An end point needs something that leads to it, so an open gap becomes a line. A line or
        // a curve keeps its kind.
        if (gap && gap->linetype == GapSettings::open) gap->linetype = GapSettings::line;
    });
}

void BorderEditing::setSewHandle(BorderSide side, MyPoint place) {
    change([&](BorderDesign& design) {
        design.sewAlign[side].setTiltPoint(place);
        // A handle makes sense only for a curve, so the gap becomes one whatever it was.
        if (GapBlock* const gap = design.gapManager.endGap(side)) gap->linetype = GapSettings::spline;
    });
}

void BorderEditing::select(const std::function<void(GapManager&)>& choose) {
    // A selection is not a change of the border: it is neither laid out nor made an undo step, but
    // the view is told.
    choose(edited.design.gapManager);
    Q_EMIT changed();
}
