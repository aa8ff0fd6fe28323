#include "pattern/files/Import.h"

#include "core/errorBox.h"
#include "core/fileDialog.h"
#include "core/fileManager.h"
#include "core/messageBox.h"
#include "core/text.h"
#include "pattern/files/copyrighthandler.h"
#include "pattern/files/DxfImport.h"
#include "pattern/files/flattenGalil.h"
#include "pattern/files/importText.h"
#include "pattern/files/vsmImportExport.h"
#include "platform/files.h"

#include <algorithm>
#include <array>

namespace Import {

namespace {

struct Reader {
    std::string_view extension;
    ForeignPattern (*read)(std::string_view file);
    std::string_view errorTitle;  // empty for those that have a message of their own
    Status whenEmpty = hasNoData;
};
constexpr std::array readers{
    Reader{"CSV", importCSV, "importCSV"},           Reader{"HQF", importHQF, ""},
    Reader{"TAP", importTAP, "importXY", isInvalid}, Reader{"XY", importXY, "importXY"},
    Reader{"TXT", importTXT, "importTXT"},           Reader{"QLI", flattenGalil::importQLI, "importQLI"},
    Reader{"CMD", importCMD, "importCMD"},           Reader{"4DQ", vsmImportExport::import4DQ, ""},
    Reader{"DXF", DxfImport::importDXF, ""},         Reader{"QDATA", importQDATA, "importQDATA"},
    Reader{"CQP", importCQP, "importCMD"},           Reader{"SSD", importSSD, "importSSD"},
};

void showFailure(const Reader& reader, const std::string& path, const Utils::RunTimeError& error) {
    if (!reader.errorTitle.empty()) {
        Utils::showErrorBox("Invalid Pattern File:" + std::string(reader.errorTitle), error);
    } else if (reader.extension == "HQF") {
        TsUtilities::tsMessageBox("File Error", "Morvane is unable to import this file.", "OK");
    } else {
        TsUtilities::tsMessageBox(fileManager::getFileName(path),
                                  "This file was not successfully imported\r\n\r\n" + error.description,
                                  "OK");
    }
}

void fillHolder(const ForeignPattern& pattern) {
    auto& holder = ieHolder::state.shared;
    for (const Segment& primitive : pattern.primitives)
        holder.addPrim(primitive);
    if (!pattern.primitives.empty()) return holder.primsToSegs();
    holder.initSerCount();
    for (const MyPoint point : pattern.path)
        holder.addSerPoint(point);
    holder.serToSegs();
    text::forEachPiece(pattern.texts, text::lineEnd, [&](std::string_view line) { holder.appendText(line); });
}

Status importForeignFile(const Reader& reader, const std::string& path, bool silent) {
    constexpr int fileNotFound = 53;
    constexpr int wrongData = 13;
    ForeignPattern pattern;
    int errorNumber = wrongData;
    if (const auto file = platform::readFile(path)) {
        pattern = reader.read(*file);
    } else {
        errorNumber = fileNotFound;
        pattern.refuse(platform::fileError());
    }
    if (pattern.isRefused()) {
        if (silent) return isInvalid;
        showFailure(reader, path, {errorNumber, pattern.error, fileManager::getFileName(path)});
        return wasRead;
    }
    copyrighthandler::state.currentCopyright = pattern.notice;
    fillHolder(pattern);
    if (ieHolder::state.shared.getSegCount() == 0) return reader.whenEmpty;
    return pattern.hasSplines ? hasSplines : wasRead;
}

}  // namespace

}  // namespace Import
