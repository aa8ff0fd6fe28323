#include "shell/frmMaster.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/control/safeArea.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/program/copyJobs.h"
#include "core/program/KeyUtils.h"
#include "core/program/onlineSettings.h"
#include "core/program/product.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "core/program/smallSettings.h"
#include "core/records/xmiUtils.h"
#include "help/browser/HelpManager.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/HelpPanel.h"
#include "online/analytics/Analytics.h"
#include "online/updates/notifications.h"
#include "pattern/metadata/copyrighthandler.h"
#include "platform/paths.h"
#include "shell/ConfigureSoftware.h"
#include "shell/deviceCommunication.h"
#include "shell/frmSplash.h"
#include "shell/homeFunctions.h"
#include "shell/HomePage.h"
#include "shell/MasterConfig.h"
#include "shell/MasterConfig_HomeScreen.h"
#include "shell/programRestart.h"
#include "ui/displayText.h"
#include "ui/toolTips.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoneSettings.h"

#include <QCoreApplication>
#include <QLoggingCategory>
#include <QVBoxLayout>

#include <algorithm>

namespace {

// Switched on from outside, to measure how long the start takes: QT_LOGGING_RULES="morvane.start.debug=true".
Q_LOGGING_CATEGORY(start, "morvane.start", QtInfoMsg)

ScreenManager::HomeScreen readLayout(const std::string& file, std::string_view screenName) {
    return ScreenManager::toObject(xmiUtils::getTag(fileManager::readTextFile(file), screenName), file);
}

/// Not when somebody has copied the program by itself, onto the desktop say. It would have nothing to show,
/// and fill that place with empty folders.
bool standsInItsFolder() {
    if (fileManager::folderExists(fileManager::getImageFolder())) return true;
    TsUtilities::tsMessageBox("",
                              "Morvane cannot find its own files here:\r\n" + platform::installFolder() +
                                  "\r\n\r\nPlease start it in the folder that it came in.",
                              "OK");
    return false;
}

bool leadsSomewhere(const ScreenManager::HomeScreen& screen) {
    return std::ranges::any_of(screen.buttons, [](const ScreenManager::HomeButton& button) {
        return homeFunctions::find(button.function) != nullptr;
    });
}

/// The one that the configuration has made, else the one that the program came with. A damaged configuration
/// must not leave a screen without a way out.
ScreenManager::HomeScreen readHomeScreen() {
    if (MasterConfig::state.newMasterConfig) {
        auto screen = readLayout(MasterConfig_HomeScreen::layoutFile(), MasterConfig::getHomeScreenName());
        if (leadsSomewhere(screen)) return screen;
    }
    const std::string shipped = Defines::installed(R"(supt\resources\images\standard\home\homeV5.txt)");
    const std::string names = xmiUtils::getTag(fileManager::readTextFile(shipped), "_LIST");
    return readLayout(shipped, names.substr(0, names.find(',')));
}

}  // namespace

frmMaster::frmMaster() : Form("frmMaster", "Morvane"), help(new HelpPanel(this, "HOME")) {
    setWindowState(Qt::WindowFullScreen);
    (new QVBoxLayout(this))->setContentsMargins(0, 0, 0, 0);
}

// Starting

void frmMaster::onLoad() {
    if (!standsInItsFolder()) {
        unload();
        return;
    }
    toolTips::shared.isSimulation = usbLink::isSimulation;
    const frmSplash splash;
    ConfigureSoftware::readSettings();
    // An update has brought a new program.
    if (!programEnd::state.restartRequest.empty()) return restartME();
    if (ConfigureSoftware::missingAnswer() == ConfigureSoftware::Question::none) startRest();
}

void frmMaster::onActivate() {
    // The questions of the first start come when the screen stands behind them.
    if (!isReady && askFirstQuestions()) startRest();
    if (isReady && isLoaded() && !hasServices) startServices();
}

/// False when the program ends instead.
bool frmMaster::askFirstQuestions() {
    using ConfigureSoftware::missingAnswer;
    for (auto next = missingAnswer(); next != ConfigureSoftware::Question::none; next = missingAnswer()) {
        if (!ConfigureSoftware::ask(next)) unload();
        if (!isLoaded()) return false;
    }
    return true;
}

void frmMaster::startRest() {
    isReady = true;
    ConfigureSoftware::readMachineSettings();
    ConfigureSoftware::openDeviceCommunication();
    placeComponents();
    restartME();  // new firmware or a new driver
}

void frmMaster::reconnect() {
    // The link waits for its devices, and no other screen may open meanwhile.
    page->setEnabled(false);
    ConfigureSoftware::reconnect();
    placeComponents();
}

void frmMaster::watchTheLink() {
    if (page && page->isEnabled() && carriageLink::isOpen() != isShownConnected) placeComponents();
}

/// What nobody has to wait for.
void frmMaster::startServices() {
    hasServices = true;
    qCDebug(start, "ready");
    fileManager::removeOldExecutables();
    Analytics::initAnalytics();
    KeyUtils::lookForInternet([this](bool isOnline) {
        if (!isOnline) return;
        HelpManager::downloadIndexFile();
        TelluxHandlerNew::loadMasterIndex();
        Analytics::uploadLater();
        // A new page takes the button away from a finger that is on it: there must be something new to see.
        Utils::lookForTutorialFlags([this] {
            const bool wasOffered = smallSettings::state.offersTraining;
            Utils::trainingMode("GET");
            if (smallSettings::state.offersTraining != wasOffered) placeComponents();
        });
        Utils::lookForNotifications([this] {
            if (fileManager::fileExists(Utils::getNewNotificationFile())) placeComponents();
        });
    });
}

void frmMaster::placeComponents(std::string_view forcedConnectionStatus) {
    setWindowTitle(displayText(product::names.title));
    if (page) {
        // One of its buttons may have led here.
        page->hide();
        page->deleteLater();
    }
    page = new HomePage(readHomeScreen(), forcedConnectionStatus,
                        [this](const HomeFunction& function) { run(function); });
    layout()->addWidget(page);
    isShownConnected = carriageLink::isOpen();
    if (!usbLink::isSimulation()) linkWatch.start(1000);
}

// Running

void frmMaster::run(const HomeFunction& function) {
    ZoneMargins::refresh();
    ZoneSettings::readSettings();
    // No design is in hand here.
    copyrighthandler::state.currentCopyright.clear();
    settingsAction::state.currentScreenName = "HOME";
    Analytics::add("HOME:" + std::string(function.word));
    function.run(*this);
    if (!isLoaded()) return;
    if (settingsAction::state.settingsAction == "RESTART") programEnd::state.restartRequest = "RESTART";
    Utils::clearSettingsAction();
    TsUtilities::querySafeArea();
    Analytics::uploadLater();
    restartME();
}

void frmMaster::sendHelpCommand(const std::string& command) {
    help->sendHelpCommand(command);
}

void frmMaster::restartME() {
    const auto& end = programEnd::state;
    if (end.restartRequest.empty() && !end.shutDownRequested) return;
    if (!end.shutDownRequested) programRestart::prepare(end.restartRequest == "RECOVER");
    unload();
}

// Ending

void frmMaster::onUnload() {
    linkWatch.stop();
    if (carriageLink::state.link) carriageLink::state.link->close();
    QCoreApplication::exit();
}
