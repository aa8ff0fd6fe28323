// Imports and exports as the user takes part in them, and the dialogs that reading a pattern file may need.
#pragma once

#include "pattern/files/PatternFileReader.h"

#include <functional>
#include <string>

namespace ImpExp {

struct State {
    /// Lets the user choose another sewing order for the segments of the shared holder. False when he gave
    /// up. Filled at start-up.
    std::function<bool()> optimize;
};
inline State state;

// Imports. Each returns the native file that now holds the pattern, and leaves it in fileDialogResult; both
// are empty when there is none. The user has been told of what went wrong.

/// A foreign file for the sewing screen, which then reads the result as the pattern to place.
std::string importForQuilting(std::string path);

/// A foreign file for the preview block of the quilt layout, which then reads the result. The user may have
/// it optimised and saved for good.
std::string importIntoBlock(std::string path);

/// Saves the import in the shared holder, its sewing order optimised; without a name the user chooses one. A
/// single segment is not worth a file.
std::string optimizeAndSaveImport(std::string fileName = {});

// Exports. With nothing to export they do nothing.

/// Makes the flat lines the segments and the primitives of the shared holder.
void flatArrayToHolder();

/// The flat lines, in the formats and under the name that the user chooses.
void exportFlatArray();

/// The same of the pattern designer's top layer.
void exportDesignerPattern();

/// The same of a quilt. `plotQuilt` makes its patterns the flat lines; false when the user gave up.
void exportQuilt(const std::function<bool()>& plotQuilt);

/// Writes the patterns of a quilt, which `plotQuilt` makes the flat lines, as one native file. False when
/// there are none or they could not be written.
bool saveQuiltAsPattern(const std::string& fileName, const std::function<void()>& plotQuilt);

/// What PointListUtils::patternFileToPointList needs, complete.
class PatternFileDialogs : public PatternFileReader {
  public:
    std::string selectFile() override;
    std::string optimizeAndSaveImport() override { return ImpExp::optimizeAndSaveImport(); }
};

}  // namespace ImpExp
