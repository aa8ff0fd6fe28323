/*
 * Compares the size of a design with the safe area and, if it is too large, leads the quilter to
 * the settings. Each test gives a report that is empty when the size fits; the reports are joined
 * and go to fitsOrIsExplained, which shows them. The type of the frame decides which tests count.
 * After an explanation the answer is false even if the settings were changed, so a caller has to
 * check again.
 */
#include "panto/common/designFit.h"

#include "core/asking/messageBox.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "ui/launchers.h"
#include "zones/model/ZoneMargins.h"

using numbers::toText;

namespace designFit {

namespace {

std::string quiltWidthReport(float quiltWidth) {
    const float safeWidth = sewingValues::state.safeAreaWidth;
    // A width equal to the safe width still fits.
    if (quiltWidth <= safeWidth) return {};
    return "The width of the panto design does not fit in the Safe Area.\r\n"
           "If possible, you must increase the Safe Area width.\r\n"
           "    Panto Design width: " +
           toText(quiltWidth) + "\r\n    Safe Area Width: " + toText(safeWidth) + "\r\n\r\n";
}

std::string patternReport(const std::string& side, const std::string& label, float size, float safeSize,
                          float zoneFraction) {
    // With a safe size of 20 and a zone fraction of 0.5, 10 is allowed: a pattern of 10 passes and
    // one of 12 is reported.
    const float allowed = safeSize * zoneFraction;
    if (size <= allowed) return {};
    return "The designed pattern " + side + " does not fit in the Safe Area.\r\n" +
           "You must increase the Safe Area or Zone Buffer " + side + ".\r\n" + "    Pattern " + label +
           ": " + toText(size) + "\r\n" + "    Allowed " + label + ": " + toText(allowed) +
           "  (Safe Area x Zone Buffer)\r\n" + "        Safe Area " + label + ": " + toText(safeSize) +
           "\r\n" + "        Zone Buffer " + label + ": " + toText(zoneFraction) + "\r\n\r\n";
}

bool fitsOrIsExplained(const std::string& report) {
    if (report.empty()) return true;
    const std::string title = "Panto Design Does Not Fit";
    const std::string advice =
        "Touch 'OK' to open the 'Settings' box to make the necessary changes.\r\n"
        "The above information will be presented in 'Notepad' for your convenience.";
    // Any answer but OK leaves the settings closed. After OK the report goes to Notepad first, so
    // that it can be read while the settings are changed.
    if (TsUtilities::tsMessageBox(title, report + advice, "OK,Cancel") != "OK") return false;
    Utils::showInNotepad(title,
                         "TEMPORARY - CLOSE THIS WHEN YOU NO LONGER NEED IT\r\n"
                         "(This message is re-displayed for your convenience)\r\n\r\n\r\n" +
                             report);
    if (Utils::screens.settings) Utils::screens.settings();
    followSettings();
    return false;
}

}  // namespace

bool checkPantoFits(float quiltWidth) {
    return Utils::getFrameType() != "SCROLL" || fitsOrIsExplained(quiltWidthReport(quiltWidth));
}

bool checkDesignFits(float quiltWidth, MyPoint placedSize) {
    const auto& area = sewingValues::state;
    const std::string frame = Utils::getFrameType();
    const std::string height =
        patternReport("height", "Height", placedSize.y, area.safeAreaHeight, ZoneMargins::zCurrentV());
    // On SCROLL the quilt's width and the pattern's height count; on HOOP the pattern's height and
    // width do, and the quilt's width is ignored. Other frames pass without a message.
    if (frame == "SCROLL") return fitsOrIsExplained(quiltWidthReport(quiltWidth) + height);
    return frame != "HOOP" ||
           fitsOrIsExplained(height + patternReport("width", "Width", placedSize.x, area.safeAreaWidth,
                                                    ZoneMargins::zCurrentH()));
}

void followSettings() {
    settingsAction::state.currentScreenName = "PANTO";
    Utils::decideSettingsAction();
    // RESTART and GOHOME are left in place, so that a later call of mustClose still finds them;
    // any other action is cleared here.
    if (!mustClose()) Utils::clearSettingsAction();
}

bool mustClose() {
    const std::string& action = settingsAction::state.settingsAction;
    return action == "RESTART" || action == "GOHOME";
}

}  // namespace designFit
