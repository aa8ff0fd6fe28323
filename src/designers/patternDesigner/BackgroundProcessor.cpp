/*
 * Loads a picture the user picks, lays it flat on white and hands it to PatDisplay as the trace
 * picture. The filters change a picture in place: three give a rule for a single pixel to one
 * shared loop, and inversion is left to Qt.
 */
#include "designers/patternDesigner/BackgroundProcessor.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "platform/paths.h"

#include <QImageReader>
#include <QPainter>

#include <algorithm>
#include <span>

void PatternFiler::loadBackgroundPicture() {
    Defines::setFileDialogMode(fileDialog::readPicture);
    const std::string path = fileDialog::show();
    if (path.empty()) return;

    QImageReader reader(platform::realPath(path));
    reader.setDecideFormatFromContent(true);
    reader.setAutoTransform(true);  // photographs say which way up they were taken
    const QImage read = reader.read();
    if (read.isNull()) {
        TsUtilities::tsMessageBox("", "The Picture file is not valid.  (It must be .jpeg, .bmp, .gif)", "OK");
        return;
    }
    // This format has no transparency, so clear parts of the picture show the white fill.
    QImage trace(read.size(), QImage::Format_RGB32);
    trace.fill(Qt::white);
    QPainter(&trace).drawImage(trace.rect(), read);
    PatDisplay::showTracePicture(trace);
}

namespace BackgroundProcessor {

namespace {

template <typename Rule>
void filter(QImage& picture, Rule rule) {
    // The loop reads a row as 32-bit QRgb values, which holds only after this conversion.
    picture.convertTo(QImage::Format_RGB32);
    for (int y = 0; y < picture.height(); ++y)
        for (QRgb& pixel : std::span(reinterpret_cast<QRgb*>(picture.scanLine(y)), picture.width()))
            pixel = rule(qRed(pixel), qGreen(pixel), qBlue(pixel));
}

int average(int red, int green, int blue) {
    // Each part is divided before the sum, so white still gives 255, but 2, 2, 2 gives 0.
    return red / 3 + green / 3 + blue / 3;
}

QRgb gray(int level) {
    return qRgb(level, level, level);
}

}  // namespace

void brighten(QImage& picture, int amount) {
    // A negative amount darkens. The clamp stops 250 + 20 at 255 instead of spilling into the next
    // colour.
    const auto lighter = [amount](int value) { return std::clamp(value + amount, 0, 255); };
    filter(picture,
           [&](int red, int green, int blue) { return qRgb(lighter(red), lighter(green), lighter(blue)); });
}

void grayThreeLevels(QImage& picture) {
    filter(picture, [](int red, int green, int blue) {
        const int level = average(red, green, blue);
        // Averages up to 63 turn black, 64 to 99 gray, and 100 or more white.
        return gray(level < 64 ? 0 : level < 100 ? 128 : 255);
    });
}

void grayAverage(QImage& picture) {
    filter(picture, [](int red, int green, int blue) { return gray(average(red, green, blue)); });
}

void invertColors(QImage& picture) {
    picture.invertPixels();
}

}  // namespace BackgroundProcessor
