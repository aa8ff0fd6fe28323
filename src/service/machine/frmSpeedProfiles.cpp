/*
 * Draws the angles and speeds of the placed stitches in two charts, one page of stitches at a
 * time. The data arrive as one tagged text, which setData splits into curves and limits before
 * turnTo picks the page for both charts. The viewer keeps such a text while no screen is open and
 * hands it over when one opens; while one is open, new data go straight to it.
 */
#include "service/machine/frmSpeedProfiles.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/plot/plotObject.h"
#include "service/machine/frmMachineParmSetter.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QPainter>
#include <QVBoxLayout>

#include <algorithm>
#include <cmath>

namespace {

// The length of a page, and also the scale across: a shorter last page fills just part of the
// width.
constexpr int stitchesOnShow = 200;

/// A stitch of several steps goes by its first; the speed of a section's last stitch is marked by a minus.
std::vector<float> listOf(std::string_view elements, std::string_view name,
                          std::string_view separator = ":") {
    // The sign is dropped here, so entries of 5 and -3 give 5 and 3.
    std::vector<float> values;
    text::forEachPiece(xmiUtils::viewTag(elements, name), separator,
                       [&](std::string_view entry) { values.push_back(std::fabs(numbers::toFloat(entry))); });
    return values;
}

}  // namespace

/// Some values for each stitch, as lines from left to right.
class SpeedChart final : public QWidget {
  public:
    struct Curve {
        const char* caption;
        Qt::PenStyle style;
        QPalette::ColorRole colour;
        std::vector<float> values;
    };
    std::vector<Curve> curves;
    std::vector<float> limits;
    // The value at the upper edge of the chart. It must not be 0, since heightOf divides by it.
    float top = 1;
    int firstStitch = 0;

  private:
    void paintEvent(QPaintEvent*) override {
        constexpr int legend = 32, scale = 48;
        // Leaves 48 pixels on the left for the numbers of the limits and 32 above for the legend.
        const QRectF area = QRectF(rect()).adjusted(scale, legend, -1, -8);
        // Heights grow downwards on the screen, so the value is taken off the bottom edge: with a
        // top of 190, a value of 95 lies halfway up.
        const auto heightOf = [&](float value) { return area.bottom() - area.height() * value / top; };
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillRect(area, palette().base());
        for (const float limit : limits) {
            const double y = heightOf(limit);
            painter.setPen(palette().color(QPalette::Disabled, QPalette::Text));
            painter.drawLine(QLineF(area.left(), y, area.right(), y));
            painter.drawText(QRectF(0, y - 12, scale - 8, 24), Qt::AlignRight | Qt::AlignVCenter,
                             displayText(numbers::toText(limit)));
        }
        // Where the next legend entry begins. An entry takes a line of 32, a gap of 8 and its
        // caption, then 32 more before the next.
        double x = area.left();
        for (const Curve& curve : curves) {
            QPolygonF line;
            // Ends with the page or with the curve, whichever comes first, as the curves may
            // differ in length. The first stitch of a full page lies on the left edge and stitch
            // 200 on the right one, hence the division by 199.
            for (int i = 0; i < stitchesOnShow && firstStitch + i < std::ssize(curve.values); ++i)
                line << QPointF(area.left() + area.width() * i / (stitchesOnShow - 1),
                                heightOf(curve.values[firstStitch + i]));
            painter.setPen(QPen(palette().color(curve.colour), 2, curve.style));
            painter.drawPolyline(line);
            painter.drawLine(QLineF(x, 14, x + 32, 14));
            painter.drawText(QPointF(x + 40, 20), displayText(curve.caption));
            x += 72 + fontMetrics().horizontalAdvance(displayText(curve.caption));
        }
    }
};

