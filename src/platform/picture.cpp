/*
 * Draws lines, shapes, texts and images into one RGB32 image and keeps track of which part of it
 * differs from a kept image below. Coordinates go from user units through a pixel map to functions
 * that write the pixels and report the bounds they covered. touch() clips these bounds, adds them
 * to `drawn` and hands them to change(), which gathers them for the view until takeChanged(). The
 * layers rest on one rule: outside `drawn` the drawing equals the kept picture, or the back colour
 * when there is none. New drawing code must therefore report what it wrote to touch(), or cls()
 * and keep() will miss it.
 */
#include "platform/picture.h"

#include "platform/encoding.h"
#include "platform/files.h"
#include "platform/raster/copies.h"
#include "platform/raster/floodFill.h"
#include "platform/raster/lines.h"
#include "platform/raster/pixelMap.h"
#include "platform/raster/shapes.h"
#include "platform/raster/smooth.h"

#include <QBuffer>
#include <QFontMetrics>
#include <QGuiApplication>
#include <QPainter>

#include <cmath>
#include <numbers>
#include <vector>

namespace platform {

namespace {

constexpr int twipsPerPixel = 15;
constexpr int largestSide = 32767;
constexpr int widestLine = 256;
// 2^28 is far outside every picture, yet leaves room in an int for sums such as the ascent that
// drawText() adds.
constexpr double farAway = 1 << 28;

// 1500 twips at a ratio of 1.25 give 1500 * 1.25 / 15 = 125 pixels. Zero, negative sizes and NaN
// all fail the comparison and give 0.
int pixelsFor(double twips) {
    const double pixels = twips * pixelRatio() / twipsPerPixel;
    return pixels > 0 ? raster::nearest(std::min(pixels, 1.0 * largestSide)) : 0;
}

QImage blank(QSize size, int colour) {
    QImage image(size, QImage::Format_RGB32);
    image.fill(raster::pixelOf(colour));
    return image;
}

// Content larger than the new size is cut off at the right and bottom. The null check is there
// because a size of 0 gives a null image, on which nothing can be painted.
QImage placed(const QImage& content, QSize size, int background) {
    QImage image = blank(size, background);
    if (!image.isNull()) QPainter(&image).drawImage(QPoint(), content);
    return image;
}

// Both corners belong to the area: left 3 and right 5 make a rectangle 3 pixels wide.
QRect rectOf(const raster::Bounds& pixels) {
    return {QPoint(pixels.left, pixels.top), QPoint(pixels.right, pixels.bottom)};
}

}  // namespace

double pixelRatio() {
    return qGuiApp ? qGuiApp->devicePixelRatio() : 1;
}

Picture::Picture(double width, double height) {
    constexpr double readablePoints = 14;
    font.setPointSizeF(readablePoints);
    setSize(width, height);
}

// Size and scale

void Picture::setSize(double width, double height) {
    // Sizes are compared in pixels, so a change in twips too small to alter them does nothing.
    const QSize size(pixelsFor(width), pixelsFor(height));
    if (size == drawing.size()) return;
    drawing = placed(drawing, size, background);
    // Both layers must have the same size, because restore() and removePicture() read them at the
    // same coordinates.
    if (!kept.isNull()) kept = placed(kept, size, background);
    // restore() writes without checking bounds, so nothing outside the new size may stay in
    // `drawn`.
    drawn &= drawing.rect();
    if (view) view->pictureResized();
    rescale();
}

// Worked out from whole pixels, so it can differ from what setSize() was given: 100 twips at a
// ratio of 1 become 7 pixels, and those are 105 twips.
double Picture::width() const {
    return drawing.width() * twipsPerPixel / pixelRatio();
}

double Picture::height() const {
    return drawing.height() * twipsPerPixel / pixelRatio();
}

// A scale in twips or pixels follows the size of the drawing. A chosen one keeps its numbers, and
// each unit then covers more or fewer pixels.
void Picture::rescale() {
    if (units == Units::twips) userScale = {0, 0, width(), height()};
    if (units == Units::pixels) userScale = {0, 0, 1.0 * drawing.width(), 1.0 * drawing.height()};
    // What lies over the picture in its units has to move too.
    change(drawing.rect());
}

void Picture::setScale(const Scale& scale) {
    units = Units::chosen;
    userScale = scale;
    rescale();
}

void Picture::setScaleToPixels() {
    units = Units::pixels;
    rescale();
}

void Picture::takeGeometry(const Picture& other) {
    setSize(other.width(), other.height());
    // setSize() has already rescaled with the old units, or returned early when the size was the
    // same, so the scale is worked out again after the units are taken over.
    units = other.units;
    userScale = other.userScale;
    rescale();
}

raster::PixelMap Picture::map() const {
    using FarEdge = raster::PixelMap::FarEdge;
    return {userScale, drawing.width(), drawing.height(),
            units == Units::chosen ? FarEdge::inside : FarEdge::beyond};
}

// Images are placed by this map under a chosen scale too, where map() would put the far edge
// inside.
raster::PixelMap Picture::exactMap() const {
    return {userScale, drawing.width(), drawing.height(), raster::PixelMap::FarEdge::beyond};
}

QPoint Picture::toPixel(double x, double y) const {
    const auto pixel = [](double value) {
        // NaN becomes -1, just outside the picture. Clamping comes before rounding so that huge
        // and infinite values still fit an int.
        return std::isnan(value) ? -1 : raster::nearest(std::clamp(value, -farAway, farAway));
    };
    return {pixel(map().x(x)), pixel(map().y(y))};
}

double Picture::fromPixelX(double x) const {
    // The lower limit of 1 avoids a division by zero in an empty picture. With left 100 and width
    // 200 on 400 pixels, pixel 50 is 100 + 50 * 200 / 400 = 125.
    return userScale.left + x * userScale.width / std::max(drawing.width(), 1);
}

double Picture::fromPixelY(double y) const {
    return userScale.top + y * userScale.height / std::max(drawing.height(), 1);
}

// Drawing

raster::Surface Picture::surface() {
    // bits() first gives the drawing pixels of its own if another QImage shares them. The pointer
    // holds only until `drawing` is replaced or shared and written again, so a surface is fetched
    // for each use. The row step is counted in pixels, not bytes.
    return {reinterpret_cast<raster::Pixel*>(drawing.bits()),
            static_cast<std::ptrdiff_t>(drawing.bytesPerLine() / sizeof(raster::Pixel)), drawing.width(),
            drawing.height()};
}

raster::Stroke Picture::stroke() const {
    const bool isKnown = drawStyle >= DrawStyle::solid && drawStyle <= DrawStyle::dashDotDot;
    return {std::clamp(drawWidth, 1, widestLine), isKnown ? drawStyle : DrawStyle::solid,
            drawMode == DrawMode::invert};
}

raster::Ink Picture::ink(int colour) const {
    return {colour, drawMode == DrawMode::invert};
}

void Picture::touch(const raster::Bounds& pixels) {
    const QRect area = rectOf(pixels) & drawing.rect();
    if (area.isEmpty()) return;
    drawn |= area;
    change(area);
}

void Picture::drawLine(float x1, float y1, float x2, float y2, int colour) {
    const Line line{x1, y1, x2, y2};
    drawLines(std::span(&line, 1), colour);
}

void Picture::drawLines(std::span<const Line> lines, std::span<const int> colours) {
    // The colours take turns, so there has to be at least one.
    if (drawing.isNull() || colours.empty()) return;
    touch(drawsSmoothly() ? raster::drawSmoothLines(drawing, map(), lines, colours, stroke())
                          : raster::drawLines(surface(), map(), lines, colours, stroke()));
}

void Picture::drawBox(float x1, float y1, float x2, float y2, int colour) {
    // One NaN makes the whole sum NaN, and so do infinities of opposite sign. Without this test
    // toPixel() would turn NaN into -1 and a box would appear.
    if (std::isnan(x1 + y1 + x2 + y2)) return;
    touch(raster::drawBox(surface(), toPixel(x1, y1), toPixel(x2, y2), stroke(), ink(colour)));
}

void Picture::fillBox(float x1, float y1, float x2, float y2, int colour) {
    if (std::isnan(x1 + y1 + x2 + y2)) return;
    touch(raster::fillBox(surface(), toPixel(x1, y1), toPixel(x2, y2), ink(colour)));
}

void Picture::drawCircle(float x, float y, float radius, int colour) {
    raster::Circle shape{map().x(x), map().y(y), std::fabs(radius * map().scaleX())};
    const double size = std::fabs(shape.x) + std::fabs(shape.y) + 2 * shape.radius;
    const bool isFilled = fillStyle == FillStyle::solid;
    // Very large circles, and those with NaN in them, fail this comparison and go to the exact
    // drawing below.
    if (drawsSmoothly() && size < largestSide) {
        touch(raster::drawSmoothCircle(drawing, shape, stroke().width, colour,
                                       isFilled ? std::optional(fillColour) : std::nullopt));
        return;
    }
    shape = {std::nearbyint(shape.x), std::nearbyint(shape.y), std::nearbyint(shape.radius)};
    touch(raster::drawCircle(surface(), shape, stroke().width, ink(colour),
                             isFilled ? std::optional(ink(fillColour)) : std::nullopt));
}

void Picture::drawArc(float x, float y, float radius, double start, double end, int colour) {
    const double pixels = std::fabs(radius * map().scaleX());
    if (!std::isfinite(pixels + start + end)) return;
    // The vertical radius in user units, from the radius measured across. With 200 pixels for a
    // scale height of 100, a radius of 40 pixels gives -40 / 2 = -20. The sign turns with that of
    // the scale height, so positive sines point up on the screen either way.
    const double upwards = -pixels / (drawing.height() / userScale.height);
    constexpr double wholeTurn = 2 * std::numbers::pi;
    double sweep = std::min(end - start, wholeTurn);
    // An end before the start goes on round the circle: from 1.5 pi to 0.5 pi is -pi, which
    // becomes pi.
    if (sweep < 0) sweep = std::fmod(sweep, wholeTurn) + wholeTurn;
    // Short enough that no chord leaves the arc by more than an eighth of a pixel.
    const int count = static_cast<int>(std::ceil(std::clamp(sweep * std::sqrt(pixels), 1.0, 20000.0)));

    std::vector<Line> chords(count);
    const auto place = [&](int i, float& placeX, float& placeY) {
        const double angle = start + sweep * i / count;
        placeX = static_cast<float>(x + radius * std::cos(angle));
        placeY = static_cast<float>(y + upwards * std::sin(angle));
    };
    for (int i = 0; i < count; ++i) {
        place(i, chords[i].x1, chords[i].y1);
        // The end is computed just as the next chord's start is, so neighbours meet at identical
        // coordinates.
        place(i + 1, chords[i].x2, chords[i].y2);
    }
    drawLines(chords, colour);
}

void Picture::drawPolygon(std::span<const QPoint> pixels, int colour) {
    if (fillStyle == FillStyle::solid) touch(raster::fillPolygon(surface(), pixels, ink(fillColour)));
    std::vector<Line> sides;
    sides.reserve(pixels.size());
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        const QPoint from = pixels[i];
        // The last corner is joined to the first, which closes the outline.
        const QPoint to = pixels[i + 1 == pixels.size() ? 0 : i + 1];
        sides.push_back({1.0F * from.x(), 1.0F * from.y(), 1.0F * to.x(), 1.0F * to.y()});
    }
    // One unit to a pixel from the top left corner, so that the corners bypass the user scale.
    const Scale inPixels{0, 0, 1.0 * drawing.width(), 1.0 * drawing.height()};
    const raster::PixelMap asTheyAre(inPixels, drawing.width(), drawing.height(),
                                     raster::PixelMap::FarEdge::beyond);
    if (!drawing.isNull())
        touch(raster::drawLines(surface(), asTheyAre, sides, std::span(&colour, 1), stroke()));
}

