/*
 * Saves the pattern in the shared holder as a KPF file once the optimizing callback has had its
 * turn, and asks for a name when none is given. Both dialogs go through one helper, which sets the
 * mode before it shows them.
 */
#include "io/ImpExp.h"

#include "core/fileDialog.h"
#include "core/messageBox.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/PatternFiler.h"
#include "platform/files.h"

namespace ImpExp {

namespace {

std::string choose(fileDialog::Mode mode) {
    Defines::setFileDialogMode(mode);
    return fileDialog::show();
}

}  // namespace

std::string optimizeAndSaveImport(const std::string& fileName) {
    auto& holder = ieHolder::state.shared;
    // Without a callback the order stays as it is; a callback that returns false ends the save
    // with an empty path.
    if (holder.getSegCount() <= 1 || (state.optimize && !state.optimize())) return {};
    std::string path = fileName;
    if (path.empty()) {
        path = choose(fileDialog::savePattern);
        if (!PatternFiler::checkFilePath(path, PatternFiler::toWrite)) return {};
    }
    if (holder.saveHolderAsKPF(path)) return path;
    TsUtilities::tsMessageBox("", "This file was not saved:\r\n" + path + "\r\n\r\n" + platform::fileError(),
                              "OK");
    return {};
}

std::string PatternFileDialogs::selectFile() {
    return choose(fileDialog::readPattern);
}

}  // namespace ImpExp
