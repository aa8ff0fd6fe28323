// Reads any pattern file as a point list, native or foreign; the full-fill designer and the tools of the
// developers get their patterns here. Files and dialogs belong to the floors above, which fill in what is
// needed of them.
#pragma once

#include <optional>
#include <string>

namespace PointListUtils {

/// What the files, import and pattern topics do for patternFileToPointList.
class PatternFileServices {
  public:
    virtual ~PatternFileServices() = default;

    /// Lets the user choose a file to read; the path is empty when none was chosen.
    virtual std::string selectFile() = 0;
    /// Reads a foreign file into the holder of imports and tells how many segments it has.
    virtual int importPatternFile(const std::string& path) = 0;
    /// Lets the user save the import as a native file, its sewing order optimised; empty when cancelled.
    virtual std::string optimizeAndSaveImport() = 0;
    /// Writes the import into a native file. False when that failed.
    virtual bool saveHolderAsKPF(const std::string& path) = 0;
    /// The points of a native file. Nothing for a file that was refused, which the user has been told.
    virtual std::optional<std::string> readKPFfile(const std::string& path) = 0;
};

/// Who does it; nobody at first, and then there is nothing to read. The previous one is returned.
PatternFileServices* setPatternFileServices(PatternFileServices* services);

/// The pattern as a point list; an empty path asks the user for the file. Empty when none was chosen or it
/// cannot be read, which the user has then been told.
std::string patternFileToPointList(std::string path);

}  // namespace PointListUtils
