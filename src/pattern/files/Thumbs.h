// The small pictures by which people know their patterns: a bitmap beside each pattern, template and zone
// file, under its full name with ".bmp" behind it. They are drawn by themselves and touch no design.
#pragma once

#include "pattern/files/templateText.h"

#include <QImage>

#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace Thumbs {

// False when the bitmap could not be written. A file that cannot be read gets a blank one.

/// Of a native pattern file, or of a template.
bool makeThumbnail(const std::string& path);
/// Of what has just been written into the file.
bool makeThumbnail(const std::string& path, std::span<const Segment> pattern);
/// Its mirror lines are green. One that has neither lines nor mirrors gets no thumbnail.
bool makeTemplateThumbnail(const std::string& path, const PatternFiler::Template& guide);

struct Pictures {
    QImage thumbnail;
    QImage large;  // the same for the screen, with smooth lines
};
/// Draws the text of such a file; `largeSide` is in pixels.
Pictures draw(std::string_view file, int largeSide);
/// Puts the thumbnail beside its file.
bool saveThumbnail(const std::string& path, const QImage& thumbnail);

/// "create all" makes those that are missing in a folder and all below it, "clean thumb house" deletes those
/// whose file has gone. `whenDrawn` is told of each file that was drawn, which takes its time.
void updateThumbnails(std::string_view mode, const std::string& folder,
                      const std::function<void(const std::string& path)>& whenDrawn = {});
/// Cleans up below "Patterns".
void cleanThumbnails();

}  // namespace Thumbs
