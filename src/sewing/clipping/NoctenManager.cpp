/*
 * Keeps a list of regions, one of them current, and edits, selects, joins, echoes and draws them.
 * noctenIdx names the current region and becomes -1 when the list is emptied, so methods that work
 * on it ask has() first. Regions are known by their place in the list: removing one shifts the
 * numbers of those behind it, which matters to selections and to the pattern data. For the latter,
 * applyInit() makes a fresh start, appendPatternData() adds to it and getNewPatternData() puts it
 * together.
 */
#include "sewing/clipping/NoctenManager.h"

#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/marking/EditBox.h"
#include "sewing/clipping/ClipperController.h"
#include "sewing/clipping/closedShapes.h"
#include "ui/pictureDrawing.h"
#include "ui/Progress.h"

#include <algorithm>
#include <set>

using namespace clipping;
using Look = NoctenEntity::Look;

namespace {

std::vector<int> indexesOf(std::string_view selection) {
    std::vector<int> indexes;
    text::forEachPiece(selection, ",",
                       [&](std::string_view entry) { indexes.push_back(numbers::toInt(entry)); });
    return indexes;
}

}  // namespace

NoctenManager& NoctenManager::shared() {
    static NoctenManager manager;
    return manager;
}

// The regions

bool NoctenManager::isEmpty() const {
    // Entries whose points do not pass isRegion() do not count, so this can be true while the list
    // has some.
    return std::ranges::none_of(regions, isRegion, &NoctenEntity::points);
}

Path NoctenManager::getNoctenRegion(int index) const {
    return has(index) ? regions[index].points : Path();
}

Paths NoctenManager::getNoctenRegionsAll() const {
    Paths outlines;
    for (const NoctenEntity& region : regions)
        if (!region.points.empty()) outlines.push_back(region.points);
    return outlines;
}

Paths NoctenManager::getRegions(std::string_view selection) const {
    Paths outlines;
    // An index that does not exist gives an empty outline, so the result has as many entries as
    // the selection.
    for (const int index : indexesOf(selection))
        outlines.push_back(getNoctenRegion(index));
    return outlines;
}

NoctenManager::Status NoctenManager::getNoctenStatusAll() const {
    if (regions.empty()) return {};
    const auto points = static_cast<int>(getNoctenRegion(noctenIdx).size());
    // A current region without points is not counted: with three regions, the last just begun, the
    // answer is 2 and 0.
    return {count() - (points == 0 ? 1 : 0), points};
}

void NoctenManager::addNoctenPoint(float x, float y) {
    // With no regions the index -1 becomes 0, which equals count(), and the first region is made
    // here.
    noctenIdx = std::clamp(noctenIdx, 0, count());
    if (noctenIdx == count()) regions.emplace_back();
    regions[noctenIdx].points.push_back({x, y});
}

void NoctenManager::removeNoctenPoint() {
    if (has(noctenIdx) && !regions[noctenIdx].points.empty()) regions[noctenIdx].points.pop_back();
}

void NoctenManager::addNewNocten() {
    // A current region that is still empty can take the next points itself, so repeated calls do
    // not pile up empty ones.
    if (!has(noctenIdx) || regions[noctenIdx].points.empty()) return;
    noctenIdx = count();
    regions.emplace_back();
}

void NoctenManager::removeNocten() {
    if (has(noctenIdx)) regions.erase(regions.begin() + noctenIdx);
    // The next region moves into the gap and becomes current. When the last of three goes, the
    // index falls from 2 to 1; when the only one goes, it becomes -1.
    noctenIdx = std::min(noctenIdx, count() - 1);
}

void NoctenManager::removeAllNocten() {
    regions.clear();
    noctenIdx = -1;
}

void NoctenManager::prevNocten() {
    // count() is added because the remainder of a negative number is not positive in C++: from 0
    // of 3 this goes to (0 + 3 - 1) % 3 = 2.
    if (has(noctenIdx)) noctenIdx = (noctenIdx + count() - 1) % count();
}

void NoctenManager::nextNocten() {
    if (has(noctenIdx)) noctenIdx = (noctenIdx + 1) % count();
}

void NoctenManager::addPattern(const Paths& outlines) {
    for (const Path& outline : outlines) {
        if (outline.empty()) continue;
        noctenIdx = count();
        regions.push_back({outline});
    }
}

