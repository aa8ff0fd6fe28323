/*
 * Paints a strip of dots joined by lines, filled as far as the wizard has come. drawStepProgress()
 * turns the name of a page into a number, keeps it in current and asks for a repaint; paintEvent()
 * works from that number alone.
 */
#include "panto/edgeToEdge/screen/StepProgress.h"

#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "panto/edgeToEdge/WizardSteps.h"

#include <QPainter>

#include <map>

namespace {

// Counts the lines between the dots, so there are nine dots, 0 to 8.
constexpr int totalSteps = 8;
constexpr int unchanged = -1;

// Capitals do not matter. Pages of the setup and the marks lie between steps and keep the strip as
// it is, while an unknown name is reported and sets it back to the start. "totalsteps" gives 9,
// one past the last dot, so that no dot counts as the current one.
int stepIndexOf(std::string_view page) {
    static const std::map<std::string_view, int> indexes = {
        {"home", 0},       {"fabricfit", 0},   {"selectpattern", 1}, {"sizepattern", 2},
        {"spacepanto", 3}, {"zoneshoop", 4},   {"zonesrails", 4},    {"edgesset", 5},
        {"placepanto", 6}, {"bobbinstart", 7}, {"bobbinend", 8},     {"totalsteps", totalSteps + 1}};
    const std::string name = text::lowerCase(page);
    if (const auto found = indexes.find(name); found != indexes.end()) return found->second;
    if (WizardSteps::isSetupPage(name) || WizardSteps::isMarkPage(name)) return unchanged;
    TsUtilities::tsMessageBox("", std::string(page) + " is not found", "OK");
    return 0;
}

}  // namespace

StepProgress::StepProgress() {
    setFixedHeight(28);
}

void StepProgress::drawStepProgress(std::string_view page) {
    const int index = stepIndexOf(page);
    if (index != unchanged) current = index;
    update();
}

void StepProgress::paintEvent(QPaintEvent*) {
    const QColor done = palette().color(QPalette::Highlight), toCome(0xD8, 0xD3, 0xC7);
    const auto dot = [this](int step) {
        // Leaves a twentieth of the width free at each end: in a strip of 400 the dots 0, 4 and 8
        // stand at 20, 200 and 380.
        return QPointF(width() * (0.05 + 0.9 * step / totalSteps), height() / 2.0);
    };
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    // The lines come first, so that the dots cover their ends.
    for (int step = 0; step < totalSteps; ++step) {
        painter.setPen(QPen(step < current ? done : toCome, 6));
        painter.drawLine(dot(step), dot(step + 1));
    }
    for (int step = 0; step <= totalSteps; ++step) {
        const QColor colour = step <= current ? done : toCome;
        painter.setPen(QPen(colour, 3));
        // The current dot is hollow, with a rim in the colour of those done.
        painter.setBrush(step == current ? palette().color(QPalette::Base) : colour);
        painter.drawEllipse(dot(step), 0.35 * height(), 0.35 * height());
    }
}