frmSpeedProfiles::frmSpeedProfiles()
    : Form("frmSpeedProfiles", "Speed Profiles"),
      angles(new SpeedChart),
      speeds(new SpeedChart),
      lblRange(new QLabel) {
    angles->setMinimumSize(1000, 200);
    speeds->setMinimumSize(1000, 300);
    const auto makeButton = [this](std::string_view caption, const auto& handler) {
        auto* button = new PictureButton(caption, this);
        button->setFixedHeight(flatButton);
        connect(button, &PictureButton::clicked, this, handler);
        return button;
    };
    // The reset follows once the setter has closed, whether its values were saved or cancelled.
    const auto setParameters = [] {
        frmMachineParmSetter(frmMachineParmSetter::Speeds::smoothed).showModal();
        plotObject::shared().setSpeedSMOOTH("RESET");
    };
    auto* foot = new QHBoxLayout;
    foot->setSpacing(16);
    // Turns by a whole page. turnTo does not check the range itself: it relies on the buttons
    // being disabled at either end.
    foot->addWidget(btnEarlier = makeButton("Earlier", [this] { turnTo(firstStitch - stitchesOnShow); }));
    foot->addWidget(btnLater = makeButton("Later", [this] { turnTo(firstStitch + stitchesOnShow); }));
    foot->addWidget(lblRange);
    foot->addLayout(
        answerRow({makeButton("Set Parameters", setParameters), makeButton("Exit", [this] { unload(); })}),
        1);
    setLook(lblRange, "hint");
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(angles, 2);
    page->addWidget(speeds, 3);
    page->addLayout(foot);
}

void frmSpeedProfiles::setData(std::string_view elements) {
    angles->curves = {
        {"Angle to the next stitch", Qt::SolidLine, QPalette::Text, listOf(elements, "ANGLES")}};
    angles->limits = listOf(elements, "ANGLELIMITS", ",");
    // The angles keep a fixed scale, while the speeds below are scaled by their limits.
    angles->top = 190;
    speeds->curves = {{"Speed for the angle", Qt::DotLine, QPalette::Text, listOf(elements, "ROUGH")},
                      {"Carriage", Qt::SolidLine, QPalette::Highlight, listOf(elements, "REFINED")},
                      {"Sewing machine", Qt::DashLine, QPalette::Text, listOf(elements, "SEWING")}};
    speeds->limits = listOf(elements, "SPEEDLIMITS", ",");
    // Leaves a margin above the highest limit: limits of 3 and 20 give 22. Without limits it is 2,
    // as the maximum of an empty list is undefined.
    speeds->top = 2 + (speeds->limits.empty() ? 0 : std::ranges::max(speeds->limits));
    stitchCount = static_cast<int>(angles->curves.front().values.size());
    // New data keep the page on show if it still exists. From stitch 400, a pattern of only 300
    // sends the screen back to the start.
    turnTo(firstStitch < stitchCount ? firstStitch : 0);
}

void frmSpeedProfiles::turnTo(int stitch) {
    firstStitch = angles->firstStitch = speeds->firstStitch = stitch;
    // One past the last index, which is also the last stitch counted from 1. With 450 stitches and
    // firstStitch at 400 the label reads 401 to 450, and Later is disabled.
    const int last = std::min(firstStitch + stitchesOnShow, stitchCount);
    lblRange->setText(displayText(stitchCount == 0
                                      ? "Place a pattern first."
                                      : "Stitches " + numbers::toText(firstStitch + 1) + " to " +
                                            numbers::toText(last) + " of " + numbers::toText(stitchCount)));
    btnEarlier->setEnabled(firstStitch > 0);
    btnLater->setEnabled(last < stitchCount);
    update();
}

void SpeedProfilesViewer::setData(const std::string& elements) {
    if (open)
        open->setData(elements);
    else
        waiting = elements;
}

void SpeedProfilesViewer::showModal() {
    // The screen can lead to another call while it is open; a second one on top of it is not
    // wanted.
    if (open) return;
    frmSpeedProfiles screen;
    screen.setData(std::exchange(waiting, {}));
    // Points to a local object, so it has to be cleared as soon as showModal returns, or the next
    // setData would write to a screen that is gone.
    open = &screen;
    screen.showModal();
    open = nullptr;
}
