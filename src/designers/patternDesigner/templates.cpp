/*
 * Puts guides behind the design and mirrors around it, either from template files or from shapes
 * worked out here. File commands go through readTemplate(), whose empty result means that nothing
 * usable was chosen, and they return at that point before touching the design. Lines from a file
 * become the guide in PatDisplay::state or the top layer, while built-in shapes fill the bottom
 * layer and start sketching. Mirrors from both sources end up in ArrayHandler, shared with the
 * rest of the designer.
 */
#include "designers/patternDesigner/templates.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/pathsFile.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "designers/editing/Mirroring.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "io/imports/patternFileDialogs.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/templateText.h"
#include "pattern/segmentStore.h"

#include <optional>

using editing::makeLine;
using PatternFiler::Template;
using TsUtilities::tsMessageBox;

namespace {

// An empty path gives an empty result without a message, whereas a file that cannot be read as a
// template is reported first. A template with too many segments still counts as read: the user is
// told, and the clipped lines are returned.
std::optional<Template> readTemplate(const std::string& path) {
    if (path.empty()) return {};
    Template read = PatternFiler::readTemplate(fileManager::readTextFile(path));
    if (read.status != nativeText::wasRead) {
        tsMessageBox("", "This is not a valid template file.", "OK");
        return {};
    }
    if (read.hadTooMany)
        tsMessageBox("Template Overflow",
                     "This template has been clipped to the maximum segment count of " +
                         numbers::toText(nativeText::mostSegments),
                     "OK");
    return read;
}

std::optional<Template> chooseTemplate() {
    fileDialog::state.initDirForce = fileManager::getPath("TEMPLATES");
    Defines::setFileDialogMode(fileDialog::readPattern);
    return readTemplate(fileDialog::show());
}

// Replaces the whole guide, so an empty list removes it; unloadTemplate() relies on this.
void showGuide(std::vector<Segment> lines) {
    PatDisplay::state.templateLines = std::move(lines);
    PatDisplay::refreshBackground();
}

// A template without mirrors leaves those already hung in place instead of clearing them.
void templateLoadMirrors(const Template& read) {
    if (!read.mirrors.empty()) ArrayHandler::setMirrors(read.mirrors);
}

// Keeps the layer's array, its count and the sketch's own copy in step. The count matters because
// a shorter guide overwrites just the first entries: three lines after four leave the old fourth
// in the array, but outside the count.
void setBottomLayer(std::initializer_list<Segment> lines) {
    std::ranges::copy(lines, &ArrayHandler::state.bottomLayer[0]);
    ArrayHandler::state.bottomCount = static_cast<int>(lines.size());
    patternDesigner::state.bottomGuide = lines;
    patternDesigner::setSketchMode();
    PatDisplay::refreshBackground();
}

// Setting the count to zero first makes the new mirrors replace the old ones. They all start at
// the same point, one for each end given.
void hangDoubleSided(MyPoint from, std::initializer_list<MyPoint> ends) {
    ArrayHandler::state.mirrorCount = 0;
    for (const MyPoint end : ends)
        Mirroring::addMirror(from, end, Segment::doubleMirror);
}

// An empty design needs no question. Otherwise an answer other than "Yes" counts as a refusal.
bool mayClearDesign() {
    const bool isEmpty = ArrayHandler::topLayer().empty() && ArrayHandler::mirrors().empty();
    return isEmpty || tsMessageBox("", "Are you sure? This will clear out everything.\r\non the top layer.",
                                   "Yes,No") == "Yes";
}

// Copies lines first and mirrors after them. Saving and comparing both use this order, which
// isSavedTemplate() depends on.
std::vector<Segment> linesAndMirrors() {
    const auto layer = ArrayHandler::topLayer(), mirrors = ArrayHandler::mirrors();
    std::vector<Segment> all(layer.begin(), layer.end());
    all.insert(all.end(), mirrors.begin(), mirrors.end());
    return all;
}

void beginTemplate() {
    ArrayHandler::resetPattern();
    auto& switches = editing::state;
    switches.showsReflections = switches.nodeSpacing.isOn = false;
    switches.hangsDoubleSided = switches.snapsToGrid = true;
    switches.drawLineType = Segment::line;
    patternDesigner::setSketchMode();
}

}  // namespace

