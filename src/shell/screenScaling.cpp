/*
 * Keeps a scaling percentage in the registry and turns it into Qt's scale factor. choose() only
 * saves the new value and requests a restart, because Qt reads the factor when the application
 * object is made; apply() sets it in the next run.
 */
#include "shell/screenScaling.h"

#include "core/asking/messageBox.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "core/program/TheRegistry.h"
#include "core/text/numbers.h"
#include "ui/launchers.h"

#include <QGuiApplication>
#include <QScreen>

namespace screenScaling {

namespace {

constexpr QSize leastRoom(1280, 800);
constexpr int usual = 100, step = 25, largest = 200;

int chosenPercent() {
    return std::clamp(numbers::toInt(TheRegistry().GetSetting("Screen", "Scaling", "")), usual, largest);
}

}  // namespace

void apply() {
    // 125 becomes a factor of 1.25.
    if (chosenPercent() != usual)
        qputenv("QT_SCALE_FACTOR", numbers::toText(chosenPercent() / 100.0).c_str());
    else if (qEnvironmentVariableIsSet("MORVANE_SCALED"))
        qunsetenv("QT_SCALE_FACTOR");
    // A restart inherits the factor, and has to know that it was ours.
    if (chosenPercent() != usual) qputenv("MORVANE_SCALED", "1");
}

void choose() {
    const int now = chosenPercent();
    // Qt reports the size already divided by the factor. At 125 %, 1536 x 864 is turned back into
    // 1920 x 1080.
    const QSize room = QGuiApplication::primaryScreen()->size() * now / usual;
    std::string sizes = "100 %";
    for (int percent = usual + step; percent <= largest; percent += step)
        if ((leastRoom * percent / usual).boundedTo(room) == leastRoom * percent / usual)
            sizes += ',' + numbers::toText(percent) + " %";
    // When a larger size is in use, 100 % alone is still a real choice.
    if (now == usual && sizes.find(',') == std::string::npos) {
        TsUtilities::tsMessageBox("Set Screen Scaling",
                                  "On this monitor the screens are as large as they can be.", "OK");
        return;
    }
    const int wanted = numbers::toInt(Utils::showChoiceDialog(sizes, "Set Screen Scaling"));
    if (wanted == 0 || wanted == now) return;
    const bool isAtHome = settingsAction::state.currentScreenName == "HOME";
    const std::string notice = std::string("Morvane will start again in the new size") +
                               (isAtHome ? "." : ",\r\nwhen you are back on the home screen.");
    if (TsUtilities::tsMessageBox("Set Screen Scaling", notice, "OK,Cancel") != "OK") return;
    // The restart is requested only after the size has been saved.
    if (TheRegistry().SaveSetting("Screen", "Scaling", numbers::toText(wanted)))
        programEnd::state.restartRequest = "RESTART";
    else
        TsUtilities::tsMessageBox("Set Screen Scaling", "This setting could not be saved.", "OK");
}

}  // namespace screenScaling