// Texts

QFont Picture::screenFont() const {
    constexpr double pixelsPerPoint = 96.0 / 72;
    // pixelSize() is -1 for a font set in points. 14 points are 18.67 pixels, rounded to 19 at a
    // ratio of 1.
    const double pixels = font.pixelSize() > 0 ? font.pixelSize() : font.pointSizeF() * pixelsPerPoint;
    QFont result = font;
    result.setPixelSize(std::clamp(raster::nearest(pixels * pixelRatio()), 1, largestSide));
    result.setStyleStrategy(drawMode == DrawMode::invert ? QFont::NoAntialias : QFont::NoSubpixelAntialias);
    return result;
}

QSizeF Picture::textSize(std::string_view text) const {
    const QFontMetrics metrics(screenFont());
    // The distance from the scale's origin, which takes the sign of the scale with it.
    return {fromPixelX(metrics.horizontalAdvance(toCharacters(text))) - userScale.left,
            fromPixelY(metrics.height()) - userScale.top};
}

void Picture::drawText(float x, float y, std::string_view text) {
    if (std::isnan(x + y)) return;
    const QString shown = toCharacters(text);
    const QFont shownFont = screenFont();
    const QFontMetrics metrics(shownFont);
    const QPoint baseline = toPixel(x, y) + QPoint(0, metrics.ascent());
    const QRect area =
        metrics.boundingRect(shown).adjusted(-1, -1, 1, 1).translated(baseline) & drawing.rect();
    if (area.isEmpty()) return;

    const auto write = [&](QImage& image, QPoint place, QColor colour) {
        QPainter painter(&image);
        painter.setFont(shownFont);
        painter.setPen(colour);
        painter.drawText(place, shown);
    };
    if (drawMode == DrawMode::copy) {
        write(drawing, baseline, QColor::fromRgb(raster::pixelOf(foreColour)));
    } else {
        // Letters on black are combined by exclusive or: black leaves the drawing as it is, and
        // the same text written again takes itself away.
        QImage letters = blank(area.size(), 0);
        write(letters, baseline - area.topLeft(), QColor::fromRgb(raster::pixelOf(foreColour)));
        copyTo(area, letters, CopyMode::bitXor);
    }
    touch({area.left(), area.top(), area.right(), area.bottom()});
}

