#include "regions/maskClipper/KiKoPolys.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/points/mathBasics.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/launchers.h"

#include <random>

namespace {

using Vertices = KiKoPolys::Vertices;
using enum KiKoVertex::PointType;
constexpr int none = KiKoVertex::none;

MyPoint smallOffset() {
    static std::minstd_rand generator{std::random_device()()};
    std::uniform_real_distribution<float> offset(-0.0005F, 0.0005F);
    return {offset(generator), offset(generator)};
}

/// Not where it turns back: quilting patterns often retrace a line.
bool runsStraightOn(MyPoint from, MyPoint over, MyPoint to) {
    const MyPoint in = MyMath::VSub(over, from);
    const MyPoint out = MyMath::VSub(to, over);
    if (in.x * out.x + in.y * out.y <= 0) return false;
    const auto edgeSlope = [](MyPoint edge) {
        return edge.y == 0 ? penUp : numbers::roundTo(edge.x / edge.y, 4);
    };
    return edgeSlope(in) == edgeSlope(out);
}

/// In their order, passing over those on a straight run.
void link(Vertices& list) {
    int prior = 0;
    for (int i = 1; i < std::ssize(list); ++i) {
        if (list[i].pointType == normal && i + 1 < std::ssize(list) &&
            runsStraightOn(list[i - 1].point, list[i].point, list[i + 1].point))
            continue;
        list[prior].nextIdx = list[prior].nextBaseIdx = i;
        list[i].priorIdx = std::exchange(prior, i);
    }
    if (!list.empty()) list.back().nextBaseIdx = none;
}

/// Its last vertex lies on its first.
Vertices ringOf(std::vector<MyPoint> points) {
    if (points.size() > 1 && points.back() == points.front()) points.pop_back();
    if (points.size() < 3) return {};
    if (runsStraightOn(points.back(), points[0], points[1]))
        points[0] = points.back();
    else
        points.push_back(points[0]);
    Vertices ring;
    for (const MyPoint point : points)
        ring.push_back({point});
    link(ring);
    ring.front().priorIdx = static_cast<int>(ring.size()) - 1;
    ring.back().nextIdx = ring.back().nextBaseIdx = 0;
    return ring;
}

/// The vertex of a loaded edge behind which a crossing belongs.
int placeOnEdge(const Vertices& list, int edge, float alpha) {
    int before = edge;
    while (list[before].nextIdx != list[edge].nextBaseIdx && list[list[before].nextIdx].alpha <= alpha)
        before = list[before].nextIdx;
    return before;
}

int insertAfter(Vertices& list, int before, MyPoint place) {
    const int added = static_cast<int>(list.size());
    list.push_back({.point = place, .priorIdx = before, .nextIdx = list[before].nextIdx});
    list[list[before].nextIdx].priorIdx = added;
    list[before].nextIdx = added;
    return added;
}

void markHit(KiKoVertex& vertex, float alpha, int twin) {
    vertex.intersect = true;
    vertex.alpha = alpha;
    vertex.neighbor = twin;
}

}  // namespace

void KiKoPolys::loadPoly(std::span<const MyPoint> points) {
    std::vector<singleSegment> segments;
    for (std::size_t i = 1; i < points.size(); ++i)
        if (isPlace(points[i - 1]) && isPlace(points[i]))
            segments.emplace_back().setWithPoints(points[i - 1], points[i]);
    loadSegments(segments);
}

void KiKoPolys::loadSegments(std::span<const singleSegment> segments) {
    patternVerts.clear();
    for (const singleSegment& segment : segments) {
        if (patternVerts.empty()) {
            patternVerts.push_back({segment.getStartPoint(), first});
        } else if (patternVerts.back().point != segment.getStartPoint()) {
            patternVerts.back().pointType = runEnd;
            patternVerts.push_back({segment.getStartPoint(), runStart});
        }
        patternVerts.push_back({segment.getEndPoint()});
    }
    if (!patternVerts.empty()) patternVerts.back().pointType = last;
    link(patternVerts);
    patternBaseLast = static_cast<int>(patternVerts.size()) - 1;
    if (maskBaseLast + 1 < std::ssize(maskVerts))
        refreshMask();  // it has the crossings of the pattern before
}

