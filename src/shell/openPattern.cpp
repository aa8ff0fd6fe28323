#include "shell/openPattern.h"

#include "core/fileDialog.h"
#include "core/fileManager.h"
#include "core/text.h"
#include "devtools/plotTester.h"
#include "machine/safeArea.h"
#include "pattern/files/OlvendPattern.h"

void Utils::openPatternForPlacement() {
    const std::string path = fileDialog::state.fileDialogResult;
    if (!TsUtilities::ensureSafeArea() || !fileManager::fileExists(path)) return;
    const bool isNative = text::equalIgnoringCase(fileManager::getExtension(path), "kpf");
    if (isNative && !OlvendPattern::patternPreCheck(path)) return;
    const std::string points = OlvendPattern::readKPFtoPointString(path);
    if (points.empty()) return;
    showPlotTester(points, {}, "RUNTIME", {}, fileManager::getFileName(path));
    safeArea::state.queryPending = true;
}
