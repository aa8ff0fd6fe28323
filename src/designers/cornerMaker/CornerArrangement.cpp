/*
 * Scales one pattern to the strip and keeps it as five pieces, each with its flips, its place and
 * its drawn points. selectPattern must succeed first; it and rotate go through preparePattern,
 * which stores the pattern and lays all pieces out anew. flip redraws a piece's points, while
 * press picks the piece that later dragTo calls move without redrawing. For handing over,
 * segmentsOf builds segments from the same state and matches their center to that of the points on
 * screen.
 */
#include "designers/cornerMaker/CornerArrangement.h"

#include "borders/design/borderFile.h"
#include "borders/design/PatternSlot.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/copyrighthandler.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float fixedAngle[] = {-90, -45, 0, -90, 0};

}  // namespace

// The pattern

bool CornerArrangement::selectPattern(const std::string& path) {
    const bool isNative = borders::isNativePattern(path);
    const std::string native = isNative ? path : Defines::getTmpPatternFile();
    if (path.empty() || (!isNative && !borders::importAsNative(path, native))) return false;
    OlvendPattern pattern;
    const int status = pattern.readKPFfile(native, false);
    const std::string notice = copyrighthandler::getPatternHeader(native);
    if (!isNative) fileManager::deleteFile(native);
    if (!Utils::checkPatternReadResult(status) || !preparePattern(std::move(pattern), 0)) return false;
    copyrighthandler::state.currentCopyright = notice;
    return true;
}

void CornerArrangement::rotate(float degrees) {
    // preparePattern wants the whole turn, not the step: at 45, another 45 passes 90, and 0 passes
    // 0.
    if (rotAngle) preparePattern(cornerPattern, degrees == 0 ? 0 : *rotAngle + degrees);
}

// The pattern comes by value, so a refused one leaves cornerPattern, the angle and the pieces
// untouched.
bool CornerArrangement::preparePattern(OlvendPattern pattern, float degrees) {
    pattern.setupTransform(0, 0, 0, 0, 1, 1, degrees);
    pattern.transformPrimsInternal();
    const auto [width, depth] = pattern.getNormalizedExtents().getSides();
    if (!(std::min(width, depth) >= 0.001F)) {
        TsUtilities::tsMessageBox(
            "",
            "The patterns must have width and depth.\r\n(Horizontal or vertical lines only are not allowed.",
            "OK");
        return false;
    }
    cornerPattern = std::move(pattern);
    rotAngle = degrees;
    // The turned depth fills the strip, and picSize is the scaled diagonal: a pattern 300 by 100
    // gets scale 4 and picSize about 1265. The pieces below are placed and drawn with these, so
    // they must be set first.
    patScale = stripWidth / depth;
    picSize = std::hypot(width, depth) * patScale;

    constexpr float midStrip = -stripWidth / 2;
    const MyPoint middles[] = {
        {midStrip, picSize / 2}, {midStrip, midStrip}, {picSize / 2, midStrip}, {0, picSize}, {picSize, 0}};
    for (const Piece piece : {side, elbow, top, sideGhost, topGhost}) {
        pieces[piece] = {.middle = middles[piece], .points = {}};
        drawPiece(piece);
    }
    return true;
}

// The pieces

void CornerArrangement::drawPiece(Piece piece) {
    const MyPoint scale = pieces[piece].signs.scaled(patScale, patScale);
    pieces[piece].points = cornerPattern.transformPoints(0, 0, scale.x, scale.y, fixedAngle[piece]);
}

MyPoint CornerArrangement::middle(Piece piece) const {
    if (piece != sideGhost && piece != topGhost) return pieces[piece].middle;
    return MyMath::addPoints(pieces[piece == sideGhost ? side : top].middle, pieces[piece].middle);
}

void CornerArrangement::flip(Piece piece, Flip way) {
    if (!patternReady()) return;
    // The side piece lies across the screen's axes.
    const bool isAlongPattern = (way == Flip::horizontal) != (piece == side);
    // The axis was settled while piece was still side, since sideGhost no longer equals it. For
    // the side piece a horizontal flip changes signs.y, for the top piece signs.x.
    if (editsGhosts && piece != elbow) piece = piece == side ? sideGhost : topGhost;
    (isAlongPattern ? pieces[piece].signs.x : pieces[piece].signs.y) *= -1;
    drawPiece(piece);
}

