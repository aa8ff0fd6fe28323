/*
 * Lets the ramp settings in moveTo::state be edited through number fields. showSettings() has the
 * settings read into that state and copies them to the fields; saveSettings() takes the opposite
 * way and then stores them. What is typed stays in the fields until OK is touched.
 */
#include "carriage/control/frmMoveTo.h"

#include "carriage/control/moveTo.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "platform/files.h"
#include "ui/dialogLayout.h"
#include "ui/panel/NumberField.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

frmMoveTo::frmMoveTo() : Form("frmMoveTo", "'Move To' Parameters") {
    // Made without a parent: the page's layout gives the fields to the form, which then owns them.
    lblRampSpeedStep = new NumberField("Ramp Speed Step Size", {.lower = 1, .upper = 4, .decimals = 0});
    lblRampStepLength = new NumberField("Ramp Step Length", {.lower = 0.1, .upper = 1, .unit = "in"});
    lblMaxSpeed = new NumberField("Maximum Speed", {.lower = 15, .upper = 52, .decimals = 0});
    lblMaxMoveLength = new NumberField(
        "Maximum Move Length", {.lower = 0.1, .upper = 1, .unit = "in", .title = "Maximum Speed Length"});
    lblNeedleWarningLength =
        new NumberField("Needle Warning Length", {.lower = 0.1, .upper = 0.5, .unit = "in"});

    setLook(btnOK, "primary");
    QVBoxLayout* const page = dialogPage(*this, 8);
    for (NumberField* field :
         {lblRampSpeedStep, lblRampStepLength, lblMaxSpeed, lblMaxMoveLength, lblNeedleWarningLength})
        page->addWidget(field);
    page->addSpacing(16);
    page->addLayout(answerRow({btnReset, btnCancel, btnOK}));
    connect(btnReset, &PictureButton::clicked, this, &frmMoveTo::showSettings);
    connect(btnOK, &PictureButton::clicked, this, &frmMoveTo::saveSettings);
    connect(btnCancel, &PictureButton::clicked, this, &frmMoveTo::unload);
    showSettings();
}

// Serves Reset as well as the first showing: whatever was typed since gives way to what
// readMoveTo() leaves in the state.
void frmMoveTo::showSettings() {
    moveTo::readMoveTo();
    const auto& settings = moveTo::state;
    lblRampSpeedStep->setValue(settings.rampSpeedStep);
    lblRampStepLength->setValue(settings.rampStepDist);
    lblMaxSpeed->setValue(settings.rampMaxSpeed);
    lblMaxMoveLength->setValue(settings.rampMaxDist);
    lblNeedleWarningLength->setValue(settings.needleWarningDist);
}

void frmMoveTo::saveSettings() {
    // The shared state changes before anything is stored, so the new values count for this run
    // even when writing fails.
    auto& settings = moveTo::state;
    settings.rampSpeedStep = numbers::toInt32(lblRampSpeedStep->value());
    settings.rampStepDist = static_cast<float>(lblRampStepLength->value());
    settings.rampMaxSpeed = numbers::toInt32(lblMaxSpeed->value());
    settings.rampMaxDist = static_cast<float>(lblMaxMoveLength->value());
    settings.needleWarningDist = static_cast<float>(lblNeedleWarningLength->value());
    // The form closes only once the values are stored; otherwise it stays, with the entries still
    // in its fields for another try.
    if (moveTo::writeMoveTo()) {
        unload();
    } else {
        TsUtilities::tsMessageBox("", "The parameters could not be stored:\r\n" + platform::fileError(),
                                  "OK");
    }
}
