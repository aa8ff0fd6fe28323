/*
 * Reads a pattern from its file and turns a copy of its points into the form that a border block
 * needs. The points as read are kept, so transform() can start afresh from them whenever the
 * corner's style, flip or turn changes. Call read() first: without points, transform() does
 * nothing.
 */
#include "borders/design/PatternSlot.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "geometry/paths/patternEnds.h"
#include "pattern/files/Import.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/metadata/copyrighthandler.h"

#include <algorithm>

namespace {

// A corner climbs from the side leg to the outer leg. One that falls instead lies a quarter turn off; half a
// turn cannot be told.
float quarterTurn(ExtentsTracker::EndPoints ends) {
    // With y growing downwards, 0,4 to 4,0 climbs: 4 * -4 is below zero and gives 0, while 0,0 to
    // 4,4 gives 90. Half a turn changes both signs and so leaves the product alike.
    return (ends.end.x - ends.start.x) * (ends.end.y - ends.start.y) > 0 ? 90 : 0;
}

}  // namespace

int PatternSlot::read(const std::string& path) {
    OlvendPattern file;
    const int status = file.readKPFfile(path, true);
    if (!isRead(status)) return status;
    if (!(file.getFlatExtents().maxDim() > 0) || file.convertToPoints().size() < 2)
        return nativeText::isNoPattern;
    points = file.convertToPoints();
    text = fileManager::readTextFile(path);
    notice = copyrighthandler::noticeIn(text);
    placement.fileName = path;
    // Without this, transform() would take a new file's points for done when the form is the same
    // as before.
    loadedForm.reset();
    return status;
}

void PatternSlot::transform(PatternKind kind, const BorderDesign& design) {
    Form form;
    if (kind == PatternKind::corner)
        form = {design.borderType == BorderType::corner, design.baseCornerFlip, design.cornerRotate};
    if (points.empty() || loadedForm == form) return;
    loadedForm = form;

    std::vector<MyPoint> base = points;
    if (form != Form()) {
        ::transform turn;
        turn.resetTransform();
        turn.SetScaleMatrix(form.isMirrored ? -1 : 1, 1);
        turn.SetRotateMatrixDeg(form.degrees + (form.isL ? quarterTurn(patternEnds(base)) : 0));
        turn.transformPoints(base);
    }
    // Only after the turn is it known which end lies left.
    if (isOneLine(base) && base.front().x > base.back().x) std::ranges::reverse(base);
    placement.setBorderSides(form.isL ? "corner" : "box");
    placement.loadPointAry(std::move(base));
}

bool borders::isNativePattern(std::string_view path) {
    return text::equalIgnoringCase(fileManager::getExtension(path), "kpf");
}

bool borders::importAsNative(const std::string& path, const std::string& nativePath) {
    Import::importPatternFile(path, true);
    // The importer leaves its result in this shared holder; without segments there is nothing to
    // save.
    auto& holder = ieHolder::state.shared;
    if (holder.getSegCount() > 0 && fileManager::createFolder(fileManager::getFolder(nativePath)) &&
        holder.saveHolderAsKPF(nativePath))
        return true;
    const std::string& reason = Import::state.refusal;
    TsUtilities::tsMessageBox("", "This file did not load." + (reason.empty() ? reason : "\r\n\r\n" + reason),
                              "OK");
    return false;
}