namespace patternDesigner {

void loadTemplate() {
    auto read = chooseTemplate();
    if (!read) return;
    templateLoadMirrors(*read);
    showGuide(std::move(read->segments));
    editing::state.showsReflections = true;
}

void unloadTemplate() {
    showGuide({});
}

void newTemplate() {
    if (mayClearDesign()) beginTemplate();
}

// The design is reset only after a valid file has been read, so cancelling the choice or picking a
// bad file loses nothing even after agreeing to clear. The reset must also precede the loading, or
// it would wipe out the new lines.
void editTemplate() {
    if (!mayClearDesign()) return;
    const auto read = chooseTemplate();
    if (!read) return;
    beginTemplate();
    ArrayHandler::setTopLayer(read->segments);
    templateLoadMirrors(*read);
}

// Reads the file back after saving, so the guide shows what the file really holds. The design
// itself is remembered for isSavedTemplate().
void saveTemplate() {
    auto read = readTemplate(PatternFiler::saveTemplateAs());
    if (!read) return;
    state.savedTemplate = linesAndMirrors();
    showGuide(std::move(read->segments));
}

// Count, order and shapes must all match the remembered design. An empty design never counts as
// saved, even when nothing has been remembered.
bool isSavedTemplate() {
    const auto design = linesAndMirrors();
    return !design.empty() && std::ranges::equal(design, state.savedTemplate, ArrayHandler::isSameShape);
}

void takeCorner() {
    const std::string handed = xmiUtils::getTag(fileManager::readTextFile(Defines::getTmpTempFile()), 0);
    std::vector<Segment> corner;
    // Pieces that do not convert to a segment are skipped, and the rest still become the top
    // layer.
    text::forEachPiece(handed, ":", [&](std::string_view item) {
        if (Segment segment; segment.toObject(item)) corner.push_back(segment);
    });
    ArrayHandler::setTopLayer(corner);
    showGuide({makeLine({-400, -400}, {800, -400}), makeLine({-400, -400}, {-400, 800}),
               makeLine({}, {800, 0}), makeLine({}, {0, 800}), makeLine({-400, -400}, {})});
}

}  // namespace patternDesigner

namespace PatDisplay {

// The base is twice as long as the triangle is high, hence half the view's width in the minimum. A
// view 1000 wide and 600 high gives min(600, 500) * 0.9 = 450: apex (0, -225), base from (-450,
// 225) to (450, 225). For kind 2 the mirrors then end at (-225, 0) and (225, 0), the middles of
// the two equal sides.
void makeTriangleTemplate(int kind) {
    const QSizeF view = viewSize();
    const auto side = static_cast<float>(
        0.9 * std::min<double>(numbers::toInt32(view.height()), numbers::toInt32(view.width()) / 2.0));
    const MyPoint apex{0, -side / 2}, base{0, side / 2};
    const MyPoint right{side, base.y}, left{-side, base.y};
    setBottomLayer({makeLine(apex, right), makeLine(right, left), makeLine(left, apex)});
    if (kind == 1) hangDoubleSided(apex, {base});
    if (kind == 2) hangDoubleSided(base, {{-side / 2, 0}, {side / 2, 0}});
}

void makeBorderTemplate(int kind) {
    setBottomLayer({makeLine({-600, -400}, {1200, -400}), makeLine({-600, -400}, {-600, 1200}),
                    makeLine({-600, 0}, {1200, 0}), makeLine({-200, -400}, {-200, 1200})});
    ArrayHandler::state.mirrorCount = 0;
    if (kind == 2) hangDoubleSided({-600, -400}, {{-200, 0}});
}

// Needs at least two segments. With a start at x = 100 and an end at x = 500, upright mirrors
// stand at 500, 100 and 900, the last being one pattern length past the end.
void showEndPointContinuity() {
    const auto layer = ArrayHandler::topLayer();
    if (layer.size() < 2) return;
    const float start = layer.front().Vx1;
    const float end = layer.back().Vx2;
    ArrayHandler::state.mirrorCount = 0;
    for (const float x : {end, start, 2 * end - start})
        Mirroring::addMirror({x, -8000}, {x, 8000}, Segment::singleMirror);
    patternDesigner::setEditMode();
    editing::state.showsVertices = true;
}

}  // namespace PatDisplay
