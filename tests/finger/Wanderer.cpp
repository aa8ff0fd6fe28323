/*
 * Draws each step from one seeded generator: Escape, a gesture on the drawing surface, or a touch
 * on a control that is enabled and not covered. takeStep lets move choose and queue the gesture in
 * the Hand, then prints it; the events come later, when the Hand is moved on. All choices share
 * the generator, so one more or one fewer draw changes the rest of the walk for a given seed.
 */
#include "finger/Wanderer.h"

#include "finger/Hand.h"
#include "finger/things.h"
#include "ui/pictureBox.h"

#include <algorithm>
#include <cstdio>
#include <utility>

namespace {

QString placeText(QPoint place) {
    return QStringLiteral("%1,%2").arg(place.x()).arg(place.y());
}

/// It would end the walk.
bool isExit(const Thing& thing) {
    return thing.widget->window()->objectName() == u"frmMaster" && thing.names.contains(u"exit");
}

/// Many steps there tell little about the screen that has opened it.
bool isForEntering(const QWidget& window) {
    const QString name = window.objectName();
    return name == u"frmKeyBoard" || name == u"frmKeyPad" || name == u"frmFileAccess";
}

}  // namespace

Wanderer::Wanderer(unsigned seed, QString favourite) : dice(seed), favouriteName(std::move(favourite)) {}

void Wanderer::takeStep(QWidget& window, Hand& hand) {
    const QString what = move(window, hand);
    std::printf("%d %s: %s\n", ++steps, qPrintable(window.objectName()), qPrintable(what));
    std::fflush(stdout);
}

QString Wanderer::move(QWidget& window, Hand& hand) {
    const int chance = anyBelow(100);
    // Of 100 chances, 0 to 2 give Escape, 3 to 34 try the surface and the rest go to the things.
    // In haste Escape takes 0 to 9.
    if (chance < (isInHaste(window) ? 10 : 3)) {
        hand.press(window, Qt::Key_Escape);
        return QStringLiteral("Escape");
    }
    const QString onSurface = chance < 35 ? touchSurface(window, hand) : QString();
    // An empty answer means that the window has no surface, and the step falls through to a thing.
    return onSurface.isEmpty() ? touchThing(window, hand) : onSurface;
}

bool Wanderer::isInHaste(const QWidget& window) const {
    return !favouriteName.isEmpty() && isForEntering(window);
}

QPoint Wanderer::anywhereIn(const QRect& place) {
    // Drawn in a statement of its own: two draws among the arguments of one call could run in
    // either order, and the seed would no longer fix the walk. The maximum keeps anyBelow from
    // dividing by zero in an empty place.
    const int x = anyBelow(std::max(1, place.width()));
    return place.topLeft() + QPoint(x, anyBelow(std::max(1, place.height())));
}

/// The drawing, or the page of the file dialog.
QString Wanderer::touchSurface(QWidget& window, Hand& hand) {
    QWidget* surface = window.findChild<QWidget*>(QStringLiteral("picFiles"));
    if (!surface) surface = drawingIn(window);
    if (!surface) return {};
    const QPoint place = anywhereIn(surface->rect());
    switch (anyBelow(3)) {
        case 0:
            hand.tap(*surface, place);
            return QStringLiteral("tap at ") + placeText(place);
        case 1:
            hand.tapTwice(*surface, place);
            return QStringLiteral("tap twice at ") + placeText(place);
        default:
            // The stroke may end up to 80 pixels outside the surface.
            const QPoint end = anywhereIn(surface->rect().adjusted(-80, -80, 80, 80));
            hand.drag(*surface, {place, end});
            return QStringLiteral("drag from %1 to %2").arg(placeText(place), placeText(end));
    }
}

QString Wanderer::touchThing(QWidget& window, Hand& hand) {
    std::vector<Thing> things = thingsIn(window);
    std::erase_if(things, [](const Thing& thing) {
        return thing.kind != Thing::Kind::control || !thing.isEnabled || isExit(thing);
    });
    // Among the many keys of a keyboard, chance alone would seldom confirm anything.
    const auto favourite = std::ranges::find_if(
        things, [this](const Thing& thing) { return thing.names.contains(favouriteName); });
    const auto primary = std::ranges::find_if(things, [](const Thing& thing) {
        return thing.widget->property("look").toString().startsWith(u"primary");
    });
    // A favourite that is there wins three times in four. If it loses, or is not there, a primary
    // button still has its chance of one in twelve, or one in three in haste.
    if (favourite != things.end() && anyBelow(4) > 0) {
        things = {*favourite};
    } else if (primary != things.end() && anyBelow(isInHaste(window) ? 3 : 12) == 0) {
        things = {*primary};
    }
    // Scrolling comes before the other steps, as it may change the place that is then tested and
    // touched. A covered thing is dropped and another drawn, so the loop ends at the latest when
    // none is left.
    while (!things.empty()) {
        const auto chosen = things.begin() + anyBelow(static_cast<int>(things.size()));
        chosen->bringIntoSight();
        if (chosen->isCovered()) {
            things.erase(chosen);
            continue;
        }
        const QString name =
            chosen->names.isEmpty() ? nameOf(*chosen->widget) : chosen->names.first().left(60);
        const QPoint place = anywhereIn(chosen->place);
        const bool isTwice = anyBelow(16) == 0;
        isTwice ? hand.tapTwice(*chosen->widget, place) : hand.tap(*chosen->widget, place);
        return (isTwice ? QStringLiteral("touch twice ") : QStringLiteral("touch ")) + name;
    }
    hand.press(window, Qt::Key_Escape);
    return QStringLiteral("Escape, for want of anything to touch");
}
