/*
 * Keeps the named drawings, changes the current one and paints them all on pictures and masks. The
 * drawings stand in the order of their indexes, while listNames holds the same names in the order
 * of display; init, addName and removeName have to change both together. The current drawing is
 * remembered by name and looked up on each use, so it survives a move of the vector's contents.
 * The painting methods leave the stored drawings as they are.
 */
#include "regions/marking/DrawList.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/sewingValues.h"
#include "platform/picture.h"
#include "regions/marking/polygonMasks.h"
#include "ui/displayText.h"
#include "ui/MyColors.h"
#include "ui/pictureDrawing.h"

#include <QListWidget>

#include <algorithm>
#include <random>
#include <ranges>

using platform::CopyMode;
using platform::Picture;

namespace {

constexpr int markWidth = 2;

/// How a drawing is laid on a mask.
struct Layer {
    // The ground is what the mask meets around the drawing. White under bitAnd and black under
    // bitOr leave the mask there as it was; another ground changes it too.
    int ground, outline, inside;
    int drawWidth;
    CopyMode mode;
};

// Each drawing gets a stage of its own, which is then combined with the whole mask in one go.
void lay(Picture& mask, const fillPoly& drawing, float scale, const Layer& layer) {
    Picture stage;
    stage.takeGeometry(mask);
    stage.setBackColour(layer.ground);
    stage.drawWidth = layer.drawWidth;
    drawing.drawPoly(stage, {.lineColour = layer.outline, .scale = scale, .closeLoop = true});
    drawing.fillPolygon(stage, layer.inside, scale);
    polygonMasks::overlay(mask, stage, layer.mode);
}

}  // namespace

DrawList& DrawList::shared() {
    static DrawList list;
    return list;
}

// The pointer leads into the vector, so it must not be kept across init, addName or removeName.
const fillPoly* DrawList::find(const std::string& name) const {
    const auto found = std::ranges::find(drawings, name, &fillPoly::name);
    return found == drawings.end() ? nullptr : &*found;
}

// A cleared currentName finds nothing, because addName accepts no empty name.
fillPoly* DrawList::current() {
    const auto found = std::ranges::find(drawings, currentName, &fillPoly::name);
    return found == drawings.end() ? nullptr : &*found;
}

// The drawings

void DrawList::init() {
    // Both lists have to be empty before addName, or "1" could be refused as taken.
    drawings.clear();
    listNames.clear();
    addName("1");
}

bool DrawList::addName(const std::string& name, bool prePend) {
    if (name.empty() || find(name) != nullptr) return false;
    if (name.find_first_of(",:") != std::string::npos) {
        TsUtilities::tsMessageBox("", "The name of a drawing cannot contain a comma or a colon.", "OK");
        return false;
    }
    // Only the order of display knows prePend. With "1" and "2" there, a prepended "3" is listed
    // first but has index 2, so the indexes of the others stay valid.
    listNames.insert(prePend ? listNames.begin() : listNames.end(), name);
    drawings.emplace_back().name = name;
    currentName = name;
    return true;
}

void DrawList::removeName(const std::string& name) {
    const std::string removed = name;  // it may be one of the list's own
    // An unknown name leaves the current drawing alone. Otherwise it is cleared, even when another
    // drawing was removed, and the indexes behind the removed one drop by one.
    if (std::erase(listNames, removed) == 0) return;
    std::erase_if(drawings, [&](const fillPoly& drawing) { return drawing.name == removed; });
    clearCurrent();
}

void DrawList::loadListBox(QListWidget& list) const {
    list.clear();
    for (const std::string& name : listNames) {
        list.addItem(displayText(name));
        // The first row is selected for a start, and the row of the current name replaces it when
        // it comes.
        if (name == currentName || list.count() == 1) list.setCurrentRow(list.count() - 1);
    }
}

// The current drawing

void DrawList::setActive(const std::string& name) {
    if (find(name) != nullptr) currentName = name;
}

// Each failing call shows the message, so a plain question should go to currentPoly().
bool DrawList::isCurrentNamed() const {
    if (currentPoly() != nullptr) return true;
    TsUtilities::tsMessageBox("", "You must first name your drawing.", "OK");
    return false;
}

bool DrawList::addPoint(float x, float y) {
    if (!isCurrentNamed()) return false;
    current()->addPoint(x, y);
    return true;
}

void DrawList::removeLastPoint() {
    // Without a current drawing this and the next four methods do nothing and, unlike addPoint,
    // say nothing.
    if (fillPoly* drawing = current()) drawing->removePoint();
}

void DrawList::removeAllPoints() {
    if (fillPoly* drawing = current()) drawing->removeAllPoints();
}

void DrawList::closeMarks() {
    if (fillPoly* drawing = current()) drawing->closePoly();
}

void DrawList::selectSet() {
    if (fillPoly* drawing = current()) drawing->isSelected = true;
}

void DrawList::selectClear() {
    if (fillPoly* drawing = current()) drawing->isSelected = false;
}

std::optional<MyPoint> DrawList::getClosestPoint(float x, float y) const {
    return isCurrentNamed() ? currentPoly()->getClosestPoint(x, y) : std::nullopt;
}

// As text

std::string DrawList::getAllMarkings() const {
    std::vector<std::string> lists;
    // Empty drawings are passed over, so a place in this text is not an index.
    for (const fillPoly& drawing : drawings)
        if (!drawing.polyPoints.empty()) lists.push_back(drawing.pointList());
    return text::join(lists, "#");
}

