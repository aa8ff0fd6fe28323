/*
 * Keeps a copy in memory of the step that the undo stack points at, and writes a new step only
 * when the design differs from that copy. Saving, undoing, redoing and resuming all end by taking
 * the copy anew, so that the next comparison is made against the step that is then current.
 */
#include "designers/editing/history.h"

#include "core/files/Defines.h"
#include "designers/editing/transformBox.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/Undo.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <utility>

using ArrayHandler::mirrors;
using ArrayHandler::topLayer;

namespace editing {

namespace {

Stacker& stack() {
    return ArrayHandler::state.undoStack;
}

struct Step {
    int number = -1;
    std::vector<Segment> layer, mirrors, bottom;
    std::string notice;
} current;

std::span<Segment> bottomLayer() {
    return ArrayHandler::state.bottomLayer.first(ArrayHandler::state.bottomCount);
}

void rememberStep() {
    current.number = stack().stackPointer();
    current.layer.assign(topLayer().begin(), topLayer().end());
    current.mirrors.assign(mirrors().begin(), mirrors().end());
    current.bottom.assign(bottomLayer().begin(), bottomLayer().end());
    current.notice = copyrighthandler::getNotice();
}

// The number is compared first, so a stack pointer that has moved settles the matter before any
// segment is looked at.
bool isCurrentStep() {
    return current.number == stack().stackPointer() && current.notice == copyrighthandler::getNotice() &&
           std::ranges::equal(bottomLayer(), current.bottom, ArrayHandler::isSameShape) &&
           std::ranges::equal(topLayer(), current.layer, ArrayHandler::isSameShape) &&
           std::ranges::equal(mirrors(), current.mirrors, ArrayHandler::isSameShape);
}

}  // namespace

bool beginHistory() {
    current = {};
    stack().stackCreate("Corvanel");
    Stacker::setSessionName("Corvanel");
    if (!topLayer().empty()) {
        stack().keepLastBelow();
    } else if (stack().conditionalStackInit(false)) {
        // The design that is read back here is a step already, so it is only remembered. With the
        // copy cleared above, saveStep() would store it a second time.
        Undo::undoPattern(true);
        rememberStep();
        return true;
    }
    Stacker::resetAnySession(Defines::installed(R"(Undo\Optimize\OptimizeParms.txt)"));
    saveStep();
    return false;
}

void endHistory() {
    stack().writeStackParms(true);
    current = {};
}

void saveStep() {
    if (isCurrentStep()) return;
    Undo::saveUndoState();
    rememberStep();
    if (ArrayHandler::isUnchangedSinceSave())
        PatternFiler::state.currentPatternFile = ArrayHandler::getSavedFileName();
}

bool canUndo() {
    // Pop() is tried on a temporary copy of the stack, so that asking leaves the real one where it
    // is. canRedo() does the same with UnPop().
    return state.firstTap || Stacker(stack()).Pop() != 0;
}

bool canRedo() {
    return Stacker(stack()).UnPop() != 0;
}

void undoStep() {
    Boxors::endBoxMode();
    // A line of which only the first tap exists is in no step yet. Undo then takes back that tap
    // alone and leaves the stack untouched; past this line canUndo() answers for the stack only.
    if (std::exchange(state.firstTap, {})) return;
    if (canUndo()) Undo::undoPattern();
    rememberStep();
}

void redoStep() {
    Boxors::endBoxMode();
    state.firstTap.reset();
    Undo::redoPattern();
    rememberStep();
}

}  // namespace editing
