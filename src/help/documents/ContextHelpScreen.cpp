/*
 * Reads and writes a help page as tagged text, and works out where its picture and two texts
 * stand. The picture's frame is stored as texts holding fractions of the page's width; frame and
 * setFrame convert between these and twips, and the moving, sizing and layout code works in twips.
 * The reference dimensions must therefore be set before any of that: with a width of zero,
 * setFrame changes nothing.
 */
#include "help/documents/ContextHelpScreen.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/documents/helpPictures.h"
#include "ui/twips.h"

#include <algorithm>

namespace {

using Page = ContextHelpScreen;

/// In the order of the file. The one without a field tells the scale of the screen that wrote it.
constexpr std::pair<std::string_view, std::string Page::*> fields[] = {
    {"TITLE", &Page::title},
    {"TEXT1", &Page::Text1},
    {"TEXT2", &Page::text2},
    {"IMAGE", &Page::pic},
    {"PREV", &Page::prev},
    {"NEXT", &Page::nxt},
    {"LINK", &Page::link},
    {"URL", &Page::url},
    {"IHEIGHT", &Page::imageHeight},
    {"IWIDTH", &Page::imageWidth},
    {"FHEIGHT", &Page::iFrameHeight},
    {"FWIDTH", &Page::iFrameWidth},
    {"ANCHOR", &Page::iFrameAnchor},
    {"LEFT", &Page::iFrameLeft},
    {"TOP", &Page::iFrametop},
    {"STRETCH", &Page::stretchImage},
    {"TWIPSPERPIXEL", nullptr},
    {"JUSTIFY", &Page::justify},
    {"FONTSIZE", &Page::fontSize},
    {"TEXT1COLOR", &Page::text1Color},
    {"TEXT2COLOR", &Page::text2Color},
};

// Less room than this is no place for a text, in twips.
constexpr double leastWidth = 43, leastHeight = 25.5;

// On a page 1000 wide, a frame 300 wide at 900 moves to 700, and one at -50 moves to 0. A frame
// larger than the page ends flush right and bottom, with a negative left or top.
QRectF keptInside(QRectF frame, QSizeF page) {
    frame.moveLeft(std::min(std::max(frame.left(), 0.0), page.width() - frame.width()));
    frame.moveTop(std::min(std::max(frame.top(), 0.0), page.height() - frame.height()));
    return frame;
}

QRectF band(double top, double bottom, QSizeF page) {
    return {0, top, page.width(), bottom - top};
}

// Splits the page in two bands at the picture's edge, so that the larger free room holds no
// picture. On a page 1000 high, a picture from 600 to 800 leaves more room above: the first text
// gets 0 to 600, the second 600 to 1000. From 300 to 500, the border is 500 instead.
Page::Layout aroundFloating(const QRectF& frame, QSizeF page) {
    const double above = frame.top(), below = page.height() - frame.bottom();
    // With less than a tenth of the height free on both sides, the first text gets the whole page,
    // picture included, and the second none.
    if (std::max(above, below) < 0.1 * page.height()) return {frame, band(0, page.height(), page), {}};
    const bool endsAbove = above >= leastHeight && (below < leastHeight || above > below);
    const double border = endsAbove ? frame.top() : frame.bottom();
    return {frame, band(0, border, page), band(border, page.height(), page)};
}

Page::Layout atFixedPlace(QRectF frame, std::string_view code, QSizeF page) {
    // The position of each letter, 0 to 2, counts halves of the spare room: "RB" takes all of it
    // both ways, "MM" half. An unknown letter gives npos, and the picture then stands without
    // texts. The code must have two characters, which layout checks.
    const auto column = std::string_view("LMR").find(code[0]), row = std::string_view("TMB").find(code[1]);
    if (column > 2 || row > 2) return {frame, {}, {}};
    frame.moveTo((page.width() - frame.width()) * static_cast<double>(column) / 2,
                 (page.height() - frame.height()) * static_cast<double>(row) / 2);
    const QRectF above = band(0, frame.top(), page), below = band(frame.bottom(), page.height(), page);
    // The room next to the picture in its own row. In the middle column it has no width, so
    // ifRoomy drops it.
    const QRectF beside(column == 0 ? frame.width() : 0, frame.top(),
                        column == 1 ? 0 : page.width() - frame.width(), frame.height());
    const auto ifRoomy = [&](const QRectF& place) {
        return std::min(place.width(), place.height()) < 0.1 * page.height() ? QRectF() : place;
    };
    // A picture at the top has its first text beside it and the second below; at the bottom, the
    // first above and the second beside. In the middle row the texts go above and below.
    return {frame, ifRoomy(row == 0 ? beside : above), ifRoomy(row == 2 ? beside : below)};
}

Page::Layout atTheTop(const QRectF& frame, std::string_view anchor, QSizeF page) {
    const double margin = 0.01 * page.width();
    QRectF first;
    // With a page 1000 wide and a frame of 300 at the left, the margin is 10, so the text starts
    // at 310 and is 690 wide.
    if (anchor == "L")
        first = {frame.width() + margin, 0, page.width() - frame.right() - margin, frame.height()};
    if (anchor == "C") first = band(0, frame.height(), page);
    if (anchor == "R") first = {0, 0, page.width() - frame.width() - margin, frame.height()};
    const QRectF second = band(frame.bottom(), page.height(), page);
    return {frame, first.width() < leastWidth ? QRectF() : first,
            second.height() < leastHeight ? QRectF() : second};
}

}  // namespace

