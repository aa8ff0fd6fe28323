// Imports and exports as the user takes part in them, and the dialogs that reading a pattern file may need.
#pragma once

#include "pattern/files/PatternFileReader.h"

#include <functional>
#include <string>

namespace ImpExp {

struct State {
    /// Lets the user choose another sewing order for the segments of the shared holder. False when he gave
    /// up. The sewing-order editor fills it in; until then they keep their order.
    std::function<bool()> optimize;
};
inline State state;

/// Saves the import in the shared holder as a native file, its sewing order optimised; without a name the
/// user chooses one. Returns the file; empty when none was written. A single segment is not worth one.
std::string optimizeAndSaveImport(const std::string& fileName = {});

/// What PointListUtils::patternFileToPointList needs, complete.
class PatternFileDialogs : public PatternFileReader {
  public:
    std::string selectFile() override;
    std::string optimizeAndSaveImport() override { return ImpExp::optimizeAndSaveImport(); }
};

}  // namespace ImpExp
