#include "sewing/placementScreen/openPattern.h"

#include "carriage/control/safeArea.h"
#include "core/asking/progressTexts.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "pattern/files/OlvendPattern.h"
#include "sewing/placementScreen/frmPlacement.h"
#include "sewing/zones/ZoneManagement.h"

bool brevant::isZoneProject(std::string_view path) {
    return fileManager::getExtension(path) == "zpf";
}

void Utils::openPatternForPlacement(std::string_view tool) {
    const std::string path = patternToPlace::state.selectedPatternFile;
    if (!TsUtilities::ensureSafeArea() || !fileManager::fileExists(path)) return;
    if (brevant::isZoneProject(path)) return ZoneManagement::openZoneProject(path);
    const std::string extension = fileManager::getExtension(path);
    showTransferStatus("Pre-screening Pattern for Brevant..");
    if (text::equalIgnoringCase(extension, "kpf") && !OlvendPattern::patternPreCheck(path)) return;
    frmPlacement screen(tool);
    screen.showModal();
    if (!screen.loadFailed) safeArea::state.queryPending = true;
}
