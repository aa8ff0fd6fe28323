/*
 * Reads picture headers and whole pictures, and writes flattened or scaled copies. The writers
 * build on one another: a thumbnail works out its size, the resizer scales to it, and write
 * encodes the result. Sizes come from the picture in memory, so a caller reads it first and passes
 * it on.
 */
#include "help/documents/helpPictures.h"

#include "core/files/fileNames.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QPainter>

#include <cstdlib>

bool ImageAttributes::ReadImageInfo(std::string_view path) {
    *this = {};
    QFile file(platform::realPath(path));
    if (!file.open(QIODevice::ReadOnly)) return false;
    QImageReader reader(&file);
    // The place in this list plus one is the enum value, so both must keep the same order: "gif"
    // is at 0 and gives 1.
    const auto kind = QByteArrayList{"gif", "jpeg", "png", "bmp"}.indexOf(reader.format());
    // That of a bitmap whose first row is the top one has a negative height.
    const QSize size(reader.size().width(), std::abs(reader.size().height()));
    if (kind < 0 || !size.isValid()) return true;
    const QPixelFormat pixel = QImage::toPixelFormat(reader.imageFormat());
    // RGB32 takes 32 bits per pixel but uses 24.
    const bool hasUnusedByte = reader.imageFormat() == QImage::Format_RGB32;
    *this = {size.width(), size.height(), hasUnusedByte ? 24 : pixel.bitsPerPixel(),
             static_cast<Type>(kind + 1)};
    return true;
}

namespace helpPictures {

QImage read(std::string_view path) {
    if (path.empty()) return {};
    QImageReader reader(platform::realPath(path));
    // A picture whose extension does not match its content can still be read, such as the PNG that
    // write puts under a .gif name.
    reader.setDecideFormatFromContent(true);
    return reader.read();
}

bool write(const QImage& picture, std::string_view path) {
    if (picture.isNull() || path.empty()) return false;
    // What is transparent would turn black.
    QImage onWhite(picture.size(), QImage::Format_RGB32);
    onWhite.fill(Qt::white);
    QPainter(&onWhite).drawImage(onWhite.rect(), picture);

    std::string format = fileManager::getExtension(path);
    if (QByteArray(format.c_str()).toLower() == "gif") format = "png";  // which Qt reads, but cannot write
    // Encoding in memory first leaves an existing file untouched when it fails.
    QBuffer bytes;
    constexpr int quality = 92;
    return onWhite.save(&bytes, format.c_str(), quality) &&
           platform::writeFile(path, bytes.data().toStdString());
}

bool writeResized(const QImage& picture, std::string_view path, QSize size) {
    return !picture.isNull() &&
           write(picture.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation), path);
}

bool writeThumbnail(const QImage& picture, std::string_view path) {
    constexpr QSize cell(116, 96);
    // A picture of 800 by 600 becomes 116 by 87. One of 2000 by 5 would get height 0, hence the
    // minimum of 1.
    const QSize fitted = picture.size().scaled(cell.boundedTo(picture.size()), Qt::KeepAspectRatio);
    return writeResized(picture, path, fitted.expandedTo({1, 1}));
}

std::string thumbnailName(std::string_view pictureName) {
    return fileManager::stripExtension(pictureName) + "THUMB.jpg";
}

}  // namespace helpPictures
