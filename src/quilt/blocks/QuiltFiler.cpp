/*
 * Writes and reads quilt files, and keeps undo steps as numbered files of the same form. Reading
 * parses the text first; only when that succeeds does takeOver put the blocks into the shared
 * grid, write out copies of their patterns and replot. Opening a quilt clears the grid beforehand,
 * while an undo step goes straight to takeOver and so can keep the selection. The undo stack
 * yields step numbers, where 0 stands for no step, and beginSession has to name it before steps
 * can be kept.
 */
#include "quilt/blocks/QuiltFiler.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/programFolders.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/files/PatternFiler.h"
#include "platform/files.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/quiltPictures.h"
#include "quilt/blocks/quiltText.h"
#include "sewing/zones/zonePlaces.h"

#include <map>
#include <set>

using TsUtilities::tsMessageBox;

namespace QuiltFiler {

namespace {

/// The copies in "tmp\". Others keep files there too, so a list tells which are ours, also to a later run.
class PatternCopies {
  public:
    /// `fresh` have just been read, and have no files yet.
    explicit PatternCopies(const std::vector<std::shared_ptr<BlockPattern>>& fresh) {
        const std::string list = fileManager::readTextFile(listFile);
        // Only bare names are accepted, since removeUnused deletes what the list names inside the
        // folder.
        for (const std::string_view name : text::split(list, text::lineEnd))
            if (quiltText::isBareName(name)) ours.insert(text::lowerCase(name));
        for (const BlockPattern* pattern : PatternCtl::patternsInUse())
            if (text::startsWithIgnoringCase(pattern->path, folder))
                inUse[text::lowerCase(pattern->path.substr(folder.size()))] = pattern;
        fileManager::createFolder(folder);
        for (const auto& pattern : fresh)
            unpack(*pattern);
    }

    void removeUnused() {
        std::erase_if(ours, [&](const std::string& name) {
            // A name leaves the list only when its file is reported deleted; otherwise it stays,
            // to be tried again by a later call.
            return !inUse.contains(name) && fileManager::deleteFile(folder + name, true);
        });
        fileManager::updateTextFile(listFile, text::join({ours.begin(), ours.end()}, text::lineEnd));
    }

  private:
    /// A copy that cannot be written is missed only by the designer: the quilt has the pattern itself.
    void unpack(BlockPattern& pattern) {
        // Looks for the first number whose name suits this text. A name is passed over when a
        // pattern in use has it with another text, or when a file that is not ours holds something
        // else. An unused copy of ours may be overwritten.
        for (int number = 1;; ++number) {
            const std::string name = quiltText::numberedName(pattern.path, number);
            const std::string key = text::lowerCase(name);
            if (inUse.contains(key) && inUse[key]->text != pattern.text) continue;
            const auto file = platform::readFile(folder + name);
            const bool isThere = file && PatternCtl::embeddedForm(*file) == pattern.text;
            if (file && !isThere && !ours.contains(key)) continue;
            // A file that already holds the text is used without being added to ours, so one that
            // others put there is not deleted later.
            if (!isThere && platform::writeFile(folder + name, pattern.text)) ours.insert(key);
            inUse[key] = &pattern;
            pattern.path = folder + name;
            // Taken after the write, so that the new copy does not look changed at the next
            // reread.
            pattern.stamp = BlockPattern::stampOf(pattern.path);
            return;
        }
    }

