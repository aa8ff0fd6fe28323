#include "io/imports/ImpExp.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/PatternFiler.h"
#include "platform/files.h"

namespace ImpExp {

std::string optimizeAndSaveImport(const std::string& fileName) {
    auto& holder = ieHolder::state.shared;
    if (holder.getSegCount() <= 1 || (state.optimize && !state.optimize())) return {};
    std::string path = fileName;
    if (path.empty()) {
        Defines::setFileDialogMode(fileDialog::savePattern);
        path = fileDialog::show();
        if (!PatternFiler::checkFilePath(path, PatternFiler::toWrite)) return {};
    }
    if (holder.saveHolderAsKPF(path)) return path;
    TsUtilities::tsMessageBox("", "This file was not saved:\r\n" + path + "\r\n\r\n" + platform::fileError(),
                              "OK");
    return {};
}

std::string PatternFileDialogs::selectFile() {
    Defines::setFileDialogMode(fileDialog::readPattern);
    return fileDialog::show();
}

}  // namespace ImpExp
