/*
 * Draws the quilt held in memory as a small square picture, and measures the text of a stored
 * project against the present safe area. For the second it takes the zone size from the project's
 * header and the widest pattern and highest row from its blocks, and hands these sizes to
 * evaluateForFit.
 */
#include "zones/holder/zoneProjects.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "pattern/files/Thumbs.h"
#include "platform/picture.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/holder/rowText.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/zoneQuilt.h"

using xmiUtils::viewTag;

bool Thumbs::makeZoneThumbnail(const std::string& path) {
    const DesignBox& design = zoneQuilt::shared().getDims();
    // The square is a tenth larger than the longer side, and 0.01 keeps it above zero for an empty
    // design. A design of 100 by 60 inches gets a side of 110, starting 5.5 inches to its left and
    // above it.
    const double side = 1.1 * std::max({design.wid(), design.hgt(), 0.01F});
    // 84 pixels on every screen, like all thumbnails.
    const double twips = 1260 / platform::pixelRatio();
    platform::Picture picture(twips, twips);
    picture.setScale({design.lft - 0.05 * side, design.top - 0.05 * side, side, side});
    QuiltInterfaceHolder::shared().plotAll(picture, 0);
    return saveThumbnail(path, picture.image());
}

std::string ZonePlacementTests::evaluateZoneFileForFit(std::string_view zFile, int startRow) {
    // This is rare enough to let a developer's changes to the rules count at once.
    init();
    const auto header = rowText::header(zFile);
    // The header gives a zone as a fraction of the safe area of its time. A width of 0.5 in an
    // area of 20 inches is 10 inches, which is 0.4 of a present 25.
    const auto fraction = [&](const char* zoneSize, const char* safeAreaSize, float now) {
        const float inches =
            numbers::toFloat(viewTag(header, zoneSize)) * numbers::toFloat(viewTag(header, safeAreaSize));
        return now > 0 ? inches / now : 0;
    };
    Sizes sizes =
        Sizes::current(DesignBox::read(viewTag(header, "FABDIMS")).value_or(DesignBox{}).wid(), penUp, penUp);
    sizes.zpW = fraction("ZONEWIDTH", "SAFEAREAWIDTH", sizes.safW);
    sizes.zpH = fraction("ZONEHEIGHT", "SAFEAREAHEIGHT", sizes.safH);

    const auto blocks = rowText::blocks(zFile);
    const auto envelopes = rowText::envelopes(header, blocks.size());
    for (auto row = static_cast<std::size_t>(std::max(startRow, 0)); row < blocks.size(); ++row) {
        const int dupIdx = rowText::readIndex(viewTag(blocks[row], "DUPIDX")).value_or(-1);
        // A duplicate's block has no boxes, so those of its source are measured. min keeps the
        // index within the blocks: one that points past this row falls back to the row itself.
        const auto source = blocks[dupIdx < 0 ? row : std::min(static_cast<std::size_t>(dupIdx), row)];
        for (const DesignBox& box : rowText::patternBoxes(source).value_or(std::vector<DesignBox>{})) {
            if (!box.isEmpty()) sizes.patW = std::max(sizes.patW, box.wid());
        }
        const auto dims = envelopes.empty() ? DesignBox::read(viewTag(source, "ROWDIMS")) : envelopes[row];
        if (dims && !dims->isEmpty()) sizes.patH = std::max(sizes.patH, numbers::roundTo(dims->hgt(), 3));
    }
    return evaluateForFit(sizes, "ZFSUITE", false);
}
