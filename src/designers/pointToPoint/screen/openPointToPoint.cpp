/*
 * Opens the screen over the safe area and, if it was left by way of sewing, makes a pattern file
 * of the points in the data file and passes them on to the sewing job.
 */
#include "designers/pointToPoint/screen/openPointToPoint.h"

#include "carriage/control/safeArea.h"
#include "core/asking/fileDialog.h"
#include "core/files/Defines.h"
#include "designers/pointToPoint/dataFile.h"
#include "designers/pointToPoint/screen/frmPointToPoint.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "pattern/activeJob.h"
#include "pattern/files/OlvendPattern.h"
#include "sewing/job/sewingJob.h"
#include "sewing/zones/ZoneManagement.h"

namespace pointToPoint {

namespace {

void readPointToPointFile() {
    const std::string list = PointListUtils::pointArrayToList(readDataFile());
    if (list.empty()) return;
    const std::string file = Defines::installed(R"(Plugins\PointToPoint\p2p.kpf)");
    // A file that could not be saved leaves an empty result rather than the name of an older one.
    fileDialog::state.fileDialogResult = OlvendPattern::savePointListAsKPF(file, list) ? file : "";
    activeJob::state.activeJobType = activeJob::singlePattern;
    // The list is in place only during the call below and is cleared after it, so that no later
    // job finds these points.
    sewingJob::pointsInPlace = list;
    ZoneManagement::invokeRovanta(true, true);
    sewingJob::pointsInPlace.clear();
}

}  // namespace

void openPointToPoint() {
    if (!TsUtilities::ensureSafeArea()) return;
    frmPointToPoint screen(sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight);
    screen.showModal();
    if (screen.wantsSewing) readPointToPointFile();
}

}  // namespace pointToPoint
