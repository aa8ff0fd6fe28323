/*
 * Hands a pattern to the designer through the mailbox and shows it; control returns when the
 * designer closes, so the flags must be set before send().
 */
#include "io/imports/moduleinterfaces.h"

#include "core/asking/fileDialog.h"
#include "io/imports/mailBox.h"
#include "ui/Form.h"

#include <QScopedValueRollback>

#include <utility>

namespace moduleinterfaces {

namespace {

void send(std::string path) {
    if (!path.empty()) state.designerOpenInEdit = true;
    mailBox::state.message = std::move(path);
    state.showDesigner();
}

}  // namespace

std::string sendBlockToDesigner(std::string patternFile) {
    if (!state.showDesigner) return {};
    // Cleared first, or the name from an earlier dialog would pass for a file that the designer
    // saved.
    fileDialog::state.fileDialogResult.clear();
    state.isSentUnsaved = false;
    const QScopedValueRollback waiting(state.isAwaited, true);
    send(std::move(patternFile));
    return fileDialog::state.fileDialogResult;
}

void sendPatternToDesigner(std::string path) {
    if (!state.showDesigner) return;
    Form* const sewingScreen = Form::findLoaded("frmRovanta");
    if (sewingScreen && !sewingScreen->unload()) return;
    state.isSentUnsaved = true;
    send(std::move(path));
}

}  // namespace moduleinterfaces
