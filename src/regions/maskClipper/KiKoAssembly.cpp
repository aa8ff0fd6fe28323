// Puts the pieces that the mask clipper keeps into one path.
#include "geometry/points/mathBasics.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/maskClipper/KiKoPolys.h"
#include "ui/pictureDrawing.h"

class KiKoPolys::Assembly {
  public:
    Assembly(const KiKoPolys& clipper, Travel how, platform::Picture* shownOn)
        : polys(clipper),
          pattern(clipper.patternVerts),
          mask(clipper.maskVerts),
          travel(how),
          picture(shownOn),
          isOutlineDue(how == Travel::alongMaskAndOutline && !mask.empty()) {}

    std::vector<singleSegment> run() && {
        std::vector<Piece> pieces = listPieces();
        int stop = 0;
        for (bool isFirst = true; !pieces.empty(); isFirst = false) {
            const auto next = nearestPiece(pieces, stop);
            if (!isFirst && travel != Travel::jumps) followMask(stop, next->start);
            sewOutlineOnce(next->start);
            for (int i = next->start; i != next->end; i = pattern[i].nextIdx)
                addSegment(pattern[i].point, pattern[pattern[i].nextIdx].point);
            stop = next->end;
            sewOutlineOnce(stop);
            pieces.erase(next);
        }
        if (isOutlineDue) addMaskOutline(nearestOnMask(pattern[stop].point));
        return std::move(segments);
    }

  private:
    /// From one key of the pattern to the next.
    struct Piece {
        int start, end;
    };

    std::vector<Piece> listPieces() const {
        std::vector<Piece> pieces;
        int start = 0;
        for (int i = pattern[0].nextIdx; i != KiKoVertex::none; i = pattern[i].nextIdx) {
            if (!pattern[i].isKey()) continue;
            if (pattern[start].insideFlag) pieces.push_back({start, i});
            start = i;
        }
        return pieces;
    }

    std::vector<Piece>::iterator nearestPiece(std::vector<Piece>& pieces, int from) const {
        const bool keepsLastBack =
            pieces.size() > 1 && pattern[pieces.back().end].pointType == KiKoVertex::last;
        return std::ranges::min_element(
            pieces.begin(), pieces.end() - (keepsLastBack ? 1 : 0), {}, [&](Piece piece) {
                if (pattern[from].intersect && pattern[piece.start].intersect)
                    return std::abs(double{polys.getMaskDistance(from, piece.start)});
                return MyMath::distancePoints(pattern[from].point, pattern[piece.start].point);
            });
    }

    int nearestOnMask(MyPoint place) const {
        return std::ranges::min(polys.ring(), {},
                                [&](int i) { return MyMath::distancePoints(place, mask[i].point); });
    }

    void followMask(int from, int to) {
        const float distance = polys.getMaskDistance(from, to);
        if (distance == noMinimum) return;
        for (int i = pattern[from].neighbor; i != pattern[to].neighbor;) {
            const int next = distance < 0 ? mask[i].priorIdx : mask[i].nextIdx;
            addMaskSegment(std::exchange(i, next), next);
        }
    }

    void sewOutlineOnce(int at) {
        if (isOutlineDue && pattern[at].intersect) addMaskOutline(pattern[at].neighbor);
    }

    void addMaskOutline(int start) {
        isOutlineDue = false;
        for (const int i : polys.ring(start))
            addMaskSegment(i, mask[i].nextIdx);
    }

    void addMaskSegment(int from, int to) {
        addSegment(mask[from].point, mask[to].point);
        if (picture) Utils::drawSegment(*picture, mask[from].point, mask[to].point, plotColours::red, 2);
    }

    void addSegment(MyPoint from, MyPoint to) {
        if (from != to) segments.emplace_back().setWithPoints(from, to);
    }

    const KiKoPolys& polys;
    const Vertices &pattern, &mask;
    const Travel travel;
    platform::Picture* const picture;
    bool isOutlineDue;
    std::vector<singleSegment> segments;
};

std::vector<singleSegment> KiKoPolys::assembleDataNew(Travel travel, platform::Picture* picture) {
    if (patternVerts.empty()) return {};
    return Assembly(*this, travel, picture).run();
}
