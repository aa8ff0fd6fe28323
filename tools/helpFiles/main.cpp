// Turns the plain-text sources of the help into the files that ship.
#include "help/authoring/helpSources.h"
#include "platform/paths.h"

#include <QGuiApplication>

#include <iostream>

int main(int argc, char* argv[]) {
    // Has to be set before the application exists, because Qt picks its platform plugin while
    // constructing it; with offscreen no display is needed.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    const QStringList arguments = QGuiApplication::arguments();
    // The program's own name counts as the first argument, so three means two given ones.
    if (arguments.size() != 3) {
        std::cerr << "helpFiles sources resources\n";
        return 1;
    }
    try {
        platform::setInstallFolder(arguments[2]);
        helpSources::write(helpSources::make(arguments[1]));
    } catch (const std::exception& problem) {
        std::cerr << problem.what() << '\n';
        return 1;
    }
    return 0;
}
