/*
 * Moves the version record of a new installation into a growing log and builds text reports from
 * that log. The log is a run of elements named 0, 1, 2 and so on, so the number of entries is also
 * the name of the next one. Reports read the file anew on each call, split it into entries and
 * then pick or list them field by field. The entries are views, so the text they were taken from
 * has to outlive them.
 */
#include "core/program/versionHistory.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/timeHelpers.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Utils {

namespace {

constexpr std::string_view indent = "    ";

// The labels are padded to one width of 17 characters, so that what follows them lines up in a
// fixed-width font. A new label should be padded likewise.
constexpr std::pair<std::string_view, std::string_view> labels[] = {
    {"BUILDNAME", "Build Name       "}, {"BUILDDATE", "Build Date       "}, {"VERSION", "Version          "},
    {"SETUPNAME", "Setup File Name  "}, {"HELPFILES", "Help Files       "}, {"PATTERNS", "Pattern File Set "},
    {"MOTOR", "Motor Firmware   "},     {"DISPLAY", "Display Firmware "},   {"WORKING", "Working Version  "},
};

std::string labelOf(std::string_view field) {
    const auto* label = std::find_if(std::begin(labels), std::end(labels),
                                     [&](const auto& known) { return known.first == field; });
    // An unknown field gets an empty label but is still reported.
    return label == std::end(labels) ? std::string() : std::string(label->second);
}

std::string logFile() {
    return platform::installFolder() + R"(Version\versionLog.xml)";
}

// The log's entries in the order of installation; they point into the text.
std::vector<std::string_view> entriesOf(std::string_view log) {
    std::vector<std::string_view> entries;
    for (;;) {
        // The count so far is the name looked for next. The first missing or empty number ends the
        // list: with entries 0, 1 and 3 only two are returned.
        const auto entry = xmiUtils::viewTag(log, numbers::toText(static_cast<int>(entries.size())));
        if (entry.empty()) return entries;
        entries.push_back(entry);
    }
}

std::string makeEntry(int number, std::string_view record) {
    const std::string name = numbers::toText(number);
    std::string entry = xmiUtils::openTag(name).append(text::lineEnd);
    // The record's lines are copied as they are, only indented and without the empty ones, so its
    // tags can be looked up in the entry later.
    text::forEachPiece(record, text::lineEnd, [&](std::string_view line) {
        if (!line.empty()) entry.append(indent).append(line).append(text::lineEnd);
    });
    return entry.append(indent)
        .append(modDraw::wrapTag(dateAndTime(), "INSTALLDATE", "inline"))
        .append(text::lineEnd)
        .append(xmiUtils::closeTag(name))
        .append(text::lineEnd);
}

// The install date, the value and, for a build's name, its version numbers.
std::string describe(std::string_view entry, std::string_view field) {
    // The install date stands first in each line, whatever the field.
    std::string line = xmiUtils::getTag(entry, "INSTALLDATE") + " : " + xmiUtils::getTag(entry, field);
    if (field == "BUILDNAME")
        line += " : " + xmiUtils::getTag(entry, "VERSION") + " : " + xmiUtils::getTag(entry, "WORKING");
    return line;
}

std::string reportAll(const std::vector<std::string_view>& entries, std::string_view field) {
    // The label is written even when no entry holds the field, so a report on such a field is its
    // heading alone.
    std::string report = labelOf(field).append(text::lineEnd);
    for (const auto entry : entries) {
        if (xmiUtils::viewTag(entry, field).empty()) continue;
        report.append(indent).append(describe(entry, field)).append(text::lineEnd);
    }
    return report;
}

std::string_view lastWith(const std::vector<std::string_view>& entries, std::string_view field) {
    // Searched from the back, because an update need not contain every field. If only entries 0
    // and 2 of five name a "MOTOR", the result is entry 2.
    const auto last = std::find_if(entries.rbegin(), entries.rend(),
                                   [&](auto entry) { return !xmiUtils::viewTag(entry, field).empty(); });
    return last == entries.rend() ? std::string_view() : *last;
}

std::string reportLast(const std::vector<std::string_view>& entries, std::string_view field) {
    const auto last = lastWith(entries, field);
    return last.empty() ? std::string()
                        : std::string(indent) + labelOf(field) + " : " + describe(last, field);
}

std::string reportMatch(const std::vector<std::string_view>& entries, std::string_view field,
                        std::string_view match) {
    // Searched from the front, so the earliest installation with that value is reported. The whole
    // value has to be equal, including case.
    const auto found = std::find_if(entries.begin(), entries.end(),
                                    [&](auto entry) { return xmiUtils::viewTag(entry, field) == match; });
    if (found == entries.end()) return {};
    return std::string(indent) + xmiUtils::getTag(*found, "INSTALLDATE") + ": " + std::string(match) +
           xmiUtils::getTag(*found, "VERSION");
}

}  // namespace

void logVersionHistory() {
    const std::string recordFile = platform::installFolder() + R"(Version\version.xml)";
    const auto record = platform::readFile(recordFile);
    const auto log = platform::readFile(logFile());
    // A log that cannot be read now must not be replaced.
    if (!record || (!log && fileManager::fileExists(logFile()))) return;
    // Without a log the text before is empty, the count is 0, and the first entry gets the name 0.
    const std::string before = log.value_or(std::string());
    const int number = static_cast<int>(entriesOf(before).size());
    // The log is written before the record is deleted. If writing fails, the record is still there
    // and the next call can try again.
    if (!fileManager::writeTextFile(logFile(), before + makeEntry(number, *record))) return;
    // A record that stays would be logged again at every start.
    if (!fileManager::deleteFile(recordFile)) platform::writeFile(logFile(), before);
}

std::string getVersionHistory(std::string_view mode, std::string_view fields, std::string_view match) {
    // Has to stay in scope to the end, since the entries point into it.
    const std::string log = fileManager::readTextFile(logFile());
    const auto entries = entriesOf(log);
    std::string report;
    if (mode == "HISTORY") report = "Update History (ALL)\r\n\r\n";
    if (mode == "LATEST") report = "Latest Updates\r\n\r\n";
    text::forEachPiece(fields, ",", [&](std::string_view field) {
        // The report of a field already ends its last line, so this line end leaves a blank line
        // between fields. For "LATEST" it ends the line itself.
        if (mode == "HISTORY") report.append(reportAll(entries, field)).append(text::lineEnd);
        if (mode == "LATEST") report.append(reportLast(entries, field)).append(text::lineEnd);
        // This mode and "MATCH" assign instead of appending, so with several fields the last one
        // decides the result.
        if (mode == "SINGLE")
            report = xmiUtils::getTag(lastWith(entries, field), field).append(text::lineEnd);
        if (mode == "MATCH") report = reportMatch(entries, field, match);
    });
    return report;
}

}  // namespace Utils