    const std::string folder = programSubfolder("tmp");
    const std::string listFile = folder + "quiltPatterns.txt";
    std::set<std::string> ours;  // names in lower case
    std::map<std::string, const BlockPattern*> inUse;
};

/// The blocks that are selected, and the one that was tapped last, are still those.
void takeOver(const quiltText::Contents& contents) {
    // Selection and corner are noted before the old quilt is replaced below.
    const bool keepsSelection = QuiltCtl::anyBlockSelected();
    const Cell cornerBefore = QuiltCtl::wholeQuilt().last;
    const auto isWithin = [](Cell cell, Cell corner) {
        return cell.col <= corner.col && cell.row <= corner.row;
    };
    QuiltCtl::state.quilt = contents.quilt;
    if (!isWithin(QuiltCtl::state.current, QuiltCtl::wholeQuilt().last)) QuiltCtl::state.current = {};
    auto block = contents.blocks.begin();
    // The contents hold their blocks by columns, one for each cell of the new quilt; another order
    // would scatter them.
    for (const Cell cell : QuiltCtl::wholeQuilt().byColumns()) {
        const bool wasSelected = QuiltCtl::Blocks(cell).selected && isWithin(cell, cornerBefore);
        QuiltCtl::Blocks(cell) = *block++;
        // Cells outside the old quilt count as unselected, whatever was left in them. With nothing
        // selected before, the selection in the contents stands.
        if (keepsSelection) QuiltCtl::Blocks(cell).selected = wasSelected;
    }
    for (const Cell cell : QuiltCtl::wholeQuilt().byColumns()) {
        Block& taken = QuiltCtl::Blocks(cell);
        if (taken.Merged != Block::covered) QuiltCtl::setBlockSelected(cell, taken.selected);
        // An empty block can come without a size, and needs one for the pattern that it is given.
        if (!quiltText::isSize(taken.width) || !quiltText::isSize(taken.height))
            QuiltCtl::spanBlock(taken, QuiltCtl::regionOf(cell));
    }
    // Comes after the blocks are in, because the patterns in use are gathered from them, and
    // copies that only the old blocks used can go. Comes before the replot, which checks the
    // patterns against their files.
    PatternCopies(contents.patterns).removeUnused();
    QuiltCtl::replotQuilt();
}

std::size_t digestOf(const std::string& file) {
    // Only for comparisons within one run, as std::hash promises no equal values in another.
    return std::hash<std::string>()(file);
}

std::optional<quiltText::Contents> readContents(const std::string& path) {
    return quiltText::read(fileManager::readTextFile(path));
}

/// Nothing of the quilt before is left beyond its edges.
void open(const quiltText::Contents& contents) {
    ++state.quiltCount;
    zonePlaces::forgetMarks();
    QuiltCtl::buildQuiltGrid();
    QuiltCtl::unselectAll();
    takeOver(contents);
}

std::string snapshotFile(int number) {
    return state.undoStack.stackFileName() + "_undoQUILT" + numbers::toText(number) + ".qlt";
}

/// Also for a later run.
void noteSteps() {
    state.undoStack.writeStackParms();
    if (QuiltCtl::state.view) QuiltCtl::state.view->showSteps();
}

bool restore(int number) {
    const auto contents = readContents(snapshotFile(number));
    if (contents)
        takeOver(*contents);
    else
        tsMessageBox("", "This step of your work could not be brought back.", "OK");
    return contents.has_value();
}

void step(int (Stacker::*move)()) {
    // Moves a copy, so the stack stays where it was when the step cannot be restored.
    Stacker moved = state.undoStack;
    const int number = (moved.*move)();
    if (number == 0 || !restore(number)) return;
    state.undoStack = moved;
    noteSteps();
}

/// Every session begins with the empty quilt. One without another step has laid out nothing to go on with.
void dropEmptySession() {
    Stacker last;
    last.stackCreate("Morvane");
    last.readStackParms();
    // Pop and UnPop move the stack they are called on, so each is tried on a copy.
    if (Stacker(last).Pop() == 0 && Stacker(last).UnPop() == 0) last.writeStackParms(true);
}

}  // namespace

bool writeQuiltFile(const std::string& path) {
    // Without the selection, so that selecting blocks does not make the quilt count as changed.
    const std::string file = quiltText::write(quiltText::Selection::leftOut);
    if (!PatternFiler::saveFile(path, file)) return false;
    state.savedQuilt = digestOf(file);
    PatternCtl::drawQuiltThumbnail(path + ".bmp");
    return true;
}

bool readQuiltFile(const std::string& path) {
    if (!PatternFiler::checkFilePath(path, PatternFiler::toRead)) return false;
    const auto contents = readContents(path);
    if (!contents) {
        tsMessageBox("", "This quilt is damaged and cannot be opened:\r\n" + fileManager::getFileName(path),
                     "OK");
        return false;
    }
    open(*contents);
    // Digest of the quilt as it would be written now, not of the text that was read, which could
    // differ in form with nothing changed.
    state.savedQuilt = digestOf(quiltText::write(quiltText::Selection::leftOut));
    return true;
}

bool isUnchangedSinceSave() {
    return state.savedQuilt == digestOf(quiltText::write(quiltText::Selection::leftOut));
}

void loadDefaultQuilt() {
    if (readQuiltFile(Defines::installed(R"(supt\auxfiles\defaultQuilt.qlt)"))) return;
    QuiltCtl::buildQuiltGrid();
    QuiltCtl::setupQuilt({});
}

void keepPreviewAs(const std::string& origin) {
    const auto& preview = QuiltCtl::state.preview;
    const std::string file = fileManager::getFileName(origin);
    const std::string name = file.substr(0, file.rfind('.')) + ".kpf";
    // Has to be a bare name, since unpack derives the final name and path from it: rose.dxf gives
    // rose.kpf.
    preview->path = quiltText::isBareName(name) ? name : "import.kpf";
    PatternCopies({preview}).removeUnused();
}

bool beginSession() {
    Stacker& stack = state.undoStack;
    stack.stackCreate("Morvane");
    Stacker::setSessionName("Morvane");
    dropEmptySession();
    const bool resumes = stack.conditionalStackInit(false);
    // Loaded even when resuming, so that the default quilt is there if the restore fails.
    loadDefaultQuilt();
    if (resumes && restore(stack.stackPointer())) return true;
    if (resumes) stack.stackInit();
    Stacker::resetAnySession(Defines::installed(R"(Undo\Optimize\OptimizeParms.txt)"));
    pushQuiltUndo();
    return false;
}

void newQuilt() {
    state.undoStack.stackInit();
    loadDefaultQuilt();
    pushQuiltUndo();
}

void endSession() {
    state.undoStack.writeStackParms(true);
}

bool pushQuiltUndo() {
    if (state.undoStack.stackFileName().empty()) return false;
    const auto write = [](int number) {
        return platform::writeFile(snapshotFile(number), quiltText::write(quiltText::Selection::kept));
    };
    if (!state.undoStack.pushWritten(write)) return false;
    noteSteps();
    return true;
}

bool canUndo() {
    return Stacker(state.undoStack).Pop() != 0;
}

bool canRedo() {
    return Stacker(state.undoStack).UnPop() != 0;
}

void undoQuilt() {
    step(&Stacker::Pop);
}

void redoQuilt() {
    step(&Stacker::UnPop);
}

void takeBackChanges() {
    // The changed quilt becomes a step first, so undoing leaves it there for a redo. If it cannot
    // be kept, the current step is restored and the changes are lost.
    if (pushQuiltUndo())
        undoQuilt();
    else if (state.undoStack.stackPointer() != 0)
        restore(state.undoStack.stackPointer());
}

}  // namespace QuiltFiler
