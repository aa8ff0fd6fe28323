/*
 * Puts off the progress window until the work has lasted a while, then passes each call on to it.
 */
#include "ui/Progress.h"

#include "platform/clock.h"
#include "ui/messages/frmProgress.h"

#include <QApplication>

Progress::Progress(std::string work) : title(std::move(work)), start(platform::now()) {}

Progress::~Progress() = default;

bool Progress::goOn(int done, int all) {
    constexpr int soon = 50;
    if (!window) {
        const bool hasScreen = qobject_cast<QApplication*>(QCoreApplication::instance());
        // Skipped once the window exists, which then also hears that done equals all.
        if (done == all || !hasScreen || platform::now() - start < soon) return true;
        window = std::make_unique<frmProgress>(title);
    }
    return window->goOn(done, all);
}