float CornerArrangement::distanceTo(Piece piece, MyPoint place) const {
    const MyPoint about = MyMath::VSub(place, middle(piece));
    const auto& path = points(piece);
    float least = std::numeric_limits<float>::max();
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (isPenUp(path[i - 1]) || isPenUp(path[i])) continue;
        const MyPoint way = MyMath::VSub(path[i], path[i - 1]), to = MyMath::VSub(about, path[i - 1]);
        const float square = way.x * way.x + way.y * way.y;
        // share is where on the segment the nearest point lies, kept between its ends: from 0, 0
        // to 10, 0 with the place at 13, 4 it is 1.3 cut to 1, and the distance is 5.
        const float share =
            square > 0 ? std::clamp((to.x * way.x + to.y * way.y) / square, 0.0F, 1.0F) : 0.0F;
        least = std::min(least, std::hypot(to.x - share * way.x, to.y - share * way.y));
    }
    return least;
}

void CornerArrangement::press(MyPoint place) {
    float reach = stripWidth / 4;
    dragAnchor = place;
    std::optional<Piece> pressed;
    for (const Piece piece : {side, top, elbow}) {
        if (piece == elbow && !hasElbow) continue;
        const Piece seen = !editsGhosts || piece == elbow ? piece : piece == side ? sideGhost : topGhost;
        const float distance = distanceTo(seen, place);
        // reach starts at 100 and shrinks to the best distance so far, so the nearest line wins
        // and a tie stays with the earlier piece.
        if (distance >= reach) continue;
        reach = distance;
        pressed = piece;
    }
    const bool isInCorner = place.x < 0 && place.y < 0;
    // With no line near, the strip decides: -150, -150 takes the elbow, or the side when there is
    // none. Where x and y are both 0 or more nothing is picked, and dragTarget stays.
    if (!pressed && (place.x < 0 || place.y < 0))
        pressed = isInCorner && hasElbow ? elbow : place.x < 0 ? side : top;
    if (pressed) dragTarget = pressed;
}

void CornerArrangement::dragTo(MyPoint place) {
    const MyPoint step = MyMath::VSub(place, std::exchange(dragAnchor, place));
    if (dragTarget == elbow && hasElbow) pieces[elbow].middle = MyMath::addPoints(pieces[elbow].middle, step);
    // Side and top move along their strips alone. Dragging the side leaves the top where it is,
    // but dragging the top from 600 to 620 puts the side at 620 too, wherever it was.
    float& down = pieces[editsGhosts ? sideGhost : side].middle.y;
    if (dragTarget == side) down += step.y;
    // The side piece keeps as far from the corner as the top piece.
    if (dragTarget == top) down = pieces[editsGhosts ? topGhost : top].middle.x += step.x;
}

// Handing over

std::vector<Segment> CornerArrangement::segmentsOf(Piece piece) const {
    if (!patternReady()) return {};
    // On the screen the pattern is turned and then flipped; here it is the other way round.
    const MyPoint signs = pieces[piece].signs;
    // One flip reverses the sense of the turn, two restore it: with rotAngle 45 the top piece gets
    // -45 after one flip and 45 after two.
    auto segments = cornerPattern.transformNormalPrims(0, 0, signs.x * patScale, signs.y * patScale,
                                                       fixedAngle[piece] + signs.x * signs.y * *rotAngle);
    const MyPoint shown =
        MyMath::addPoints(middle(piece), ExtentsTracker::of(points(piece)).getCenterPoint());
    const MyPoint shift = MyMath::VSub(shown, OlvendPattern::getSegmentsCenter(segments));
    OlvendPattern::shiftSegments(segments, shift.x, shift.y);

    const Segment &first = segments.front(), &last = segments.back();
    // The path must run up the side and then to the right. A piece that runs the other way has its
    // order reversed and each segment turned around.
    if (piece == side ? first.Vy1 > last.Vy2 : first.Vx1 <= last.Vx2) return segments;
    std::ranges::reverse(segments);
    for (Segment& segment : segments)
        segment.reverseCopy(Segment(segment));
    return segments;
}

std::vector<Segment> CornerArrangement::makeElbowPattern() const {
    std::vector<Segment> path;
    for (const Piece piece : {side, elbow, top})
        if (piece != elbow || hasElbow) std::ranges::copy(segmentsOf(piece), std::back_inserter(path));
    return path;
}

bool CornerArrangement::handOver(std::span<const Segment> path) const {
    std::string segments;
    for (const Segment& segment : path)
        segments.append(segments.empty() ? "" : ":").append(segment.toStringNew());
    // An empty path gives the first tag without content and no second tag.
    std::string file = xmiUtils::makeTag(segments, 0);
    if (!path.empty())
        file += xmiUtils::makeTag("0.1,0.1," + numbers::toText(middle(top).x + picSize / 2) + ",400", 1);
    return borderFile::write(Defines::getTmpTempFile(), file);
}
