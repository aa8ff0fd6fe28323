/*
 * Fills the hooks and pointers through which other parts of the program open windows and reach the
 * carriage, the zones and the pattern files. The constructor makes the Parts and hands them to
 * small functions, one for each area, which store a function or an address in shared state. The
 * destructor takes out addresses of Parts that were stored here. Hooks that hold plain functions
 * or lambdas without captures stay, as they refer to nothing that ends with this object. A Wiring
 * must therefore outlive the use of what it has wired.
 */
#include "shell/Wiring.h"

#include "carriage/control/ControllerLink.h"
#include "carriage/control/handleBars.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "carriage/link/systemSerialPorts.h"
#include "core/asking/fileDialog.h"
#include "designers/lettering/screen/frmFontPad.h"
#include "designers/patternDesigner/screen/frmCorvanel.h"
#include "files/dialog/frmFileAccess.h"
#include "io/imports/frmBatchImportStatus.h"
#include "io/imports/frmPatternHeader.h"
#include "io/imports/ImpExp.h"
#include "io/imports/moduleinterfaces.h"
#include "machines/MachineUniqueHandler.h"
#include "panto/designer/BlockPantoComp.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/plot/plotObject.h"
#include "platform/http.h"
#include "service/console/debugWindow.h"
#include "service/console/plotTester.h"
#include "service/console/screen/frmScriptRunner.h"
#include "service/machine/frmBasteBox.h"
#include "service/machine/frmMachineParmSetter.h"
#include "service/machine/frmSpeedProfiles.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/frmConnecting.h"
#include "sewing/frontPanel/recording.h"
#include "sewing/order/screen/optimize.h"
#include "sewing/placementScreen/openPattern.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/PlacementService.h"
#include "sewing/placing/screen/frmEndPointAdjust.h"
#include "sewing/placing/screen/frmPointPicker.h"
#include "sewing/placing/screen/frmQIplugins.h"
#include "sewing/screen/frmRovanta.h"
#include "sewing/zones/screen/frmDesignTransfer.h"
#include "sewing/zones/screen/frmMarkZoneOptions.h"
#include "sewing/zones/screen/frmZoneManager.h"
#include "sewing/zones/SewnZones.h"
#include "sewing/zones/zoneDialogs.h"
#include "shell/frmPreferences.h"
#include "shell/frmSettings.h"
#include "shell/helpWiring.h"
#include "ui/launchers.h"
#include "ui/messages/frmWaiting.h"
#include "ui/messages/messageBox.h"

/// The implementations that somebody keeps a pointer to.
struct Wiring::Parts {
    // All are members of one object on the heap, so their addresses stay the same for as long as
    // the Wiring lives and can be handed out.
    ImpExp::PatternFileDialogs patternFiles;
    SystemSerialPorts serialPorts;
    ControllerLink link;
    SpeedProfilesViewer speedProfiles;
    PlacementService placement;
    SewnZones zones;
};