void NoctenManager::reverseHilited() {
    if (has(noctenIdx)) std::ranges::reverse(regions[noctenIdx].points);
}

void NoctenManager::updateSelectedNocten() {
    if (has(noctenIdx) && regions[noctenIdx].points.empty()) removeNocten();
}

int NoctenManager::windingNumber() const {
    return has(noctenIdx) ? regions[noctenIdx].getWindingNumber().windingNumber : 0;
}

// Selection

int NoctenManager::whoIsIt(float x, float y) const {
    // Of two regions of the same size the earlier is found, as a later one has to be smaller to
    // replace it.
    int found = -1;
    for (int index = 0; index < count(); ++index)
        if (regions[index].isItMe(x, y) && (found < 0 || regions[index].eSize() < regions[found].eSize()))
            found = index;
    return found;
}

bool NoctenManager::selectRegionAt(float x, float y) {
    const int found = whoIsIt(x, y);
    if (found >= 0) noctenIdx = found;
    return found >= 0;
}

void NoctenManager::SelectAll(bool isSelected) {
    for (NoctenEntity& region : regions)
        region.selected = isSelected && !region.points.empty();
}

void NoctenManager::toggleSelection() {
    if (has(noctenIdx)) regions[noctenIdx].selected = !regions[noctenIdx].selected;
}

std::string NoctenManager::getSelectedList() const {
    std::vector<std::string> indexes;
    for (int index = 0; index < count(); ++index)
        if (regions[index].selected) indexes.push_back(numbers::toText(index));
    return text::join(indexes, ",");
}

void NoctenManager::setSelectedOnly(std::string_view selection) {
    SelectAll(false);
    for (const int index : indexesOf(selection))
        if (has(index)) regions[index].selected = true;
}

// With the clip engine

bool NoctenManager::joinRegions(std::string_view selection) {
    const std::vector<int> indexes = indexesOf(selection);
    // Only the first two entries are used; further ones are ignored. Both have to exist before the
    // list is accessed with them.
    if (indexes.size() < 2 || indexes[0] == indexes[1] || !has(indexes[0]) || !has(indexes[1])) {
        TsUtilities::tsMessageBox("", "You must select two overlapping regions.", "OK");
        return false;
    }
    const int low = std::min(indexes[0], indexes[1]), high = std::max(indexes[0], indexes[1]);
    Paths joined;
    if (!ClipperController::attempt("do union",
                                    [&] { joined = unite({regions[low].points}, regions[high].points); }))
        return false;
    addPattern(joined);
    const auto question = "Would you like to delete the 2 regions \r\nthat were used to make this join?";
    if (!joined.empty() && TsUtilities::tsMessageBox("", question, "Yes,No") == "Yes") {
        // The higher index goes first, since removing the lower one would shift it. The joined
        // outlines were added behind both, so these numbers still hold. removeNocten() works on
        // the current region, hence the index set before each call.
        for (const int index : {high, low}) {
            noctenIdx = index;
            removeNocten();
        }
    }
    updateSelectedNocten();
    return true;
}

std::string NoctenManager::doEcho(std::string_view command) const {
    using xmiUtils::viewTag;
    const std::string_view side = viewTag(command, "CMD");
    std::vector<std::string> echoes;
    if (side == "ECHOINSIDE" || side == "ECHOOUTSIDE") {
        const Paths outlines = getRegions(viewTag(command, "SELECTED"));
        const int last = numbers::toInt16(numbers::toDouble(viewTag(command, "ECHOCOUNT")));
        const double spacing =
            numbers::toDouble(viewTag(command, "ECHOSPACING")) * (side == "ECHOINSIDE" ? -1 : 1);
        const std::string corners = text::upperCase(viewTag(command, "CORNERTYPE"));
        ClipperController::attempt("do poly offset", [&] {
            // This lives inside the work, so it is gone by the time attempt() shows a report.
            Progress progress("Creating Echos");
            // Without INCLUDE, a spacing of 0.25 and a count of 3 give the offsets -0.25, -0.5 and
            // -0.75 on the inside; INCLUDE puts offset 0 before them. When goOn() says no or an
            // offset fails, the echoes made so far are still returned.
            for (int i = viewTag(command, "INCLUDE") == "TRUE" ? 0 : 1;
                 i <= last && progress.goOn(i, last + 1); ++i)
                echoes.push_back(pathsText(offsetOutlines(outlines, spacing * i, corners)));
        });
    }
    // An earlier result is cut off together with whatever follows it. If there is none, the whole
    // command is kept.
    return std::string(command.substr(0, command.find("<ECHORESULT>"))) +
           xmiUtils::makeTag(text::join(echoes, "#"), "ECHORESULT");
}

