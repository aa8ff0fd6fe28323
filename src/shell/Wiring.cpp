#include "shell/Wiring.h"

#include "core/asking/fileDialog.h"
#include "files/dialog/frmFileAccess.h"
#include "io/imports/frmPatternHeader.h"
#include "io/imports/ImpExp.h"
#include "machine/placing/endPointFlow.h"
#include "machine/placing/PlacementService.h"
#include "pattern/files/kpxFormat.h"
#include "placement/shaped/screen/frmEndPointAdjust.h"
#include "placement/shaped/screen/frmPointPicker.h"
#include "ui/messages/messageBox.h"

/// The implementations that somebody keeps a pointer to.
struct Wiring::Parts {
    ImpExp::PatternFileDialogs patternFiles;
    PlacementService placement;
};

namespace {

void wireFiles(ImpExp::PatternFileDialogs& patternFiles) {
    fileDialog::windows.fileAccess = [] { frmFileAccess().showModal(); };
    kpxFormat::state.askForHeader = frmPatternHeader::ask;
    PointListUtils::setPatternFileServices(&patternFiles);
}

void wireEndPoints() {
    endPointFlow::dialogs = {frmPointPicker::adjust, frmPointPicker::pick,
                             [] { frmEndPointAdjust().showModal(); }};
}

}  // namespace

Wiring::Wiring() : parts(std::make_unique<Parts>()) {
    TsUtilities::installMessageBox();
    wireFiles(parts->patternFiles);
    parts->placement.connect();
    wireEndPoints();
}

Wiring::~Wiring() {
    PointListUtils::setPatternFileServices(nullptr);
}
