#include "sewing/placementScreen/StatusLine.h"

#include "carriage/link/linkState.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/touchStyle.h"

#include <QProgressBar>

namespace brevant {

StatusLine::StatusLine()
    : lblUsual(new FittedLabel("hint")),
      fraGotIt(new QLabel(displayText("Got It!"))),
      fraQNTprogress(new QProgressBar),
      flash([this] { showUsual(); }) {
    setFixedHeight(48);
    setLook(fraGotIt, "heading");
    for (QLabel* label : {lblUsual, fraGotIt}) {
        label->setAlignment(Qt::AlignCenter);
        addWidget(label);
    }
    addWidget(fraQNTprogress);
    showUsual();
}

void StatusLine::showReadProgress(std::string_view text, int percent) {
    flash.stop();
    fraQNTprogress->setFormat(displayText(text));
    fraQNTprogress->setValue(percent);
    setCurrentWidget(fraQNTprogress);
    repaint();
}

void StatusLine::flashGotIt() {
    setCurrentWidget(fraGotIt);
    flash.start(1000);
}

void StatusLine::showUsual() {
    flash.stop();
    lblUsual->setText(
        displayText(usbLink::isSimulation()
                        ? "Simulation: a tap on an empty spot moves the carriage there."
                        : "A pattern in one piece starts at the green dot and ends at the red square."));
    setCurrentWidget(lblUsual);
}

}  // namespace brevant
