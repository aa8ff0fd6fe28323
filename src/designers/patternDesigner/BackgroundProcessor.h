// The picture that is traced in the designer: chosen from a file, and filtered so that lines drawn upon it
// can be seen.
#pragma once

class QImage;

namespace PatternFiler {

/// The user chooses it. Without a good one the background stays as it is.
void loadBackgroundPicture();

}  // namespace PatternFiler

namespace BackgroundProcessor {

void brighten(QImage& picture, int amount);
/// Black, gray and white.
void grayThreeLevels(QImage& picture);
void grayAverage(QImage& picture);
void invertColors(QImage& picture);

}  // namespace BackgroundProcessor
