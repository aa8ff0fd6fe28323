// The picture files of the help: their sizes, and copies in other sizes. All paths are program paths.
#pragma once

#include <QImage>

#include <string>
#include <string_view>

/// What a picture's header tells, without the picture being read.
struct ImageAttributes {
    enum Type { unknown, gif, jpeg, png, bmp };
    int width = 0, height = 0, Depth = 0;
    Type ImageType = unknown;

    /// False when the file cannot be read; a file of another kind only leaves everything 0.
    bool ReadImageInfo(std::string_view path);
};

namespace helpPictures {

/// Null when it is missing or no picture.
QImage read(std::string_view path);

/// In the format that the extension names. Whole or not at all.
bool write(const QImage& picture, std::string_view path);

/// The picture resizer. False for what is no picture.
bool writeResized(const QImage& picture, std::string_view path, QSize size);

/// A copy that fits a cell of the browser; a small picture keeps its size.
bool writeThumbnail(const QImage& picture, std::string_view path);

/// The thumbnail of a page's picture, beside it.
std::string thumbnailName(std::string_view pictureName);

}  // namespace helpPictures
