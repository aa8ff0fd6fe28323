// A script of steps that begin with a background and patch regions out of it. Each line is tagged text: CMD,
// SUBCMD, PATHDATA, SELECTED, SEWBORDER, ECHOCOUNT. No control of the clipping screen writes or runs one yet.
#pragma once

#include "platform/picture.h"
#include "sewing/clipping/clipPaths.h"

class NoctenScript {
  public:
    static NoctenScript& shared();

    std::vector<std::string> scriptLines;
    std::string currentBackground;          // "NONE", "PATTERN", or a point list
    std::string backgroundChoice = "NONE";  // or "SELECTED", "PATTERN"

    /// "ADD", "SET" at an index, "CLEAR", or "REMOVE" for the last line.
    void scriptCommand(std::string_view word, std::string line = {}, std::size_t index = 0);
    bool hasScript() const { return scriptLines.size() > 1; }
    /// A row for each line, in columns.
    std::string showScript() const;

    /// The path that the script makes, its sections chained. The picture follows each line.
    std::string executeScript(platform::Picture& picNocten) const;

    // Showing it, on the screen's drawing

    void paintScriptLine(platform::Picture& picNocten, std::string_view line);
    /// A bare first line, then one for each region; twice when the borders are sewn.
    void resetScript(platform::Picture& picNocten);
    void replayScript(platform::Picture& picNocten);
    /// Writes the line that sets the current background.
    void scriptSetBackground(platform::Picture& picNocten);
    /// By the background choice.
    void changeBackground(platform::Picture& picNocten);
    /// Takes the background from the first line that holds one.
    void restoreScriptBackground();

  private:
    void prepareWorkPictures(const platform::Picture& picNocten);
    void paintBackground(std::string_view line);
    void addRegionScriptLines(platform::Picture& picNocten);

    platform::Picture picBg, picDest;
};

namespace clipping {

// Of point lists; a selection is indexes of regions joined by ",". Empty, after a report, on a failure.

/// The path with the regions kept out.
std::string patchRegions(std::string_view path, std::string_view selection);
/// What lies in each of them, be it nothing.
std::string holeRegions(std::string_view path, std::string_view selection);

}  // namespace clipping