namespace {

void wireSettings() {
    // The window is built at each call and destroyed when showModal() has returned, so it keeps
    // nothing from one opening to the next. The other hooks of this form work the same way.
    Utils::screens.settings = [] { frmSettings().showModal(); };
    Utils::screens.preferences = [] { frmPreferences().showModal(); };
}

void wireFiles(ImpExp::PatternFileDialogs& patternFiles) {
    fileDialog::windows.fileAccess = [] { frmFileAccess().showModal(); };
    fileDialog::windows.batchImport = [] { frmBatchImportStatus().showModal(); };
    platform::waitWindow.show = frmWaiting::open;
    kpxFormat::state.askForHeader = frmPatternHeader::ask;
    PointListUtils::setPatternFileServices(&patternFiles);
}

void wireDesigners() {
    moduleinterfaces::state.showDesigner = frmCorvanel::open;
    ImpExp::state.optimize = sewingOrder::optimizeImport;
}

void wirePlugins() {
    Utils::screens.lettering = [] { return frmFontPad::makeLettering(frmFontPad::Purpose::plugIn); };
    Utils::screens.afterPlacementTools = [] {
        // Unlike the other windows this one has a name, because the choice is read from it after
        // it has closed.
        frmQIplugins menu;
        menu.showModal();
        return menu.pluginChoice;
    };
}

void wireCarriage(SerialPorts& ports, ControllerLink& link) {
    if (!usbLink::state.ports) usbLink::state.ports = &ports;  // unless a test has brought simulated ones
    // The same object serves as the link and, below, as the machine. Both pointers end with it, so
    // the destructor clears both.
    carriageLink::state.link = &link;
    MachineUniqueHandler::state.machine = &link;
    ControllerReply::hooks.noteSewOnReply = RecordFunctions::noteSewOnReply;
    ControllerReply::hooks.handleBarButton = handleBars::setSelectedButton;
}

void wireZones(SewnZones& zones) {
    plotObject::shared().designZones = &zones;
    zoneDialogs::screens.markNextZone = frmMarkZoneOptions::markNextZone;
    zoneDialogs::screens.zoneManager = frmZoneManager::manage;
    // The auto parameter takes the loader in whatever type the hook passes it, which then need not
    // be named here.
    designTransfer::state.window = [](const auto& loader) { frmDesignTransfer(loader).showModal(); };
    zoneDialogs::screens.placeDesignedPattern = [] {
        // The flag lies in shared state, so it is set just around this one call. Left on, it would
        // also apply to patterns that are opened in other ways.
        brevant::state.preserveOriginalSize = true;
        Utils::openPatternForPlacement();
        brevant::state.preserveOriginalSize = false;
    };
}

void wireSewingScreen() {
    Utils::screens.sewing = frmRovanta::open;
    Utils::screens.connecting = frmConnecting::getReady;
    ControllerReply::hooks.recordDraw = rvControlPanelProcs::recordDraw;
    // Filled by position: first the question whether the window is offered, then what opens it.
    // The order has to follow that of the members, as it does for the dialogs of endPointFlow
    // below.
    frontPanel::screens = {frmBasteBox::isOffered, [] { frmBasteBox().showModal(); }};
}

void wireEndPoints() {
    endPointFlow::dialogs = {frmPointPicker::adjust, frmPointPicker::pick,
                             [] { frmEndPointAdjust().showModal(); }};
}

void wireService() {
    Utils::screens.debugLog = Debug::showDebugWindow;
    Utils::screens.scriptRunner = [] { frmScriptRunner().showModal(); };
    Utils::screens.machineParameters = [] { frmMachineParmSetter().showModal(); };
    // The hook passes three arguments and showPlotTester() takes four. The second is filled in
    // here with an empty value.
    Utils::screens.plotTester = [](auto points, auto mode, auto markers) {
        Utils::showPlotTester(points, {}, mode, markers);
    };
}

}  // namespace

// The parts are made before the body runs, since the steps below store their addresses.
Wiring::Wiring() : parts(std::make_unique<Parts>()) {
    TsUtilities::installMessageBox();
    wireHelp();
    wireSettings();
    wireFiles(parts->patternFiles);
    wireCarriage(parts->serialPorts, parts->link);
    plotObject::shared().speedProfilesScreen = &parts->speedProfiles;
    // This object is not one of the Parts, so the destructor leaves its pointer in place.
    plotObject::shared().blockScaling = &BlockPantoComp::shared();
    parts->placement.connect();
    wireZones(parts->zones);
    wireEndPoints();
    wireSewingScreen();
    wireDesigners();
    wirePlugins();
    wireService();
}

Wiring::~Wiring() {
    // Members are destroyed after this body, so the parts still exist while the pointers to them
    // are being taken out. Whoever adds a pointer to a part above has to clear it here as well.
    plotObject::shared().designZones = nullptr;
    PointListUtils::setPatternFileServices(nullptr);
    // Takes out only the ports that the constructor has put in. Simulated ones that a test has
    // brought stay where they are.
    if (usbLink::state.ports == &parts->serialPorts) usbLink::state.ports = nullptr;
    carriageLink::state.link = nullptr;
    MachineUniqueHandler::state.machine = nullptr;
    plotObject::shared().speedProfilesScreen = nullptr;
}
