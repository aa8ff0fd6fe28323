/*
 * Moves designs between the layers of ArrayHandler and their files. Readers check the status first
 * and replace a layer only when it is good; writers build the whole text and pass it to saveFile,
 * which reports a failure. Only reading or writing a native pattern renews the saved copy, so
 * exchange files and previews leave the design unsaved. Apart from saveTemplateFile, the functions
 * that read and write do not check the path, so callers use checkFilePath beforehand.
 */
#include "pattern/files/PatternFiler.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "pattern/files/Encryption.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/templateText.h"
#include "pattern/files/Thumbs.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "ui/messages/questions.h"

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
    // Drawn from the same layer that was written, and only once the file exists. The result is
    // ignored, because a missing bitmap does not make the pattern any less saved.
    Thumbs::makeThumbnail(path, layer);
    return true;
}

// "rose" of "C:\Patterns\Rose.kpf".
std::string nameOf(std::string_view path) {
    return fileManager::stripExtension(fileManager::getFileName(path));
}

}  // namespace

bool checkFilePath(std::string_view path, FileMode mode, bool ask) {
    const std::string file = fileManager::getFileName(path);
    // Catches a name such as ".kpf", which is what remains when only the extension was given.
    const bool isBareExtension = file.size() == 4 && file.front() == '.';
    // The name is compared in lower case and without its extension, so "Cancel.kpf" is refused as
    // well.
    if (file.empty() || isBareExtension || nameOf(path) == "cancel") return false;
    if (mode == toRead) return fileManager::fileExists(path);
    // Without `ask`, an existing file counts as usable and will be replaced.
    return !ask || TsUtilities::mayOverwrite(path);
}

bool saveFile(const std::string& path, std::string_view bytes) {
    if (platform::writeFile(path, bytes)) return true;
    TsUtilities::tsMessageBox("", "This file was not saved:\r\n" + path + "\r\n\r\n" + platform::fileError(),
                              "OK");
    return false;
}

int readPatternIntoLayer(const std::string& path) {
    // Returns the status of success, so a caller that checks it shows no message although nothing
    // was loaded.
    if (text::lowerCase(fileManager::getExtension(path)) != "kpf") return nativeText::wasRead;
    const auto pattern = nativeText::openPattern(path);
    if (pattern.status != nativeText::wasRead) return pattern.status;
    // An overflow is only announced; the segments that were read still go into the layer.
    if (pattern.wereTooMany) nativeText::showOverflow();
    ArrayHandler::setTopLayer(pattern.segments);
    ArrayHandler::unselectAll();
    ArrayHandler::keepSavedCopy(path);
    return pattern.status;
}

bool writePatternFile(const std::string& chosen) {
    // The file dialog puts the extension of patterns behind every other one that is typed.
    const bool isTypedExchange = text::lowerCase(chosen).ends_with(".kpx.kpf");
    // "rose.kpx.kpf" loses its last four characters and becomes "rose.kpx"; other names stay
    // whole.
    const std::string path = chosen.substr(0, chosen.size() - (isTypedExchange ? 4 : 0));
    // The program cannot open an exchange file again, so the design still has to be saved.
    if (text::equalIgnoringCase(fileManager::getExtension(path), "kpx")) return kpxFormat::exportLayer(path);
    if (!writeLayer(path)) return false;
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
    // Comes after the check for an empty layer, so a refused preview leaves the current file name
    // in place.
    state.currentPatternFile.clear();
    return writeLayer(previewPatternFile());
}

bool readMirrorFile(const std::string& path) {
    // Format and record kind must match those in writeMirrorFile, or the files it writes could not
    // be read here.
    const auto mirrors = nativeText::readFile(path, nativeText::mirrorFormat, Record::mirror);
    if (!Utils::checkPatternReadResult(mirrors.status)) return false;
    ArrayHandler::setMirrors(mirrors.segments);
    return true;
}

bool writeMirrorFile(const std::string& path) {
    return saveFile(path, nativeText::write(ArrayHandler::mirrors(), nativeText::mirrorFormat,
                                            Quotes::everywhere, Record::mirror));
}

std::string saveTemplateFile(const std::string& path) {
    // Taking the extension off before adding it keeps "rose.kpf" from becoming "rose.kpf.kpf".
    const std::string file = fileManager::removeExtension(path, "kpf") + ".kpf";
    // The question about overwriting is asked here, before it is known whether there is anything
    // to save.
    if (!checkFilePath(file, toWrite)) return {};
    const auto segments = ArrayHandler::topLayer();
    const auto mirrors = ArrayHandler::mirrors();
    if (segments.empty() && mirrors.empty()) {
        TsUtilities::tsMessageBox("", "There are not template components to save.", "OK");
        return {};
    }
    return saveFile(file, writeTemplate(segments, mirrors)) ? file : std::string();
}

}  // namespace PatternFiler

namespace Utils {

bool checkPatternReadResult(int status) {
    // Zero passes as well as wasRead. A status that is none of those named here returns false
    // without a message.
    if (status == 0 || status == nativeText::wasRead) return true;
    if (status == nativeText::isNoPattern)
        TsUtilities::tsMessageBox("", "This is not a valid pattern file.", "OK");
    if (status == nativeText::isDamaged)
        TsUtilities::tsMessageBox("", "An error occurred when reading this pattern.", "OK");
    return false;
}

}  // namespace Utils
