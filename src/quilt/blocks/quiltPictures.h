// The stitching of the quilt layout, drawn: for the screen, the pattern preview and the thumbnail.
#pragma once

#include <string>

struct BlockPattern;

namespace platform {
class Picture;
}

namespace PatternCtl {

/// All blocks, on a picture that is scaled in the quilt's inches. Where that takes long it can be stopped.
void drawQuiltLines(platform::Picture& picture, int colour);

/// Fills a picture with it.
void drawCellPattern(platform::Picture& picture, const BlockPattern& pattern, int colour);

bool drawQuiltThumbnail(const std::string& path);

}  // namespace PatternCtl
