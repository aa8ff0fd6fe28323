/*
 * Keeps the placement methods as plain text entries, which are cut at the colon and the commas
 * whenever a list is asked for. The joined method names are in the form that the second class
 * loads, and that one holds a selection counted from 1. A name selected there can be used to look
 * up its fills here.
 */
#include "placement/box/Brevant.h"

#include "core/text/text.h"

#include <algorithm>

namespace {

std::string_view methodOf(std::string_view entry) {
    return entry.substr(0, entry.find(':'));
}

}  // namespace

void Brevant::init() {
    entries = {"One Point:Start Point,End Point,Center Point,Block Corner",
               "Two Points:Start Point,End Point,Stretch,Fit",
               "Block:Stretch,Fit",
               "Four Points:Stretch,Fit",
               "Tilted Block:Stretch,Fit",
               "Triangle:Stretch,Fit,,Toggle",
               "On Point:Stretch,Fit",
               "Cube Side:Stretch,Fit"};
}

bool Brevant::appendPlacement(std::string_view entry) {
    // Whole entries are compared, so a method may be listed twice with different fills; the lookup
    // of fills then finds the earlier one.
    if (std::ranges::find(entries, entry) != entries.end()) return false;
    entries.emplace_back(entry);
    return true;
}

bool Brevant::removePlacement(std::string_view entry) {
    return std::erase(entries, entry) > 0;
}

std::string Brevant::getPlacementList() const {
    std::vector<std::string_view> methods;
    methods.reserve(entries.size());
    // The entry must be taken by reference: the collected names are views into it, and views into
    // a copy would dangle before the join.
    for (const std::string& entry : entries)
        methods.push_back(methodOf(entry));
    return text::join(methods, ",");
}

std::string Brevant::getFillList(std::string_view method) const {
    const auto found = std::ranges::find(entries, method, methodOf);
    return found == entries.end() ? std::string() : found->substr(found->find(':') + 1);
}

std::string Brevant::getDefaultFill(std::string_view method) const {
    const std::string fills = getFillList(method);
    return fills.substr(0, fills.find(','));
}

void RolloDex::loadList(std::string_view names) {
    list = names;
    entries.clear();
    for (const std::string_view name : text::split(list, ","))
        entries.emplace_back(name);
    index = 1;
}

void RolloDex::getPlacementIdx(std::string_view name) {
    // An unknown name leaves the selection as it was.
    const auto found = std::ranges::find(entries, name);
    if (found != entries.end()) index = static_cast<int>(found - entries.begin()) + 1;
}

void RolloDex::scrollList(std::string_view direction) {
    if (direction == "DOWN" && index < std::ssize(entries)) ++index;
    if (direction == "UP" && index > 1) --index;
}

std::string RolloDex::nameAt(int place) const {
    // The labels before the first and behind the last name ask for places 0 and size + 1, and get
    // an empty text.
    return place >= 1 && place <= std::ssize(entries) ? entries[static_cast<std::size_t>(place - 1)] : "";
}
