/*
 * Turns the visible widgets of a window into a list of Things, with places in each widget's own
 * coordinates, and finds Things by name in that list. thingsIn collects them, with addEntries
 * adding the tabs, rows and menu entries that are no widgets themselves; thingsCalled filters the
 * result and falls back on cellsCalled. Places hold for the moment of the call only, so
 * bringIntoSight has to come before isCovered and before a touch.
 */
#include "finger/things.h"

#include "ui/Form.h"
#include "ui/pictureBox.h"

#include <QAbstractItemView>
#include <QAbstractSpinBox>
#include <QApplication>
#include <QComboBox>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QScrollArea>
#include <QSlider>
#include <QTabBar>
#include <QTextEdit>

#include <algorithm>
#include <ranges>

namespace {

using Kind = Thing::Kind;

// Takes out zero width spaces and runs of white space, so that a caption compares equal to the
// words as they are read.
QString plain(QString text) {
    return text.remove(QChar(0x200B)).simplified();
}

std::vector<QWidget*> shownIn(QWidget& window) {
    std::vector<QWidget*> shown{&window};
    // The search also goes into dialogs that are children of this window; the comparison of
    // windows leaves their widgets out.
    for (QWidget* widget : window.findChildren<QWidget*>())
        if (widget->isVisible() && widget->window() == &window) shown.push_back(widget);
    return shown;
}

QString textOf(const QWidget* widget) {
    if (const auto* button = qobject_cast<const QAbstractButton*>(widget)) return button->text();
    if (const auto* label = qobject_cast<const QLabel*>(widget)) return label->text();
    if (const auto* field = qobject_cast<const QLineEdit*>(widget)) return field->text();
    if (const auto* box = qobject_cast<const QComboBox*>(widget)) return box->currentText();
    if (const auto* group = qobject_cast<const QGroupBox*>(widget)) return group->title();
    if (const auto* text = qobject_cast<const QTextEdit*>(widget)) return text->toPlainText();
    if (const auto* text = qobject_cast<const QPlainTextEdit*>(widget)) return text->toPlainText();
    return {};
}

// Tab bars, lists and menus are missing here because addEntries lists their entries one by one.
bool isControl(const QWidget* widget) {
    return qobject_cast<const QAbstractButton*>(widget) || qobject_cast<const QLineEdit*>(widget) ||
           qobject_cast<const QComboBox*>(widget) || qobject_cast<const QSlider*>(widget) ||
           qobject_cast<const QAbstractSpinBox*>(widget);
}

void addEntries(std::vector<Thing>& things, QWidget* widget) {
    // An entry counts as enabled only if the widget that holds it is enabled too.
    const auto add = [&](QWidget* in, const QRect& place, const QString& name, bool isEnabled, int row = -1) {
        things.push_back({in, place, {plain(name)}, Kind::control, row, isEnabled && in->isEnabled()});
    };
    if (const auto* tabs = qobject_cast<QTabBar*>(widget)) {
        for (int i = 0; i < tabs->count(); ++i)
            if (tabs->isTabVisible(i)) add(widget, tabs->tabRect(i), tabs->tabText(i), tabs->isTabEnabled(i));
    }
    if (const auto* list = qobject_cast<QAbstractItemView*>(widget); list && list->model()) {
        for (int row = 0; row < list->model()->rowCount(list->rootIndex()); ++row) {
            const QModelIndex entry = list->model()->index(row, 0, list->rootIndex());
            const QRect place = list->visualRect(entry);
            // The viewport is named rather than the list, as visualRect is in its coordinates. The
            // row is kept so that bringIntoSight can find the entry again after scrolling.
            if (place.isValid()) add(list->viewport(), place, entry.data().toString(), true, row);
        }
    }
    const auto* menu = qobject_cast<QMenu*>(widget);
    const auto* bar = qobject_cast<QMenuBar*>(widget);
    if (!menu && !bar) return;
    for (QAction* action : widget->actions()) {
        if (!action->isVisible() || action->isSeparator()) continue;
        // Unless an icon text was set, this is the caption without the ampersand of its shortcut.
        add(widget, menu ? menu->actionGeometry(action) : bar->actionGeometry(action), action->iconText(),
            action->isEnabled());
    }
}

std::vector<Thing> nearestTo(const QWidget& text, const std::vector<Thing>& things) {
    std::vector<Thing> near;
    // Climbs from the text through its holders and stops at the first that contains a match. With
    // a "Reset" in each of two panels, "Size > Reset" stops at the panel around "Size" and never
    // reaches the other. Several matches in that holder are all returned.
    for (const QWidget* around = &text; around && near.empty(); around = around->parentWidget()) {
        std::ranges::copy_if(things, std::back_inserter(near),
                             [around](const Thing& thing) { return around->isAncestorOf(thing.widget); });
    }
    return near;
}

}  // namespace