// Overwrites every stored field: a tag that is absent or empty yields the default, not the former
// value.
void ContextHelpScreen::toObject(std::string_view text) {
    const Page defaults;
    for (const auto& [tag, field] : fields) {
        if (!field) continue;
        this->*field = xmiUtils::viewTag(text, tag);
        // The second colour falls back to the first one, which has been read by then because
        // TEXT1COLOR stands earlier in the table.
        if ((this->*field).empty()) this->*field = field == &Page::text2Color ? text1Color : defaults.*field;
    }
}

std::string ContextHelpScreen::toString() const {
    std::vector<std::string> lines;
    for (const auto& [tag, field] : fields)
        lines.push_back("  " + xmiUtils::makeTag(field ? this->*field : numbers::toText(twipsPerPixel), tag));
    return text::join(lines, text::lineEnd);
}

// Justification, font size, colours and reference dimensions stay as they were.
void ContextHelpScreen::setNew(std::string_view newTitle) {
    title = newTitle;
    Text1 = text2 = pic = prev = nxt = link = url = iFrameAnchor = "";
    imageHeight = imageWidth = iFrameHeight = iFrameWidth = iFrameLeft = iFrametop = "0";
    stretchImage = "TRUE";
}

void ContextHelpScreen::setReferenceDims(float width, float height) {
    referenceWidth = width;
    referenceHeight = height;
}

std::string ContextHelpScreen::pictureIn(std::string_view folder) const {
    if (pic.empty()) return {};
    const std::string name = helpFolders::lastPart(pic);
    // The name as written is tried first, then the one from makeJPEG; the first that exists wins.
    for (const std::string& tried : {name, ContextHelpManager::makeJPEG(name)})
        if (std::string path = helpFolders::fileIn(folder, tried); fileManager::fileExists(path)) return path;
    return {};
}

// Top and height are scaled by the width too, so the picture keeps its proportions whatever the
// page's height. At a width of 12000 twips, "0.25" means 3000.
QRectF ContextHelpScreen::frame() const {
    // A document may hold any number.
    const auto twips = [this](const std::string& fraction) {
        return std::clamp(numbers::toDouble(fraction), -100.0, 100.0) * referenceWidth;
    };
    return {twips(iFrameLeft), twips(iFrametop), twips(iFrameWidth), twips(iFrameHeight)};
}

