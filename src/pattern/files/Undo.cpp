#include "pattern/files/Undo.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/segmentStore.h"
#include "platform/files.h"
#include "platform/paths.h"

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

bool write(int number) {
    using namespace nativeText;
    return platform::writeFile(patternFile(number),
                               write(ArrayHandler::topLayer(), patternFormat, Quotes::everywhere)) &&
           platform::writeFile(mirrorFile(number), write(ArrayHandler::mirrors(), mirrorFormat,
                                                         Quotes::everywhere, Record::mirror));
}

bool load(int number) {
    const auto pattern = nativeText::readFile(patternFile(number), nativeText::patternFormat);
    const auto mirrors =
        nativeText::readFile(mirrorFile(number), nativeText::mirrorFormat, nativeText::Record::mirror);
    if (!Utils::checkPatternReadResult(std::min(pattern.status, mirrors.status))) return false;
    ArrayHandler::setTopLayer(pattern.segments);
    ArrayHandler::setMirrors(mirrors.segments);
    if (auto* view = ArrayHandler::state.view) view->redrawPattern();
    stack().writeStackParms(false);
    return true;
}

}  // namespace

void saveUndoState() {
    const Stacker before = stack();
    const int number = stack().Push();
    PatternFiler::state.currentPatternFile.clear();
    if (write(number)) {
        stack().writeStackParms(false);
        return;
    }
    stack() = before;
    TsUtilities::tsMessageBox("", "This step cannot be undone:\r\n" + platform::fileError(), "OK");
}

void undoPattern(bool noStep) {
    const Stacker before = stack();
    if (!noStep) stack().Pop();
    const int number = stack().stackPointer();
    if (number != 0 && !load(number)) stack() = before;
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
