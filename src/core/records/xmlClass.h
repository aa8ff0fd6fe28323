// Tagged text whose elements are addressed by a path of nested names ("OUTER INNER LEAF"), for the pattern
// header and the machine preferences. Values are taken as they stand. Also lays a text out for reading.
#pragma once

#include <string>
#include <string_view>

class xmlClass {
  public:
    static std::string add(std::string_view value, std::string_view name);
    static std::string extract(std::string_view text, std::string_view path);
    static std::string remove(std::string_view text, std::string_view path);
    /// Where the element is missing, it is added at the end.
    static std::string replace(std::string_view text, std::string_view value, std::string_view path);

    /// One marker a line, indented by depth; and back again.
    static std::string formatXML(std::string_view text);
    static std::string deFormatXML(std::string_view text);

    /// Both change the caller's text and return it.
    static const std::string& replaceTag(std::string& text, std::string_view path, std::string_view newName);
    /// Renumbers the elements baseName + "1" up to the highest number, so that no number is left out.
    static const std::string& reIncrTags(std::string& text, std::string_view baseName, int highest);

    static std::string getXMLHeader();

    /// The same operations with the arguments always in one order; the value counts only where one is stored.
    static std::string addXML(std::string_view text, std::string_view value, std::string_view name);
    static std::string extractXML(std::string_view text, std::string_view value, std::string_view path);
    static std::string removeXML(std::string_view text, std::string_view value, std::string_view path);
    static std::string replaceXML(std::string_view text, std::string_view value, std::string_view path);
};
