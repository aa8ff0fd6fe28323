#include "sewing/job/patternFiles.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "io/imports/ImpExp.h"
#include "pattern/activeJob.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/plotObject.h"
#include "platform/files.h"
#include "sewing/job/rvMainModule.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/stitchAccess.h"
#include "sewing/sizer/PatternSizer.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/messages/questions.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoningParms.h"

using TsUtilities::tsMessageBox;

namespace patternFiles {

namespace {

constexpr float fitPercent = 0.6F;

bool loadFitted(const std::vector<MyPoint>& points) {
    const auto& area = sewingValues::state;
    QuiltInterfaceHolder design;
    design.addRow();
    design.addPattern(points);
    design.setPatternExtents();
    if (!design.centerALL({0, 0, area.safeAreaWidth, area.safeAreaHeight}, fitPercent)) return false;
    design.setOverallDims(area.safeAreaWidth, area.safeAreaHeight);
    design.finishQuilt();
    QuiltInterfaceHolder::shared() = std::move(design);
    ZoneMargins::setCurrent(1, 1);
    ZoningParms::init();
    ZoneManagement::makeZones();
    rvLoadHolderdata();
    return true;
}

bool rvReadQualifiedPattern(const std::string& path) {
    const std::vector<MyPoint> points = OlvendPattern::readKPFtoPoints(path);
    if (points.empty()) {
        tsMessageBox("", "This pattern was not read-in successfully.", "OK");
        return false;
    }
    return loadFitted(points);
}

/// Under a name that the quilter chooses; that, or nothing when no file was written.
std::string saveHolder() {
    Defines::setFileDialogMode(fileDialog::savePattern);
    std::string path = fileDialog::show();
    if (path.empty() || !TsUtilities::mayOverwrite(path, fileManager::getFileName(path),
                                                   "File exists. Do you wish to \r\noverwrite it?"))
        return {};
    if (ieHolder::state.shared.saveHolderAsKPF(path)) return path;
    tsMessageBox(fileManager::getFileName(path),
                 "The pattern could not be saved:\r\n" + platform::fileError(), "OK");
    return {};
}

}  // namespace

bool rvReadPattern(std::string fileName) {
    std::string& current = fileDialog::state.fileDialogResult;
    const std::string before = current;
    const std::string notice = copyrighthandler::state.currentCopyright;
    if (fileName.empty()) {
        Defines::setFileDialogMode(fileDialog::readPattern);
        fileName = fileDialog::show();
    }
    if (!fileName.empty() && !text::equalIgnoringCase(fileManager::getExtension(fileName), "kpf")) {
        fileName = ImpExp::importForQuilting(fileName);
    }
    const bool isRead = !fileName.empty() && rvReadQualifiedPattern(fileName);
    current = isRead ? fileName : before;
    copyrighthandler::state.currentCopyright = isRead ? copyrighthandler::getPatternHeader(fileName) : notice;
    if (isRead) resetSizer();
    return isRead;
}

void rvLoadHolderdata() {
    SewnJob::beginPart();
    rvMainModule::initDesignPlacement(false);
}

void resetSizer() {
    PatternSizer::shared().initFlag = false;
    PatternSizer::clearSizeConfigFile();
}

void rvSave() {
    if (stitchAccess::getStitchCount() == 0) return;
    std::string& current = fileDialog::state.fileDialogResult;
    const std::string before = current;
    stitchAccess::copyStitchesToHolder(ieHolder::state.shared);
    const std::string written = saveHolder();
    current = written.empty() ? before : written;
}

}  // namespace patternFiles
