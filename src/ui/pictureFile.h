// Finds the pictures with which screens are skinned.
#pragma once

#include <QColor>
#include <QIcon>
#include <QPixmap>
#include <QString>

#include <string_view>

/// The real file of a picture, given as a program path without its extension: the drawn ".svg" before the
/// ".bmp" of a shop's own skin. A ".jpg" is taken as it is. A picture without a file of its own may stand
/// under another name, which "sameAs.txt" in the picture folder tells. Empty when there is none.
QString pictureFile(std::string_view path);

/// The picture in a real file, one for all who show it: Qt draws every new icon anew, and never forgets its
/// key.
QIcon sharedIcon(const QString& file);

/// A drawing in the colour of the words beside it, for dark grounds on which its own ink would not be seen.
QPixmap inColour(QPixmap drawing, const QColor& colour);
