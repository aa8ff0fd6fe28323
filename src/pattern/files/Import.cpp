/*
 * Brings a pattern file into the shared holder and sets the notice of the design in hand.
 * importPatternFile empties the holder and picks a way by extension: a reader from the table, the
 * border import for KFB, or the top layer for KPF. A reader turns the file's text into a
 * ForeignPattern. If that is refused, the reason is kept and, unless silent, told; otherwise
 * fillHolder passes the content on and has the holder derive its segments.
 */
#include "pattern/files/Import.h"

#include "core/asking/errorBox.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/DxfImport.h"
#include "pattern/files/flattenGalil.h"
#include "pattern/files/importText.h"
#include "pattern/files/vsmImportExport.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "platform/files.h"

#include <algorithm>
#include <array>

namespace Import {

namespace {

// What the program's count of flat lines says after an import that went well.
enum class FlatLines { asBefore, none, counted };

struct Reader {
    std::string_view extension;
    ForeignPattern (*read)(std::string_view file);
    std::string_view errorTitle;  // empty for formats that have a message of their own
    Status whenEmpty = hasNoData;
    FlatLines flatLines = FlatLines::asBefore;
};
// Extensions stand in capitals because importPatternFile converts the one of the path before the
// search, which compares exactly.
constexpr std::array readers{
    Reader{"CSV", importCSV, "importCSV"},
    Reader{"HQF", importHQF, "", hasNoData, FlatLines::counted},
    Reader{"TAP", importTAP, "importXY", isInvalid},
    Reader{"XY", importXY, "importXY"},
    Reader{"TXT", importTXT, "importTXT"},
    Reader{"QLI", flattenGalil::importQLI, "importQLI", hasNoData, FlatLines::none},
    Reader{"CMD", importCMD, "importCMD"},
    Reader{"4DQ", vsmImportExport::import4DQ, "", hasNoData, FlatLines::none},
    Reader{"DXF", DxfImport::importDXF, ""},
    Reader{"QDATA", importQDATA, "importQDATA"},
    Reader{"CQP", importCQP, "importCMD"},
    Reader{"SSD", importSSD, "importSSD"},
};

void fillHolder(const ForeignPattern& pattern) {
    auto& holder = ieHolder::state.shared;
    text::forEachPiece(pattern.texts, text::lineEnd, [&](std::string_view line) { holder.appendText(line); });
    for (const Segment& primitive : pattern.primitives)
        holder.addPrim(primitive);
    // Primitives take precedence: when there are some, the path is not looked at and the segments
    // are derived from the curves. Serial points serve just for a pattern without them.
    if (!pattern.primitives.empty()) return holder.primsToSegs();
    holder.initSerCount();
    for (const MyPoint point : pattern.path)
        holder.addSerPoint(point);
    holder.serToSegs();
}

// Once the user has been told, most formats count as read: those who called go by the empty holder.
Status tellFailure(const Reader& reader, const std::string& file, const Utils::RunTimeError& error) {
    Flatten::state.flatLineCount = 0;
    if (!reader.errorTitle.empty()) {
        Utils::showErrorBox("Invalid Pattern File:" + std::string(reader.errorTitle), error);
        return wasRead;
    }
    // HQF, 4DQ and DXF have no title. HQF gets a fixed text without the reason and counts as read;
    // the other two show the reason and end as isInvalid.
    if (reader.extension == "HQF") {
        TsUtilities::tsMessageBox("File Error", "Morvane is unable to import this file.", "OK");
        return wasRead;
    }
    TsUtilities::tsMessageBox(file, "This file was not successfully imported\r\n\r\n" + error.description,
                              "OK");
    return isInvalid;
}

Status importForeignFile(const Reader& reader, const std::string& path, bool silent) {
    constexpr int fileNotFound = 53;
    constexpr int wrongData = 13;
    const auto file = platform::readFile(path);
    ForeignPattern pattern;
    if (file)
        pattern = reader.read(*file);
    else
        pattern.refuse(platform::fileError());
    if (pattern.isRefused()) {
        // Stored before the silent case returns, since isInvalid alone does not tell the caller
        // the reason.
        state.refusal = pattern.error;
        const std::string name = fileManager::getFileName(path);
        const int number = file ? wrongData : fileNotFound;
        return silent ? isInvalid : tellFailure(reader, name, {number, pattern.error, name});
    }
    const auto& holder = ieHolder::state.shared;
    copyrighthandler::state.currentCopyright = pattern.notice;
    fillHolder(pattern);
    // This follows fillHolder because the counted case asks the filled holder. It comes before the
    // check for an empty result, so an import without segments sets the count as well.
    if (reader.flatLines != FlatLines::asBefore)
        Flatten::state.flatLineCount = reader.flatLines == FlatLines::counted ? holder.getFlatLineCount() : 0;
    // For TAP no segments means isInvalid, for the other formats in the table hasNoData.
    if (holder.getSegCount() == 0) return reader.whenEmpty;
    return pattern.hasSplines ? hasSplines : wasRead;
}

// The designer has read a native file before it is imported: what counts is its layer.
Status importKPF(const std::string& path) {
    copyrighthandler::state.currentCopyright = copyrighthandler::getPatternHeader(path);
    // The path serves just for the notice. The segments come from the layer as it stands, so the
    // design must be loaded before this is called.
    const auto layer = ArrayHandler::topLayer();
    if (layer.empty()) return hasNoData;
    auto& holder = ieHolder::state.shared;
    for (const Segment& segment : layer)
        holder.addPrim(segment);
    holder.primsToSegs();
    return wasRead;
}

Status importByExtension(const std::string& path, std::string_view extension, bool silent) {
    if (extension == "KPF") return importKPF(path);
    const auto reader = std::find_if(readers.begin(), readers.end(), [&](const Reader& candidate) {
        return candidate.extension == extension;
    });
    // An unknown extension leaves here before the notice is cleared, though the holder has already
    // been emptied.
    if (reader == readers.end() && extension != "KFB") return wasRead;
    copyrighthandler::state.currentCopyright.clear();
    if (reader != readers.end()) return importForeignFile(*reader, path, silent);
    ForeignPattern border;
    border.path = PointListUtils::pointListToArray(ImportExportHolder::importKFB(path, silent));
    if (border.path.empty()) return hasNoData;
    fillHolder(border);
    return wasRead;
}

}  // namespace

Status importPatternFile(const std::string& path, bool silent) {
    fileDialog::state.fileDialogResult = path;
    state.refusal.clear();
    if (path.empty()) return wasRead;
    const std::string extension = text::upperCase(fileManager::getExtension(path));
    copyrighthandler::setHeaderDelimiters(extension);
    auto& holder = ieHolder::state.shared;
    // Emptied before anything is read, so that after a failure callers who count segments do not
    // take the previous pattern for the new one.
    holder.initPrimAry();
    holder.initSegAry();
    holder.clearText();
    const Status status = importByExtension(path, extension, silent);
    // Without segments the box of the previous pattern stays.
    if (holder.getSegCount() != 0) state.outputBox = holder.getRvBorderInfo();
    return status;
}

}  // namespace Import
