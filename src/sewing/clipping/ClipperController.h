// The clip engine for those who speak to it in commands and point lists. It runs within the program; the
// trimming of the clipping screen calls its parts directly.
#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

namespace ClipperController {

/// It is always ready.
inline bool startClipEngine() {
    return true;
}
/// Forgets what is loaded.
void stopClipEngine();

/// Tags with their values, COMMAND among them: "load subject path" and "load clip path" with PATH; "do keep
/// in", "do keep out", "do union"; "do poly offset" with OFFSET, CORNERTYPE, LOAD and PATH. Answers "SUCCESS"
/// or, after a report, "FAIL".
using Elements = std::initializer_list<std::pair<std::string_view, std::string_view>>;
std::string sendClipEngineCommand(Elements elements);
/// The element SOLUTION of the last command.
std::string readClipEngineReply();

/// What is kept of the subjects; empty after a failure.
std::string clipPathsKeepInOut(std::string_view subjects, std::string_view clips, bool keepOut);
/// The outlines at a distance; with 0 as they are. Empty after a failure.
std::string echoPath(float offset, std::string_view cornerType, std::string_view path);

/// False, after the report "Clipper Engine Error", when the work has thrown a ClipError.
bool attempt(std::string_view context, const std::function<void()>& work);

}  // namespace ClipperController
