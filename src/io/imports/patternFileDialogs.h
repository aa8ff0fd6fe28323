// Saving, opening and exporting what the screens hold, under a name that the user chooses in the file dialog.
// Whoever closes that dialog, or a question that follows it, without an answer changes and writes nothing.
#pragma once

#include <string>
#include <string_view>

namespace Export {

/// Writes the pattern in the shared holder for other programs (see pattern/files/Export.h).
void exportPattern();

}  // namespace Export

namespace PatternFiler {

/// Saves the pattern designer's top layer; with mirrors hanging the user is asked whether their reflections
/// become part of it. The designer then shows the chosen name. QuiltFiler::tempPatternFile() as `name`, for
/// the screen that goes on with the design, is written without a dialog; any other name does not matter.
/// Returns the file that now holds the design. Empty when there is none: an exchange file is only a copy.
std::string savePatternAs(std::string_view name = {});

/// Makes the flat lines of the pattern designer's top layer for an export, with the same question. The design
/// stays as it is. False when the user gave up.
bool flattenDesign();

/// Where a pattern that bears no notice may be written, with the same questions. Empty when the user gave up.
std::string chooseNameForNewPattern();

/// The designer's mirror lines. False when none were read or written.
bool openMirrorFile();
bool saveMirrorFile();

/// The designer's top layer and mirrors as a template, with its thumbnail. Returns the file; empty when none
/// was written.
std::string saveTemplateAs();

}  // namespace PatternFiler

namespace copyrighthandler {

/// Saves the designer's pattern, whose notice has grown, under a new name: no file is replaced.
void saveWithCopyright();

}  // namespace copyrighthandler
