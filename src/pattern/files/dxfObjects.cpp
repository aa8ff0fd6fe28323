/*
 * Splits the text into groups and gathers them into objects. An object ends only where the next
 * group 0 is met, so DxfObjects reads one group ahead and keeps it for the following call. Values
 * stay text until they are looked up by code, so a bad number shows only then.
 */
#include "pattern/files/dxfObjects.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>

double DxfObject::toNumber(std::string_view value) {
    double number = 0;
    auto rest = value;
    // In "1,5" the first try leaves ",5" behind, so the text is read again as 1.5.
    if (numbers::takeDouble(rest, number) && trimmed(rest).empty()) return number;
    // Some programs write decimals with the comma of their country.
    const std::string changed = text::replaceAll(value, ",", ".");
    if (!numbers::isNumber(changed)) throw DxfError("A number cannot be read.");
    return numbers::toDouble(changed);
}

const DxfObject::Group* DxfObject::find(int code) const {
    const auto found =
        std::find_if(groups.begin(), groups.end(), [code](const Group& group) { return group.code == code; });
    return found == groups.end() ? nullptr : &*found;
}

double DxfObject::number(int code, double otherwise) const {
    const auto group = find(code);
    return group ? toNumber(group->value) : otherwise;
}

int DxfObject::whole(int code, int otherwise) const {
    // Goes by way of a decimal, so a whole number written as 3.0 is read too.
    return numbers::toInt32(number(code, otherwise));
}

std::string_view DxfObject::line(int code) const {
    const auto group = find(code);
    return group ? group->value : std::string_view{};
}

std::string_view DxfObject::name(int code) const {
    return trimmed(line(code));
}

std::vector<double> DxfObject::all(int code) const {
    std::vector<double> values;
    for (const Group& group : groups)
        if (group.code == code) values.push_back(toNumber(group.value));
    return values;
}

DxfObjects::DxfObjects(std::string_view file)
    : lines(file), groupStart(file.data()), objectStart(file.data()) {}

bool DxfObjects::readGroup() {
    groupStart = lines.place();
    std::string_view code;
    // Empty lines before and behind a drawing are harmless.
    do {
        if (!lines.next(code)) return false;
    } while (trimmed(code).empty());
    double number = 0;
    if (!numbers::takeDouble(code, number) || !trimmed(code).empty())
        throw DxfError("This is not a text file in the DXF format.");
    group.code = numbers::toInt32(number);
    // The text may end before a code, but not between a code and its value.
    if (!lines.next(group.value)) throw DxfError("The file is incomplete.");
    return true;
}

bool DxfObjects::next(DxfObject& object) {
    // What stands before the first object are remarks.
    while (!hasGroup || group.code != 0) {
        hasGroup = readGroup();
        if (!hasGroup) return false;
    }
    // The group 0 was read already; its place must be saved before the loop below moves groupStart
    // on.
    objectStart = groupStart;
    object.type = text::upperCase(trimmed(group.value));
    object.groups.clear();
    while ((hasGroup = readGroup()) && group.code != 0)
        object.groups.push_back(group);
    return true;
}
