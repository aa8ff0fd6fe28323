/*
 * Sews single stitches on request or bastes at a steady beat while the user guides the work.
 * Clicks can arrive while a stitch or pause is still running, so three flags keep the calls apart:
 * autoBasting is what the user wants, isBeating marks the running loop and isStitching the stitch
 * under way. Stopping goes through setBasting, which also asks the carriage to stop, and the loop
 * in beat then ends by itself.
 */
#include "service/machine/frmBasteBox.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "core/text/numbers.h"
#include "machines/machineCapabilities.h"
#include "platform/clock.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/panel/NumberField.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

#include <algorithm>

frmBasteBox::frmBasteBox()
    : Form("frmBasteBox", "Basting Tool"),
      numSpeed(new NumberField("Speed", {.lower = 1, .upper = 10, .step = 1, .decimals = 0})),
      lblStitchBeat(new QLabel) {
    numSpeed->setValue(1);
    numSpeed->onTouch = [this] {
        // The keypad would cover the button that stops the needle.
        setBasting(false);
        const auto answer = Utils::askOnKeypad("Basting Speed", "", "integer", "10", "1",
                                               "Enter the stitching speed (1 - 10, 1 is slowest)");
        // A cancelled or empty answer keeps the speed, and others are brought into the range, so
        // 25 becomes 10.
        if (answer && !answer->empty()) numSpeed->setValue(std::clamp(numbers::toInt(*answer), 1, 10));
    };
    auto* buttons = new QHBoxLayout;
    buttons->setSpacing(16);
    for (PictureButton* button : {btnSingleStitch, btnAutoBaste}) {
        button->setFixedHeight(176);
        button->setIconSize({64, 64});
        // With the width hint ignored and equal stretch, both buttons stay equally wide whatever
        // their captions.
        button->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        buttons->addWidget(button, 1);
    }
    ImageLoader::loadPic(*btnSingleStitch, "marker-single-stitch");
    auto* hint = new QLabel(displayText("'Single Stitch' is provided for pulling the bobbin thread."));
    setLook(hint, "hint");
    auto* btnExit = new PictureButton("Exit", this);
    auto* foot = new QHBoxLayout;
    foot->addWidget(lblStitchBeat);
    foot->addLayout(answerRow({btnExit}), 1);

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(numSpeed);
    page->addLayout(buttons);
    page->addWidget(hint);
    page->addLayout(foot);
    setBasting(false);

    connect(btnSingleStitch, &PictureButton::clicked, this, [this] {
        // A stop left over from earlier basting is cleared before the stitch.
        carriageMove::clearStop();
        stitch();
    });
    connect(btnAutoBaste, &PictureButton::clicked, this, [this] {
        // During a lone single stitch the button does nothing. While basting it has to work even
        // in mid-stitch, as it is the stop button.
        if (isStitching && !isBeating) return;
        setBasting(!autoBasting);
        beat();
    });
    connect(btnExit, &PictureButton::clicked, this, &frmBasteBox::unload);
}

bool frmBasteBox::isOffered() {
    return SewModelHolder::machineCapability("Baste") || SewModelHolder::machineCapability("BASTING");
}

// The motors are released as the dialog opens, and nothing here engages them again.
void frmBasteBox::onLoad() {
    rvControlPanelProcs::disengageMotors();
}

void frmBasteBox::onUnload() {
    setBasting(false);
}

void frmBasteBox::setBasting(bool isOn) {
    // The hands are on the machine: no stitch follows, not even one for which it has just been switched on.
    if (autoBasting && !isOn) carriageMove::requestStop();
    if (isOn) carriageMove::clearStop();
    autoBasting = isOn;
    btnAutoBaste->setText(displayText(isOn ? "Stop" : "auto baste"));
    setLook(btnAutoBaste, isOn ? "stop" : nullptr);
    ImageLoader::loadPic(*btnAutoBaste, isOn ? "slow-baste-stop" : "slow-baste");
    // Single stitches are barred while basting, as their click would clear a stop.
    btnSingleStitch->setEnabled(!isOn);
}

/// A broken thread or link ends it, too.
void frmBasteBox::beat() {
    // Only one loop runs. If basting is switched off and on again during a pause, this second call
    // returns and the first loop carries on.
    if (std::exchange(isBeating, true)) return;
    while (autoBasting && !carriageMove::isStopped()) {
        stitch();
        // The speed is read anew for each stitch. Speed 1 waits 1300 ms and speed 5 waits 720;
        // speed 10 would give -5, so at least 1 is kept.
        const int pause = std::max(1300 - 145 * (numbers::toInt32(numSpeed->value()) - 1), 1);
        // The pause ends early once basting is switched off.
        platform::waitUntil([this] { return !autoBasting; }, pause);
    }
    // If the carriage was stopped from elsewhere, autoBasting is still on, so the flag and the
    // buttons are put back here.
    setBasting(false);
    isBeating = false;
}

void frmBasteBox::stitch() {
    // A call that arrives during a stitch is dropped, not queued.
    if (isStitching) return;
    isStitching = true;
    lblStitchBeat->setText(displayText("Stitch"));
    rvControlPanelProcs::makeSingleStitch(true);
    lblStitchBeat->clear();
    isStitching = false;
}
