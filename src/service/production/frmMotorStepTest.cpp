/*
 * Sends one motor move of a typed number of counts and shows what the encoders and motors have
 * counted. Each move button runs step, which engages the motors, works out the target, waits for
 * the carriage to rest and releases them again. The counts are read before the move, so "Read
 * Position" has to be pressed to see its effect.
 */
#include "service/production/frmMotorStepTest.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/link/usbCommands.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"

#include <QLabel>
#include <QVBoxLayout>

using namespace rvControlPanelProcs;

frmMotorStepTest::frmMotorStepTest() : Form("frmMotorStepTest", "Motor Step Test") {
    auto* panel = new Panel;
    panel->setMinimumWidth(480);
    const NumberField::Rules counts{.lower = -99'999, .upper = 99'999, .decimals = 0};
    txtX = panel->add(new NumberField("X", counts));
    txtY = panel->add(new NumberField("Y", counts));
    txtX->setValue(200);
    txtY->setValue(200);
    auto* buttons = panel->add(new ButtonGrid(3));
    buttons->add("Move X", "", [this] { step("Move Abs"); });
    buttons->add("Move Y", "", [this] { step("Move Rel"); });
    buttons->add("Read Position", "", [this] { showPositions(); });
    lblEncoders = panel->add(new QLabel(displayText("Encoders:")));
    lblMotors = panel->add(new QLabel(displayText("Motors:")));

    auto* btnClose = new PictureButton("Close");
    connect(btnClose, &PictureButton::clicked, this, &Form::unload);
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(panel);
    page->addLayout(answerRow({btnClose}));
}

void frmMotorStepTest::showPositions() {
    const auto inWords = [](std::optional<MachinePoint> counts) {
        return counts ? counts->xText() + ", " + counts->yText() : "no answer";
    };
    lblEncoders->setText(displayText("Encoders: " + inWords(askEncoderPosition())));
    lblMotors->setText(displayText("Motors: " + inWords(askMotorPosition())));
}

// Both buttons move both axes: the one by an absolute, the other by a relative command.
void frmMotorStepTest::step(usbCommands::CommandName command) {
    // A stop left from an earlier move would make the check below skip this one.
    carriageMove::clearStop();
    // Lives until the end of step, so Stop can be pressed while the carriage is still moving.
    const StopCover cover(this, "The carriage is moving", carriageMove::requestStop);
    engageMotors();
    showPositions();
    // An absolute move adds the typed counts to the present place, a relative one to zero. With
    // the motors at 1000 and 200 typed, the commands carry 1200 and 200.
    const auto from = command.text == "Move Abs" ? askMotorPosition() : MachinePoint();
    // Without an answer there is no place to read below; the stop made here is what keeps that
    // block from running.
    if (!from) motors::stopForSilence();
    if (!carriageMove::isStopped()) {
        const MachinePoint to{from->x + txtX->value(), from->y + txtY->value()};
        usbCommands::sendUsbCommand(command, to.xText(), to.yText(), "E", "E");
    }
    usbCommands::sendUsbCommand("SEND");
    // The motors may be released only once the carriage rests.
    motors::waitForRest();
    disengageMotors();
}
