#include "core/records/xmlClass.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <optional>

namespace {

constexpr auto missing = std::string_view::npos;

// The parts of a text around an element and its value.
struct Element {
    std::string_view before, value, after;
    std::string_view name;
};

// Each name of the path is looked for behind the opening marker of the one before it.
std::optional<Element> findElement(std::string_view text, std::string_view path) {
    std::string_view name;
    std::size_t opening = missing;
    std::size_t from = 0;
    for (const auto step : text::split(path, " ")) {
        if (step.empty()) continue;
        name = step;
        opening = text.find(xmiUtils::openTag(name), from);
        if (opening == missing) return {};
        from = opening + 1;
    }
    if (opening == missing) return {};
    const auto value = opening + name.size() + 2;
    const auto closing = text.find(xmiUtils::closeTag(name), value);
    if (closing == missing) return {};
    return Element{text.substr(0, opening), text.substr(value, closing - value),
                   text.substr(closing + name.size() + 3), name};
}

std::string joined(std::string_view before, std::string_view element, std::string_view after) {
    return std::string(before).append(element).append(after);
}

// Where the marker that begins at a "<" ends, behind its ">".
std::size_t endOfMarker(std::string_view text, std::size_t start) {
    const auto end = text.find('>', start);
    return end == missing ? text.size() : end + 1;
}

bool isEndMarker(std::string_view marker) {
    return marker.find('/') != missing;
}

// Breaks the line behind every end marker, and between a start marker and the next one.
std::string withLineBreaks(std::string_view text) {
    std::string result;
    std::size_t copied = 0;
    for (auto start = text.find('<'); start != missing;) {
        const auto end = endOfMarker(text, start);
        const auto next = text.find('<', end);
        const auto nextMarker = next == missing ? "/" : text.substr(next, endOfMarker(text, next) - next);
        const bool breaks = isEndMarker(text.substr(start, end - start)) || !isEndMarker(nextMarker);
        if (breaks && end < text.size()) {
            result.append(text.substr(copied, end - copied)).append(text::lineEnd);
            copied = end;
        }
        start = next;
    }
    return result.append(text.substr(copied));
}

enum class Line { none, start, end, both };

Line kindOf(std::string_view line) {
    if (line.find('/') == missing) return Line::start;
    return line.substr(1, 1) == "/" ? Line::end : Line::both;
}

int levelChange(Line previous, Line line) {
    if (previous == Line::start && line != Line::end) return 1;
    if ((previous == Line::end || previous == Line::both) && line == Line::end) return -1;
    return 0;
}

}  // namespace

std::string xmlClass::add(std::string_view value, std::string_view name) {
    return xmiUtils::makeTag(value, name);
}

std::string xmlClass::extract(std::string_view text, std::string_view path) {
    const auto element = findElement(text, path);
    return std::string(element ? element->value : std::string_view{});
}

std::string xmlClass::remove(std::string_view text, std::string_view path) {
    const auto element = findElement(text, path);
    return element ? joined(element->before, {}, element->after) : std::string(text);
}

std::string xmlClass::replace(std::string_view text, std::string_view value, std::string_view path) {
    const auto element = findElement(text, path);
    if (!element) return addXML(text, value, path);
    return joined(element->before, add(value, element->name), element->after);
}

std::string xmlClass::formatXML(std::string_view text) {
    std::string result;
    int level = 0;
    auto previous = Line::none;
    const auto broken = withLineBreaks(text);
    text::forEachPiece(broken, text::lineEnd, [&](std::string_view line) {
        if (line.empty()) return;
        const auto kind = kindOf(line);
        level += levelChange(previous, kind);
        previous = kind;
        result.append(4 * std::max(level, 0), ' ').append(line).append(text::lineEnd);
    });
    return result;
}

std::string xmlClass::deFormatXML(std::string_view text) {
    std::string result;
    text::forEachPiece(text, text::lineEnd, [&](std::string_view line) {
        const auto marker = line.find('<');
        result += line.substr(marker == missing ? 0 : marker);
    });
    return result;
}

const std::string& xmlClass::replaceTag(std::string& text, std::string_view path, std::string_view newName) {
    if (const auto element = findElement(text, path))
        text = joined(element->before, add(element->value, newName), element->after);
    return text;
}

const std::string& xmlClass::reIncrTags(std::string& text, std::string_view baseName, int highest) {
    int next = 1;
    for (int i = 1; i <= highest; ++i) {
        const auto name = std::string(baseName) + numbers::toText(i);
        if (!findElement(text, name)) continue;
        replaceTag(text, name, std::string(baseName) + numbers::toText(next));
        ++next;
    }
    return text;
}

std::string xmlClass::getXMLHeader() {
    return R"(<?xml version="1.0" encoding = "UTF-8"?>)";
}

std::string xmlClass::addXML(std::string_view text, std::string_view value, std::string_view name) {
    return std::string(text) + add(value, name);
}
std::string xmlClass::extractXML(std::string_view text, std::string_view, std::string_view path) {
    return extract(text, path);
}
std::string xmlClass::removeXML(std::string_view text, std::string_view, std::string_view path) {
    return remove(text, path);
}
std::string xmlClass::replaceXML(std::string_view text, std::string_view value, std::string_view path) {
    return replace(text, value, path);
}
