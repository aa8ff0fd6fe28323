// Tagged text, the record and settings format of every file and hand-off: "<TAG>value</TAG>". Markers are
// compared exactly, values stand as they are, and a look-up takes the first marker at any depth.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace xmiUtils {

std::string makeTag(std::string_view value, std::string_view name);
std::string makeTag(std::string_view value, int index);
std::string openTag(std::string_view name);
std::string closeTag(std::string_view name);

/// The value of the first element of that name without blanks around it; empty when there is none.
std::string getTag(std::string_view text, std::string_view name);
std::string getTag(std::string_view text, int index);

/// The same without a copy: it points into the text.
std::string_view viewTag(std::string_view text, std::string_view name);

/// The first element of that name, rebuilt; an empty element when there is none.
std::string getTagElement(std::string_view text, std::string_view name);

/// The value of "iCOUNT", 0 when there is none.
int getCount(std::string_view text);

/// The values of the elements "0" to count - 1, each as viewTag would give it, read in one pass: for lists
/// with many items. Go by the size of the result: a damaged count that is far too large is cut down.
std::vector<std::string_view> getItems(std::string_view text, int count);

/// The text with the first element's value replaced. Empty when the element is missing: look first.
std::string replaceTagValue(std::string_view text, std::string_view value, std::string_view name,
                            bool onLines = false);

/// The same, but an element that is missing is added at the end: for settings, which must never get lost.
std::string setTagValue(std::string_view text, std::string_view value, std::string_view name);

/// The text without the first element of that name.
std::string removeTag(std::string_view text, std::string_view name);

/// The names of the elements at the top level of the text, or of the named element's value, joined by ",".
std::string getTagNames(std::string_view text, std::string_view name = {});

}  // namespace xmiUtils

namespace modDraw {

/// An element with its markers set off from the value: by blanks for the mode "inline", else by line ends.
std::string wrapTag(std::string_view value, std::string_view name, std::string_view mode);

}  // namespace modDraw
