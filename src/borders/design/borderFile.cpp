/*
 * Writes a border as one text of named elements, the design beside a copy of each pattern, and
 * reads it back. save() takes the copies from the slots through patternFiles(). readDesign()
 * parses the text, lets stripOutFile() fill each slot from disk or from its copy, and then hands
 * the design to the border. open() builds on that and takes up patterns that have changed on disk
 * since the save.
 */
#include "borders/design/borderFile.h"

#include "borders/design/borderDrawing.h"
#include "borders/design/BorderObj.h"
#include "borders/design/designText.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "platform/picture.h"

using TsUtilities::tsMessageBox;
using xmiUtils::makeTag;

namespace borderFile {

namespace {

// Equal names are common, and undo steps go on naming a copy: so each content has a folder of its own. The
// name may come from anybody's file.
std::string pathOfCopy(std::string_view name, std::string_view content) {
    const std::string folder =
        Defines::installed(R"(tmp\Borders\)") + Sha1::sha1String(content).substr(0, 12) + '\\';
    fileManager::createFolder(folder);
    // Quilts\Rose.dxf gives Rose.dxf here and Rose.kpf below. Without a separator npos + 1 is 0,
    // so the name stays whole.
    name.remove_prefix(name.find_last_of("\\/:") + 1);
    const std::string file = std::string(name.substr(0, name.rfind('.'))) + ".kpf";
    return platform::confinedPath(folder, file).value_or(folder + "Pattern.kpf");
}

/// The name of the element that holds the copy.
std::string_view contentTag(PatternKind kind) {
    constexpr std::string_view tags[] = {"CORNERFILECONTENT", "FILLFILECONTENT", "CENTERFILECONTENT"};
    return tags[static_cast<int>(kind)];
}

/// Reads the pattern that the design names. Where that file is gone or has been changed since, the design
/// takes its copy and the copy's name.
void stripOutFile(std::string_view file, PatternKind kind, BorderDesign& design, PatternSlot& slot) {
    std::string& name = design.fileName(kind);
    // Emptied first, so that a blank name or a file that cannot be read leaves no older pattern
    // behind.
    slot = {};
    if (name.empty()) return;
    const std::string_view content = xmiUtils::viewTag(file, contentTag(kind));
    const bool isThere = PatternSlot::isRead(slot.read(name)), hasCopy = content.size() > 20;
    // Without a usable copy the name stays, even if its file is gone. With one, the file on disk
    // serves only while its text is the same.
    if (!hasCopy || (isThere && text::trim(slot.fileText()) == content)) return;
    const std::string copy = pathOfCopy(name, content);
    // The design takes the copy's name only once the copy has been written and read.
    if (platform::writeFile(copy, content) && PatternSlot::isRead(slot.read(copy))) name = copy;
}

// A corner that was flipped after its offsets were set has them the other way round.
void checkCornerState(std::string_view file, BorderDesign& design) {
    // The stored flips speak for the edge they were saved with, so a design at another edge is
    // left alone.
    if (xmiUtils::viewTag(file, "BORDEREDGESTATE") != borders::wordOf(design.borderEdge)) return;
    for (const BorderSide side : bothSides) {
        const auto state =
            xmiUtils::viewTag(file, side == BorderSide::left ? "LEFTFLIPSTATE" : "RIGHTFLIPSTATE");
        if (!state.empty() && Utils::isOn(state) != design.cornerFlip[side]) design.swapCornerOffsets(side);
    }
}

}  // namespace

std::string patternFiles(const BorderObj& border) {
    std::string files;
    for (const PatternKind kind : patternKinds) {
        // An unused pattern still gets its element, but an empty one, which stripOutFile() takes
        // for no copy.
        const bool isUsed = !border.design.fileName(kind).empty();
        files.append(text::lineEnd)
            .append(makeTag(isUsed ? border.patterns[kind].fileText() : "", contentTag(kind)));
    }
    return files;
}

bool readDesign(BorderObj& border, std::string_view text, std::string_view file) {
    // Parsed into a copy: damaged text returns before the border's design or a slot is touched.
    BorderDesign design = border.design;
    if (!borders::toObject(text, design)) return false;
    checkCornerState(file, design);
    // The slots must be filled before take(), which reads from disk what is not in hand.
    for (const PatternKind kind : patternKinds)
        stripOutFile(file, kind, design, border.patterns[kind]);
    border.take(std::move(design));
    return true;
}

bool save(const BorderObj& border, const std::string& path) {
    const BorderDesign& design = border.design;
    const std::vector<std::string> elements{
        makeTag(border.toString(), "BORDERCONTENT"),
        makeTag(Utils::formatOnOff(design.cornerFlip.left), "LEFTFLIPSTATE"),
        makeTag(Utils::formatOnOff(design.cornerFlip.right), "RIGHTFLIPSTATE"),
        makeTag(borders::wordOf(design.borderEdge), "BORDEREDGESTATE")};
    return write(path, text::join(elements, text::lineEnd) + patternFiles(border));
}

void saveThumbnail(const BorderObj& border, const std::string& path) {
    const double twips = 15 / platform::pixelRatio();
    platform::Picture picture(433 * twips, 80 * twips);
    borderDrawing::frameAbout(picture, borderDrawing::getBorderEnvelope(border), 1.05);
    borderDrawing::drawOutline(picture, border.design.bLines.getBorder(), 1);
    borderDrawing::drawPatterns(picture, border.layout());
    picture.save(path + ".bmp");
}

bool open(BorderObj& border, const std::string& path) {
    const std::string file = fileManager::readTextFile(path);
    const std::string_view text = xmiUtils::viewTag(file, "BORDERCONTENT");
    // Parsed by itself as well, to keep the names as saved: readDesign() may put the names of
    // copies into the border.
    BorderDesign saved;
    if (!borders::toObject(text, saved) || !readDesign(border, text, file)) {
        tsMessageBox("", fileManager::getFileName(path) + " is not a border design, or it is damaged.", "OK");
        return false;
    }
    for (const PatternKind kind : patternKinds) {
        const std::string& name = saved.fileName(kind);
        // A name that differs now was replaced by a copy. If its file can still be read, its text
        // no longer matches that copy, and the file is taken up in its place.
        if (name == border.design.fileName(kind) || !PatternSlot::isRead(PatternSlot().read(name))) continue;
        // Asked before the pattern changes, since refitCorners() wants the fit from before.
        const auto fit = border.cornerFit();
        border.readPattern(kind, name);
        border.refitCorners(fit);
        border.renderBorder();
    }
    return true;
}

std::string asNativePattern(const std::string& path) {
    if (path.empty() || borders::isNativePattern(path)) return path;
    // The text of the source picks the folder, so importing an unchanged file again gives the same
    // path.
    const std::string copy = pathOfCopy(path, fileManager::readTextFile(path));
    return borders::importAsNative(path, copy) ? copy : std::string();
}

std::string workingFile() {
    return Defines::installed(R"(Borders\WORKINGBORDERDESIGN.kbd)");
}

bool write(const std::string& path, std::string_view text) {
    fileManager::createFolder(fileManager::getFolder(path));
    if (fileManager::writeTextFile(path, text)) return true;
    tellWriteError(path);
    return false;
}

void tellWriteError(const std::string& path) {
    tsMessageBox("", fileManager::getFileName(path) + " could not be written.\r\n" + platform::fileError(),
                 "OK");
}

}  // namespace borderFile