std::string DrawList::getPoints(int index) const {
    return has(index) ? drawings[index].toString() : "";
}

std::string DrawList::doString() const {
    std::vector<std::string> lines;
    lines.reserve(drawings.size());
    for (const fillPoly& drawing : drawings)
        lines.push_back(drawing.toString());
    return text::join(lines, text::lineEnd);
}

std::string DrawList::getListOrder() const {
    // Follows the indexes, which differ from names() once a name was prepended.
    std::vector<std::string> order;
    order.reserve(drawings.size());
    for (const fillPoly& drawing : drawings)
        order.push_back(drawing.name);
    return text::join(order, ",");
}

void DrawList::setListItem(std::string_view pointList, int index) {
    if (!has(index)) return;
    drawings[index].loadPointList(pointList);
    currentName = drawings[index].name;
}

// Shapes

void DrawList::tweakPoints(int index) {
    if (!has(index)) return;
    constexpr float most = 0.005F;
    // A new seed on each call, and x and y get offsets of their own. A coordinate of 2 lands
    // between 1.995 and 2.005; repeated calls add up.
    std::minstd_rand chance(std::random_device{}());
    std::uniform_real_distribution<float> offset(-most, most);
    for (MyPoint& point : drawings[index].polyPoints)
        point = {point.x + offset(chance), point.y + offset(chance)};
}

int DrawList::numPoints() const {
    // The first drawing is the one added earliest, whichever is current or listed first.
    return isEmpty() ? 0 : static_cast<int>(drawings.front().polyPoints.size());
}

MyPoint DrawList::getCenterPoint() const {
    if (numPoints() > 0) return ExtentsTracker::of(drawings.front().polyPoints).getCenterPoint();
    return {sewingValues::state.safeAreaWidth / 2, sewingValues::state.safeAreaHeight / 2};
}

void DrawList::shiftPoly(float x, float y) {
    // The centre is moved to the place given: from 4,3 to 10,5 all points shift by 6 and 2.
    const MyPoint centre = getCenterPoint();
    if (!isEmpty()) drawings.front().transformPoints(1, x - centre.x, y - centre.y);
}

// On a picture

void DrawList::drawMarks(Picture& picture) const {
    drawLines(picture, MyColors::scaledGray(60));
}

void DrawList::drawCurrent(Picture& picture, int colour) const {
    picture.drawWidth = markWidth;
    if (const fillPoly* drawing = currentPoly()) drawing->drawPoly(picture, {.lineColour = colour});
    // The width goes back to 1, not to what the picture had before.
    picture.drawWidth = 1;
}

void DrawList::drawLines(Picture& picture, int colour, bool closeLoop, float scale, float offsetX,
                         float offsetY) const {
    picture.drawWidth = markWidth;
    // A copy is taken on purpose, for transformPoints changes the drawing it is called on.
    for (fillPoly drawing : drawings) {
        drawing.transformPoints(scale, offsetX, offsetY);
        drawing.drawPoly(picture, {.lineColour = colour, .closeLoop = closeLoop});
    }
    picture.drawWidth = 1;
}

void DrawList::drawPoints(Picture& picture, int colour, bool closeLoop) const {
    for (const fillPoly& drawing : drawings)
        drawing.drawPoly(picture, {.lineColour = colour, .closeLoop = closeLoop});
}

// On a mask

void DrawList::drawFills(Picture& mask, float scale, fillPoly::Fill colours) const {
    Utils::clearPicture(mask, true);
    Picture stage;
    stage.takeGeometry(mask);
    for (const fillPoly& drawing : drawings) {
        // Cleared for each drawing, so that overlapping ones are combined by bitAnd on the mask
        // and do not cover each other on the stage.
        stage.cls();
        drawing.drawPoly(stage, {colours.selectedColour, scale, true, colours});
        polygonMasks::overlay(mask, stage, CopyMode::bitAnd);
    }
}

void DrawList::drawMasks(Picture& mask, float scale, int colour) const {
    constexpr int white = MyColors::white();
    constexpr int teal = MyColors::myRGB(0, 200, 200);
    Utils::clearPicture(mask, true);
    // The last listed goes first, so that the first listed has the final say. Where a selected
    // drawing listed first overlaps an unselected one, bitOr makes the place white and bitAnd then
    // gives it the colour; the other way round it would end white.
    for (const auto& name : std::views::reverse(listNames)) {
        // Not tested for null, which relies on both lists holding the same names.
        const fillPoly& drawing = *find(name);
        lay(mask, drawing, scale,
            drawing.isSelected ? Layer{white, colour, colour, 1, CopyMode::bitAnd}
                               : Layer{teal, white, white, markWidth, CopyMode::bitOr});
    }
}

void DrawList::drawMouseLayer(Picture& mask, float scale) const {
    constexpr int white = MyColors::white();
    constexpr int black = MyColors::black();
    Utils::clearPicture(mask, true);
    for (const auto& name : std::views::reverse(listNames)) {
        // Two passes: the first blackens the drawing's place, the second writes its number there.
        // Without the first, numbers would mix where drawings overlap: 1 and 2 would give 3, the
        // number of another drawing.
        lay(mask, *find(name), scale, {white, black, black, markWidth, CopyMode::bitAnd});
        lay(mask, *find(name), scale, {black, white, numbers::toInt(name), 1, CopyMode::bitOr});
    }
}
