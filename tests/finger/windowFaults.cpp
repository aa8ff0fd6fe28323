/*
 * Measures a window as it is laid out at the moment and returns a line for each fault: size, cut
 * or small controls, missing pictures, shortened words and overlaps. collectControls flattens the
 * visible widgets into a list, and windowFaults goes through it once, comparing each control with
 * those before it. Rectangles are compared in window coordinates. reachablePart forgives what can
 * be scrolled to, while seenPart takes only what shows now.
 */
#include "finger/windowFaults.h"

#include "finger/things.h"
#include "platform/paths.h"
#include "ui/FittedLabel.h"
#include "ui/fittedText.h"
#include "ui/ImageLoader.h"
#include "ui/panel/Switch.h"
#include "ui/pictureBox.h"
#include "ui/PictureButton.h"

#include <QAbstractScrollArea>
#include <QAbstractSpinBox>
#include <QComboBox>
#include <QFileInfo>
#include <QLayout>
#include <QLineEdit>
#include <QProgressBar>
#include <QScreen>
#include <QScrollBar>
#include <QSlider>
#include <QTabBar>
#include <QToolButton>

namespace {

constexpr QSize smallestMonitor(1280, 800);
constexpr int smallestTarget = 44;

QString sizeText(const QSize& size) {
    return QStringLiteral("%1 x %2").arg(size.width()).arg(size.height());
}

bool isTarget(const QWidget* widget) {
    return qobject_cast<const QAbstractButton*>(widget) || qobject_cast<const QLineEdit*>(widget) ||
           qobject_cast<const QComboBox*>(widget) || qobject_cast<const QAbstractSpinBox*>(widget) ||
           qobject_cast<const QSlider*>(widget) || qobject_cast<const QTabBar*>(widget);
}

bool isControl(const QWidget* widget) {
    if (const auto* label = qobject_cast<const QLabel*>(widget))
        return !label->text().isEmpty() || !label->pixmap().isNull();
    // A list or text field counts as one control, but a QScrollArea is only a holder, so that
    // collectControls goes on to what lies in it.
    const bool isList = qobject_cast<const QAbstractScrollArea*>(widget) && !widget->inherits("QScrollArea");
    return isTarget(widget) || isList || qobject_cast<const QProgressBar*>(widget);
}

/// Without their inner parts, and without the marks that lie on a drawing.
void collectControls(const QWidget& holder, std::vector<QWidget*>& controls) {
    for (QWidget* child : holder.findChildren<QWidget*>(Qt::FindDirectChildrenOnly)) {
        if (!child->isVisible() || child->isWindow() || qobject_cast<PictureBox*>(child)) continue;
        if (isControl(child)) {
            controls.push_back(child);
        } else {
            collectControls(*child, controls);
        }
    }
}

QRect placeOf(const QWidget& widget) {
    return {widget.mapTo(widget.window(), QPoint()), widget.size()};
}

/// What its holders leave of it. What a finger can scroll to counts as seen.
QRect reachablePart(const QWidget& control) {
    QRect part = placeOf(control);
    bool scrollsDown = false, scrollsAcross = false;
    for (const QWidget* holder = control.parentWidget(); holder; holder = holder->parentWidget()) {
        // A holder is a viewport if its parent is a scroll area that names it so. The flags are
        // set before the cut below, so they already spare the control at this viewport.
        const auto* area = qobject_cast<QAbstractScrollArea*>(holder->parentWidget());
        if (area && area->viewport() == holder) {
            scrollsDown = true;
            // Scrolling down is taken for granted; scrolling across counts only if the horizontal
            // bar is not switched off.
            scrollsAcross |= area->horizontalScrollBarPolicy() != Qt::ScrollBarAlwaysOff;
        }
        constexpr int far = 1'000'000;
        // The flags stay set for the outer holders, as scrolling brings the control into those
        // too. A button at 900 in a viewport 400 high is therefore not cut, whereas one that
        // sticks out sideways is, unless the area scrolls across.
        const int across = scrollsAcross ? far : 0, down = scrollsDown ? far : 0;
        part &= placeOf(*holder).adjusted(-across, -down, across, down);
        if (holder->isWindow()) break;
    }
    return part;
}

QRect seenPart(const QWidget& control) {
    QRect part = placeOf(control);
    // A control that is scrolled out of view ends up with an empty part, which intersects nothing,
    // so it cannot be reported as an overlap.
    for (const QWidget* holder = &control; !holder->isWindow(); holder = holder->parentWidget())
        part &= placeOf(*holder->parentWidget());
    return part;
}

bool isLaidOut(const QLayout* layout, const QWidget* widget) {
    // A missing layout counts as empty, which also ends the descent at items that hold no layout.
    // The menu bar is asked for separately, as it is not among a layout's items.
    for (int i = 0; layout && i < layout->count(); ++i) {
        QLayoutItem* const item = layout->itemAt(i);
        if (item->widget() == widget || isLaidOut(item->layout(), widget)) return true;
    }
    return layout && layout->menuBar() == widget;
}

/// Stands on a panel that is meant to lie over the other control, as Stop and the help do.
bool floatsOver(const QWidget& control, const QWidget& other) {
    const QWidget* panel = &control;
    // Climbs to the outermost holder of the control that does not contain the other. If that is
    // the control itself there is no panel, and if a layout has placed it, the panel was not laid
    // over anything; in both cases an overlap is a fault.
    while (!panel->parentWidget()->isAncestorOf(&other))
        panel = panel->parentWidget();
    return panel != &control && !isLaidOut(panel->parentWidget()->layout(), panel);
}

bool hasCutText(const QWidget* control) {
    if (const auto* button = qobject_cast<const PictureButton*>(control)) return button->isCaptionShortened();
    if (const auto* label = qobject_cast<const FittedLabel*>(control))
        return fitText(label->text(), label->font(), label->size()).isShortened;
    if (const auto* label = qobject_cast<const QLabel*>(control)) {
        if (label->hasScaledContents()) return false;
        // A wrapped text can fit any width, so its height at the present width decides.
        if (label->wordWrap()) return label->heightForWidth(label->width()) > label->height();
        return label->sizeHint().width() > label->width() || label->sizeHint().height() > label->height();
    }
    const auto* tool = qobject_cast<const QToolButton*>(control);
    // Such a button shows no words, so its text cannot be cut.
    if (tool && !tool->icon().isNull() && tool->toolButtonStyle() == Qt::ToolButtonIconOnly) return false;
    const bool hasWords =
        qobject_cast<const QAbstractButton*>(control) || qobject_cast<const QTabBar*>(control);
    const QSize needed =
        qobject_cast<const Switch*>(control) ? control->minimumSizeHint() : control->sizeHint();
    // Fields and combo boxes have no words in this sense, so a long content is not a fault.
    return hasWords && needed.width() > control->width();
}

}  // namespace