// Pixels

void Picture::setPixel(int x, int y, int colour) {
    if (!drawing.rect().contains(x, y)) return;
    // The ink applies the draw mode, so the inverting pen works on single pixels too.
    ink(colour).on(*surface().at(x, y));
    touch({x, y, x, y});
}

void Picture::fillSurface(QPoint pixel) {
    if (fillStyle == FillStyle::solid) touch(raster::fillSurface(surface(), pixel, fillColour));
}

// The kept picture and the drawing above it

void Picture::restore(const QRect& pixels) {
    const raster::Surface target = surface();
    for (int y = pixels.top(); y <= pixels.bottom(); ++y) {
        raster::Pixel* const row = target.at(pixels.left(), y);
        if (kept.isNull()) {
            std::fill_n(row, pixels.width(), raster::pixelOf(background));
        } else {
            const auto* source = reinterpret_cast<const raster::Pixel*>(kept.constScanLine(y));
            std::copy_n(source + pixels.left(), pixels.width(), row);
        }
    }
}

void Picture::cls() {
    restore(drawn);
    change(drawn);
    drawn = {};
}

void Picture::keep() {
    if (kept.isNull()) {
        kept = drawing.copy();
    } else if (!drawn.isEmpty()) {
        // Outside `drawn` the layers are already equal, so copying this part is enough.
        QPainter(&kept).drawImage(drawn, drawing, drawn);
    }
    drawn = {};
}

