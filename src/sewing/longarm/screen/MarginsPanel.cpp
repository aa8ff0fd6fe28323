/*
 * Lets the quilter stretch or shrink the design in steps, and pictures the outcome in a small
 * diagram. The panel and the diagram refer to one DesignMargins owned elsewhere, which must
 * outlive both. Button presses and the switch go through step, which alters the margins, repaints
 * the diagram and only then emits changed, so a listener finds the new values in place.
 */
#include "sewing/longarm/screen/MarginsPanel.h"

#include "pattern/plot/plotDisplay.h"
#include "sewing/longarm/DesignMargins.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"

#include <QPainter>

namespace {

// Red is the lowest byte, then green, then blue: 0x0080FF gives red 255, green 128, blue 0. Blue
// is not masked, so no bit above the 24 may be set.
QColor colourOf(int colour) {
    return {colour & 0xFF, (colour >> 8) & 0xFF, colour >> 16};
}

/// A square for the quilt, and a pentagon for the design, which grows far more than that will.
class MarginDiagram : public QWidget {
  public:
    explicit MarginDiagram(const DesignMargins& itsMargins) : margins(itsMargins) { setFixedHeight(200); }

  protected:
    void paintEvent(QPaintEvent*) override {
        constexpr double half = 36, growthPerStep = 0.06;
        const QPointF centre(width() / 2.0 - half, height() / 2.0 - 14);
        // At 0 steps the pentagon just touches the square's sides; 3 steps reach 36 * 1.18 = 42.48
        // pixels from the centre, -3 steps 29.52.
        const double across = half * (1 + growthPerStep * margins.hMarginSteps);
        const double down = half * (1 + growthPerStep * margins.vMarginSteps);
        // The order of the corners matters: sample[0], the top tip, and sample[1], the rightmost
        // corner, are where the guide lines below start.
        QPolygonF sample{{0, -1}, {1, -0.2}, {0.6, 1}, {-0.6, 1}, {-1, -0.2}};
        for (QPointF& point : sample)
            point = centre + QPointF(point.x() * across, point.y() * down);
        const double right = centre.x() + 2.2 * half, bottom = centre.y() + 2.2 * half;

        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setOpacity(margins.isOn ? 1 : 0.4);
        painter.setPen(colourOf(plotColours::lightGrey));
        for (const double y : {centre.y() - half, sample[0].y()})
            painter.drawLine(QPointF(centre.x(), y), QPointF(right, y));
        for (const double x : {centre.x() + half, sample[1].x()})
            painter.drawLine(QPointF(x, sample[1].y()), QPointF(x, bottom));
        painter.setPen(QPen(colourOf(plotColours::areaEdge), 2));
        painter.drawRect(QRectF(centre - QPointF(half, half), QSizeF(2 * half, 2 * half)));
        painter.setPen(QPen(colourOf(plotColours::blue), 2, Qt::DotLine));
        painter.drawPolygon(sample);

        const auto label = [](int steps) {
            return displayText(DesignMargins::marginFractionText(steps) + " in");
        };
        painter.setPen(palette().windowText().color());
        // Midway between the two guide lines: with down at 42.48 the text is centred 39.24 above
        // the centre, 16 being half its height.
        painter.drawText(QRectF(right + 8, centre.y() - (half + down) / 2 - 16, 100, 32), Qt::AlignVCenter,
                         label(margins.vMarginSteps));
        painter.drawText(QRectF(centre.x() + (half + across) / 2 - 50, bottom, 100, 32), Qt::AlignCenter,
                         label(margins.hMarginSteps));
    }

  private:
    const DesignMargins& margins;
};

}  // namespace

MarginsPanel::MarginsPanel(DesignMargins& itsMargins)
    : margins(itsMargins), picPatternMargin(new MarginDiagram(margins)), btnVlMargins(new ButtonGrid(3)) {
    Switch* const chkVlMargins = add(new Switch("Fit to Margins"));
    addNote("Stretches the design to the edges of the quilt, short of them or beyond.");
    add(picPatternMargin);
    add(btnVlMargins);
    btnVlMargins->add("Wider", "ed-horz-big", [this] { step(1, 0); });
    btnVlMargins->add("Taller", "ed-vert-big", [this] { step(0, 1); });
    // Steps back by the counts themselves: 3 and -2 are sent as -3 and 2.
    btnVlMargins->add("Reset", "toolbar-reset",
                      [this] { step(-margins.hMarginSteps, -margins.vMarginSteps); });
    btnVlMargins->add("Narrower", "ed-horz-small", [this] { step(-1, 0); });
    btnVlMargins->add("Shorter", "ed-vert-small", [this] { step(0, -1); });
    chkVlMargins->setChecked(margins.isOn);
    btnVlMargins->setEnabled(margins.isOn);
    connect(chkVlMargins, &Switch::clicked, this, [this](bool isOn) {
        margins.isOn = isOn;
        btnVlMargins->setEnabled(isOn);
        // No step is taken, but the diagram is repainted and the listener told of the switch.
        step(0, 0);
    });
}

void MarginsPanel::step(int across, int down) {
    margins.step(across, down);
    picPatternMargin->update();
    Q_EMIT changed();
}
