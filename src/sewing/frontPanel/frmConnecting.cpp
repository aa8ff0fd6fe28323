/*
 * Decides whether the sewing screen may open, and runs the machine's start-up scripts behind a
 * modal form. The static getReady reads the settings first, then shows the form, whose first
 * activation does the work and closes it again. The outcome travels back in isAccepted.
 */
#include "sewing/frontPanel/frmConnecting.h"

#include "carriage/control/safeArea.h"
#include "carriage/link/linkState.h"
#include "carriage/link/Videdid8X0.h"
#include "core/asking/messageBox.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "machines/speedProfile.h"
#include "pattern/activeJob.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

#include <utility>

using MachineUniqueHandler::runScript;

namespace {

bool prepareMachine() {
    SewParameters& settings = SewParameters::shared();
    settings.machineOnOff = "OFF";
    if (settings.speedSelect.empty()) settings.speedSelect = "Med";
    SewingProcess::loadSpeedProfile(settings.speedSelect);

    const bool isRecording = activeJob::state.activeJobType == activeJob::recording;
    // While recording, any answer from RECORDBYPASSRV takes the place of RVSTARTPREP; an empty one
    // does not.
    if (!isRecording || runScript("RECORDBYPASSRV").empty()) runScript("RVSTARTPREP");
    // Only the word FALSE stops the preparation; an empty answer lets it go on.
    if (runScript("CONNECTED?") == "FALSE") return false;
    runScript("AUTOCUTINIT");
    runScript("TIMEOUTINIT");
    usbLink::state.FT_Keypress = true;
    Videdid8X0::initMachine();
    return true;
}

}  // namespace

bool frmConnecting::getReady(bool prepare) {
    SewParameters::shared().readRvPreferences("rvPreferences");
    if (TsUtilities::lacksCarriage()) return false;
    if (!prepare || usbLink::isSimulation() || !usbLink::hasMotor()) return true;
    frmConnecting form;
    form.showModal();
    if (!form.isAccepted) TsUtilities::tsMessageBox("", "The sewing machine is not connected.", "OK");
    return form.isAccepted;
}

frmConnecting::frmConnecting()
    : Form("frmConnecting", "Connecting..."),
      lblConnecting(new QLabel(displayText("Connecting..."), this)),
      tmrFlash([this] { lblConnecting->setEnabled(!lblConnecting->isEnabled()); }) {
    setLook(lblConnecting, "title");
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblConnecting);
    page->addWidget(new QLabel(displayText("The sewing machine is getting ready."), this));
}

void frmConnecting::onActivate() {
    // A window can be activated more than once, but the scripts must run only the first time.
    if (std::exchange(hasBegun, true)) return;
    tmrFlash.start(1000);
    // Drawn now, because the scripts run inside this handler, before control returns to the event
    // loop.
    repaint();
    // Must be set before unload, since getReady reads it as soon as the modal form has ended.
    isAccepted = prepareMachine();
    tmrFlash.stop();
    unload();
}