void Picture::setPicture(const QImage& image) {
    kept = placed(image, drawing.size(), background);
    // Marking everything as drawn makes cls() copy the whole new picture up.
    drawn = drawing.rect();
    cls();
}

// The layers are told apart by colour alone: a pixel drawn in the very colour of the kept one
// below it goes too.
void Picture::removePicture() {
    if (kept.isNull()) return;
    // Where the drawing is no different from the kept picture, nothing has been drawn.
    const raster::Surface target = surface();
    for (int y = 0; y < target.height; ++y) {
        const auto* below = reinterpret_cast<const raster::Pixel*>(kept.constScanLine(y));
        raster::Pixel* const row = target.at(0, y);
        for (int x = 0; x < target.width; ++x)
            if (row[x] == below[x]) row[x] = raster::pixelOf(background);
    }
    kept = {};
    change(drawing.rect());
}

void Picture::setBackColour(int colour) {
    if (colour == background) return;
    // The old colour is looked for in both layers, so `background` may change only afterwards.
    // Things drawn in the back colour change with it.
    for (QImage* const layer : {&drawing, &kept}) {
        for (int y = 0; y < layer->height(); ++y) {
            auto* const row = reinterpret_cast<raster::Pixel*>(layer->scanLine(y));
            std::replace(row, row + layer->width(), raster::pixelOf(background), raster::pixelOf(colour));
        }
    }
    background = colour;
    change(drawing.rect());
}

// Images

void Picture::drawImage(const QImage& source, double x, double y, CopyMode mode) {
    const raster::PixelMap exact = exactMap();
    copyTo(QRectF(exact.x(x), exact.y(y), source.width(), source.height()), source, mode);
}

void Picture::drawImage(const QImage& source, const Scale& target, CopyMode mode) {
    const raster::PixelMap exact = exactMap();
    const QPointF corner(exact.x(target.left), exact.y(target.top));
    // The corners are not put in order: a negative width or height of the rectangle is what
    // mirrors the image.
    const QPointF opposite(exact.x(target.left + target.width), exact.y(target.top + target.height));
    copyTo(QRectF(corner, opposite), source, mode);
}

void Picture::copyTo(const QRectF& pixels, const QImage& source, CopyMode mode) {
    // A second holder, in case it is this picture's own: then the drawing gets new pixels to write on.
    const QImage held = source.convertToFormat(QImage::Format_RGB32);
    // `held` has to exist before surface() is called, since only a shared image gets new pixels
    // there.
    touch(raster::copyImage(surface(), held, pixels, mode, isSmooth));
}

bool Picture::save(std::string_view path) const {
    QBuffer bytes;
    const char* const format = path.ends_with(".png") || path.ends_with(".PNG") ? "PNG" : "BMP";
    // Encoding in memory comes first, so a failure here, as with an empty picture, leaves the file
    // untouched.
    if (!drawing.save(&bytes, format)) return false;
    return writeFile(path, {bytes.data().constData(), static_cast<std::size_t>(bytes.size())});
}

// Showing

void Picture::change(const QRect& pixels) {
    // The view is told only when the first change comes after takeChanged(). Later ones just widen
    // the rectangle, so a view that never takes it hears of no more changes.
    const bool isFirst = changed.isEmpty();
    changed |= pixels;
    if (view && isFirst && !changed.isEmpty()) view->pictureChanged();
}

QRect Picture::takeChanged() {
    return std::exchange(changed, {});
}

void Picture::refresh() {
    if (view) view->showPicture();
}

}  // namespace platform
