/*
 * Turns the zone corners that meet at a place into a mark. Close marks are merged first, so that
 * one mark knows all its owners; markShapeCode makes their corners into a code of legs, and
 * markPath makes that code into stitches. inwards gives the direction of the legs to the code, the
 * glyph and the letters alike, so a change of its signs alters all three.
 */
#include "sewing/zones/markShapes.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "pattern/activeJob.h"
#include "platform/picture.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

#include <algorithm>

namespace markShapes {

namespace {

constexpr float tieStep = 0.03F;

float tolerance() {
    const std::string file = Defines::installed(R"(supt\auxfiles\zoneMarkerTolerance.txt)");
    const std::string stored = xmiUtils::getTag(fileManager::readTextFile(file), "TOL");
    // When no TOL is found the default is written out; one that is no number stays as it is, and
    // 0.02 is used.
    if (stored.empty()) fileManager::writeTextFile(file, xmiUtils::makeTag(".02", "TOL"));
    return numbers::isNumber(stored) ? numbers::toFloat(stored) : 0.02F;
}

// A letter that is no leg gives the middle itself. markPath relies on this for the "0" in a code.
MyPoint alongLeg(MyPoint middle, char leg, float length) {
    const float dx = leg == 'L' ? -length : leg == 'R' ? length : 0;
    const float dy = leg == 'U' ? -length : leg == 'D' ? length : 0;
    return {middle.x + dx, middle.y + dy};
}

char cornerLetter(ZoneMark::Owner owner, std::string_view nextZoneScreen) {
    // Answered before inwards is asked, which would give TC the signs of a bottom corner.
    if (owner.corner == ZoneCorner::TC) return 'A';
    const bool isTop = inwards(owner.corner).y > 0;
    if (TsUtilities::isBorderZoneJob()) {
        const bool isBottomBorder =
            text::equalIgnoringCase(nextZoneScreen, "Zone Border - Bottom Next.txt") ||
            text::equalIgnoringCase(nextZoneScreen, "Zone Border - Bottom Right.txt");
        return isTop == isBottomBorder ? 'A' : 'C';
    }
    const bool startsAtTheRight = zoneQuilt::shared().getZoneNumRow(owner.zoneNumber) % 2 == 1 &&
                                  ZoneSettings::startPosition() != "FROMLEFT";
    // The side where the row starts gets A and C. In an odd row that starts at the right, TR is A,
    // TL is B, BR is C and BL is D.
    const bool isOnFirstSide = (inwards(owner.corner).x > 0) != startsAtTheRight;
    if (isTop) return isOnFirstSide ? 'A' : 'B';
    return isOnFirstSide ? 'C' : 'D';
}

}  // namespace

std::vector<ZoneMark> mergeCloseMarks(const std::vector<ZoneMark>& marks) {
    const float limit = tolerance();
    std::vector<ZoneMark> merged;
    for (const ZoneMark& mark : marks) {
        // Distances are taken to the first mark of a group, which never moves. With a limit of
        // 0.02, marks at 0, 0.015 and 0.03 become two: the second joins the first, the third
        // stands alone. Rounding comes before the test, so 0.0196 counts as 0.02 and is not
        // merged.
        const auto near = std::ranges::find_if(merged, [&](const ZoneMark& earlier) {
            return static_cast<float>(
                       numbers::roundTo(MyMath::distancePoints(earlier.point, mark.point), 3)) < limit;
        });
        if (near == merged.end()) {
            merged.push_back(mark);
        } else {
            near->owners.insert(near->owners.end(), mark.owners.begin(), mark.owners.end());
        }
    }
    return merged;
}

std::string_view markShapeCode(const ZoneMark& mark) {
    enum { bottomLeft = 1, bottomRight = 2, topRight = 4, topLeft = 8 };
    int corners = 0;
    for (const ZoneMark::Owner& owner : mark.owners) {
        const MyPoint way = inwards(owner.corner);
        // Each corner has its own bit, so two owners with the same corner change nothing. TL and
        // TR give 8 + 4, hence "L0D0R".
        corners |= way.y > 0 ? (way.x > 0 ? topLeft : topRight) : (way.x > 0 ? bottomLeft : bottomRight);
    }
    switch (corners) {
        case 0:
            return "";
        case bottomLeft:
            return "U0R";
        case bottomRight:
            return "L0U";
        case bottomRight | bottomLeft:
            return "L0U0R";
        case topRight:
            return "L0D";
        case topRight | bottomRight:
            return "L0U0D";
        case topLeft:
            return "D0R";
        case topLeft | bottomLeft:
            return "U0R0D";
        case topLeft | topRight:
            return "L0D0R";
        // Three or four corners, or two that lie diagonally, need all four legs.
        default:
            return "L0U0R0D";
    }
}

Path markPath(std::string_view code, MyPoint middle) {
    // front and back below need at least one letter.
    if (code.empty()) return {{}, middle, middle};
    Path path{{},
              alongLeg(middle, code.front(), legLength - tieStep),
              alongLeg(middle, code.back(), legLength - tieStep)};
    const auto stitch = [&](char leg, float tieSteps) {
        path.stitches.push_back(alongLeg(middle, leg, legLength + tieSteps * tieStep));
    };
    // The path starts at the tip and ties inwards, but ends by overshooting and coming back. For
    // "L0U" around (10, 10) x goes 9.5, 9.53, 9.56, then comes the middle, then y goes 9.44, 9.47,
    // 9.5.
    for (const float steps : {0.0F, -1.0F, -2.0F})
        stitch(code.front(), steps);
    // Front and back are the same leg here, which would otherwise be sewn twice.
    if (code.size() == 1) return path;
    for (const char leg : code.substr(1, code.size() - 2))
        stitch(leg, 0);
    for (const float steps : {2.0F, 1.0F, 0.0F})
        stitch(code.back(), steps);
    return path;
}

MyPoint inwards(ZoneCorner corner) {
    const bool isRight = corner == ZoneCorner::TR || corner == ZoneCorner::BR;
    const bool isTop = corner == ZoneCorner::TL || corner == ZoneCorner::TR;
    return {isRight ? -1.0F : 1.0F, isTop ? 1.0F : -1.0F};
}

void drawCornerGlyph(platform::Picture& picture, ZoneCorner corner, MyPoint at, int colour, int width) {
    const MyPoint way = inwards(corner);
    // The picture belongs to the caller, so its line width is put back at the end.
    const int widthBefore = std::exchange(picture.drawWidth, width);
    picture.drawLine(at.x + way.x * legLength, at.y, at.x, at.y, colour);
    picture.drawLine(at.x, at.y, at.x, at.y + way.y * legLength, colour);
    picture.drawWidth = widthBefore;
}

std::string cornerLabel(ZoneMark::Owner owner, std::string_view nextZoneScreen) {
    return numbers::toText(owner.zoneNumber) + cornerLetter(owner, nextZoneScreen);
}

}  // namespace markShapes
