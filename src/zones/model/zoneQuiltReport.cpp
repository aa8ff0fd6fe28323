// The zones for people to look at: drawn, and as text.
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/MyColors.h"
#include "zones/model/zoneQuilt.h"

namespace {

void outline(platform::Picture& picture, const Zone& zone, int width, int lineColour, int numberColour) {
    const DesignBox& box = zone.box;
    picture.drawWidth = width;
    picture.drawBox(box.lft, box.top, box.rgt, box.btm, lineColour);
    picture.drawWidth = 1;

    const std::string number = numbers::toText(zone.zoneNumber);
    const QSizeF size = picture.textSize(number);
    picture.foreColour = numberColour;
    picture.drawText((box.lft + box.rgt - static_cast<float>(size.width())) / 2,
                     (box.top + box.btm - static_cast<float>(size.height())) / 2, number);
}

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
    for (std::size_t corner = 0; corner < zone.cornersToMark.size(); ++corner) {
        if (zone.cornersToMark[corner]) freeCorners += cornerCode(static_cast<ZoneCorner>(corner));
    }
    return zone.box.toTags(indent) + "\r\n\r\n" + zone.patBox.toTags(indent, "PAT") + gap +
           xmiUtils::makeTag(text::join(groups, ","), "PATLIST") + newLine +
           xmiUtils::makeTag(text::join(groups, ":"), "ROWGROUPS") + gap + "Next Marks" + newLine +
           std::string(49, '=') + newLine + text::join(marks, newLine) + gap +
           "Remaining Corner Marks: " + freeCorners;
}

std::string describe(const zoneRow& row) {
    std::string report = row.box.toTags("  ");
    for (int col = 0; const Zone& zone : row.zones)
        report += "\r\n\r\n  " + modDraw::wrapTag(describe(zone), "ZONE" + numbers::toText(col++), {});
    return report;
}

}  // namespace

void zoneQuilt::drawZones(platform::Picture& picture) const {
    constexpr int grey = MyColors::myRGB(180, 180, 180);
    for (const zoneRow& row : zoneRows) {
        for (const Zone& each : row.zones)
            outline(picture, each, 1, grey, grey);
    }
}

void zoneQuilt::drawZone(platform::Picture& picture, ZoneAddress at, bool drawAll) const {
    const Zone& chosen = zone(at);
    const bool exists = chosen.zoneNumber > 0;
    if (exists) shade(picture, chosen.box);
    if (drawAll) drawZones(picture);
    if (exists) outline(picture, chosen, 3, plotColours::green, plotColours::red);
}

std::string zoneQuilt::toString() const {
    std::vector<std::string> blocks;
    blocks.reserve(zoneRows.size());
    for (int index = 0; const zoneRow& row : zoneRows)
        blocks.push_back("\r\n" + modDraw::wrapTag(describe(row), "ZROW" + numbers::toText(index++), {}));
    return text::join(blocks, text::lineEnd);
}
