#include "geometry/curves/MySmoothing.h"

#include "core/records/listHelpers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>

namespace {

MyPoint placeToward(MyPoint from, MyPoint target, double distance) {
    return MyMath::getNewSegmentByLength(from, target, MyMath::toSingle(distance));
}

// On the line from an anchor to `ahead`, before or behind the anchor: wherever the neighbour is nearer.
MyPoint handleBeside(MyPoint anchor, MyPoint ahead, MyPoint neighbour, float fraction) {
    const double length = fraction * MyMath::distancePoints(anchor, neighbour);
    const MyPoint before = placeToward(anchor, ahead, length);
    const MyPoint behind = placeToward(anchor, ahead, -length);
    return MyMath::distancePoints(before, neighbour) < MyMath::distancePoints(behind, neighbour) ? before
                                                                                                 : behind;
}

// The points of the whole chain, and how far along the straight line from its start to its end each lies.
struct Chain {
    std::vector<MyPoint> points;
    std::vector<double> stations;
    std::size_t next = 1;

    // Where the chain next passes a station. After a miss the search begins at its start again.
    bool findSplineCrossing(double station, MyPoint& crossing) {
        for (; next < points.size(); ++next) {
            const double before = stations[next - 1];
            const double after = stations[next];
            if ((before < station) == (after < station)) continue;
            const double fraction = (station - before) / (after - before);
            crossing =
                MyMath::getNewSegmentByPercent(points[next - 1], points[next], MyMath::toSingle(fraction));
            return true;
        }
        next = 1;
        return false;
    }
};

Chain flatten(std::vector<MySpline>& pieces, float step) {
    Chain chain;
    for (MySpline& piece : pieces) {
        const float length = piece.LENGTH();
        piece.makeSplineData(length > step ? step / length : 1);
        const auto& points = piece.getSplineData();
        chain.points.insert(chain.points.end(), points.begin(), points.end());
    }
    const MyPoint start = pieces.front().P1;
    const MyPoint end = pieces.back().P2;
    const double length = MyMath::distancePoints(start, end);
    const double alongX = length == 0 ? 0 : (double{end.x} - start.x) / length;
    const double alongY = length == 0 ? 0 : (double{end.y} - start.y) / length;
    for (const MyPoint point : chain.points)
        chain.stations.push_back((double{point.x} - start.x) * alongX + (double{point.y} - start.y) * alongY);
    return chain;
}

}  // namespace

void MySmoothing::init(std::string_view idxList) {
    anchors.clear();
    pieces.clear();
    Utils::parseIntegerList(idxList, anchors);
}

void MySmoothing::makeSplineHandles(std::span<const MyPoint> path, float handleFraction) {
    pieces.clear();
    const auto isOnPath = [&](int i) { return i >= 0 && static_cast<std::size_t>(i) < path.size(); };
    if (anchors.size() < 2 || !std::ranges::all_of(anchors, isOnPath)) return;

    pieces.resize(anchors.size() - 1);
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const MyPoint start = path[anchors[i]];
        const MyPoint end = path[anchors[i + 1]];
        pieces[i].setPoints(start, start, end, end);
    }
    // Through an inner anchor the chain runs as its two neighbours lie to each other.
    for (std::size_t i = 1; i < pieces.size(); ++i) {
        MySpline& in = pieces[i - 1];
        MySpline& out = pieces[i];
        const MyPoint ahead = MyMath::makeParallelLine(in.P1, out.P2, out.P1);
        in.H2 = handleBeside(out.P1, ahead, in.P1, handleFraction);
        out.H1 = handleBeside(out.P1, ahead, out.P2, handleFraction);
    }
    // The chain leaves and reaches its ends straight from and to the next handle.
    MySpline& first = pieces.front();
    MySpline& last = pieces.back();
    first.H1 = placeToward(first.P1, first.H2, handleFraction * double{first.LENGTH()});
    last.H2 = placeToward(last.P2, last.H1, handleFraction * double{last.LENGTH()});
}

void MySmoothing::makeSmoothingSpline(std::span<MyPoint> path, float startOffset, float splitLength) {
    if (pieces.empty() || !(splitLength > 0)) return;
    Chain chain = flatten(pieces, 0.4F * splitLength);
    const int first = anchors.front();
    const int end = static_cast<int>(path.size());
    const int last = anchors.back() == 0 ? end - 1 : std::min(anchors.back(), end - 1);
    for (int i = first; i <= last; ++i) {
        // People fix a handful of points.
        if (std::ranges::find(anchors, i) != anchors.end()) continue;
        chain.findSplineCrossing(startOffset + double{splitLength} * (i - 1 - first), path[i]);
    }
}
