#include "pattern/files/PatternFiler.h"

#include "core/fileManager.h"
#include "core/messageBox.h"
#include "core/numbers.h"
#include "core/text.h"
#include "core/xmiUtils.h"
#include "pattern/files/copyrighthandler.h"
#include "pattern/files/Encryption.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/Thumbs.h"
#include "pattern/segmentStore.h"
#include "platform/files.h"
#include "platform/paths.h"

namespace PatternFiler {

namespace {

using nativeText::Quotes;
using nativeText::Record;

// The top layer with its notice, and its thumbnail.
bool writeLayer(const std::string& path) {
    const auto layer = ArrayHandler::topLayer();
    const std::string firstLine =
        std::string(nativeText::patternFormat) + ' ' + Encryption::state.versionText;
    if (!saveFile(path, nativeText::write(layer, firstLine, Quotes::everywhere) +
                            copyrighthandler::getHeaderElement()))
        return false;
    Thumbs::makeThumbnail(path, layer);
    return true;
}

// "rose" of "C:\Patterns\Rose.kpf".
std::string nameOf(std::string_view path) {
    return fileManager::stripExtension(fileManager::getFileName(path));
}

// An element with its markers on lines of their own.
std::string block(std::string_view name, std::string_view records) {
    return xmiUtils::openTag(name)
        .append(text::lineEnd)
        .append(records)
        .append(xmiUtils::closeTag(name))
        .append(text::lineEnd);
}

}  // namespace

bool checkFilePath(std::string_view path, FileMode mode, bool ask) {
    const std::string file = fileManager::getFileName(path);
    const bool isBareExtension = file.size() == 4 && file.front() == '.';
    if (file.empty() || isBareExtension || nameOf(path) == "cancel") return false;
    const bool exists = fileManager::fileExists(path);
    if (mode == toRead) return exists;
    return !ask || !exists ||
           TsUtilities::tsMessageBox("File Exists", file + " exists. Do you wish to overwrite it?",
                                     "Yes,No") == "Yes";
}

bool saveFile(const std::string& path, std::string_view bytes) {
    if (platform::writeFile(path, bytes)) return true;
    TsUtilities::tsMessageBox("", "This file was not saved:\r\n" + path + "\r\n\r\n" + platform::fileError(),
                              "OK");
    return false;
}

int readPatternIntoLayer(const std::string& path) {
    if (text::lowerCase(fileManager::getExtension(path)) != "kpf") return nativeText::wasRead;
    const auto pattern = nativeText::readFile(path, nativeText::patternFormat);
    if (pattern.status != nativeText::wasRead) return pattern.status;
    if (pattern.wereTooMany) nativeText::showOverflow();
    ArrayHandler::setTopLayer(pattern.segments);
    ArrayHandler::unselectAll();
    ArrayHandler::keepSavedCopy(path);
    return pattern.status;
}

bool writePatternFile(const std::string& chosen) {
    // The file dialog puts the extension of patterns behind every other one that is typed.
    const bool isTypedExchange = text::lowerCase(chosen).ends_with(".kpx.kpf");
    const std::string path = chosen.substr(0, chosen.size() - (isTypedExchange ? 4 : 0));
    const bool isExchangeFile = text::equalIgnoringCase(fileManager::getExtension(path), "kpx");
    if (!(isExchangeFile ? kpxFormat::exportLayer(path) : writeLayer(path))) return false;
    ArrayHandler::keepSavedCopy(path);
    return true;
}

std::string previewPatternFile() {
    return platform::installFolder() + R"(Patterns\PantoPreview.kpf)";
}

bool writePreviewFile() {
    if (ArrayHandler::topLayer().empty()) {
        TsUtilities::tsMessageBox("", "There is no pattern to preview.", "OK");
        return false;
    }
    state.currentPatternFile.clear();
    return writeLayer(previewPatternFile());
}

bool readMirrorFile(const std::string& path) {
    const auto mirrors = nativeText::readFile(path, nativeText::mirrorFormat, Record::mirror);
    if (!Utils::checkPatternReadResult(mirrors.status)) return false;
    ArrayHandler::setMirrors(mirrors.segments);
    return true;
}

bool writeMirrorFile(const std::string& path) {
    return saveFile(path, nativeText::write(ArrayHandler::mirrors(), nativeText::mirrorFormat,
                                            Quotes::everywhere, Record::mirror));
}

Template readTemplate(std::string_view fileText) {
    const auto pattern = xmiUtils::viewTag(fileText, "PATTERNDATA");
    const auto mirrors = xmiUtils::viewTag(fileText, "MIRRORDATA");
    if (pattern.empty() && mirrors.empty()) return {nativeText::isNoPattern, {}, {}, false};
    Template guide{nativeText::wasRead, {}, {}, false};
    const auto read = [&guide](std::string_view text, std::string_view format, Record record) {
        if (text.empty()) return std::vector<Segment>();
        auto records = nativeText::read(text, format, record);
        guide.status = std::min(guide.status, records.status);
        guide.hadTooMany = guide.hadTooMany || records.wereTooMany;
        return std::move(records.segments);
    };
    guide.segments = read(pattern, nativeText::templateFormat, Record::segment);
    guide.mirrors = read(mirrors, nativeText::mirrorFormat, Record::templateMirror);
    return guide;
}

std::string saveTemplateFile(const std::string& path) {
    const std::string file = fileManager::stripExtension(path) + ".kpf";
    if (!checkFilePath(file, toWrite)) return {};
    const auto segments = ArrayHandler::topLayer();
    const auto mirrors = ArrayHandler::mirrors();
    if (segments.empty() && mirrors.empty()) {
        TsUtilities::tsMessageBox("", "There are not template components to save.", "OK");
        return {};
    }
    std::string text;
    if (!segments.empty())
        text += block("PATTERNDATA", nativeText::write(segments, nativeText::templateFormat, Quotes::none));
    if (!mirrors.empty())
        text += block("MIRRORDATA", nativeText::write(mirrors, nativeText::mirrorFormat, Quotes::none,
                                                      Record::templateMirror));
    return saveFile(file, text) ? file : std::string();
}

}  // namespace PatternFiler

namespace Utils {

bool checkPatternReadResult(int status) {
    if (status == 0 || status == nativeText::wasRead) return true;
    if (status == nativeText::isNoPattern)
        TsUtilities::tsMessageBox("", "This is not a valid pattern file.", "OK");
    if (status == nativeText::isDamaged)
        TsUtilities::tsMessageBox("", "An error occurred when reading this pattern.", "OK");
    return false;
}

}  // namespace Utils
