/*
 * Turns the faults that a Finger finds into GoogleTest failures at the place of the step, and runs
 * the event loop in which the steps are taken. A walk begins the steps, opens the screen from
 * within the loop and waits; finish leaves the loop, and steps that are left over then count as a
 * failure.
 */
#include "support/TestFinger.h"

#include "finger/things.h"
#include "finger/windowFaults.h"
#include "support/house.h"
#include "ui/displayText.h"

#include <QAbstractButton>

#include <cstdio>
#include <gtest/gtest.h>

namespace {

void fail(const QString& failure, Finger::Where where) {
    ADD_FAILURE_AT(where.file_name(), static_cast<int>(where.line())) << failure.toStdString();
}

/// A run would go on to its end although its window has gone.
void pressStop() {
    QWidget* const window = windowInFront();
    if (!window) return;
    for (const Thing& stop : thingsCalled(*window, QStringLiteral("Stop")))
        if (auto* const button = qobject_cast<QAbstractButton*>(stop.widget)) return button->click();
}

}  // namespace

void expectGoodWindow(QWidget& window, std::string_view pictureName, Finger::Where where) {
    if (!window.isVisible()) return fail(QStringLiteral("The window is not shown."), where);
    // When this look is new, the window may have been sized for another style, so it grows to what
    // it now asks for.
    const TouchLook look;
    if (look.isNew && !window.isFullScreen() && !window.isMaximized())
        window.resize(window.size().expandedTo(window.sizeHint()));
    // Each layout tells the one around it.
    for (int depth = 0; depth < 8; ++depth)
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    const QString name = pictureName.empty() ? window.objectName() : displayText(pictureName);
    window.grab().save(house::pictureFolder() + name + QStringLiteral(".png"));
    for (const QString& fault : windowFaults(window))
        fail(fault, where);
}

TestFinger::TestFinger() {
    pictureFolder = house::pictureFolder();
    // Leaves without destructors or the flushing of streams, so the failure has to be flushed by
    // hand.
    lastResort.callOnTimeout([] {
        ADD_FAILURE() << "The program is still at work, long after the last step.";
        std::fflush(stdout);
        std::_Exit(EXIT_FAILURE);
    });
}

TestFinger::~TestFinger() {
    if (hasStepsLeft()) reportNextStep(QStringLiteral("the walk was never begun"));
}

void TestFinger::walk(const std::function<void()>& open) {
    begin();
    // Runs only once the event loop below does, so a modal window opened here cannot hold up the
    // start of that loop.
    QTimer::singleShot(0, &lastResort, open);
    QApplication::exec();
    // Otherwise the thirty seconds begun in finish could run out during a later test.
    lastResort.stop();
    if (hasStepsLeft()) reportNextStep(QStringLiteral("the program has ended"));
    end();
}

void TestFinger::report(const QString& failure, Where where) {
    fail(failure, where);
}

void TestFinger::finish() {
    // Started before Stop is pressed, so that the time also covers whatever that press sets off.
    lastResort.start(30'000);
    pressStop();
    QCoreApplication::exit();
}
