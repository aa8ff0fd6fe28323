// Where the sources and the built program are, for tests of the house as a whole.
#pragma once

#include <QString>

namespace house {

QString sourceFolder();

/// The program in the install folder of this build.
QString program();

/// The value of QT_QPA_PLATFORM for a monitor of 1280 x 800 that nobody sees.
QString offscreenMonitor();

/// Before the application is made: gives it that monitor, or the one that MORVANE_MONITOR names, such as
/// 1920x1080 or, scaled to 125 %, 1920x1080@125.
void plugInMonitor();

/// Where tests leave pictures, with its slash: `pictures` in the build, or a folder in that. It is made.
/// Another monitor has its own, such as `pictures-1920x1080`.
QString pictureFolder(const char* below = "");

/// The folder with the plugin that uses a running program as a person does (see finger/plugin.cpp).
QString fingerPlugin();

/// Lays out the install folder in `folder` as the build does it, from `shipped`. Returns what went wrong.
QString layOut(const QString& folder, const QString& shipped = sourceFolder() + QStringLiteral("/resources"));

}  // namespace house
