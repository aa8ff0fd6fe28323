#include "ui/MonitorManager.h"

#include "core/text/text.h"

#include <QLayout>
#include <QScreen>
#include <QWidget>

#include <algorithm>

namespace MonitorManager {

namespace {

// The title bar and the borders, which a window has only once it is shown.
constexpr QMargins frame(8, 32, 8, 8);

}  // namespace

QRect room(const QWidget& form) {
    return form.screen()->availableGeometry().marginsRemoved(frame);
}

void fitToContents(QWidget& form) {
    form.ensurePolished();
    QSize size = form.sizeHint().expandedTo(form.minimumSize());
    const QLayout* const layout = form.layout();
    if (layout && layout->hasHeightForWidth()) size.setHeight(layout->totalHeightForWidth(size.width()));
    form.resize(size.boundedTo(room(form).size()));
}

void growWithMonitor(QWidget& form, QSize onSmallest) {
    constexpr QSizeF smallest(1280, 800);
    constexpr double most = 1.25;  // larger, its buttons would only be farther to reach
    const QSize monitor = form.screen()->availableSize();
    const double factor = std::min(monitor.width() / smallest.width(), monitor.height() / smallest.height());
    form.resize(onSmallest * std::clamp(factor, 1.0, most));
}

void placeForm(QWidget& form, std::string_view mode) {
    const QRect free = room(form);
    QRect place(QPoint(), form.size().boundedTo(free.size()));
    place.moveCenter(free.center());
    form.setGeometry(place);
    if (text::equalIgnoringCase(mode, "MAX")) form.setWindowState(form.windowState() | Qt::WindowMaximized);
}

void standAtFoot(QWidget& form, const QRect& behind) {
    constexpr int gap = 8;
    // Not move(), which would let the title bar push the window over the edge.
    QRect place(QPoint(), form.size());
    place.moveCenter(behind.center());
    place.moveBottom(behind.bottom() - gap);
    form.setGeometry(place);
}

}  // namespace MonitorManager