void KiKoPolys::loadMask(std::span<const MyPoint> points) {
    maskSource.assign(points.begin(), points.end());
    refreshMask();
}

void KiKoPolys::loadTweakedMask(std::span<MyPoint> points) {
    const MyPoint offset = smallOffset();
    for (MyPoint& point : points)
        point = MyMath::addPoints(point, offset);
    loadMask(points);
}

void KiKoPolys::refreshMask() {
    loadRing(maskSource);
}

void KiKoPolys::tweakMaskSource() {
    std::vector<MyPoint> points = maskSource;
    if (points.size() > 1 && points.back() == points.front()) points.pop_back();
    for (MyPoint& point : points)
        point = MyMath::addPoints(point, smallOffset());
    loadRing(points);
}

// The pattern loses its crossings with the mask before.
void KiKoPolys::loadRing(const std::vector<MyPoint>& points) {
    maskVerts = ringOf(points);
    maskBaseLast = static_cast<int>(maskVerts.size()) - 1;
    patternVerts.resize(patternBaseLast + 1);
    for (KiKoVertex& vertex : patternVerts)
        vertex = {vertex.point, vertex.pointType};
    link(patternVerts);
    linkMaskHits();
}

void KiKoPolys::convertPatternToMask() {
    maskList.clear();
    maskListIdx = 0;
    for (const KiKoVertex& vertex : std::span(patternVerts).first(patternBaseLast + 1)) {
        if (vertex.pointType == first || vertex.pointType == runStart) maskList.emplace_back();
        maskList.back().push_back(vertex.point);
    }
}

void KiKoPolys::selectMask(int step) {
    if (maskList.empty()) return;
    maskListIdx = std::clamp(maskListIdx + step, 0, static_cast<int>(maskList.size()) - 1);
    loadMaskFromList();
}

void KiKoPolys::loadMaskFromList() {
    if (!maskList.empty()) maskSource = maskList[maskListIdx];
}

void KiKoPolys::insertIntersections() {
    if (patternVerts.empty() || maskVerts.empty()) return;
    intersectParms hit;
    for (int edge = 0; patternVerts[edge].nextBaseIdx != none; edge = patternVerts[edge].nextBaseIdx) {
        if (patternVerts[edge].pointType == runEnd) continue;
        const MyPoint a = patternVerts[edge].point;
        const KiKoVertex b = patternVerts[patternVerts[edge].nextBaseIdx];
        for (int side = 0; maskVerts[side].nextBaseIdx != 0; side = maskVerts[side].nextBaseIdx) {
            const MyPoint c = maskVerts[side].point;
            const MyPoint d = maskVerts[maskVerts[side].nextBaseIdx].point;
            MyMath::segIntersectCoords(a.x, a.y, b.point.x, b.point.y, c.x, c.y, d.x, d.y, hit);
            // A crossing at the end of an edge belongs to the next one.
            if (hit.status == "hit" && hit.alpha1 < 1)
                insertPatPoint(edge, {hit.x1, hit.y1}, hit.alpha1, side, hit.alpha2);
        }
    }
    linkMaskHits();
}

void KiKoPolys::insertPatPoint(int edge, MyPoint place, float alpha, int maskEdge, float maskAlpha) {
    const int before = placeOnEdge(patternVerts, edge, alpha);
    if (patternVerts[before].alpha == alpha) return;
    const int onPattern = alpha == 0 ? edge : insertAfter(patternVerts, before, place);
    const int onMask =
        insertAfter(maskVerts, placeOnEdge(maskVerts, maskEdge, maskAlpha), patternVerts[onPattern].point);
    markHit(patternVerts[onPattern], alpha, onMask);
    markHit(maskVerts[onMask], maskAlpha, onPattern);
}

