/*
 * Copies an image onto a surface, cut to the visible part. An Axis for each direction works out
 * which pixels are covered and which image pixel each one takes; copyPixels then walks both and
 * combines the colours. A smooth copy that changes the size first has its visible part drawn by
 * stretched, and copyImage calls itself with that part, so the combining happens in one place.
 */
#include "platform/raster/copies.h"

#include "platform/raster/pixelMap.h"

#include <QPainter>

#include <cmath>
#include <vector>

namespace platform::raster {

namespace {

// One direction of a copy: the pixels that it covers, and for each visible one which of the image's it takes.
struct Axis {
    double start = 0;  // of the whole copy, from the first visible pixel
    double length = 0;
    int first = 0;
    std::vector<int> sources;
    bool isNatural = false;  // pixel for pixel
    bool isMirrored = false;

    // Both edges are rounded, not the length, so two copies that share an edge neither overlap nor
    // leave a gap. A negative length reaches back from `from`: 10 with -4 covers pixels 6 to 9,
    // mirrored.
    Axis(double from, double signedLength, int imageLength, int surfaceLength) {
        const double low = std::nearbyint(std::min(from, from + signedLength));
        const double high = std::nearbyint(std::max(from, from + signedLength));
        // Nothing visible leaves `sources` empty, and copyImage takes a size of 0 as the sign to
        // stop.
        if (!(high > low) || high <= 0 || low >= surfaceLength) return;
        first = static_cast<int>(std::max(low, 0.0));
        // Zero or negative: a copy beginning at -3 has first 0 and start -3.
        start = low - first;
        length = high - low;
        const int end = static_cast<int>(std::min(high, double(surfaceLength)));
        const double ratio = imageLength / length;
        isNatural = length == imageLength;
        isMirrored = signedLength < 0;
        sources.reserve(end - first);
        for (int at = first; at < end; ++at) {
            // Samples at the middle of each pixel. Two image pixels over a length of four give
            // 0.25, 0.75, 1.25 and 1.75, so sources 0, 0, 1, 1. The minimum keeps rounding from
            // passing the last pixel.
            const int source = std::min(static_cast<int>((at - low + 0.5) * ratio), imageLength - 1);
            sources.push_back(isMirrored ? imageLength - 1 - source : source);
        }
    }

    int size() const { return static_cast<int>(sources.size()); }
};

// The opaque bits are set again after combining, because an exclusive or of two opaque pixels
// would clear them.
template <typename Combine>
void copyPixels(const Surface& surface, const QImage& image, const Axis& across, const Axis& down,
                Combine combine) {
    for (int row = 0; row < down.size(); ++row) {
        const auto* source = reinterpret_cast<const Pixel*>(image.constScanLine(down.sources[row]));
        Pixel* target = surface.at(across.first, down.first + row);
        // Unmirrored and at natural size, the sources are consecutive, so the first one is enough
        // to find the others.
        if (across.isNatural && !across.isMirrored) {
            source += across.sources.front();
            for (int i = 0; i < across.size(); ++i)
                target[i] = combine(target[i], source[i]) | opaque;
        } else {
            for (int i = 0; i < across.size(); ++i)
                target[i] = combine(target[i], source[across.sources[i]]) | opaque;
        }
    }
}

// The visible part, stretched for the eye. Shrinking first to the final size takes every pixel into account.
QImage stretched(const QImage& image, const Axis& across, const Axis& down) {
    QImage source = image.mirrored(across.isMirrored, down.isMirrored);
    // Only ever shrinks: 100 pixels shown over 30 are scaled to 30 here, but over 300 they stay
    // 100 and the painter enlarges them.
    const QSize size(nearest(std::min(across.length, double(image.width()))),
                     nearest(std::min(down.length, double(image.height()))));
    if (size != source.size()) source = source.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);

    QImage part(across.size(), down.size(), QImage::Format_RGB32);
    QPainter painter(&part);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // The target rectangle is that of the whole copy and may reach beyond `part` on both sides;
    // the painter cuts it off.
    painter.drawImage(QRectF(across.start, down.start, across.length, down.length), source);
    return part;
}

}  // namespace

Bounds copyImage(const Surface& surface, const QImage& image, const QRectF& target, CopyMode mode,
                 bool isSmooth) {
    // One infinite or undefined number makes the whole sum so, which lets a single test cover all
    // four.
    if (image.isNull() || !std::isfinite(target.x() + target.y() + target.width() + target.height()))
        return {};
    const Axis across(target.x(), target.width(), image.width(), surface.width);
    const Axis down(target.y(), target.height(), image.height(), surface.height);
    if (across.size() == 0 || down.size() == 0) return {};
    if (isSmooth && !(across.isNatural && down.isNatural)) {
        const QRect part(across.first, down.first, across.size(), down.size());
        // The part already has its final size and is already mirrored, so the second call copies
        // pixel for pixel and goes no deeper.
        return copyImage(surface, stretched(image, across, down), part, mode, false);
    }

    switch (mode) {
        case CopyMode::copy:
            copyPixels(surface, image, across, down, [](Pixel, Pixel source) { return source; });
            break;
        case CopyMode::bitAnd:
            copyPixels(surface, image, across, down,
                       [](Pixel there, Pixel source) { return there & source; });
            break;
        case CopyMode::bitOr:
            copyPixels(surface, image, across, down,
                       [](Pixel there, Pixel source) { return there | source; });
            break;
        case CopyMode::bitXor:
            copyPixels(surface, image, across, down,
                       [](Pixel there, Pixel source) { return there ^ source; });
            break;
        case CopyMode::bitOrNot:
            copyPixels(surface, image, across, down,
                       [](Pixel there, Pixel source) { return there | ~source; });
            break;
    }
    // The right and bottom edges are inclusive, hence the -1.
    return {across.first, down.first, across.first + across.size() - 1, down.first + down.size() - 1};
}

}  // namespace platform::raster
