/*
 * Keeps the mirrors in the fixed table of ArrayHandler's state, where mirrorCount says how many
 * hang and mirrorRedoMark is the last slot that redo may bring back. Undo merely lowers the count
 * and leaves the line in its slot. New mirrors, the presets included, go through addMirror, which
 * sets both numbers. Order matters, as the first mirror is the one along which the design is
 * drawn.
 */
#include "designers/editing/Mirroring.h"

#include "core/asking/messageBox.h"
#include "geometry/points/mathBasics.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <utility>

using ArrayHandler::mirrors;
using editing::Place;

namespace Mirroring {

namespace {

ArrayHandler::State& store = ArrayHandler::state;

void addDoubleSided(std::initializer_list<MyPoint> starts, MyPoint end) {
    for (const MyPoint start : starts)
        addMirror(start, end, Segment::doubleMirror);
}

/// Three rows of upright mirrors; the middle one comes first.
void addRows(std::initializer_list<float> outerColumns) {
    // Mirrors are 600 units apart and 600 high. Outer columns at -900, -300 and 300 line up with
    // these and give nine mirrors in all; those at -1200, -600, 0 and 600 stand half a step aside
    // and give eleven.
    for (const float x : {-300.0F, -900.0F, 300.0F})
        addMirror({x, -300}, {x, 300}, Segment::singleMirror);
    for (const float x : outerColumns) {
        addMirror({x, -900}, {x, -300}, Segment::singleMirror);
        addMirror({x, 300}, {x, 900}, Segment::singleMirror);
    }
}

}  // namespace

bool addMirror(MyPoint from, MyPoint to, int type) {
    if (store.mirrorCount >= mostMirrors) {
        TsUtilities::tsMessageBox("Mirror Overflow", "You have reached your mirror limit", "OK");
        return false;
    }
    Segment& mirror = store.mirrorLines[store.mirrorCount] = editing::makeLine(from, to);
    mirror.linetype = type;
    // With five mirrors hanging, the new one takes slot 5, the mark becomes 5 and the count 6. A
    // mark below the count is what stops redo.
    store.mirrorRedoMark = store.mirrorCount++;
    return true;
}

void undoMirror() {
    if (store.mirrorCount > 0) --store.mirrorCount;
}

void redoMirror() {
    if (store.mirrorRedoMark < store.mirrorCount) return;
    const int type = store.mirrorLines[store.mirrorCount].linetype;
    if (type >= Segment::singleMirror && type <= Segment::doubleMirror) ++store.mirrorCount;
}

void deleteSelectedMirrors() {
    const auto lines = mirrors();
    // Those that stay close up in their order, so if the first is deleted, the next one takes over
    // its role. The freed slots are blanked so that no deleted mirror is left there for redo.
    const auto gone = std::ranges::remove_if(lines, &Segment::SegSelected);
    std::ranges::fill(gone, Segment{});
    store.mirrorCount -= static_cast<int>(gone.size());
    store.mirrorRedoMark = std::max(store.mirrorCount - 1, 0);
}

editing::Grab findMirrorPointAt(Place press) {
    const auto distance = [&](MyPoint end) { return MyMath::distancePoints(end, press.point()); };
    double nearest = editing::state.fingerReach;
    for (const Segment& mirror : mirrors())
        nearest = std::min({nearest, distance(mirror.vertex1()), distance(mirror.vertex2())});
    // Ends up to one unit farther than the nearest count too, so mirrors that meet in a point are
    // picked together. With a handleSize of 6, a nearest end 12 away gives a reach of 13, and one
    // 3 away leaves it at 6.
    const double reach = std::max<double>(editing::state.handleSize, nearest + 1);

    editing::Grab grab;
    for (Segment& mirror : mirrors()) {
        const bool isStart = distance(mirror.vertex1()) <= reach;
        if (!isStart && distance(mirror.vertex2()) > reach) continue;
        int& selection = isStart ? mirror.SelV1 : mirror.SelV2;
        // An end that was selected with 1 gets 3, so it stays distinct from one that this press
        // marks with 2. If both ends are in reach, just the start is taken.
        selection = selection == 1 ? 3 : 2;
        grab = {isStart ? Segment::hitVertex1 : Segment::hitVertex2,
                Place::nearest(isStart ? mirror.vertex1() : mirror.vertex2())};
    }
    return grab;
}

bool hasMovingMirrors() {
    return std::ranges::any_of(mirrors(),
                               [](const Segment& line) { return line.SelV1 > 0 || line.SelV2 > 0; });
}

void moveSelectedMirrorPoints(Place from, Place to) {
    for (Segment& mirror : mirrors())
        mirror.moveVertex(to.x - from.x, to.y - from.y);
}

void boxSelectMirrors(Place corner, Place otherCorner) {
    for (Segment& mirror : mirrors())
        mirror.BoxSel(corner.x, corner.y, otherCorner.x, otherCorner.y);
}

void selectAllMirrors() {
    std::ranges::for_each(mirrors(), &Segment::selectSeg);
}

void unselectAllMirrors() {
    std::ranges::for_each(mirrors(), &Segment::UnSelectSeg);
}

void setSelectedMirrorType(int type) {
    for (Segment& mirror : mirrors())
        if (mirror.SegSelected()) mirror.linetype = type;
}

void setAlternatingFlipped() {
    const auto lines = mirrors();
    bool isFirst = true;
    for (std::size_t i = 1; i < lines.size(); ++i) {
        if (!lines[i].SegSelected()) continue;
        // The first selected mirror turns flipped; a later one does so only behind a single
        // mirror, whether that one is selected or not. Selecting 1, 2 and 3 gives flipped, single,
        // flipped.
        const bool flips = std::exchange(isFirst, false) || lines[i - 1].linetype == Segment::singleMirror;
        lines[i].linetype = flips ? Segment::flippedMirror : Segment::singleMirror;
        editing::state.currentMirrorType = lines[i].linetype;
    }
}

void quickMirrors(Preset preset) {
    constexpr float reach = 800;
    store.mirrorCount = 0;
    switch (preset) {
        case Preset::horizontal:
            return addDoubleSided({{-reach, 0}}, {reach, 0});
        case Preset::vertical:
            return addDoubleSided({{0, -reach}}, {0, reach});
        case Preset::diagonal:
            return addDoubleSided({{-reach, -reach}}, {reach, reach});
        case Preset::cross:
            return addDoubleSided({{-reach, 0}, {0, -reach}, {reach, 0}, {0, reach}}, {});
        case Preset::horizontalHalves:
            return addDoubleSided({{-reach, 0}, {reach, 0}}, {});
        case Preset::verticalHalves:
            return addDoubleSided({{0, -reach}, {0, reach}}, {});
        case Preset::matrix:
            return addRows({-900, -300, 300});
        case Preset::stagger:
            return addRows({-1200, -600, 0, 600});
    }
}

}  // namespace Mirroring
