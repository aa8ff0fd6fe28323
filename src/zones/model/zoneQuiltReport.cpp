// The zones for people to look at: drawn, and as text.
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/MyColors.h"
#include "zones/model/zoneQuilt.h"

namespace {

constexpr int grey = MyColors::myRGB(110, 110, 110);

// The width belongs to the picture, not to the call, so it is put back to 1 for whatever is drawn
// next. A width that the caller had set before is not kept.
void outline(platform::Picture& picture, const DesignBox& box, int width, int colour) {
    picture.drawWidth = width;
    picture.drawBox(box.lft, box.top, box.rgt, box.btm, colour);
    picture.drawWidth = 1;
}

/// On a plain ground, as the zone is full of stitches.
void drawNumber(platform::Picture& picture, const Zone& zone, int colour) {
    // The spaces are measured together with the digits, so the white ground reaches a little past
    // the number on both sides.
    const std::string number = ' ' + numbers::toText(zone.zoneNumber) + ' ';
    const QSizeF size = picture.textSize(number);
    const auto width = static_cast<float>(size.width()), height = static_cast<float>(size.height());
    // Centred by the sum of the sides: in a zone from 10 to 30 a text of width 6 starts at (10 +
    // 30 - 6) / 2 = 17 and ends at 23.
    const float left = (zone.box.lft + zone.box.rgt - width) / 2;
    const float top = (zone.box.top + zone.box.btm - height) / 2;
    picture.fillBox(left, top, left + width, top + height, MyColors::white());
    picture.foreColour = colour;
    picture.drawText(left, top, number);
}

// Darkens white slightly and keeps the stitches visible: by the bitwise AND with 250 a white
// channel of 255 becomes 250, while black stays 0. One pixel is enough, as it is drawn over the
// whole box.
void shade(platform::Picture& picture, const DesignBox& box) {
    QImage light(1, 1, QImage::Format_RGB32);
    light.fill(qRgb(250, 250, 250));
    picture.drawImage(light, {box.lft, box.top, box.wid(), box.hgt()}, platform::CopyMode::bitAnd);
}

std::string indexList(const std::vector<int>& indexes) {
    std::vector<std::string> items;
    items.reserve(indexes.size());
    for (const int index : indexes)
        items.push_back(numbers::toText(index));
    return text::join(items, ",");
}

std::string describe(const Zone& zone) {
    const std::string indent(6, ' ');
    const std::string newLine = "\r\n" + indent;
    const std::string gap = "\r\n" + newLine;
    std::vector<std::string> groups, marks;
    std::ranges::transform(zone.patternRows, std::back_inserter(groups), indexList);
    std::ranges::transform(zone.cornerMarks, std::back_inserter(marks), &ZoneMark::toString);
    std::string freeCorners;
    // The position in cornersToMark is the value of the ZoneCorner, so the order of the
    // enumeration and that of the array must stay the same.
    for (std::size_t corner = 0; corner < zone.cornersToMark.size(); ++corner) {
        if (zone.cornersToMark[corner]) freeCorners += cornerCode(static_cast<ZoneCorner>(corner));
    }
    // The same pattern rows appear twice: rows {3, 4} and {5} give "3,4,5" as PATLIST, where the
    // rows are lost, and "3,4:5" as ROWGROUPS, where the colon parts them.
    return zone.box.toTags(indent) + "\r\n\r\n" + zone.patBox.toTags(indent, "PAT") + gap +
           xmiUtils::makeTag(text::join(groups, ","), "PATLIST") + newLine +
           xmiUtils::makeTag(text::join(groups, ":"), "ROWGROUPS") + gap + "Next Marks" + newLine +
           std::string(49, '=') + newLine + text::join(marks, newLine) + gap +
           "Remaining Corner Marks: " + freeCorners;
}

std::string describe(const zoneRow& row) {
    std::string report = row.box.toTags("  ");
    // The tag counts the columns of this row from 0. It is not the zone number, which runs on from
    // row to row.
    for (int col = 0; const Zone& zone : row.zones)
        report += "\r\n\r\n  " + modDraw::wrapTag(describe(zone), "ZONE" + numbers::toText(col++), {});
    return report;
}

}  // namespace

void zoneQuilt::drawZone(platform::Picture& picture, ZoneAddress at, bool drawAll) const {
    const Zone& chosen = zone(at);
    // An address outside the zoning gives an empty zone without a number, and then nothing is
    // highlighted.
    const bool exists = chosen.zoneNumber > 0;
    if (exists) shade(picture, chosen.box);
    for (const zoneRow& row : zoneRows) {
        for (const Zone& each : row.zones)
            if (drawAll) outline(picture, each.box, 2, grey);
    }
    // Drawn last and wider than the grey outlines, which would otherwise cover the edges that the
    // zone shares with its neighbours.
    if (exists) outline(picture, chosen.box, 3, plotColours::green);
}

void zoneQuilt::drawNumbers(platform::Picture& picture, ZoneAddress at, bool drawAll) const {
    const QFont usual = picture.font;
    // The font has to be set before drawNumber is called, because that measures the text with the
    // font the picture has at the time.
    picture.font.setPointSize(18);
    picture.font.setBold(true);
    for (const zoneRow& row : zoneRows) {
        for (const Zone& each : row.zones)
            if (drawAll) drawNumber(picture, each, grey);
    }
    // With drawAll this number is already there in grey. The white ground of the second drawing
    // covers it before the red one is written.
    if (const Zone& chosen = zone(at); chosen.zoneNumber > 0) drawNumber(picture, chosen, plotColours::red);
    picture.font = usual;
}

std::string zoneQuilt::toString() const {
    std::vector<std::string> blocks;
    blocks.reserve(zoneRows.size());
    for (int index = 0; const zoneRow& row : zoneRows)
        blocks.push_back("\r\n" + modDraw::wrapTag(describe(row), "ZROW" + numbers::toText(index++), {}));
    return text::join(blocks, text::lineEnd);
}
