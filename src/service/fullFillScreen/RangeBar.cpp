/*
 * Shows and changes a range that belongs to the caller. The band draws the range and takes
 * touches, and the arrows on either side move one end by a tenth. Both write straight to the
 * EditRange and then have the band repaint itself, so the range has to outlive the bar.
 */
#include "service/fullFillScreen/RangeBar.h"

#include "regions/fill/CellEdits.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"

#include <QHBoxLayout>
#include <QMouseEvent>
#include <QPainter>

namespace fill {

namespace {

class Band : public QWidget {
  public:
    explicit Band(EditRange& shown) : range(shown) { setMinimumSize(44, 44); }

  private:
    static constexpr float span = EditRange::most - EditRange::least;
    // Maps a value to pixels across the width. On a scale from 0 to 2 and a band 200 wide, 0.5
    // lies at 50.
    double xOf(float value) const { return width() * (value - EditRange::least) / span; }

    void paintEvent(QPaintEvent*) override {
        // Each end is drawn a little further out, so that a range whose ends are equal still shows
        // as a narrow stripe.
        constexpr float leastHalf = 0.02F;
        QPainter painter(this);
        painter.fillRect(rect(), palette().base());
        painter.fillRect(
            QRectF(QPointF(xOf(range.low - leastHalf), 0), QPointF(xOf(range.high + leastHalf), height())),
            palette().highlight());
        // A short tick in the lowest quarter marks the value 1.
        painter.drawLine(QLineF(xOf(1), height() * 0.75, xOf(1), height()));
        // The outline of drawRect reaches one pixel beyond the given size, so the rectangle is
        // made smaller to stay inside the widget.
        painter.drawRect(rect().adjusted(0, 0, -1, -1));
    }
    void mousePressEvent(QMouseEvent* event) override {
        // The reverse of xOf: the left edge gives the least value, the right edge the greatest.
        range.moveNearerEnd(EditRange::least + span * static_cast<float>(event->position().x() / width()));
        update();
    }

    EditRange& range;
};

}  // namespace

RangeBar::RangeBar(std::string_view title, EditRange& range) : Panel(title) {
    auto* row = new QHBoxLayout(add(new QWidget));
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(4);
    auto* band = new Band(range);
    const auto addArrows = [&](const char* name, float EditRange::*end, void (EditRange::*set)(float)) {
        for (const float step : {-0.1F, 0.1F}) {
            auto* arrow = new PictureButton;
            ImageLoader::loadPic(*arrow, step < 0 ? R"(fullfill\prevarrow)" : R"(fullfill\nextarrow)");
            arrow->setObjectName(displayText(std::string(title) + name + (step < 0 ? " down" : " up")));
            arrow->setFixedSize(44, 48);
            // The locals are copied, since they are gone by the time of a click. The range is
            // taken by reference, so each click starts from its present end.
            connect(arrow, &PictureButton::clicked, band, [=, &range] {
                (range.*set)(range.*end + step);
                band->update();
            });
            row->addWidget(arrow);
        }
    };
    addArrows(" low", &EditRange::low, &EditRange::setLow);
    row->addWidget(band, 1);
    addArrows(" high", &EditRange::high, &EditRange::setHigh);
}

}  // namespace fill
