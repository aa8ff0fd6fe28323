/*
 * Works from timers, which go on firing in the event loop of a modal window while the code that
 * opened it waits. A ModalWindow looks for its window by name and acts on it, often through press.
 */
#include "support/ModalWindow.h"

#include <QAbstractButton>
#include <QApplication>
#include <QPointer>

#include <gtest/gtest.h>
#include <utility>

ModalWindow::ModalWindow(std::string windowName, std::function<void(QWidget&)> whatToDo)
    : name(std::move(windowName)), act(std::move(whatToDo)) {
    timer.callOnTimeout([this] { look(); });
    // An interval of zero looks again each time the event loop has nothing else to do.
    timer.start(0);
}

ModalWindow::~ModalWindow() {
    EXPECT_TRUE(hasActed()) << name << " was never opened";
}

void ModalWindow::look() {
    QWidget* const window = QApplication::activeModalWidget();
    if (!window || window->objectName().toStdString() != name) return;
    // Stopped before acting, since the action may open another modal window, in whose event loop
    // look would run again.
    timer.stop();
#ifdef Q_OS_WIN
    // There a timer overtakes what the program has put off for the moment, as no finger could.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall);
#endif
    act(*window);
}

void press(QWidget& window, std::string_view button) {
    const QString wanted = QString::fromUtf8(button.data(), static_cast<qsizetype>(button.size()));
    std::string seen;
    for (auto* const candidate : window.findChildren<QAbstractButton*>()) {
        if (!candidate->isVisible()) continue;
        seen += '"' + candidate->text().toStdString() + "\" ";
        if (candidate->text() != wanted && candidate->objectName() != wanted) continue;
        // Finds the topmost child at the middle of the button; whatever covers it is found
        // instead.
        const QWidget* const touched = window.childAt(candidate->mapTo(&window, candidate->rect().center()));
        EXPECT_TRUE(candidate->isEnabled()) << button << " is disabled";
        EXPECT_EQ(touched, candidate) << button << " is covered";
        return candidate->click();
    }
    ADD_FAILURE() << window.objectName().toStdString() << " shows no button " << button << ", only: " << seen;
}

void closeForgottenWindows() {
    static QTimer timer;
    // Becomes null when the window is deleted, so a new one at the same address is not taken for
    // it.
    static QPointer<QWidget> window;
    static int seconds = 0;
    timer.callOnTimeout([] {
        QWidget* const inFront = QApplication::activeModalWidget();
        // Starts again at zero when another window comes to the front or the "finger" property is
        // set. Above zero there is always a window in front.
        seconds = inFront && inFront == window && !qApp->property("finger").toBool() ? seconds + 1 : 0;
        window = inFront;
        if (seconds < 300) return;
        ADD_FAILURE() << inFront->objectName().toStdString() << " is open and nobody answers it";
        if (!inFront->close()) QCoreApplication::exit(1);
    });
    timer.start(1000);
}
