/*
 * Paints a push button with three lamps and a word for the fit. setLight stores the grade and asks
 * for a repaint, and paintEvent draws from that stored grade.
 */
#include "panto/designer/screen/TrafficLight.h"

#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QPainter>

using handOff::Grade;

namespace {

constexpr int lampSize = 14;
constexpr int lampPitch = 18;
constexpr int margin = 12;
// Indexed by the Grade::Light value, so the order here must follow that enumeration.
constexpr const char* words[] = {"Fit", "Fits", "Tight", "Too Big"};

}  // namespace

TrafficLight::TrafficLight() {
    setObjectName(QStringLiteral("fraTrafficLight"));
    setLook(this, "tile");
    setFixedHeight(48);
    setLight(Grade::off);
}

void TrafficLight::setLight(Grade::Light light) {
    trafficState = light;
    setAccessibleName(displayText(words[light]));
    update();
}

void TrafficLight::paintEvent(QPaintEvent* event) {
    QPushButton::paintEvent(event);
    const QColor colours[] = {{46, 158, 70}, {240, 180, 20}, {205, 50, 30}};
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    // The room for the word starts right of the lamps, at 12 + 3 * 18 = 66.
    painter.drawText(rect().adjusted(margin + 3 * lampPitch, 0, -4, 0), Qt::AlignCenter,
                     displayText(words[trafficState]));
    for (int lamp = 0; lamp < 3; ++lamp) {
        // Counts on the three lit grades following one another from green; off lights no lamp.
        const bool isLit = trafficState == Grade::green + lamp;
        painter.setPen(isLit ? colours[lamp] : QColor(Qt::gray));
        painter.setBrush(isLit ? QBrush(colours[lamp]) : QBrush());
        painter.drawEllipse(margin + lamp * lampPitch, (height() - lampSize) / 2, lampSize, lampSize);
    }
}
