#include "shell/Wiring.h"

#include "borders/cornerMaker/frmCornerMaker.h"
#include "borders/design/borderSewing.h"
#include "core/asking/fileDialog.h"
#include "designers/lettering/screen/frmFontPad.h"
#include "designers/patternDesigner/screen/frmCorvanel.h"
#include "designers/sewingOrder/screen/optimize.h"
#include "devtools/console/screen/frmScriptRunner.h"
#include "files/dialog/frmFileAccess.h"
#include "files/dialog/frmFileCopy.h"
#include "help/tutorials/teachMode.h"
#include "io/imports/frmBatchFilters.h"
#include "io/imports/frmBatchImportStatus.h"
#include "io/imports/frmPatternHeader.h"
#include "io/imports/ImpExp.h"
#include "io/imports/moduleinterfaces.h"
#include "machine/carriage/ControllerLink.h"
#include "machine/carriage/handleBars.h"
#include "machine/carriage/RecordFunctions.h"
#include "machine/frontPanel/commands.h"
#include "machine/frontPanel/frmConnecting.h"
#include "machine/frontPanel/frmQuiltSettings.h"
#include "machine/frontPanel/recording.h"
#include "machine/job/sewingJob.h"
#include "machine/link/ControllerReply.h"
#include "machine/link/linkState.h"
#include "machine/link/systemSerialPorts.h"
#include "machine/models/MachineUniqueHandler.h"
#include "machine/placing/endPointFlow.h"
#include "machine/placing/PlacementService.h"
#include "machine/placing/screen/frmQIplugins.h"
#include "machine/screen/frmRovanta.h"
#include "machine/service/frmBasteBox.h"
#include "machine/service/frmSpeedProfiles.h"
#include "panto/designer/BlockPantoComp.h"
#include "panto/designer/screen/frmPantoPreview.h"
#include "panto/edgeToEdge/screen/frmStitchSettings.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/plot/plotObject.h"
#include "placement/screen/openPattern.h"
#include "placement/shaped/screen/frmEndPointAdjust.h"
#include "placement/shaped/screen/frmPointPicker.h"
#include "shell/frmPreferences.h"
#include "shell/frmSettings.h"
#include "shell/helpWiring.h"
#include "ui/launchers.h"
#include "ui/messages/messageBox.h"
#include "zones/clipping/screen/frmPatternNocten.h"
#include "zones/sewing/screen/frmDesignTransfer.h"
#include "zones/sewing/screen/frmMarkZoneOptions.h"
#include "zones/sewing/screen/frmZoneManager.h"
#include "zones/sewing/SewnZones.h"
#include "zones/sewing/zoneDialogs.h"

/// The implementations that somebody keeps a pointer to.
struct Wiring::Parts {
    ImpExp::PatternFileDialogs patternFiles;
    SystemSerialPorts serialPorts;
    ControllerLink link;
    SpeedProfilesViewer speedProfiles;
    PlacementService placement;
    SewnZones zones;
};