void Thing::bringIntoSight() {
    // The parent of a viewport is its list. The place has to be read anew, as scrolling moves the
    // row, and is cut to the viewport so that its middle can be touched.
    if (auto* list = qobject_cast<QAbstractItemView*>(widget->parentWidget()); list && row >= 0) {
        const QModelIndex entry = list->model()->index(row, 0, list->rootIndex());
        list->scrollTo(entry);
        place = list->visualRect(entry) & widget->rect();
    }
    // Goes on outwards, since a list or control may itself lie in one or more scroll areas. The
    // middle is mapped afresh for each, and gets a margin of 24 pixels above and below.
    for (QWidget* around = widget->parentWidget(); around; around = around->parentWidget()) {
        const auto area = qobject_cast<QScrollArea*>(around);
        if (!area || !area->widget() || !area->widget()->isAncestorOf(widget)) continue;
        const QPoint middle = widget->mapTo(area->widget(), place.center());
        area->ensureVisible(middle.x(), middle.y(), 0, 24);
    }
}

bool Thing::isCovered() const {
    QWidget* const window = widget->window();
    // isAncestorOf also holds for the widget itself, so a touch on the thing or on its inner parts
    // counts as uncovered. No child at that point means that the window's own surface is there or
    // that the point is outside; then only a thing that is the window itself is uncovered.
    const QWidget* const touched = window->childAt(widget->mapTo(window, place.center()));
    return touched ? !widget->isAncestorOf(touched) : widget != window;
}

QWidget* windowInFront() {
    if (QWidget* const popup = QApplication::activePopupWidget()) return popup;
    QWidget* const modal = QApplication::activeModalWidget();
    if (modal) return modal;
    auto visible = std::views::reverse(Form::loadedForms()) | std::views::filter(&Form::isVisible);
    return visible.empty() ? nullptr : visible.front();
}

std::vector<Thing> thingsIn(QWidget& window) {
    std::vector<Thing> things;
    for (QWidget* widget : shownIn(window)) {
        addEntries(things, widget);
        // The order matters: the first name left is the one that Wanderer prints.
        QStringList names{widget->accessibleName(), plain(textOf(widget)), widget->objectName()};
        names.removeIf([](const QString& name) { return name.isEmpty() || name.startsWith(u"qt_"); });
        const auto* label = qobject_cast<QLabel*>(widget);
        // A label with a buddy passes the touch on to its field, but keeps the kind of a text. So
        // a control that bears the name itself is preferred in thingsCalled.
        QWidget* const meant = label && label->buddy() ? label->buddy() : widget;
        // The window gives no thing of its own, but its entries are already in, as for a menu that
        // is its own window.
        if (widget == &window || (names.isEmpty() && !isControl(widget))) continue;
        const Kind kind = isControl(widget) ? Kind::control : Kind::other;
        // Of a box to tick, only the box and its words take a touch.
        const bool isBox = meant->inherits("QCheckBox") || meant->inherits("QRadioButton");
        const QRect place = isBox ? QRect(0, 0, 28, meant->height()) : meant->rect();
        things.push_back({meant, place, names, kind, -1, meant->isEnabled()});
    }
    // By top edge, then by left edge: a corner at x 300, y 40 comes before one at x 10, y 41.
    // Equal corners keep the order in which they were found.
    std::ranges::stable_sort(things, {}, [&window](const Thing& thing) {
        const QPoint corner = thing.widget->mapTo(&window, thing.place.topLeft());
        return std::pair(corner.y(), corner.x());
    });
    return things;
}

