/*
 * Fits text into a given room, or finds the room that a text needs. Both ways rest on wrap(),
 * which fills lines greedily with the pieces from breakable(), and on sizeOf(), which measures the
 * result. Widths are taken without the blanks at the ends of a line, as these are trimmed when it
 * is broken.
 */
#include "ui/fittedText.h"

#include <QFontInfo>
#include <QStringList>
#include <QTextBoundaryFinder>

#include <algorithm>

namespace {

// Smaller than this nobody reads at arm's length.
constexpr int smallestText = 15;

/// The pieces between which a line may break, with their blanks: "Multi-", "Pattern ", "Placement".
QStringList breakable(const QString& text) {
    QStringList pieces;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Line, text);
    for (qsizetype start = 0; start < text.size();) {
        // The finder returns -1 when it has no further boundary; taking at least one character
        // keeps the loop moving to its end.
        const qsizetype end = std::max(finder.toNextBoundary(), start + 1);
        pieces += text.mid(start, end - start);
        start = end;
    }
    return pieces;
}

int widest(const QStringList& lines, const QFontMetrics& metrics) {
    int width = 0;
    for (const QString& line : lines)
        width = std::max(width, metrics.horizontalAdvance(line.trimmed()));
    return width;
}

QSize sizeOf(const QStringList& lines, const QFontMetrics& metrics) {
    return {widest(lines, metrics), static_cast<int>(lines.size()) * metrics.lineSpacing()};
}

/// A piece that is wider than the width gets a line of its own.
QStringList wrap(const QString& text, const QFontMetrics& metrics, int width) {
    QStringList lines;
    for (const QString& paragraph : text.split(u'\n')) {
        QString line;
        for (const QString& piece : breakable(paragraph)) {
            const QString longer = line + piece;
            // The test for an empty line keeps a piece that is too wide from leaving a blank line
            // before it.
            if (!line.isEmpty() && metrics.horizontalAdvance(longer.trimmed()) > width) {
                lines += line.trimmed();
                line = piece;
            } else {
                line = longer;
            }
        }
        lines += line.trimmed();
    }
    return lines;
}

/// Puts what does not fit any more behind the last line that does, and shortens every line that is too wide.
QStringList shorten(QStringList lines, const QFontMetrics& metrics, const QSize& room) {
    // In a room 50 high with lines of 20, two fit: of five lines the first stays, and the other
    // four are joined into the second. Even a room lower than one line keeps one.
    const int count = std::max(1, room.height() / metrics.lineSpacing());
    if (lines.size() > count) {
        const QString rest = lines.mid(count - 1).join(u' ');
        lines = lines.mid(0, count - 1) << rest;
    }
    for (QString& line : lines)
        line = metrics.elidedText(line, Qt::ElideRight, room.width());
    return lines;
}

}  // namespace

FittedText fitText(const QString& text, const QFont& font, const QSize& room) {
    QFont smaller = font;
    // Goes down pixel by pixel and wraps afresh each time, since smaller letters break elsewhere.
    // A font that starts at the smallest size or below is tried just once.
    for (int size = QFontInfo(font).pixelSize();; --size) {
        smaller.setPixelSize(size);
        const QFontMetrics metrics(smaller);
        QStringList lines = wrap(text, metrics, room.width());
        const QSize needed = sizeOf(lines, metrics);
        const bool fits = needed.width() <= room.width() && needed.height() <= room.height();
        if (fits) return {lines.join(u'\n'), smaller, needed, false};
        if (size > smallestText) continue;
        lines = shorten(lines, metrics, room);
        return {lines.join(u'\n'), smaller, sizeOf(lines, metrics), true};
    }
}

QSize roomForText(const QString& text, const QFont& font, int lines) {
    const QFontMetrics metrics(font);
    const int full = metrics.horizontalAdvance(text);
    // No narrower width can do: a text 300 wide needs at least 150 on two lines, and its widest
    // piece has to fit. From there the width grows by one average character at a time. `lines`
    // must be at least 1.
    int width = std::max(full / lines, widest(breakable(text), metrics));
    while (width < full && wrap(text, metrics, width).size() > lines)
        width += metrics.averageCharWidth();
    // Measures the wrapped lines, which can be narrower than the width that was tried.
    return sizeOf(wrap(text, metrics, width), metrics);
}

QString withBreaks(QString text, const QFontMetrics& metrics, int lineWidth) {
    // A zero-width space: it allows a line break but shows nothing.
    constexpr QChar canBreak(0x200B);
    text.replace(u'_', QStringLiteral("_") + canBreak);
    int wordWidth = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const bool isGap = text[i] == canBreak || text[i].isSpace() || text[i] == u'-';
        wordWidth = isGap ? 0 : wordWidth + metrics.horizontalAdvance(text[i]);
        if (wordWidth <= lineWidth) continue;
        // The character at i moves behind the break and is measured again as the start of a new
        // word. With letters 10 wide and a line of 50, "abcdef" is parted before the "f".
        text.insert(i, canBreak);
        wordWidth = 0;
    }
    return text;
}
