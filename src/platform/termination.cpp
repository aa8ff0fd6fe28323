#include "platform/termination.h"

#include <QtGlobal>

#ifdef Q_OS_WIN
#include <QGuiApplication>
#include <QSessionManager>
#else
#include <QCoreApplication>
#include <QSocketNotifier>

#include <csignal>
#include <fcntl.h>
#include <unistd.h>
#endif

#include <array>
#include <utility>

namespace platform {

#ifdef Q_OS_WIN

void onTermination(std::function<void()> end) {
    QObject::connect(qApp, &QGuiApplication::commitDataRequest, qApp,
                     [end = std::move(end)](QSessionManager& shutdown) {
                         // Windows kills a program that agrees. It waits for one that does not, and goes on
                         // when that has ended.
                         shutdown.cancel();
                         end();
                     });
}

#else

namespace {

// A signal can arrive at any moment, even within malloc(): all its handler may do is write to a pipe.
std::array<int, 2> pipeEnds = {-1, -1};

void tellEventLoop(int) {
    const char anything = 0;
    [[maybe_unused]] const auto written = write(pipeEnds[1], &anything, 1);
}

}  // namespace

void onTermination(std::function<void()> end) {
    if (pipe2(pipeEnds.data(), O_CLOEXEC | O_NONBLOCK) != 0) return;
    const auto* notifier = new QSocketNotifier(pipeEnds[0], QSocketNotifier::Read, qApp);
    QObject::connect(notifier, &QSocketNotifier::activated, qApp, [end = std::move(end)] {
        char anything = 0;
        if (read(pipeEnds[0], &anything, 1) == 1) end();
    });

    struct sigaction action = {};
    action.sa_handler = tellEventLoop;
    action.sa_flags = SA_RESTART;
    for (const int signal : {SIGTERM, SIGINT, SIGHUP})
        sigaction(signal, &action, nullptr);
}

#endif

}  // namespace platform
