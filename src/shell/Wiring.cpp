#include "shell/Wiring.h"

#include "core/asking/fileDialog.h"
#include "files/dialog/frmFileAccess.h"
#include "io/imports/frmBatchFilters.h"
#include "io/imports/frmBatchImportStatus.h"
#include "io/imports/frmPatternHeader.h"
#include "io/imports/ImpExp.h"
#include "machine/placing/endPointFlow.h"
#include "machine/placing/PlacementService.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/plot/plotObject.h"
#include "placement/shaped/screen/frmEndPointAdjust.h"
#include "placement/shaped/screen/frmPointPicker.h"
#include "ui/launchers.h"
#include "ui/messages/messageBox.h"
#include "zones/sewing/screen/frmDesignTransfer.h"
#include "zones/sewing/SewnZones.h"

/// The implementations that somebody keeps a pointer to.
struct Wiring::Parts {
    ImpExp::PatternFileDialogs patternFiles;
    PlacementService placement;
    SewnZones zones;
};

namespace {

void wireFiles(ImpExp::PatternFileDialogs& patternFiles) {
    fileDialog::windows.fileAccess = [] { frmFileAccess().showModal(); };
    fileDialog::windows.batchFilters = [] { frmBatchFilters().showModal(); };
    fileDialog::windows.batchImport = [] { frmBatchImportStatus().showModal(); };
    Utils::screens.batchFiles = [] {
        Defines::setFileDialogMode(fileDialog::batchImport);
        fileDialog::show();
    };
    kpxFormat::state.askForHeader = frmPatternHeader::ask;
    PointListUtils::setPatternFileServices(&patternFiles);
}

void wireZones(SewnZones& zones) {
    plotObject::shared().designZones = &zones;
    designTransfer::state.window = [](const auto& loader) { frmDesignTransfer(loader).showModal(); };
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
    wireZones(parts->zones);
    wireEndPoints();
}

Wiring::~Wiring() {
    plotObject::shared().designZones = nullptr;
    PointListUtils::setPatternFileServices(nullptr);
}
