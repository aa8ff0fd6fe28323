/*
 * Moves matrix designs between Quennet and files on disk. The two calls that let the user choose
 * ask for a name first and pass it to saveAs or open; an empty name ends them as false. Opening
 * parses the text, checks the fit and only then loads, so the design is touched last. Saving as a
 * pattern goes another way, through the flattened stitches of the whole quilt.
 */
#include "panto/matrix/duskerFile.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "panto/common/designFit.h"
#include "panto/matrix/matrixDrawing.h"
#include "panto/matrix/matrixStitches.h"
#include "panto/matrix/Quennet.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/MetaData.h"
#include "ui/messages/questions.h"

using TsUtilities::tsMessageBox;

namespace duskerFile {

namespace {

std::string getDuskerFolder() {
    std::string folder = Defines::installed(R"(Patterns\Dusker\)");
    fileManager::createFolder(folder);
    return folder;
}

std::string chooseDesign(fileDialog::Mode mode) {
    // Called for its side effect alone: the folder exists before the dialog opens.
    getDuskerFolder();
    return fileDialog::choose(mode);
}

}  // namespace

bool saveDuskerDesign(const Quennet& design) {
    if (design.isEmpty()) {
        tsMessageBox("", "There is no pantograph design to save.", "OK");
        return false;
    }
    const std::string name = chooseDesign(fileDialog::saveDusker);
    return !name.empty() && saveAs(design, name);
}

bool ReadDuskerDesign(Quennet& design) {
    const std::string path = chooseDesign(fileDialog::readDusker);
    return !path.empty() && open(design, path);
}

bool saveAs(const Quennet& design, const std::string& name) {
    const std::string base =
        getDuskerFolder() + fileManager::removeExtension(fileManager::getFileName(name), "dsk");
    // A refusal or a failed write returns before the thumbnail is made, so an old picture stays
    // with its old file.
    if (!TsUtilities::mayOverwrite(base + ".dsk", "",
                                   "This file already exists. Do you\r\nwish to overwrite it?") ||
        !PatternFiler::saveFile(base + ".dsk", design.toFileText().append(text::lineEnd)))
        return false;
    matrixDrawing::makeThumb(design, base + ".bmp");
    return true;
}

bool open(Quennet& design, const std::string& path) {
    // Has to live until the load is done, as saved->patternText is a view into it.
    const std::string fileText = fileManager::readTextFile(path);
    const auto saved = Quennet::read(fileText);
    if (!saved) {
        tsMessageBox("", "This design file is damaged and cannot be opened.", "OK");
        return false;
    }
    return designFit::checkDesignFits(saved->settings.quiltWidth, saved->patternPlacedSize) &&
           design.loadEmbeddedPattern(*saved);
}

bool saveAsPattern(const Quennet& design, const std::string& path) {
    std::vector<Segment> segments;
    for (const PlotLine& line : matrixStitches::flattenSinglePattern(design))
        segments.push_back({.Vx1 = line.x1, .Vy1 = line.y1, .Vx2 = line.x2, .Vy2 = line.y2});
    // Exactly mostSegments still pass. Both refusals come before the metadata is deleted, so they
    // leave an older file at this path as it was.
    if (segments.empty() || segments.size() > nativeText::mostSegments) {
        tsMessageBox("",
                     segments.empty() ? "There are no patterns to sew."
                                      : "This design has too many stitches for a single pattern.",
                     "OK");
        return false;
    }
    MetaData::deleteMetaData(path);
    const std::string firstLine =
        std::string(nativeText::patternFormat) + ' ' + Encryption::state.versionText;
    return PatternFiler::saveFile(path,
                                  nativeText::write(segments, firstLine, nativeText::Quotes::everywhere));
}

}  // namespace duskerFile
