/*
 * Reads the file that the file dialog's state names, turns it into point text and shows that in
 * the plot tester. Then it raises queryPending in the safe area's state.
 */
#include "shell/openPattern.h"

#include "core/asking/fileDialog.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "devtools/console/plotTester.h"
#include "machine/carriage/safeArea.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/files/PatternFiler.h"

void Utils::openPatternForPlacement() {
    const std::string path = fileDialog::state.fileDialogResult;
    if (!TsUtilities::ensureSafeArea() || !fileManager::fileExists(path)) return;
    const std::string points = OlvendPattern::readKPFtoPointString(path);
    // Of a native file that cannot be read, this is the status.
    const bool isStatus = numbers::isNumber(points);
    // A bare number is reported and ends here; so does empty text, without a report from this
    // function.
    if (isStatus) checkPatternReadResult(numbers::toInt(points));
    if (isStatus || points.empty()) return;
    showPlotTester(points, {}, "RUNTIME", {}, fileManager::getFileName(path));
    safeArea::state.queryPending = true;
}
