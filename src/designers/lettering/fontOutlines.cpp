/*
 * Turns text in a font of the computer into closed outlines of straight segments, and writes such
 * outlines to a pattern file. getPathData lets Qt lay the text out as a path at a large pixel
 * size, flattens it into polygons, and has cornersOf scale them to inches. makeFont is shared with
 * the screens, which pass it small sizes for samples. The font names are kept in stored form and
 * converted for display when a font is made.
 */
#include "designers/lettering/fontOutlines.h"

#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/Thumbs.h"
#include "ui/displayText.h"

#include <QFontDatabase>
#include <QPainterPath>

#include <algorithm>

namespace lettering {

namespace {

// So large that the screen's resolution plays no part, and curves fall into lines much shorter than a stitch.
constexpr int emPixels = 1000;
constexpr double inchesInPixel = 0.002;

// Neighbouring points that become equal as floats are merged, and a last point equal to the first
// is dropped, so no side has zero length.
std::vector<MyPoint> cornersOf(const QPolygonF& figure, QPointF origin) {
    std::vector<MyPoint> corners;
    for (const QPointF& point : figure) {
        const QPointF place = (point - origin) * inchesInPixel;
        const MyPoint corner{static_cast<float>(place.x()), static_cast<float>(place.y())};
        if (corners.empty() || corner != corners.back()) corners.push_back(corner);
    }
    if (corners.size() > 1 && corners.back() == corners.front()) corners.pop_back();
    return corners;
}

}  // namespace

std::vector<std::string> getFontList() {
    QStringList families = QFontDatabase::families();
    // Leaves out fonts that are private to the system or cannot be scaled smoothly to any size.
    families.removeIf([](const QString& family) {
        return family.isEmpty() || QFontDatabase::isPrivateFamily(family) ||
               !QFontDatabase::isSmoothlyScalable(family);
    });
    families.sort(Qt::CaseInsensitive);
    families.removeDuplicates();
    std::vector<std::string> names;
    for (const QString& family : families)
        names.push_back(storedText(family));
    return names;
}

QFont makeFont(std::string_view family, int style, int pixelSize) {
    QFont font(displayText(family));
    font.setPixelSize(pixelSize);
    font.setHintingPreference(QFont::PreferNoHinting);
    // Each style is one bit, so 3 sets bold and italic together.
    font.setBold(style & bold);
    font.setItalic(style & italic);
    font.setUnderline(style & underline);
    font.setStrikeOut(style & strikeThrough);
    return font;
}

std::vector<Segment> getPathData(const Lettering& lettering) {
    QPainterPath path;
    path.addText(0, 0, makeFont(lettering.family, lettering.style, emPixels), displayText(lettering.text));
    QList<QPolygonF> figures = path.toSubpathPolygons();
    // Figures with fewer than three corners enclose nothing. They go before the box is measured,
    // or they could shift the top left corner.
    figures.removeIf([](const QPolygonF& figure) { return cornersOf(figure, {}).size() < 3; });
    QRectF box;
    for (const QPolygonF& figure : figures)
        box |= figure.boundingRect();

    std::vector<Segment> outline;
    for (const QPolygonF& figure : figures) {
        const std::vector<MyPoint> corners = cornersOf(figure, box.topLeft());
        for (std::size_t i = 0; i < corners.size(); ++i) {
            // The remainder leads the last corner back to the first and closes the figure.
            const MyPoint from = corners[i], to = corners[(i + 1) % corners.size()];
            outline.emplace_back().makeSeg(Segment::line, from.x, from.y, 0, 0, 0, 0, to.x, to.y, 0);
        }
    }
    return outline;
}

bool writeLetteringPattern(const std::string& path, const std::vector<Segment>& outline) {
    const std::string heading = std::string(nativeText::patternFormat) + ' ' + Encryption::state.versionText;
    // The thumbnail is made only once the pattern is saved.
    if (!PatternFiler::saveFile(path, nativeText::write(outline, heading, nativeText::Quotes::none)))
        return false;
    Thumbs::makeThumbnail(path, outline);
    return true;
}

}  // namespace lettering