void ContextHelpScreen::setFrame(const QRectF& twips) {
    // Dividing by an unset width would store useless numbers, so the old frame is kept.
    if (referenceWidth <= 0) return;
    const auto fraction = [this](double length) {
        return numbers::toText(static_cast<float>(length / referenceWidth));
    };
    iFrameLeft = fraction(twips.left());
    iFrametop = fraction(twips.top());
    iFrameWidth = fraction(twips.width());
    iFrameHeight = fraction(twips.height());
}

void ContextHelpScreen::initImage(std::string_view imageFile) {
    ImageAttributes attributes;
    pic = fileManager::fileExists(imageFile) ? helpFolders::lastPart(imageFile) : std::string();
    // A bare extension is no file name and counts as no picture.
    if (pic == ".bmp" || pic == ".jpg") pic.clear();
    if (pic.empty()) return;
    attributes.ReadImageInfo(imageFile);
    imageWidth = numbers::toText(attributes.width);
    imageHeight = numbers::toText(attributes.height);
    // The size is known in pixels and setFrame wants twips. The frame must be set before
    // moveImage, which reads its width to find the right-hand place.
    setFrame({{}, QSizeF(attributes.width, attributes.height) * twipsPerPixel});
    moveImage("MOVETOPRIGHT");
}

// The offsets matter for "FLOAT" alone. The other commands go to the top edge: with a page of
// 12000 and a frame of 4000, the left is 0, 4000 or 8000. An unknown command counts as right.
void ContextHelpScreen::moveImage(std::string_view command, float dx, float dy) {
    if (pic.empty()) return;
    QRectF place = frame();
    const double spare = referenceWidth - place.width();
    if (command == "FLOAT") {
        iFrameAnchor = "F";
        place = keptInside(place.translated(dx, dy), {referenceWidth, referenceHeight});
    } else {
        iFrameAnchor = command == "MOVETOPLEFT" ? "L" : command == "MOVECENTER" ? "C" : "R";
        place.moveTo(iFrameAnchor == "L" ? 0 : iFrameAnchor == "C" ? spare / 2 : spare, 0);
    }
    setFrame(place);
}

void ContextHelpScreen::sizeImage(float delta) {
    const double width = numbers::toDouble(imageWidth), height = numbers::toDouble(imageHeight);
    if (width <= 0 || height <= 0) return;
    // A positive delta shrinks, and no further than to nothing. The proportions come from the
    // pixel size: for a picture of 400 by 200, a delta of 100 takes 100 off the width and 50 off
    // the height.
    const double ratio = height / width, growth = std::max<double>(-delta, -frame().width());
    QRectF place = frame();
    QSizeF size = place.size() + QSizeF(growth, growth * ratio);
    if (size.width() > referenceWidth) size = {referenceWidth, referenceWidth * ratio};
    if (size.height() > referenceWidth) size = {referenceWidth / ratio, referenceWidth};
    // Taken before setSize, which holds the top left corner. A dragged picture thus grows around
    // its middle.
    const QPointF centre = place.center();
    place.setSize(size);
    if (iFrameAnchor == "F") place.moveCenter(centre);
    setFrame(place);
    // The new width changes the spare room, so a picture at the top must be placed again.
    // Two-letter places need no move, as layout derives them from the code.
    if (iFrameAnchor == "L") moveImage("MOVETOPLEFT");
    if (iFrameAnchor == "C") moveImage("MOVECENTER");
    if (iFrameAnchor == "R") moveImage("MOVETOPRIGHT");
}

ContextHelpScreen::Layout ContextHelpScreen::layout() const {
    const QSizeF page(referenceWidth, referenceHeight);
    // Without a picture the first text has the whole page.
    if (pic.empty()) return {{}, {{}, page}, {}};
    QRectF place = frame();
    // A tiny or missing size still gives a frame of at least 60 twips each way. This works on a
    // copy, so the stored fractions do not change.
    place.setSize(place.size().expandedTo({60, 60}));
    place = keptInside(place, page);
    if (iFrameAnchor.size() == 2) return atFixedPlace(place, iFrameAnchor, page);
    return iFrameAnchor == "F" ? aroundFloating(place, page) : atTheTop(place, iFrameAnchor, page);
}
