/*
 * Takes the program through its start in three stages that depend on each other. readSettings
 * prepares folders, puts update files in place and loads the configuration and the general
 * settings. missingAnswer and ask then work as a pair: one finds the first open question and the
 * other puts it to the user. readMachineSettings comes last, because it relies on the
 * configuration that readSettings has loaded and on the frame and machine that the questions
 * settle.
 */
#include "shell/ConfigureSoftware.h"

#include "carriage/control/moveTo.h"
#include "carriage/control/safeArea.h"
#include "core/asking/fileDialog.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/files/programFolders.h"
#include "core/program/Debug.h"
#include "core/program/programEnd.h"
#include "core/program/runMode.h"
#include "core/program/smallSettings.h"
#include "core/program/sysLinks.h"
#include "core/program/versionHistory.h"
#include "core/records/xmiUtils.h"
#include "geometry/paths/pathTools.h"
#include "machines/loadMachineScripts.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "online/updates/frmUpdateUtility.h"
#include "pattern/files/Encryption.h"
#include "pattern/files/Undo.h"
#include "pattern/metadata/MetaData.h"
#include "pattern/plot/preferences.h"
#include "shell/frameChoice.h"
#include "shell/frmLicenseAgreement.h"
#include "shell/frmSewingMachineInfo.h"
#include "shell/MasterConfig.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

namespace ConfigureSoftware {

namespace {

// The file is opened by Encryption before its LINKS part can be taken, and the result stays in
// Defines::sysLinks for the rest of the program.
void readLinks() {
    const std::string file =
        fileManager::readTextFile(Defines::installed(R"(supt\resources\Mappings\sysLinks.hex)"));
    Defines::sysLinks = xmiUtils::getTag(Encryption::openDataText(file, true), "LINKS");
}

/// At the first start they are those of the factory.
void readSewingSettings() {
    // The missing preferences file is the sign of a first start, so its existence is checked
    // before anything is read or saved. Saving at the end creates it, and the next start then
    // reads the user's own file.
    SewParameters& settings = SewParameters::shared();
    const bool isFirst = !fileManager::fileExists(Defines::installed(R"(supt\Preferences\rvPreferences)"));
    settings.readRvPreferences(isFirst ? "rvDefaultPreferences" : "rvPreferences");
    WizardSewSettings::end();
    // The last job may have left a method that only its own screen can place.
    const std::string& method = settings.placementMethod;
    // An empty method counts as unusual as well. With "Borders" or a name that begins with "Zone",
    // method and fill are both replaced, as a pair, by "Four Points" and "Stretch".
    const bool isUsual = !method.empty() && !method.starts_with("Zone") && method != "Borders";
    if (!isUsual) {
        settings.placementMethod = "Four Points";
        settings.fillMethod = "Stretch";
    }
    // The sewing screen reads them from the file again.
    if (isFirst || !isUsual) settings.saveRvPreferences("rvPreferences");
}

// Loads the settings that need no frame or machine. The function given to setSaveMeta looks up the
// file name when it is called, not now, so it works on whatever the file dialog has returned last.
void globalInit() {
    readLinks();
    Debug::readCollapseMode();
    readSewingSettings();
    preferences::read();
    ZoningParms::init();
    MetaData::metaDataEnable("GET");
    PointListUtils::setSaveMeta([](const std::string& key, const std::string& value) {
        MetaData::saveMeta(fileDialog::state.fileDialogResult, key, value);
    });
    Undo::makeUndoFolders();
}

}  // namespace

// The order matters: folders come before the files that go into them, update files before the
// configuration that may arrive with them, and the configuration before the product names taken
// from it.
void readSettings() {
    Utils::setSplashStatus("Checking folder structure..");
    QuiltFiler::createFolderStructure();
    QuiltFiler::createZoneProjectFolders();
    TsUtilities::readWriteSafeArea("INIT");
    Utils::setOnlineAccess("INIT");

    // An update may bring a new list of frames: the chosen one stays.
    Utils::frameNames("PRESERVE");
    // The window is declared before the KeyManager that receives it, and is therefore destroyed
    // after it.
    frmUpdateUtility updateWindow;
    KeyManager keyManager(updateWindow);
    keyManager.transferUpdateFiles();
    // The restart is only requested here. The remaining settings are still read before this
    // function returns.
    if (keyManager.hasNewProgram()) programEnd::state.restartRequest = "RESTART";
    Utils::frameNames("UPDATEFILES");

    Utils::setSplashStatus("Initializing...");
    // Has to run before toObject, which reads the very file that a waiting configuration may
    // replace.
    MasterConfig::readUpdateConfig();
    fileManager::makeDefaultPathsFile();
    // The result can be ignored, since newMasterConfig keeps it for readProductNames and
    // readMachineSettings.
    MasterConfig::toObject();
    // Takes the brand name and the frame styles from the configuration that toObject has just
    // loaded.
    Defines::readProductNames();
    Utils::initFrameType();
    globalInit();
    Debug::setDebugActive(runMode::chosen() != runMode::normal);
    Utils::logVersionHistory();
    Encryption::readVersionInfo();
}

// Looks at the stored answers afresh at each call, so a caller can ask, call again and go on until
// none is left. Only the response "FALSE" brings up the agreement.
Question missingAnswer() {
    if (Utils::getAgreementResponse() == "FALSE") return Question::agreement;
    if (Utils::frameNames("GETNAME").empty() || Utils::getFrameType().empty()) return Question::frame;
    // With an empty list of models there is nothing to choose from, and the question is passed
    // over even though no model is set.
    if (SewModelHolder::model() == SewModel{} && !readSewModels().empty()) return Question::sewingMachine;
    return Question::none;
}

// Only the agreement can give false. For the frame and the machine, true does not mean that
// something was chosen; missingAnswer tells that.
bool ask(Question question) {
    switch (question) {
        case Question::none:
            break;
        case Question::agreement:
            frmLicenseAgreement().showModal();
            return Utils::getAgreementResponse() != "FALSE";
        case Question::frame:
            Utils::selectFrame();
            // readSettings has made this call already, but possibly before any frame was known. It
            // is repeated for the one just selected.
            Utils::frameNames("UPDATEFILES");
            break;
        case Question::sewingMachine:
            frmSewingMachineInfo().showModal();
            break;
    }
    return true;
}

void readMachineSettings() {
    // The flag comes from toObject, and with it the home screens that are written here. Without a
    // configuration there is nothing new to write, and the file is left as it is.
    if (MasterConfig::state.newMasterConfig) MasterConfig::createHomeScreenFile();
    MachineUniqueHandler::loadMachineScripts();
    moveTo::readMoveTo();
    ZoneMargins::init();
    ZoneSettings::readSettings();
    ZonePlacementTests::init();
    Utils::doubleClickPopup("INIT");
    Utils::trainingMode("GET");
}

}  // namespace ConfigureSoftware
