/*
 * Loads fit rules from a text file, works them out for one set of sizes and puts the triggered
 * messages to the user. init fills the shared state with the raw text and the parsed rules, so it
 * has to run before an evaluation can find anything. evaluateForFit turns the sizes into text
 * variables, substitutes them into each rule's formula and hands that to RPNcalc. Its findings
 * travel as one string joined by "~", which processResults splits again, filters by grade and
 * shows. The sizes and suite of the latest evaluation stay in the state for evaluateUsingLast.
 */
#include "zones/model/ZonePlacementTests.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "zones/model/RPNcalc.h"
#include "zones/model/ZoneMargins.h"

#include <algorithm>
#include <utility>

namespace ZonePlacementTests {

using xmiUtils::getTag;
using xmiUtils::viewTag;

namespace {

using Variables = std::vector<std::pair<std::string_view, std::string>>;

Variables variablesOf(const Sizes& sizes) {
    using numbers::toText;
    // Each name is replaced wherever its letters occur in a formula, so a new name must not be
    // part of another one or of a value put in before it. rowH is replaced by nothing.
    return {{"safW", toText(sizes.safW)},    {"safH", toText(sizes.safH)},
            {"qW", toText(sizes.qW)},        {"patW", toText(sizes.patW)},
            {"patH", toText(sizes.patH)},    {"zpW", toText(sizes.zpW)},
            {"zpH", toText(sizes.zpH)},      {"rowH", ""},
            {"frame", Utils::getFrameType()}};
}

std::optional<std::string> calculate(std::string_view calculation, const Variables& variables) {
    std::string filled(calculation);
    for (const auto& [name, value] : variables)
        filled = text::replaceAll(filled, name, value);
    auto result = RPNcalc::doCalc(filled);
    // A formula that fails is only logged. The callers read the missing result as a rule that does
    // not trigger or as a message that cannot be completed.
    if (!result) Debug::debugPrint("A zone-fit rule cannot be worked out: " + filled);
    return result;
}

/// Nothing unless the rule triggers.
std::optional<std::string> messageOf(const Rule& rule, const Variables& variables) {
    if (!text::equalIgnoringCase(calculate(rule.calculation, variables).value_or(""), "TRUE"))
        return std::nullopt;
    std::string message = rule.message;
    // Substitutions are tagged "1s", "2s" and so on, each holding a placeholder and its formula
    // parted by "|". The first number without an entry ends the loop, so a gap hides the later
    // ones.
    for (int number = 1; number <= 1000; ++number) {
        const auto parts = text::split(viewTag(rule.substitutions, numbers::toText(number) + 's'), "|");
        if (parts.empty()) break;
        const auto value = calculate(parts.size() > 1 ? parts[1] : "", variables);
        // One value that cannot be worked out drops the whole finding, so no message appears with
        // a placeholder left in it.
        if (!value) return std::nullopt;
        message = text::replaceAll(message, parts[0], *value);
    }
    return message;
}

std::string graded(std::string_view findings, bool hardFail) {
    return hardFail ? std::string(findings) : text::replaceAll(findings, "ORANGE:", "YELLOW:");
}

/// A finding begins as the message of its rule does.
bool isHelpedBySplitting(std::string_view finding) {
    return std::ranges::none_of(state.rules, [&](const Rule& rule) {
        // Only the text before the first "[" is compared, as what follows may have been
        // substituted. A message without "[" is compared whole.
        return !rule.isHelpedBySplitting &&
               finding.starts_with(std::string_view(rule.message).substr(0, rule.message.find('[')));
    });
}

std::string_view fitNotes(std::string_view whereFrom) {
    if (whereFrom == "MORVANE") {
        return "NOTE: By clicking 'Yes', Virtual Longarm will split the pattern(s)\r\n"
               "(if necessary), so you may ignore the following warning(s),\r\n"
               "if desired.";
    }
    return "NOTE: The following warnings indicate the pattern(s) may be\r\n"
           "too large for the Safe Area and/or zone. You might consider\r\n"
           "using Morvane (Quilt Layout) for oversized patterns, where Virtual\r\n"
           "Longarm can split them to fit within the zones.";
}

}  // namespace

// Takes the current zone fractions, not the quilter's stored choice, so a temporary zone size is
// what gets judged.
Sizes Sizes::current(float quiltWidth, float patternWidth, float patternHeight) {
    return {.safW = sewingValues::state.safeAreaWidth,
            .safH = sewingValues::state.safeAreaHeight,
            .qW = quiltWidth,
            .patW = patternWidth,
            .patH = patternHeight,
            .zpW = ZoneMargins::zCurrentH(),
            .zpH = ZoneMargins::zCurrentV()};
}

void init() {
    state.ruleText =
        fileManager::readTextFile(Defines::installed(R"(supt\resources\Mappings\ZoneFitMap.txt)"));
    state.rules.clear();
    // Only rules listed in MAINSUITE are loaded. Another suite can pick from these, but a name
    // that MAINSUITE lacks is never evaluated.
    for (const auto name : text::split(viewTag(state.ruleText, "MAINSUITE"), ",")) {
        const auto rule = viewTag(state.ruleText, name);
        // Only the exact word "FALSE" in SPLIT marks a rule that splitting does not help.
        state.rules.push_back({std::string(name), getTag(rule, "MSG"), getTag(rule, "CALC"),
                               getTag(rule, "SUBS"), viewTag(rule, "SPLIT") != "FALSE"});
    }
}

std::string evaluateForFit(const Sizes& sizes, std::string_view suiteName, bool hardFail) {
    state.lastSizes = sizes;
    state.lastSuite = suiteName;
    const Variables variables = variablesOf(sizes);
    const auto suite = text::split(viewTag(state.ruleText, suiteName.empty() ? "MAINSUITE" : suiteName), ",");
    std::vector<std::string> findings;
    // Findings come in the order of MAINSUITE, whatever the order of names in the chosen suite.
    for (const Rule& rule : state.rules) {
        if (std::ranges::find(suite, rule.name) == suite.end()) continue;
        auto message = messageOf(rule, variables);
        if (!message) continue;
        if (suiteName.empty()) return *message;
        findings.push_back(std::move(*message));
    }
    return graded(text::join(findings, "~"), hardFail);
}

bool processResults(std::string_view zEvalResults, bool hardFail, std::string_view whereFrom) {
    const std::string findings = graded(zEvalResults, hardFail);
    constexpr std::string_view grades[] = {"RED:", "YELLOW:", "ORANGE:"};
    const auto* const grade = std::ranges::find_if(
        grades, [&](std::string_view each) { return findings.find(each) != std::string::npos; });
    // Empty findings, or findings with none of these grades such as "GREEN:" alone, let the caller
    // go on without a question.
    if (grade == std::end(grades)) return true;
    const bool isYellow = *grade == "YELLOW:";

    // What the note belittles stands below it, and nothing else.
    std::vector<std::string> paragraphs, noted;
    // Without hardFail no orange is left after grading, so the note can only be missing from a
    // yellow warning when zone sewing is resumed.
    if (*grade == "RED:" || (isYellow && whereFrom != "RESUMEZONESEWING"))
        noted.emplace_back(fitNotes(whereFrom));
    const auto noteLength = noted.size();
    for (const auto entry : text::split(findings, "~")) {
        // Entries of other grades are left out: "RED:a~YELLOW:b" shows only "a", with its grade
        // removed.
        if (entry.find(*grade) == std::string_view::npos) continue;
        // For "MORVANE", warnings that splitting cannot help go above the note, because the note
        // tells the user that what follows may be ignored.
        const bool isNoted = whereFrom != "MORVANE" || isHelpedBySplitting(entry);
        (isNoted ? noted : paragraphs).push_back(text::replaceAll(entry, *grade, ""));
    }
    // When nothing but the note was collected, it is dropped, so it never introduces an empty
    // list.
    if (noted.size() > noteLength) std::ranges::move(noted, std::back_inserter(paragraphs));
    const std::string warnings = text::join(paragraphs, "\r\n" + std::string(52, '-') + "\r\n") + "\r\n\r\n";
    if (hardFail && !isYellow) {
        TsUtilities::tsMessageBox("", warnings + "This design cannot be re-zoned.", "OK");
        return false;
    }
    // Any answer other than "Yes" counts as a refusal.
    return TsUtilities::tsMessageBox("", warnings + "Do you wish to continue?", "Yes,No") == "Yes";
}

// Keeps the safe width and quilt width of the last evaluation and replaces the rest. It needs an
// earlier evaluateForFit, since otherwise those two are still 0.
bool evaluateUsingLast(float newSafeHeight, MyPoint largestPattern) {
    const Sizes last = state.lastSizes;
    Sizes sizes = last;
    sizes.safH = newSafeHeight;
    sizes.patW = largestPattern.x;
    sizes.patH = largestPattern.y;
    sizes.zpW = ZoneMargins::zCurrentH();
    sizes.zpH = ZoneMargins::zCurrentV();
    // The suite name is copied because evaluateForFit assigns to lastSuite while it still reads
    // its argument.
    const std::string findings = evaluateForFit(sizes, std::string(state.lastSuite), true);
    // evaluateForFit has just stored the reduced sizes. Putting the old ones back lets the next
    // call start from the whole design: a height of 24 checked with 10 left is 24 again
    // afterwards.
    state.lastSizes = last;
    return processResults(findings, true);
}

}  // namespace ZonePlacementTests
