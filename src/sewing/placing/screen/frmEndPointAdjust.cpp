#include "sewing/placing/screen/frmEndPointAdjust.h"

#include "pattern/plot/plotObject.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/PlacedStitches.h"
#include "ui/ImageLoader.h"
#include "ui/messages/labelTexts.h"
#include "ui/MonitorManager.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/Veil.h"

#include <QBoxLayout>
#include <QEvent>
#include <QLabel>

#include <algorithm>
#include <utility>

namespace {

constexpr std::string_view instructions = "Adjust Endpoint Instructions";

}  // namespace

frmEndPointAdjust::frmEndPointAdjust()
    : Form("frmEndPointAdjust", "Adjust Stitch Point"),
      lblInstruct(new QLabel(QStringLiteral("Instructions"))) {
    Veil::keepBackInSight(*this);
    auto* title = new QLabel(windowTitle());
    setLook(title, "title");
    Utils::loadLabelText(*lblInstruct, instructions);
    lblInstruct->setWordWrap(true);
    lblInstruct->setAlignment(Qt::AlignTop | Qt::AlignLeft);
    lblInstruct->installEventFilter(this);
    auto* words = new QVBoxLayout;
    words->addWidget(title);
    words->addWidget(lblInstruct, 1);

    auto* waysBack = new ButtonGrid(1);
    waysBack->setFixedWidth(128);
    waysBack->add("Reset", R"(MsgBoxImages\reset)", [this] {
        PlacedStitches::ends().clearCurrentNudge();
        follow();
    });
    waysBack->add("Cancel", R"(MsgBoxImages\cancel)", [this] { unload(); });

    auto* btnContinue = new PictureButton("Continue");
    const bool isBobbinPull = endPointFlow::state.isFrom == "BOBBINPULL";
    ImageLoader::loadPic(*btnContinue, isBobbinPull ? R"(TsImages\pull-bobbin-153)" : R"(TsImages\sew-153)");
    btnContinue->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Preferred);
    setLook(btnContinue, "primary");
    auto* wayOn = new QVBoxLayout;
    wayOn->setSpacing(8);
    wayOn->addWidget(new QLabel(QStringLiteral("Proceed To")), 0, Qt::AlignHCenter);
    wayOn->addWidget(btnContinue, 1);

    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(24, 16, 24, 16);
    row->setSpacing(24);
    row->addLayout(words, 1);
    row->addWidget(makeNudgeButtons());
    radStepSize->setFixedWidth(168);
    row->addWidget(radStepSize);
    row->addWidget(waysBack);
    row->addLayout(wayOn);

    connect(btnContinue, &PictureButton::clicked, this, [this] {
        endPointFlow::state.endPointPanelResult = "OK";
        unload();
    });
}

QWidget* frmEndPointAdjust::makeNudgeButtons() {
    auto* fraNudgeButtons = new ButtonGrid(2);
    fraNudgeButtons->setFixedWidth(288);
    const auto addArrow = [&](const std::string& word, NudgeDirection direction) {
        fraNudgeButtons->add("Nudge " + word, R"(TsImages\alignment-nudge-)" + word,
                             [this, direction] { nudgeSelected(direction); });
    };
    addArrow("Left", NudgeDirection::left);
    addArrow("Right", NudgeDirection::right);
    addArrow("Up", NudgeDirection::up);
    addArrow("Down", NudgeDirection::down);
    return fraNudgeButtons;
}

void frmEndPointAdjust::onLoad() {
    endPointFlow::state.endPointPanelResult = "CANCEL";
    nudgeTimer.startTimer();
    MonitorManager::fitToContents(*this);
    const Form* const sewingScreen = findLoaded("frmRovanta");
    MonitorManager::standAtFoot(*this, sewingScreen ? sewingScreen->geometry() : MonitorManager::room(*this));
}

// Only now can Stop be seen.
void frmEndPointAdjust::onActivate() {
    if (std::exchange(hasBegun, true)) return;
    PlacedStitches::ends().nudgeByNothing();
    follow();
}

bool frmEndPointAdjust::eventFilter(QObject* receiver, QEvent* event) {
    if (receiver == lblInstruct && event->type() == QEvent::MouseButtonPress)
        Utils::editLabelText(*lblInstruct, instructions);
    return Form::eventFilter(receiver, event);
}

void frmEndPointAdjust::nudgeSelected(NudgeDirection direction) {
    if (nudgeTimer.getElapsedTime() <= nudgeGuardMs) return;
    nudgeTimer.startTimer();
    radStepSize->nudge(direction);
    follow();
    nudgeGuardMs = std::max(nudgeGuardMs, nudgeTimer.getElapsedTime());
}

// The sewing screen's picture and the carriage follow the point.
void frmEndPointAdjust::follow() {
    PlacedStitches::ends().setNudgeStatus();
    moveToPoint(*this, "Nudging End Point..\nDo not interfere!");
    if (platform::Picture* const picture = plotObject::shared().destObj)
        PlacedStitches::drawNudges(*picture, true);
}
