/*
 * Turns the pattern in the shared holder into files for other programs or into a native one.
 * writeHolder first derives the forms of the pattern that are lacking, since the formats draw on
 * different ones, and then settles the list of paths. Each path goes through writeFile, which
 * picks the writer by extension and hands back a reason on failure; writeFiles gathers the reasons
 * into one message. patternFileToSvg stands apart and starts from a file instead of the holder.
 */
#include "pattern/files/Export.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "pattern/files/exportDrawing.h"
#include "pattern/files/exportText.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/importText.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/vsmImportExport.h"
#include "pattern/metadata/copyrighthandler.h"
#include "platform/files.h"

#include <optional>
#include <vector>

namespace Export {

namespace {

constexpr float svgSize = 300;

// Formats without a mark for remarks get ours, or the notice would stay behind.
std::string remarksFor(std::string_view extension) {
    // The markers are shared state that getDelimitedCopyright reads, so they must be set for this
    // extension before it is called.
    copyrighthandler::setHeaderDelimiters(extension);
    auto& state = copyrighthandler::state;
    if (state.headerOpenMarker == copyrighthandler::noDelimiters) {
        state.headerOpenMarker = Import::noticeMark;
        state.headerCloseMarker.clear();
    }
    return copyrighthandler::getDelimitedCopyright();
}

std::string toDxf(const ImportExportHolder& holder) {
    // Above the drawing, whose y grows upwards.
    const auto& extents = holder.GetExtents();
    // The smallest y is the top edge where y grows downwards; negated, it is the top edge of the
    // drawing. A minY of -50 gives 50.
    return writeDxf(holder.getSerPoints(),
                    copyrighthandler::getDxfCopyrightText(0 - extents.minY, extents.minX));
}

std::optional<std::string> toFormat(const ImportExportHolder& holder, std::string_view extension) {
    const auto notice = copyrighthandler::getNotice();
    if (extension == "DXF") return toDxf(holder);
    if (extension == "SVG") return writeSvg(holder.getPrimitives(), svgSize, notice);
    if (extension == "4DQ") return vsmImportExport::export4DQ(holder.getPrimitives(), notice);
    return writeText(holder.getSerPoints(), remarksFor(extension), extension);
}

/// Why a file was not written. Nothing when it was, and when the user keeps the old one.
std::optional<std::string> writeFile(const std::string& path) {
    const std::string extension = text::upperCase(fileManager::getExtension(path));
    if (extension != "KPF" && !isExportFormat(extension)) return "no type of file is chosen";
    // An old file that the user keeps is no failure: the empty answer leaves it out of the
    // message.
    if (!PatternFiler::checkFilePath(path, PatternFiler::toWrite)) return {};
    auto& holder = ieHolder::state.shared;
    bool isWritten = false;
    if (extension == "KPF") {
        isWritten = holder.saveHolderAsKPF(path);
    } else {
        const auto file = toFormat(holder, extension);
        // Checked before writing, so that a pattern the format cannot hold does not replace an
        // existing file with an empty one.
        if (!file || file->empty()) return "not possible with this pattern";
        isWritten = platform::writeFile(path, *file);
    }
    return isWritten ? std::nullopt : std::optional(platform::fileError());
}

/// What fails for one type mostly fails for all: the user is told once.
bool writeFiles(const std::vector<std::string>& paths) {
    std::string failed;
    for (const std::string& path : paths)
        if (const auto reason = writeFile(path))
            failed += "\r\n" + fileManager::getFileName(path) + " (" + *reason + ')';
    if (failed.empty()) return true;
    TsUtilities::tsMessageBox("", "These files were not saved:\r\n" + failed, "OK");
    return false;
}

}  // namespace

bool writeHolder(const std::string& path) {
    auto& holder = ieHolder::state.shared;
    if (holder.getPrimCount() < 0) holder.segsToPrims();
    if (holder.getSegCount() == 0) holder.primsToSegs();
    if (holder.getSegCount() == 0) return true;
    // DXF and the text formats are written from serial points, which are made from the segments,
    // so this has to follow the steps above.
    holder.segsToSerial();

    const std::string extension = fileManager::getExtension(path);
    if (text::equalIgnoringCase(extension, "KPF") || isExportFormat(extension)) return writeFiles({path});
    std::vector<std::string> paths;
    // With the filter "DXF,SVG" the path "rose" gives rose.dxf and rose.svg. An ending that is no
    // known format stays in the name: "rose.v2" gives rose.v2.dxf.
    text::forEachPiece(fileDialog::state.fileTypeFilter, ",",
                       [&](std::string_view type) { paths.push_back(path + '.' + text::lowerCase(type)); });
    return writeFiles(paths.empty() ? std::vector{path} : paths);
}

bool writeHolderAsPattern(const std::string& path) {
    auto& holder = ieHolder::state.shared;
    if (holder.getPrimCount() < 0) holder.segsToPrims();
    // A holder that still has no primitives and an old file that is kept both count as success, so
    // no message appears.
    if (holder.getPrimCount() < 0 || !PatternFiler::checkFilePath(path, PatternFiler::toWrite)) return true;
    if (holder.saveHolderAsKPF(path)) return true;
    TsUtilities::tsMessageBox("", "This file was not saved:\r\n" + path, "OK");
    return false;
}

std::string patternFileToSvg(const std::string& path) {
    const auto pattern = nativeText::readFile(path, nativeText::patternFormat);
    if (pattern.status != nativeText::wasRead) return {};
    // The notice comes from the header of this file, not from the design in hand.
    return writeSvg(pattern.segments, svgSize, copyrighthandler::getPatternHeader(path));
}

}  // namespace Export
