// Captions that always fit: a text is wrapped, then set a little smaller, and only then shortened.
#pragma once

#include <QFont>
#include <QFontMetrics>
#include <QSize>
#include <QString>

struct FittedText {
    QString text;  // with its line breaks
    QFont font;
    QSize size;
    bool isShortened = false;
};

/// The text as it fits into a room.
FittedText fitText(const QString& text, const QFont& font, const QSize& room);

/// The room that a text would like to have: on as many lines as given, as narrow as it can be.
QSize roomForText(const QString& text, const QFont& font, int lines);

/// The text with places to break behind its underlines, and in words that are wider than a line: the names of
/// files can be.
QString withBreaks(QString text, const QFontMetrics& metrics, int lineWidth);
