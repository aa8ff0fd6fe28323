/*
 * Runs the bobbin pull as a modal dialog whose course depends on the mode, the point and the
 * automatic setting. init() leaves mode and point in `pull`, and has to come before the form is
 * shown: onLoad() chooses words and buttons by them, and the first onActivate() starts whatever
 * runs by itself. Moves and stitches go through underStop(), which shows Stop and keeps other
 * clicks out. The caller learns the outcome from the stop request alone, which leave() clears and
 * a refused or stopped approach leaves standing.
 */
#include "carriage/control/frmPullBobbin.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/MonitorManager.h"
#include "ui/StopCover.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QScopedValueRollback>
#include <QVBoxLayout>

#include <string>
#include <utility>

using carriageMove::isStopped;

namespace {

struct Pull {
    frmPullBobbin::Mode mode = frmPullBobbin::Mode::start;
    MyPoint point;
};
Pull pull;

constexpr int pictureHeight = 200;

void moveBack() {
    stitchSupport::moveToPlace(pull.point);
}

// To the left, unless the edge of the safe area is near.
void moveAway() {
    // From x = 8 it goes to 6, from x = 3 to 5; exactly 6 still goes right, to 8. The y stays as
    // it is.
    stitchSupport::moveToPlace({pull.point.x + (pull.point.x > 6 ? -2.0F : 2.0F), pull.point.y});
}

void stitchAndMoveAway() {
    // The carriage is to rest before the needle goes down, and the stitch to be finished before
    // the carriage leaves. In simulation settle() cuts both waits to 100 ms.
    motors::settle(500);
    // moveBack() passes on no result, so a move that was stopped or refused shows only in the
    // standing request. The sequence ends here then, without a stitch.
    if (isStopped()) return;
    rvControlPanelProcs::makeSingleStitch(true);
    motors::settle(1500);
    moveAway();
}

bool isAutomatic() {
    return SewParameters::shared().autoBobbinBool();
}

}  // namespace

void frmPullBobbin::init(Mode mode, MyPoint point) {
    // Kept outside the form because showPullBobbin() builds a new one each time. Later moves read
    // the point again, so it must stay unchanged while the form is up.
    pull = {mode, point};
}

frmPullBobbin::frmPullBobbin()
    : Form("frmPullBobbin", "Pull Bobbin"), imgInstructions(new QLabel), lblInstructions(new QLabel) {
    imgInstructions->setFixedSize(320, pictureHeight);
    imgInstructions->setAlignment(Qt::AlignCenter);
    lblInstructions->setWordWrap(true);
    auto* instructions = new QHBoxLayout;
    instructions->setSpacing(24);
    // On the left, where Stop does not cover the words.
    instructions->addWidget(lblInstructions, 1);
    instructions->addWidget(imgInstructions);

    auto* buttons = new QHBoxLayout;
    buttons->setSpacing(8);
    const auto add = [&](PictureButton* button, std::string_view picture, std::function<void()> action) {
        ImageLoader::loadPic(*button, std::string(R"(TsImages\)").append(picture));
        button->setFixedSize(button == btnReleaseCarriage ? 176 : 144, 104);
        buttons->addWidget(button);
        // A move handles events, so a click can arrive while one is under way. It is dropped, not
        // queued, and no second action starts inside the first.
        connect(button, &PictureButton::clicked, this, [this, action = std::move(action)] {
            if (!isAtWork) action();
        });
    };
    add(btnSingleStitch, "single-stitch",
        [this] { underStop("Making a stitch", [] { rvControlPanelProcs::makeSingleStitch(true); }); });
    add(btnMoveAway, "move-away", [this] { underStop("Moving away", moveAway); });
    add(btnMoveBack, "move-back", [this] { underStop("Moving back", moveBack); });
    add(btnReleaseCarriage, "release-carriage-medium", [] { rvControlPanelProcs::disengageMotors(); });
    buttons->addSpacing(24);
    add(btnBack, "continue-153", [this] { leave(); });
    add(btnSew, "sewmark-153", [this] { leave(); });
    add(btnContinue, "continue", [this] { continueAtEnd(); });
    for (PictureButton* wayOn : {btnBack, btnSew, btnContinue})
        setLook(wayOn, "primary");

    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(instructions);
    page->addLayout(buttons);
}

