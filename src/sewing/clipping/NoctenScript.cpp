/*
 * Keeps a script of tagged text lines and turns it into a point list or a picture. The lines are
 * written by scriptSetBackground, by resetScript with one for each region, or by scriptCommand
 * directly. executeScript folds them into one path and draws that path anew after each line.
 * paintScriptLine instead works on picDest, which carries the result from line to line, and passes
 * its image to the screen's drawing. The regions and the working background belong to the shared
 * NoctenManager, so the result of a script changes when they do.
 */
#include "sewing/clipping/NoctenScript.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/paths/pointListDrawing.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/marking/polygonMasks.h"
#include "sewing/clipping/ClipperController.h"
#include "sewing/clipping/NoctenManager.h"
#include "sewing/clipping/noctenSession.h"
#include "ui/pictureDrawing.h"

#include <utility>

using namespace clipping;
using xmiUtils::makeTag;
using xmiUtils::viewTag;

namespace {

bool setsBackground(std::string_view line) {
    return viewTag(line, "CMD") == "SETBACKGROUND";
}

void setBackgroundData(std::string_view line) {
    ClipperController::attempt("load subject path", [&] {
        NoctenManager::shared().workingBackground = readPaths(viewTag(line, "PATHDATA"));
    });
}

}  // namespace

std::string clipping::patchRegions(std::string_view path, std::string_view selection) {
    return ClipperController::clipPathsKeepInOut(
        path, pathsText(NoctenManager::shared().getRegions(selection)), true);
}

std::string clipping::holeRegions(std::string_view path, std::string_view selection) {
    std::vector<std::string> holes;
    const bool isDone = ClipperController::attempt("do keep in", [&] {
        const Paths subject = readPaths(path);
        // Each region is trimmed by itself, so a part that two regions share turns up in both. A
        // region that holds nothing still adds its entry, which keeps entries and regions in the
        // same order and number.
        for (const Path& region : NoctenManager::shared().getRegions(selection))
            holes.push_back(pathsText(*trimBackground(subject, {region}, Keep::in)));
    });
    // A failure halfway drops the entries already made.
    return isDone ? text::join(holes, "#") : "";
}

NoctenScript& NoctenScript::shared() {
    static NoctenScript script;
    return script;
}

void NoctenScript::scriptCommand(std::string_view word, std::string line, std::size_t index) {
    if (word == "ADD") {
        // Only the line that follows directly on the first has >HOLE< turned into >CLIP<; later
        // ones are kept as they come.
        scriptLines.push_back(scriptLines.size() == 1 ? text::replaceAll(line, ">HOLE<", ">CLIP<") : line);
    } else if (word == "SET" && index <= scriptLines.size()) {
        // An index equal to the size adds a line: with three lines, SET at 3 writes a fourth,
        // while SET at 4 changes nothing.
        if (index == scriptLines.size()) scriptLines.emplace_back();
        scriptLines[index] = std::move(line);
    } else if (word == "CLEAR") {
        scriptLines.clear();
    } else if (word == "REMOVE" && !scriptLines.empty()) {
        scriptLines.pop_back();
    }
}

std::string NoctenScript::showScript() const {
    using Utils::padString;
    std::vector<std::string> rows;
    for (const std::string& line : scriptLines) {
        std::string command(viewTag(line, "CMD")), selected(viewTag(line, "SELECTED"));
        std::string_view sub = viewTag(line, "SUBCMD");
        if (sub == "INIT-NONE") sub = "NONE";
        // INIT-ALL and NEW both show as SELECTED, since either brings its own path data.
        if (!sub.empty() && sub != "NONE" && sub != "PATTERN") sub = "SELECTED";
        if (selected.size() > 16) selected = selected.substr(0, 16) + "..";
        const std::string echoes(viewTag(line, "ECHOCOUNT"));
        if (sub.empty() && !echoes.empty()) command += ' ' + echoes;
        // The size is read before the row is added, so rows are numbered from 0, like the index
        // that SET takes.
        rows.push_back(padString(numbers::toText(static_cast<int>(rows.size())), 2, 2, " ") + ' ' +
                       padString(command, 16, 0, " ") +
                       (sub.empty() ? selected : padString(sub, 10, 0, " ")));
    }
    return text::join(rows, text::lineEnd);
}

std::string NoctenScript::executeScript(platform::Picture& picNocten) const {
    std::string scriptPath;
    for (const std::string& line : scriptLines) {
        if (setsBackground(line)) {
            // The path is set by INIT-ALL and emptied by INIT-NONE. A background line with another
            // sub command leaves it as patched so far.
            if (viewTag(line, "SUBCMD") == "INIT-ALL") scriptPath = viewTag(line, "PATHDATA");
            if (viewTag(line, "SUBCMD") == "INIT-NONE") scriptPath.clear();
        } else if (viewTag(line, "CMD") == "PATCH" && !viewTag(line, "SELECTED").empty()) {
            // Patches add up, each working on the path that the line before has left. After a
            // failure the path is empty, and the following lines go on from that.
            scriptPath = patchRegions(scriptPath, viewTag(line, "SELECTED"));
        }
        // The whole path is plotted again for each line, so without this wipe the parts patched
        // away would stay visible.
        Utils::clearPicture(picNocten, true);
        PointListUtils::plotPointListSections(picNocten, scriptPath, plotColours::blue, 1,
                                              platform::DrawStyle::solid, false);
    }
    return PointListUtils::chainSections(scriptPath, "#", "0,0");
}