// On a picture

void NoctenManager::plotOtherRegions(platform::Picture& picture, Look look) const {
    for (int index = 0; index < count(); ++index)
        if (index != noctenIdx) regions[index].plot(picture, look);
}

void NoctenManager::refreshNoctens(platform::Picture& picture, Look look) const {
    plotOtherRegions(picture, look);
    plotCurrentRegion(picture, look);
}

void NoctenManager::lockForEdit(platform::Picture& picture) const {
    plotOtherRegions(picture, Look::plain);
    // The current region is left out of what is kept; plotCurrentRegion() draws it separately.
    picture.keep();
}

void NoctenManager::plotCurrentRegion(platform::Picture& picture, Look look) const {
    if (!has(noctenIdx)) return;
    // The highlight is the broader line and has to come first, or it would cover the outline and
    // the dot.
    regions[noctenIdx].plotHighlight(picture);
    regions[noctenIdx].plot(picture, look);
    regions[noctenIdx].plotLastPoint(picture);
}

void NoctenManager::drawNoctenLayer(platform::Picture& picture) const {
    for (const NoctenEntity& region : regions)
        region.plot(picture, Look::plain);
}

void NoctenManager::drawDottedLayer(platform::Picture& picture) const {
    for (const NoctenEntity& region : regions)
        if (isRegion(region.points))
            PointListUtils::plotPointArray(picture, closed(region.points),
                                           {plotColours::red, 1, platform::DrawStyle::dot});
}

// The background

void NoctenManager::loadPattern(std::span<const MyPoint> points) {
    backgroundPaths = splitAtBreaks(points);
    // widen() adds to the bounds it finds, so without this the extent of the former background
    // would remain.
    backgroundBounds = {};
    for (const Path& path : backgroundPaths)
        backgroundBounds.widen(path);
}

void NoctenManager::loadPointList(std::string_view list) {
    Path points = PointListUtils::pointListToArray(list);
    std::erase_if(points, isEmptyPoint);
    loadPattern(points);
}

void NoctenManager::removeBackground() {
    backgroundPaths = {};
    workingBackground = {};
}

void NoctenManager::plotBackground(platform::Picture& picture, int colour, int width) const {
    plotPaths(picture, backgroundPaths, colour, width);
}

void NoctenManager::plotWorkingBackground(platform::Picture& picture) const {
    picture.cls();
    plotPaths(picture, workingBackground, plotColours::blue, 1);
}

void NoctenManager::drawBackgroundEditBox(EditBox& editBox) const {
    editBox.setPosition(backgroundBounds.low, backgroundBounds.high);
    editBox.show();
    editBox.drawBox();
}

// Pattern data

void NoctenManager::applyInit() {
    patternData.clear();
    // This entry is made even when the background is hidden, then without paths. No region has the
    // number -1, so getNewPatternData() adds no outline for it.
    appendPatternData(showBackground ? workingBackground : Paths(), -1);
}

void NoctenManager::appendPatternData(Paths paths, int region) {
    patternData.emplace_back(std::move(paths), region);
}

Paths NoctenManager::getNewPatternData(bool includeRegions) const {
    Paths all;
    std::set<int> named;
    for (const auto& [paths, region] : patternData) {
        all.insert(all.end(), paths.begin(), paths.end());
        // The outline is looked up now and not when the entry was made, so the region numbers have
        // to hold until this call.
        const Path outline = getNoctenRegion(region);
        // For entries of the regions -1, 2 and 2 the outline of 2 comes once, right after the
        // paths of the second entry. The insertion stands last in the condition, so a region is
        // marked as named only when its outline is really added.
        if (includeRegions && !outline.empty() && named.insert(region).second) all.push_back(closed(outline));
    }
    return all;
}

void NoctenManager::plotNewPattern(platform::Picture& picture) const {
    Utils::clearPicture(picture, true);
    plotPaths(picture, getNewPatternData(false), plotColours::blue, 1);
}