void KiKoPolys::setInsideFlags(bool keepIn) {
    bool isKept = false;
    for (int i = patternVerts.empty() ? none : 0; i != none; i = patternVerts[i].nextIdx) {
        KiKoVertex& vertex = patternVerts[i];
        if (vertex.pointType == runEnd || vertex.pointType == last) {
            isKept = false;
        } else if (vertex.isKey()) {
            // The middle of its first edge that has a length: the key itself may lie on the mask.
            const KiKoVertex* next = &patternVerts[vertex.nextIdx];
            while (!next->isKey() && MyMath::pointsEqualPoints(next->point, vertex.point, 3))
                next = &patternVerts[next->nextIdx];
            const MyPoint middle = MyMath::averagePoints(vertex.point, next->point);
            isKept = (!maskVerts.empty() && MyMath::pointInPolygon(maskSource, middle)) == keepIn;
        }
        vertex.insideFlag = isKept;
    }
}

std::vector<int> KiKoPolys::ring(int start) const {
    if (maskVerts.empty()) return {};
    std::vector<int> indexes{start};
    while (maskVerts[indexes.back()].nextIdx != start)
        indexes.push_back(maskVerts[indexes.back()].nextIdx);
    return indexes;
}

void KiKoPolys::linkMaskHits() {
    maskHits.clear();
    hitDistances.clear();
    maskLength = 0;
    for (const int index : ring()) {
        KiKoVertex& vertex = maskVerts[index];
        if (vertex.intersect) {
            vertex.intersectLink = static_cast<int>(maskHits.size());
            maskHits.push_back(index);
            hitDistances.push_back(maskLength);
        }
        maskLength += MyMath::distancePoints(vertex.point, maskVerts[vertex.nextIdx].point);
    }
    for (std::size_t i = 0; i < maskHits.size(); ++i) {
        const std::size_t next = (i + 1) % maskHits.size();
        maskVerts[maskHits[i]].nextDistance = maskVerts[maskHits[next]].prevDistance =
            static_cast<float>(hitDistances[next] - hitDistances[i] + (next == 0 ? maskLength : 0));
    }
}

float KiKoPolys::getMaskDistance(int fromIdx, int toIdx) const {
    if (!patternVerts[fromIdx].intersect || !patternVerts[toIdx].intersect) return noMinimum;
    const int from = maskVerts[patternVerts[fromIdx].neighbor].intersectLink;
    const int to = maskVerts[patternVerts[toIdx].neighbor].intersectLink;
    const double forwards = hitDistances[to] - hitDistances[from] + (to < from ? maskLength : 0);
    const double backwards = maskLength - forwards;
    return static_cast<float>(forwards < backwards ? forwards : -backwards);
}

void KiKoPolys::plotTrackedSegs(platform::Picture& picture) const {
    picture.cls();
    for (const int index : ring()) {
        const MyPoint from = maskVerts[index].point;
        const MyPoint to = maskVerts[maskVerts[index].nextIdx].point;
        picture.drawLine(from.x, from.y, to.x, to.y, plotColours::guide);
    }
}

void KiKoPolys::showLinkedVary() const {
    using numbers::toText;
    std::string text;
    const auto addTitle = [&text](const std::string& title) {
        const std::string rule(51, '=');
        text += rule + "\r\n" + title + "\r\n" + rule + "\r\n";
    };
    const auto addVertex = [&text](const Vertices& list, int index) {
        text += toText(index) + "\r\n" + list[index].toString() + "\r\n\r\n\r\n";
    };
    addTitle("Pattern    " + toText(patternBaseLast) + ", " + toText(std::ssize(patternVerts) - 1));
    for (int i = patternVerts.empty() ? none : 0; i != none; i = patternVerts[i].nextIdx)
        addVertex(patternVerts, i);
    text += "\r\n";
    addTitle("Mask    " + toText(maskBaseLast) + ", " + toText(std::ssize(maskVerts) - 1));
    for (const int index : ring())
        addVertex(maskVerts, index);
    addTitle("Mask Links");
    for (const int index : maskHits)
        text += toText(index) + "\r\n";
    Utils::showQuickText(text);
}