// Whatever was painted on picDest before is lost here, so this belongs at the start of a painting
// and not between its lines.
void NoctenScript::prepareWorkPictures(const platform::Picture& picNocten) {
    picBg.takeGeometry(picNocten);
    picDest.takeGeometry(picNocten);
    Utils::clearPicture(picDest, true);
}

void NoctenScript::paintBackground(std::string_view line) {
    const std::string_view sub = viewTag(line, "SUBCMD");
    // The result so far becomes the background, so its image must be taken before anything is
    // cleared.
    if (sub == "PATTERN") return picBg.setPicture(picDest.image());
    Utils::clearPicture(picBg, true);
    // The INIT words begin a script and wipe the result too; NONE and NEW leave picDest as it is.
    if (sub == "INIT-NONE" || sub == "INIT-ALL") Utils::clearPicture(picDest, true);
    if (sub == "INIT-NONE" || sub == "NONE") return;
    // Must come before the plotting, which draws the working background that this call fills.
    setBackgroundData(line);
    NoctenManager::shared().plotWorkingBackground(picBg);
    if (sub == "INIT-ALL") NoctenManager::shared().plotWorkingBackground(picDest);
}

void NoctenScript::paintScriptLine(platform::Picture& picNocten, std::string_view line) {
    // A drawing of another size makes both work pictures start afresh.
    if (picDest.image().size() != picNocten.image().size()) prepareWorkPictures(picNocten);
    if (setsBackground(line)) {
        paintBackground(line);
    } else {
        for (const Path& region : NoctenManager::shared().getNoctenRegionsAll()) {
            polygonMasks::makePatch(picDest, region);
            if (viewTag(line, "SEWBORDER") == "SEWBORDER")
                plotPaths(picDest, Paths{closed(region)}, plotColours::blue, 1);
        }
    }
    picNocten.setPicture(picDest.image());
    NoctenManager::shared().SelectAll(false);
}

void NoctenScript::addRegionScriptLines(platform::Picture& picNocten) {
    for (int index = 0; index < NoctenManager::shared().count(); ++index) {
        const std::string line = makeTag(noctenSession::state.sewBorder, "SEWBORDER") + "\r\n" +
                                 makeTag(numbers::toText(index), "SELECTED");
        scriptCommand("ADD", line);
        paintScriptLine(picNocten, line);
    }
}

// With three regions this gives 1 + 3 = 4 lines, and with SEWBORDER 1 + 3 + 3 = 7. Earlier lines
// are discarded.
void NoctenScript::resetScript(platform::Picture& picNocten) {
    scriptLines = {"SETBACKGROUND"};
    addRegionScriptLines(picNocten);
    if (noctenSession::state.sewBorder == "SEWBORDER") addRegionScriptLines(picNocten);
}

void NoctenScript::replayScript(platform::Picture& picNocten) {
    resetScript(picNocten);
    // resetScript has already painted the region lines, and paintScriptLine adds to what picDest
    // holds, so the second pass needs a wiped picture.
    prepareWorkPictures(picNocten);
    for (const std::string& line : scriptLines)
        paintScriptLine(picNocten, line);
}

void NoctenScript::scriptSetBackground(platform::Picture& picNocten) {
    const bool isWord = currentBackground == "NONE" || (hasScript() && currentBackground == "PATTERN");
    // A point list is written as INIT-ALL in a first line and as NEW in a later one; NONE becomes
    // INIT-NONE or stays NONE.
    const std::string sub =
        hasScript() ? (isWord ? currentBackground : "NEW") : (isWord ? "INIT-NONE" : "INIT-ALL");
    std::string line = makeTag("SETBACKGROUND", "CMD") + "\r\n" + makeTag(sub, "SUBCMD");
    if (!isWord) line += "\r\n" + makeTag(currentBackground, "PATHDATA");
    if (!hasScript()) {
        scriptLines = {line};
        NoctenManager::shared().SelectAll(false);
        prepareWorkPictures(picNocten);
    } else if (setsBackground(scriptLines.back())) {
        // Nothing has been patched since that background line, so it is replaced instead of being
        // followed by a second one.
        scriptLines.back() = line;
    } else {
        scriptCommand("ADD", line);
    }
    if (noctenSession::state.majorMode == "APPLY") paintScriptLine(picNocten, line);
}

void NoctenScript::changeBackground(platform::Picture& picNocten) {
    if (backgroundChoice == "SELECTED") {
        const std::string pattern = pathsText(NoctenManager::shared().background());
        // The exchange stores the pattern and hands back the former value, so choosing an
        // unchanged pattern writes no line.
        if (std::exchange(currentBackground, pattern) == pattern) return;
    }
    if (backgroundChoice == "PATTERN" || backgroundChoice == "NONE") currentBackground = backgroundChoice;
    scriptSetBackground(picNocten);
}

void NoctenScript::restoreScriptBackground() {
    for (const std::string& line : scriptLines) {
        const std::string_view sub = viewTag(line, "SUBCMD");
        if (!setsBackground(line) || (sub != "SELECTED" && sub != "INIT-ALL")) continue;
        // The text and the manager's working background come from the same line, so that they
        // agree; the return ends the search at the first match.
        currentBackground = viewTag(line, "PATHDATA");
        return setBackgroundData(line);
    }
}
