// The offscreen platform complains about every window it is asked for, and the results would drown in that.
// Each benchmark program calls this first.
#pragma once

#include <QString>

#include <cstdio>

inline void quietPlatform() {
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext& context, const QString& message) {
        if (!message.startsWith(QStringLiteral("This plugin does not support")))
            std::fprintf(stderr, "%s\n", qPrintable(qFormatLogMessage(type, context, message)));
    });
}
