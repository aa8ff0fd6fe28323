/*
 * Keeps the history of the design as numbered sets of files, whose numbers come from the undo
 * stack in ArrayHandler. Saving lets the stack choose a number and write the step under it; undo
 * and redo move the stack first and then load the step it points to. If loading fails, the stack
 * is put back from a copy, so it keeps agreeing with the design on the screen.
 */
#include "pattern/files/Undo.h"

#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <algorithm>

namespace Undo {

namespace {

Stacker& stack() {
    return ArrayHandler::state.undoStack;
}
std::string patternFile(int number) {
    return stack().stackFileName() + "_undoKPF" + numbers::toText(number) + ".kpf";
}
std::string mirrorFile(int number) {
    return stack().stackFileName() + "_undoKMF" + numbers::toText(number) + ".kmf";
}
std::string bottomFile(int number) {
    return stack().stackFileName() + "_undoBottom" + numbers::toText(number) + ".kpf";
}

bool writeBottomLayer(int number) {
    using namespace nativeText;
    auto& store = ArrayHandler::state;
    const std::string file = bottomFile(number);
    // A number can be used again, so a bottom file left from an earlier step must go; otherwise
    // load would take it for part of this one. Having nothing to remove counts as success.
    if (store.bottomCount == 0) return !fileManager::fileExists(file) || platform::removeFile(file);
    return platform::writeFile(
        file, write(store.bottomLayer.first(store.bottomCount), patternFormat, Quotes::everywhere));
}

bool write(int number) {
    using namespace nativeText;
    std::string pattern = write(ArrayHandler::topLayer(), patternFormat, Quotes::everywhere);
    pattern += copyrighthandler::getHeaderElement();
    // Stops at the first failure, and the step counts only when all its parts are written.
    return platform::writeFile(patternFile(number), pattern) &&
           platform::writeFile(mirrorFile(number), write(ArrayHandler::mirrors(), mirrorFormat,
                                                         Quotes::everywhere, Record::mirror)) &&
           writeBottomLayer(number);
}

nativeText::Records readBottomLayer(int number) {
    // No file means that the step had no bottom layer, which is an empty result and not an error.
    if (!fileManager::fileExists(bottomFile(number))) return {.status = nativeText::wasRead, .segments = {}};
    return nativeText::readFile(bottomFile(number), nativeText::patternFormat);
}

// Merges the notices so that none is lost. With "A" in hand, a step with "A B" takes over and one
// with "B" is appended; with "A B" in hand, a step with "A" changes nothing. A resumed history
// takes the notice of the step as it is.
void takeNotice(const std::string& ofStep, bool isResumed) {
    const std::string_view inHand = copyrighthandler::getNotice();
    if (isResumed || ofStep.find(inHand) != std::string::npos) {
        copyrighthandler::state.currentCopyright = ofStep;
    } else if (inHand.find(ofStep) == std::string_view::npos) {
        copyrighthandler::appendLine(ofStep);
    }
}

bool load(int number, bool isResumed = false) {
    auto& store = ArrayHandler::state;
    const auto pattern = nativeText::readFile(patternFile(number), nativeText::patternFormat);
    const auto mirrors =
        nativeText::readFile(mirrorFile(number), nativeText::mirrorFormat, nativeText::Record::mirror);
    const auto bottom = readBottomLayer(number);
    // One check on the lowest status covers the three files, with at most one message, and comes
    // before any layer is touched.
    if (!Utils::checkPatternReadResult(std::min({pattern.status, mirrors.status, bottom.status})))
        return false;
    ArrayHandler::setTopLayer(pattern.segments);
    ArrayHandler::setMirrors(mirrors.segments);
    std::ranges::copy(bottom.segments, &store.bottomLayer[0]);
    // The copy overwrites only the front of the bottom layer; this count tells how much of it is
    // valid.
    store.bottomCount = static_cast<int>(bottom.segments.size());
    takeNotice(copyrighthandler::getPatternHeader(patternFile(number)), isResumed);
    if (store.view) {
        store.view->refreshBackground();
        store.view->redrawPattern();
    }
    // Reached only when the step was loaded, so a move that the caller takes back is not recorded
    // here.
    stack().writeStackParms(false);
    return true;
}

}  // namespace

void saveUndoState() {
    // The design has changed even if the step cannot be written, so the file name is cleared
    // first.
    PatternFiler::state.currentPatternFile.clear();
    if (stack().pushWritten(write)) stack().writeStackParms();
}

void undoPattern(bool noStep) {
    // A copy of the whole stack, since Pop changes it before it is known whether the step can be
    // read.
    const Stacker before = stack();
    if (!noStep) stack().Pop();
    const int number = stack().stackPointer();
    // With `noStep` the pointer has not moved, so the current step is loaded again. Number 0 loads
    // nothing and leaves the design as it is.
    if (number != 0 && !load(number, noStep)) stack() = before;
}

void redoPattern() {
    const Stacker before = stack();
    const int number = stack().UnPop();
    if (number != 0 && !load(number)) stack() = before;
}

void makeUndoFolders() {
    for (const char* folder : {"Optimize", "Morvane", "Rindle", "Corvanel"})
        fileManager::createFolder(platform::installFolder() + "Undo\\" + folder);
}

}  // namespace Undo