namespace {

void wireSettings() {
    Utils::screens.settings = [] { frmSettings().showModal(); };
    Utils::screens.preferences = [] { frmPreferences().showModal(); };
}

void wireFiles(ImpExp::PatternFileDialogs& patternFiles) {
    fileDialog::windows.fileAccess = [] { frmFileAccess().showModal(); };
    fileDialog::windows.fileCopy = [] { frmFileCopy().showModal(); };
    fileDialog::windows.batchFilters = [] { frmBatchFilters().showModal(); };
    fileDialog::windows.batchImport = [] { frmBatchImportStatus().showModal(); };
    Utils::screens.batchFiles = [] {
        Defines::setFileDialogMode(fileDialog::batchImport);
        fileDialog::show();
    };
    kpxFormat::state.askForHeader = frmPatternHeader::ask;
    PointListUtils::setPatternFileServices(&patternFiles);
}

void wireSewingOrder() {
    ImpExp::state.optimize = sewingOrder::optimizeImport;
    sewingJob::tools.editSewingOrder = sewingOrder::optimizeLines;
}

void wirePlugins() {
    Utils::screens.lettering = [] { return frmFontPad::makeLettering(frmFontPad::Purpose::plugIn); };
    Utils::screens.afterPlacementTools = [] {
        frmQIplugins menu;
        menu.showModal();
        return menu.pluginChoice;
    };
}

void wireDesigner() {
    moduleinterfaces::state.showDesigner = frmCorvanel::open;
}

void wireCarriage(SerialPorts& ports, ControllerLink& link) {
    if (!usbLink::state.ports) usbLink::state.ports = &ports;  // unless a test has brought simulated ones
    carriageLink::state.link = &link;
    MachineUniqueHandler::state.machine = &link;
    ControllerReply::hooks.noteSewOnReply = RecordFunctions::noteSewOnReply;
    ControllerReply::hooks.handleBarButton = handleBars::setSelectedButton;
}

void wireZones(SewnZones& zones) {
    plotObject::shared().designZones = &zones;
    zoneDialogs::screens.markNextZone = frmMarkZoneOptions::markNextZone;
    zoneDialogs::screens.zoneManager = frmZoneManager::manage;
    designTransfer::state.window = [](const auto& loader) { frmDesignTransfer(loader).showModal(); };
    zoneDialogs::screens.placeDesignedPattern = [] {
        brevant::state.preserveOriginalSize = true;
        Utils::openPatternForPlacement();
        brevant::state.preserveOriginalSize = false;
    };
}

void wireEdgeToEdge() {
    sewingJob::tools.stitchSettings = [] { frmStitchSettings().showModal(); };
    sewingJob::tools.isTeaching = teachMode::isOn;
}

void wireFrontPanel() {
    Utils::screens.connecting = frmConnecting::getReady;
    Utils::screens.placementSettings = [] { frmQuiltSettings("PLACEMENTONLY").showModal(); };
    ControllerReply::hooks.recordDraw = rvControlPanelProcs::recordDraw;
    frontPanel::screens = {frmBasteBox::isOffered, [] { frmBasteBox().showModal(); }};
}

void wireSewingScreen() {
    Utils::screens.sewing = frmRovanta::open;
    sewingJob::tools.clippingRegions = startPatternNocten;
    sewingJob::tools.scriptRunner = [] { frmScriptRunner().showModal(); };
}

void wirePantographs() {
    Utils::screens.pantoPreview = [] { frmPantoPreview().showModal(); };
    plotObject::shared().blockScaling = &BlockPantoComp::shared();
}

void wireBorders() {
    sewingJob::tools.loadPlacedBorders = borderSewing::loadPointArray;
    Utils::screens.cornerMaker = [] { frmCornerMaker().showModal(); };
}

void wireEndPoints() {
    endPointFlow::dialogs = {frmPointPicker::adjust, frmPointPicker::pick,
                             [] { frmEndPointAdjust().showModal(); }};
}

}  // namespace

Wiring::Wiring() : parts(std::make_unique<Parts>()) {
    TsUtilities::installMessageBox();
    wireHelp();
    wireSettings();
    wireFiles(parts->patternFiles);
    wireCarriage(parts->serialPorts, parts->link);
    plotObject::shared().speedProfilesScreen = &parts->speedProfiles;
    parts->placement.connect();
    wireSewingScreen();
    wireZones(parts->zones);
    wirePantographs();
    wireBorders();
    wireDesigner();
    wireEndPoints();
    wireSewingOrder();
    wireFrontPanel();
    wireEdgeToEdge();
    wirePlugins();
}

Wiring::~Wiring() {
    plotObject::shared().designZones = nullptr;
    PointListUtils::setPatternFileServices(nullptr);
    if (usbLink::state.ports == &parts->serialPorts) usbLink::state.ports = nullptr;
    carriageLink::state.link = nullptr;
    MachineUniqueHandler::state.machine = nullptr;
    plotObject::shared().speedProfilesScreen = nullptr;
}
