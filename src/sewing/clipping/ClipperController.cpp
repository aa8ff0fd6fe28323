/*
 * Takes commands as pairs of tag and value, runs them through the clipping functions and answers
 * in text. What the load commands read stays in one shared state, so the subject and the clip path
 * must be loaded before a union or a trim. Work that can fail goes through attempt(), which turns
 * a ClipError into a message box and a false result. The two functions that get their points as
 * arguments leave the shared state alone.
 */
#include "sewing/clipping/ClipperController.h"

#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "sewing/clipping/ClipOutline.h"
#include "sewing/clipping/closedShapes.h"
#include "sewing/clipping/trimming.h"

#include <optional>

namespace ClipperController {

using namespace clipping;

namespace {

struct Loaded {
    // An empty optional means not loaded, which differs from loaded with nothing in it.
    std::optional<Paths> subject;
    std::optional<Path> clip;
    Paths toBeOffset;
    Paths solution;
} loaded;

std::string_view valueOf(Elements elements, std::string_view tag) {
    // The first element with the tag counts. A missing one gives an empty text, so a flag such as
    // LOAD then reads as not set.
    for (const auto& [name, value] : elements)
        if (name == tag) return value;
    return {};
}

Paths run(std::string_view command, Elements elements) {
    const std::string_view path = valueOf(elements, "PATH");
    if (command == "load subject path") {
        // Reset first, so that a read that throws leaves nothing loaded rather than the subject
        // from before.
        loaded.subject.reset();
        loaded.subject = readPaths(path);
        return {};
    }
    if (command == "load clip path") {
        loaded.clip.reset();
        const Paths outlines = readPaths(path);
        loaded.clip = outlines.empty() ? Path() : outlines.front();
        return {};
    }
    if (command == "do poly offset") {
        // Without LOAD the outlines of an earlier call are offset again, starting from what was
        // loaded and not from the last result.
        if (valueOf(elements, "LOAD") == "TRUE") loaded.toBeOffset = readPaths(path);
        return offsetOutlines(loaded.toBeOffset, numbers::toDouble(valueOf(elements, "OFFSET")),
                              valueOf(elements, "CORNERTYPE"));
    }
    if (command != "do union" && command != "do keep in" && command != "do keep out")
        throw ClipError("There is no such command.");
    if (!loaded.subject || !loaded.clip)
        throw ClipError("The subject and the clip path have to be loaded first.");
    if (command == "do union") return unite(*loaded.subject, *loaded.clip);
    const ClipOutline outline(Paths{*loaded.clip});
    Paths pieces;
    for (const Path& subject : *loaded.subject)
        outline.cut(subject, command == "do keep in" ? Keep::in : Keep::out, pieces);
    return pieces;
}

}  // namespace

void stopClipEngine() {
    loaded = {};
}

std::string sendClipEngineCommand(Elements elements) {
    const std::string_view command = valueOf(elements, "COMMAND");
    // Cleared before the work, so that after a failure the reply does not show the solution of an
    // earlier command.
    loaded.solution.clear();
    return attempt(command, [&] { loaded.solution = run(command, elements); }) ? "SUCCESS" : "FAIL";
}

std::string readClipEngineReply() {
    return xmiUtils::makeTag(pathsText(loaded.solution), "SOLUTION");
}

std::string clipPathsKeepInOut(std::string_view subjects, std::string_view clips, bool keepOut) {
    std::string kept;
    attempt(keepOut ? "do keep out" : "do keep in", [&] {
        kept =
            pathsText(*trimBackground(readPaths(subjects), readPaths(clips), keepOut ? Keep::out : Keep::in));
    });
    return kept;
}

std::string echoPath(float offset, std::string_view cornerType, std::string_view path) {
    if (offset == 0) return std::string(path);
    std::string echo;
    attempt("do poly offset",
            [&] { echo = pathsText(offsetOutlines(readPaths(path), offset, text::upperCase(cornerType))); });
    return echo;
}

bool attempt(std::string_view context, const std::function<void()>& work) {
    std::string reason;
    try {
        work();
        return true;
    } catch (const ClipError& error) {
        // Exceptions of other kinds pass on to the caller. Whatever the work had changed before it
        // threw stays changed.
        reason = error.what();
    }
    const std::vector<std::string> report{"Unhandled Exception",
                                          std::string(34, '-'),
                                          "",
                                          "Context:",
                                          std::string(context),
                                          "",
                                          "Error Message:",
                                          reason};
    TsUtilities::tsMessageBox("Clipper Engine Error", text::join(report, text::lineEnd), "OK");
    return false;
}

}  // namespace ClipperController
