/*
 * Draws closed outlines and centred text, with letter distances taken from the measured text size
 * so that they follow the picture's font.
 */
#include "placement/shaped/guides.h"

#include "geometry/points/mathBasics.h"
#include "platform/picture.h"

namespace guides {

void drawOutline(platform::Picture& picture, std::span<const MyPoint> corners, int colour) {
    for (std::size_t i = 0; i < corners.size(); ++i) {
        // The index wraps round: of four corners, number 3 is joined to number 0. An empty list
        // never gets here.
        const MyPoint next = corners[(i + 1) % corners.size()];
        picture.drawLine(corners[i].x, corners[i].y, next.x, next.y, colour);
    }
}

void printCentred(platform::Picture& picture, std::string_view text, MyPoint centre) {
    const QSizeF size = picture.textSize(text);
    const MyPoint corner = MyMath::toPoint(centre.x - size.width() / 2, centre.y - size.height() / 2);
    picture.drawText(corner.x, corner.y, text);
}

void printLetter(platform::Picture& picture, char letter, MyPoint corner, Compass side, double distance) {
    // With "WW" 40 wide and a distance of 0.35, the letter's centre lies 14 from the corner in x
    // and 14 in y.
    const double offset = distance * picture.textSize("WW").width();
    const bool isWest = side == Compass::northWest || side == Compass::southWest;
    const bool isNorth = side == Compass::northWest || side == Compass::northEast;
    printCentred(
        picture, {&letter, 1},
        MyMath::toPoint(corner.x + (isWest ? -offset : offset), corner.y + (isNorth ? -offset : offset)));
}

}  // namespace guides
