// How patterns come into the designer and leave it, with the questions that keep work from being lost.
#pragma once

#include <string>

namespace PatternFiler {

/// A native file becomes the design, centred and at the usual size unless it was asked for as it is. False
/// when it cannot be read, which the user is told; then the design stays.
bool openPatternInDesigner(const std::string& path);

struct Corvanel {};
/// The same, and the design takes on the file's copyright notice.
bool openPatternFor(Corvanel, const std::string& path);

}  // namespace PatternFiler

namespace patternDesigner {

/// Before something else takes the place of the top layer.
bool confirmLoseWork();
/// As so many touches on Clear. False when the user has closed its question.
bool clearLayers(int times);
void newPattern();
/// A native file, or one of another program.
void openPattern(const std::string& path);
/// Under a name that the user chooses. False when the design is in no file after that.
bool savePattern();

/// Asks to save where that is due. Otherwise the design can be resumed at the next opening.
bool mayCloseDesigner();

}  // namespace patternDesigner