/// The file dialog paints its entries itself.
std::vector<Thing> cellsCalled(QWidget& window, const QString& name) {
    for (QWidget* widget : shownIn(window)) {
        // The widget is known by having this method, so its type is not needed here. The place
        // starts out invalid, and if it stays so the search goes on to the next widget.
        if (widget->metaObject()->indexOfMethod("turnTo(QString)") < 0) continue;
        QRect place;
        QMetaObject::invokeMethod(widget, "turnTo", Q_RETURN_ARG(QRect, place), Q_ARG(QString, name));
        if (place.isValid()) return {{widget, place, {name}, Kind::cell}};
    }
    return {};
}

std::vector<Thing> thingsCalled(QWidget& window, const QString& name) {
    std::vector<Thing> things = thingsIn(window);
    const auto isCalled = [](const QString& wanted) {
        return [wanted = plain(wanted)](const Thing& thing) { return thing.names.contains(wanted); };
    };
    // The whole name is tried first, so a caption that itself contains "#" or " > " is still
    // found.
    if (std::ranges::any_of(things, isCalled(name))) {
        std::erase_if(things, std::not_fn(isCalled(name)));
        // The order of the values in Kind is the ranking: where a button and a text are both
        // called "Size", only the button stays.
        const Kind best = std::ranges::min(things, {}, &Thing::kind).kind;
        std::erase_if(things, [best](const Thing& thing) { return thing.kind != best; });
        return things;
    }
    // "Reset#2" is split into "Reset" and 2, and gives the second match in reading order, or
    // nothing if there are fewer. A part that is no number reads as 0 and is passed over. As this
    // comes before " > ", "Size > Reset#2" is the second of those nearest to "Size".
    if (const int number = name.section(u'#', -1).toInt(); number > 0 && name.contains(u'#')) {
        things = thingsCalled(window, name.section(u'#', 0, -2));
        return number <= std::ssize(things) ? std::vector{things[number - 1]} : std::vector<Thing>();
    }
    if (const QStringList parts = name.split(QStringLiteral(" > ")); parts.size() == 2) {
        const auto text = std::ranges::find_if(things, [&](const Thing& thing) {
            return thing.kind == Kind::other && isCalled(parts[0])(thing);
        });
        return text == things.end() ? std::vector<Thing>()
                                    : nearestTo(*text->widget, thingsCalled(window, parts[1]));
    }
    return cellsCalled(window, name);
}

PictureBox* drawingIn(QWidget& window, const QString& name) {
    PictureBox* largest = nullptr;
    for (QWidget* widget : shownIn(window)) {
        auto* const box = qobject_cast<PictureBox*>(widget);
        if (!box || (!name.isEmpty() && box->objectName() != name)) continue;
        // Of two equally large pictures the first one found stays.
        if (!largest || box->width() * box->height() > largest->width() * largest->height()) largest = box;
    }
    return largest;
}

QStringList textsIn(QWidget& window) {
    QStringList texts{window.windowTitle()};
    for (const Thing& thing : thingsIn(window))
        texts += thing.names;
    texts.removeAll(QString());
    texts.removeDuplicates();
    return texts;
}

QString nameOf(const QWidget& widget) {
    for (const QString& name :
         {widget.accessibleName(), plain(textOf(&widget)).left(60), widget.objectName()})
        if (!name.isEmpty()) return u'"' + name + u'"';
    return QStringLiteral("a %1").arg(QLatin1String(widget.metaObject()->className()));
}
