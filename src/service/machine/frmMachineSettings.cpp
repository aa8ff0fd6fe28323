/*
 * Shows the sensor switches and, where the machine can be told one, the thread tension. A change
 * is stored from the control's own handler at the moment it is made, so there is nothing to save
 * or cancel and OK just closes the form. Storing goes through one helper, which tells the user
 * when it fails and lets the caller put its control back.
 */
#include "service/machine/frmMachineSettings.h"

#include "carriage/link/Videdid8X0.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "platform/files.h"
#include "ui/dialogLayout.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

namespace {

bool store(std::string_view element, std::string_view value) {
    if (SewingMachine::setPreference(element, value)) return true;
    TsUtilities::tsMessageBox("", "The setting could not be stored:\r\n" + platform::fileError(), "OK");
    return false;
}

}  // namespace

frmMachineSettings::frmMachineSettings()
    : Form("frmMachineSettings", "Settings: " + SewModelHolder::machineName()) {
    using namespace SewingMachine;
    auto* panel = new Panel;
    panel->setMinimumWidth(480);
    Panel* const sensors = panel->addGroup("Sensors");
    // Without needle sensing the switch is left out; the other two are shown for any machine,
    // hence the note below them.
    if (needleSensing())
        addSensor(*sensors, "Check that the needle is up", "NEEDLESENSINGONOFF", needleSensingOnOff());
    addSensor(*sensors, "Stop when the thread breaks", "THREADSENSINGONOFF", threadSensingOnOff());
    addSensor(*sensors, "Stop when the machine has no power", "POWERSENSING", powerSensing());
    sensors->addNote("These work only on a machine that has the sensor.");
    // The group is made inside the condition, so no empty Thread heading is left when the script
    // answers anything but TRUE.
    if (MachineUniqueHandler::runScript("TENSION?") == "TRUE") addTension(*panel->addGroup("Thread"));

    auto* btnOK = new PictureButton("OK", this);
    setLook(btnOK, "primary");
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(panel);
    page->addLayout(answerRow({btnOK}));
    connect(btnOK, &PictureButton::clicked, this, &frmMachineSettings::unload);
}

void frmMachineSettings::addSensor(Panel& panel, std::string_view caption, const char* element, bool isOn) {
    auto* sensor = panel.add(new Switch(caption));
    sensor->setChecked(isOn);
    // The handler keeps the bare pointer to the element's name, so callers have to pass text that
    // outlives the switch, such as a literal.
    connect(sensor, &Switch::clicked, sensor, [sensor, element](bool isNowOn) {
        // After a failed store the switch goes back, so that it shows what was last stored.
        if (!store(element, isNowOn ? "ON" : "OFF")) sensor->setChecked(!isNowOn);
    });
}

void frmMachineSettings::addTension(Panel& panel) {
    // The screen shows ten times the stored tension: 0.35 appears as 3.5, and a step of 0.25 here
    // changes the stored value by 0.025.
    auto* tension =
        panel.add(new NumberField("Tension", {.lower = 0, .upper = 10, .step = 0.25, .decimals = 2}));
    tension->setValue(10 * SewParameters::shared().tension);
    connect(tension, &NumberField::changed, tension, [](double tenfold) {
        SewParameters& settings = SewParameters::shared();
        settings.tension = static_cast<float>(tenfold / 10);
        settings.saveRvPreferences("rvPreferences");
        store("Tension", numbers::toText(settings.tension));
        Videdid8X0::setTension(settings.tension);
    });
}
