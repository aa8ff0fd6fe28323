/*
 * Turns each design into line segments, fits them into an image and writes that as a PNG named
 * after the design. Paths have y upwards and Qt has it downwards, so linesOf flips the sign once
 * and everything after it works in Qt's sense, still in inches; save alone converts to pixels. The
 * first picture that cannot be written ends the run with an exception.
 */
#include "designPicture.h"

#include "designs.h"

#include <QDir>
#include <QImage>
#include <QPainter>
#include <QPainterPath>

#include <stdexcept>

namespace {

QPainterPath linesOf(const Path& path) {
    QPainterPath lines(QPointF(path.start().x, -path.start().y));
    for (const Point point : path.points(30))
        lines.lineTo(point.x, -point.y);
    return lines;
}

void save(const QString& folder, const std::string& name, const QPainterPath& lines) {
    constexpr int longerSide = 1800;
    constexpr int margin = 30;
    const QRectF box = lines.boundingRect();
    // The longer side gets 1740 pixels between the margins, so a drawing ten inches wide has 174
    // to the inch.
    const double scale = (longerSide - 2 * margin) / std::max(box.width(), box.height());
    QImage image((box.size() * scale).toSize() + QSize(2 * margin, 2 * margin), QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(margin, margin);
    painter.scale(scale, scale);
    // The transformation set last applies to the points first: the box moves to the origin, is
    // then scaled and only then shifted by the margin.
    painter.translate(-box.topLeft());
    // The width is in inches too, as the painter's scale also applies to the pen.
    painter.setPen(QPen(Qt::black, 0.06, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPath(lines);
    painter.end();
    const QString file = folder + QLatin1Char('/') + QString::fromStdString(name) + QStringLiteral(".png");
    // QImage reports failure by its result only; a folder that could not be made also shows up
    // here.
    if (!image.save(file)) throw std::runtime_error(file.toStdString() + " was not written");
}

QPainterPath rowsOf(const Design& design) {
    const QPainterPath repeat = linesOf(design.path);
    const double width = design.path.end().x - design.path.start().x;
    QPainterPath rows;
    for (int row = 0; row < 3; ++row) {
        // Only odd rows shift: with a width of 12 and a rowShift of 0.25 the middle row moves 3
        // inches.
        for (int i = 0; i < 3; ++i)
            rows.addPath(repeat.translated((i + row % 2 * design.rowShift) * width, row * design.rowPitch));
    }
    return rows;
}

Path frameOf(const BorderSet& set) {
    Path frame(set.corner.start());
    // Clockwise from the corner at the upper left; add joins each part to the end of the last, so
    // only the angles are needed.
    for (const double side : {0, -90, -180, -270})
        frame.add(set.corner.turnedBy(side)).add(set.border.turnedBy(side));
    return frame;
}

}  // namespace

void drawDesigns(const QString& folder) {
    QDir().mkpath(folder);
    for (const Design& design : pantographs())
        save(folder, design.name, rowsOf(design));
    for (const auto& designs : {lines(), blocks(), triangles()}) {
        for (const Design& design : designs)
            save(folder, design.name, linesOf(design.path));
    }
    for (const BorderSet& set : borderSets())
        save(folder, set.name, linesOf(frameOf(set)));
}