QStringList windowFaults(QWidget& window) {
    QStringList faults;
    const auto add = [&](const QString& fault) {
        faults += window.objectName() + QStringLiteral(": ") + fault;
    };
    // One that fills a larger monitor has to be able to be smaller.
    const bool fillsMonitor = window.isFullScreen() || window.isMaximized();
    // A window that fills the monitor is judged by its minimum alone, as the invalid QSize leaves
    // the hint unchanged. Others also have to fit at their present size.
    const QSize needed = window.minimumSizeHint().expandedTo(fillsMonitor ? QSize() : window.size());
    const QSize room = fillsMonitor ? smallestMonitor : window.screen()->size();
    // Bounding changes the size exactly when one side is too large: 1300 x 700 in a room of 1280 x
    // 800 becomes 1280 x 700, which differs and is reported.
    if (needed.boundedTo(room) != needed) add(QStringLiteral("needs %1 pixels").arg(sizeText(needed)));

    // Some screens are tested without the pictures that ship.
    const bool hasPictures = QFileInfo::exists(platform::realPath(ImageLoader::basePath()));
    std::vector<QWidget*> controls;
    collectControls(window, controls);
    std::vector<QRect> seen;
    for (const QWidget* control : controls) {
        const QString name = nameOf(*control);
        const QString size = sizeText(control->size());
        if (reachablePart(*control) != placeOf(*control)) add(name + QStringLiteral(" reaches over an edge"));
        const QString missing = control->property(ImageLoader::missingPicture).toString();
        if (hasPictures && !missing.isEmpty()) add(QStringLiteral("%1 has no picture %2").arg(name, missing));
        if (hasCutText(control)) add(QStringLiteral("%1 is cut off in %2 pixels").arg(name, size));
        if (isTarget(control) && std::min(control->width(), control->height()) < smallestTarget)
            add(QStringLiteral("%1 is too small to touch, %2 pixels").arg(name, size));
        const QRect place = seenPart(*control);
        // seen[i] belongs to controls[i], because each turn adds one part at its end; a turn that
        // skipped this would shift the pairs. Only earlier controls are in it, so a pair is
        // compared once. Either of the two may be the one on a panel, so both directions are
        // asked.
        for (std::size_t i = 0; i < seen.size(); ++i) {
            const QWidget& other = *controls[i];
            if (place.intersects(seen[i]) && !floatsOver(*control, other) && !floatsOver(other, *control))
                add(QStringLiteral("%1 overlaps %2").arg(name, nameOf(other)));
        }
        seen.push_back(place);
    }
    return faults;
}
