/*
 * Shows three sewing settings in a dialog and writes them back when OK is touched. The fields are
 * filled once, from the shared SewParameters, while the form is built; what is typed stays in the
 * fields until saveStitchSettings() runs. Cancel closes without calling it, so the shared settings
 * stay as they were.
 */
#include "sewing/screen/frmStitchSettings.h"

#include "carriage/link/usbCommands.h"
#include "core/text/numbers.h"
#include "machines/SewParameters.h"
#include "ui/dialogLayout.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

frmStitchSettings::frmStitchSettings()
    : Form("frmStitchSettings", "Stitch Settings"),
      lblStitchesPerInch(
          new NumberField("Stitches Per Inch",
                          {.lower = 6, .upper = 30, .step = 1, .decimals = 0, .title = "Stitches per Inch"})),
      lblTieoffs(new NumberField("Tie Offs", {.lower = 0, .upper = 10, .step = 1, .decimals = 0})),
      btnPullBobbin(new Switch("Pull Bobbin Thread Steps")) {
    SewParameters& settings = SewParameters::shared();
    auto* fraTavro = new Panel;
    fraTavro->setFixedWidth(440);
    fraTavro->add(lblStitchesPerInch)->setValue(settings.stitchesPerInch());
    fraTavro->add(lblTieoffs)->setValue(settings.tieOffs);
    // The setting is text, not a bool: whatever differs from "TRUE" shows as off, and saving turns
    // it into "FALSE".
    fraTavro->add(btnPullBobbin)->setChecked(settings.bobbinSteps == "TRUE");
    fraTavro->addNote(
        "With these steps on, you are led through pulling up the bobbin thread at both ends of each row.");

    auto* btnCancel = new PictureButton("Cancel");
    auto* btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnCancel, &PictureButton::clicked, this, [this] { unload(); });
    connect(btnOK, &PictureButton::clicked, this, [this] {
        saveStitchSettings();
        unload();
    });
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(fraTavro);
    page->addLayout(answerRow({btnCancel, btnOK}));
}

void frmStitchSettings::saveStitchSettings() {
    SewParameters& settings = SewParameters::shared();
    settings.tieOffs = numbers::toInt32(lblTieoffs->value());
    settings.stitchesPerInch(numbers::toInt32(lblStitchesPerInch->value()));
    settings.bobbinSteps = btnPullBobbin->isChecked() ? "TRUE" : "FALSE";
    // Sent after the setting is stored and read back from there, so that the machine gets the
    // value that the settings hold, not the text of the field.
    usbCommands::sendUsbCommand("Stitch Length", numbers::toText(settings.stitchesPerInch()));
    Utils::applyWizardSewSettings();
}