void frmPullBobbin::onLoad() {
    isFirstActivation = true;
    // Mode and setting make four cases, but three ways on: Sew at the start, Continue at an
    // automatic end, Back at a manual one. Continue is not the last step, as continueAtEnd() puts
    // Back in its place.
    if (pull.mode == Mode::start && isAutomatic()) {
        offer(btnSew);
        loadInstructionImage("pullBobbinStart-Auto",
                             "Hold the top thread. The machine makes one stitch and moves aside.\n\n"
                             "Pull the bobbin thread up, hold both threads, and touch Sew.");
    } else if (pull.mode == Mode::start) {
        offer(btnSew);
        loadInstructionImage("pullBobbinStart-Manual",
                             "Hold the top thread, make a single stitch and move away.\n\n"
                             "Pull the bobbin thread up, hold both threads, and touch Sew.");
    } else if (isAutomatic()) {
        offer(btnContinue);
        loadInstructionImage("pullBobbinEnd-Auto",
                             "The machine moves aside. Take hold of the top thread, and touch Continue.");
    } else {
        offer(btnBack);
        loadInstructionImage(
            "pullBobbinEndPattern-Manual",
            "Move away and take hold of the top thread. Move back and make a single stitch.\n\n"
            "Move away again, pull the bobbin thread up, and trim both.");
    }
    showDialogTitle(*this);
    // After the words and buttons are chosen, since they decide the size, and before the form is
    // placed by its size.
    adjustSize();
    // At the foot of the sewing screen, whose quilt stays in sight.
    if (const Form* sewing = findLoaded("frmRovanta")) MonitorManager::standAtFoot(*this, sewing->geometry());
}

void frmPullBobbin::onActivate() {
    // The flag falls before the work begins, so an activation that comes during a move, or after a
    // message box, does not start the sequence again.
    if (!std::exchange(isFirstActivation, false)) return;
    if (pull.mode == Mode::start) {
        pullAtStart();
    } else {
        pullAtEnd();
    }
}

// A person who closes the form during work only stops the work; the form stays, and can be closed
// once that has ended. At the start, closing it while idle requests a stop too, which tells the
// caller to sew nothing.
bool frmPullBobbin::mayClose(Closer closer) {
    // Only Sew asks for stitches.
    if (isAtWork || (closer == Closer::person && pull.mode == Mode::start)) carriageMove::requestStop();
    return closer == Closer::program || !isAtWork;
}

void frmPullBobbin::loadInstructionImage(std::string_view name, std::string_view words) {
    ImageLoader::loadPic(*imgInstructions, std::string(R"(TsImages\ScreenInstructions\)").append(name),
                         pictureHeight);
    lblInstructions->setText(displayText(words));
}

void frmPullBobbin::offer(const PictureButton* wayOn) {
    for (PictureButton* button : {btnBack, btnSew, btnContinue})
        button->setVisible(button == wayOn);
}

void frmPullBobbin::underStop(std::string_view whatHappens, const std::function<void()>& work) {
    // Restored when the scope ends, however the work ends, and after the cover is gone.
    const QScopedValueRollback atWork(isAtWork, true);
    const StopCover cover(this, whatHappens, carriageMove::requestStop);
    // An old request would let no move begin. It is cleared before the work and not after it, so
    // that a stop during the work can still be seen by the caller.
    carriageMove::clearStop();
    work();
}

void frmPullBobbin::pullAtStart() {
    // Tells of the arrival alone. A stop during the stitch or the step aside leaves the form open,
    // and the quilter can go on with the buttons; without an arrival it closes.
    bool hasArrived = false;
    underStop("Moving to the start point", [&] {
        MachineUniqueHandler::runScript("BOBBINPULLPREP");
        hasArrived = stitchSupport::moveToPlace(pull.point);
        if (hasArrived && isAutomatic()) stitchAndMoveAway();
    });
    if (!hasArrived) unload();
}

void frmPullBobbin::pullAtEnd() {
    // At a manual end nothing moves until the quilter touches a button.
    if (isAutomatic()) underStop("Moving away", moveAway);
}

void frmPullBobbin::continueAtEnd() {
    // Words and button change first, because underStop() returns only when the work is over and
    // the quilter needs them meanwhile.
    loadInstructionImage("pullBobbinEndMarker-Auto",
                         "The machine makes one stitch at the end of the mark and moves aside.\n\n"
                         "Pull the bobbin thread up, and trim both threads.");
    offer(btnBack);
    underStop("Pulling the bobbin thread", [] {
        moveBack();
        stitchAndMoveAway();
    });
}

void frmPullBobbin::leave() {
    // A stop from an earlier move may still stand, though the quilter now chooses to go on. Left
    // there, the caller would take it as word not to sew.
    carriageMove::clearStop();
    unload();
}

void Defines::showPullBobbin() {
    frmPullBobbin().showModal();
}
